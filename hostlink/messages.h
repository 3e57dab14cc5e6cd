// A module's message to the host and the reply to it, out of the fields and back into them.
#pragma once

#include <chrono>
#include <set>
#include <string_view>

#include "hostlink/codec.h"
#include "hostlink/kalvor.h"
#include "platform/base/money.h"

namespace hostlink {

int SendMessage(const TDescritorTransacao& message);  // KalvorEnviarMensagemEx
int PollReply();                                      // -1 while the host has not answered
void ForgetReply();                                   // the request is answered without it: what it was about is undone
void SetNoService();                                  // what the operator reads when the host cannot be reached

Money Cents(std::string_view amount);  // 0 for none

// Of the running request: the amounts that POS and operator have asked about. Its answer names none of them
// unless the host holds a message that pays.
struct AskedAmounts {
  std::set<Money> amounts;
  bool paid = false;

  void Note();  // the one that stands in the fields
};
extern AskedAmounts askedAmounts;

bool LineInUse();  // no further message may be sent, and a request of the POS waits
struct UseLine {   // the same while one lives
  UseLine();
  ~UseLine();
  UseLine(const UseLine&) = delete;
};

Header NextHeader(Kind kind, int code);  // throws std::runtime_error when no sequence number can be kept
void AuditExchange(const Header& sent, std::string_view outcome, std::chrono::steady_clock::time_point since);

}  // namespace hostlink
