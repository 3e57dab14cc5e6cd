// What an administrator does with the pinpad: a test, the closing of a technician's service order, its statistics.
#include "modules/acquirers/marlo/pinpad_admin.h"

namespace marlo {

static bool GravaDadosPinpad(unsigned campo, int registro) {
  std::string dados;
  return MontaDadosPinpad(registro, dados) == 0 && Grava(campo, Trim(dados));
}

struct TFrmTstCom_Pin : TFrmAdmPin_Mod {
  TFrmTstCom_Pin() : TFrmAdmPin_Mod(Msg(891)) {}
  bool GravaCamposKalvor() override {
    return TFrmAdmPin_Mod::GravaCamposKalvor() && Grava(KALVOR_SUBFUNCAO, "38") &&
           GravaDadosPinpad(KALVOR_DADOS_DUKPT, 0);
  }
};

struct ItemOS : Rotulo, Ligado<Edit> {  // must be filled
  ItemOS(Panel& painel, unsigned campo, int maximo, const char* rotulo, const char* dica, const char* recusa)
      : Rotulo(painel, rotulo), Ligado(campo, painel, maximo, dica), recusa(recusa) {}
  const std::string recusa;
  void Preenche() override {}
  bool Valida(TFrmMod& form) override { return !Valor().empty() || Recusa(form, recusa); }
};

struct TFrmBaixaDeOS : TFrmAdmPin_Mod {
  ItemOS edNumOS{pnCaptura, KALVOR_BAIXA_ORDEM_SERVICO, 8, "Número da O.S:"_w,
      "Informe o Número da O.S. e tecle <ENTER>."_w, "Número da O.S. inválido."_w};
  ItemOS edIdentTec{pnCaptura, KALVOR_BAIXA_TECNICO, 5, "Identificação do Técnico:"_w,
      "Informe a Identificação do Técnico e tecle <ENTER>."_w, "Identificação do Técnico inválida."_w};
  ItemOS edCodOcorr{pnCaptura, KALVOR_BAIXA_OCORRENCIA, 8, "Código da Ocorrência:"_w,
      "Informe o Código da Ocorrência e tecle <ENTER>."_w, "Código da Ocorrência inválido."_w};
  ItemOS edEPScred{pnCaptura, KALVOR_BAIXA_CREDENCIADA, 20,
      "EPS e credenciada:", "Informe EPS e credenciada e tecle <ENTER>.", "EPS e credenciada inválido."_w};

  TFrmBaixaDeOS() : TFrmAdmPin_Mod("BAIXA DE O.S.") {}
  bool GravaCamposKalvor() override {
    return TFrmAdmPin_Mod::GravaCamposKalvor() && Grava(KALVOR_SUBFUNCAO, "40") &&
           GravaDadosPinpad(KALVOR_DADOS_DUKPT, 0) && GravaDadosPinpad(KALVOR_BAIXA_PINPAD, 2);
  }
};

struct TFrmEnvEstat_Pin : TFrmAdmPin_Mod {
  TFrmEnvEstat_Pin() : TFrmAdmPin_Mod(Msg(890)) {}
  bool GravaCamposKalvor() override { return TFrmAdmPin_Mod::GravaCamposKalvor() && GravaCamposPinpadEstatistica(5); }
};

struct TFrmAdmPin_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(545);
    opcoes = {
        {Msg(418), ComOperadorValidado(CriaExecutaForm<TFrmTstCom_Pin>)},
        {"Baixa de O.S.", ComOperadorValidado(CriaExecutaForm<TFrmBaixaDeOS>)},
        {Msg(420), ComOperadorValidado(CriaExecutaForm<TFrmEnvEstat_Pin>)},
        {"Injeção Chaves"_w, ComOperadorValidado(FrmInjChv_Pin)},
        {"Troca de Senha", ComOperadorValidado([this] { TrocaSenha(*this); })},
    };
  }
};
int FrmAdmPin_Mnu(Form* chamador) { return CriaExecutaForm<TFrmAdmPin_Mnu>(chamador); }

}  // namespace marlo
