// The menu of an administrative request that names no network.
#pragma once

#include "client/menus/open_menu.h"
#include "helpers/operators/operators.h"

namespace client {

// The handlers are bound to the buttons here, while Habilita alone decides which of them can be
// pressed. Mostra is the way in from outside.
class TFrmAdm : public TFrmMenuAberto {
 public:
  Button SbtCartao{PnlMainMenu, "&1 - " + Msg(383), &TFrmAdm::SbtCartaoClick};
  Button SbtConfigura{PnlMainMenu, "&2 - " + Msg(384), &TFrmAdm::SbtConfiguraClick};
  Button SbtUsuario{PnlMainMenu, "&3 - " + Msg(385), &TFrmAdm::SbtUsuarioClick};
  Button SbtReimpressao{PnlMainMenu, "&4 - " + Msg(386), &TFrmAdm::SbtReimpressaoClick};
  Button SbtCancelamento{PnlMainMenu, "&5 - " + Msg(336), &TFrmAdm::SbtCancelamentoClick};
  // This option and the next name their network and parameter here and ask for no operator, unlike
  // the four that pass through Autoriza.
  Button SbtMarloAdm{PnlMainMenu, "&6 - " + Msg(1721), [this] { Chama("MarloAdm", "0005", 0); }};
  Button SbtVisanetOutros{PnlMainMenu, "&7 - " + Msg(1722), [this] { Chama("MenuOutros", "0125", 9); }};

  TFrmAdm() { lbTitulo.Caption = Msg(475); }
  // Enabled anew at each showing, since the menu can return after an option was given up.
  void FormShow() override {
    Habilita();
    TFrmMenuAberto::FormShow();
  }
  void Mostra();

 private:
  void Habilita();

  void SbtCartaoClick();
  void SbtCancelamentoClick();
  void SbtConfiguraClick();
  void SbtUsuarioClick();
  void SbtReimpressaoClick();
  void Chama(const char* quem, const char* rede, int parametro);

  bool Autoriza(NivelOperador);  // false: the menu is back on the screen
  void MostraCartoes();

  // The flag of the ini file alone; SbtCartao may be enabled without it.
  bool btCartao_ = true;
};

}  // namespace client
