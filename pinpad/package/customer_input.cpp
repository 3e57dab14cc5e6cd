#include "pinpad/package/customer_input.h"

#include "pinpad/package/card_form.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/pinpad_errors.h"
#include "pinpad/package/polling.h"

namespace pinpad {

static bool DigitaMotorista() {
  return LeCampo(KALVOR_USA_LIB_EMV) == "1" && LeCampo(KALVOR_SENHA_DO_MOTORISTA) == "1";
}

int ColetaDigitacao(const Digitacao& d, PPOutput& valor) {
  auto& form = Cartao();
  if (!d.pinpad || PinpadAtWork() || form.EmUso() || !DllOK()) return -1;
  if (EhCartaoDigitado() && Opened(d.pinpad) != kDone) return -1;

  Outcome fim;
  PPBuffer<32> texto;
  form.Executa(d.titulo, d.pedido, [&] {
    fim = Run({.name = d.nome,
        .pinpad = d.pinpad,
        .limit = kTimeout,
        .start = d.inicia,
        .poll = [&] { return d.consulta(valor, texto); },
        .text = [&] { form.Mostra(texto.data); }});
  });
  if (fim.end == Outcome::kStopped) return -1;
  if (fim.Done()) {
    quelvo.PPMostraMensagemPadrao(d.pinpad);
  } else {
    TrataErros(d.pinpad, fim.status);
    Closed(d.pinpad);
  }
  return fim.status;
}

void GravaDigitacao(std::string_view valor, std::string_view chave) {
  Secret completo;
  completo.reserve(valor.size() + 2);  // or growing would leave a copy behind
  completo += valor;
  if (valor.size() == 16 && chave.size() > 18) completo += chave.substr(18, 2);
  GravaSegredo(KALVOR_BLOCO_SENHA, completo);
}

Secret CartaoDaDigitacao(std::size_t maximo) {
  if (EhCartaoDigitado()) return LeSegredo(KALVOR_CARTAO, maximo);
  return DigitaMotorista() ? FormataPanCartao(LeSegredo(KALVOR_CARTAO_CIU, 140)) : Secret();
}

int ComCartaoDoMotorista(const std::function<int()>& coleta) {
  if (!DigitaMotorista()) return coleta();
  KeepFields veiculo{KALVOR_CARTAO, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_PROCESSA_CARTAO, KALVOR_BLOCO_SENHA};
  Grava(KALVOR_BLOCO_SENHA, "");
  auto motorista = LeSegredo(KALVOR_CARTAO_CIU);
  if (!LeCampo(KALVOR_CODIGO_MOTORISTA).empty() && !EhCartaoDigitado() && motorista.size() <= MAX_TAM_CARTAO) {
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
    GravaSegredo(KALVOR_CARTAO, motorista);
  }
  int resultado = AnalisaDadosCartao();
  if (resultado == 0) resultado = coleta();
  GravaSegredo(KALVOR_BLOCO_SENHA_MOTORISTA, LeSegredo(KALVOR_BLOCO_SENHA, 32));
  return resultado;
}

}  // namespace pinpad
