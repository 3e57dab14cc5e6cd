// The menus, and what their options ask before they open a screen.
#include "modules/acquirers/fendra/fendra.h"
#include "modules/templates/prescription_form.h"

namespace fendra {

struct TFrmMnu_Mod : modelo::TFrmMnu_Mod<TFrmMod> {
  void SemOpcao() override {
    NegaPedido("Transacao Nao Habilitada");
    ModalResult = mrOk;
  }
};

template <int Codigo, Tela* Opcao>
static int ComParametros(Form* menu) {  // giving up the host's questions closes the menu
  return AplicaParametros(PreencherZerosEsquerda(std::to_string(Codigo), 3)) ? Opcao(menu)
                                                                             : menu->ModalResult = mrCancel;
}

// ---- credit

template <int Codigo, Tela* Venda>
static int ComReceita(Form* menu) {  // the host may want a prescription first, in one of three forms
  constexpr int kMedicamentos = 113;
  auto& modulo = Estado<TFendraMain>();
  bool comData = VerificaServico5("DT_RCT:", '1'), estatica = comData && VerificaServico5("COLETA_PBM:", '1');
  modulo.iAux = 0;
  modulo.bVendaMedicamentoPBM =
      estatica && MsgBox("Compra de Medicamento ?", modulo.TITULO_APLICACAO, bxYesNo | bxQuestion) == mrYes;
  bool comReceita = estatica ? modulo.bVendaMedicamentoPBM : comData || VerificaServico5("RMED:", '1');
  if (!comReceita)  // the message has room for one, and the POS may have listed some
    Limpa({DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_VALOR, DORSEL_EXISTE_RECEITA,
        DORSEL_CRM, DORSEL_UF});
  if (!comReceita) return ComParametros<Codigo, Venda>(menu);

  auto itens = estatica  ? FrmCapturaReceitaEstatica_Mod()
               : comData ? FrmCapturaPerguntasReceita_Mod()
                         : FrmCapturaReceita_Mod(ExisteReceita::kDizOBalcao);
  if (!itens) return mrCancel;
  modulo.iAux = *itens;
  return estatica ? ComParametros<kMedicamentos, Venda>(menu) : Venda(menu);
}

static bool Credito(int cartao) { return TransacoesHabilitadas(cartao, DORSEL_TRANSACAO_HABILITADA_CREDITO); }

struct TFrmCred_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    modulo.ImprimeCupom = false;
    opcoes = {
        {Msg(351), ComReceita<104, FrmVis_Crd>, Credito(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA)},
        {Msg(338), ComReceita<55, FrmCpr_AdmCrdPar>, Credito(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_ADM)},
        {Msg(337), ComReceita<54, FrmEst_CrdPar>, Credito(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_LOJISTA)},
        {Msg(341), FrmCon_AdmCrdPar, ConsultaPlanoHabilitada()},
    };
  }
};
int FrmCred_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCred_Mnu>(chamador); }

struct TFrmSaqueCredito_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1004);
    opcoes = {{Msg(1499), ComParametros<14, FrmVis_Rot>, VerificaServico4("14")},
        {Msg(379), ComParametros<15, FrmPar_Cpr>, VerificaServico4("15")}};
  }
};

struct TFrmCredAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    bool saldo = TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CONSULTA_SALDO_CREDITO),
         saque = TransacoesHabilitadas(
             KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, DORSEL_TRANSACAO_HABILITADA_FININVEST_SAQUE);
    lbTitulo.Caption = Msg(431);
    modulo.ImprimeCupom = true;
    opcoes = {
        {Msg(1111), ComParametros<5, FrmCnsSaldo_Cred>, saldo && VerificaServico4("5")},
        {Msg(375), ComParametros<15, CriaExecutaForm<TFrmSaqueCredito_Mnu>>,
            saque && (VerificaServico4("14") || VerificaServico4("15"))},
        {Msg(341), FrmCon_AdmCrdPar, ConsultaPlanoHabilitada()},
    };
  }
};
int FrmCredAdm_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCredAdm_Mnu>(chamador); }

struct TFrmCnc_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    bool saque = TransacoesHabilitadas(
        KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, DORSEL_TRANSACAO_HABILITADA_CANC_SAQUE_CREDITO);
    lbTitulo.Caption = Msg(465);
    opcoes = {{Msg(348), FrmCrd_Cnc, CancelaCreditoHabilitado()},
        {Msg(375), ComParametros<17, FrmSaque_Cnc>, saque && VerificaServico4("17")}};
  }
};
int FrmCnc_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCnc_Mnu>(chamador); }

// ---- debit

struct TFrmDeb_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(421);
    modulo.ImprimeCupom = false;
    opcoes = {
        {Msg(351), FrmVis_Deb, DebitoVistaHabilitado()},
        {Msg(353), FrmPrd_Deb, DebitoPreDatadoHabilitado()},
        {Msg(352), [this] { FrmDebParcelado(this, FrmCEnt_ParLoja, FrmSEnt_ParLoja); }, DebitoParceladoHabilitado()},
        {Msg(357), FrmCon_ParAdm, ConsultaCDCHabilitada()},
    };
  }
};
int FrmDeb_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDeb_Mnu>(chamador); }

struct TFrmDebAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    bool saldo = TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CONSULTA_SALDO_DEBITO);
    lbTitulo.Caption = Msg(421);
    modulo.ImprimeCupom = true;
    opcoes = {{Msg(357), ComParametros<99, FrmCon_ParAdm>, ConsultaCDCHabilitada()},
        {Msg(1111), ComParametros<4, FrmCnsSaldo_Deb>, saldo && VerificaServico4("4")}};
  }
};
int FrmDebAdm_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDebAdm_Mnu>(chamador); }

// ---- money transfer

template <int Operacao, Tela* Opcao>
static int ComOperacao(Form* menu) {
  Grava(DORSEL_OPERACAO, Operacao);
  return Opcao(menu);
}

struct TFrmTransDom_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "TRANSFERÊNCIA DOMÉSTICA"_w;
    opcoes = {{"Depósito"_w, ComOperacao<1, FrmConsPreCad>}, {Msg(375), ComOperacao<2, FrmSaqTD>},
        {Msg(386), ComOperacao<3, FrmReimpTD>}};
  }
};
int FrmTransDom_Mnu(Form* chamador) { return CriaExecutaForm<TFrmTransDom_Mnu>(chamador); }

}  // namespace fendra
