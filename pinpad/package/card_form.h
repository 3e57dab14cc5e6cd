// The one form on which cards are read, PINs captured and pinpad fields typed. The operator sees on it what the
// customer is asked to do, can cancel, and can type a card number.
//
// A step works on the form while it is shown; when it returns, the form closes. One that the operator has cancelled
// before it began does not run:
//
//   auto& form = Cartao();
//   int resultado = -1;
//   form.Executa(titulo, Msg(1877), [&] { resultado = Run({...}).Done() ? 0 : -1; });
#pragma once

#include <exception>
#include <functional>

#include "pinpad/package/card_fields.h"
#include "pinpad/package/entry_menu.h"

namespace pinpad {

class TFrmCartao : public TFrmMod {
 public:
  ui::Label lbMensagem2{pnCorpo};  // what the customer is asked to do
  ui::Panel pnDigitacao{pnCorpo};
  ui::Label lbCartao{pnDigitacao};
  ui::Edit edCartao{pnDigitacao, MAX_TAM_CARTAO, "", &TFrmCartao::edCartaoKeyPress};
  ui::Label lbValidade{pnDigitacao, "Validade:"};
  ui::Edit edValidade{pnDigitacao, TAM_VALIDADE, Msg(305), &TFrmCartao::edValidadeKeyPress};
  ui::Panel pnBotoes{pnCorpo, ui::Line};
  ui::Button btConfirma{pnBotoes, "&1 - Confirma", &TFrmCartao::Confirma, Msg(46)};
  ui::Button btCancelar{pnBotoes, "&9 - Cancelar", &TFrmCartao::btCancelarClick, Msg(50)};

  // Both return when the form has closed, and throw what a handler on it threw.
  void Executa(const std::string& titulo, const std::string& pedido, std::function<void()> passo);
  // A number or a bar code; true: accepted. `aviso` stands above it.
  bool Digita(const std::string& titulo, Entrada entrada, const std::string& aviso);

  // For steps
  void Pede(const std::string& texto) { lbMensagem2.Caption = texto; }
  void ContinuaDigitando(Entrada entrada);   // the form stays open after the step, for a typed card
  bool Digitou() const { return digitou_; }  // that card was accepted
  bool Cancelou() const;                     // by the operator: for steps that do not use Run

  TamanhoCartao tamanho;                 // of typed numbers
  bool EmUso() const { return emUso_; }  // a second step, started while messages run, must leave it alone

  TFrmCartao();
  void FormShow() override;
  void FormClose() override;
  void DataException(const std::exception&) override;

 private:
  void Abre(const std::string& titulo);
  void edCartaoKeyPress(char& tecla);
  void edValidadeKeyPress(char& tecla);
  void Confirma();
  void ConfirmaCartao();
  void ConfirmaValidade();
  void Aceita();
  void btCancelarClick();
  void TPassoTimer();

  std::function<void()> passo_;
  std::exception_ptr erro_;
  bool emUso_ = false, digitando_ = false, digitou_ = false, cancelou_ = false;
  bool letras_ = false;  // the bar codes of one network hold letters
  ui::Timer TPasso{*this, 10, &TFrmCartao::TPassoTimer};
};
TFrmCartao& Cartao();  // created when it is first needed, and kept

}  // namespace pinpad
