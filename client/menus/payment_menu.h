// Payments of bills and invoices, and their cancellations.
#pragma once

namespace client {

bool OferecePagamentos(bool semOPDV);  // semOPDV: whatever the POS allows for this request
void MostraPagamentos(bool comFatura = true);

}  // namespace client
