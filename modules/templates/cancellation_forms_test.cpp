#include "modules/templates/cancellation_forms.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

constexpr TDescritorTransacao TrnCredito{54, CANCELAMENTO, {DORSEL_NUM_DOCUMENTO}};
using Credito = TFrmCrd_Cnc<TFrmCnc_Trn<TFrmTrn_Mod<TFrmMod>>, TrnCredito>;

struct CreditCancellationTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};
};

TEST_F(CreditCancellationTest, TheMessageSaysWhetherTheCardWasRead) {
  const std::pair<const char*, const char*> cases[] = {
      {"1", "host 54"}, {"22", "host 54"}, {"2", "host 55"}, {"3", "host 55"}, {"", "answer 255 Cart"}};
  for (auto [entrada, passo] : cases) {
    world = {};
    Grava({{DORSEL_VALOR_TOTAL, 500}, {DORSEL_DATA_TRANSACAO, "14062024"}, {DORSEL_NUM_DOCUMENTO, 77},
        {KALVOR_TIPO_OPERACAO_CARTAO, entrada}});
    EXPECT_EQ(CriaExecutaForm<Credito>(), mrOk);
    EXPECT_TRUE(world.steps.at(0).starts_with(passo)) << world.steps[0];
  }
}
TEST_F(CreditCancellationTest, WhatItMakesOfThePosDate) {
  using D = DataTransacao;
  struct {
    const char* doPos;
    decltype(D::doPos) como;
    const char* mostrada;  // "": it is asked for
  } cases[] = {{"3112", D::kQueExiste, "31122023"}, {"3112", D::kDesteAno, "31122024"}, {"3112", D::kInteira, ""},
      {"3112", D::kComoVeio, "3112"}, {"14/06/2024", D::kInteira, "14062024"}, {"31022024", D::kQueExiste, ""},
      {"31022024", D::kComoVeio, "31022024"}};
  for (auto& c : cases) {
    Grava(DORSEL_DATA_TRANSACAO, c.doPos);
    auto form = CreateForm<Credito>();
    auto& data = form->edDtTransacao;
    data.doPos = c.como;
    data.Preenche();
    EXPECT_EQ(data.Valor(), c.mostrada) << c.doPos;
    EXPECT_EQ(data.Enabled, !*c.mostrada) << c.doPos;
  }
}

}  // namespace
