// What terminal, shop and POS allow, where the common rules do not say it.
#include "modules/generic/generico.h"

namespace generico {

bool PrivateLabel() { return NumeroDe(KALVOR_TIPO_CARTAO_CREDITO) == 9; }

void TransacaoFarmaciaDesabilitada() {
  MsgBox(Msg(992), Estado<TGenericoMain>().TITULO_APLICACAO);
  Grava(DORSEL_STATUS_TRANSACAO, "FF");
  KalvorGravaArquivo();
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

bool VerificaDadosEnviadosPelaAutomacaoCamposObrigatorios(int rede) {
  constexpr std::pair<unsigned, int> kObrigatorios[] = {{DORSEL_PRODUTO_CODIGO, 820}, {DORSEL_PRODUTO_DESCONTO, 1311}};
  if (rede != 224) return true;
  for (auto [campo, mensagem] : kObrigatorios) {
    if (!LeCampo(campo).empty()) continue;
    MsgBox(Msg(mensagem), Estado<TGenericoMain>().TITULO_APLICACAO, bxWarning);
    NegaPedido(mensagem);
    return false;
  }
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
