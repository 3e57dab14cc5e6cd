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

Aviso::Aviso(const std::string& texto) {
  auto& janela = Janela<TFrmAvisoOperador>();
  janela.lbAlerta.Caption = texto;
  janela.Show();
}
Aviso::~Aviso() { Janela<TFrmAvisoOperador>().Hide(); }

std::string AvisoConectando() { return Msg(1091) + "\n" + Msg(1693); }
Label& Progresso() { return Janela<TFrmAvisoOperador>().lbMensagem; }

// ---- of versions that no shop should run

namespace {
struct TFrmAvisoDesenv : TFrmMod {
  Label lbAlerta{pnCorpo}, lbTempo{pnCorpo};

  TFrmAvisoDesenv() { lbAlerta.Large = lbTempo.Large = true; }
  void FormShow() override {
    TFrmMod::FormShow();
    lbTitulo.Caption = Msg(1653);
    lbMensagem.Caption = Msg(43);
    lbAlerta.Caption = Msg(1654) + "\n" + Msg(1655);
  }
};
}  // namespace

void MostraAvisoDesenvolvimento() {
  auto& janela = Janela<TFrmAvisoDesenv>();
  janela.Show();
  for (int segundos = 5; segundos > 0; --segundos) {
    janela.lbTempo.Caption = Formata(Msg(1507), {segundos});
    Application.Sleep(1000);
  }
  Caixa(janela.lbAlerta.Caption, bxWarning);
  janela.Hide();
}

}  // namespace client
