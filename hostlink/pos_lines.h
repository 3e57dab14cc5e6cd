// The lines of a POS's files, and which of its commands are answered. For whoever speaks for a POS beside the host
// link: nothing here touches a field, so any thread may use it.
#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>

#include "platform/base/text.h"

namespace hostlink {

// use(name, value) for each "001-000 = 7". One blank behind the sign belongs to the sign, and blanks at the end, with
// which a POS fills its columns, are no part of the value.
template <class Use>
void ForEachLine(std::string_view text, Use use) {
  while (!text.empty()) {
    auto end = std::min(text.find('\n'), text.size());
    auto line = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    auto equals = line.find('=');
    if (equals == line.npos) continue;
    auto value = line.substr(equals + 1);
    if (value.starts_with(' ')) value.remove_prefix(1);
    use(Trimmed(line.substr(0, equals)), value.substr(0, value.find_last_not_of(" \t\r") + 1));
  }
}
inline std::string ValueOf(std::string_view text, std::string_view wanted) {  // of the last such line; "" without one
  std::string found;
  ForEachLine(text, [&](auto name, auto value) {
    if (name == wanted) found = value;
  });
  return found;
}

std::optional<int> FunctionCode(std::string_view command);
enum : int { kConfirm = 5, kUndo = 6, kEnd = 19, kAlive = 21, kConfirmList = 36, kUndoList = 37 };
constexpr bool IsWord(int code) {
  return code == kConfirm || code == kUndo || code == kConfirmList || code == kUndoList;
}
constexpr bool IsAside(int code) { return IsWord(code) || code == kAlive || code == kEnd; }  // begins no transaction

// False: its status file is all that comes. A confirmation is answered when a payment goes on after it.
inline bool GetsAnswer(int code, std::string_view request) {
  return !IsAside(code) || (code == kConfirm && !ValueOf(request, "124-000").empty());
}

}  // namespace hostlink
