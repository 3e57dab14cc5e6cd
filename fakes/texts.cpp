// Texts, numbers and dates: what the forms of this tree use of them.
#include <cstring>

#include "common/zarod.h"

std::string Trim(const std::string& t) {
  auto first = t.find_first_not_of(" \t\r\n");
  return first == std::string::npos ? "" : t.substr(first, t.find_last_not_of(" \t\r\n") - first + 1);
}
std::string UpperCase(const std::string& t) {
  std::string upper = t;
  for (char& c : upper)
    if (c >= 'a' && c <= 'z') c = char(c - 32);
  return upper;
}
std::string RemoveFormato(const std::string& t) {
  std::string plain;
  for (char c : t)
    if (!std::strchr(",-./:\\", c)) plain += c;
  return Trim(plain);
}
long long Numero(const std::string& t, long long senao) {
  auto text = Trim(t);
  std::size_t sign = text.starts_with('-') || text.starts_with('+') ? 1 : 0;
  bool digits = text.size() > sign && text.find_first_not_of("0123456789", sign) == std::string::npos;
  return digits && text.size() <= 18 ? std::stoll(text) : senao;
}
std::string PreencherZerosEsquerda(const std::string& t, int n) {
  return std::string(std::max(0, n - int(t.size())), '0') + t;
}

std::string Dollar(const std::string& centavos) {
  auto digits = PreencherZerosEsquerda(std::to_string(Numero(RemoveFormato(centavos), 0)), 3);
  return digits.substr(0, digits.size() - 2) + "," + digits.substr(digits.size() - 2);
}
std::string EmReais(const std::string& centavos) { return Trim(centavos).empty() ? "" : Dollar(centavos); }

std::string Formata(const std::string& formato, std::initializer_list<Valor> valores) {
  std::string text;
  auto valor = valores.begin();
  for (std::size_t i = 0; i < formato.size(); ++i) {
    if (formato[i] != '%' || i + 1 == formato.size()) {
      text += formato[i];
    } else if (formato[++i] == '%') {
      text += '%';
    } else if (valor != valores.end()) {
      text += (valor++)->texto;
    }
  }
  return text;
}

std::string Trecho(const std::string& t, std::size_t de, std::size_t ate) {
  return de < 1 || de > t.size() || ate < de ? "" : t.substr(de - 1, ate - de + 1);
}
std::vector<std::string> Separa(const std::string& t, std::string_view separador) {
  std::vector<std::string> pieces;
  for (std::size_t from = 0; from < t.size();) {
    auto to = std::min(t.find(separador, from), t.size());
    pieces.push_back(t.substr(from, to - from));
    from = to + separador.size();
  }
  return pieces;
}
std::string CopiaSubStringDelimitador(
    const std::string& t, const std::string& inicio, const std::string& fim, bool comInicio) {
  for (auto& piece : Separa(t, fim))
    if (UpperCase(piece).starts_with(UpperCase(inicio))) return comInicio ? piece : piece.substr(inicio.size());
  return "";
}
std::string Registro::operator()(std::size_t tamanho) {
  auto column = Trecho(dados, posicao + 1, posicao + tamanho);
  posicao += tamanho;
  return Trim(column);
}

// ---- dates

using namespace std::chrono;

std::optional<Date> ParseDate(const std::string& t) {
  auto digits = RemoveFormato(t);
  if (digits.size() != 8 || Numero(digits, -1) < 0) return {};
  int value = int(Numero(digits, 0));
  Date date{year(value % 10000), month(unsigned(value / 10000 % 100)), day(unsigned(value / 1000000))};
  return date.ok() ? std::optional(date) : std::nullopt;
}
std::string DateText(Date data, const std::string& separador) {
  auto two = [](unsigned n) { return PreencherZerosEsquerda(std::to_string(n), 2); };
  return two(unsigned(data.day())) + separador + two(unsigned(data.month())) + separador +
         std::to_string(int(data.year()));
}
bool DataAteHoje(const std::string& t) {
  auto date = ParseDate(t);
  return date && *date <= Today();
}
std::string DataNaTela(const std::string& t) {
  auto digits = RemoveFormato(t);
  int year = int(Today().year());
  bool semAno = digits.size() == 4;
  auto date = ParseDate(semAno ? digits + std::to_string(year) : digits);
  if (semAno && (!date || *date > Today())) date = ParseDate(digits + std::to_string(year - 1));
  return date ? DateText(*date) : "";
}
std::string HoraNaTela(const std::string& t) {
  auto digits = RemoveFormato(t);
  bool time =
      digits.size() == 6 && Trecho(digits, 1, 2) < "24" && Trecho(digits, 3, 4) < "60" && digits.substr(4) < "60";
  return time ? digits.insert(4, ":").insert(2, ":") : "";
}

// ---- documents

static int CheckDigit(const std::string& digits, int largestFactor) {
  int sum = 0, factor = 2;
  for (auto d = digits.rbegin(); d != digits.rend(); ++d) {
    sum += (*d - '0') * factor;
    factor = factor == largestFactor ? 2 : factor + 1;
  }
  return sum % 11 < 2 ? 0 : 11 - sum % 11;
}
static bool TwoCheckDigits(const std::string& t, std::size_t size, int largestFactor) {
  if (t.size() != size || t.find_first_not_of("0123456789") != std::string::npos) return false;
  return CheckDigit(t.substr(0, size - 2), largestFactor) == t[size - 2] - '0' &&
         CheckDigit(t.substr(0, size - 1), largestFactor) == t[size - 1] - '0';
}
bool VerificaCPF(const std::string& t) { return TwoCheckDigits(t, 11, 11); }
bool VerificaCNPJ(const std::string& t) { return TwoCheckDigits(t, 14, 9); }
bool VerificaEstado(const std::string& t) {
  static const std::string states = "SPMGRJRSSCPRESDFMTMSGOTOBASEALPBPEMARNCEPIPAAMAPFNACRRRO";
  return t.empty() || (t.size() == 2 && states.find(t) != std::string::npos && states.find(t) % 2 == 0);
}
