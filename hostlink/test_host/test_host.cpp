#include "hostlink/test_host/test_host.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>
#include <zlib.h>

#include <chrono>
#include <cstdio>
#include <fstream>
#include <list>
#include <system_error>

namespace hostlink {

using Clock = std::chrono::steady_clock;

static Clock::time_point In(double seconds) {
  return Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
}

// One connection: a request comes in, is carried out when it is due, and its reply goes out when that is due.
struct TestHost::Caller {
  explicit Caller(int s) : socket(s) {}
  ~Caller() { Hang(); }
  void Hang() {
    if (socket >= 0) close(socket);
    socket = -1;
  }
  int socket;  // -1: the client has gone
  std::string in, out;
  std::optional<Message> request;
  Plan plan;
  bool carriedOut = false;
  Clock::time_point due = Clock::time_point::max();
};

TestHost::TestHost(const TestHostOptions& options)
    : options_(options), script_(options.script), rules_(options.ledger) {
  auto require = [](bool good, const char* what) {
    if (!good) throw std::system_error(errno, std::generic_category(), what);
  };
  listener_ = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  int on = 1;
  setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in name{};
  name.sin_family = AF_INET;
  name.sin_port = htons(std::uint16_t(options.port));
  inet_pton(AF_INET, options.address.c_str(), &name.sin_addr);
  socklen_t size = sizeof name;
  auto* address = reinterpret_cast<sockaddr*>(&name);
  require(bind(listener_, address, size) == 0 && listen(listener_, 64) == 0, "port of the test host");
  getsockname(listener_, address, &size);
  port_ = ntohs(name.sin_port);
  require(pipe2(stop_, O_CLOEXEC) == 0, "test host");  // a client that a test leaves behind must not hold it
  thread_ = std::thread([this] { Run(); });
}
TestHost::~TestHost() {
  close(stop_[1]);
  thread_.join();
  close(stop_[0]);
  close(listener_);
}

void TestHost::Play(const std::string& script) {
  Script next(script);
  const std::lock_guard guard(lock_);
  script_ = std::move(next);
}
std::vector<Message> TestHost::Received() const {
  const std::lock_guard guard(lock_);
  return received_;
}
std::string TestHost::Ledger() const {
  const std::lock_guard guard(lock_);
  return rules_.ledger.Text();
}

void TestHost::Run() {
  std::list<Caller> callers;
  while (true) {
    std::vector<pollfd> wanted{{stop_[0], POLLIN, 0}, {listener_, POLLIN, 0}};
    auto next = Clock::time_point::max();
    for (auto& caller : callers) {
      if (caller.socket >= 0) wanted.push_back({caller.socket, POLLIN, 0});
      next = std::min(next, caller.due);
    }
    auto wait = std::chrono::ceil<std::chrono::milliseconds>(next - Clock::now()).count();
    poll(wanted.data(), wanted.size(), next == Clock::time_point::max() ? -1 : int(std::clamp(wait, 0L, 60'000L)));
    if (wanted[0].revents) return;
    for (int s; (s = accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;) callers.emplace_back(s);
    std::erase_if(callers, [this](Caller& caller) {
      try {
        return !Step(caller);
      } catch (const std::exception& e) {  // a reply of the script that fits no frame, a ledger that cannot be written
        std::fprintf(stderr, "test host: %s\n", e.what());
        return true;
      }
    });
  }
}

// False when nothing is left to do for this caller.
bool TestHost::Step(Caller& caller) {
  char piece[8192];
  ssize_t size = 0;
  while (caller.socket >= 0 && (size = recv(caller.socket, piece, sizeof piece, 0)) > 0)
    caller.in.append(piece, std::size_t(size));
  if (caller.socket >= 0 && (size == 0 || errno != EAGAIN)) caller.Hang();

  if (!caller.request && caller.in.size() >= 2 && caller.in.size() >= 2 + Number(caller.in.substr(0, 2))) {
    std::string why;
    caller.request = UnpackFrame(options_.key, std::string_view(caller.in).substr(2), why);
    if (!caller.request) {
      std::fprintf(stderr, "test host: a request is refused: %s\n", why.c_str());
      return false;
    }
    const std::lock_guard guard(lock_);
    caller.plan = script_.Next(caller.request->header.code, caller.request->body);
    if (!caller.plan.lost) caller.due = In(caller.plan.slow);
  }
  if (!caller.request) return caller.socket >= 0;
  if (!caller.carriedOut) {
    if (Clock::now() < caller.due) return caller.socket >= 0 || !caller.plan.lost;
    caller.out = Answer(caller);
    caller.carriedOut = true;
    caller.due = In(caller.plan.late);
  }
  if (caller.socket < 0) return false;
  if (caller.plan.send == Plan::Send::Nothing) {
    caller.due = Clock::time_point::max();
    return true;
  }
  while (!caller.out.empty() && Clock::now() >= caller.due) {
    bool bytewise = caller.plan.send == Plan::Send::Bytewise;
    auto sent = send(caller.socket, caller.out.data(), bytewise ? 1 : caller.out.size(), MSG_NOSIGNAL);
    if (sent <= 0) return false;
    caller.out.erase(0, std::size_t(sent));
    if (bytewise) caller.due = In(0.001);
  }
  return !caller.out.empty() || Clock::now() < caller.due;
}

// Carries the request out; the bytes that go back, as the script wants them.
std::string TestHost::Answer(Caller& caller) {
  const std::lock_guard guard(lock_);
  auto& request = *caller.request;
  received_.push_back(request);
  Note(request);
  auto reply = rules_.Answer(request, caller.plan);
  if (options_.onReply) options_.onReply(request, reply);
  switch (caller.plan.send) {
    case Plan::Send::Close:
      return "";
    case Plan::Send::Garbage:
      return Bytes(64, 2) + RandomBytes(64);
    case Plan::Send::Raw:
      return caller.plan.raw;
    case Plan::Send::Endless: {
      std::string zeros(8'000'000, '\0'), small(kLargestBlock, '\0');
      auto size = uLongf(small.size());
      compress2(
          reinterpret_cast<Bytef*>(small.data()), &size, reinterpret_cast<const Bytef*>(zeros.data()), zeros.size(), 9);
      auto block = Seal(options_.key, small.substr(0, size));
      return Bytes(block.size(), 2) + block;
    }
    case Plan::Send::Cut:
      reply.body.resize(reply.body.size() - std::min<std::size_t>(1, reply.body.size()));
      break;
    case Plan::Send::WrongNumber:
      ++reply.header.number;
      break;
    default:
      break;
  }
  auto frame = PackFrame(options_.key, reply.header, reply.body);
  return caller.plan.send == Plan::Send::Half ? frame.substr(0, frame.size() / 2) : frame;
}

// "56 1 1766700001 0299|1000|VRSCLI:M1.0.0.0|": code, kind, number, body with its zero bytes as "|"
void TestHost::Note(const Message& request) {
  if (options_.log.empty()) return;
  std::ofstream out(options_.log, std::ios::app);
  out << request.header.code << ' ' << int(request.header.kind) << ' ' << request.header.number << ' ';
  char code[5];
  for (char c : request.body) {
    std::snprintf(code, sizeof code, "\\x%02X", unsigned(std::uint8_t(c)));
    out << (c == '\0' ? "|" : std::uint8_t(c) < ' ' || std::uint8_t(c) > 126 ? std::string(code) : std::string(1, c));
  }
  out << '\n';
}

}  // namespace hostlink
