// Dates as forms, fields and the host write them. None of these functions throws.
#include "common/zarod.h"
#include "platform/base/date.h"

using namespace std::chrono;

std::optional<Date> ParseDate(const std::string& t) {
  auto digits = Trim(t);
  if (digits.size() == 10 && digits[2] == '/' && digits[5] == '/') digits.erase(5, 1).erase(2, 1);
  return ReadDate(digits);
}
std::string DateText(Date data, const std::string& separador) {
  auto digits = [](long long n, int width) { return PreencherZerosEsquerda(std::to_string(n), width); };
  return digits(unsigned(data.day()), 2) + separador + digits(unsigned(data.month()), 2) + separador +
         digits(int(data.year()), 4);
}
Date MaisDias(Date data, int dias) { return Date(local_days(data) + days(dias)); }
Date MaisMeses(Date data, int meses) {
  auto date = data + months(meses);
  return date.ok() ? date : Date(date.year() / date.month() / last);
}
bool DataAteHoje(const std::string& t) {
  auto date = ParseDate(t);
  return date && *date <= Today();
}

std::string DataNaTela(const std::string& t) {
  auto digits = RemoveFormato(t);
  auto date = digits.size() == 4 ? LatestDay(digits) : ReadDate(digits);
  return date ? DateText(*date) : "";
}
std::string DataComAno(const std::string& diaMes) {  // a host's reply comes on New Year's night, too
  auto ano = int(Today().year());
  if (auto data = ParseDate(diaMes + std::to_string(ano))) {
    if (*data > MaisMeses(Today(), 6)) --ano;
    if (*data < MaisMeses(Today(), -6)) ++ano;
  }
  return diaMes + std::to_string(ano);
}
std::string HoraNaTela(const std::string& t) {
  auto digits = RemoveFormato(t);
  bool time = digits.size() == 6 && VerificaSeStringNumerica(digits) && Trecho(digits, 1, 2) < "24" &&
              Trecho(digits, 3, 4) < "60" && Trecho(digits, 5, 6) < "60";
  return time ? digits.insert(4, ":").insert(2, ":") : "";
}
std::string HoraAtual() {
  hh_mm_ss time(Now() - floor<days>(Now()));
  auto number = time.hours().count() * 10000 + time.minutes().count() * 100 + time.seconds().count();
  return PreencherZerosEsquerda(std::to_string(number), 6);
}
std::string ConverteData(const std::string& t, int layout, const std::string& separador) {
  auto digits = RemoveFormato(t);
  if (digits.empty()) return "00000000";
  if (layout == 0) digits = Trecho(digits, 7, 8) + Trecho(digits, 5, 6) + Trecho(digits, 1, 4);
  return Trecho(digits, 1, 2) + separador + Trecho(digits, 3, 4) + separador + Trecho(digits, 5, 8);
}
