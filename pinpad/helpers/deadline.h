// The end of a wait for a serial line or a socket.
#pragma once

#include <poll.h>

#include <algorithm>
#include <cerrno>
#include <chrono>

namespace pinpad {

class Deadline {
 public:
  explicit Deadline(long long ms) : end_(Clock::now() + std::chrono::milliseconds(ms)) {}
  int Left() const {  // ms
    return int(std::max<long long>(0, std::chrono::ceil<std::chrono::milliseconds>(end_ - Clock::now()).count()));
  }
  bool Passed() const { return Left() == 0; }

  bool Awaits(int file, short events) const {  // true: ready for them, or broken
    pollfd wanted{file, events, 0};
    int ready;
    do ready = poll(&wanted, 1, Left());
    while (ready < 0 && errno == EINTR);
    return ready > 0;
  }

 private:
  using Clock = std::chrono::steady_clock;
  Clock::time_point end_;
};

}  // namespace pinpad
