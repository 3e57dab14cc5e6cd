// What must be true at the end of every day.
#pragma once

#include "tests/counter/day.h"

namespace counter {

void Judge(const Case&, const Day&, Report&);  // adds its faults; the day's folder is still there

// On a troubled day the POS may hear of another sale than on the good one. The amount that it is told must be the one
// that the host holds.
void CompareAmounts(const Visit& good, const Visit&, Lines& faults);

// The visit as an expected text, with those lines of its answers that `expected` names, and with the lines of
// `expected` itself where they match
Lines Told(const Visit&, const std::string& expected);

}  // namespace counter
