// One cheque, given in one of the ways that the host allows.
#pragma once

#include "modules/banking/jasko/forms.h"
#include "modules/templates/cheque_entry.h"

namespace jasko {

struct TipoEntradaCheque : Rotulo, ComboBox {  // its hint names the chosen way
  enum Tipo { kNenhum = -1, kLeituraCMC7, kPrimeiraLinha, kDigitacaoCMC7 };
  explicit TipoEntradaCheque(Panel& painel);
  Tipo Escolhido() const { return Chosen() ? Tipo(Chosen()->Value) : kNenhum; }
  bool EscolheCMC7();  // for a line that the POS sent: chosen and locked. False when no way takes a CMC7
};

// Writes the way into Dado(0), and the CMC7 or the 29 digits of the first line into Dado(1). It asks for no PIN.
class TFrmColetaDadosChq_Trn : public TFrmTrn_Mod {
 public:
  TipoEntradaCheque cbTipoEntrada{pnCaptura};
  DadosCheque cheque{pnCaptura};

  TFrmColetaDadosChq_Trn();
  void IniciaCamposForm() override;
  bool ValidaCamposForm() override;
  bool GravaCamposKalvor() override;

 protected:
  std::string LinhaDoCheque() const;
  void PedeOutroCheque();

 private:
  void cbTipoEntradaChange();
};

}  // namespace jasko
