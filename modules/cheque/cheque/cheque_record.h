// The first line of a cheque as one text, in the layouts that "TipoEntChqManual" names.
#pragma once

#include <optional>
#include <string>

namespace cheque {

struct PrimeiraLinha {
  std::string compensacao, banco, agencia, conta, digito, numero, c3;
  std::optional<std::string> c1 = {}, c2 = {};  // where the network uses them
};

std::string RegistroSimples(const PrimeiraLinha&);  // five items with the byte 4 between them
std::string Registro70(const PrimeiraLinha&, const std::string& layout, bool daLista);
std::string RegistroF0(const PrimeiraLinha&, const std::string& layout);  // message 124 has the same

}  // namespace cheque
