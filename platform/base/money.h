// Amounts of money, and the one way to read them.
//
// A POS writes "1250", "12,50", "12,5", "12.5" or "1.234,50". In a field an amount is digits alone, in cents, or it has
// a comma with two digits behind it: the host link tidies what comes in by the POS's files.
#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

class Money {
 public:
  constexpr Money() = default;
  constexpr explicit Money(long long cents) : cents_(cents) {}
  // Digits alone are cents. Behind a comma zeros are added, and further digits cut. A point with one or two digits
  // behind it is a comma. Nothing for what is no amount, and for what may be two: "12.500".
  static std::optional<Money> Read(std::string_view text);

  constexpr operator long long() const { return cents_; }

  constexpr auto operator<=>(const Money&) const = default;
  constexpr Money& operator+=(Money other) { return cents_ += other.cents_, *this; }
  constexpr Money& operator-=(Money other) { return cents_ -= other.cents_, *this; }
  friend constexpr Money operator+(Money a, Money b) { return a += b; }
  friend constexpr Money operator-(Money a, Money b) { return a -= b; }

 private:
  long long cents_ = 0;
};

// The same amount in a form that stays right when its comma is dropped: "12.5" as "12,50", "1.234,5" as "1.234,50".
// Digits alone stay as they are.
std::optional<std::string> TidyAmount(std::string_view text);
