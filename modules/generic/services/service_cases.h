// What the cases of the services have in common.
#pragma once

#include "tests/counter/counter.h"

using namespace counter;

inline const std::string kSupervisorLogsIn = "ve Autorização ; digita ANA\r\r\r ; ";
inline const std::string kSaleOfYesterday = " 003-000=10,00 012-000=77 022-000=14062024";
inline const std::string kStripeCard = "cartao tipo=00", kValidCPF = "12345678909";
