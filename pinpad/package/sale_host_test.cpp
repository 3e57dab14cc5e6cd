// The host and the POS, for the tests of a sale.
#include "pinpad/package/sale_test.h"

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
