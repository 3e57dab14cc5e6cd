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

int Caixa(const std::string& texto, int icone = bxError);  // in front of the POS; the focus goes back there

// ---- windows are created when they are first needed, shown many times, and freed when the program ends

void GuardaJanela(std::shared_ptr<void> janela);
void LiberaJanelas();

template <class F>
F& Janela() {  // Janela<TFrmAdm>().Show();
  if (!Frm<F>) GuardaJanela(std::shared_ptr<F>(CreateForm<F>()));
  return *Frm<F>;
}

}  // namespace client
