// Controls that fill, check and write their field by themselves.
#pragma once

#include "modules/templates/module_form.h"

namespace modelo {

// A control that knows its field. It is enough to declare it in the panel: the form fills it, checks it and writes it.
class Ligacao {
 public:
  virtual void Preenche() = 0;                    // what the POS sent is shown and locked
  virtual bool Valida(TFrmMod&) { return true; }  // a refusal ends with TFrmMod::Recusa
  virtual bool Grava() = 0;  // an empty value too: what an earlier confirm has left must not be sent
  virtual void PreparaEnvio(TDescritorTransacao&) {}  // what would disturb the card steps, just before the message goes
  virtual unsigned ListaDoPos() const { return 0; }   // of the POS, from which it takes a single item

 protected:
  ~Ligacao() = default;
};

struct Rotulo {  // a base of controls that bring their label along: shown and greyed with them
  Rotulo(Panel& painel, std::string texto) : rotulo(painel, std::move(texto)) {}
  Label rotulo;
};

// An edit that stands for a field while it is shown.
//   Label lbBanco{pnCaptura, Msg(570)};
//   Ligado<Edit> edBanco{DORSEL_BANCO, pnCaptura, 4, Msg(54), PermiteNumerico_BS_Enter};
// With {DORSEL_BANCO, 830} in place of the field, message 830 refuses an empty one.
struct CampoLigado {
  unsigned id;
  int vazio;
  CampoLigado(unsigned id, int vazio = 0) : id(id), vazio(vazio) {}
};
template <class E>
struct Ligado : E, Ligacao {
  template <class... Resto>
  Ligado(CampoLigado campo, Panel& painel, Resto&&... resto) : E(painel, std::forward<Resto>(resto)...), campo(campo) {}
  CampoLigado campo;
  bool reabre = false;  // a check that fails opens it for the operator, even when it was locked

  template <class Mensagem>
  bool Recusa(TFrmMod& form, const Mensagem& mensagem, int icone = bxOk) {
    return reabre ? form.Reabre(mensagem, *this, icone) : form.Recusa(mensagem, *this, icone);
  }
  std::string Valor() const {  // without the format of a mask or an amount
    bool comFormato = !this->Mask().empty() || std::is_base_of_v<EditValor, E>;
    return comFormato ? RemoveFormato(this->Text()) : Trim(this->Text());
  }
  void Preenche() override { TFrmMod::Preenche(*this, Trim(LeCampo(campo.id))); }
  bool Valida(TFrmMod& form) override {
    return !this->Visible || !campo.vazio || !Valor().empty() || Recusa(form, campo.vazio, bxWarning);
  }
  bool Grava() override { return !this->Visible || ::Grava(campo.id, Valor()); }
  unsigned ListaDoPos() const override { return this->Visible ? campo.id : 0; }
};
struct ValorTransacao : Ligado<EditValor> {
  using Ligado::Ligado;
  int zero = 790;  // the message that refuses 0,00
  bool Valida(TFrmMod& form) override {
    if (!Ligado::Valida(form)) return false;
    return !Visible || !zero || Numero(Centavos(), 0) > 0 || Recusa(form, zero, bxWarning);
  }
};

void PreencheLigados(const Panel&);
bool ValidaLigados(const Panel&, TFrmMod&);  // this one and the next leave out what stands in a hidden panel
bool GravaLigados(const Panel&);
void PreparaEnvioLigados(const Panel&, TDescritorTransacao&);

// The POS has listed several bills or products, and the form pays one: there is an edit for it, or a row of its
// message. The others would come back as paid.
bool DeixaItensDoPos(const Panel&, const TDescritorTransacao&);

}  // namespace modelo
