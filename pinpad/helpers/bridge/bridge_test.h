// For tests: a bridge server on 127.0.0.1. It notes what it hears and agrees to everything, unless it is told
// otherwise.
#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <deque>
#include <mutex>
#include <string>
#include <thread>

#include "pinpad/helpers/bridge/codec.h"
#include "pinpad/helpers/deadline.h"
#include "tests/process/own_port.h"

namespace sarvel {

class TestBridge {
 public:
  explicit TestBridge(int port = OwnPort()) : port_(port) {
    sockaddr_in address{AF_INET, htons(std::uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
    int yes = 1;
    setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    if (bind(listener_, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0)
      throw std::runtime_error("no port");
    listen(listener_, 4);
    thread_ = std::thread([this] { Serve(); });
  }
  ~TestBridge() {
    ends_ = true;
    thread_.join();
    close(listener_);
  }
  int Port() const { return port_; }
  std::string Address() const { return "127.0.0.1:" + std::to_string(port_); }

  static std::string Answer(const std::string& result, const std::string& data = "") {
    return std::string(Frame("-" + ('\0' + result) + '\0' + data + '\0'));
  }
  void Next(const std::string& bytes, bool hangsUp = false) {  // for the next request that has none yet
    std::lock_guard lock(mutex_);
    replies_.push_back({bytes, hangsUp});
  }
  std::string Heard() const {  // "connect;650 001;651;"
    std::lock_guard lock(mutex_);
    return heard_;
  }

 private:
  bool Comes(int socket) const {
    while (!ends_)
      if (pinpad::Deadline(10).Awaits(socket, POLLIN)) return true;
    return false;
  }
  bool Read(int client, std::size_t size, Bytes& bytes) const {
    bytes.Resize(size);
    return Comes(client) && recv(client, bytes.data(), size, MSG_WAITALL) == ssize_t(size);
  }
  void Serve() {
    while (Comes(listener_)) {
      int client = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC);
      if (std::lock_guard lock(mutex_); client >= 0) heard_ += "connect;";
      for (Bytes length, body; Read(client, 2, length) && Read(client, Announced(length), body);)
        if (!Reply(client, Unscrambled(body))) break;
      close(client);
    }
  }
  bool Reply(int client, const Bytes& request) {
    std::lock_guard lock(mutex_);
    std::string text(TextOf(request, 1));
    heard_ += std::string(TextOf(request, 0)) + (text.empty() ? "" : " ") + text + ";";
    if (replies_.empty()) replies_.push_back({Answer("0"), false});
    auto [bytes, hangsUp] = replies_.front();
    replies_.pop_front();
    send(client, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    return !hangsUp;
  }

  const int listener_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  const int port_;
  mutable std::mutex mutex_;
  std::deque<std::pair<std::string, bool>> replies_;
  std::string heard_;
  std::atomic<bool> ends_ = false;
  std::thread thread_;
};

}  // namespace sarvel
