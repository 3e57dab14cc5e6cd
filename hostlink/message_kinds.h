// What follows from the kind of a message, and what from its code, for every network.
#pragma once

#include "hostlink/fields.h"
#include "hostlink/kalvor.h"

constexpr Negocio QueNegocio(const TDescritorTransacao& trn) {  // whether or not the host holds it
  return trn.flag == INFORMACAO ? SEM_VALOR : trn.flag;
}
// It asks and that is all: the host holds nothing.
constexpr bool SoPergunta(const TDescritorTransacao& trn) { return trn.flag == CONSULTA || trn.flag == INFORMACAO; }

// Terms of payment that only a message with a row for them can tell the host. By code, with every network: 32 to 40 are
// debit, 56 credit, 18 a pre-authorisation, 73 and 77 withdrawals; 35, 54, 55 and 74 cancel, where nothing comes back
// on top of the amount.
struct TermoDoPagamento {
  unsigned campo;
  std::initializer_list<int> mensagens;
};
inline constexpr TermoDoPagamento kTermosDoPagamento[] = {
    {DORSEL_DATA_PREDATADO, {32, 37, 56, 73, 77}},
    {DORSEL_VALOR_ENTRADA, {18, 32, 34, 37, 40, 56, 73, 77}},  // with 36 and 38 it holds the values of the instalments
    {DORSEL_VALOR_ENTRADA_ADM, {18, 32, 34, 35, 36, 37, 38, 40, 54, 55, 56, 73, 74, 77}},
};
