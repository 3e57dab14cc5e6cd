#include "client/http/http_caller.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace client {

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;

constexpr std::size_t kLongestHead = 32 << 10;
constexpr auto kTimeForHead = 3s, kTimeToWrite = 3s, kTimeToRead = 3s;
constexpr auto kTimeToClose = 250ms;

static bool Comes(int socket, short event, Clock::time_point end) {
  pollfd wanted{socket, event, 0};
  auto left = std::chrono::ceil<std::chrono::milliseconds>(end - Clock::now()).count();
  return poll(&wanted, 1, int(std::max<long>(left, 0))) > 0;
}

// A program that is started meanwhile must not inherit it: the caller would never hear that this one has died.
HttpCaller::HttpCaller(int socket) : socket_(socket) { fcntl(socket_, F_SETFD, FD_CLOEXEC); }
HttpCaller::~HttpCaller() { close(socket_); }
bool HttpCaller::HasGone() const { return Comes(socket_, POLLRDHUP, Clock::now()); }

bool HttpCaller::is_readable() const {
  return received_ < kLongestHead && Comes(socket_, POLLIN, begin_ + kTimeForHead);
}
ssize_t HttpCaller::read(char* data, std::size_t size) {
  auto got = is_readable() ? recv(socket_, data, size, MSG_DONTWAIT) : -1;
  if (got > 0) received_ += std::size_t(got);
  return got;
}

bool HttpCaller::is_writable() const { return !broken_ && Comes(socket_, POLLOUT, Clock::now() + kTimeToWrite); }
ssize_t HttpCaller::write(const char* data, std::size_t size) {
  for (std::size_t done = 0; done < size;) {
    auto sent = is_writable() ? send(socket_, data + done, size - done, MSG_NOSIGNAL | MSG_DONTWAIT) : -1;
    broken_ = sent <= 0;
    if (broken_) return -1;
    done += std::size_t(sent);
  }
  return ssize_t(size);
}

// A caller that closes with something unread resets the connection. So would this side, and cut off its own response:
// what the caller has sent besides is read and dropped.
bool HttpCaller::End(const std::function<bool()>& hurry) {
  shutdown(socket_, SHUT_WR);
  char rest[4096];
  ssize_t got = 1;
  for (auto begin = Clock::now(); got > 0 && Clock::now() < begin + (hurry() ? kTimeToClose : kTimeToRead);)
    if (Comes(socket_, POLLIN, Clock::now() + 50ms)) got = recv(socket_, rest, sizeof rest, MSG_DONTWAIT);
  int error = 0;
  socklen_t size = sizeof error;
  return !broken_ && got == 0 && getsockopt(socket_, SOL_SOCKET, SO_ERROR, &error, &size) == 0 && error == 0;
}

}  // namespace client
