// Numbers of instalments for which the host makes no proposal.
#pragma once

#include "modules/generic/generico.h"

namespace generico {

struct ParcelasDoPos : NumParcelas {  // the POS's, else typed
  using NumParcelas::NumParcelas;
  void Preenche() override { Ligado::Preenche(); }
};
struct ParcelasSemLimite : ParcelasDoPos {
  using ParcelasDoPos::ParcelasDoPos;
  bool Valida(modelo::TFrmMod& form) override { return Numero(Valor(), 0) >= 1 || Recusa(form, 1031); }
};

}  // namespace generico
