// What the loyalty, prepaid and voucher modules share.
#pragma once

#include "modules/templates/templates.h"

namespace loyalty {
using namespace modelo;

// A menu whose "Encerra" ends the request, and with it the menus behind it.
struct TFrmMnu_Encerra : TFrmMnu_Mod<TFrmMod> {
  void spEncerraClick() override { Encerra(); }
};

struct DataDaVenda : Rotulo, DataTransacao {  // one that the POS gave is not checked
  explicit DataDaVenda(Panel& painel) : Rotulo(painel, Msg(564)), DataTransacao(painel) {}
  std::size_t digitos = 8;  // 4: the host wants no year

  void Preenche() override {
    auto data = RemoveFormato(LeCampo(campo.id)).substr(0, digitos);
    if (!data.empty())
      TFrmMod::Preenche(*this, Trecho(data, 1, 2) + "/" + Trecho(data, 3, 4) + "/" + Trecho(data, 5, 8));
  }
  bool Valida(TFrmMod& form) override { return !Enabled || DataTransacao::Valida(form); }
  bool Grava() override { return ::Grava(campo.id, Valor().substr(0, digitos)); }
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
  DataDaVenda edDtTransacao{this->pnCaptura};
  EditNumero edNumDocumento{{DORSEL_NUM_DOCUMENTO, 846}, this->pnCaptura, 568, 9, 18};
  TFrmCancelamento() { this->bCapturaSenha = false; }
};

}  // namespace loyalty
