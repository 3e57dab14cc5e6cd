// A pinpad without the device: customer, card and chip do what a script says. PERNAVO_SCRIPT names the script; without
// one there are an ordinary good pinpad and a good chip card. PERNAVO_LOG names a file ("-": standard error) that shows
// what customer and pinpad do.
#include "pinpad/device/pernavo.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <fstream>
#include <map>
#include <utility>

#include "pinpad/simulator/player.h"
#include "platform/base/base.h"
#include "platform/base/test_cipher.h"

FILE_VERSION("1.0.0.0")

using namespace pinpad;
using namespace simulator;

// For a test that looks where these values turn up: a line for each, in the file that PERNAVO_SECRETS names.
static std::string Told(const std::string& name, const std::string& value) {
  if (const char* file = std::getenv("PERNAVO_SECRETS"); file && !value.empty())
    std::ofstream(file, std::ios::app) << name << '\t' << value << '\n';
  return value;
}

// ---- the pinpad itself

static PP_ControlCallback* control = nullptr;

int PP_ConfiguraBiblioteca(PP_DataCallback*, PP_ControlCallback* callback) {
  control = callback;
  return kDone;
}

PP_Dev* PP_Create(int pinpad, const char*) try {
  return pinpad == 0 || pinpad == 2 ? new PP_Dev(pinpad == 2) : nullptr;
} catch (const std::exception& e) {
  std::fprintf(stderr, "%s\n", e.what());
  return nullptr;
}
void PP_Destroy(PP_Dev* d) { delete d; }

int PP_Open(PP_Dev* d, const PP_Request* r, PP_Answer* a) try {
  d->ReadScript();
  const std::string port = r->text, only = d->script.settings.Text("porta");
  Entry entry = d->script.ordinary.at("abre");
  if (std::exchange(d->tried, true)) d->script.Take("abre", entry);  // the first time the program only looks for it
  int result = entry.Number("inicio") ? entry.Number("inicio") : entry.Number("st");
  if ((!only.empty() && port != only) || (control && control(650, port.c_str()) != 0)) result = kError;
  d->open = result == kDone;
  d->log.Note("abre", "inicia " + port);
  return End(d, "abre", entry, result, a);
} catch (const std::exception& e) {
  std::fprintf(stderr, "%s\n", e.what());
  return kError;
}
int PP_Close(PP_Dev* d, const PP_Request* r, PP_Answer*) {
  d->log.Display(r->text);
  d->log.Note("fecha", "");
  d->log.HideDigits(false);
  d->open = false;
  d->running.clear();
  if (control) control(651, nullptr);
  return kDone;
}
int PP_Display(PP_Dev* d, const PP_Request* r, PP_Answer*) {
  d->log.Display(r->text);
  return kDone;
}
static void ForgetCard(PP_Dev* d) {
  if (d->forgotten.empty()) d->forgotten = d->script.ordinary["cartao"].Text("t2");
  d->log.Note("retirada", "o cartao fica na leitora");
}
int PP_Abort(PP_Dev* d, const PP_Request*, PP_Answer*) {
  if (d->running == "retirada" && d->inReader > 0) ForgetCard(d);
  if (!d->running.empty()) d->log.Note(std::exchange(d->running, ""), "interrompe");
  return kDone;
}

static std::string Columns(std::initializer_list<std::pair<std::string, std::size_t>> columns) {
  std::string record;
  for (auto [text, width] : columns) {
    text.resize(width, ' ');
    record += text;
  }
  return record;
}
int PP_GetInfo(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  const Entry& s = d->script.settings;
  const std::map<int, std::string> kinds = {
      {0, Columns({{s.Text("fabricante"), 20}, {s.Text("modelo"), 20}, {"1.00", 20}, {"1.08", 4}, {"1.00", 16},
              {s.Text("serie"), 20}})},
      {9996, s.Text("semcontato")},
      {9997, s.Text("semcontato")},
      {9998, s.Text("semcontato")},
      {9999, s.Text("variosaid")},
      {9033, s.Text("capacidades")},
      {9101, d->injectionDue ? "1" : "0"},
  };
  const auto kind = kinds.find(r->mode);
  PutData(*a, kind == kinds.end() ? s.Text("info") : kind->second);
  return kDone;
}

// ---- card

int PP_StartGetCard(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  return Start(d, "cartao", r, a, [d](Entry& e, PP_Answer& answer) {
    const auto type = e.Text("tipo");
    if (!d->forgotten.empty()) e.Set("t2", Told("forgotten card", d->forgotten));
    Put(answer.track1, Told("track 1", e.Text("t1")));
    Put(answer.track2, Told("track 2", e.Text("t2")));
    Put(answer.track3, Told("track 3", e.Text("t3")));
    Told("card", e.Text("t2").substr(0, e.Text("t2").find('=')));
    Put(answer.chip, Columns({{e.Text("aplic"), 32}, {e.Text("cod"), 3}, {type, 2}, {e.Text("ind"), 1}}));
    if (type != "00") answer.number = e.Number("app");
    if (type != "00" && type != "50") PutData(answer, Told("chip 0", e.Text("emv")));
  });
}
int PP_GetCard(PP_Dev* d, const PP_Request*, PP_Answer* a) { return Poll(d, "cartao", a); }

int PP_StartRemoveCard(PP_Dev* d, const PP_Request* r, PP_Answer*) {
  if (!d->open) return kClosed;
  d->log.Display(r->text);
  d->running = "retirada";
  d->entry = d->script.ordinary.at("retirada");
  if (d->inReader == 0) return kDone;
  d->script.Take("retirada", d->entry);
  d->log.Note("retirada", "espera o cliente");
  return kDone;
}
int PP_RemoveCard(PP_Dev* d, const PP_Request*, PP_Answer*) {
  if (!d->open) return kClosed;
  if (d->running != "retirada") return kError;
  if (d->inReader == 0) {
    d->running.clear();
    return kDone;
  }
  if (const int result = d->entry.Number("st")) {
    ForgetCard(d);
    d->running.clear();
    return result;
  }
  if (--d->inReader == 0) {
    d->forgotten.clear();
    d->log.Note("retirada", "o cliente retira o cartao");
  }
  return kWait;
}

// ---- PIN, keypad, questions

// What the customer types, by the script or 1234...
static std::string Digits(Entry& e, const PP_Request& r, int usual) {
  constexpr const char* kKeys = "1234567890123456789012345";
  const auto digits = e.Text("digitos", std::string(kKeys).substr(0, static_cast<std::size_t>(std::max(usual, 0))));
  if (static_cast<int>(digits.size()) < r.minimum) {  // the pinpad would wait for the rest
    e.Set("st", std::to_string(kError));
    e.Set("erro", "DIGITOS A MENOS");
  }
  return digits.substr(0, static_cast<std::size_t>(std::max(r.maximum, 0)));
}
static void Encipher(PP_Dev* d, const Entry& e, const PP_Request& r, const std::string& digits, PP_Answer& answer) {
  auto service = Text(r.key);
  if (service.empty()) {
    char serial[21];
    std::snprintf(serial, sizeof serial, "7E57000000000000%04X", ++d->serial & 0xFFFF);
    service = serial;
    Put(answer.ksn, e.Text("ksn", service));
  }
  Put(answer.pin, Told("pin " + digits, e.Text("bloco", test_cipher::CifraSenha(digits, r.cardNumber, service))));
}

int PP_StartGetPIN(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  if (r->mode == 0)
    return Start(
        d, "senha", r, a, [&](Entry& e, PP_Answer& answer) { Encipher(d, e, *r, Digits(e, *r, r->minimum), answer); });
  return Start(d, "campo", r, a, [&](Entry& e, PP_Answer& answer) {
    d->log.HideDigits(true);
    auto digits = Digits(e, *r, r->maximum);
    if (Text(r->key).empty()) return Put(answer.pin, e.Text("bloco", digits));
    if (digits.size() < 4) digits.insert(0, 4 - digits.size(), '0');
    Encipher(d, e, *r, digits, answer);
  });
}
int PP_GetPIN(PP_Dev* d, const PP_Request*, PP_Answer* a) {
  return Poll(d, d->running == "campo" ? "campo" : "senha", a);
}

int PP_StartGetKey(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  return Start(d, "confirma", r, a, [](Entry& e, PP_Answer& answer) { answer.number = e.Number("tecla"); });
}
int PP_GetKey(PP_Dev* d, const PP_Request*, PP_Answer* a) { return Poll(d, "confirma", a); }

int PP_StartAsk(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  return Start(d, "pergunta", r, a, [&](Entry& e, PP_Answer& answer) {
    d->log.HideDigits(true);
    PutData(answer, e.Text("resposta"));
  });
}
int PP_Ask(PP_Dev* d, const PP_Request*, PP_Answer* a) { return Poll(d, "pergunta", a); }

// ---- events and the chip card of others

int PP_StartEvent(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  return Start(d, "evento", r, a, [&](Entry& e, PP_Answer& answer) {
    const bool stripe = !e.Text("t2").empty() || std::string_view(r->items).substr(0, 2).ends_with('1');
    const auto track = e.Text("t2", d->script.ordinary["cartao"].Text("t2"));
    const auto size = std::to_string(100 + track.size()).substr(1);
    PutData(answer, e.Text("dados", stripe ? Columns({{"100", 79}, {size + track, 2 + track.size()}}) : "21"));
  });
}
int PP_Event(PP_Dev* d, const PP_Request*, PP_Answer* a) { return Poll(d, "evento", a); }

int PP_ChipDirect(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  return Call(d, "apdu", r, a, [&](Entry& e, PP_Answer& answer) {
    PutData(answer, e.Text("dados", Text(r->data).starts_with("02") ? "0026D00" : "0023B00"));
  });
}

// ---- the chip's two steps

int PP_Analyse(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  constexpr int kNoOpinion = -1;
  Entry entry;
  const int result = d->script.Take("analise", entry) ? entry.Number("st") : kNoOpinion;
  d->log.Start("analise", *r);
  Put(a->text, entry.Text("texto"));
  return End(d, "analise", entry, result, a);
}

int PP_StartGoOnChip(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  return Start(d, "chip1", r, a, [&](Entry& e, PP_Answer& answer) {
    const bool good = e.Number("st") == kDone;
    if (auto* forTheChip = std::strstr(r->items, "1001=")) d->log.Note("chip1", forTheChip);  // of a fleet sale
    if (e.Number("senha", good)) Encipher(d, e, *r, Digits(e, *r, r->minimum), answer);
    Put(answer.decision, e.Text("cod", good ? "00" : "Z1"));
    PutData(answer, Told("chip 1", e.Text("emv")));
  });
}
int PP_GoOnChip(PP_Dev* d, const PP_Request*, PP_Answer* a) { return Poll(d, "chip1", a); }

int PP_FinishChip(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  return Call(d, "chip2", r, a, [](Entry& e, PP_Answer& answer) {
    answer.number = e.Number("isr");
    Put(answer.decision, e.Text("cod", e.Number("st") == kDone ? "00" : "Z3"));
    PutData(answer, Told("chip 2", e.Text("emv")));
  });
}

// ---- tables

int PP_TableCheck(PP_Dev* d, const PP_Request*, PP_Answer* a) {
  auto networks = std::to_string(100 + d->oldTables.size()).substr(1);
  for (const auto& network : d->oldTables) networks += network;
  PutData(*a, networks);
  return kDone;
}
int PP_TableLoadInit(PP_Dev* d, const PP_Request*, PP_Answer*) {
  d->log.Note("tabela", "inicia a carga");
  return kDone;
}
int PP_TableLoadRec(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  return Call(d, "tabela", r, a, [](Entry& e, PP_Answer& answer) { answer.number = e.Number("mais"); });
}
int PP_TableLoadEnd(PP_Dev* d, const PP_Request*, PP_Answer*) {
  d->log.Note("tabela", "termina a carga");
  d->oldTables.clear();
  return kDone;
}

// ---- keys and commands

int PP_EncryptBuffer(PP_Dev*, const PP_Request* r, PP_Answer* a) {
  PutData(*a, test_cipher::CifraDigitos(Text(r->data), "", Text(r->key)));
  return kDone;
}
int PP_GetDUKPT(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  if (!d->keys.count(std::to_string(r->mode) + ":" + std::to_string(r->minimum))) return kError;
  PutData(*a, "7E570000000000000000");
  return kDone;
}

// Commands 2 (keys), 3 (extended data) and 5 (what the pinpad approved off line)
constexpr std::size_t kKeyIdentifier = 7;

static std::string GoodAnswer(int command, const std::string& data) {
  if (command == 3) return "022DF70080102030405060708";
  if (command == 5) return "0009000";
  return data.size() == kKeyIdentifier ? "SIMULADO" + data : "000";
}
int PP_StartCommand(PP_Dev* d, const PP_Request* r, PP_Answer* a) {
  return Start(d, "comando", r, a, [&](Entry& e, PP_Answer& answer) {
    const auto data = Text(r->data);
    if (r->mode == 5) d->log.Note("comando", std::string(data));  // which off-line record is read or erased
    if (r->mode == 2 && data.size() == kKeyIdentifier)
      d->keyAsked = "3:" + std::to_string(std::atoi(data.substr(4, 2).c_str()));
    PutData(answer, e.Text("dados", GoodAnswer(r->mode, data)));
  });
}
int PP_Command(PP_Dev* d, const PP_Request*, PP_Answer* a) {
  const int result = Poll(d, "comando", a);
  if (result == kDone && std::string_view(a->data) == "000" && !d->keyAsked.empty()) {
    d->keys.insert(std::exchange(d->keyAsked, ""));
    d->injectionDue = false;
  }
  return result;
}
