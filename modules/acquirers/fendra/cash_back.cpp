// "Troco Surpresa": the customer's change goes to the network.
#include "modules/acquirers/fendra/service_form.h"

namespace fendra {

constexpr TDescritorTransacao TrnTrocoSurpresa{240, INTEIRO, TrnServico, {kValorTotal}};

struct TFrmTrocoSurp_Trn : TFrmServico_Trn {
  TFrmTrocoSurp_Trn() : TFrmServico_Trn("Troco Surpresa", TrnTrocoSurpresa, "90", "01") {}
};
int FrmTrocoSurp_Trn(Form* chamador) { return CriaExecutaForm<TFrmTrocoSurp_Trn>(chamador); }

}  // namespace fendra
