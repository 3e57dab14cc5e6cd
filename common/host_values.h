// What the host may leave open.
#pragma once

#include <optional>
#include <string>

// A number above 0. A column of blanks or zeros says nothing, and then it is as it was asked:
//   auto total = Dito(registro(5, 16)).value_or(pedido);
std::optional<long long> Dito(const std::string& numero);

// Whether an amount above 0 lies within the limits. One of 0 is none.
bool DentroDosLimites(long long valor, long long minimo, long long maximo);
