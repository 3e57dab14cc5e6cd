// A menu that stands for a request. With a single option open it presses that one by itself, once each time it is
// shown; with none the POS is told so.
//
//   struct TFrmPagamentos : TFrmMenu {
//     Button SbtPagtoConta{PnlMainMenu, "&1 - Corresp. Bancário", &TFrmPagamentos::SbtPagtoContaClick};
#pragma once

#include "client/requests.h"

namespace client {

class TFrmMenu : public TFrmRequisicao {
 public:
  Panel PnlMainMenu{pnCorpo, Column}, pnEncerra{pnCorpo, Column};
  Button SbtEncerrar{pnEncerra, Msg(330), &TFrmMenu::SbtEncerrarClick};

  void FormShow() override;      // the answer until an option says otherwise is "Finalizado pelo Operador"
  void FormActivate() override;  // also when a form over it has closed
  virtual void SbtEncerrarClick();

 protected:
  void Encerra();  // closes the menu and answers with the fields as they stand

 private:
  void TCliqueTimer();
  Timer TClique{*this, 10, &TFrmMenu::TCliqueTimer};
  bool bAutoClique_ = false;
};

}  // namespace client
