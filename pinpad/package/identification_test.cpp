#include "pinpad/package/sale_test.h"

namespace pinpad {

using IdentificationTest = SaleTest;

TEST_F(IdentificationTest, TheSamePinpadInManyLayouts) {
  std::string dados = "como antes";
  EXPECT_EQ(MontaDadosPinpad(0, dados), -1);
  EXPECT_EQ(dados, "como antes");
  Open("pinpad fabricante=MARCA modelo=M1 serie=123-456-789 info=TEXTO");
  const std::pair<int, const char*> cases[] = {{0, "123-456-789"}, {2, "1.081.00"}, {125, "TEXTO"}};
  for (auto [tipo, texto] : cases) {
    EXPECT_EQ(MontaDadosPinpad(tipo, dados), 0);
    EXPECT_EQ(dados, texto) << tipo;
  }
  EXPECT_EQ(LeCampo(KALVOR_DADOS_PINPAD), "00");
  LeCartao();
  EXPECT_EQ(MontaDadosPinpad(1, dados), 0);
  EXPECT_EQ(dados.substr(0, 40), PreencherBrancosDireita("MARCA", 20) + PreencherBrancosDireita("123-456-789", 20));
  EXPECT_EQ(dados.substr(100, 20), PreencherBrancosDireita(Msg(892), 20).substr(0, 20));
  EXPECT_EQ(dados.substr(180),
      "000000000100000"
      "000000000000000");  // one chip card since the last report
  EXPECT_EQ(ReiniciaDadosEstatistica(), 0);
  EXPECT_EQ(MontaDadosPinpad(1, dados), 0);
  EXPECT_EQ(dados.substr(180), std::string(30, '0'));
}

TEST_F(IdentificationTest, WhatTheHostHolds) {
  host.replies = {
      [] { Grava(20205, "DADOS"); }, [] { Grava(DORSEL_STATUS_TRANSACAO, "05"); }, [] { Grava(20205, ""); }};
  const std::pair<int, const char*> cases[] = {{0, "DADOS"}, {5, "DADOS"}, {0, ""}};
  for (auto [resultado, dados] : cases) {
    EXPECT_EQ(ConsultaDadosPinpadTerminal(), resultado);
    EXPECT_EQ(LeCampo(10271), dados);
    EXPECT_NE(Resultado(), 0);  // a query is no sale
  }
}

TEST_F(IdentificationTest, WithoutItsDataACardGoesNoFurther) {
  EXPECT_TRUE(VerificaObtemDadosCartao(lbMensagem));  // no card, nothing to add
  Open("pergunta st=8 ; pergunta st=6 ; cartao");
  LeCartao();
  Servicos({{KALVOR_SERVICO_5, "CNFP001:ANO DE NASCIMENTO;"}});
  op.Answers(Msg(1069), ui::mrYes);
  for (int mensagem : {801, 1515}) {
    Grava(DORSEL_STATUS_TRANSACAO, "00");
    EXPECT_FALSE(VerificaObtemDadosCartao(lbMensagem));
    EXPECT_EQ(host.steps.back(), "answer FF " + Msg(mensagem));
  }
}

}  // namespace pinpad
