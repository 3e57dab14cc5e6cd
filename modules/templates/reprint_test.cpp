#include "modules/templates/reprint.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

struct ReprintTest : fakes::FormTest {
  using Tela = TFrmReimpressao_Trn<TFrmTrn_Mod<TFrmMod>>;
  ReprintTest() { form->pDescritorTrn = {240, CONSULTA, {DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}}; }
  std::string Enviada() {
    form->ShowModal();
    return world.messages.empty() ? "" : world.messages[0];
  }
  TModulo modulo{"Teste.bpl", "Teste - v"};
  FormPtr<Tela> form = CreateForm<Tela>();
};

TEST_F(ReprintTest, NumberAndDateAreChecked) {
  form->edNumDocumento.minimo = 6;
  form->edDataTransacao.idade = 2;
  form->edDataTransacao.formato = DataReimpressao::kEnviaDiaMes;
  op.Types("12345\r12062024\r\r").Answers(Msg(40)).Types("000000\r\r\r").Answers(Msg(811));
  op.Types("123456\r\r\r").Answers(Msg(787)).Types("16062024\r\r").Answers(Msg(787)).Types("13062024\r\r");
  EXPECT_EQ(Enviada(), "240:123456|1306|");
  EXPECT_FALSE(world.Did("LerSenha"));
}
TEST_F(ReprintTest, ADayWithoutAYearIsTheLatestOne) {
  Grava({{DORSEL_NUM_DOCUMENTO, 7}, {DORSEL_DATA_TRANSACAO, "3112"}});
  EXPECT_EQ(Enviada(), "240:7|31122023|");
}
TEST_F(ReprintTest, OrStaysWithoutOne) {
  Grava({{DORSEL_NUM_DOCUMENTO, 7}, {DORSEL_DATA_TRANSACAO, "31122023"}});
  form->edDataTransacao.formato = DataReimpressao::kDiaMes;
  EXPECT_EQ(Enviada(), "240:7|3112|");
}

}  // namespace
