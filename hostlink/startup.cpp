// From a cold start, or one after a crash, to a terminal that may sell.
#include "hostlink/startup.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "hostlink/definitions.h"
#include "hostlink/field_store.h"
#include "hostlink/fields.h"
#include "hostlink/own_line.h"
#include "hostlink/pos_files.h"
#include "hostlink/settings.h"
#include "hostlink/trail.h"
#include "platform/base/base.h"

namespace hostlink {

// ---- what the settlement needs

namespace {

class Library : public Surroundings {
 public:
  std::string Data() override {
    std::string data;
    for (unsigned id : {KALVOR_DADOS_PAGAMENTO, KALVOR_SERVICO_UPSELL, KALVOR_DADOS_FINALIZACAO})
      data += std::string(fields.Value(id)) + '\0';
    data.pop_back();
    return data;
  }
  void SetReference(const std::string& reference) override { fields.Write(DORSEL_FINALIZACAO, 0, reference); }
  void Undone(const std::string& reference) override { receipts.Undone(reference); }
  void Audit(char type, const std::string& text) override { hostlink::Audit(Trail(type), text); }
  void Wait() override { hostlink::Wait(); }
};

}  // namespace

static OwnLine line;
static Library library;
SystemDisk disk;
Receipts receipts(disk);
Settlement settlement(disk, line, library);

// ---- the steps

static bool started = false;
bool IsStarted() { return started; }

static int LockFolder() {  // for this process, until it ends, however it ends
  using Clock = std::chrono::steady_clock;
  constexpr std::chrono::seconds kTimeToEnd(5);  // for one that is ending: after an update the next starts at once
  static int lock = -1;
  if (lock >= 0) close(lock);
  lock = open(PathForWriting("wdmx@qjswivv.ync").c_str(), O_RDONLY | O_CREAT | O_CLOEXEC, 0666);
  if (lock < 0) return -1004;
  for (auto until = Clock::now() + kTimeToEnd; flock(lock, LOCK_EX | LOCK_NB) != 0; Wait())
    if (Clock::now() >= until) return -1005;
  return 0;
}
static bool BeginTrail() {
  if (!OpenTrail()) return false;
  TraceTo(
      [](const char* function, const char* text) { Audit(Trail::NeedsAPerson, std::string(function) + ": " + text); });
  [[maybe_unused]] static int once = std::atexit([] { Audit(Trail::Program, "host link: end"); });
  Audit(Trail::Program, "host link: start");
  return true;
}
static bool KeysWork() {
  return Border("KalvorInicializa", [] {
    ReadKeys();
    return Open(settings.fileKey, Seal(settings.fileKey, "x")) == "x" ? 0 : -1;
  }) == 0;
}
// With another key the journals would be put aside as damaged, and the host never hear of what they hold. A damaged
// file is none of another key: it is cut off, or opens at its head.
static bool KeyIsAnother() {
  return Border("KalvorInicializa", [] {
    bool other = false;
    for (auto* name : {"KalvorConf.bin", "_reimtkt.bin", "_reimtqt.bin"}) {
      auto file = disk.Read(PathForWriting(name)).value_or("");
      auto block = file.substr(std::min<std::size_t>(2, file.size()), Number(file.substr(0, 2)));
      if (block.size() < kSmallestBlock || block.size() < Number(file.substr(0, 2))) continue;
      if (IsSealedWith(settings.fileKey, block)) return 0;
      other = true;
    }
    return int(other);
  }) == 1;
}
static bool FoldersCanBeUsed() {
  return Border("KalvorInicializa", [] {
    auto file = ProgramFolder() + "Kalvor.~try";
    Store(disk, file, "x");
    disk.Delete(file);
    auto isClosed = [](const std::string& ofPos) {  // a missing one may still come
      return access(FolderOf(ofPos).c_str(), R_OK | W_OK | X_OK) != 0 && errno == EACCES;
    };
    return isClosed(settings.posFiles[0].request) || isClosed(settings.posFiles[0].answer);
  }) == 0;
}
static bool HasIdentity() {
  return !settings.terminal.empty() && !settings.company.empty() && !settings.line.addresses[0].empty();
}
static bool HasSockets() {
  int tried = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  if (tried >= 0) close(tried);
  return tried >= 0;
}
static std::vector<std::string> AnswerFiles() {
  std::vector<std::string> answers;
  for (auto& files : settings.posFiles) {
    std::error_code ignored;  // what cannot be written shows with the journals
    for (auto& file : {files.request, files.answer}) std::filesystem::create_directories(FolderOf(file), ignored);
    answers.push_back(files.answer);
  }
  return answers;
}
static bool JournalsWork() {
  Border("KalvorInicializa", [] { return NoteHosts(), 0; });
  return settlement.Start({ProgramFolder(), AnswerFiles(), settings.fileKey, settings.answersAreTaken, BootMark()});
}

static int TerminalOpens() {
  if (OpenTerminal() >= 0) return 0;
  // Of another account. Port and keys are those of the build then
  if (access(FindFile("Kalvor.ini").c_str(), R_OK) != 0 && errno == EACCES)
    fields.Write(DORSEL_MENSAGEM_OPERADOR, 0, "Esta conta nao pode ler Kalvor.ini");
  return -404;
}

static std::string FileName(const char* configuration) {
  return configuration && *configuration ? configuration : "Cliente.ini";
}

int Start(const char* configuration, bool deleteStaleRequests) {
  started = false;
  if (!ReadSettings(FileName(configuration))) return -1;
  if (int locked = LockFolder()) return locked;
  if (!BeginTrail()) return -1000;
  if (!Fields()) return -1001;
  if (!PosLines()) return -1002;
  if (!KeysWork() || KeyIsAnother()) return -1003;
  if (!FoldersCanBeUsed()) return -1004;
  if (!HasIdentity()) return -3;
  if (!HasSockets()) return -303;
  if (!JournalsWork()) return -1004;
  started = true;
  Border("KalvorInicializa", [&] { return DeleteStaleFiles(deleteStaleRequests), 0; });
  return TerminalOpens();
}

int Restart(const char* configuration) {
  if (!started) return Start(configuration, false);  // the shop has just been configured
  if (!ReadSettings(FileName(configuration))) return -1;
  settlement.AddAnswers(AnswerFiles(), settings.answersAreTaken);
  if (!HasIdentity()) return -3;
  if (!HasSockets()) return -303;
  Border("KalvorReInicializa", [] { return NoteHosts(), 0; });
  return TerminalOpens();
}

}  // namespace hostlink
