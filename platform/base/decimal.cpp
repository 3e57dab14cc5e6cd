#include "platform/base/decimal.h"

#include <algorithm>
#include <charconv>

#include "platform/base/text.h"

Decimal::Decimal(std::string_view text, long long agreed) : digits_(Trimmed(text)) {
  auto mark = digits_.find_last_of(",.");
  agreed = std::min(agreed, 18LL);  // whatever host or POS say
  decimals_ = mark != digits_.npos ? int(digits_.size() - mark) - 1 : std::max(int(agreed), 0);
  agreed_ = agreed < 0 ? decimals_ : int(agreed);
  std::erase_if(digits_, [](char c) { return c == ',' || c == '.'; });
}
std::string Decimal::With(int decimals) const {
  auto digits = digits_;
  digits.resize(std::size_t(std::max(int(digits.size()) + decimals - decimals_, 0)), '0');
  return digits;
}
std::string Decimal::Digits() const { return With(agreed_); }
long long Decimal::Millionths() const {
  auto digits = With(6);
  long long number = 0;
  auto end = digits.data() + digits.size();
  auto read = std::from_chars(digits.data(), end, number);
  return read.ptr == end && read.ec == std::errc() ? std::max(number, 0LL) : 0;
}

long long Share(long long cents, long long part, long long whole) {
  __extension__ using Wide = __int128;  // holds the product of any two
  constexpr Wide kBeyondAnyAmount = 1'000'000'000'000'000;
  auto share = whole > 0 ? (2 * Wide(cents) * part + whole) / (2 * Wide(whole)) : 0;
  return share < kBeyondAnyAmount ? (long long)share : 0;
}
