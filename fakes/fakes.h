// Stand-ins for the libraries below the forms, so that a module can be tried without host, pinpad and POS: fields in
// memory, a host and a pinpad that answer as the test says. Everything is approved unless it says otherwise.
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
  std::map<unsigned, std::vector<std::string>> fields;
  std::map<std::string, std::string> settings;  // of all INI files: "section/key"

  // Each fills the fields as one reply of the host would. With none left the host approves.
  std::deque<std::function<void()>> replies;
  // What a step gives in place of 0 or true, by its name: results["LerSenha"] = -1
  std::map<std::string, int> results;
  std::function<void()> otherModule;  // runs when another module is called

  // What was asked of pinpad, host and POS, in order: "LerSenha", "host 56", "undo", "answer 0 APROVADA"
  std::vector<std::string> steps;
  std::vector<std::string> messages;  // what the host got: "56:0125|1000|", with "|" for a zero byte
  bool answered = false;
  bool part = false;  // another module carries out a part of the request

  bool Did(const std::string& step) const;
};
extern World world;

int Step(const std::string& name);  // notes it and gives its result

// A test of forms starts in a fresh world and must play its script to the end. Today is the 15th of June 2024.
class FormTest : public testing::Test {
 protected:
  FormTest() {
    world = {};
    UseClock([] { return std::chrono::local_seconds(std::chrono::local_days{std::chrono::year{2024} / 6 / 15}); });
  }
  void TearDown() override { EXPECT_TRUE(op.Done()) << "steps of the script are left"; }

  ui::Operator op;
};

}  // namespace fakes

using fakes::world;
