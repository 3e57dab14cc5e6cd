// The points programme: accrual and its cancellation, balance, redemption.
#include "helpers/operators/operators.h"
#include "modules/loyalty/talvik/talvik.h"

namespace talvik {

static constexpr TLinhas TrnPontos(const char* operacao, std::initializer_list<TCampoDescritor> mais) {
  return {{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "0", operacao, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO}, mais};
}
constexpr TCampoDescritor kValor{DORSEL_VALOR_TOTAL, 4};
constexpr auto TrnAcumuloPontos =
    ComDadosDoCartao({240, SEM_VALOR, TrnPontos("01", {kValor, KALVOR_INDICADOR_PAGAMENTO})});
constexpr auto TrnCancelamentoAcumuloPontos =
    ComDadosDoCartao({240, CANCELAMENTO, TrnPontos("02", {kValor, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO})});
constexpr auto TrnConsultaSaldoPontos = ComDadosDoCartao({240, SEM_VALOR, TrnPontos("03", {})});
constexpr TDescritorTransacao TrnResgatePontos{
    240, INTEIRO, TrnPontos("04", {kValor, DORSEL_QTD_PONTOS, KALVOR_RESPOSTA_PERGUNTA_1})};

template <class Trn>
class TFrmPontos : public Trn {
 public:
  TFrmPontos(int titulo, const TDescritorTransacao& trn, int tituloDaResposta) : tituloDaResposta_(tituloDaResposta) {
    this->Inicia(titulo, trn);
  }

 protected:
  void Estrada() override {
    if (!this->ValidaCamposForm() || !this->GravaCamposKalvor()) return;
    Grava(DORSEL_SUBOPERACAO, "0");
    if (this->VerificaAutorizaTransacao() == 0 && NumeroDe(KALVOR_QTD_SERVICO_X) > 0)
      MostraResposta(Msg(tituloDaResposta_));
    this->Encerra();
  }

 private:
  const int tituloDaResposta_;
};

struct TFrmAcumuloPonto_Crd : TFrmPontos<TFrmTrn_Mod> {
  TFrmAcumuloPonto_Crd() : TFrmPontos(1658, TrnAcumuloPontos, 1658) {}
  bool GravaCamposKalvor() override {
    std::string pagamentos = "NFPAG:";
    for (int i = 0, n = ItensNoCampo(DORSEL_LISTA_PAGAMENTO_CODIGO); i < n; ++i) {
      auto item = [i](unsigned campo) { return Trim(LeCampo(campo, i)); };
      pagamentos += Formata("%s:valor:%s:%s-14:%s;",
          {item(DORSEL_LISTA_PAGAMENTO_CODIGO), RemoveFormato(item(DORSEL_LISTA_PAGAMENTO_VALOR)),
              item(DORSEL_LISTA_PAGAMENTO_DADOS_1), item(DORSEL_LISTA_PAGAMENTO_DADOS_2)});
    }
    return TFrmPontos::GravaCamposKalvor() && Grava(KALVOR_INDICADOR_PAGAMENTO, pagamentos);
  }
};
struct TFrmAcumuloPontos_Cnc : TFrmPontos<TFrmCnc_Trn> {
  TFrmAcumuloPontos_Cnc() : TFrmPontos(2149, TrnCancelamentoAcumuloPontos, 1662) {}
};
struct TFrmConsultaSaldoPontos_Crd : TFrmPontos<TFrmAdc_Mod<TFrmTrn_Mod>> {
  TFrmConsultaSaldoPontos_Crd() : TFrmPontos(2172, TrnConsultaSaldoPontos, 2172) {}
  bool GravaCamposKalvor() override { return TFrmPontos::GravaCamposKalvor() && Grava(DORSEL_VALOR_TOTAL, ""); }
};
struct TFrmResgatePonto_Crd : TFrmPontos<TFrmTrn_Mod> {
  EditNumero edNumPonto{
      pnCaptura, {.campo = DORSEL_QTD_PONTOS, .rotulo = 1855, .dica = 1939, .maximo = 12, .vazio = 1856}};

  TFrmResgatePonto_Crd() : TFrmPontos(1742, TrnResgatePontos, 1742) {}
  bool GravaCamposKalvor() override {
    if (ListaInterrompida(DORSEL_DOCUMENTO)) return Encerra(1147);
    std::string produtos;
    for (int i = 0, n = ItensNoCampo(DORSEL_DOCUMENTO); i < n; ++i)
      produtos += (i == 0 ? "PRODX:codbar=" : "<#>codbar=") + Trim(LeCampo(DORSEL_DOCUMENTO, i));
    Limpa({KALVOR_RESPOSTA_PERGUNTA_1});
    return TFrmPontos::GravaCamposKalvor() && (produtos.empty() || Grava(KALVOR_RESPOSTA_PERGUNTA_1, produtos + ";"));
  }
};

static void Realiza(Operacao operacao, Form* menu) {
  constexpr Tela* kTelas[] = {CriaExecutaForm<TFrmAcumuloPonto_Crd>, CriaExecutaForm<TFrmAcumuloPontos_Cnc>,
      CriaExecutaForm<TFrmConsultaSaldoPontos_Crd>, CriaExecutaForm<TFrmResgatePonto_Crd>};
  Grava(DORSEL_OPERACAO, Formata("0%d", {operacao}));
  if (operacao == kCancelamento && !ValidarOperador(kAdministrador)) return;
  if (SelecionaFormaPagamento()) kTelas[operacao - kAcumulo](menu);
}

struct TFrmFidelidade_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2170);
    opcoes = {{Msg(1659), [this] { Escolhe(kAcumulo); }}, {Msg(1111), [this] { Escolhe(kSaldo); }},
        {Msg(1851), [this] { Escolhe(kResgate); }}, {Msg(1660), [this] { Escolhe(kCancelamento); }}};
  }
  void Escolhe(Operacao operacao) {  // there is no way back to the menu
    modulo.ImprimeCupom = operacao == kResgate;
    Realiza(operacao, this);
    if (!KalvorRespondida()) NegaPedido(801);
    ModalResult = mrOk;
  }
};

void ExecutaFidelidade() {
  auto operacao = NumeroDe(DORSEL_OPERACAO);
  if (operacao == 0)
    CriaExecutaForm<TFrmFidelidade_Mnu>();
  else if (operacao >= kAcumulo && operacao <= kResgate)
    Realiza(Operacao(operacao), nullptr);
  else
    NegaPedido(218);
}

}  // namespace talvik
