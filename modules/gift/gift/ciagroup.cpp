// CiaGroup's cards: a virtual one is issued, goods are returned to one, one is disabled, a transaction is cancelled.
#include "modules/gift/gift/gift.h"

namespace gift {

constexpr TLinhas TrnCiaGroup{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO};
constexpr TDescritorTransacao TrnEmissaoCartaoVirtual{247, INTEIRO, TrnCiaGroup, {DORSEL_VALOR_TOTAL}};
constexpr TDescritorTransacao TrnDevolucaoMercadoria{247, INTEIRO, TrnCiaGroup,
    {{KALVOR_TIPO_OPERACAO_CARTAO, Tam(1)}, KALVOR_CARTAO, DORSEL_VALOR_TOTAL, KALVOR_BLOCO_SENHA}};
constexpr TDescritorTransacao TrnInutilizacaoCartao{
    247, SEM_VALOR, TrnCiaGroup, {{KALVOR_TIPO_OPERACAO_CARTAO, Tam(1)}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA}};
constexpr TDescritorTransacao TrnCancelamentoCiaGroupGift{247, CANCELAMENTO, TrnCiaGroup,
    {KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, DORSEL_VALOR_TOTAL, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO,
        {KALVOR_BLOCO_SENHA, "SNH:"}}};

struct TFrmEmissaoCartaoVirtual : TFrmOperacao_Trn<TFrmTrn_Mod> {
  TFrmEmissaoCartaoVirtual() : TFrmOperacao_Trn("22", "5") {
    Inicia(2219, TrnEmissaoCartaoVirtual);
    bCapturaSenha = false;
    if (LeCampo(DORSEL_VALOR_TOTAL).empty()) edValor.Visible = false;
  }
};
int FrmEmissaoCartaoVirtual(Form* chamador) { return CriaExecutaForm<TFrmEmissaoCartaoVirtual>(chamador); }

// ---- with a card

struct TFrmDevolucaoMercadoria : TFrmOperacao_Trn<TFrmTrn_Mod> {
  TFrmDevolucaoMercadoria() : TFrmOperacao_Trn("24", "7") { Inicia(2220, TrnDevolucaoMercadoria, kDevolucaoCiaGroup); }
};
struct TFrmInutilizacaoCartao : TFrmOperacao_Trn<TFrmTrn_Mod> {
  TFrmInutilizacaoCartao() : TFrmOperacao_Trn("25", "8") {
    Inicia(2221, TrnInutilizacaoCartao, kInutilizacaoCiaGroup);
    edValor.Visible = false;
  }
};
struct TFrmCancCiaGroupGift_Cnc : TFrmOperacao_Trn<TFrmCnc_Trn> {
  TipoTransacaoOriginal cbTipoTransacaoOriginal{pnCaptura};
  TFrmCancCiaGroupGift_Cnc() : TFrmOperacao_Trn("23", "6") {
    Inicia(2226, TrnCancelamentoCiaGroupGift, kCancelamentoCiaGroup);
  }
};
int FrmDevolucaoMercadoria(Form* chamador) {
  return ComCartaoCiaGroup<TFrmDevolucaoMercadoria>(chamador, kDevolucaoCiaGroup, "24");
}
int FrmInutilizacaoCartao(Form* chamador) {
  return ComCartaoCiaGroup<TFrmInutilizacaoCartao>(chamador, kInutilizacaoCiaGroup, "25");
}
int FrmCancCiaGroupGift_Cnc(Form* chamador) {
  return ComCartaoCiaGroup<TFrmCancCiaGroupGift_Cnc>(chamador, kCancelamentoCiaGroup, "23");
}

int FrmGiftCiaGroup_Mnu(Form* chamador) {
  return CriaExecutaForm<TFrmGiftCiaGroup_Mnu<TFrmMod, FrmEmissaoCartaoVirtual, FrmDevolucaoMercadoria,
      FrmInutilizacaoCartao, FrmCancCiaGroupGift_Cnc>>(chamador);
}

}  // namespace gift
