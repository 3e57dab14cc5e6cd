// Direct access to the chip reader, the display and the keys of a serial pinpad, in the language of its maker. One
// pinpad for the process, one thread at a time; every call blocks until the pinpad has answered. The port is closed
// when the library is unloaded.
//
// An output comes with its capacity in *size, which becomes its length; what does not fit is cut. 258 bytes hold every
// answer of a card, 32 an answer to reset.
#pragma once

#include <cstdint>

namespace zorvic {

enum Result : std::int16_t {
  kDone = 0,
  kAskAgain = 1,
  kNothing = -1,
  kBadArgument = -2,
  kTimeOut = -3,    // also: no key, no card
  kCancelled = -4,  // by the cancel key, or the pinpad refused the step
  kAlreadyOpen = -5,
  kNotOpen = -6,
  kNoPower = -7,  // the card could not be powered or addressed
  kNoCapability = -8,
  kNotSupported = -9,  // by this maker, or no pinpad was found
  kLineError = -12,
  kBadSlot = -31,  // there are 0 to 4
  kChipFailure1 = -32,
  kChipFailure2 = -33,
  kChipFailure3 = -34,
};
enum Brand : std::int16_t { kUnknown, kVerifone, kGertec, kIngenico, kDione };
enum Power { kFirstPowerOn, kPowerOn, kPowerOff };
enum Capability {
  kPresence = 768,  // one byte: kPresent or 0
  kPowered = 769,   // one byte: 1 or 0
  kHistory = 770,   // the answer to reset from its sixth byte on, at most 15
  kAnswerToReset = 1026,
};
inline constexpr int kPresent = 2;

struct PinRequest {
  const char* prompt;  // two lines of 16; Dione shows 44 characters
  std::uint16_t seconds;
  const char* cardNumber;
  std::uint8_t keyIndex;   // its lower five bits
  const char* workingKey;  // hexadecimal
  std::uint16_t* size;
  std::uint8_t* block;
};
struct PinVerification {  // by the card itself
  std::int16_t slot;
  const std::uint8_t* parameters;  // four bytes
  std::int16_t minimum, maximum;   // digits, 4 to 12
  const char* prompt;              // two lines of 16
  std::uint16_t number;            // only Verifone gets it
  const char* thirdLine;           // only Gertec
};

}  // namespace zorvic

extern "C" {
using PP_Result = std::int16_t;  // a zorvic::Result

// Until it is called, the port is Porta of [PinPadCompartilhado] in "CliTrivo.ini". The next opening looks for the
// maker again.
PP_Result PP_iConfig(const char* port);
PP_Result PP_iOpen();  // done also when no pinpad answers: every operation is "not supported" then
PP_Result PP_iClose();
const char* PP_pszIdentification();  // what the pinpad says of itself; null while the port is closed
PP_Result PP_iGetBrandCode(std::int16_t* brand);

PP_Result PP_iDisplay(const char* text);  // a CR begins the second line
PP_Result PP_iAbort();
PP_Result PP_iWaitKey(int first, int second);  // 0 enter, 8 backspace, kCancelled, 1 to 3 function keys, 35 any other

PP_Result PP_iGetPIN(const zorvic::PinRequest*);
PP_Result PP_iHasVerifyPIN(std::int16_t slot);
PP_Result PP_iStartVerifyPIN(const zorvic::PinVerification*);
PP_Result PP_iVerifyPIN(std::uint16_t* size, std::uint8_t* out);  // the card's answer, or kAskAgain

PP_Result PP_iSCPower(std::int16_t slot, int mode);
PP_Result PP_iSCGetCapabilities(std::int16_t slot, int code, std::uint16_t* size, std::uint8_t* out);
PP_Result PP_iSCTransmit(  // the answer ends with the card's two status bytes
    std::int16_t slot, std::uint16_t length, const std::uint8_t* apdu, std::uint16_t* size, std::uint8_t* out);

PP_Result PP_iMagCardWait(int seconds, int);  // done: a stripe was read
PP_Result PP_iMagCardRead(int, int, int);     // never gives its tracks: kBadArgument after a stripe, else kNothing

// No maker has these.
PP_Result PP_iRemoveCard(int, int);
PP_Result PP_iOpenAlternativo(int, int, int);
PP_Result PP_iGetCard(int);
PP_Result PP_iGetString(int, int, int, int, int, int);
}
