// For tests: a serial pinpad behind a pseudo terminal. It expects bytes and answers bytes, as a script says.
#pragma once

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <termios.h>
#include <unistd.h>

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

#include "pinpad/helpers/deadline.h"
#include "platform/base/text.h"

namespace scripted {

struct Step {
  std::string expects, answers = "";
};
struct Script : std::vector<Step> {
  using vector::vector;
  friend Script operator+(Script first, const Script& then) {
    first.insert(first.end(), then.begin(), then.end());
    return first;
  }
};

class SerialPinpad {
 public:
  SerialPinpad() {
    unlockpt(master_);
    name_ = ptsname(master_);
    slave_ = open(name_.c_str(), O_RDWR | O_NOCTTY);  // keeps the line up between two openings
    thread_ = std::thread([this] { Listen(); });
  }
  ~SerialPinpad() {
    EXPECT_EQ(Rest(), "");
    ends_ = true;
    thread_.join();
    close(slave_), close(master_);
  }
  const char* Port() const { return name_.c_str(); }
  bool IsFree() const { return flock(slave_, LOCK_EX | LOCK_NB) == 0 && flock(slave_, LOCK_UN) == 0; }
  bool HasSevenBits() const {
    termios settings;
    return tcgetattr(slave_, &settings) == 0 && settings.c_iflag & ISTRIP;
  }

  void Plays(const Script& script) {
    std::lock_guard lock(mutex_);
    steps_.insert(steps_.end(), script.begin(), script.end());
    Answer();
  }
  void FallsSilent() { silent_ = true; }  // after its script: what it hears then is no error
  std::string Rest() {                    // "": it has heard all that it expected, and nothing else
    for (pinpad::Deadline end(1000);; std::this_thread::sleep_for(std::chrono::milliseconds(1))) {
      std::lock_guard lock(mutex_);
      if (steps_.empty()) return silent_ ? "" : ToHex(heard_);
      if (end.Passed()) return "expects " + ToHex(steps_.front().expects) + ", has " + ToHex(heard_);
    }
  }

 private:
  void Listen() {
    for (char bytes[256]; !ends_;) {
      auto size = pinpad::Deadline(10).Awaits(master_, POLLIN) ? read(master_, bytes, sizeof bytes) : 0;
      std::lock_guard lock(mutex_);
      heard_.append(bytes, std::size_t(std::max<ssize_t>(size, 0)));
      Answer();
    }
  }
  void Answer() {
    for (; !steps_.empty() && heard_.starts_with(steps_.front().expects); steps_.pop_front()) {
      auto& [expects, answers] = steps_.front();
      heard_.erase(0, expects.size());
      EXPECT_EQ(write(master_, answers.data(), answers.size()), ssize_t(answers.size()));
    }
  }

  const int master_ = posix_openpt(O_RDWR | O_NOCTTY);
  int slave_;
  std::string name_, heard_;
  std::deque<Step> steps_;
  std::mutex mutex_;
  std::atomic<bool> ends_ = false, silent_ = false;
  std::thread thread_;
};

// ---- frames

inline const std::string kAck = "\x06", kNak = "\x15", kEot = "\x04";
inline std::string X(std::string hex) { return std::erase(hex, ' '), FromHex(hex).value(); }  // X("02 3732")
inline char Xor(const std::string& bytes) {
  char sum = 0;
  for (char byte : bytes) sum ^= byte;
  return sum;
}
inline std::string Stx(const std::string& text) { return '\2' + text + '\3' + Xor(text + '\3'); }
inline std::string Counted(const std::string& text, bool wide = false) {
  auto size = text.size() + 4 + wide;
  auto frame = '\2' + std::string(wide, char(size >> 8)) + char(size) + text + '\3';
  return frame + Xor(frame);
}
inline std::string Plain(const std::string& text) {
  return std::string{char(text.size() >> 8), char(text.size())} + text + Xor(text);
}
inline std::string Twice(const std::string& bytes) { return ToHex(ToHex(bytes)); }

inline Script Identifies(const std::string& answer) {
  auto frame = [](const std::string& text) {
    unsigned crc = 0;
    for (unsigned char byte : text + '\x17')
      for (int bit = 7; bit >= 0; --bit) crc = (crc << 1 ^ ((crc >> 15 ^ byte >> bit) & 1 ? 0x1021 : 0)) & 0xFFFF;
    return '\x16' + text + '\x17' + char(crc >> 8) + char(crc);
  };
  return {{X("16 4F504E 17 A8A9"), kAck + frame("OPN000")}, {X("16 47494E3030323030 17 EECA"), kAck + frame(answer)},
      {X("16 434C4F303030 17 9E03"), kAck + kEot}};
}

// ---- what each maker's pinpad hears and says

struct Dialect {
  virtual ~Dialect() = default;
  virtual std::string Name() const = 0;
  virtual std::string Frame(const std::string& text) const { return Stx(text); }
  Script Told(const std::string& text) const { return {{Frame(text), kAck}}; }
  virtual Script Asked(const std::string& text, const std::string& answer) const {
    return {{Frame(text), kAck + Frame(answer)}, {kAck}};
  }
  Script Opens() const { return Identifies("GIN000010" + (Name() + "     ").substr(0, 10)) + Probed(); }

  virtual Script Probed() const = 0;
  virtual Script Shows(const std::string& first, const std::string& second = "") const = 0;  // lines
  virtual Script Holds(bool card) const = 0;
  virtual Script LooksForKey(bool /*cancel*/) const { return {}; }
  virtual Script Powers(const std::string& atr, bool first) const = 0;
  virtual Script Passes(const std::string& apdu, const std::string& response) const = 0;
  virtual Script PowersOff() const { return {}; }
  virtual Script Closes() const { return {}; }
  virtual std::string Cancels() const { return ""; }               // unasked
  virtual std::string Reports(bool /*card*/) const { return ""; }  // unasked
};

struct Verifone : Dialect {
  std::string Name() const override { return "VeriFone"; }
  Script Probed() const override {
    return Script{{X("0F 3131 0E 0E"), kAck}} + Asked("130", "130") + Told("1398") + Told("1353\x1C") + Told("Q40") +
           Asked("Z440", "Z4400");
  }
  Script Shows(const std::string& first, const std::string& second) const override {
    return Told("Z2\x1A" + first + (second.empty() ? "" : std::string(16 - first.size(), ' ') + second));
  }
  Script Holds(bool card) const override { return Asked("I050", card ? "I051" : "I050"); }
  Script LooksForKey(bool cancel) const override { return Asked("Z441", cancel ? "Z4401D" : "Z4400"); }
  Script Powers(const std::string& atr, bool first) const override {
    auto answer = Stx("I030" + ToHex(atr.substr(5)) + '\x1C' + ToHex(atr.substr(0, 5)));
    return (first ? Told("I00") : Script{}) + Script{{X("02 49303330 03 79"), kAck + answer}, {kAck}};
  }
  Script Passes(const std::string& apdu, const std::string& response) const override {
    auto size = response.size() - 2;
    return Asked("I1400" + (char(apdu.size()) + apdu),
        "I140" + (char(size + 3) + response.substr(size)) + char(size) + response.substr(0, size));
  }
};

struct Gertec : Dialect {
  std::string Name() const override { return "GERTEC"; }
  std::string Frame(const std::string& text) const override { return Counted(text); }
  Script Probed() const override {
    return Told("MK07 \x1C") + Told("MS014") + Script{{Frame("MT03"), kAck + Frame("MT030PPC")}, {kAck, kEot}} +
           Told("SC151") + Told("MK07 \x1C") + Told("MT141");
  }
  Script Shows(const std::string& first, const std::string& second) const override {
    return Told("MK23Y000" + first + (second.empty() ? "" : "\r" + second));
  }
  Script Holds(bool card) const override { return Asked("SC020", card ? "SC0201" : "SC0200"); }
  Script Powers(const std::string& atr, bool) const override { return Asked("SC070", "SC0700" + atr + "\x1FT0"); }
  Script Passes(const std::string& apdu, const std::string& response) const override {
    return {{Counted("SC090" + apdu, true), kAck + Counted("SC09000" + response, true)}, {kAck}};
  }
  Script PowersOff() const override { return Asked("SC010", "SC0100"); }
  Script Closes() const override { return Told("MT140"); }
  std::string Cancels() const override { return "C"; }
};

struct Ingenico : Dialect {
  std::string Name() const override { return "Ingenico"; }
  Script Probed() const override { return Script{{X("02 3732 03 06"), kAck}} + Asked("87", "87V1") + Told("8A0"); }
  Script Shows(const std::string& first, const std::string& second) const override {
    return Told("850\f" + first + (second.empty() ? "" : "\r\n" + second));
  }
  Script Holds(bool card) const override { return Asked("97", card ? "9700" : "9701"); }
  Script LooksForKey(bool cancel) const override { return Asked("FF83", cancel ? "FF833344" : "FF83"); }
  static std::string FromCard(const std::string& bytes) { return Twice('\0' + (char(bytes.size()) + bytes)); }
  Script Powers(const std::string& atr, bool first) const override {
    auto key = first ? LooksForKey(false) : Script{};
    return key + PowersOff() + key + Asked("FFA1", "FFA1" + FromCard(atr));
  }
  Script Passes(const std::string& apdu, const std::string& response) const override {
    std::string command = apdu.size() == 5 && apdu[4] ? "FFA6" : "FFA5";
    return Asked(command + Twice(apdu), command + FromCard(response));
  }
  Script PowersOff() const override { return Asked("FFA3", "FFA3"); }
};

struct Dione : Dialect {
  std::string Name() const override { return "DIONE"; }
  std::string Frame(const std::string& text) const override { return Plain(text); }
  Script Asked(const std::string& text, const std::string& answer) const override {
    return {{Frame(text), kAck + Frame(answer)}};
  }
  Script Probed() const override { return {{kEot}, {X("0001 49 49"), kAck + Frame("IXPLORER")}}; }
  Script Shows(const std::string& first, const std::string& second) const override {
    return Told("D" + first + (second.empty() ? "" : "\r" + second));
  }
  Script Holds(bool) const override { return {}; }
  Script Powers(const std::string& atr, bool) const override {
    return {{X("0002 8001 81"), kAck + Frame(X("80 00") + atr)}};
  }
  Script Passes(const std::string& apdu, const std::string& response) const override {
    return Asked(X("82 01") + apdu, X("82 00") + response);
  }
  Script PowersOff() const override { return Asked(X("81 01"), X("81 00")); }
  Script Closes() const override { return {{kEot}}; }
  std::string Cancels() const override { return Frame(X("4B 00 1B")); }
  std::string Reports(bool card) const override { return Frame(X(card ? "43 00" : "43 10")); }
};

inline const Verifone verifone;
inline const Gertec gertec;
inline const Ingenico ingenico;
inline const Dione dione;
inline const Dialect* const kDialects[] = {&verifone, &gertec, &ingenico, &dione};  // in the order of their codes

// The pinpad says that by itself, just before its last acknowledgement.
inline Script Saying(Script script, const std::string& unasked) {
  return script.back().answers.insert(0, unasked), script;
}

}  // namespace scripted
