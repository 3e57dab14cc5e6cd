// The local HTTP intake, for a POS that cannot write files. It listens on this machine only.
#pragma once

#include <memory>
#include <string>

namespace client {

class HttpServer {  // as long as it lives
 public:
  explicit HttpServer(const std::string& porta);  // empty: the shop has none
  ~HttpServer();

 private:
  struct Intake;
  std::unique_ptr<Intake> intake_;
};

}  // namespace client
