// The amount that the customer reads on the pinpad, and agrees to with his PIN.
#pragma once

#include "modules/templates/module_form.h"

namespace modelo {

// With a query or a new PIN nobody pays. The POS may have named an amount all the same, for a sale that it has in mind:
// while this lives, the pinpad hears of none that the form's message does not tell the host. The steps of TFrmMod have
// it; a form that asks for a PIN in its own way puts it around that.
class SoValorDaMensagem {
 public:
  explicit SoValorDaMensagem(const TFrmMod& form) {
    static constexpr std::initializer_list<unsigned> kValores = {
        DORSEL_VALOR_TOTAL, DORSEL_VALOR_ENTRADA_ADM, KALVOR_VALOR_SAQUE};
    auto negocio = QueNegocio(form.pDescritorTrn);
    bool paga = form.pDescritorTrn.code == 0 || (negocio != CONSULTA && negocio != SEM_VALOR);
    if (!paga && !form.MensagemTem(DORSEL_VALOR_TOTAL)) {
      doPos_.emplace(kValores);
      Limpa(kValores);
    } else if (!form.MensagemTem(DORSEL_VALOR_ENTRADA_ADM)) {
      doPos_.emplace(std::initializer_list<unsigned>{DORSEL_VALOR_ENTRADA_ADM});
      Limpa({DORSEL_VALOR_ENTRADA_ADM});
    }
  }

 private:
  std::optional<KeepFields> doPos_;
};

}  // namespace modelo
