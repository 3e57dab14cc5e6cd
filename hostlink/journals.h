// The state files of the settlement: what they hold and how they change. After a crash each of them holds the old or
// the new content, and what the disk refused is put right before anything else is done.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "hostlink/codec.h"
#include "hostlink/disk.h"

namespace hostlink {

inline constexpr int kAddresses = 3, kSlots = 20;
inline constexpr std::size_t kMostTransactions = 8, kMostData = 792;

struct Transaction {       // as the host knows it
  int address = 0;         // 0 to 2: the number of the address that got it
  std::uint16_t code = 0;  // of the message
  std::uint32_t number = 0;
  std::string store, terminal;  // as in the header of the message
  std::uint8_t host = 0;        // a mark of that address's name: the shop may have another one there now. 0: unknown

  bool operator==(const Transaction&) const = default;
};

struct Undo {  // owed for a message that was sent, until something else is known of it
  Transaction transaction;
  std::string data;      // goes with every confirmation and undo
  bool replied = false;  // the host holds it. Only memory knows that
};

struct Slot {  // what one answer covers
  enum State : std::uint8_t {
    Free,
    Kept,  // approved, not answered yet: to be undone, unless an answer takes it over
    Told,  // an answer with "approved" exists: the POS's word decides
    Confirmed,
    Undone,  // both settled; it stays to recognise a word that is repeated
  };
  State state = Free;
  std::uint32_t counter = 0, bootMark = 0, time = 0;
  std::string digits;  // of its reference
  std::vector<Transaction> transactions;
  std::string data;
};
struct Ring {
  std::uint32_t number = 0;   // no message has had this sequence number, nor a larger one
  std::uint32_t counter = 0;  // of records
  std::array<Slot, kSlots> slots;
};
std::string DigitsOf(const Slot& record);                      // 16: 8 of its boot mark and transactions, its counter
std::string ReferenceOf(int slot, const std::string& digits);  // what the POS gives back with its word
bool IsReference(const std::string& text);                     // of a record now or long ago
int SlotOf(const Ring& ring, const std::string& reference);    // -1: not in the ring
bool HasLeft(const Ring& ring, const std::string& reference);  // of those: was in it. Another folder's never was
std::uint32_t TimeOf(const Ring& ring);  // for its next record. Never before the last one's: a clock may be set back

struct Decision {  // to be carried out, whatever happens
  bool confirm = false;
  std::string digits;  // of the record that it settles; kNoRecord: none
  std::vector<Transaction> transactions;
  std::string data;
};
inline constexpr char kNoRecord[] = "0000000000000000";

// Whole files
std::string Pack(const Key& key, const Undo& undo);
std::string Pack(const Key& key, const Ring& ring);
std::string Pack(const Key& key, const Decision& decision);
bool Unpack(const Key& key, std::string_view file, Undo& undo);  // false: it was not written like that
bool Unpack(const Key& key, std::string_view file, Ring& ring);
bool Unpack(const Key& key, std::string_view file, Decision& decision);

// What is set here is on the disk on return. Every change throws std::system_error when the disk refuses: what was to
// be written does not count then, what was to be deleted does not count any more, and the file is put right before the
// next change.
class Journals {
 public:
  explicit Journals(Disk& disk) : disk_(disk) {}

  // Syncs and reads them all; gives the names of those that cannot be read. They are put aside as ".bad".
  std::vector<std::string> Load(const std::string& folder, const Key& key);

  const Ring& ring() const { return *ring_.value; }
  const std::optional<Undo>& undo(int address) const { return undos_[std::size_t(address)].value; }
  const std::optional<Decision>& decision(int slot) const { return decisions_[std::size_t(slot)].value; }
  // The decision on the record of a slot, which may hold one on other transactions instead
  const Decision* DecisionOnRecord(int slot) const;
  // A damaged decision on it was put aside, and nobody knows any more which one it was.
  bool HasLostDecision(int slot) const;
  void ForgetLostDecision(int slot);                  // the next record has nothing to do with it
  bool Covers(const Transaction& transaction) const;  // it stands in a record or in a decision

  void SetState(int slot, Slot::State state);
  void Set(Ring ring);
  void SetUndo(int address, Undo undo);
  void SetDecision(int slot, Decision decision);
  enum class Outcome { Done, Refused };  // Refused by the host: the file is put aside as ".rej"
  void DropUndo(int address, Outcome outcome = Outcome::Done);
  void DropDecision(int slot, Outcome outcome = Outcome::Done);

  void MarkReplied(int address) { undos_[std::size_t(address)].value->replied = true; }

  void WriteDoubtful();  // puts right what the disk refused

  // Of the next message. None comes twice, whatever happens to the process or to the files.
  std::uint32_t NextNumber();

 private:
  template <class T>
  struct File {
    std::string name;
    std::optional<T> value;
    bool inDoubt = false;  // the file may hold something else than `value`
  };
  template <class T>
  void Read(File<T>& file, std::vector<std::string>& damaged);
  template <class T>
  void Write(File<T>& file);
  template <class T>
  void Change(File<T>& file, T value);
  template <class T>
  void Drop(File<T>& file, Outcome outcome);
  void PutAside(const std::string& name, const char* ending);

  Disk& disk_;
  std::string folder_;
  Key key_{};
  std::uint32_t number_ = 0;
  File<Ring> ring_{{}, Ring{}};
  std::array<File<Undo>, kAddresses> undos_;
  std::array<File<Decision>, kSlots> decisions_;
};

}  // namespace hostlink
