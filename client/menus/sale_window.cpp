// What the sale window offers for the request at hand.
#include "client/menus/sale_window.h"

#include "client/config.h"
#include "client/terminal.h"

namespace client {

// Each showing works the buttons out anew from the request's fields, before the base form's own
// steps. When Mostra opens the window this is a second pass over the same values.
void TFrmMain::FormShow() {
  Habilita();
  TFrmMenuAberto::FormShow();
}

static bool Permite(int posicao) { return TransacoesHabilitadasDorsel(posicao); }
static bool PermiteCredito() { return Permite(DORSEL_TRANSACAO_HABILITADA_CREDITO); }
// One allowed kind out of the seven is enough to count as debit; any_of stops at the first it
// finds.
static bool PermiteDebito() {
  constexpr int kDebitos[] = {DORSEL_TRANSACAO_HABILITADA_DEBITO_AVISTA, DORSEL_TRANSACAO_HABILITADA_DEBITO_PREDATADO,
      DORSEL_TRANSACAO_HABILITADA_DEBITO_PARCELADO, DORSEL_TRANSACAO_HABILITADA_CONSULTA_CDC,
      DORSEL_TRANSACAO_HABILITADA_VENDA_CDC, DORSEL_TRANSACAO_HABILITADA_CREDITO_UM_MINUTO,
      DORSEL_TRANSACAO_HABILITADA_BANCO_SIM_PARCELADO};
  return std::ranges::any_of(kDebitos, Permite);
}

// A button needs the word of the request's fields and, for some, also of the shop's files, the
// configuration and the terminal. Fuel excludes the rest: with DORSEL_FUEL_CONTROL at "1", outros
// is false and only sbtCombustivel is enabled.
void TFrmMain::Habilita() {
  constexpr int kCreditoNoTerminal = 8, kDebitoNoTerminal = 16;
  IniFile transacoes("ClienteTrn.ini"), cliente("Cliente.ini");
  auto botao = [&](const char* chave) { return transacoes.Flag(BOTOES_HABILITADOS, chave); };
  bool pinpad = LeCampo(KALVOR_PINPAD_DISPONIVEL) == "1";
  // Without a pinpad the card has to be typed, so the shop's key in Cliente.ini decides; with one,
  // that key is not read.
  auto digita = [&](const char* chave) { return pinpad || cliente.Flag(TODOS, chave); };
  auto noTerminal = TrataServicoC_TransacoesHabilitadasTerminal;
  bool combustivel = LeCampo(DORSEL_FUEL_CONTROL) == "1", outros = !combustivel;
  bool especiais = botao("btTrnEspeciais");

  // noTerminal stands last in the chain, so it is called only when everything before it agrees.
  SbtCredito.Enabled = outros && PermiteCredito() && configuracao.btCredito && noTerminal(kCreditoNoTerminal);
  SbtDebito.Enabled = outros && PermiteDebito() && configuracao.btDebito && digita("PermiteDebitoDigitado") &&
                      noTerminal(kDebitoNoTerminal);
  SbtFininvest.Enabled =
      outros && Permite(DORSEL_TRANSACAO_HABILITADA_FININVEST) && (botao("btFininvest") || botao("btPrivateLabel"));
  sbtCombustivel.Enabled = combustivel;
  sbtCombustivel.Caption = "&4 - " + transacoes.Text("btCombustivel", "NomeRede", Msg(1341));
  sbtVendaDebitoGift.Enabled = outros && Permite(DORSEL_TRANSACAO_HABILITADA_DEBITO_VISTA_GIFT) && botao("btGift") &&
                               digita("PermiteDigitarSomenteCartaoGift");
  HabilitaProdutos(outros && PermiteCredito() && PermiteDebito());
  // Visible follows the shop's key alone, so a request that forbids these sales greys the button
  // and does not remove it.
  sbtTrnEspeciais.Visible = especiais;
  sbtTrnEspeciais.Enabled = especiais && outros && PermiteCredito() && PermiteDebito();
}
// With one product, button 6 reads "&6 - " and its name, and button 7 is hidden. The caption is
// set only for a visible button, since produtos_[i] does not exist for the other.
void TFrmMain::HabilitaProdutos(bool habilitados) {
  produtos_ = configuracao.btMarloOutros ? kMenuOutrosMarlo.Opcoes() : std::vector<OpcaoMenuOutros>();
  std::size_t i = 0;
  for (auto* botao : {&sbtBotao6, &sbtBotao7}) {
    botao->Visible = i < produtos_.size();
    botao->Enabled = habilitados;
    if (botao->Visible) botao->Caption = Formata("&%d - %s", {6 + i, produtos_[i].nome});
    ++i;
  }
}

// What the POS allows may leave no choice.
Button* TFrmMain::Unico() {
  // The other kind is judged by what the request allows, not by its button: if debit is allowed
  // but switched off in the configuration, the window still opens.
  if (SbtCredito.Enabled && !PermiteDebito()) return &SbtCredito;
  if (SbtDebito.Enabled && !PermiteCredito()) return &SbtDebito;
  return sbtCombustivel.Enabled ? &sbtCombustivel : nullptr;
}
void TFrmMain::Mostra() {
  if (NumeroDe(KALVOR_QTD_SERVICO_C) > 0) GravaAudit(0, "Trata Serviço C Terminal no Geral"_w);
  // Unico reads the Enabled flags, so they must be set before it; FormShow would come too late.
  Habilita();
  auto* unico = Unico();
  unico ? Pressiona(*unico) : Show();
}

void MostraVenda() { Janela<TFrmMain>().Mostra(); }
bool PressionaVenda(long long tipoVenda) {
  auto& janela = Janela<TFrmMain>();
  // The pairs hold references, so the window's own buttons are pressed. While a product is being
  // sold, its button takes the place of the debit one.
  const std::pair<TipoVenda, Button&> botoes[] = {{kVendaCredito, janela.SbtCredito},
      {kVendaDebito, janela.sbtProduto ? *janela.sbtProduto : janela.SbtDebito},
      {kVendaCreditoFrota, janela.sbtCombustivel}};
  for (auto& [tipo, botao] : botoes)
    if (tipo == tipoVenda) return janela.Pressiona(botao), true;
  // No button stands for this kind of sale, and nothing was pressed.
  return false;
}

}  // namespace client
