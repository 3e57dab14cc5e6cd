#include "pinpad/device/pinpad_test.h"
#include "platform/base/test_cipher.h"

TEST_F(PinpadTest, FieldsKeepTheirLengths) {
  struct Case {
    int minimum, maximum;
    bool key;
    const char *typed, *value;  // typed "": as long as allowed
  } cases[] = {
      {0, 0, false, "", ""}, {2, 2, false, "12", "12"}, {0, 25, false, "", "1234567890123456789012345"},
      {0, 40, false, "", "1234567890123456789012345"}, {0, 0, true, "", "0000"}, {2, 2, true, "12", "0012"},
      {0, 25, true, "", "123456789012"}, {5, 3, true, "", "0123"},  // asked for the impossible
  };
  for (const auto& c : cases) {
    const std::string typed = *c.typed ? std::string(" digitos=") + c.typed : "";
    Open("campo" + typed);
    const std::string q012 = std::string("012") + kHostKey;
    const PPInput key = c.key ? PPInput{q012.data(), static_cast<int>(q012.size())} : PPInput{};
    EXPECT_EQ(Field(c.minimum, c.maximum, "0000111122223337", key), 0);
    const std::string value = block.data;
    EXPECT_EQ(c.key ? test_cipher::AbreSenha(value, "0000111122223337", kHostKey) : value, c.value) << c.maximum;
  }
}

TEST_F(PinpadTest, ThePinIsAskedAsThePromptSays) {
  Open("senha ; senha ; senha");
  ReadCard();
  Analyse();
  struct Case {
    const char *parameters, *prompt, *digits;
  } cases[] = {
      {"", "DIGITE A SENHA", "1234"},
      {"PalSenha=SENHA = 6 NUM.;QtdMinimaDigitos=6;QtdMaximaDigitos=6", "SENHA = 6 NUM.", "123456"},
      {"QtdMinimaDigitos=30;QtdMaximaDigitos=0;PalSenha=CURTA", "CURTA", "1234"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(TakePin("", c.parameters), 0);
    EXPECT_TRUE(Logged("\"" + std::string(c.prompt) + "\"")) << c.parameters;
    EXPECT_EQ(test_cipher::AbreSenha(block.data, "0000111122223337", kHostKey), c.digits) << c.parameters;
  }
}

TEST_F(PinpadTest, APinOfTheChipStepIsGivenUntilAnotherIsForced) {
  Open("chip1 digitos=1234 ; senha digitos=9876");
  ReadCard();
  ASSERT_EQ(ChipStep(), 0);
  EXPECT_EQ(TakePin(), 0);
  EXPECT_EQ(PP(PPObtemSenha)(h, &block, &ksn, &text), 0);
  EXPECT_EQ(test_cipher::AbreSenha(block.data, "0000111122223337", ksn.data), "1234");
  PP(PPLimpaDadosKSNKC)(h);
  PP(PPObtemSenha)(h, &block, &ksn, &text);
  EXPECT_EQ(ksn.size, 0);
  PP(PPForcaColetaSenha)(h);
  EXPECT_EQ(TakePin(), 0);
  EXPECT_EQ(test_cipher::AbreSenha(block.data, "0000111122223337", ksn.data), "9876");
}

TEST_F(PinpadTest, OnlyConfirmAndCancelAnswerAQuestion) {
  Open("confirma tecla=4 ; confirma tecla=13");
  PP(PPIniciaObtemConfirmacao)(h, "CONFIRMA?");
  EXPECT_EQ(Wait([&] { return PP(PPObtemConfirmacao)(h); }), -2);
  EXPECT_EQ(PP(PPObtemConfirmacao)(h), 6);  // nothing is asked any more
  EXPECT_EQ(PP(PPIniciaObtemConfirmacaoPositiva)(h, {"   ", 3}), -1);
}
