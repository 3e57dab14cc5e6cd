// The serial port of a pinpad, at 19200 baud with one stop bit and no flow control. Every wait has an end.
#pragma once

#include <functional>
#include <string>

#include "pinpad/helpers/bytes.h"

namespace zorvic {

using pinpad::Bytes;

std::string DeviceName(const std::string& port);  // "5": the fifth serial device; what is no number names a device

class SerialLine {
 public:
  enum Format { k8N1, k7E1 };  // data bits and parity
  static constexpr int kSilence = -1;

  SerialLine() = default;
  SerialLine(const SerialLine&) = delete;
  ~SerialLine() { Close(); }

  bool Open(const std::string& port, Format);  // for this process alone; an open one stays as it is
  void Close();
  bool IsOpen() const { return file_ >= 0; }

  bool Write(std::string_view bytes);  // returns when they have left
  bool Write(char byte) { return Write({&byte, 1}); }
  bool Command(std::string_view frame);  // first drops what has come and was not read

  int Read(int ms);  // a byte, or kSilence
  // Adds bytes to `frame` until it is whole. False: the line was quiet for `ms`, or it talks without end.
  bool ReadUntil(Bytes& frame, int ms, const std::function<bool()>& whole);

 private:
  void Purge();
  int file_ = -1;
};

}  // namespace zorvic
