// Documents and bills whose digits check each other. A text that is not made of digits fails every check.
#include "common/zarod.h"

// Digits from the right times 2, 3 ... largestFactor, and again from 2
static int WeightedSum(const std::string& digits, int largestFactor) {
  int sum = 0, factor = 2;
  for (auto d = digits.rbegin(); d != digits.rend(); ++d) {
    sum += (*d - '0') * factor;
    factor = factor == largestFactor ? 2 : factor + 1;
  }
  return sum;
}

// ---- documents

static bool EndsWithTwoCheckDigits(const std::string& t, int largestFactor) {
  for (auto at : {t.size() - 2, t.size() - 1}) {
    int rest = WeightedSum(t.substr(0, at), largestFactor) % 11;
    if (t[at] - '0' != (rest < 2 ? 0 : 11 - rest)) return false;
  }
  return true;
}
bool VerificaCPF(const std::string& t) {
  return t.size() == 11 && VerificaSeStringNumerica(t) && EndsWithTwoCheckDigits(t, 11);
}
bool VerificaCNPJ(const std::string& t) {
  auto digits = t.size() == 15 && t[0] == '0' ? t.substr(1) : t;
  return digits.size() == 14 && VerificaSeStringNumerica(digits) && EndsWithTwoCheckDigits(digits, 9);
}
bool VerificaEstado(const std::string& t) {
  static constexpr std::string_view kStates = "SPMGRJRSSCPRESDFMTMSGOTOBASEALPBPEMARNCEPIPAAMAPFNACRRRO";
  if (t.empty()) return true;
  for (std::size_t i = 0; i < kStates.size(); i += 2)
    if (kStates.substr(i, 2) == UpperCase(t)) return true;
  return false;
}

// ---- bills

static char Modulus10(const std::string& digits) {
  int sum = 0, factor = 2;
  for (auto d = digits.rbegin(); d != digits.rend(); ++d, factor = 3 - factor) {
    int product = (*d - '0') * factor;
    sum += product / 10 + product % 10;
  }
  return char('0' + (10 - sum % 10) % 10);
}
static char Modulus11(const std::string& digits) {
  int digit = 11 - WeightedSum(digits, 9) % 11;
  return char('0' + (digit > 9 ? 1 : digit));
}

bool ValidaModulo10(const std::string& t, int n, int posicao) {
  if (n < 1 || n > int(t.size()) || posicao < 1 || posicao > int(t.size()) || !VerificaSeStringNumerica(t))
    return false;
  auto digits = t;
  if (n != posicao) digits.erase(3, 1);  // the general digit of a bar code stands fourth, among those that it checks
  return Modulus10(digits.substr(0, std::size_t(n) - 1)) == t[std::size_t(posicao) - 1];
}
// Most tax slips, and some utility bills, say by their third digit that all their check digits are modulus 11.
static char DigitOfLine(const std::string& digits, const std::string& line) {
  bool eleven = line.size() > 2 && line[0] == '8' && (line[2] == '8' || line[2] == '9');
  if (!eleven) return Modulus10(digits);
  int rest = WeightedSum(digits, 9) % 11;
  return char('0' + (rest < 2 ? 0 : 11 - rest));
}
bool ValidaBlocoCodigoBarras(const std::string& bloco, const std::string& linha) {
  return bloco.size() > 1 && VerificaSeStringNumerica(bloco) &&
         DigitOfLine(bloco.substr(0, bloco.size() - 1), linha) == bloco.back();
}
bool ValidaCodigoBarrasLidoTitulo(const std::string& codigo) {
  return codigo.size() == 44 && VerificaSeStringNumerica(codigo) &&
         Modulus11(std::string(codigo).erase(4, 1)) == codigo[4];
}
bool ValidaCodigoBarrasCompletoTitulo(const std::string& linha) {
  if (linha.size() < 33 || linha.size() > 47 || !VerificaSeStringNumerica(linha)) return false;
  auto line = linha + std::string(47 - linha.size(), '0');
  return ValidaCodigoBarrasLidoTitulo(
      Trecho(line, 1, 4) + Trecho(line, 33, 47) + Trecho(line, 5, 9) + Trecho(line, 11, 20) + Trecho(line, 22, 31));
}
bool ValidaCodigoBarrasCompletoConvenio(const std::string& linha) {  // or the code itself, as a scanner reads it
  if ((linha.size() != 48 && linha.size() != 44) || !VerificaSeStringNumerica(linha)) return false;
  auto code = linha;
  if (linha.size() == 48)  // each block ends with a digit of its own
    code = Trecho(linha, 1, 11) + Trecho(linha, 13, 23) + Trecho(linha, 25, 35) + Trecho(linha, 37, 47);
  return DigitOfLine(code.erase(3, 1), linha) == linha[3];
}
