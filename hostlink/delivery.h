// Tells the host what it is owed: confirmations and undos, one exchange at a time. What it has not answered stays owed.
#pragma once

#include <array>
#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "hostlink/codec.h"
#include "hostlink/journals.h"

namespace hostlink {

inline constexpr std::uint16_t kConfirmation = 130;  // code of the message

// The line to the host, for the confirmations and undos.
class HostLine {
 public:
  virtual ~HostLine() = default;
  // Begins an exchange with the host that holds `sale`, and ends an earlier one. Never blocks: connecting is part of
  // the waiting. Where the shop has other addresses now and the former one is silent, those get the message.
  // `settles`: their reply counts also when they do not know the sale: as a refusal.
  virtual void Send(const Transaction& sale, const Message& message, bool settles) = 0;
  // The place of its host in the settings, which may be another one by now. -1: it is none of the shop's any more
  virtual int PlaceOf(const Transaction& sale) { return sale.address; }
  // Good: result "00"; Refused: any other result; Unsure: only hosts have replied that may not know the sale
  enum class State { Waiting, Good, Refused, Silent, Unsure };
  virtual State Poll() = 0;  // never blocks, and does not stay Waiting for ever
  virtual void Close() = 0;  // gives the exchange up
};

// What the settlement needs from the rest of the library.
class Surroundings {
 public:
  using Clock = std::chrono::steady_clock;

  virtual ~Surroundings() = default;
  virtual std::string Data() = 0;  // fields 10246, 20035 and 10216 as they stand, parted by zero bytes
  virtual void SetReference(const std::string& reference) = 0;  // field 1024
  virtual void Undone(const std::string& reference) = 0;  // its receipt is not to be reprinted. May come more than once
  virtual void Audit(char type, const std::string& text) = 0;  // '3' journals, '4' faults that need a person
  virtual void Wait() = 0;                                     // 10 ms between two polls, in which the screen lives
  virtual Clock::time_point Time() { return Clock::now(); }
};

struct Debt {  // a journal that the host has to hear of
  enum Kind { OfUndo, OfDecision, OfRecord } kind;
  int place;  // address, or slot

  bool operator==(const Debt&) const = default;
};

class Delivery {
 public:
  Delivery(Journals& journals, HostLine& line, Surroundings& surroundings)
      : journals_(journals), line_(line), surroundings_(surroundings) {}

  // Waits for the host; true when nothing of it is owed any more. An address that was silent is left alone for a
  // minute, unless a new sale needs it.
  bool Deliver(const Debt& debt, bool needed = false);
  bool LeftAlone(const Debt& debt);
  bool IsFormer(const Debt& debt) const;  // owed to a host that is none of the shop's any more
  int Turn(const Debt& debt) const;       // of those: 0, or the higher the later it was tried in vain. -1: all others
  // Waits two seconds at most; Step() does the rest.
  void Begin(const Debt& debt);

  void Step(const std::vector<Debt>& owed);  // one poll of what is under way, or the beginning of the next
  void Stop();

 private:
  struct Notice {
    std::uint16_t code;
    std::vector<Transaction> transactions;
    std::string data;
  };
  struct Exchange {
    Debt debt;
    bool needed = false;
    std::size_t transaction = 0;
    bool refused = false, unheard = false;
  };
  Notice NoticeOf(const Debt& debt) const;
  Surroundings::Clock::time_point& AloneUntil(const Transaction& transaction);
  void LeaveAlone(const Debt& debt, std::size_t transaction);
  bool IsStale(const Debt& debt) const;
  void Send(const Exchange& next);
  enum class Progress { UnderWay, Settled, Silent };
  Progress Poll();
  void Settle(const Exchange& done);

  Journals& journals_;
  HostLine& line_;
  Surroundings& surroundings_;
  std::optional<Exchange> now_;
  std::vector<Debt> unheard_;
  // By place in the settings; behind those by mark, for former hosts
  std::array<Surroundings::Clock::time_point, kAddresses + 256> aloneUntil_{};
};

}  // namespace hostlink
