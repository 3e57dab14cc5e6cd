// How a test makes the test host answer otherwise: lines of text, one for each thing that differs.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace hostlink {

extern const char kScriptHelp[];  // the language, for people

struct Record {  // of a reply: a type and its data. "=" sets a field
  char type;
  std::string data;
};
Record FieldRecord(unsigned id, std::string_view value);

// A product of a card, as the 139 bytes of a W record have it: kind ("01" credit, "03" debit, "05" pre-authorisation),
// code, name; behind the name " @OFFSET=CHARACTERS" for each part that shall differ
inline constexpr std::size_t kProductSize = 139;
std::string ProductOfCard(const std::string& kind, const std::string& code, const std::string& name);

// What the lines that fit one message ask for
struct Plan {
  enum class Send { Reply, Nothing, Close, Half, Garbage, Cut, Endless, Bytewise, WrongNumber, Raw };
  Send send = Send::Reply;
  bool lost = false;
  double slow = 0, late = 0;  // seconds
  std::optional<std::string> refuse, result;
  std::string text, network, products, raw;
  int timeOut = 0;
  std::vector<Record> records;  // take the place of the friendly host's of the same type, or for the same field
  std::vector<std::string> without;
};

class Script {
 public:
  Script() = default;
  explicit Script(const std::string& text);  // throws std::runtime_error with the line that is not understood
  Plan Next(unsigned code, const std::string& body = "");  // for the message that has come

 private:
  struct Line {
    int code, from, to;               // code -1: any; turns from 1
    std::vector<std::string> values;  // that the body must hold, each between its zero bytes
    std::function<void(Plan&)> apply;
    int turn = 0;  // of a line with values: how many messages had them
  };
  static Line Parsed(const std::string& text);
  std::vector<Line> lines_;
  std::map<unsigned, int> turns_;
};

}  // namespace hostlink
