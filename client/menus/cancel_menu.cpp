// What the cancellation menu offers for the request at hand.
#include "client/menus/cancel_menu.h"

#include "client/config.h"
#include "client/menus/payment_menu.h"

namespace client {

// An administrative request counts as a cancellation too, once the administrative menu or Mostra
// below has set the mode.
bool EmCancelamento() {
  return requisicao.FuncaoAtual == kPedidoCancela || requisicao.ModoMenuCancela == Requisicao::kCancela;
}

void TFrmCancela::FormShow() {
  Habilita();
  TFrmMenuAberto::FormShow();
  lbTitulo.Caption = Msg(EmCancelamento() ? 465 : 475);
  // Tests the mode alone: a cancellation request without it keeps the message it had.
  if (requisicao.ModoMenuCancela == Requisicao::kCancela) lbMensagem.Caption = Msg(20);
}

// With semOPDV the positions sent by the POS are passed over and what shop and terminal offer
// remains. DORSEL_FUEL_CONTROL counts in either case: at "1" it leaves fuel as the only option.
void TFrmCancela::Habilita(bool semOPDV) {
  constexpr int kCreditoNoTerminal = 32, kDebitoNoTerminal = 28;
  IniFile transacoes("ClienteTrn.ini");
  auto botao = [&](const char* chave) { return transacoes.Flag(BOTOES_HABILITADOS, chave); };
  auto permite = [&](int posicao) { return semOPDV || TransacoesHabilitadasDorsel(posicao); };
  auto noTerminal = TrataServicoC_TransacoesHabilitadasTerminal;
  bool combustivel = LeCampo(DORSEL_FUEL_CONTROL) == "1", outros = !combustivel, cancela = EmCancelamento();

  SbtCredito.Enabled = outros && permite(DORSEL_TRANSACAO_HABILITADA_CANCEL_CREDITO) && configuracao.btCredito &&
                       noTerminal(kCreditoNoTerminal);
  SbtDebito.Enabled = outros && permite(DORSEL_TRANSACAO_HABILITADA_CANCEL_DEBITO) && configuracao.btDebito &&
                      noTerminal(kDebitoNoTerminal);
  // Either key of the shop is enough for this option.
  SbtFininvest.Enabled =
      outros && permite(DORSEL_TRANSACAO_HABILITADA_FININVEST) && (botao("btFininvest") || botao("btPrivateLabel"));
  SbtChequeGarantia.Enabled =
      outros && permite(DORSEL_TRANSACAO_HABILITADA_CANCEL_GARANTIA) && botao("btChequeGarantia");
  SbtTrnEspeciais.Visible = SbtTrnEspeciais.Enabled =
      outros && permite(DORSEL_TRANSACAO_HABILITADA_TRANSACOES_ESPECIAIS) && botao("btTrnEspeciais");
  sbtCombustivel.Enabled = combustivel;

  SbtCorrespBancario.Enabled = outros && OferecePagamentos(semOPDV);

  constexpr int kGift[][2] = {// to administer, to cancel
      {DORSEL_TRANSACAO_HABILITADA_RECARGA_GIFT, DORSEL_TRANSACAO_HABILITADA_CANCEL_VENDA_GIFT},
      {DORSEL_TRANSACAO_HABILITADA_CONSULTA_SALDO_GIFT, DORSEL_TRANSACAO_HABILITADA_CANCEL_RECARGA_GIFT}};
  // The bool is the column: 0 to administer, 1 to cancel. One allowed row opens the option. With
  // only positions 7, 38 and 74 allowed, gift is open to administer but not to cancel.
  sbtGift.Enabled = outros && std::ranges::any_of(kGift, [&](auto& posicoes) { return permite(posicoes[cancela]); });
}

// Not a mere question: Habilita(true) changes the buttons of this window. FormShow sets them again
// for the request before the menu is seen. Gift is not in the list, so a shop with nothing else
// gets false.
bool TFrmCancela::TemOpcaoDeCartoes() {
  Habilita(true);
  auto opcoes = {&SbtCredito, &SbtDebito, &SbtFininvest, &SbtChequeGarantia, &SbtCorrespBancario, &SbtTrnEspeciais,
      &sbtCombustivel};
  return std::ranges::any_of(opcoes, &Button::Enabled);
}

void TFrmCancela::Mostra() {
  // Fuel comes before the other shortcuts and needs no choice, as it is the only option then.
  if (LeCampo(DORSEL_FUEL_CONTROL) == "1") return Pressiona(sbtCombustivel);
  bool direto = (requisicao.FuncaoAtual == kPedidoCancela && LeCampo(DORSEL_CANCELAMENTO_DIRETO) == "1") ||
                (requisicao.FuncaoAtual == kPedidoADM && LeCampo(DORSEL_OUTRAS_FUNCOES_DIRETO) == "1");
  // The wish of the POS is not enough: payments must be on in the shop and allowed for the
  // request, otherwise the menu opens as usual.
  if (!direto || !IniFile("ClienteTrn.ini").Flag(BOTOES_HABILITADOS, "btCorrespBancario") ||
      !TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CANCEL_CORRESP_BANC))
    return Show();
  // From here EmCancelamento() is true, also for an administrative request. The false below leaves
  // the invoices out of the payments.
  requisicao.ModoMenuCancela = Requisicao::kCancela;
  MostraPagamentos(false);
}
void MostraCancelamento() { Janela<TFrmCancela>().Mostra(); }

}  // namespace client
