#include "client/http/http_exchange.h"

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <thread>

#include "client/base_form.h"
#include "client/http/http_page.h"

namespace client {

using namespace std::chrono_literals;
namespace fs = std::filesystem;

constexpr auto kReturnAddress = "424-000", kServicePayment = "124-000";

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
  std::string text;
  for (auto& part : Separa(std::string(query), "&")) {
    if (part.empty()) continue;
    auto equals = part.find('=');
    auto name = Decoded(part.substr(0, equals)), value = equals == part.npos ? "" : Decoded(part.substr(equals + 1));
    bool forges = value.find_first_of(std::string_view("\r\n\0", 3)) != value.npos;
    if (!IsName(name) || forges || (name == kReturnAddress && !IsReturnAddress(value))) return {};
    text += name + "=" + value + "\r\n";
  }
  return text;
}

// ---- its files

HttpExchange::HttpExchange(std::string requests, std::string answers)
    : request_(requests + "/Dorsel.001"), answer_(answers + "/Dorsel.001"), status_(answers + "/Dorsel.STS") {}

static std::string Content(const std::string& name) {
  auto file = FindFile(name);
  std::ifstream in(file, std::ios::binary);
  return file.empty() ? "" : std::string(std::istreambuf_iterator<char>(in), {});
}
static void Delete(const std::string& name) {
  if (auto file = FindFile(name); !file.empty()) unlink(file.c_str());
}

HttpExchange::Begun HttpExchange::Begin(const std::string& text) {
  text_ = text;
  if (!FindFile(request_).empty()) return kBusy;
  Delete(status_);  // of an earlier request: the next one is this request's
  fs::path request = PathForWriting(request_), scratch = request.parent_path() / "Dorsel.tmp";
  std::ofstream out(scratch, std::ios::binary | std::ios::trunc);
  out << text;
  out.close();
  // Unlike a rename this never replaces a file, so the request that another program leaves just now is not lost.
  bool placed = out && link(scratch.c_str(), request.c_str()) == 0;
  bool busy = !placed && errno == EEXIST;
  unlink(scratch.c_str());
  return placed ? kTaken : busy ? kBusy : kFailed;
}

// What the POS is to get, as far as it is there. The program deletes old answers before it writes the status file of a
// request, so that an answer which lies there afterwards is not that of another sale.
std::string HttpExchange::Answered() const {
  auto command = ValueOf(text_, "000-000"), identification = ValueOf(text_, "001-000");
  auto isOwn = [&](const std::string& file) {
    return ValueOf(file, "000-000") == command && ValueOf(file, "001-000") == identification;
  };
  auto status = Content(status_);
  if (!isOwn(status)) return "";
  constexpr std::string_view kWithoutAnswer[] = {"CNF", "NCN", "CNFID", "NCNID", "ATV", "FIM"};
  bool paymentGoesOn = command == "CNF" && !ValueOf(text_, kServicePayment).empty();
  if (std::ranges::count(kWithoutAnswer, command) > 0 && !paymentGoesOn) return status;
  auto answer = Content(answer_);
  return isOwn(answer) ? answer : "";
}

std::string HttpExchange::Wait(const std::atomic<bool>& stops) {
  constexpr auto kLongest = 600s;
  auto end = std::chrono::steady_clock::now() + kLongest;
  while (!stops && std::chrono::steady_clock::now() < end) {
    if (auto answer = Answered(); !answer.empty()) return AnswerPage(answer, ValueOf(text_, kReturnAddress));
    std::this_thread::sleep_for(50ms);
  }
  if (Content(request_) == text_) Delete(request_);  // nobody waits for it any more
  return "";
}

void HttpExchange::Delivered() {
  Delete(status_);
  Delete(answer_);
}

}  // namespace client
