// What each button of the cancellation menu does, and the call of the network's module at the end.
#include "client/menus/cancel_menu.h"
#include "client/menus/gift_menus.h"
#include "client/menus/payment_menu.h"

namespace client {

// Sale kind and card state are written for both uses of the menu, function and transaction type
// only for a cancellation. Without a tipoTransacao that field keeps what it held.
void TFrmCancela::Comeca(TipoVenda tipoVenda, const char* tipoTransacao) {
  Hide();
  Limpa({KALVOR_SO_CARTAO_DIGITADO});  // of a network that was given up
  Grava({{KALVOR_TIPO_VENDA, tipoVenda}, {KALVOR_CARTAO_LIDO, "0"}});
  if (!EmCancelamento()) return;
  Grava(KALVOR_FUNCAO, kPedidoCancela);
  if (*tipoTransacao) Grava(KALVOR_TIPO_TRANSACAO, tipoTransacao);
}

void TFrmCancela::ComCartao(TipoEspecial tipo) {
  bool credito = tipo == kCredito;
  Comeca(credito ? kVendaCredito : kVendaDebito, credito ? "2" : "3");
  BuscaDeRede busca;
  if (!busca.EscolheEspecial(tipo)) return;
  // Without the document the operator is back at this menu and nothing is concluded.
  if (!busca.PedeDocumento()) return Show();
  if (LeCampo(DORSEL_DISPENSA_VALOR) == "1") {
    GravaAudit(0, "Desabilita a coleta do campo (DORSEL_VALOR_TOTAL)");
    DispensaValor();
  }
  // Credit takes the special network even if the POS named one; debit does so only if it named
  // none. With Loja as 17 and 0005 from the POS, credit goes to 0017 and debit to 0005.
  if (credito || busca.rede.empty()) busca.UsaEspecial();
  Conclui(busca.Consulta(ModuloCartaoTamMinInferior(!credito)));
}
void TFrmCancela::SbtFininvestClick() {
  Comeca(kVendaPrivateLabel, "2");
  Conclui(ConsultaCartao());
}
void TFrmCancela::SbtChequeGarantiaClick() {
  Hide();
  Grava({{KALVOR_TIPO_VENDA, kVendaCheque}, {KALVOR_CARTAO, Replicate('0', 18)}});  // there is no card
  Conclui(ConsultaCartao(false));
}
void TFrmCancela::SbtCorrespBancarioClick() {
  Hide();
  Limpa({KALVOR_SO_CARTAO_DIGITADO});
  MostraPagamentos();
}
void TFrmCancela::SbtTrnEspeciaisClick() {
  Hide();
  Limpa({KALVOR_SO_CARTAO_DIGITADO});
  // The network is fixed, so there is no card query and no need of Conclui.
  ChamaModulo("TrnEspeciais", "9996", kExecutaFuncaoADM, EmCancelamento() ? kFuncaoCancela : kFuncaoOutras);
}
void TFrmCancela::sbtCombustivelClick() {
  Comeca(kVendaCreditoFrota);
  Grava(KALVOR_DESABILITA_VALOR_TOTAL, EmCancelamento() ? "0" : "1");
  int especial = ExecutaTrnEspeciais(kCombustivel);
  // After kEncerrada nothing more is done here, neither a query nor a module call.
  if (especial != kEncerrada) Conclui(ConsultaCombustivel(especial, false));
}
void TFrmCancela::sbtGiftClick() {
  Comeca(kVendaDebito);
  // Emptied first because Conclui takes a "1" in KALVOR_MENU_GIFT as the sign to call the gift
  // module; one left from before would misdirect this request.
  Grava({{KALVOR_MENU_GIFT, ""}, {KALVOR_OPERACAO_GIFT, "1"}});
  int especial = ExecutaTrnEspeciais(kGift);
  if (especial == kEncerrada) return;
  bool cancela = EmCancelamento();
  Grava(KALVOR_REDE_GIFT, cancela ? "6-40-3339" : "6-3339");
  // The operation is chosen only if ExecutaTrnEspeciais returned nothing above 0 and the new
  // activation is on. If the choice fails, Conclui is not reached.
  if (especial <= 0 && VerificaNovaAtivacaoGiftAtivada() && !EscolheOperacaoGift(cancela)) return;
  auto rede = LeRedeGift(especial);
  // A network without FazOlvar skips the card query and counts as accepted.
  Conclui(!rede.FazOlvar || ConsultaCartao(), rede.SubFuncao);
}

// ---- the module

void TFrmCancela::Conclui(bool aceita, int parametro) {
  // The common end of the options with a query: refused, only the return file is written;
  // accepted, the module of the network is called. A parametro of 0 means the usual one, which is
  // kFuncaoCancela, kFuncaoOutras or, for gift administration, 38. Any other value, such as a
  // SubFuncao, takes precedence.
  if (!aceita) return GravaArquivoRetorno();
  auto rede = LeCampo(KALVOR_REDE_DESTINO).substr(0, 4);
  auto quem = "RealizaTransacaoCnc";
  int usual = EmCancelamento() ? kFuncaoCancela : kFuncaoOutras;
  if (EmCancelamento()) {
    if (!LeCampo(KALVOR_REDE_GIFT).empty() && LeCampo(KALVOR_MENU_GIFT) == "1") rede = kModuloGift;
  } else if (requisicao.FuncaoAtual == kPedidoADM && requisicao.ModoMenuCancela == Requisicao::kAdmGift) {
    quem = "RealizaTransacaoGIFT";
    rede = kModuloGift;
    usual = 38;
  }
  ChamaModulo(quem, rede, kExecutaFuncaoADM, parametro ? parametro : usual);
}

}  // namespace client
