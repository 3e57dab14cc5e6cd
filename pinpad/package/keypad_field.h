// Digits typed on the pinpad, for the exports that ask for them.
#pragma once

#include <string>

namespace pinpad {

struct Campo {
  std::string textoPinpad, aviso, titulo;  // for the customer, for the operator
  int minimo, maximo;
};
int ObtemCampo(const Campo&);  // on the main pinpad, into KALVOR_DIGITADO_NO_PINPAD; as ObtemCampoPinpad

}  // namespace pinpad
