// Loads a gift card, and cancels the load of a credit card.
#include "modules/generic/services/loyalty.h"

namespace generico {

constexpr TDescritorTransacao TrnRecargaGift{247, INTEIRO, TrnCartaoGift,
    {{DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA, {KALVOR_SUPERVISOR, "SUPERVISOR:"},
        {KALVOR_CODIGO_SEGURANCA, "CSEG:"}}};
constexpr TDescritorTransacao TrnCancelamentoRecargaGift{247, CANCELAMENTO, TrnCartaoGift,
    {{DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO, KALVOR_BLOCO_SENHA}};

struct TFrmRecargaGiftPrePago : TFrmServico_Trn {
  TFrmRecargaGiftPrePago() : TFrmServico(Msg(2014), TrnRecargaGift, {{KALVOR_GRUPO_PAGAMENTO, "3"}}) {
    edValor.zero = 790;
    bCapturaSenha = bVerificaTrnEspecificaCapturaSenhaDiferenteDefault("066");
    TrataSupervisorTransacaoDigitada();
  }
};
int FrmRecargaGiftPrePago(Form* chamador) { return CriaExecutaForm<TFrmRecargaGiftPrePago>(chamador); }

struct TFrmRecargaCreditoPrePago_Cnc : TFrmServico_Cnc {
  TFrmRecargaCreditoPrePago_Cnc()
      : TFrmServico_Cnc(Msg(2557), TrnCancelamentoRecargaGift, {{KALVOR_GRUPO_PAGAMENTO, "42"}}) {}
};
int FrmRecargaCreditoPrePago_Cnc(Form* chamador) { return CriaExecutaForm<TFrmRecargaCreditoPrePago_Cnc>(chamador); }

}  // namespace generico
