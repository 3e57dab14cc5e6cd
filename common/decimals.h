// What a POS says of quantities and of the price of a unit.
#pragma once

#include "platform/base/decimal.h"

// With the decimals that the POS or its host has announced
Decimal Quantidade(const std::string& texto);
Decimal PrecoDaUnidade(const std::string& texto);
// Digits of a POS that has announced other decimals than the host counts get the comma that they mean: "2000" with two
// is "20,00". 0 announces nothing: our own answer to a list of goods says it where the host has named none.
std::string ComCasasDoPos(const std::string& numero, long long doPos, long long doHost);
// The host's decimals, "EXP_QTD:", take the place of the POS's, whose quantities stay what they are.
void TrataCasasDoHost();
// For a host that counts pieces: "12" for "12,00". What is no whole number stays as it came, for the host to refuse.
std::string SemCasas(const std::string& quantidade);
void GravaSemCasas(unsigned campo);  // all items of the POS's list, for a message that sends them as they stand
