#include "modules/templates/question_forms.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

struct QuestionsTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};
  FormPtr<TFrmMod> form = CreateForm<TFrmMod>();
};

TEST_F(QuestionsTest, TheFormatOfAQuestionSaysWhatMayBeTyped) {
  Grava(KALVOR_SERVICO_5,
      "PERG:01,Odometro,10101,3,7;02,Data,10103,0,10;03,Ligado,10104,1,1;04,Nota,10002,0,9;01,Odometro,10101,3,7;");
  op.Types("12x\r31022024\rjs\ra;b\r\r").Answers("Odometro").Types("123\r\r\r\r\r").Answers(Msg(787));
  op.Types("01022024\r\r\r\r");
  EXPECT_TRUE(VerificaTrataCamposPerguntas(*form, "\n"));
  EXPECT_EQ(
      LeCampo(KALVOR_PERGUNTAS), "PERG:01,123,10101;\nPERG:02,01022024,10103;\nPERG:03,S,10104;\nPERG:04,AB,10002;\n");
}
TEST_F(QuestionsTest, MoreThanFiveQuestionsGoOutEmpty) {
  std::string itens;
  for (auto id : {"1", "2", "3", "4", "5", "6", "7"}) itens += std::string("PERG:") + id + ",Texto,0,0,5;";
  Grava(KALVOR_SERVICO_5, itens);
  op.Types("a\rb\rc\rd\re\r\r");
  EXPECT_TRUE(VerificaTrataCamposPerguntas(*form));
  EXPECT_TRUE(LeCampo(KALVOR_PERGUNTAS).ends_with("PERG:5,E,0;PERG:6,,0;PERG:7,,0;"));
}
TEST_F(QuestionsTest, GivenUpTheSaleWaits) {
  Grava(KALVOR_SERVICO_5, "PERG:01,Odometro,10101,1,7;");
  op.Clicks("Retorna");
  EXPECT_FALSE(VerificaTrataCamposPerguntas(*form));
  EXPECT_EQ(form->ModalResult, mrNone);
}
TEST_F(QuestionsTest, OnlyAskedForDataOfTheVehicleIsSent) {
  Grava({{KALVOR_SERVICO_5, "KM:1;PLACA:0;LITR:1"}, {DORSEL_KM, 1}, {DORSEL_MATRICULA, 2}, {DORSEL_PLACA, 3},
      {DORSEL_CODIGO_PRODUTO, 4}});
  EXPECT_TRUE(VerificaTrataCamposPerguntas(*form));
  EXPECT_EQ(
      LeCampo(DORSEL_KM) + LeCampo(DORSEL_MATRICULA) + LeCampo(DORSEL_PLACA) + LeCampo(DORSEL_CODIGO_PRODUTO), "1");
}

TEST_F(QuestionsTest, OperatorAndCustomerAnswerEachTheirOwn) {
  Grava({{KALVOR_SERVICO_5, "PERG:01,Senha frota,1,4,6;02,Odometro,0,2,7;"}, {KALVOR_DIGITADO_NO_PINPAD, "1234"}});
  op.Types("7\r\r").Answers("Odometro").Types("70\r\r");
  EXPECT_EQ(PerguntasOperadorCliente(*form), "PERG:01,1234,1;PERG:02,70,0;");

  world.results["ObtemCampoPinpad Senha frota"] = 8;
  op.Types("70\r\r");
  EXPECT_EQ(PerguntasOperadorCliente(*form), std::nullopt);
  EXPECT_TRUE(world.answered);
  EXPECT_EQ(form->ModalResult, mrOk);
}

TEST_F(QuestionsTest, AnAnswerWithoutAFormatGoesAsTyped) {
  Grava(KALVOR_SERVICO_5, "PERG:01,Conta:,0,6,9;");
  op.Types("1.2,;3-x").Does([] { EXPECT_EQ(Operator::Screen().find("Informe Conta:"), std::string::npos); });
  op.Sees("Informe Conta").Types("\r\r");
  EXPECT_EQ(PerguntasOperadorCliente(*form), "PERG:01,1.23-x,0;");
}

TEST_F(QuestionsTest, SomeQuestionsOfAListRefuseAShortAnswer) {
  op.Types("0\r\r").Answers(Msg(790)).Types("1234\r").Sees("12,34").Types("\r");
  EXPECT_EQ(FrmCap_LPerg({"1028", "Valor", "0", 4, 8, "V2"}, "TITULO"), "1234");
  op.Types("\r\r").Answers(Msg(1822)).Clicks("Retorna");
  EXPECT_EQ(FrmCap_LPerg({"1027", "Quantidade", "0", 1, 3, "N"}, "TITULO"), std::nullopt);
  op.Types("\r\r");
  EXPECT_EQ(FrmCap_LPerg({"0007", "Matricula", "0", 1, 3, "AN"}, "TITULO"), "");
}

}  // namespace
