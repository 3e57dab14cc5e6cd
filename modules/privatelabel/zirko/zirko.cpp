// A private-label network with credit and debit cards, and nothing of its own.
#include "modules/privatelabel/template/cancellation.h"
#include "modules/privatelabel/template/credit_sale.h"
#include "modules/privatelabel/template/debit_and_balance.h"

namespace zirko {
using namespace privatelabel;

struct TZirkoMain : TModulo {
  TZirkoMain() : TModulo("Zirko.bpl", "Zirko - v") {}
};

static void Vende() {
  TZirkoMain modulo;
  if (TipoDeVenda() == kVendaCredito) return VendeACredito<TFrmCrd_Trn<>>();
  TipoDeVenda() == kVendaDebito ? VendeADebito() : NegaPedido(327);
}
static void Administra(bool cancela) {
  TZirkoMain modulo;
  auto tipo = TipoDeVenda();
  if (tipo != kVendaCredito && tipo != kVendaDebito) return NegaPedido(327);
  if (!cancela) return ConsultaSaldo(TipoVenda(tipo), "146");
  tipo == kVendaCredito ? CancelaCredito() : CancelaDebito(CancelaCreditoHabilitado());  // one flag serves both
}

}  // namespace zirko

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) { zirko::Vende(); }
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) { zirko::Administra(parametro == kFuncaoCancela); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaGenerico(int) { NegaPedido(231); }
