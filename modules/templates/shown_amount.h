// The amount that the customer reads on the pinpad, and agrees to with his PIN.
#pragma once

#include "modules/templates/module_form.h"

namespace modelo {

// The POS may have named an amount, or a down payment, for a sale that it has in mind. While this lives, the pinpad
// hears of no amount with a query or a new PIN, where nobody pays, and of no down payment that the form's message does
// not tell the host. The steps of TFrmMod have it; a form that asks for a PIN in its own way puts it around that.
class SoValorDaMensagem {
 public:
  explicit SoValorDaMensagem(const TFrmMod& form) {
    auto negocio = QueNegocio(form.pDescritorTrn);
    bool paga = form.pDescritorTrn.code == 0 || (negocio != CONSULTA && negocio != SEM_VALOR);
    if (!paga && !form.MensagemTem(DORSEL_VALOR_TOTAL))
      Esconde({DORSEL_VALOR_TOTAL, DORSEL_VALOR_ENTRADA_ADM, KALVOR_VALOR_SAQUE});
    else if (!form.MensagemTem(DORSEL_VALOR_ENTRADA_ADM))
      Esconde({DORSEL_VALOR_ENTRADA_ADM});
  }

 private:
  void Esconde(std::initializer_list<unsigned> valores) {
    doPos_.emplace(valores);
    Limpa(valores);
  }
  std::optional<KeepFields> doPos_;
};

}  // namespace modelo
