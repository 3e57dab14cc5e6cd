#include "modules/templates/code_choice.h"

#include "fakes/fakes.h"

namespace modelo {
namespace {

struct Linha {
  std::string codigo, nome;
  int limite;
};
struct TFrmEscolha : TFrmColetaCampo_Mod<TFrmMod> {
  ListaCodigoNome<Linha> lista{{KALVOR_LINHA_CREDITO, 1570}, pnCaptura, "Linha:", ""};
  TFrmEscolha() {
    lista.larguraNome = 6;
    lista.Oferece({{"0001", "DIESEL", 10}, {"12.345", "LAVAGEM COMPLETA", 20}});
  }
};
struct CodeChoiceTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};
};

TEST_F(CodeChoiceTest, AsksForAChoiceAndKeepsItsRow) {
  op.Clicks("Confirma").Answers(Msg(1570)).Types("22").Sees("12.345 - LAVAGE").Clicks("Confirma");
  auto form = CreateForm<TFrmEscolha>();
  ASSERT_EQ(form->ShowModal(), mrOk);
  EXPECT_EQ(LeCampo(KALVOR_LINHA_CREDITO), "12345");
  EXPECT_EQ(form->lista.Escolhida().limite, 20);
}
TEST_F(CodeChoiceTest, WhatThePosHasChosenNeedsNoKey) {
  auto form = CreateForm<TFrmEscolha>();
  EXPECT_FALSE(form->lista.Fixa("2"));
  EXPECT_FALSE(form->lista.Fixa(""));
  EXPECT_TRUE(form->lista.Fixa("1"));
  ASSERT_EQ(form->ShowModal(), mrOk);
  EXPECT_EQ(LeCampo(KALVOR_LINHA_CREDITO), "0001");
}

}  // namespace
}  // namespace modelo
