// What all exports of the device library stand on: the pinpad handle, the guard around each export, texts and records.
#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "pinpad/device/pernavo.h"
#include "pinpad/device/quelvo.h"
#include "platform/base/base.h"

namespace quelvo {

using namespace pinpad;                             // the results
inline constexpr int kTerminalCapabilities = 9033;  // a field of the pinpad
inline constexpr int kNoOpinion = -1;               // of the card analysis: the pinpad leaves it to this library

class Secret {  // overwritten with zeros before it is replaced or freed
 public:
  Secret(std::string_view text = {}) : text_(text) {}
  Secret(const Secret&) = default;
  ~Secret() { Wipe(); }
  Secret& operator=(const Secret& other) { return this == &other ? *this : *this = std::string_view(other); }
  Secret& operator=(std::string_view text) {
    Wipe();
    text_ = text;
    return *this;
  }
  operator std::string_view() const { return text_; }
  operator PPInput() const { return {text_.data(), static_cast<int>(text_.size())}; }
  const char* c_str() const { return text_.c_str(); }
  bool empty() const { return text_.empty(); }

 private:
  void Wipe();
  std::string text_;
};

struct Answer : PP_Answer {  // wiped at the end
  Answer() : PP_Answer{} {}
  Answer(const Answer&) = delete;
  ~Answer();
};

struct Functions {  // of the pinpad; null: it lacks this one
#define PP_MEMBER(name) PP_Function* name = nullptr;
  PP_FUNCTIONS(PP_MEMBER)
#undef PP_MEMBER
};
using Function = PP_Function* Functions::*;

struct Operation {  // long work of the pinpad. Each has its own object: the address tells which one is running
  Function start, poll;
};
inline constexpr Operation kRemoval{&Functions::PP_StartRemoveCard, &Functions::PP_RemoveCard},
    kCard{&Functions::PP_StartGetCard, &Functions::PP_GetCard}, kPin{&Functions::PP_StartGetPIN, &Functions::PP_GetPIN},
    kField{&Functions::PP_StartGetPIN, &Functions::PP_GetPIN},
    kConfirm{&Functions::PP_StartGetKey, &Functions::PP_GetKey}, kAsk{&Functions::PP_StartAsk, &Functions::PP_Ask},
    kEvent{&Functions::PP_StartEvent, &Functions::PP_Event},
    kChip{&Functions::PP_StartGoOnChip, &Functions::PP_GoOnChip},
    kCommand{&Functions::PP_StartCommand, &Functions::PP_Command};

struct Transaction {  // what PPIniciaTransacao forgets
  Secret track2;
  std::string cardType;  // "00" stripe, "01" to "04" chip in contact ...; "" before a read
  int application = 0;   // 1 credit, 2 debit
  Secret chipData;
  std::string decision;  // of the chip
  Secret pin, ksn;       // taken by the first chip step
  Secret keyService;     // for PIN and keypad
  Secret r, rTable, r30;
  std::string items;            // complementary data of the analysis
  std::map<int, Secret> given;  // library fields 1001 and 1004, for the first chip step
  bool noContactless = false, emvLibrary = false;
};

// What may lie in the reader at a port. Whose card it is nobody knows when the program starts, nor when a customer has
// gone without his: such a card is asked out before another one is read.
enum class Reader { kUnknown, kEmpty, kInUse };

enum Counter { kStripes, kChips, kContactless, kReadErrors, kPins, kWrongPins, kCounters };

}  // namespace quelvo

struct PPHandle {
  PPHandle() = default;
  PPHandle(const PPHandle&) = delete;
  ~PPHandle();

  // These answer a pinpad::Status and keep the text of a failure. On a closed communication only the opening and the
  // card analysis reach the pinpad.
  int Call(quelvo::Function, const PP_Request&, quelvo::Answer&);
  int Call(quelvo::Function, const PP_Request& = {});
  int Start(const quelvo::Operation&, const PP_Request&);  // interrupts what was running
  int Poll(const quelvo::Operation&, quelvo::Answer&);
  int Fail(int status, std::string_view text = {});
  void Interrupt(bool byCaller);  // then the next poll answers kCancelled, otherwise that nothing was started
  // Has the customer take his card. The poll answers kWait while it is in, and kCancelled when nobody has taken it in
  // time; `AskOut` is one look, of which the first one starts.
  int StartRemoval(std::string_view text), PollRemoval(), AskOut(std::string_view text);
  quelvo::Reader& InReader() const;  // of this port, whichever handle has used it last
  void ShowIdleText();               // nothing on a closed communication: closing left that text on the display
  void Count(quelvo::Counter);

  int accessType = 0;  // 0 main, 2 second pinpad
  std::optional<SharedLibrary> library;
  quelvo::Functions functions;
  void (*destroy)(PP_Dev*) = nullptr;
  PP_Dev* device = nullptr;

  std::string store, terminal, port, idleText, error;
  std::function<bool()> bridge;  // to a pinpad on another machine; runs before every opening
  PPNotify* notify = nullptr;
  std::chrono::seconds removalLimit{60};
  std::chrono::steady_clock::time_point removalEnds;
  std::string shown;  // by the caller: what is asked of the customer
  bool loadsTables = true;

  bool open = false, busy = false, polled = false;
  const quelvo::Operation *running = nullptr, *cancelled = nullptr;
  quelvo::Secret question;  // to be confirmed; may hold what the customer typed

  std::map<int, std::string> capabilities;  // library fields that the pinpad gave at the creation
  quelvo::Secret tableVersions;
  quelvo::Transaction transaction;
  int counters[quelvo::kCounters] = {};
};

namespace quelvo {

// ---- around every export

class Argument {  // as the trace shows it: a number, or the length of a text
 public:
  Argument(int number) : value_(number) {}
  Argument(const char* text);
  Argument(PPInput input);
  Argument(PPOutput* output);  // emptied at once
  std::string Traced() const;

 private:
  int value_ = 0;
  const PPOutput* output_ = nullptr;
};
struct Rules {
  int noHandle = -1, error = kError;  // results without a living handle, and of a call that cannot be carried out
  bool duringCall = false;            // also from inside `notify`
};
// Runs the work on a living handle. Nothing is thrown, and every call leaves a line in the trace.
int Guard(PPHandle*, std::initializer_list<Argument>, const std::function<int(PPHandle&)>& work, Rules = {},
    const char* name = __builtin_FUNCTION());
PPHandle* NewHandle();
void Release(PPHandle&);  // freed when the call on it that is running returns

// ---- texts

inline std::string_view Text(const char* text) { return text ? text : ""; }
inline std::string_view Text(PPInput input) {
  return input.data && input.size > 0 ? std::string_view(input.data, static_cast<std::size_t>(input.size)) : "";
}
inline PPInput Input(std::string_view text) { return {text.data(), static_cast<int>(text.size())}; }
inline std::string_view Data(const PP_Answer& answer) { return {answer.data, static_cast<std::size_t>(answer.size)}; }
std::string_view Key(PPInput);                                           // the same; "" when the caller has wiped it
void PutText(PPOutput*, std::string_view);                               // for people: cut to fit
void PutData(PPOutput*, std::initializer_list<std::string_view> parts);  // throws when they do not fit
inline void PutData(PPOutput* output, std::string_view data) { PutData(output, {data}); }
std::string DisplayText(std::string_view);  // two lines of 16 characters; a carriage return begins the second one
std::string Item(std::string_view items, std::string_view key, std::string_view otherwise = {});  // "key=value;"

}  // namespace quelvo
