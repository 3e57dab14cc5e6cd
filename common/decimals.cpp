#include "common/decimals.h"

#include <algorithm>

#include "common/reply_lists.h"
#include "common/zarod.h"

Decimal Quantidade(const std::string& texto) { return Decimal(texto, NumeroDe(DORSEL_CASAS_QUANTIDADE, -1)); }
Decimal PrecoDaUnidade(const std::string& texto) {
  return Decimal(texto, std::max(2LL, NumeroDe(DORSEL_EXPOENTE_VALOR_UNITARIO)));
}
std::string ComCasasDoPos(const std::string& numero, long long doPos, long long doHost) {
  bool outras = doPos > 0 && doPos != doHost && VerificaSeStringNumerica(Trim(numero));
  return outras ? DollarCasasDec(numero, int(std::min(doPos, 18LL))) : numero;
}
void TrataCasasDoHost() {
  auto doPos = NumeroDe(DORSEL_CASAS_QUANTIDADE), doHost = Numero(VerificaServico5String("EXP_QTD:"), -1);
  if (doHost < 0) return;
  for (unsigned i = 0; auto& quantidade : Occurrences(DORSEL_PRODUTO_QTD))
    Grava(DORSEL_PRODUTO_QTD, ComCasasDoPos(quantidade, doPos, doHost), i++);
  Grava(DORSEL_CASAS_QUANTIDADE, doHost);
}
std::string SemCasas(const std::string& quantidade) {
  auto marca = quantidade.find_last_of(",.");
  bool inteira = marca != quantidade.npos && quantidade.find_first_not_of('0', marca + 1) == quantidade.npos;
  return inteira ? quantidade.substr(0, marca) : quantidade;
}
void GravaSemCasas(unsigned campo) {
  for (unsigned i = 0; auto& quantidade : Occurrences(campo)) Grava(campo, SemCasas(Trim(quantidade)), i++);
}
