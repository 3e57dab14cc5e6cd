// A file in a folder of the POS. Others may write there, and a link of theirs must not lead to the program's own files.
#pragma once

#include <fcntl.h>
#include <unistd.h>

#include <string>
#include <string_view>

namespace client {

inline bool WriteAnew(const std::string& file, std::string_view text) {  // in place of whatever has that name
  unlink(file.c_str());
  int out = open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
  if (out < 0) return false;
  bool written = write(out, text.data(), text.size()) == ssize_t(text.size());
  return close(out) == 0 && written;
}

}  // namespace client
