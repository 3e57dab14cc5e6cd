#include "platform/base/latin.h"

std::string FromUtf8(std::string_view utf8) {
  std::string latin;
  for (std::size_t i = 0; i < utf8.size();) {
    unsigned c = static_cast<unsigned char>(utf8[i++]);
    int following = c >= 0xF0 ? 3 : c >= 0xE0 ? 2 : c >= 0xC0 ? 1 : 0;
    if (following > 0) c &= 0x3F >> following;
    for (; following > 0 && i < utf8.size(); --following) c = c << 6 | (static_cast<unsigned char>(utf8[i++]) & 0x3F);
    if (c < 0x80 || (c >= 0xA0 && c < 0x100)) {
      latin += static_cast<char>(c);
      continue;
    }
    auto high = std::u16string_view(kLatinHigh).find(static_cast<char16_t>(c));
    latin += high == std::u16string_view::npos || c > 0xFFFF ? '?' : static_cast<char>(0x80 + high);
  }
  return latin;
}

std::string ToUtf8(std::string_view latin) {
  std::string utf8;
  for (char character : latin) {
    unsigned c = static_cast<unsigned char>(character);
    if (c >= 0x80 && c < 0xA0) c = kLatinHigh[c - 0x80];
    if (c < 0x80) {
      utf8 += static_cast<char>(c);
    } else if (c < 0x800) {
      utf8 += {static_cast<char>(0xC0 | c >> 6), static_cast<char>(0x80 | (c & 0x3F))};
    } else {
      utf8 += {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3F)),
          static_cast<char>(0x80 | (c & 0x3F))};
    }
  }
  return utf8;
}
