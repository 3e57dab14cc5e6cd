#include "common/decimals.h"

#include <algorithm>

#include "common/reply_lists.h"
#include "common/zarod.h"

Decimal Quantidade(const std::string& texto) { return Decimal(texto, NumeroDe(DORSEL_CASAS_QUANTIDADE, -1)); }
Decimal PrecoDaUnidade(const std::string& texto) {
  return Decimal(texto, std::max(2LL, NumeroDe(DORSEL_EXPOENTE_VALOR_UNITARIO)));
}
std::string SemCasas(const std::string& quantidade) {
  auto marca = quantidade.find_last_of(",.");
  bool inteira = marca != quantidade.npos && quantidade.find_first_not_of('0', marca + 1) == quantidade.npos;
  return inteira ? quantidade.substr(0, marca) : quantidade;
}
void GravaSemCasas(unsigned campo) {
  for (unsigned i = 0; auto& quantidade : Occurrences(campo)) Grava(campo, SemCasas(Trim(quantidade)), i++);
}
