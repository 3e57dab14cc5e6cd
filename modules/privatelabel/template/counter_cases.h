// What the cases of the private-label modules have in common.
#pragma once

#include "tests/counter/counter.h"

using namespace counter;

const std::string kStripe = "cartao tipo=00";
const std::string kWithPin = "21 field 10148 1 ; ";
const std::string kLogIn = R"(digita ANA\r\r\r ; )";
const std::string kEarlierSale = "CNC 003-000=10,00 012-000=77 022-000=14062024";

// The case with a stripe card of that network
inline Case Of(const std::string& network, Case c) {
  c.host = "21 network " + network + " ; " + c.host;
  if (c.pinpad.empty()) c.pinpad = kStripe;
  return c;
}
// One that is refused before anything is sent to the network
inline Case Refused(Case c, const std::string& text) {
  c.expected = "21 ...\nanswer FF " + text;
  return c;
}
