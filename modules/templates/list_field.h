// A drop-down list that stands for a field, as Ligado does for an edit. The number of each item is a value of the
// field.
#pragma once

#include <algorithm>

#include "modules/templates/linked_field.h"

namespace modelo {

struct ListaLigada : Rotulo, ComboBox, Ligacao {
  ListaLigada(CampoLigado campo, Panel& painel, std::string rotulo, std::vector<Item> itens, const std::string& dica)
      : Rotulo(painel, std::move(rotulo)), ComboBox(painel, std::move(itens), dica + " " + Msg(1075)), campo(campo) {}
  CampoLigado campo;

  void Preenche() override {  // what the POS sent is chosen and locked, when there is such an item
    auto item = std::ranges::find(Items, int(NumeroDe(campo.id, -1)), &Item::Value);
    Enabled = item == Items.end();
    if (!Enabled) ItemIndex = int(item - Items.begin());
  }
  bool Valida(TFrmMod& form) override { return !Visible || Chosen() || form.Recusa(campo.vazio, *this, bxWarning); }
  bool Grava() override { return !Visible || ::Grava(campo.id, Chosen()->Value); }
};

}  // namespace modelo
