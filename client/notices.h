// Texts that the operator only reads.
#pragma once

#include "client/base_form.h"

namespace client {

class Aviso {  // the operator's notice, on the screen for as long as the object lives
 public:
  explicit Aviso(const std::string& texto);
  ~Aviso();
  Aviso(const Aviso&) = delete;
};
std::string AvisoConectando();  // "Aguarde... Conectando Trivo..."

Label& Progresso();  // where steps without a window of their own report how far they are

}  // namespace client
