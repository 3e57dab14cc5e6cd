// Finds out who made the pinpad: first by asking it in the language that all makers share, then by trying theirs.
#pragma once

#include "pinpad/helpers/serial/maker.h"

namespace zorvic {

// The port is open afterwards when a maker was found, and closed otherwise. Fills in the identification.
MakerPtr Detect(Pinpad&);

}  // namespace zorvic
