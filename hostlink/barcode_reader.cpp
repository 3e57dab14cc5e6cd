// A bar-code reader at a serial port, through the library that comes with it.
#include <chrono>

#include "hostlink/cards.h"
#include "hostlink/link.h"
#include "platform/base/base.h"

namespace hostlink {

int ReadBarCode(const char* port, std::string& code) {
  using Clock = std::chrono::steady_clock;
  code.clear();
  SharedLibrary reader("Hamvrek.dll");
  int (*open)(const char*) = reader.Entry("AbreSerial");
  int (*read)(int, char*, int, int) = reader.Entry("RxSerialTimeout");
  void (*close)(int) = reader.Entry("FechaSerial");
  if (!open || !read || !close) return -1;
  int handle = open(port);
  if (handle < 0) return 0;

  bool ended = false;
  for (auto until = Clock::now() + std::chrono::seconds(30); !ended && Clock::now() < until; Wait()) {
    char piece[256];
    int size = read(handle, piece, sizeof piece, 100);
    for (int i = 0; i < size && !ended; ++i) {
      bool isEnd = piece[i] == '\r' || piece[i] == '\n';
      ended = isEnd && !code.empty();  // an end without a code belongs to the one before
      if (!isEnd) code += piece[i];
    }
  }
  close(handle);
  return 0;
}

}  // namespace hostlink
