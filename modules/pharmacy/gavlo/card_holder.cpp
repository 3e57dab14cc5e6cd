// Who the card holder is: a card that is read or typed, or the code that his operator gave him.
#include "modules/pharmacy/gavlo/gavlo.h"

namespace gavlo {

static bool AceitaCodigo() {
  auto operacao = NumeroDe(DORSEL_OPERACAO);
  return operacao != kConsulta && operacao != kCancelamento;
}

constexpr Regras kCodigo{.campo = DORSEL_COD_AUTORIZACAO_PBM,
    .rotulo = 630,
    .dica = 232,
    .maximo = 12,
    .vazio = 279,
    .teclas = SoDigitosEPontuacao};
constexpr Regras kCartao{.campo = DORSEL_CARTAO_DIGITADO,
    .rotulo = 620,
    .dica = 233,
    .maximo = 40,
    .regra = {[](const std::string& cartao) { return cartao.size() >= 14 && cartao.size() <= 19; }, 198},
    .teclas = SoDigitosEPontuacao};

template <bool porCodigo>
struct TFrmSel_Pagto : TFrmComOperadora {
  Corrigivel<> edPortador{pnCaptura, porCodigo ? kCodigo : kCartao};

  TFrmSel_Pagto() : TFrmComOperadora(1039) { btRetorna.Caption = Msg(554); }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    GravaCampoString(KALVOR_CARTAO, 0, LeSegredo(edPortador.campo.id));
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, porCodigo ? "3" : "2");
    memLimpaEdit(edPortador);
    ModalResult = mrOk;
  }
};

struct TFrmMnu_For : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    auto sTipoPin = UpperCase(Trim(IniFile("Cliente.ini").Text("CLIENTTRIVO", "TipoPIN")));
    bool PinpadInstalado = !sTipoPin.empty() && sTipoPin != "NENHUM";
    lbTitulo.Caption = Msg(496);
    opcoes = {{Msg(360), &TFrmMnu_For::LeCartao, PinpadInstalado}, {Msg(361), CriaExecutaForm<TFrmSel_Pagto<false>>},
        {Msg(414), CriaExecutaForm<TFrmSel_Pagto<true>>, AceitaCodigo()}};
  }
  void LeCartao() {
    bool lido = LeCartaoDaRede(&lbMensagem, {.tipoVenda = {}, .titulo = Msg(1044), .permiteDigitar = false});
    ModalResult = lido ? mrOk : mrCancel;
    if (!lido) return;
    if (auto cartao = LeSegredo(KALVOR_CARTAO); !cartao.empty()) GravaCampoString(DORSEL_CARTAO_DIGITADO, 0, cartao);
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "1");
  }
};

bool FormaEntradaDados() {
  auto veio = [](unsigned campo) { return LeSegredo(campo).find_first_not_of(' ') != std::string::npos; };
  if (AceitaCodigo() && veio(DORSEL_COD_AUTORIZACAO_PBM)) return Confirmada<TFrmSel_Pagto<true>>();
  if (NumeroDe(DORSEL_OPERACAO) != kCancelamento && veio(DORSEL_CARTAO_DIGITADO))
    return Confirmada<TFrmSel_Pagto<false>>();
  return Confirmada<TFrmMnu_For>();
}

}  // namespace gavlo
