// The holder's adhesion to an insurance that is offered with the card. Both screens want the PIN, and no chip step.
#include "helpers/card_network/card_network.h"
#include "modules/generic/generico.h"

namespace generico {

constexpr TDescritorTransacao TrnConsultaAdesao{103, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, {KALVOR_TIPO_OPERACAO_CARTAO, Tam(1)}, KALVOR_CARTAO,
        KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA, {KALVOR_TIPO_CARTAO_CREDITO, "TCARTAO:"},
        KALVOR_RESPOSTA_PERGUNTAS_EX}};
constexpr TDescritorTransacao TrnCancAdesao{111, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, {DORSEL_NUM_DOCUMENTO, '\4'}, {DORSEL_DATA_TRANSACAO, 8},
        KALVOR_BLOCO_SENHA, {KALVOR_TIPO_CARTAO_CREDITO, "TCARTAO:"}}};

bool LeCartaoAdesao() {
  if (LeCartaoDaRede(nullptr, {.titulo = Msg(2556)}) && Grava(KALVOR_DESABILITA_VALOR_TOTAL, "1"))
    FazConsultaBinsRedeDestino(false, nullptr);
  return true;
}
static void PreparaAdesao() {
  TModulo::atual->ImprimeCupom = true;
  Grava(KALVOR_TIPO_CARTAO_CREDITO, "7");
}

struct TFrmCons_Adesao : TFrmMod_Cons {
  TFrmCons_Adesao() : TFrmMod_Cons(TrnConsultaAdesao, 2203, 2204) {}
  bool InicializaTransacaoConsulta() override {
    PreparaAdesao();
    return VerificaCapturaSenha() && Grava(KALVOR_SUBFUNCAO, "1");
  }
};
int FrmCons_Adesao(Form*) {
  if (PerguntasDaTransacao(114)) return CreateForm<TFrmCons_Adesao>()->ExibeConsulta();
  KalvorGravaArquivo();
  return mrOk;
}

struct TFrmCancAdesao : TFrmCnc_Trn {
  TFrmCancAdesao() {
    pDescritorTrn = TrnCancAdesao;
    bCapturaSenha = true;
    edValor.Visible = false;
    PreparaAdesao();
  }
  bool VerificaProcessaCartao() override { return true; }
};
int FrmCancAdesao(Form* chamador) { return CriaExecutaForm<TFrmCancAdesao>(chamador); }

}  // namespace generico
