#include "modules/templates/preauthorisation.h"

#include "modules/templates/credit_forms.h"

namespace modelo {

void CodEmpresa::Preenche() {
  SetText(LeCampo(campo.id));
  Enabled = KalvorCapturaCodigoEmpresa() == 1;
}

static bool Parcelada(Rota rota, int pdv) {
  bool loja = rota == Rota::loja;
  auto tipo = NumeroDe(DORSEL_TIPO_PARCELAMENTO, -1);
  int cartao = loja ? KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_LOJISTA : KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_ADM;
  return TransacoesHabilitadas(cartao, pdv) && PedidoAceitaParcelas() && (tipo == -1 || tipo == (loja ? 0 : 1));
}

bool PreHabilitada() {
  return TransacoesHabilitadas(
      KALVOR_TRANSACAO_HABILITADA_CARTAO_PRE_AUTORIZ, DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO);
}
bool PreComParcelas() { return VerificaServico5("CAPTPPRE:", '1'); }
bool PreParceladaHabilitada(Rota rota) {
  return PreHabilitada() && PreComParcelas() && Parcelada(rota, DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO);
}
bool CapturaHabilitada(Rota rota) {
  constexpr int pdv = DORSEL_TRANSACAO_HABILITADA_CAPTURA_PRE;
  return TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_CAPTURA_PRE, pdv) &&
         (rota == Rota::vista ? PedidoAceitaVista() : Parcelada(rota, pdv));
}

}  // namespace modelo
