// What every window of the program has in common, and how a window is kept.
#pragma once

#include "common/zarod.h"

namespace client {
using namespace ui;

const ModuleTexts& TextosDoPrograma();  // the version, and "Módulo Principal - v1.0.0.0", the caption of every box

class TFrmMod : public TFrmBase {
 protected:
  const ModuleTexts& Texts() override { return TextosDoPrograma(); }
};
int Caixa(const std::string& texto, int icone = bxError);

// The one window of its class: created when it is first needed, and shown many times. Janela<TFrmAdm>().Show();
template <class F>
F& Janela() {
  static F& janela = *CreateForm<F>().release();  // the toolkit ends before the last statics do
  return janela;
}

}  // namespace client
