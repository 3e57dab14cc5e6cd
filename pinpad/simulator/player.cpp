#include "pinpad/simulator/player.h"

#include <algorithm>
#include <cstdlib>
#include <sstream>
#include <utility>

using namespace pinpad;
using namespace simulator;

static std::string Environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}
static std::set<std::string> List(const std::string& text) {  // "a,b"
  std::set<std::string> items;
  std::istringstream in(text);
  for (std::string item; std::getline(in, item, ',');) items.insert(item);
  return items;
}

PP_Dev::PP_Dev(bool isSecond)
    : second(isSecond), script("", isSecond), log(Environment("PERNAVO_LOG"), isSecond ? "segundo  " : "principal") {
  ReadScript();
}
void PP_Dev::ReadScript() {
  const auto file = Environment("PERNAVO_SCRIPT");
  std::error_code missing;  // the script itself tells that
  const auto now = std::filesystem::last_write_time(file, missing);
  if (written == now) return;
  script = Script(file, second);
  oldTables = List(script.settings.Text("redes"));
  keys = List(script.settings.Text("chaves"));
  injectionDue = script.settings.Number("injecao") != 0;
  if (const int polls = script.settings.Number("esquecido")) {
    inReader = polls;
    forgotten = "0000888877776666=9912";
  }
  written = now;
  log.Note("script", file.empty() ? "nenhum: pinpad e cartao comuns" : file);
}

void simulator::PutData(PP_Answer& a, const std::string& data) {
  Put(a.data, data);
  a.size = static_cast<int>(std::min(data.size(), sizeof a.data - 1));
}
std::string simulator::Text(PPInput input) {
  return input.data && input.size > 0 ? std::string(input.data, static_cast<std::size_t>(input.size)) : "";
}

int simulator::Start(PP_Dev* d, const std::string& operation, const PP_Request* r, PP_Answer* a, const Work& work) {
  if (!d->open) return kClosed;
  if (*r->text) d->log.Display(r->text);
  d->log.Start(operation, *r);
  const bool expected = d->script.Take(operation, d->entry);
  if (!expected && d->script.settings.Number("estrito")) {
    d->log.Note(operation, "inesperado");
    return kError;
  }
  if (const int result = d->entry.Number("inicio")) return End(d, operation, d->entry, result, a);
  d->running = operation;
  d->answer = {};
  work(d->entry, d->answer);
  return kDone;
}

int simulator::End(PP_Dev* d, const std::string& operation, const Entry& entry, int result, PP_Answer* a) {
  if (const auto& why = entry.Text("erro"); result != kDone && !why.empty()) Put(a->text, why);
  if (result == kClosed) d->open = false;
  d->log.End(operation, result, *a);
  return result;
}

// A card that was read stays the customer's card. What was inserted, read or not, waits to be taken out.
static void KeepCard(PP_Dev* d, int result) {
  const auto type = d->entry.Text("tipo");
  d->forgotten.clear();
  const bool inserted = result != kCancelled && result != kClosed && result != kUseChip && result != kNoContactless;
  d->inReader = inserted ? d->entry.Number("retira", type >= "01" && type <= "04" ? 2 : 0) : 0;
  if (result != kDone) return;
  auto& card = d->script.ordinary["cartao"];
  d->entry.Set("espera", card.Text("espera"));
  card = d->entry;
}
static int Finish(PP_Dev* d, PP_Answer* a) {
  const auto operation = std::exchange(d->running, "");
  const int result = d->entry.Number("st");
  if (operation == "cartao") KeepCard(d, result);
  if (operation == "evento" && std::string_view(d->answer.data) == "21") d->inReader = 2;
  if (result == kDone || operation.starts_with("chip")) *a = d->answer;  // a chip that refuses gives its data too
  return End(d, operation, d->entry, result, a);
}

int simulator::Poll(PP_Dev* d, const std::string& operation, PP_Answer* a) {
  if (!d->open) return kClosed;
  if (d->running != operation) return kError;
  if (const auto text = d->entry.Text("texto"); !text.empty()) {
    d->entry.Set("texto", "");
    Put(a->text, text);
    d->log.Note(operation, "\"" + text + "\"");
    return kWaitText;
  }
  if (const int polls = d->entry.Number("espera")) {
    if (d->entry.Text("espera") != "sempre") d->entry.Set("espera", std::to_string(polls - 1));
    return kWait;
  }
  return Finish(d, a);
}
int simulator::Call(PP_Dev* d, const std::string& operation, const PP_Request* r, PP_Answer* a, const Work& work) {
  const int result = Start(d, operation, r, a, work);
  return result == kDone ? Finish(d, a) : result;
}
