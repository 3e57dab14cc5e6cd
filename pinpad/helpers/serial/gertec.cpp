// Gertec: STX, the length of the whole frame, text, ETX, LRC. A key comes as a single byte outside any frame.
#include "pinpad/helpers/deadline.h"
#include "pinpad/helpers/serial/maker.h"
#include "platform/base/text.h"

namespace zorvic {
namespace {

using pinpad::Deadline;

enum Width : std::size_t { kShort = 1, kLong = 2 };  // of the length; what goes to a card has two bytes
constexpr std::size_t kStatus = 5;                   // in the answer of a card command, behind its name and the slot
constexpr auto kKeysOn = "MK07 \x1C", kReaderOn = "SC151";

int ChipResult(int status, int otherwise) {
  constexpr int kResults[] = {kDone, kChipFailure1, kChipFailure2, kChipFailure3, kChipFailure3};
  return status >= '0' && status <= '4' ? kResults[status - '0'] : otherwise;
}
std::string TwoLines(std::string_view prompt) {
  return Padded(prompt, 0, 16) + Byte(US) + Padded(prompt, 16, 16) + Byte(US);
}

class Gertec : public Maker {
 public:
  using Maker::Maker;
  Brand Code() const override { return kGertec; }
  bool Probe() override {
    return Send(kKeysOn) && Send("MS014") && Ask("MT03") && line_.Read(kAnswerTime) == EOT && Send(kReaderOn);
  }
  void AfterOpen() override { Send(kKeysOn), Send("MT141"); }
  void BeforeClose() override { Send("MT140"); }

  int Abort() override { return Sent(Send("MK09")); }
  int Display(std::string_view text) override { return Sent(Send(Bytes{"MK23Y000", Printable(text, "\r")})); }

  int GetPin(const PinRequest& r, Bytes& block) override {
    auto key = std::string_view(r.workingKey).substr(0, 16);
    if (!Send(Bytes{"MK02", CardField(r.cardNumber, 16), Byte(US), key, "0412N", TwoLines(r.prompt), " "}))
      return kLineError;
    auto answer = Receive(r.seconds * 1000);
    if (!answer) Abort();
    block = {answer.text.From(10)};
    return block.empty() ? kLineError : kDone;
  }
  int StartVerifyPin(const PinVerification& v) override {
    return Sent(Send(Bytes{"MK21", ToHex(Parameters(v)), "02", Digits(v.minimum, 2), Digits(v.maximum, 2), Byte(US),
        TwoLines(v.prompt), std::string_view(v.thirdLine).substr(0, 16)}));
  }
  int VerifyPin(Bytes& response) override {
    auto answer = Receive(100);
    if (!answer) return answer.state == Answer::kSilent ? kAskAgain : kCancelled;
    response = Unhex(answer.text.From(6));
    return kDone;
  }

  int PowerOn(int slot, bool) override {
    auto answer = AskReader("SC07" + Digit(slot), kShort);
    if (int result = ChipResult(answer.text[kStatus], kNoPower)) return result;
    auto atr = answer.text.From(kStatus + 1);
    pinpad_.KeepAtr(slot, atr.substr(0, atr.find_first_of(Byte(US) + Byte(ETX))));
    pinpad_.powered = true;
    return kDone;
  }
  int PowerOff(int slot) override {
    int result = ChipResult(Ask("SC01" + Digit(slot)).text[kStatus], kNoPower);
    if (result == kDone) pinpad_.powered = false;
    return result;
  }
  int CardIsPresent(int slot, bool& present) override {
    int status = Ask("SC02" + Digit(slot)).text[kStatus];
    present = status != '0';
    return status < 0 ? kLineError : kDone;
  }
  int Transmit(int slot, std::string_view apdu, Bytes& response) override {
    auto answer = AskReader(Bytes{"SC09", Digit(slot), apdu}, kLong);
    response = {answer.text.From(kStatus + 2)};
    return answer.text[kStatus] == '0' ? ChipResult(answer.text[kStatus + 1], kLineError) : kLineError;
  }

 private:
  bool QueueKey(int byte) {
    bool isKey = byte > 0 && std::string_view("#*ACDKLUXY").find(char(byte)) != std::string_view::npos;
    if (isKey) pinpad_.PushKey(char(byte));
    return isKey;
  }
  bool Send(std::string_view text, Width width = kShort) {
    QueueKey(line_.Read(10));
    Bytes frame{Byte(STX), TwoBytes(text.size() + 3 + width).substr(kLong - width), text, Byte(ETX)};
    frame += Lrc(frame);
    if (!line_.Command(frame)) return false;
    for (Deadline end(kLongestTalk); !end.Passed();) {
      int byte = line_.Read(kByteTime);
      if (byte == ACK || byte == NAK || byte == SerialLine::kSilence) return byte == ACK;
      QueueKey(byte);
    }
    return false;
  }
  Answer Receive(int ms, Width width = kShort) {
    Deadline end(ms);
    int first = line_.Read(ms);
    while (QueueKey(first)) first = end.Passed() ? SerialLine::kSilence : line_.Read(end.Left());
    if (first != STX) return {first == SerialLine::kSilence ? Answer::kSilent : Answer::kBroken};

    Bytes frame{Byte(STX)};
    auto whole = [&] {
      return frame.size() > width && int(frame.size()) >= (width == kLong ? frame[1] * 256 + frame[2] : frame[1]);
    };
    if (!line_.ReadUntil(frame, kByteTime, whole)) return {Answer::kBroken};
    if (frame.size() < 3 + width || frame[frame.size() - 2] != ETX || Lrc(frame) != 0) return {Answer::kBroken};
    line_.Write(ACK);
    return {Answer::kGood, {frame.From(1 + width, frame.size() - 3 - width)}};
  }
  Answer Ask(std::string_view text) { return Send(text) ? Receive(kAnswerTime) : Answer{Answer::kBroken}; }
  Answer AskReader(std::string_view text, Width width) {  // one that is switched off acknowledges nothing
    bool sent = Send(text, width) || (Send(kReaderOn) && Send(text, width));
    return sent ? Receive(kAnswerTime, width) : Answer{Answer::kBroken};
  }
};

}  // namespace

MakerPtr NewGertec(Pinpad& pinpad) { return std::make_unique<Gertec>(pinpad); }

}  // namespace zorvic
