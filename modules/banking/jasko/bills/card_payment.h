// A card whose network the bank's host does not serve is charged by that network's module, before the bill is paid.
#pragma once

#include "modules/banking/jasko/forms.h"

namespace jasko {

bool TrataRedesHabilitadasPagamento();  // the card of the last query may pay bills; false leaves the refusal
std::string CodigoEmpresaTEF();         // the shop's code at that card's network

class PagamentoNoModulo {
 public:
  // Reads the card and has DORSEL_VALOR_TOTAL charged, as KALVOR_TIPO_VENDA says. False leaves the refusal.
  bool Paga(Label& lbMensagem);
  long long cobrado = 0;  // in cents. For a bill of 0,00 it was typed with the card's query
  // That sale for the bank: "4:amount:network:document:MMDD:establishment:shop", with "3:" for credit. Its number and
  // day go into their fields.
  std::string Registro(long long valor) const;
  void Conclui();  // after the bank's reply: both hold, with one receipt, or neither does

 private:
  PagamentoTEF pagamento_;
  RegistroFixo servicoV_;
  bool credito_ = false;
};

// The bank's receipt goes with each of the card's two copies: in front for a payment, behind for a cancellation.
Cupom JuntaCupons(const Cupom& banco, const Cupom& cartao, bool cancelamento);

}  // namespace jasko
