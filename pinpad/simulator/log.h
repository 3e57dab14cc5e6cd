// What customer and pinpad do, a line for each step: for people who try the program, and for tests. Of card numbers,
// PINs, keys and chip data it shows the length.
#pragma once

#include <string>

#include "pinpad/device/pernavo.h"

namespace simulator {

class Log {
 public:
  Log(std::string file, std::string pinpad) : file_(std::move(file)), pinpad_(std::move(pinpad)) {}  // "": none

  void Note(const std::string& operation, const std::string& what);
  void Start(const std::string& operation, const PP_Request&);
  void End(const std::string& operation, int result, const PP_Answer&);
  void Display(std::string text);  // 32 characters

  // From here on texts show no digits: a confirmation repeats what was typed.
  void HideDigits(bool hide) { hidden_ = hide; }

 private:
  std::string file_, pinpad_;
  bool hidden_ = false;
};

}  // namespace simulator
