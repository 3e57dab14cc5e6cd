// The card and the PIN of the bank's customer. The host names a network for each kind of operation: 805 has a pinpad of
// its own, the second one; any other takes the ordinary pinpad, which may have to move to another port for it.
//
// What gives false has left a refusal in the fields, and the second pinpad closed.
#pragma once

#include <optional>

#include "modules/banking/jasko/jasko.h"

namespace jasko {

enum TipoOperacao {  // its number is noted in KALVOR_TIPO_FUNCAO. One without a name is a payment
  kSaque = 1,
  kSaldo = 2,
  kRecarga = 3,
  kSaqueOuSaldo = 4,
  kExtrato = 5,
  kPagamento = 6,
  kTributo = 7,
  kEmprestimo = 8,
  kAberturaConta = 9,
  kPagueFacil = 10,
  kDesbloqueioTalonario = 11,
  kTransferencia = 12,
  kRevalidacaoSenha = 13,
  kConsultaBeneficio = 14,
  kCestaServicos = 21,
  kDemonstrativo = 24,
  kCartaoPrePago = 41,
  kCartaoDaConta = 43,
  kPedidoCartao = 61,
};
inline constexpr auto kRedeDoPinpadCB = "805";

std::string VerificaCodigoRedeCB(int tipo);
int VerificaPortaPinpad(bool doCorrespondente);
// Moves the ordinary pinpad to the port that the shop has for the bank's cards. It stays there to the end of the call:
// moving it closes it, and the card in it would be forgotten.
bool VerificaPinpadCBNaoBranduHabilitado(std::string rede);
bool CartaoNoPinpadCB();  // the customer's card stands in the second pinpad
void FechaPinpadCBAberto();

void TrataVersaoTrvnCB();  // the version of the host's side, from the first load that tells it
bool VersaoComChip();      // that version takes chip cards on the second pinpad

bool LeAnalisaCartaoCB(int tipo, Label& lbMensagem);
bool LeAnalisaCartaoCBGenerico(int tipo, Label& lbMensagem);  // the card may be typed

struct PedidoDeSenha {
  int operacaoSemCartao = 0;  // for a PIN to which no card belongs; 0: the last card's
  std::string aviso = {};     // in place of the usual prompt
};
// The PIN, enciphered for the bank, with the check digits of its key and the pinpad's number. It is typed where the
// card stands, whatever the card's flags say; a pinpad that has read none is opened and told the key first. False also
// without a PIN.
bool LeSenhaCB(const PedidoDeSenha&, const std::string& titulo, Label& lbMensagem);
// A PIN without a card is enciphered with the account.
bool GravaDadosColetaSenha(
    const std::string& banco, const std::string& agencia, const std::string& conta, const std::string& digito);

// ---- the query for a card's network, which stays in TJaskoMain::cartao

// `naRedeDele`: the card is asked about under the shop's code at its network. The bank's messages keep the shop's own.
bool ConsultaBinsCB(Label& lbMensagem, bool naRedeDele, bool leCartao = true);
bool ConsultaBinsDoBanco(const std::string& rede, Label& lbMensagem, bool naRedeDele, bool leCartao = true);
void GravaRemoveCartao();  // as the host's parameters say, before a query that reads the card

}  // namespace jasko
