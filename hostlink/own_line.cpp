#include "hostlink/own_line.h"

#include <algorithm>
#include <sstream>
#include <vector>

#include "hostlink/settings.h"
#include "hostlink/startup.h"
#include "platform/base/base.h"

namespace hostlink {

// All that the shop has had. "Trivos.txt" has their names, a line each, "Trivos.ini" the port at which each was last
// reached.
struct Host {
  std::string name;
  std::uint8_t mark;
};
static std::vector<Host> hosts;

std::uint8_t MarkOf(const std::string& name) {
  auto host = std::ranges::find(hosts, name, &Host::name);
  return host != hosts.end() ? host->mark : std::uint8_t(Crc32(name) % 255 + 1);
}

void NoteHosts() {
  auto file = PathForWriting("Trivos.txt"), known = disk.Read(file).value_or(""), all = known;
  for (auto& name : settings.line.addresses)
    if (!name.empty() && ('\n' + all).find('\n' + name + '\n') == all.npos) all += name + '\n';
  hosts.clear();
  std::istringstream lines(all);
  for (std::string name; std::getline(lines, name);) {
    auto mark = MarkOf(name);
    while (hosts.size() < 255 && std::ranges::count(hosts, mark, &Host::mark) > 0) mark = mark % 255 + 1;
    hosts.push_back({name, mark});
  }
  if (all != known) Store(disk, file, all);
}

static const char kPorts[] = "Trivos.ini", kSection[] = "Portas";
void NotePort(const std::string& name) {
  IniFile ports(kPorts);  // whoever saves another one may keep the sale waiting, so it is written only when it changes
  if (ports.Number(kSection, name) != settings.line.port) ports.Set(kSection, name, std::to_string(settings.line.port));
}

int OwnLine::PlaceOf(const Transaction& sale) {
  for (int place : {sale.address, 0, 1, 2}) {
    auto& host = settings.line.addresses[std::size_t(place)];
    if (!host.empty() && (sale.host == 0 || sale.host == MarkOf(host))) return place;
  }
  return -1;
}

void OwnLine::Begin(Line& line, int address) {
  exchange_.emplace(line);
  exchange_->Begin(address);
  exchange_->Send(message_);
}
void OwnLine::Send(const Transaction& sale, const Message& message, bool settles) {
  message_ = message;
  settles_ = settles;
  inItsPlace_ = replied_ = false;
  int place = PlaceOf(sale);
  next_ = place < 0 ? 0 : kAddresses;
  if (place >= 0) return Begin(settings.line, place);
  auto host = std::ranges::find(hosts, sale.host, &Host::mark);
  former_ = settings.line;
  former_.addresses = {host != hosts.end() ? host->name : ""};  // the file may be lost
  auto port = IniFile(kPorts).Number(kSection, former_.addresses[0]);
  if (port > 0 && port < 65536) former_.port = int(port);
  Begin(former_, 0);
}
HostLine::State OwnLine::Poll() {
  auto state = exchange_->Poll();
  if (state == Exchange::State::Waiting) return State::Waiting;
  bool replied = state == Exchange::State::Replied, good = replied && exchange_->Reply().header.result == "00";
  if (replied && !inItsPlace_) return good ? State::Good : State::Refused;
  // It may have moved, and be any of the shop's by now. These confirm only what they hold, but undo also what they have
  // never seen. Then somebody must ask the former one.
  if (good && message_.header.code == kConfirmation) return State::Good;
  replied_ |= replied;
  while (next_ < kAddresses)
    if (int place = next_++; !settings.line.addresses[std::size_t(place)].empty()) {
      inItsPlace_ = true;
      Begin(settings.line, place);
      return State::Waiting;
    }
  return !replied_ ? State::Silent : settles_ ? State::Refused : State::Unsure;
}
void OwnLine::Close() {
  if (exchange_) exchange_->Close();
}

}  // namespace hostlink
