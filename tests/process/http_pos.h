// A POS that speaks HTTP.
#pragma once

#include <arpa/inet.h>
#include <httplib.h>

#include "tests/process/checkout.h"
#include "tests/process/own_port.h"

namespace client {

// A caller on a plain socket, which sends what it likes and waits for nothing. It hangs up at the end of its life.
class HttpCall {
 public:
  HttpCall(int port, const std::string& text) {
    sockaddr_in address{AF_INET, htons(std::uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
    if (connect(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0) Send(text);
  }
  ~HttpCall() { close(socket_); }
  HttpCall(const HttpCall&) = delete;
  static std::string Get(const std::string& query) { return "GET /?" + query + " HTTP/1.1\r\nHost: 127.0.0.1\r\n\r\n"; }

  bool Send(const std::string& text) {
    return send(socket_, text.data(), text.size(), MSG_NOSIGNAL) == ssize_t(text.size());
  }
  bool HasPage() {  // reads nothing
    char start[4096];
    auto size = recv(socket_, start, sizeof start, MSG_DONTWAIT | MSG_PEEK);
    return size > 0 && std::string_view(start, std::size_t(size)).ends_with("</html>\r\n");
  }
  bool HasEnded() {  // reads what has come
    char piece[4096];
    ssize_t size;
    while ((size = recv(socket_, piece, sizeof piece, MSG_DONTWAIT)) > 0) response.append(piece, std::size_t(size));
    return size == 0 || errno != EAGAIN;
  }
  std::string response;

 private:
  const int socket_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
};

struct HttpPos {
  bool IsThere() const { return httplib::Client("127.0.0.1", port).Get("/").error() == httplib::Error::Success; }
  std::string Fetch(const std::string& query, const httplib::Headers& headers = {}) const {  // the status and the page
    httplib::Client pos("127.0.0.1", port);
    pos.set_read_timeout(20);
    auto answer = pos.Get("/?" + query, headers);
    return answer ? std::to_string(answer->status) + " " + answer->body : "";
  }
  static std::string Value(const std::string& page, const std::string& name) {
    auto at = page.find("name=\"" + name + "\" value=\" ");
    if (at == page.npos) return "";
    at = page.find("value=\" ", at) + 8;
    return page.substr(at, page.find('"', at) - at);
  }
  static std::string LinesOf(const std::string& page) {  // as an answer file has them
    std::string lines;
    for (auto at = page.find("name=\""); at != page.npos; at = page.find("name=\"", at + 1))
      if (auto name = page.substr(at + 6, 7); name[3] == '-') lines += name + " = " + Value(page, name) + "\n";
    return lines;
  }
  const int port = OwnPort();
};

}  // namespace client
