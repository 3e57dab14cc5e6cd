#include "modules/loyalty/abrel/reader.h"

namespace abrel {

static std::string Configuracao() {
  auto terminal = Numero(Trecho(IniFile("Cliente.ini").Text("CLIENTTRIVO", "Terminal", "QZ000001"), 3, 8), 1);
  return Formata("1;%d;0;%s:9600,8,0,0", {terminal, IniFile("ClienteTrn.ini").Text("Abrel", "PortaLeitor", "1")});
}

Leitor::~Leitor() {
  if (Carregada()) FechaAplicacao();
}
bool Leitor::Carregada() const {
  return ObtemVersao && IniciaAplicacao && TemCartao && LeCartaoSPTrans && EscreveCartaoSPTrans && FechaAplicacao;
}
bool Leitor::Falha(const std::string& texto) {
  PresetaRecusa(texto);
  form_.Mostra(texto);
  return false;
}

bool Leitor::EsperaCartao() {
  constexpr int kPasso = 50, kLimite = int(TIMEOUT * 864);  // ms
  form_.Mostra(Msg(1243));
  auto fim = Now() + std::chrono::milliseconds(kLimite + 1000);  // for a reader that is slow to answer
  for (int esperou = 0; esperou < kLimite && Now() < fim; esperou += kPasso) {
    if (TemCartao(&cartao) == 0) return true;
    Delay(kPasso);
  }
  return false;
}

bool Leitor::LerAbrel(bool verificaAmbiente) {
  if (!Carregada()) return Falha(Formata(Msg(1230), {kArquivo}));
  if (IniciaAplicacao(Configuracao().c_str(), 0) != 0) return Falha(Msg(1229));
  char versao[33] = {};
  simulado = verificaAmbiente && ObtemVersao(versao, sizeof versao) == SPTRANS_VERSAO_SIMULACAO;
  if (simulado) form_.Caixa(Msg(1235), bxWarning);
  if (!EsperaCartao()) return Falha(Msg(1231));
  dados.assign(kCardDataSize, '\0');
  if (LeCartaoSPTrans(&cartao, &saldo, &saldoComum, dados.data()) != 0) return Falha(Msg(198));
  dados.resize(std::min(dados.find('\0'), dados.size()));
  return true;
}

bool Leitor::GravaRecargaAbrel(const std::string& bytes) {
  Secret resposta(kCardDataSize, '\0');
  std::uint32_t semUso = saldoComum = saldo = 0;
  int resultado =
      EscreveCartaoSPTrans(&cartao, ConvBinarioZonado(bytes).c_str(), resposta.data(), &saldoComum, &saldo, &semUso);
  Grava(KALVOR_DADOS_FINALIZACAO, "BUFL:" + PreencherZerosEsquerda(std::to_string(resultado), 3));
  return resultado == 0;
}

}  // namespace abrel
