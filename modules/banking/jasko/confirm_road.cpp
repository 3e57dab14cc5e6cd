// The road of a transaction with an amount, from its checks to the answer.
#include "modules/banking/jasko/forms.h"

namespace jasko {

void TFrmTrn_Mod::IniciaCamposForm() {
  modelo::TFrmTrn_Mod<TFrmMod>::IniciaCamposForm();
  edValor.Enabled = Numero(edValor.Centavos(), 0) == 0;
}

void TFrmTrn_Mod::Estrada() {
  if (PreparaCartao()) Conclui();
}
bool TFrmTrn_Mod::ProcessaCartao() {
  return semCartao ? GravaCamposKalvor() : modelo::TFrmTrn_Mod<TFrmMod>::ProcessaCartao();
}

// The bank may approve and yet leave a document unpaid. No card and no cheque pays for that one, so then nothing is
// paid, and the card hears it as a refusal. Cash pays the others.
void TFrmTrn_Mod::SegundoPassoDoChip() {
  modulo.serie.ExigePagos(PagaTudoOuNada());
  TFrmMod::SegundoPassoDoChip();
}

static void TrataRespostaTributo() {
  auto registro = ServicoA();
  if (registro.Numero(5, 12) > 0) Grava(DORSEL_DADOS_REPASSE, registro(5, 12));
}

void TFrmTrn_Mod::Conclui() {
  Mostra(Msg(43));
  if (!VerificaColetaDadosCircularBacen()) return void(Encerra(kOperacaoCancelada));
  if (modulo.h.PagTrnGen())
    VerificaAutorizaTransacao();
  else if (!EnviaComPinpad())
    return;
  SegundoPassoDoChip();
  TrataResposta();
  modulo.serie.TrataRespostaDocumentos();
  if (modulo.GrupoPagto == kGrupoTributos && !modulo.TrnCNC && Resultado() == 0) TrataRespostaTributo();
  if (modulo.GrupoPagto == kGrupoPagamentos && Resultado() == 0) GravaArquivoRestabeleceLimite();
  Encerra();
}

// ---- where the correspondent's own host takes the cards

bool TFrmTrn_Mod::EnviaComPinpad() {
  constexpr int kPagoComDebito = 18, kPagoComCredito = 19;  // among the accounts, group "3", they are withdrawals
  auto operacao = NumeroDe(KALVOR_SUBFUNCAO);
  bool comCartao =
      modulo.GrupoPagto != kGrupoContaCorrente && (operacao == kPagoComDebito || operacao == kPagoComCredito);
  if (comCartao && !ClienteConfirmaValor(edValor.Centavos())) return Encerra();
  auto venda = TipoDeVenda();
  ExibeMsgPinpad(Msg(1091));
  VerificaAutorizaTransacao();
  bool credito = venda == kVendaCreditoNoBanco || venda == kVendaCreditoFininvest;
  if (!VerificaReferida(credito)) return false;
  bool outroDia = UpperCase(LeCampo(DORSEL_STATUS_TRANSACAO)) == "FA";
  return !outroDia || !AjustaTabelaDebitoForcado() || ForcaDebito();
}

bool TFrmTrn_Mod::ForcaDebito() {
  RegistroFixo oferta{LeSegredo(KALVOR_SERVICO_N)};
  auto data = oferta(10, 17);
  if (!PerguntaAoCliente("Solicite confirmação do vencimento no PinPad"_w, " Data: " + ConverteData(data, 5, "/")))
    return Encerra();
  ExibeMsgPinpad(Msg(1091));
  Grava(KALVOR_SUBFUNCAO, subfuncao = "24");
  GravaDado(2, "UNSU:" + std::string(oferta(1, 9).c_str()) + data);
  VerificaAutorizaTransacao();
  return true;
}

bool TFrmTrn_Mod::ClienteConfirmaValor(const std::string& centavos) {
  return PerguntaAoCliente("Solicite confirmação do valor do TEF no PinPad"_w, "R$ " + Dollar(centavos));
}
bool TFrmTrn_Mod::PerguntaAoCliente(const std::string& pedido, const std::string& texto) {
  constexpr int kLinha = 16;
  Mostra(pedido);
  bool concorda = ObtemConfirmacao(RightString(Replicate(' ', kLinha) + texto, kLinha)) == 0;
  if (!concorda) return PresetaRecusa("Operação não confirmada no PinPad"_w);
  Mostra(Msg(43));
  return true;
}

}  // namespace jasko
