// The rows that most messages of this network end with.
#pragma once

#include "modules/acquirers/marlo/marlo.h"

namespace marlo {

inline constexpr TCampoDescritor kContactless{KALVOR_SUPORTA_CONTACTLESS, "CTLS:"},
    kVoucher{KALVOR_CODIGO_VOUCHER, "CTAH:"}, kModoEntrada{KALVOR_TEXTO_MODULO, Vez(kPayPass)};

// The payment of an instalment booklet
inline constexpr TCampoDescritor kTratamento{KALVOR_TIPO_TRANSACAO, "TRN:"},
    kTipoDocumento{KALVOR_TIPO_FUNCAO, "DOCPAG:", JUNTO}, kDocumento{KALVOR_DOCUMENTO_CARNE_CIFRADO, SE_HOUVER};

// How every debit sale in one payment begins
inline constexpr TDescritorTransacao TrnDebito{
    32, MERCADORIA, TrnInicioDebito, {{KALVOR_TAXA_SERVICO, 4}, KALVOR_CODIGO_SEGURANCA, {KALVOR_VALOR_SAQUE, "T:"}}};

}  // namespace marlo
