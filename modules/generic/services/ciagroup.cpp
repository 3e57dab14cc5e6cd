// CiaGroup's gift cards: a virtual one is issued, goods are returned to one, one is disabled, a transaction cancelled.
#include "modules/generic/services/services.h"

namespace generico {

constexpr TLinhas TrnCiaGroup{TrnServico, {KALVOR_GRUPO_PAGAMENTO}};
constexpr TDescritorTransacao TrnEmissaoCartaoVirtual{240, INTEIRO, TrnCiaGroup, {DORSEL_VALOR_TOTAL}};
constexpr TDescritorTransacao TrnInutilizacaoCartao{
    240, SEM_VALOR, TrnCiaGroup, {{KALVOR_TIPO_OPERACAO_CARTAO, Tam(1)}, KALVOR_CARTAO}};
constexpr TDescritorTransacao TrnDevolucaoMercadoria{240, INTEIRO, TrnInutilizacaoCartao, {DORSEL_VALOR_TOTAL}};
constexpr TDescritorTransacao TrnCancelamentoCiaGroupGift{240, CANCELAMENTO, TrnCiaGroup,
    {KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, DORSEL_VALOR_TOTAL, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};

struct TFrmEmissaoCartaoVirtual : TFrmSemChip_Trn {
  TFrmEmissaoCartaoVirtual()
      : SemChip(Msg(2219), TrnEmissaoCartaoVirtual, {{KALVOR_GRUPO_PAGAMENTO, "01"}, {DORSEL_OPERACAO, "01"}}) {
    edValor.Enabled = false;  // the POS's amount, or none
    edValor.campo.vazio = 0;
  }
};
int FrmEmissaoCartaoVirtual(Form* chamador) { return CriaExecutaForm<TFrmEmissaoCartaoVirtual>(chamador); }

// ---- with a card, which the host must allow for it

struct TFrmDevolucaoMercadoria : TFrmSemChip_Trn {
  TFrmDevolucaoMercadoria() : SemChip(Msg(2220), TrnDevolucaoMercadoria, {{DORSEL_OPERACAO, "03"}}) {}
};
struct TFrmInutilizacaoCartao : TFrmSemChip_Trn {
  TFrmInutilizacaoCartao() : SemChip(Msg(2221), TrnInutilizacaoCartao, {{DORSEL_OPERACAO, "03"}}) {
    edValor.Visible = false;
  }
};
struct TFrmCancCiaGroupGift_Cnc : TFrmSemChip_Cnc {
  TipoTransacaoOriginal cbTipoTransacaoOriginal{pnCaptura};
  TFrmCancCiaGroupGift_Cnc() : SemChip(Msg(2226), TrnCancelamentoCiaGroupGift, {{DORSEL_OPERACAO, "02"}}) {}
};

int FrmDevolucaoMercadoria(Form* chamador) {
  return ComCartaoCiaGroup<TFrmDevolucaoMercadoria>(chamador, kDevolucaoCiaGroup, "03");
}
int FrmInutilizacaoCartao(Form* chamador) {
  return ComCartaoCiaGroup<TFrmInutilizacaoCartao>(chamador, kInutilizacaoCiaGroup, "04");
}
int FrmCancCiaGroupGift_Cnc(Form* chamador) {
  return ComCartaoCiaGroup<TFrmCancCiaGroupGift_Cnc>(chamador, kCancelamentoCiaGroup, "02");
}

int FrmGiftCiaGroup_Mnu(Form* chamador) {
  return CriaExecutaForm<TFrmGiftCiaGroup_Mnu<TFrmMod, FrmEmissaoCartaoVirtual, FrmDevolucaoMercadoria,
      FrmInutilizacaoCartao, FrmCancCiaGroupGift_Cnc>>(chamador);
}

}  // namespace generico
