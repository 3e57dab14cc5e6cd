// The chip tables that the pinpad keeps, and what it can do with them.
#pragma once

#include "pinpad/device/quelvo.h"

namespace pinpad {

int AtualizaTabelaEmv(PPHandle*);  // loads what is out of date from the host; 0: the card can be read now
void VerificaSuporteMAID_CTLS();   // several applications, contactless: for the host's messages and the next opening

}  // namespace pinpad
