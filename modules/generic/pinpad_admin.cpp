// An administrator tests the way from the pinpad to a network, or sends the pinpad's statistics.
#include "modules/generic/generico.h"

namespace generico {

struct TFrmTstCom_Pin : TFrmAdmPin_Mod {
  TFrmTstCom_Pin() { lbTitulo.Caption = Msg(891); }
  bool GravaCamposKalvor() override {
    std::string pinpad;
    return TFrmAdmPin_Mod::GravaCamposKalvor() && Grava(KALVOR_SUBFUNCAO, "38") && MontaDadosPinpad(0, pinpad) == 0 &&
           Grava(KALVOR_DADOS_DUKPT, Trim(pinpad));
  }
};
struct TFrmEnvEstat_Pin : TFrmAdmPin_Mod {
  TFrmEnvEstat_Pin() { lbTitulo.Caption = Msg(890); }
  bool GravaCamposKalvor() override { return TFrmAdmPin_Mod::GravaCamposKalvor() && GravaCamposPinpadEstatistica(1); }
};

struct TFrmAdmPin_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(545);
    opcoes = {{Msg(418), ComAdministrador<CriaExecutaForm<TFrmTstCom_Pin>>},
        {Msg(420), ComAdministrador<CriaExecutaForm<TFrmEnvEstat_Pin>>}};
  }
};
int FrmAdmPin_Mnu(Form* chamador) { return CriaExecutaForm<TFrmAdmPin_Mnu>(chamador); }

}  // namespace generico
