// Several cheques in one message: how many, and a grid with a row for each.
#pragma once

#include "modules/cheque/cheque/cheque.h"

namespace cheque {

// True: the rows are in the fields. The amounts must add up to DORSEL_VALOR_TOTAL.
bool FrmMult_Chq(int quantos), FrmMult_CMC7(int quantos), FrmCncMultiAut(int quantos);

// The number of cheques. The form hears it when it has been typed, and may have a list typed for it.
class QtdCheques : public Edit {
 public:
  QtdCheques(Panel& painel, std::function<bool(int quantos)> aoInformar);  // false: the list was given up

  int Quantos(int senao = 0) const { return int(Numero(Text(), senao)); }
  // The form has heard the number that stands here, or does so now. False: it was refused, or its list given up.
  bool Confere() { return Quantos() == informados_ || Informa(); }
  void Esquece() { informados_ = 1; }  // the list must be typed again

 private:
  bool Informa();

  const std::function<bool(int)> aoInformar_;
  int informados_ = 1;
};

}  // namespace cheque
