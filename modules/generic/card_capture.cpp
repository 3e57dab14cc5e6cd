// Reads the card of a bill payment or a prepaid transaction, and finds its network.
#include "helpers/card_network/card_network.h"
#include "modules/generic/generico.h"
#include "modules/generic/special_networks.h"

namespace generico {

static void Aguarda(Label& lbMensagem) {
  lbMensagem.Caption = Msg(43);
  Application.ProcessMessages();
}

bool CapturaCartaoPrePago(Label& lbMensagem) {
  if (LeCartaoDaRede(&lbMensagem, {.redeEspecial = "2", .titulo = Msg(1044)})) return true;
  return Nega(801);
}

// The network that the POS names is asked first; without one, a bill may be paid by the chip's data.
static void GravaRedeDaConsulta(const std::string& pedida) {
  bool corvel = UpperCase(IniFile("Cliente.ini").Text("FUNCOES_OPCIONAIS", "CorvelInstalado", "SIM")) != "NAO";
  Grava(KALVOR_REDE_DA_CONSULTA, !pedida.empty() ? pedida : corvel ? "Emv:" : "");
}
bool CapturaCartaoPagamentoFatura(Label& lbMensagem) {
  Aguarda(lbMensagem);
  Grava({{KALVOR_TIPO_VENDA, kVendaCredito}, {KALVOR_TIPO_CARGA, "1"}});
  int especial = VerificaRedeEspecial(Especial::fatura);
  if (especial == kEncerrada) return false;

  auto pedida = Trim(LeCampo(DORSEL_CODIGO_REDE).substr(0, 64));
  GravaRedeDaConsulta(pedida);
  Aguarda(lbMensagem);
  bool escolhida = pedida.empty() && especial > 0;
  if (escolhida) Grava(KALVOR_REDE_DESTINO, PreencherZerosEsquerda(std::to_string(especial), 4));
  if (!(escolhida ? FazConsultaBinsRedeDestino(false, &lbMensagem) : FazConsultaBins(&lbMensagem))) {
    KalvorGravaArquivo();
    return false;
  }
  auto doCartao = LeCampo(KALVOR_SERVICO_1).substr(0, 4);
  if (auto rede = Numero(doCartao, 0); rede > 0 && rede != NumeroDe(KALVOR_REDE_DESTINO))
    Grava(KALVOR_REDE_DESTINO, doCartao);
  return true;
}

bool CapturaOutrosPagamentoFatura(Label& lbMensagem, bool porCPF) {
  Aguarda(lbMensagem);
  Grava({{KALVOR_TIPO_VENDA, kVendaCredito}, {KALVOR_TIPO_CARGA, "1"}});
  return VerificaRedeEspecial(porCPF ? Especial::faturaPorCPF : Especial::faturaPorNossoNumero) != kEncerrada;
}

}  // namespace generico
