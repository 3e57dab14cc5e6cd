/*
 * Turns a chip's hexadecimal text into bytes and finds tagged objects in them. The constructor
 * picks the digits and packs them into bytes_; each lookup walks those bytes afresh and returns a
 * view that ends with the CardData. Reads past the end give 0 or an empty view, so Search may run
 * off damaged data and notice it afterwards.
 */
#include "modules/fuel/tarmel/card_data.h"

#include <string.h>

#include <algorithm>
#include <optional>

#include "modules/fuel/tarmel/name_list.h"
#include "platform/base/base.h"

namespace tarmel {

unsigned Bytes::Byte(std::size_t n) const { return n >= 1 && n <= size() ? std::uint8_t((*this)[n - 1]) : 0; }
// For 0, n - 1 wraps to a huge number, and the cap makes that an empty view; substr would throw
// beyond the end.
Bytes Bytes::From(std::size_t n, std::size_t length) const { return substr(std::min(n - 1, size()), length); }
std::vector<Bytes> Bytes::Rows(std::size_t length) const {
  std::vector<Bytes> rows;
  for (std::size_t at = 0; length > 0 && at + length <= size(); at += length) rows.push_back(substr(at, length));
  return rows;
}

// Behind the marker stand entries: number (2), length (3), data, a separator.
static std::string_view ChipEntry(Bytes text) {
  constexpr std::string_view kMarker = "DPCHIP:";
  auto marker = text.find(kMarker);
  if (marker == text.npos) return text;
  for (auto rest = text.From(marker + kMarker.size() + 1); !rest.empty();) {
    auto length = std::size_t(std::max(0LL, ToNumber(rest.From(3, 3), 0)));
    if (ToNumber(rest.From(1, 2), 0) == 7) return rest.From(6, length);
    // Five characters of head and one separator surround the data: after a length of 4 the next
    // entry starts at character 11.
    rest = rest.From(length + 7);
  }
  return {};
}

CardData::CardData(std::string_view text) {
  auto digits = ChipEntry(text);
  auto value = [](char digit) { return std::max(HexDigit(digit), 0); };
  bytes_.resize(digits.size() / 2);
  for (std::size_t i = 0; i < bytes_.size(); ++i)
    bytes_[i] = char(value(digits[2 * i]) << 4 | value(digits[2 * i + 1]));
}
CardData::~CardData() { explicit_bzero(bytes_.data(), bytes_.size()); }

static std::optional<Bytes> Search(Bytes data, unsigned wanted, int depth) {
  constexpr unsigned kTemplates[] = {0x61, 0x6F, 0x70, 0x71, 0x72, 0x77, 0x80, 0xA5, 0xBF0C};
  constexpr int kDeepest = 256;
  while (!data.empty()) {
    std::size_t used = 0;
    auto next = [&] { return data.Byte(++used); };
    unsigned tag = next();
    if ((tag & 0x1F) == 0x1F) tag = tag << 8 | next();
    std::size_t length = next();
    if (length == 0x81 || length == 0x82) {
      std::size_t high = length == 0x82 ? next() : 0;
      length = high << 8 | next();
    } else if (length >= 0x80) {
      break;
    }
    // Byte gave 0 for whatever was missing, so `used` may already exceed the size; this refuses
    // such an object as well as one whose value is cut short.
    if (used + length > data.size()) break;
    auto value = data.From(used + 1, length);
    if (tag == wanted) return value;
    // The depth limit keeps deeply nested templates from exhausting the stack.
    if (depth < kDeepest && std::ranges::count(kTemplates, tag) > 0)
      if (auto inner = Search(value, wanted, depth + 1)) return inner;
    data = data.From(used + length + 1);
  }
  return {};
}
Bytes CardData::operator[](Tag tag) const { return Search(Bytes(bytes_), tag, 0).value_or(Bytes()); }

std::vector<Bytes> CardData::CreditLines() const {
  auto table = (*this)[kCreditLines];
  return table.From(2).Rows(table.Byte(1));
}

long long PowerOfTen(long long exponent) {
  long long power = 1;
  for (exponent = std::min(exponent, 15LL); exponent > 0; --exponent) power *= 10;
  return power;
}
long long WithTwoDecimals(long long number, long long decimals) {
  // 12345 with 1 decimal becomes 123450; with 3 it becomes 1234, cut and not rounded.
  return number * PowerOfTen(std::min(2 - decimals, 7LL)) / PowerOfTen(decimals - 2);  // more zeros could overflow
}

std::string TodayAsYYMMDD() {
  auto today = Today();
  // The added million keeps leading zeros: 50615 becomes 1050615 and then 050615.
  auto number = unsigned(int(today.year())) % 100 * 10000 + unsigned(today.month()) * 100 + unsigned(today.day());
  return std::to_string(1'000'000 + number).substr(1);
}

}  // namespace tarmel
