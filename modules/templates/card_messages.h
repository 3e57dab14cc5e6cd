// The rows that the messages of nearly all card networks have in common. A module adds its own to them:
//
//   constexpr TDescritorTransacao TrnCompraCredito{56, MERCADORIA, TrnInicioCredito, {{DORSEL_CODIGO_PLANO, "CPLANO:"},
//   kChip}};
#pragma once

#include "hostlink/fields.h"
#include "hostlink/message_kinds.h"

namespace modelo {

// ---- how they begin

inline constexpr TLinhas TrnInicioCompra{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO,
    KALVOR_TIPO_FINANCIAMENTO, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_PARCELAS, KALVOR_TAXA_SERVICO,
    KALVOR_DATA_VENCIMENTO_CARTAO, "0", {DORSEL_VALOR_ENTRADA, 4}, KALVOR_BLOCO_SENHA};
inline constexpr TLinhas TrnInicioCredito{TrnInicioCompra, {KALVOR_CODIGO_SEGURANCA, KALVOR_COD_AUTORIZACAO}};

inline constexpr TLinhas TrnInicioDebito{
    KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA};
inline constexpr TLinhas TrnInicioDebitoVista{
    TrnInicioDebito, {{KALVOR_TAXA_SERVICO, 4}, KALVOR_CODIGO_SEGURANCA, KALVOR_VALOR_SAQUE}};
inline constexpr TLinhas TrnInicioPreDatado{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, {DORSEL_VALOR_TOTAL, 4},
    {DORSEL_DATA_PREDATADO, 5}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, "0", {KALVOR_TAXA_SERVICO, 4},
    KALVOR_CODIGO_SEGURANCA, KALVOR_TIPO_GARANTIA};

inline constexpr TLinhas TrnInicioPreAut{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, KALVOR_CARTAO,
    KALVOR_DATA_VENCIMENTO_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA};
inline constexpr TLinhas TrnInicioCancelamento{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO,
    {DORSEL_VALOR_TOTAL, 4}, {DORSEL_NUM_DOCUMENTO, '\4'}, {DORSEL_DATA_TRANSACAO, 8}};

// ---- what the pinpad adds to them

inline constexpr TCampoDescritor kIdentificacao{KALVOR_IDENTIFICACAO_POSITIVA, JUNTO},
    kTrilhas{KALVOR_TRILHAS_CRIPTOGRAFADAS, JUNTO}, kChip{KALVOR_DADOS_EMV, JUNTO};
constexpr TDescritorTransacao ComDadosDoCartao(const TDescritorTransacao& trn) {  // all of that at the end
  return {trn.code, trn.flag, trn, {kIdentificacao, kTrilhas, kChip}};
}

}  // namespace modelo
