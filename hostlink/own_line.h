// The line for what the host is owed. A sale is settled where it was made, also when the shop's settings name another
// host by now.
#pragma once

#include <optional>
#include <string>

#include "hostlink/delivery.h"
#include "hostlink/link.h"

namespace hostlink {

std::uint8_t MarkOf(const std::string& host);  // 1 to 255, of the name in the settings
void NoteHosts();                              // those of the settings, before anything is sold there
void NotePort(const std::string& host);        // that of the settings: it is there, or gets a sale there

class OwnLine : public HostLine {
 public:
  void Send(const Transaction& sale, const Message& message, bool settles) override;
  State Poll() override;
  void Close() override;
  int PlaceOf(const Transaction& sale) override;

 private:
  void Begin(Line& line, int address);

  Line former_;
  std::optional<Exchange> exchange_;
  Message message_;
  bool settles_ = false;
  // Where a former host is silent, the shop's own are asked in its place, one after the other.
  int next_ = kAddresses;
  bool inItsPlace_ = false, replied_ = false;  // one of them is asked; one has replied
};

}  // namespace hostlink
