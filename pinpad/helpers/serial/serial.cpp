// The exports: they check state and arguments, and leave the talking to the maker's command set.
#include "pinpad/helpers/serial/serial.h"

#include <algorithm>

#include "pinpad/helpers/serial/detection.h"
#include "platform/base/base.h"

FILE_VERSION("1.0.0.0")

using namespace zorvic;

namespace {

struct Handle {
  Pinpad pinpad;
  MakerPtr maker;
  bool stripeRead = false;  // by the call before
  bool verifying = false;

  Handle() { Configure(IniFile("CliTrivo.ini").Text("PinPadCompartilhado", "Porta", "1")); }
  ~Handle() {
    Border("Zorvic", [&] { return Close(); });
  }

  bool IsOpen() const { return pinpad.line.IsOpen(); }
  bool Detected() const { return maker->Code() != kUnknown; }

  void Configure(std::string_view port) {
    constexpr std::size_t kLongest = 159;
    pinpad.port = port.substr(0, kLongest);
    maker = std::make_unique<Maker>(pinpad);
    verifying = pinpad.powered = pinpad.reportsKeys = false;  // it may be another pinpad
    pinpad.atr = {};
  }
  int Connect() {
    if (auto found = Detected() ? nullptr : Detect(pinpad)) maker = std::move(found);
    if (!maker->OpenPort()) return kLineError;
    maker->AfterOpen();
    return kDone;
  }
  int Close() {
    if (!IsOpen()) return kNotOpen;
    maker->BeforeClose();
    pinpad.line.Close();
    return kDone;
  }
};

Handle& TheHandle() {
  static Handle handle;
  return handle;
}

template <class Work>
PP_Result Export(const char* name, Work work) {
  return Border(name, [&]() -> int {
    TheHandle().stripeRead = false;
    return work(TheHandle());
  });
}
template <class Work>
PP_Result WhileOpen(const char* name, bool argumentsThere, Work work) {
  return Export(name, [&](Handle& h) -> int {
    if (!argumentsThere) return kBadArgument;
    if (!h.IsOpen()) return kNotOpen;
    return work(h);
  });
}
bool IsSlot(int slot) { return slot >= 0 && slot < kSlots; }
template <class Work>
PP_Result InSlot(const char* name, int slot, bool argumentsThere, Work work) {
  return WhileOpen(name, argumentsThere, [&](Handle& h) -> int {
    if (!IsSlot(slot)) return kBadSlot;
    if (!h.Detected()) return kNotSupported;
    return work(h);
  });
}

int Deliver(int result, std::string_view bytes, std::uint16_t* size, std::uint8_t* out) {
  *size = result == kDone ? std::uint16_t(std::min<std::size_t>(*size, bytes.size())) : 0;
  std::copy_n(bytes.begin(), *size, out);
  return result;
}
int DeliverFromCard(int result, const Bytes& response, std::uint16_t* size, std::uint8_t* out) {
  bool hasStatus = response.size() >= 2;
  return Deliver(result == kDone && !hasStatus ? kLineError : result, response, size, out);
}
const char* OrEmpty(const char* text) { return text ? text : ""; }

int TakeKey(std::deque<char>& keys) {
  constexpr std::string_view kKeys = "#ACXYZ";
  constexpr int kCodes[] = {0, 8, kCancelled, 1, 2, 3}, kOtherKey = 35;
  if (keys.empty()) return kTimeOut;
  auto at = kKeys.find(keys.front());
  keys.pop_front();
  return at == kKeys.npos ? kOtherKey : kCodes[at];
}

}  // namespace

// ---- the port

PP_Result PP_iConfig(const char* port) {
  return Export("PP_iConfig", [&](Handle& h) {
    if (!port) return kBadArgument;
    if (h.IsOpen()) return kAlreadyOpen;
    h.Configure(port);
    return kDone;
  });
}
PP_Result PP_iOpen() {
  return Export("PP_iOpen", [](Handle& h) -> int {
    if (h.IsOpen()) return kAlreadyOpen;
    h.pinpad.keys.clear();
    return h.Connect();
  });
}
PP_Result PP_iClose() {
  return Export("PP_iClose", [](Handle& h) { return h.Close(); });
}
PP_Result PP_iGetBrandCode(std::int16_t* brand) {
  return WhileOpen("PP_iGetBrandCode", brand, [&](Handle& h) {
    if (!h.Detected()) h.Connect();
    *brand = h.maker->Code();
    return kDone;
  });
}
const char* PP_pszIdentification() {
  std::int16_t brand;
  return PP_iGetBrandCode(&brand) == kDone ? TheHandle().pinpad.identification.c_str() : nullptr;
}

// ---- display and keys

PP_Result PP_iDisplay(const char* text) {
  constexpr std::size_t kLongest = 64;
  return WhileOpen(
      "PP_iDisplay", text, [&](Handle& h) { return h.maker->Display(std::string_view(text).substr(0, kLongest)); });
}
PP_Result PP_iAbort() {
  return WhileOpen("PP_iAbort", true, [](Handle& h) { return h.maker->Abort(); });
}
PP_Result PP_iWaitKey(int first, int) {
  return WhileOpen("PP_iWaitKey", true, [&](Handle& h) {
    int result = h.maker->FetchKeys(first);
    bool queued = result == kTimeOut || (result == kNotSupported && h.pinpad.reportsKeys);
    return queued ? TakeKey(h.pinpad.keys) : result;
  });
}

// ---- PINs

PP_Result PP_iGetPIN(const PinRequest* request) {
  return WhileOpen("PP_iGetPIN", request && request->size && request->block, [&](Handle& h) {
    auto r = *request;
    for (auto* text : {&r.prompt, &r.cardNumber, &r.workingKey}) *text = OrEmpty(*text);
    Bytes block;
    int result = h.maker->GetPin(r, block);
    return Deliver(result, block, r.size, r.block);
  });
}
PP_Result PP_iHasVerifyPIN(std::int16_t slot) {
  return Export("PP_iHasVerifyPIN", [&](Handle& h) {
    return !IsSlot(slot) ? kBadSlot : h.Detected() ? kDone : kNotSupported;
  });
}
PP_Result PP_iStartVerifyPIN(const PinVerification* verification) {
  return InSlot("PP_iStartVerifyPIN", verification ? verification->slot : 0, verification, [&](Handle& h) -> int {
    h.verifying = false;
    auto v = *verification;
    if (!v.parameters || std::min(v.minimum, v.maximum) < 4 || std::max(v.minimum, v.maximum) > 12) return kBadArgument;
    for (auto* text : {&v.prompt, &v.thirdLine}) *text = OrEmpty(*text);
    int result = h.maker->StartVerifyPin(v);
    h.verifying = result == kDone;
    return result;
  });
}
PP_Result PP_iVerifyPIN(std::uint16_t* size, std::uint8_t* out) {
  return WhileOpen("PP_iVerifyPIN", size && out, [&](Handle& h) -> int {
    if (!h.verifying) return kNothing;
    Bytes response;
    int result = h.maker->VerifyPin(response);
    if (result == kAskAgain) return result;  // *size is the capacity for the next call too
    result = DeliverFromCard(result, response, size, out);
    h.verifying = result != kDone;
    return result;
  });
}

// ---- chip cards

PP_Result PP_iSCPower(std::int16_t slot, int mode) {
  return InSlot("PP_iSCPower", slot, true, [&](Handle& h) -> int {
    if (mode < kFirstPowerOn || mode > kPowerOff) return kBadArgument;
    h.pinpad.KeepAtr(slot, "");
    return mode == kPowerOff ? h.maker->PowerOff(slot) : h.maker->PowerOn(slot, mode == kFirstPowerOn);
  });
}
PP_Result PP_iSCGetCapabilities(std::int16_t slot, int code, std::uint16_t* size, std::uint8_t* out) {
  return InSlot("PP_iSCGetCapabilities", slot, size && out, [&](Handle& h) {
    auto& atr = h.pinpad.atr[std::size_t(slot)];
    if (code == kPowered) return Deliver(kDone, Byte(h.pinpad.powered), size, out);
    if (code == kHistory) return Deliver(kDone, atr.From(5, 15), size, out);
    if (code == kAnswerToReset) return Deliver(kDone, atr, size, out);
    bool present = false;
    int result = code == kPresence ? h.maker->CardIsPresent(slot, present) : h.maker->OtherCapability(code);
    return Deliver(result, Byte(present ? kPresent : 0), size, out);
  });
}
PP_Result PP_iSCTransmit(
    std::int16_t slot, std::uint16_t length, const std::uint8_t* apdu, std::uint16_t* size, std::uint8_t* out) {
  return InSlot("PP_iSCTransmit", slot, apdu && size && out, [&](Handle& h) -> int {
    constexpr int kLongestApdu = 261;
    if (length == 0 || length > kLongestApdu) return kBadArgument;
    Bytes response;
    int result = h.maker->Transmit(slot, {reinterpret_cast<const char*>(apdu), length}, response);
    return DeliverFromCard(result, response, size, out);
  });
}

// ---- stripes, and what no maker has

PP_Result PP_iMagCardWait(int seconds, int) {
  return WhileOpen("PP_iMagCardWait", true, [&](Handle& h) {
    int result = h.maker->WaitForStripe(seconds);
    h.stripeRead = result == kDone;
    return result;
  });
}
PP_Result PP_iMagCardRead(int, int, int) {
  return Border("PP_iMagCardRead", [] {
    auto& h = TheHandle();
    return !h.IsOpen() ? kNotOpen : h.stripeRead ? kBadArgument : kNothing;
  });
}
PP_Result PP_iRemoveCard(int, int) {
  return WhileOpen("PP_iRemoveCard", true, [](Handle&) { return kNotSupported; });
}
PP_Result PP_iOpenAlternativo(int, int, int) { return kNotSupported; }
PP_Result PP_iGetCard(int) { return kNotSupported; }
PP_Result PP_iGetString(int, int, int, int, int, int) { return kNotSupported; }
