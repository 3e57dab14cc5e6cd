// What each button of the sale window does, and the call of the network's module at the end.
#include "client/menus/sale_window.h"
#include "client/requests.h"

namespace client {

constexpr auto kMenuVendaGift = "5-3339";

void TFrmMain::Comeca(TipoVenda tipoVenda) {
  Hide();
  // A sale that begins again may be paid with another card, which is asked about as the first.
  Limpa({KALVOR_PRODUTO_BIN, KALVOR_PRODUTO_CARTAO, KALVOR_TIPO_TRANSACAO, KALVOR_REDE_DA_CONSULTA, DORSEL_BANDEIRA,
      KALVOR_SO_CARTAO_DIGITADO});
  Grava({{KALVOR_TIPO_VENDA, tipoVenda}, {KALVOR_CARTAO_LIDO, "0"}});
  sbtProduto = nullptr;
}
void TFrmMain::Conclui(bool aceita, int parametro) { aceita ? RealizaTransacao(parametro) : GravaArquivoRetorno(); }

void TFrmMain::SbtCreditoClick() {
  Comeca(kVendaCredito);
  BuscaDeRede busca;
  if (!busca.EscolheEspecial(kCredito)) return;
  busca.UsaEspecial();
  if (!busca.PedeDocumento()) return Show();
  Conclui(busca.Consulta(ModuloCartaoTamMinInferior()));
}
void TFrmMain::SbtDebitoClick() {
  Comeca(kVendaDebito);
  BuscaDeRede busca(Trim(LeCampo(DORSEL_REDE_DESTINO)));
  if (!busca.EscolheEspecial(kDebito)) return;
  if (!busca.rede.empty()) Grava(KALVOR_TIPO_TRANSACAO, "1");
  if (!busca.PedeDocumento()) return Show();
  busca.UsaEspecial();
  bool tamMinInferior = ModuloCartaoTamMinInferior();
  if (!tamMinInferior) busca.rede.clear();  // the host finds it
  Conclui(busca.Consulta(tamMinInferior));
}
void TFrmMain::SbtFininvestClick() {
  Comeca(kVendaPrivateLabel);
  Conclui(ConsultaCartao());
}
void TFrmMain::sbtCombustivelClick() {
  Comeca(kVendaCreditoFrota);
  // A sale that begins again finds them as they came: the host of the next card may count as the POS does.
  KeepFields quantidades{DORSEL_PRODUTO_QTD, DORSEL_CASAS_QUANTIDADE};
  int especial = ExecutaTrnEspeciais(kCombustivel);
  if (especial != kEncerrada) Conclui(ConsultaCombustivel(especial, true));
}
void TFrmMain::sbtVendaDebitoGiftClick() {
  Comeca(kVendaGift);
  Grava({{KALVOR_GRUPO_PAGAMENTO, "1"}, {KALVOR_OPERACAO_GIFT, "1"}, {KALVOR_REDE_GIFT, kMenuVendaGift}});
  int especial = ExecutaTrnEspeciais(kGift);
  if (especial == kEncerrada) return;
  auto rede = LeRedeGift(especial);
  bool aceita = !rede.FazOlvar || ConsultaCartao();
  Limpa({KALVOR_OPERACAO_GIFT});
  Conclui(aceita, rede.SubFuncao);
}
void TFrmMain::VendeProduto(std::size_t qual) {
  Comeca(kVendaDebito);
  sbtProduto = qual == 0 ? &sbtBotao6 : &sbtBotao7;
  Grava(KALVOR_PRODUTO_BIN, produtos_[qual].codigo);
  bool aceita = ConsultaCartao();
  if (aceita && Trecho(LeCampo(KALVOR_SERVICO_1), 1, 4) != "0005") {
    PresetaRecusa(Msg(1447));
    aceita = false;
  }
  Conclui(aceita);
}
void TFrmMain::sbtTrnEspeciaisClick() {
  Hide();
  Limpa({KALVOR_SO_CARTAO_DIGITADO});
  sbtProduto = nullptr;  // a card that fails there must not have the product of an earlier sale
  ChamaModulo("MaisOpcoes", "9996", kExecutaVenda, 0);
}

// ---- the module

struct Chamada {
  Rotina rotina;
  int parametro;
};
static Chamada PreAutorizacao() {
  auto permite = TransacoesHabilitadasDorsel;
  if (permite(DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO) || permite(DORSEL_TRANSACAO_HABILITADA_CAPTURA_PRE))
    return {kExecutaPreAutorizacao, 0};
  bool cancela =
      permite(DORSEL_TRANSACAO_HABILITADA_CANCEL_PRE) || permite(DORSEL_TRANSACAO_HABILITADA_CANCEL_CAPTURA_PRE);
  if (cancela) return {kExecutaFuncaoADM, kFuncaoCancela};
  return {};  // no module has a routine 0: the POS is refused
}

void TFrmMain::RealizaTransacao(int parametro) {
  auto rede = LeCampo(KALVOR_REDE_DESTINO).substr(0, 4);
  if (rede.empty() && !Trim(LeCampo(DORSEL_REDE_DESTINO)).empty() && ModuloCartaoTamMinInferior()) {
    rede = Trecho(LeCampo(KALVOR_SERVICO_1), 1, 4);
    Grava(KALVOR_REDE_DESTINO, rede);
  }

  Chamada chamada{kExecutaVenda, 0};
  auto venda = TipoDeVenda();
  auto bandeira = LeCampo(KALVOR_PRODUTO_CARTAO).substr(0, 5);
  if (requisicao.FuncaoAtual == kPedidoPreAutoriza) {
    chamada = PreAutorizacao();
  } else if (LeCampo(KALVOR_REDE_GIFT) == kMenuVendaGift && (venda == kVendaDebito || venda == kVendaGift) &&
             LeCampo(KALVOR_GRUPO_PAGAMENTO) == "1") {
    chamada.parametro = kGiftVende;
    rede = kModuloGift;
  } else if (Numero(bandeira, 0) != 0) {
    Grava(DORSEL_BANDEIRA, bandeira);
    chamada.parametro = 1;
  }
  ChamaModulo("RealizaTransacao", rede, chamada.rotina, parametro ? parametro : chamada.parametro);
}

}  // namespace client
