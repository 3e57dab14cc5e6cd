// What the debit sales in different files stand on.
#pragma once

#include "modules/acquirers/marlo/messages.h"

namespace marlo {

// A debit sale that pays out no cash. The POS must not find the cash that it asked for in the answer.
struct TFrmDeb_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  TFrmDeb_Trn() { Limpa({DORSEL_VALOR_SAQUE}); }
};

// How those in instalments begin
inline constexpr TDescritorTransacao TrnParcelas{
    38, 1, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, KALVOR_PERGUNTAS_PINPAD}};

}  // namespace marlo
