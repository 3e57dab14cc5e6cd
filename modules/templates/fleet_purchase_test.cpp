#include "modules/templates/fleet_purchase.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

struct FleetPurchaseTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};

  static void Pede(const std::string& valor, const std::vector<TProduto>& produtos) {
    Grava({{DORSEL_FUEL_CONTROL, 1}, {DORSEL_VALOR_TOTAL, valor}});
    for (unsigned i = 0; auto& p : produtos) {
      Grava(DORSEL_PRODUTO_CODIGO, p.codigo, i);
      Grava(DORSEL_PRODUTO_NOME, p.nome, i);
      Grava(DORSEL_PRODUTO_QTD, p.quantidade, i);
      Grava(DORSEL_PRODUTO_VALOR, p.valor, i++);
    }
  }
  static std::string Lista(std::initializer_list<unsigned> campos) {
    std::string valores;
    for (unsigned i = 0; !LeCampo(*campos.begin(), i).empty(); ++i)
      for (auto campo : campos) valores += LeCampo(campo, i) + (campo == *(campos.end() - 1) ? "|" : " ");
    return valores;
  }
  static std::string NoPos() {
    return Lista({DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_VALOR});
  }
  static std::string NoHost() {
    return Lista({KALVOR_RESPOSTA_PERGUNTA_1, KALVOR_RESPOSTA_PERGUNTA_2, KALVOR_RESPOSTA_PERGUNTA_3,
        KALVOR_RESPOSTA_PERGUNTA_4});
  }
};

TEST_F(FleetPurchaseTest, TheOperatorChoosesAsManyAsMayBeAuthorised) {
  Pede("5000", {{"7", "ALCOOL", "3", "4321"}});
  Grava(KALVOR_SERVICO_5,
      "PRODQ:2;PRODC:000045,GASOLINA,10,0599;12345678,UM NOME MAIOR DO QUE A LINHA INTEIRA,2,1;7,,,;");
  CompraFrota compra;
  op.Types("\r2\r2\r").Clicks("Confirma").Answers(Formata(Msg(1312), {1, 2})).Clicks("Retorna");
  EXPECT_FALSE(compra.Escolhe("PRODUTOS"));
  EXPECT_EQ(NoPos(), "7 ALCOOL 3 4321|");
  op.Sees(Msg(1375)).Sees("3  (disabled)").Types("\r2\r").Clicks("Confirma");
  EXPECT_TRUE(compra.Escolhe("PRODUTOS"));
  EXPECT_EQ(NoPos(),
      "45 GASOLINA 000000000010 5,99|12345678 UM NOME MAIOR DO QUE A LINHA INTEIRA 000000000002 0,01|");  // as shown
  op.Sees(Msg(1375)).Types("22\r").Clicks("Confirma");  // another try, and what the first has left out
  EXPECT_TRUE(compra.Escolhe("PRODUTOS"));
  EXPECT_EQ(NoPos(), "7 ALCOOL 3 4321|");
}

TEST_F(FleetPurchaseTest, QuantitiesGetTheirCommaForThePosAlone) {
  Pede("7500", {{"45", "COMUM", "", ""}});
  Grava({{KALVOR_SERVICO_5, "PRODC:45,,12500,600;"}, {DORSEL_CASAS_QUANTIDADE, 3}});
  CompraFrota compra;
  EXPECT_TRUE(compra.Escolhe("") && compra.Cobra());
  EXPECT_EQ(NoPos(), "45 COMUM 12,5 600|");
  EXPECT_EQ(NoHost(), "45, COMUM, 12500, 600;|");
}

TEST_F(FleetPurchaseTest, TheCardPaysWhatIsSold) {
  const std::vector<TProduto> kDois{{"1", "GASOLINA", "15", "60,00"}, {"2", "CAFE", "1", "30,00"}},
      kPorLitro{{"1", "GASOLINA", "45,123", "5,991"}, {"2", "CAFE", "2", "3,50"}},
      kComPonto{{"1", "GASOLINA", "45.123", "5.991"}, {"2", "CAFE", "2", "3.50"}},
      kIguais{{"1", "AGUA", "2", "30,00"}, {"2", "CAFE", "1", "30,00"}},
      kDuasBombas{{"1", "GASOLINA", "5", "30,00"}, {"1", "GASOLINA", "10", "60,00"}},
      kSemPreco{{"1", "", "", ""}, {"2", "", "", ""}}, kPorLitroSemMilesimos{{"1", "GASOLINA", "45", "5,99"}},
      kDeTodos{{"1", "GASOLINA", "20", "119,80"}}, kDoisCafes{{"2", "CAFE", "2", "3,50"}},
      kMilesimosSemVirgula{{"1", "GASOLINA", "15", "5999"}}, kMililitros{{"1", "GASOLINA", "1500", "5,99"}},
      kMilesimosECafe{{"1", "GASOLINA", "15", "5999"}, {"2", "CAFE", "2", "350"}},
      kCafeSemQuantidade{{"1", "GASOLINA", "45", "5,99"}, {"2", "CAFE", "", "3,50"}},
      kCaminhao{{"1", "DIESEL", "150", "750,00"}, {"2", "CAFE", "1", "3,50"}},
      kDeTodosSemVirgula{{"1", "GASOLINA", "14", "8386"}},
      kTrocaDeOleo{{"1", "GASOLINA", "20000", "5,99"}, {"2", "OLEO", "1000", "150,00"}},
      kDoisOleos{{"2", "OLEO", "200", "80,00"}};
  const struct {
    std::string pedido;
    std::vector<TProduto> produtos;
    const char *doHost, *custa;  // null: refused, whatever the POS takes
  } cases[] = {
      {"9000", kDois, "", "9000"}, {"10000", kDois, "", "9000"}, {"10000", kDois, "PRODC:1,,,;", "6000"},
      {"9000", kDois, "PRODC:1,,,;", "6000"}, {"8500", kDois, "", "8500"},  // a discount
      {"8500", kDois, "PRODC:1,,,;", nullptr},                              // on which of them?
      {"500", kDoisCafes, "", "500"},                                       // nor is a piece's price that of both
      {"8999", kMilesimosSemVirgula, "", "8999"}, {"899", kMililitros, "", "899"},  // 15 litres at 5,999, and 1,5
      {"8499", kMilesimosSemVirgula, "", "8499"}, {"9999", kMilesimosSemVirgula, "", "9999"},  // less, and more
      {"9699", kMilesimosECafe, "", "9699"}, {"27305", kCafeSemQuantidade, "PRODC:1,,,;", "26955"},
      {"90000", kCaminhao, "", "90000"}, {"75350", kCaminhao, "PRODC:1,,,;", "75000"},
      {"90000", kCaminhao, "PRODC:1,,,;", nullptr},                              // 150 litres, or one and a half
      {"16000", kDoisOleos, "", "16000"}, {"26480", kTrocaDeOleo, "", "26480"},  // 20 litres and one, less 5,00
      {"9500", kDeTodosSemVirgula, "", "9500"}, {"8386", kDeTodosSemVirgula, "PRODC:1,,7,;", "4193"},
      {"9000", kDois, "PRODC:1,,,5000;2,,,;", "8000"}, {"27733", kPorLitro, "", "27733"},  // 270,33 and 7,00
      {"27734", kPorLitro, "", "27734"},                                                   // the POS may round up
      {"27733", kComPonto, "", "27733"}, {"27733", kPorLitro, "PRODC:2,,,;", "700"},
      {"27733", kPorLitro, "PRODC:1,,,27000;", "27000"},  // the host's price is of all of it
      {"6000", kIguais, "PRODC:1,,,;", "3000"},           // not two for 30,00 each
      {"9000", kDuasBombas, "PRODC:1,,,;1,,,;", "9000"}, {"9000", kSemPreco, "", "9000"},
      {"9000", kSemPreco, "PRODC:1,,,;2,,,;", "9000"}, {"9000", kSemPreco, "PRODC:1,,,;", nullptr},
      {"9000", {}, "", "9000"},
      {"9000", {}, "PRODC:1,GASOLINA,15,6000;", "9000"},  // of a litre, or of all: nothing says it
      {"26996", kPorLitroSemMilesimos, "PRODC:1,,,;", "26996"},
      {"26996", kPorLitroSemMilesimos, "PRODC:1,,20,;", "11998"},
      {"26996", kPorLitroSemMilesimos, "PRODC:1,,45,0595;", "26775"},
      {"26755", kPorLitroSemMilesimos, "PRODC:1,,45,5.990;", "26755"},  // the same price: what was given off stays
      {"26996", kPorLitroSemMilesimos, "PRODC:1,,45,26775;", "26775"}, {"11980", kDeTodos, "PRODC:1,,0,0;", "11980"},
      {"11980", kDeTodos, "PRODC:1,,20,0595;", "11900"}, {"11980", kDeTodos, "PRODC:1,,10,;", "5990"},
      {"11980", kDeTodos, "PRODC:1,,1,;", nullptr},      // one litre of twenty, or all of them without a comma
      {"11980", kDeTodos, "PRODC:1,,20000,;", "11980"},  // with decimals that nobody has announced
  };
  ui::Form form;
  for (auto& c : cases)
    for (bool aceitaOutro : {true, false}) {
      SCOPED_TRACE(Formata("%s, %s", {c.pedido, c.doHost}));
      Limpa({DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_VALOR});
      Pede(c.pedido, c.produtos);
      Grava({{KALVOR_SERVICO_5, c.doHost}, {DORSEL_ACEITA_PARTE_DO_VALOR, aceitaOutro},
          {DORSEL_HABILITA_ALTERACAO_VALOR, ""}});
      CompraFrota compra;
      EditValor edValor{form, 12, ""};
      edValor.SetText(c.pedido);
      EXPECT_TRUE(compra.Escolhe(""));
      bool vende = c.custa && (aceitaOutro || c.pedido == c.custa);
      EXPECT_EQ(compra.Cobra(&edValor), vende);
      EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL), vende ? c.custa : c.pedido);
      EXPECT_EQ(edValor.Centavos(), vende ? c.custa : c.pedido);
    }
}

TEST_F(FleetPurchaseTest, ASecondTryDoesNotTakeTheFirstChoiceForTheRequest) {
  Pede("27733", {{"1", "GASOLINA", "45,123", "5,991"}, {"2", "CAFE", "2", "3,50"}});
  Grava({{KALVOR_SERVICO_5, "PRODQ:1;PRODC:1,GASOLINA,,;2,CAFE,,;"}, {DORSEL_ACEITA_PARTE_DO_VALOR, 1}});
  CompraFrota compra;
  for (auto [tecla, custa] : {std::pair{"2\r", "700"}, {"\r", "27033"}}) {  // not one litre
    op.Types(tecla).Clicks("Confirma");
    EXPECT_TRUE(compra.Escolhe("") && compra.Cobra());
    EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL), custa);
  }
}

TEST_F(FleetPurchaseTest, APartOfTheLitresIsToldWithItsOwnPrice) {
  Pede("11980", {{"1", "GASOLINA", "20", "119,80"}});
  Grava({{KALVOR_SERVICO_5, "PRODC:1,,10,;"}, {DORSEL_ACEITA_PARTE_DO_VALOR, 1}});
  CompraFrota compra;
  for (int vez = 0; vez < 2; ++vez) {
    EXPECT_TRUE((vez > 0 || compra.Escolhe("")) && compra.Cobra());
    EXPECT_EQ(NoPos() + NoHost(), "1 GASOLINA 10 5990|1, GASOLINA, 10, 5990;|");
  }
}

TEST_F(FleetPurchaseTest, ARequestMayHaveADiscount) {
  for (bool deFrota : {false, true}) {
    Pede("8500", {{"1", "GASOLINA", "15", "60,00"}, {"2", "CAFE", "1", "30,00"}});
    Grava({{DORSEL_FUEL_CONTROL, deFrota}, {KALVOR_SERVICO_5, "PRODC:1,GASOLINA,15,6000;2,CAFE,1,3000;"}});
    CompraFrota compra;
    EXPECT_TRUE(compra.Escolhe(""));
    EXPECT_TRUE(compra.Cobra());
    EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL), "8500");
  }
}

TEST_F(FleetPurchaseTest, WhatTheHostWantsToKnowOfTheProducts) {
  const struct {
    const char* servico5;
    TProduto produto;
    int recusa;
    const char* fica;
  } cases[] = {
      {"PRODQ:2", {"", "", "1", "1"}, 820, ""}, {"PRODQ:2", {"1", "", "1", ""}, 1392, "1  1 |"},
      {"PRODQ:2", {"1", "", "", "1"}, 1311, "1   1|"}, {"PRODQ:2", {"1", "", "1", "1"}, 0, "1  1 1|"},
      {"PRODX:id=1", {"1", "", "", ""}, 0, "1   |"},
      {"PRODQ:0", {"1", "GASOLINA", "1", "1"}, 0, ""},  // none: then the POS's must not be sent in part
  };
  for (auto& c : cases) {
    world = {};
    Pede("9000", {c.produto});
    Grava(KALVOR_SERVICO_5, c.servico5);
    CompraFrota compra;
    EXPECT_EQ(compra.ConferePedido(), c.recusa == 0) << c.servico5;
    EXPECT_EQ(world.Did("answer 255 " + Msg(c.recusa)), c.recusa != 0) << c.recusa;
    EXPECT_EQ(NoPos(), c.fica);
  }
}

// A network with prices of one unit, which have decimals of their own
TEST_F(FleetPurchaseTest, UnitPricesThatGiveNoAmountAreNoReasonToRefuse) {
  Pede("9000", {{"1", "A", "1", ""}, {"2", "B", "1", "5500"}, {"3", "C", "1", "6000"}});
  Grava({{DORSEL_EXPOENTE_VALOR_UNITARIO, 3}, {KALVOR_SERVICO_5, "PRODC:1,,,5995;2,,,;3,,,;"}});
  for (bool aceitaOutro : {false, true}) {
    Grava({{DORSEL_ACEITA_PARTE_DO_VALOR, aceitaOutro}, {DORSEL_HABILITA_ALTERACAO_VALOR, ""}});
    CompraFrota compra{CompraFrota::kDaUnidade};
    EXPECT_TRUE(compra.Escolhe("") && compra.Cobra());
    EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL), "9000");
  }
  Grava({{KALVOR_SERVICO_5, "PRODC:1,,,5995;"}, {DORSEL_ACEITA_PARTE_DO_VALOR, 0},
      {DORSEL_HABILITA_ALTERACAO_VALOR, ""}});
  Pede("9000", {{"1", "A", "1", ""}, {"2", "B", "1", "5500"}, {"3", "C", "1", "6000"}});
  CompraFrota compra{CompraFrota::kDaUnidade};
  EXPECT_TRUE(compra.Escolhe(""));
  EXPECT_FALSE(compra.Cobra()) << "two of three are left out";
}

}  // namespace
