// How the customer pays for an activation or a recharge.
#include <algorithm>

#include "modules/gift/gift/gift.h"
#include "modules/templates/payment_menu.h"

namespace gift {

bool SelecionaFormaPagamento() {
  auto& modulo = Estado<TGiftMain>();
  GravaAudit(0, "Entra: Seleciona Forma de Pagamento.");
  KeepFields senha{KALVOR_SENHA_PAGAMENTO_TEF};
  auto exigeSenha = [] {  // whatever the host says of the paying card
    SetaCapturaSenha(true);
    if (LeCampo(KALVOR_MODO_COLETA).starts_with('1')) Grava(KALVOR_SENHA_PAGAMENTO_TEF, "1");
  };
  switch (FrmMnu_For(modulo.pagamento, ValorDosCartoes(modulo.cartoes), exigeSenha)) {
    case Pagamento::kPago:
      return true;
    case Pagamento::kDesistiu:
      return Desiste("Erro Finalizado Operador: Seleciona Forma de Pagamento.");
    default:
      return Desiste("Erro: Seleciona Forma de Pagamento-> ErroRealizaTransacaoModuloTEF.", 2258);
  }
}

// ---- ZEV's host is only told the means

constexpr struct FormaZEV {
  int legenda, codigo;
} kFormasZEV[] = {{359, 0}, {333, 1}, {349, 2}, {348, 3}, {2329, 10}, {2330, 11}};

struct TFrmMnu_ForPgtoZEV : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(485);
    pedido = Msg(15);
    opcoes.clear();
    for (auto forma : kFormasZEV)
      opcoes.push_back(
          {Msg(forma.legenda), [=, this] { Grava(KALVOR_INDICADOR_PAGAMENTO, forma.codigo), ModalResult = mrOk; }});
  }
};

static bool PosDisseAForma() { return !LeCampo(DORSEL_FORMA_PAGAMENTO_FATURA).empty(); }
static bool AceitaFormaDoPos() {
  if (std::ranges::count(kFormasZEV, NumeroDe(DORSEL_FORMA_PAGAMENTO_FATURA, -1), &FormaZEV::codigo) > 0)
    return Grava(KALVOR_INDICADOR_PAGAMENTO, LeCampo(DORSEL_FORMA_PAGAMENTO_FATURA));
  NegaPedido(849);
  return false;
}

bool VerificaColetaFormaPgtoZEV() {
  if (PosDisseAForma()) return AceitaFormaDoPos();
  GravaAudit(0, "Entra: Seleciona Forma de Pagamento.(VerificaColetaFormaPgtoZEV)");
  return CriaExecutaForm<TFrmMnu_ForPgtoZEV>() == mrOk;
}

bool SelecionaFormaPagamentoZEV() {
  if (PosDisseAForma()) return AceitaFormaDoPos();
  GravaAudit(0, "Entra: Seleciona Forma de Pagamento.(Recarga Gift - ZEV)");
  bool escolhida = CreateForm<TFrmMnu_ForPgtoZEV>()->ShowModal() == mrOk;
  return escolhida || Desiste("Erro Finalizado Operador: Seleciona Forma de Pagamento Gift ZEV.");
}

}  // namespace gift
