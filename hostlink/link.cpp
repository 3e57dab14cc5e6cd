#include "hostlink/link.h"

#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <thread>

#include "hostlink/wiped_memory.h"
#include "platform/base/base.h"

namespace hostlink {

using namespace std::chrono_literals;
using namespace std::string_literals;

static void (*screen)() = nullptr;
void UseWait(void (*wait)()) { screen = wait; }
void Wait() {
  if (screen) {
    // What goes wrong on the screen must not end the exchange: the host may have the sale already
    Border("KalvorDefineEspera", [] {
      screen();
      return 0;
    });
  }
  std::this_thread::sleep_for(10ms);
}

// A host in the same building is there in a moment: a wait of 10 ms would be the longest part of the exchange.
static bool IsNear(int socket, short event) {
  constexpr int kMoment = 2;  // ms
  pollfd waiting{socket, event, 0};
  return poll(&waiting, 1, kMoment) != 0;
}

// ---- connecting

struct Exchange::Lookup {
  addrinfo *found = nullptr, *next = nullptr;
  std::atomic<bool> done = false;
  ~Lookup() {
    if (found) freeaddrinfo(found);
  }
  bool Find(const std::string& name, int port, int flags) {
    addrinfo hints{};
    hints.ai_socktype = SOCK_STREAM;
    hints.ai_flags = AI_NUMERICSERV | flags;
    bool good = getaddrinfo(name.c_str(), std::to_string(port).c_str(), &hints, &found) == 0;
    next = found;
    return good;
  }
};

void Exchange::Begin(int address) {
  Close();
  address_ = address;
  fault_ = "no such address";
  in_.clear();
  out_.clear();
  state_ = State::Broken;
  if (address < 0 || std::size_t(address) >= line_.addresses.size() || line_.addresses[std::size_t(address)].empty())
    return;
  state_ = State::Waiting;
  until_ = Clock::now() + std::chrono::seconds(line_.connectTime);
  replyTime_ = line_.replyTime;
  lookup_ = std::make_shared<Lookup>();
  const auto& name = line_.addresses[std::size_t(address)];
  if (lookup_->Find(name, line_.port, AI_NUMERICHOST)) {
    lookup_->done = true;
  } else {  // the system may look for a name for many seconds, in which nothing else would run
    std::thread([lookup = lookup_, name, port = line_.port] {
      lookup->Find(name, port, 0);
      lookup->done = true;
    }).detach();
  }
}

bool Exchange::Connecting() {
  if (!lookup_->done) return true;
  if (socket_ >= 0) {
    if (!IsNear(socket_, POLLOUT)) return true;
    int error = 0;
    socklen_t size = sizeof error;
    getsockopt(socket_, SOL_SOCKET, SO_ERROR, &error, &size);
    if (error == 0) {
      lookup_.reset();
      until_ = Clock::now() + std::chrono::seconds(replyTime_);
      return true;
    }
    CloseSocket();
  }
  while (auto* to = lookup_->next) {
    lookup_->next = to->ai_next;
    socket_ = socket(to->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (socket_ >= 0 && (connect(socket_, to->ai_addr, to->ai_addrlen) == 0 || errno == EINPROGRESS))
      return Connecting();
    CloseSocket();
  }
  return false;
}

bool Exchange::Connect(int address) {
  Begin(address);
  while (state_ == State::Waiting && lookup_) {
    Poll();
    if (lookup_) Wait();
  }
  return state_ == State::Waiting;
}
int Exchange::ConnectAny() {
  int first = line_.firstAddress, count = int(line_.addresses.size());
  for (int i = 0; i < count; ++i) {
    int address = (first + i) % count;
    if (!line_.addresses[std::size_t(address)].empty() && Connect(address)) return line_.firstAddress = address;
  }
  return -1;
}

// ---- the message and its reply

void Exchange::Send(const Message& request) {
  out_ = PackFrame(line_.key, request.header, request.body);
  request_ = request.header;
  constexpr int kOwnCodes[] = {1, 2, 130, 131};
  bool own = request_.kind == Kind::Advice || std::ranges::count(kOwnCodes, request_.code) > 0;
  replyTime_ = own ? line_.ownTime : line_.hostTime > 0 ? line_.hostTime + line_.hostTime * 3 / 10 : line_.replyTime;
  if (!lookup_) until_ = Clock::now() + std::chrono::seconds(replyTime_);
  if (Poll() == State::Waiting && !lookup_) IsNear(socket_, POLLIN);  // the next Poll finds the reply
}

bool Exchange::Transmit() {
  while (!out_.empty()) {
    auto sent = send(socket_, out_.data(), out_.size(), MSG_NOSIGNAL);
    if (sent < 0) return errno == EAGAIN || errno == EINTR;
    out_.erase(0, std::size_t(sent));
  }
  return true;
}

Exchange::State Exchange::Receive() {
  // First the two bytes that say how long the block is, then the block, however many pieces they come in
  while (in_.size() < 2 || in_.size() < 2 + BlockSize(in_)) {
    char piece[kLargestBlock];
    auto size = recv(socket_, piece, 2 + BlockSize(in_) - in_.size(), 0);
    if (size < 0 && (errno == EAGAIN || errno == EINTR)) return State::Waiting;
    if (size < 0) return End(State::Broken, "receiving: "s + std::strerror(errno));
    if (size == 0) return End(State::Broken, "closed by the host after " + std::to_string(in_.size()) + " bytes");
    in_.append(piece, std::size_t(size));
  }
  std::string fault;
  auto reply = UnpackFrame(line_.key, std::string_view(in_).substr(2), fault);
  if (reply && !Answers(reply->header, request_)) fault = "the reply belongs to another message";
  if (!fault.empty()) return End(State::Broken, fault);
  reply_ = std::move(*reply);
  if (reply_.header.timeOut > 0) line_.hostTime = std::min<int>(reply_.header.timeOut, 3600);
  return End(State::Replied, "");
}

Exchange::State Exchange::Poll() {
  if (state_ != State::Waiting) return state_;
  if (lookup_ && !Connecting()) return End(State::Broken, "no connection");
  if (!lookup_ && !out_.empty() && !Transmit()) return End(State::Broken, "sending: "s + std::strerror(errno));
  if (!lookup_ && Receive() != State::Waiting) return state_;
  if (Clock::now() < until_) return State::Waiting;
  return lookup_ ? End(State::Broken, "no connection in time") : End(State::TimedOut, "no reply in time");
}

int Exchange::SecondsLeft() const {
  return int(std::max(std::chrono::ceil<std::chrono::seconds>(until_ - Clock::now()), 0s).count());
}

Exchange::State Exchange::End(State state, std::string fault) {
  HangUp();
  // A program that hangs, or a gateway before a dead host, takes each connection. The next message goes elsewhere.
  if (state != State::Replied && line_.firstAddress == address_)
    line_.firstAddress = (address_ + 1) % int(line_.addresses.size());
  fault_ = std::move(fault);
  return state_ = state;
}
void Exchange::Close() {
  HangUp();
  Wipe(reply_.body);
  state_ = State::Broken;
}
void Exchange::HangUp() {
  CloseSocket();
  lookup_.reset();
}
void Exchange::CloseSocket() {
  if (socket_ >= 0) close(socket_);
  socket_ = -1;
}

}  // namespace hostlink
