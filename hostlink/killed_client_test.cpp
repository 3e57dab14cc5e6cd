// The whole program, ended right after each of its steps on the disk. Then it starts again, the POS goes on as a POS
// does, and the host's ledger says of every sale what the POS was told.
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <functional>
#include <sstream>
#include <thread>

#include "hostlink/test_host/shop.h"

using namespace hostlink;
namespace fs = std::filesystem;

struct Way {
  std::string name;
  bool power, asksAnew;  // by a power cut; the POS loses its patience before it has read the first answer
  int share;             // of the steps: each a test of its own, so that they run side by side
};
void PrintTo(const Way& way, std::ostream* out) { *out << way.name; }
constexpr int kShares = 4;
#ifdef __SANITIZE_ADDRESS__
constexpr int kStride = 4 * kShares;  // every fourth step of a share: a start takes long there
#else
constexpr int kStride = kShares;
#endif
static std::vector<Way> Ways() {
  std::vector<Way> ways;
  for (bool power : {false, true})
    for (bool asksAnew : {false, true})
      for (int share = 0; share < kShares; ++share)
        ways.push_back(
            {std::string(power ? "PowerCut" : "Killed") + (asksAnew ? "AskedAnew" : "") + "_" + std::to_string(share),
                power, asksAnew, share});
  return ways;
}

struct KilledClient : Shop, testing::WithParamInterface<Way> {
  void SetUp() override {}
  ~KilledClient() override {
    if (IsAlive()) kill(client, SIGKILL), waitpid(client, nullptr, 0);
    fs::remove_all(Kept());
  }
  fs::path Kept() const { return folder.substr(0, folder.size() - 1) + ".kept"; }

  void Launch(int lastStep) {
    auto opened = Openings();
    client = Spawn({"/usr/bin/env", "-i", "LAST_STEP=" + std::to_string(lastStep), "BOOT=" + std::to_string(boot),
        "SHOP=" + folder.substr(0, folder.size() - 1), MORTAL_CLIENT, folder});
    WaitFor([&] { return Openings() > opened; });  // before that it deletes stale requests
  }
  std::size_t Openings() const {
    return std::size_t(std::ranges::count(host.Received(), 1, [](auto& message) { return message.header.code; }));
  }
  void CutPower() {
    ++boot;
    auto restore = [&](const fs::path& place, const fs::path& from) {
      for (auto& file : fs::directory_iterator(place))
        if (file.is_regular_file() && !file.is_symlink() && file.path().extension() != ".ini") fs::remove(file);
      for (auto& file : fs::directory_iterator(from)) fs::copy(file, place, fs::copy_options::skip_existing);
    };
    restore(folder, Kept() / fs::path(folder).parent_path().filename());
    restore(folder + "Resp", Kept() / "Resp");
    fs::remove_all(folder + "Req");
    fs::create_directory(folder + "Req");
    fs::remove_all(Kept());
  }
  bool IsAlive() {
    if (client > 0 && waitpid(client, &status, WNOHANG) == client) client = 0;
    return client > 0;
  }
  void WaitFor(const std::function<bool()>& what) {
    for (int i = 0; !what() && IsAlive(); ++i) {
      ASSERT_LT(i, 60000);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }

  // ---- the POS. It may look for a file when the client has ended, too.
  std::string TakeWhenThere(const std::string& file) {
    WaitFor([&] { return Exists(file); });
    return Take(file);
  }
  void Sell() {
    Ask("CRT", "003-000 = 12,34\n");
    TakeWhenThere("Resp/Dorsel.STS");
  }
  void ReadAnswer() {
    auto answer = TakeWhenThere("Resp/Dorsel.001");
    if (LineOf(answer, "009-000") != "00") return;
    document = LineOf(answer, "012-000");
    reference = LineOf(answer, "027-000");
    EXPECT_NE(reference, "") << answer;
  }
  bool Say(const std::string& word) {
    Ask(word, "027-000 = " + reference + "\n");
    return TakeWhenThere("Resp/Dorsel.STS") != "";
  }
  void End() {
    Ask("FIM");
    WaitFor([] { return false; });
  }

  std::string Standing() const {  // documents and their states, but for those that are undone
    std::istringstream lines(host.Ledger());
    std::string standing;
    for (std::string line; std::getline(lines, line);)
      if (!line.ends_with(";undone")) standing += line.substr(0, 6) + line.substr(line.rfind(';')) + "\n";
    return standing;
  }

  pid_t client = 0;
  int status = 0, boot = 1;
  std::string document, reference;  // of the approved answer that the POS has read
};

TEST_P(KilledClient, LedgerSaysWhatThePosWasTold) {
  auto& [name, power, asksAnew, share] = GetParam();
  std::string confirmed;
  bool killed = true;
  for (int turn = 0; killed; ++turn) {
    int last = turn * kStride + share + 1;
    SCOPED_TRACE("ended after step " + std::to_string(last));
    std::string word = turn % 2 ? "CNF" : "NCN";
    document = reference = "";

    Launch(last);
    Sell();
    if (asksAnew) {
      WaitFor([&] { return Exists("Resp/Dorsel.001"); });
      if (IsAlive()) Sell();
    }
    ReadAnswer();
    bool acknowledged = reference != "" && Say(word);
    if (IsAlive()) End();
    killed = WIFSIGNALED(status);
    if (killed && power) CutPower();

    Launch(0);
    if (reference == "" && Exists("Resp/Dorsel.001")) ReadAnswer();
    ASSERT_TRUE(reference == "" || acknowledged || Say(word));
    End();
    ASSERT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << status;
    if (reference != "" && word == "CNF") confirmed += document + ";confirmed\n";
    ASSERT_EQ(Standing(), confirmed);
  }
  EXPECT_NE(confirmed, "");
}
INSTANTIATE_TEST_SUITE_P(Hostlink, KilledClient, testing::ValuesIn(Ways()), [](auto& info) { return info.param.name; });
