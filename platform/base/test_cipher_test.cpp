#include "platform/base/test_cipher.h"

#include <gtest/gtest.h>

using namespace test_cipher;

// Pinpad, host link and test host are built apart from each other: they meet in these values.
TEST(TestCipher, GivesTheAgreedValues) {
  constexpr auto card = "0000111122223337", key = "50A1B2C3D4E5F60718QZ";
  EXPECT_EQ(CifraSenha("1234", card, key), "7381281702346526");
  EXPECT_EQ(CifraSenha("0012", "8107942635581730", "739152846093715824EB"), "6353181262178830");
  EXPECT_EQ(CifraDigitos(card, "", key), "9714979951873056");
  EXPECT_EQ(CifraDigitos("123", "", key), "094");
}

TEST(TestCipher, OpensOnlyWithCardAndKey) {
  const auto block = CifraSenha("1234", "0000111122223337", "KEY");
  EXPECT_EQ(AbreSenha(block + "QZ", "0000111122223337", "KEY"), "1234");
  EXPECT_EQ(AbreSenha(block, "0000111122223337", "OTHER"), "");
  EXPECT_EQ(AbreSenha(block, "0000999122223337", "KEY"), "");
  EXPECT_EQ(AbreSenha("12", "0000111122223337", "KEY"), "");
}
