// A request that a POS sends as the parameters of one GET, as the files by which the program takes and answers any
// other. All of this runs on the server's threads: it touches files, never fields.
#pragma once

#include <atomic>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace client {

// The lines of a request file. Nothing when a name or a value could forge a line, or the address for the answer could
// run a script there.
std::optional<std::string> RequestText(std::string_view query);

class HttpExchange {
 public:
  HttpExchange(std::string requests, std::string answers);  // the folders

  enum Begun { kTaken, kBusy, kFailed };  // kBusy: a request lies there that nobody has taken yet
  Begun Begin(const std::string& text);
  std::string Wait(const std::atomic<bool>& stops);  // the page with the answer; "" when none came
  void Delivered();                                  // the POS has it: what was answered goes

 private:
  std::string Answered() const;
  const std::string request_, answer_, status_;
  std::string text_;
};

}  // namespace client
