#include "pinpad/helpers/bridge/connection.h"

#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <utility>

#include "pinpad/helpers/bridge/bridge.h"
#include "pinpad/helpers/deadline.h"

namespace sarvel {

using pinpad::Deadline;

constexpr int kConnectTime = 10000, kTransferTime = 30000;  // ms

static bool Connects(int socket, const addrinfo& address) {
  if (connect(socket, address.ai_addr, address.ai_addrlen) != 0 && errno != EINPROGRESS) return false;
  int error = 0;
  socklen_t size = sizeof error;
  return Deadline(kConnectTime).Awaits(socket, POLLOUT) &&
         getsockopt(socket, SOL_SOCKET, SO_ERROR, &error, &size) == 0 && error == 0;
}
bool Connection::Open(const std::string& host, int port) {
  if (IsOpen()) return true;
  addrinfo wanted{}, *found = nullptr;
  wanted.ai_family = AF_INET;
  wanted.ai_socktype = SOCK_STREAM;
  if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found) != 0) return false;
  socket_ = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  if (IsOpen() && !Connects(socket_, *found)) Close();
  freeaddrinfo(found);
  return IsOpen();
}
void Connection::Close() {
  if (!IsOpen()) return;
  shutdown(socket_, SHUT_RDWR);
  close(std::exchange(socket_, -1));
}

template <class Move>
int Connection::Transfer(std::size_t size, short event, Move move) {
  Deadline end(kTransferTime);
  for (std::size_t done = 0; done < size;) {
    if (!end.Awaits(socket_, event)) return Close(), kTimeOut;
    auto moved = move(done, size - done);
    if (moved > 0)
      done += std::size_t(moved);
    else if (moved == 0 || (errno != EAGAIN && errno != EINTR))
      return Close(), kFailed;
  }
  return 0;
}
int Connection::Send(std::string_view bytes) {
  // With the signal, a bridge that went away would end the whole client.
  auto out = [&](std::size_t at, std::size_t rest) { return send(socket_, bytes.data() + at, rest, MSG_NOSIGNAL); };
  return Transfer(bytes.size(), POLLOUT, out) == 0 ? 0 : kFailed;
}
int Connection::Receive(std::size_t size, pinpad::Bytes& bytes) {
  bytes.Resize(size);
  return Transfer(
      size, POLLIN, [&](std::size_t at, std::size_t rest) { return recv(socket_, bytes.data() + at, rest, 0); });
}

}  // namespace sarvel
