// Long work on a pinpad: a start, then a poll every 50 ms while it answers 1 or 2, with the screen alive.
//
//   PPBuffer<64> texto;
//   auto fim = Run({.name = "ObtemSenha", .pinpad = h, .limit = kTimeout,
//       .start = [&] { return quelvo.PPIniciaObtemSenha(h, valor, cartao); },
//       .poll = [&] { return quelvo.PPObtemSenha(h, &bloco, &ksn, &texto); },
//       .text = [&] { form.Mostra(texto.data); }});
//   if (fim.Done()) ...
//
// Run starts again by itself when the communication was closed, when the tables had to be loaded or an earlier
// customer's card had to come out first, and when the customer pressed cancel and the operator does not want it so.
// `start` may therefore run several times: keep what it sends until Run has returned, and wipe it then.
#pragma once

#include <functional>

#include "pinpad/package/state.h"

namespace pinpad {

inline constexpr int kTimeout = int(TIMEOUT * 864);                    // ms: 34.56 s
inline constexpr int kTimeoutProcChip = int(TIMEOUT_PROC_CHIP * 864);  // 77.76 s, for the first chip step

inline constexpr int kTablesNotLoaded = 98;  // the pinpad wants newer tables, and they could not be had

struct Operation {
  const char* name;  // in the audit
  PPHandle* pinpad;
  int limit = 0;                   // ms since the first start; 0: as long as the customer needs
  std::function<int()> start;      // 0: started
  std::function<int()> poll;       // 1 and 2: not finished yet
  std::function<void()> ask{};     // shows what is asked of the customer, after every start
  std::function<void()> text{};    // the poll answered 2: shows the text that it gave
  bool cancelKeyIsAnswer = false;  // cancel ends it without a question to the operator
  bool saleGoesOn = false;         // after the limit, so the communication stays open
};
struct Outcome {
  enum End {
    kAnswered,       // by the poll; status is its answer, 8 when the customer cancelled
    kNotStarted,     // status is what the start answered, or 98: the tables could not be loaded
    kStopped,        // by the operator or by the limit; the pinpad shows it and its communication is closed (but see
                     // saleGoesOn)
  } end = kStopped;  // so is one that was cancelled before it began
  int status = kCancelled;
  bool Done() const { return end == kAnswered && status == kDone; }
};
// One at a time: a second one, started while messages run, answers kNotStarted with -1.
Outcome Run(const Operation&);

PPHandle* PinpadAtWork();     // null between operations. Whoever would close a pinpad looks here first
void StopOperation();         // the operator's wish: the running one ends as kStopped
bool ConfirmaCancelamento();  // asks the operator; false also while the same question is already open

int Opened(PPHandle*);  // opens the communication, when it is not open yet; a card may stay in the reader
int Closed(PPHandle*);  // ends it in the same way

}  // namespace pinpad
