// A checkout whose books are compared with the host's: what the POS takes for paid stands there, and nothing else.
#pragma once

#include <map>
#include <sstream>

#include "tests/process/checkout.h"

// What the POS was told and what it said
class Books {
 public:
  enum Word { kNone, kConfirmed, kUndone };  // acknowledged by a status file
  void Note(const std::string& document, Word word = kNone) { sales_[document] = word; }

  // A line for each sale on which the host's ledger says otherwise
  std::string Differences(const std::string& ledger) const {
    std::string differences;
    std::istringstream lines(ledger);
    auto open = sales_;
    for (std::string line; std::getline(lines, line);) {
      auto document = line.substr(0, 6), state = line.substr(line.rfind(';') + 1);
      auto sale = open.extract(document);
      Word word = sale ? sale.mapped() : kUndone;  // of a sale that the POS knows nothing of nothing may be left
      bool agrees = word == kNone ? state != "undone" : state == (word == kConfirmed ? "confirmed" : "undone");
      if (!agrees) differences += line + ", the POS has " + kWords[sale ? word : 3] + "\n";
    }
    for (auto& [document, word] : open) differences += document + " is not in the ledger\n";
    return differences;
  }

 private:
  static constexpr const char* kWords[] = {"an approved answer", "confirmed it", "undone it", "no approved answer"};
  std::map<std::string, Word> sales_;  // by document number
};

class Till : public client::Checkout {
 protected:
  Till() {
    Set("Cliente.ini", "TODOS", {{"PermiteDigitarCartaoCredito", "0"}});
    Set("Cliente.ini", "FUNCOES_OPCIONAIS", {{"CorvelInstalado", "NAO"}});
    Put("pinpad.txt", "");
    setenv("PERNAVO_SCRIPT", (folder + "pinpad.txt").c_str(), 1);
    setenv("PERNAVO_LOG", (folder + "pinpad.log").c_str(), 1);
  }
  void InstallModules() {  // all of them, each for its networks and commands
    std::filesystem::remove_all(folder + "Modulos");
    std::filesystem::create_directory_symlink(PROGRAM_FOLDER "/Modulos", folder + "Modulos");
    std::filesystem::copy_file(SOURCE_FOLDER "/config/shop/Modulo.ini", folder + "Modulo.ini");
  }
  void TearDown() override {
    EXPECT_TRUE(Waits([&] { return books.Differences(host.Ledger()).empty(); })) << books.Differences(host.Ledger());
  }

  // What leaves the operator no choice: one payment by credit card
  static constexpr auto kCredit = "003-000 = 10,00\n017-000 = 0\n018-000 = 1\n103-000 = 00001\n";
  std::string Sell(const std::string& lines = kCredit, const char* command = "CRT") {
    Take("Resp/Dorsel.STS");
    auto answer = Serve(command, lines);
    if (LineOf(answer, "009-000") == "00") books.Note(LineOf(answer, "012-000"));
    return answer;
  }
  // As a POS does: again and again until the client has heard it. False: it does not take this word
  bool Say(const std::string& word, const std::string& answer, int times = 10) {
    for (; times > 0; --times) {
      Take("Resp/Dorsel.STS");
      Ask(word, "027-000 = " + LineOf(answer, "027-000") + "\n");
      if (!Waits([&] { return LineOf(Get("Resp/Dorsel.STS"), "000-000") == word; }, 2)) continue;
      books.Note(LineOf(answer, "012-000"), word == "CNF" ? Books::kConfirmed : Books::kUndone);
      return true;
    }
    return false;
  }

  Books books;
};
