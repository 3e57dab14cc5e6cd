// The keys that the program was built with. "Kalvor.ini" may name others, but for that of the definitions. None stands
// in a file of the program as it is: whoever searches for digits or for the eight bytes finds nothing.
#pragma once

#include <cstddef>
#include <cstdint>

#include "hostlink/codec.h"

namespace hostlink {

class BuiltInKey {
 public:
  consteval explicit BuiltInKey(const char* digits) {
    for (std::size_t i = 0; i < sizeof hidden_; ++i)
      hidden_[i] = std::uint8_t(Digit(digits[2 * i]) << 4 | Digit(digits[2 * i + 1])) ^ Mask(i);
  }
  operator Key() const {
    Key key;
    const volatile std::uint8_t* hidden = hidden_;  // or the compiler would do this once and store the key
    for (std::size_t i = 0; i < key.size(); ++i) key[i] = hidden[i] ^ Mask(i);
    return key;
  }

 private:
  static consteval int Digit(char c) {
    return c >= '0' && c <= '9'   ? c - '0'
           : c >= 'A' && c <= 'F' ? c - 'A' + 10
           : c >= 'a' && c <= 'f' ? c - 'a' + 10
                                  : throw "no digit";
  }
  static constexpr std::uint8_t Mask(std::size_t i) { return std::uint8_t(0xA7 + 29 * i); }
  std::uint8_t hidden_[8] = {};
};

inline constexpr BuiltInKey kHostKey{KALVOR_KEY_HOST}, kFileKey{KALVOR_KEY_FILES}, kPinKey{KALVOR_KEY_PIN},
    kDefinitionsKey{KALVOR_KEY_DEFINITIONS};

}  // namespace hostlink
