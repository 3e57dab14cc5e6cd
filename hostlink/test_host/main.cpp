// The test host as a program.
#include <csignal>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "hostlink/test_host/test_host.h"

using namespace hostlink;

static const char kHelp[] = R"(test-host [--port N] [--script FILE] [--ledger FILE] [--log FILE] [--key DIGITS]

A friendly host for tries and tests, at 127.0.0.1. It opens terminals, serves cards, approves sales with a receipt and
a document number (field 1013), confirms and undoes them.

  --port N       4096 without it; 0 takes a free port. The port is printed in any case
  --script FILE  makes it answer otherwise, see below; read again when it is changed
  --ledger FILE  gets one line for each transaction: document;message;number;state, the state being open, confirmed or
                 undone. It is read again at the next start. Document 000000: the undo of a sale that never came
  --log FILE     gets one line for each message: code, kind, number, values parted by "|". Test cards only!
  --key DIGITS   16 hexadecimal digits, where the client has a key of its own in "Kalvor.ini"

)";

static std::string Content(const char* file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error(std::string(file) + " cannot be read");
  return {std::istreambuf_iterator<char>(in), {}};
}

static std::filesystem::file_time_type TimeOf(const std::string& file) {
  std::error_code missing;
  return std::filesystem::last_write_time(file, missing);
}

// Until a signal comes
static void Serve(TestHost& host, const std::string& script, const sigset_t& ends) {
  constexpr timespec kLook{0, 200'000'000};
  for (auto read = TimeOf(script); sigtimedwait(&ends, nullptr, &kLook) < 0;) {
    if (auto now = TimeOf(script); now != read) try {
        read = now;
        host.Play(Content(script.c_str()));
      } catch (const std::exception& e) {  // half written, or wrong: the old one goes on
        std::fprintf(stderr, "test-host: %s\n", e.what());
      }
  }
}

int main(int count, char** words) try {
  TestHostOptions options;
  std::string script;
  options.port = 4096;
  for (int i = 1; i < count; i += 2) {
    const char *name = words[i], *value = words[i + 1];
    auto is = [&](const char* option) { return std::strcmp(name, option) == 0 && value; };
    if (is("--port")) {
      options.port = std::stoi(value);
    } else if (is("--script")) {
      options.script = Content(value);
      script = value;
    } else if (is("--ledger")) {
      options.ledger = value;
    } else if (is("--log")) {
      options.log = value;
    } else if (auto key = KeyFromHex(is("--key") ? value : ""); key) {
      options.key = *key;
    } else {
      std::printf("%s%s", kHelp, kScriptHelp);
      return std::strcmp(name, "--help") == 0 ? 0 : 2;
    }
  }
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // before the host's thread exists
  TestHost host(options);
  std::printf("%d\n", host.Port());
  std::fflush(stdout);
  Serve(host, script, ends);
} catch (const std::exception& e) {
  std::fprintf(stderr, "test-host: %s\n", e.what());
  return 1;
}
