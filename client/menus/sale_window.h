// The operator chooses here what kind of card pays.
#pragma once

#include "client/menus/open_menu.h"
#include "client/menus/sale_query.h"

namespace client {

class TFrmMain : public TFrmMenuAberto {
 public:
  Button SbtCredito{PnlMainMenu, "&1 - " + Msg(348), &TFrmMain::SbtCreditoClick};
  Button SbtDebito{PnlMainMenu, "&2 - " + Msg(349), &TFrmMain::SbtDebitoClick};
  Button SbtFininvest{PnlMainMenu, "&3 - " + Msg(1002), &TFrmMain::SbtFininvestClick};
  Button sbtCombustivel{PnlMainMenu, "", &TFrmMain::sbtCombustivelClick};  // a shop may name it
  Button sbtVendaDebitoGift{PnlMainMenu, "&5 - " + Msg(2010), &TFrmMain::sbtVendaDebitoGiftClick};
  Button sbtBotao6{PnlMainMenu, "", [this] { VendeProduto(0); }};  // products that the host offers
  Button sbtBotao7{PnlMainMenu, "", [this] { VendeProduto(1); }};
  Button sbtTrnEspeciais{PnlMainMenu, "&8 - " + Msg(1240), &TFrmMain::sbtTrnEspeciaisClick};

  Button* sbtProduto = nullptr;  // the one of these products that is being sold

  TFrmMain() { lbTitulo.Caption = Msg(957); }
  void FormShow() override;
  void Mostra();  // or presses the only button that there is for this sale

 private:
  void Habilita();
  void HabilitaProdutos(bool habilitados);
  Button* Unico();

  void SbtCreditoClick();
  void SbtDebitoClick();
  void SbtFininvestClick();
  void sbtCombustivelClick();
  void sbtVendaDebitoGiftClick();
  void VendeProduto(std::size_t qual);
  void sbtTrnEspeciaisClick();

  void Comeca(TipoVenda tipoVenda);
  void Conclui(bool aceita, int parametro = 0);
  void RealizaTransacao(int parametro);

  std::vector<OpcaoMenuOutros> produtos_;
};

}  // namespace client
