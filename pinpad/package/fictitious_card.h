// A capture that belongs to no card read on the pinpad: the fields say that one was typed, and bring the key under
// which the pinpad enciphers. At the end of its life they are as before, so that the sale after it finds its own.
#pragma once

#include "pinpad/package/card_fields.h"

namespace pinpad {

class CartaoFicticio {
 public:
  CartaoFicticio(std::string_view numero, std::string_view chave) {
    std::string servico1(43, '0'), coleta = LeCampo(KALVOR_MODO_COLETA);
    servico1[14] = '1';
    coleta.resize(std::max<std::size_t>(coleta.size(), 1));
    coleta[KALVOR_MODO_COLETA_DADOS_SENHA - 1] = '1';
    Grava({{KALVOR_MODO_COLETA, coleta}, {KALVOR_SERVICO_1, servico1}, {KALVOR_QTD_SERVICO_3, "1"},
        {KALVOR_TIPO_OPERACAO_CARTAO, "2"}});
    Limpa({KALVOR_REGISTROS_Q, KALVOR_QTD_SERVICO_Q, KALVOR_REGISTROS_SERVICO,
        KALVOR_QTD_SERVICO_X});  // may hold other keys
    GravaSegredo(KALVOR_SERVICO_3, chave);
    GravaSegredo(KALVOR_CARTAO, numero);
  }

 private:
  KeepFields antes_{KALVOR_MODO_COLETA, KALVOR_SERVICO_1, KALVOR_SERVICO_3, KALVOR_QTD_SERVICO_3,
      KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, KALVOR_PROCESSA_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_KSN_SENHA,
      KALVOR_PARAMETROS_SENHA, KALVOR_REGISTROS_Q, KALVOR_QTD_SERVICO_Q, KALVOR_REGISTROS_SERVICO,
      KALVOR_QTD_SERVICO_X};
};

}  // namespace pinpad
