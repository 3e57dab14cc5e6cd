// Vouchers and tickets: a supplier is chosen, then its products, then they are sold.
#pragma once

#include "modules/generic/services/services.h"

namespace generico {

enum OperacaoSAV { kVoucher = 1, kIngresso = 3, kVoucherOuIngresso = 4 };  // as DORSEL_OPERACAO
constexpr auto kRedeSAV = "0135";
constexpr TLinhas TrnSAV{TrnServico, {KALVOR_TIPO_FUNCAO, KALVOR_GRUPO_PAGAMENTO}};

Campos CamposSAV(const char* grupo);  // with the function that the request's operation stands for
Tela FrmVendaSAV;

}  // namespace generico
