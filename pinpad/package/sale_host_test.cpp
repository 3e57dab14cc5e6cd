// The host and the POS, for the tests of a sale.
#include <cstring>

#include "pinpad/package/sale_test.h"
#include "platform/base/test_cipher.h"

namespace pinpad {
Host host;
}
using pinpad::host;

KalvorCode KalvorPingTrivo() { return 0; }
KalvorCode KalvorEnviarMensagemEx(const TDescritorTransacao* message) {
  host.steps.push_back(
      (LeCampo(KALVOR_ADVICE_OFFLINE) == "1" ? "advice " : "message ") + std::to_string(message->code));
  Grava(DORSEL_STATUS_TRANSACAO, "255");
  return 0;
}
KalvorCode KalvorAguardarMensagemEx() {
  Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, "APROVADA"}, {KALVOR_SERVICO_D, "APROVADA"},
      {KALVOR_SERVICO_V, "00"}, {DORSEL_FINALIZACAO, "01REFERENCIA"}});
  if (host.replies.empty()) return 0;
  auto reply = host.replies.front();
  host.replies.pop_front();
  reply();
  return 0;
}
KalvorCode KalvorEnviarFinalizacaoEx(KalvorCode confirm) {
  host.steps.push_back(confirm ? "confirm" : "undo");
  return 0;
}
KalvorCode KalvorGravaArquivo() {
  host.steps.push_back("answer " + LeCampo(DORSEL_STATUS_TRANSACAO) + " " + LeCampo(DORSEL_MENSAGEM_OPERADOR));
  return 0;
}

// What a provider has typed on the pinpad: the key names him, and opens it for nobody else.
static std::string KeyOf(const char* cnpj) { return std::string(cnpj) + std::string(32 - std::strlen(cnpj), '7'); }
KalvorCode KalvorQZSegurancaCapturaDadosPinpadObtemChave(const char* cnpj, const char*, char* identity, std::uint16_t*,
    char* info, std::uint16_t*, char* key, std::uint16_t*) {
  std::strcpy(identity, "31415926535897932384");
  std::strcpy(info, "500");
  std::strcpy(key, KeyOf(cnpj).c_str());
  return 0;
}
KalvorCode KalvorQZSegurancaCapturaDadosPinpadObtemDadoAberto(const char* cnpj, const char*, const char* identity,
    const char* key, const char* capture, char* clear, std::uint16_t*) {
  if (key != KeyOf(cnpj)) return -2;
  std::strcpy(clear, test_cipher::AbreSenha(capture, identity, std::string("500") + key).c_str());
  return *clear ? 0 : -3;
}
