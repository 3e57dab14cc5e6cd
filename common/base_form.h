// What every window has: the look, edits for amounts, filters of keys.
#pragma once

#include "common/operator_texts.h"
#include "common/texts.h"
#include "platform/base/base.h"
#include "platform/forms/forms.h"

struct ModuleTexts {                                               // of a package, or of one module call
  ModuleTexts(const std::string& file, const std::string& prefix)  // "Generico.bpl", "Modulo Generico - v"
      : VERSAO_DO_MODULO(GetBuildInfo(file)), TITULO_APLICACAO(prefix + VERSAO_DO_MODULO) {}
  std::string VERSAO_DO_MODULO, TITULO_APLICACAO;
};

// The look of every window: title, version line, the panels of the screen, message line.
class TFrmBase : public ui::Form {
 public:
  ui::Label lbTitulo{*this, "FORMULÁRIO PADRÃO"_w}, lbVersao{*this};
  ui::Panel pnCorpo{*this};
  ui::Label lbMensagem{*this};

  void FormCreate() override;
  void FormShow() override;
  void FormDestroy() override;
  void ShowHint(const std::string& dica) override { lbMensagem.Caption = dica; }
  void DataException(const std::exception&) override;  // into the error log; the form stays

  void Mostra(const std::string& texto);  // in the message line, at once
  int Caixa(const std::string& texto, int icone = ui::bxOk);
  // The end of every check that fails: the box, the control empty and focused for another try; false. One that is
  // locked keeps its value: the operator must not get round what POS or host have fixed.
  bool Recusa(const std::string& texto, ui::Control&, int icone = ui::bxOk);
  bool Recusa(int mensagem, ui::Control& c, int icone = ui::bxOk) { return Recusa(Msg(mensagem), c, icone); }
  template <class Mensagem>  // the same where the operator may correct even a locked one
  bool Reabre(const Mensagem& mensagem, ui::Control& c, int icone = ui::bxOk) {
    c.Enabled = true;
    return Recusa(mensagem, c, icone);
  }
  // What the POS sent is shown and locked. An edit without such a value stays as it is: open, or closed by the form.
  static void Preenche(ui::Edit&, const std::string& valor);

 protected:
  virtual ui::Panel& Captura() { return pnCorpo; }  // the panel with the operator's input
  virtual const ModuleTexts& Texts() = 0;
};

// One out of several lines: its position, or -1 when the operator gives up. None is chosen at first, unless `inicial`
// names one; `pedido` is the message of the hint, and of the box that asks for a choice.
int FrmSelecOpcao(
    const std::string& titulo, const std::vector<std::string>& linhas, int pedido = 2082, int inicial = -1);

// Up to `maximo` out of several products: their positions, or none when the operator gives up. A list with a heading
// also says how many are offered.
std::vector<std::size_t> FrmSelecProdutos(
    const std::string& titulo, const std::vector<std::string>& linhas, int maximo, const std::string& cabecalho = {});

// An amount edit. It takes cents, as fields hold them, and shows "12,34".
struct EditValor : ui::Edit {
  EditValor(ui::Panel& painel, int maximo, std::string dica);
  std::string Centavos() const { return RemoveFormato(Text()); }
};
inline constexpr auto DATA = "!99/99/9999;1;_", HORA = "!90:00:00;1;_", CPF = "999\\.999\\.999\\-99;0;_",
                      CNPJ = "99\\.999\\.999\\/9999\\-99;0;_";

// Key filters. Backspace and Enter always pass.
char ValKeyBoard(char tecla);
void PermiteNumerico_BS_Enter(char& tecla);
void PermiteAlfaNumerico_BS_Enter(char& tecla);
void FiltraValor(const std::string& texto, char& tecla);  // of an amount, in an edit or a grid cell
void SoLetras(char& tecla);
template <char... Aceitas>
void So(char& tecla) {  // So<'1', '2'>
  if (((tecla != Aceitas) && ...) && tecla != ui::kBackspace && tecla != ui::kEnter) tecla = ui::kNone;
}

void memLimpaEdit(ui::Control&);  // wipes a secret that was typed; of a panel: in all its edits
void Delay(int ms);
