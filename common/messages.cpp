// The texts for the operator: one table, in which a shop may replace single ones.
#include <dlfcn.h>

#include <fstream>
#include <map>
#include <stdexcept>

#include "common/zarod.h"

constexpr int kLast = 2568;
static std::vector<std::string> messages;  // by number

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
  std::vector<std::string> texts(kLast + 1);
  std::map<std::string, int> numbers;  // by the name with which a text is replaced
  for (int i = 1; i <= kLast; ++i) numbers["MSG" + PreencherZerosEsquerda(std::to_string(i), 4)] = i;

  std::ifstream table(TableFile());
  bool any = false;
  for (std::string line; std::getline(table, line);) {
    if (line.ends_with('\r')) line.pop_back();
    auto columns = Separa(line, "\t");
    auto number = Numero(line.substr(0, line.find('\t')), 0);
    if (columns.size() != 3 || number < 1 || number > kLast) continue;  // headings
    texts[std::size_t(number)] = Decoded(columns[2]);
    if (!columns[1].empty()) numbers[UpperCase(columns[1])] = int(number);
    any = true;
  }
  if (!any) throw std::runtime_error("Mensagens.tsv");

  IniFile changes("IdiomaCliente.ini");
  for (auto& name : changes.Keys("Mensagem"))
    if (auto number = numbers.find(UpperCase(name)); number != numbers.end())
      texts[std::size_t(number->second)] = Decoded(changes.Text("Mensagem", name));
  messages = std::move(texts);
}

std::string LeMensagens(int numero) {
  if (messages.empty()) CarregaMsg();
  return numero >= 1 && numero <= kLast ? messages[std::size_t(numero)] : "";
}
