// The documents of one payment: which have been accepted, and what the POS is told of each.
#pragma once

#include <map>
#include <vector>

#include "modules/banking/jasko/host_records.h"

namespace jasko {

struct DocumentoAceito {
  long long total = 0, valor = 0, acrescimos = 0, desconto = 0;  // cents
  std::string tipoEntrada, codigo, vencimento;                   // DDMMYYYY, or ""
  unsigned indice = 0;                                           // its occurrence in the POS's fields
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
  RegistroFixo valoresAdicionais;                             // the last such record, which goes with the payment

  std::string Documento() const { return Trim(LeCampo(DORSEL_DOCUMENTO, IndiceAtual)); }
  bool AchaDocumento();  // of the POS, from the one at hand on: its list may have blank lines
  long long Total() const;

  // The result of the document at hand. It is accepted when one of its `formas` is still allowed, which then are the
  // allowed ones.
  bool Aceita(DocumentoAceito, const std::string& formas);
  void Recusa(const std::string& motivo, const std::string& emAberto = "000000000000");
  void RecusaExcedentes();     // the rest of the POS's documents: more than one payment takes
  void RepeteRecusas() const;  // of the POS's documents, after a menu has put the fields back

  void GravaDocumentos(TDescritorTransacao&) const;  // the accepted ones, for the message's group, where it has one
  void TrataRespostaDocumentos() const;              // paid, if the payment holds, but for those that the host names
  // A card has paid for all of them. Where the host has left one unpaid, its approval becomes a refusal, which undoes
  // the card's payment too.
  void ExigeTodosPagos() const;
  void TrataGravacao_SEQ_CB() const { Grava(KALVOR_DADO_DA_MENSAGEM, "SEQ_CB:" + std::to_string(aceitos.size())); }

 private:
  std::vector<RegistroFixo> NaoPagos() const;
  struct Resultado {
    std::string emAberto, texto, pago = "0";
    void Grava(unsigned indice) const;
  };
  std::map<unsigned, Resultado> recusados_;
};

}  // namespace jasko
