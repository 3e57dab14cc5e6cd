#include "tests/counter/counter.h"

using namespace counter;

static const std::string kNetwork = "21 network 0041", kDebit = "clica Débito",
                         kCancels = "ve Autorização ; digita ANA\r\r\r ; " + kDebit;

static const Case kSale = {.request = "CRT 003-000=25,00 244-000=1",
    .host = kNetwork + " ; 32 field 20201 000000004500000000009900",
    .steps = kDebit,
    .expected = R"(
        21 ...
        32 held 0041||2500|<track 2>|<pin 1234>24||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;VLDISP:1|
        answer 00 APROVADA
        241-000 = 45,00
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"};

TEST(TicketBenefit, Sale) { BadDays(kSale); }
TEST(TicketBenefit, TheHostHearsThatAPartWillDoHoweverThePosSaysIt) {
  GoodDay({.request = "CRT 003-000=25,00 275-000=1",
      .host = kNetwork,
      .steps = kDebit,
      .expected = "21 ...\n32 held ...;VLDISP:1|\nanswer 00 APROVADA\nCNF\nconfirm ..."});
}
TEST(TicketBenefit, FeeAndCash) {
  GoodDay({.request = "CRT 003-000=25,00",
      .host = kNetwork + " ; 21 field 10148 101 ; 21 field 10120 1000 ; 21 field 10126 2",
      .steps = kDebit + " ; digita 900\r2000\r\r ; responde Excede Taxa ; digita 100\r\r\r",
      .expected = R"(
        21 ...
        32 held 0041||2500|<track 2>|<pin 1234>24|100||T:2000|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        280-000 = 20,00
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(TicketBenefit, HasNoInstalments) {  // though the POS asked for them before it knew the card
  GoodDay({.request = "CRT 003-000=25,00 018-000=3 019-001=15072024 020-001=5,00 597-000=5,00",
      .host = kNetwork,
      .steps = kDebit,
      .expected = R"(
        21 ...
        32 held ...
        answer 00 APROVADA
        018-000 = 1
        019-001 =
        020-001 =
        597-000 =
        CNF
        confirm ...)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("chip1     inicia valor=2500 "), std::string::npos) << seen.pinpad;
      }});
}
TEST(TicketBenefit, ALowerAmountIsRefusedBeforeTheChipAgrees) {
  GoodDay({.request = kSale.request,
      .host = kNetwork + " ; 32 record Q 010000000000600",
      .steps = kDebit + " ; nao 6,00",
      .expected = R"(
        21 ...
        32 held 0041||2500|<track 2>|<pin 1234>24||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;VLDISP:1|
        undo 32:1 |||VLDISP:0
        answer FF Finalizado pelo Operador)"});
}
TEST(TicketBenefit, Cancellation) {
  BadDays({.before = {kSale},
      .request = "CNC 003-000=25,00 012-000={012-000} 022-000={022-000}",
      .host = kNetwork + " ; 35 record Q 010000000000600",  // the part that was sold
      .steps = kCancels,
      .expected = R"(
        21 ...
        35 held 0041|ADM:15062024;103000;;;;ANA;;;|<track 2>|2500|000001<04>1506||NUMCRP:3848673093068564;DPCHIP:07032<chip 0>;|
        answer 00 APROVADA
        CNF
        confirm 35:1)"});
}
TEST(TicketBenefit, WhatACancellationLacksIsAsked) {
  GoodDay({.request = "CNC 003-000=25,00 022-000=31022024",
      .host = kNetwork,
      .steps = kCancels + " ; digita 16062024\r\r\r ; responde Data inválida ; digita 14062024\r\r\r ; "
                          "responde Documento inválido ; digita 1234567890\r\r",
      .expected = R"(
        21 ...
        35 held 0041|ADM:15062024;103000;;;;ANA;;;|<track 2>|2500|123456789<04>1406||NUMCRP:3848673093068564;DPCHIP:07032<chip 0>;|
        answer 00 APROVADA
        CNF
        confirm 35:1)"});
}
