// The road of a sale, with what the host wants to know before it and offers after it.
#include "modules/acquirers/vuldra/vuldra.h"

namespace vuldra {

void TFrmTrn_Mod::FormShow() {
  TFrmMod::FormShow();
  if (LeCampo(KALVOR_REDE_DESTINO).empty()) Grava(KALVOR_REDE_DESTINO, kRede);  // before a bill no card has named it
  VerificaEnvioEstatisticaPinpad(*this, 1);
}

static void VerificaGravaServicoN() {
  auto numero = LeCampo(KALVOR_SERVICO_N).substr(0, 9);
  if (!numero.empty()) IniFile("Cliente.ini").Set(kSecaoPagamento, "UNSU", numero);
}

void TFrmTrn_Mod::Estrada() {
  if (!ValidaCamposForm() || !VerificaCamposCapturadosPerguntas()) return;
  if (MensagemTem(KALVOR_REPETIDOR) && !Estado<TVuldraMain>().compra.Cobra(&edValor)) return void(Encerra(1590));
  if (!ProcessaCartao()) return;
  EnviaCartao();
  if (!VerificaReferida()) return;
  MostraServicoFinaliza(2398);
  VerificaGravaServicoN();
  FinalizaChip();
}

// ---- before the host

bool TFrmTrn_Mod::VerificaCamposCapturadosPerguntas() {
  TrataCamposFuelControl();
  if (!Estado<TVuldraMain>().compra.Escolhe(lbTitulo.Caption)) return Encerra(801);
  auto respostas = PerguntasOperadorCliente(*this);
  if (!respostas) return ModalResult == mrNone && Encerra(801);
  Perguntas = *respostas;
  return true;
}

// ---- after the host

// What is left on the card: a part was approved only where that does not do.
static std::string Saldo() {
  auto saldo = ServicoQ("010");
  return saldo.size() > 12 ? "" : saldo;  // a longer record is something else
}
long long TFrmTrn_Mod::ValorNoServicoQ_010() {
  if (Saldo().empty()) return 0;
  long long saldo = modelo::TFrmTrn_Mod<TFrmMod>::ValorNoServicoQ_010(), pedido = ValorPedido();
  return pedido > 0 && saldo > pedido + CentavosDe(DORSEL_VALOR_TARIFA) ? 0 : saldo;
}
void TFrmTrn_Mod::TrataServicoQ_010_ValorAprovado() {
  auto saldo = Saldo(), valor = Dollar(saldo);
  if (saldo.empty() || Resultado() != 0) return;
  if (ConfirmaValorParcial(Msg(1498) + valor)) Grava(DORSEL_VALOR_RECARGA, valor);
}

}  // namespace vuldra
