#include "hostlink/own_line.h"

#include <sstream>

#include "hostlink/settings.h"
#include "hostlink/startup.h"
#include "platform/base/base.h"

namespace hostlink {

// The names of all hosts that the shop has had, a line each
static const char kHosts[] = "Trivos.txt";

std::uint8_t MarkOf(const std::string& host) { return std::uint8_t(Crc32(host) % 255 + 1); }

void NoteHosts() {
  auto file = PathForWriting(kHosts), known = disk.Read(file).value_or(""), all = known;
  for (auto& host : settings.line.addresses)
    if (!host.empty() && ('\n' + all).find('\n' + host + '\n') == all.npos) all += host + '\n';
  if (all != known) Store(disk, file, all);
}

// Of its host in the settings: they may have changed places. -1: it is not there
static int PlaceOf(const Transaction& sale) {
  for (int place : {sale.address, 0, 1, 2}) {
    auto& host = settings.line.addresses[std::size_t(place)];
    if (!host.empty() && (sale.host == 0 || sale.host == MarkOf(host))) return place;
  }
  return -1;
}
static std::string FormerHost(const Transaction& sale) {
  if (PlaceOf(sale) >= 0) return {};
  std::istringstream known(disk.Read(PathForWriting(kHosts)).value_or(""));
  for (std::string host; std::getline(known, host);)
    if (MarkOf(host) == sale.host) return host;
  return {};
}
bool OwnLine::IsFormer(const Transaction& sale) { return !FormerHost(sale).empty(); }

void OwnLine::Begin(Line& line, int address) {
  exchange_.emplace(line);
  exchange_->Begin(address);
  exchange_->Send(message_);
}
void OwnLine::Send(const Transaction& sale, const Message& message, bool settles) {
  message_ = message;
  settles_ = settles;
  place_ = std::max(PlaceOf(sale), 0);
  former_ = settings.line;
  former_.addresses = {FormerHost(sale)};
  host_ = former_.addresses[0].empty() ? Its : Former;
  host_ == Its ? Begin(settings.line, place_) : Begin(former_, 0);
}
HostLine::State OwnLine::Poll() {
  auto state = exchange_->Poll();
  if (state == Exchange::State::Waiting) return State::Waiting;
  bool replied = state == Exchange::State::Replied, good = replied && exchange_->Reply().header.result == "00";
  if (!replied && host_ == Former) {  // it may have moved
    host_ = InsteadOfFormer;
    Begin(settings.line, place_);
    return State::Waiting;
  }
  // It confirms only what it holds, but undoes also what it has never seen. Then somebody must ask the former one.
  if (host_ == InsteadOfFormer) good = good && message_.header.code == kConfirmation;
  bool counts = replied && (good || host_ != InsteadOfFormer || settles_);
  return !counts ? State::Silent : good ? State::Good : State::Refused;
}
void OwnLine::Close() {
  if (exchange_) exchange_->Close();
}

}  // namespace hostlink
