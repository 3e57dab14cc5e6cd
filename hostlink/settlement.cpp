#include "hostlink/settlement.h"

#include <strings.h>

#include <algorithm>
#include <cstdio>
#include <exception>
#include <fstream>
#include <stdexcept>
#include <system_error>
#include <tuple>
#include <utility>

namespace hostlink {

static constexpr int kNoAnswer = -5, kNoSale = -101, kBusy = -106, kNotKept = -200, kNoLink = -300, kOwed = -402;

// Around every step that may fail. What was left in doubt comes first: nothing is sent, told or written before it.
template <class Work>
int Settlement::Guarded(int failure, Work work) {
  if (!started_) return failure;
  if (busy_) return kBusy;
  struct Mark {
    bool& busy;
    ~Mark() { busy = false; }
  } mark{busy_};
  busy_ = true;
  try {
    ResolveDoubts();
    int result = work();
    DropReceipts();
    return result;
  } catch (const std::exception& fault) {
    Report(fault);
    return failure;
  }
}
void Settlement::ResolveDoubts() {
  journals_.WriteDoubtful();
  if (unread_) Withdraw();
}

std::uint32_t Settlement::NextNumber() {
  std::uint32_t number = 0;
  Guarded(kNotKept, [&] { return number = journals_.NextNumber(), 0; });
  return number;
}

// ---- sales of the running request

std::string Settlement::Data() {
  auto data = surroundings_.Data();
  if (data.size() > kMostData) surroundings_.Audit('3', "data cut at " + std::to_string(kMostData) + " bytes");
  return data.substr(0, kMostData);
}

Debt Settlement::DebtOf(const Sale& sale) {
  return sale.slot == Sale::kOpen ? Debt{Debt::OfUndo, sale.address} : Debt{Debt::OfRecord, sale.slot};
}
// From here on the host is owed their undo, and no answer covers them, whatever else may fail.
template <class Which>
std::vector<Debt> Settlement::Abandon(Which which) {
  std::vector<Debt> debts;
  for (auto& sale : sales_) {
    if (!which(sale)) continue;
    debts.push_back(DebtOf(sale));
    undone_ = true;
  }
  std::erase_if(sales_, which);
  return debts;
}
template <class Which>
int Settlement::Undo(Which which) {
  if (busy_) return kBusy;
  auto debts = Abandon(which);
  return Guarded(kOwed, [&] { return Deliver(debts) ? 0 : kOwed; });
}
// Each is tried once; true when the host has heard of all.
bool Settlement::Deliver(const std::vector<Debt>& debts) {
  return std::ranges::count_if(debts, [&](auto& debt) { return !delivery_.Deliver(debt); }) == 0;
}
static constexpr auto kAll = [](auto&) { return true; };
static constexpr auto kOpenOne = [](auto& sale) { return sale.slot < 0; };

void Settlement::KeepOpen() {
  auto& sale = sales_.back();
  auto ring = journals_.ring();
  int slot;
  auto& record = Enter(ring, Slot::Kept, {journals_.undo(sale.address)->transaction}, slot);
  references_.push_back(ReferenceOf(slot, record.digits));
  journals_.Set(ring);  // K1
  sale.slot = slot;
  surroundings_.SetReference(references_.back());
  journals_.DropUndo(sale.address);  // K2
}

bool Settlement::IsIn(int part, const Sale& sale) {
  return part == kRequest || std::ranges::count(sale.parts, part) > 0;
}
bool Settlement::Stands(int part) const {
  return std::ranges::any_of(sales_, [&](auto& sale) { return sale.held && IsIn(part, sale); });
}
// Also by a sale that the module has confirmed before the answer, unless one after it came to nothing.
bool Settlement::IsPaid(int part) const {
  bool confirmed = std::ranges::any_of(confirmed_, [&](auto& sale) { return IsIn(part, sale); });
  return Stands(part) || (confirmed && !undone_ && !advice_);
}
bool Settlement::NothingSold() const { return !Stands(kRequest) && (undone_ || advice_); }
void Settlement::AdviceSent() { advice_ = true; }
void Settlement::Answered(bool approved) {
  if (approved) undone_ = advice_ = false;
}

// ---- a journalled message

int Settlement::KeepEarlier() {
  return Guarded(kNotKept, [&] {
    if (auto* open = OpenSale(); open && open->held && open->approved)
      KeepOpen();
    else if (open)
      Deliver(Abandon(kOpenOne));
    return sales_.size() < kMostTransactions ? 0 : kNoLink;
  });
}

int Settlement::Open(const Transaction& transaction) {
  return Guarded(kNotKept, [&] {
    int address = transaction.address;
    if (OpenSale()) throw std::logic_error("a sale is open");
    auto& owed = journals_.undo(address);
    if (owed && owed->transaction.host != transaction.host && !PutByUndo(address)) return kNoLink;
    if (journals_.undo(address) && !delivery_.Deliver({Debt::OfUndo, address}, true)) return kNoLink;  // S3
    if (!MakeRoom()) return kNoLink;                                                                   // S4
    journals_.SetUndo(address, {transaction, Data()});                                                 // S5
    Sale sale;
    sale.address = address;
    sale.number = transaction.number;
    sale.parts = running_;
    undone_ = false;
    sales_.push_back(std::move(sale));
    return 0;
  });
}

// Owed to the host that had this place before: a sale at the new one does not wait for it.
bool Settlement::PutByUndo(int address) {
  if (!MakeRoom()) return false;
  delivery_.Stop();  // it may be under way, and its reply would drop the journal of the next sale
  auto ring = journals_.ring();
  int slot;
  Enter(ring, Slot::Kept, {journals_.undo(address)->transaction}, slot).data = journals_.undo(address)->data;
  journals_.Set(ring);
  journals_.DropUndo(address);
  return true;
}

void Settlement::Replied(bool held, bool approved) {
  auto* sale = OpenSale();
  if (!sale) return;  // its undo is ordered already
  Answered(approved);
  sale->held = held;
  sale->approved = approved;
  if (held) return journals_.MarkReplied(sale->address);
  undone_ = !approved;  // a module that takes the risk on itself has nothing to take it for
  int address = sale->address;
  sales_.pop_back();
  try {
    journals_.DropUndo(address);
  } catch (const std::exception& fault) {
    Report(fault);  // it does not count any more, and the next step deletes it
  }
}

void Settlement::NotReplied() {
  auto debts = Abandon(kOpenOne);
  Guarded(0, [&] {
    for (auto& debt : debts) delivery_.Begin(debt);  // not for long: the POS is not to wait for a silent host once more
    return 0;
  });
}

// ---- records

int Settlement::UsableSlot(const Ring& ring) const {
  int best = -1;
  // Free ones first, then those that were settled longest ago: of the confirmed ones before all that are undone, since
  // what is not in the ring counts as confirmed.
  auto rank = [&](int slot) {
    auto& record = ring.slots[std::size_t(slot)];
    return std::tuple(record.state, record.time, record.counter);
  };
  for (int slot = 0; slot < kSlots; ++slot) {
    auto state = ring.slots[std::size_t(slot)].state;
    if (state == Slot::Kept || state == Slot::Told || journals_.decision(slot)) continue;
    if (best < 0 || rank(slot) < rank(best)) best = slot;
  }
  return best;
}
Slot& Settlement::Enter(Ring& ring, Slot::State state, std::vector<Transaction> transactions, int& slot) {
  slot = UsableSlot(ring);
  if (slot < 0) throw std::runtime_error("no record is free");
  journals_.ForgetLostDecision(slot);
  auto& record = ring.slots[std::size_t(slot)];
  record = {state, ring.counter++, options_.bootMark, TimeOf(ring), {}, std::move(transactions), Data()};
  record.digits = DigitsOf(record);
  return record;
}
// S4: the next sale needs a record.
bool Settlement::MakeRoom() {
  while (UsableSlot(journals_.ring()) < 0) {
    auto& ring = journals_.ring();
    int oldest = OldestUndecided();
    // A former host, which may never come back, does not keep the shop from selling, nor the POS from its word on a
    // sale that it still has in hand.
    if (oldest < 0 || ring.counter - ring.slots[std::size_t(oldest)].counter < kSlots / 2) {
      auto owed = Owed();
      auto isInTheWay = [&](auto& debt) { return debt.kind != Debt::OfUndo && delivery_.IsFormer(debt); };
      if (auto debt = std::ranges::find_if(owed, isInTheWay); debt != owed.end()) return delivery_.Deliver(*debt, true);
      if (oldest < 0) return false;
    }
    auto debt = DecideUnasked(oldest);
    if (!delivery_.IsFormer(debt)) return delivery_.Deliver(debt, true);
    delivery_.Deliver(debt);  // or it waits for its host, and the next oldest makes room
  }
  return true;
}
int Settlement::OldestUndecided() const {
  int oldest = -1;
  auto counter = [&](int slot) { return journals_.ring().slots[std::size_t(slot)].counter; };
  for (int slot = 0; slot < kSlots; ++slot)
    if (journals_.ring().slots[std::size_t(slot)].state == Slot::Told && !journals_.decision(slot) &&
        !journals_.HasLostDecision(slot) && (oldest < 0 || counter(slot) < counter(oldest)))
      oldest = slot;
  return oldest;
}
// The POS has not said a word on that answer, so it stands. One that still lies there was never read, and is undone:
// another POS sells on while its own one hangs.
Debt Settlement::DecideUnasked(int slot) {
  auto isUnread = [&](auto& answer) {
    try {
      return UnreadSlot(disk_.Read(answer).value_or("")) == slot;
    } catch (const std::system_error& fault) {  // the other POS may be switched off, with its folders
      return Report(fault), false;
    }
  };
  for (auto& answer : options_.answers)
    if (isUnread(answer)) TakeAway(answer, slot);
  if (journals_.ring().slots[std::size_t(slot)].state == Slot::Kept) return {Debt::OfRecord, slot};
  Decide(slot, true);
  return {Debt::OfDecision, slot};
}
void Settlement::Decide(int slot, bool confirm) {
  auto& record = journals_.ring().slots[std::size_t(slot)];
  journals_.SetDecision(slot, {confirm, record.digits, record.transactions, record.data});
}
std::optional<bool> Settlement::DecidedOn(int slot) const {
  if (auto* decision = journals_.DecisionOnRecord(slot)) return decision->confirm;
  auto state = journals_.ring().slots[std::size_t(slot)].state;
  return state == Slot::Told ? std::nullopt : std::optional(state == Slot::Confirmed);
}

// ---- the answer

static std::string TemporaryEnding(int number) {
  char ending[16];
  std::snprintf(ending, sizeof ending, ".~%02d", number);
  return ending;
}

int Settlement::Approve(const std::string& file, const Text& text, std::string& reference) {
  reference.clear();
  bool sold = !sales_.empty();
  int result = Guarded(kNoAnswer, [&] {
    Deliver(Abandon([](auto& sale) { return !sale.held; }));  // nobody has waited for its reply
    if (NothingSold()) throw std::runtime_error("nothing is sold");
    return sales_.empty() ? Publish(file, text) : ApproveSales(file, text, reference);
  });
  if (result == kNoAnswer) {
    undone_ |= sold;  // a module that answers once more must not say "approved" now
    GiveUp();
  }
  return result;
}

int Settlement::ApproveSales(const std::string& file, const Text& text, std::string& reference) {
  ClearPlace(file);
  // A1
  auto ring = journals_.ring();
  std::vector<Transaction> transactions;
  for (auto& sale : sales_) {
    if (sale.slot == Sale::kOpen) {
      transactions.push_back(journals_.undo(sale.address)->transaction);
    } else {
      auto& record = ring.slots[std::size_t(sale.slot)];
      auto kept = std::exchange(record, {});
      record.counter = kept.counter;  // for HasLeft: whatever was here before has left
      transactions.insert(transactions.end(), kept.transactions.begin(), kept.transactions.end());
    }
  }
  int slot;
  auto& record = Enter(ring, Slot::Told, std::move(transactions), slot);
  auto named = ReferenceOf(slot, record.digits);
  auto temporary = file + TemporaryEnding(slot);
  disk_.Write(temporary, text(named));  // A2
  disk_.Sync(temporary);
  disk_.SyncFolder(FolderOf(file));
  journals_.Set(ring);  // A3

  unread_ = {temporary, slot};
  auto* open = OpenSale();
  int address = open ? open->address : -1;
  sales_.clear();  // the record has them
  try {
    if (address >= 0) journals_.DropUndo(address);  // A4
    PutIntoPlace(temporary, file);                  // A5
  } catch (const std::exception& fault) {
    Report(fault);
    if (Withdraw()) {
      delivery_.Deliver({Debt::OfRecord, slot});
      return kNoAnswer;
    }
  }
  unread_.reset();
  reference = named;
  try {
    disk_.SyncFolder(FolderOf(file));
  } catch (const std::exception& fault) {
    Report(fault);  // the POS may have it already; after a power cut the start puts it there again
  }
  return 0;
}

int Settlement::Publish(const std::string& file, const Text& text) {
  ClearPlace(file);
  auto temporary = file + TemporaryEnding(kSlots);
  disk_.Write(temporary, text(""));
  disk_.Sync(temporary);  // or a power cut could leave an empty answer
  PutIntoPlace(temporary, file);
  return 0;
}
void Settlement::PutIntoPlace(const std::string& temporary, const std::string& file) {
  for (int tries = 200;; surroundings_.Wait()) try {
      return disk_.Rename(temporary, file);
    } catch (const std::system_error&) {
      if (--tries == 0) throw;
    }
}

// False: the POS has it, or it lies there for the POS. A fault leaves that open, and the next step asks again.
bool Settlement::Withdraw() {
  auto [temporary, slot] = *unread_;
  bool withdrawn = disk_.Read(temporary).has_value();
  if (withdrawn) {
    disk_.SyncFolder(FolderOf(temporary));
    journals_.SetState(slot, Slot::Kept);
  }
  unread_.reset();
  if (withdrawn) disk_.Delete(temporary);
  return withdrawn;
}

int Settlement::Refuse(const std::string& file, const Text& text) {
  GiveUp();
  return Place(file, text);
}
int Settlement::Place(const std::string& file, const Text& text) {
  return Guarded(kNoAnswer, [&] { return Publish(file, text); });
}
int Settlement::Keep() {
  return Guarded(kNotKept, [&] {
    if (auto* open = OpenSale(); open && open->held) KeepOpen();
    return 0;
  });
}
void Settlement::GiveUp() { Undo(kAll); }

// ---- parts of a request

int Settlement::BeginPart() {
  running_.push_back(++parts_);
  return parts_;
}
int Settlement::EndPart(int part, bool confirm) {
  if (part <= 0) return kNoSale;
  running_.erase(std::ranges::find(running_, part), running_.end());  // with those inside it
  if (confirm && IsPaid(part)) return 0;
  Undo([&](auto& sale) { return IsIn(part, sale); });
  return confirm ? kOwed : 0;
}

// ---- a module's word

// A card module that carries out a part knows nothing of what was sold before, and must not undo it.
bool Settlement::IsInReach(const Sale& sale) const { return IsIn(InPart() ? running_.back() : kRequest, sale); }

// The open sale; without one, the kept one that the reference names. A reference of this request may name one that is
// undone already: the newest kept one is meant then, as without a reference. One of another request means no other.
Settlement::Sale* Settlement::SaleOf(const std::string& reference) {
  if (sales_.empty() || !IsInReach(sales_.back())) return nullptr;
  if (auto* open = OpenSale()) return open;
  int slot = SlotOf(journals_.ring(), reference);
  auto named = std::ranges::find(sales_, slot, &Sale::slot);
  if (named != sales_.end() && IsInReach(*named)) return &*named;
  bool foreign = !reference.empty() && std::ranges::count(references_, reference) == 0;
  return foreign ? nullptr : &sales_.back();
}

int Settlement::Finish(bool confirm, const std::string& reference) {
  if (busy_) return kBusy;
  auto* sale = SaleOf(reference);
  if (!sale || (confirm && !sale->held)) return kNoSale;
  if (confirm) return Guarded(kNotKept, [&] { return Confirm(*sale); });
  auto debts = Abandon([number = sale->number](auto& other) { return other.number == number; });
  return Guarded(kOwed, [&] {
    try {
      NoteData(debts[0]);
    } catch (const std::exception& fault) {
      Report(fault);  // the undo matters more than what goes with it
    }
    return Deliver(debts) ? 0 : kOwed;
  });
}
void Settlement::NoteData(const Debt& debt) {
  if (debt.kind == Debt::OfUndo) {
    auto undo = *journals_.undo(debt.place);
    undo.data = Data();
    return journals_.SetUndo(debt.place, std::move(undo));
  }
  auto ring = journals_.ring();
  ring.slots[std::size_t(debt.place)].data = Data();
  journals_.Set(std::move(ring));
}
int Settlement::Confirm(const Sale& sale) {
  confirmed_.push_back(sale);
  int slot = sale.slot;
  if (slot == Sale::kOpen) {
    slot = UsableSlot(journals_.ring());
    if (slot < 0) throw std::runtime_error("no record is free");
    journals_.SetDecision(slot, {true, kNoRecord, {journals_.undo(sale.address)->transaction}, Data()});
    int address = sale.address;
    sales_.pop_back();
    journals_.DropUndo(address);
  } else {
    Decide(slot, true);
    std::erase_if(sales_, [&](auto& other) { return other.slot == slot; });
  }
  return delivery_.Deliver({Debt::OfDecision, slot}) ? 0 : kOwed;
}
void Settlement::Forget() {
  Undo([this](auto& sale) { return kOpenOne(sale) && IsInReach(sale); });
}

// ---- the POS's word

int Settlement::Word(bool confirm, const std::string& references, const std::function<void()>& status) {
  return Guarded(kNotKept, [&] {
    bool accepted = true;
    std::vector<Debt> decided;
    for (std::size_t from = 0; from <= references.size();) {
      auto to = std::min(references.find(';', from), references.size());
      auto reference = Trim(std::string_view(references).substr(from, to - from));
      from = to + 1;
      if (reference.empty() && !references.empty()) continue;
      int slot = SlotOf(journals_.ring(), reference);   // W1
      auto before = slot < 0 ? true : DecidedOn(slot);  // what left the ring undecided was confirmed
      if (slot < 0 && !IsReference(reference)) {        // cut off, or a number of the POS's own: no sale has it
        accepted = false;
        surroundings_.Audit('3', "no reference: the POS's word is refused");
      } else if (slot < 0 && !HasLeft(journals_.ring(), reference)) {  // the host may still wait for it
        accepted = false;
        surroundings_.Audit('4', reference + " is no sale of this folder: the POS's word is refused");
      } else if (!before) {
        Decide(slot, confirm);  // W2
        decided.push_back({Debt::OfDecision, slot});
      } else if (*before != confirm) {
        accepted = false;
        surroundings_.Audit(
            '3', reference + (confirm ? " is undone" : " is confirmed") + ": the POS's word is refused");
      }
    }
    DropReceipts();
    if (accepted) try {
        status();  // W3
      } catch (const std::exception& fault) {
        Report(fault);  // the POS will repeat its word
      }
    bool told = Deliver(decided);  // W4 to W6
    return !accepted ? kNoSale : told ? 0 : kOwed;
  });
}

// ---- requests

static std::string ReferenceIn(const std::string& answer) {
  static const std::string name = "027-000";
  auto line = answer.starts_with(name) ? 0 : answer.find("\n" + name);
  if (line == answer.npos) return {};
  auto equals = answer.find('=', line);
  auto from = answer.find_first_not_of("= ", equals), to = answer.find_first_of("\r\n", equals);
  return from < to ? answer.substr(from, to - from) : "";
}
// The slot of the record that an answer reports, while the POS has not said its word; -1 otherwise.
int Settlement::UndecidedSlot(const std::string& answer) const {
  int slot = SlotOf(journals_.ring(), ReferenceIn(answer));
  return slot >= 0 && !DecidedOn(slot) ? slot : -1;
}
// The same, if the POS has never read the answer. After a power cut nobody knows that: its word is waited for.
int Settlement::UnreadSlot(const std::string& answer) const {
  int slot = UndecidedSlot(answer);
  return slot >= 0 && OfThisBoot(slot) && options_.posDeletesAnswers ? slot : -1;
}
bool Settlement::OfThisBoot(int slot) const {
  return journals_.ring().slots[std::size_t(slot)].bootMark == options_.bootMark;
}

bool Settlement::TakeBack(const std::string& file) {
  return Guarded(kNoAnswer, [&] { return SortAnswers(), ClearPlace(file), 0; }) == 0;
}
// Also before each answer: it must not take the place of one that says "approved" and was never read.
void Settlement::ClearPlace(const std::string& file) {
  auto answer = disk_.Read(file);
  if (!answer) return;
  int slot = UnreadSlot(*answer);
  slot < 0 ? disk_.Delete(file) : TakeAway(file, slot);
}
void Settlement::TakeAway(const std::string& file, int slot) {
  unread_ = {file + TemporaryEnding(slot), slot};
  try {
    disk_.Rename(file, unread_->temporary);  // T1
  } catch (const std::system_error&) {
    // the POS has taken it at this moment, or it still lies there: what follows tells
  }
  Withdraw();  // T2, T3
  if (disk_.Read(file)) throw std::runtime_error("an unread answer cannot be taken back");
}

void Settlement::NewRequest() {
  delivery_.Stop();
  sales_.clear();
  running_.clear();
  undone_ = advice_ = false;
  confirmed_.clear();
  parts_ = 0;
  references_.clear();
}

// ---- start

std::uint32_t BootMark() {
  std::ifstream file("/proc/sys/kernel/random/boot_id");
  std::string id;
  static const auto otherwise = std::uint32_t(Number(RandomBytes(4)));
  return std::getline(file, id) ? Crc32(id) : otherwise;
}

bool Settlement::Start(const SettlementOptions& options) {
  options_ = options;
  started_ = false;
  unread_.reset();  // the files tell
  NewRequest();
  try {
    for (auto& name : journals_.Load(options_.folder, options_.key))  // B1
      surroundings_.Audit('4', name + " cannot be read and is put aside");
    unsorted_ = options_.answers;
    SortAnswers();                                          // B2, B3
    for (int address = 0; address < kAddresses; ++address)  // B4
      if (journals_.undo(address) && journals_.Covers(journals_.undo(address)->transaction))
        journals_.DropUndo(address);
    started_ = true;
  } catch (const std::exception& fault) {
    Report(fault);
  }
  return started_;
}
// The second POS may be switched off, with its folders. The first one sells meanwhile.
void Settlement::SortAnswers() {
  std::erase_if(unsorted_, [&](auto& answer) {
    try {
      return SortTemporaryAnswers(answer), true;
    } catch (const std::system_error& fault) {
      if (answer == options_.answers[0]) throw;
      if (!started_) Report(fault);
      return false;
    }
  });
}
void Settlement::AddAnswers(const std::vector<std::string>& answers, bool posDeletesAnswers) {
  options_.posDeletesAnswers &= posDeletesAnswers;  // one that was read before may still lie there
  for (auto& answer : answers)
    if (std::ranges::count(options_.answers, answer) == 0) options_.answers.push_back(answer);
}
// What a crash has left on the way to the POS
void Settlement::SortTemporaryAnswers(const std::string& answer) {
  auto folder = FolderOf(answer);
  disk_.SyncFolder(folder);
  for (auto& name : disk_.Files(folder)) {
    auto temporary = folder + name;
    int number = kSlots;
    while (number >= 0 && strcasecmp(temporary.c_str(), (answer + TemporaryEnding(number)).c_str()) != 0) --number;
    if (number < 0) continue;
    int slot = UndecidedSlot(disk_.Read(temporary).value_or(""));
    if (slot >= 0 && !OfThisBoot(slot)) {  // the power was cut, and the POS may have read it
      disk_.Rename(temporary, answer);
      continue;
    }
    if (slot >= 0) journals_.SetState(slot, Slot::Kept);  // it never was in its place
    disk_.Delete(temporary);                              // B3
  }
  disk_.SyncFolder(folder);
}

// ---- what is owed to the host

std::vector<Debt> Settlement::Owed() const {
  std::vector<Debt> owed;
  for (int address = 0; address < kAddresses; ++address)
    if (journals_.undo(address)) owed.push_back({Debt::OfUndo, address});
  for (int slot = 0; slot < kSlots; ++slot) {
    if (journals_.decision(slot))
      owed.push_back({Debt::OfDecision, slot});
    else if (journals_.ring().slots[std::size_t(slot)].state == Slot::Kept)
      owed.push_back({Debt::OfRecord, slot});
  }
  std::erase_if(owed, [&](auto& debt) { return std::ranges::count(sales_, debt, DebtOf) > 0; });
  // What a former host is owed comes last, each in its turn. Where it has moved only confirmations count, so they come
  // first after a start, which may be a short one.
  std::ranges::stable_sort(owed, {}, [&](auto& debt) {
    int turn = delivery_.Turn(debt);
    bool confirms = debt.kind == Debt::OfDecision && journals_.decision(debt.place)->confirm;
    return std::pair(turn, turn == 0 && !confirms);
  });
  return owed;
}

int Settlement::DeliverOwed() {
  int left = 0;
  Guarded(0, [&] {
    for (auto& debt : Owed())
      if (!delivery_.LeftAlone(debt)) delivery_.Begin(debt);
    left = int(std::ranges::count_if(Owed(), [&](auto& debt) { return delivery_.IsFormer(debt); }));
    return 0;
  });
  return left;
}
void Settlement::IdleStep() {
  if (surroundings_.Time() < idleAgain_) return;
  int result = Guarded(kNotKept, [&] { return SortAnswers(), delivery_.Step(Owed()), 0; });
  if (result == kNotKept) idleAgain_ = surroundings_.Time() + std::chrono::minutes(1);  // the disk refuses
}

// What is undone or about to be undone is not to be printed again.
void Settlement::DropReceipts() {
  for (int slot = 0; slot < kSlots; ++slot) {
    auto& record = journals_.ring().slots[std::size_t(slot)];
    auto& dropped = droppedReceipts_[std::size_t(slot)];
    bool live = std::ranges::count(sales_, slot, &Sale::slot) > 0;
    if (record.state == Slot::Free || live || DecidedOn(slot) != false || dropped == record.digits) continue;
    dropped = record.digits;
    try {
      surroundings_.Undone(ReferenceOf(slot, record.digits));
    } catch (const std::exception& fault) {
      Report(fault);
    }
  }
}

}  // namespace hostlink
