#include "hostlink/pos_files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <map>

#include "hostlink/definitions.h"
#include "hostlink/field_store.h"
#include "hostlink/fields.h"
#include "hostlink/messages.h"
#include "hostlink/pos_lines.h"
#include "hostlink/request_values.h"
#include "hostlink/settings.h"
#include "hostlink/startup.h"
#include "hostlink/trail.h"
#include "platform/base/base.h"
#include "platform/base/money.h"

namespace hostlink {

using namespace std::chrono_literals;

constexpr std::size_t kLargestRequest = 1 << 20;
constexpr auto kTimeToFinish = 5s;
static const char kLastLine[] = "999-999", kCommand[] = "000-000", kIdentification[] = "001-000";

struct Request {
  std::string command, identification;
  PosFiles files;
  bool open = false;
  std::string cashAsked{};  // with the purchase, as the POS wrote it
  int cashPart = 0;         // the part that has charged just that. Its card is forgotten
  bool opensMenu = false;   // of the administrative functions
};
static Request current;
// The parts that are being carried out. One that has "answered" has the chip's last word of that moment.
static std::map<int, std::optional<std::string>> parts;
static bool endAsked = false;  // while a request was running

// ---- lines

static bool IsComplete(std::string_view text) {
  text = Trimmed(text);
  return Trimmed(text.substr(text.rfind('\n') + 1)).starts_with(kLastLine);
}

static std::string Line(std::string_view name, std::string value) {
  value.resize(std::min(value.find('\0'), value.size()));
  std::ranges::replace_if(
      value, [](char c) { return c == '\r' || c == '\n'; }, ' ');
  return std::string(name) + " = " + value + "\n";
}
static std::string Head(const Request& request) {
  return Line(kCommand, request.command) + Line(kIdentification, request.identification);
}
static void WriteStatus(const Request& request) {
  auto own = request.files.status + ".~st";
  disk.Write(own, Head(request) + Line(kLastLine, "0"));
  disk.Rename(own, request.files.status);  // whole, or not there
}

// ---- reading

static bool ReadFile(const std::string& file, SecretText& text) {
  int opened = open(file.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
  if (opened < 0) return false;
  struct stat status {};
  bool good = fstat(opened, &status) == 0 && S_ISREG(status.st_mode);
  text.resize(good ? std::min(std::size_t(status.st_size), kLargestRequest + 1) : 0);
  good = good && read(opened, text.data(), text.size()) == ssize_t(text.size());
  close(opened);
  return good;
}

// How far the POS has come with a request that it may still be writing
struct Growth {
  std::size_t size = std::string::npos;  // none was seen yet
  std::chrono::steady_clock::time_point since{};
  bool HasStopped(std::size_t now) {
    if (now != size) *this = {now, std::chrono::steady_clock::now()};
    return std::chrono::steady_clock::now() - since >= kTimeToFinish;
  }
};
static std::map<std::string, Growth> growing;  // by the name of the request

constexpr int kHeld = 1;  // by somebody else, for good
// 0: taken, and no file is left. -1: not yet. Or kHeld
static int Take(const std::string& file, Growth& growth, SecretText& text) {
  auto read = [&](const std::string& name) {
    return ReadFile(name, text) && text.size() <= kLargestRequest && IsComplete(text);
  };
  auto mayComeYet = [&] { return !growth.HasStopped(text.size()) && text.size() <= kLargestRequest; };
  bool whole = read(file), early = mayComeYet();
  if (!whole && early) return -1;
  auto own = file + ".~rq";
  auto discard = [&] { Border("KalvorLeArquivo", [&] { return disk.Delete(own), 0; }); };
  discard();
  // On a file server somebody may hold it for a moment. One that stays like that is told, or nobody would know of it.
  if (rename(file.c_str(), own.c_str()) != 0) return errno == ENOENT || early ? -1 : kHeld;
  // A POS that repeats its word may have emptied the file just now, and goes on writing into it under its new name
  UseLine use;
  bool good;
  while (!(good = read(own)) && mayComeYet()) Wait();
  discard();
  growth = {};  // the next one has its own time
  return good ? 0 : -2;
}

static void WriteFields(std::string_view text) {
  unsigned occurrence = 0;
  ForEachLine(text, [&](auto name, auto) {
    if (auto id = FieldOfLine(name, occurrence)) fields.Clear(id);  // a shorter list replaces a longer one
  });
  PlainValues plain(text);
  ForEachLine(text, [&](auto name, auto value) {
    auto id = FieldOfLine(name, occurrence);
    if (id && name != kLastLine && fields.Write(id, occurrence, plain.Of(id, value)) != 0)
      Audit(Trail::PosFiles, "line dropped: " + std::string(name));
  });
  if (!plain.AreaCode().empty()) fields.Write(DORSEL_DDD, 0, plain.AreaCode());
}
// Without the results of an earlier request: what another customer has paid would be told of this one. `decides`:
// 340-000 is the POS's word on the running request, and 243-000 is no tax.
static SecretText WithoutResults(std::string_view text, bool decides) {
  SecretText asked;
  unsigned occurrence = 0;
  ForEachLine(text, [&](auto name, auto value) {
    auto id = FieldOfLine(name, occurrence);
    bool result = PosLines()->results.contains(id);
    if (decides) result = id == DORSEL_VALOR_RECARGA || (result && id != DORSEL_CONTINUA_TRANSACAO);
    if (!result) asked.append(name).append("= ").append(value).append("\n");
  });
  return asked;
}
static bool HasMandatoryLines(const Request& request, std::string_view text) {
  auto lines = PosLines()->mandatory.find(request.command);
  return lines == PosLines()->mandatory.end() ||
         std::ranges::none_of(lines->second, [&](auto& line) { return Trimmed(ValueOf(text, line)).empty(); });
}

// What the POS says about an earlier sale, and whether this program is there, is no decision about the running one.
static int ReadAside(const Request& request, int code, std::string_view text) {
  if (IsWord(code))
    settlement.Word(code == kConfirm || code == kConfirmList, ValueOf(text, "027-000"), [&] { WriteStatus(request); });
  if (code == kEnd) endAsked = true;
  return -1;
}

// With its blanks at the end: a POS may look for the very line that it has written.
static std::string IdentificationIn(std::string_view text) {
  std::string_view found;
  ForEachLine(text, [&](auto name, auto value) {
    if (name != kIdentification) return;
    auto from = std::size_t(value.data() - text.data());
    found = text.substr(from, text.find_first_of("\r\n", from) - from);
  });
  return std::string(found);
}

static int Begin(Request request, std::string_view text, bool keepFields) {
  request.command = Trimmed(ValueOf(text, kCommand));
  request.identification = IdentificationIn(text);
  auto code = FunctionCode(request.command);
  bool word = code && IsWord(*code), aside = code && IsAside(*code);
  const char* refusal = !code                               ? "Comando invalido"
                        : !HasMandatoryLines(request, text) ? "Campo obrigatorio ausente"
                                                            : nullptr;
  Audit(Trail::PosFiles, "request " + (code ? request.command + ", code " + std::to_string(*code) : "unknown"));

  // First the old answer, then the status file: a POS that waits for it first never reads the answer of another sale.
  if (!keepFields && (refusal || !aside) && !settlement.TakeBack(request.files.answer)) return -5;
  // That of a word says that it is carried out, so the one of the sale before must not stand there for it. But the word
  // counts more: its file is gone, and not every POS repeats it.
  auto status = [&] { return word ? disk.Delete(request.files.status) : WriteStatus(request), 0; };
  if (Border("KalvorLeArquivo", status) != 0 && !word) return -5;
  if (refusal) {
    settlement.Place(request.files.answer,
        [&](auto&) { return Head(request) + Line("009-000", "FF") + Line("030-000", refusal) + Line(kLastLine, "0"); });
    return code ? -4 : -3;
  }
  if (keepFields && aside) return ReadAside(request, *code, text);

  if (!keepFields) {
    settlement.NewRequest();
    fields.NewRequest();
    receipts.NewRequest();
    parts.clear();
  }
  auto asked = WithoutResults(text, keepFields);
  auto amount = fields.Text(DORSEL_VALOR_TOTAL);
  WriteFields(asked);
  if (keepFields && fields.Text(DORSEL_VALOR_TOTAL).empty())  // a line that the POS leaves blank says nothing new
    fields.Write(DORSEL_VALOR_TOTAL, 0, amount);
  if (!keepFields) {  // 243-000 is what a customer has paid. Only a request for a tax says something else there
    fields.Write(KALVOR_VALOR_PRINCIPAL, 0, fields.Text(DORSEL_VALOR_RECARGA));
    fields.Clear(DORSEL_VALOR_RECARGA);
    askedAmounts = {};
  }
  askedAmounts.Note();
  request.cashAsked = fields.Text(DORSEL_VALOR_SAQUE);
  request.open = GetsAnswer(*code, text);
  request.opensMenu = request.command == "ADM" && Trimmed(ValueOf(text, "106-000")).empty();
  current = std::move(request);
  int fault = aside ? 0 : FaultOf(asked);
  if (fault) Audit(Trail::PosFiles, "amount or list unclear, " + std::to_string(fault));
  return fault ? fault : *code;
}

// While a POS decides about its sale, one with files of its own has no say in it, and a sale of its own has to wait.
static bool IsSpokenAside(const std::string& file) {
  SecretText text;
  return ReadFile(file, text) && IsComplete(text) &&
         !GetsAnswer(FunctionCode(Trimmed(ValueOf(text, kCommand))).value_or(0), text);
}

int ReadRequest(bool keepFields) {
  if (LineInUse() || settlement.Busy()) return -1;
  if (endAsked && !keepFields) {
    endAsked = false;
    return kEnd;
  }
  int none = -1;
  for (auto& files : settings.posFiles) {
    auto file = FindFile(files.request);
    if (file.empty()) growing.erase(files.request);
    bool decides = !keepFields || files.request == current.files.request;
    if (file.empty() || (!decides && !IsSpokenAside(file))) continue;
    SecretText text;
    int result = Take(file, growing[files.request], text);
    if (result == kHeld) none = -2;  // each time: a -1 in between would make it another fault, with a box of its own
    if (result == -1 || result == kHeld) continue;
    if (result == 0) result = Begin({{}, {}, files}, text, keepFields);
    if (result < -1) Audit(Trail::PosFiles, "request refused, " + std::to_string(result));
    return result;
  }
  settlement.IdleStep();
  return none;
}
int Word(bool holds) {
  return settlement.Word(holds, fields.Text(DORSEL_FINALIZACAO), [] { WriteStatus(current); });
}

// ---- answering

// The POS hands out the cash that the answer names, so what it asked for comes back only if the card pays just that.
static bool IsUnpaidCash(const std::string& cash) {
  return current.cashPart == 0 && cash == current.cashAsked && Cents(cash) != Cents(fields.Text(KALVOR_VALOR_SAQUE));
}

static bool HasPaid() { return askedAmounts.paid && !settlement.HoldsNothing(); }

// Nobody has paid what a query was about. An amount that the host has named stays, and so does that of a cheque.
static bool IsUnpaidAmount() {
  bool cheque =
      std::ranges::any_of(std::initializer_list<unsigned>{DORSEL_CMC7, DORSEL_NUM_CHEQUE, DORSEL_CHEQUE_NUMERO},
          [](auto id) { return !fields.Text(id).empty(); });
  return !HasPaid() && !cheque && askedAmounts.amounts.contains(Cents(fields.Text(DORSEL_VALOR_TOTAL)));
}

// With 106-000 = 1 this command lists products. So a POS that sends back what was done in the menu would find it shut.
static bool ClosesMenu(unsigned id) {
  return id == DORSEL_OPERACAO && current.opensMenu && Trimmed(fields.Text(id)) == "1";
}

static std::string AnswerText(const std::string& reference, const Receipts::Lines& receipt) {
  auto& table = *PosLines();
  auto only = table.answered.find(current.command);
  if (only == table.answered.end()) only = table.answered.find("*");
  auto isSent = [&](const std::string& line) {
    return only != table.answered.end() &&
           std::ranges::any_of(only->second, [&](auto& allowed) { return allowed == "*" || allowed == line; });
  };

  std::vector<std::string> lines;
  for (auto& [line, id] : table.fieldOfLine) {
    if (line == kCommand || line == kIdentification || line == kLastLine || id == DORSEL_FINALIZACAO) continue;
    if (table.requestOnly.contains(id) || !isSent(line)) continue;
    if (ClosesMenu(id) || (id == DORSEL_VALOR_SAQUE && IsUnpaidCash(fields.Text(id)))) continue;
    for (unsigned i = 0; i < fields.Count(id); ++i) {
      auto name = LineOfField(id, i), value = fields.Text(id, i);  // a field of one line has no name for a second value
      if (!name.empty() && !value.empty()) lines.push_back(Line(name, value));
    }
  }
  if (!reference.empty()) lines.push_back(Line("027-000", reference));
  std::ranges::sort(lines);

  auto text = Head(current);
  for (auto& line : lines) text += line;
  for (std::size_t i = 0; i < std::min<std::size_t>(receipt.size(), 999); ++i)
    text += Line("029-" + std::to_string(1001 + i).substr(1), receipt[i]);
  return text + Line(kLastLine, "0");
}

static std::string AsFieldsStand(const std::string& reference) { return AnswerText(reference, receipts.Current(true)); }

static int KeepForLater() {
  if (receipts.responseCode != 0) return 0;
  auto before = fields.Text(DORSEL_FINALIZACAO);
  int result = settlement.Keep();
  if (auto reference = fields.Text(DORSEL_FINALIZACAO); reference != before) receipts.Store(reference);
  return result;
}

// The POS has been told: nothing that fails here may look as if it had not, nor keep the rest from being done.
static void AfterApproval(const std::string& reference) {
  Border("KalvorGravaArquivo", [&] { return receipts.Store(reference), 0; });
  if (fields.Text(KALVOR_MARCA_RESTABELECE_LIMITE) != "1") return;
  Border("KalvorGravaArquivo", [&] {
    IniFile file("RestabeleceLimite.ini");
    file.Set("RESTABELECELIMITE", "Finalizacao", reference);
    file.Save();
    // Under its record's number, since the POS may pay another bill before its word on this one.
    disk.Rename(
        FindFile("RestabeleceLimite.ini"), PathForWriting("RestabeleceLimite" + reference.substr(0, 2) + ".ini"));
    return 0;
  });
}

static int Answer() {
  ForgetReply();
  if (!current.open) {
    settlement.GiveUp();  // approved after the POS had its answer
    return 0;
  }
  if (fields.Success() && settlement.NothingSold()) {
    Audit(Trail::PosFiles, "approved, but the host holds nothing: answered as refused");
    fields.Write(DORSEL_STATUS_TRANSACAO, 0, "FF");
    if (fields.Text(DORSEL_MENSAGEM_OPERADOR) == fields.Text(KALVOR_SERVICO_D))  // or the operator reads "approved"
      fields.Write(DORSEL_MENSAGEM_OPERADOR, 0, "Transacao desfeita");
  }
  if (fields.Text(DORSEL_STATUS_TRANSACAO).empty()) fields.Write(DORSEL_STATUS_TRANSACAO, 0, "FF");

  bool success = fields.Success();
  if (!success) fields.ForgetSales();
  if (success && IsUnpaidAmount()) fields.Clear(DORSEL_VALOR_TOTAL);
  std::string reference;
  int result = success ? settlement.Approve(current.files.answer, AsFieldsStand, reference)
                       : settlement.Refuse(current.files.answer, AsFieldsStand);
  Audit(Trail::PosFiles, (success ? "answer, approved, " : "answer, refused, ") + std::to_string(result));
  if (result == 0) {
    current.open = false;
    fields.Write(DORSEL_FINALIZACAO, 0, reference);
    if (success) AfterApproval(reference);
  }
  fields.WipeSecrets();
  return result;
}

int WriteAnswer() {
  // Zeros there are no other amount than was asked, and a balance only where nobody has paid.
  if (fields.Success() && HasPaid() && Money::Read(fields.Text(DORSEL_VALOR_RECARGA)) == Money())
    fields.Clear(DORSEL_VALOR_RECARGA);
  auto mode = fields.Text(KALVOR_GRAVA_ARQUIVO_DORSEL);
  fields.Write(KALVOR_GRAVA_ARQUIVO_DORSEL, 0, "1");
  if (mode == "0") return KeepForLater();
  if (mode == "3") return current.open ? settlement.Place(current.files.answer, AsFieldsStand) : 0;
  if (!parts.empty() && !IsAnswered()) parts.rbegin()->second = fields.Value(KALVOR_DADOS_FINALIZACAO);
  return mode == "2" || !parts.empty() ? 0 : Answer();
}

int WriteReprint() {
  auto last = receipts.Last();
  if (!last) return -402;
  if (!current.open) return 0;
  fields.Write(DORSEL_STATUS_TRANSACAO, 0, "0");
  fields.Write(DORSEL_MENSAGEM_OPERADOR, 0, "REIMPRESSAO");
  fields.Clear(DORSEL_VALOR_TOTAL);
  int result = settlement.Refuse(current.files.answer, [&](auto&) { return AnswerText("", *last); });
  if (result == 0) current.open = false;
  fields.WipeSecrets();
  return result;
}

bool IsAnswered() { return parts.empty() ? !current.open : parts.rbegin()->second.has_value(); }

int BeginPart() {
  int part = settlement.BeginPart();
  if (part > 0) parts.emplace(part, std::nullopt);
  return part;
}
int EndPart(int part, bool holds) {
  auto running = parts.find(part);
  auto chipData = running != parts.end() ? running->second : std::nullopt;
  parts.erase(running, parts.end());
  int result = settlement.EndPart(part, holds);
  if (holds && result == 0 && chipData) fields.Write(KALVOR_DADOS_FINALIZACAO, 0, *chipData);
  if (!holds && current.cashPart == part) current.cashPart = 0;
  if (holds && result == 0 && current.cashPart == 0 && !IsUnpaidCash(current.cashAsked)) current.cashPart = part;
  return result;
}

// ---- at the start

void DeleteStaleFiles(bool requestsToo) {
  for (auto& files : settings.posFiles) {
    disk.Delete(files.status + ".~st");
    auto request = FindFile(files.request);
    disk.Delete((request.empty() ? files.request : request) + ".~rq");
    if (!requestsToo) continue;
    disk.Delete(files.status);
    SecretText text;
    if (!request.empty() && ReadFile(request, text) &&
        !IsWord(FunctionCode(Trimmed(ValueOf(text, kCommand))).value_or(0)))
      disk.Delete(request);
  }
}

}  // namespace hostlink
