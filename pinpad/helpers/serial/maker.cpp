#include "pinpad/helpers/serial/maker.h"

#include <algorithm>
#include <charconv>

#include "platform/base/text.h"

namespace zorvic {

void Pinpad::PushKey(char key) {
  constexpr std::size_t kMost = 255;
  if (keys.size() == kMost) keys.pop_front();
  keys.push_back(key);
  reportsKeys = true;
}
void Pinpad::KeepAtr(int slot, std::string_view bytes) {
  constexpr std::size_t kMost = 32;
  atr[std::size_t(slot)] = {bytes.substr(0, kMost)};
}

std::string Digits(int value, std::size_t count) {
  auto digits = std::string(count, '0') + std::to_string(value);
  return digits.substr(digits.size() - count);
}
std::string TwoBytes(std::size_t value) { return {char(value >> 8), char(value)}; }
int Number(std::string_view digits) {
  int value = -1;
  auto* end = digits.data() + digits.size();
  return std::from_chars(digits.data(), end, value).ptr == end ? std::max(value, -1) : -1;
}

char Lrc(std::string_view bytes) {
  char sum = 0;
  for (char byte : bytes) sum ^= byte;
  return sum;
}
Bytes Enclosed(char start, std::string_view text, char end) {
  return {Byte(start), text, Byte(end), Byte(Lrc(text) ^ end)};
}
Bytes Unhex(std::string_view digits) {
  Bytes bytes;
  auto value = [&](std::size_t at) { return std::max(0, HexDigit(digits[at])); };
  for (std::size_t at = 0; at + 1 < digits.size(); at += 2) bytes += char(value(at) * 16 + value(at + 1));
  return bytes;
}

std::string_view Printable(std::string_view text, std::string_view controls) {
  auto ends = [&](unsigned char c) { return c > 0x7F || (c < 0x20 && controls.find(char(c)) == controls.npos); };
  return {text.begin(), std::ranges::find_if(text, ends)};
}
std::string Padded(std::string_view text, std::size_t from, std::size_t size) {
  std::string piece(text.substr(std::min(from, text.size()), size));
  piece.resize(size, ' ');
  return piece;
}
Bytes CardField(std::string_view number, std::size_t most) {
  number = number.substr(0, most);
  return number.size() > 3 ? Bytes{"    ", number.substr(4)} : Bytes{number};
}

}  // namespace zorvic
