// Pure functions over texts. None of them throws, and only Padr and RightString shorten a text.
#include <algorithm>

#include "common/zarod.h"

static std::size_t Missing(const std::string& t, int n) {
  return n > 0 && t.size() < std::size_t(n) ? std::size_t(n) - t.size() : 0;
}

// ---- plain texts

std::string RemoveFormato(const std::string& t) {
  std::string plain = t;
  std::erase_if(plain, [](char c) { return std::string_view(",-./:\\").find(c) != std::string_view::npos; });
  return Trim(plain);
}
bool VerificaSeStringNumerica(const std::string& t) {
  return !t.empty() && t.find_first_not_of("0123456789") == std::string::npos;
}
long long Numero(const std::string& t, long long senao) {
  auto text = Trim(t);
  auto digits = text.substr(text.starts_with('-') || text.starts_with('+') ? 1 : 0);
  return VerificaSeStringNumerica(digits) && digits.size() <= 18 ? std::stoll(text) : senao;
}

// ---- amounts

std::string DollarCasasDec(const std::string& digitos, int casas) {
  auto digits = RemoveFormato(digitos);
  if (!VerificaSeStringNumerica(digits)) digits.clear();
  digits.erase(0, digits.find_first_not_of('0'));
  casas = std::max(casas, 0);
  digits = PreencherZerosEsquerda(digits, casas + 1);
  return casas == 0 ? digits : digits.insert(digits.size() - std::size_t(casas), ",");
}
std::string Dollar(const std::string& centavos) { return DollarCasasDec(centavos, 2); }
std::string EmReais(const std::string& centavos) { return Trim(centavos).empty() ? "" : Dollar(centavos); }

// ---- widths

std::string PreencherZerosEsquerda(const std::string& t, int n) { return std::string(Missing(t, n), '0') + t; }
std::string PreencherBrancosDireita(const std::string& t, int n) { return t + std::string(Missing(t, n), ' '); }
std::string JustificaDireita(const std::string& t, int n) { return std::string(Missing(t, n), ' ') + t; }
std::string CentralizaMensagem(const std::string& t, int n) {
  auto missing = Missing(t, n);
  return std::string(missing / 2, ' ') + t + std::string(missing - missing / 2, ' ');
}
std::string Padr(const std::string& t, int n) {
  return PreencherBrancosDireita(t, n).substr(0, std::size_t(std::max(n, 0)));
}
std::string RightString(const std::string& t, int n) {
  return t.substr(t.size() - std::min(t.size(), std::size_t(std::max(n, 0))));
}
std::string Replicate(char c, int n) { return std::string(std::size_t(std::max(n, 0)), c); }

// ---- parts

std::string Trecho(const std::string& t, std::size_t de, std::size_t ate) {
  return de < 1 || de > t.size() || ate < de ? "" : t.substr(de - 1, ate - de + 1);
}
std::vector<std::string> Separa(const std::string& t, std::string_view separador) {
  std::vector<std::string> pieces;
  for (std::size_t from = 0; from < t.size();) {
    auto to = separador.empty() ? t.size() : std::min(t.find(separador, from), t.size());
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

std::string Formata(const std::string& formato, std::initializer_list<Valor> valores) {
  std::string text;
  auto valor = valores.begin();
  for (std::size_t i = 0; i < formato.size(); ++i) {
    char next = formato[i] == '%' && i + 1 < formato.size() ? formato[i + 1] : '\0';
    if (next != '%' && next != 's' && next != 'd') {
      text += formato[i];
      continue;
    }
    ++i;
    if (next == '%')
      text += '%';
    else if (valor != valores.end())
      text += (valor++)->texto;
  }
  return text;
}

// ---- hexadecimal

static unsigned Nibble(char digit) { return unsigned(std::max(HexDigit(digit), 0)); }

std::string ConvBinarioZonado(const std::string& bytes) { return ToHex(bytes); }
std::string ConvZonadoBinario(const std::string& hex) {
  std::string bytes;
  for (std::size_t i = 0; i + 1 < hex.size(); i += 2) bytes += char(Nibble(hex[i]) << 4 | Nibble(hex[i + 1]));
  return bytes;
}
std::string ConvHexaBinarioStr(const std::string& hex) {
  std::string bits;
  for (char digit : hex)
    for (unsigned bit = 8; bit > 0; bit /= 2) bits += Nibble(digit) & bit ? '1' : '0';
  return bits;
}
