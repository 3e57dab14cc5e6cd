// Credit sales, at once or in instalments.
#include "common/host_values.h"
#include "modules/acquirers/quenta/quenta.h"

namespace quenta {

constexpr TDescritorTransacao TrnCompraCredito{56, MERCADORIA, TrnInicioCredito};

struct TFrmCrd_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  TFrmCrd_Trn() { pDescritorTrn = ComEndereco(TrnCompraCredito); }
};
struct TFrmVis_Crd : modelo::TFrmVis_Crd<TFrmCrd_Trn> {
  TFrmVis_Crd() { edTaxaServico.MaxLength = 10; }
};

static void SemEntrada(ValorEntrada& entrada) {
  entrada.Visible = false;
  entrada.semEntrada = LeCampo(entrada.campo.id);  // the field stays as it is
}
struct TFrmEst_CrdPar : modelo::TFrmEst_CrdPar<TFrmCrd_Trn> {
  TFrmEst_CrdPar() { SemEntrada(edValorEntrada); }
};
struct TFrmCpr_AdmCrdPar : modelo::TFrmCpr_AdmCrdPar<TFrmCrd_Trn> {
  TFrmCpr_AdmCrdPar() {
    SemEntrada(edValorEntrada);
    if (!Estado<TQuentaMain>().bTratamentoParcelaAdm) return;
    Registro limites{VerificaServico5String("PARCADM:")};  // this plan's own: the fields keep those of the shop's
    if (auto minimo = Dito(limites(2))) edNumParcelas.minimo = std::max(2, int(*minimo));
    if (auto maximo = Dito(limites(2))) edNumParcelas.maximo = int(*maximo);
  }
};
int FrmVis_Crd(Form* chamador) { return CriaExecutaForm<TFrmVis_Crd>(chamador); }
int FrmEst_CrdPar(Form* chamador) { return CriaExecutaForm<TFrmEst_CrdPar>(chamador); }
int FrmCpr_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCpr_AdmCrdPar>(chamador); }

struct TFrmCred_Mnu : TFrmMnu_Mod {
  auto Abre(Tela* tela) {
    return [this, tela] {
      Estado<TQuentaMain>().bTratamentoParcelaAdm = tela == FrmCpr_AdmCrdPar;
      modulo.ImprimeCupom = false;
      tela(this);
    };
  }
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {{Msg(351), Abre(FrmVis_Crd), CreditoHabilitado(Rota::vista)},
        {Msg(338), Abre(FrmCpr_AdmCrdPar), CreditoHabilitado(Rota::administradora)},
        {Msg(337), Abre(FrmEst_CrdPar), CreditoHabilitado(Rota::loja)},
        {Msg(341), Abre(FrmCon_AdmCrdPar), ConsultaParcelasHabilitada()}};
  }
};
int FrmCred_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCred_Mnu>(chamador); }

}  // namespace quenta
