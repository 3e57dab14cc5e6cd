#include "tests/counter/program.h"

#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <filesystem>
#include <map>
#include <thread>

#include "client/startup.h"
#include "common/zarod.h"
#include "hostlink/messages.h"
#include "hostlink/test_host/test_host.h"
#include "platform/forms/core.h"
#include "tests/counter/clerk.h"
#include "tests/counter/diary.h"
#include "tests/counter/pictures.h"
#include "tests/counter/shop.h"

using namespace std::chrono_literals;
using namespace ui;

namespace counter {

constexpr auto kRequestFile = "Req/Dorsel.001", kStatusFile = "Resp/Dorsel.STS";
constexpr int kLongestRequest = 30 * 60'000;  // ms of virtual time
constexpr unsigned kLongestRun = 120;         // seconds of real time

static std::string Take(const char* file) {
  auto content = Get(file);
  std::filesystem::remove(ProgramFolder() + file);
  return content;
}
static std::string CommandOf(const std::string& request) { return request.substr(0, request.find_first_of(" \n")); }

// "CRT 003-000=10,00 018-000=1" as a POS writes it. A value may hold blanks.
static std::string RequestFile(const std::string& request) {
  std::string file = "000-000 = " + CommandOf(request) + "\n001-000 = 1";
  for (auto& line : LinesOf(request.substr(CommandOf(request).size())))
    for (auto& word : Split(line, " ")) {
      bool begins = BeginsWithLineName(word) && word.size() > 7 && word[7] == '=';
      file += begins ? "\n" + word.substr(0, 7) + " = " + word.substr(8) : " " + word;
      if (!begins && file.find('\n', file.find("001-000")) == file.npos) EndDay("not NNN-NNN=VALUE: " + line);
    }
  return file + "\n999-999 = 0\n";
}

namespace {
class Program {
 public:
  Program(const Case& c, const Day& day) : case_(c), day_(day) {
    UseClock([] { return std::chrono::local_days{std::chrono::year{2024} / 6 / 15} + 10h + 30min + 0s; });
    IniFile("Kalvor.ini").Set("Host", "Porta", std::to_string(host_.Port()));
    std::filesystem::current_path(ProgramFolder());
    setenv("PERNAVO_SCRIPT", kPinpadScript, 1);
    setenv("PERNAVO_LOG", kPinpadLog, 1);
    setenv("PERNAVO_SECRETS", kPinpadSecrets, 1);
    std::string opening;
    for (auto* customer : customers_) {
      opening += Joined(LinesOf(customer->opening));
      if (customer->prepare) customer->prepare();
    }
    host_.Play(opening);
    SetPinpad(*customers_[0]);
  }

  void ServeAll() {
    bool onlyStart = customers_[0]->request.empty();
    if (onlyStart) Begin(*customers_[0]);
    Run([&] {
      for (auto* customer : customers_) {
        if (customer != customers_[0]) SetPinpad(*customer);
        if (customer->request.empty()) {
          Application.Sleep(1000);
        } else {
          Begin(*customer);
          Serve(*customer);
        }
        End(*customer);
      }
    });
  }
  void Recover(const Visit& beforeKill) {
    answer_ = beforeKill.answer;
    Run([&] {
      if (Exists(kAnswerFile)) Note(Event::kAnswer, answer_ = Take(kAnswerFile));
      End(case_);
    });
  }

 private:
  // The POS works inside the program's own loop, from the moment at which the splash has gone.
  void Run(const std::function<void()>& pos) {
    Operator virtualTime;
    bool begun = false;
    onlooker = [&] {
      pictures_.Take();
      if (begun || !Core::ShownForms().empty()) return clerk_->Look();
      begun = true;
      // A new pinpad makes the terminal open once more, and that message would stand in every case.
      IniFile("Cliente.ini").EraseKey("TODOS", "DeveRealizarAberTermPrefMAID");
      pos();
      return Application.Terminated = true;
    };
    tick_.Enabled = true;
    client::Executa();
    if (!begun) EndDay("the program does not start");
  }
  static void Until(const std::function<bool()>& done) {
    while (!done()) Application.Terminated ? EndDay("the program has ended") : Core::Wait();
  }

  void Tick() {
    // The host needs real time, and whatever it takes of it must not count.
    if (std::exchange(lineInUse_, hostlink::LineInUse()) < hostlink::LineInUse()) clerk_->Hurry();
    if (lineInUse_) return std::this_thread::sleep_for(1ms);
    if ((waited_ += Clerk::kTick) > kLongestRequest) EndDay("the program does not get on:\n" + Operator::Screen());
    if (Exists(kAnswerFile) && KalvorRespondida() == 0) Decide();
    clerk_->Tick();
  }

  // ---- a customer

  const Day& DayOf(const Case& c) const { return &c == &case_ ? day_ : good_; }
  Trouble* Comes(Trouble::Kind kind) { return struck_ && trouble_ && trouble_->kind == kind ? &*trouble_ : nullptr; }

  void SetPinpad(const Case& c) {  // it reads its script again when the time of the file has changed
    Put(kPinpadScript, Joined(PinpadScript(DayOf(c).pinpad.value_or(c.pinpad))));
    std::filesystem::last_write_time(kPinpadScript, std::filesystem::file_time_type(1s * ++scripts_));
  }
  void Begin(const Case& c) {
    Note(Event::kVisit, std::to_string(Get(kPinpadLog).size()));
    clerk_.emplace(c.steps, DayOf(c));
    decisions_ = LinesOf(FromUtf8(DayOf(c).decisions.value_or(c.decisions)));
    waited_ = 0;
    if (&c != &case_) return;
    struck_ = true;
    if (day_.IsGood()) pictures_.Begin();
  }
  void Serve(const Case& c) {
    host_.Play(Joined(LinesOf(c.host)) + DayOf(c).host);
    auto request = Trim(FromUtf8(DayOf(c).request.value_or(c.request)));
    for (auto& line : Split(lastAnswer_)) request = Replaced(request, "{" + line.substr(0, 7) + "}", line.substr(10));
    command_ = CommandOf(request);
    auto file = RequestFile(request);
    if (auto* trouble = Comes(Trouble::kRequest)) Note(Event::kTrouble, trouble->DamageRequest(file));
    Send(file);
    Until([] { return Core::ShownForms().empty() && KalvorRespondida() == 1; });
    answer_ = Take(kAnswerFile);
    if (!answer_.empty()) Note(Event::kAnswer, lastAnswer_ = answer_);
    if (answer_.empty() && !Contains(" CNF NCN CNFID NCNID ATV ", " " + command_ + " "))
      Note(Event::kFault, "no answer");
    if (struck_ && day_.killedAt == kBeforeTheWord) raise(SIGKILL);
  }
  void End(const Case& c) {
    auto word = DayOf(c).word.value_or(c.word), reference = LineOf(answer_, "027-000");
    owesWord_ |= word.empty();
    if (!word.empty() && !reference.empty()) {
      Note(Event::kWord, word);
      if (!Send(RequestFile(word + " 027-000=" + reference))) Note(Event::kFault, word + " is not taken");
    }
    auto limit = std::chrono::steady_clock::now() + 3s;  // for an undo that is still on its way
    while (!owesWord_ && Contains(host_.Ledger(), "open") && std::chrono::steady_clock::now() < limit) {
      Application.Sleep(300);
      std::this_thread::sleep_for(10ms);
    }
    if (!Send(RequestFile("ATV"))) Note(Event::kFault, "the next request is not taken");
    if (Exists(kAnswerFile)) Note(Event::kFault, "a second answer:\n" + Take(kAnswerFile));
    clerk_->Finish();
  }

  // ---- the POS

  static bool Send(const std::string& file) {  // true: the program has acknowledged it
    Take(kStatusFile);
    Put(kRequestFile, file);
    Until([] { return !Exists(kRequestFile); });
    return Exists(kStatusFile);
  }
  void Decide() {
    Note(Event::kInterim, Take(kAnswerFile));
    std::string decision = decisions_.empty() ? "340-000=1" : decisions_.front();
    if (!decisions_.empty()) decisions_.erase(decisions_.begin());
    Note(Event::kSaid, decision);
    if (decision != "silent") Put(kRequestFile, RequestFile(command_ + " " + decision));
  }

  // ---- the host, on its own thread

  void Heard(const hostlink::Message& request, hostlink::Message& reply) {
    auto& header = request.header;
    auto code = std::to_string(header.code);
    if (Exists(kAnswerFile)) Note(Event::kAnswered);
    Note(Event::kMessage,
        code + " " + std::to_string(int(header.kind)) + " " + std::to_string(header.number) + " " + request.body);
    if (struck_ && day_.killedAt == code + ":" + std::to_string(++turns_[code])) kill(getpid(), SIGKILL);
    if (isDrawn_ || Comes(Trouble::kOperator)) std::this_thread::sleep_for(10ms);  // so that the screen lives meanwhile
    if (auto* trouble = Comes(Trouble::kHost)) Note(Event::kTrouble, trouble->DamageReply(reply.body));
  }

  const Case& case_;
  const Day &day_, good_{};
  const std::vector<const Case*> customers_ = Customers(case_);
  std::optional<Clerk> clerk_{std::in_place, "", good_};
  std::string command_, answer_, lastAnswer_;  // the last request may have had none
  Lines decisions_;
  int waited_ = 0, scripts_ = 0;
  bool owesWord_ = false, lineInUse_ = false;
  const bool isDrawn_ = std::getenv("COUNTER_PICTURES");
  std::optional<Trouble> trouble_ = day_.trouble;
  std::atomic<bool> struck_ = false;  // the customer has come whom the day is about
  std::map<std::string, int> turns_;
  Pictures pictures_;
  Form clock_;
  Timer tick_{clock_, Clerk::kTick, [this] { Tick(); }};
  hostlink::TestHost host_{
      {.ledger = ProgramFolder() + kLedger, .onReply = [this](auto& request, auto& reply) { Heard(request, reply); }}};
};
}  // namespace

// True when it was killed, and was to be
static bool InProcess(const Case& c, const Day& day, bool mortal, const std::function<void(Program&)>& work) {
  std::fflush(nullptr);
  pid_t child = fork();
  if (child < 0) throw std::runtime_error("no process");
  if (child == 0) try {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      alarm(kLongestRun);
      Program program(c, day);
      work(program);
      _exit(0);
    } catch (const ScriptError& e) {
      EndDay(e.text);
    } catch (const std::exception& e) {
      EndDay(e.what());
    }
  int status = 0;
  waitpid(child, &status, 0);
  int signal = WIFSIGNALED(status) ? WTERMSIG(status) : 0;
  if (mortal && signal == SIGKILL) return Note(Event::kKilled), true;
  if (signal == SIGALRM)
    Note(Event::kFault, "the program hangs");
  else if (status != 0)
    Note(Event::kFault, std::string("the program dies: ") + (signal ? strsignal(signal) : "see above"));
  return false;
}

bool RunProgram(const Case& c, const Day& day) {
  return InProcess(c, day, !day.killedAt.empty(), [](Program& program) { program.ServeAll(); });
}
void RunProgramAgain(const Case& c, const Day& day, const Visit& beforeKill) {
  InProcess(c, day, false, [&](Program& program) { program.Recover(beforeKill); });
}

}  // namespace counter
