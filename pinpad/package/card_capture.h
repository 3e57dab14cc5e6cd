// Reads a card on the pinpad, as a step of the card form.
#pragma once

#include "pinpad/package/card_form.h"

namespace pinpad {

// True when a card was stored. False also when the operator will type it instead: the form then stays open for that.
// `semMenu`: nobody was asked how the card comes in, so typing may still be offered when the read is given up.
bool LeCartaoNoPinpad(TFrmCartao&, PPHandle*, bool semMenu);

}  // namespace pinpad
