#include "pinpad/helpers/serial/detection.h"

#include "platform/base/text.h"

namespace zorvic {

// ---- the shared language: SYN, text, ETB, CRC

static std::string Crc(std::string_view bytes) {  // CRC-16/XMODEM
  unsigned crc = 0;
  for (unsigned char byte : bytes) {
    crc ^= unsigned(byte) << 8;
    for (int bit = 0; bit < 8; ++bit) crc = (crc & 0x8000 ? (crc << 1) ^ 0x1021 : crc << 1) & 0xFFFF;
  }
  return TwoBytes(crc);
}

static Answer Ask(SerialLine& line, const std::string& command) {
  auto checked = command + char(ETB);
  auto send = [&] { return line.Command(char(SYN) + checked + Crc(checked)) && line.Read(500) == ACK; };
  if (!send() && !send()) return {Answer::kBroken};

  int first = line.Read(kAnswerTime);
  if (first != SYN) return {first == EOT ? Answer::kGood : Answer::kBroken};
  Bytes rest;
  auto whole = [&] { return rest[rest.size() - 3] == ETB || rest[rest.size() - 3] == ETX; };
  if (!line.ReadUntil(rest, kByteTime, whole)) return {Answer::kBroken};
  if (rest.From(rest.size() - 2) != Crc(rest.From(0, rest.size() - 2))) return {Answer::kBroken};
  return {Answer::kGood, {rest.From(0, rest.size() - 3)}};
}

static std::string Identify(Pinpad& pinpad) {  // its whole answer in capitals; "" when a step failed
  if (!Ask(pinpad.line, "OPN")) return "";
  auto answer = Ask(pinpad.line, "GIN00200");
  if (!answer || answer.text.From(3, 3) != "000") return "";
  int length = Number(answer.text.From(6, 3));
  bool whole = length >= 0 && answer.text.size() >= 9 + std::size_t(length);
  if (whole) pinpad.identification = answer.text.From(9, std::size_t(length));
  return Ask(pinpad.line, "CLO000") && whole ? UpperCase(answer.text) : "";
}

// ---- the makers' own

static MakerPtr Probed(Pinpad& pinpad, MakerPtr maker) {
  if (maker->OpenPort() && maker->Probe()) return maker;
  pinpad.line.Close();
  return nullptr;
}

MakerPtr Detect(Pinpad& pinpad) {
  pinpad.identification.clear();
  if (!pinpad.line.Open(pinpad.port, SerialLine::k8N1)) return nullptr;
  auto answer = Identify(pinpad);
  pinpad.line.Close();

  constexpr std::pair<const char*, MakerPtr (*)(Pinpad&)> kNames[] = {
      {"INGENICO", NewIngenico}, {"VERIFONE", NewVerifone}, {"GERTEC", NewGertec}, {"DIONE", NewDione}};
  for (auto [name, make] : kNames) {
    if (answer.find(name) == answer.npos) continue;
    if (auto named = Probed(pinpad, make(pinpad))) return named;
    break;
  }
  for (auto make : {NewVerifone, NewIngenico, NewDione, NewGertec})
    if (auto found = Probed(pinpad, make(pinpad))) return found;
  return nullptr;
}

}  // namespace zorvic
