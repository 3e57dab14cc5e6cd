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

void TFrmTrn_Mod::TrataServicoQ_010_ValorAprovado() {
  auto saldo = ServicoQ("010"), valor = Dollar(saldo);
  if (saldo.empty() || saldo.size() > 12 || Resultado() != 0) return;  // a longer record is no offer
  long long pedido = ValorPedido(), taxa = CentavosDe(DORSEL_VALOR_TARIFA);
  if (pedido > 0 && Numero(saldo, 0) >= pedido + taxa) return;  // it is enough
  if (ConfirmaValorParcial(Msg(1498) + valor)) Grava(DORSEL_VALOR_RECARGA, valor);
}

}  // namespace vuldra
