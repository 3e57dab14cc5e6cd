// What a message does, as its flag. After all but a query the host waits to be told whether it holds. The host may
// approve a part of the amount: what that means, and whether the POS hears of an amount, follows from here.
//
//   constexpr TDescritorTransacao TrnVendaMilhas{240, MERCADORIA, {...}};
#pragma once

#include "hostlink/kalvor.h"

enum Negocio : std::uint16_t {
  CONSULTA = 0,
  INTEIRO = 1,       // paid whole or not at all: a bill, a load, a withdrawal ...
  MERCADORIA = 2,    // the card may pay a part of the goods
  CANCELAMENTO = 3,  // of what was sold, which may have been a part
  SEM_VALOR = 4,     // nobody pays: a registration, a new PIN
  INFORMACAO = 5,    // nobody pays and nothing is held: a balance, an address
};

constexpr Negocio QueNegocio(const TDescritorTransacao& trn) {
  if (trn.flag == INFORMACAO) return SEM_VALOR;
  if (trn.flag > INTEIRO) return Negocio(trn.flag);
  switch (trn.code) {  // these say it themselves, with every network
    case 18:           // pre-authorisations
    case 32:           // debit
    case 34:
    case 36:
    case 37:  // financed
    case 38:
    case 40:
    case 56:  // credit
      return MERCADORIA;
    case 35:
    case 54:
    case 55:
    case 65:  // of an invoice
    case 74:  // of a withdrawal
      return CANCELAMENTO;
    case 22:  // addresses
    case 29:  // balances
    case 41:
    case 108:  // a card is unblocked
    case 109:  // a new PIN
      return SEM_VALOR;
  }
  return Negocio(trn.flag);
}

// It asks and that is all: the host holds nothing.
constexpr bool SoPergunta(const TDescritorTransacao& trn) { return trn.flag == CONSULTA || trn.flag == INFORMACAO; }
