// Reserves an amount on a credit card; later adds to it, asks about it or confirms it.
#include "modules/generic/generico.h"

namespace generico {

constexpr TDescritorTransacao TrnPreAutorizacaoCredito{18, MERCADORIA, TrnInicioPreAut,
    {KALVOR_TAXA_SERVICO, KALVOR_CODIGO_SEGURANCA, {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"},
        {KALVOR_TIPO_FUNCAO, "CTRN:"}, {KALVOR_NUM_PARCELAS_PRE, "NPARC:"}, {KALVOR_BLCRP, ""}, kIdentificacao,
        kTrilhas, kChip}};
constexpr TDescritorTransacao TrnPreAnterior{18, MERCADORIA, TrnInicioPreAut,
    {DORSEL_DATA_TRANSACAO, KALVOR_COD_AUTORIZACAO, DORSEL_NUM_DOCUMENTO, KALVOR_TAXA_SERVICO,
        KALVOR_TIPO_FINANCIAMENTO, DORSEL_NUM_PARCELAS, KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas,
        {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}}};
constexpr TDescritorTransacao TrnConfirmacaoPreAut{18, MERCADORIA, TrnPreAnterior, {{KALVOR_BLCRP, ""}, kChip}};
constexpr TDescritorTransacao TrnAjustePreAutorizacao{18, MERCADORIA, TrnPreAnterior, {kChip}};  // and the query

struct TFrmPre_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  DadosAdicionais edDadosAdicionais{pnCaptura};
};

struct TFrmPre_Pre : modelo::TFrmPre_Pre<TFrmPre_Trn> {
  TFrmPre_Pre() {
    pDescritorTrn = TrnPreAutorizacaoCredito;
    parcelasDoPedido = false;
  }
};
struct TFrmCnf_Pre : modelo::TFrmCnf_Pre<TFrmPre_Trn> {
  TFrmCnf_Pre() {
    pDescritorTrn = TrnConfirmacaoPreAut;
    edCodAutorizacao.soNumero = edNumDocumento.soNumero = true;
  }
};

// ---- what is done with one that stands

struct TFrmPreAnterior_Trn : TFrmPre_Trn {
  DataTransacao edDataTransacao{pnCaptura};

  explicit TFrmPreAnterior_Trn(int titulo) {
    lbTitulo.Caption = Msg(titulo);
    pDescritorTrn = TrnAjustePreAutorizacao;
    processamento = "028";
  }
  void IniciaCamposForm() override {
    TFrmPre_Trn::IniciaCamposForm();
    edTaxaServico.Visible = false;
  }
};
struct TFrmAjuste_Pre : TFrmPreAnterior_Trn {
  DocumentoPreAutorizacao edNumDocumento{pnCaptura};
  TFrmAjuste_Pre() : TFrmPreAnterior_Trn(2268) { lbValor.Caption = Msg(2269); }
  bool GravaCamposKalvor() override { return TFrmPreAnterior_Trn::GravaCamposKalvor() && Grava(KALVOR_SUBFUNCAO, "5"); }
};
struct TFrmConsulta_Pre : TFrmPreAnterior_Trn {
  TFrmConsulta_Pre() : TFrmPreAnterior_Trn(1272) { edValor.Visible = edDadosAdicionais.Visible = false; }
  bool ValidaCamposForm() override {
    return edDataTransacao.Valor().empty() || TFrmPreAnterior_Trn::ValidaCamposForm();
  }
  bool GravaCamposKalvor() override {
    return TFrmPreAnterior_Trn::GravaCamposKalvor() && Grava({{KALVOR_SUBFUNCAO, "6"}, {DORSEL_VALOR_TOTAL, "0"}});
  }
};

// ---- the menu

struct TFrmPreAut_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    using enum Rota;
    bool ajuste = LeCampo(DORSEL_AJUSTE_PRE_AUTORIZACAO) == "1",
         consulta = LeCampo(DORSEL_CONSULTA_PRE_AUTORIZACAO) == "1", pre = PreHabilitada();
    lbTitulo.Caption = Msg(438);
    opcoes = {
        PreComParcelas() ? Opcao{Msg(2349), CriaExecutaForm<TFrmPre_Vista<TFrmPre_Pre>>, pre && PedidoAceitaVista()}
                         : Opcao{Msg(343), CriaExecutaForm<TFrmPre_Pre>, pre},
        {Msg(345), CriaExecutaForm<TFrmVis_Cnf<TFrmCnf_Pre>>, CapturaHabilitada(vista)},
        {Msg(346), CriaExecutaForm<TFrmAdm_CnfPar<TFrmCnf_Pre>>, CapturaHabilitada(administradora)},
        {Msg(347), CriaExecutaForm<TFrmEst_CnfPar<TFrmCnf_Pre>>, CapturaHabilitada(loja)},
        {Msg(2267), CriaExecutaForm<TFrmAjuste_Pre>, ajuste && VerificaServico4("91")},
        {Msg(1268), CriaExecutaForm<TFrmConsulta_Pre>, consulta && VerificaServico4("92")},
        {Msg(2350), CriaExecutaForm<TFrmPre_ParcAdm<TFrmPre_Pre>>, PreParceladaHabilitada(administradora)},
        {Msg(2351), CriaExecutaForm<TFrmPre_ParcLoja<TFrmPre_Pre>>, PreParceladaHabilitada(loja)},
    };
  }
};
int FrmPreAut_Mnu(Form* chamador) { return CriaExecutaForm<TFrmPreAut_Mnu>(chamador); }

}  // namespace generico
