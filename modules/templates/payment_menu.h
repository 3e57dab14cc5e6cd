// Has what is about to be sold paid first: in cash, or by debit card in the module of the card's network.
#pragma once

#include <functional>

#include "modules/templates/payment.h"

namespace modelo {

enum class Pagamento {
  kPago,      // KALVOR_INDICADOR_PAGAMENTO has the means. A card is charged only with PagamentoTEF::Vale()
  kDesistiu,  // the operator has left the menu
  kFalhou,    // the card did not pay; the fields hold its refusal
};

// Answers nobody. `cartaoLido` runs between the card's query and its module.
Pagamento FrmMnu_For(PagamentoTEF&, long long centavos, const std::function<void()>& cartaoLido = {});

// ZEV's host is only told the means, in KALVOR_INDICADOR_PAGAMENTO.
bool FrmMnu_ForPgtoZEV();    // false: given up. Answers nobody
bool AceitaFormaZEVDoPos();  // those that the POS names. False: it has its answer

}  // namespace modelo
