// What a card wants to know at the pump, and what it says to the goods of a sale: one name list.
#pragma once

#include "modules/fuel/tarmel/card_data.h"

namespace tarmel {

struct Sale {
  std::string_view amount, products, hostProducts, parameters;
};
std::string CaptureFlags(const CardData&, const Sale&);

}  // namespace tarmel
