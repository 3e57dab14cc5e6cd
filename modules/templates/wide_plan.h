// A plan of instalments in the wide layout: 90 columns, amounts and rates with two decimals.
#pragma once

#include "modules/templates/result_display.h"

namespace modelo {

std::vector<std::string> LinhasParcelasLargas(const PlanoParcelas&);

}  // namespace modelo
