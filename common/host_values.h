// Numbers that the host may leave open, or write with other zeros in front.
#pragma once

#include <optional>
#include <string>

// A number above 0. A column of blanks or zeros says nothing, and then it is as it was asked:
//   auto total = Dito(registro(5, 16)).value_or(pedido);
std::optional<long long> Dito(const std::string& numero);

// "5" and "05" are the same number. "x" and "x" are not.
bool MesmoNumero(const std::string& a, const std::string& b);

// Whether an amount above 0 lies within the limits. One of 0 is none.
bool DentroDosLimites(long long valor, long long minimo, long long maximo);
