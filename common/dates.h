// Dates and times, as fields and screens have them.
#pragma once

#include <optional>
#include <string>

#include "platform/base/base.h"

std::optional<Date> ParseDate(const std::string& t);  // dd/mm/yyyy or ddmmyyyy, when that day exists
std::string DateText(Date data, const std::string& separador = "/");
Date MaisDias(Date data, int dias), MaisMeses(Date data, int meses);
bool DataAteHoje(const std::string& t);
std::string DataNaTela(const std::string& t);  // DDMMYYYY, or the latest such DDMM up to today, as dd/mm/yyyy; or ""
std::string DataComAno(const std::string& diaMes);  // DDMMYYYY, of the year that brings the day nearest to today
std::string HoraNaTela(const std::string& t);       // hhmmss as hh:mm:ss; "" when that is no time
std::string HoraAtual();                            // hhmmss
std::string ConverteData(
    const std::string& t, int layout, const std::string& separador);  // layout 0: YYYYMMDD, 5: DDMMYYYY
