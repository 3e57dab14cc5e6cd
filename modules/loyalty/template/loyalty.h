// What the loyalty, prepaid and voucher modules share.
#pragma once

#include "modules/templates/templates.h"

namespace loyalty {
using namespace modelo;

// A menu whose "Encerra" ends the request, and with it the menus behind it.
struct TFrmMnu_Encerra : TFrmMnu_Mod<TFrmMod> {
  void spEncerraClick() override { Encerra(); }
};

struct EditNumero : CampoTela<> {  // what its rule refuses of the POS is not shown, but asked for
  EditNumero(Panel& painel, const Regras& regras) : CampoTela(painel, regras) { this->regras.icone = bxWarning; }
  void Preenche() override {
    if (!regras.regra.aceita || regras.regra.aceita(LeCampo(campo.id))) CampoTela::Preenche();
  }
};

// Finds an earlier transaction by its date and number. Trn is the module's own TFrmTrn_Mod, with its road.
template <class Trn>
class TFrmCancelamento : public Trn {
 public:
  DataTransacao edDtTransacao{this->pnCaptura};
  EditNumero edNumDocumento{
      this->pnCaptura, {.campo = DORSEL_NUM_DOCUMENTO, .rotulo = 568, .dica = 18, .maximo = 9, .vazio = 846}};
  TFrmCancelamento() {
    this->bCapturaSenha = edDtTransacao.confereTravada = false;
    edDtTransacao.doPos = DataTransacao::kComoVeio;
  }
};

}  // namespace loyalty
