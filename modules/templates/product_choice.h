// The host offers products with a card, "PRODC:", and may authorise fewer of them: "PRODQ:".
#pragma once

#include "modules/templates/module_form.h"

namespace modelo {

// Those that the operator chooses, or all when as many may be authorised, become the products of the POS's lists. What
// the host says nothing of, a price or a name, is as the POS sent it for that code. False: given up, and the lists are
// as before.
bool FrmSel_Produtos(const std::string& titulo, const TTabela_Produtos&);

}  // namespace modelo
