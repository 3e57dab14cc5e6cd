// All that can go wrong with a case, one thing a day. The good day tells what there is.
#include <algorithm>

#include "common/zarod.h"
#include "hostlink/definitions.h"
#include "tests/counter/day.h"
#include "tests/counter/rules.h"
#include "tests/counter/shop.h"

namespace counter {

// The pinpad's script, in which one operation ("chip1:1") ends otherwise. Another try finds it as it was.
static std::string Spoilt(const std::string& script, std::string operation, const std::string& how) {
  auto lines = PinpadScript(script);
  auto border = std::ranges::find(lines, "[segundo]");
  Lines first(lines.begin(), border), second(border + (border != lines.end()), lines.end());
  auto& own = operation.starts_with("segundo ") ? second : first;
  auto nameAndTurn = Split(Replaced(operation, "segundo ", ""), ":");
  auto& name = nameAndTurn[0];
  auto turn = std::stoul(nameAndTurn[1]);

  auto others = std::ranges::stable_partition(own, [&](auto& line) { return line.starts_with(name); });
  Lines same(own.begin(), others.begin());
  own.erase(own.begin(), others.begin());
  auto ordinary = name == "cartao" && !same.empty() ? same.back() : name;  // the customer keeps his card
  if (same.size() < turn) same.resize(turn, ordinary);
  same.insert(same.begin() + long(turn) - 1, same[turn - 1] + " " + how);
  own.insert(own.end(), same.begin(), same.end());
  return Joined(first) + "[segundo]\n" + Joined(second);
}

static void AddHost(const Visit& good, std::vector<Day>& days) {
  for (auto& message : good.messages) {
    auto& name = message.name;
    auto heard = message.afterAnswer && good.Success() ? Day::kSuccess : Day::kFailure;
    days.push_back({.name = name + " refused", .host = name + " refuse 51 NEGADA", .heard = heard});
    days.push_back({.name = name + " lost", .host = name + " close", .heard = heard});  // no time-out to wait for
    if (message.held && !message.afterAnswer) days.push_back({.name = name + " killed", .killedAt = name});
  }
}

// The host approves less than was asked. A cancellation names the part that was sold. Who buys goods by card may take a
// part, and of a message with a general code nobody here knows what it is for. All else is paid whole or not at all.
static Day::Heard OfAPart(const Case& c, const Message& message) {
  auto code = " " + message.name.substr(0, message.name.find(':')) + " ";
  bool ofEarlier = Contains(c.request, " 012-000=") && code != " 18 ";  // which confirms a pre-authorisation
  bool cancels = c.request.starts_with("CNC") || ofEarlier || Contains(" 35 54 55 65 74 ", code);
  return cancels                                                  ? Day::kSuccess
         : Contains(" 18 32 34 36 37 38 40 56 80 240 247 ", code) ? Day::kEither
                                                                  : Day::kFailure;
}
static void AddParts(const Case& c, const Visit& good, std::vector<Day>& days) {
  if (!good.Success() || Contains(c.host, "record Q 010")) return;
  for (auto& message : good.messages) {
    if (!HoldsAsTold(good, message)) continue;
    Day day{.name = message.name + " approves a part", .host = message.name + " record Q 01000000000000" + kPart};
    day.request = Trim(c.request) + " 244-000=1";
    day.heard = OfAPart(c, message);
    day.part = true;
    days.push_back(day);
    day.name = message.name + " part declined";
    day.request.reset();
    day.declines = true;
    if (day.heard != Day::kSuccess) day.heard = Day::kFailure;
    days.push_back(day);
  }
}

// The reply to a question names every line of the request with another value, terms of payment for which nobody has
// asked, and its own numbers, by which a POS would name an earlier sale.
static std::string Contradicted(const std::string& lines, const std::string& message) {
  std::string host;
  for (auto& word : Split(lines, " ")) {
    unsigned item = 0;
    auto field = word.find('=') == 7 && word.size() > 8 ? hostlink::FieldOfLine(word.substr(0, 7), item) : 0;
    if (field == 0) continue;
    word.back() = word.back() == '1' ? '2' : '1';
    host += message + " field " + std::to_string(field) + " " + word.substr(8) + "\n";
  }
  return host;
}
static void AddContradictions(const Case& c, const Visit& good, std::vector<Day>& days) {
  if (!good.Success()) return;
  auto lines = c.request + " 018-000=3 019-001=16062024 020-001=5,00 280-000=5,00 597-000=5,00";
  if (HoldsAny(good)) lines += " 012-000=70 013-000=70 022-000=01012020";  // the POS hears those of a query
  for (auto& message : good.messages)
    if (!message.held && !message.afterAnswer)
      days.push_back(
          {.name = message.name + " contradicts", .host = Contradicted(lines, message.name), .heard = Day::kUnchanged});
}

static void AddPinpad(const Case& c, const Visit& good, std::vector<Day>& days) {
  constexpr auto kOfCustomer = " cartao senha campo confirma pergunta evento chip1 ", kOfChip = " chip1 chip2 ";
  constexpr struct {
    const char *operations, *name, *how;
  } kMishaps[] = {
      {kOfCustomer, " cancelled", "st=8"},
      {kOfCustomer, " never ends", "espera=sempre"},
      {kOfChip, " refuses", "st=7"},
      {kOfChip, " error", "st=9"},
      {kOfChip, " card removed", "st=11"},
  };
  for (auto& operation : good.operations) {
    auto kind = Split(Replaced(operation, "segundo ", ""), ":")[0];
    for (auto& [operations, name, how] : kMishaps) {
      if (!Contains(operations, " " + kind + " ")) continue;
      bool readAgain = kind + name == "chip1 error";
      days.push_back({.name = operation + name,
          .pinpad = Spoilt(c.pinpad, operation, how),
          .heard = readAgain ? Day::kEither : Day::kFailure});
    }
  }
  // A road that never asks for the card's last word would not hear that it is no.
  auto has = [&](const char* operation) { return std::ranges::count(good.operations, operation) > 0; };
  if (has("chip1:1") && !has("chip2:1") && std::ranges::any_of(good.messages, &Message::held))
    days.push_back({.name = "chip2:1 refuses", .pinpad = Spoilt(c.pinpad, "chip2:1", "st=7")});
  if (good.Success() && has("cartao:1") && c.before.empty())
    days.push_back({.name = "forgotten card", .pinpad = "pinpad esquecido=3 ; " + c.pinpad, .heard = Day::kUnchanged});
}

static void AddOperator(const Visit& good, std::vector<Day>& days) {
  for (auto& [act, name] : good.stops) {
    days.push_back({.name = name + " given up", .leavesAt = act});
    if (act > 0)
      days.push_back({.name = name + " left once", .leavesAt = act, .comesBack = true, .heard = Day::kEither});
  }
}

static void AddPos(const Case& c, const Visit& good, std::vector<Day>& days) {
  auto decisions = LinesOf(c.decisions);
  for (std::size_t i = 1; i < good.answers.size(); ++i) {
    decisions.resize(std::max(decisions.size(), i), "340-000=1");
    auto name = "intermediate:" + std::to_string(i),
         before = Joined({decisions.begin(), decisions.begin() + long(i) - 1});
    days.push_back({.name = name + " declined", .decisions = before + "340-000=0"});
    days.push_back({.name = name + " unanswered", .decisions = before + "silent"});
  }
  if (good.word.empty()) return;
  days.push_back({.name = "NCN", .word = "NCN", .heard = Day::kSuccess});
  for (std::string word : {"CNF", "NCN"})
    days.push_back({.name = "killed before " + word, .word = word, .killedAt = kBeforeTheWord, .heard = Day::kSuccess});
}

// The last item of the request's lists stands one line further down.
static std::string WithGap(const std::string& request) {
  auto line = [](int item) { return "-" + PreencherZerosEsquerda(std::to_string(item), 3) + "="; };
  int last = 0;
  while (Contains(request, line(last + 1))) ++last;
  return last > 0 ? Replaced(request, line(last), line(last + 1)) : request;
}
// Behind the last item of the request's lists stands another, with a code of its own.
static std::string WithOneMore(const std::string& request) {
  auto line = [](int item) { return "-" + PreencherZerosEsquerda(std::to_string(item), 3) + "="; };
  int last = 0;
  while (Contains(request, line(last + 1))) ++last;
  std::string more;
  for (auto& word : Split(last > 0 ? request : "", " ")) {
    if (!BeginsWithLineName(word) || !Contains(word, line(last))) continue;
    auto code = word.back() == '9' ? '8' : char(word.back() + 1);
    bool key = Contains("541 515 367", word.substr(0, 3)) && std::isdigit(std::uint8_t(word.back()));
    more += " " + Replaced(key ? word.substr(0, word.size() - 1) + code : word, line(last), line(last + 1));
  }
  return Trim(request) + more;
}
// What only an answer can know. A POS that keeps one table of lines sends them along with its next request.
static std::string WithLastResults(std::string request) {
  request = Trim(request);
  auto results = hostlink::PosLines()->results;
  if (!request.starts_with("CBN")) results.insert(DORSEL_VALOR_RECARGA);  // there it is a tax without its interest
  for (auto id : results)
    if (auto line = " " + hostlink::LineOfField(id, 0) + "="; !Contains(request, line)) request += line + "5,00";
  return request;
}
// A stripe in the place of a chip, or the other way round
static std::string WithOtherCard(const std::string& script) {
  constexpr auto kStripe = " tipo=00";
  auto lines = PinpadScript(script);
  for (auto& line : lines)
    if (line.starts_with("cartao")) line = Contains(line, kStripe) ? Replaced(line, kStripe, "") : line + kStripe;
  return Joined(lines);
}

static void AddTwins(const Case& c, const Visit& good, std::vector<Day>& days) {
  if (auto request = WithGap(c.request); request != c.request)
    days.push_back({.name = "gap in the lists", .request = request, .heard = Day::kSame});
  if (auto request = WithOneMore(c.request); request != Trim(c.request))
    days.push_back({.name = "one more in the lists", .request = request, .heard = Day::kServed});
  if (!Contains(" CNF NCN CNFID NCNID ATV ", " " + c.request.substr(0, c.request.find(' ')) + " "))
    days.push_back({.name = "last results", .request = WithLastResults(c.request), .heard = Day::kSame});
  if (Contains(good.pinpad, "inicia valor=") && !Contains(c.request, "597-000="))
    days.push_back(
        {.name = "with a down payment", .request = Trim(c.request) + " 597-000=5,00", .heard = Day::kAgreed});
  bool read = std::ranges::any_of(good.operations, [](auto& operation) { return Contains(operation, "cartao:"); });
  if (!read || Contains(c.pinpad, "chip")) return;                 // one that is about the chip's word
  Day wantsPin{.name = "PIN wanted", .host = "21 field 10148 1"};  // a chip may ask for it by itself
  days.push_back({.name = "other card",
      .host = wantsPin.host,
      .pinpad = WithOtherCard(c.pinpad),
      .heard = Day::kSame,
      .twin = {wantsPin}});
}

std::vector<Day> BadDaysOf(const Case& c, const Visit& good) {
  std::vector<Day> days;
  AddHost(good, days);
  AddParts(c, good, days);
  AddContradictions(c, good, days);
  if (good.Success() && !HoldsAny(good) && !Contains(c.request, "003-000="))
    days.push_back({.name = "with an amount", .request = Trim(c.request) + " 003-000=90,00", .heard = Day::kEither});
  AddPinpad(c, good, days);
  AddOperator(good, days);
  AddPos(c, good, days);
  AddTwins(c, good, days);
  for (auto& day : days) {
    day.screens = good.screens;
    for (auto& twin : day.twin) twin.screens = good.screens;
  }
  return days;
}

}  // namespace counter
