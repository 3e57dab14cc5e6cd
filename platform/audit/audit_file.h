// The form of an audit file: length (2 bytes, low byte first) and text of a header, then the records: length of what
// follows (2), time "hh:mm:ss" (8), type (1), text. The text is scrambled, so that nobody reads it in passing; what it
// must not hold is not written at all.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace audit {

inline constexpr std::size_t kTimeSize = 8, kRecordHead = 2 + kTimeSize + 1;
inline constexpr std::size_t kLongestText = 0xFFFF - kTimeSize - 1;  // the record's length has two bytes

// The three numbers must stay: older files are read with them.
inline void Scramble(char* text, std::size_t size, const char* key) {
  std::uint8_t last = 0x5A;
  for (std::size_t i = 0; i < size; ++i)
    text[i] = char(last = std::uint8_t((std::uint8_t(text[i]) ^ 0xA7 ^ std::uint8_t(key[i % 8]) ^ last) + 0x3D));
}
inline void Unscramble(char* text, std::size_t size, const char* key) {
  std::uint8_t last = 0x5A;
  for (std::size_t i = 0; i < size; ++i) {
    auto read = std::uint8_t(text[i]);
    text[i] = char(std::uint8_t(read - 0x3D) ^ 0xA7 ^ std::uint8_t(key[i % 8]) ^ last);
    last = read;
  }
}

struct Record {
  std::string time;
  std::uint8_t type;
  std::string text;
};
// Takes the next record from the front of `rest`, which begins as the whole content of the file of that day
// ("YYYYMMDD"). False at the end, and where the rest is no whole record: it is left as it is then.
class Reader {
 public:
  Reader(std::string_view content, std::string day) : rest(content), day_(std::move(day)) {
    if (auto header = 2 + Length(); header <= rest.size()) rest.remove_prefix(header);
  }
  bool Next(Record& record) {
    auto length = Length();
    if (rest.size() < kRecordHead || length < kTimeSize + 1 || rest.size() < 2 + length) return false;
    record.time = rest.substr(2, kTimeSize);
    record.type = std::uint8_t(rest[2 + kTimeSize]);
    record.text = rest.substr(kRecordHead, 2 + length - kRecordHead);
    auto key = record.time;
    Scramble(key.data(), key.size(), day_.data());
    Unscramble(record.text.data(), record.text.size(), key.data());
    rest.remove_prefix(2 + length);
    return true;
  }
  std::string_view rest;

 private:
  std::size_t Length() const {
    return rest.size() < 2 ? 0 : std::size_t(std::uint8_t(rest[0]) | std::uint8_t(rest[1]) << 8);
  }
  std::string day_;
};

}  // namespace audit
