#include "client/virtual_keyboard.h"

#include <stdexcept>

#include "client/base_form.h"

namespace client {

TVirtualKeyboard& Teclado() {
  static TVirtualKeyboard teclado;
  return teclado;
}
void TVirtualKeyboard::Abre() {
  // It types into the window in front. The number of a window, which it also takes, this desktop does not need.
  if (!habilitado_ || programa_.Start({"0", "vk.ini"})) return;
  CapturaErro(nullptr, std::runtime_error("vk.exe does not start"));
}
void TVirtualKeyboard::Fecha() {
  if (habilitado_) programa_.Stop();
}

}  // namespace client
