// The entry, and the card that every operation takes.
#include "modules/pharmacy/hervo/hervo.h"

namespace hervo {

TFrmTrn_Mod::TFrmTrn_Mod(const char* operacao, int titulo, const TDescritorTransacao& trn)
    : TFrmTrnFarmacia(titulo, trn), operacao_(operacao) {
  edValor.MaxLength = 13;
  cbTipoEntrada.ItemIndex = 0;
  cbTipoEntradaChange();
}
bool TFrmTrn_Mod::ValidaCamposForm() {
  return ValidaLigados(pnVenda, *this) && ValidaCartaoDigitado() && ValidaDados() && CapturaCartao();
}
bool TFrmTrn_Mod::ValidaCartaoDigitado() {
  if (!edCartao.Visible) return true;
  if (edCartao.Text() != CartaoNaTela(digitado_)) digitado_ = Secret(edCartao.Text());
  return (VerificaSeStringNumerica(digitado_) && int(digitado_.size()) >= MIN_TAM_CARTAO) || Recusa(198, edCartao);
}
bool TFrmTrn_Mod::CapturaCartao() {
  if (edCartao.Visible) return true;
  return LeCartaoDaRede(&lbMensagem, {.redeEspecial = "1", .titulo = Msg(1560), .permiteDigitar = false}) ||
         Encerra(801);
}
bool TFrmTrn_Mod::GravaCamposKalvor() {
  if (edCartao.Visible) {
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
    GravaCampoString(KALVOR_CARTAO, 0, digitado_);
    memLimpaEdit(edCartao);
    edCartao.SetText(CartaoNaTela(digitado_));
  }
  return Grava(DORSEL_OPERACAO, operacao_) && TFrmTrnFarmacia::GravaCamposKalvor();
}

THervoMain::THervoMain() : TModuloRede("Hervo.bpl", "Modulo Hervo - v") {
  tituloMenu = 1560;
  operacoes = {{1, 1268, FrmCon_Aut}, {2, 1269, FrmPreAut_Ven}, {3, 1270, FrmCanc_Venda, true, kSupervisor},
      {4, 1575, FrmEligibilidade_Aut}, {5, 343, FrmPreAut_Pre}};
  for (auto& operacao : operacoes) operacao.habilitada = TransacoesHabilitadasXFarmacia(operacao.numero);
}
struct TFrmHervo_Mnu : TFrmRede_Mnu {};

}  // namespace hervo

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  Limpa({KALVOR_CARTAO, KALVOR_TIPO_OPERACAO_CARTAO});
  Grava({{KALVOR_REDE_DESTINO, "184"}, {KALVOR_GRUPO_PAGAMENTO, "184"}, {DORSEL_VERSAO_PROTOCOLO, "3"}});
  hervo::THervoMain().Atende(modelo::CriaExecutaForm<hervo::TFrmHervo_Mnu>);
}
ENTRADAS_SEM_TRATAMENTO(NegaPedido(231))
