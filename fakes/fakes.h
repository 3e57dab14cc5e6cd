// Stand-ins for what lies outside, so that a module can be tried without host, pinpad and POS: they answer as the test
// says. Everything is approved unless it says otherwise. The fields, the settings and all rules are the real ones.
#pragma once

#include <gtest/gtest.h>

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "common/zarod.h"

namespace fakes {

struct World {
  World();  // a new one has no fields either: world = {}

  // Each fills the fields as one reply of the host would. With none left the host approves.
  std::deque<std::function<void()>> replies;
  std::deque<int> polls;                       // what waiting for the reply gives; with none left it is there
  std::deque<std::function<void()>> requests;  // what the POS sends in the middle of a transaction
  // What a step gives in place of 0 or true, by its name: results["LerSenha"] = -1
  std::map<std::string, int> results;
  std::function<void()> otherModule;  // runs when another module is called
  int moduleParameter = 0;            // with which that was

  // What was asked of pinpad, host and POS, in order: "LerSenha", "host 56", "undo", "answer 0 APROVADA"
  std::vector<std::string> steps;
  std::vector<std::string> messages;  // what the host got: "56:0125|1000|", with "|" for a zero byte
  std::vector<bool> journalled;       // for each of them: would it be undone when its reply is lost?
  std::vector<std::string> shown;     // texts for the customer on the pinpad
  std::vector<std::string> audit;     // lines of the audit trail
  std::string wordData;               // field 10216 when a module last confirmed or undid
  bool answered = false;              // the secret fields are wiped then
  bool part = false;                  // another module carries out a part of the request

  bool Did(const std::string& step) const;
};
extern World world;

int Step(const std::string& name);  // notes it and gives its result

// A test of forms starts in a fresh world and must play its script to the end. Today is the 15th of June 2024. The
// program folder is one of its own: settings are IniFile("Cliente.ini").Set(...).
class FormTest : public testing::Test {
 protected:
  FormTest();
  ~FormTest() override;
  void TearDown() override;

  std::string Errors();  // what the error log got since the last call; a test that leaves some fails

  std::string folder;
  ui::Operator op;
};

}  // namespace fakes

using fakes::world;
