// Message 1: the host says what this terminal may do. Every request begins with what it sent.
#include <charconv>

#include "hostlink/field_store.h"
#include "hostlink/fields.h"
#include "hostlink/message_builder.h"
#include "hostlink/messages.h"
#include "hostlink/own_line.h"
#include "hostlink/reply_fields.h"
#include "hostlink/settings.h"
#include "hostlink/startup.h"

namespace hostlink {

using Clock = std::chrono::steady_clock;

int OpenTerminal() {
  if (LineInUse() || settlement.Busy()) return -402;
  UseLine use;
  std::string body;
  for (auto& prefix : settings.openingPrefix)
    if (!prefix.empty()) body += prefix + '\0';
  body += Trailer(fields);

  auto start = Clock::now();
  auto request = NextHeader(Kind::Complete, 1);
  Exchange exchange(settings.line);
  auto state = Exchange::State::Broken;
  int address = exchange.ConnectAny();
  if (address >= 0) {
    exchange.Send({request, body});
    while ((state = exchange.Poll()) == Exchange::State::Waiting) Wait();
  }
  bool replied = state == Exchange::State::Replied;
  AuditExchange(request, replied ? "result " + exchange.Reply().header.result : exchange.Fault(), start);
  replied ? NotePort(settings.line.addresses[std::size_t(address)]) : SetNoService();
  if (!replied || !ReadOpening(exchange.Reply(), fields)) return -402;
  return int(std::chrono::duration_cast<std::chrono::seconds>(Clock::now() - start).count());
}

void KeepForOpening(std::string_view items) {
  constexpr std::string_view kSeparator = "<#>", kPrefix = "PrefixosAbertura[";
  while (!items.empty()) {
    auto end = std::min(items.find(kSeparator), items.size());
    auto item = items.substr(0, end);
    items.remove_prefix(std::min(end + kSeparator.size(), items.size()));
    if (item == "RestauraConfiguracoes=1") {
      for (int which : {0, 1}) KeepOpeningPrefix(which, "");
    } else if (item.starts_with(kPrefix) && item.substr(kPrefix.size() + 1).starts_with("]=")) {
      int which = item[kPrefix.size()] - '0';
      if (which == 0 || which == 1) KeepOpeningPrefix(which, std::string(item.substr(kPrefix.size() + 3)));
    }
  }
}

}  // namespace hostlink
