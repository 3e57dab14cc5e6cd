#include "tests/counter/rules.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include "common/zarod.h"
#include "hostlink/request_values.h"
#include "tests/counter/diary.h"

namespace counter {

// ---- the expected text

static Lines ExpectedLines(const std::string& expected) {
  Lines lines;
  for (auto& line : Split(FromUtf8(expected)))
    if (!Trimmed(line).empty()) lines.push_back(Trim(line));
  return lines;
}
static bool IsAnswer(const std::string& line) {
  return line.starts_with("answer") || line.starts_with("intermediate answer");
}
// The names of the lines that stand below each answer
static std::vector<Lines> NamedLines(const Lines& expected) {
  std::vector<Lines> named;
  for (auto& line : expected) {
    if (IsAnswer(line)) named.emplace_back();
    if (BeginsWithLineName(line) && !named.empty()) named.back().push_back(line.substr(0, 7));
  }
  return named;
}

Lines Told(const Visit& visit, const std::string& expected) {
  auto wanted = ExpectedLines(expected);
  auto named = NamedLines(wanted);
  named.resize(visit.answers.size());
  Lines told;
  auto names = named.begin();
  for (auto line = visit.story.begin(); line != visit.story.end(); ++line) {
    if (!BeginsWithLineName(*line)) told.push_back(Trim(*line));
    if (!IsAnswer(*line)) continue;
    auto end = std::find_if_not(line + 1, visit.story.end(), BeginsWithLineName);
    for (auto& name : *names++) {
      auto found = std::find_if(line + 1, end, [&](auto& other) { return other.starts_with(name); });
      told.push_back(found != end ? *found : name + " =");
    }
  }
  for (std::size_t i = 0; i < std::min(told.size(), wanted.size()); ++i)
    if (Matches(wanted[i], told[i])) told[i] = wanted[i];
  return told;
}

static void CompareText(const Case& c, const Visit& visit, Lines& faults) {
  auto wanted = ExpectedLines(c.expected), told = Told(visit, c.expected);
  if (told == wanted) return;
  auto [is, should] = std::ranges::mismatch(told, wanted);
  std::string fault = "the case has no expected text.\n";
  if (!wanted.empty())
    fault = "the text differs in its line " + std::to_string(is - told.begin() + 1) +
            "\n  expected: " + (should != wanted.end() ? *should : "(its end)") +
            "\n  happened: " + (is != told.end() ? *is : "(its end)") + "\n";
  fault += "If this is right, it is:\n      .expected = R\"(\n" + Joined(told, "        ");
  fault.insert(fault.size() - 1, ")\"");
  faults.push_back(fault + "Any line of the answer may be added below it:\n" + Joined(Split(visit.answer), "        "));
}

// ---- the money

bool HoldsAny(const Visit& visit) {
  return !visit.Line("027-000").empty() ||
         std::ranges::any_of(visit.messages, [](auto& message) { return message.state == "confirmed"; });
}
// The numbers in a text, without zeros in front: "12,50|0300" has 1250 and 300.
static Lines Numbers(const std::string& text) {
  auto digits = RemoveFormato(text);
  std::ranges::replace_if(
      digits, [](char c) { return c < '0' || c > '9'; }, '\n');
  auto numbers = Split(digits);
  for (auto& number : numbers) number.erase(0, number.find_first_not_of('0'));
  return numbers;
}
static std::string Cents(const Visit& visit, const std::string& line) {  // empty: none, or 0,00
  auto numbers = Numbers(visit.Line(line));
  return numbers.empty() ? "" : numbers[0];
}
static void CompareBooks(const Case& c, const Day& day, const Visit& visit, Lines& faults) {
  if (!visit.Success() && !visit.Line("027-000").empty()) faults.push_back("a refusal with a reference");
  auto told = Cents(visit, "003-000");
  // That of a cheque, about which an operator may ask in place of a payment, or one that the host has named
  bool cheque = c.request.starts_with("CHQ") || (day.trouble && Contains(c.request, " 005-000="));
  bool known = cheque || Contains(c.host, told);
  if (visit.Success() && !told.empty() && !known && !HoldsAny(visit))
    faults.push_back("the POS is told an amount, 003-000 = " + visit.Line("003-000") + ", and the host holds nothing");
  // By this line the customer has paid just that, whatever else the POS is told. So the host must have said it, in
  // twelve digits.
  auto part = Cents(visit, "243-000");
  bool ofHost = part == told || day.trouble || Contains(c.host + day.host, PreencherZerosEsquerda(part, 12));
  if (visit.Success() && !part.empty() && !ofHost)
    faults.push_back(
        "the POS is told that 243-000 = " + visit.Line("243-000") + " is paid, and the host has not said so");
  if (c.word.empty() && visit.Success()) return;
  int confirmed = 0;
  bool struck = false;  // a transaction that the case can do without on this day
  for (auto& message : visit.messages) {
    confirmed += message.state == "confirmed";
    struck |= message.held && day.name.starts_with(message.name + " ");
    if (message.state == "open") faults.push_back(message.name + " is still open at the host");
  }
  int most = visit.Success() && visit.word != "NCN" ? c.held : c.confirmedAtOnce;
  int least = visit.Success() ? most - (struck && most > 1) : 0;
  if (day.trouble) {  // an operator may choose cash in place of a card, a host's parameters another road with one step
    bool stands = visit.word == "CNF", sameRoad = day.trouble->kind == Trouble::kRequest;
    least = !stands ? 0 : sameRoad ? std::max(least, 1) : 1;
    most = stands ? std::max(most, int(visit.messages.size())) : c.confirmedAtOnce;
  }
  if (confirmed < least || confirmed > most)
    faults.push_back(
        Formata("the host has confirmed %d, and it should be %d (see .held and .confirmedAtOnce)", {confirmed, most}));
}

static bool Holds(const Message& message, const std::string& cents) {  // not as digits of a card or a PIN block
  auto body = message.text.substr(message.text.find(' '));
  return message.state == "confirmed" && std::ranges::count(Numbers(body), cents) > 0;
}
bool HoldsAsTold(const Visit& visit, const Message& message) {
  auto told = Cents(visit, "003-000");
  return !told.empty() && Holds(message, told);
}
// Cards that were activated together: the host holds the value of each, and the POS is told their sum.
static bool HoldsItsItems(const Visit& visit, const std::string& list) {
  long long sum = 0;
  std::string cents;
  for (int i = 1; !(cents = Cents(visit, list + std::to_string(1000 + i).substr(1))).empty(); ++i) {
    if (std::ranges::none_of(visit.messages, [&](auto& message) { return Holds(message, cents); })) return false;
    sum += Numero(cents, 0);
  }
  return std::to_string(sum) == Cents(visit, "003-000");
}
void CompareAmounts(const Case& c, const Visit& good, const Visit& visit, Lines& faults) {
  auto told = [](const Visit& v) { return !Cents(v, "003-000").empty(); };
  auto isHeld = [](const Visit& v) {
    return std::ranges::any_of(v.messages, [&](auto& message) { return HoldsAsTold(v, message); });
  };
  // A query may repeat the amount, a POS may name a sum of its own, and a cancellation by its number keeps the POS's.
  bool ofPos = std::ranges::count(Numbers(c.request), Cents(visit, "003-000")) > 0;
  bool asHeld = told(good) ? isHeld(good) : !HoldsAny(good) || !ofPos;
  if (visit.word == "CNF" && told(visit) && asHeld && !isHeld(visit) && !HoldsItsItems(visit, "127-") &&
      !HoldsItsItems(visit, "130-"))
    faults.push_back("the host does not hold the amount " + visit.Line("003-000") + " that the POS was told");
  std::set<std::string> held;
  for (auto& message : visit.messages)
    if (message.state == "confirmed" && !held.insert(message.text).second)
      faults.push_back("the host holds the same twice: " + message.text);
}

void ComparePart(const Visit& visit, Lines& faults) {
  if (!visit.Success()) return;
  auto told = Cents(visit, visit.Line("243-000").empty() ? "003-000" : "243-000"), cash = Cents(visit, "280-000");
  if (told != kPart)
    faults.push_back("the host has approved " + std::string(kPart) + " cents, and the POS hears " + told);
  if (Numero(cash, 0) > Numero(kPart, 0)) faults.push_back("the POS is told to hand out cash that nobody has paid");
}

// ---- the same in another way

static Lines WhatHostAndPosGet(const Visit& visit, bool otherCard) {
  Lines messages, answer;
  for (auto& [name, text, held, afterAnswer, state] : visit.messages)
    messages.push_back(otherCard ? name + (held ? " held" : "") + (Contains(text, "<pin") ? " with a PIN" : "") : text);
  for (auto& line : Split(visit.answer))  // an item may come back on another line
    if (otherCard ? line.starts_with("003-") || line.starts_with("009-") : !line.starts_with("027-"))
      answer.push_back(line.substr(0, 3) + line.substr(std::min<std::size_t>(line.size(), 7)));
  std::ranges::sort(answer);
  std::ranges::move(answer, std::back_inserter(messages));
  return messages;
}
void CompareTwins(const Visit& first, const Visit& visit, bool otherCard, Lines& faults) {
  if (!visit.Success() && std::ranges::none_of(visit.messages, &Message::held)) return;
  auto wanted = WhatHostAndPosGet(first, otherCard), got = WhatHostAndPosGet(visit, otherCard);
  wanted.resize(std::max(wanted.size(), got.size()));
  got.resize(wanted.size());
  auto [is, should] = std::ranges::mismatch(got, wanted);
  if (is != got.end()) faults.push_back("it should be the same:\n    " + *should + "\nand is:\n    " + *is);
}

void CompareServed(const Visit& good, const Visit& visit, Lines& faults) {
  if (!visit.Success()) return;
  Lines messages;
  for (auto& message : visit.messages) messages.push_back(RemoveFormato(message.text));
  auto isNamed = [&](const std::string& line) {
    return std::ranges::any_of(
        messages, [code = RemoveFormato(visit.Line(line))](auto& text) { return Contains(text, code); });
  };
  for (auto& line : Split(visit.answer)) {
    auto name = line.substr(0, std::min<std::size_t>(line.size(), 7)), first = name.substr(0, 4) + "001";
    bool key = Contains(" 541 515 367 ", " " + name.substr(0, 3) + " ");  // by these each item of its list is known
    bool reason = !visit.Line("121" + name.substr(3)).empty();
    if (!key || reason || name == first || !good.Line(name).empty()) continue;
    if (isNamed(first) && !isNamed(name))  // a sale may have nothing to do with the list
      faults.push_back("the POS hears that this is served, and no message has named it: " + line);
  }
}

static Lines AgreedAmounts(const Visit& visit) {
  constexpr std::string_view kAmount = "inicia valor=";
  Lines amounts;
  for (auto& line : Split(visit.pinpad))
    if (auto at = line.find(kAmount); at != line.npos)
      amounts.push_back(Split(line.substr(at + kAmount.size()), " ")[0]);
  return amounts;
}
void CompareAgreed(const Visit& good, const Visit& visit, Lines& faults) {
  if (!std::ranges::equal(good.messages, visit.messages, {}, &Message::text, &Message::text)) return;
  auto wanted = AgreedAmounts(good), got = AgreedAmounts(visit);
  if (got != wanted)
    faults.push_back("the host is told the same, and the pinpad asks for other amounts:\n" + Joined(got, "    ") +
                     "in place of\n" + Joined(wanted, "    "));
}

// ---- the next request

// A POS may send back what it was told: the list that it sells now, or the data of the sale that it cancels.
static bool IsAccepted(const std::string& answer) {
  auto lines = Split(answer);
  std::erase_if(lines, [](auto& line) { return line.starts_with("003-000"); });  // 0,00: nothing was paid
  return hostlink::FaultOf(Joined(lines)) == 0;
}

// ---- secrets

static std::vector<std::pair<std::string, std::string>> Places(const Case& c, const Report& report) {
  std::vector<std::pair<std::string, std::string>> places{{"audit", report.visits.back().audit}};
  for (auto& visit : report.visits) places.emplace_back(visit.Success() ? "answer" : "refusal", Joined(visit.answers));
  for (auto& file : std::filesystem::recursive_directory_iterator(ProgramFolder())) {
    auto name = file.path().string().substr(ProgramFolder().size());
    if (file.is_symlink() || !file.is_regular_file() || name.starts_with(kOwnFolder)) continue;
    std::pair place(name, Get(name));
    if (!std::ranges::count(c.files, place)) places.push_back(place);
  }
  return places;
}
static void SearchSecrets(const Case& c, Report& report) {
  auto secrets = report.secrets;
  std::erase_if(secrets, [](auto& secret) { return secret.name.starts_with("<chip"); });
  Lines belongs;
  for (auto* customer : Customers(c)) {
    for (auto& secret : customer->secrets) secrets.push_back({FromUtf8(secret), FromUtf8(secret)});
    for (auto& allowed : customer->belongs) belongs.push_back(FromUtf8(allowed));
  }
  for (auto& [place, content] : Places(c, report))
    for (auto& [name, value] : secrets) {
      auto found = name + " in " + place;
      if (Contains(content, value) && std::ranges::none_of(belongs, [&](auto& b) { return Matches(b, found); }))
        report.faults.push_back("a secret is given away: \"" + found + "\" (see .belongs)");
    }
}

void Judge(const Case& c, const Day& day, Report& report) {
  auto customers = Customers(c);
  auto& faults = report.faults;
  bool ranThrough = faults.empty();
  for (std::size_t i = 0; ranThrough && i < customers.size(); ++i) {
    Lines own;
    bool earlier = customers[i] != &c;
    if (day.IsGood() && !(earlier && customers[i]->expected.empty())) CompareText(*customers[i], report.visits[i], own);
    CompareBooks(*customers[i], earlier ? Day{} : day, report.visits[i], own);
    if (day.IsGood() && report.visits[i].Success() && !IsAccepted(report.visits[i].answer))
      own.push_back("a request with the lines of this answer is refused");
    for (auto& fault : own) faults.push_back((earlier ? Formata("earlier customer %d: ", {i + 1}) : "") + fault);
  }
  auto errors = day.trouble ? "" : Get("Erros/Erros.log");  // what is damaged may be reported there
  if (c.error.empty() ? !errors.empty() : day.IsGood() && !Contains(errors, FromUtf8(c.error)))
    faults.push_back("the error log holds: " + errors);
  if (ranThrough) SearchSecrets(c, report);
}

}  // namespace counter
