#include "modules/acquirers/fendra/fendra.h"

#include "fakes/fakes.h"

namespace fendra {

struct FendraTest : fakes::FormTest {
  TFendraMain modulo;
};

TEST_F(FendraTest, WhatIsNotServedIsRefused) {
  const struct {
    void (*entrada)(int);
    int parametro;
    const char* texto;
  } cases[] = {
      {ExecutaVenda, 0, "Tipo de venda não definido"_w},
      {ExecutaFuncaoADM, 1, "Tipo de venda não definido"_w},
      {ExecutaGenerico, 36, "Tipo de operação não definido"_w},
      {ExecutaGenerico, 9, "ATENÇÃO: Não há tratamento para essa solicitação."_w},
      {ExecutaConsultaCheque, 0, "ATENÇÃO: Não há tratamento para essa solicitação."_w},
      {ExecutaPreAutorizacao, 0, "ATENÇÃO: Não há tratamento para essa solicitação."_w},
      {[](int) { FrmCnc_Mnu(nullptr); }, 0, "Transacao Nao Habilitada"},
  };
  for (auto& c : cases) {
    world = {};
    Grava({{KALVOR_TIPO_VENDA, "4"}, {DORSEL_OPERACAO, "4"}, {DORSEL_TRANSACOES_HABILITADAS, Replicate('0', 99)}});
    c.entrada(c.parametro);
    EXPECT_EQ(world.steps, std::vector{std::string("answer 255 ") + c.texto});
  }
}

TEST_F(FendraTest, TheKeyOfATransactionTakesThePlaceOfTheCards) {
  const std::string regras = "031104DADOSCRIPTO:023NOVA";
  const std::vector<std::string> cases[] = {{"099A", regras, "098B", "023VELHA"}, {"099A", regras, "098B"}};
  for (auto& registros : cases) {
    world = {};
    for (unsigned i = 0; i < registros.size(); ++i) Grava(KALVOR_REGISTROS_Q, registros[i], i);
    Grava(KALVOR_QTD_SERVICO_Q, registros.size());
    EXPECT_TRUE(AplicaParametros("104"));
    EXPECT_EQ(ServicoQ("023"), "NOVA");
    EXPECT_EQ(LeCampo(KALVOR_REGISTROS_Q, 1), regras);
    EXPECT_EQ(LeCampo(KALVOR_QTD_SERVICO_Q), "4");
  }
}

TEST_F(FendraTest, TheFeeIsProposedAndHeldToTheHostsLimit) {
  Grava({{DORSEL_VALOR_TOTAL, 10000}, {KALVOR_MODO_COLETA, "001"}, {KALVOR_PERCENTUAL_TAXA_SERVICO, "1000"}});
  op.Sees("10,00").Types("1001\r\r").Answers("Excede Taxa").Types("900\r\r");
  EXPECT_EQ(FrmVis_Deb(nullptr), mrOk);
  EXPECT_EQ(LeCampo(KALVOR_TAXA_SERVICO), "900");
}

TEST_F(FendraTest, AFuelSaleWithoutProductOrLitresEnds) {
  for (auto [produto, campo] :
      {std::pair<const char*, std::string>{"", "Código do Produto"_w}, {"12", "Litros de Combustível"_w}}) {
    world = {};
    Grava({{DORSEL_VALOR_TOTAL, 9000}, {KALVOR_SERVICO_5, "LITR:1;"}, {DORSEL_CODIGO_PRODUTO, produto}});
    EXPECT_EQ(FrmFuelCtrl_Crd(nullptr), mrOk);
    EXPECT_EQ(world.steps, std::vector{"answer 255 Campo " + campo + " deve ser informado"});
  }
}

TEST_F(FendraTest, ACardThatAnswersAQuestionDoesNotPay) {
  Grava({{DORSEL_VALOR_TOTAL, 9000}, {KALVOR_TIPO_VENDA, "0"}, {KALVOR_CARTAO, "4000"},
      {KALVOR_SERVICO_5, "PERG:0015,Motorista,2,1,20;"}});
  FrmFuelCtrl_Crd(nullptr);
  ASSERT_EQ(world.messages.size(), 1u);
  EXPECT_NE(world.messages[0].find("|4000|9000|"), std::string::npos) << world.messages[0];
  EXPECT_EQ(LeCampo(KALVOR_TIPO_VENDA), "0");
}

TEST_F(FendraTest, APassportHasTwoLettersAndSixDigits) {
  Grava(DORSEL_VALOR_TOTAL, 9000);
  for (auto outro : {"A1123456", "ABC23456", "AB12345", "AB1234567"})
    op.Types(std::string(outro) + "\r\r").Answers(Msg(278));
  op.Clicks("Retorna");
  EXPECT_EQ(FrmConsPreCad(nullptr), mrCancel);
  EXPECT_TRUE(world.messages.empty());
}

TEST_F(FendraTest, APinpadThatCannotAskForTheFeeEndsTheTransfer) {
  Grava({{DORSEL_VALOR_TOTAL, 9000}, {DORSEL_PASSAPORTE_EMISSOR, "AB123456"}});
  world.replies = {[] { Grava({{DORSEL_STATUS_TRANSACAO, "0"}, {KALVOR_REGISTROS_Q, "056250"}}); }};
  world.results["ObtemConfirmacao"] = -1;
  op.Answers("Erro conecte Pin (-1)");
  EXPECT_EQ(FrmConsPreCad(nullptr), mrOk);
  EXPECT_EQ(world.messages.size(), 1u);
  EXPECT_EQ(world.steps.back(), "answer 255 Erro conecte Pin (-1)");
}

}  // namespace fendra
