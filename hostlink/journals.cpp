#include "hostlink/journals.h"

#include <mbedtls/sha256.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <exception>
#include <ranges>
#include <utility>

namespace hostlink {

// ---- contents

static constexpr std::size_t kTransactionSize = 24, kSlotSize = 1040, kDigits = 16;

static std::string Filled(std::string text, std::size_t size, char with = '\0') {
  text.resize(size, with);
  return text;
}
static std::string PackTransactions(const std::vector<Transaction>& transactions) {
  std::string bytes;
  for (auto& t : transactions)
    bytes += Bytes(std::uint64_t(t.address), 1) + Bytes(t.host, 1) + Bytes(t.code, 2) + Bytes(t.number, 4) +
             Filled(t.store, 8, ' ') + Filled(t.terminal, 8, ' ');
  return bytes;
}
static bool UnpackTransactions(std::string_view bytes, std::vector<Transaction>& transactions) {
  for (; bytes.size() >= kTransactionSize; bytes.remove_prefix(kTransactionSize)) {
    transactions.push_back(
        {int(bytes[0]), std::uint16_t(Number(bytes.substr(2, 2))), std::uint32_t(Number(bytes.substr(4, 4))),
            std::string(bytes.substr(8, 8)), std::string(bytes.substr(16, 8)), std::uint8_t(bytes[1])});
    if (transactions.back().address < 0 || transactions.back().address >= kAddresses) return false;
  }
  return bytes.empty();
}

// A sealed block behind its length; what follows it stays in `file`.
static std::string PackBlock(const Key& key, std::string_view data) {
  auto block = Seal(key, data);
  return Bytes(block.size(), 2) + block;
}
static std::optional<std::string> TakeBlock(const Key& key, std::string_view& file) {
  if (file.size() < 2) return {};
  auto size = Number(file.substr(0, 2));
  if (file.size() < 2 + size) return {};
  auto data = Open(key, file.substr(2, size));
  file.remove_prefix(2 + size);
  return data;
}

std::string Pack(const Key& key, const Undo& undo) {
  return PackBlock(key, PackTransactions({undo.transaction})) + Bytes(undo.data.size(), 2) + undo.data;
}
bool Unpack(const Key& key, std::string_view file, Undo& undo) {
  auto block = TakeBlock(key, file);
  std::vector<Transaction> transactions;
  if (!block || !UnpackTransactions(*block, transactions) || transactions.size() != 1) return false;
  undo.transaction = transactions[0];
  // The undo counts, whatever became of the data behind it.
  undo.data = file.substr(std::min<std::size_t>(2, file.size()), Number(file.substr(0, 2)));
  return true;
}

std::string Pack(const Key& key, const Ring& ring) {
  auto data = Bytes(ring.number, 4) + Bytes(ring.counter, 4);
  for (auto& r : ring.slots)
    data += Bytes(r.state, 1) + Bytes(r.transactions.size(), 1) + Bytes(r.data.size(), 2) + Bytes(r.counter, 4) +
            Bytes(r.bootMark, 4) + Bytes(r.time, 4) + Filled(r.digits, kDigits) +
            Filled(PackTransactions(r.transactions), kMostTransactions * kTransactionSize) +
            Filled(r.data, kMostData + 24);
  return PackBlock(key, data) + Bytes(0, 2);
}
bool Unpack(const Key& key, std::string_view file, Ring& ring) {
  auto block = TakeBlock(key, file);
  if (!block || block->size() != 8 + kSlots * kSlotSize) return false;
  std::string_view data(*block);
  ring = {std::uint32_t(Number(data.substr(0, 4))), std::uint32_t(Number(data.substr(4, 4))), {}};
  data.remove_prefix(8);
  for (auto& r : ring.slots) {
    auto state = Number(data.substr(0, 1)), count = Number(data.substr(1, 1)), size = Number(data.substr(2, 2));
    if (state > Slot::Undone || count > kMostTransactions || size > kMostData) return false;
    r.state = Slot::State(state);
    r.counter = std::uint32_t(Number(data.substr(4, 4)));
    r.bootMark = std::uint32_t(Number(data.substr(8, 4)));
    r.time = std::uint32_t(Number(data.substr(12, 4)));
    if (r.state != Slot::Free) r.digits = data.substr(16, kDigits);
    if (!UnpackTransactions(data.substr(32, count * kTransactionSize), r.transactions)) return false;
    r.data = data.substr(224, size);
    data.remove_prefix(kSlotSize);
  }
  return true;
}

std::string Pack(const Key& key, const Decision& decision) {
  return PackBlock(key, Bytes(decision.confirm ? 1 : 2, 1) + Bytes(decision.transactions.size(), 1) +
                            Bytes(decision.data.size(), 2) + Filled(decision.digits, kDigits) +
                            PackTransactions(decision.transactions) + decision.data);
}
bool Unpack(const Key& key, std::string_view file, Decision& decision) {
  auto block = TakeBlock(key, file);
  if (!block || block->size() < 4 + kDigits) return false;
  std::string_view data(*block);
  auto word = Number(data.substr(0, 1)), count = Number(data.substr(1, 1)), size = Number(data.substr(2, 2));
  auto transactions = count * kTransactionSize;
  if (word < 1 || word > 2 || data.size() != 4 + kDigits + transactions + size) return false;
  decision.confirm = word == 1;
  decision.digits = data.substr(4, kDigits);
  decision.data = data.substr(4 + kDigits + transactions);
  return UnpackTransactions(data.substr(4 + kDigits, transactions), decision.transactions);
}

// ---- references

static std::string Numbered(const char* before, int number, const char* behind = "") {
  char text[32];
  std::snprintf(text, sizeof text, "%s%02d%s", before, number, behind);
  return text;
}
std::string DigitsOf(const Slot& record) {
  auto named = Bytes(record.counter, 4) + Bytes(record.bootMark, 4) + PackTransactions(record.transactions);
  std::uint8_t hash[32];
  mbedtls_sha256_ret(reinterpret_cast<const std::uint8_t*>(named.data()), named.size(), hash, 0);
  char digits[kDigits + 1];
  std::snprintf(digits, sizeof digits, "%08X%08X", unsigned(Number({reinterpret_cast<const char*>(hash), 4})),
      unsigned(record.counter));
  return digits;
}
std::string ReferenceOf(int slot, const std::string& digits) { return Numbered("", slot) + digits; }
bool IsReference(const std::string& text) {
  auto isSlot = [&](int slot) { return text.starts_with(ReferenceOf(slot, "")); };
  return text.size() == 2 + kDigits && text.find_first_not_of("0123456789ABCDEF") == text.npos &&
         std::ranges::any_of(std::views::iota(0, kSlots), isSlot);
}
int SlotOf(const Ring& ring, const std::string& reference) {
  for (int slot = 0; slot < kSlots; ++slot) {
    auto& record = ring.slots[std::size_t(slot)];
    if (record.state != Slot::Free && reference == ReferenceOf(slot, record.digits)) return slot;
  }
  return -1;
}
// It leaves when a later record takes its slot. One that another folder has made, or this one since the copy was made
// that now stands in its place, counts as far as the record there or further. Earlier versions gave no counter but 8
// digits by chance: those are behind it as good as always.
bool HasLeft(const Ring& ring, const std::string& reference) {
  constexpr std::uint32_t kFurther = 1'000'000;  // than any shop gets
  if (!IsReference(reference) || ring.counter <= kSlots) return false;
  auto slot = std::stoul(reference.substr(0, 2)), counter = std::stoul(reference.substr(2 + kDigits / 2), nullptr, 16);
  return std::uint32_t(counter) - ring.slots[slot].counter >= kFurther;
}
std::uint32_t TimeOf(const Ring& ring) {
  return std::max(std::uint32_t(std::time(nullptr)), std::ranges::max(ring.slots, {}, &Slot::time).time);
}

// ---- files

// A start takes the time for its first number, unless the file says that they are further. A copy of the folder that is
// put back must begin behind all those that the host has seen since, so they never run far ahead of the clock.
static constexpr std::uint32_t kAhead = 4;

template <class T>
void Journals::Read(File<T>& file, std::vector<std::string>& damaged) {
  file.value.reset();
  file.inDoubt = false;
  auto content = disk_.Read(folder_ + file.name);
  if (!content) return;
  disk_.Sync(folder_ + file.name);  // a process that was killed may have written it and gone no further
  if (Unpack(key_, *content, file.value.emplace())) return;
  file.value.reset();
  PutAside(file.name, ".bad");
  damaged.push_back(file.name);
}
std::vector<std::string> Journals::Load(const std::string& folder, const Key& key) {
  folder_ = folder;
  key_ = key;
  std::vector<std::string> damaged;
  ring_.name = "KalvorConf.bin";
  Read(ring_, damaged);
  if (!ring_.value) ring_.value.emplace();
  for (int i = 0; i < kAddresses; ++i) {
    undos_[std::size_t(i)].name = Numbered("_dsftran", i, ".bin");
    Read(undos_[std::size_t(i)], damaged);
  }
  for (int i = 0; i < kSlots; ++i) {
    decisions_[std::size_t(i)].name = Numbered("_fectran", i, ".bin");
    Read(decisions_[std::size_t(i)], damaged);
  }
  disk_.SyncFolder(folder_);
  number_ = std::max(ring().number, std::uint32_t(std::time(nullptr)));  // the time, should the file have been lost
  return damaged;
}

const Decision* Journals::DecisionOnRecord(int slot) const {
  auto& decision = this->decision(slot);
  return decision && decision->digits == ring().slots[std::size_t(slot)].digits ? &*decision : nullptr;
}

bool Journals::HasLostDecision(int slot) const {
  return disk_.Read(folder_ + Numbered("_fectran", slot, ".bad")).has_value();
}
void Journals::ForgetLostDecision(int slot) {
  if (HasLostDecision(slot)) disk_.Delete(folder_ + Numbered("_fectran", slot, ".bad"));
}

void Journals::SetState(int slot, Slot::State state) {
  auto changed = ring();
  auto& record = changed.slots[std::size_t(slot)];
  record.state = state;
  record.time = TimeOf(ring());
  Set(std::move(changed));
}

bool Journals::Covers(const Transaction& transaction) const {
  auto has = [&](auto& holder) { return std::ranges::count(holder.transactions, transaction) > 0; };
  return std::ranges::any_of(ring().slots, has) ||
         std::ranges::any_of(decisions_, [&](auto& file) { return file.value && has(*file.value); });
}

template <class T>
void Journals::Write(File<T>& file) {
  if (file.value) {
    Store(disk_, folder_ + file.name, Pack(key_, *file.value));
  } else {
    disk_.Delete(folder_ + file.name);
    disk_.SyncFolder(folder_);
  }
  file.inDoubt = false;
}
template <class T>
void Journals::Change(File<T>& file, T value) {
  WriteDoubtful();
  auto before = std::exchange(file.value, std::move(value));
  file.inDoubt = true;
  try {
    Write(file);
  } catch (const std::exception&) {
    file.value = std::move(before);
    throw;
  }
}
template <class T>
void Journals::Drop(File<T>& file, Outcome outcome) {
  if (!file.value) return;
  file.value.reset();
  file.inDoubt = true;
  if (outcome == Outcome::Refused) PutAside(file.name, ".rej");
  WriteDoubtful();
}
void Journals::Set(Ring ring) {
  ring.number = std::max(ring.number, number_ + kAhead);  // costs nothing here
  Change(ring_, std::move(ring));
}
void Journals::SetUndo(int address, Undo undo) { Change(undos_[std::size_t(address)], std::move(undo)); }
void Journals::SetDecision(int slot, Decision decision) { Change(decisions_[std::size_t(slot)], std::move(decision)); }
void Journals::DropUndo(int address, Outcome outcome) { Drop(undos_[std::size_t(address)], outcome); }
void Journals::DropDecision(int slot, Outcome outcome) { Drop(decisions_[std::size_t(slot)], outcome); }

void Journals::PutAside(const std::string& name, const char* ending) {
  disk_.Rename(folder_ + name, folder_ + name.substr(0, name.find('.')) + ending);
}

void Journals::WriteDoubtful() {
  auto mend = [this](auto& file) {
    if (file.inDoubt) Write(file);
  };
  mend(ring_);
  for (auto& file : undos_) mend(file);
  for (auto& file : decisions_) mend(file);
}

std::uint32_t Journals::NextNumber() {
  if (number_ >= ring().number) Set(ring());
  return number_++;
}

}  // namespace hostlink
