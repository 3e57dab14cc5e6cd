// The program's process writes down what happens, and the test reads it afterwards: so it outlives a kill and a crash.
#pragma once

#include "tests/counter/day.h"

namespace counter {

// The counter's own files in the program folder
inline constexpr auto kOwnFolder = "Counter", kDiary = "Counter/diary", kLedger = "Counter/ledger",
                      kPinpadScript = "Counter/pinpad.txt", kPinpadLog = "Counter/pinpad.log",
                      kPinpadSecrets = "Counter/secrets";
inline constexpr auto kAnswerFile = "Resp/Dorsel.001";

enum class Event : char {
  kVisit = 'v',     // a request begins. The size of the pinpad's log
  kMessage = 'm',   // "code kind number body"
  kAct = 'a',       // of the operator; the screen
  kStop = 's',      // the next act is the first on a screen that can be given up; its name
  kAnswered = 'd',  // an answer lies there, and the POS has not yet taken it
  kInterim = 'i',   // an intermediate answer
  kAnswer = 'r',
  kSaid = 'p',  // by the POS, to an intermediate answer
  kWord = 'w',
  kKilled = 'k',
  kTrouble = 't',  // what has been damaged
  kFault = 'f',
};
void Note(Event, const std::string& text = "");  // from any thread
[[noreturn]] void EndDay(const std::string& fault);

Report ReadDiary();

}  // namespace counter
