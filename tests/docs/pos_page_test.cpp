// The POS programs of docs/pos.md against the whole client: they are started as the page tells, and killed.
#include <fcntl.h>

#include "tests/process/http_pos.h"
#include "tests/sales/till.h"

struct PosPage : Till, client::HttpPos, testing::WithParamInterface<const char*> {
  PosPage() {
    Set("Cliente.ini", "WebServer", {{"Porta", std::to_string(port)}});
    mkfifo((folder + "jammed").c_str(), 0600);
    jam = open((folder + "jammed").c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
    while (write(jam, "paper", 5) > 0) continue;
  }
  ~PosPage() override { close(jam); }

  void Open() {
    StartAndOpen();
    ASSERT_TRUE(Waits([&] { return IsThere(); }));
  }
  // "jammed" is a printer that takes nothing and does not say so
  pid_t Begin(const std::string& printer) {
    bool byFile = GetParam() == std::string("file");
    auto line = [&](const char* name, const char* value) {
      return std::string(" '") + name + (byFile ? " = " : "=") + value + "'";
    };
    return Spawn({"/bin/sh", "-c",
        "cd " + folder + " && exec python3 " SHOWN "/sell_by_" + GetParam() + ".py " +
            (byFile ? "" : std::to_string(port) + " ") + folder + line("003-000", "10,00") + line("017-000", "0") +
            line("018-000", "1") + line("103-000", "00001") + " >" + printer + " 2>errors"});
  }
  static int EndOf(pid_t pos) {
    int status = -1;
    waitpid(pos, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }
  int Sells(const std::string& printer = "paper") { return EndOf(Begin(printer)); }
  template <class Condition>
  void DiesWhen(Condition reached, const std::string& printer) {
    auto pos = Begin(printer);
    EXPECT_TRUE(Waits(reached)) << Get("errors");
    kill(pos, SIGKILL);
    EndOf(pos);
  }
  bool Owes(const char* word) { return Get("due.txt").find(word) != std::string::npos; }

  int jam;
};
INSTANTIATE_TEST_SUITE_P(, PosPage, testing::Values("file", "http"), [](auto& info) { return info.param; });

TEST_P(PosPage, SellsConfirmsAndUndoes) {
  Open();
  EXPECT_EQ(Sells(), 0) << Get("errors");
  books.Note("000001", Books::kConfirmed);
  EXPECT_NE(Get("paper").find("DOC 000001\n"), std::string::npos) << Get("paper");

  EXPECT_NE(Sells("/dev/full"), 0);
  books.Note("000002", Books::kUndone);

  host.Play("56:1 refuse 51 SALDO INSUFICIENTE");
  EXPECT_NE(Sells(), 0);
  EXPECT_EQ(Get("errors"), "Refused: SALDO INSUFICIENTE\n");
  EXPECT_FALSE(Exists("due.txt") || Exists("refused.txt"));
}

TEST_P(PosPage, MayBeKilledAndStartedAgain) {
  Open();
  DiesWhen([&] { return host.Ledger().ends_with(";open\n"); }, "jammed");
  books.Note("000001", Books::kUndone);
  DiesWhen([&] { return host.Ledger().find("\n000002") != std::string::npos && Owes("NCN"); }, "jammed");
  books.Note("000002", Books::kUndone);
  DiesWhen([&] { return Owes("CNF"); }, "paper");
  books.Note("000003", Books::kConfirmed);
  EXPECT_EQ(Sells(), 0) << Get("errors");
  books.Note("000004", Books::kConfirmed);
}

TEST_P(PosPage, HasNotReadWhatItCannotNote) {
  Open();
  std::filesystem::create_directory(folder + "due.txt.new");
  EXPECT_NE(Sells(), 0);
  books.Note("000001", Books::kUndone);
  std::filesystem::remove(folder + "due.txt.new");
  EXPECT_EQ(Sells(), 0) << Get("errors");
  books.Note("000002", Books::kConfirmed);
}

TEST_P(PosPage, HearsThatTheClientHasDied) {
  Open();
  host.Play("56:1 silent");
  auto pos = Begin("paper");
  EXPECT_TRUE(Waits([&] { return host.Ledger() != ""; }));
  Kill();
  Open();
  EXPECT_NE(EndOf(pos), 0);
  EXPECT_EQ(Get("errors"), "Nothing is sold\n");
  books.Note("000001", Books::kUndone);
  EXPECT_EQ(Sells(), 0) << Get("errors");
  books.Note("000002", Books::kConfirmed);
}
