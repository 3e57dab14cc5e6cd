// A cheque: by its CMC7 when the POS has sent one, else by bank, agency, account and number.
#pragma once

#include "modules/acquirers/dorvin/dorvin.h"
#include "modules/templates/cheque_entry.h"

namespace dorvin {

constexpr auto kOrigemDoCheque = KALVOR_QTD_PRODUTOS_PDV;  // "0" its CMC7 was read, "1" typed; "2" it has none

struct Cheque : DadosCheque {
  Cheque(Panel& painel, const std::array<std::string, 5>& dicas);  // of CMC7, bank, agency, account and number
  bool Grava() override;
};

}  // namespace dorvin
