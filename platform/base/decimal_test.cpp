#include "platform/base/decimal.h"

#include <gtest/gtest.h>

TEST(Decimal, IsDigitsAloneForWhoeverCountsItsDecimals) {
  struct {
    const char* text;
    int agreed;  // below 0: on none
    const char* digits;
    long double value;
  } const cases[] = {
      {"20,5", 2, "2050", 20.5L},
      {"20,500", 2, "2050", 20.5L},
      {"20.5", 3, "20500", 20.5L},
      {"2050", 2, "2050", 20.5L},
      {"45,123", -1, "45123", 45.123L},
      {"45", -1, "45", 45},
      {"5,999", 2, "599", 5.999L},
      {" 0599 ", 2, "0599", 5.99L},
      {"1.234,5", 1, "12345", 1234.5L},
      {"3,0", 0, "3", 3},
      {",5", 0, "", 0.5L},
      {"5", 2'000'000'000, "5", 5e-18L},
  };
  for (auto& c : cases) {
    EXPECT_EQ(Decimal(c.text, c.agreed).Digits(), c.digits) << c.text;
    EXPECT_EQ(Decimal(c.text, c.agreed).Value(), c.value) << c.text;
  }
  for (auto text : {"", "x", "2,5 l", "99999999999999999999"}) EXPECT_NE(Decimal(text).Value(), Decimal(text).Value());
}
