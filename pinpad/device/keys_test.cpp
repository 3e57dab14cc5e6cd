#include "pinpad/device/pinpad_test.h"

TEST_F(PinpadTest, EnciphersTheNumberThatIsGiven) {
  Open();
  struct Case {
    const char *key, *track2, *number;
    int result;
    const char* data;
  } cases[] = {
      {kHostKey, "0000111122223337=9912", "", 0, "NUMCRP:9714979951873056;"},
      {kHostKey, "0000111122223337=9912", "123", 0, "NUMCRP:094F;"},
      {kHostKey, "", "", 6, ""},
      {"", "", "123", 6, ""},
  };
  for (const auto& c : cases) {
    const PPInput key{c.key, static_cast<int>(std::string(c.key).size())};
    EXPECT_EQ(PP(PPCriptografaTrilhas)(h, key, "", c.track2, c.number, &data), c.result);
    EXPECT_STREQ(data.data, c.data);
  }
}

TEST_F(PinpadTest, AClosedPinpadIsNotIdentified) {
  h = Create();
  PPBuffer<2> code;
  EXPECT_EQ(PP(PPObtemDadosPinPad)(h, 0, &code, &data), 15);
  EXPECT_STREQ(code.data, "-1");
}
