// Questions to the customer: a text with yes or no, and the host's questions that identify the cardholder.
#include "common/requests.h"
#include "pinpad/package/card_fields.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/polling.h"

using namespace pinpad;

int ObtemConfirmacao(const std::string& texto) {
  return Audited(
      "ObtemConfirmacao",
      [&] {
        constexpr int kFalhou = 99;
        auto* h = state.hPinEmv;
        if (!h) return -1;
        auto fim = Run({.name = "ObtemConfirmacaoPinpad",
            .pinpad = h,
            .limit = kTimeout,
            .start = [&] { return quelvo.PPIniciaObtemConfirmacao(h, texto.c_str()); },
            .poll = [&] { return quelvo.PPObtemConfirmacao(h); },
            .cancelKeyIsAnswer = true,
            .saleGoesOn = true});
        quelvo.PPMostraMensagemPadrao(h);
        if (fim.end == Outcome::kStopped) return kClienteRecusou;
        // Only the poll can say yes: elsewhere the same number means that nothing was asked.
        if (fim.end == Outcome::kNotStarted) return kFalhou;
        return fim.status == CONFIRMACAO_SIM ? 0 : fim.status == CONFIRMACAO_NAO ? kClienteRecusou : kFalhou;
      },
      " - iStatus %d - Retorno %d");
}

int SolicitaConfirmacaoPositivaEx(ui::Label& lbMensagem) {
  return Audited("SolicitaConfirmacaoPositivaEx", [&] {
    if (NumeroDe(KALVOR_FUNCAO) == kPedidoCancela) return 0;
    auto perguntas = VerificaServico5String("CNFP001:");
    if (perguntas.empty()) return 0;
    auto* h = state.hPinEmv;
    if (!h) return -1;

    auto cartao = EhCartaoDigitado() ? LeSegredo(KALVOR_CARTAO, MAX_TAM_CARTAO) : Secret();
    PPBuffer<256> resposta;
    PPBuffer<100> texto;
    auto fim = Run({.name = "ObtemConfirmacaoPositiva",
        .pinpad = h,
        .limit = kTimeout,
        .start =
            [&] {
              int status = quelvo.PPIniciaObtemConfirmacaoPositivaEx(h, Input(perguntas), cartao.c_str());
              return status == kWait ? int(kDone) : status;
            },
        .poll = [&] { return quelvo.PPObtemConfirmacaoPositiva(h, &resposta, &texto); },
        .text = [&] { lbMensagem.Caption = texto.data; },
        .saleGoesOn = true});
    quelvo.PPMostraMensagemPadrao(h);
    if (fim.end == Outcome::kStopped) return int(kCancelled);
    if (fim.Done() && resposta.size > 0)  // with the zero byte that ends it: the host counts on it
      GravaSegredo(KALVOR_IDENTIFICACAO_POSITIVA, {resposta.data, std::size_t(resposta.size) + 1});
    return fim.status;
  });
}
