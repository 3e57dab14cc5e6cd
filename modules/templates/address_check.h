// The host checks the CPF and the address of a card's holder ("AVS").
#pragma once

#include "modules/templates/linked_field.h"

namespace modelo {

// One item of the address, with its label. The POS may send all but floor, flat and block, which have no field. It is
// checked where it is given a message: it must be there, a CEP whole, a CPF with the right check digits.
struct ItemEndereco : Rotulo, Ligado<Edit> {
  enum Tipo { kEndereco, kNumero, kAndar, kConjApto, kBloco, kCEP, kBairro, kCPF };  // the order of "DADOSAVS:"
  ItemEndereco(Panel& painel, Tipo, int invalido = 0, int maximo = 0);               // 0: its usual length
  const Tipo tipo;

  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override { return !campo.id || Ligado::Grava(); }
};

// The usual screen. Its message takes "floor;flat;block" from KALVOR_COMPLEMENTO_ENDERECO.
template <class Adc>  // the module's own TFrmAdc_Mod
class TFrmAVS_Adc : public Adc {
 public:
  using enum ItemEndereco::Tipo;
  ItemEndereco edCPF{this->pnCaptura, kCPF, 803};
  ItemEndereco edEndereco{this->pnCaptura, kEndereco}, edNumero{this->pnCaptura, kNumero};
  ItemEndereco edAndar{this->pnCaptura, kAndar}, edConjApto{this->pnCaptura, kConjApto},
      edBloco{this->pnCaptura, kBloco};
  ItemEndereco edCEP{this->pnCaptura, kCEP}, edBairro{this->pnCaptura, kBairro};

  TFrmAVS_Adc() { this->lbTitulo.Caption = Msg(458); }
  bool GravaCamposKalvor() override {
    return Adc::GravaCamposKalvor() &&
           Grava(KALVOR_COMPLEMENTO_ENDERECO, edAndar.Valor() + ";" + edConjApto.Valor() + ";" + edBloco.Valor());
  }
};

}  // namespace modelo
