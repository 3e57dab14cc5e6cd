#include "pinpad/package/card_capture.h"

#include "common/requests.h"
#include "pinpad/package/card_support.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/pinpad_errors.h"
#include "pinpad/package/polling.h"

using namespace ui;

namespace pinpad {

static int Modalidade(long long venda, bool cancelamento) {
  switch (venda) {
    case kVendaCredito:
    case kVendaCreditoNoBanco:
    case kVendaCreditoFininvest:
      return cancelamento ? 8 : 1;
    case kVendaDebito:
    case kVendaDebitoNoBanco:
    case kVendaDebitoFininvest:
    case kVendaGift:
      return cancelamento ? 9 : 2;
    case kVendaPrivateLabel:
      return 5;
    case kVendaPeloChip:
      return 99;
  }
  return 0;
}

namespace {
class Captura {
 public:
  Captura(TFrmCartao& form, PPHandle* h, bool semMenu) : form_(form), h_(h), semMenu_(semMenu) {}

  bool Le() {
    for (;;) {
      Trilhas lido;
      auto fim = Run({.name = "LerCartaoMagnetico",
          .pinpad = h_,
          .start = [&] { return quelvo.PPIniciaObtemCartao(h_, valor_.c_str(), Modalidade(venda_, cancelamento_)); },
          .poll = [&] { return quelvo.PPObtemCartao(h_, &lido.um, &lido.dois, &lido.tres, &lido.chip, &lido.texto); },
          .ask = [&] { form_.Pede(VerificaMensagemPasseCartao(h_)); },
          .text = [&] { form_.Pede(lido.texto.data); }});
      form_.btCancelar.Enabled = false;  // what follows cannot be given up half way
      if (fim.Done()) {
        GravaTrilhas(lido.um, lido.dois, lido.tres);
        if (lido.chip.size > 0) GravaRegistroChip(Text(lido.chip));
        return true;
      }
      if (fim.end == Outcome::kStopped || fim.status == kCancelled) return OfereceDigitacao();
      if (!LeDeNovo(fim.status)) return false;
      form_.btCancelar.Enabled = true;
      form_.btCancelar.SetFocus();
      Application.Sleep(50);  // a pinpad that fails at once leaves the operator no other moment
      if (form_.Cancelou()) return Closed(h_), OfereceDigitacao();
    }
  }

 private:
  struct Trilhas {
    PPBuffer<128> um;
    PPBuffer<64> dois;
    PPBuffer<128> tres;
    PPBuffer<38> chip;
    PPBuffer<64> texto;
  };

  // What the customer can still put right; the card is taken out before the next try.
  bool LeDeNovo(int status) {
    auto erro = TrataErros(h_, status);
    form_.Pede(erro);
    switch (status) {
      case kNoContactless:
        Grava(KALVOR_SEM_CONTACTLESS, "1");
        [[fallthrough]];
      case kNoApplication:
        form_.Caixa(erro, bxInfo);
        break;
      case kUseChip:
        form_.Caixa(Msg(941), bxInfo);
        [[fallthrough]];
      case kReadError:
        if (errosChip_ > 0) ++errosTarja_;
        if (status == kReadError && form_.Caixa(Msg(303), bxYesNo | bxInfo) != mrYes) return OfereceOutraEntrada();
        break;
      case kChipError:
        ++errosChip_;
        if (erro.empty()) erro = Msg(1887);
        form_.Pede(erro);
        form_.Mostra(erro + (EhCartaoChipComContato() ? " - " + Msg(944) : ""));
        break;
      case kError:
        return Abandona();
      default:
        return false;
    }
    quelvo.PPRemoveCartao(h_, Centrado(erro).c_str());
    return true;
  }
  static std::string Centrado(const std::string& t) {  // on the 16 columns of the display
    return t.size() < 16 ? std::string((16 - t.size()) / 2, ' ') + t : t;
  }

  bool Abandona() {
    state.Status = kAbandonada;
    Closed(h_);
    return false;
  }

  // A credit card whose chip and stripe both failed may be typed, where the terminal allows that. True: read again
  bool OfereceOutraEntrada() {
    bool ilegivel = errosChip_ > 0 && errosTarja_ > 0 && venda_ == kVendaCredito && h_ == state.hPinEmv;
    if (!ilegivel || Trecho(LeCampo(KALVOR_PERMITE_DIGITAR), 1, 1) != "1") return Abandona();
    Grava(KALVOR_INDICADOR_FALLBACK, "1");
    auto entrada = EscolheEntrada(form_.lbTitulo.Caption, true);
    if (entrada == kPinpad) return errosChip_ = errosTarja_ = 0, true;
    state.Status = kPendente;
    if (entrada != kDesistiu) Digita(entrada);
    return false;
  }

  // A debit card may be typed after its read was given up, where the shop allows that and a supervisor agrees.
  bool OfereceDigitacao() {
    bool permite = semMenu_ && h_ == state.hPinEmv &&
                   IniFile("Cliente.ini").Flag("TODOS", "PermiteDebitoDigitadoCancelandoMagnetico");
    if (!permite || form_.Caixa(Msg(1886), bxYesNo | bxQuestion) != mrYes) return false;
    Closed(h_);
    if (!cardHooks.ValidaSupervisor || !cardHooks.ValidaSupervisor()) return false;
    Digita(kDigitada);
    return false;
  }

  // The pinpad may still hold a card whose chip failed: its data and its PIN would go to the host with the typed
  // number.
  void Digita(Entrada entrada) {
    quelvo.PPIniciaTransacao(h_);
    form_.ContinuaDigitando(entrada);
  }

  TFrmCartao& form_;
  PPHandle* const h_;
  const bool semMenu_;
  const long long venda_ = NumeroDe(KALVOR_TIPO_VENDA, kVendaPeloChip);
  const bool cancelamento_ = NumeroDe(KALVOR_FUNCAO) == kPedidoCancela;
  const std::string valor_ = RemoveFormato(LeCampo(DORSEL_VALOR_TOTAL));
  int errosChip_ = 0, errosTarja_ = 0;
};
}  // namespace

bool LeCartaoNoPinpad(TFrmCartao& form, PPHandle* h, bool semMenu) {
  Grava(KALVOR_CODIGO_PROCESSAMENTO, "");
  if (h == state.hPinCB && AnalisaDadosComplementares(h) != 0) return false;
  return Captura(form, h, semMenu).Le();
}

}  // namespace pinpad
