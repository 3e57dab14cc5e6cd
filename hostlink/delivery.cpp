#include "hostlink/delivery.h"

#include <algorithm>
#include <cstdio>
#include <utility>

namespace hostlink {

static constexpr std::uint16_t kUndoUnanswered = 2, kUndo = 131;

Delivery::Notice Delivery::NoticeOf(const Debt& debt) const {
  if (debt.kind == Debt::OfUndo) {
    auto& undo = *journals_.undo(debt.place);
    return {undo.replied ? kUndo : kUndoUnanswered, {undo.transaction}, undo.data};
  }
  if (debt.kind == Debt::OfDecision) {
    auto& decision = *journals_.decision(debt.place);
    return {decision.confirm ? kConfirmation : kUndo, decision.transactions, decision.data};
  }
  auto& record = journals_.ring().slots[std::size_t(debt.place)];
  return {kUndo, record.transactions, record.data};
}

Surroundings::Clock::time_point& Delivery::AloneUntil(const Transaction& transaction) {
  int place = line_.PlaceOf(transaction);
  return aloneUntil_[std::size_t(place < 0 ? kAddresses + transaction.host : place)];
}
bool Delivery::LeftAlone(const Debt& debt) {
  return std::ranges::any_of(
      NoticeOf(debt).transactions, [&](auto& sale) { return surroundings_.Time() < AloneUntil(sale); });
}
bool Delivery::IsFormer(const Debt& debt) const {
  return std::ranges::any_of(NoticeOf(debt).transactions, [&](auto& sale) { return line_.PlaceOf(sale) < 0; });
}
int Delivery::Turn(const Debt& debt) const {
  if (!IsFormer(debt)) return -1;
  auto tried = std::ranges::find(unheard_, debt);
  return tried == unheard_.end() ? 0 : int(tried - unheard_.begin()) + 1;
}

void Delivery::LeaveAlone(const Debt& debt, std::size_t transaction) {
  auto sale = NoticeOf(debt).transactions[transaction];
  bool former = line_.PlaceOf(sale) < 0;
  using std::chrono::hours, std::chrono::minutes;
  auto now = surroundings_.Time();
  // Former ones until the full hour, all together: a purchase may have been paid at two of them.
  AloneUntil(sale) = former ? std::chrono::floor<hours>(now) + hours(1) : now + minutes(1);
  if (!former) return;
  std::erase(unheard_, debt);
  unheard_.push_back(debt);
}

// Nobody waits any longer for a former host that is silent. Over a weekend, or over a holiday, it may just be off.
bool Delivery::IsStale(const Debt& debt) const {
  constexpr std::uint32_t kMonth = 30 * 24 * 3600;
  bool recorded =
      debt.kind == Debt::OfRecord || (debt.kind == Debt::OfDecision && journals_.DecisionOnRecord(debt.place));
  auto& ring = journals_.ring();
  return recorded && TimeOf(ring) - ring.slots[std::size_t(debt.place)].time > kMonth;
}

void Delivery::Send(const Exchange& next) {
  auto notice = NoticeOf(next.debt);
  auto& transaction = notice.transactions.at(next.transaction);
  journals_.WriteDoubtful();  // what is still in doubt here must not be settled there
  char number[9];
  std::snprintf(number, sizeof number, "%08X", unsigned(transaction.number));
  Header header{Kind::Complete, notice.code, journals_.NextNumber(), transaction.store, transaction.terminal};
  line_.Send(
      transaction, {header, std::string(number, sizeof number) + notice.data}, next.needed || IsStale(next.debt));
  now_ = next;
}

Delivery::Progress Delivery::Poll() {
  auto state = line_.Poll();
  if (state == HostLine::State::Waiting) return Progress::UnderWay;
  auto next = *std::exchange(now_, {});
  auto notice = NoticeOf(next.debt);
  auto& transaction = notice.transactions[next.transaction];
  auto told = std::to_string(notice.code) + " for " + std::to_string(transaction.number);
  bool answered = state == HostLine::State::Good || state == HostLine::State::Refused;
  if (!answered) surroundings_.Audit('3', told + " is not answered");
  next.unheard |= !answered;
  if (!answered)
    LeaveAlone(next.debt, next.transaction);
  else if (!next.unheard)
    AloneUntil(transaction) = {};
  if (state == HostLine::State::Silent) return Progress::Silent;
  // To repeat it would not help, and would keep the shop from selling.
  if (state == HostLine::State::Refused) surroundings_.Audit('4', told + " is refused by the host");
  next.refused |= state == HostLine::State::Refused;
  if (++next.transaction < notice.transactions.size()) {
    Send(next);
    return Progress::UnderWay;
  }
  if (next.unheard) return Progress::Silent;
  Settle(next);
  return Progress::Settled;
}

void Delivery::Settle(const Exchange& done) {
  auto [kind, place] = done.debt;
  auto outcome = done.refused ? Journals::Outcome::Refused : Journals::Outcome::Done;
  if (kind == Debt::OfUndo) return journals_.DropUndo(place, outcome);
  auto* decision = journals_.DecisionOnRecord(place);
  if (kind == Debt::OfRecord || decision)
    journals_.SetState(place, decision && decision->confirm ? Slot::Confirmed : Slot::Undone);
  if (kind == Debt::OfDecision) journals_.DropDecision(place, outcome);
}

bool Delivery::Deliver(const Debt& debt, bool needed) {
  if (!needed && LeftAlone(debt)) return false;
  Send({debt, needed});
  Progress progress;
  while ((progress = Poll()) == Progress::UnderWay) surroundings_.Wait();
  return progress == Progress::Settled;
}

void Delivery::Begin(const Debt& debt) {
  Send({debt});
  for (int polls = 200; Poll() == Progress::UnderWay; surroundings_.Wait())
    if (--polls == 0) return LeaveAlone(debt, now_->transaction);
}

void Delivery::Step(const std::vector<Debt>& owed) {
  if (now_) {
    Poll();
  } else if (auto debt = std::ranges::find_if(owed, [&](auto& d) { return !LeftAlone(d); }); debt != owed.end()) {
    Send({*debt});
  }
}

void Delivery::Stop() {
  if (std::exchange(now_, {})) line_.Close();
}

}  // namespace hostlink
