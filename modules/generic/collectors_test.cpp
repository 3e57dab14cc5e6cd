#include "modules/generic/collectors.h"

#include "fakes/fakes.h"
#include "modules/generic/generico.h"
#include "modules/templates/templates.h"

namespace generico {

struct CollectorsTest : fakes::FormTest {
  modelo::TModulo modulo{"Teste.bpl", "Teste - v"};
};

TEST_F(CollectorsTest, TheHostSaysHowManyProducts) {
  Grava(KALVOR_SERVICO_5, "PRODQ:5;");
  op.Types("6\r\r").Answers(Formata(Msg(1312), {1, 5})).Types("5\r\r");
  EXPECT_TRUE(FrmColetaCampoQtde());
  EXPECT_EQ(LeCampo(DORSEL_QTD_PRODUTOS), "5");
}
TEST_F(CollectorsTest, ACodeStandsForTheCard) {
  op.Types("789000000001\r\r\r").Answers(Msg(1843)).Types("2\r1234567\r\r").Answers(Msg(1147));
  op.Types("12345678\r\r");
  EXPECT_TRUE(FrmColetaCampoEAN13CodProd());
  EXPECT_EQ(LeCampo(KALVOR_CARTAO),
      "7890000000012\x04"
      "12345678");

  op.Types("000\r\r").Answers(Msg(846)).Types("846\r\r");
  EXPECT_TRUE(FrmColetaCampoCodBarra(true));
  EXPECT_EQ(LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) + " " + LeCampo(KALVOR_CARTAO), "4 846");
  op.Clicks("Retorna");
  EXPECT_FALSE(FrmColetaCampoCodigoUnitario());
}
TEST_F(CollectorsTest, TheValueOfACardStaysWithinItsLimits) {
  Grava({{DORSEL_ATIVACAO_GIFT_2, 1000}, {DORSEL_ATIVACAO_GIFT_3, 5000}});
  op.Types("999\r\r").Answers("10,00 e  R$ 50,00").Types("5000\r\r");
  EXPECT_TRUE(FrmColetaValorRecarregado(1));
  EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTA_4, 1) + LeCampo(DORSEL_VALOR_LIMITE, 1), "50005000");
  EXPECT_EQ(LeCampo(DORSEL_ATIVACAO_GIFT_2), "");
}

TEST_F(CollectorsTest, TheTotalsOfTheShopGoToTheHost) {
  Grava({{DORSEL_QTD_REGISTROS, 2}, {1297, "1,50"}});
  Grava(1297, "20,00", 1);
  FrmMod_FlashVenda(nullptr);
  EXPECT_EQ(world.messages, std::vector<std::string>{"85:||||2|150|2000|"});
  EXPECT_EQ(LeCampo(1297), "1,50");
  EXPECT_EQ(world.steps.back(), "answer 0 Transação OK"_w);

  world = {};
  Grava(DORSEL_QTD_REGISTROS, 33);
  op.Answers(Formata(Msg(1539), {1, 32})).Answers(Msg(1538));
  FrmMod_FlashVenda(nullptr);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(1537)});
}

}  // namespace generico
