// What the networks with credit and debit cards have besides the credit sale.
#pragma once

#include "modules/privatelabel/template/transaction.h"

namespace privatelabel {

// Each answers the POS.
void VendeADebito();
void ConsultaSaldo(TipoVenda, const char* rede);

}  // namespace privatelabel
