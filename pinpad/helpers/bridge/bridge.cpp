#include "pinpad/helpers/bridge/bridge.h"

#include <charconv>
#include <cstdio>

#include "pinpad/helpers/bridge/codec.h"
#include "pinpad/helpers/bridge/connection.h"
#include "platform/base/base.h"

FILE_VERSION("1.0.0.0")

namespace sarvel {
namespace {

// Nothing here has a destructor: the pinpad's library may still close its port while the program ends.
struct {
  char host[16] = "", pinpadPort[12] = "";
  int port = 0;
  Connection connection;
} bridge;

std::optional<int> Number(std::string_view text) {
  int value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
}

int Exchange(int code, const char* text, Bytes& data) {
  if (!bridge.connection.IsOpen()) return kNotConnected;
  Bytes request{std::to_string(code)};
  request += '\0';
  if (text) (request += text) += '\0';
  if (request.size() > kLongestBody) return kTooLong;
  if (int failure = bridge.connection.Send(Frame(request))) return failure;

  Bytes length, scrambled;
  if (int failure = bridge.connection.Receive(2, length)) return failure;
  // Also one that is too long is read to its end, or its bytes would be taken for the next answers.
  if (int failure = bridge.connection.Receive(Announced(length), scrambled)) return failure;
  if (scrambled.size() > kLongestBody) return kFailed;
  auto answer = Unscrambled(scrambled);
  data = {TextOf(answer, 2)};
  auto result = Trimmed(TextOf(answer, 1));
  return result.empty() ? 0 : Number(result).value_or(kFailed);
}

int Control(int code, const char* text) {
  Bytes unused;
  switch (code) {
    case kOpen:
      return bridge.connection.Open(bridge.host, bridge.port) ? Exchange(code, bridge.pinpadPort, unused) : kFailed;
    case kClose:
      if (!bridge.connection.IsOpen()) return kNotConnected;
      Exchange(code, nullptr, unused);
      bridge.connection.Close();
      return 0;
    case kControl:
      return Exchange(code, nullptr, unused);
    case kSend:
    case kSend2:
      return Exchange(code, text ? text : "", unused);
  }
  return kNotHandled;
}

// Only the length: the texts hold tracks, PIN blocks and keys.
void TraceCall(const char* text) {
  std::printf(" ** Envia para %s na porta %d - ", bridge.host, bridge.port);
  text ? std::printf(" %zu \n", strlen(text)) : std::printf("\n");
  std::fflush(stdout);
}

int ControlCallback(int code, const char* text) {
  TraceCall(text);
  int result = kFailed;  // the bridge's results have 32 bits, those of Border 16
  Border("Sarvel", [&] { return result = Control(code, text); });
  return result;
}
int DataCallback(short kind, int code, void*, void*, void*, char* out) {
  constexpr short kKindOfReceive = 40;
  int result = kNotHandled;
  if (out && (code == kReceive2 || (code == kReceive && kind == kKindOfReceive))) {
    Bytes data;
    result = kFailed;
    Border("Sarvel", [&] { return result = Exchange(code, nullptr, data); });
    *std::ranges::copy(std::string_view(data), out).out = 0;
  }
  TraceCall(result == 0 ? out : nullptr);
  return result;
}

}  // namespace
}  // namespace sarvel

int IniciaSarvel(decltype(PP_ConfiguraBiblioteca)* registra, const char* port, char* address) {
  using namespace sarvel;
  if (!registra || !port || !address) return 0;
  int number = 4098;
  if (char* colon = strchr(address, ':')) {
    *colon = 0;
    number = Number(Trimmed(colon + 1)).value_or(0);
  }
  // Never cut: what is left of a name may be another machine, which would get the pinpad's traffic.
  if (strlen(address) >= sizeof bridge.host || strlen(port) >= sizeof bridge.pinpadPort) return 0;
  if (number < 1 || number > 65535) return 0;

  if (strcmp(address, bridge.host) != 0 || number != bridge.port) bridge.connection.Close();
  strcpy(bridge.host, address);
  strcpy(bridge.pinpadPort, port);
  bridge.port = number;
  registra(DataCallback, ControlCallback);
  return 1;
}
