// The operations with a gift card that OGloba has too, by mobile code.
#pragma once

#include "modules/gift/gift/gift.h"

namespace gift {

class TFrmRecargaGift : public TFrmTrn_Mod {
 public:
  EditEAN edEANUPC{pnCaptura, DORSEL_CODIGO_EAN};

  TFrmRecargaGift();
  bool GravaCamposKalvor() override;
};

struct TFrmCompraGift : TFrmOperacao_Trn<TFrmTrn_Mod> {
  TFrmCompraGift() : TFrmOperacao_Trn("1") {}
};

constexpr TDescritorTransacao TrnDevolucaoGift{247, INTEIRO,
    {{KALVOR_REDE_DESTINO, ""}, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, {KALVOR_TIPO_OPERACAO_CARTAO, Tam(1)},
        KALVOR_CARTAO, DORSEL_VALOR_TOTAL, KALVOR_BLOCO_SENHA}};

}  // namespace gift
