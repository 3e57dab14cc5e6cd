// A program of somebody else, started from the program folder.
#pragma once

#include <sys/types.h>

#include <string>
#include <vector>

namespace client {

class OutsideProgram {
 public:
  explicit OutsideProgram(std::string file) : file_(std::move(file)) {}  // "vk.exe"; also found without its ending
  bool Running();
  bool Start(const std::vector<std::string>& arguments = {});  // false: there is none, or it does not start
  void Stop();                                                 // asks it to end, and ends it when it does not

 private:
  const std::string file_;
  pid_t process_ = 0;
};

bool VerificaProcessoAtivo(const std::string& programa);  // whoever has started it

}  // namespace client
