/*
 * Starts, watches and ends one child process, and looks for programs by name among all that run.
 * Start and Stop both ask Running first, which also forgets a child that has ended.
 */
#include "client/outside_program.h"

#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "client/base_form.h"

namespace client {

bool OutsideProgram::Running() {
  // waitpid gives 0 only while the child runs; otherwise it has been collected or cannot be waited
  // for.
  if (process_ && waitpid(process_, nullptr, WNOHANG) != 0) process_ = 0;
  return process_ != 0;
}
bool OutsideProgram::Start(const std::vector<std::string>& arguments) {
  if (Running()) return true;
  auto path = FindFile(file_);
  // "vk.exe" is then looked for as "vk".
  if (path.empty()) path = FindFile(file_.substr(0, file_.rfind('.')));
  std::vector<char*> words{path.data()};
  for (auto& word : arguments) words.push_back(const_cast<char*>(word.c_str()));
  words.push_back(nullptr);
  return !path.empty() && posix_spawn(&process_, path.c_str(), nullptr, nullptr, words.data(), environ) == 0;
}
void OutsideProgram::Stop() {
  constexpr int kTimeToEnd = 5000, kLook = 10;  // ms
  if (!Running()) return;
  kill(process_, SIGTERM);
  // Up to 500 looks, 10 ms apart; Running collects the child as soon as it ends.
  for (int waited = 0; Running() && waited < kTimeToEnd; waited += kLook) usleep(kLook * 1000);
  if (!Running()) return;
  kill(process_, SIGKILL);
  waitpid(process_, nullptr, 0);
  process_ = 0;
}

bool VerificaProcessoAtivo(const std::string& programa) {
  // "/opt/vk" and "VK.exe" both become "VK".
  auto name = [](const std::string& path) {
    auto file = UpperCase(path.substr(path.find_last_of("/\\") + 1));
    return file.ends_with(".EXE") ? file.substr(0, file.size() - 4) : file;
  };
  std::error_code none;
  for (auto& process : std::filesystem::directory_iterator("/proc", none)) {
    std::string command;
    // Arguments in cmdline are separated by null characters, so this reads the program alone.
    std::getline(std::ifstream(process.path() / "cmdline"), command, '\0');
    if (!command.empty() && name(command) == name(programa)) return true;
  }
  return false;
}

}  // namespace client
