// A POS that speaks HTTP.
#pragma once

#include <arpa/inet.h>
#include <httplib.h>

#include "tests/process/checkout.h"

namespace client {

struct HttpPos {
  static int FreePort() {
    int probe = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    bind(probe, reinterpret_cast<sockaddr*>(&address), size);
    getsockname(probe, reinterpret_cast<sockaddr*>(&address), &size);
    close(probe);
    return ntohs(address.sin_port);
  }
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
  const int port = FreePort();
};

}  // namespace client
