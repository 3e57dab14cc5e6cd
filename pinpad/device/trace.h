// The day's trace beside the program: a line for each call, with lengths in place of what went in and out.
#pragma once

#include "pinpad/device/core.h"

namespace quelvo {

void TraceCall(const char* name, std::initializer_list<Argument>, int result, const std::string& trouble = "",
    bool waiting = false);  // a line that only says once more that the customer is awaited is left out
void DeleteOldTraces();     // after a week

}  // namespace quelvo
