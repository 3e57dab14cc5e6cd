// An amount is reserved on the card, and later turned into a sale.
#include "modules/acquirers/quenta/quenta.h"

namespace quenta {

constexpr TDescritorTransacao TrnPreAutorizacaoCredito{
    18, MERCADORIA, TrnInicioPreAut, {KALVOR_TAXA_SERVICO, KALVOR_CODIGO_SEGURANCA}};
constexpr TDescritorTransacao TrnConfirmacaoPreAut{18, MERCADORIA, TrnInicioPreAut,
    {DORSEL_DATA_TRANSACAO, KALVOR_COD_AUTORIZACAO, DORSEL_NUM_DOCUMENTO, KALVOR_TAXA_SERVICO,
        KALVOR_TIPO_FINANCIAMENTO, DORSEL_NUM_PARCELAS, KALVOR_CODIGO_SEGURANCA, kTrilhas, kChip,
        {kHoraOriginal, "HRORIG:"}, "TRN:9"}};

struct TFrmPre_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  TFrmPre_Trn() { edTaxaServico.MaxLength = 10; }
};

struct TFrmPre_Pre : modelo::TFrmPre_Pre<TFrmPre_Trn> {
  TFrmPre_Pre() {
    processamento = "000";  // this network's chips take it for a sale
    pDescritorTrn = ComEndereco(TrnPreAutorizacaoCredito);
  }
};

struct TFrmCnf_Pre : modelo::TFrmCnf_Pre<TFrmPre_Trn> {
  HoraOriginal edHoraOriginal{pnCaptura, "029"};

  TFrmCnf_Pre() {
    pDescritorTrn = TrnConfirmacaoPreAut;
    processaCartao = true;
    edCodAutorizacao.OnKeyPress = edNumDocumento.OnKeyPress = PermiteAlfaNumerico_BS_Enter;
    edNumDocumento.rotulo.Caption = Msg(783);
    edNumDocumento.MaxLength = 15;
    edNumDocumento.campo.vazio = 811;
    edCodEmpresa.MaxLength = 8;
    edCodEmpresa.OnKeyPress = PermiteNumerico_BS_Enter;
  }
};
struct TFrmVis_Cnf : modelo::TFrmVis_Cnf<TFrmCnf_Pre> {
  TFrmVis_Cnf() { edCodEmpresa.OnKeyPress = LetraDigitoOuBranco; }
};

struct TFrmPreAut_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(438);
    opcoes = {{Msg(343), CriaExecutaForm<TFrmPre_Pre>, PreHabilitada()},
        {Msg(345), CriaExecutaForm<TFrmVis_Cnf>, CapturaHabilitada(Rota::vista)},
        {Msg(346), CriaExecutaForm<TFrmAdm_CnfPar<TFrmCnf_Pre>>, CapturaHabilitada(Rota::administradora)},
        {Msg(347), CriaExecutaForm<TFrmEst_CnfPar<TFrmCnf_Pre>>, CapturaHabilitada(Rota::loja)}};
  }
};
int FrmPreAut_Mnu(Form* chamador) { return CriaExecutaForm<TFrmPreAut_Mnu>(chamador); }

}  // namespace quenta
