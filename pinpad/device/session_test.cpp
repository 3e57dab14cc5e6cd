#include "pinpad/device/pinpad_test.h"

TEST_F(PinpadTest, ACardThatStaysInEndsTheWait) {
  static int notified;
  notified = 0;
  Script("cartao retira=sempre");
  h = Create(0, "LimiteRetirada=1", [](const char*, const char*) { return ++notified; });
  ASSERT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"), 0);
  ASSERT_EQ(ReadCard(), 0);
  EXPECT_EQ(PP(PPRemoveCartao)(h, "RETIRE O CARTAO"), 8);
  EXPECT_GE(notified, 1);
  EXPECT_TRUE(Logged("interrompe"));
}
