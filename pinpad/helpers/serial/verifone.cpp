// Verifone: a start byte, text, the matching end byte, LRC. An answer that does not come through is asked for again.
#include "pinpad/helpers/deadline.h"
#include "pinpad/helpers/serial/maker.h"
#include "platform/base/text.h"

namespace zorvic {
namespace {

using pinpad::Deadline;

constexpr std::size_t kStatus = 3;  // in an answer, behind the name of the command

bool IsShifted(std::string_view text) {  // these stand between SI and SO
  constexpr std::string_view kBeginnings[] = {"02", "04", "05", "06", "08", "10", "11", "S02", "S04", "S08"};
  return std::ranges::any_of(kBeginnings, [&](auto beginning) { return text.starts_with(beginning); });
}

class Verifone : public Maker {
 public:
  using Maker::Maker;
  Brand Code() const override { return kVerifone; }
  bool Probe() override {
    return Send("11") && Ask("130") && Send("1398") && Send("1353\x1C") && Send("Q40") && Ask("Z440");
  }

  int Abort() override { return Sent(Send("Z1")); }
  int Display(std::string_view text) override {
    constexpr std::size_t kLine = 16;
    std::string lines;
    for (char c : Printable(text, "\r")) {
      if (c == '\r')
        lines.append((kLine - lines.size() % kLine) % kLine, ' ');
      else
        lines += c;
    }
    return Sent(Send("Z2\x1A" + lines.substr(0, 2 * kLine)));
  }
  int FetchKeys(int first) override {
    constexpr std::string_view kTheirs = "#*ABCDX", kOurs = "#AXYZC*";
    if (first < 0) return kBadArgument;
    auto answer = Ask("Z441");
    if (answer && answer.text.empty()) return kTimeOut;
    int count = Number(answer.text.From(3, 2));
    if (count < 0 || answer.text.size() < 5 + std::size_t(count)) return kLineError;
    for (char key : answer.text.From(5, std::size_t(count)))
      if (auto at = kTheirs.find(key); at != kTheirs.npos) pinpad_.PushKey(kOurs[at]);
    return kTimeOut;
  }

  int StartVerifyPin(const PinVerification& v) override {
    return Sent(Send(Bytes{"I07", Digit(v.slot), ToHex(Parameters(v)), "021", Digits(v.number, 3),
        std::string_view(v.prompt).substr(0, 32)}));
  }
  int VerifyPin(Bytes& response) override {
    auto answer = Receive(100);
    if (!answer) return answer.state == Answer::kSilent ? kAskAgain : kLineError;
    response = Unhex(answer.text.From(kStatus + 1, 4));
    switch (answer.text[kStatus]) {
      case '0':
        return kDone;
      case 'F':
        return kLineError;
      case 'a':
        return kBadArgument;
      case '2':
        return kChipFailure1;
    }
    return kCancelled;
  }

  int PowerOn(int slot, bool first) override {
    if (first && !pinpad_.powered) {
      if (!Send("I00")) return kNoPower;
      pinpad_.powered = true;
    }
    auto answer = Ask("I03" + Digit(slot));
    int status = answer.text[kStatus];
    if (status != '0') return status == '2' ? kChipFailure1 : status == '3' ? kChipFailure2 : kNoPower;
    auto halves = answer.text.From(kStatus + 1);  // the end of the answer to reset comes first
    auto mark = std::min(halves.find(FS), halves.size());
    pinpad_.KeepAtr(slot, Bytes{Unhex(answer.text.From(kStatus + 2 + mark)), Unhex(halves.substr(0, mark))});
    return kDone;
  }
  int PowerOff(int) override { return kDone; }
  int CardIsPresent(int slot, bool& present) override {
    int status = Ask("I05" + Digit(slot)).text[kStatus];
    present = status != '0';
    return status < 0 ? kLineError : kDone;
  }
  // The answer: the status, a count, and so many bytes: the card's two status bytes, one more, its data.
  int Transmit(int slot, std::string_view apdu, Bytes& response) override {
    if (apdu.size() > 255) return kBadArgument;
    if (!Send(Bytes{"I14", Digit(slot), "0", Byte(int(apdu.size())), apdu})) return kLineError;
    auto answer = Receive(kAnswerTime, true);
    int status = answer.text[kStatus], count = answer.text[kStatus + 1];
    if (status < 0) return kLineError;
    if (status != '0')
      return std::string_view("ABEabe").find(char(status)) != std::string::npos ? kBadArgument : kNoPower;
    Bytes counted{answer.text.From(kStatus + 2, std::size_t(count))};
    if (count < 3 || int(counted.size()) < count) return kLineError;
    response = {counted.From(3), counted.From(0, 2)};
    return kDone;
  }

 private:
  bool Send(std::string_view text) {
    if (!line_.Command(IsShifted(text) ? Enclosed(SI, text, SO) : Enclosed(STX, text, ETX))) return false;
    for (Deadline end(kLongestTalk); !end.Passed();) {
      int byte = line_.Read(kByteTime);
      if (byte == ACK || byte == NAK || byte == EOT || byte == SerialLine::kSilence) return byte == ACK;
    }
    return false;
  }

  // Bytes from a card may look like the end of the frame: it cannot end before their count is reached.
  Answer ReadFrame(int first, bool counted) {
    if (first == SerialLine::kSilence) return {Answer::kSilent};
    Bytes rest;
    auto ended = [&] { return rest[rest.size() - 2] == (first == SI ? SO : ETX); };
    auto whole = [&] {
      bool more = counted && rest[kStatus] == '0' && int(rest.size()) < int(kStatus) + 2 + rest[kStatus + 1] + 2;
      return !more && ended();
    };
    line_.ReadUntil(rest, kByteTime, whole);
    if ((first != STX && first != SI) || !ended() || Lrc(rest) != 0) return {Answer::kBroken};
    return {Answer::kGood, {rest.From(0, rest.size() - 2)}};
  }
  Answer Receive(int ms, bool counted = false) {
    constexpr int kTries = 4;
    auto failure = Answer::kSilent;
    for (int attempt = 1; attempt <= kTries; ++attempt) {
      int first = line_.Read(ms);
      if (first == EOT) return {Answer::kGood};
      auto answer = ReadFrame(first, counted);
      if (answer) return line_.Write(ACK), answer;
      if (answer.state == Answer::kBroken) failure = Answer::kBroken;
      line_.Write(attempt < kTries ? NAK : EOT);
    }
    return {failure};
  }
  Answer Ask(std::string_view text) { return Send(text) ? Receive(kAnswerTime) : Answer{Answer::kBroken}; }
};

}  // namespace

MakerPtr NewVerifone(Pinpad& pinpad) { return std::make_unique<Verifone>(pinpad); }

}  // namespace zorvic
