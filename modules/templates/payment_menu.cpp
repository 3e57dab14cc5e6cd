#include "modules/templates/payment_menu.h"

#include <algorithm>

#include "helpers/card_network/card_network.h"
#include "modules/templates/card_request.h"
#include "modules/templates/menu.h"

namespace modelo {

struct TFrmMnu_For : TFrmMnu_Mod<TFrmMod> {
  std::function<Pagamento(Label&)> comCartao;
  Pagamento resultado = Pagamento::kDesistiu;

  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(485);
    pedido = Msg(15);
    opcoes = {{Msg(359), &TFrmMnu_For::Dinheiro}, {Msg(333), {}, false}, {Msg(349), &TFrmMnu_For::Debito},
        {Msg(348), {}, false}};
  }
  void Dinheiro() {
    Grava(KALVOR_INDICADOR_PAGAMENTO, "0");
    resultado = Pagamento::kPago;
    ModalResult = mrOk;
  }
  void Debito() {
    resultado = comCartao(lbMensagem);
    Grava(KALVOR_INDICADOR_PAGAMENTO, "2");
    ModalResult = mrOk;
  }
};

static bool PagaComDebito(PagamentoTEF& pagamento, Label& lbMensagem, const std::function<void()>& cartaoLido) {
  PedidoDoCartao pedido;
  GravaAudit(0, "Chamou CarregaModulos em RealizaTransacaoModuloTEF");
  Grava(KALVOR_TIPO_VENDA, kVendaDebito);
  PresetaRecusa();
  if (!FazConsultaBins(&lbMensagem)) return false;
  if (cartaoLido) cartaoLido();
  return pagamento.Paga(pedido);
}

Pagamento FrmMnu_For(PagamentoTEF& pagamento, long long centavos, const std::function<void()>& cartaoLido) {
  auto menu = CreateForm<TFrmMnu_For>();
  menu->comCartao = [&](Label& lbMensagem) {
    if (centavos <= 0) return Pagamento::kDesistiu;  // the card's module would ask the operator for an amount
    Grava(DORSEL_VALOR_TOTAL, centavos);
    return PagaComDebito(pagamento, lbMensagem, cartaoLido) ? Pagamento::kPago : Pagamento::kFalhou;
  };
  menu->ShowModal();
  return menu->resultado;
}

// ---- ZEV

constexpr struct FormaZEV {
  int legenda, codigo;
} kFormasZEV[] = {{359, 0}, {333, 1}, {349, 2}, {348, 3}, {2329, 10}, {2330, 11}};

struct TFrmMnu_ForPgtoZEV : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(485);
    pedido = Msg(15);
    opcoes.clear();
    for (auto forma : kFormasZEV)
      opcoes.push_back(
          {Msg(forma.legenda), [=, this] { Grava(KALVOR_INDICADOR_PAGAMENTO, forma.codigo), ModalResult = mrOk; }});
  }
};
bool FrmMnu_ForPgtoZEV() { return Confirmada<TFrmMnu_ForPgtoZEV>(); }

bool AceitaFormaZEVDoPos() {
  if (std::ranges::count(kFormasZEV, NumeroDe(DORSEL_FORMA_PAGAMENTO_FATURA, -1), &FormaZEV::codigo) > 0)
    return Grava(KALVOR_INDICADOR_PAGAMENTO, LeCampo(DORSEL_FORMA_PAGAMENTO_FATURA));
  return Nega(849);
}

}  // namespace modelo
