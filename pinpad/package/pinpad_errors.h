// A failed step of the pinpad, as the operator and the POS see it.
#pragma once

#include <string>

#include "pinpad/package/state.h"

namespace pinpad {

// Puts a refusal with the pinpad's own text into the answer fields, or shows a box for what no customer can cause.
// Returns that text; "" when the pinpad gave none. Cancelled (8) is no error.
std::string TrataErros(PPHandle*, int codigo);

void TrataErroKalvor(const FieldError&, const std::string& rotina);

int PCharToInt(const std::string& texto);  // -1 when it is no number

}  // namespace pinpad
