// The operator chooses a product or a credit line.
#include "helpers/card_network/choice_form.h"

using namespace ui;

namespace olvar {

const ModuleTexts& PackageTexts() {
  static const ModuleTexts texts("Olvar.bpl", "Consulta Bins - v");
  return texts;
}

namespace {
struct TFrmProduto : TFrmMod {
  std::string sMensagemOperador, sSelecione, sTitulo;
  Label LbProduto{pnCaptura};
  ComboBox cbProduto{pnCaptura};
  Button btConfirma{pnBotoes, Msg(553), &TFrmProduto::btConfirmaClick, Msg(46)};
  Button btRetorna{pnBotoes, "&9 - Cancela", [this] { ModalResult = -1; }, Msg(48)};

  void FormShow() override {
    lbTitulo.Caption = sTitulo;
    LbProduto.Caption = sSelecione;
    cbProduto.Hint = sMensagemOperador + " " + Msg(1075);
    TFrmMod::FormShow();
  }
  void btConfirmaClick() {
    if (auto* item = cbProduto.Chosen())
      ModalResult = item->Value;
    else
      Recusa(sMensagemOperador, cbProduto, bxInfo);
  }
};
}  // namespace

int Escolhe(int mensagem, int titulo, std::vector<Item> itens) {
  auto form = CreateForm<TFrmProduto>();
  form->sMensagemOperador = Msg(mensagem);
  form->sSelecione = Msg(mensagem) + ":";
  form->sTitulo = Msg(titulo);
  form->cbProduto.Items = std::move(itens);
  int valor = form->ShowModal();
  return Application.Terminated ? -1 : valor;  // the end of the program gives 2, which may be an item
}
bool EscolheProdutoDoMenu() {
  auto form = CreateForm<TFrmProduto>();
  return VerificaTrataPrefixoMenu(*form, form->cbProduto, form->sMensagemOperador, form->sSelecione, form->sTitulo);
}

}  // namespace olvar
