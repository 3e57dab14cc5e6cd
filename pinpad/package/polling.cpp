#include "pinpad/package/polling.h"

#include "pinpad/package/card_form.h"
#include "pinpad/package/pinpad_tables.h"
#include "platform/forms/boxes.h"

using namespace ui;

namespace pinpad {

struct Running {  // the operation on a pinpad, for as long as it runs
  PPHandle* pinpad;
  bool stopped = false;
};
static Running* running = nullptr;

PPHandle* PinpadAtWork() { return running ? running->pinpad : nullptr; }

int Opened(PPHandle* h) { return quelvo.PPAbreComunicacaoPinPadEx(h, "RemoveCartao=0"); }
int Closed(PPHandle* h) { return quelvo.PPFechaComunicacaoPinPadEx(h, "RemoveCartao=0"); }

static void Stop(bool closes) {
  if (!running || running->stopped) return;
  running->stopped = true;
  auto* h = running->pinpad;
  Application.Busy = true;
  quelvo.PPCancelaOperacao(h);
  Application.Sleep(100);
  quelvo.PPMostraMensagemPinPad(h, Msg(1068).c_str());
  Application.Sleep(100);
  if (closes) Closed(h);
  Application.Busy = false;
}
void StopOperation() { Stop(true); }

bool ConfirmaCancelamento() {
  static bool open = false;  // customer and operator may cancel in the same second
  if (open) return false;
  struct Question {
    Question() { open = true; }
    ~Question() { open = false; }
  } question;
  return GivesUp(Msg(1069), bxInfo);
}

namespace {
class Runner {
 public:
  explicit Runner(const Operation& op) : op_(op), self_{op.pinpad} {
    running = &self_;
    limit_.Enabled = op.limit > 0;
  }
  ~Runner() { running = nullptr; }

  Outcome Run() {
    for (;;) {
      int status = Start();
      if (status != kDone) return {self_.stopped ? Outcome::kStopped : Outcome::kNotStarted, status};
      status = Poll();
      if (self_.stopped) return {Outcome::kStopped, status};
      if (status == kClosed || status == kTables) {
        if (!Recover(status)) return {Outcome::kNotStarted, status};
      } else if (status != kCancelled || op_.cancelKeyIsAnswer || CustomerCancels()) {
        return {Outcome::kAnswered, status};
      }
    }
  }

 private:
  int Note(int status) {
    state.Status = std::to_string(status);
    return status;
  }

  int Start() {
    for (int attempt = 1; !self_.stopped; ++attempt) {
      int status = Note(op_.start());
      if (status == kWait) status = StartWhenOldCardIsOut();
      if (status == kDone && op_.ask) op_.ask();
      if (status == kClosed || status == kTables) {
        if (!Recover(status)) return status;
        continue;
      }
      bool final = status <= kDone || status == kError || status == kCardRefused || status == kChipError ||
                   status == kReadError || status == kNoApplication;
      if (final || attempt >= MAX_TENTATIVAS) return status;
      Application.Sleep(50);
    }
    return kCancelled;
  }

  int StartWhenOldCardIsOut() {
    auto& form = Cartao();
    auto asked = form.lbMensagem2.Caption;
    form.Pede(Msg(1865));
    for (;;) {
      Rest();
      if (self_.stopped) return kCancelled;
      if (int status = Note(op_.start()); status != kWait) return form.Pede(asked), status;
    }
  }

  int Poll() {
    while (!self_.stopped) {
      int status = Note(op_.poll());
      if (status == kWaitText && op_.text) op_.text();
      if (status != kWait && status != kWaitText) return status;
      Rest();  // only now: an answer that came in time counts
    }
    return kCancelled;
  }
  void Rest() { expired_ || Application.Terminated ? Stop(!op_.saleGoesOn) : Application.Sleep(50); }

  // What start or poll ask for before they can go on. Bounded, for a pinpad may ask again and again.
  bool Recover(int& status) {
    if (status == kClosed) return ++reopened_ <= MAX_TENTATIVAS && Opened(op_.pinpad) == kDone;
    if (++loaded_ <= 2 && AtualizaTabelaEmv(op_.pinpad) == kDone) return true;
    state.Status = kTabelasVencidas;
    status = kTablesNotLoaded;
    return false;
  }

  bool CustomerCancels() {
    quelvo.PPMostraMensagemPinPad(op_.pinpad, Msg(1068).c_str());
    return ConfirmaCancelamento();
  }

  const Operation& op_;
  Running self_;
  int reopened_ = 0, loaded_ = 0;
  bool expired_ = false;
  Form clock_;  // never shown: a timer needs one
  Timer limit_{clock_, op_.limit, [this] { expired_ = true; }};
};
}  // namespace

Outcome Run(const Operation& op) {
  if (running) return {Outcome::kNotStarted, -1};
  AuditLines lines(op.name);
  auto outcome = Runner(op).Run();
  lines.result = outcome.status;
  return outcome;
}

}  // namespace pinpad
