// The program's main window. It is seen for two seconds, owns the icon beside the clock, and closing it ends the
// program.
#pragma once

#include "client/base_form.h"

namespace client {

class TFrmSplash : public Form {
 public:
  TFrmSplash();
  void FormShow() override;
  void FormActivate() override;
  TrayIcon icone;

 private:
  void TmrSplashTimer();
  Label lbTitulo{*this, "Client Trivo"};
  Panel pnCorpo{*this};
  Label lbVersao{pnCorpo};
  Timer TmrSplash{*this, 2000, &TFrmSplash::TmrSplashTimer};
};

void FinalizaClienteTrivo();  // tells the POS by a file, and ends the program

}  // namespace client
