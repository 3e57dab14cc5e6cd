// A host for tests, on this machine only. It runs in a thread of its own until it is destroyed.
//
//   TestHost host({.script = "56:1 refuse 51 SALDO INSUFICIENTE"});
//   settings.line.port = host.Port();
#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "hostlink/built_in_keys.h"
#include "hostlink/test_host/host_rules.h"

namespace hostlink {

struct TestHostOptions {
  std::string script = {};  // its text; kScriptHelp tells the language
  std::string ledger = {};  // a file; without one the ledger lives in memory
  std::string log = {};     // a file that gets a line for each message
  int port = 0;             // 0: a free one
  std::string address = "127.0.0.1";
  Key key = kHostKey;
  // On the host's thread, when a message has been carried out and its reply has not left yet
  std::function<void(const Message& request, Message& reply)> onReply = {};
};

class TestHost {
 public:
  explicit TestHost(const TestHostOptions& options = {});  // throws when the port is taken or a text makes no sense
  ~TestHost();
  TestHost(const TestHost&) = delete;

  int Port() const { return port_; }
  void Play(const std::string& script);  // from now on; turns are counted from 1 again
  std::vector<Message> Received() const;
  std::string Ledger() const;

 private:
  struct Caller;
  void Run();
  bool Step(Caller& caller);
  std::string Answer(Caller& caller);
  void Note(const Message& request);

  const TestHostOptions options_;
  int listener_ = -1, port_ = 0, stop_[2] = {-1, -1};
  mutable std::mutex lock_;
  Script script_;
  HostRules rules_;
  std::vector<Message> received_;
  std::thread thread_;
};

}  // namespace hostlink
