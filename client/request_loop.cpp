#include "client/request_loop.h"

#include "client/notices.h"
#include "client/requests.h"
#include "client/terminal.h"
#include "client/updater.h"
#include "client/virtual_keyboard.h"
#include "pinpad/package/pinpad.h"
#include "platform/forms/boxes.h"

namespace client {

static bool aberta = false, emTique = false, finalizaPinpad = false;

static void Tique();
static Timer& Relogio() {
  struct TRelogio : Form {
    Timer TmrTemArquivo{*this, 300, [] { Tique(); }};
  };
  static auto& relogio = *new TRelogio;  // forms must end before the last statics do
  return relogio.TmrTemArquivo;
}

// While a request is open, or a tick waits for something itself, no other tick may run: it would take the next request
// and overwrite the fields of this one.
static void Reativa() { Relogio().Enabled = !aberta && !emTique && !Application.Terminated; }

void ArmaLaco() {
  finalizaPinpad = true;
  Reativa();
}
void LiberaRequisicao() {
  aberta = false;
  Reativa();
}

static void Descansa() {
  Teclado().Fecha();
  ConfereAbertura();
  if (!InstalaAtualizacaoAutomatica()) RunPendingChecks(&Progresso());
}

static void Le() {
  static int anterior = -1;                  // an error that lasts is told once
  static auto& erroNoArquivo = *new Notice;  // forms must end before the last statics do
  if (finalizaPinpad) {
    constexpr int kComCartao = 1;  // the POS is served while the customer takes it
    Progresso().Caption = Msg(944);
    finalizaPinpad = FinalizaComunicacaoPinpad() == kComCartao;
  }
  int codigo = KalvorLeArquivo(nullptr);
  bool novo = std::exchange(anterior, codigo) != codigo;
  if (codigo >= 0 || MotivoDaRecusa(codigo)) {
    // A request may have its card read by another library, on the port of this pinpad.
    if (finalizaPinpad && !KalvorRespondida()) FinalizaComunicacaoPinpad();
    aberta = finalizaPinpad = true;
    erroNoArquivo.Hide();  // one slip of the POS must not keep the shop from selling until somebody reads it
    return Despacha(codigo);
  }
  if (codigo == -1) return finalizaPinpad ? void() : Descansa();
  if (novo) erroNoArquivo.Show(Formata(Msg(211), {codigo}), TextosDoPrograma().TITULO_APLICACAO);
  if (codigo < -1000) EncerraPrograma();
}

static void Tique() {
  struct Marca {
    Marca() { emTique = true, Reativa(); }
    ~Marca() { emTique = false, Reativa(); }
  } marca;
  try {
    Le();
  } catch (const std::exception& e) {
    CapturaErro(nullptr, e);
    if (!aberta) return;
    PresetaRecusa();
    GravaArquivoRetorno();
  }
}

}  // namespace client
