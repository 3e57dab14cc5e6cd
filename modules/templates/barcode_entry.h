// The document of a bill: read by a scanner, which is a keyboard, or typed as its printed line, block by block.
#pragma once

#include <array>

#include "modules/templates/linked_field.h"

namespace modelo {

// It stands for DORSEL_TIPO_ENTRADA and DORSEL_DOCUMENTO; what the POS sent is shown and locked. A typed line is
// checked block by block and as a whole, and then stands in EdDoc like a code that was read. That one is not checked.
class CodigoBarras : public Panel, public Ligacao {
 public:
  struct Tipos {  // the key for each way to give the document; 0: not offered
    char leitura, digitado;
    char cartao;  // the customer's card stands for the document. Reading it is the form's work
  };
  explicit CodigoBarras(Panel& painel, Tipos = {'0', '1', 0}, const std::string& legenda = {});

  Label LbTpEntrada{*this, Msg(1079)};
  Edit edTpEntrada{*this, 1, Msg(263)};
  Label lbTipoEntradaMsg{*this};  // the legend of the keys
  Label lbDoc{*this, Msg(1080)};
  Edit EdDoc{*this, 48, Msg(264), PermiteNumerico_BS_Enter};

  unsigned ocorrencia = 0;             // of DORSEL_DOCUMENTO
  std::string semDigito;               // the box for a missing general check digit, where that has one of its own
  bool linhaCurtaVoltaAoTipo = false;  // after a line with short blocks the entry type gets the focus

  bool Digitado() const { return Escolhido(tipos_.digitado); }
  bool PeloCartao() const { return Escolhido(tipos_.cartao); }
  void Recomeca();  // empty blocks; they are shown when the type is fixed and asks for them

  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override;  // a document of the POS stays as it came
  unsigned ListaDoPos() const override { return Visible && !PeloCartao() ? +DORSEL_DOCUMENTO : 0; }

 private:
  struct Bloco : Edit {
    Bloco(Panel& painel, int tamanho) : Edit(painel, tamanho, Msg(264), PermiteNumerico_BS_Enter) {}
    bool Cheio() const { return int(Text().size()) == MaxLength; }
  };
  Bloco ed_bloco1{*this, 10}, ed_bloco2{*this, 11}, ed_bloco3{*this, 11}, ed_digito{*this, 1}, ed_bloco4{*this, 14};
  const std::array<Bloco*, 5> blocos_{&ed_bloco1, &ed_bloco2, &ed_bloco3, &ed_digito, &ed_bloco4};

  bool Escolhido(char tipo) const { return tipo && edTpEntrada.Text() == std::string(1, tipo); }
  bool Convenio() const { return ed_bloco1.Text().starts_with('8'); }  // a utility bill or a tax slip, no bank's
  TFrmBase& Formulario() const { return static_cast<TFrmBase&>(Owner()); }
  void MostraBlocos(bool mostra);
  void edTpEntradaExit(), EdDocChange(), BlocoChange(int numero), ed_bloco4Exit();
  bool ValidaCodigoBarrasDigitado();
  bool RecusaLinha(const std::string& texto, Edit& foco);

  Tipos tipos_;
  bool doPos_ = false;
};

}  // namespace modelo
