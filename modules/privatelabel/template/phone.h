// A transaction whose customer has no card but a mobile telephone.
#pragma once

#include "modules/privatelabel/template/transaction.h"

namespace privatelabel {

class TFrmTelefone_Trn : public TFrmTrn_Mod {
 public:
  Dado edDDD, edNumCelular;

 protected:
  explicit TFrmTelefone_Trn(int digitos);
  bool GravaTelefoneComoCartao(const char* rede, TipoVenda);  // for the card-prefix query
};

}  // namespace privatelabel
