// For tests: the real pinpad library with the simulated pinpad that a script plays, a program folder of its own, and
// the scripted operator.
#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <memory>
#include <vector>

#include "pinpad/package/card_form.h"
#include "pinpad/package/pinpad.h"

namespace pinpad {

struct Outside {              // what is played by the tests
  bool opensTerminal = true;  // the host, when it is asked to
  int openings = 0;
  bool answered = false;  // the POS
  std::string audit;  // all lines
};
extern Outside outside;

class PackageTest : public testing::Test {
 protected:
  PackageTest() {
    char name[] = "/tmp/pinpad-package-XXXXXX";
    folder = mkdtemp(name);
    UseFolder(folder);
    for (auto file : {"Quelvo.so", "Pernavo.so", "Gusdrel.so", "Jostrel.so", "Mensagens.tsv"})
      std::filesystem::create_symlink(std::string(PROGRAM_FOLDER) + "/" + file, folder + "/" + file);
    Put("Cliente.ini", "[CLIENTTRIVO]\nTipoPIN=Pinpad\nEmpresa=00000001\n");
    setenv("PERNAVO_LOG", (folder + "/pinpad.log").c_str(), 1);
    unsetenv("PERNAVO_SCRIPT");
    UseClock([] { return std::chrono::local_seconds(std::chrono::local_days{std::chrono::year{2031} / 5 / 15}); });
    for (unsigned id = 100; id < 20400; ++id) KalvorLimpaCampo(std::uint16_t(id));
    state = {};
    cardHooks = {};
    outside = {};
  }
  ~PackageTest() override {
    DestroiHandlePinpad();
    UseFolder("");
    std::filesystem::remove_all(folder);
  }
  void TearDown() override { EXPECT_TRUE(op.Done()) << "steps of the operator are left"; }

  void Put(const std::string& name, const std::string& text) { std::ofstream(folder + "/" + name) << text; }
  std::string File(const std::string& name) {
    std::ifstream in(folder + "/" + name);
    return {std::istreambuf_iterator<char>(in), {}};
  }
  bool Logged(const std::string& what) { return File("pinpad.log").find(what) != std::string::npos; }

  void Script(const std::string& text) {
    Put("script", text);
    setenv("PERNAVO_SCRIPT", (folder + "/script").c_str(), 1);
  }
  void Open(const std::string& script = "") {
    if (!script.empty()) Script(script);
    ASSERT_EQ(MsgPadrao(), 0);
  }

  // While a step runs, the program does not wait for the operator: what he does then needs a time.
  void After(int ms, std::function<void()> act) {
    later.push_back(std::make_unique<ui::Timer>(clock, ms, [act](ui::Timer& timer) {
      timer.Enabled = false;
      act();
    }));
    later.back()->Enabled = true;
  }
  static void Cancel() { Cartao().btCancelar.Click(); }

  std::string folder;
  ui::Operator op;
  ui::Form clock;
  std::vector<std::unique_ptr<ui::Timer>> later;
};

}  // namespace pinpad
