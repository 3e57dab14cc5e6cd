// The connection of one caller, for one request. Whoever is slow or endless with it is cut off: the server's threads
// are few, and a sale needs one.
#pragma once

#include <httplib.h>

#include <chrono>
#include <functional>

namespace client {

class HttpCaller : public httplib::Stream {
 public:
  explicit HttpCaller(int socket);
  ~HttpCaller() override;
  HttpCaller(const HttpCaller&) = delete;

  bool HasGone() const;
  // After the response: gives the caller time to read it and to hang up, more of it as long as it does not `hurry`.
  // True: he has hung up, and read all of it. Nothing is known of one that still holds the line.
  bool End(const std::function<bool()>& hurry);

  bool is_readable() const override;
  bool is_writable() const override;
  ssize_t read(char* data, std::size_t size) override;
  ssize_t write(const char* data, std::size_t size) override;
  void get_remote_ip_and_port(std::string&, int&) const override {}
  void get_local_ip_and_port(std::string&, int&) const override {}
  socket_t socket() const override { return socket_; }

 private:
  const int socket_;
  const std::chrono::steady_clock::time_point begin_ = std::chrono::steady_clock::now();
  std::size_t received_ = 0;
  bool broken_ = false;
};

}  // namespace client
