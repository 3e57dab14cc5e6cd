#include "pinpad/simulator/script.h"

#include <algorithm>
#include <cctype>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <utility>
#include <vector>

#include "platform/base/latin.h"

namespace simulator {

// Every operation with its keys and their ordinary values, in the script's own language. "?" is a number that depends
// on the others, an empty value is none or depends on them too:
//   retira         how often the pinpad asks until the card is taken out: 2 for a chip in contact, otherwise 0
//   esquecido      the same for a card that somebody has left in before
//   digitos        what the customer types: 1234..., a PIN as short and a field as long as allowed
//   bloco, ksn     in place of the enciphered value and the key serial number
//   senha, cod     of a chip step: whether it took the PIN, and what the chip decided, by the result
//   dados          what a good pinpad answers
static const char* const kOrdinary = R"(
pinpad porta= serie=SIM0001 fabricante=SIMULADO modelo=SIMULADO semcontato=0 variosaid=1 capacidades=E0F0C8 estrito=0
pinpad esquecido=0
pinpad redes= chaves=3:1 injecao=0 info="                                 108A01 00"
abre
cartao t1= t2=0000111122223337=99122010000000000000 t3= tipo=03 aplic="CREDITO TESTE" cod= ind=0 app=1 retira=?
cartao emv=82023C009F3602000195050000008000
retirada
senha digitos=? bloco= ksn=
campo digitos=? bloco=
confirma tecla=0
pergunta resposta=1
analise
chip1 senha=? digitos=? bloco= ksn= cod= emv=82023C009F36020001950500000080009F270180
chip2 isr=1 cod= emv=82023C009F36020001950500000080009F270140
tabela mais=0
comando dados=
evento dados= t2=
apdu dados=
)";
// Of every operation but `pinpad`: the result of the start; a text for the operator, shown once; polls that wait; the
// result, and why it failed.
static const char* const kCommon = "inicio=0 texto= espera=3 st=0 erro=";

static bool IsNumber(const std::string& text) {
  return !text.empty() && std::ranges::all_of(text, [](unsigned char c) { return std::isdigit(c); });
}

std::string Entry::Text(const std::string& key, const std::string& otherwise) const {
  const auto& text = Text(key);
  return text.empty() || text == "?" ? otherwise : text;
}
int Entry::Number(const std::string& key, int otherwise) const {
  const auto& text = Text(key);
  if (text == "sempre" || (IsNumber(text) && text.size() > 9)) return 999'999'999;
  return IsNumber(text) ? std::stoi(text) : otherwise;
}

// ---- reading

namespace {

struct Operation {
  int line;
  std::vector<std::string> words;  // the name and its items, without quotes
};

std::vector<Operation> Read(std::istream& in) {
  std::vector<Operation> operations;
  std::string text;
  for (int line = 1; std::getline(in, text); ++line) {
    operations.push_back({line, {}});
    std::string word;
    bool begun = false, quoted = false;
    for (char c : text + ' ') {
      if (c == '#' && !begun) break;
      const bool blank = !quoted && std::isspace(static_cast<unsigned char>(c));
      if (blank && begun && word == ";") operations.push_back({line, {}});
      if (blank && begun && word != ";") operations.back().words.push_back(FromUtf8(word));
      if (blank) word.clear();
      begun = !blank;
      if (c == '"')
        quoted = !quoted;
      else if (!blank)
        word += c;
    }
    if (quoted) operations.back().words.push_back("\"");  // no operation has such a key
  }
  std::erase_if(operations, [](const Operation& o) { return o.words.empty(); });
  return operations;
}

std::pair<std::string, std::string> Split(const std::string& item) {
  const auto equals = std::min(item.find('='), item.size());
  return {item.substr(0, equals), item.substr(std::min(equals + 1, item.size()))};
}

std::map<std::string, Entry> Ordinary() {
  std::map<std::string, Entry> entries;
  auto set = [](Entry& entry, const std::string& item) { entry.Set(Split(item).first, Split(item).second); };
  std::istringstream table(kOrdinary), common(kCommon);
  for (const auto& [line, words] : Read(table))
    for (auto& entry = entries[words[0]]; const auto& item : words)
      if (item != words[0]) set(entry, item);
  for (const auto& [line, words] : Read(common))
    for (auto& [name, entry] : entries)
      for (const auto& item : words)
        if (name != "pinpad") set(entry, item);
  return entries;
}

}  // namespace

// Stops at a word that is not among the known ones, and says which there are.
template <class Known>
static void Check(const std::string& word, const Known& known, const std::string& place) {
  if (known.count(word)) return;
  std::string names;
  for (const auto& [name, value] : known) names += " " + name;
  throw std::runtime_error(place + ": unknown \"" + word + "\"; there are" + names);
}

Script::Script(const std::string& file, bool secondPinpad) : ordinary(Ordinary()) {
  settings = ordinary["pinpad"];
  if (file.empty()) return;
  std::ifstream in(file);
  if (!in) throw std::runtime_error(file + ": cannot be read");
  bool second = false;
  for (const auto& [line, words] : Read(in)) {
    const auto& operation = words[0];
    if (operation == "[segundo]" && words.size() == 1) {
      second = true;
      continue;
    }
    const auto place = file + ":" + std::to_string(line);
    Check(operation, ordinary, place);
    const Entry& usual = ordinary[operation];
    Entry entry = operation == "pinpad" ? settings : usual;
    for (const auto& item : words) {
      if (&item == &operation) continue;
      const auto [key, value] = Split(item);
      Check(key, entry.Items(), place);
      const bool number = usual.Text(key) == "?" || IsNumber(usual.Text(key));
      const bool endless = value == "sempre" && (key == "espera" || key == "retira" || key == "esquecido");
      if (number && !IsNumber(value) && !endless) throw std::runtime_error(place + ": " + key + "= takes a number");
      entry.Set(key, value);
    }
    if (second != secondPinpad) continue;
    if (operation == "pinpad")
      settings = entry;
    else
      entries_[operation].push_back(entry);
  }
}

bool Script::Take(const std::string& operation, Entry& entry) {
  auto& left = entries_[operation];
  if (left.empty()) {
    entry = ordinary.at(operation);
    return false;
  }
  entry = left.front();
  left.pop_front();
  return true;
}

}  // namespace simulator
