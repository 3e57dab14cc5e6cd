// A request that a POS sends as the parameters of one GET, as the files by which the program takes and answers any
// other. All of this runs on the server's threads: it touches files, never fields.
#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace client {

// The lines of a request file. Nothing when a name or a value could forge a line, or the address for the answer could
// run a script there; when a name comes twice, or 999-999 is not the last one.
std::optional<std::string> RequestText(std::string_view query);

class HttpExchange {
 public:
  // The folders, and how long the program may take from a request's file to its status
  HttpExchange(std::string requests, std::string answers, std::chrono::milliseconds soon = std::chrono::seconds(5));

  enum Begun { kTaken, kBusy, kFailed };  // kBusy: a request lies there that nobody has taken yet
  Begun Begin(const std::string& text);
  // The page with the answer; "" when none comes, or nobody wants it any more. A request that was not taken by then is
  // withdrawn. One that was runs on, and its answer stays where it is: the program takes it back with the next sale.
  std::string Wait(const std::function<bool()>& unwanted);
  // The POS has the page: what it showed goes, and nothing else. A deleted answer counts as told.
  void Delivered();

 private:
  bool IsOwn(const std::string& file) const;
  std::string Reply(const std::function<bool()>& unwanted);
  const std::string request_, answer_, status_;
  const std::chrono::milliseconds soon_;
  std::string text_, shown_;
};

}  // namespace client
