#include "platform/base/money.h"

#include <gtest/gtest.h>

TEST(Money, IsReadAsThePosMeansIt) {
  struct {
    const char *text, *tidy;  // null: nobody can know
    long long cents;
  } const cases[] = {
      {"1250", "1250", 1250}, {" 000000001250 ", "000000001250", 1250}, {"12,50", "12,50", 1250},
      {"12,5", "12,50", 1250}, {"12,", "12,00", 1200}, {"12,345", "12,34", 1234}, {",5", ",50", 50},
      {"12.5", "12,50", 1250}, {"12.50", "12,50", 1250}, {"1.234,5", "1.234,50", 123450},
      {"1.234.567,00", "1.234.567,00", 123456700}, {"12.500", nullptr, 0}, {"1.234.567", nullptr, 0},
      {"12.", nullptr, 0}, {"1,234.50", nullptr, 0}, {"1,234,56", nullptr, 0}, {"-12,50", nullptr, 0},
      {"R$ 12,50", nullptr, 0}, {"12 50", nullptr, 0}, {",", nullptr, 0}, {"", nullptr, 0},
      {"99999999999999999999", "99999999999999999999", 0},  // beyond all numbers
  };
  for (auto& c : cases) {
    EXPECT_EQ(TidyAmount(c.text), c.tidy ? std::optional<std::string>(c.tidy) : std::nullopt) << c.text;
    EXPECT_EQ(Money::Read(c.text).value_or(Money()), c.cents) << c.text;
  }
}
