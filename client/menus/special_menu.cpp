/*
 * Offers the usual sale beside the special networks of one kind, and gives the choice back as a
 * number. ExecutaTrnEspeciais hands the kind to a modal form, which lists the sections of that
 * kind's file that ClienteTrn.ini enables. Choosing a network writes its card rules to the fields
 * and reads the card where needed, before the form closes. The option's number is kept in
 * KALVOR_OPCAO_MENU_ESPECIAL, from which a repeated sale chooses again without the window.
 * LeRedeGift works apart from the form and looks a gift network up by its code.
 */
#include "client/menus/special_menu.h"

#include <deque>

#include "client/menus/menu.h"
#include "pinpad/package/pinpad.h"

namespace client {

// palavra begins the caption of the usual option; titulo heads the window and the card reading.
struct Especial {
  const char* arquivo;
  int palavra, titulo;  // messages
};
constexpr Especial kEspeciais[] = {
    // by kind, from 1
    {"TrnCredito.ini", 348, 431},
    {"TrnDebito.ini", 349, 421},
    {"TrnCombustivel.ini", 1341, 1332},
    {"TrnGift.ini", 2010, 2011},
};
// The rows must keep the order of TipoEspecial: kDebito is 2 and takes row 1, "TrnDebito.ini".
static const Especial& EspecialDe(TipoEspecial tipo) { return kEspeciais[tipo - 1]; }

// The sale runs again after a read error: the pinpad is prepared for its card, and the choice that was made for it
// holds. Otherwise another network would charge the card.
static bool VendaRepetida() { return LeCampo(KALVOR_CAPTURA_CARTAO) == "1"; }

// Writes what the network allows for the card, and reads it where the network wants that first.
static bool PreparaRedeEspecial(TipoEspecial tipo, const std::string& secao) {
  if (tipo == kGift) {
    if (requisicao.ModoMenuCancela == Requisicao::kOutrasFuncoes) requisicao.ModoMenuCancela = Requisicao::kAdmGift;
    Grava(KALVOR_MENU_GIFT, "1");
  }
  IniFile redes(EspecialDe(tipo).arquivo);
  bool digitado = redes.Flag(secao, "PermiteCartaoDigitado"), magnetico = redes.Flag(secao, "PermiteCartaoMagnetico");
  requisicao.PermiteCodigoBarras = redes.Flag(secao, "PermiteCodigoBarras");
  // An earlier choice may have left the field set, so it is cleared before the test.
  Limpa({KALVOR_SO_CARTAO_DIGITADO});
  if (digitado && !magnetico) Grava(KALVOR_SO_CARTAO_DIGITADO, "1");
  if (!VendaRepetida()) Grava(KALVOR_USA_LIB_EMV, redes.Flag(secao, "UtilizaLibEmv") ? "1" : "0");
  // A network that allows neither typed nor magnetic cards succeeds here without a reading;
  // otherwise only a 0 from LerCartao counts as success.
  return (!digitado && !magnetico) || LerCartao(Msg(EspecialDe(tipo).titulo), digitado) == 0;
}

namespace {

class TFrmTrnEspeciais : public TFrmMenu {
 public:
  TFrmTrnEspeciais() {
    for (std::size_t i = 0; i < kOpcoes; ++i) opcoes_.emplace_back(PnlMainMenu, "");
    opcoes_[0].OnClick = &TFrmTrnEspeciais::UsualClick;
    for (std::size_t i = 1; i < kOpcoes; ++i) opcoes_[i].OnClick = [this, i] { EspecialClick(i); };
  }

  int Executa(TipoEspecial tipo, std::size_t escolhida) {  // 0: the operator chooses
    tipo_ = tipo;
    secoes_ = {Msg(EspecialDe(tipo).palavra) + " " + Msg(1709)};
    IniFile redes(EspecialDe(tipo).arquivo), habilitadas("ClienteTrn.ini");
    // The usual option takes the first of the eight places, so enabled networks after the seventh
    // are left out.
    for (auto& secao : redes.Sections())
      if (secoes_.size() < kOpcoes && habilitadas.Flag("RedesEspeciais", secao)) secoes_.push_back(secao);
    if (secoes_.size() == 1) return kNenhumaEspecial;
    for (std::size_t i = 0; i < kOpcoes; ++i) {
      // The form serves all kinds, so buttons that an earlier, longer list used must be hidden
      // again.
      opcoes_[i].Visible = opcoes_[i].Enabled = i < secoes_.size();
      if (!opcoes_[i].Visible) continue;
      opcoes_[i].Caption = Formata("&%d - %s", {i + 1, secoes_[i]});
      auto rede = int(redes.Number(secoes_[i], "CodRede"));
      // A missing code must not come back as 0, which would say that the shop has no special
      // networks.
      opcoes_[i].Tag = rede > 0 ? rede : kEspecialSemRede;
    }
    // Stands unless a choice succeeds, so closing the window or a failed reading needs no result
    // of its own.
    escolha_ = kEncerrada;
    if (escolhida == 1) return kOpcaoUsual;
    // A kept 4 presses index 3 without showing the window; 0, or a number beyond the list, lets
    // the operator choose.
    escolhida > 1 && escolhida <= secoes_.size() ? EspecialClick(escolhida - 1) : void(ShowModal());
    return escolha_;
  }

  void FormShow() override {
    TFrmMenu::FormShow();
    lbTitulo.Caption = Msg(EspecialDe(tipo_).titulo);
  }

 private:
  static constexpr std::size_t kOpcoes = 8;

  void Trabalha() {
    // The card reading may take a while, and no second choice may begin meanwhile.
    PnlMainMenu.Enabled = SbtEncerrar.Enabled = false;
    Mostra(Msg(43));
  }
  void UsualClick() {
    Trabalha();
    // Undoes what a network chosen earlier may have left switched on.
    requisicao.PermiteCodigoBarras = false;
    Grava({{KALVOR_USA_LIB_EMV, "0"}, {KALVOR_OPCAO_MENU_ESPECIAL, "1"}});
    escolha_ = kOpcaoUsual;
    ModalResult = mrOk;
  }
  void EspecialClick(std::size_t opcao) {
    Trabalha();
    // escolha_ is still kEncerrada here, and Encerra ends the form.
    if (!PreparaRedeEspecial(tipo_, secoes_[opcao])) return Encerra();
    // Counted from 1 as in the captions, so that 1 stays the usual option and 0 means that none
    // was made.
    Grava(KALVOR_OPCAO_MENU_ESPECIAL, opcao + 1);
    escolha_ = opcoes_[opcao].Tag;
    ModalResult = mrOk;
  }

  // A deque grows without moving the buttons that it already holds.
  std::deque<Button> opcoes_;
  std::vector<std::string> secoes_;  // by option; the first is the usual one
  TipoEspecial tipo_ = kCredito;
  int escolha_ = kEncerrada;
};

}  // namespace

int ExecutaTrnEspeciais(TipoEspecial tipo) {
  auto escolhida = VendaRepetida() ? std::size_t(NumeroDe(KALVOR_OPCAO_MENU_ESPECIAL)) : 0;
  int escolha = Janela<TFrmTrnEspeciais>().Executa(tipo, escolhida);
  Application.ProcessMessages();
  return escolha;
}

RedeGift LeRedeGift(int codigo) {
  IniFile redes("TrnGift.ini");
  for (auto& secao : redes.Sections()) {
    // Results such as kOpcaoUsual are negative and match no network: the defaults come back and no
    // field is written.
    if (codigo <= 0 || redes.Number(secao, "CodRede") != codigo) continue;
    Grava(KALVOR_REDE_DESTINO, PreencherZerosEsquerda(std::to_string(codigo), 4));
    return {redes.Flag(secao, "FazOlvar", true), int(redes.Number(secao, "SubFuncao"))};
  }
  return {};
}

}  // namespace client
