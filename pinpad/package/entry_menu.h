// How a card comes in: read on the pinpad, typed, or as a bar code. The fields decide where they leave no choice,
// otherwise the operator does.
#pragma once

#include <string>

#include "pinpad/package/state.h"

namespace pinpad {

class TFrmMod : public TFrmBase {  // the base of this package's forms
 protected:
  const ModuleTexts& Texts() override { return PackageTexts(); }
};

enum Entrada {
  kPinpad = 1,
  kDigitada,
  kCodigoDeBarras,
  kDesistiu,       // or there is no way: the answer fields hold the reason
  kPinpadSemMenu,  // as kPinpad, but nobody was asked
};
Entrada VerificaModoEntradaCartao(const std::string& titulo, bool pinpadDisponivel, bool mostraMenu);
Entrada EscolheEntrada(const std::string& titulo, bool pinpadDisponivel);  // always asks

}  // namespace pinpad
