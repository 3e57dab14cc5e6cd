// Dione: two bytes of length, text, LRC. Cards and keys are reported by events, which may come at any time.
#include "pinpad/helpers/deadline.h"
#include "pinpad/helpers/serial/maker.h"

namespace zorvic {
namespace {

using pinpad::Deadline;

constexpr int kDioneByteTime = 2000;
enum Command { kCardOn = 0x80, kCardOff = 0x81, kToCard = 0x82, kVerify = 0x83 };

std::string ForSlot(Command command, int slot) { return Byte(command) + Byte(slot + 1); }
int ChipResult(const Answer& answer, int otherwise) {
  switch (answer.text[1]) {
    case 0:
      return kDone;
    case 16:
      return kChipFailure1;
    case 17:
      return kChipFailure2;
    case 18:
      return kChipFailure3;
  }
  return otherwise;
}

class Dione : public Maker {
 public:
  using Maker::Maker;
  Brand Code() const override { return kDione; }
  bool Probe() override {
    if (Abort() != kDone || !Send("I")) return false;
    return !Receive(kAnswerTime).text.empty() || Receive(kAnswerTime);
  }
  void BeforeClose() override { Abort(); }

  int Abort() override {
    if (!line_.Command(Byte(EOT))) return kLineError;
    Bytes dropped;
    line_.ReadUntil(dropped, 1000, [] { return false; });
    return kDone;
  }
  int Display(std::string_view text) override { return Sent(Send(Bytes{"D", text})); }

  int GetPin(const PinRequest& r, Bytes& block) override {
    constexpr int kDoubleKey = 0x40;
    constexpr std::size_t kBlock = 8;
    std::string_view key = r.workingKey;
    if (key.size() < 16) return kBadArgument;
    bool isDouble = key.size() >= 32;
    if (!Send(Bytes{"P", Byte((isDouble ? kDoubleKey : 0) + (r.keyIndex & 0x1F)),
            Unhex(key.substr(0, isDouble ? 32 : 16)), CardField(r.cardNumber, 19), Padded(r.prompt, 0, 44)}))
      return kLineError;
    auto answer = Receive(r.seconds * 1000);
    if (!answer) Abort();
    block = {answer.text.From(4, kBlock)};
    return answer.text[1] == 0 && block.size() == kBlock ? kDone : kLineError;
  }
  int StartVerifyPin(const PinVerification& v) override {
    return Sent(Send(Bytes{ForSlot(kVerify, v.slot), Parameters(v), "\x02", std::string_view(v.prompt).substr(0, 32)}));
  }
  int VerifyPin(Bytes& response) override {
    auto answer = Receive(100);
    if (answer.state == Answer::kSilent) return kAskAgain;
    response = {answer.text.From(2, 2)};
    return answer.text.size() < 2 ? kLineError : ChipResult(answer, kCancelled);
  }

  int PowerOn(int slot, bool) override { return Switch(kCardOn, slot); }
  int PowerOff(int slot) override { return Switch(kCardOff, slot); }
  int CardIsPresent(int, bool& present) override {
    TakeWaitingEvent();
    present = pinpad_.powered;
    return kDone;
  }
  int Transmit(int slot, std::string_view apdu, Bytes& response) override {
    auto answer = Ask(Bytes{ForSlot(kToCard, slot), apdu});
    response = {answer.text.From(2)};
    return ChipResult(answer, kLineError);
  }

 private:
  int Switch(Command command, int slot) {
    auto answer = Ask(ForSlot(command, slot));
    if (int result = ChipResult(answer, kNoPower)) return result;
    if (answer.text.size() > 5) pinpad_.KeepAtr(slot, answer.text.From(2));
    pinpad_.powered = true;  // also after switching off: the card is still there
    return kDone;
  }

  Answer ReadMessage(int first) {
    if (first == SerialLine::kSilence) return {Answer::kSilent};
    Bytes frame{Byte(first)};
    auto whole = [&] { return frame.size() > 2 && int(frame.size()) == frame[0] * 256 + frame[1] + 3; };
    if (!line_.ReadUntil(frame, kDioneByteTime, whole) || Lrc(frame.From(2)) != 0) return {Answer::kBroken};
    return {Answer::kGood, {frame.From(2, frame.size() - 3)}};
  }
  bool TakeEvent(const Answer& message) {  // false: it is none
    constexpr int kInserted = 0, kRemoved = 16;
    int kind = message.text[0], status = message.text[1], key = message.text[2];
    if (kind == 'C' && status == kInserted) pinpad_.powered = true;
    if (kind == 'C' && status == kRemoved) pinpad_.powered = false, pinpad_.KeepAtr(0, "");
    if (kind == 'K' && status == 0 && key >= 0)
      pinpad_.PushKey(key == 0x08 ? 'A' : key == 0x0D || key == '0' ? '#' : key == 0x1B ? 'C' : '*');
    return kind == 'C' || kind == 'K' || kind == 'D' || kind == 'M';
  }
  void TakeWaitingEvent() { TakeEvent(ReadMessage(line_.Read(10))); }

  bool Send(std::string_view text) {
    TakeWaitingEvent();
    if (!line_.Command(Bytes{TwoBytes(text.size()), text, Byte(Lrc(text))})) return false;
    for (Deadline end(kLongestTalk); !end.Passed();) {
      int byte = line_.Read(kDioneByteTime);
      if (byte == ACK || byte == NAK || byte == SerialLine::kSilence) return byte == ACK;
      TakeEvent(ReadMessage(byte));
    }
    return false;
  }
  Answer Receive(int ms) {
    for (Deadline end(ms);;) {
      auto message = ReadMessage(line_.Read(end.Left()));
      if (!TakeEvent(message)) return message;
      if (end.Passed()) return {Answer::kSilent};
    }
  }
  Answer Ask(std::string_view text) { return Send(text) ? Receive(kAnswerTime) : Answer{Answer::kBroken}; }
};

}  // namespace

MakerPtr NewDione(Pinpad& pinpad) { return std::make_unique<Dione>(pinpad); }

}  // namespace zorvic
