// How a card, or a customer without one, gets into the fields.
#include "helpers/card_network/card_network.h"
#include "modules/generic/generico.h"

namespace generico {

// ---- a customer who is known by a document

static void AgregaBin() {  // the host knows the digits that stand in front of it
  auto documento = Trim(LeCampo(KALVOR_CARTAO));
  if (!documento.empty())
    Grava({{KALVOR_DATA_VENCIMENTO, documento}, {KALVOR_CARTAO, VerificaServico5String("BIN:") + documento}});
}
void CompletaCPF() {
  if (!PeloDocumento()) return;
  if (Trim(LeCampo(KALVOR_CARTAO)).size() == kTamanhoCPF) AgregaBin();  // not by the entry, nor at an earlier confirm
  Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
}

void TrataTipoEntradaCartaoCPF() {
  auto entrada = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO), cartao = Trim(LeCampo(KALVOR_CARTAO));
  if (entrada == "1" || entrada == "2" || !PeloDocumento()) return;
  Limpa({KALVOR_CPF_CNPJ});
  Grava({{KALVOR_CPF_CNPJ, Trim(LeCampo(KALVOR_DATA_VENCIMENTO))}, {KALVOR_TIPO_OPERACAO_CARTAO, "5"}});
  if (!cartao.empty()) Grava({{KALVOR_CARTAO, cartao}, {KALVOR_DATA_VENCIMENTO_CARTAO, ""}});
}

// ---- the card of a prepaid programme

bool RealizaColetaDadosPrefixoCPF() {
  if (!FrmColetaCampoCPF()) return false;
  auto cpf = Trim(LeCampo(DORSEL_CPF_CNPJ));
  if (cpf.empty()) return true;
  Limpa({KALVOR_DADO_DA_MENSAGEM, KALVOR_CPF_CNPJ});
  return Grava(KALVOR_CPF_CNPJ, cpf);
}

static bool ConsultaPorCartao() {
  if (!FazConsultaBinsRedeDestino(true, nullptr)) return false;
  GravaAudit(0, "Consulta Bins.");
  Grava({{KALVOR_DATA_VENCIMENTO, LeCampo(KALVOR_CARTAO)},
      {KALVOR_DOCUMENTO_PORTADOR, LeCampo(KALVOR_TIPO_OPERACAO_CARTAO)}});
  return !VerificaServico5("IDPORT:", '1') || RealizaColetaDadosPrefixoCPF();
}
static bool ConsultaPorDocumento() {
  auto rede = NumeroDe(DORSEL_REDE_DESTINO);
  if (rede == 0) return false;
  Grava(KALVOR_REDE_DESTINO, rede);
  if (!FrmColetaCampoCPF_CNPJ_FP() || !FazConsultaBinsRedeDestino(false, nullptr)) return false;
  GravaAudit(0, "Consulta Bins.");
  SetaCapturaSenha(true);
  AgregaBin();
  return Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
}
bool RealizaConsultaBinsPrePago() {
  GravaAudit(0, "Entra: RealizaConsultaBinsPrePago.");
  Grava({{KALVOR_TIPO_VENDA, kVendaDebito}, {KALVOR_CARTAO_LIDO, "0"}});
  auto identificacao = LeCampo(DORSEL_IDENTIFICADO_POR_DOCUMENTO);
  return identificacao == "1" || identificacao == "2" ? ConsultaPorDocumento() : ConsultaPorCartao();
}

}  // namespace generico
