// A menu that waits for the operator also when a single option is open, unless the request itself says what is wanted.
#pragma once

#include "client/menus/menu.h"

namespace client {

class TFrmMenuAberto : public TFrmMenu {
 public:
  void FormActivate() override {}
  void Pressiona(Button& opcao) {  // as soon as the running handler has returned; the menu need not be on the screen
    opcao_ = &opcao;
    TPressiona.Enabled = true;
  }

 private:
  void TPressionaTimer() {
    TPressiona.Enabled = false;
    opcao_->Click();
  }
  Timer TPressiona{*this, 1, &TFrmMenuAberto::TPressionaTimer};
  Button* opcao_ = nullptr;
};

}  // namespace client
