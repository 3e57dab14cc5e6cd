// The connection of one caller, for one request. Whoever is slow or endless with it is cut off: the server's threads
// are few, and a sale needs one.
#pragma once

#include <httplib.h>

#include <chrono>

namespace client {

class HttpCaller : public httplib::Stream {
 public:
  explicit HttpCaller(int socket);
  ~HttpCaller() override;
  HttpCaller(const HttpCaller&) = delete;

  bool HasGone() const;
  bool End();  // after the response. False: the caller has not read all of it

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
