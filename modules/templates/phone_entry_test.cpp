#include "modules/templates/phone_entry.h"

#include "fakes/fakes.h"

namespace modelo {
namespace {

struct TFrmTelefone : TFrmColetaCampo_Mod<TFrmMod> {
  EditDDD edDDD{pnCaptura, 2};
  EditTelefone edNumCelular{pnCaptura, 9, edDDD, btConfirma};
};
struct PhoneEntryTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", ""};
  void NaoConfirma() {
    op.Does([] { EXPECT_FALSE(Frm<TFrmTelefone>->btConfirma.Enabled); });
  }
};

TEST_F(PhoneEntryTest, OnlyTwoEqualTypingsOfAWholeNumberPass) {
  op.Types("1\r98765432\r").Sees(Msg(251));
  NaoConfirma();
  op.Types("98765433\r").Answers(Msg(256)).Sees(Msg(243));
  op.Types("9876543\r9876543\r\r")
      .Answers(Msg(247))
      .Types("11\r9876543\r9876543\r\r")
      .Answers(Msg(248))
      .Types("987654321");
  NaoConfirma();
  op.Types("\r987654321\r\r");
  EXPECT_EQ(CriaExecutaForm<TFrmTelefone>(), mrOk);
  EXPECT_EQ(LeCampo(DORSEL_DDD) + " " + LeCampo(DORSEL_TELEFONE), "11 987654321");
}
TEST_F(PhoneEntryTest, AShortNumberOfThePosStaysLocked) {
  Grava({{DORSEL_DDD, "11"}, {DORSEL_TELEFONE, "123"}});
  op.Answers(Msg(248)).Does([] { EXPECT_FALSE(Frm<TFrmTelefone>->edNumCelular.Enabled); }).Clicks("Retorna");
  EXPECT_EQ(CriaExecutaForm<TFrmTelefone>(), mrCancel);
}
TEST_F(PhoneEntryTest, OnlyAFailureOfThePinpadEndsTheRequest) {
  auto form = CreateForm<TFrmMod>();
  world.results["ObtemConfirmacao"] = 9;
  EXPECT_EQ(ConfirmaValorNoPinpad(*form, "11-98765432", "1000"), 9);
  EXPECT_FALSE(world.answered);
  world.results["ObtemConfirmacao"] = 31;
  op.Answers("Erro conecte Pin (31)");
  EXPECT_EQ(ConfirmaValorNoPinpad(*form, "11-98765432", "1000"), 31);
  EXPECT_EQ(form->ModalResult, mrOk);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), "Erro conecte Pin (31)");
}

}  // namespace
}  // namespace modelo
