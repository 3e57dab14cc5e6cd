// Credit sales, in one payment and in instalments, and their menu.
#include "modules/acquirers/marlo/messages.h"

namespace marlo {

constexpr TDescritorTransacao TrnCompraCredito{56, MERCADORIA, TrnInicioCredito,
    {kTratamento, kTipoDocumento, kDocumento, kIdentificacao, kTrilhas, kVoucher, kModoEntrada, kContactless, kChip}};

// The host's flag alone opens the fee and changes the kind of financing, with or without a down payment.
static bool PedeEntrada() { return LeCampo(KALVOR_PEDE_ENTRADA) == "1"; }
static PlanoCredito Plano(Rota rota) {
  bool administradora = rota == Rota::administradora;
  auto financiamento = administradora ? (PedeEntrada() ? "6" : "3") : (PedeEntrada() ? "7" : "4");
  return {financiamento, financiamento, administradora ? "1" : "0"};
}

struct TFrmCrd_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  CodPreAutorizacao edCodPreAutorizacao{pnCaptura};
  NumeroVoucher edNumeroVoucher{pnCaptura};

  TFrmCrd_Trn() {
    pDescritorTrn = TrnCompraCredito;
    edCodPreAutorizacao.OnKeyPress = PermiteNumerico_BS_Enter;
  }
  void IniciaCamposForm() override {
    TFrmTaxa_Trn::IniciaCamposForm();
    if (PedeEntrada()) edTaxaServico.Enabled = true;
  }
};

struct TFrmVis_Crd : modelo::TFrmVis_Crd<TFrmCrd_Trn> {
  TFrmVis_Crd() {
    plano = Plano(Rota::vista);
    edTaxaServico.MaxLength = 10;
  }
  bool GravaCamposKalvor() override { return modelo::TFrmVis_Crd<TFrmCrd_Trn>::GravaCamposKalvor() && GravaPayPass(); }
};
struct TFrmEst_CrdPar : modelo::TFrmEst_CrdPar<TFrmCrd_Trn> {
  TFrmEst_CrdPar() { plano = Plano(Rota::loja); }
};
struct TFrmCpr_AdmCrdPar : modelo::TFrmCpr_AdmCrdPar<TFrmCrd_Trn> {
  TFrmCpr_AdmCrdPar() { plano = Plano(Rota::administradora); }
};
int FrmVis_Crd(Form* chamador) { return CriaExecutaForm<TFrmVis_Crd>(chamador); }
int FrmEst_CrdPar(Form* chamador) { return CriaExecutaForm<TFrmEst_CrdPar>(chamador); }
int FrmCpr_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCpr_AdmCrdPar>(chamador); }

// ---- menus. The network has no query about instalments: that option is only shown.

struct TFrmCred_Mnu : modelo::TFrmCred_Mnu<TFrmMod, kVendasCredito> {
  void IniciaFormularioMenu() override {
    modelo::TFrmCred_Mnu<TFrmMod, kVendasCredito>::IniciaFormularioMenu();
    opcoes.push_back({Msg(341), {}, false});
  }
};
int FrmCred_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCred_Mnu>(chamador); }

struct TFrmCredAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    bool digitado = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "2";
    lbTitulo.Caption = Msg(431);
    opcoes = {{Msg(341), {}, false}, {Msg(342), ComOperadorValidado(FrmAVS_Adc),
                                         digitado && TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVS, 0)}};
  }
};
int FrmCredAdm_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCredAdm_Mnu>(chamador); }

}  // namespace marlo
