// The number of a grid card is its identification followed by the first four bytes of its first record, in hexadecimal.
#include "pinpad/helpers/grid_card/grid_card.h"

#include <algorithm>
#include <span>
#include <thread>

#include "pinpad/helpers/bytes.h"
#include "pinpad/helpers/serial/serial.h"
#include "platform/base/base.h"

FILE_VERSION("1.0.0.0")

using namespace std::literals;
using pinpad::Bytes;

namespace {

enum : int { kAskAgain = 1, kAborted = 10, kCancelled = 13, kLineError = 31, kOtherKind = 62, kRefused = 68 };
constexpr std::int16_t kSlot = 0;
constexpr std::size_t kRoom = 140;

bool aborted = false;
std::string removalPrompt;
unsigned removalPolls = 0;

int Mapped(int zorvicResult) {
  constexpr std::pair<int, int> kResults[] = {{0, 0}, {1, 1}, {-1, 10}, {-31, 10}, {-35, 10}, {-2, 11}, {-3, 12},
      {-4, 13}, {-5, 14}, {-6, 15}, {-7, 16}, {-8, 17}, {-10, 17}, {-9, 18}, {-11, 30}, {-12, 31}, {-13, 32}, {-14, 33},
      {-21, 41}, {-25, 42}, {-32, 43}, {-33, 60}, {-34, 61}};
  auto* found = std::ranges::find(kResults, zorvicResult, &std::pair<int, int>::first);
  return found == std::end(kResults) ? 40 : found->second;
}

template <class Call>
int Fetch(Bytes& bytes, Call call) {
  std::uint16_t size = 258;
  bytes.Resize(size);
  int result = call(&size, reinterpret_cast<std::uint8_t*>(bytes.data()));
  bytes.Resize(result == 0 ? size : 0);
  return Mapped(result);
}
int Capability(int code, Bytes& bytes) {
  return Fetch(bytes, [&](auto size, auto out) { return PP_iSCGetCapabilities(kSlot, code, size, out); });
}
int Transmit(std::string_view apdu, Bytes& data) {  // the answer without its status
  auto* bytes = reinterpret_cast<const std::uint8_t*>(apdu.data());
  auto send = [&](auto size, auto out) { return PP_iSCTransmit(kSlot, std::uint16_t(apdu.size()), bytes, size, out); };
  if (int result = Fetch(data, send)) return result;
  int first = data[data.size() - 2], second = data[data.size() - 1];
  if (!(first == 0x90 && second == 0) && !(first >= 0x61 && first <= 0x63)) return kRefused;
  data.Resize(data.size() - 2);
  return 0;
}

// ---- the two kinds of card

struct Command {
  std::string_view apdu;
  std::size_t taken = 0;  // of the answer's bytes, into the number
  std::string_view filler = "";
};
constexpr auto kAll = std::string_view::npos;
constexpr Command kIdentityOfKindA[] = {{"\xC0\xA4\x00\x00\x02\x00\x02"sv}, {"\xC0\xB0\x00\x00\x06"sv, kAll, "0000"}};
constexpr Command kIdentityOfKindB[] = {{"\xF0\xCA\x00\x00\x08"sv, kAll}};
constexpr Command kFirstRecord[] = {
    {"\xC0\xA4\x00\x00\x02\x41\x14"sv}, {"\xC0\xA4\x00\x00\x02\x14\x00"sv}, {"\xC0\xB2\x01\x04\x10"sv, 4}};

int Run(std::span<const Command> commands, Bytes& number) {
  for (auto& command : commands) {
    Bytes data;
    if (int result = Transmit(command.apdu, data)) return result;
    for (char byte : data.From(0, command.taken)) number += ToHex({&byte, 1});
    number += command.filler;
  }
  return 0;
}
int ReadCard(Bytes& number) {
  if (int result = Mapped(PP_iDisplay("   PROCESSANDO"))) return result;
  for (int mode : {zorvic::kFirstPowerOn, zorvic::kPowerOn})
    if (int result = Mapped(PP_iSCPower(kSlot, mode))) return result;
  Bytes history;
  if (int result = Capability(zorvic::kHistory, history)) return result;
  bool kindA = history.From(0, 2) == "\x61\x01", kindB = history.From(0, 2) == "\x9D\x08";
  if (!kindA && !kindB) return kOtherKind;
  if (int result = kindA ? Run(kIdentityOfKindA, number) : Run(kIdentityOfKindB, number)) return result;
  if (int result = Run(kFirstRecord, number)) return result;
  return number.size() <= kRoom ? 0 : kLineError;  // one that was cut would be somebody else's
}

}  // namespace

int PP_OpenGrid(const char* porta) {
  aborted = false;
  PP_iConfig(porta);
  return Mapped(PP_iOpen());
}
int PP_StartGetCardGrid() {
  aborted = false;
  return Mapped(PP_iDisplay("    INSIRA O    \r     CARTAO"));
}
int PP_GetCardGrid(char* dados) {
  return Border("PP_GetCardGrid", [&]() -> int {
    if (aborted) return kAborted;
    aborted = PP_iWaitKey(1, 0) == zorvic::kCancelled;
    if (aborted) return kCancelled;
    Bytes presence, number;
    if (int result = Capability(zorvic::kPresence, presence)) return result;  // or a dead pinpad is asked for ever
    if (presence[0] != zorvic::kPresent) return kAskAgain;

    int result = ReadCard(number);
    if (result == kOtherKind) return result;
    if (result == 0) *std::ranges::copy(std::string_view(number), dados).out = 0;
    PP_iSCPower(kSlot, zorvic::kPowerOff);
    PP_iDisplay("");
    return result;
  });
}
int PP_AbortGrid() {
  aborted = true;
  PP_iDisplay("");
  return 0;
}

int PP_StartRemoveCardGrid(const char* texto) {
  return Border("PP_StartRemoveCardGrid", [&] {
    aborted = false;
    removalPrompt = std::string_view(texto ? texto : "").substr(0, 32);
    removalPolls = 0;
    return 0;
  });
}
int PP_RemoveCardGrid() {
  return Border("PP_RemoveCardGrid", []() -> int {
    if (aborted) return kAborted;
    Bytes presence;
    Capability(zorvic::kPresence, presence);
    if (presence[0] != zorvic::kPresent) return 0;
    PP_iDisplay(removalPolls++ % 2 == 0 ? "     REMOVA\r    O CARTAO" : removalPrompt.c_str());
    std::this_thread::sleep_for(500ms);
    return kAskAgain;
  });
}
int PP_CloseGrid(const char* texto) {
  aborted = false;
  int shown = Mapped(PP_iDisplay(texto));
  return shown != 0 ? shown : Mapped(PP_iClose());
}
