// What follows when the settings of the terminal are confirmed: they are checked and saved, and the host link and the
// pinpad begin anew with them.
#include <filesystem>

#include "client/config.h"
#include "client/requests.h"
#include "client/setup/config_dialog.h"
#include "client/startup.h"
#include "client/terminal.h"
#include "pinpad/package/pinpad.h"

namespace client {

void TFrmConf::Volta(Pagina pagina, Control& controle, const std::string& motivo) {
  Habilita(true);
  pgConf.ActivePage = pagina;
  if (!controle.SetFocus()) SelectFirst();
  lbMensagem.Caption = motivo;
}

bool TFrmConf::ValidaCampos(Pagina ultima) {
  namespace fs = std::filesystem;
  std::error_code semAcesso;
  // A text that was pasted may have blanks around it. What is checked and tried here is what is saved.
  for (auto* edit :
      {&EdtEmpresa, &EdtTerminal, &EdtIp, &edIp2, &edIp3, &EdtDirLeitura, &EdtDirGrava, &EdtNomeArq, &EdtExtensao})
    edit->SetText(Trim(edit->Text()));
  fs::path leitura = FindFile(Diretorio(EdtDirLeitura)), gravacao = FindFile(Diretorio(EdtDirGrava));
  const struct {
    bool bom;
    Pagina pagina;
    Edit& campo;
    const Label& rotulo;
    const char* exigencia;
  } exigencias[] = {
      {EdtEmpresa.Text().size() == 8, kEstabelecimento, EdtEmpresa, lbEmpresa, "são 8 caracteres"},
      {EdtTerminal.Text().size() == 6 && Numero(EdtTerminal.Text(), 0) != 0, kEstabelecimento, EdtTerminal, lbTerminal,
          "são 6 dígitos, e não só zeros"},
      {!EdtIp.Text().empty(), kEstabelecimento, EdtIp, lbIp, "falta o endereço"},
      {fs::is_directory(leitura, semAcesso), kUsuario, EdtDirLeitura, lbDirLeitura, "este diretório não existe"},
      {fs::is_directory(gravacao, semAcesso), kUsuario, EdtDirGrava, lbDirGrava, "este diretório não existe"},
      {!fs::equivalent(leitura, gravacao, semAcesso), kUsuario, EdtDirLeitura, lbDirLeitura,
          "não pode ser o de gravação"},  // an answer would be a request
      {!EdtNomeArq.Text().empty(), kUsuario, EdtNomeArq, lbNomeArq, "falta o nome"},
      {!EdtExtensao.Text().empty(), kUsuario, EdtExtensao, lbExtensao, "falta a extensão"},
  };
  for (auto& e : exigencias) {
    if (e.bom || e.pagina > ultima) continue;
    Volta(e.pagina, e.campo, e.rotulo.Caption + ": " + FromUtf8(e.exigencia));
    return false;
  }
  return true;
}

void TFrmConf::GravaConfiguracao() {
  IniFile cliente("Cliente.ini");
  auto atual = LeConfiguracao();
  auto porta = std::ranges::find(portas_, true, &CheckBox::Checked) - portas_.begin();
  const std::pair<const char*, std::string> chaves[] = {
      {"SO", RbWindows.Checked ? "WIN" : "DOS"},
      {"PortaPIN", porta < 9 ? std::to_string(porta + 1) : "AUTO_USB"},
      {"TipoPIN", CbPinPad.Text()},
      {"Terminal", "QZ" + EdtTerminal.Text()},
      {"Empresa", EdtEmpresa.Text()},
      {"End_TCP", EdtIp.Text()},
      {"End_TCP2", atual.PermiteAcessoMultiplosTrivos ? edIp2.Text() : ""},
      {"End_TCP3", atual.PermiteAcessoMultiplosTrivos ? edIp3.Text() : ""},
      {"le", Diretorio(EdtDirLeitura)},
      {"grava", Diretorio(EdtDirGrava)},
      {"nome", EdtNomeArq.Text()},
      {"ext", EdtExtensao.Text()},
      {"leAux", atual.leAux},
      {"gravaAux", atual.gravaAux},
      {"nomeAux", atual.nomeAux},
      {"MensagemPadrao", edMsgPadrao.Text().substr(0, 16)},
  };
  for (auto& [chave, valor] : chaves) cliente.Set(CLIENTTRIVO, chave, valor);
  cliente.Set(TODOS, "PermiteDigitarCartaoCredito", CkbDigitacao.Checked ? "1" : "0");
  cliente.EraseSection("DadosPinpad");  // collected again
  cliente.Save();
  bool debito = configuracao.btDebito;
  CarregaConfiguracao();
  configuracao.btDebito = debito;  // whether there is a pinpad for it is not known yet
}

void TFrmConf::Reinicia(bool pinpadConfigurado) {
  if (!InicializaComunicacaoHost(0, bClienteEmExecucao)) return;
  DestroiHandlePinpad();
  bool disponivel = pinpadConfigurado && MsgPadrao() == 0;
  Grava(KALVOR_PINPAD_DISPONIVEL, disponivel ? "1" : "0");
  if (disponivel) configuracao.btDebito = LeConfiguracao().btDebito;
  bool aberturaPendente = IniFile("Cliente.ini").Flag(TODOS, "DeveRealizarAberTerm");
  if (bClienteEmExecucao && !aberturaPendente) AtualizaEstadoPinpad();
}

void TFrmConf::btConfirmaClick() {
  constexpr int kSemPinpad = -999;
  Habilita(false);
  Mostra(Msg(43));
  if (!ValidaCampos(kCheques)) return;
  if (!CbPinPad.Chosen()) {
    Caixa(Msg(193), bxError);
    return Volta(kPinpad, CbPinPad, CbPinPad.Hint);
  }
  GravaConfiguracao();
  int pinpad = TemPinpad() ? ConfiguraPinPad(configuracao.PortaPIN) : 0;
  if (pinpad != 0 && pinpad != kSemPinpad) return Volta(kPinpad, CbPinPad, Msg(661) + ": não abriu nesta porta"_w);

  bool reinicia =
      !bClienteEmExecucao || Caixa(Msg(197) + "\n" + Msg(864) + "\n\n" + Msg(865), bxYesNo | bxInfo) == mrYes;
  if (reinicia) Reinicia(pinpad == 0);
  if (bClienteEmExecucao) {
    auto texto = Msg(reinicia ? 213 : 214);
    GravaAudit(0, texto);
    PresetaRecusa(texto);
  }
  ModalResult = mrOk;
}

}  // namespace client
