// The disk, the POS and a second start make trouble: one answer for each request, and the program lives.
#include <sys/mount.h>

#include "tests/client/probe_checkout.h"

struct Trouble : client::ProbeCheckout {
  bool Served() { return LineOf(Serve("INF"), "009-000") == "00"; }
};

TEST_F(Trouble, ARequestThatGrowsSlowly) {
  StartAndOpen();
  std::this_thread::sleep_for(std::chrono::seconds(2));  // requests are taken from then on
  for (auto* part : {"000-000 = IN", "F\n001-000 = 1\n004-000 = 47", "11\n999-9", "99 = 0\n"}) {
    EXPECT_FALSE(Exists("Resp/Dorsel.001"));
    std::ofstream(folder + "Req/Dorsel.001", std::ios::app) << part;
    std::this_thread::sleep_for(std::chrono::milliseconds(350));
  }
  EXPECT_EQ(LineOf(WaitFor("Resp/Dorsel.001"), "004-000"), "4711");
  EXPECT_TRUE(Served());
}

TEST_F(Trouble, OneRequestAfterTheOther) {
  StartAndOpen();
  for (int i = 0; i < 20; ++i) {
    auto number = std::to_string(i);
    auto answer = Serve("INF", "004-000 = " + number + "\n");
    EXPECT_EQ(LineOf(answer, "004-000"), number);
    EXPECT_EQ(LineOf(answer, "009-000"), "00");
    EXPECT_FALSE(Exists("Resp/Dorsel.001"));
  }
}

TEST_F(Trouble, FoldersThatAreGone) {
  StartAndOpen("responde -5 - Erro no arquivo");
  Served();
  std::filesystem::remove_all(folder + "Resp");
  Ask("INF");
  Waits([&] { return !Exists("Req/Dorsel.001"); });
  std::filesystem::remove_all(folder + "Req");
  std::this_thread::sleep_for(std::chrono::milliseconds(400));  // a tick without them
  std::filesystem::create_directory(folder + "Resp");
  std::filesystem::create_directory(folder + "Req");
  EXPECT_TRUE(Served());
}

// The status still fits, the answer does not. When the operator has made room the POS gets it.
TEST_F(Trouble, AFullDisk) {
  auto answers = folder + "Resp";
  if (mount("tmpfs", answers.c_str(), "tmpfs", 0, "size=16k") != 0) GTEST_SKIP() << "only root can try this";
  Put("Resp/filler", std::string(8192, 'x'));
  StartAndOpen("ve Falha ao gravar\nespera room\nresponde -5 - Falha ao gravar arquivo de retorno");
  Ask("INF", "106-000 = " + std::string(5000, '1') + "\n");
  EXPECT_TRUE(Waits([&] { return Exists("Resp/Dorsel.STS"); }));
  std::this_thread::sleep_for(std::chrono::milliseconds(300));
  std::filesystem::remove(folder + "Resp/filler");
  Put("room", "");
  EXPECT_EQ(LineOf(WaitFor("Resp/Dorsel.001"), "106-000").size(), 5000u);
  EXPECT_TRUE(Served());
  umount2(answers.c_str(), MNT_DETACH);
}

TEST_F(Trouble, TwoStartsAtOnce) {
  Start("responde ClienteTrivo ja esta em execucao", "Um");
  auto one = process;
  Start("responde ClienteTrivo ja esta em execucao", "Outro");
  auto other = process;
  int status = 0;
  pid_t ended = 0;
  Waits([&] { return (ended = waitpid(-1, &status, WNOHANG)) > 0; });
  EXPECT_EQ(status, 0);
  process = ended == one ? other : one;
  Waits([&] { return !host.Received().empty(); });
  EXPECT_TRUE(Served());
  EXPECT_EQ(host.Received().size(), 1u);
}
