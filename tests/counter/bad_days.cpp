// All that can go wrong with a case, one thing a day. The good day tells what there is.
#include <algorithm>

#include "tests/counter/day.h"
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
      if (!Holds(operations, " " + kind + " ")) continue;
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

std::vector<Day> BadDaysOf(const Case& c, const Visit& good) {
  std::vector<Day> days;
  AddHost(good, days);
  AddPinpad(c, good, days);
  AddOperator(good, days);
  AddPos(c, good, days);
  for (auto& day : days) day.screens = good.screens;
  return days;
}

}  // namespace counter
