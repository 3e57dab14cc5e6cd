#include "hostlink/test_host/script.h"

#include <algorithm>
#include <charconv>
#include <climits>
#include <sstream>
#include <stdexcept>

#include "hostlink/codec.h"
#include "platform/base/latin.h"

namespace hostlink {

const char kScriptHelp[] = R"(A script has lines of this form:

  MESSAGE[/VALUE][:TURN] ACTION ...     # and what stands behind " #" is a comment

MESSAGE is a message code, or * for any. TURN counts the messages with this code from 1: 2, 2-4, or 3- for all from
the third on; without it the line holds for each. All lines that fit a message hold together.

With VALUE the line is only for messages of which one whole value is that, and TURN counts only those:
  240/43 refuse 25         any of the values, as the log shows them between "|"
  242/15|3:2 close         two values side by side; the second such message
  240/0125/TRN\x3A6 lost   both, wherever they stand. Write \x3A for ":", \x2F for "/" and \x20 for a blank

What the host says
  refuse RESULT [TEXT]     nothing is held, the operator reads TEXT:   56 refuse 51 SALDO INSUFICIENTE
  result RESULT            as approved, but with this result
  record TYPE [TEXT]       a record of this type, in place of the friendly ones:   56 record I LINHA 1
  field ID [TEXT]          a value for a field, in place of the friendly one:      21 field 10148 1
  without TYPE|ID          leaves out what the friendly host would send:           56 without 1013
  network CODE             message 21: the network that the card belongs to (0299)
  product KIND CODE NAME   message 21: a product of the card; NAME may be followed by @OFFSET=CHARACTERS for each
                           part of its 139 bytes that shall differ:   21 product 01 0001 CREDITO @115=1
  timeout SECONDS          how long the client shall wait for replies from now on

When, and how
  late SECONDS             carries the message out at once and answers later
  slow SECONDS             the message reaches the host only after this time, even when the client has given up
  lost                     the message never reaches the host, and nobody answers
  silent                   carries it out, never answers
  close                    carries it out and closes the line
  half                     closes the line after half of the reply
  bytewise                 sends the reply byte by byte
  garbage                  sends a frame that does not open
  cut                      sends a frame whose last record is cut off
  number                   answers with a wrong sequence number
  endless                  sends a small frame that inflates to 8 MB
  raw DIGITS               sends these bytes, in hexadecimal digits

TEXT is UTF-8 and goes out as Windows-1252; \n, \r, \0, \\ and \xHH stand for single bytes. It ends before " #".
"{PIN 12345678}" in it becomes this PIN, enciphered under the key that the message brought ("WKCRIP:").
)";

Record FieldRecord(unsigned id, std::string_view value) { return {'=', Bytes(id, 2) += value}; }

static int NumberIn(std::string_view text) {
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || number < 0)
    throw std::runtime_error("no number: " + std::string(text));
  return number;
}

static std::string Hex(std::string_view digits) {
  auto bytes = FromHex(digits);
  return bytes && !bytes->empty() ? *bytes : throw std::runtime_error("no hexadecimal digits: " + std::string(digits));
}

static std::string Unescaped(std::string_view utf8) {
  std::string in = FromUtf8(utf8), out;
  for (std::size_t i = 0; i < in.size(); ++i) {
    char c = in[i];
    if (c == '\\' && i + 1 < in.size()) {
      c = in[++i];
      if (c == 'x') {
        c = Hex(std::string_view(in).substr(i + 1, 2))[0];
        i += 2;
      } else {
        c = c == 'n' ? '\n' : c == 'r' ? '\r' : c == '0' ? '\0' : c;
      }
    }
    out += c;
  }
  return out;
}

std::string ProductOfCard(const std::string& kind, const std::string& code, const std::string& text) {
  std::string product(kProductSize, '0');
  auto put = [&](std::size_t offset, const std::string& part) {
    if (offset + part.size() > product.size()) throw std::runtime_error("a product has 139 bytes");
    product.replace(offset, part.size(), part);
  };
  auto name = text.substr(0, text.find(" @"));
  put(5, (kind + "  ").substr(0, 2) + (code + "    ").substr(0, 4));
  put(11, (name + std::string(40, ' ')).substr(0, 40));
  put(51, (name + std::string(40, ' ')).substr(0, 40));
  put(91, "1");                      // may be typed
  put(106, "11111");                 // every way of paying
  put(117, "12121200010000300030");  // instalments, the smallest one, days
  put(137, "1");
  for (auto at = text.find(" @"); at != text.npos;) {
    auto next = text.find(" @", at + 2), equals = text.find('=', at);
    if (equals > next || equals == text.npos) throw std::runtime_error("@OFFSET=CHARACTERS expected");
    put(std::size_t(NumberIn(std::string_view(text).substr(at + 2, equals - at - 2))),
        text.substr(equals + 1, next - equals - 1));
    at = next;
  }
  return product;
}

struct Action {
  std::size_t words;  // besides its name, in front of the text
  std::function<void(Plan&, const std::vector<std::string>&, const std::string&)> apply;
};
static const std::map<std::string, Action, std::less<>>& Actions() {
  using Words = const std::vector<std::string>&;
  using Text = const std::string&;
  auto sends = [](Plan::Send how) { return Action{0, [how](Plan& p, Words, Text) { p.send = how; }}; };
  static const std::map<std::string, Action, std::less<>> actions = {
      {"refuse", {1, [](Plan& p, Words w, Text t) { p.refuse = w[0], p.text = t; }}},
      {"result", {1, [](Plan& p, Words w, Text) { p.result = w[0]; }}},
      {"record", {1,
                     [](Plan& p, Words w, Text t) {
                       p.records.push_back({w[0][0], t});
                     }}},
      {"field", {1, [](Plan& p, Words w, Text t) { p.records.push_back(FieldRecord(unsigned(NumberIn(w[0])), t)); }}},
      {"without", {1, [](Plan& p, Words w, Text) { p.without.push_back(w[0]); }}},
      {"network", {1, [](Plan& p, Words w, Text) { p.network = w[0]; }}},
      {"product", {2, [](Plan& p, Words w, Text t) { p.products += ProductOfCard(w[0], w[1], t); }}},
      {"timeout", {1, [](Plan& p, Words w, Text) { p.timeOut = NumberIn(w[0]); }}},
      {"late", {1, [](Plan& p, Words w, Text) { p.late = std::stod(w[0]); }}},
      {"slow", {1, [](Plan& p, Words w, Text) { p.slow = std::stod(w[0]); }}},
      {"raw", {1, [](Plan& p, Words w, Text) { p.send = Plan::Send::Raw, p.raw = Hex(w[0]); }}},
      {"lost", {0, [](Plan& p, Words, Text) { p.lost = true; }}},
      {"silent", sends(Plan::Send::Nothing)},
      {"close", sends(Plan::Send::Close)},
      {"half", sends(Plan::Send::Half)},
      {"bytewise", sends(Plan::Send::Bytewise)},
      {"garbage", sends(Plan::Send::Garbage)},
      {"cut", sends(Plan::Send::Cut)},
      {"number", sends(Plan::Send::WrongNumber)},
      {"endless", sends(Plan::Send::Endless)},
  };
  return actions;
}

static std::string Word(std::string_view& rest) {
  rest.remove_prefix(std::min(rest.find_first_not_of(" \t"), rest.size()));
  std::string word(rest.substr(0, rest.find_first_of(" \t")));
  rest.remove_prefix(word.size());
  return word;
}

Script::Line Script::Parsed(const std::string& text) {
  std::string_view rest(text);
  rest = rest.substr(0, rest.find(" #"));
  rest = rest.substr(0, rest.find_last_not_of(" \t\r") + 1);
  auto message = Word(rest), name = Word(rest);
  auto action = Actions().find(name);
  if (action == Actions().end()) throw std::runtime_error("no action: " + name);

  Line line{-1, 1, INT_MAX, {}, {}};
  auto colon = message.find(':');
  std::istringstream choice(message.substr(0, colon));
  std::string word;
  std::getline(choice, word, '/');
  if (word != "*") line.code = NumberIn(word);
  while (std::getline(choice, word, '/')) {
    std::ranges::replace(word, '|', '\0');
    line.values.push_back('\0' + Unescaped(word) + '\0');
  }
  if (colon != message.npos) {
    auto turns = message.substr(colon + 1);
    auto dash = turns.find('-');
    line.from = line.to = NumberIn(turns.substr(0, dash));
    if (dash != turns.npos) line.to = dash + 1 == turns.size() ? INT_MAX : NumberIn(turns.substr(dash + 1));
  }

  std::vector<std::string> words;
  while (words.size() < action->second.words) {
    words.push_back(Word(rest));
    if (words.back().empty()) throw std::runtime_error("something is missing behind " + name);
  }
  rest.remove_prefix(std::min<std::size_t>(1, rest.size()));
  line.apply = [&apply = action->second.apply, words, behind = Unescaped(rest)](
                   Plan& plan) { apply(plan, words, behind); };
  Plan trial;
  line.apply(trial);  // a wrong number shows now, not in the middle of a sale
  return line;
}

Script::Script(const std::string& text) {
  std::istringstream in(text);
  int number = 0;
  for (std::string line; std::getline(in, line);) {
    ++number;
    auto first = line.find_first_not_of(" \t\r");
    if (first == line.npos || line[first] == '#') continue;
    try {
      lines_.push_back(Parsed(line));
    } catch (const std::exception& e) {
      throw std::runtime_error("script, line " + std::to_string(number) + ": " + e.what());
    }
  }
}

Plan Script::Next(unsigned code, const std::string& body) {
  Plan plan;
  ++turns_[code];
  auto isInBody = [all = '\0' + body](const std::string& value) { return all.find(value) != all.npos; };
  for (auto& line : lines_) {
    if ((line.code >= 0 && unsigned(line.code) != code) || !std::ranges::all_of(line.values, isInBody)) continue;
    int turn = line.values.empty() ? turns_[code] : ++line.turn;
    if (turn >= line.from && turn <= line.to) line.apply(plan);
  }
  return plan;
}

}  // namespace hostlink
