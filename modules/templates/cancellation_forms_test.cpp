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

}  // namespace
