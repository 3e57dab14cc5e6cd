// Credit sales, at once or in instalments.
#include "modules/acquirers/bremo/bremo.h"

namespace bremo {

// Adds the plan to the common start of a credit message: a typed 12 goes out as CPLANO:00012, and
// an empty plan leaves its place empty.
constexpr TDescritorTransacao TrnCompraCredito{56, MERCADORIA, TrnInicioCredito, {{DORSEL_CODIGO_PLANO, "CPLANO:"}}};

struct TFrmCrd_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  CodPreAutorizacao edCodPreAutorizacao{pnCaptura};
  CodigoPlano edCodigoPlano{pnCaptura};

  TFrmCrd_Trn() {
    pDescritorTrn = TrnCompraCredito;
    edCodigoPlano.campo.vazio = 0;  // it may stay empty
    edCodigoPlano.OnKeyPress = {};
  }
};
// All three forms share TFrmCrd_Trn, so each of them sends message 56; they differ in how they
// gather the amount and the instalments.
struct TFrmVis_Crd_SJuros : TFrmVis_Crd<TFrmCrd_Trn> {};
struct TFrmEst_CrdPar : modelo::TFrmEst_CrdPar<TFrmCrd_Trn> {
  TFrmEst_CrdPar() { edValorEntrada.semEntrada.clear(); }
};
struct TFrmCpr_AdmCrdPar : modelo::TFrmCpr_AdmCrdPar<TFrmCrd_Trn> {
  TFrmCpr_AdmCrdPar() { edValorEntrada.semEntrada.clear(); }
};
int FrmVis_Crd_SJuros(Form* chamador) { return CriaExecutaForm<TFrmVis_Crd_SJuros>(chamador); }
int FrmEst_CrdPar(Form* chamador) { return CriaExecutaForm<TFrmEst_CrdPar>(chamador); }
int FrmCpr_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCpr_AdmCrdPar>(chamador); }

// The menu takes its screens from the same table with which ExecutaVenda routes a request, so a
// change in kVendasCredito reaches both.
int FrmCred_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCred_Mnu<TFrmMod, kVendasCredito>>(chamador); }

}  // namespace bremo
