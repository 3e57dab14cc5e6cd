// Which screen a request opens.
#include "modules/acquirers/bremo/bremo.h"

using namespace bremo;

constexpr int kCancelamento = 1, kConsultaPagamento = 23;

static void SemTratamento() { MsgBox("ATENÇÃO: Não há tratamento para essa solicitação."_w, ""); }

MODULE_VERSION("1.0.0.0")

MODULE_ENTRY void ExecutaVenda(int) {
  TBremoMain modulo;
  auto tipo = NumeroDe(KALVOR_TIPO_VENDA, -1);
  if (tipo != 0 && tipo != 1) return NegaPedido(327);
  Tela* tela = tipo == 0 ? kVendasCredito.Para(RoteiaCredito()) : PrePagoHabilitado() ? FrmDebPrePago_Mnu : FrmDeb_Mnu;
  tela(nullptr);
}

MODULE_ENTRY void ExecutaFuncaoADM(int parametro) {
  TBremoMain modulo;
  auto tipo = NumeroDe(KALVOR_TIPO_VENDA, -1);
  if (tipo != 0 && tipo != 1) return NegaPedido(327);
  bool debito = tipo == 1;
  Tela* tela = debito ? FrmDebAdm_Mnu : parametro == kConsultaPagamento ? FrmConsPagamento_Cred : FrmCredAdm_Mnu;
  if (parametro == kCancelamento) {
    if (!(debito ? CancelaDebitoHabilitado() : CancelaCreditoHabilitado())) return NegaPedido(993);
    tela = debito ? FrmCnc_Mnu : FrmCrd_Cnc;
  }
  tela(nullptr);
}

MODULE_ENTRY void ExecutaGenerico(int) {
  Grava(KALVOR_TIPO_VENDA, "0");
  TBremoMain modulo;
  FrmConsPagamento_Cred(nullptr);
}

MODULE_ENTRY void ExecutaConsultaCheque(int) { SemTratamento(); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { SemTratamento(); }
