// The texts for the operator: one table, in which a shop may replace single ones.
#include <dlfcn.h>

#include <fstream>
#include <map>
#include <stdexcept>

#include "common/zarod.h"

struct Message {
  std::string text;
  bool isDecoded = false;  // few of them are ever shown
};
static std::map<long long, Message> messages;  // by number

static std::string Decoded(const std::string& text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    char next = text[i] == '\\' && i + 1 < text.size() ? text[i + 1] : '\0';
    if (next != 'n' && next != 'r' && next != '\\') {
      plain += text[i];
      continue;
    }
    plain += next == 'n' ? '\n' : next == 'r' ? '\r' : '\\';
    ++i;
  }
  auto latin = FromUtf8(plain);
  return ToUtf8(latin) == plain ? latin : plain;  // people also write INI files in the other way
}

static std::string TableFile() {
  auto file = FindFile("Mensagens.tsv");
  Dl_info own;
  if (!file.empty() || !dladdr(&messages, &own)) return file;
  std::string library = own.dli_fname;  // a program that lies elsewhere finds the table beside this library
  return library.substr(0, library.rfind('/') + 1) + "Mensagens.tsv";
}

void CarregaMsg() {
  std::map<long long, Message> texts;
  std::map<std::string, long long> numbers;  // by the name with which a text is replaced, unless that is "Msg0043"
  std::ifstream table(TableFile());
  bool cut = false;
  for (std::string line; std::getline(table, line);) {
    cut = table.eof();
    if (line.ends_with('\r')) line.pop_back();
    auto name = line.find('\t') + 1, text = line.find('\t', name) + 1;
    if (name == 0 || text == 0 || text == line.size() || line.find('\t', text) != line.npos) continue;
    auto number = Numero(line.substr(0, name - 1), 0);
    if (number < 1) continue;  // headings
    texts[number].text = line.substr(text);
    if (text > name + 1) numbers[UpperCase(line.substr(name, text - name - 1))] = number;
  }
  // Behind a last line without its end whole questions may be missing, unless it is an editor that has saved it so.
  constexpr long long kInEveryVersion = 2557;
  if (texts.empty() || (cut && texts.rbegin()->first < kInEveryVersion))
    throw std::runtime_error("Mensagens.tsv falta ou está danificado. Instale o programa novamente."_w);

  IniFile changes("IdiomaCliente.ini");
  auto last = texts.rbegin()->first;
  for (auto& key : changes.Keys("Mensagem")) {
    auto name = UpperCase(key);
    if (!numbers.contains(name) && name.starts_with("MSG") && name.size() == 7)
      numbers[name] = Numero(name.substr(3), 0);
    if (auto number = numbers[name]; number >= 1 && number <= last) texts[number].text = changes.Text("Mensagem", key);
  }
  messages = std::move(texts);
}

std::string LeMensagens(int numero) {
  if (messages.empty()) CarregaMsg();
  auto found = messages.find(numero);
  if (found == messages.end()) return "";
  auto& message = found->second;
  if (!std::exchange(message.isDecoded, true)) message.text = Decoded(message.text);
  return message.text;
}
