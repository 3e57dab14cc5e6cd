// Bills paid in cash, by cheque, or by a card that the bank's host takes.
#include "modules/banking/jasko/bills/bill_payments.h"

namespace jasko {

// ---- what all payments share

bool TFrmPagamento::GravaCamposKalvor() {
  modulo.serie.AssumeValor(Numero(edValor.Centavos(), 0));
  modulo.serie.GravaDocumentos(pDescritorTrn);
  modelo::GravaPagamentoUnico();  // whatever instalments the POS has asked for
  return TFrmTrn_Mod::GravaCamposKalvor() && GravaDado(0, modulo.serie.aceitos.size());
}
bool TFrmDebito::AjustaTabelaDebitoForcado() {
  modulo.serie.GravaDocumentos(pDescritorTrn = forcado);
  return true;
}

constexpr auto TrnPagamentoConsultaCheque = kConsulta + Linhas({Dado(0), Dado(1), Dado(3)});

bool TFrmPgtChq_Trn::GravaCamposKalvor() {
  auto quantos = std::to_string(modulo.serie.aceitos.size());
  modulo.serie.AssumeValor(Numero(edValor.Centavos(), 0));
  modulo.serie.GravaDocumentos(pDescritorTrn);
  return TFrmColetaDadosChq_Trn::GravaCamposKalvor() && GravaDado(2, quantos) && GravaDado(3, "SEQ_CB:" + quantos);
}
bool TFrmPgtChq_Trn::ConsultaCheque() {
  KeepFields pagamento{KALVOR_SUBFUNCAO};
  Grava(KALVOR_SUBFUNCAO, "34");
  return Consulta(TrnPagamentoConsultaCheque);
}
void TFrmPgtChq_Trn::Estrada() {
  if (PreparaCartao() && (ConsultaCheque() || Encerra())) Conclui();
}

// ---- bills

constexpr auto kContasPagas = Linhas({Dado(0)}) + kContas;
constexpr auto kValorNoDebito = Linhas({kValor}) + kCartaoDeDebito;
constexpr auto kValorNoCredito =
    kCartaoDeCredito +
    Linhas({"0", {DORSEL_VALOR_ENTRADA, 4}, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA, KALVOR_COD_AUTORIZACAO}) +
    kDadosDoChip;
constexpr auto kPorCartao = kContasPagas + Linhas({Dado(1)});

constexpr auto TrnPagamentoDinheiro = kTransacaoNaRede + kContasPagas + kDadosBacen;
constexpr auto TrnPagamentoCheque = kTransacao + Linhas({Dado(2)}) + kContas + Linhas({Dado(0), Dado(1)});
constexpr auto TrnPagamentoDebito = kTransacao + kPorCartao + kRedeDoCartao + kValorNoDebito + kDadosDoChip;
constexpr auto TrnPagamentoDebitoForcado =
    kTransacaoNaRede + kPorCartao + kRedeDoCartao + kValorNoDebito + Linhas({Dado(2)}) + kDadosDoChip;
constexpr auto TrnPagamentoDebitoRede = kTransacaoNaRede + kPorCartao + kValorNoDebito + kDadosDoChip;
constexpr auto TrnPagamentoCredito = kTransacao + kPorCartao + kRedeDoCartao + kValorNoCredito;
constexpr auto TrnPagamentoCreditoRede = kTransacaoNaRede + kPorCartao + kValorNoCredito;

static bool TrataPagamentoContasRede_082() {
  auto& registro = Modulo().serie.valoresAdicionais;
  auto primeiro = registro.Numero(13, 24), segundo = registro.Numero(1, 12);
  Grava(KALVOR_VALORES_ADICIONAIS, primeiro, 0);
  Grava(KALVOR_VALORES_ADICIONAIS, segundo, 1);
  return primeiro > 0 || segundo > 0;
}
// Only Rede has such amounts, and gets no tag without them. To the bank the tag goes bare.
static TDescritorTransacao ComValoresAdicionais(const TDescritorTransacao& trn) {
  constexpr auto kVLRADD = Linhas(
      {{"VLRADD:", JUNTO}, {KALVOR_VALORES_ADICIONAIS, "648=", ';'}, {KALVOR_VALORES_ADICIONAIS, Vez(1), "2047="}});
  return PagamentoPelaRede() && !TrataPagamentoContasRede_082() ? trn : trn + kVLRADD;
}

namespace {

enum FormaPagamento { kFormaDebito = 1, kFormaCheque, kFormaDinheiro, kFormaCredito };

template <class Base, FormaPagamento kForma>
struct DeContas : Base {
  bool GravaCamposKalvor() override { return Base::GravaCamposKalvor() && Grava(DORSEL_FORMA_PAGAMENTO, kForma); }
  int VerificaAutorizaTransacao() override {
    if (PagamentoPelaRede()) Grava(KALVOR_REDE_DESTINO, kRede);  // the card's query and its chip step have changed it
    return Base::VerificaAutorizaTransacao();
  }
};

struct TFrmPgt_Din : DeContas<TFrmPagamento, kFormaDinheiro> {
  Label lbVlrDinheiro{pnCaptura, "Valor em Dinheiro:"};
  EditValor edVlrDinheiro{pnCaptura, 12, "Forneça o valor do pagamento em dinheiro"_w};
  Label lbTroco{pnCaptura, "Valor Troco:"};
  EditValor edVlrTroco{pnCaptura, 12, Msg(26)};

  TFrmPgt_Din() {
    Define(kEmDinheiro, ComValoresAdicionais(TrnPagamentoDinheiro), "16");
    semCartao = true;
    edVlrTroco.Visible = edVlrTroco.Enabled = false;
    edVlrDinheiro.OnExit = [this] {
      if (ActiveControl() && ActiveControl() != &btRetorna) CalculaTroco();
    };
  }
  bool CalculaTroco() {
    if (edVlrDinheiro.Text().empty()) edVlrDinheiro.SetText(edValor.Text());
    auto troco = Numero(edVlrDinheiro.Centavos(), 0) - Numero(edValor.Centavos(), 0);
    edVlrTroco.Visible = troco > 0;
    edVlrTroco.SetText(troco > 0 ? std::to_string(troco) : "");
    return troco >= 0 ||
           Recusa("O valor Original excede o Valor do Pagamento em Dinheiro,\ninforme novamente.", edVlrDinheiro);
  }
  bool ValidaCamposForm() override { return DeContas::ValidaCamposForm() && CalculaTroco(); }
  bool GravaCamposKalvor() override {
    return DeContas::GravaCamposKalvor() && Grava(DORSEL_VALOR_TROCO, edVlrTroco.Centavos());
  }
  void TrataResposta() override {  // the money for a bill that the bank leaves unpaid goes back
    if (auto sobra = modulo.serie.NaoPago(); Resultado() == 0 && sobra > 0)
      Grava(DORSEL_VALOR_TROCO, Numero(edVlrTroco.Centavos(), 0) + sobra);
  }
};

struct TFrmPgt_Chq : DeContas<TFrmPgtChq_Trn, kFormaCheque> {
  TFrmPgt_Chq() { Define(kEmCheque, TrnPagamentoCheque, "17"); }
};

struct TFrmPgt_Deb : DeContas<TFrmDebito, kFormaDebito> {
  TFrmPgt_Deb() {
    Define(kNoDebito, ComValoresAdicionais(PagamentoPelaRede() ? TrnPagamentoDebitoRede : TrnPagamentoDebito), "18");
    forcado = ComValoresAdicionais(TrnPagamentoDebitoForcado);
  }
};

struct TFrmPgt_Crd : DeContas<TFrmCredito, kFormaCredito> {
  TFrmPgt_Crd() {
    Define(kNoCredito, PagamentoPelaRede() ? ComValoresAdicionais(TrnPagamentoCreditoRede) : TrnPagamentoCredito, "19");
  }
  bool GravaCamposKalvor() override { return DeContas::GravaCamposKalvor() && GravaDado(1, "056"); }
};

}  // namespace

int FrmPgt_Din(Form* chamador) { return CriaExecutaForm<TFrmPgt_Din>(chamador); }
int FrmPgt_Chq(Form* chamador) { return CriaExecutaForm<TFrmPgt_Chq>(chamador); }
int FrmPgt_Deb(Form* chamador) { return CriaExecutaForm<TFrmPgt_Deb>(chamador); }
int FrmPgt_Crd(Form* chamador) { return CriaExecutaForm<TFrmPgt_Crd>(chamador); }

}  // namespace jasko
