#include "client/base_form.h"

namespace client {

const ModuleTexts& TextosDoPrograma() {
  static const ModuleTexts textos("ClientTrivo", "Módulo Principal - v"_w);
  return textos;
}
int Caixa(const std::string& texto, int icone) { return MsgBox(texto, TextosDoPrograma().TITULO_APLICACAO, icone); }

}  // namespace client
