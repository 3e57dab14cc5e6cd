// What the chip steps share with reading cards and PINs.
#pragma once

#include "pinpad/device/core.h"

namespace quelvo {

int OldTables(PPHandle&, std::string& networks);  // two digits with their number, then four characters for each
Secret CardNumber(const char* given, std::string_view track2);  // else the track up to "="

struct PinPrompt {
  std::string text;
  int minimum, maximum;
};
PinPrompt ReadPrompt(std::string_view parameters);

}  // namespace quelvo
