// Fininvest's bills and invoices, group 2: one document, paid in one form or in up to three.
#pragma once

#include "modules/banking/jasko/bills/bills.h"

namespace jasko {

// Its kind goes into DORSEL_FORMA_PAGAMENTO.
class DocumentoFininvest : public Panel, public Ligacao {
 public:
  enum Tipo { kBoleto, kCartao, kContrato };
  explicit DocumentoFininvest(Panel& painel);
  Label lbTipoDoc{*this, "Tipo de Documento:"};
  ComboBox cbTipoDoc{*this, {"Código de Barras Boleto Bancário"_w, "Cartão FININVEST"_w, "Contrato FININVEST"},
      "Informe o Tipo de documento. " + Msg(1075)};
  CodigoDaConta codigo{*this, CodigoDaConta::kDeUmaVez};
  bool dicaPorTipo = true;

  bool Boleto() const { return cbTipoDoc.ItemIndex == kBoleto; }
  void Preenche() override { tipoDoPos_ = !codigo.jaPago && !Trim(LeCampo(DORSEL_TIPO_ENTRADA)).empty(); }
  bool Grava() override { return ::Grava(DORSEL_FORMA_PAGAMENTO, cbTipoDoc.ItemIndex); }

 private:
  void cbTipoDocChange();
  bool tipoDoPos_ = false;
};

// The due date stands behind the group, once.
inline constexpr auto kCodigoFininvest = Linhas({DORSEL_FORMA_PAGAMENTO}) + kCodigoDaConta;
inline constexpr auto kDocumentosFininvest = kCadaDocumento + kCodigoFininvest;

// ---- payment

enum FormasDaLoja : char { kVariasFormas = '1', kUmaForma = '2' };  // in the load's service A
enum Forma { kDinheiro, kCheque, kDebito, kCredito };               // as in Serie::Forma_Pagto

struct Partes {             // of a payment, or of its cancellation
  long long valor[4] = {};  // by Forma; credit pays all or nothing
  std::string tipoEntradaCheque, linhaDoCheque;
  std::optional<int> iDPCHIP;  // of the debit card

  bool Tem(Forma forma) const { return valor[forma] > 0; }
  std::string Texto(Forma forma) const { return Tem(forma) ? std::to_string(valor[forma]) : ""; }
  long long Soma() const { return valor[kDinheiro] + valor[kCheque] + valor[kDebito]; }
  // Their number, and of each its amount, its sub-function (that of cash, and the next ones) and the length of its
  // block, which has `mais` characters beside the amount
  void Grava(int subfuncaoDinheiro, const std::size_t (&mais)[3]) const;
};
constexpr TLinhas BlocoDaParte(Forma forma) {
  constexpr unsigned kValores[] = {KALVOR_VALOR_DINHEIRO, KALVOR_VALOR_CHEQUES, KALVOR_VALOR_DEBITO};
  return Linhas(
      {{KALVOR_TAMANHO_FORMA_PAGAMENTO, Vez(forma)}, {KALVOR_INDICADOR_PAGAMENTO, Vez(forma)}, kValores[forma]});
}
std::size_t TamanhoDe(std::initializer_list<unsigned> campos);

Tela FrmPFN_Cred;
int PagaTudo(Form* chamador, Forma);                 // in cash, by cheque or by debit
int FrmPagtoGen_Fin(Form* chamador, const Partes&);  // where a card's own module charges the debit part
// Asks how much this form pays. mrYes: the part is noted, and more is to be paid.
int FrmMFP_FIN(Form* chamador, Partes&, Forma, bool ultimaForma);

}  // namespace jasko
