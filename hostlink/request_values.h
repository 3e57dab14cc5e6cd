// The values and lists of a request, looked at before anybody acts on them.
#pragma once

#include <string>
#include <string_view>

namespace hostlink {

// KALVOR_VALOR_INVALIDO, KALVOR_LISTA_INTERROMPIDA, or 0 when nothing stands against the request
int FaultOf(std::string_view request);

// A POS writes "529.982.247-25", "01/06/2024" or "12,5". Its field gets each value in one form, so that no module has
// to clean any.
class PlainValues {
 public:
  explicit PlainValues(std::string_view request);
  std::string Of(unsigned id, std::string_view value) const;
  const std::string& AreaCode() const { return areaCode_; }  // that stands in front of the telephone: "(11)98765-4321"

 private:
  unsigned priceDecimals_;
  std::string areaCode_, repeatedCode_;
  bool dayAsItCame_, mayBeMonth_;
};

}  // namespace hostlink
