// What the messages of code 242 are made of. A head says what the message does (Negocio); blocks are added to it:
//
//   constexpr auto TrnSaque = kTransacao + Linhas({DORSEL_VALOR_TOTAL, KALVOR_CARTAO}) + kDadosDoChip;
#pragma once

#include "common/zarod.h"

namespace jasko {

constexpr TLinhas Linhas(std::initializer_list<TCampoDescritor> linhas) { return linhas; }
template <std::derived_from<TLinhas> T>
constexpr T operator+(T trn, const TLinhas& bloco) {
  auto* livre = std::ranges::find_if(trn.fields, &TCampoDescritor::empty);
  for (auto* linha = bloco.fields; !linha->empty(); ++linha) *livre++ = *linha;
  return trn;
}

// ---- heads. "NaRede" names the network, the others leave its place empty

inline constexpr auto kOperacao = Linhas({KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, KALVOR_SUBFUNCAO});
inline constexpr auto kConsulta = TDescritorTransacao{242, CONSULTA, {""}} + kOperacao;
inline constexpr auto kTransacao = TDescritorTransacao{242, INTEIRO, {""}} + kOperacao;
inline constexpr auto kSemValor = TDescritorTransacao{242, SEM_VALOR, {""}} + kOperacao;
inline constexpr auto kConsultaNaRede = TDescritorTransacao{242, CONSULTA, {KALVOR_REDE_DESTINO}} + kOperacao;
inline constexpr auto kTransacaoNaRede = TDescritorTransacao{242, INTEIRO, {KALVOR_REDE_DESTINO}} + kOperacao;
inline constexpr auto kSemValorNaRede = TDescritorTransacao{242, SEM_VALOR, {KALVOR_REDE_DESTINO}} + kOperacao;

// ---- rows and blocks

constexpr TCampoDescritor Dado(int ocorrencia) { return {KALVOR_DADO_DA_MENSAGEM, Vez(ocorrencia)}; }
inline bool GravaDado(unsigned ocorrencia, const Valor& valor) {  // what Dado() sends: each message gives it a meaning
  return Grava(KALVOR_DADO_DA_MENSAGEM, valor, ocorrencia);
}

inline constexpr TCampoDescritor kValor{DORSEL_VALOR_TOTAL, 4}, kNSPIN{KALVOR_SERIE_PINPAD_SENHA, "NSPIN:"},
    kCHKSUM{KALVOR_CHECKSUM_CB, "CHKSUM:"}, kCSEG{KALVOR_CODIGO_SEGURANCA, "CSEG:"};
inline constexpr auto kDadosDoChip = Linhas({kIdentificacao, kTrilhas, kChip});
inline constexpr auto kCartaoDoBanco = Linhas({kNSPIN, kCHKSUM, kCSEG}) + kDadosDoChip;  // behind its track and PIN
inline constexpr auto kDadosBacen = Linhas({KALVOR_ID_PROPRIETARIO, {KALVOR_ID_PROPRIETARIO, Vez(1)}});

}  // namespace jasko
