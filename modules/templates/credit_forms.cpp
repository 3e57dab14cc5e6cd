#include "modules/templates/credit_forms.h"

namespace modelo {

bool GravaPlanoCredito(const PlanoCredito& plano, bool comEntrada) {
  bool minimo = comEntrada && LeCampo(KALVOR_PEDE_ENTRADA) == "1";
  if (!plano.parcelamento.empty()) Grava(DORSEL_TIPO_PARCELAMENTO, plano.parcelamento);
  return Grava(KALVOR_TIPO_FINANCIAMENTO, minimo ? plano.comEntrada : plano.financiamento);
}

bool PeloDocumento() { return LeCampo(DORSEL_IDENTIFICADO_POR_DOCUMENTO) == "1"; }
std::string FinanciamentoDoCartao(const char* usual) { return PeloDocumento() ? "24" : usual; }

// Without a number the operator decides.
bool PedidoAceitaVista() { return NumeroDe(DORSEL_NUM_PARCELAS, -1) <= 1; }
bool PedidoAceitaParcelas() {
  auto n = NumeroDe(DORSEL_NUM_PARCELAS, -1);
  return n > 1 || n == -1;
}
bool CreditoHabilitado(Rota rota) {
  constexpr int pdv = DORSEL_TRANSACAO_HABILITADA_CREDITO;
  switch (rota) {
    case Rota::vista:
      return PedidoAceitaVista() && TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, pdv);
    case Rota::loja:
      return PedidoAceitaParcelas() && TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_LOJISTA, pdv);
    case Rota::administradora:
      return PedidoAceitaParcelas() && TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_ADM, pdv);
    default:
      return false;
  }
}
bool ConsultaPlanoHabilitada() {
  return TransacoesHabilitadas(
      KALVOR_TRANSACAO_HABILITADA_CARTAO_CONSULTA_PARC, DORSEL_TRANSACAO_HABILITADA_CONSULTA_PARCELAS);
}
bool ConsultaParcelasHabilitada() { return PedidoAceitaParcelas() && ConsultaPlanoHabilitada(); }

}  // namespace modelo
