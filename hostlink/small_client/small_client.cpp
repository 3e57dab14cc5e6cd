// A client without forms, pinpad and modules, for tries and tests of the host link: it takes the requests of a POS in
// the order in which the real client does, and sells with one message.
//
//   small-client FOLDER    with "Cliente.ini", "Kalvor.ini" and Audit.so in it. The command FIM ends it
#include <chrono>
#include <cstdio>
#include <string>
#include <thread>

#include "hostlink/fields.h"
#include "hostlink/kalvor.h"
#include "platform/base/base.h"

constexpr TDescritorTransacao kSale{56, MERCADORIA, {"0299", {DORSEL_VALOR_TOTAL, 4}}};

static void Preset(const std::string& status, const std::string& text) {
  KalvorGravaCampo(DORSEL_STATUS_TRANSACAO, 0, status.data(), std::uint16_t(status.size()));
  KalvorGravaCampo(DORSEL_MENSAGEM_OPERADOR, 0, text.data(), std::uint16_t(text.size()));
}

int main(int count, char** words) {
  if (count != 2) return std::fprintf(stderr, "small-client FOLDER\n"), 2;
  UseFolder(words[1]);
  int result = KalvorInicializa(nullptr, 1);
  if (result != 0 && result != -404) return std::fprintf(stderr, "start: %d\n", result), 1;
  KalvorIniciaTransacao();
  for (;;) {
    int code = KalvorLeArquivo(nullptr);
    if (code < -1) std::fprintf(stderr, "request: %d\n", code);
    if (code < 0) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    if (code < 0 || code == 21) continue;
    if (code == 19) return 0;
    if (code == 5 || code == 6) {
      KalvorEnviarFinalizacao(code == 5);
    } else if (code == 36 || code == 37) {
      KalvorEnviarFinalizacaoId(code == 36);
    } else {
      Preset("255", "Finalizado pelo Operador");
      KalvorIniciaTransacao();
      if (code != 1) KalvorEnviarMensagem(&kSale);
      result = code == 1 ? KalvorReGravaArquivo() : KalvorGravaArquivo();
      if (result != 0) std::fprintf(stderr, "answer: %d\n", result);
      if (!KalvorRespondida()) KalvorGravaArquivo();
    }
  }
}
