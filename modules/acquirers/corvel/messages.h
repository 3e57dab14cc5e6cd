// The messages about a card. All have the code 240: the sub-function and the tagged items tell them apart.
#pragma once

#include "modules/acquirers/corvel/corvel.h"

namespace corvel {

namespace item {
inline constexpr TCampoDescritor kProduto{KALVOR_PRODUTO_BIN, "001:"}, kTerminal{KALVOR_DADOS_TERMINAL, "002:"},
    kValidade{KALVOR_DATA_VENCIMENTO_CARTAO, "003:"}, kCodigoSeguranca{KALVOR_CODIGO_SEGURANCA, "004:"},
    kSenha{KALVOR_BLOCO_SENHA, "007:"}, kKsn{KALVOR_KSN_SENHA, "008:"}, kTaxaEmbarque{KALVOR_TAXA_EMBARQUE, "012:"},
    kTaxaServico{KALVOR_TAXA_SERVICO, "013:"}, kFinanciamento{KALVOR_TIPO_FINANCIAMENTO, "014:"},
    kParcelas{DORSEL_NUM_PARCELAS, "015:"}, kPrimeiraParcela{DORSEL_VALOR_ENTRADA, "017:", 4},
    kEntrada{DORSEL_VALOR_ENTRADA_ADM, "020:", 4}, kCodigoBarras{DORSEL_DOCUMENTO, "021:"},
    kModo{KALVOR_MODO_CANCELAMENTO, "036:"}, kDigitado{KALVOR_CARTAO_DIGITADO, "037:"},
    kDadosAdicionais{KALVOR_DADOS_ADICIONAIS, "040:"}, kProdutos{KALVOR_PRODUTOS, "041:"},
    kLido{KALVOR_RESPOSTA_PERGUNTA_5, "042:"}, kReenvio{KALVOR_DADOS_REENVIO, "099:"},
    kTratamento{DORSEL_TRATAMENTO_ESPECIAL, "TRAT:"},
    kData{KALVOR_TEXTO_MODULO, Vez(kDataPreCDC), SE_HOUVER};  // "016:" of a first instalment, "019:" pre-dated
}  // namespace item

// ---- how they begin

inline constexpr TLinhas kCabecalho{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, KALVOR_CARTAO};
inline constexpr TLinhas kComValor{
    kCabecalho, {{DORSEL_VALOR_TOTAL, 4}, item::kProduto, item::kTerminal, item::kValidade, item::kCodigoSeguranca}};
inline constexpr TLinhas kComSenha{kComValor, {item::kSenha, item::kKsn}};
inline constexpr TLinhas kComTaxas{kComSenha, {item::kTaxaEmbarque, item::kTaxaServico}};
inline constexpr TLinhas kDeResgate{
    kCabecalho, {"", item::kProduto, item::kTerminal, item::kValidade, item::kKsn, item::kDigitado}};

// ---- sales

inline constexpr TDescritorTransacao TrnCompraCredito{240, MERCADORIA, kComTaxas,
    {item::kFinanciamento, item::kParcelas, item::kDigitado, item::kDadosAdicionais, item::kProdutos, item::kReenvio,
        item::kTratamento, kChip}};
// The cash has a row of its own: a stripe or a typed card has no chip data that could carry it, and a second sending
// has other ones.
inline constexpr TDescritorTransacao TrnDebito{240, MERCADORIA, kComTaxas,
    {item::kParcelas, item::kData, item::kPrimeiraParcela, {KALVOR_TIPO_GARANTIA, "018:"}, item::kEntrada,
        item::kDigitado, item::kDadosAdicionais, item::kProdutos, item::kReenvio, item::kTratamento,
        {KALVOR_VALOR_SAQUE, "T:"}, kChip}};
inline constexpr TDescritorTransacao TrnPreAutorizacaoCredito{240, MERCADORIA, kComTaxas,
    {item::kDigitado, item::kDadosAdicionais, item::kProdutos, item::kReenvio, item::kTratamento, kChip}};
inline constexpr TDescritorTransacao TrnConsultaCDC{240, CONSULTA, kComTaxas,
    {item::kParcelas, item::kData, item::kPrimeiraParcela, item::kEntrada, item::kDigitado, item::kReenvio,
        item::kTratamento, kChip}};

inline constexpr TDescritorTransacao TrnCancelamento{240, CANCELAMENTO, kComValor,
    {item::kKsn, item::kFinanciamento, item::kParcelas, {KALVOR_INDICADOR_PAGAMENTO, "022:"},
        {KALVOR_MODALIDADE_CANCELAMENTO, "030:"}, {DORSEL_DATA_TRANSACAO, "031:", 5}, {DORSEL_NUM_DOCUMENTO, "032:"},
        {KALVOR_VALOR_CANCELAMENTO, "033:", 4}, {KALVOR_COD_AUTORIZACAO_VENDA, "035:", 4}, item::kModo, item::kDigitado,
        item::kData, {KALVOR_DADOS_CANCELAMENTO, "045:"}, kChip}};

// ---- bills

inline constexpr TDescritorTransacao TrnConsultaCodBarras{
    240, CONSULTA, kComSenha, {item::kCodigoBarras, item::kModo, item::kDigitado, item::kLido, kChip}};
inline constexpr TDescritorTransacao TrnPagamentoConta{240, INTEIRO, kComSenha,
    {item::kCodigoBarras, item::kModo, item::kDigitado, item::kDadosAdicionais, item::kProdutos, item::kLido,
        item::kReenvio, kChip}};

// ---- other services

inline constexpr TDescritorTransacao TrnConsultaAVS{240, SEM_VALOR, kComSenha,
    {{DORSEL_ENDERECO, "023:"}, {DORSEL_NUMERO_ENDERECO, "024:"}, {DORSEL_CEP, "025:"}, {DORSEL_CPF_CNPJ, "026:"},
        {KALVOR_TEXTO_MODULO, Vez(kComplemento)}, {KALVOR_TEXTO_MODULO, Vez(kBloco)}, {DORSEL_BAIRRO, "029:"},
        item::kDigitado, item::kReenvio, kChip}};
inline constexpr TDescritorTransacao TrnConsultaSaldo{
    240, SEM_VALOR, kComSenha, {item::kDigitado, item::kDadosAdicionais, item::kProdutos, item::kReenvio, kChip}};
inline constexpr TDescritorTransacao TrnAtualizaChip = TrnConsultaSaldo;
inline constexpr TDescritorTransacao TrnAutoCapturaEstendida{240, MERCADORIA, kComSenha,
    {item::kDigitado, item::kDadosAdicionais, item::kProdutos, {KALVOR_DADOS_DF70, "052:"}, item::kReenvio,
        {KALVOR_RESPOSTA_PERGUNTAS_EX, SE_HOUVER}, item::kTratamento, kChip}};
inline constexpr TDescritorTransacao TrnResgatePromocional{240, CONSULTA, kDeResgate, {kChip}};
inline constexpr TDescritorTransacao TrnConfResgatePromocional{
    240, INTEIRO, kDeResgate, {{KALVOR_NSU_TRIVO, "046:"}, {KALVOR_RESPOSTA_PERGUNTAS, "PRODX:", ';'}, "", kChip}};

}  // namespace corvel
