// The parts of the library that outlive a call, and how they start.
#pragma once

#include <string_view>

#include "hostlink/disk.h"
#include "hostlink/receipts.h"
#include "hostlink/settlement.h"

namespace hostlink {

extern SystemDisk disk;
extern Receipts receipts;
extern Settlement settlement;

bool IsStarted();                                                // before that only the field functions work
int Start(const char* configuration, bool deleteStaleRequests);  // KalvorInicializa
int Restart(const char* configuration);                          // KalvorReInicializa, after the settings have changed

// The host says what this terminal may do. The seconds taken, or -402 with the reason in field 1027.
int OpenTerminal();
void KeepForOpening(std::string_view items);  // KalvorConfigura: "PrefixosAbertura[0]=MAID:1<#>..."

}  // namespace hostlink
