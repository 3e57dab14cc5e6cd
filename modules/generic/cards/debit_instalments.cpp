// Debit sales that are paid later: on a date, or in instalments financed by the shop or by the card's administrator.
#include "modules/generic/cards/debit_sale.h"

namespace generico {

constexpr TDescritorTransacao TrnDebitoPreDatado{34, 1,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, {DORSEL_VALOR_TOTAL, 4}, {DORSEL_DATA_PREDATADO, 5}, KALVOR_CARTAO,
        KALVOR_PERGUNTAS_PINPAD, "0", {KALVOR_TAXA_SERVICO, 4}, KALVOR_CODIGO_SEGURANCA, KALVOR_TIPO_GARANTIA,
        {KALVOR_DADOS_MULTIPLAS_FORMAS, JUNTO}, {KALVOR_TRILHAS_CRIPTOGRAFADAS, JUNTO}, {KALVOR_TIPO_TRANSACAO, "TRN:"},
        {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, {KALVOR_DATA_EMBARQUE, "DATAEMB:", 5}, {KALVOR_DADOS_EMV, JUNTO}}};

constexpr TDescritorTransacao TrnDebitoLoja{0, 1,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, KALVOR_PERGUNTAS_PINPAD, {"2", '\4'},
        {KALVOR_INTERVALO_PARCELAS, '\4'}, {DORSEL_NUM_PARCELAS, '\4'}, KALVOR_MES_FECHADO,
        {KALVOR_DADOS_MULTIPLAS_FORMAS, JUNTO}, {KALVOR_TRILHAS_CRIPTOGRAFADAS, JUNTO}, {KALVOR_TIPO_TRANSACAO, "TRN:"},
        {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, {KALVOR_DATA_EMBARQUE, "DATAEMB:", 5},
        {KALVOR_DATA_VENCIMENTO_CARTAO, "DATAVENC:"}}};
constexpr TDescritorTransacao TrnDebParcComEntrada{36, 1, TrnDebitoLoja, {{KALVOR_DADOS_EMV, JUNTO}}};
constexpr TDescritorTransacao TrnDebitoParcelado{
    38, 1, TrnDebitoLoja, {KALVOR_CODIGO_SEGURANCA, {KALVOR_DADOS_EMV, JUNTO}}};

constexpr TDescritorTransacao TrnDebitoParcelaCDC{40, 1,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, KALVOR_PERGUNTAS_PINPAD,
        {DORSEL_VALOR_ENTRADA_ADM, 4}, DORSEL_NUM_PARCELAS, {DORSEL_DATA_PREDATADO, 7}, KALVOR_TAXA_SERVICO,
        KALVOR_CODIGO_SEGURANCA, {KALVOR_DADOS_MULTIPLAS_FORMAS, JUNTO}, {KALVOR_TRILHAS_CRIPTOGRAFADAS, JUNTO},
        {KALVOR_TIPO_TRANSACAO, "TRN:"}, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"},
        {KALVOR_DATA_EMBARQUE, "DATAEMB:", 5}, {KALVOR_DADOS_EMV, JUNTO}}};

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
