// The customer of the points programme is known by his card, by the bar code of a loyalty card, or by his CPF.
#include "modules/loyalty/talvik/talvik.h"

namespace talvik {

enum { kCartaoTalvik = 1, kCartaoFidelidade };

struct TFrmColetaCampoTipoCartao : TFrmColetaCampo_Mod<TFrmMod> {
  ListaLigada cbTipoCartao{{DORSEL_CARTAO_PREFERENCIAL, 2183}, pnCaptura, Msg(2179),
      {{Msg(2181), kCartaoTalvik}, {Msg(2182), kCartaoFidelidade}}, ""};
  TFrmColetaCampoTipoCartao() {
    lbTitulo.Caption = Msg(2180);
    cbTipoCartao.Hint = Msg(14);
  }
};

// What is typed goes to the host in the place of a card.
struct TFrmColetaCampoCodBarra : TFrmColetaCampo_Mod<TFrmMod> {
  EditNumero EdDoc{pnCaptura, {.campo = KALVOR_CARTAO, .rotulo = 726, .dica = 264, .maximo = 48, .vazio = 278}};
  TFrmColetaCampoCodBarra() {
    lbTitulo.Caption = Msg(423);
    Limpa({KALVOR_CARTAO});
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "3");
  }
};
struct TFrmColetaCampoCPF : TFrmColetaCampo_Mod<TFrmMod> {
  Label lbCPFCGC{pnCaptura, Msg(589)};
  EditDocumento edCPFCGC{pnCaptura};

  TFrmColetaCampoCPF() {
    auto operacao = NumeroDe(DORSEL_OPERACAO);
    lbTitulo.Caption = Msg(operacao == kAcumulo ? 1658 : operacao == kSaldo ? 2172 : 423);
    btRetorna.Caption = Msg(330);
    edCPFCGC.campo = KALVOR_CARTAO;
    Limpa({KALVOR_CARTAO, KALVOR_DATA_VENCIMENTO_CARTAO});
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "5");
  }
  bool ValidaCamposForm() override {
    return Numero(edCPFCGC.Valor(), 0) > 0 ? edCPFCGC.Valida(*this) : Recusa(803, edCPFCGC);
  }
};

struct TFrmModoEntrada_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2171);
    auto operacao = NumeroDe(DORSEL_OPERACAO);
    bool soCartao = operacao == kSaldo || operacao == kResgate;
    bool cartao = soCartao || NumeroDe(DORSEL_CARTAO_PREFERENCIAL, kCartaoTalvik) == kCartaoTalvik;
    opcoes = {{Msg(334), &TFrmModoEntrada_Mnu::LeCartao, cartao},
        {Msg(1858), [this] { ModalResult = CriaExecutaForm<TFrmColetaCampoCodBarra>(this); }, !cartao},
        {Msg(1130), [this] { ModalResult = CriaExecutaForm<TFrmColetaCampoCPF>(this); }, !soCartao}};
  }
  void LeCartao() {
    ModalResult = LeCartaoDaRede(&lbMensagem, {.redeEspecial = "2", .titulo = Msg(2171)}) ? mrOk : mrCancel;
  }
};

static bool TrataTipoCartao() {
  if (NumeroDe(DORSEL_OPERACAO) == kResgate || NumeroDe(DORSEL_CARTAO_PREFERENCIAL) != 0) return true;
  return CreateForm<TFrmColetaCampoTipoCartao>()->ShowModal() != mrCancel;
}

bool SelecionaFormaPagamento() {
  if (TrataTipoCartao() && CreateForm<TFrmModoEntrada_Mnu>()->ShowModal() != mrCancel) return true;
  return Nega(801);
}

}  // namespace talvik
