#include "modules/templates/product_choice.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

struct ProductsTest : fakes::FormTest {
  static std::string Lista(unsigned campo) {
    std::string valores;
    for (unsigned i = 0; i < 3; ++i) valores += LeCampo(campo, i) + "|";
    return valores;
  }
  TModulo modulo{"Teste.bpl", "Teste - v"};
  const TTabela_Produtos tabela{3, 2,
      {{"000045", "GASOLINA", "10", "0599"}, {"12345678", "UM NOME MAIOR DO QUE A LINHA INTEIRA", "2", "000"},
          {"7", "ETANOL", "", "0399"}}};
};

TEST_F(ProductsTest, TheOperatorChoosesAsManyAsMayBeAuthorised) {
  Grava(DORSEL_PRODUTO_CODIGO, "7");
  op.Types("\r2\r2\r").Clicks("Confirma").Answers(Formata(Msg(1312), {1, 2})).Clicks("Retorna");
  EXPECT_FALSE(FrmSel_Produtos("PRODUTOS", tabela));
  EXPECT_EQ(Lista(DORSEL_PRODUTO_CODIGO), "7|||");

  Grava({{DORSEL_PRODUTO_CODIGO, "12345678"}, {DORSEL_PRODUTO_VALOR, "4321"}, {DORSEL_QTD_INGRESSOS, 3}});
  op.Sees(Msg(1375)).Sees("3  (disabled)").Types("\r2\r").Clicks("Confirma");
  EXPECT_TRUE(FrmSel_Produtos("PRODUTOS", tabela));
  EXPECT_EQ(Lista(DORSEL_PRODUTO_CODIGO), "45|12345678||");
  EXPECT_EQ(Lista(DORSEL_PRODUTO_VALOR), "5,99|4321||");  // the second has no price but that of the POS
  EXPECT_EQ(Lista(DORSEL_PRODUTO_DESCONTO), "000000000010|000000000002||");
  EXPECT_EQ(LeCampo(DORSEL_QTD_PRODUTOS), "2");
}
TEST_F(ProductsTest, WhatMayAllBeAuthorisedNeedsNoChoice) {
  Grava(DORSEL_QTD_INGRESSOS, 3);  // decimals
  EXPECT_TRUE(FrmSel_Produtos("PRODUTOS", {1, 2, {{"45", "GASOLINA", "12500", "0599"}}}));
  EXPECT_EQ(Lista(DORSEL_PRODUTO_DESCONTO), "12,5|||");
  EXPECT_EQ(Lista(DORSEL_PRODUTO_VALOR), "0599|||");
}
TEST_F(ProductsTest, UnitValuesWithThreeDecimalsAreAddedAsMoney) {
  Grava({{DORSEL_EXPOENTE_VALOR_UNITARIO, 3}, {DORSEL_PRODUTO_CODIGO, 3}, {DORSEL_PRODUTO_VALOR, "6000"}});
  TTabela_Produtos todos{3, 3, {{"1", "A", "1", "5995"}, {"2", "B", "1", "5500"}, {"3", "C", "1", ""}}};
  EXPECT_EQ(FrmSel_ProdutosComCasas("PRODUTOS", todos), 600 + 550 + 600);
  EXPECT_EQ(Lista(DORSEL_PRODUTO_VALOR), "5,995|5,5|6|");

  todos.maximo = 1;
  op.Types("\r").Clicks("Confirma");
  EXPECT_EQ(FrmSel_ProdutosComCasas("PRODUTOS", todos), 600);
  EXPECT_EQ(Lista(DORSEL_PRODUTO_VALOR), "5995|||");
}

}  // namespace
