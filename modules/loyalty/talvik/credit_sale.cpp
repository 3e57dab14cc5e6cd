// The credit sale, at once or in instalments. One that the host declines may be forced on a supervisor's word.
#include "modules/loyalty/talvik/talvik.h"

namespace talvik {

enum { kCompraForcada, kTagSupervisor };
constexpr TDescritorTransacao TrnCompraCredito{56, MERCADORIA, TrnInicioCredito,
    {{KALVOR_TEXTO_MODULO, Vez(kCompraForcada)}, {KALVOR_TEXTO_MODULO, Vez(kTagSupervisor)},
        {DORSEL_CICLOS, "CICLOS:"}}};

static void ForcaCompra() {
  auto supervisor = PreencherZerosEsquerda(Trim(LeCampo(KALVOR_COD_AUTORIZACAO_VENDA)), 8);  // who has just logged in
  Grava(KALVOR_TEXTO_MODULO, "SC:1", kCompraForcada);
  Grava(KALVOR_TEXTO_MODULO, "SUPERVISOR:" + supervisor, kTagSupervisor);
  Grava(DORSEL_CODIGO_SUPERVISOR, supervisor);
}

class TFrmCrd_Trn : public TFrmTaxa_Trn<TFrmTrn_Mod> {
 public:
  EditNumero edNumCiclos{pnCaptura, {.campo = DORSEL_CICLOS, .rotulo = 1190, .dica = 25, .maximo = 2}};

  TFrmCrd_Trn() {
    pDescritorTrn = TrnCompraCredito;
    redeDoCartao = true;
    edNumCiclos.Visible = VerificaServico5("CICLOS:", '1');
    if (!edNumCiclos.Visible) Limpa({DORSEL_CICLOS});
    Limpa({KALVOR_TEXTO_MODULO});
  }

 protected:
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaCapturaSenha()) return;
    bool bServico4 = VerificaServico4("8");  // of the card: the reply replaces it
    int resultado = VerificaAutorizaTransacao();
    if (VerificaInversaoRisco({.apos = kEnviaDeNovoComoVier,
            .quando = [&] { return bServico4 && (resultado == 40 || resultado == 48); },
            .antesDeEnviar = ForcaCompra,
            .semSupervisor = 1394,
            .semGarantia = 1394,
            .retiraCartao = false}))
      Encerra();
  }
};

template <class Venda>
struct TFrmPar_Crd : Venda {
  TFrmPar_Crd() {
    auto pedidas = NumeroDe(DORSEL_NUM_PARCELAS, -1);
    Grava(DORSEL_NUM_PARCELAS, pedidas < 1 ? "" : std::to_string(pedidas));
    this->edNumParcelas.minimo = MinimoDeParcelas(2);  // the host may allow a single one
    auto& entrada = this->edValorEntrada;
    entrada.semEntrada = LeCampo(DORSEL_VALOR_ENTRADA);  // that of the POS, where none is asked
    entrada.Visible = LeCampo(KALVOR_PARAMETRO_PARCELA_1) == "1" || LeCampo(KALVOR_PEDE_ENTRADA) == "1";
  }
};
struct TFrmEst_CrdPar : TFrmPar_Crd<modelo::TFrmEst_CrdPar<TFrmCrd_Trn>> {};
struct TFrmCpr_AdmCrdPar : TFrmPar_Crd<modelo::TFrmCpr_AdmCrdPar<TFrmCrd_Trn>> {};

int FrmVis_Crd(Form* chamador) { return CriaExecutaForm<TFrmVis_Crd<TFrmCrd_Trn>>(chamador); }
int FrmEst_CrdPar(Form* chamador) { return CriaExecutaForm<TFrmEst_CrdPar>(chamador); }
int FrmCpr_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCpr_AdmCrdPar>(chamador); }

int FrmCred_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCred_Mnu<TFrmMod, kVendasCredito>>(chamador); }

}  // namespace talvik
