// The on-screen keyboard, a program of its own, for checkouts without keys. It is up while a request is handled.
#pragma once

#include "client/outside_program.h"

namespace client {

class TVirtualKeyboard {
 public:
  void Habilita(bool habilitado) { habilitado_ = habilitado; }
  void Abre();  // both do nothing where the shop has none
  void Fecha();

 private:
  bool habilitado_ = false;
  OutsideProgram programa_{"vk.exe"};
};
TVirtualKeyboard& Teclado();

}  // namespace client
