// What the customer types on the pinpad, a PIN or a field. It comes enciphered, into KALVOR_BLOCO_SENHA.
#pragma once

#include <functional>
#include <string>

#include "pinpad/package/card_fields.h"

namespace pinpad {

struct Digitacao {
  const char* nome;  // of the step, in the audit
  PPHandle* pinpad;
  std::string titulo, pedido;  // for the operator
  // As in Run. It may have to start several times, so nothing that it sends may be wiped before the step has ended.
  std::function<int()> inicia;
  std::function<int(PPOutput& valor, PPOutput& texto)> consulta;
};
// On the card form. 0: typed. -1: the operator or the time limit ended it; otherwise what the pinpad answered.
int ColetaDigitacao(const Digitacao&, PPOutput& valor);

// A value of 16 characters goes to the host with the 19th and 20th of the key record that it was enciphered with.
void GravaDigitacao(std::string_view valor, std::string_view chave);

// The card number under which the pinpad enciphers. "": that of the card it read
Secret CartaoDaDigitacao(std::size_t maximo);

// A fleet asks the PIN of the driver, whose card was read after the vehicle's. While `coleta` runs his card stands in
// the vehicle's place. What he types goes to KALVOR_BLOCO_SENHA_MOTORISTA, and the vehicle's PIN stays where it was.
int ComCartaoDoMotorista(const std::function<int()>& coleta);

}  // namespace pinpad
