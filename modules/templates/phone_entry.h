// The telephone that gets a top-up. A wrong digit gives the money to a stranger, so the operator types the number twice
// and the customer confirms it.
//
//   EditDDD edDDD{pnCaptura, 2};
//   EditTelefone edNumCelular{pnCaptura, 9, edDDD, btConfirma};
//
// The form fills, checks and writes both. Texts are those of the message table, unless a module sets its own.
#pragma once

#include "modules/templates/linked_field.h"

namespace modelo {

struct EditDDD : Rotulo, Edit, Ligacao {
  EditDDD(Panel&, int maximo);
  std::string invalido = Msg(247);
  int icone = bxOk;
  int digitos = 0;  // of its field, with zeros in front

  void Preenche() override;  // what the POS sent is shown and locked
  bool Valida(TFrmMod&) override;
  bool Grava() override;
};

// "Confirma" is disabled until two typings agree, area code included. Then the edit is locked and the button focused.
// Another area code is another number, which is typed twice again.
class EditTelefone : public Rotulo, public Edit, public Ligacao {
 public:
  EditTelefone(Panel&, int maximo, Edit& ddd, Button& btConfirma);
  std::string novamente = Msg(251), naoConferem = Msg(256), invalido = Msg(248);  // its first request is the Hint
  int icone = bxOk;
  int digitos = 0;        // of its field, with zeros in front
  bool recebido = false;  // it came filled, and stays locked

  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override;
  void Recomeca();  // empty and focused for two new typings

 private:
  void Tecla(char&);
  Edit& ddd_;
  Button& btConfirma_;
  std::string primeira_;  // typing, while the second is awaited
};

// The customer sees two lines on the pinpad, "11-98765432" and "R$10,00", and the operator `pedido`. 0: he agrees; 9:
// he does not. Anything else is a failure of the pinpad: the POS has its answer then, and the form its result.
int ConfirmaValorNoPinpad(
    TFrmMod&, const std::string& linha, const std::string& valor, const std::string& pedido = Msg(314));

}  // namespace modelo
