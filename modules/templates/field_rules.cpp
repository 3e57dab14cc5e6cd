#include "modules/templates/field_rules.h"

namespace modelo {

bool Positivo(const std::string& texto) {
  auto numero = Trim(texto);
  return VerificaSeStringNumerica(numero) && numero.find_first_not_of('0') != std::string::npos;
}
std::string QuantidadeInvalida(int maximo) { return Formata(Msg(1312), {1, maximo}); }

}  // namespace modelo
