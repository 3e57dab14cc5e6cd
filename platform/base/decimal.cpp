#include "platform/base/decimal.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "platform/base/text.h"

Decimal::Decimal(std::string_view text, long long agreed) : digits_(Trimmed(text)) {
  auto mark = digits_.find_last_of(",.");
  agreed = std::min(agreed, 18LL);  // whatever host or POS say
  decimals_ = mark != digits_.npos ? int(digits_.size() - mark) - 1 : std::max(int(agreed), 0);
  agreed_ = agreed < 0 ? decimals_ : int(agreed);
  std::erase_if(digits_, [](char c) { return c == ',' || c == '.'; });
}
long double Decimal::Value() const {
  long long number = 0;
  auto end = digits_.data() + digits_.size();
  auto read = std::from_chars(digits_.data(), end, number);
  return read.ptr == end && read.ec == std::errc() ? number / std::pow(10.0L, decimals_) : NAN;
}
std::string Decimal::Digits() const {
  auto digits = digits_;
  digits.resize(std::size_t(std::max(int(digits.size()) + agreed_ - decimals_, 0)), '0');
  return digits;
}
