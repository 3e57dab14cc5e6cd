// Credit sales, in one payment or in instalments, and the reservation of an amount.
#include "modules/acquirers/corvel/messages.h"
#include "modules/acquirers/corvel/sale_fields.h"

namespace corvel {
namespace {

// Screens that collect a credit sale or a pre-authorisation and store its fields for the message.
// The menu offers the three kinds of sale as the card's product, Cliente.ini and the POS's
// instalment count allow. A sale screen stores its code and its financing type and then chains to
// the base; a false from any step in the chain stops the rest. The functions at the end are the
// entry points that menus and other screens call.
struct TFrmTaxas_Trn : TFrmTrn_Mod {
  TaxaDeEmbarque edTaxaEmbarque{pnCaptura};
  TaxaDeServico edTaxaServico{pnCaptura, edValor};
};

class TFrmCrd_Trn : public TFrmTaxas_Trn {
 public:
  TFrmCrd_Trn(std::string titulo, Financiamento financiamento) : financiamento_(financiamento) {
    lbTitulo.Caption = std::move(titulo);
    pDescritorTrn = TrnCompraCredito;
  }
  bool GravaCamposKalvor() override {
    auto funcao = NumeroDe(KALVOR_FUNCAO);
    // Any function other than these two leaves the transaction code as it was.
    if (funcao == kPedidoVenda) Grava(KALVOR_CODIGO_TRANSACAO, "56");
    if (funcao == kPedidoPreAutoriza) Grava(KALVOR_CODIGO_TRANSACAO, "20");
    Grava({{KALVOR_TIPO_FINANCIAMENTO, financiamento_},
        {DORSEL_TIPO_PARCELAMENTO, financiamento_ == kPelaAdministradora ? "1" : "0"}});
    return TFrmTaxas_Trn::GravaCamposKalvor();
  }

 private:
  Financiamento financiamento_;
};

struct TFrmVis_Crd : TFrmCrd_Trn {
  TFrmVis_Crd() : TFrmCrd_Trn("CARTÃO DE CRÉDITO À VISTA"_w, kSemFinanciamento) {}
  bool GravaCamposKalvor() override { return TFrmCrd_Trn::GravaCamposKalvor() && GravaPagamentoUnico(); }
};

struct TFrmCpr_AdmCrdPar : TFrmCrd_Trn {
  Parcelas edNumParcelas{pnCaptura, modulo.Produto[ProdutoCartao::kParcelasAdm]};

  TFrmCpr_AdmCrdPar() : TFrmCrd_Trn("CARTÃO DE CRÉDITO PARCELADO PELA ADMINISTRADORA"_w, kPelaAdministradora) {}
};

struct TFrmEst_CrdPar : TFrmCrd_Trn {
  Parcelas edNumParcelas{pnCaptura, modulo.Produto[ProdutoCartao::kParcelasLoja]};

  TFrmEst_CrdPar() : TFrmCrd_Trn("CARTÃO DE CRÉDITO PARCELADO PELO ESTABELECIMENTO"_w, kPelaLoja) {}
  bool ValidaCamposForm() override { return TFrmCrd_Trn::ValidaCamposForm() && ValidaValorMinimoParcelaLoja(); }
  bool ValidaValorMinimoParcelaLoja() {
    if (NumeroDe(KALVOR_TIPO_FINANCIAMENTO) == kPelaAdministradora) return true;
    // Amount and limit are both in cents: 10000 in 4 instalments gives 2500, which passes a
    // minimum of 2500 but not one of 2501. The base check has run first, so the division only sees
    // fields that it accepted.
    auto parcela = Numero(edValor.Centavos(), 0) / edNumParcelas.Quantas();
    return parcela >= modulo.Produto[ProdutoCartao::kMenorParcela] ||
           Reabre("Valor Mínimo da Parcela Inválido"_w, edNumParcelas, bxWarning);
  }
};

struct TFrmCred_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    IniFile ini("Cliente.ini");
    auto permite = [&](auto byte, auto chave) { return modulo.Produto.Tem(byte) && ini.Flag("CREDITO", chave, true); };
    // -1 stands for a POS that sent no count, and then both conditions hold and every kind can be
    // offered. A count of 1 leaves only the single payment, and 3 only the two instalment kinds.
    auto parcelas = NumeroDe(DORSEL_NUM_PARCELAS, -1);
    bool parcelada = parcelas > 1 || parcelas == -1;
    lbTitulo.Caption = "CARTÃO DE CRÉDITO"_w;
    opcoes = {{"À Vista"_w, FrmVis_Crd, parcelas <= 1 && permite(ProdutoCartao::kAVista, "VISTA")},
        {"Financ. Adm.", FrmCpr_AdmCrdPar, parcelada && permite(ProdutoCartao::kFinancAdm, "ParcAdm")},
        {"Financ. Loja", FrmEst_CrdPar, parcelada && permite(ProdutoCartao::kFinancLoja, "ParcLoja")}};
  }
};

struct TFrmPre_Pre : TFrmTaxas_Trn {
  TFrmPre_Pre() {
    lbTitulo.Caption = "TRANSAÇÃO DE PRÉ-AUTORIZAÇÃO"_w;
    pDescritorTrn = TrnPreAutorizacaoCredito;
    // VerificaAutorizaTransacao copies this into KALVOR_SUBFUNCAO just before the message goes.
    subfuncao = "42";
    edTaxaServico.exigeLimite = true;
  }
  // The code is stored last, so it stands over whatever the base has written.
  bool GravaCamposKalvor() override {
    return TFrmTaxas_Trn::GravaCamposKalvor() && Grava(KALVOR_CODIGO_TRANSACAO, "18");
  }
  void btRetornaClick() override { LargaCartao(); }
};

}  // namespace

int FrmVis_Crd(Form* chamador) { return CriaExecutaForm<TFrmVis_Crd>(chamador); }
int FrmCpr_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCpr_AdmCrdPar>(chamador); }
int FrmEst_CrdPar(Form* chamador) { return CriaExecutaForm<TFrmEst_CrdPar>(chamador); }
int FrmCred_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCred_Mnu>(chamador); }
int FrmPre_Pre(Form* chamador) { return CriaExecutaForm<TFrmPre_Pre>(chamador); }

}  // namespace corvel
