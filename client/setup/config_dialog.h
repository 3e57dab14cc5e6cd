// The settings of the terminal, for the shop's technician.
#pragma once

#include "client/entry_form.h"
#include "client/setup/cheque_page.h"

namespace client {

// At the start, or during a request that the POS then has an answer to. False: given up.
bool ConfiguraTerminal();

class TFrmConf : public TFrmEntrada {
 public:
  TFrmConf();
  void FormShow() override;
  void DataException(const std::exception&) override;
  void btConfirmaClick() override;

  enum Pagina { kEstabelecimento, kUsuario, kSistema, kPinpad, kCheques };
  Pages pgConf{pnCaptura};

  Panel tsEstabelecimento{pgConf, Rows, Msg(644)};
  Label lbEmpresa{tsEstabelecimento, Msg(645)};
  Edit EdtEmpresa{tsEstabelecimento, 8, Msg(53)};
  Label lbTerminal{tsEstabelecimento, Msg(646)};
  Edit EdtTerminal{tsEstabelecimento, 6, Msg(146), PermiteNumerico_BS_Enter};
  Label lbIp{tsEstabelecimento, Msg(1210)};
  Edit EdtIp{tsEstabelecimento, 64, Msg(1209)};
  Label lbIp2{tsEstabelecimento, Msg(1210) + " 2"};
  Edit edIp2{tsEstabelecimento, 64, Msg(1209)};
  Label lbIp3{tsEstabelecimento, Msg(1210) + " 3"};
  Edit edIp3{tsEstabelecimento, 64, Msg(1209)};
  Panel pnTeste{tsEstabelecimento, Line};
  Button btTesteComunicacao{pnTeste, "", &TFrmConf::btTesteComunicacaoClick, Msg(1479)};

  Panel tsUsuario{pgConf, Rows, Msg(648)}, gbDiretorio{tsUsuario, Rows, Msg(649)};
  Label lbDirLeitura{gbDiretorio, Msg(650)};
  Edit EdtDirLeitura{gbDiretorio, 0, Msg(148)};
  Button btDirLeitura{gbDiretorio, "...", [this] { EscolheDiretorio(EdtDirLeitura); }, Msg(148)};
  Label lbDirGrava{gbDiretorio, Msg(651)};
  Edit EdtDirGrava{gbDiretorio, 0, Msg(149)};
  Button btDirGrava{gbDiretorio, "...", [this] { EscolheDiretorio(EdtDirGrava); }, Msg(149)};
  Label lbNomeArq{gbDiretorio, Msg(652)};
  Edit EdtNomeArq{gbDiretorio, 0, Msg(150)};
  Label lbExtensao{gbDiretorio, Msg(653)};
  Edit EdtExtensao{gbDiretorio, 3, Msg(151)};
  Panel gbCartao{tsUsuario, Rows, Msg(332)};
  CheckBox CkbDigitacao{gbCartao, Msg(654), {}, Msg(152)};

  Panel tsSistema{pgConf, Rows, Msg(655)}, gbSistema{tsSistema, Rows, Msg(656)};
  CheckBox RbWindows{gbSistema, Msg(657), {}, Msg(155)}, RbDos{gbSistema, Msg(658), {}, Msg(156)};

  Panel tsPinpad{pgConf, Rows, Msg(659)}, gbPorta{tsPinpad, Rows, Msg(660)};
  std::deque<CheckBox> portas_;  // Com1 to Com9, and USB
  Panel gbModelo{tsPinpad, Rows, Msg(661)};
  ComboBox CbPinPad{gbModelo, {}, Msg(154) + " " + Msg(1075)};
  Panel gbMsgPadrao{tsPinpad, Rows, Msg(1473)};
  Edit edMsgPadrao{gbMsgPadrao, 16, Msg(1472)};

  PaginaCheque tsCheques{pgConf};

 private:
  void pgConfChange();
  static std::string Diretorio(const Edit&);  // as it is found and saved
  void EscolheDiretorio(Edit&);
  void btTesteComunicacaoClick();

  void Habilita(bool sim) { pnCaptura.Enabled = pnBotoes.Enabled = sim; }
  void Volta(Pagina, Control&, const std::string& motivo);  // to what has to be put right
  bool ValidaCampos(Pagina ultima);
  void GravaConfiguracao();
  void Reinicia(bool pinpadConfigurado);
};

}  // namespace client
