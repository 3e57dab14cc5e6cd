#include "tests/counter/diary.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <sstream>

#include "common/zarod.h"
#include "hostlink/codec.h"
#include "platform/audit/audit_file.h"

namespace counter {

void Note(Event event, const std::string& text) {
  auto line = char(event) + ToHex(text) + "\n";
  int file = open((ProgramFolder() + kDiary).c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0666);
  if (write(file, line.data(), line.size()) != ssize_t(line.size())) std::abort();
  close(file);
}
void EndDay(const std::string& fault) {
  Note(Event::kFault, fault);
  _exit(0);
}

std::string Seen::Line(const std::string& name) const { return LineOf(answer, name); }
std::string Seen::File(const std::string& name) { return Get(name); }
bool Visit::Success() const { return Numero(Line("009-000"), -1) == 0; }

// ---- bodies, as a case writes them

static std::vector<Secret> PinpadSecrets() {  // the longest first: a track holds the card's number
  std::vector<Secret> secrets;
  for (auto& line : Split(Get(kPinpadSecrets))) {
    auto tab = line.find('\t');
    Secret secret{"<" + line.substr(0, tab) + ">", line.substr(tab + 1)};
    if (secret.value.size() >= 8 && !std::ranges::count(secrets, secret.value, &Secret::value))
      secrets.push_back(secret);
  }
  std::ranges::stable_sort(secrets, std::greater{}, [](auto& secret) { return secret.value.size(); });
  return secrets;
}

static std::string Readable(std::string body, const std::vector<Secret>& secrets) {
  body.resize(std::min(body.rfind("VRSCLI:"), body.size()));  // the versions, with which every message ends
  for (auto& [name, value] : secrets) body = Replaced(body, value, name);
  constexpr std::string_view kRandomKey = "WKCRIP:";
  if (auto at = body.find(kRandomKey); at != body.npos) body.replace(at + kRandomKey.size(), 16, "<key>");
  std::string text;
  for (char c : body)
    text += c == '\0' ? "|" : std::uint8_t(c) < ' ' || c == '|' ? "<" + ToHex({&c, 1}) + ">" : std::string(1, c);
  return text;
}

static std::string Trail() {
  std::string lines;
  std::error_code none;
  for (auto& file : std::filesystem::directory_iterator(ProgramFolder() + "Audit", none)) {
    auto content = Get(file.path());
    audit::Reader reader(content, file.path().stem());
    for (audit::Record record; reader.Next(record);) lines += record.text + "\n";
  }
  return lines;
}

// ---- the events, in their order

namespace {
class Reading {
 public:
  Report Read() {
    report_.secrets = PinpadSecrets();
    for (auto& line : Split(Get(kLedger)))
      if (auto columns = Split(line, ";"); columns.size() == 4) states_[std::stoul(columns[2])] = columns[3];
    for (auto& line : Split(Get(kDiary))) Take(Event(line[0]), FromHex(line.substr(1)).value_or(""));
    EndVisit(log_.size());
    if (!report_.visits.empty()) report_.visits.back().audit = Trail();
    return report_;
  }

 private:
  void Take(Event event, const std::string& text) {
    if (event == Event::kFault) return report_.faults.push_back(text);
    if (event == Event::kVisit) {
      EndVisit(std::stoul(text));
      report_.visits.emplace_back();
    }
    if (report_.visits.empty()) return;  // the start of the program
    auto& visit = report_.visits.back();
    bool answered = answerAt_ || !visit.answer.empty();
    if (event == Event::kMessage) TakeMessage(visit, text, answered);
    if (event == Event::kAct) visit.screens.push_back(text);
    if (event == Event::kStop && !answered) visit.stops.push_back({int(visit.screens.size()), Turn(text)});
    if (event == Event::kAnswered && !answerAt_) answerAt_ = visit.story.size();
    if (event == Event::kInterim) TakeAnswer(visit, "intermediate answer", text);
    if (event == Event::kAnswer) TakeAnswer(visit, "answer", visit.answer = text);
    if (event == Event::kSaid) visit.story.push_back("POS " + text);
    if (event == Event::kWord) visit.story.push_back(visit.word = text);
    if (event == Event::kTrouble)
      for (auto& line : Split(text))
        visit.story.push_back("trouble: " + Readable(line, report_.secrets).substr(0, 200));
    if (event == Event::kKilled) visit.story.push_back("killed, and started again");
  }
  std::string Turn(const std::string& what) { return what + ":" + std::to_string(++turns_[what]); }

  void TakeMessage(Visit& visit, const std::string& event, bool answered) {
    std::istringstream in(event);
    unsigned long code, kind, number;
    in >> code >> kind >> number;
    auto body = event.substr(std::size_t(in.tellg()) + 1);
    static const std::map<unsigned long, std::string> kSettles = {
        {2, "undo unanswered "}, {130, "confirm "}, {131, "undo "}};
    if (auto settles = kSettles.find(code); settles != kSettles.end()) {
      constexpr std::size_t kNumber = 8;
      auto data = Readable(body.substr(kNumber), report_.secrets);
      bool empty = data.find_first_not_of('|') == data.npos;
      auto& sale = names_[std::stoul(body.substr(0, kNumber), nullptr, 16)];
      return visit.story.push_back(settles->second + sale + (empty ? "" : " " + data));
    }
    bool held = hostlink::Kind(kind) == hostlink::Kind::Hold, advice = hostlink::Kind(kind) == hostlink::Kind::Advice;
    auto text = std::to_string(code) + (held ? " held " : advice ? " advice " : " ") + Readable(body, report_.secrets);
    names_[number] = Turn(std::to_string(code));
    visit.messages.push_back({names_[number], text, held, answered, states_[number]});
    visit.bodies.push_back(body);
    visit.story.push_back(text);
  }

  void TakeAnswer(Visit& visit, const std::string& kind, const std::string& file) {
    visit.answers.push_back(file);
    Lines lines{Trim(kind + " " + LineOf(file, "009-000") + " " + LineOf(file, "030-000"))};
    for (auto& line : Split(file)) lines.push_back(Trim(Readable(line, report_.secrets)));
    auto at = std::exchange(answerAt_, {}).value_or(visit.story.size());
    visit.story.insert(visit.story.begin() + long(at), lines.begin(), lines.end());
  }

  void EndVisit(std::size_t logged) {
    auto from = std::exchange(logged_, logged);
    if (report_.visits.empty()) return;
    auto& visit = report_.visits.back();
    visit.pinpad = FromUtf8(log_.substr(from, logged - from));
    for (auto& line : Split(visit.pinpad)) {
      std::string time, pinpad, operation, what;
      std::istringstream(line) >> time >> pinpad >> operation >> what;
      if (what == "inicia") visit.operations.push_back(Turn(pinpad == "segundo" ? "segundo " + operation : operation));
    }
    turns_.clear();
    answerAt_.reset();
  }

  Report report_;
  const std::string log_ = Get(kPinpadLog);
  std::size_t logged_ = 0;
  std::map<unsigned long, std::string> states_, names_;  // by the number of a message
  std::map<std::string, int> turns_;
  std::optional<std::size_t> answerAt_;  // in the story
};
}  // namespace

Report ReadDiary() { return Reading().Read(); }

}  // namespace counter
