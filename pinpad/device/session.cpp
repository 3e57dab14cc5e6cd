// Creation, communication, display and card removal.
#include <cstdlib>
#include <thread>

#include "pinpad/device/core.h"
#include "pinpad/device/trace.h"
#include "pinpad/helpers/bridge/bridge.h"

using namespace quelvo;
using namespace std::chrono_literals;

// ---- a pinpad on another machine

static std::function<bool()> Bridge(PPHandle& h, std::string_view folder, const std::string& address) {
  // Loaded until the program ends, for the pinpad keeps its call-backs.
  static auto& loaded = *new std::map<std::string, SharedLibrary>;
  const auto path = std::string(folder) + "Sarvel.dll";
  decltype(IniciaSarvel)* start = loaded.try_emplace(path, path).first->second.Entry("IniciaSarvel");
  decltype(PP_ConfiguraBiblioteca)* configure = h.library->Entry("PP_ConfiguraBiblioteca");
  if (!start) loaded.erase(path);  // looked for again next time
  if (!start || !configure) return [] { return false; };
  return [&h, start, configure, address] {
    const auto digits = h.port.find_first_of("0123456789");
    const int number = digits == h.port.npos ? 0 : std::atoi(h.port.c_str() + digits);
    const auto port = std::to_string(1000 + number % 1000).substr(1);
    auto copy = address;  // the bridge cuts it at the ":"
    return start(configure, port.c_str(), copy.data()) != 0;
  };
}

// ---- communication

static int OpenPort(PPHandle& h, PPNotify* tellFailure = nullptr) {
  const bool bridged = !h.bridge || h.bridge();
  if (!bridged && tellFailure) tellFailure("Nao foi possivel iniciar a ponte pinpad com sucesso.", "Erro");
  const auto terminal = "Empresa=" + h.store + ";Terminal=" + h.terminal + ";";
  const int result = h.Call(&Functions::PP_Open, {.text = h.port.c_str(), .items = terminal.c_str()});
  h.open = result == kDone;
  return result;
}
static void ClosePort(PPHandle& h) {
  h.Call(&Functions::PP_Close, {.text = h.idleText.c_str()});
  h.open = false;
}

static constexpr auto kThanks = "Obrigado.";

static int RemoveCard(PPHandle& h, std::string_view text) {
  int result = h.StartRemoval(text), polls = 0;
  if (result != kDone) return result;
  while ((result = h.PollRemoval()) == kWait) {
    std::this_thread::sleep_for(50ms);
    if (polls++ % 10 == 0 && h.notify) h.notify(nullptr, nullptr);
  }
  // Without a card to wait for, the customer still has to read the text.
  if (polls > 0) h.ShowIdleText();
  return result;
}

static bool RemovesCard(const char* parameters) { return Item(Text(parameters), "RemoveCartao") != "0"; }

// ---- exports

PPHandle* PPCriaHandleCallback(const char* store, const char* terminal, const char* port, int speed,
    const char* idleText, int accessType, PPInput tableVersions, const char* library, const char* parameters,
    PPNotify* notify) {
  auto create = [&](PPHandle& h) -> int {
    DeleteOldTraces();
    if (accessType != 0 && accessType != 2) return kError;
    h.accessType = accessType;
    h.loadsTables = accessType == 0;
    h.store = Text(store);
    h.terminal = Text(terminal);
    h.port = Text(port).substr(0, 11);
    h.idleText = DisplayText(Text(idleText));
    h.tableVersions = Text(tableVersions);
    h.notify = notify;
    const auto limit = Item(Text(parameters), "LimiteRetirada");
    if (!limit.empty()) h.removalLimit = std::chrono::seconds(std::atoi(limit.c_str()));

    h.library.emplace(Text(library));
    decltype(PP_Create)* make = h.library->Entry("PP_Create");
    h.destroy = h.library->Entry("PP_Destroy");
#define PP_BIND(name) h.functions.name = h.library->Entry(#name);
    PP_FUNCTIONS(PP_BIND)
#undef PP_BIND
    if (!make || !h.destroy || !h.functions.PP_Open || !h.functions.PP_Close) return kError;
    h.device = make(accessType, parameters ? parameters : "");
    if (!h.device) return kError;

    if (const auto address = Item(Text(parameters), "EnderecoPinPad"); !address.empty()) {
      const auto path = Text(library);
      h.bridge = Bridge(h, path.substr(0, path.find_last_of("/\\") + 1), address);
    }
    const int result = OpenPort(h, notify);
    if (result != kDone) return result;
    for (int field : {9996, 9997, 9998, 9999, kTerminalCapabilities})
      if (Answer answer; h.Call(&Functions::PP_GetInfo, {.mode = field}, answer) == kDone)
        h.capabilities[field] = Data(answer);
    ClosePort(h);
    return kDone;
  };
  PPHandle* h = NewHandle();
  const int result =
      Guard(h, {store, terminal, port, speed, idleText, accessType, tableVersions, library, parameters}, create);
  return result == kDone ? h : PPDestroiHandle(h);
}
PPHandle* PPDestroiHandle(PPHandle* h) {
  Guard(h, {},
      [](PPHandle& h) {
        Release(h);
        return kDone;
      },
      {.duringCall = true});
  return nullptr;
}

int PPAbreComunicacaoPinPadEx(PPHandle* h, const char* parameters) {
  return Guard(h, {parameters}, [&](PPHandle& h) -> int {
    const auto tables = Item(Text(parameters), "PinpadBranduFazCargaTabelas");
    if (h.accessType == 2 && !tables.empty()) h.loadsTables = tables == "1";
    if (h.open) return kDone;
    const int result = OpenPort(h);
    if (result == kDone && RemovesCard(parameters)) RemoveCard(h, kThanks);
    return result != kDone || h.open ? result : kClosed;
  });
}
int PPFechaComunicacaoPinPad(PPHandle* h) { return PPFechaComunicacaoPinPadEx(h, ""); }
int PPFechaComunicacaoPinPadEx(PPHandle* h, const char* parameters) {
  return Guard(h, {parameters}, [&](PPHandle& h) -> int {
    const bool ends = RemovesCard(parameters);  // the request, and not only the communication
    const bool waits = Item(Text(parameters), "Espera") != "0";
    if (!h.open) {
      if (ends && h.InReader() == Reader::kInUse) h.InReader() = Reader::kUnknown;  // nobody has asked for that card
      return kDone;
    }
    if (!waits) h.transaction = {};  // it is over already
    if (waits || h.running != &kRemoval) h.Interrupt(true);
    const auto* cancelled = h.cancelled;
    if (ends && h.InReader() != Reader::kUnknown) {  // a forgotten card is not waited for once more
      if (waits)
        RemoveCard(h, kThanks);
      else if (h.AskOut(kThanks) == kWait)
        return kWait;
    }
    h.cancelled = cancelled;
    if (h.open) ClosePort(h);
    return kDone;
  });
}

int PPConfiguraPortaPP(PPHandle* h, const char* port) {
  return Guard(h, {port}, [&](PPHandle& h) {
    h.port = Text(port).substr(0, 11);
    return kDone;
  });
}
int PPConfiguraTerminal(PPHandle* h, const char* store, const char* terminal, const char* folder) {
  return Guard(h, {store, terminal, folder}, [&](PPHandle& h) {
    h.store = Text(store);
    h.terminal = Text(terminal);
    return kDone;
  });
}
int PPAtivaLibEMV(PPHandle* h, int on) {
  return Guard(h, {on}, [&](PPHandle& h) {
    h.transaction.emvLibrary = on != 0;
    return kDone;
  });
}
int PPIniciaTransacao(PPHandle* h) {
  return Guard(h, {}, [](PPHandle& h) {
    h.Interrupt(false);
    h.transaction = {};
    return kDone;
  });
}
int PPDesabilitaContactless(PPHandle* h) {
  return Guard(h, {}, [](PPHandle& h) {
    h.transaction.noContactless = true;
    return 1;
  });
}
int PPCancelaOperacao(PPHandle* h) {
  return Guard(h, {},
      [](PPHandle& h) {
        h.Interrupt(true);
        return kDone;
      },
      {.duringCall = true});
}
int PPObtemMensagemErro(PPHandle* h, PPOutput* text) {
  return Guard(h, {text}, [&](PPHandle& h) {
    PutText(text, h.error);
    return kDone;
  });
}

int PPGravaCampo(PPHandle* h, int field, const char* value) {
  return Guard(h, {field, value}, [&](PPHandle& h) {
    if (field == 1002)
      h.tableVersions = Text(value);
    else if (field == 1001 || field == 1004)
      h.transaction.given[field] = Text(value);
    else
      return kError;
    return kDone;
  });
}
int PPObtemCampo(PPHandle* h, int field, PPOutput* value) {
  return Guard(h, {field, value}, [&](PPHandle& h) {
    const auto given = h.transaction.given.find(field);
    const auto known = h.capabilities.find(field);
    if (field == 1002)
      PutData(value, h.tableVersions);
    else if (given != h.transaction.given.end())
      PutData(value, given->second);
    else if (known == h.capabilities.end())
      return kError;
    else
      PutData(value, h.transaction.noContactless && (field == 9996 || field == 9998) ? "0" : known->second);
    return kDone;
  });
}

int PPMostraMensagemPadrao(PPHandle* h) {
  return Guard(h, {}, [](PPHandle& h) {
    h.ShowIdleText();
    return kDone;
  });
}
int PPMostraMensagemPinPad(PPHandle* h, const char* text) {
  return Guard(h, {text}, [&](PPHandle& h) {
    h.shown = DisplayText(Text(text));
    return h.Call(&Functions::PP_Display, {.text = h.shown.c_str()});
  });
}
int PPRemoveCartao(PPHandle* h, const char* text) {
  return Guard(h, {text}, [&](PPHandle& h) { return RemoveCard(h, text && *text ? text : kThanks); });
}
