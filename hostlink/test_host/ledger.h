// What the test host holds: the transactions that it has booked, and what became of each.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <tuple>

#include "hostlink/codec.h"

namespace hostlink {

class Ledger {
 public:
  enum class State { Open, Confirmed, Undone };
  struct Entry {
    int document = 0;  // 0: an undo came for a transaction that was never seen
    int code = 0;
    State state = State::Open;
  };

  // A file is read when it exists, and rewritten in one step with every change: a line for each transaction,
  // "000042;56;1766700001;confirmed". Throws std::runtime_error for a line that is none.
  explicit Ledger(std::string file);

  // By store, terminal and sequence number; the file knows only the number. Null when there is none
  const Entry* Find(const Header& header, std::uint32_t number) const;
  int Book(const Header& sale);  // its document number
  // What a host answers to a confirmation or an undo: false when it contradicts what was settled, or when there is
  // nothing to confirm. The undo of an unknown transaction is remembered: the sale may still be on its way.
  bool Settle(const Header& header, std::uint32_t number, State state);
  std::string Text() const;

 private:
  using Id = std::tuple<std::uint32_t, std::string, std::string>;
  Id IdOf(const Header& header, std::uint32_t number) const;
  void Save() const;

  std::string file_;
  std::map<Id, Entry> entries_;
  int lastDocument_ = 0;
};

}  // namespace hostlink
