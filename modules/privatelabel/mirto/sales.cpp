// The two sales and the payment of the card's invoice.
#include "modules/privatelabel/mirto/mirto.h"

namespace mirto {

constexpr TLinhas TrnVenda{
    TrnComCartao, {{DORSEL_CODIGO_PLANO, 1}, DORSEL_CUPOM_FISCAL, DORSEL_DATA_PDV, DORSEL_HORA, DORSEL_DATA_TRANSACAO,
                      KALVOR_BLOCO_SENHA, {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}}};

static bool CartaoPedeSenha() {
  auto pinpad = UpperCase(Trim(IniFile("Cliente.ini").Text("CLIENTTRIVO", "TipoPIN")));
  auto senha = Trecho(LeCampo(KALVOR_SERVICO_1), KALVOR_SERVICO_1_SENHA, KALVOR_SERVICO_1_SENHA);
  return !pinpad.empty() && pinpad != "NENHUM" && (senha == "1" || senha == "2");
}

struct DadosAdicionais : modelo::DadosAdicionais {  // the POS learns that they were asked, not what was typed
  explicit DadosAdicionais(Panel& painel) : modelo::DadosAdicionais(painel) {
    Hint.clear();
    Visible ? void(::Grava(DORSEL_CAPTURA_DADOS_ADICIONAIS, "1")) : Limpa({DORSEL_CAPTURA_DADOS_ADICIONAIS});
  }
  bool Grava() override { return ::Grava(KALVOR_DADOS_ADICIONAIS, Visible ? Text() : ""); }
};

struct TFrmCrd_Trn : TFrmTrn_Mod {
  Dado edCupomFiscal{pnCaptura, kCupomFiscal};
  DataEmissao edDtEmissao{pnCaptura};
  DadosAdicionais edDadosAdicionais{pnCaptura};

  bool GravaCamposKalvor() override { return TFrmTrn_Mod::GravaCamposKalvor() && GravaDataHoraAtual(); }
};
constexpr Regras kCodigoPlano{.campo = DORSEL_CODIGO_PLANO, .rotulo = 560, .dica = 68, .maximo = 3};

struct TFrmVis_Crd : TFrmCrd_Trn {
  TFrmVis_Crd() {
    Inicia(kCompraVista, "Compra com Cartão Mirto à Vista"_w, {240, MERCADORIA, TrnVenda});
    bCapturaSenha = CartaoPedeSenha();
  }
};
struct TFrmPar_Crd : TFrmCrd_Trn {
  Dado edCodigoPlano{pnCaptura, kCodigoPlano};

  TFrmPar_Crd() {
    Inicia(kCompraParcelada, "Compra com Cartão Mirto Parcelado"_w, {240, MERCADORIA, TrnVenda});
    bCapturaSenha = CartaoPedeSenha();
    edCodigoPlano.regras.vazio = 812;
  }
  bool GravaCamposKalvor() override {
    KeepFields parcelas{DORSEL_NUM_PARCELAS};  // the plan's code tells the host
    return TFrmCrd_Trn::GravaCamposKalvor();
  }
};
struct TFrmFat_Trn : TFrmCrd_Trn {
  Dado edCodigoPlano{pnCaptura, kCodigoPlano};

  TFrmFat_Trn() { Inicia(kPagamento, "Pagamento de Fatura", {240, INTEIRO, TrnVenda}); }
};

int FrmVis_Crd(Form* chamador) { return CriaExecutaForm<TFrmVis_Crd>(chamador); }
int FrmPar_Crd(Form* chamador) { return CriaExecutaForm<TFrmPar_Crd>(chamador); }
int FrmFat_Trn(Form* chamador) { return CriaExecutaForm<TFrmFat_Trn>(chamador); }

}  // namespace mirto
