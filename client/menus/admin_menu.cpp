/*
 * Decides which options of the administrative menu are open, goes past the menu if the POS asked
 * for that, and carries out the option pressed. An option hides the menu, asks for an operator
 * where one is needed and then ends in one of three ways: a module is called, the cancellation
 * menu opens, or the return file is written. The cancellation menu learns through
 * requisicao.ModoMenuCancela what is wanted, so the mode is set before it opens. When the operator
 * is refused, the menu comes back.
 */
#include "client/menus/admin_menu.h"

#include "client/config.h"
#include "client/menus/cancel_menu.h"
#include "client/setup/config_dialog.h"
#include "client/setup/users_form.h"
#include "client/terminal.h"

namespace client {

void TFrmAdm::Habilita() {
  // Keeps the shop's flag apart from the button: with btCartao=0 the button stays open while the
  // cancellation menu has a kind of card to offer, but Mostra then no longer goes straight on.
  btCartao_ = IniFile("ClienteTrn.ini").Flag(BOTOES_HABILITADOS, "btCartao", true);
  SbtCartao.Enabled = btCartao_ || Janela<TFrmCancela>().TemOpcaoDeCartoes();
  const std::pair<Button&, int> opcoes[] = {
      {SbtCancelamento, DORSEL_TRANSACAO_HABILITADA_MENUADM_CANCELAMENTO},
      {SbtConfigura, DORSEL_TRANSACAO_HABILITADA_MENUADM_CONFIGURACOES},
      {SbtReimpressao, DORSEL_TRANSACAO_HABILITADA_MENUADM_REIMPRESSAO},
      {SbtUsuario, DORSEL_TRANSACAO_HABILITADA_MENUADM_CADUSUARIOS},
      {SbtMarloAdm, DORSEL_TRANSACAO_HABILITADA_BOTAO_MARLO_OUTROS},
      {SbtVisanetOutros, DORSEL_TRANSACAO_HABILITADA_BOTAO_VISANET_OUTROS},
  };
  for (auto& [opcao, posicao] : opcoes) opcao.Enabled = TransacoesHabilitadasDorsel(posicao);
}

void TFrmAdm::Mostra() {
  Habilita();
  bool outrasFuncoes = TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_MENUADM_OUTRASFUNCOES);
  auto demais = {&SbtConfigura, &SbtReimpressao, &SbtUsuario, &SbtMarloAdm, &SbtVisanetOutros};
  bool soCancela = SbtCancelamento.Enabled && std::ranges::none_of(demais, &Button::Enabled);
  // This shortcut needs the other functions allowed and the next one needs them barred, so at most
  // one applies. The second also wants cancellation to be the only open option besides the cards.
  if (btCartao_ && outrasFuncoes && LeCampo(DORSEL_OUTRAS_FUNCOES_DIRETO) == "1") return Pressiona(SbtCartao);
  if (btCartao_ && !outrasFuncoes && soCancela && LeCampo(DORSEL_CANCELAMENTO_DIRETO) == "1")
    return Pressiona(SbtCancelamento);
  Show();
}

// ---- the options

bool TFrmAdm::Autoriza(NivelOperador nivel) {
  // Hidden before the question and shown again on a refusal, so a caller that gets false only has
  // to return.
  Hide();
  bool autorizado = ValidarOperador(nivel);
  if (!autorizado) Show();
  return autorizado;
}

// The terminal must open first; if it does not, the request ends here with its return file.
void TFrmAdm::MostraCartoes() { RealizaAberturaTerminal() ? MostraCancelamento() : GravaArquivoRetorno(); }
void TFrmAdm::SbtCartaoClick() {
  Hide();
  requisicao.ModoMenuCancela = Requisicao::kOutrasFuncoes;
  MostraCartoes();
}
void TFrmAdm::SbtCancelamentoClick() {
  if (!Autoriza(kSupervisor)) return;
  requisicao.ModoMenuCancela = Requisicao::kCancela;
  MostraCartoes();
}
void TFrmAdm::SbtConfiguraClick() {
  // After a refusal Autoriza has already shown the menu; Show() here is for a configuration that
  // returned false.
  if (Autoriza(kAdministrador) && !ConfiguraTerminal()) Show();
}
void TFrmAdm::SbtUsuarioClick() {
  if (!Autoriza(kAdministrador)) return;
  MantemOperadores();
  GravaArquivoRetorno();
}
void TFrmAdm::Chama(const char* quem, const char* rede, int parametro) {
  Hide();
  // The terminal is opened before the module is called, as in MostraCartoes.
  RealizaAberturaTerminal() ? ChamaModulo(quem, rede, kExecutaGenerico, parametro) : GravaArquivoRetorno();
}

// ---- receipts once more: the last one, or by networks that keep their own

static std::vector<std::string> Comprovantes() {
  std::vector<std::string> linhas;
  if (IniFile("ClienteTrn.ini").Flag("CONFIGURACOES", "ReimpressaoUltimoComprovante", true)) linhas.push_back(Msg(695));
  IniFile modulos("Modulo.ini");
  for (auto& rede : modulos.Sections()) {
    if (modulos.Number(rede, "reimpespecial") != 1) continue;
    auto nome = modulos.Text(rede, "NomeRede");
    // "Redes\Loja" in section 0045 gives "0045 - Loja". A name without a separator stays whole,
    // because npos + 1 is 0. The section has to come first: SbtReimpressaoClick takes the network
    // from the first four characters.
    linhas.push_back(rede + " - " + nome.substr(nome.find_last_of("\\/") + 1));
  }
  return linhas;
}
void TFrmAdm::SbtReimpressaoClick() {
  if (!Autoriza(kSupervisor)) return;
  auto linhas = Comprovantes();
  int escolhida = linhas.empty() ? 0 : FrmSelecOpcao(Msg(694), linhas, 40, 0);
  // A negative choice means that the operator went back.
  if (escolhida < 0) return Show();
  auto linha = linhas.empty() ? "" : linhas[std::size_t(escolhida)];
  if (linha != Msg(695)) return ChamaModulo("Reimpressao", linha.substr(0, 4), kExecutaFuncaoADM, kFuncaoReimprime);
  // The refusal is set before the return file is written, so that the POS gets its text.
  if (KalvorReGravaArquivo() != 0) PresetaRecusa(Msg(217));
  GravaArquivoRetorno();
}

void MostraMenuAdministrativo() { Janela<TFrmAdm>().Mostra(); }

}  // namespace client
