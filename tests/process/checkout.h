// A checkout for tests: the whole program in a process and a folder of its own, a test host, and a POS that leaves
// requests and takes answers.
#pragma once

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "common/zarod.h"
#include "hostlink/test_host/shop.h"
#include "platform/audit/audit_file.h"

namespace client {

class Checkout : public hostlink::Shop {
 protected:
  explicit Checkout(const char* generic = PROGRAM_FOLDER "/Modulos/Generico.bpl") {
    namespace fs = std::filesystem;
    fs::create_directory(folder + "Modulos");
    for (auto& file : fs::directory_iterator(PROGRAM_FOLDER)) {
      auto ending = file.path().extension();
      if (ending == ".so" || ending == ".bpl" || ending == ".def" || ending == ".tsv")
        if (auto link = folder + file.path().filename().string(); !fs::exists(link)) fs::create_symlink(file, link);
    }
    fs::create_symlink(generic, folder + "Modulos/Generico.bpl");
    Set("Cliente.ini", "CLIENTTRIVO",
        {{"SO", "WIN"}, {"PortaPIN", "1"}, {"TipoPIN", "Pinpad"}, {"nome", "Dorsel"}, {"ext", "001"}});
    Put("Operador.cfg", "ANA" + std::string(27, '\0') + "3" + std::string(4, '\0'));
  }
  ~Checkout() override { Kill(); }
  void SetUp() override {}  // each test starts the program when its settings stand

  void Set(const char* file, const char* section, std::initializer_list<std::pair<const char*, std::string>> values) {
    IniFile ini(file);
    for (auto& [key, value] : values) ini.Set(section, key, value);
  }

  // With steps (operated_client.cpp tells their language) the same program has an operator who takes them.
  void Start(const std::string& steps = "", const std::string& name = "ClientTrivo") {
    auto program = folder + name;
    std::filesystem::remove(program);  // of an earlier start
    std::filesystem::copy_file(steps.empty() ? PROGRAM_FOLDER "/ClientTrivo" : OPERATED_CLIENT, program);
    Put("operador.txt", steps);
    Run(program);
  }
  void Run(const std::string& program) {
    process =
        Spawn({"/usr/bin/env", "-u", "DISPLAY", "QT_QPA_PLATFORM=offscreen", "XDG_RUNTIME_DIR=" + folder, program});
  }
  void StartAndOpen(const std::string& steps = "") {  // requests can be left then
    auto before = host.Received().size();
    Start(steps);
    ASSERT_TRUE(Waits([&] { return host.Received().size() > before; }));
  }
  void Kill() {
    if (!process) return;
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
    process = 0;
  }
  int End() {  // the program's result; -1 when it does not end
    int status = -1;
    bool ended = Waits([&] { return waitpid(process, &status, WNOHANG) == process; });
    if (ended) process = 0;
    return ended && WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }

  template <class Condition>
  static bool Waits(Condition fulfilled, int seconds = 20) {
    for (int i = 0; i < seconds * 100; ++i) {
      if (fulfilled()) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return fulfilled();
  }
  std::string WaitFor(const std::string& file) {
    Waits([&] { return Exists(file); });
    return Take(file);
  }
  std::string Serve(const std::string& command, const std::string& lines = "") {  // the answer
    Ask(command, lines);
    return WaitFor("Resp/Dorsel.001");
  }
  static std::string Outcome(const std::string& answer) {  // "255 Finalizado pelo Operador"
    return LineOf(answer, "009-000") + " " + LineOf(answer, "030-000");
  }

  std::string Trail() const {  // the audit, a line each
    std::string lines;
    for (auto& file : std::filesystem::directory_iterator(folder + "Audit")) {
      auto content = Get("Audit/" + file.path().filename().string());
      audit::Reader reader(content, file.path().stem().string());
      for (audit::Record record; reader.Next(record);) lines += record.text + "\n";
    }
    return lines;
  }

  pid_t process = 0;
};

}  // namespace client
