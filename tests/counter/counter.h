// The counter: the whole program but Qt, under virtual time, with module files, a simulated pinpad, a test host, a POS
// and an operator. docs/modules.md shows a case, and tells the language of its texts.
//
// Each day has a process, a folder and a host of its own. It is always 15/06/2024 10:30:00, the host numbers its
// documents from 000001, and the supervisor ANA has no password. In a text of several lines " ; " parts them too.
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <source_location>
#include <string>
#include <utility>
#include <vector>

namespace counter {

struct Seen {                       // what the good day has left behind. Texts are Windows-1252
  std::string answer;               // the whole file
  std::vector<std::string> bodies;  // of the messages, byte for byte
  std::string audit, pinpad;        // the second is the simulated pinpad's log, with what its display showed

  std::string Line(const std::string& name) const;   // of the answer: "003-000"
  static std::string File(const std::string& name);  // of the program folder, where an IniFile reads too
};

struct Case {
  // ---- the shop
  std::string settings = {};  // "Cheque.ini [0001] Tipo=2"; file and section hold for the lines that follow
  std::vector<std::pair<std::string, std::string>> files = {};  // other ones: name and content
  std::vector<std::string> without = {};                        // files that this shop lacks: "Tarmel.so"
  std::function<void()> prepare = {};  // in the program's process and folder, before it starts: setenv() for a device
  std::string opening = {};            // the host's script while the program starts
  std::vector<Case> before = {};       // earlier customers of the same run, with their settings. They have no bad days

  // ---- what happens
  // "CRT 003-000=10,00 018-000=1"; "{012-000}" stands for that line of the answer before. Without a request the case is
  // the start of the program.
  std::string request = {};
  std::string host = {}, pinpad = {};  // their scripts: hostlink/test_host/script.cpp, pinpad/simulator/README.md
  std::string steps = {};              // the operator's: tests/counter/clerk.h
  // What the POS says to each intermediate answer, a line each: "340-000=0", or "silent". After the last it goes on.
  std::string decisions = {};
  std::string word = "CNF";  // on an answer with a reference. Empty: left to a later request

  // ---- what must come of it
  // The messages, the answer with those of its lines that are named here, the POS's word, confirmations and undos.
  // "..." stands for any characters of a line. Leave it out at first: the failure prints it.
  std::string expected = {};
  int held = 1;             // transactions that stand at the host when the POS has confirmed a success; 0: a query
  int confirmedAtOnce = 0;  // those of them that do not wait for the POS
  std::vector<std::string> survives = {};  // bad days on which the POS must hear success: "240:1 refused", "240:1 ..."
  std::vector<std::string> spared = {};    // bad days that make no sense for this case. Say why
  std::vector<std::string> secrets = {};   // beside the pinpad's cards and PIN blocks: a typed card, a password
  std::vector<std::string> belongs = {};   // where one of them may stand: "<card> in answer", "12345678 in answer"
  std::string error = {};                  // what the error log must hold; otherwise it stays empty
  std::function<void(const Seen&)> then = {};  // further checks of the good day
};

// The case as it is written, be it a sale or a refusal. Beside the expected text these rules hold: one answer; the host
// has confirmed what the POS has, and nothing is open; the program takes the next request; all steps were taken; the
// error log is empty; no secret stands in the answer, the audit or any other file.
void GoodDay(const Case&, std::source_location = std::source_location::current());

// The good day, and then the case again with one thing going wrong at a time, a killed program among them. The same
// rules hold, and the POS must hear a failure.
void BadDays(const Case&, std::source_location = std::source_location::current());

}  // namespace counter
