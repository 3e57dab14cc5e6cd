// Gas vouchers of two issuers: sale, cancellation, and the validation of a voucher's code.
#pragma once

#include "modules/loyalty/template/loyalty.h"
#include "modules/templates/code_choice.h"

namespace ulvan {
using namespace loyalty;

struct TProdutoVale : CodigoNome {
  long long valor, minimo, maximo;  // cents
};
struct TUlvanMain : TModulo {
  TUlvanMain() : TModulo("Ulvan.bpl", "Ulvan - v") {}
  std::vector<CodigoNome> operadoras;  // the gas distributors of the issuer
  std::vector<TProdutoVale> produtos;  // of the one that was chosen
};

enum Emissor { kFendra = 82, kUltragaz = 137 };  // their networks

Tela FrmVenda;  // the issuer's network is in the fields
Tela FrmFendra_Cnc, FrmUltragaz_Cnc, FrmValidaCodigo_Ultragaz;

}  // namespace ulvan
