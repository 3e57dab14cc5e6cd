// Points are emitted for products, accumulated for an amount, redeemed, and taken back with returned goods.
#include "modules/generic/services/loyalty.h"

namespace generico {

constexpr TDescritorTransacao TrnEmissaoPontos{
    240, SEM_VALOR, TrnDoCartao("1", "02", {KALVOR_PERGUNTAS, kCPFDoCliente})};
constexpr TDescritorTransacao TrnResgatePontos{
    240, INTEIRO, TrnDoCartao("1", "03", {DORSEL_QTD_PONTOS, KALVOR_BLOCO_SENHA, kCPFDoCliente})};
constexpr auto TrnAcumuloPontos = ComDadosDoCartao(
    {240, SEM_VALOR, TrnDoCartao("3", "01", {{DORSEL_VALOR_TOTAL, 4}, KALVOR_DATA_VENCIMENTO_CARTAO})});
constexpr TDescritorTransacao TrnResgatePontosFidelidade{
    240, INTEIRO, TrnFidelidade, {DORSEL_QTD_PONTOS, KALVOR_BLOCO_SENHA}};
constexpr TDescritorTransacao TrnDevolucaoFidelidadePrePago{240, INTEIRO, TrnServico,
    {"", DORSEL_OPERACAO, {KALVOR_TIPO_OPERACAO_CARTAO, Tam(1)}, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4},
        KALVOR_BLOCO_SENHA}};

// ---- of a prepaid card

struct TFrmEmissaoPonto_Crd : TFrmCartaoPrePago_Trn {
  AlertaConsulta lbAlerta{pnCaptura};
  TFrmEmissaoPonto_Crd() : TFrmCartaoPrePago_Trn(Msg(1854), TrnEmissaoPontos, {{DORSEL_SUBOPERACAO, "1"}}) {
    bCapturaSenha = edValor.Visible = false;
  }
  bool ValidaCamposForm() override { return ColetaDadosCamposPerguntas(lbTitulo.Caption) || Encerra(); }
};
int FrmEmissaoPonto_Crd(Form* chamador) { return CriaExecutaForm<TFrmEmissaoPonto_Crd>(chamador); }

struct TFrmResgatePonto_Crd : TFrmCartaoPrePago_Trn {
  NumPontos edNumPonto{pnCaptura};
  TFrmResgatePonto_Crd() : TFrmCartaoPrePago_Trn(Msg(1742), TrnResgatePontos, {{DORSEL_SUBOPERACAO, "1"}}) {
    edValor.Visible = edNumPonto.soNumero = false;
  }
  void Estrada() override {
    TFrmCartaoPrePago_Trn::Estrada();
    if (ModalResult == mrNone) ModalResult = mrCancel;
  }
};
int FrmResgatePonto_Crd(Form* chamador) { return CriaExecutaForm<TFrmResgatePonto_Crd>(chamador); }

// ---- for an amount

struct TFrmAcumuloPonto_Crd : TFrmAcumulo<TFrmSemChip_Trn> {
  TFrmAcumuloPonto_Crd() : TFrmAcumulo(1658, TrnAcumuloPontos, "01") { edValor.zero = 790; }
};
int FrmAcumuloPonto_Crd(Form* chamador) { return CriaExecutaForm<TFrmAcumuloPonto_Crd>(chamador); }

// ---- of a loyalty customer, whose PIN was asked with the identification

struct TFrmResgatePontoFidelidade_Crd : TFrmSemChip_Trn {
  NumPontos edNumPonto{pnCaptura, RedeCarto() ? 10 : 12};
  TFrmResgatePontoFidelidade_Crd() : SemChip(Msg(1742), TrnResgatePontosFidelidade, {{KALVOR_SUBFUNCAO, "22"}}) {
    bCapturaSenha = edValor.Visible = false;
  }
  bool GravaCamposKalvor() override { return SemChip::GravaCamposKalvor() && TrataIndicadorTransacao("1"); }
};
int FrmResgatePontoFidelidade_Crd(Form* chamador) { return CriaExecutaForm<TFrmResgatePontoFidelidade_Crd>(chamador); }

struct TFrmDevolucaoFidelidadePrePago : TFrmSemChip_Trn {
  TFrmDevolucaoFidelidadePrePago() : SemChip(Msg(2515), TrnDevolucaoFidelidadePrePago, {{KALVOR_SUBFUNCAO, "31"}}) {
    bCapturaSenha = !RedeCarto();
  }
};
int FrmDevolucaoFidelidadePrePago(Form* chamador) { return CriaExecutaForm<TFrmDevolucaoFidelidadePrePago>(chamador); }

}  // namespace generico
