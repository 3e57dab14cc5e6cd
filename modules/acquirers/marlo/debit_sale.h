// What the debit sales in different files stand on.
#pragma once

#include "modules/acquirers/marlo/messages.h"

namespace marlo {

// A debit sale that pays out no cash. The POS must not find the cash that it asked for in the answer.
struct TFrmDeb_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  TFrmDeb_Trn() { Limpa({DORSEL_VALOR_SAQUE}); }
};

}  // namespace marlo
