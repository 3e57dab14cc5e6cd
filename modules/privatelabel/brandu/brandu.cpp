// A private-label credit network whose host may want a plan code with sales and cancellations.
#include "modules/privatelabel/template/cancellation.h"
#include "modules/privatelabel/template/credit_sale.h"

namespace brandu {
using namespace privatelabel;

struct TBranduMain : TModulo {
  TBranduMain() : TModulo("Brandu.bpl", "Modulo Brandu - v") {}
};

constexpr TDescritorTransacao TrnCompraComPlano{56, MERCADORIA, TrnInicioCredito, {KALVOR_TEXTO_MODULO}};
constexpr TDescritorTransacao TrnCancelamentoComPlano{54, CANCELAMENTO, TrnCancelamentoCredito, {KALVOR_TEXTO_MODULO}};

struct TFrmCrd_Trn : privatelabel::TFrmCrd_Trn<> {
  CodigoDoPlano edCodigoPlano{pnCaptura, 0};
  TFrmCrd_Trn() { pDescritorTrn = TrnCompraComPlano; }
};
struct TFrmCnc_Trn : privatelabel::TFrmCnc_Trn<> {
  CodigoDoPlano edCodigoPlano{pnCaptura, 0};
};

static void Vende() {
  TBranduMain modulo;
  TipoDeVenda() == kVendaCredito ? VendeACredito<TFrmCrd_Trn>() : NegaPedido(327);
}
static void Administra(int parametro) {
  TBranduMain modulo;
  if (parametro != kFuncaoOutras && TipoDeVenda() != kVendaCredito) return NegaPedido(327);
  if (parametro != kFuncaoCancela) return NegaPedido(958);
  CancelaCredito<TFrmCnc_Trn, TrnCancelamentoComPlano>(CancelaCreditoHabilitado());
}

}  // namespace brandu

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) { brandu::Vende(); }
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) { brandu::Administra(parametro); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaGenerico(int) { NegaPedido(231); }
