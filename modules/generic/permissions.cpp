// What terminal, shop and POS allow, where the common rules do not say it.
#include <filesystem>

#include "modules/generic/generico.h"

namespace generico {

bool PrivateLabel() { return NumeroDe(KALVOR_TIPO_CARTAO_CREDITO) == 9; }
bool Yomba() { return VerificaServico4("2") || VerificaServico4("21") || VerificaServico4("3"); }

void TransacaoFarmaciaDesabilitada() {
  MsgBox(Msg(992), Estado<TGenericoMain>().TITULO_APLICACAO);
  Grava(DORSEL_STATUS_TRANSACAO, "FF");
  KalvorGravaArquivo();
}

// ---- what several menus offer

bool SaldoCreditoHabilitado() {
  return TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CONSULTA_SALDO_CREDITO) && VerificaServico4("5");
}
bool SaldoDebitoHabilitado() {
  return TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CONSULTA_SALDO_DEBITO) && VerificaServico4("4");
}
bool SaqueHabilitado() {
  return TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, DORSEL_TRANSACAO_HABILITADA_FININVEST_SAQUE);
}
bool SaqueCreditoHabilitado() {
  return SaqueHabilitado() && (VerificaServico4("32") || VerificaServico4("33") || VerificaServico4("50"));
}
bool AlteracaoSenhaHabilitada() {
  return TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_ALTERACAO_SENHA) && VerificaServico4("27") &&
         !PeloDocumento();
}

// ---- the request of a SmartNet sale

bool VerificaValorTrn() { return CentavosDe(DORSEL_VALOR_TOTAL) != 0 || Nega(790); }

bool VerificaParidadeTipoCodigoProdutoSmartNet() {
  constexpr std::size_t kTamanhoCodigo = 7;
  auto maximo = NumeroDe(KALVOR_DADOS_CAPTURADOS, 1);
  for (unsigned i = 0;; ++i) {
    if (i > maximo) return Nega(1582);
    auto codigo = LeCampo(DORSEL_PRODUTO_CODIGO, i), tipo = LeCampo(DORSEL_TIPO_CODIGO_PRODUTO, i);
    if (i == 0 && codigo.empty()) return Nega(1586);
    if (codigo.size() > kTamanhoCodigo) return Nega(2081);
    if (i > 0 && (codigo.empty() || tipo.empty()))
      return Grava(KALVOR_RESPOSTA_PERGUNTA_2, i) &&
             (!LeCampo(DORSEL_QTD_PRODUTOS).empty() || Grava(DORSEL_QTD_PRODUTOS, "1"));
    if (tipo != "B" && tipo != "V") return Nega(2080);
  }
}

// ---- bills: "PagtoFat.ini" has a section for each network that takes them

bool VerificaPagamentoHabilitado() {
  return IniFile("PagtoFat.ini").Number(LeCampo(KALVOR_REDE_DESTINO), "habilitado") == 1;
}
bool VerificaPagamentoHabilitadoServico4(int tipo) {
  if (!IniFile("PagtoFat.ini").Flag(LeCampo(KALVOR_REDE_DESTINO), "VerificaServico4")) return true;
  return tipo == 5 ? VerificaServico4("29") || VerificaServico4("45") : tipo != 1 || VerificaServico4("30");
}

// ---- points

bool VerificaExistenciaArquivoFidelidade() {
  std::error_code erro;
  return std::filesystem::exists(ProgramFolder() + "TrnFidelidade.ini", erro);
}

bool VerificaDadosEnviadosPelaAutomacaoCamposObrigatorios(int rede) {
  constexpr std::pair<unsigned, int> kObrigatorios[] = {{DORSEL_PRODUTO_CODIGO, 820}, {DORSEL_PRODUTO_QTD, 1311}};
  if (rede != 224) return true;
  for (auto [campo, mensagem] : kObrigatorios)
    if (LeCampo(campo).empty()) return AvisaENega(mensagem, bxWarning);
  return true;
}
bool TrataIndicadorTransacao(const std::string& codigo) {
  return Grava(KALVOR_INDICADOR_TRANSACAO, NumeroDe(KALVOR_REDE_DESTINO) == 276 ? "" : codigo);
}
std::string TrataTituloMensagem(int operacao) {
  constexpr std::pair<int, int> kTitulos[] = {{1, 1658}, {2, 1742}, {4, 2172}, {5, 2176}, {8, 1324}, {9, 2481}};
  auto titulo = std::ranges::find(kTitulos, operacao, &std::pair<int, int>::first);
  return titulo == std::end(kTitulos) ? "" : Trim(Msg(titulo->second));
}

}  // namespace generico
