// The kinds of cards and services: of a cancellation, or of the administrative functions of one of them.
#pragma once

#include "client/menus/open_menu.h"
#include "client/menus/sale_query.h"

namespace client {

bool EmCancelamento();  // false: an administrative function is wanted

class TFrmCancela : public TFrmMenuAberto {
 public:
  Button SbtCredito{PnlMainMenu, "&1 - " + Msg(348), [this] { ComCartao(kCredito); }};
  Button SbtDebito{PnlMainMenu, "&2 - " + Msg(349), [this] { ComCartao(kDebito); }};
  Button SbtFininvest{PnlMainMenu, "&3 - " + Msg(1002), &TFrmCancela::SbtFininvestClick};
  Button SbtChequeGarantia{PnlMainMenu, "&4 - " + Msg(387), &TFrmCancela::SbtChequeGarantiaClick};
  Button SbtCorrespBancario{PnlMainMenu, "&5 - " + Msg(398), &TFrmCancela::SbtCorrespBancarioClick};
  Button SbtTrnEspeciais{PnlMainMenu, "&6 - " + Msg(1240), &TFrmCancela::SbtTrnEspeciaisClick, Msg(1241)};
  Button sbtCombustivel{PnlMainMenu, "&7 - " + Msg(1341), &TFrmCancela::sbtCombustivelClick};
  Button sbtGift{PnlMainMenu, "&8 - " + Msg(2010), &TFrmCancela::sbtGiftClick};

  void FormShow() override;
  void Mostra();             // or goes on at once to what the POS asks for with the request
  bool TemOpcaoDeCartoes();  // of the shop, whatever the POS allows for this request

 private:
  void Habilita(bool semOPDV = false);

  void ComCartao(TipoEspecial);
  void SbtFininvestClick();
  void SbtChequeGarantiaClick();
  void SbtCorrespBancarioClick();
  void SbtTrnEspeciaisClick();
  void sbtCombustivelClick();
  void sbtGiftClick();

  void Comeca(TipoVenda tipoVenda, const char* tipoTransacao = "");
  void Conclui(bool aceita, int parametro = 0);
};

}  // namespace client
