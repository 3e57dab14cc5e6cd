#include "platform/base/date.h"

using namespace std::chrono;

std::optional<Date> ReadDate(std::string_view digits) {
  if (digits.size() != 8 || digits.find_first_not_of("0123456789") != digits.npos) return {};
  int value = std::stoi(std::string(digits));
  Date date{year(value % 10000), month(unsigned(value / 10000 % 100)), day(unsigned(value / 1000000))};
  return date.ok() && date.year() > year(0) ? std::optional(date) : std::nullopt;
}
std::optional<Date> LatestDay(std::string_view digits) {
  for (int ago = 0; ago <= 8; ++ago) {  // between two 29th of February lie up to eight years
    auto date = ReadDate(std::string(digits) + std::to_string(int(Today().year()) - ago));
    if (date && *date <= Today()) return date;
  }
  return {};
}
