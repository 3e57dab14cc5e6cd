// A day in a bad shop: the client is killed at any moment and started again, the host is silent or loses messages, and
// the POS behaves as POS programs do, by files and by HTTP. In the end the host's books and those of the POS must agree
// on every sale, bill and top-up.
//
//   soak [KILLS [SEED]]    10 and 1 without them; ends with 0 when they agree
#include <functional>
#include <random>
#include <set>

#include "tests/process/http_pos.h"
#include "tests/sales/till.h"

using Clock = std::chrono::steady_clock;
using std::chrono::milliseconds;

// What the shop serves, always paid by card. Of a bill and of a top-up the host holds two transactions, and both must
// stand or none. %s is the amount; the host's has twelve digits.
struct Service {
  const char *command, *lines, *host;
  std::vector<const char*> messages;  // that move money
};
constexpr auto kOnePayment = "003-000 = %s\n017-000 = 0\n018-000 = 1\n103-000 = 00001\n";
const Service kServices[] = {
    {"CRT", kOnePayment, "", {"56"}},
    {"CRT", kOnePayment, "21 network 0125\n", {"56"}},
    {"CRT", kOnePayment, "21 network 0005\n", {"56"}},
    {"CBN", "540-000 = 0\n541-001 = 8267\n",
        "242/1|00 record h 13                      2371\n"
        "242/1|00 record h 12                         29900000777\n"
        "242/1|33 record A 0000%s20991231 20002\n"
        "242/1|32 record A 0000%s1111                                        11\n"
        "32 record V 000615103000000000042ESTABELECIMENTO\n",
        {"32", "242/1|28"}},
    {"TRN", "542-000 = 9997\n538-000 = 11\n539-000 = 98765432\n",
        "241/17 record * C0106201001ALFA               \\x20\n"
        "241/18 record * X000000000000000000000000001%s\n",
        {"241/03", "32"}},
};

class BadDay : public Till, client::HttpPos {
 public:
  explicit BadDay(unsigned seed) : random_(seed) {
    Set("Kalvor.ini", "Host", {{"TempoResposta", "1"}, {"TempoInterno", "1"}});
    Set("Cliente.ini", "WebServer", {{"Porta", std::to_string(port)}});
    Set("ClienteTrn.ini", "CorrespondenteBancario", {{"PagamentoCBFininvest", "0"}});
    InstallModules();
  }
  void TestBody() override {}

  bool Run(int kills) {
    Start(kOperator);
    while (killed_ < kills) {
      NextCustomer();
      OneIn(3) ? CustomerByHttp() : Customer();
    }
    NextCustomer();
    Customer();  // takes back what no caller has heard
    host.Play("");
    death_ = Clock::time_point::max();
    Kill();  // what the host could not be told is told at the next start
    StartAndOpen(kOperator);
    if (Exists("Resp/Dorsel.001")) ReadAnswer();
    while (!doubtful_.empty()) Decide(doubtful_.back(), "CNF"), doubtful_.pop_back();
    Waits([&] { return books.Differences(host.Ledger()).empty(); }, 30);
    auto differences = books.Differences(host.Ledger()) + Torn();
    bool agree = differences.empty();
    std::printf("%d sales, %d by HTTP, %d words, %d kills, approved:", sales_, byHttp_, words_, killed_);
    for (auto& service : kServices) std::printf(" %d", int(std::ranges::count(approved_, &service, &Sale::service)));
    std::printf("; %s\n", agree ? "the books agree" : "THE BOOKS DIFFER");
    if (!agree) std::printf("%s\n%s\n%s", differences.c_str(), host.Ledger().c_str(), log_.c_str());
    return agree;
  }

 private:
  struct Sale {
    std::string reference, cents;
    const Service* service;
    std::set<std::string> documents = {};  // at the host, as the receipt has them
  };
  int Below(int limit) { return std::uniform_int_distribution(0, limit - 1)(random_); }
  const auto& Any(const auto& choices) { return choices[Below(int(std::size(choices)))]; }
  bool OneIn(int times) { return Below(times) == 0; }
  void Log(const std::string& what) {
    log_ += std::to_string(std::chrono::duration_cast<milliseconds>(Clock::now() - begin_).count()) + " " + what + "\n";
  }

  std::string Torn() const {  // what the POS has as approved, and the host only in part or for another amount
    std::map<std::string, std::string> bodies;  // by number
    for (auto& message : host.Received()) bodies[std::to_string(message.header.number)] = '\0' + message.body;
    std::map<std::string, std::pair<std::string, std::string>> booked;  // number and state, by document
    std::istringstream ledger(host.Ledger());
    for (std::string document, code, number, state; std::getline(ledger, document, ';');) {
      std::getline(std::getline(std::getline(ledger, code, ';'), number, ';'), state);
      booked[document] = {number, state};
    }
    std::string torn;
    for (auto& sale : approved_) {
      std::set<std::string> states;
      for (auto& document : sale.documents) {
        auto& [number, state] = booked[document];
        states.insert(state);
        if (bodies[number].find('\0' + sale.cents + '\0') == std::string::npos)
          torn += document + " is " + sale.cents + " at the POS, and something else at the host\n";
      }
      if (sale.documents.size() != sale.service->messages.size() || states.size() != 1)
        torn += "only a part stands of " + sale.reference + "\n";
    }
    return torn;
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
        Start(kOperator);
        MayDie();
      }
      std::this_thread::sleep_for(milliseconds(1));
    }
    return true;
  }
  void Pause(int ms) {
    Until([] { return false; }, ms);
  }
  void NextCustomer() {
    ++sales_;
    service_ = &kServices[sales_ % std::size(kServices)];
    constexpr const char *kOfSales[] = {"lost", "silent", "close", "half", "slow 1.5", "refuse 51 SALDO"},
                         *kOthers[] = {
                             "2 lost", "2 silent", "131 lost", "131 silent", "130 lost", "130 silent", "* slow 0.3"};
    std::string faults;
    while (OneIn(3))
      faults += (OneIn(2) ? std::string(Any(service_->messages)) + " " + Any(kOfSales) : Any(kOthers)) + "\n";
    auto amount = PreencherZerosEsquerda(RemoveFormato(Amount()), 12);
    host.Play(Formata(service_->host, {amount, amount}) + faults);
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
    ++byHttp_;
    while (Fetch("ATV", "", 5000).empty()) Pause(200);
    auto page = Fetch(service_->command, Request(), OneIn(2) ? 300 + Below(1500) : 9000);
    if (page.empty()) {
      Pause(Below(2000));
      Fetch("ATV", "", 5000);
    }
    if (Value(page, "009-000") != "00") return;
    Decide(Approved(LinesOf(page)), OneIn(4) ? "NCN" : "CNF");  // or it may not hold
  }
  void Customer() {
    do Leave(service_->command, Request());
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
    auto sale = Approved(answer);
    if (OneIn(8)) return Log("says nothing");
    if (OneIn(8)) return doubtful_.push_back(sale);  // a word that comes late
    Decide(sale, OneIn(4) ? "NCN" : "CNF");
  }
  Sale Approved(const std::string& answer) {
    constexpr std::string_view kDocument = " = DOC ";
    Sale sale{LineOf(answer, "027-000"), RemoveFormato(Amount()), service_};
    for (auto at = answer.find(kDocument); at != answer.npos; at = answer.find(kDocument, at + 1))
      sale.documents.insert(answer.substr(at + kDocument.size(), 6));
    Note(sale, Books::kNone);
    approved_.push_back(sale);
    return sale;
  }
  void Note(const Sale& sale, Books::Word word) {
    for (auto& document : sale.documents) books.Note(document, word);
  }
  // A word that is not acknowledged is repeated, or the POS changes its mind. What is acknowledged holds.
  void Decide(const Sale& sale, std::string word) {
    int repeats = OneIn(5) ? 2 : 1;
    for (int tries = 1; repeats > 0; ++tries) {
      ++words_;
      if (Says(word, "027-000 = " + sale.reference + "\n", 3000 + Below(2000))) {
        Note(sale, word == "CNF" ? Books::kConfirmed : Books::kUndone);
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
  std::string Request() const { return Formata(service_->lines, {Amount()}); }
  std::string Amount() const {
    return std::to_string(10 + sales_ % 90) + "," + std::to_string(100 + sales_ / 90 % 100).substr(1);
  }

  static constexpr auto kOperator = "sempre Débito\nsempre Continua\nsempre Confirma\n";
  std::mt19937 random_;
  Clock::time_point death_ = Clock::time_point::max(), begin_ = Clock::now();
  const Service* service_ = nullptr;  // that the customer wants
  std::vector<Sale> approved_, doubtful_;
  int sales_ = 0, byHttp_ = 0, words_ = 0, killed_ = 0, number_ = 0;
  std::string log_;
};

int main(int count, char** words) {
  return BadDay(unsigned(count > 2 ? std::atoi(words[2]) : 1)).Run(count > 1 ? std::atoi(words[1]) : 10) ? 0 : 1;
}
