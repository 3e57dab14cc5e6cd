#include "client/http/http_exchange.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>
#include <thread>

#include "client/base_form.h"
#include "client/http/http_page.h"
#include "client/new_file.h"
#include "hostlink/pos_lines.h"

namespace client {

using namespace std::chrono_literals;
namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;
using hostlink::ValueOf;

constexpr auto kReturnAddress = "424-000";

// ---- the request

static std::string Decoded(std::string_view text) {
  std::string decoded;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (auto byte = text[i] == '%' && i + 2 < text.size() ? FromHex(text.substr(i + 1, 2)) : std::nullopt) {
      decoded += *byte;
      i += 2;
    } else {
      decoded += text[i] == '+' ? ' ' : text[i];
    }
  }
  return decoded;
}
static bool IsName(const std::string& name) {  // 003-000
  return name.size() == 7 && name[3] == '-' && VerificaSeStringNumerica(name.substr(0, 3) + name.substr(4));
}
static bool IsReturnAddress(const std::string& address) {
  auto upper = UpperCase(Trim(address));
  return upper.empty() || upper.starts_with("HTTP://") || upper.starts_with("HTTPS://");
}

std::optional<std::string> RequestText(std::string_view query) {
  std::string text, last;
  std::set<std::string> names;
  for (auto& part : Separa(std::string(query), "&")) {
    if (part.empty()) continue;
    auto equals = part.find('=');
    auto name = Decoded(part.substr(0, equals)), value = equals == part.npos ? "" : Decoded(part.substr(equals + 1));
    bool forges = value.find_first_of(std::string_view("\r\n\0", 3)) != value.npos;
    if (!IsName(name) || forges || (name == kReturnAddress && !IsReturnAddress(value))) return {};
    if (!names.insert(last = name).second) return {};
    text += name + "=" + value + "\r\n";
  }
  if (!text.empty() && last != "999-999") return {};  // the program would wait for the rest
  return text;
}

// ---- its files

HttpExchange::HttpExchange(std::string requests, std::string answers, std::chrono::milliseconds soon)
    : request_(requests + "/Dorsel.001"),
      answer_(answers + "/Dorsel.001"),
      status_(answers + "/Dorsel.STS"),
      soon_(soon) {}

static std::string Content(const std::string& name) {
  auto file = FindFile(name);
  std::error_code gone;
  if (!fs::is_regular_file(file, gone)) return "";
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}
static bool Delete(const std::string& name) { return unlink(FindFile(name).c_str()) == 0; }

HttpExchange::Begun HttpExchange::Begin(const std::string& text) {
  text_ = text;
  if (!FindFile(request_).empty()) return kBusy;
  Delete(status_);  // of an earlier request: the next one is this request's
  fs::path request = PathForWriting(request_), scratch = request.parent_path() / "Dorsel.tmp";
  // Unlike a rename this never replaces a file, so the request that another program leaves just now is not lost.
  bool written = WriteAnew(scratch, text), placed = written && link(scratch.c_str(), request.c_str()) == 0;
  bool busy = written && !placed && errno == EEXIST;
  unlink(scratch.c_str());
  return placed ? kTaken : busy ? kBusy : kFailed;
}

bool HttpExchange::IsOwn(const std::string& file) const {
  auto same = [&](auto* line) { return Trim(ValueOf(file, line)) == Trim(ValueOf(text_, line)); };
  return !file.empty() && same("000-000") && same("001-000");
}

// The file that the POS is to get. The program takes old answers away before it writes the status file of a request,
// so an answer counts only after that: it is not the one of another sale with the same number.
std::string HttpExchange::Reply(const std::function<bool()>& unwanted) {
  constexpr auto kLongest = 600s;  // an operator may be at work
  constexpr auto kPause = 50ms;
  auto end = Clock::now() + kLongest;
  auto over = [&] { return unwanted() || Clock::now() >= end; };

  for (; Content(request_) == text_; std::this_thread::sleep_for(kPause))
    if (over() && (Delete(request_) || Clock::now() >= end)) return "";

  // Also when nobody wants it: a status that came late would be taken for that of the next request.
  auto status = Content(status_);
  for (auto due = Clock::now() + soon_; !IsOwn(status) && Clock::now() < due; status = Content(status_))
    std::this_thread::sleep_for(kPause);
  if (!IsOwn(status)) {  // as with a word that is not taken. A refusal may say why
    auto answer = Content(answer_);
    bool refuses = ValueOf(answer, "009-000").find_first_not_of('0') != std::string::npos;
    return IsOwn(answer) && refuses ? answer : "";
  }
  if (!hostlink::GetsAnswer(hostlink::FunctionCode(Trim(ValueOf(text_, "000-000"))).value_or(0), text_)) return status;

  for (;; std::this_thread::sleep_for(kPause)) {
    status = Content(status_);
    if (!status.empty() && !IsOwn(status)) return "";  // the program has gone on to another request
    bool lastLook = over();                            // it may have answered just before it ended
    if (auto answer = Content(answer_); IsOwn(answer)) return answer;
    if (lastLook) return "";
  }
}
std::string HttpExchange::Wait(const std::function<bool()>& unwanted) {
  shown_ = Reply(unwanted);
  return shown_.empty() ? "" : AnswerPage(shown_, Trim(ValueOf(text_, kReturnAddress)));
}

void HttpExchange::Delivered() {
  if (!shown_.empty() && Content(answer_) == shown_) Delete(answer_);
  if (IsOwn(Content(status_))) Delete(status_);
}

}  // namespace client
