// Ingenico: STX, text, ETX, LRC, on a line of seven bits. The "FF" commands and their answers carry bytes as
// hexadecimal digits of hexadecimal digits: 0x04 is "3034".
#include <thread>

#include "pinpad/helpers/deadline.h"
#include "pinpad/helpers/serial/maker.h"
#include "platform/base/text.h"

namespace zorvic {
namespace {

using pinpad::Deadline;

constexpr std::string_view kKeyMessage = "FF83";
constexpr std::size_t kShortestData = 7;  // an "FF" answer with less says nothing

std::string Encoded(std::string_view bytes) { return ToHex(ToHex(bytes)); }
Bytes Decoded(const Bytes& text) { return Unhex(Unhex(text.From(4))); }

std::string Lines(std::string_view text) {
  std::string lines;
  for (char c : Printable(text.substr(0, 32), "\r\n")) lines += c == '\r' || c == '\n' ? "\r\n" : Byte(c);
  return lines;
}
std::string ForSlot(int slot, char command) { return {'F', 'F', slot == 0 ? 'A' : 'B', command}; }

// A status, a count, and so many bytes from the card
int FromCard(const Answer& answer, Bytes& bytes) {
  auto data = Decoded(answer.text);
  if (data[0] == 18) return kTimeOut;
  if (data[0] == 19 || data[0] == 20) return kChipFailure1;
  if (data[0] != 0 || data[1] < 0 || data.size() < 2 + std::size_t(data[1])) return kLineError;
  bytes = {data.From(2, std::size_t(data[1]))};
  return kDone;
}

class Ingenico : public Maker {
 public:
  using Maker::Maker;
  Brand Code() const override { return kIngenico; }
  bool OpenPort() override { return line_.Open(pinpad_.port, SerialLine::k7E1); }
  bool Probe() override { return Send("72") && Ask("87") && Send("8A0"); }

  int Abort() override { return Sent(Send("72")); }
  int Display(std::string_view text) override { return Sent(Send("850\f" + Lines(text))); }
  int FetchKeys(int) override {
    if (!Send(kKeyMessage)) return kLineError;
    auto answer = Receive(300);
    if (answer.state == Answer::kBroken) return kLineError;
    return answer.text.size() < kShortestData || QueueKey(answer.text) ? kTimeOut : kLineError;
  }
  int WaitForStripe(int seconds) override {
    if (!Ask("8A0")) return kLineError;
    for (Deadline end(seconds * 1000LL); !end.Passed(); std::this_thread::sleep_for(std::chrono::milliseconds(500))) {
      auto answer = Ask("83");
      if (!answer) return kLineError;
      auto tracks = answer.text.From(3);  // the first, FS, a blank, the second
      bool first = !tracks.empty() && tracks[0] != FS, second = tracks.size() > 2 && tracks[1] == ' ';
      if (answer.text.From(0, 3) == "84 " && (first || second)) return kDone;
    }
    return kTimeOut;
  }

  int StartVerifyPin(const PinVerification& v) override {
    if (v.slot != 0) return kBadArgument;
    parameters_ = Parameters(v);
    Bytes command{"FF84", Encoded(Byte(v.minimum) + Byte(v.maximum)), Lines(v.prompt)};
    command.Resize(44);
    return Send(command) ? Display(v.prompt) : kLineError;
  }
  int VerifyPin(Bytes& response) override {
    constexpr int kEnter = 63;
    auto typed = Receive(100);
    if (!typed) return typed.state == Answer::kSilent ? kAskAgain : kLineError;
    if (typed.text.size() <= 4) return kCancelled;
    int key = Decoded(typed.text)[0];
    if (key != kEnter) return key < 0 ? kLineError : kCancelled;
    return FromCard(Ask("FFAA" + Encoded(parameters_) + "02"), response);
  }

  int PowerOn(int slot, bool first) override {
    if (first) FetchKeys(0);
    if (PowerOff(slot) != kDone) return kLineError;
    if (first) FetchKeys(0);
    pinpad_.powered = false;
    auto answer = Ask(ForSlot(slot, '1'));
    if (answer && answer.text.size() < kShortestData) return kDone;
    Bytes atr;
    int result = FromCard(answer, atr);
    pinpad_.KeepAtr(slot, atr);
    pinpad_.powered = result == kDone;
    return result;
  }
  int PowerOff(int slot) override { return Sent(bool(Ask(ForSlot(slot, '3')))); }
  int CardIsPresent(int, bool& present) override {
    auto answer = Ask("97");
    present = answer.text.From(2, 2) == "00";
    return Sent(bool(answer));
  }
  int OtherCapability(int code) override { return code == 771 ? kNoCapability : kBadArgument; }
  int Transmit(int slot, std::string_view apdu, Bytes& response) override {
    bool onlyReads = apdu.size() == 5 && apdu[4] != 0;
    return FromCard(Ask(ForSlot(slot, onlyReads ? '6' : '5') + Encoded(apdu)), response);
  }

 private:
  bool Send(std::string_view text) {
    if (!line_.Command(Enclosed(STX, text, ETX))) return false;
    for (Deadline end(kLongestTalk); !end.Passed();) {
      int byte = line_.Read(kByteTime);
      if (byte == ACK || byte == NAK || byte == SerialLine::kSilence) return byte == ACK;
      if (byte != STX) continue;
      if (auto early = ReadFrame(); early.text.From(0, 4) == kKeyMessage) QueueKey(early.text);
    }
    return false;
  }
  Answer ReadFrame() {  // behind its first byte
    Bytes rest;
    auto whole = [&] { return rest[rest.size() - 2] == ETX || rest[rest.size() - 2] == SO; };
    if (!line_.ReadUntil(rest, kByteTime, whole) || Lrc(rest) != 0) return {Answer::kBroken};
    return {Answer::kGood, {rest.From(0, rest.size() - 2)}};
  }
  Answer Receive(int ms) {
    int first = line_.Read(ms);
    if (first == SerialLine::kSilence) return {Answer::kSilent};
    if (first != STX && first != SI) return {first == EOT ? Answer::kGood : Answer::kBroken};
    auto answer = ReadFrame();
    if (answer) line_.Write(ACK);
    return answer;
  }
  Answer Ask(std::string_view text) {
    if (!Send(text)) return {Answer::kBroken};
    auto answer = Receive(kAnswerTime);
    if (answer.text.From(0, 4) != kKeyMessage) return answer;
    QueueKey(answer.text);  // it was pressed in between, and is not the answer
    return Receive(kAnswerTime);
  }

  bool QueueKey(const Bytes& message) {
    constexpr std::pair<int, char> kKeys[] = {{44, 'Y'}, {58, 'X'}, {61, 'C'}, {62, 'A'}, {63, '#'}};
    int code = Decoded(message)[0];
    auto* known = std::ranges::find(kKeys, code, &std::pair<int, char>::first);
    if (code >= 0) pinpad_.PushKey(known == std::end(kKeys) ? '*' : known->second);
    return code >= 0;
  }

  std::string parameters_;  // of the verification that was started
};

}  // namespace

MakerPtr NewIngenico(Pinpad& pinpad) { return std::make_unique<Ingenico>(pinpad); }

}  // namespace zorvic
