// A menu whose buttons run transactions of other modules. The shop says which are offered: "ClienteTrn.ini",
// [BOTOES_HABILITADOS].
#pragma once

#include <span>

#include "modules/templates/templates.h"

namespace rambel {
using namespace modelo;

enum Condicao {
  kSempre,
  kComCartao,   // the card is read first, and must be of the button's network
  kComRecarga,  // offered only where the host has sent its catalogue of top-ups
  kSemRecarga,  // only where it has not
};
struct TBotoes {
  const char *texto, *chave, *rede;
  Rotina rotina;
  int parametro;
  Condicao condicao = kSempre;
  TipoVenda tipoVenda = kVendaCredito;
};
extern const std::span<const TBotoes> Botoes, BotoesVenda, BotoesCancelamento;

}  // namespace rambel
