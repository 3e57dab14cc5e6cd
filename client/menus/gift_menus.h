// Which operation with a gift card is wanted. The choice goes into the fields.
#pragma once

namespace client {

bool EscolheOperacaoGift(bool cancelamento);  // false: given up, and the POS has its answer

}  // namespace client
