// The prescription that goes with a credit sale of medicines: its prescriber, and the medicines as a list. Items of the
// host's service 5 say which form it wants, and what that one asks for.
//
// Each gives the number of medicines, by which the sale repeats its group, or nothing when the operator gives up. Only
// a form that is confirmed writes fields, and none answers the POS.
#pragma once

#include <optional>

namespace modelo {

// "Sim" or "Não"; with "CRM:" the prescriber; with "PROD:" up to 20 medicines.
enum class ExisteReceita {
  kDizOHost,    // by "RMED:"
  kDizOBalcao,  // the POS, else the operator, whose "Não" closes all the rest. The prescriber goes into
                // KALVOR_CRM_RECEITA too
};
std::optional<int> FrmCapturaReceita_Mod(ExisteReceita);

// The date; with "CRM:" the prescriber; medicines with the quantities prescribed and bought. Date and prescriber are
// also written with their tags, into KALVOR_DATA_RECEITA and KALVOR_CRM_RECEITA.
std::optional<int> FrmCapturaReceitaEstatica_Mod();   // up to 30
std::optional<int> FrmCapturaPerguntasReceita_Mod();  // up to "PRODQ:", with the edits that "LPERG:" asks for

}  // namespace modelo
