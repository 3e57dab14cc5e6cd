// The messages of this module that the operator only waits for.
#include "modules/generic/generico.h"

namespace generico {

TFrmMod_Cons::TFrmMod_Cons(const TDescritorTransacao& trn, int titulo, int aguarde, int falha)
    : modelo::TFrmMod_Cons(trn, titulo, aguarde, falha) {
  aceita1 = true;
}
int TFrmMod_Cons::VerificaAutorizaTransacao() {
  int resultado = modelo::TFrmMod_Cons::VerificaAutorizaTransacao();
  Grava(KALVOR_DADOS_CAPTURADOS, resultado, 0);
  Grava(KALVOR_DADOS_CAPTURADOS, LeCampo(KALVOR_SERVICO_D), 1);
  return resultado;
}
int TFrmMod_Cons::ExibeConsulta() {
  aceita1 = false;  // there is nothing to show, and the POS hears that result
  Realiza_Consulta() ? EncerraConsulta(FrmImprime_Mod(lbTitulo.Caption)) : Encerra();
  return mrOk;
}

}  // namespace generico
