// An amount is reserved on a credit card, and used later.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kPre = "PRE 003-000=90,00", kEarlier = kPre + " 012-000=77 022-000=14062024";

TEST(GenericPreAuthorisation, Reserves) {
  BadDays({.request = kPre, .steps = "clica 1 - Pré-autorização", .expected = R"(
        21 ...
        18 held 0299||0|<track 2>||9000|<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericPreAuthorisation, InInstalments) {
  GoodDay(
      {.request = kPre, .host = "21 record 5 CAPTPPRE:1;", .steps = "clica Parc Loja ; digita 5\r\r", .expected = R"(
        21 ...
        18 held 0299||0|<track 2>||9000|<pin 1234>24|||CTRN:3|NPARC:5|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericPreAuthorisation, InTheInstalmentsOfTheRequest) {
  GoodDay(
      {.request = kPre + " 018-000=4", .host = "21 record 5 CAPTPPRE:1;", .steps = "clica Parc Loja", .expected = R"(
        21 ...
        18 held 0299||0|<track 2>||9000|<pin 1234>24|||CTRN:3|NPARC:4|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        018-000 = 4
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericPreAuthorisation, TellsThePosNoInstalmentsThatTheHostIsNotTold) {
  GoodDay({.request = kPre + " 018-000=4", .steps = "clica Pré-autorização", .expected = R"(
        21 ...
        18 held 0299||0|<track 2>||9000|<pin 1234>24|...
        answer 00 APROVADA
        018-000 = 1
        CNF
        confirm 18:1 ...)"});
}
TEST(GenericPreAuthorisation, IsConfirmed) {
  BadDays({.request = kEarlier + " 018-000=3",
      .steps =
          "clica Captura Parcelada Adm ; digita 000000\r\r\r ; responde autorização inválido ; digita 123456\r\r\r",
      .expected = R"(
        21 ...
        18 held 0299||3|<track 2>||9000||14062024|123456|77||2|3||NUMCRP:3848673093068564;DPCHIP:07032<chip 0>;|
        answer 00 APROVADA
        CNF
        confirm 18:1)"});
}
TEST(GenericPreAuthorisation, IsRaised) {
  GoodDay({.request = kEarlier + " 408-000=1", .host = "21 record 4 91", .expected = R"(
        21 ...
        18 held 0299||5|<track 2>||9000|<pin 1234>24|14062024||77|||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericPreAuthorisation, IsAskedAbout) {
  GoodDay({.request = "PRE 003-000=90,00 419-000=1", .host = "21 record 4 92", .steps = "digita \r\r", .expected = R"(
        21 ...
        18 held 0299||6|<track 2>||0|<pin 1234>24||||||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericPreAuthorisation, NotWhereTheHostDoesNotOfferIt) {
  GoodDay({.request = "PRE 003-000=90,00 419-000=1", .expected = R"(
        21 ...
        answer FF Transacao Nao Habilitada.)"});
}
TEST(GenericPreAuthorisation, IsNoSecondOneWhereTheCardAllowsNoConfirmation) {
  for (std::string card : {"21 field 10126 1111111110111111111111", "21 field 10126 1001111111111111111111"})
    GoodDay({.request = kEarlier + " 018-000=3", .host = card, .expected = R"(
        21 ...
        answer FF Transacao Nao Habilitada.)"});
}
TEST(GenericPreAuthorisation, ThePosMaySayThatItReserves) {  // whatever else the request names
  GoodDay({.request = kEarlier + " 103-000=11", .expected = R"(
        21 ...
        18 held 0299||0|...
        answer 00 APROVADA
        CNF
        confirm 18:1 ...)"});
}
TEST(GenericPreAuthorisation, TheProductQueryNamesNoReservation) {
  GoodDay({.request = kPre,
      .host = "21 record 4 28 ; 21 record 5 FUELCTRL:1;CONSPRO:1; ; 21 field 10126 1111111110111111111111",
      .expected = R"(
        21 ...
        23 ...
        18 held 0299||0|...
        answer 00 APROVADA
        CNF
        confirm 18:1 ...)"});
}
