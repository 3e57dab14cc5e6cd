// What the forms of the card-prefix query have in common.
#pragma once

#include "common/zarod.h"

namespace olvar {

const ModuleTexts& PackageTexts();  // the caption of every box

class TFrmMod : public TFrmBase {
 public:
  ui::Panel pnCaptura{pnCorpo}, pnBotoes{pnCorpo, ui::Line};

 protected:
  const ModuleTexts& Texts() override { return PackageTexts(); }
  ui::Panel& Captura() override { return pnCaptura; }
};

// One of the items: its value. -1: the operator gives up
int Escolhe(int mensagem, int titulo, std::vector<ui::Item> itens);
bool EscolheProdutoDoMenu();  // where the reply has such a menu; the choice is then in KALVOR_PRODUTO_MENU

}  // namespace olvar
