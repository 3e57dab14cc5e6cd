#include "modules/templates/cheque_entry.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

struct TFrmCheque : TFrmColetaCampo_Mod<TFrmMod> {
  DadosCheque cheque{pnCaptura};
};

struct ChequeEntryTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};
  FormPtr<TFrmCheque> form = CreateForm<TFrmCheque>();
  DadosCheque& cheque = form->cheque;
};

TEST_F(ChequeEntryTest, ACmc7HasThirtyDigits) {
  cheque.Mostra(DadosCheque::kCMC7);
  op.Types(std::string(29, '1') + "\r\r").Answers(Msg(809)).Types(std::string(30, '2') + "\r\r");
  EXPECT_EQ(form->ShowModal(), mrOk);
  EXPECT_EQ(LeCampo(DORSEL_CMC7), std::string(30, '2'));
}
TEST_F(ChequeEntryTest, TheFirstLineAsksForWhatIsShownAndNotSent) {
  Grava({{DORSEL_BANCO, 341}, {DORSEL_CAMPO_C1, 9}});
  cheque.Mostra(DadosCheque::kPrimeiraLinha);
  cheque.edC1.Visible = cheque.edC2.Visible = cheque.edC3.Visible = false;
  cheque.edCompensacao.recusa.clear();
  op.Types("\r23\r\r6\r123\r\r").Answers(Msg(806)).Types("45\r\r\r\r");
  EXPECT_EQ(form->ShowModal(), mrOk);
  EXPECT_EQ(JuntaItens(';', {cheque.edCompensacao.ComZeros(), cheque.edBanco.Valor(), cheque.edC1.Valor(),
                                LeCampo(DORSEL_AGENCIA), LeCampo(DORSEL_CONTA) + LeCampo(DORSEL_DIGITO)}),
      "000;341;;23;456");
}
TEST_F(ChequeEntryTest, ItemsOfThePosKeepTheirColumns) {
  Grava({{DORSEL_COMPENSACAO, "18"}, {DORSEL_BANCO, "0341"}, {DORSEL_AGENCIA, "12345"}});
  cheque.Mostra(DadosCheque::kPrimeiraLinha);
  cheque.Preenche();
  EXPECT_EQ(cheque.edCompensacao.ComZeros() + " " + cheque.edBanco.ComZeros() + " " + cheque.edAgencia.ComZeros(),
      "018 341 12345");  // what is no number of so many digits stays as it came
  cheque.edBanco.SetText("001-9");
  EXPECT_EQ(cheque.edBanco.ComZeros(), "001");
}
TEST_F(ChequeEntryTest, ALineOfThePosMayBeAProposal) {
  Grava(DORSEL_CMC7, "DIG:1234");
  cheque.Mostra(DadosCheque::kCMC7);
  cheque.travaOQueVeio = cheque.gravaCMC7 = false;
  cheque.minimoCMC7 = 1;
  op.Does([&] { EXPECT_EQ(cheque.edCMC7.Text(), "1234"); }).Types("567\r\r");
  EXPECT_EQ(form->ShowModal(), mrOk);
  EXPECT_EQ(cheque.edCMC7.Valor(), "567");
  EXPECT_TRUE(CMC7DigitadoNoPos());
}

}  // namespace
