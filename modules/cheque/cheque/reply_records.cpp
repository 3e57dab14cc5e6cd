// The records of a consultation's reply: data for the POS, or a text for the operator.
#include <map>

#include "modules/cheque/cheque/cheque.h"

namespace cheque {

// ---- texts. The last byte of one is a filler.

static std::string SemOUltimo(const std::string& texto) { return texto.substr(0, texto.size() - 1); }

static void Exibe(const std::string& titulo, const std::vector<std::string>& linhas, const std::string& mensagem = {}) {
  auto& modulo = Estado<TChequeMain>();
  if (FrmImprime_Mod(titulo, linhas, modulo.ImprimeCupom, mensagem)) return;
  modulo.ImprimeCupom = modulo.opcao.TemDesfazimento;  // then the word is the POS's
  if (!modulo.ImprimeCupom) PresetaRecusa();
}

void MostraResultado(const std::string& titulo) {
  constexpr std::size_t kColunas = 32;
  bool cupom = NumeroDe(KALVOR_REDE_DESTINO) == kRedeComCupom;
  std::string registro = LeSegredo(KALVOR_REGISTROS_SERVICO), texto = SemOUltimo(registro);
  std::vector<std::string> linhas;
  if (cupom) {
    linhas = LinhasDoCupom();
    std::erase(linhas, "@");
  } else if (registro.find('@') != registro.npos) {
    linhas = Separa(texto, "@");
  } else {
    for (std::size_t i = 0; i < texto.size(); i += kColunas) linhas.push_back(texto.substr(i, kColunas));
  }
  for (auto& linha : linhas) linha += ' ';
  Estado<TChequeMain>().ImprimeCupom = cupom;  // only a receipt can be printed
  Exibe(titulo, linhas, Trim(LeCampo(DORSEL_MENSAGEM_OPERADOR)));
}

// ---- Telecheque

void TrataServicoXTelecheque() {
  constexpr std::size_t kExtras = 6, kTamanhoExtra = 14;
  std::string registro = LeSegredo(KALVOR_REGISTROS_SERVICO);
  std::vector<std::size_t> itens;  // the first is the kind
  if (registro.starts_with('1')) itens = {1, 40, 8, 1, 10, 50, 9, 20, 30, 40, 2, 8, 1, 2, 8, 5, 8};
  if (registro.starts_with('2')) itens = {1, 8, 1, 2, 8, 5, 8};
  if (!itens.empty() && registro.size() == (registro[0] == '1' ? 327 : 117))
    itens.insert(itens.end(), kExtras, kTamanhoExtra);
  for (std::size_t i = 0, posicao = 0; i < itens.size() && posicao < registro.size(); posicao += itens[i++])
    Grava(DORSEL_RETORNO_CONSULTA, registro.substr(posicao, itens[i]), unsigned(i));
}

// ---- CDL

static std::vector<std::string> TrataRetornoTexto(const std::string& texto) {
  std::vector<std::string> linhas;
  if (auto mensagem = Trim(LeCampo(DORSEL_MENSAGEM_OPERADOR)); !mensagem.empty()) linhas = {mensagem, " "};
  for (auto& linha : Separa(SemOUltimo(texto) + '\n', "\n")) linhas.push_back(linha.empty() ? " " : linha);
  return linhas;
}

// Each entry stands behind three characters, begins with its type and ends with '1' when another one follows.
static void TrataRetornoRegistrosCDLPOA(const std::string& dados, unsigned& guardadas) {
  const std::map<long long, std::size_t> kTamanhos{
      {1, 179}, {2, 71}, {3, 179}, {4, 431}, {5, 150}, {6, 178}, {999, 313}};
  for (std::size_t inicio = 3;;) {
    auto tipo = kTamanhos.find(Numero(Trecho(dados, inicio + 1, inicio + 3), 0));
    if (tipo == kTamanhos.end() || inicio + tipo->second > dados.size()) break;
    auto entrada = dados.substr(inicio, tipo->second);
    Grava(DORSEL_REGISTROS_CONSULTA, entrada, guardadas++);
    if (entrada.back() != '1') break;
    inicio += entrada.size() + 3;
  }
  if (guardadas > 1) Grava(DORSEL_QTD_REGISTROS, guardadas);
}

bool TrataServicoX_CDLPoa(const std::string& titulo) {
  constexpr char kTexto = 0x11, kRegistros = 0x12;
  auto quantos = NumeroDe(KALVOR_QTD_SERVICO_X);
  if (Resultado() == 255 || quantos <= 0) return false;
  unsigned guardadas = 0;
  std::string registro;
  for (unsigned i = 0; i < quantos && KalvorLeCampoMaxLen(KALVOR_REGISTROS_SERVICO, i, registro) >= 0; ++i) {
    if (registro.starts_with(kTexto)) {
      if (registro.size() == 1) return false;
      Exibe(titulo, TrataRetornoTexto(registro.substr(1)));
    } else if (registro.starts_with(kRegistros)) {
      Estado<TChequeMain>().ImprimeCupom = true;
      TrataRetornoRegistrosCDLPOA(registro.substr(1), guardadas);
    }
  }
  return true;
}

}  // namespace cheque
