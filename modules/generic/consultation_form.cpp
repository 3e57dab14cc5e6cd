// The messages of this module that the operator only waits for.
#include "modules/generic/generico.h"

namespace generico {

int TFrmMod_Cons::ExibeConsulta() {
  aceita1 = false;  // there is nothing to show, and the POS hears that result
  Realiza_Consulta() ? EncerraConsulta(FrmImprime_Mod(lbTitulo.Caption)) : Encerra();
  return mrOk;
}

}  // namespace generico
