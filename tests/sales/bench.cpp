// How soon the whole program serves a checkout, what that costs, and whether the program keeps its size. Host and
// pinpad answer at once. Figures of a busy machine say nothing.
//
//   bench [SALES]    100 without it, which takes four minutes
#include <ctime>

#include "platform/forms/core.h"
#include "tests/sales/till.h"

using Clock = std::chrono::steady_clock;

class Bench : public Till {
 public:
  void TestBody() override {}

  void Measure(int sales) {
    unsetenv("PERNAVO_LOG");
    InstallModules();
    auto begin = Clock::now();
    StartAndOpen();
    Sell();
    Show("from the start to the first answer", Since(begin), "s; 2 s of them show the splash");

    constexpr int kIdle = 10;
    double before = Seconds();
    std::this_thread::sleep_for(std::chrono::seconds(kIdle));
    Show("idle", (Seconds() - before) * 100 / kIdle, "% of a core");

    MeasureSales(50);
    MeasureGrowth(sales);
    Kill();
    MeasureAllModules();
    Kill();
    MeasureLargestModules();
  }

 private:
  static void Show(const std::string& what, double figure, const char* unit, double target = 0) {
    std::printf("%-46s %8.2f %s", what.c_str(), figure, unit);
    if (target > 0) std::printf("; %s the target of %.0f", figure < target ? "within" : "MISSES", target);
    std::printf("\n");
    std::fflush(stdout);
  }
  static double Since(Clock::time_point begin) { return std::chrono::duration<double>(Clock::now() - begin).count(); }

  void Expect(int customers) {  // who wait for the pinpad, not the other way round
    std::string script;
    for (; customers > 0; --customers) script += "cartao espera=0 retira=0\nchip1 espera=0\n";
    Put("pinpad.txt", script);
  }
  static double Median(std::vector<double> figures) {
    auto middle = figures.begin() + std::ssize(figures) / 2;
    std::ranges::nth_element(figures, middle);
    return *middle;
  }
  void MeasureSales(int sales) {
    Expect(sales);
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
    Show("a sale, from its request to its answer", Median(times) * 1000, "ms", 20);
    Show("processor time of a sale and its confirmation", (Seconds() - before) * 1000 / sales, "ms", 12);
  }
  // The POS confirms every tenth sale and leaves the others to the client: both roads, without a second tick for each.
  void MeasureGrowth(int sales) {
    Expect(sales);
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

  // ---- modules. An operator who takes no option leaves each at once

  struct Module {
    std::string network, file;
    std::uintmax_t size;
  };
  static std::vector<Module> Modules() {  // the largest first
    IniFile settings("Modulo.ini");
    auto generic = FindFile("Modulos\\Generico.bpl");  // has the networks without a section
    std::vector<Module> modules{{"0299", generic, std::filesystem::file_size(generic)}};
    for (auto& section : settings.Sections())
      if (auto file = FindFile(settings.Text(section, "Modulo"));
          !file.empty() && !std::ranges::count(modules, file, &Module::file))
        modules.push_back({section, file, std::filesystem::file_size(file)});
    std::ranges::sort(modules, std::greater(), &Module::size);
    return modules;
  }
  // Once by a request of its own, and once by a card of its network. The operator leaves whatever he is asked.
  void MeasureAllModules() {
    constexpr int kRounds = 5;
    StartAndOpen("sempre Encerra\nsempre Retorna\n");
    double first = 0, last = 0;
    for (int round = 1; round <= kRounds; ++round) {
      for (auto& module : Modules()) {
        Expect(2);
        host.Play("21 network " + module.network);
        if (Serve("TRN", "003-000 = 10,00\n542-000 = " + module.network + "\n").empty() ||
            Serve("CRT", kCredit).empty())
          throw std::runtime_error("no answer from " + module.file);
      }
      last = double(Kilobytes()) / 1024;
      if (round == 1) first = last;
    }
    Show("memory after two calls of every module", first, "MB", 60);
    Show("memory after ten", last, "MB", first * 1.01);
  }
  void MeasureLargestModules() {
    constexpr int kTimes = 100;
    if (KalvorInicializa(nullptr, 1) != 0) throw std::runtime_error("the host link does not start");
    ui::Operator virtualTime;
    ui::onlooker = [] {
      if (!ui::Core::ShownForms().empty()) ui::Core::Push({.control = ui::Core::ShownForms().back(), .close = true});
      return true;
    };
    auto modules = Modules();
    modules.resize(3);
    for (auto& module : modules) {
      std::vector<double> times;
      for (int i = 0; i < kTimes; ++i) {
        auto begin = Clock::now();
        if (!CarregaModulos(module.network, 6, 0)) throw std::runtime_error("it cannot be called: " + module.file);
        times.push_back(Since(begin) * 1000);
      }
      Show(
          std::filesystem::path(module.file).stem().string() + " loaded, called and unloaded", Median(times), "ms", 10);
    }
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

int main(int count, char** words) { Bench().Measure(count > 1 ? std::atoi(words[1]) : 100); }
