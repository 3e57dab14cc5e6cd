// A simulation: the station's text repeats what was asked. For the CRM 0 there is none, and for the CRM 1500 it is
// filled up to that length.
#include "platform/station/gbasmsb.h"

#include <string>

const char* PegaSolicitacao(
    const char* cnpj, const char* cpf, const char* crm, const char* uf, const char* dataReceita) {
  static std::string texto;
  texto = "ESTACAO";
  for (auto* dado : {cnpj, cpf, crm, uf, dataReceita}) (texto += ';') += dado;
  if (crm == std::string("1500")) texto.resize(1500, '*');
  return crm == std::string("0") ? nullptr : texto.c_str();
}
