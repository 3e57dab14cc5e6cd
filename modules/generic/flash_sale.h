#pragma once

namespace generico {

void ExecutaFlashVenda();  // tells the host the totals of the shop's sales, and answers the POS

}  // namespace generico
