// A message that may move money leaves only once its undo is on the disk, and whatever becomes of it is told to the
// settlement: confirmation or undo depend on it.
#include "hostlink/messages.h"

#include <charconv>
#include <stdexcept>

#include "hostlink/definitions.h"
#include "hostlink/field_store.h"
#include "hostlink/fields.h"
#include "hostlink/message_builder.h"
#include "hostlink/message_kinds.h"
#include "hostlink/own_line.h"
#include "hostlink/reply_fields.h"
#include "hostlink/settings.h"
#include "hostlink/startup.h"
#include "hostlink/trail.h"
#include "platform/base/base.h"

namespace hostlink {

using Clock = std::chrono::steady_clock;

constexpr int kUndefinedField = -101, kBusy = -106, kNotBuilt = -200, kNoLink = -300, kTimeOut = -302;

static Exchange exchange(settings.line);
static bool waiting = false;  // for the reply to `request`
static Header request;
static bool pays = false;  // the message that `request` heads
static Clock::time_point sentAt;

Money Cents(std::string_view amount) { return Money::Read(amount).value_or(Money()); }
AskedAmounts askedAmounts;
void AskedAmounts::Note() { amounts.insert(Cents(fields.Text(DORSEL_VALOR_TOTAL))); }

static int users = 0;
UseLine::UseLine() { ++users; }
UseLine::~UseLine() { --users; }
bool LineInUse() { return waiting || users > 0; }

void SetNoService() { fields.Write(DORSEL_MENSAGEM_OPERADOR, 0, kNoService); }
void AuditExchange(const Header& sent, std::string_view outcome, Clock::time_point since) {
  auto time = std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - since).count();
  Audit(Trail::Host, "message " + std::to_string(sent.code) + ", number " + std::to_string(sent.number) + ": " +
                         std::string(outcome) + ", " + std::to_string(time) + " ms");
}

Header NextHeader(Kind kind, int code) {
  auto number = settlement.NextNumber();
  if (number == 0) throw std::runtime_error("no sequence number can be kept");
  auto store = fields.Text(DORSEL_CODIGO_EMPRESA);
  return {kind, std::uint16_t(code), number, store.size() == 8 ? store : settings.company, settings.terminal};
}

// ---- sending

// Every message of every road leaves by here: a rule for all queries, or for all cancellations, belongs here.
static int Send(const TDescritorTransacao& message) {
  auto body = BuildBody(message, fields);
  auto kind = KindOf(message, fields);
  int kept = kind == Kind::Hold ? settlement.KeepEarlier() : 0;  // with the last reply, which goes now
  receipts.NewMessage();
  fields.Write(DORSEL_CODIGO_TRANSACAO, 0, std::to_string(message.code));
  auto names = [&](unsigned field) { return std::ranges::count(message.fields, field, &TCampoDescritor::id) > 0; };
  if (names(DORSEL_VALOR_TOTAL) || QueNegocio(message) == SEM_VALOR) askedAmounts.Note();
  // The POS takes that line for what has gone back, and most hosts cancel a sale whole, whatever part it has asked for.
  if (QueNegocio(message) == CANCELAMENTO && !names(DORSEL_VALOR_CANCELAMENTO) && !names(KALVOR_VALOR_CANCELAMENTO))
    fields.Clear(DORSEL_VALOR_CANCELAMENTO);
  fields.ClearReply();
  if (kept != 0) return kept;

  request = NextHeader(kind, message.code);
  pays = kind == Kind::Hold && QueNegocio(message) != SEM_VALOR;
  int address = exchange.ConnectAny();
  if (address < 0) return kNoLink;
  if (kind == Kind::Hold) {
    auto& host = settings.line.addresses[std::size_t(address)];
    NotePort(host);
    if (int refused =
            settlement.Open({address, request.code, request.number, request.store, request.terminal, MarkOf(host)}))
      return refused;
  }
  if (kind == Kind::Advice) settlement.AdviceSent();
  sentAt = Clock::now();
  try {
    exchange.Send({request, body});
  } catch (...) {
    if (kind == Kind::Hold) settlement.NotReplied();
    throw;
  }
  waiting = true;
  return 0;
}

int SendMessage(const TDescritorTransacao& message) {
  if (LineInUse() || settlement.Busy()) return kBusy;
  UseLine use;
  fields.Write(DORSEL_STATUS_TRANSACAO, 0, "255");  // also when nothing is sent: an earlier "00" must not stay
  int result = kNotBuilt;
  std::string reason = kNoService;
  try {
    result = Send(message);
  } catch (const std::out_of_range&) {
    result = kUndefinedField;
  } catch (const DoesNotFit& e) {
    reason = e.what();
  } catch (const std::exception& e) {
    Trace("KalvorEnviarMensagemEx", e.what());
  }
  if (result == 0) return 0;
  exchange.Close();
  fields.Write(DORSEL_MENSAGEM_OPERADOR, 0, reason);
  Audit(Trail::Host, "message " + std::to_string(message.code) + " not sent, " + std::to_string(result));
  return result;
}

// ---- the reply

static int ResponseCode(const std::string& result) {  // 255 when it is no number
  unsigned code = 255;
  auto [end, error] = std::from_chars(result.data(), result.data() + result.size(), code);
  return error == std::errc() && end == result.data() + result.size() && code < 255 ? int(code) : 255;
}

void ForgetReply() {
  if (!waiting) return;
  UseLine use;
  waiting = false;
  exchange.Close();
  if (request.kind == Kind::Hold) settlement.NotReplied();
}

int PollReply() {
  if (!waiting) return kNoLink;
  auto state = exchange.Poll();
  if (state == Exchange::State::Waiting) {
    fields.Write(KALVOR_TEMPO_RESTANTE, 0, std::to_string(exchange.SecondsLeft()));
    return -1;
  }
  UseLine use;  // the settlement may wait for the host itself
  waiting = false;
  auto& reply = exchange.Reply();
  // How much is paid this reply says, or the module after it. So far a row of the message, or a card's balance, may
  // have stood in that line.
  if (state == Exchange::State::Replied && reply.header.kind == Kind::Held) fields.Clear(DORSEL_VALOR_RECARGA);
  bool good = state == Exchange::State::Replied && ReadReply(reply, fields);
  AuditExchange(request, good ? "result " + reply.header.result : exchange.Fault(), sentAt);
  exchange.Close();  // or a sold PIN would outlive the answer here
  if (!good) {
    fields.Write(DORSEL_STATUS_TRANSACAO, 0, "255");
    SetNoService();
    if (request.kind == Kind::Hold) settlement.NotReplied();
    return state == Exchange::State::TimedOut ? kTimeOut : kNoLink;
  }
  receipts.responseCode = ResponseCode(reply.header.result);
  bool approved = receipts.responseCode == 0;
  askedAmounts.paid |= pays && reply.header.kind == Kind::Held;  // the shop may take the risk of a refusal
  if (request.kind == Kind::Hold) settlement.Replied(reply.header.kind == Kind::Held, approved);
  if (request.kind == Kind::Complete) settlement.Answered(approved);
  return 0;
}

}  // namespace hostlink
