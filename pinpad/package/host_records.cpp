#include "pinpad/package/host_records.h"

namespace pinpad {

std::string ServicoRCartao() {
  constexpr std::size_t kMaximo = 1024;
  auto registro = ProcuraServico(false, KALVOR_SERVICO_R, 'R', "02", kMaximo);
  for (auto prefixo : {"10", "21000"})
    if (registro.empty()) registro = ProcuraServico(true, KALVOR_SERVICO_R, 'R', prefixo, kMaximo);
  return registro;
}
std::string ProcuraServicoR01_R12() {
  constexpr std::size_t kMaximo = 1024;
  auto registro = ProcuraServicoEx(KALVOR_SERVICO_R, 'R', "12", kMaximo);
  return registro.empty() ? ProcuraServico(false, KALVOR_SERVICO_R, 'R', "01", kMaximo) : registro;
}

static std::string TipoDoServicoA(const std::string& registro) {  // a bank's records have four characters before it
  auto doBanco = Trecho(registro, 5, 6);
  return doBanco == "01" || doBanco == "02" ? doBanco : Trecho(registro, 1, 2);
}
std::string ProcuraServicoA(const std::string& tipo, std::size_t maximo) {
  constexpr std::size_t kMaiorRegistro = 116;
  auto contados = LeCampo(KALVOR_QTD_SERVICO_A);
  long long quantos = Numero(Trecho(contados, 1, 4), 0);
  std::string registro;
  for (unsigned i = 0; contados.empty() || i < quantos; ++i) {
    if (KalvorLeCampoMaxLen(KALVOR_SERVICO_A_DADOS, i, registro) < 0) break;
    if (registro.size() > kMaiorRegistro || TipoDoServicoA(registro) != tipo) continue;
    return ((tipo == "01" ? "ServicoA=" : "") + registro).substr(0, maximo);
  }
  return "";
}

ChaveTrilhas ObtemServico6_Q023() {
  ChaveTrilhas chave;
  chave.q023 = ProcuraServicoEx(KALVOR_REGISTROS_Q, 'Q', "023", 1024);
  if (!chave.q023.empty())
    chave.q023.erase(0, 3);
  else
    chave.servico6 = LeSegredo(KALVOR_SERVICO_6, 64);
  return chave;
}

std::string DadosComplementares() {
  std::string itens;
  for (std::string chave : {"DPCHIP", "AID", "GETCARD"}) {
    auto valor = VerificaServico5String(chave + ":");
    if (!valor.empty()) itens += (itens.empty() ? "" : ";") + chave + "=" + valor;
  }
  return itens;
}

std::string SomaValores(bool comSaque) {
  auto rede = Trecho(LeCampo(KALVOR_SERVICO_1), 1, 4);
  auto q044 = ProcuraServico(false, KALVOR_REGISTROS_Q, 'Q', "044", 64);
  // Two networks are told by the host which fees the card sees; without that record the first of them sees none.
  bool peloHost = rede == "0006" || (rede == "0202" && !q044.empty());
  auto conta = [&](unsigned posicao) { return !peloHost || Trecho(q044, posicao, posicao) == "1"; };
  auto total = CentavosDe(DORSEL_VALOR_TOTAL) + CentavosDe(DORSEL_VALOR_ENTRADA_ADM);
  if (conta(4)) total += CentavosDe(KALVOR_TAXA_SERVICO);
  if (conta(5)) total += CentavosDe(KALVOR_TAXA_EMBARQUE);
  if (comSaque) total += CentavosDe(KALVOR_VALOR_SAQUE);
  return std::to_string(total);
}

ServicoW TestaServicoW() {
  constexpr std::size_t kPedeValidade = 103;
  long long quantos = Numero(Trecho(LeCampo(KALVOR_QTD_SERVICO_X), 1, 4), 0);
  auto resposta = ServicoW::kAusente;
  std::string registro;
  for (unsigned i = 0; i < quantos; ++i) {
    if (KalvorLeCampoMaxLen(KALVOR_REGISTROS_SERVICO, i, registro) < 0) break;
    if (!registro.starts_with('W')) continue;
    resposta = Trecho(registro, kPedeValidade, kPedeValidade) == "1" ? ServicoW::kComValidade : ServicoW::kSemValidade;
  }
  return resposta;
}

}  // namespace pinpad
