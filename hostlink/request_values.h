// The amounts and lists of a request, looked at before anybody acts on them.
#pragma once

#include <string>
#include <string_view>

namespace hostlink {

// KALVOR_VALOR_INVALIDO, KALVOR_LISTA_INTERROMPIDA, or 0 when nothing stands against the request
int FaultOf(std::string_view request);

// A litre costs "5,990": how many decimals the prices of this request have. 2 when it does not say so.
unsigned PriceDecimals(std::string_view request);
// As the field gets it. An amount is the same then for whoever drops its comma.
std::string FieldValue(unsigned id, std::string_view value, unsigned priceDecimals);

}  // namespace hostlink
