// Credit sales, in one payment and in instalments. Their message has a layout for each form of the prescription.
#include "modules/acquirers/fendra/fendra.h"

namespace fendra {

constexpr TDescritorTransacao TrnCredito{56, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_TIPO_FINANCIAMENTO, KALVOR_CARTAO,
        kValorTotal, DORSEL_NUM_PARCELAS, KALVOR_TAXA_SERVICO, KALVOR_DATA_VENCIMENTO_CARTAO, "0",
        {DORSEL_VALOR_ENTRADA, 4}, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA, KALVOR_COD_AUTORIZACAO}};

// Also of a sale without a prescription: "RMED:", "CRM:;", "PROD:[;;;]"
constexpr TDescritorTransacao TrnCompraCredito{56, MERCADORIA, TrnCredito,
    {{"RMED:", JUNTO}, DORSEL_EXISTE_RECEITA, {"CRM:", JUNTO}, {DORSEL_CRM, ';'}, DORSEL_UF, {"PROD:", JUNTO},
        {KALVOR_REPETIDOR, Tam(7)}, {"[", JUNTO}, {DORSEL_PRODUTO_NOME, ';'}, {DORSEL_PRODUTO_CODIGO, ';'},
        {DORSEL_PRODUTO_QTD, ';'}, {DORSEL_PRODUTO_VALOR, JUNTO}, {"]", JUNTO}, {KALVOR_DADOS_CAPTURADOS, JUNTO}, "",
        KALVOR_RESPOSTA_PERGUNTAS_EX, kChip}};

constexpr TDescritorTransacao TrnReceitaComData{
    56, MERCADORIA, TrnCredito, {KALVOR_DATA_RECEITA, {KALVOR_CRM_RECEITA, ';'}, DORSEL_UF}};
constexpr TDescritorTransacao TrnCompraCreditoCapturaReceitaEstatica{56, MERCADORIA, TrnReceitaComData,
    {{"COLETA_PBM:", JUNTO}, {KALVOR_REPETIDOR, Tam(7)}, {DORSEL_PRODUTO_CODIGO, ';'}, {DORSEL_PRODUTO_NOME, ';'},
        {DORSEL_PRODUTO_QTD_RECEITA, ';'}, {DORSEL_PRODUTO_QTD, ';'}, {DORSEL_PRODUTO_VALOR, ';'},
        {DORSEL_RECEITA_DADOS, JUNTO}, {"", ';'}, "", KALVOR_RESPOSTA_PERGUNTAS_EX, kChip}};
constexpr TDescritorTransacao TrnCompraCreditoCapturaReceita{56, MERCADORIA, TrnReceitaComData,
    {{KALVOR_REPETIDOR, Tam(8)}, {"LPERG:", JUNTO}, {DORSEL_PRODUTO_NOME, "1025,", '#'},
        {DORSEL_PRODUTO_CODIGO, "1026,", '#'}, {DORSEL_PRODUTO_QTD_RECEITA, "1046,", '#'},
        {DORSEL_PRODUTO_QTD, "1027,", '#'}, {KALVOR_RESPOSTA_PERGUNTA_4, "1028,", '#'},
        {DORSEL_RECEITA_DADOS, "4013,", JUNTO}, {"", ';'}, "", kChip}};

TFrmCrd_Trn::TFrmCrd_Trn() {
  auto& venda = Estado<TFendraMain>();
  bool comPerguntas = VerificaServico5("DT_RCT:", '1') && !VerificaServico5("COLETA_PBM:", '1');
  pDescritorTrn = venda.bVendaMedicamentoPBM ? TrnCompraCreditoCapturaReceitaEstatica
                  : comPerguntas             ? TrnCompraCreditoCapturaReceita
                                             : TrnCompraCredito;
  pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(venda.iAux);
}

struct TFrmCpr_AdmCrdPar : EmParcelas<modelo::TFrmCpr_AdmCrdPar<TFrmCrd_Trn>> {};
struct TFrmEst_CrdPar : EmParcelas<modelo::TFrmEst_CrdPar<TFrmCrd_Trn>> {};

int FrmVis_Crd(Form* chamador) { return CriaExecutaForm<TFrmVis_Crd<TFrmCrd_Trn>>(chamador); }
int FrmCpr_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCpr_AdmCrdPar>(chamador); }
int FrmEst_CrdPar(Form* chamador) { return CriaExecutaForm<TFrmEst_CrdPar>(chamador); }

}  // namespace fendra
