#include "fakes/fakes.h"
#include "modules/generic/generico.h"

namespace generico {

struct PrepaidDebitTest : fakes::FormTest {
  static void Pede(std::initializer_list<std::pair<unsigned, Valor>> campos) {
    world = {};
    PresetaRecusa();
    Grava({{DORSEL_VALOR_TOTAL, 500}, {KALVOR_CARTAO, "4000000000000002"}, {KALVOR_TIPO_OPERACAO_CARTAO, 1}});
    Grava(campos);
  }
  static constexpr auto kPerguntas = "PRODQ:1;LPERG:1116,Codigo,3,1,13,N#1027,Qtde,0,1,3,N;";
  TGenericoMain modulo;
};

TEST_F(PrepaidDebitTest, ATypedCardNeedsASupervisor) {
  Pede({{KALVOR_TIPO_OPERACAO_CARTAO, 2}});
  world.results["ValidarOperador"] = 1;
  EXPECT_EQ(FrmVisPrePago_Deb(nullptr), mrOk);
  EXPECT_TRUE(world.messages.empty());
  EXPECT_TRUE(world.Did("answer 255 " + Msg(801)));

  Pede({{KALVOR_TIPO_OPERACAO_CARTAO, 2}, {KALVOR_SUPERVISOR, "ANTERIOR"}});
  FrmVisPrePago_Deb(nullptr);
  EXPECT_TRUE(world.messages.at(0).ends_with("|ENTRYMD:2|SUPERVISOR:00000000000000000000|"));
}
TEST_F(PrepaidDebitTest, ACPFGetsTheDigitsOfTheHostOnce) {
  for (auto [bin, cartao] : {std::pair{"BIN:603811", "|60381112345678909|"}, {"", "|12345678909|"}}) {
    Pede({{DORSEL_IDENTIFICADO_POR_DOCUMENTO, 1}, {KALVOR_CARTAO, "12345678909"}, {KALVOR_SERVICO_5, bin},
        {KALVOR_SERVICO_4, "22;83"}});
    op.Clicks("Confirma").Answers(Msg(2183)).Types("2\r\r");
    FrmVis_PrePago(nullptr);
    EXPECT_NE(world.messages.at(0).find(cartao), std::string::npos) << world.messages[0];
  }
}
TEST_F(PrepaidDebitTest, NothingIsSoldWithoutTheAnswers) {
  Pede({{KALVOR_SERVICO_5, kPerguntas}});
  EXPECT_EQ(FrmVis_PrePago(nullptr), mrOk);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(1990)});

  Pede({{KALVOR_SERVICO_5, kPerguntas}, {DORSEL_PRODUTO_CODIGO, 789}});
  op.Sees("Qtde").Clicks("&9").Sees(Msg(423)).Clicks("&9");
  EXPECT_EQ(FrmVis_PrePago(nullptr), mrCancel);
  EXPECT_TRUE(world.messages.empty());
}
TEST_F(PrepaidDebitTest, MoreProductsThanTheHostTakesGoOutUnanswered) {
  Pede({{KALVOR_SERVICO_5, kPerguntas}, {DORSEL_PRODUTO_CODIGO, 789}});
  Grava(DORSEL_PRODUTO_CODIGO, 790, 1);
  FrmVis_PrePago(nullptr);
  EXPECT_EQ(world.messages.at(0).find("LPERG:"), std::string::npos);
}
TEST_F(PrepaidDebitTest, APartOfTheAmountIsNotToldAsTheWhole) {
  Pede({});
  world.replies = {[] { Grava(KALVOR_REGISTROS_Q, "010000000000300"); }};
  FrmVis_PrePago(nullptr);
  EXPECT_TRUE(world.Did("undo"));
  EXPECT_TRUE(world.Did("answer 255 " + Msg(1590)));
}

}  // namespace generico
