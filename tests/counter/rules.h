// What must be true at the end of every day.
#pragma once

#include "tests/counter/day.h"

namespace counter {

void Judge(const Case&, const Day&, Report&);  // adds its faults; the day's folder is still there

bool HoldsAsTold(const Visit&, const Message&);  // the amount that the POS was told
bool HoldsAny(const Visit&);                     // the host has something of it, or had until the POS's word

// On a troubled day the POS may hear of another sale than on the good one. The amount that it is told must be the one
// that the host holds.
void CompareAmounts(const Case&, const Visit& good, const Visit&, Lines& faults);
void ComparePart(const Visit&, Lines& faults);  // of the amount, which is all that the POS may have been told

// The same was asked in another way: refused before the host holds anything, or host and POS get the same. With a card
// of the other kind that is the amount, and a PIN wherever the first one gives it.
void CompareTwins(const Visit& first, const Visit&, bool otherCard, Lines& faults);

// What the POS has listed behind the items of the good day is refused, comes back with a reason of its own, or has gone
// to the host as the first one has.
void CompareServed(const Visit& good, const Visit&, Lines& faults);

// What the pinpad asks the customer for is what the host is told.
void CompareAgreed(const Visit& good, const Visit&, Lines& faults);

// The visit as an expected text, with those lines of its answers that `expected` names, and with the lines of
// `expected` itself where they match
Lines Told(const Visit&, const std::string& expected);

}  // namespace counter
