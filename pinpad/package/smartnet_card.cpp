// Sells with a SmartNet card: its reader takes the host's command and answers it.
#include "pinpad/package/outside_readers.h"
#include "platform/card_readers/jostrel.h"

namespace pinpad {

static constexpr int kVersaoAceita = 200, kTamanhoNid = 10, kMaximo = 1024;

static void Audita(const std::string& linha) { GravaAudit(0, linha); }

static int Vende(TFrmCartao& form, const SharedLibrary& library, const std::string& comando, PPBuffer<kMaximo>& saida) {
  auto mostra = [&](int mensagem) {
    form.Pede(Msg(mensagem));
    form.Mostra(Msg(mensagem));
  };
  OUTSIDE_ENTRY(library, SmartNetCriaHandle);
  OUTSIDE_ENTRY(library, SmartNetDestroiHandle);
  OUTSIDE_ENTRY(library, SmartNetObtemVersaoLeitora);
  OUTSIDE_ENTRY(library, SmartNetObtemCampo);
  OUTSIDE_ENTRY(library, SmartNetEnviaRecebeVenda);
  OUTSIDE_ENTRY(library, SmartNetObtemDadosUltimaTransacao);

  Grava(KALVOR_DADOS_CHIP_INDICADOR, "");
  auto porta = IniFile("Cliente.ini").Text("CLIENTTRIVO", "PortaPINSmartNet", "1");
  struct Leitora {
    int handle;
    const Entry<decltype(::SmartNetDestroiHandle)>& destroi;
    ~Leitora() {
      if (handle) destroi(handle);
    }
  } leitora{SmartNetCriaHandle ? SmartNetCriaHandle(porta.c_str(), 0) : 0, SmartNetDestroiHandle};
  if (!leitora.handle) return 0;
  int versao = SmartNetObtemVersaoLeitora(leitora.handle);
  Audita(Formata(versao > 0 ? "  Versao da Leitora: %d" : "    Erro na leitora: [%d]", {versao}));
  if (versao != kVersaoAceita) return 0;

  mostra(2069);
  auto nid = [&](const std::string& dados, std::string& valor) {
    PPBuffer<kTamanhoNid> lido;
    int r = SmartNetObtemCampo(leitora.handle, dados.data(), int(dados.size()), 2, lido.area, kTamanhoNid);
    valor = lido.area;
    return r;
  };
  std::string enviado, ultimo;
  int r = nid(comando, enviado);
  if (r != 0) return r;
  Audita("                NID: [" + enviado + "]");

  r = SmartNetEnviaRecebeVenda(leitora.handle, comando.data(), int(comando.size()), saida.area, kMaximo, &saida.size);
  auto resposta = [&] { return std::string(saida.area, std::size_t(std::clamp(saida.size, 0, kMaximo))); };
  auto dados = resposta();
  if (r != 0 || !dados.empty()) {
    Audita(Formata(
        "SmartNetEnviaRecebeVenda - Resposta [%s] - iTamSaida : %d", {r ? std::to_string(r) : "OK", saida.size}));
  } else {  // the answer was lost: the reader knows whether this sale was its last
    Audita(Formata("SmartNetEnviaRecebeVenda - iTamSaida = %d", {saida.size}));
    mostra(2070);
    Delay(2000);
    int recuperada = SmartNetObtemDadosUltimaTransacao(
        leitora.handle, comando.data(), int(comando.size()), saida.area, kMaximo, &saida.size, 5000);
    Audita(Formata("SmartNetObtemDadosUltimaTransacao - Resposta[%d] - iTamSaida : %d", {recuperada, saida.size}));
    if (recuperada == 0 && nid(resposta(), ultimo) == 0) {
      Audita("         Ultimo NID: [" + ultimo + "]");
      if (ultimo == enviado) {
        Audita("Ultima trn - NIDs conferem - Sucesso na transacao");
        dados = resposta();
      }
    }
  }
  Grava(KALVOR_DADOS_CHIP_INDICADOR, r == 0 && !dados.empty() ? "0" : "1");
  if (!dados.empty()) Grava(KALVOR_PERGUNTAS, dados);
  return r;
}

int SmartNetObtemBuffer(TFrmCartao& form) {
  auto comando = ProcuraServicoEx(KALVOR_REGISTROS_Q, 'Q', "046", kMaximo);
  Audita(Formata("Entrou em SmartNetObtemBuffer - TamBuffer = %d, iTamMaxBuf = %d", {comando.size(), kMaximo}));
  if (comando.empty()) return -1;
  comando.erase(0, 3);

  form.btCancelar.Enabled = false;  // the reader sells by itself: what has begun there cannot be given up here
  auto nome = ProgramFolder() + "Jostrel.dll";
  SharedLibrary library(nome);
  if (!Carregada(library, nome, 1863)) return -1;
  PPBuffer<kMaximo> saida;
  int r = Vende(form, library, comando, saida);
  Audita(Formata("Saiu de SmartNetObtemBuffer - iRtn = %d, iRtnFin = 0, iTamSaida = %d", {r, saida.size}));
  return r;
}

}  // namespace pinpad
