// Cards that pay certain products only, fuel above all: what the host asks about them, and what it approves.
#include "modules/generic/generico.h"

namespace generico {

bool FuelControl() { return VerificaServico5("FUELCTRL:", '1'); }
bool ProdutosRespondidos() { return !LeCampo(KALVOR_PRODX).empty() && !LeCampo(KALVOR_RESPOSTA_PERGUNTAS).empty(); }
bool SoPerguntas() {
  return VerificaServico5("CONSPRO:", '0') && VerificaServico5("PRODQ:", '0') && VerificaServico5("PERG:");
}

bool TFrmTrn_Mod::VerificaCamposCapturadosPerguntasFuelCtrl(bool exigeProdutos) {
  if (ProdutosRespondidos() || (bFuelControl && NumeroDe(KALVOR_REDE_DESTINO) == 77)) return true;

  bool prodx = VerificaServico5("PRODX:");
  if (auto maximo = VerificaServico5String("PRODQ:"); !prodx && !maximo.empty()) Grava(KALVOR_DADOS_CAPTURADOS, maximo);
  if (!prodx && !SoPerguntas()) {
    bool quer = Numero(VerificaServico5String("PRODQ:"), 0) > 0, oferece = VerificaServico5("PRODC:");
    if (quer && !oferece && exigeProdutos) return Encerra(1586);
    if (!modulo.compra.Escolhe(lbTitulo.Caption)) return false;
  }
  if (!VerificaServico5("PERG:")) return true;
  Grava(KALVOR_PERGUNTAS_DA_FUNCAO, "1");  // such a card has them in its queries too
  return VerificaTrataCamposPerguntas(*this, std::string(1, '\0'));
}

constexpr int kSim = 0;  // as the pinpad says it

int TFrmTrn_Mod::ConfirmaValorMaior(const std::string& valor) {
  auto funcao = NumeroDe(KALVOR_FUNCAO), entrada = NumeroDe(KALVOR_TIPO_OPERACAO_CARTAO);
  bool comCliente = (funcao == kPedidoVenda || funcao == kPedidoPreAutoriza) && (entrada == 1 || entrada == 2);
  if (!comCliente) return kSim;
  Mostra(Msg(1070));  // his no answers nobody yet: the undo and the chip's last step come first
  return PedeConfirmacao((NumeroDe(DORSEL_MOEDA_NO_PINPAD) == 1 ? "$" : "R$") + valor);
}
void TFrmTrn_Mod::TrataServicoQ_010_ValorAprovadoDiferente() {
  auto texto = Trim(ServicoQ("010")).substr(0, 12);  // the host may add something
  if (texto.empty()) return;
  long long pedido = CentavosDe(DORSEL_VALOR_TOTAL), aprovado = Numero(texto, 0);
  TrataHabilitaAlteracaoCampoValor();
  auto valor = Dollar(texto);
  Grava(DORSEL_VALOR_RECARGA, valor);
  if (aprovado < pedido) ConfirmaValorParcial(Msg(2058) + valor);
  int resposta = aprovado > pedido ? ConfirmaValorMaior(valor) : kSim;
  if (resposta == kSim) return;
  DesfazValorParcial(801);
  if (resposta != kClienteRecusou) PresetaRecusa(Formata(Msg(302), {resposta}));
}

}  // namespace generico
