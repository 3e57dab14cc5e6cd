#include "pinpad/package/package_test.h"
#include "pinpad/package/pinpad_errors.h"

namespace pinpad {

using OpeningTest = PackageTest;

TEST_F(OpeningTest, AnOpenPinpadOnlyShowsItsTextAgain) {
  Open();
  auto* first = state.hPinEmv;
  EXPECT_EQ(MsgPadrao(), 0);
  EXPECT_EQ(state.hPinEmv, first);
  EXPECT_EQ(MsgPadraoEx(true, false, "2"), 0);
  EXPECT_TRUE(Logged("COM2"));
  EXPECT_EQ(LeCampo(10318) + LeCampo(10378), "1");  // several applications, no contactless
  EXPECT_EQ(IniFile("Cliente.ini").Text("TODOS", "DeveRealizarAberTermPrefMAID"), "1");
}
TEST_F(OpeningTest, WithoutASettingThereIsNone) {
  for (std::string nenhum : {"Nenhum", "NENHUM", "nenhum"}) {
    Put("Cliente.ini", "[CLIENTTRIVO]\nTipoPIN=" + nenhum + "\n");
    EXPECT_EQ(MsgPadrao(), -999) << nenhum;
  }
  EXPECT_EQ(AbrePinpadCB(), -999);
  std::filesystem::remove(folder + "/Cliente.ini");
  EXPECT_EQ(MsgPadrao(), -1);
  EXPECT_EQ(ExibeMsgPinpad("TEXTO"), 0);
  EXPECT_EQ(RemoveCartao(), 0);
  EXPECT_EQ(FinalizaComunicacaoPinpad(), -1);
}
TEST_F(OpeningTest, AMissingSecondPinpadLeavesTheMainOneAlone) {
  Open("[segundo] ; pinpad porta=COM9");
  op.Answers(Msg(1860));
  EXPECT_EQ(AbrePinpadCB(), -1);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(1860));
  EXPECT_TRUE(state.PinpadInstalado);
}
TEST_F(OpeningTest, APortIsTriedWhenItIsSet) {
  EXPECT_EQ(ConfiguraPinPad("3"), 0);  // nothing is known yet of the terminal's tables
  EXPECT_EQ(state.hPinEmv, nullptr);
  Open("pinpad porta=COM1");
  EXPECT_EQ(ConfiguraPinPad("1"), 0);
  op.Answers(Msg(192));
  EXPECT_EQ(ConfiguraPinPad("3"), kError);
}
// Between two requests the customer may take his time: the POS has something to say about his sale.
TEST_F(OpeningTest, NobodyWaitsForACardOnceThePosHasItsAnswer) {
  Open("cartao retira=3 ; cartao retira=sempre ; cartao t2=0000999988887777=9912");
  outside.answered = true;
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  for (int naLeitora : {1, 1, 1, 0}) EXPECT_EQ(FinalizaComunicacaoPinpad(), naLeitora);
  EXPECT_TRUE(Logged("o cliente retira"));
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  EXPECT_EQ(FinalizaComunicacaoPinpad(), 1);
  outside.answered = false;  // the next one is here already
  EXPECT_EQ(FinalizaComunicacaoPinpad(), 0);
  After(500, [] { EXPECT_EQ(Cartao().lbMensagem2.Caption, Msg(1865)); });
  After(600, Cancel);
  op.Answers(Msg(1069), ui::mrYes);
  EXPECT_NE(LerCartao("CREDITO", false), 0);
  EXPECT_EQ(FinalizaComunicacaoPinpad(), 0) << "once is enough";
}
TEST_F(OpeningTest, AFailedStepBecomesARefusal) {
  Open("cartao st=12 erro=\"APLICACAO VENCIDA\"");
  struct Case {
    int status;
    const char *result, *answer, *text;
  };
  op.Answers(Formata(Msg(302), {30}));
  EXPECT_EQ(LerCartao("CREDITO", false), 12);
  const Case cases[] = {
      {12, "APLICACAO VENCIDA", "255", "APLICACAO VENCIDA"},
      {8, "", "", ""},
      {98, "", "255", "Erro na atualização de tabelas"},
      {30, "", "", ""},
  };
  for (auto& c : cases) {
    Limpa({DORSEL_STATUS_TRANSACAO, DORSEL_MENSAGEM_OPERADOR});
    EXPECT_EQ(TrataErros(state.hPinEmv, c.status), c.result) << c.status;
    EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO), c.answer) << c.status;
    EXPECT_EQ(ToUtf8(LeCampo(DORSEL_MENSAGEM_OPERADOR)), c.text) << c.status;
  }
}

}  // namespace pinpad
