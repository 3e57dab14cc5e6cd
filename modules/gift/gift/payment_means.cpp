// How the customer pays for an activation or a recharge.
#include "modules/gift/gift/gift.h"
#include "modules/templates/payment_menu.h"

namespace gift {

bool SelecionaFormaPagamento() {
  auto& modulo = Estado<TGiftMain>();
  GravaAudit(0, "Entra: Seleciona Forma de Pagamento.");
  auto exigeSenha = [] {  // whatever the host says of the paying card
    SetaCapturaSenha(true);
    if (LeCampo(KALVOR_MODO_COLETA).starts_with('1')) Grava(KALVOR_SENHA_PAGAMENTO_TEF, "1");
  };
  switch (FrmMnu_For(modulo.pagamento, ValorDosCartoes(modulo.cartoes), exigeSenha)) {
    case Pagamento::kPago:
      return true;
    case Pagamento::kDesistiu:
      return AuditaENega("Erro Finalizado Operador: Seleciona Forma de Pagamento.");
    default:
      return AuditaENega("Erro: Seleciona Forma de Pagamento-> ErroRealizaTransacaoModuloTEF.", 2258, kComoEsta);
  }
}

// ---- ZEV's host is only told the means

static bool PosDisseAForma() { return !LeCampo(DORSEL_FORMA_PAGAMENTO_FATURA).empty(); }

bool VerificaColetaFormaPgtoZEV() {
  if (PosDisseAForma()) return AceitaFormaZEVDoPos();
  GravaAudit(0, "Entra: Seleciona Forma de Pagamento.(VerificaColetaFormaPgtoZEV)");
  return FrmMnu_ForPgtoZEV() || (KalvorGravaArquivo(), false);
}

bool SelecionaFormaPagamentoZEV() {
  if (PosDisseAForma()) return AceitaFormaZEVDoPos();
  GravaAudit(0, "Entra: Seleciona Forma de Pagamento.(Recarga Gift - ZEV)");
  return FrmMnu_ForPgtoZEV() || AuditaENega("Erro Finalizado Operador: Seleciona Forma de Pagamento Gift ZEV.");
}

}  // namespace gift
