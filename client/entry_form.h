// A window that asks the operator for something, with "Confirma" and "Retorna".
#pragma once

#include "client/base_form.h"

namespace client {

class TFrmEntrada : public TFrmMod {
 public:
  Panel pnCaptura{pnCorpo}, pnBotoes{pnCorpo, Line};
  Button btConfirma{pnBotoes, Msg(553), &TFrmEntrada::btConfirmaClick, Msg(46)};
  Button btRetorna{pnBotoes, Msg(554), &TFrmEntrada::btRetornaClick, Msg(48)};

  virtual void btConfirmaClick() = 0;
  virtual void btRetornaClick() { ModalResult = mrCancel; }

 protected:
  Panel& Captura() override { return pnCaptura; }
};

}  // namespace client
