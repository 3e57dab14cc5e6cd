// Card analysis, the chip's two steps around the host's answer, and the pinpad's tables.
#include <stdexcept>

#include "pinpad/device/customer.h"

using namespace quelvo;

// ---- analysis

int PPAnalisaDadosComplementares(PPHandle* h, const char* items) {
  return Guard(h, {items}, [&](PPHandle& h) {
    h.transaction.items = Text(items);
    return kDone;
  });
}

// The track keys of the host's answer come again with the tracks.
int PPAnalisaDadosCartao(PPHandle* h, PPInput service1, PPInput service3, PPInput service6, PPInput r, PPInput rTable,
    PPInput r30, PPOutput* text) {
  return Guard(h, {service1, service3, service6, r, rTable, r30, text}, [&](PPHandle& h) -> int {
    auto& t = h.transaction;
    // The caller wipes its keys after the first call and may have to call again.
    if (const auto key = Key(service3); !key.empty()) t.keyService = key;
    t.r = Text(r);
    t.rTable = Text(rTable);
    t.r30 = Text(r30);

    Answer answer;
    int result = kNoOpinion;
    if (h.functions.PP_Analyse)
      result = h.Call(&Functions::PP_Analyse,
          {.items = t.items.c_str(), .data = service1, .services = {t.r, t.rTable, t.r30, {}}}, answer);
    PutText(text, answer.text);
    if (result != kNoOpinion) return result;
    const bool chip = (t.cardType >= "01" && t.cardType <= "04") || t.cardType == "06";
    return chip && !t.r.empty() ? kProcessChip : kDone;
  });
}
int PPAnalisaDadosCartaoQ023(PPHandle* h, PPInput service1, PPInput service3, PPInput service6, PPInput, PPInput r,
    PPInput rTable, PPInput r30, PPOutput* text) {
  return PPAnalisaDadosCartao(h, service1, service3, service6, r, rTable, r30, text);
}

// ---- first step

static int StartChip(PPHandle& h, const char* amount, const char* cashBack, PPInput rCashBack, const PinPrompt& prompt,
    std::string items) {
  auto& t = h.transaction;
  t.pin = t.ksn = "";  // this step decides anew whether there is one
  for (const auto& [field, value] : t.given) items += std::to_string(field) + "=" + value.c_str() + ";";
  return h.Start(kChip, {.amount = Text(amount).data(),
                            .cashBack = Text(cashBack).data(),
                            .cardNumber = CardNumber("", t.track2).c_str(),
                            .text = prompt.text.c_str(),
                            .items = items.c_str(),
                            .key = t.keyService,
                            .services = {t.r, t.rTable, t.r30, rCashBack},
                            .minimum = prompt.minimum,
                            .maximum = prompt.maximum});
}

int PPIniciaProcessaCartaoEx(
    PPHandle* h, const char* amount, const char* cashBack, PPInput rCashBack, const char* parameters) {
  return Guard(h, {amount, cashBack, rCashBack, parameters}, [&](PPHandle& h) {
    std::string items(Text(parameters));
    if (!items.empty() && items.find('=') == items.npos) items = "PalSenha=" + items;
    return StartChip(h, amount, cashBack, rCashBack, ReadPrompt(items), "");
  });
}
int PPIniciaProcessaCartaoVisa(
    PPHandle* h, char online, char pin, char blackList, const char* amount, const char* cashBack) {
  return Guard(h, {online, pin, blackList, amount, cashBack}, [&](PPHandle& h) {
    const auto items = std::string("CONEXAO=") + online + ";SENHA=" + pin + ";LISTANEGRA=" + blackList + ";";
    return StartChip(h, amount, cashBack, {}, ReadPrompt(""), items);
  });
}

int PPProcessaCartao(PPHandle* h, int* pinTaken, PPOutput* text) {
  if (pinTaken) *pinTaken = 0;
  return Guard(h, {text}, [&](PPHandle& h) {
    Answer answer;
    const int result = h.Poll(kChip, answer);
    PutText(text, answer.text);
    if (result == kWait || result == kWaitText) return result;
    auto& t = h.transaction;  // a chip that refuses may have taken the PIN all the same
    if (*answer.pin) {
      t.pin = answer.pin;
      t.ksn = answer.ksn;
      h.Count(kPins);
      if (pinTaken) *pinTaken = 1;
    }
    if (*answer.decision) t.decision = answer.decision;
    if (answer.size > 0) t.chipData = Data(answer);
    return result;
  });
}

// ---- chip data for the host

using namespace std::string_view_literals;

static void PutChipItem(PPOutput* output, std::string_view data) {
  if (data.size() > 999) throw std::length_error("too much chip data");
  const auto size = std::to_string(1000 + data.size()).substr(1);
  if (!data.empty()) PutData(output, {"DPCHIP:07", size, data, ";"});
}
// The other form: records, each ended by a zero byte
constexpr auto kTerminal = "002:4;06;1;0;0;000000"sv, kEnd = "\0"sv;

int PPObtemDadosEmv(PPHandle* h, PPOutput* data, int fallback) {
  return Guard(h, {data, fallback}, [&](PPHandle& h) {
    PutChipItem(data, h.transaction.chipData);
    return kDone;
  });
}
int PPObtemDadosVisa(PPHandle* h, int chipParameter, const char* cashBack, PPOutput* data) {
  return Guard(h, {chipParameter, cashBack, data}, [&](PPHandle& h) {
    const auto& t = h.transaction;
    if (!t.chipData.empty()) PutData(data, {"006:", t.decision, kEnd, kTerminal, kEnd, "055:", t.chipData, kEnd});
    return kDone;
  });
}

// ---- second step

int PPFinalizaProcessoEx(PPHandle* h, const char* hostCode, PPInput r03, PPInput r04, PPOutput* data, int* scriptsRan) {
  if (scriptsRan) *scriptsRan = 0;
  return Guard(h, {hostCode, r03, r04, data}, [&](PPHandle& h) {
    Answer answer;
    const std::string code(Text(hostCode).substr(0, 2));
    const int result =
        h.Call(&Functions::PP_FinishChip, {.items = code.c_str(), .services = {r03, r04, {}, {}}}, answer);
    if (scriptsRan) *scriptsRan = answer.number;
    PutChipItem(data, Data(answer));
    return result;
  });
}
int PPFinalizaProcessoVisa(PPHandle* h, PPInput r11, PPOutput* data) {
  return Guard(h, {r11, data}, [&](PPHandle& h) {
    Answer answer;
    const std::string record(Text(r11)), code = record.size() < 4 ? "" : record.substr(2, 2);
    const int result =
        h.Call(&Functions::PP_FinishChip, {.items = code.c_str(), .services = {r11, {}, {}, {}}}, answer);
    if (answer.size > 0) PutData(data, {kTerminal, kEnd, "055:", Data(answer), kEnd});
    // The chip only takes note of the answer: a sale that the host refused must not come back as done.
    return result == kDone && code != "00" ? h.Fail(kHostRefused) : result;
  });
}

// ---- what the pinpad says of application and terminal

int PPObtemTipoAplicacaoSelecionadaPinpad(PPHandle* h, int* type) {
  if (type) *type = 0;
  return Guard(h, {}, [&](PPHandle& h) {
    if (h.transaction.application == 0) return kError;
    if (type) *type = h.transaction.application;
    return kDone;
  });
}
int PPObtemParamTerminalCapabilities(PPHandle* h, PPOutput* sixHexDigits) {
  return Guard(h, {sixHexDigits}, [&](PPHandle& h) {
    PutData(sixHexDigits, h.capabilities[kTerminalCapabilities]);
    return h.capabilities[kTerminalCapabilities].empty() ? kError : kDone;
  });
}
int PPObtemAPCHIP(PPHandle* h, PPOutput* text) {
  return Guard(h, {text}, [&](PPHandle&) {
    PutData(text, "APCHIP:0");
    return kDone;
  });
}

// ---- tables

int PPObtemRedesTabsDesatualizadas(PPHandle* h, PPOutput* networks) {
  return Guard(h, {networks}, [&](PPHandle& h) {
    std::string old;
    const int result = OldTables(h, old);
    if (result == kDone) PutData(networks, old);
    return result;
  });
}
int PPInicializaCargaTabela(PPHandle* h) {
  return Guard(h, {}, [](PPHandle& h) { return h.Call(&Functions::PP_TableLoadInit); });
}
int PPAtualizaTabela(PPHandle* h, PPInput r05, int kind, int network) {
  return Guard(h, {r05, kind, network},
      [&](PPHandle& h) {
        Answer answer;
        const int result = h.Call(&Functions::PP_TableLoadRec, {.data = r05, .mode = kind, .minimum = network}, answer);
        return result == kDone ? answer.number : -result;
      },
      {.error = -kError});
}
int PPFinalizaAtualizacao(PPHandle* h) {
  return Guard(h, {}, [](PPHandle& h) { return h.Call(&Functions::PP_TableLoadEnd); });
}
