/*
 * Shows texts over the operator's screen, either for the lifetime of an Aviso or until a countdown
 * ends. The Aviso objects and Progresso share one window, whose message line carries the progress
 * of other steps.
 */
#include "client/notices.h"

namespace client {

namespace {

struct TFrmAvisoOperador : TFrmMod {
  Label lbAlerta{pnCorpo};

  TFrmAvisoOperador() { lbAlerta.Large = true; }
  void FormShow() override {
    TFrmMod::FormShow();
    lbTitulo.Caption = Msg(1692);
    lbMensagem.Caption = Msg(43);
  }
};

}  // namespace

// A second Aviso inside the first would replace its text, and its end would hide the window for
// both.
Aviso::Aviso(const std::string& texto) {
  auto& janela = Janela<TFrmAvisoOperador>();
  janela.lbAlerta.Caption = texto;
  janela.Show();
}
Aviso::~Aviso() { Janela<TFrmAvisoOperador>().Hide(); }

std::string AvisoConectando() { return Msg(1091) + "\n" + Msg(1693); }
Label& Progresso() { return Janela<TFrmAvisoOperador>().lbMensagem; }

// ---- with a countdown

TFrmContagem::TFrmContagem(const std::string& titulo, const std::string& texto) {
  lbTitulo.Caption = titulo;
  lbAlerta.Caption = texto;
  lbAlerta.Large = lbTempo.Large = true;
}
int TFrmContagem::Conta(int segundos) {
  // The start is shown before the first tick: 5 stands for a second, then 4, and the fifth tick
  // closes the form. segundos must be at least 1, as only reaching exactly 0 ends it.
  segundos_ = segundos;
  MostraTempo();
  TSegundo.Enabled = true;
  return ShowModal();
}
void TFrmContagem::MostraTempo() { lbTempo.Caption = Formata(Msg(1507), {segundos_}); }
void TFrmContagem::TSegundoTimer() {
  --segundos_;
  MostraTempo();
  if (segundos_ == 0) ModalResult = mrOk;
}

void MostraAvisoDesenvolvimento() {
  struct TFrmAvisoDesenv : TFrmContagem {
    TFrmAvisoDesenv() : TFrmContagem(Msg(1653), Msg(1654) + "\n" + Msg(1655)) {}
  };
  CreateForm<TFrmAvisoDesenv>()->Conta(5);
  Caixa(Msg(1654) + "\n" + Msg(1655), bxWarning);
}

}  // namespace client
