// Pre-authorisations, their confirmations, and their menu.
#include "modules/acquirers/marlo/messages.h"

namespace marlo {

constexpr TDescritorTransacao TrnPreAutorizacaoCredito{18, MERCADORIA, TrnInicioPreAut,
    {KALVOR_TAXA_SERVICO, KALVOR_CODIGO_SEGURANCA, {KALVOR_TIPO_FUNCAO, "CTRN:"}, {KALVOR_NUM_PARCELAS_PRE, "NPARC:"},
        kIdentificacao, kTrilhas, kVoucher, kContactless, kChip}};
constexpr TDescritorTransacao TrnConfirmacaoPreAut{18, MERCADORIA, TrnInicioPreAut,
    {DORSEL_DATA_TRANSACAO, KALVOR_COD_AUTORIZACAO, DORSEL_NUM_DOCUMENTO, KALVOR_TAXA_SERVICO,
        KALVOR_TIPO_FINANCIAMENTO, DORSEL_NUM_PARCELAS, KALVOR_CODIGO_SEGURANCA, kTrilhas, kVoucher, kContactless,
        kChip}};

struct TFrmPre_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  NumeroVoucher edNumeroVoucher{pnCaptura};
  TFrmPre_Trn() { edTaxaServico.MaxLength = 10; }
};

struct TFrmPre_Pre : modelo::TFrmPre_Pre<TFrmPre_Trn> {
  TFrmPre_Pre() { pDescritorTrn = TrnPreAutorizacaoCredito; }
};

struct TFrmCnf_Pre : modelo::TFrmCnf_Pre<TFrmPre_Trn> {
  TFrmCnf_Pre() {
    pDescritorTrn = TrnConfirmacaoPreAut;
    bCapturaSenha = false;
    edDataTransacao.futura = edDataTransacao.invalida;
    edDataTransacao.reabre = true;
    edCodAutorizacao.OnKeyPress = edCodEmpresa.OnKeyPress = PermiteNumerico_BS_Enter;
    edCodEmpresa.MaxLength = 8;
  }
};
struct TFrmEst_CnfPar : modelo::TFrmEst_CnfPar<TFrmCnf_Pre> {
  TFrmEst_CnfPar() { edNumParcelas.minimo = 0; }
  bool ValidaCamposForm() override {
    if (Numero(edNumParcelas.Text(), 0) == 0) edNumParcelas.SetText("1");
    return TFrmCnf_Pre::ValidaCamposForm();
  }
  bool GravaCamposKalvor() override {
    return modelo::TFrmEst_CnfPar<marlo::TFrmCnf_Pre>::GravaCamposKalvor() && Grava(DORSEL_TIPO_PARCELAMENTO, "0");
  }
};

struct TFrmPreAut_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    constexpr bool kConfirmaPelaAdministradora = false;
    Tela* pre = PreComParcelas() ? CriaExecutaForm<TFrmPre_Vista<TFrmPre_Pre>> : CriaExecutaForm<TFrmPre_Pre>;
    lbTitulo.Caption = Msg(438);
    opcoes = {{Msg(343), pre, PreHabilitada(kConfirmaPelaAdministradora)},
        {"Confirmação À Vista"_w, CriaExecutaForm<TFrmVis_Cnf<TFrmCnf_Pre>>, CapturaHabilitada(Rota::vista)},
        {"Confirmação Parc. Loja"_w, CriaExecutaForm<TFrmEst_CnfPar>, CapturaHabilitada(Rota::loja)},
        {Msg(2351), CriaExecutaForm<TFrmPre_ParcLoja<TFrmPre_Pre>>,
            PreParceladaHabilitada(Rota::loja, kConfirmaPelaAdministradora)}};
  }
};
int FrmPreAut_Mnu(Form* chamador) { return CriaExecutaForm<TFrmPreAut_Mnu>(chamador); }

}  // namespace marlo
