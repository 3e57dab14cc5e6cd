// What the forms of this library have in common: a panel for the input, "Confirma" and "Retorna".
#pragma once

#include "common/zarod.h"

struct TFrmPedido : TFrmBase {
  ModuleTexts textos{"Zarod.bpl", "Módulo Principal - v"_w};
  ui::Panel pnCaptura{pnCorpo}, pnBotoes{pnCorpo, ui::Line};
  ui::Button btConfirma{pnBotoes, Msg(553), &TFrmPedido::btConfirmaClick, Msg(46)};
  ui::Button btRetorna{pnBotoes, Msg(554), [this] { ModalResult = ui::mrCancel; }, Msg(48)};

  virtual void btConfirmaClick() { ModalResult = ui::mrOk; }
  const ModuleTexts& Texts() override { return textos; }
  ui::Panel& Captura() override { return pnCaptura; }
};
