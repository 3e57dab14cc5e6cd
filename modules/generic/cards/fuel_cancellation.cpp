// Cancels a sale with a fleet card. It never asks for the PIN.
#include "modules/generic/generico.h"

namespace generico {

constexpr TDescritorTransacao TrnCancelamentoCredMagFuelControl{54, CANCELAMENTO, TrnInicioCancelamento,
    {KALVOR_CODIGO_SEGURANCA, {KALVOR_TIPO_FUNCAO, "FUELCTRL:", ';'}, "", kIdentificacao, kTrilhas, kChip}};
constexpr TDescritorTransacao TrnCancelamentoCredDigFuelControl{
    55, CANCELAMENTO, TrnCancelamentoCredMagFuelControl, {KALVOR_RESPOSTAS_FLUXO_PERGUNTAS}};
constexpr TDescritorTransacao TrnCancelamentoDebitoFuelControl{35, CANCELAMENTO, TrnCancelamentoCredDigFuelControl};

struct TFrmFuelCtrl_Cnc : TFrmCnc_Trn {
  TFrmFuelCtrl_Cnc() { bCapturaSenha = false; }
  bool GravaCamposKalvor() override { return TFrmCnc_Trn::GravaCamposKalvor() && Grava(KALVOR_TIPO_FUNCAO, "1"); }
  void Estrada() override { EstradaCurta(); }
};
struct TFrmDebFuelCtrl_Cnc : TFrmFuelCtrl_Cnc {
  TFrmDebFuelCtrl_Cnc() { IniciaDebito(*this, 466, TrnCancelamentoDebitoFuelControl); }
};
struct TFrmCrdFuelCtrl_Cnc : TFrmCrd_Cnc<TFrmFuelCtrl_Cnc, TrnCancelamentoCredMagFuelControl> {
  TFrmCrdFuelCtrl_Cnc() {
    if (pDescritorTrn.code == TrnCancelamentoCredDigFuelControl.code) pDescritorTrn = TrnCancelamentoCredDigFuelControl;
  }
};
int FrmDebFuelCtrl_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDebFuelCtrl_Cnc>(chamador); }
int FrmCrdFuelCtrl_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCrdFuelCtrl_Cnc>(chamador); }

}  // namespace generico
