// Data of the fiscal receipt that some services cannot do without.
//
//   if (!ExigeDadosDoCupom({kCupomFiscal, kDataFiscal, kCodigoOperador})) return;
#pragma once

#include "modules/templates/module_form.h"

namespace modelo {

struct DadoDoCupom {
  unsigned campo;
  int falta;  // the message when it is blank
};
inline constexpr DadoDoCupom kCupomFiscal{DORSEL_CUPOM_FISCAL, 1123}, kDataFiscal{DORSEL_DATA_CUPOM, 1124},
    kHoraFiscal{DORSEL_HORA_CUPOM, 1134}, kCodigoOperador{DORSEL_OPERADOR, 1125},
    kCodigoSupervisor{DORSEL_MATRICULA_CONFERENTE, 1135};

// False: the POS has left one out. The operator has seen which, and the POS has its refusal.
inline bool ExigeDadosDoCupom(std::initializer_list<DadoDoCupom> dados) {
  for (auto [campo, falta] : dados)
    if (Trim(LeCampo(campo)).empty()) return AvisaENega(falta);
  return true;
}

}  // namespace modelo
