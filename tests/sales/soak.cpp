// A day in a bad shop: the client is killed at any moment and started again, the host is silent or loses messages, and
// the POS behaves as POS programs do, by files and by HTTP. In the end the host's books and those of the POS must agree
// on every sale.
//
//   soak [KILLS [SEED]]    10 and 1 without them; ends with 0 when they agree
#include <functional>
#include <random>

#include "tests/process/http_pos.h"
#include "tests/sales/till.h"

using Clock = std::chrono::steady_clock;
using std::chrono::milliseconds;

class BadDay : public Till, client::HttpPos {
 public:
  explicit BadDay(unsigned seed) : random_(seed) {
    Set("Kalvor.ini", "Host", {{"TempoResposta", "1"}, {"TempoInterno", "1"}});
    Set("Cliente.ini", "WebServer", {{"Porta", std::to_string(port)}});
  }
  void TestBody() override {}

  bool Run(int kills) {
    Start();
    while (killed_ < kills) {
      Faults();
      OneIn(3) ? CustomerByHttp() : Customer();
    }
    Customer();  // takes back what no caller has heard
    host.Play("");
    death_ = Clock::time_point::max();
    Kill();  // what the host could not be told is told at the next start
    StartAndOpen();
    if (Exists("Resp/Dorsel.001")) ReadAnswer();
    while (!doubtful_.empty()) Decide(doubtful_.back(), "CNF"), doubtful_.pop_back();
    Waits([&] { return books.Differences(host.Ledger()).empty(); }, 30);
    auto differences = books.Differences(host.Ledger()) + WrongAmounts();
    bool agree = differences.empty();
    std::printf("%d sales, %d by HTTP, %d approved, %d words, %d kills: %s\n", sales_, byHttp_, approved_, words_,
        killed_, agree ? "the books agree" : "THE BOOKS DIFFER");
    if (!agree) std::printf("%s\n%s\n%s", differences.c_str(), host.Ledger().c_str(), log_.c_str());
    return agree;
  }

 private:
  struct Sale {
    std::string document, reference;
  };
  int Below(int limit) { return std::uniform_int_distribution(0, limit - 1)(random_); }
  bool OneIn(int times) { return Below(times) == 0; }
  void Log(const std::string& what) {
    log_ += std::to_string(std::chrono::duration_cast<milliseconds>(Clock::now() - begin_).count()) + " " + what + "\n";
  }

  std::string WrongAmounts() const {           // of the sales that the POS takes for approved
    std::map<std::string, std::string> asked;  // of the host, by number
    for (auto& message : host.Received())
      if (message.header.code == 56) asked[std::to_string(message.header.number)] = hostlink::ValuesOf(message.body)[5];
    std::string wrong;
    std::istringstream ledger(host.Ledger());
    for (std::string document, code, number, state; std::getline(ledger, document, ';');) {
      std::getline(std::getline(std::getline(ledger, code, ';'), number, ';'), state);
      auto sale = amounts_.find(document);
      if (sale != amounts_.end() && sale->second != asked[number])
        wrong += document + " is " + asked[number] + " at the host and " + sale->second + " at the POS\n";
    }
    return wrong;
  }

  // ---- the client's life

  void MayDie() {  // right now, or somewhat later
    if (OneIn(6)) death_ = std::min(death_, Clock::now() + milliseconds(Below(OneIn(2) ? 30 : 1500)));
  }
  bool Until(const std::function<bool()>& fulfilled, int ms) {  // false: it has not come
    for (auto end = Clock::now() + milliseconds(ms); !fulfilled();) {
      if (Clock::now() >= end) return false;
      if (Clock::now() >= death_) {
        death_ = Clock::time_point::max();
        Kill();
        ++killed_;
        Log("killed");
        if (OneIn(2)) Pause(Below(1000));
        Start();
        MayDie();
      }
      std::this_thread::sleep_for(milliseconds(1));
    }
    return true;
  }
  void Pause(int ms) {
    Until([] { return false; }, ms);
  }
  void Faults() {
    constexpr const char* kFaults[] = {"56 lost", "56 silent", "56 close", "56 half", "56 slow 1.5",
        "56 refuse 51 SALDO", "2 lost", "2 silent", "131 lost", "131 silent", "130 lost", "130 silent", "* slow 0.3"};
    std::string faults;
    while (OneIn(3)) faults += std::string(kFaults[Below(std::size(kFaults))]) + "\n";
    host.Play(faults);
    Put("pinpad.txt", OneIn(10) ? "chip2 st=7" : "");
    if (!faults.empty()) Log("host: " + faults);
  }

  // ---- the POS

  void Leave(const std::string& command, const std::string& lines) {
    Put("request",
        "000-000 = " + command + "\n001-000 = " + std::to_string(++number_) + "\n" + lines + "999-999 = 0\n");
    std::filesystem::rename(folder + "request", folder + "Req/Dorsel.001");
    Log(command + " " + std::to_string(number_));
    MayDie();
  }
  bool Acknowledged(int ms) {  // the request that was left last
    return Until([&] { return LineOf(Get("Resp/Dorsel.STS"), "001-000") == std::to_string(number_); }, ms);
  }

  std::string Fetch(const std::string& command, const std::string& lines, int ms) {  // the page; "": it has hung up
    auto query = "000-000=" + command + "&001-000=" + std::to_string(++number_) + "&" + lines + "999-999=0";
    std::erase(query, ' ');
    std::ranges::replace(query, '\n', '&');
    client::HttpCall call(port, client::HttpCall::Get(query));
    Log(command + " " + std::to_string(number_) + " by HTTP");
    MayDie();
    Until([&] { return call.HasEnded(); }, ms);
    if (call.response.starts_with("HTTP/1.1 200") && call.response.ends_with("</html>\r\n")) return call.response;
    Log("no page");
    return "";
  }

  void CustomerByHttp() {
    ++sales_, ++byHttp_;
    while (Fetch("ATV", "", 5000).empty()) Pause(200);
    auto page = Fetch("CRT", "003-000 = " + Amount() + "\n" + kOnePayment, OneIn(2) ? 300 + Below(600) : 9000);
    if (page.empty()) {
      Pause(Below(2000));
      Fetch("ATV", "", 5000);
    }
    if (Value(page, "009-000") != "00") return;
    Decide(Approved(Value(page, "012-000"), Value(page, "027-000")), OneIn(4) ? "NCN" : "CNF");  // or it may not hold
  }
  void Customer() {
    ++sales_;
    do Leave("CRT", "003-000 = " + Amount() + "\n" + kOnePayment);
    while (!Acknowledged(2000 + Below(3000)));
    MayDie();
    if (!Until([&] { return Exists("Resp/Dorsel.001"); }, 500 + Below(8000))) return Log("loses its patience");
    MayDie();
    if (OneIn(10)) return Log("does not look");  // and asks for the next sale
    ReadAnswer();
  }
  void ReadAnswer() {
    if (OneIn(4)) Pause(Below(500));
    std::error_code gone;
    std::filesystem::rename(folder + "Resp/Dorsel.001", folder + "answer", gone);
    if (gone) return Log("the answer is gone again");
    auto answer = Take("answer");
    MayDie();
    Log("answer: " + Outcome(answer) + " " + LineOf(answer, "012-000"));
    if (LineOf(answer, "009-000") != "00") return;
    auto sale = Approved(LineOf(answer, "012-000"), LineOf(answer, "027-000"));
    if (OneIn(8)) return Log("says nothing");
    if (OneIn(8)) return doubtful_.push_back(sale);  // a word that comes late
    Decide(sale, OneIn(4) ? "NCN" : "CNF");
  }
  Sale Approved(const std::string& document, const std::string& reference) {
    ++approved_;
    books.Note(document);
    amounts_[document] = RemoveFormato(Amount());
    return {document, reference};
  }
  // A word that is not acknowledged is repeated, or the POS changes its mind. What is acknowledged holds.
  void Decide(const Sale& sale, std::string word) {
    int repeats = OneIn(5) ? 2 : 1;
    for (int tries = 1; repeats > 0; ++tries) {
      ++words_;
      if (Says(word, "027-000 = " + sale.reference + "\n", 3000 + Below(2000))) {
        books.Note(sale.document, word == "CNF" ? Books::kConfirmed : Books::kUndone);
        --repeats;
      } else if (tries % 4 == 0) {
        word = word == "CNF" ? "NCN" : "CNF";
      }
    }
  }
  bool Says(const std::string& word, const std::string& lines, int ms) {
    if (OneIn(3)) return !Fetch(word, lines, ms).empty();
    Leave(word, lines);
    return Acknowledged(ms);
  }
  std::string Amount() {
    return std::to_string(10 + sales_ % 90) + "," + std::to_string(100 + sales_ / 90 % 100).substr(1);
  }

  static constexpr auto kOnePayment = "017-000 = 0\n018-000 = 1\n103-000 = 00001\n";
  std::mt19937 random_;
  Clock::time_point death_ = Clock::time_point::max(), begin_ = Clock::now();
  std::vector<Sale> doubtful_;
  std::map<std::string, std::string> amounts_;  // by document
  int sales_ = 0, byHttp_ = 0, approved_ = 0, words_ = 0, killed_ = 0, number_ = 0;
  std::string log_;
};

int main(int count, char** words) {
  return BadDay(unsigned(count > 2 ? std::atoi(words[2]) : 1)).Run(count > 1 ? std::atoi(words[1]) : 10) ? 0 : 1;
}
