// The messages of the bank's accounts and of its prepaid card.
#pragma once

#include "modules/banking/jasko/messages.h"

namespace jasko {

// KALVOR_CLIENTE_DA_CONTA identifies the customer: his card's track, or his account as it was typed.
inline constexpr auto kCliente = Linhas({KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CLIENTE_DA_CONTA});
inline constexpr auto kClienteComSenha = kCliente + Linhas({KALVOR_BLOCO_SENHA, Dado(0)});
inline constexpr auto kCartaoComSenha = Linhas({KALVOR_CARTAO, KALVOR_BLOCO_SENHA});
inline constexpr auto kPeriodo = Linhas({{DORSEL_DATA_INICIAL, 5}, {DORSEL_DATA_FINAL, 5}});
inline constexpr auto kCodigoEChip = Linhas({kCSEG}) + kDadosDoChip;

// ---- queries

inline constexpr auto TrnConsultaSaldo = kSemValor + kClienteComSenha + kCartaoDoBanco;
inline constexpr auto TrnConsultaExtrato =
    kSemValor + kClienteComSenha + kPeriodo + Linhas({KALVOR_RESPOSTA_PERGUNTA_1}) + kCartaoDoBanco;
inline constexpr auto TrnConsultaBeneficioINSS =
    kConsulta + Linhas({KALVOR_RESPOSTA_PERGUNTA_5, KALVOR_CLIENTE_DA_CONTA});
inline constexpr auto TrnConsultaDemonstrativoCredBeneficios =
    kConsulta + Linhas({Dado(1), KALVOR_RESPOSTA_PERGUNTA_3}) + kCartaoComSenha + Linhas({kNSPIN});

// ---- loans

inline constexpr auto TrnConsultaEmprestimo = kConsulta + kClienteComSenha + Linhas({kNSPIN}) + kCodigoEChip;
inline constexpr auto TrnSimulaEmprestimo = kConsulta + kCliente +
                                            Linhas({Dado(0), kValor, KALVOR_CODIGO_LIMITE, {KALVOR_DATA_VENCIMENTO, 5},
                                                KALVOR_PARAMETROS_PARCELAMENTO, Dado(1), Dado(2)}) +
                                            kCodigoEChip;
inline constexpr auto TrnEfetivaEmprestimo =
    kTransacao + kClienteComSenha + Linhas({kValor, KALVOR_NUMERO_CONTRATO, kNSPIN}) + kCodigoEChip;

// ---- opening an account, and its basket of services

inline constexpr auto kContaNova = Linhas({KALVOR_CLIENTE_DA_CONTA, Dado(1), Dado(2), Dado(0)});
inline constexpr auto TrnConsultaDadosCadastrais =
    kConsulta + kContaNova +
    Linhas({KALVOR_NUMERO_TITULARES, {KALVOR_REPETIDOR, Vez(1), Tam(3)}, KALVOR_RESPOSTA_PERGUNTA_1, KALVOR_CPF_CNPJ,
        {KALVOR_RESPOSTA_PERGUNTA_3, 5}, DORSEL_CEP}) +
    kCodigoEChip;
inline constexpr auto TrnAberturaConta =
    kSemValor + kContaNova +
    Linhas({{KALVOR_RESPOSTA_PERGUNTA_5, Vez(3)}, KALVOR_NUMERO_TITULARES, {KALVOR_REPETIDOR, Vez(1), Tam(5)},
        KALVOR_RESPOSTA_PERGUNTA_1, KALVOR_CPF_CNPJ, KALVOR_RESPOSTA_PERGUNTA_4, KALVOR_RESPOSTA_PERGUNTA_5,
        {KALVOR_RESPOSTA_PERGUNTA_3, 5}, DORSEL_ENDERECO, DORSEL_NUMERO_ENDERECO, KALVOR_COMPLEMENTO_ENDERECO,
        DORSEL_BAIRRO, DORSEL_CIDADE, DORSEL_UF_ENDERECO, DORSEL_CEP, KALVOR_PRODUTO_MENU});
inline constexpr auto TrnConsultaCestaServicos =
    kConsultaNaRede + Linhas({KALVOR_TIPO_EXTRATO, KALVOR_CLIENTE_DA_CONTA, Dado(1)});
inline constexpr auto TrnAlteracaoCestaServicos = kSemValor + Linhas({KALVOR_TIPO_OPERACAO_CARTAO}) + kCartaoComSenha +
                                                  Linhas({Dado(1), KALVOR_PRODUTO_MENU, kNSPIN});

// ---- other services of an account

// KALVOR_TEXTO_MODULO: the account, the receipt or the cheque of the withdrawal
inline constexpr auto TrnCancelamentoSaqueChequeReciboCartMag =
    kTransacaoNaRede + Linhas({kValor, KALVOR_TIPO_CANCELAMENTO_SAQUE, KALVOR_TEXTO_MODULO, Dado(0)});
inline constexpr auto TrnConsultaDesbloqueioTalonario = kSemValor + kCliente;
inline constexpr auto TrnDesbloqueioTalonario = kSemValor + Linhas({KALVOR_TIPO_OPERACAO_CARTAO}) + kCartaoComSenha +
                                                Linhas({KALVOR_DADOS_CAPTURADOS, {KALVOR_DADOS_CAPTURADOS, Vez(1)}}) +
                                                kCodigoEChip;
inline constexpr auto TrnRevalidacaoSenhaCartaoINSS =
    kSemValor + kCliente + Linhas({KALVOR_RESPOSTA_PERGUNTA_5, kNSPIN});
inline constexpr auto TrnConsultaTransferencia =
    kTransacao + Linhas({kValor}) + kCartaoComSenha +
    Linhas({KALVOR_RESPOSTA_PERGUNTA_1, KALVOR_CLIENTE_DA_CONTA, KALVOR_RESPOSTA_PERGUNTA_2}) + kCartaoDoBanco;
inline constexpr auto TrnEfetivaTransferencia = TrnConsultaTransferencia;
// KALVOR_TEXTO_MODULO: the kind of card that is ordered
inline constexpr auto TrnPedido2aViaCartaoDebito =
    kSemValor + Linhas({Dado(0), KALVOR_CLIENTE_DA_CONTA, Dado(1), KALVOR_CPF_CNPJ, KALVOR_TEXTO_MODULO, Dado(2),
                    KALVOR_BLOCO_SENHA});

// ---- the prepaid card

inline constexpr auto kDepositoPrePago = Linhas({kValor, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, DORSEL_CPF_CNPJ});
inline constexpr auto TrnConsultaSaldoCartaoPrePago = kConsulta + kCartaoComSenha + Linhas({kNSPIN, kChip});
inline constexpr auto TrnConsultaExtratoCartaoPrePago =
    kConsulta + kCartaoComSenha + kPeriodo + Linhas({kNSPIN, kChip});
inline constexpr auto TrnDepositoCartaoPrePago = kTransacaoNaRede + kDepositoPrePago;
inline constexpr auto TrnConsIdCliDepositoCartaoPrePago = kConsultaNaRede + kDepositoPrePago;
inline constexpr auto TrnConsIdCliSaqueCartaoPrePago =
    TDescritorTransacao{242, CONSULTA, {DORSEL_CODIGO_AUTORIZADOR}} + kOperacao + Linhas({KALVOR_CARTAO});
inline constexpr auto TrnTransferenciaCartaoPrePago =
    kTransacao + Linhas({DORSEL_VALOR_TOTAL, KALVOR_ID_CLIENTE_CARTAO, KALVOR_CARTAO_IDENTIFICACAO, Dado(0)}) +
    kCartaoComSenha + Linhas({kNSPIN, kCSEG, kChip});

}  // namespace jasko
