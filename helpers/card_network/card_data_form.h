// Asks what the host wants to know besides the card: amount, last digits, security code, expiry date.
#pragma once

#include "helpers/card_network/card.h"

namespace olvar {

// `mostra` false: what would be asked is only prepared. False: the operator gives up, and the answer is a refusal.
bool ColetaDadosCartao(Cartao&, bool mostra);

}  // namespace olvar
