#include "client/splash.h"

#include "client/config.h"
#include "client/new_file.h"
#include "client/request_loop.h"
#include "client/requests.h"
#include "client/terminal.h"
#include "platform/forms/device_call.h"

namespace client {

static void MostraSobre() {
  MsgBox("         Cliente Trivo\n\n         " + Msg(1) + " " + TextosDoPrograma().VERSAO_DO_MODULO, Msg(1018), bxInfo);
}

TFrmSplash::TFrmSplash() {
  constexpr std::size_t kMaximo = 63;
  lbVersao.Caption = TextosDoPrograma().TITULO_APLICACAO;
  lbVersao.Large = true;
  icone.Tip = ("Cliente Trivo  V." + TextosDoPrograma().VERSAO_DO_MODULO).substr(0, kMaximo);
  icone.Menu = {{"&Sobre", MostraSobre}, {"&Finalizar Cliente Trivo", FinalizaClienteTrivo}};
  icone.Show();
}
void TFrmSplash::FormShow() {
  ToFront();
  TmrSplash.Enabled = true;
}
void TFrmSplash::FormActivate() {
  ShowNow();  // a window takes the keyboard as it appears
  DevolveFoco();
}
void TFrmSplash::TmrSplashTimer() {
  TmrSplash.Enabled = false;
  Hide();
  ArmaLaco();
}

// Read anew: the start may be given up before anything is loaded.
static void MarcaFim() {
  auto pdv = LeConfiguracao();
  if (!WriteAnew(PathForWriting(pdv.grava + "/" + pdv.nome + ".fim"), ""))
    throw std::runtime_error("no mark of the end in the folder of answers");
}
void FinalizaClienteTrivo() {
  try {
    MarcaFim();
  } catch (const std::exception& e) {
    CapturaErro(nullptr, e);
  }
  EncerraPrograma();
}

}  // namespace client
