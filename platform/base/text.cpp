#include "platform/base/text.h"

#include <algorithm>
#include <cstdint>

std::string_view Trimmed(std::string_view text, std::string_view blanks) {
  text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
  return text.substr(0, text.find_last_not_of(blanks) + 1);
}

char UpperCase(char character) {
  auto c = std::uint8_t(character);
  if ((c >= 'a' && c <= 'z') || (c >= 0xE0 && c <= 0xFE && c != 0xF7)) return char(c - 0x20);  // 0xF7 divides
  if (c == 0x9A || c == 0x9C || c == 0x9E) return char(c - 0x10);
  return c == 0xFF ? char(0x9F) : character;
}
std::string UpperCase(std::string_view text) {
  std::string upper(text);
  for (char& c : upper) c = UpperCase(c);
  return upper;
}

static constexpr std::string_view kDigits = "0123456789ABCDEF";

int HexDigit(char digit) {
  auto value = kDigits.find(UpperCase(digit));
  return value == kDigits.npos ? -1 : int(value);
}
std::string ToHex(std::string_view bytes) {
  std::string digits;
  for (char c : bytes) digits += {kDigits[std::uint8_t(c) >> 4], kDigits[c & 15]};
  return digits;
}
std::optional<std::string> FromHex(std::string_view digits) {
  if (digits.size() % 2 != 0) return {};
  std::string bytes(digits.size() / 2, '\0');
  for (std::size_t i = 0; i < bytes.size(); ++i) {
    int high = HexDigit(digits[2 * i]), low = HexDigit(digits[2 * i + 1]);
    if (high < 0 || low < 0) return {};
    bytes[i] = char(high << 4 | low);
  }
  return bytes;
}
