#include "pinpad/helpers/serial/serial_line.h"

// The kernel's own calls: tcsetattr() of the C library fails on a line that carries whole bytes and has no parity to
// set, such as a pseudo terminal that leads to a port server.
#include <asm/termbits.h>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/ioctl.h>
#include <unistd.h>

#include <utility>

#include "pinpad/helpers/deadline.h"

namespace zorvic {

using pinpad::Deadline;

std::string DeviceName(const std::string& port) {
  if (port.find_first_not_of("0123456789") != port.npos) return port;
  return "/dev/ttyS" + std::to_string(port.empty() ? 0 : std::strtoll(port.c_str(), nullptr, 10) - 1);
}

bool SerialLine::Open(const std::string& port, Format format) {
  if (IsOpen()) return true;
  int file = open(DeviceName(port).c_str(), O_RDWR | O_NOCTTY | O_NONBLOCK | O_CLOEXEC);
  if (file < 0) return false;
  termios settings{};
  settings.c_cflag = B19200 | CREAD | CLOCAL | (format == k7E1 ? CS7 | PARENB : CS8);
  settings.c_iflag = format == k7E1 ? INPCK | ISTRIP : 0;
  settings.c_cc[VMIN] = 1;
  if (flock(file, LOCK_EX | LOCK_NB) != 0 || ioctl(file, TCSETS, &settings) != 0) return close(file), false;
  ioctl(file, TIOCEXCL);  // against programs that ask for no lock
  file_ = file;
  return true;
}
void SerialLine::Close() {
  if (!IsOpen()) return;
  Purge();
  ioctl(file_, TIOCNXCL);
  close(std::exchange(file_, -1));
}
void SerialLine::Purge() { ioctl(file_, TCFLSH, TCIFLUSH); }  // nothing waits to go out: Write has seen to that

bool SerialLine::Write(std::string_view bytes) {
  for (Deadline end(1000); !bytes.empty();) {
    if (!IsOpen() || !end.Awaits(file_, POLLOUT)) return false;
    auto written = write(file_, bytes.data(), bytes.size());
    if (written > 0)
      bytes.remove_prefix(std::size_t(written));
    else if ((errno != EAGAIN && errno != EINTR) || end.Passed())
      return false;
  }
  constexpr int kDrain = 1;
  ioctl(file_, TCSBRK, kDrain);
  return true;
}
bool SerialLine::Command(std::string_view frame) {
  Purge();
  return Write(frame);
}

int SerialLine::Read(int ms) {
  unsigned char byte;
  return IsOpen() && Deadline(ms).Awaits(file_, POLLIN) && read(file_, &byte, 1) == 1 ? byte : kSilence;
}
bool SerialLine::ReadUntil(Bytes& frame, int ms, const std::function<bool()>& whole) {
  constexpr std::size_t kLongest = 4096;
  for (Deadline end(10000); !whole();) {
    int byte = frame.size() < kLongest && !end.Passed() ? Read(ms) : kSilence;
    if (byte == kSilence) return false;
    frame += char(byte);
  }
  return true;
}

}  // namespace zorvic
