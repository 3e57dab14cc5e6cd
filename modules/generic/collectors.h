// Each asks the operator for one thing between two messages to the host. True: it is in the fields.
#pragma once

namespace generico {

bool FrmColetaCampoQtde();            // of products, up to what the host authorises
bool FrmColetaCampoEAN();             // of a voucher
bool FrmColetaCampoEAN13CodProd();    // of a card to be activated: stands for the card number
bool FrmColetaCampoCodigoUnitario();  // the same
bool FrmColetaCampoCodBarra(bool fatura);
bool FrmColetaValorRecarregado(unsigned cartao);  // the value of this card of an activation, within the host's limits

}  // namespace generico
