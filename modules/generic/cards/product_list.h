// Fetches the products of a network for the POS, without a card.
#pragma once

#include "modules/generic/generico.h"

namespace generico {

// A form derived from it gives its title and message, and the networks or none. TrataRespostaTransacao runs after each
// page.
class TFrmObtemListaProduto_Trn : public TFrmTrn_Mod {
 public:
  Label lbCodigoRede{pnCaptura, Msg(1683)};
  ComboBox cbCodigoRede{pnCaptura, {}, Msg(1684) + " " + Msg(1075)};  // "0018 - Rede A"
  Label lbAlerta{pnCaptura, Msg(2420)};

  TFrmObtemListaProduto_Trn();
  bool ValidaCamposForm() override;
  bool GravaCamposKalvor() override;

 protected:
  ProdutosDoHost lista;
  bool responde = true;  // false: the list is a step of another request, whose answer is the caller's

  // Of pages without "PRODX:": each is read, and after the last the list is written for the POS.
  virtual bool LePagina() { return lista.LePRODC(); }
  virtual void Trata_Lista_Produtos() { lista.GravaPRODC(); }
  void Estrada() override;
};

}  // namespace generico
