#include "pinpad/device/pinpad_test.h"
#include "pinpad/helpers/bridge/bridge_test.h"

namespace fs = std::filesystem;

TEST_F(PinpadTest, WithoutAPinpadThereIsNoHandle) {
  EXPECT_EQ(Create(0, "", nullptr, folder + "/Pernavo.dll"), nullptr);
  EXPECT_EQ(Create(1), nullptr);
  EXPECT_EQ(Create(0, "", nullptr, PROGRAM_FOLDER "/Base.so"), nullptr);  // a library, but no pinpad's
}

TEST_F(PinpadTest, OpensAndClosesAsOftenAsAsked) {
  Open("abre ; abre st=6");
  PPHandle* second = Create(2);
  EXPECT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, ""), 0);
  EXPECT_EQ(PP(PPFechaComunicacaoPinPad)(h), 0);
  EXPECT_EQ(PP(PPFechaComunicacaoPinPad)(h), 0);
  EXPECT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, ""), 6);
  EXPECT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, ""), 0);
  PP(PPDestroiHandle)(second);
  EXPECT_EQ(ReadCard(), 0);
}

TEST_F(PinpadTest, ClosingCancelsWhatRuns) {
  Open("cartao espera=sempre");
  EXPECT_EQ(ReadCard(), 1);
  EXPECT_EQ(PP(PPFechaComunicacaoPinPad)(h), 0);
  EXPECT_EQ(PP(PPObtemCartao)(h, nullptr, nullptr, nullptr, nullptr, nullptr), 8);
}

TEST_F(PinpadTest, ATransactionLeavesNothingBehind) {
  Open("cartao tipo=03 ; chip1 digitos=1234");
  PP(PPGravaCampo)(h, 1002, "VERSOES");
  PP(PPGravaCampo)(h, 1004, "069F3303E060C8");
  EXPECT_EQ(PP(PPObtemCampo)(h, 1004, &data), 0);
  ASSERT_EQ(ReadCard(), 0);
  ASSERT_EQ(ChipStep(), 0);
  PP(PPIniciaTransacao)(h);
  EXPECT_EQ(PP(PPObtemSenha)(h, &block, &ksn, &text), 6);
  EXPECT_EQ(PP(PPObtemDadosEmv)(h, &data, 0), 0);
  EXPECT_EQ(data.size, 0);
  EXPECT_EQ(PP(PPObtemCampo)(h, 1004, &data), 6);
  EXPECT_EQ(PP(PPObtemCampo)(h, 1002, &data), 0);
  EXPECT_STREQ(data.data, "VERSOES");
}

// ---- card removal

static PPHandle* waiting;
static int notified;

TEST_F(PinpadTest, ACardThatStaysInEndsTheWait) {
  notified = 0;
  Script("cartao retira=sempre");
  h = waiting = Create(0, "LimiteRetirada=1", [](const char*, const char*) {
    ++notified;
    return PP(PPFechaComunicacaoPinPad)(waiting);  // refused: the call that notifies is still at work
  });
  ASSERT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"), 0);
  ASSERT_EQ(ReadCard(), 0);
  EXPECT_EQ(PP(PPRemoveCartao)(h, "RETIRE O CARTAO"), 8);
  EXPECT_GE(notified, 1);
  EXPECT_EQ(PP(PPMostraMensagemPinPad)(h, "AINDA ABERTO"), 0);
  notified = 0;
  EXPECT_EQ(PP(PPFechaComunicacaoPinPad)(h), 0);
  EXPECT_EQ(notified, 0) << "waits for it once more";
}

TEST_F(PinpadTest, ClosesOverACardThatStaysIn) {
  Script("cartao retira=sempre");
  h = Create(0, "LimiteRetirada=0");
  ASSERT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"), 0);
  ASSERT_EQ(ReadCard(), 0);
  EXPECT_EQ(PP(PPFechaComunicacaoPinPad)(h), 0);
  EXPECT_EQ(PP(PPMostraMensagemPinPad)(h, "FECHADO"), 15);
}

// What the program does between two requests: it ends the transaction and closes the communication.
TEST_F(PinpadTest, AForgottenCardPaysForNobodyElse) {
  const struct {
    const char* script;
    int read;    // by the first customer
    bool asked;  // out, before he went without it
  } cases[] = {
      {"pinpad esquecido=4", 1, false},  // the first read: the card was there before the program started
      {"cartao retira=3 ; retirada st=8", 0, true},
      {"cartao retira=3", 0, false},  // the operator has given the sale up
  };
  for (auto& [script, read, asked] : cases) {
    Open(script + std::string(" ; cartao t2=0000999988887777=9912"));
    EXPECT_EQ(ReadCard(), read) << script;
    const int ended = asked ? PP(PPRemoveCartao)(h, "APROVADA") : PP(PPFechaComunicacaoPinPadEx)(h, "RemoveCartao=0");
    EXPECT_EQ(ended, asked ? 8 : 0);
    PP(PPIniciaTransacao)(h);
    EXPECT_EQ(PP(PPFechaComunicacaoPinPad)(h), 0);
    ASSERT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"), 0);
    int starts = 1;
    while (PP(PPIniciaObtemCartao)(h, "1000", 1) == 1) ++starts;
    EXPECT_EQ(starts, 4) << script;
    EXPECT_TRUE(Logged("\"RETIRE O CARTAO\"")) << script;
    EXPECT_EQ(Wait([&] { return PP(PPObtemCartao)(h, &track1, &track2, &track3, &chip, &text); }), 0);
    EXPECT_STREQ(track2.data, "0000999988887777=9912") << script;
  }
}

TEST_F(PinpadTest, TheWaitEndsFromInsideANotice) {
  PPNotify* const notices[] = {
      [](const char*, const char*) { return PP(PPCancelaOperacao)(waiting); },
      [](const char*, const char*) { return PP(PPDestroiHandle)(waiting) ? 1 : 0; },
  };
  for (auto notice : notices) {
    PP(PPDestroiHandle)(h);
    Script("cartao retira=sempre");
    h = waiting = Create(0, "", notice);
    ASSERT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"), 0);
    ASSERT_EQ(ReadCard(), 0);
    EXPECT_EQ(PP(PPRemoveCartao)(h, ""), 8);
  }
  EXPECT_EQ(PP(PPMostraMensagemPadrao)(h), -1);  // the second notice destroyed it
}

TEST_F(PinpadTest, TheOutcomeStaysWhenNoCardIsIn) {
  Open("cartao tipo=00 ; cartao tipo=03");
  ASSERT_EQ(ReadCard(), 0);
  EXPECT_EQ(PP(PPRemoveCartao)(h, "TRANSACAO ACEITA"), 0);
  EXPECT_TRUE(File("pinpad.log").ends_with("visor     \"TRANSACAO ACEITA\"\n"));
  ASSERT_EQ(ReadCard(), 0);
  EXPECT_EQ(PP(PPRemoveCartao)(h, "TRANSACAO ACEITA"), 0);
  EXPECT_TRUE(File("pinpad.log").ends_with("visor     \"LOJA TESTE\"\n"));
}

// ---- a pinpad on another machine

TEST_F(PinpadTest, TheBridgeStartsBeforeEveryOpening) {
  fs::copy(PROGRAM_FOLDER "/Pernavo.so", folder);
  fs::copy(PROGRAM_FOLDER "/Sarvel.so", folder);
  sarvel::TestBridge bridge;
  h = Create(0, ("EnderecoPinPad=" + bridge.Address() + ";MAID=1").c_str(), nullptr, folder + "/Pernavo.dll");
  ASSERT_NE(h, nullptr);
  EXPECT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"), 0);
  EXPECT_EQ(PP(PPFechaComunicacaoPinPad)(h), 0);
  EXPECT_EQ(bridge.Heard(), "connect;650 001;651;connect;650 001;651;");
}

TEST_F(PinpadTest, ABridgeThatDoesNotStartIsTold) {
  static std::string told;
  fs::copy(PROGRAM_FOLDER "/Pernavo.so", folder);  // and no bridge beside it
  auto notify = [](const char* text, const char* title) {
    told = std::string(title) + ": " + text;
    return 0;
  };
  h = Create(0, "EnderecoPinPad=10.0.0.5", notify, folder + "/Pernavo.dll");
  EXPECT_NE(h, nullptr);
  EXPECT_EQ(told, "Erro: Nao foi possivel iniciar a ponte pinpad com sucesso.");
}
