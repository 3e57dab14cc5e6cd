#include "pinpad/package/entry_menu.h"

#include "common/requests.h"

using namespace ui;

namespace pinpad {

namespace {

struct Opcoes {
  bool pinpad, digitada, codigoDeBarras, semContato, eGift;
};
Opcoes VerificaOpcoesHabilitadas(bool pinpadDisponivel) {
  IniFile ini("ClienteTrn.ini");
  auto barras = [&](const char* transacao) { return ini.Flag("CodigoBarrasComoCartaoDigitado", transacao); };
  auto venda = TipoDeVenda(), funcao = NumeroDe(KALVOR_FUNCAO, -1);
  bool combustivel = barras("TrnCombustivel"), gift = venda == kVendaGift;
  bool somenteBarras =
      combustivel && venda == kVendaCreditoFrota && !ini.Text("CodigoBarrasComoCartaoDigitado", "CodigoRede").empty();
  bool somenteEGift = gift && LeCampo(DORSEL_TIPO_OPERACAO_GIFT) == "1";
  bool cartao = !somenteBarras && !somenteEGift;
  return {
      .pinpad = cartao && pinpadDisponivel,
      .digitada = cartao,
      .codigoDeBarras = (barras("TrnCredito") || barras("TrnDebito") || combustivel) &&
                        (venda == kVendaCredito || venda == kVendaDebito || venda == kVendaCreditoFrota),
      .semContato = venda == kVendaCredito && ini.Flag("ModoEntradaPayPass", "TrnCreditoPayPass") &&
                    (funcao == kPedidoVenda || funcao == kPedidoCancela),
      .eGift = (somenteEGift || (gift && ini.Flag("ModoEntradaEGift", "TrnDebitoEGift"))) &&
               (funcao == kPedidoADM || funcao == kPedidoVenda || funcao == kPedidoCancela),
  };
}

class TFrmMagDig_Mnu : public TFrmMod {
 public:
  Panel pnMenu{pnCorpo, Column};
  Button spOpcao1{pnMenu, "&1 - " + Msg(913), [this] { Escolhe(kPinpad); }};
  Button spOpcao2{pnMenu, "&2 - " + Msg(914), [this] { Escolhe(kDigitada); }};
  Button spOpcao3{pnMenu, "&3 - " + Msg(1858), &TFrmMagDig_Mnu::spOpcao3Click};
  Button spOpcao4{pnMenu, "&4 - " + Msg(1859), &TFrmMagDig_Mnu::spOpcao4Click};
  Button spOpcao5{pnMenu, "&5 - " + Msg(2168), &TFrmMagDig_Mnu::spOpcao5Click};
  Button spEncerra{pnMenu, Msg(330), [this] { Close(); }};

  Entrada escolhida = kDesistiu;  // also when the window is closed

  void FormActivate() override { lbMensagem.Caption = Msg(21); }
  void Habilita(const Opcoes& opcoes) {
    spOpcao1.Enabled = opcoes.pinpad;
    spOpcao2.Enabled = opcoes.digitada;
    spOpcao3.Visible = opcoes.codigoDeBarras;
    spOpcao4.Visible = opcoes.semContato;
    spOpcao5.Visible = opcoes.eGift;
  }

 private:
  void Escolhe(Entrada entrada) {
    escolhida = entrada;
    ModalResult = mrOk;
  }
  void spOpcao3Click() {
    auto rede = IniFile("ClienteTrn.ini").Text("CodigoBarrasComoCartaoDigitado", "CodigoRede");
    if (!rede.empty()) Grava(KALVOR_REDE_DESTINO, rede);
    Escolhe(kCodigoDeBarras);
  }
  void spOpcao4Click() {
    Grava(KALVOR_MODO_ENTRADA_CARTAO, "07");
    Escolhe(kPinpad);
  }
  void spOpcao5Click() {
    Grava(KALVOR_GIFT_ELETRONICO, "1");
    Escolhe(kDigitada);
  }
};

}  // namespace

Entrada EscolheEntrada(const std::string& titulo, bool pinpadDisponivel) {
  auto menu = CreateForm<TFrmMagDig_Mnu>();
  menu->lbTitulo.Caption = titulo;
  menu->Habilita(VerificaOpcoesHabilitadas(pinpadDisponivel));
  menu->ShowModal();
  return menu->escolhida;
}

Entrada VerificaModoEntradaCartao(const std::string& titulo, bool pinpadDisponivel, bool mostraMenu) {
  if (LeCampo(KALVOR_CARTAO_LIDO) == "1" || LeCampo(KALVOR_CAPTURA_CARTAO) == "1") {  // the same card once more
    Grava(KALVOR_CAPTURA_CARTAO, "0");
    return EhCartaoDigitado() ? kDigitada : kPinpad;
  }
  bool somenteDigitada = LeCampo(KALVOR_SO_CARTAO_DIGITADO) == "1";
  bool pergunta = mostraMenu && Trecho(LeCampo(KALVOR_PERMITE_DIGITAR), 1, 1) == "1";
  if (pinpadDisponivel && !somenteDigitada) return pergunta ? EscolheEntrada(titulo, true) : kPinpadSemMenu;
  if (pergunta) {
    bool escolha = !somenteDigitada && VerificaOpcoesHabilitadas(pinpadDisponivel).codigoDeBarras;
    return escolha ? EscolheEntrada(titulo, pinpadDisponivel) : kDigitada;
  }
  auto motivo = Msg(pinpadDisponivel ? 943 : 1860);
  MsgBox(motivo, PackageTexts().TITULO_APLICACAO, bxError);
  Grava({{DORSEL_STATUS_TRANSACAO, "255"}, {DORSEL_MENSAGEM_OPERADOR, motivo}});
  return kDesistiu;
}

}  // namespace pinpad
