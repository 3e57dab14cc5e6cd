#include "pinpad/device/core.h"

#include <string.h>

#include <algorithm>
#include <set>
#include <stdexcept>
#include <utility>

#include "pinpad/device/trace.h"

FILE_VERSION("1.0.0.0")

namespace quelvo {

void Secret::Wipe() { explicit_bzero(text_.data(), text_.size()); }
Answer::~Answer() { explicit_bzero(static_cast<PP_Answer*>(this), sizeof(PP_Answer)); }

constexpr std::pair<int, const char*> kErrorTexts[] = {
    {kError, "FALHA NO PINPAD"},
    {kCardRefused, "CARTAO NEGOU"},
    {kChipError, "ERRO NO CHIP"},
    {kReadError, "ERRO DE LEITURA"},
    {kCardRemoved, "CARTAO RETIRADO"},
    {kExpired, "APLICACAO VENCIDA"},
    {kUseChip, "INSIRA O CARTAO"},
    {kNoApplication, "CARTAO NAO ACEITO"},
    {kNoContactless, "INSIRA O CARTAO"},
};

// An answer comes from outside: its texts end and its size fits, whatever the pinpad wrote.
static void Bound(PP_Answer& a) {
  auto end = [](auto&... texts) { ((texts[sizeof texts - 1] = 0), ...); };
  end(a.text, a.track1, a.track2, a.track3, a.chip, a.pin, a.ksn, a.decision, a.data);
  a.size = std::clamp(a.size, 0, static_cast<int>(sizeof a.data) - 1);
}

}  // namespace quelvo

using namespace quelvo;

PPHandle::~PPHandle() {
  if (open) Call(&Functions::PP_Close, {.text = idleText.c_str()});
  if (device) destroy(device);
}

int PPHandle::Fail(int status, std::string_view text) {
  const auto usual = std::ranges::find(kErrorTexts, status, &std::pair<int, const char*>::first);
  error = !text.empty() ? text : usual != std::end(kErrorTexts) ? usual->second : "";
  return status;
}
int PPHandle::Call(Function function, const PP_Request& request, Answer& answer) {
  if (!open && function != &Functions::PP_Open && function != &Functions::PP_Analyse) return Fail(kClosed);
  if (running == &kRemoval && function != kRemoval.poll) Interrupt(true);  // it may go on between two calls
  const auto call = functions.*function;
  if (!call) return Fail(kError);
  int result = call(device, &request, &answer);
  Bound(answer);
  if (result == kNoOpinion && function == &Functions::PP_Analyse) return result;
  if (result < kDone || result > kNoContactless) result = kError;
  if (result == kClosed) open = false;
  return result > kWaitText ? Fail(result, answer.text) : result;
}
int PPHandle::Call(Function function, const PP_Request& request) {
  Answer answer;
  return Call(function, request, answer);
}

int PPHandle::Start(const Operation& operation, const PP_Request& request) {
  Interrupt(false);
  error.clear();
  const int result = Call(operation.start, request);
  if (result == kDone) running = &operation;
  return result;
}
int PPHandle::Poll(const Operation& operation, Answer& answer) {
  if (running != &operation) return Fail(cancelled == &operation ? kCancelled : kError);
  const int result = Call(operation.poll, {}, answer);
  polled = result == kWait || result == kWaitText;
  if (!polled) running = nullptr;
  return result;
}
void PPHandle::Interrupt(bool byCaller) {
  if (running || !byCaller) cancelled = byCaller ? running : nullptr;
  if (running == &kRemoval) InReader() = Reader::kUnknown;
  if (std::exchange(running, nullptr)) Call(&Functions::PP_Abort);
}
int PPHandle::StartRemoval(std::string_view text) {
  removalEnds = std::chrono::steady_clock::now() + removalLimit;
  return Start(kRemoval, {.text = DisplayText(text).c_str()});
}
int PPHandle::PollRemoval() {
  Answer answer;
  const int result = Poll(kRemoval, answer);
  const bool isIn = result == kWait || result == kWaitText;
  if (isIn && std::chrono::steady_clock::now() < removalEnds) return kWait;
  if (isIn) Interrupt(true);
  InReader() = result == kDone ? Reader::kEmpty : Reader::kUnknown;
  return isIn ? int(kCancelled) : result;
}
int PPHandle::AskOut(std::string_view text) {
  const int result = running == &kRemoval ? int(kDone) : StartRemoval(text);
  return result == kDone ? PollRemoval() : result;
}
quelvo::Reader& PPHandle::InReader() const {
  static auto& readers = *new std::map<std::string, quelvo::Reader>;
  return readers[port];
}
void PPHandle::ShowIdleText() {
  if (open) Call(&Functions::PP_Display, {.text = idleText.c_str()});
}
void PPHandle::Count(Counter counter) { counters[counter] = std::min(counters[counter] + 1, 99999); }

namespace quelvo {

// ---- around every export

static std::set<PPHandle*>& living = *new std::set<PPHandle*>;  // callers may still destroy handles as the program ends

PPHandle* NewHandle() { return *living.insert(new PPHandle).first; }
void Release(PPHandle& h) {
  h.Interrupt(true);
  living.erase(&h);
}

Argument::Argument(const char* text) : value_(static_cast<int>(Text(text).size())) {}
Argument::Argument(PPInput input) : value_(static_cast<int>(Text(input).size())) {}
Argument::Argument(PPOutput* output) : output_(output) {
  if (!output) return;
  output->size = 0;
  if (output->data) std::fill_n(output->data, output->capacity, '\0');
}
std::string Argument::Traced() const { return output_ ? ">" + std::to_string(output_->size) : std::to_string(value_); }

int Guard(PPHandle* h, std::initializer_list<Argument> arguments, const std::function<int(PPHandle&)>& work,
    Rules rules, const char* name) {
  if (!living.contains(h)) {
    TraceCall(name, arguments, rules.noHandle);
    return rules.noHandle;
  }
  int result = rules.error;
  if (h->busy && !rules.duringCall) {
    TraceCall(name, arguments, result, "during another call");
    return result;
  }
  const bool inside = std::exchange(h->busy, true);
  std::string trouble;
  h->polled = false;
  try {
    result = work(*h);
  } catch (const std::exception& e) {
    trouble = e.what();
  } catch (...) {
    trouble = "exception";
  }
  TraceCall(name, arguments, result, trouble, h->polled);
  h->busy = inside;
  if (!inside && !living.contains(h)) delete h;
  return result;
}

// ---- texts

std::string_view Key(PPInput input) {
  const auto key = Text(input);
  return key.find_first_not_of('\0') == key.npos ? "" : key;
}

void PutText(PPOutput* output, std::string_view text) {
  if (!output || !output->data || output->capacity < 1) return;
  output->size = static_cast<int>(text.copy(output->data, static_cast<std::size_t>(output->capacity) - 1));
  output->data[output->size] = 0;
}
void PutData(PPOutput* output, std::initializer_list<std::string_view> parts) {
  if (!output || !output->data) return;
  output->size = 0;
  for (const auto part : parts) {
    if (static_cast<int>(part.size()) >= output->capacity - output->size) {
      explicit_bzero(output->data, static_cast<std::size_t>(std::exchange(output->size, 0)));
      throw std::length_error("an output is too small");
    }
    output->size += static_cast<int>(part.copy(output->data + output->size, part.size()));
  }
  output->data[output->size] = 0;
}

std::string DisplayText(std::string_view text) {
  constexpr std::size_t kColumns = 16;
  std::string display;
  for (std::size_t end : {kColumns, 2 * kColumns}) {
    const auto line = text.substr(0, std::min(text.find('\r'), kColumns));
    text.remove_prefix(line.size());
    if (text.starts_with('\r')) text.remove_prefix(1);
    display += line;
    display.resize(end, ' ');
  }
  return display;
}

std::string Item(std::string_view items, std::string_view key, std::string_view otherwise) {
  while (!items.empty()) {
    const auto item = items.substr(0, items.find(';'));
    items.remove_prefix(std::min(items.size(), item.size() + 1));
    const auto equals = item.find('=');
    if (equals != item.npos && item.substr(0, equals) == key) return std::string(item.substr(equals + 1));
  }
  return std::string(otherwise);
}

}  // namespace quelvo
