/*
 * Finds items in name lists and writes such lists. Find walks a record from its start and reads
 * each value whole before the next name, so text within quotes is not taken for an item. The
 * reading helpers share one view, `rest`, from which each removes what it has used. Numbers are
 * read leniently from the found text and fall back on the caller's default.
 */
#include "modules/fuel/tarmel/name_list.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "platform/base/text.h"

namespace tarmel {

// ---- numbers

template <class N>
static N Leading(std::string_view text, N otherwise) {
  constexpr std::size_t kLongest = 31;
  text = text.substr(0, kLongest);
  auto number = Trimmed(text);
  if (number.starts_with('+')) number.remove_prefix(1);
  // An integer ends at the first other character, so 2e3 is 2 and not 2000.
  if (std::is_integral_v<N>) number = number.substr(0, number.find_first_not_of("-0123456789"));
  double value = 0;
  if (std::from_chars(number.data(), number.data() + number.size(), value).ec == std::errc() && std::isfinite(value))
    return N(std::is_integral_v<N> ? std::clamp(value, -99'999'999'999.0, 99'999'999'999.0) : value);
  // A text of nothing but zeros, signs, points and blanks is 0, as with "+."; an empty one gives
  // the default.
  return !text.empty() && text.find_first_not_of(" +-.0") == text.npos ? 0 : otherwise;
}
long long ToNumber(std::string_view text, long long otherwise) { return Leading(text, otherwise); }
double Record::Real(std::string_view name, double otherwise) const { return Leading(Text(name), otherwise); }

// ---- reading. Each of these takes what it has read from `rest`

static char Take(std::string_view& rest) {
  char c = rest.front();
  rest.remove_prefix(1);
  return c;
}
static bool IsQuote(char c) { return c == '"' || c == '\''; }

static std::string QuotedValue(std::string_view& rest) {
  constexpr std::pair<char, const char*> kEscapes[] = {
      {'"', "\""}, {'n', "\r\n"}, {'f', "\n"}, {'r', "\r"}, {'t', "\t"}};
  std::string value;
  for (char quote = Take(rest); !rest.empty();) {
    char c = Take(rest);
    if (c == quote) break;
    if (c != '\\' || quote != '"' || rest.empty()) {
      value += c;
      continue;
    }
    char next = Take(rest);
    auto* escape = std::ranges::find(kEscapes, next, &std::pair<char, const char*>::first);
    value += escape != std::end(kEscapes) ? std::string(escape->second) : std::string{c, next};
  }
  // Whatever follows the closing quote is dropped, up to the comma, which Find takes.
  rest.remove_prefix(std::min(rest.find(','), rest.size()));
  return value;
}
static std::string BareValue(std::string_view& rest) {
  std::string value;
  // The quotes stay in the value, and commas between them do not end it: it's,so' is one value.
  for (bool inQuotes = false; !rest.empty() && (inQuotes || rest.front() != ',');) {
    value += Take(rest);
    if (IsQuote(value.back())) inQuotes = !inQuotes;
  }
  return value;
}

std::optional<std::string> Record::Find(std::string_view name) const {
  auto wanted = UpperCase(Trimmed(name));
  for (auto rest = text;;) {
    // An item without its own equals sign runs into the next: lone,f=2 has the name "lone,f", so
    // neither lone nor f is found.
    auto equals = rest.find('=');
    if (equals == rest.npos) return {};
    bool found = UpperCase(Trimmed(rest.substr(0, equals))) == wanted;
    rest.remove_prefix(equals + 1);
    auto value = !rest.empty() && IsQuote(rest.front()) ? QuotedValue(rest) : BareValue(rest);
    if (found) return value;
    if (!rest.empty()) Take(rest);
  }
}

constexpr std::string_view kSeparator = "<#>";

Record First(std::string_view list) { return {list.substr(0, list.find(kSeparator))}; }

std::vector<Record> Records(std::string_view list, std::string_view prefix) {
  if (list.starts_with(prefix)) list.remove_prefix(prefix.size());
  std::vector<Record> records{First(list)};
  // A record shorter than the rest means that a separator follows; one at the very end adds an
  // empty record.
  while (records.back().text.size() < list.size()) {
    list.remove_prefix(records.back().text.size() + kSeparator.size());
    records.push_back(First(list));
  }
  return records;
}

// ---- writing

void NameList::AddBare(const std::string& name, std::string_view value) {
  text.append(text.empty() ? "" : ",").append(name).append("=").append(value);
}
void NameList::AddQuoted(const std::string& name, std::string_view value) {
  // A value that ended its quotes too early, or never, would hide the items behind it, and a rule that is missing
  // allows.
  std::string quoted = "\"";
  for (char c : value) {
    if (c == '"') quoted += '\\';
    // The reader would take a backslash for an escape, and one at the end of the value would hide
    // the closing quote.
    quoted += c == '\\' ? '/' : c;
  }
  AddBare(name, quoted + '"');
}

}  // namespace tarmel
