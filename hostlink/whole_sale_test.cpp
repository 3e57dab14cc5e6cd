// The library in a program of its own, with a POS and a host on the other sides: from files alone.
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "hostlink/test_host/shop.h"

using namespace hostlink;

// The client runs as a child process on the test's folder, so the test can judge it only by files,
// its exit status and what the host received.
struct WholeSale : Shop {
  void SetUp() override { client = Spawn({PROGRAM_FOLDER "/small-client", folder}); }
  std::string WaitFor(const std::string& file) {
    // Gives up after 1000 pauses of 10 ms, about ten seconds, so a client that writes nothing
    // cannot hang the test here.
    for (int i = 0; i < 1000 && !Exists(file); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return Take(file);
  }
  pid_t client = 0;
};

TEST_F(WholeSale, FromTheRequestToTheConfirmation) {
  while (host.Received().empty()) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  // The request waits until the host has a first message, the code 1 that heads the list of codes
  // below.
  Ask("CRT", "003-000 = 12,34\n");
  EXPECT_EQ(WaitFor("Resp/Dorsel.STS"), "000-000 = CRT\n001-000 = 1\n999-999 = 0\n");
  auto answer = WaitFor("Resp/Dorsel.001");
  EXPECT_EQ(LineOf(answer, "009-000"), "00") << answer;
  EXPECT_EQ(LineOf(answer, "012-000"), "000001");
  Ask("CNF", "027-000 = " + LineOf(answer, "027-000") + "\n");
  EXPECT_EQ(WaitFor("Resp/Dorsel.STS"), "000-000 = CNF\n001-000 = 1\n999-999 = 0\n");
  Ask("FIM");
  int status = -1;
  // The ledger and messages are read only after the process has ended; a raw status of 0 means a
  // normal exit with code 0.
  waitpid(client, &status, 0);
  EXPECT_EQ(status, 0);

  std::vector<int> codes;
  for (auto& message : host.Received()) codes.push_back(message.header.code);
  EXPECT_EQ(codes, (std::vector<int>{1, 56, 130}));
  EXPECT_EQ(ValuesOf(host.Received()[1].body)[1], "1234");
  EXPECT_NE(host.Ledger().find("000001;56;"), std::string::npos);
  EXPECT_NE(host.Ledger().find(";confirmed"), std::string::npos) << host.Ledger();
}
