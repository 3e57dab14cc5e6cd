// How soon the whole program serves a checkout, what that costs, and whether the program keeps its size. Host and
// pinpad answer at once. Figures of a busy machine say nothing.
//
//   bench [SALES]    1000 without it, which takes a quarter of an hour
#include <ctime>

#include "tests/sales/till.h"

using Clock = std::chrono::steady_clock;

class Bench : public Till {
 public:
  void TestBody() override {}

  void Measure(int sales) {
    unsetenv("PERNAVO_LOG");
    MeasureModule();
    auto begin = Clock::now();
    StartAndOpen();
    Sell();
    Show("from the start to the first answer", Since(begin), "s; 2 s of them show the splash");

    constexpr int kIdle = 20;
    double before = Seconds();
    std::this_thread::sleep_for(std::chrono::seconds(kIdle));
    Show("idle", (Seconds() - before) * 100 / kIdle, "% of a core");

    MeasureSales(100);
    MeasureGrowth(sales);
  }

 private:
  static void Show(const std::string& what, double figure, const char* unit, double target = 0) {
    std::printf("%-46s %8.2f %s", what.c_str(), figure, unit);
    if (target > 0) std::printf("; %s the target of %.0f", figure < target ? "within" : "MISSES", target);
    std::printf("\n");
    std::fflush(stdout);
  }
  static double Since(Clock::time_point begin) { return std::chrono::duration<double>(Clock::now() - begin).count(); }

  void MeasureModule() {
    constexpr int kTimes = 100;
    auto begin = Clock::now();
    for (int i = 0; i < kTimes; ++i)
      if (SharedLibrary module("Modulos\\Generico.bpl"); !module) throw std::runtime_error(module.error);
    Show("a module loaded and unloaded", Since(begin) * 1000 / kTimes, "ms", 10);
  }
  void MeasureSales(int sales) {
    // The pinpad is asked every 10 ms whether there is a card, and the host twice whether there is a reply.
    constexpr double kPolls = 3 * 0.01;
    std::string cards;  // of customers who wait for the pinpad, not the other way round
    for (int i = 0; i < sales; ++i) cards += "cartao espera=0 retira=0\nchip1 espera=0\n";
    Put("pinpad.txt", cards);
    std::vector<double> times;
    double before = Seconds();
    for (int i = 0; i < sales; ++i) {
      Take("Resp/Dorsel.STS");
      Ask("CRT", kCredit);
      while (!Exists("Resp/Dorsel.STS")) std::this_thread::sleep_for(std::chrono::microseconds(200));
      auto taken = Clock::now();
      while (!Exists("Resp/Dorsel.001")) std::this_thread::sleep_for(std::chrono::microseconds(200));
      times.push_back(Since(taken));
      if (!Say("CNF", Take())) throw std::runtime_error("a sale is refused");
    }
    std::ranges::nth_element(times, times.begin() + sales / 2);
    Show("a sale, beside its waits", (times[std::size_t(sales) / 2] - kPolls) * 1000, "ms", 50);
    Show("processor time of a sale and its confirmation", (Seconds() - before) * 1000 / sales, "ms", 30);
  }
  // The POS confirms every tenth sale and leaves the others to the client: both roads, without a second tick for each.
  void MeasureGrowth(int sales) {
    Put("pinpad.txt", "");
    for (int sold = 1; sold <= sales; ++sold) {
      auto answer = Sell();
      if (Outcome(answer) != "00 APROVADA" || (sold % 10 == 0 && !Say("CNF", answer)))
        throw std::runtime_error("sale " + std::to_string(sold) + " has failed:\n" + answer);
      if (sold == 1 || sold == sales / 10 || sold == sales)
        Show("memory after " + std::to_string(sold) + " more sales", double(Kilobytes()) / 1024, "MB");
    }
    if (!Waits([&] { return books.Differences(host.Ledger()).empty(); }))
      throw std::runtime_error(books.Differences(host.Ledger()));
    std::puts("every sale was approved, and the books agree");
  }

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
};

int main(int count, char** words) { Bench().Measure(count > 1 ? std::atoi(words[1]) : 1000); }
