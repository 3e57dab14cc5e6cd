// The first digits of the card that was read, in a field of their own.
#include "hostlink/cards.h"
#include "hostlink/fields.h"

namespace hostlink {

void KeepCardPrefix(FieldStore& fields) {
  auto number = fields.Value(KALVOR_TRILHA_2);
  if (number.empty())
    number = fields.Value(fields.Text(KALVOR_TIPO_OPERACAO_CARTAO) == "2" ? KALVOR_CARTAO : KALVOR_CARTAO_DIGITADO);
  if (number.starts_with("CMT:")) number.remove_prefix(4);
  if (number.size() > 1) fields.Write(DORSEL_BIN, 0, std::string(number.substr(0, 6)));
}

}  // namespace hostlink
