#include "pinpad/simulator/log.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <ctime>
#include <iterator>

#include "platform/base/base.h"
#include "platform/base/text.h"

namespace simulator {

static const char* const kResults[] = {"feito", "aguarde", "aguarde", "leia de novo", "processe o chip",
    "tabelas vencidas", "falha", "negado pelo cartao", "cancelado", "erro no chip", "erro de leitura",
    "cartao retirado", "aplicacao vencida", "use o chip", "negado pelo host", "comunicacao fechada",
    "cartao nao aceito", "tabelas vencidas", "tabelas vencidas", "negado", "leia em outro modo", "insira o cartao"};

void Log::Note(const std::string& operation, const std::string& what) {
  if (file_.empty()) return;
  std::FILE* out = file_ == "-" ? stderr : std::fopen(file_.c_str(), "a");
  if (!out) return;
  const std::time_t now = Now().time_since_epoch().count();
  char clock[16];
  std::strftime(clock, sizeof clock, "%T", std::gmtime(&now));
  std::fprintf(out, "%s %s %-9s %s\n", clock, pinpad_.c_str(), operation.c_str(), ToUtf8(what).c_str());
  if (out != stderr) std::fclose(out);
}

// " name=value"; nothing for what is not there
static std::string Item(const char* name, const std::string& value) {
  return value.empty() || value == "0" ? "" : std::string(" ") + name + "=" + value;
}
static std::string Length(const char* name, const char* text) {
  return Item(name, std::to_string(std::string(text).size()));
}
static std::string Length(const char* name, PPInput input) {
  return Item(name, std::to_string(input.data ? std::max(input.size, 0) : 0));
}

void Log::Start(const std::string& operation, const PP_Request& r) {
  std::string line = "inicia";
  line += Item("valor", r.amount) + Item("troco", r.cashBack) + Length("cartao", r.cardNumber);
  line += Length("chave", r.key) + Length("dados", r.data) + Length("itens", r.items);
  for (const auto& service : r.services) line += Length("servico", service);
  line += Item("modo", std::to_string(r.mode)) + Item("minimo", std::to_string(r.minimum)) +
          Item("maximo", std::to_string(r.maximum));
  Note(operation, line);
}

void Log::End(const std::string& operation, int result, const PP_Answer& a) {
  const bool known = result >= 0 && result < static_cast<int>(std::size(kResults));
  std::string line = std::to_string(result) + " " + (known ? kResults[result] : "sem opiniao");
  if (*a.text) line += std::string(" \"") + a.text + "\"";
  line += Length("trilha1", a.track1) + Length("trilha2", a.track2) + Length("trilha3", a.track3);
  if (*a.chip) line += " tipo=" + std::string(a.chip, 35, 2) + " \"" + Trim(std::string(a.chip, 32)) + "\"";
  line += Length("digitado", a.pin) + Length("ksn", a.ksn) + Item("decisao", a.decision);
  line += Item("numero", std::to_string(a.number)) + Item("dados", std::to_string(a.size));
  Note(operation, line);
}

void Log::Display(std::string text) {
  auto isDigit = [](unsigned char c) { return std::isdigit(c) != 0; };
  constexpr int kLongestAmount = 7;  // more digits are a telephone or a document
  if (hidden_ || std::ranges::count_if(text, isDigit) > kLongestAmount) std::ranges::replace_if(text, isDigit, '*');
  const auto first = Trim(text.substr(0, 16)), second = Trim(text.substr(std::min<std::size_t>(16, text.size())));
  Note("visor", '"' + first + (first.empty() || second.empty() ? "" : " ") + second + '"');
}

}  // namespace simulator
