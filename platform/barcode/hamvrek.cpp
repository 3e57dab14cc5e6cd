#include "platform/barcode/hamvrek.h"

#include <fcntl.h>
#include <poll.h>
#include <strings.h>
#include <termios.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <string>

#include "platform/base/base.h"

FILE_VERSION("1.0.0.0")

int AbreSerial(const char* port) {
  std::string device = port;
  auto* number = strncasecmp(port, "COM", 3) == 0 ? port + 3 : port;
  if (int n = std::atoi(number); n > 0) device = "/dev/ttyS" + std::to_string(n - 1);
  int handle = open(device.c_str(), O_RDONLY | O_NOCTTY | O_NONBLOCK | O_CLOEXEC);
  termios mode{};
  if (handle < 0 || tcgetattr(handle, &mode) != 0) {
    if (handle >= 0) close(handle);
    return -1;
  }
  cfmakeraw(&mode);  // 8 data bits; no byte has a meaning of its own
  mode.c_cflag |= CLOCAL | CREAD;
  cfsetspeed(&mode, B9600);
  tcsetattr(handle, TCSANOW, &mode);
  return handle;
}
int RxSerialTimeout(int handle, char* data, int capacity, int ms) {
  pollfd waiting{handle, POLLIN, 0};
  if (poll(&waiting, 1, ms) <= 0) return 0;
  return int(std::max<ssize_t>(read(handle, data, std::size_t(capacity)), 0));
}
void FechaSerial(int handle) { close(handle); }
