// What the test host says: a friendly host that opens terminals, serves cards and approves sales, and keeps the rules
// by which a transaction is booked once, held until it is decided, and never decided both ways.
#pragma once

#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "hostlink/codec.h"
#include "hostlink/test_host/ledger.h"
#include "hostlink/test_host/script.h"

namespace hostlink {

class HostRules {
 public:
  explicit HostRules(const std::string& ledgerFile = "") : ledger(ledgerFile) {}
  Message Answer(const Message& request, const Plan& plan = {});
  Ledger ledger;

 private:
  Message Settle(const Message& request, const Plan& plan);
  Message Sell(const Message& request, const Plan& plan);
  std::map<std::tuple<std::uint32_t, std::string, std::string>, Message> sales_;  // the same number, the same reply
};

std::vector<std::string> ValuesOf(const std::string& body);  // parted by zero bytes

}  // namespace hostlink
