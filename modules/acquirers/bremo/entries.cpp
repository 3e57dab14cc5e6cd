// Which screen a request opens.
#include "modules/acquirers/bremo/bremo.h"

using namespace bremo;

constexpr int kConsultaPagamento = 23;

static void SemTratamento() { MsgBox("ATENÇÃO: Não há tratamento para essa solicitação."_w, ""); }

MODULE_VERSION("1.0.0.0")

MODULE_ENTRY void ExecutaVenda(int) {
  TBremoMain modulo;
  auto tipo = TipoDeVenda();
  if (tipo != kVendaCredito && tipo != kVendaDebito) return NegaPedido(327);
  // Credit goes straight to the screen that the routing picks. Debit asks for the kind of card
  // first, but only where prepaid cards are enabled.
  Tela* tela = tipo == kVendaCredito ? kVendasCredito.Para(RoteiaCredito())
               : PrePagoHabilitado() ? FrmDebPrePago_Mnu
                                     : FrmDeb_Mnu;
  tela(nullptr);
}

MODULE_ENTRY void ExecutaFuncaoADM(int parametro) {
  TBremoMain modulo;
  auto tipo = TipoDeVenda();
  if (tipo != kVendaCredito && tipo != kVendaDebito) return NegaPedido(327);
  bool debito = tipo == kVendaDebito;
  Tela* tela = debito ? FrmDebAdm_Mnu : parametro == kConsultaPagamento ? FrmConsPagamento_Cred : FrmCredAdm_Mnu;
  // A cancellation replaces the screen chosen above, and is refused with message 993 if the kind
  // of card may not cancel. The invoice query exists for credit only; debit ignores that
  // parameter.
  if (parametro == kFuncaoCancela) {
    if (!(debito ? CancelaDebitoHabilitado() : CancelaCreditoHabilitado())) return NegaPedido(993);
    tela = debito ? FrmCnc_Mnu : FrmCrd_Cnc;
  }
  tela(nullptr);
}

MODULE_ENTRY void ExecutaGenerico(int) {
  // The query counts as credit whatever the request said, and the type is written before the
  // module object is built.
  Grava(KALVOR_TIPO_VENDA, kVendaCredito);
  TBremoMain modulo;
  FrmConsPagamento_Cred(nullptr);
}

MODULE_ENTRY void ExecutaConsultaCheque(int) { SemTratamento(); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { SemTratamento(); }
