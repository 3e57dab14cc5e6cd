// The host offers products with a card, "PRODC:", and may authorise fewer of them: "PRODQ:".
#pragma once

#include "modules/templates/module_form.h"

namespace modelo {

// Those that the operator chooses, or all when as many may be authorised, become the products of the POS's lists. What
// the host says nothing of, a price or a name, is as the POS sent it for that code. False: given up, and the lists are
// as before.
bool FrmSel_Produtos(const std::string& titulo, const TTabela_Produtos&);

// The same for a network that gives unit values decimals of their own (DORSEL_EXPOENTE_VALOR_UNITARIO). Chosen products
// keep the host's digits; where all are taken, quantities and values with more than two decimals get their comma.
// Gives the sum of the unit values in cents; none: given up.
std::optional<long long> FrmSel_ProdutosComCasas(const std::string& titulo, const TTabela_Produtos&);
long long SomaValoresUnitarios();  // the same sum of the products as the POS has sent them

}  // namespace modelo
