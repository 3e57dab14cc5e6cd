// The dialog, its fields and the test of the line. What is confirmed goes on in config_save.cpp.
#include "client/setup/config_dialog.h"

#include "client/config.h"
#include "client/requests.h"
#include "client/startup.h"
#include "client/terminal.h"

namespace client {

TFrmConf::TFrmConf() {
  constexpr struct {
    int legenda, dica;
  } kPortas[] = {{662, 157}, {663, 158}, {664, 159}, {665, 160}, {951, 947}, {952, 948}, {953, 949}, {954, 950}};
  lbTitulo.Caption = Msg(476);
  auto teste = Msg(1476);  // in two lines
  std::ranges::replace(teste, '\n', '/');
  btTesteComunicacao.Caption = teste;
  pgConf.OnChange = &TFrmConf::pgConfChange;
  for (auto& p : kPortas) portas_.emplace_back(gbPorta, Msg(p.legenda), Event<Button>(), Msg(p.dica));
  portas_.emplace_back(gbPorta, "Com9", Event<Button>(), Msg(2317));
  portas_.emplace_back(gbPorta, "USB (Automático)"_w, Event<Button>(), Msg(2318));
  for (auto& porta : portas_) porta.Radio = true;
  RbWindows.Radio = RbDos.Radio = true;
  for (auto [edit, seguinte] : {std::pair(&EdtDirLeitura, &EdtDirGrava), std::pair(&EdtDirGrava, &EdtNomeArq)}) {
    edit->OnDblClick = [this](Edit& diretorio) { EscolheDiretorio(diretorio); };
    edit->OnKeyPress = [depois = seguinte](char& tecla) {  // Enter passes the button "..." by
      if (tecla != kEnter) return;
      tecla = kNone;
      depois->SetFocus();
    };
  }
}

// Folders have their accents in UTF-8, in the file system and in the settings.
static std::string NaTela(const std::string& diretorio) {
  auto texto = FromUtf8(diretorio);
  return ToUtf8(texto) == diretorio ? texto : diretorio;
}
std::string TFrmConf::Diretorio(const Edit& edit) {
  auto diretorio = ToUtf8(edit.Text());
  return FindFile(diretorio).empty() ? edit.Text() : diretorio;
}

void TFrmConf::FormShow() {
  auto c = LeConfiguracao();
  EdtEmpresa.SetText(c.Empresa);
  EdtTerminal.SetText(Trecho(c.Terminal, 3, 8));  // behind its two letters
  EdtIp.SetText(c.End_TCP);
  edIp2.SetText(c.End_TCP2);
  edIp3.SetText(c.End_TCP3);
  edIp2.Visible = edIp3.Visible = c.PermiteAcessoMultiplosTrivos;
  btTesteComunicacao.Enabled = bClienteEmExecucao;

  EdtDirLeitura.SetText(NaTela(c.le));
  EdtDirGrava.SetText(NaTela(c.grava));
  EdtNomeArq.SetText(c.nome);
  EdtExtensao.SetText(c.ext);
  CkbDigitacao.Checked = c.PermiteDigitarCartaoCredito;
  (UpperCase(c.SO) == "WIN" ? RbWindows : RbDos).Checked = true;

  auto porta = Numero(c.PortaPIN, 0);
  portas_[std::size_t(porta >= 1 && porta <= 9 ? porta - 1 : 9)].Checked = true;
  auto modelos = IniFile("Pinpad.ini").Sections();
  if (modelos.empty()) modelos = {"Nenhum"};
  CbPinPad.Items.assign(modelos.begin(), modelos.end());
  auto modelo = std::ranges::find(modelos, c.TipoPIN);
  CbPinPad.ItemIndex = modelo == modelos.end() ? -1 : int(modelo - modelos.begin());
  edMsgPadrao.SetText(c.MensagemPadrao);
  tsCheques.Inicia();

  TFrmEntrada::FormShow();
  pgConfChange();
  EdtEmpresa.SetFocus();
}

void TFrmConf::pgConfChange() {
  constexpr int kDicas[] = {219, 220, 222, 223, 224};
  auto dica = Msg(kDicas[pgConf.ActivePage]);
  pgConf.Hint = pgConf.ActivePage == kUsuario ? Msg(221) : dica;  // for whoever comes back to the tabs
  ShowHint(dica);
}
void TFrmConf::EscolheDiretorio(Edit& edit) {
  auto escolhido = ChooseDirectory(FindFile(Diretorio(edit)));
  if (!escolhido.empty()) edit.SetText(NaTela(escolhido));
}

// Tries what stands on the screen, and saves none of it.
void TFrmConf::btTesteComunicacaoClick() {
  Habilita(false);
  Mostra(Msg(43));
  if (!ValidaCampos(kEstabelecimento)) return;
  std::vector<std::string> enderecos;
  for (auto* edit : {&EdtIp, &edIp2, &edIp3})
    if (!edit->Text().empty()) enderecos.push_back(edit->Text());
  auto [resultado, endereco] = TestaAbertura("QZ" + EdtTerminal.Text(), EdtEmpresa.Text(), enderecos);
  auto texto = resultado == 0      ? Msg(1477)
               : resultado == -404 ? Msg(1478)
               : resultado == -1   ? Formata(Msg(191), {resultado})
                                   : Msg(945);
  Habilita(true);
  lbMensagem.Caption = Msg(1479);
  Caixa(texto + "\n\n" + Msg(1210) + ": " + endereco, bxInfo);
  (resultado == 0 ? static_cast<Control&>(btConfirma) : EdtEmpresa).SetFocus();
}

void TFrmConf::DataException(const std::exception& e) {
  TFrmEntrada::DataException(e);
  Habilita(true);
  Caixa(Msg(205), bxError);
}

bool ConfiguraTerminal() {
  if (CreateForm<TFrmConf>()->ShowModal() != mrOk) return false;
  if (bClienteEmExecucao) GravaArquivoRetorno();
  return true;
}
void MostraConfiguracao() {
  CarregaConfiguracao();
  if (!ConfiguraTerminal()) EncerraPrograma();
}

}  // namespace client
