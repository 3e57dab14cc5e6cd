#include "client/menus/menu.h"

namespace client {

void TFrmMenu::FormShow() {
  TFrmRequisicao::FormShow();
  lbMensagem.Caption = Msg(21);
  PresetaRecusa();
  PnlMainMenu.Visible = PnlMainMenu.Enabled = SbtEncerrar.Enabled = true;
  bAutoClique_ = false;
}

static std::vector<Button*> Opcoes(const Panel& painel) {
  std::vector<Button*> opcoes;
  for (auto* c : painel.Controls())
    if (auto* opcao = dynamic_cast<Button*>(c); opcao && opcao->CanFocus()) opcoes.push_back(opcao);
  return opcoes;
}
void TFrmMenu::FormActivate() {
  if (!bAutoClique_ && SbtEncerrar.Enabled) TClique.Enabled = Opcoes(PnlMainMenu).size() < 2;
}
void TFrmMenu::TCliqueTimer() {
  TClique.Enabled = false;
  bAutoClique_ = true;
  auto opcoes = Opcoes(PnlMainMenu);
  if (!opcoes.empty()) {
    opcoes[0]->SetFocus();
    return opcoes[0]->Click();
  }
  PresetaRecusa(Msg(993));
  Caixa(Msg(993));
  Encerra();
}

void TFrmMenu::Encerra() {
  Close();
  GravaArquivoRetorno();
}
void TFrmMenu::SbtEncerrarClick() {
  PresetaRecusa();
  Encerra();
}

}  // namespace client
