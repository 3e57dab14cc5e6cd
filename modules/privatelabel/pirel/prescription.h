// The prescription that goes with a sale: its prescriber and up to 20 products.
#pragma once

#include <optional>

namespace pirel {

// The number of products, each an occurrence of KALVOR_DADO_DA_MENSAGEM; none when the operator gives up. It
// answers nobody.
std::optional<int> FrmCapturaReceita_Mod();

}  // namespace pirel
