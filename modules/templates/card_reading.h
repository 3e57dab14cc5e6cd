// Reads a card inside a module, asks the host for its network and checks that it is the module's.
//
//   if (!LeCartaoDaRede(&lbMensagem, {.redeEspecial = "1", .titulo = Msg(1686)})) return Encerra(801);
//   if (!LeCartaoDaRede(&lbMensagem, {.consulta = kPrefixo, .tipoVenda = kVendaDebito, .rede = 125})) return Encerra();
#pragma once

#include <optional>

#include "modules/templates/module_form.h"

namespace modelo {

enum ConsultaDoCartao {
  kSoLeitura,    // the host is not asked
  kPrefixo,      // the whole card-prefix query, with products and card data
  kSoPrefixo,    // its message alone; the pinpad may want the card once more
  kRedeDestino,  // the network is in KALVOR_REDE_DESTINO already, its rules for the card are wanted
};

struct LeituraCartao {
  ConsultaDoCartao consulta = kSoLeitura;
  std::optional<Valor> tipoVenda = kVendaCredito;  // none: it stays
  const char* redeEspecial = nullptr;              // KALVOR_REDE_ESPECIAL; none: it stays
  bool leCartao = true;                            // false: the query is for the card that is in the fields
  std::string titulo = {};     // of the card screen. A query has one of its own for each kind of sale,
  bool permiteDigitar = true;  // and then the shop's settings say whether the card may be typed
  int rede = 0;                // the only one that serves; 0: any
  std::string outraRede = "Cartão Inválido"_w;
  // With a text, a refused query is told to the operator and the card is given back. The text asks for a chip card.
  std::string retireCartao = {};
};

// Answers nobody. False: given up or refused, as the fields say. After a query that passed they hold the preset
// refusal, for nothing is sold yet. The label may be null.
bool LeCartaoDaRede(Label* lbMensagem, const LeituraCartao&);

}  // namespace modelo
