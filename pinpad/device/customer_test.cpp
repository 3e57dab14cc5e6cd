#include "common/base/test_cipher.h"
#include "pinpad/device/pinpad_test.h"

TEST_F(PinpadTest, ReadsAStripeAndItsPin) {
  Open(R"(cartao t1="B0000111122223337^CLIENTE TESTE^9912" t2=0000111122223337=9912 tipo=00
senha texto="DIGITE A SENHA" digitos=4321)");
  EXPECT_EQ(ReadCard(), 0);
  EXPECT_STREQ(track1.data, "B0000111122223337^CLIENTE TESTE^9912");
  EXPECT_STREQ(track2.data, "0000111122223337=9912");
  EXPECT_EQ(track3.size, 0);
  EXPECT_EQ(std::string(chip.data).substr(35, 2), "00");
  EXPECT_EQ(TakePin(), 0);
  EXPECT_EQ(test_cipher::AbreSenha(block.data, "0000111122223337", ksn.data), "4321");
}
