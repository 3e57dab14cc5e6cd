// Debit sales: at once, pre-dated, and in instalments by the shop.
#include "modules/acquirers/fendra/fendra.h"

namespace fendra {

constexpr TCampoDescritor kTaxa{KALVOR_TAXA_SERVICO, 4}, kTratamento{KALVOR_TIPO_TRANSACAO, "TRN:"},
    kEmbarque{KALVOR_DATA_EMB, "DATAEMB:", 5};

constexpr TDescritorTransacao TrnDebitoVista{32, MERCADORIA,  // the network takes no chip data with it
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, kValorTotal, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, kTaxa,
        KALVOR_CODIGO_SEGURANCA, KALVOR_VALOR_SAQUE}};

int FrmVis_Deb(Form* chamador) { return CriaExecutaForm<TFrmVis_Deb<TFrmDeb_Trn, TrnDebitoVista>>(chamador); }

constexpr TDescritorTransacao TrnDebitoPreDatado{34, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, kValorTotal, {DORSEL_DATA_PREDATADO, 5}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA,
        "0", kTaxa, KALVOR_CODIGO_SEGURANCA, KALVOR_TIPO_GARANTIA, kIdentificacao, kTrilhas, kTratamento, kModoEntrada,
        kEmbarque, kChip}};

struct TFrmPrd_Deb : modelo::TFrmPrd_Deb<TFrmDeb_Trn, TrnDebitoPreDatado> {
  TFrmPrd_Deb() {
    lbTitulo.Caption = "CARTÃO DE DÉBITO PRÉ-DATADA"_w;
    modulo.fechaCom10269 = true;
  }
  void Estrada() override { VendaComInversaoRisco(); }
};
int FrmPrd_Deb(Form* chamador) { return CriaExecutaForm<TFrmPrd_Deb>(chamador); }

constexpr TDescritorTransacao TrnDebParcComEntrada{36, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, kValorTotal, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, {"2", '\4'},
        {KALVOR_INTERVALO_PARCELAS, '\4'}, {DORSEL_NUM_PARCELAS, '\4'}, KALVOR_MES_FECHADO, kIdentificacao, kTrilhas,
        kTratamento, kModoEntrada, kEmbarque, kChip}};
constexpr TDescritorTransacao TrnDebitoParcelado{38, MERCADORIA, TrnDebParcComEntrada};

struct TFrmCEnt_ParLoja : EmParcelas<modelo::TFrmCEnt_ParLoja<TFrmDeb_Trn, TrnDebParcComEntrada>> {};
struct TFrmSEnt_ParLoja : EmParcelas<modelo::TFrmSEnt_ParLoja<TFrmDeb_Trn, TrnDebitoParcelado>> {};
int FrmCEnt_ParLoja(Form* chamador) { return CriaExecutaForm<TFrmCEnt_ParLoja>(chamador); }
int FrmSEnt_ParLoja(Form* chamador) { return CriaExecutaForm<TFrmSEnt_ParLoja>(chamador); }

}  // namespace fendra
