// What follows from the host's reply once the pinpad has accepted the card.
#pragma once

#include "helpers/card_network/card.h"
#include "platform/forms/forms.h"

namespace olvar {

enum class Passo {
  kSegue,
  kRele,    // the card must be read again
  kRecusa,  // the fields hold the reason
};

// The product of the card that this sale is for. `filtro`: only products of the sale's own kind. `mantemProduto`: the
// product that was asked for stays when the card is read again.
Passo TrataServicoW(Cartao&, bool filtro, bool mantemProduto, ui::Label* lbMensagem);
void TrataLinhasCredito(Cartao&);  // a line of credit, when the host offers some

void TrataNomeBinConfigurado();  // the shop's own name for cards like this one

void Mostra(ui::Label* lbMensagem, const std::string& texto);  // at once; no label: nowhere
bool PresetaRecusaPropria(int mensagem);  // PresetaRecusa in place of all that the host said; false

}  // namespace olvar
