#include "platform/base/decimal.h"

#include <gtest/gtest.h>

#include <limits>

TEST(Decimal, IsDigitsAloneForWhoeverCountsItsDecimals) {
  struct {
    const char* text;
    int agreed;  // below 0: on none
    const char* digits;
    long long millionths;
  } const cases[] = {
      {"20,5", 2, "2050", 20'500'000},
      {"20,500", 2, "2050", 20'500'000},
      {"20.5", 3, "20500", 20'500'000},
      {"2050", 2, "2050", 20'500'000},
      {"45,123", -1, "45123", 45'123'000},
      {"45", -1, "45", 45'000'000},
      {"5,999", 2, "599", 5'999'000},
      {" 0599 ", 2, "0599", 5'990'000},
      {"1.234,5", 1, "12345", 1'234'500'000},
      {"3,0", 0, "3", 3'000'000},
      {",5", 0, "", 500'000},
      {"5", 2'000'000'000, "5", 0},
  };
  for (auto& c : cases) {
    EXPECT_EQ(Decimal(c.text, c.agreed).Digits(), c.digits) << c.text;
    EXPECT_EQ(Decimal(c.text, c.agreed).Millionths(), c.millionths) << c.text;
  }
  for (auto text : {"", "x", "-5", "2,5 l", "99999999999999999999"}) EXPECT_EQ(Decimal(text).Millionths(), 0) << text;
}

TEST(Share, HasWholeCents) {
  constexpr auto kMost = std::numeric_limits<long long>::max();
  struct {
    long long cents, part, whole, share;
  } const cases[] = {
      {11980, 10, 20, 5990}, {5, 1, 2, 3}, {1000, 1, 3, 333}, {1000, 2, 3, 667},  // half a cent is one
      {11980, 10, 0, 0}, {kMost, kMost, kMost, 0},                                // of nothing; beyond any amount
  };
  for (auto& c : cases) EXPECT_EQ(Share(c.cents, c.part, c.whole), c.share) << c.cents;
}
