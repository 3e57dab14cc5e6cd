// The kinds of credit sale: each tells the host how it is financed, and some ask for more.
#include "modules/generic/cards/credit_sale.h"

namespace generico {

using Vista = modelo::TFrmVis_Crd<TFrmCrd_Trn>;
// The texts of a plan are the financing without a down payment, the financing with one, and the
// kind of instalments. With {"4", "7", "0"} a sale in 3 goes out as "4 0 3", or as "7 0 3" when
// 1000 is paid down.
struct Parcelado : modelo::TFrmPar_Crd<TFrmCrd_Trn> {
  Parcelado(int titulo, PlanoCredito plano) : TFrmPar_Crd(titulo, std::move(plano)) {
    edValor.zero = 790;
    edValorEntrada.semEntrada = LeCampo(edValorEntrada.campo.id);  // that of the POS, which is not shown
  }
};

static int Titulo(int usual, int privateLabel) { return PrivateLabel() ? privateLabel : usual; }

// ---- at once. The rotating credit of some private labels is service 4's operation 2.

static bool Rotativo() { return VerificaServico4("2"); }
// A sale at once has no down payment, so both financings are the same. The rotating credit changes
// the kind from 0 to 16 for the forms that use this plan.
static PlanoCredito PlanoVista(const std::string& financiamento) {
  return {financiamento, financiamento, Rotativo() ? "16" : "0"};
}
// Under rotating credit the plan is "16 16" and the title 1143 stays; otherwise the financing is
// left empty and the general title replaces it.
struct TFrmVis_Crd : Vista {
  TFrmVis_Crd() : Vista(1143, PlanoVista(Rotativo() ? "16" : "")) {
    if (!Rotativo()) lbTitulo.Caption = kTituloCredito;
  }
};
struct TFrmVis_Crd_SJuros : Vista {
  // FinanciamentoDoCartao gives the 4 passed to it, or 24 for a customer known by his document.
  TFrmVis_Crd_SJuros() : Vista(Titulo(433, 2034), PlanoVista(FinanciamentoDoCartao("4"))) {
    PermiteSaque();
    edCiclos.Permite(Ciclos::kVista);
  }
};
struct TFrmVis_Crd_CJuros : Vista {
  TFrmVis_Crd_CJuros() : Vista(1170, PlanoVista(FinanciamentoDoCartao("3"))) { PermiteSaque(); }
};
struct TFrmVisResgatePontos_Crd : Vista {
  // Sends no kind at all, and a customer known by his document does not change the 11.
  TFrmVisResgatePontos_Crd() : Vista(1742, {"11", "11", ""}) {}
};
// The form's constructor counts the prescription's products, so they must be stored before it is
// created. A new kind of sale needs the same ComReceita around it.
int FrmVis_Crd(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmVis_Crd>>(chamador); }
int FrmVis_Crd_SJuros(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmVis_Crd_SJuros>>(chamador); }
int FrmVis_Crd_CJuros(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmVis_Crd_CJuros>>(chamador); }
int FrmVisResgatePontos_Crd(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmVisResgatePontos_Crd>>(chamador); }

// ---- in instalments by the shop

struct TFrmEst_CrdPar : Parcelado {
  TFrmEst_CrdPar() : Parcelado(Titulo(VerificaServico4("21") ? 1144 : 436, 2035), {"4", "7", "0"}) {
    if (!VerificaServico4("21")) return;
    // Replaces the whole plan, since under operation 21 a down payment makes no difference; its
    // field is hidden for the same reason.
    plano = {"16", "16", "16"};
    edValorEntrada.Visible = false;
  }
};
struct TFrmEstSEnt_CrdPar : Parcelado {
  TFrmEstSEnt_CrdPar() : Parcelado(2027, {"54", "7", "0"}) {}
};
struct TFrmAdmEst_CrdPar : Parcelado {
  // Both financings are equal, so a down payment of 1000 leaves the plan at " 0 3", or at "24 0 3"
  // for a customer known by his document.
  TFrmAdmEst_CrdPar() : Parcelado(1482, {FinanciamentoDoCartao(""), FinanciamentoDoCartao(""), "0"}) {}
};
int FrmEst_CrdPar(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmEst_CrdPar>>(chamador); }
int FrmEstSEnt_CrdPar(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmEstSEnt_CrdPar>>(chamador); }
int FrmAdmEst_CrdPar(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmAdmEst_CrdPar>>(chamador); }

// ---- in instalments by the administrator

struct TFrmCpr_AdmCrdPar : Parcelado {
  ListaLigada cbFormaPagamento{{DORSEL_FORMA_PAGAMENTO_FATURA, 849}, pnCaptura, Msg(587),
      {{"0 - Crediário Normal"_w, 0}, {"1 - Crediário com Cheque"_w, 1}}, Msg(15)};

  // Only the financing without a down payment depends on how the customer is known: 3 may become
  // 24, while 6 stays 6. Operation 3 overrides both with 17, also for the kind of instalments.
  TFrmCpr_AdmCrdPar() : Parcelado(Titulo(437, 2036), {FinanciamentoDoCartao("3"), "6", "1"}) {
    if (VerificaServico4("3")) plano = {"17", "17", "17"};
    cbFormaPagamento.Visible = VerificaServico5("TPAG:", '1');
    edCiclos.Permite(Ciclos::kAdministradora);
    // What follows is only for a host that wants a plan code. Settings meant for every sale of
    // this form belong above this return.
    if (CapturaRetornoQ031Ex("003", "CPLANO:") != "1") return;
    lbTitulo.Caption = Msg(1145);
    edCodigoPlano.Visible = true;
  }
};
struct TFrmCprSEnt_AdmCrdPar : Parcelado {
  TFrmCprSEnt_AdmCrdPar() : Parcelado(2028, {FinanciamentoDoCartao("55"), "6", "1"}) {}
};
int FrmCpr_AdmCrdPar(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmCpr_AdmCrdPar>>(chamador); }
int FrmCprSEnt_AdmCrdPar(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmCprSEnt_AdmCrdPar>>(chamador); }

// ---- with the credit of the shop or of a bank

struct TFrmCred_CrdCrediario : Parcelado {
  TFrmCred_CrdCrediario() : Parcelado(2361, {"17", "17", "2"}) {}
};

struct ValorSeguro : Rotulo, Ligado<EditValor> {
  explicit ValorSeguro(Panel& painel)
      : Rotulo(painel, "Valor do Seguro:"), Ligado(DORSEL_VALOR_SEGURO_CDC, painel, 12, Msg(2494)) {}
  // The insurance may be left out, but a 0 that was typed is refused. 1250 passes and goes out as
  // VLRADD:01=1250.
  bool Valida(modelo::TFrmMod& form) override {
    return Valor().empty() || Numero(Valor(), 0) > 0 || form.Recusa(2496, *this, bxWarning);
  }
};
struct TFrmCred_CrdCDC : Parcelado {
  Label lbTipoCDC{pnCaptura, "Tipo CDC:"};
  Ligado<Edit> edTipoCDC{{DORSEL_TIPO_CDC, 2497}, pnCaptura, 1, Msg(2493), So<'1', '2'>};
  ValorSeguro edVlrSeguro{pnCaptura};

  TFrmCred_CrdCDC() : Parcelado(2492, {"37", "37", "2"}) {
    edCodigoPlano.Visible = true;
    // kCDC lies past the four digits of the host's list, so the field opens only for "CICLOS:1"
    // and not for a list such as 0110.
    edCiclos.Permite(Ciclos::kCDC);
  }
};
int FrmCred_CrdCrediario(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmCred_CrdCrediario>>(chamador); }
int FrmCred_CrdCDC(Form* chamador) { return ComReceita<CriaExecutaForm<TFrmCred_CrdCDC>>(chamador); }

}  // namespace generico
