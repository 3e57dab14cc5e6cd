// Debit sales that are paid later: on a date, or in instalments financed by the shop or by the card's administrator.
#include "modules/generic/cards/debit_sale.h"

namespace generico {

constexpr TDescritorTransacao TrnDebitoPreDatado{34, MERCADORIA, TrnInicioPreDatado,
    {kIdentificacao, kTrilhas, {KALVOR_TIPO_TRANSACAO, "TRN:"}, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"},
        {KALVOR_DATA_EMBARQUE, "DATAEMB:", 5}, kChip}};

constexpr TDescritorTransacao TrnDebitoLoja{0, MERCADORIA, TrnInicioDebito,
    {{"2", '\4'}, {KALVOR_INTERVALO_PARCELAS, '\4'}, {DORSEL_NUM_PARCELAS, '\4'}, KALVOR_MES_FECHADO, kIdentificacao,
        kTrilhas, {KALVOR_TIPO_TRANSACAO, "TRN:"}, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"},
        {KALVOR_DATA_EMBARQUE, "DATAEMB:", 5}, {KALVOR_DATA_VENCIMENTO_CARTAO, "DATAVENC:"}}};
constexpr TDescritorTransacao TrnDebParcComEntrada{36, MERCADORIA, TrnDebitoLoja, {kChip}};
constexpr TDescritorTransacao TrnDebitoParcelado{38, MERCADORIA, TrnDebitoLoja, {KALVOR_CODIGO_SEGURANCA, kChip}};

constexpr TDescritorTransacao TrnDebitoParcelaCDC{40, MERCADORIA, TrnInicioDebito,
    {{DORSEL_VALOR_ENTRADA_ADM, 4}, DORSEL_NUM_PARCELAS, {DORSEL_DATA_PREDATADO, 7}, KALVOR_TAXA_SERVICO,
        KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas, {KALVOR_TIPO_TRANSACAO, "TRN:"},
        {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, {KALVOR_DATA_EMBARQUE, "DATAEMB:", 5}, kChip}};

struct TFrmPrd_Deb : modelo::TFrmPrd_Deb<TFrmDeb_Trn, TrnDebitoPreDatado> {
  void Estrada() override { VendaComInversaoRisco(); }
};

int FrmPrd_Deb(Form* chamador) { return CriaExecutaForm<TFrmPrd_Deb>(chamador); }
int FrmCEnt_ParLoja(Form* chamador) {
  return CriaExecutaForm<TFrmCEnt_ParLoja<TFrmDeb_Trn, TrnDebParcComEntrada>>(chamador);
}
int FrmSEnt_ParLoja(Form* chamador) {
  return CriaExecutaForm<TFrmSEnt_ParLoja<TFrmDeb_Trn, TrnDebitoParcelado>>(chamador);
}
int FrmCpr_ParAdm(Form* chamador) {
  return CriaExecutaForm<TFrmCpr_ParAdm<TFrmDeb_Trn, TrnDebitoParcelaCDC>>(chamador);
}

}  // namespace generico
