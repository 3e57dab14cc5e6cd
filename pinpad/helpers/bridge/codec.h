// What bridge and client say to each other: two bytes of length, the high one first, and a scrambled body of texts that
// each end with a zero byte. A request is a code and perhaps a text; an answer is anything, a result, and data. The
// scrambling is no cipher.
#pragma once

#include <algorithm>
#include <cstdint>

#include "pinpad/helpers/bytes.h"

namespace sarvel {

using pinpad::Bytes;

inline constexpr std::size_t kLongestBody = 2048;
inline constexpr std::uint8_t kC1 = 0x3C, kC2 = 0xA5, kC3 = 0x17, kC4 = 0x6B;  // the same in the bridge server

inline Bytes Frame(std::string_view body) {
  Bytes frame;
  frame += char(body.size() >> 8);
  frame += char(body.size());
  std::uint8_t running = 0;
  for (std::uint8_t byte : body) {
    int sum = (running ^ kC1) + (byte ^ kC2);
    frame += char(sum + kC3);
    running = std::uint8_t(sum - kC4);
  }
  return frame;
}
inline std::size_t Announced(const Bytes& length) { return std::size_t(length[0] * 256 + length[1]); }
inline Bytes Unscrambled(std::string_view scrambled) {
  Bytes body;
  std::uint8_t running = 0;
  for (std::uint8_t byte : scrambled) {
    body += char((byte - (running ^ kC1) - kC3) ^ kC2);
    running = std::uint8_t(byte - kC3 - kC4);
  }
  return body;
}
inline std::string_view TextOf(std::string_view body, int index) {  // from 0; one that it does not carry is empty
  for (; index > 0; --index) body.remove_prefix(body.find('\0') == body.npos ? body.size() : body.find('\0') + 1);
  return body.substr(0, body.find('\0'));
}

}  // namespace sarvel
