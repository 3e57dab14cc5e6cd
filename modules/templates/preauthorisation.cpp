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

bool PedeAjusteOuConsulta() {
  return LeCampo(DORSEL_AJUSTE_PRE_AUTORIZACAO) == "1" || LeCampo(DORSEL_CONSULTA_PRE_AUTORIZACAO) == "1";
}
// The request names an earlier pre-authorisation, and the POS allows its confirmation.
static bool PedeConfirmacao() {
  auto tem = [](unsigned campo) { return LeCampo(campo).find_first_not_of(" 0") != std::string::npos; };
  return TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CAPTURA_PRE) && tem(DORSEL_NUM_DOCUMENTO) &&
         (tem(DORSEL_DATA_TRANSACAO) || tem(DORSEL_COD_AUTORIZACAO));
}
bool PreHabilitada(bool redeConfirmaPelaAdministradora) {
  if (PedeAjusteOuConsulta()) return false;
  bool confirma = CapturaHabilitada(Rota::vista) || CapturaHabilitada(Rota::loja) ||
                  (redeConfirmaPelaAdministradora && CapturaHabilitada(Rota::administradora));
  if (!confirma && PedeConfirmacao()) return false;
  return TransacoesHabilitadas(
      KALVOR_TRANSACAO_HABILITADA_CARTAO_PRE_AUTORIZ, DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO);
}
bool PreComParcelas() { return VerificaServico5("CAPTPPRE:", '1'); }
bool PreParceladaHabilitada(Rota rota, bool redeConfirmaPelaAdministradora) {
  return PreHabilitada(redeConfirmaPelaAdministradora) && PreComParcelas() &&
         Parcelada(rota, DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO);
}
bool CapturaHabilitada(Rota rota) {
  constexpr int pdv = DORSEL_TRANSACAO_HABILITADA_CAPTURA_PRE;
  return !PedeAjusteOuConsulta() && TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_CAPTURA_PRE, pdv) &&
         (rota == Rota::vista ? PedidoAceitaVista() : Parcelada(rota, pdv));
}

}  // namespace modelo
