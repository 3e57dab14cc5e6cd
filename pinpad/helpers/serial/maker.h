// The command set of one maker, and what all four are written with.
#pragma once

#include <array>
#include <deque>
#include <memory>
#include <optional>

#include "pinpad/helpers/serial/serial.h"
#include "pinpad/helpers/serial/serial_line.h"

namespace zorvic {

inline constexpr int kSlots = 5;

struct Pinpad {  // what is known of it, whoever made it
  std::string port;
  SerialLine line;
  std::string identification;
  bool powered = false;  // a card; to Dione it means that one is there
  std::array<Bytes, kSlots> atr;
  std::deque<char> keys;  // '#' enter, 'A' backspace, 'C' cancel, 'X' 'Y' 'Z' function keys
  bool reportsKeys = false;

  void PushKey(char key);
  void KeepAtr(int slot, std::string_view bytes);
};

// As it stands here, it is the set of a port on which nobody answers. Arguments have been checked, and no text is null.
class Maker {
 public:
  explicit Maker(Pinpad& pinpad) : pinpad_(pinpad), line_(pinpad.line) {}
  virtual ~Maker() = default;

  virtual Brand Code() const { return kUnknown; }
  virtual bool OpenPort() { return line_.Open(pinpad_.port, SerialLine::k8N1); }
  virtual bool Probe() { return false; }  // on the open port: a pinpad of this maker answers
  virtual void AfterOpen() {}
  virtual void BeforeClose() {}

  virtual int Abort() { return kNotSupported; }
  virtual int Display(std::string_view) { return kNotSupported; }
  virtual int FetchKeys(int /*first*/) { return kNotSupported; }  // into the queue; kTimeOut when that went well
  virtual int WaitForStripe(int /*seconds*/) { return kNotSupported; }

  virtual int GetPin(const PinRequest&, Bytes& /*block*/) { return kNotSupported; }
  virtual int StartVerifyPin(const PinVerification&) { return kNotSupported; }
  virtual int VerifyPin(Bytes& /*response*/) { return kNotSupported; }

  virtual int PowerOn(int /*slot*/, bool /*first*/) { return kNotSupported; }
  virtual int PowerOff(int /*slot*/) { return kNotSupported; }
  virtual int CardIsPresent(int /*slot*/, bool& /*present*/) { return kNotSupported; }
  virtual int OtherCapability(int /*code*/) { return kBadArgument; }
  virtual int Transmit(int /*slot*/, std::string_view /*apdu*/, Bytes& /*response*/) { return kNotSupported; }

 protected:
  Pinpad& pinpad_;
  SerialLine& line_;
};
using MakerPtr = std::unique_ptr<Maker>;
MakerPtr NewVerifone(Pinpad&), NewGertec(Pinpad&), NewIngenico(Pinpad&), NewDione(Pinpad&);

// ---- frames

enum Control : char {
  STX = 0x02,
  ETX = 0x03,
  EOT = 0x04,
  ACK = 0x06,
  SO = 0x0E,
  SI = 0x0F,
  NAK = 0x15,
  SYN = 0x16,
  ETB = 0x17,
  FS = 0x1C,
  US = 0x1F,
};
inline constexpr int kAnswerTime = 3000, kByteTime = 1000;  // ms
inline constexpr int kLongestTalk = 10000;                  // of a pinpad that says other things than it was asked

struct Answer {
  enum { kGood, kSilent, kBroken } state;
  Bytes text = {};  // without its frame
  explicit operator bool() const { return state == kGood; }
};
inline int Sent(bool acknowledged) { return acknowledged ? kDone : kLineError; }

inline std::string Byte(int value) { return std::string(1, char(value)); }
inline std::string Digit(int value) { return Byte('0' + value); }
std::string Digits(int value, std::size_t count);
std::string TwoBytes(std::size_t value);  // the high one first
int Number(std::string_view digits);      // -1 when it is none
char Lrc(std::string_view bytes);
Bytes Enclosed(char start, std::string_view text, char end);  // with the LRC of text and end
Bytes Unhex(std::string_view digits);                         // what is no digit counts as 0

// ---- texts

std::string_view Printable(std::string_view text, std::string_view controls);   // up to the first other control byte
std::string Padded(std::string_view text, std::size_t from, std::size_t size);  // with blanks
Bytes CardField(std::string_view number, std::size_t most);                     // blanks for its first four digits
inline std::string_view Parameters(const PinVerification& v) {
  return {reinterpret_cast<const char*>(v.parameters), 4};
}

}  // namespace zorvic
