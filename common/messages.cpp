// The texts for the operator: one table, in which a shop may replace single ones.
#include <dlfcn.h>

#include <fstream>
#include <map>
#include <stdexcept>

#include "common/zarod.h"

constexpr int kLast = 2568;
struct Message {
  std::string text;
  bool isDecoded = false;  // few of them are ever shown
};
static std::vector<Message> messages;  // by number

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
  std::vector<Message> texts(kLast + 1);
  IniFile changes("IdiomaCliente.ini");
  auto changed = changes.Keys("Mensagem");
  std::map<std::string, int> numbers;  // by the name with which a text is replaced
  if (!changed.empty())
    for (int i = 1; i <= kLast; ++i) numbers["MSG" + PreencherZerosEsquerda(std::to_string(i), 4)] = i;

  std::ifstream table(TableFile());
  bool any = false;
  for (std::string line; std::getline(table, line);) {
    if (line.ends_with('\r')) line.pop_back();
    auto name = line.find('\t') + 1, text = line.find('\t', name) + 1;
    if (name == 0 || text == 0 || text == line.size() || line.find('\t', text) != line.npos) continue;
    auto number = Numero(line.substr(0, name - 1), 0);
    if (number < 1 || number > kLast) continue;  // headings
    texts[std::size_t(number)].text = line.substr(text);
    if (!changed.empty() && text > name + 1) numbers[UpperCase(line.substr(name, text - name - 1))] = int(number);
    any = true;
  }
  if (!any) throw std::runtime_error("Mensagens.tsv");

  for (auto& name : changed)
    if (auto number = numbers.find(UpperCase(name)); number != numbers.end())
      texts[std::size_t(number->second)].text = changes.Text("Mensagem", name);
  messages = std::move(texts);
}

std::string LeMensagens(int numero) {
  if (messages.empty()) CarregaMsg();
  if (numero < 1 || numero > kLast) return "";
  auto& message = messages[std::size_t(numero)];
  if (!std::exchange(message.isDecoded, true)) message.text = Decoded(message.text);
  return message.text;
}
