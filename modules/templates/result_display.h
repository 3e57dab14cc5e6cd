// Shows the operator what a consultation has brought.
#pragma once

#include <string>
#include <vector>

namespace modelo {

// The last reply: a receipt, records, an instalment plan, or else the host's text. Only a receipt can be printed, where
// TModulo::ImprimeCupom says so before. True: the operator wants it printed, and ImprimeCupom says that too.
bool FrmImprime_Mod(const std::string& titulo);
// The same for lines that a module has put together itself
bool FrmImprime_Mod(const std::string& titulo, const std::vector<std::string>& linhas, bool podeImprimir = true);

std::string CartaoNaTela(const std::string& numero, const std::string& separador = {});  // "123456******1234"

}  // namespace modelo
