// The base of the forms behind the pinpad's administration menu.
#pragma once

#include "modules/acquirers/marlo/marlo.h"

namespace marlo {

struct TFrmAdmPin_Mod : modelo::TFrmAdmPin_Mod {
  explicit TFrmAdmPin_Mod(const std::string& titulo) {
    lbTitulo.Caption = titulo;
    edCodigoRede.Visible = modulo.fechaCom10269 = false;
  }
  bool GravaCamposKalvor() override {
    return modelo::TFrmAdmPin_Mod::GravaCamposKalvor() && Grava(KALVOR_REDE_DESTINO, kRede);
  }
};

}  // namespace marlo
