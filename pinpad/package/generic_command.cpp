// Commands that the pinpad passes on to one of its applications: keys, extended data of a card, sales that it approved
// off line.
#include "pinpad/package/emv_steps.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/polling.h"

using namespace pinpad;

enum Comando { kChaves = 2, kDadosEstendidos = 3, kForaDeLinha = 5 };

// "" in `resposta`: the pinpad gave none, whatever it ended with
static int ComandoGenerico(Comando numero, const Secret& dados, std::string& resposta) {
  resposta.clear();
  auto* h = state.hPinEmv;
  if (!h) return -1;
  Opened(h);
  PPBuffer<1024> saida;
  auto fim = Run({.name = "ComandoGenerico",
      .pinpad = h,
      .limit = kTimeout,
      .start = [&] { return quelvo.PPIniciaComandoGenerico(h, numero, dados.c_str()); },
      .poll = [&] { return quelvo.PPComandoGenerico(h, &saida); },
      .cancelKeyIsAnswer = true});
  resposta = Text(saida);
  return resposta.empty() ? -1 : fim.status;
}
static int Responde(const char* nome, Comando numero, const std::string& pedido, std::string& dados) {
  return Audited(
      nome,
      [&] {
        std::string resposta;
        int status = ComandoGenerico(numero, Secret(std::string(pedido)), resposta);
        if (!resposta.empty()) dados = resposta;
        return status;
      },
      " - Retorno %d");
}

// ---- DUKPT keys

void MontaBufferDadosDUKPTBaixaTecnica() {
  Audited("MontaBufferDadosDUKPTBaixaTecnica", [] {
    auto* h = state.hPinEmv;
    Opened(h);
    auto chave = [&](int modo) {
      PPBuffer<1024> dados;
      return quelvo.PPObtemDUKPT(h, modo, 1, &dados) == kDone ? std::string(Text(dados)) : "";
    };
    auto texto = chave(2) + ";" + chave(3);
    constexpr unsigned kParteDoRelatorio = 2;
    Grava(KALVOR_DADOS_DUKPT, texto == ";" ? "No DUKPT" : texto, kParteDoRelatorio);
    return 0;
  });
}

int VerificaSeTemChaveDUKPTPinpad(int modo, int indice) {
  auto fim = " - iModoCriptografia : " + std::to_string(modo) + " - iIdcMK : " + std::to_string(indice) +
             " - Ret. PPVerificaSePossuiChaveDUKPT %d";
  int status = Audited(
      "VerificaSeTemChaveDUKPT",
      [&] {
        Opened(state.hPinEmv);
        return SeExiste("VerificaSeTemChaveDUKPTGenerico", "PPVerificaSePossuiChaveDUKPT",
            quelvo.PPVerificaSePossuiChaveDUKPT, modo, indice);
      },
      fim.c_str());
  return status == 0;
}

int NecessariaInjecaoChavesDUKPTPinpad() {
  int status = Audited(
      "NecessariaInjecaoChavesDUKPT",
      [] {
        constexpr int kPodeTentar = 1, kInjecaoPendente = 1;
        auto* h = state.hPinEmv;
        if (!VerificaIniInjecaoChaves(kPodeTentar) || !DllOK() || !h) return -1;
        Opened(h);
        return quelvo.PPObtemDadosControle(h, kInjecaoPendente, nullptr);
      },
      " - Retorno %d");
  return status == 0;
}

int RealizaInjecaoChavesPinpad() {
  return Audited(
      "RealizaInjecaoChaves",
      [] {
        constexpr std::size_t kInicio = 9, kTamanho = 64;
        Secret registro = ProcuraServico(false, KALVOR_REGISTROS_Q, 'Q', "04002", 256);
        Secret chaves = Trecho(registro, kInicio, kInicio + kTamanho - 1);
        if (chaves.size() != kTamanho) return -1;  // without the host's keys there is nothing to load
        std::string resposta;
        int status = ComandoGenerico(kChaves, chaves, resposta);
        return resposta == "000" ? status : -1;
      },
      " - Retorno %d");
}

int LimpaDadosKSNKC() { return SeExiste("LimpaDadosKSNKC", "PPLimpaDadosKSNKC", quelvo.PPLimpaDadosKSNKC); }

int ObtemDadosPinpadInjecaoChaves(const std::string& pedido, std::string& dados) {
  return Responde("ObtemDadosPinpadInjecaoChaves", kChaves, pedido, dados);
}
int ObtemDadosPinpadAutoCapturaEstendidaTagDF70(const std::string& pedido, std::string& dados) {
  return Responde("ObtemDadosPinpadAutoCapturaEstendidaTagDF70", kDadosEstendidos, pedido, dados);
}

// ---- sales that the pinpad approved off line

// What stands behind the count and the status word; nothing when either says that there is none.
static int ForaDeLinha(const std::string& comando, std::string* registro = nullptr) {
  std::string resposta;
  int status = ComandoGenerico(kForaDeLinha, Secret(std::string(comando)), resposta);
  auto quantos = Trecho(resposta, 1, 3);
  if (Numero(quantos, 0) < 1 || Trecho(resposta, 4, 7) != "9000") return -1;
  if (registro) *registro = "50" + quantos + resposta.substr(7);
  return status;
}
int LeTransacaoOffLine(int indice, std::string& dados) {
  return Audited("LeTransacaoOffLine",
      [&] { return ForaDeLinha("ROT" + PreencherZerosEsquerda(std::to_string(indice), 2), &dados); });
}
int ApagaTransacaoOffline(int contador) {
  return Audited("ApagaTransacaoOffLine", [&] {
    const char bytes[] = {char(contador >> 8), char(contador)};
    return ForaDeLinha("EOT" + ConvBinarioZonado({bytes, 2}));
  });
}
