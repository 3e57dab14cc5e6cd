#include "platform/base/money.h"

#include <charconv>

#include "platform/base/text.h"

std::optional<std::string> TidyAmount(std::string_view text) {
  constexpr auto kDigits = "0123456789";
  text = Trimmed(text);
  auto comma = text.find(','), mark = comma != text.npos ? comma : text.find('.');
  auto whole = text.substr(0, mark), decimals = mark != text.npos ? text.substr(mark + 1) : "";
  bool clear = mark == text.npos || comma != text.npos || decimals.size() == 1 || decimals.size() == 2;
  if (text.find_first_of(kDigits) == text.npos || !clear || decimals.find_first_not_of(kDigits) != text.npos ||
      whole.find_first_not_of(comma != text.npos ? "0123456789." : kDigits) != text.npos)
    return {};
  std::string tidy(whole);
  if (mark != text.npos) tidy.append(",").append(decimals.substr(0, 2)).resize(whole.size() + 3, '0');
  return tidy;
}

std::optional<Money> Money::Read(std::string_view text) {
  auto digits = TidyAmount(text);
  if (!digits) return {};
  std::erase_if(*digits, [](char c) { return c == ',' || c == '.'; });
  long long cents = 0;
  auto [end, error] = std::from_chars(digits->data(), digits->data() + digits->size(), cents);
  return error == std::errc() ? std::optional(Money(cents)) : std::nullopt;
}
