// Quantities and prices of a unit, and the one way to read them. Amounts of money are in money.h.
#pragma once

#include <string>
#include <string_view>

// A quantity, or the price of a unit. Either may have more decimals than money has. Behind a comma, or a point, a
// number has its own; digits alone have as many as POS and host have agreed on.
class Decimal {
 public:
  explicit Decimal(std::string_view text, long long agreed = -1);  // below 0: on none
  long long Millionths() const;                                    // 0 when it is none, or beyond any that is sold
  std::string Digits() const;  // as agreed: with two "20,5" is "2050", and "20,500" too. Otherwise all that it has

 private:
  std::string With(int decimals) const;  // zeros are added, further digits cut
  std::string digits_;
  int decimals_, agreed_;
};

// The part of an amount, rounded to a whole cent, that `part` is of `whole`. 0 when that is nothing, or no amount.
long long Share(long long cents, long long part, long long whole);
