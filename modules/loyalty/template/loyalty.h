// What the loyalty, prepaid and voucher modules share.
#pragma once

#include "modules/templates/templates.h"

namespace loyalty {
using namespace modelo;

// A menu whose "Encerra" ends the request, and with it the menus behind it.
struct TFrmMnu_Encerra : TFrmMnu_Mod<TFrmMod> {
  void spEncerraClick() override { Encerra(); }
};

struct EditNumero : Rotulo, NumDocumento {  // digits, with their label
  EditNumero(CampoLigado campo, Panel& painel, int rotulo, int maximo, int dica)
      : Rotulo(painel, Msg(rotulo)), NumDocumento(campo, painel, maximo, Msg(dica), PermiteNumerico_BS_Enter) {}
  void Preenche() override {
    if (!soNumero || NumeroDe(campo.id) > 0) NumDocumento::Preenche();
  }
};

// Finds an earlier transaction by its date and number. Trn is the module's own TFrmTrn_Mod, with its road.
template <class Trn>
class TFrmCancelamento : public Trn {
 public:
  DataTransacao edDtTransacao{this->pnCaptura};
  EditNumero edNumDocumento{{DORSEL_NUM_DOCUMENTO, 846}, this->pnCaptura, 568, 9, 18};
  TFrmCancelamento() {
    this->bCapturaSenha = edDtTransacao.confereTravada = false;
    edDtTransacao.doPos = DataTransacao::kComoVeio;
  }
};

}  // namespace loyalty
