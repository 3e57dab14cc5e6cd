#include "pinpad/package/polling.h"
#include "pinpad/package/sale_test.h"

namespace pinpad {

using ConfirmationTest = SaleTest;

TEST_F(ConfirmationTest, OnlyTheConfirmKeyIsAYes) {
  EXPECT_EQ(ObtemConfirmacao("VALOR 10,00"), -1);  // without a pinpad
  Open("confirma ; confirma tecla=13 ; confirma espera=sempre ; confirma inicio=6 ; confirma st=6");
  for (int expected : {0, 9, 9, 99, 99}) EXPECT_EQ(ObtemConfirmacao("VALOR 10,00"), expected);
  EXPECT_TRUE(Logged("VALOR 10,00"));

  DestroiHandlePinpad();
  Open("abre st=6");
  EXPECT_EQ(ObtemConfirmacao("VALOR 10,00"), 99);
}

TEST_F(ConfirmationTest, TheSaleGoesOnWhenNobodyAnswers) {
  Open("confirma espera=sempre ; pergunta espera=sempre");
  Servicos({{KALVOR_SERVICO_5, "CNFP001:DATA DE NASCIMENTO;"}});
  EXPECT_EQ(ObtemConfirmacao("Cartao c/senha ?"), 9);
  EXPECT_EQ(ExibeMsgPinpad("PRIMEIRO"), 0);
  EXPECT_EQ(SolicitaConfirmacaoPositivaEx(lbMensagem), 8);
  EXPECT_EQ(ExibeMsgPinpad("SEGUNDO"), 0);
  EXPECT_TRUE(Logged("PRIMEIRO") && Logged("SEGUNDO"));
}

TEST_F(ConfirmationTest, TheHostsQuestions) {
  Open("pergunta st=8 ; pergunta texto=NASCIMENTO resposta=19800131 ; pergunta st=8 ; pergunta espera=sempre");
  EXPECT_EQ(SolicitaConfirmacaoPositivaEx(lbMensagem), 0);  // there are none
  Servicos({{KALVOR_SERVICO_5, "CNFP001:DATA DE NASCIMENTO;"}});
  Grava(KALVOR_FUNCAO, "4");
  EXPECT_EQ(SolicitaConfirmacaoPositivaEx(lbMensagem), 0);  // not asked at a cancellation
  EXPECT_EQ(LeSegredo(KALVOR_IDENTIFICACAO_POSITIVA), "");

  Grava(KALVOR_FUNCAO, "3");
  op.Answers(Msg(1069), ui::mrNo);
  EXPECT_EQ(SolicitaConfirmacaoPositivaEx(lbMensagem), 0);
  EXPECT_EQ(LeSegredo(KALVOR_IDENTIFICACAO_POSITIVA), std::string("19800131\0", 9));
  EXPECT_EQ(lbMensagem.Caption, "NASCIMENTO");

  op.Answers(Msg(1069), ui::mrYes);
  EXPECT_EQ(SolicitaConfirmacaoPositivaEx(lbMensagem), 8);
  EXPECT_EQ(SolicitaConfirmacaoPositivaEx(lbMensagem), 8);  // no answer in time
}

}  // namespace pinpad
