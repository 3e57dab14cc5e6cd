// Identification, statistics, enciphered tracks, keys and generic commands.
#include <algorithm>

#include "pinpad/device/customer.h"

using namespace quelvo;

int PPObtemDadosPinPad(PPHandle* h, int kind, PPOutput* code, PPOutput* block) {
  return Guard(h, {kind, code, block}, [&](PPHandle& h) {
    PutData(code, "-1");
    Answer answer;
    const int result = h.Call(&Functions::PP_GetInfo, {.mode = kind}, answer);
    if (result != kDone) return result;
    PutData(block, Data(answer));
    PutData(code, "00");
    return result;
  });
}

// ---- statistics: six counters of five digits

int PPObtemDadosEstatisticos(PPHandle* h, PPOutput* text) {
  return Guard(h, {text}, [&](PPHandle& h) {
    std::string counters;
    for (int counter : h.counters) counters += std::to_string(100000 + counter).substr(1);
    PutData(text, counters);
    return kDone;
  });
}
int PPReiniciaEstatistica(PPHandle* h) {
  return Guard(h, {}, [](PPHandle& h) {
    std::ranges::fill(h.counters, 0);
    return kDone;
  });
}
int PPVerificaSetaEstatisticaErroSenha(PPHandle* h, const char* hostCode) {
  return Guard(h, {hostCode}, [&](PPHandle& h) {
    if (Text(hostCode) == "55") h.Count(kWrongPins);
    return kDone;
  });
}

// ---- card numbers for the host

int PPCriptografaTrilhas(
    PPHandle* h, PPInput service6, const char* track1, const char* track2, const char* cardNumber, PPOutput* data) {
  return Guard(h, {service6, track1, track2, cardNumber, data}, [&](PPHandle& h) {
    if (!h.open) return h.Fail(kClosed);
    const auto given = Text(cardNumber), track = Text(track2), key = Key(service6);
    PPBuffer<128> number;
    PutData(&number, given.empty() ? track.substr(0, track.find('=')) : given);
    if (key.empty() || number.size == 0) return h.Fail(kError);
    if (number.size % 2) number.data[number.size++] = 'F';  // the pinpad takes whole bytes
    Answer answer;
    const int result =
        h.Call(&Functions::PP_EncryptBuffer, {.data = {number.data, number.size}, .key = Input(key)}, answer);
    if (result == kDone) PutData(data, {"NUMCRP:", Data(answer), ";"});
    return result;
  });
}
int PPCriptografaTrilhasQ023(
    PPHandle* h, PPInput q023, const char* track1, const char* track2, const char* cardNumber, PPOutput* data) {
  return PPCriptografaTrilhas(h, q023, track1, track2, cardNumber, data);
}

// ---- keys

int PPObtemDUKPT(PPHandle* h, int mode, int index, PPOutput* data) {
  return Guard(h, {mode, index, data}, [&](PPHandle& h) {
    Answer answer;
    const int result = h.Call(&Functions::PP_GetDUKPT, {.mode = mode, .minimum = index}, answer);
    if (result == kDone) PutData(data, Data(answer));
    return result;
  });
}
int PPVerificaSePossuiChaveDUKPT(PPHandle* h, int mode, int index) { return PPObtemDUKPT(h, mode, index, nullptr); }

int PPObtemDadosControle(PPHandle* h, int kind, PPOutput* data) {
  return Guard(h, {kind, data}, [&](PPHandle& h) {
    constexpr int kInjectionDue = 1, kInjectionField = 9101;
    Answer answer;
    const int result = h.Call(&Functions::PP_GetInfo, {.mode = kInjectionField}, answer);
    if (result != kDone) return result;
    if (kind != kInjectionDue || Data(answer) != "1") return h.Fail(kError);
    PutData(data, Data(answer));
    return result;
  });
}
int PPLimpaDadosKSNKC(PPHandle* h) {
  return Guard(h, {}, [](PPHandle& h) {
    h.transaction.ksn = "";
    return kDone;
  });
}

// ---- generic commands

int PPIniciaComandoGenerico(PPHandle* h, int number, const char* data) {
  return Guard(
      h, {number, data}, [&](PPHandle& h) { return h.Start(kCommand, {.data = Input(Text(data)), .mode = number}); });
}
int PPComandoGenerico(PPHandle* h, PPOutput* answer) {
  return Guard(h, {answer}, [&](PPHandle& h) {
    Answer given;
    const int result = h.Poll(kCommand, given);
    if (result == kDone) PutData(answer, Data(given));
    return result;
  });
}
