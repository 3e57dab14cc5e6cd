// What a POS says of quantities and of the price of a unit.
#pragma once

#include "platform/base/decimal.h"

// With the decimals that the POS or its host has announced
Decimal Quantidade(const std::string& texto);
Decimal PrecoDaUnidade(const std::string& texto);
// For a host that counts pieces: "12" for "12,00". What is no whole number stays as it came, for the host to refuse.
std::string SemCasas(const std::string& quantidade);
void GravaSemCasas(unsigned campo);  // all items of the POS's list, for a message that sends them as they stand
