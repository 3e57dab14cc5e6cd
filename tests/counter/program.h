// One start of the program, with the host, the POS and the operator around it. It has a process of its own, forked from
// one that never runs the program or a host: static fields and windows would outlast a second start.
#pragma once

#include "tests/counter/day.h"

namespace counter {

// Both return when the process has ended; the diary tells the rest.
bool RunProgram(const Case&, const Day&);                                // true: it was killed, as the day wants it
void RunProgramAgain(const Case&, const Day&, const Visit& beforeKill);  // the POS says the word that it still owes

}  // namespace counter
