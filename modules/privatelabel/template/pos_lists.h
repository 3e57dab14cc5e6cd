// A list that the POS has sent in columns, a field for each.
#pragma once

#include <algorithm>

#include "modules/templates/item_list.h"

namespace privatelabel {

// The first column has a gap, or an item without a value in one of the others.
inline bool ListaIncompleta(std::initializer_list<unsigned> colunas) {
  int itens = modelo::ItensNoCampo(*colunas.begin());
  return modelo::ListaInterrompida(*colunas.begin()) ||
         std::ranges::any_of(colunas, [&](unsigned coluna) { return modelo::ItensNoCampo(coluna) < itens; });
}

}  // namespace privatelabel
