// One day at the counter: what goes wrong on it, and what came of it. Every run of every case passes through Live().
#pragma once

#include <optional>

#include "tests/counter/counter.h"
#include "tests/counter/texts.h"
#include "tests/counter/trouble.h"

namespace counter {

struct Day {  // as it stands here, the good one
  std::string name = "good";
  std::string host = {};                                                            // more lines for its script
  std::optional<std::string> request = {}, pinpad = {}, decisions = {}, word = {};  // in the place of the case's
  std::string killedAt = {};  // a message, "56:1", or kBeforeTheWord
  Lines screens = {};         // on which each act of the operator was done on the good day
  int leavesAt = -1;          // the act in whose place he gives his screen up
  bool comesBack = false;
  bool onlyLooks = false;  // he does his steps as written, and then leaves whatever comes
  bool declines = false;   // what he was not asked on the good day
  bool part = false;       // the host approves no more: a success must tell just that
  // kEither: there may be a second try. kServed: a success names no item of the POS's lists that no message has named.
  // kAgreed: the customer agrees to the same amounts, unless the host is told something else.
  // kSame: all must be as on the good day, or as on the twin, if anything is held. kUnchanged: all must be as on the
  // good day
  enum Heard { kFailure, kSuccess, kEither, kServed, kAgreed, kSame, kUnchanged } heard = kFailure;
  std::vector<Day> twin = {};
  std::optional<Trouble> trouble = {};  // the POS may hear anything then, if only the books agree

  bool IsGood() const { return name == "good"; }
  bool HasSteps() const { return IsGood() || onlyLooks; }  // which must fit
};
inline constexpr auto kBeforeTheWord = "word";
inline constexpr auto kPart = "5";  // centavos that the host approves: less than any case asks for

struct Message {
  std::string name;  // code and turn, "56:1"
  std::string text;  // its line in the expected text
  bool held = false, afterAnswer = false;
  std::string state = {};  // in the host's ledger at the end of the day
};
struct Stop {  // a screen that the operator can give up
  int act;
  std::string name;
};
struct Visit : Seen {             // one request, to the POS's word
  Lines story;                    // as the expected text tells it, with every line of each answer
  std::vector<Message> messages;  // without confirmations and undos
  Lines operations;               // of the pinpad: "chip1:1", "segundo senha:1"
  Lines screens;                  // of each act
  std::vector<Stop> stops;
  Lines answers;     // the intermediate ones too
  std::string word;  // that the POS has said

  bool Success() const;
};
struct Secret {
  std::string name, value;  // "<card>"
};
struct Report {
  std::vector<Visit> visits;  // the earlier customers, then the case
  std::vector<Secret> secrets;
  Lines faults;  // Windows-1252, as all here
};

std::vector<const Case*> Customers(const Case&);  // the earlier ones, then itself

// Runs the day and judges it by the rules.
Report Live(const Case&, const Day&);

std::vector<Day> BadDaysOf(const Case&, const Visit& good);
Day TroubledDay(const std::string& name, const Visit& good);  // "host 17"

// What GoodDay() and BadDays() fail with, in UTF-8; empty when all is well
std::string Faults(const Case&, bool badDays);

}  // namespace counter
