#include "common/host_values.h"

#include "common/texts.h"

std::optional<long long> Dito(const std::string& numero) {
  auto valor = Numero(numero, 0);
  return valor > 0 ? std::optional(valor) : std::nullopt;
}
bool MesmoNumero(const std::string& a, const std::string& b) { return Numero(a, -1) == Numero(b, -2); }
bool DentroDosLimites(long long valor, long long minimo, long long maximo) {
  return valor > 0 && valor >= minimo && (maximo <= 0 || valor <= maximo);
}
