// The documents of one payment: which have been accepted, and what the POS is told of each.
#pragma once

#include <algorithm>
#include <map>
#include <vector>

#include "modules/banking/jasko/host_records.h"

namespace jasko {

struct DocumentoAceito {
  long long total = 0, valor = 0, acrescimos = 0, desconto = 0;  // cents
  std::string tipoEntrada, codigo, vencimento;                   // DDMMYYYY, or ""
  unsigned indice = 0;                                           // its occurrence in the POS's fields
  bool aberto = false;  // the host names no total: it is typed with the payment
};

class Serie {
 public:
  unsigned IndiceAtual = 0;  // the occurrence of the document at hand
  bool Digitado = true;      // the operator gives the documents, not the POS
  bool fatura = false;       // of Fininvest: an invoice, not a bill
  std::vector<DocumentoAceito> aceitos;
  std::string Forma_Pagto = "1111";  // cash, cheque, debit, credit: "1" is allowed
  RegistroFixo ServACPP, ServACP;    // service A of the parameter load, and of the last payment consultation
  RegistroFixo TabelaServicoQ_082_DadosConsultaCodigoBarras;  // of the bill at hand, when it is paid through Rede
  RegistroFixo valoresAdicionais;  // the last one of an accepted bill: it goes with the payment

  std::string Documento() const { return Trim(LeCampo(DORSEL_DOCUMENTO, IndiceAtual)); }
  bool AchaDocumento();  // of the POS, from the one at hand on: its list may have blank lines
  long long Total() const;

  // The result of the document at hand. It is accepted when one of its `formas` is still allowed, which then are the
  // allowed ones. One whose total is still to be typed is accepted alone.
  bool Aceita(DocumentoAceito, const std::string& formas);
  void Recusa(const std::string& motivo, const std::string& emAberto = "000000000000");
  void RecusaExcedentes();     // the rest of the POS's documents: more than one payment takes
  void RepeteRecusas() const;  // of the POS's documents, after a menu has put the fields back

  bool Aberto() const { return std::ranges::all_of(aceitos, &DocumentoAceito::aberto); }
  void AssumeValor(long long digitado);              // by the only document, where its total is open
  void GravaDocumentos(TDescritorTransacao&) const;  // the accepted ones, for the message's group, where it has one
  // Paid, if the payment holds, but for those that the host names. The POS hears the total of those that are paid.
  void TrataRespostaDocumentos() const;
  long long NaoPago() const;  // what the accepted ones cost that the host has left unpaid
  // Where the host has left all of them unpaid, its approval becomes a refusal. So it does with `todos` where it has
  // left one unpaid: a card or a cheque has paid for all, and the refusal undoes that too.
  void ExigePagos(bool todos) const;
  void TrataGravacao_SEQ_CB() const { Grava(KALVOR_DADO_DA_MENSAGEM, "SEQ_CB:" + std::to_string(aceitos.size())); }

 private:
  std::map<std::size_t, RegistroFixo> NaoPagos() const;
  struct Resultado {
    std::string emAberto, texto, pago = "0";
    void Grava(unsigned indice) const;
  };
  std::map<unsigned, Resultado> recusados_;
};

}  // namespace jasko
