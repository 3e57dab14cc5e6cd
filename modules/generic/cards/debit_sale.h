// What every debit sale asks besides the amount.
#pragma once

#include "modules/generic/generico.h"

namespace generico {

class TFrmDeb_Trn : public TFrmTaxa_Trn<TFrmTrn_Mod> {
 public:
  ValorSaque edValorSaque{pnCaptura};
  DataEmbarque edDtEmbarque{pnCaptura};
};

}  // namespace generico
