// Shows the operator what the host has answered.
#include "modules/loyalty/talvik/talvik.h"
#include "modules/templates/wide_plan.h"

namespace talvik {

static std::vector<std::string> LinhasDoPlano(const PlanoParcelas& doHost) {
  auto plano = doHost;
  plano.data = DataNaTela(Trecho(plano.data, 1, 5));  // the host tells no year
  return LinhasParcelasLargas(plano);
}

void MostraResposta(const std::string& titulo) {
  bool& ImprimeCupom = TModulo::atual->ImprimeCupom;
  ImprimeCupom = ImprimeCupom && !LeCampo(KALVOR_QTD_SERVICO_I).empty();
  bool podeImprimir = ImprimeCupom;  // behind the display it says what the operator chose
  bool imprime = FrmImprime_Mod(titulo, {.layout = LinhasDoPlano, .textoDoHost = false});
  bool valeSemCupom = NumeroDe(DORSEL_OPERACAO) == 1 || NumeroDe(KALVOR_FUNCAO) == kPedidoTalvik;
  if (podeImprimir && !imprime && !valeSemCupom) PresetaRecusa();
}

}  // namespace talvik
