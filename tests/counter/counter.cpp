// A case from its good day to its last bad one. COUNTER_DAY names the days to tell in full, with their folders kept;
// the other bad days are left out then. COUNTER_TROUBLE="host 17 ; request 4" has these days lived
// in their place.
#include "tests/counter/counter.h"

#include <algorithm>
#include <iostream>

#include "platform/base/base.h"
#include "tests/counter/diary.h"
#include "tests/counter/pictures.h"
#include "tests/counter/program.h"
#include "tests/counter/rules.h"
#include "tests/counter/shop.h"

namespace counter {

std::vector<const Case*> Customers(const Case& c) {
  std::vector<const Case*> customers;
  for (auto& earlier : c.before) std::ranges::copy(Customers(earlier), std::back_inserter(customers));
  customers.push_back(&c);
  return customers;
}

static const char* ChosenDays() { return std::getenv("COUNTER_DAY"); }
static std::string Story(const Report& report) {
  return report.visits.empty() ? "" : Joined(Told(report.visits.back(), ""), "    ");
}

Report Live(const Case& c, const Day& day) {
  Shop shop(c);
  if (RunProgram(c, day)) RunProgramAgain(c, day, ReadDiary().visits.back());
  auto report = ReadDiary();
  Judge(c, day, report);
  if (day.IsGood() && report.faults.empty() && c.then) c.then(report.visits.back());
  shop.keep = ChosenDays() && Matches(ChosenDays(), day.name);
  if (shop.keep && !report.visits.empty()) {
    auto& visit = report.visits.back();
    Put("Counter/audit.txt", ToUtf8(visit.audit));
    Lines screens;
    std::ranges::unique_copy(visit.screens, std::back_inserter(screens));
    std::cout << ToUtf8("day \"" + day.name + "\"\n" + Story(report) + Joined(screens, "    screen "))
              << "    audit.txt and pinpad.log are in " << ProgramFolder() << kOwnFolder << "\n";
  }
  return report;
}

static Lines HeldMessages(const Visit& visit) {
  Lines held;
  for (auto& message : visit.messages)
    if (message.held) held.push_back(message.text);
  return held;
}
static void Compare(const Case& c, const Day& day, const Visit& good, const Visit& visit, Lines& faults) {
  if (day.trouble) return CompareAmounts(c, good, visit, faults);
  if (day.part) ComparePart(visit, faults);
  if (day.heard == Day::kServed) return CompareServed(good, visit, faults);
  if (day.heard == Day::kAgreed) return CompareAgreed(good, visit, faults);
  if (day.heard == Day::kUnchanged && !visit.Success()) return faults.push_back("the POS hears a failure");
  if (day.heard >= Day::kSame) return CompareTwins(good, visit, !day.twin.empty(), faults);
  if (day.heard == Day::kFailure && visit.Success()) faults.push_back("the POS hears success (see .survives)");
  if (day.heard == Day::kSuccess && !visit.Success()) faults.push_back("the POS hears a failure");
  if (day.heard == Day::kEither && !day.part && visit.Success() && HeldMessages(visit) != HeldMessages(good))
    faults.push_back("the second try is not the good day's:\n" + Joined(HeldMessages(good), "    "));
}
static std::string BadDay(const Case& c, const Day& day, const Visit& good) {
  auto report = Live(c, day);
  auto twin = report.faults.empty() && !day.twin.empty() ? Live(c, day.twin[0]) : Report{{good}, {}, {}};
  if (report.faults.empty()) report.faults = twin.faults;
  if (report.faults.empty()) Compare(c, day, twin.visits.back(), report.visits.back(), report.faults);
  if (report.faults.empty()) return "";
  return "bad day \"" + day.name + "\": " + Joined(report.faults) + "  what happened:\n" + Story(report);
}

static bool IsAmong(const Day& day, const Lines& patterns) {
  return std::ranges::any_of(patterns, [&](auto& pattern) { return Matches(pattern, day.name); });
}
static std::string AllBadDays(const Case& c, const Visit& good) {
  std::string faults;
  auto days = BadDaysOf(c, good);
  for (auto* named : {&c.survives, &c.spared})
    for (auto& name : *named)
      if (std::ranges::none_of(days, [&](auto& day) { return IsAmong(day, {name}); }))
        faults += "this case has no bad day \"" + name + "\"\n";
  for (auto& day : days) {
    if (IsAmong(day, c.survives) && day.killedAt.empty()) day.heard = Day::kSuccess;
    if (ChosenDays() ? IsAmong(day, {ChosenDays()}) : !IsAmong(day, c.spared)) faults += BadDay(c, day, good);
  }
  if (faults.empty()) return "";
  faults += "COUNTER_DAY=\"NAME\" runs one day alone and keeps its files. There are:";
  for (auto& day : days) faults += (&day == &days[0] ? " " : ", ") + day.name;
  return faults + "\n";
}

static Lines NamesOfTroubledDays() {
  if (ChosenDays() && Trouble::IsOn(ChosenDays())) return {ChosenDays()};
  auto* wanted = std::getenv("COUNTER_TROUBLE");
  return LinesOf(wanted ? wanted : "");
}
static std::string TroubledDays(const Case& c, const Visit& good, const Lines& names) {
  std::string faults;
  for (auto& name : names) {
    std::cout << "lives " << name << std::endl;
    faults += BadDay(c, TroubledDay(name, good), good);
  }
  return faults;
}

static void CountCase() {
  static const testing::TestInfo* last = nullptr;
  auto* test = testing::UnitTest::GetInstance()->current_test_info();
  Pictures::cases = std::exchange(last, test) == test ? Pictures::cases + 1 : 1;
}

std::string Faults(const Case& c, bool badDays) {
  CountCase();
  auto good = Live(c, {});
  if (good.faults.empty()) {
    auto& visit = good.visits.back();
    auto troubled = NamesOfTroubledDays();
    if (std::getenv("COUNTER_PICTURES")) return "";
    return ToUtf8(!troubled.empty() ? TroubledDays(c, visit, troubled) : badDays ? AllBadDays(c, visit) : "");
  }
  auto faults = "good day of \"" + FromUtf8(c.request) + "\": " + Joined(good.faults);
  return ToUtf8(Contains(faults, ".expected") ? faults : faults + "  what happened:\n" + Story(good));
}

static void Expect(const std::string& faults, std::source_location at) {
  if (!faults.empty()) ADD_FAILURE_AT(at.file_name(), int(at.line())) << faults;
}
void GoodDay(const Case& c, std::source_location at) { Expect(Faults(c, false), at); }
void BadDays(const Case& c, std::source_location at) { Expect(Faults(c, !std::getenv("COUNTER_GOOD_DAYS_ONLY")), at); }

}  // namespace counter
