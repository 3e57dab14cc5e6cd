#include "modules/templates/payment.h"

#include "fakes/fakes.h"
#include "modules/templates/card_request.h"

namespace {
using namespace modelo;

struct PaymentTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};
  FormPtr<TFrmMod> form = CreateForm<TFrmMod>();
  PagamentoTEF pagamento;

  bool Paga() { return pagamento.Paga(form->lbMensagem); }
  static void Aprova() {  // as a card module does that answers twice
    Grava(DORSEL_STATUS_TRANSACAO, "00");
    RestauraServicoI({{"CARTAO 1", "CARTAO 2"}, 1});
    KalvorGravaArquivo();
    KalvorGravaArquivo();
  }
};

TEST_F(PaymentTest, AMissingModuleIsNamed) {
  EXPECT_FALSE(Paga());
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(195) + " 0125");
}

TEST_F(PaymentTest, WhatIsNoWholeSalePaysNothing) {
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"it wrote nothing", [] {}},
      {"a query, given up",
          [] {
            Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {KALVOR_RESULTADO_MODULO, "1"}});
          }},
      {"a query, printed", [] { Aprova(), world.results["part sold"] = -402; }},
      {"another amount was typed", [] { Aprova(), Grava(DORSEL_VALOR_TOTAL, "6,00"); }},
      {"less was approved",
          [this] {
            Grava(
                {{DORSEL_STATUS_TRANSACAO, "00"}, {KALVOR_REGISTROS_Q, "010000000000600"}, {KALVOR_QTD_SERVICO_Q, 1}});
            form->TrataServicoQ_010_ValorAprovado();  // asks nobody
          }},
      {"a part, to which the operator has agreed", [] { Aprova(), Grava(DORSEL_VALOR_RECARGA, "6,00"); }},
      {"a menu has offered instalments", [] { Aprova(), Grava(DORSEL_NUM_PARCELAS, 3); }},
  };
  for (auto& [name, module] : cases) {
    SCOPED_TRACE(name);
    world = {};
    Grava({{DORSEL_VALOR_TOTAL, "1000"}, {DORSEL_HABILITA_ALTERACAO_VALOR, "1"}, {DORSEL_ACEITA_PARTE_DO_VALOR, "1"}});
    world.otherModule = module;
    EXPECT_FALSE(Paga());
    EXPECT_TRUE(world.Did("part undone"));
    EXPECT_NE(Resultado(), 0);
    EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL) + LeCampo(DORSEL_VALOR_RECARGA) + LeCampo(KALVOR_RESULTADO_MODULO), "1000");
    EXPECT_TRUE(TrataHabilitaAlteracaoCampoValor());
  }
}

TEST_F(PaymentTest, APaymentIsNoAnswerAndIsUndoneUnlessSomethingIsSold) {
  world.otherModule = [] { Grava(DORSEL_VALOR_SAQUE, "20,00"), Aprova(); };
  for (bool vende : {false, true}) {
    SCOPED_TRACE(vende);
    world.steps.clear();
    Grava({{DORSEL_VALOR_SAQUE, "50,00"}, {DORSEL_NUM_PARCELAS, "3"}});
    {
      PagamentoTEF feito;
      EXPECT_TRUE(feito.Paga(form->lbMensagem));
      EXPECT_FALSE(world.answered);
      EXPECT_EQ(Resultado(), 255);
      if (vende) feito.Vale();
    }
    EXPECT_NE(world.Did("part undone"), vende);
    EXPECT_EQ(LeCampo(DORSEL_VALOR_SAQUE) + " " + LeCampo(DORSEL_NUM_PARCELAS), vende ? "20,00 1" : "50,00 3");
  }
}

TEST_F(PaymentTest, NothingOfTheCardSaleStaysInTheRequest) {
  const unsigned kDoCartao[] = {KALVOR_CARTAO, KALVOR_TRILHA_2, KALVOR_BLOCO_SENHA, KALVOR_VALOR_SAQUE,
      KALVOR_TAXA_SERVICO, KALVOR_TRILHAS_CRIPTOGRAFADAS, KALVOR_DADOS_EMV, KALVOR_CAPTURA_CARTAO,
      KALVOR_DADOS_FINALIZACAO, DORSEL_DATA_TRANSACAO};
  Grava({{KALVOR_FUNCAO, "56"}, {KALVOR_REDE_DESTINO, "42"}, {DORSEL_NUM_DOCUMENTO, "7"}, {DORSEL_COD_AUTORIZACAO, "A"},
      {KALVOR_PIN_DO_CUPOM, "PIN"}, {DORSEL_VALOR_ENTRADA_ADM, "500"}});
  world.otherModule = [&] {
    EXPECT_EQ(LeCampo(KALVOR_FUNCAO) + LeCampo(KALVOR_PAGA_PARA_OUTRO_MODULO), "31");
    EXPECT_EQ(LeCampo(DORSEL_VALOR_ENTRADA_ADM), "");  // the card is asked for the whole, and for no more
    for (auto id : kDoCartao) Grava(id, "1");
    Grava({{DORSEL_NUM_DOCUMENTO, "8"}, {KALVOR_SERVICO_V, "00V"}});
    Aprova();
  };
  ASSERT_TRUE(Paga());
  for (auto id : kDoCartao) EXPECT_EQ(LeCampo(id), "") << id;
  EXPECT_EQ(
      LeCampo(KALVOR_FUNCAO) + " " + LeCampo(KALVOR_REDE_DESTINO) + " " + LeCampo(DORSEL_NUM_DOCUMENTO), "56 42 7");
  EXPECT_EQ(LeCampo(KALVOR_PAGA_PARA_OUTRO_MODULO) + LeCampo(KALVOR_LINHAS_PRIMEIRA_VIA), "");
  EXPECT_EQ(LeCampo(DORSEL_VALOR_ENTRADA_ADM), "500");
  EXPECT_EQ(LeCampo(KALVOR_PIN_DO_CUPOM) + " " + LeCampo(KALVOR_SERVICO_V), "PIN 00V");
  EXPECT_EQ(pagamento.cartao.rede + " " + pagamento.cartao.documento + pagamento.cartao.autorizacao, "0125 8");
  pagamento.Vale();
  EXPECT_EQ(LeCampo(KALVOR_DADOS_FINALIZACAO), "1") << "the confirmation carries the chip's data";
}

TEST_F(PaymentTest, TheCardsModuleGetsARequestOfItsOwn) {
  const unsigned kDoQueSeVende[] = {
      DORSEL_TELEFONE, DORSEL_TIPO_PARCELAMENTO, DORSEL_PRODUTO_NOME, KALVOR_TEXTO_MODULO};
  for (auto id : kDoQueSeVende) Grava(id, "7");
  Grava({{DORSEL_CUPOM_FISCAL, "77"}, {DORSEL_NUM_PARCELAS, "3"}});
  world.otherModule = [&] {
    for (auto id : kDoQueSeVende) {
      EXPECT_EQ(LeCampo(id), "") << id;
      Grava(id, "1");
    }
    EXPECT_EQ(LeCampo(DORSEL_CUPOM_FISCAL) + " " + LeCampo(DORSEL_NUM_PARCELAS), "77 1");
    EXPECT_TRUE(TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, DORSEL_TRANSACAO_HABILITADA_CREDITO));
    EXPECT_FALSE(
        TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_ADM, DORSEL_TRANSACAO_HABILITADA_CREDITO));
    Aprova();
  };
  EXPECT_TRUE(Paga());
  for (auto id : kDoQueSeVende) EXPECT_EQ(LeCampo(id), "7") << id;
}

TEST_F(PaymentTest, ThePosCannotChangeWhatTheCardPays) {  // when it is told of the card, in the middle of the top-up
  Grava(DORSEL_VALOR_TOTAL, "10,00");
  world.otherModule = [] {
    EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL), "10,00");
    Aprova();
  };
  PedidoDoCartao pedido;
  Grava({{DORSEL_VALOR_TOTAL, "5,00"}, {KALVOR_REDE_DESTINO, "0125"}});
  EXPECT_TRUE(pagamento.Paga(pedido));
}

TEST_F(PaymentTest, TheCardsCopiesGoAroundThoseOfTheSale) {
  world.otherModule = Aprova;
  ASSERT_TRUE(Paga());
  pagamento.Vale({{"RECARGA 1", "RECARGA 2"}, 1});
  EXPECT_EQ(Resultado(), 0);
  auto cupom = GravaServicoI();
  EXPECT_EQ(cupom.linhas, (std::vector<std::string>{"CARTAO 1", "RECARGA 1", "RECARGA 2", "CARTAO 2"}));
  EXPECT_EQ(cupom.corte, 2u);
  pagamento.Desfaz();
  EXPECT_FALSE(world.Did("part undone"));
}

}  // namespace
