// How soon the whole program serves a checkout, what it costs while nothing is to be done, and whether it keeps its
// size. Build it with the preset "fast".
//
//   client_bench [SALES]    1000 without it, which takes a quarter of an hour
#include <ctime>

#include "client/live/checkout.h"

using Clock = std::chrono::steady_clock;

struct Bench : client::Checkout {
  void TestBody() override {}

  double Seconds() const {  // of processor time so far
    std::ifstream file("/proc/" + std::to_string(process) + "/stat");
    std::string text;
    std::getline(file, text, ')');
    for (int i = 0; i < 11; ++i) file >> text;
    double user = 0, system = 0;
    file >> user >> system;
    return (user + system) / double(sysconf(_SC_CLK_TCK));
  }
  long Kilobytes() const {
    std::ifstream file("/proc/" + std::to_string(process) + "/statm");
    long total = 0, resident = 0;
    file >> total >> resident;
    return resident * sysconf(_SC_PAGESIZE) / 1024;
  }
  static double Since(Clock::time_point begin) { return std::chrono::duration<double>(Clock::now() - begin).count(); }

  void Measure(int sales) {
    Set("Cliente.ini", "TODOS", {{"PermiteDigitarCartaoCredito", "0"}});
    StartAndOpen();
    auto opened = Clock::now();
    double first = 0;
    auto sell = [&] {  // by credit card in one payment, so that there is nothing to choose
      auto answer = Serve("CRT", "003-000 = 10,00\n017-000 = 0\n018-000 = 1\n103-000 = 00001\n");
      if (first == 0) first = Since(opened);
      if (LineOf(answer, "009-000") != "00" || Exists("Resp/Dorsel.001")) std::abort();
      Ask("CNF", "027-000 = " + LineOf(answer, "027-000") + "\n");
      if (!Waits([&] { return host.Ledger().find(";open\n") == std::string::npos; })) std::abort();
      Waits([&] { return Exists("Resp/Dorsel.STS") && !Exists("Req/Dorsel.001"); });
    };
    sell();
    std::printf("first sale: %.2f s after the terminal is open; 2 s of them show the splash\n", first);

    constexpr int kIdle = 20;
    double before = Seconds();
    std::this_thread::sleep_for(std::chrono::seconds(kIdle));
    std::printf("idle: %.2f %% of a core\n", (Seconds() - before) * 100 / kIdle);

    for (int i = 1; i <= sales; ++i) {
      sell();
      if (i == sales / 10 || i == sales / 2 || i == sales)
        std::printf("memory after %d sales: %ld KB\n", i, Kilobytes()), std::fflush(stdout);
    }
  }
};

int main(int count, char** words) { Bench().Measure(count > 1 ? std::atoi(words[1]) : 1000); }
