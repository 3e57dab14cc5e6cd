// The line to the host: one message and its reply at a time, each over a connection of its own.
#pragma once

#include <array>
#include <chrono>
#include <memory>
#include <string>

#include "hostlink/codec.h"

namespace hostlink {

struct Line {
  std::array<std::string, 3> addresses;  // names or numbers; an empty one is not used
  int port = 4096;
  int connectTime = 10, replyTime = 45, ownTime = 15;  // seconds; ownTime for what the library sends itself
  Key key{};

  int hostTime = 0;      // seconds, as the host last asked for them; 0: never
  int firstAddress = 0;  // to try: the one that worked last. One that stays silent comes after all others
};

// Lets the screen live for 10 ms. Every loop of the library that waits calls it.
void Wait();
void UseWait(void (*wait)());  // null: only sleeps

class Exchange {
 public:
  enum class State { Waiting, Replied, TimedOut, Broken };

  explicit Exchange(Line& line) : line_(line) {}
  ~Exchange() { Close(); }
  Exchange(const Exchange&) = delete;

  bool Connect(int address);  // waits at most `connectTime`; false also for an address that is not configured
  int ConnectAny();           // the address that worked last, then the others; its number, or -1
  void Begin(int address);    // the same as Connect, but the waiting is left to Poll

  // From here on the host may have the message. Throws only before the first byte has left.
  void Send(const Message& request);
  State Poll();  // never blocks. Once it is not Waiting any more, the connection is closed
  int SecondsLeft() const;
  void Close();  // gives up and forgets the reply; what was sent may have been done

  const Message& Reply() const { return reply_; }      // after Replied
  const std::string& Fault() const { return fault_; }  // after TimedOut and Broken: what was wrong, for the trace

 private:
  struct Lookup;
  using Clock = std::chrono::steady_clock;
  bool Connecting();  // one step; false: no address answers
  bool Transmit();
  State Receive();
  State End(State state, std::string fault);
  void HangUp();
  void CloseSocket();

  Line& line_;
  std::shared_ptr<Lookup> lookup_;  // while connecting
  int socket_ = -1, address_ = 0, replyTime_ = 0;
  Header request_;
  Message reply_;
  std::string out_, in_, fault_;
  Clock::time_point until_{};
  State state_ = State::Broken;
};

}  // namespace hostlink
