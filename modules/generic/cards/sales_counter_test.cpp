// Card sales, from the request of the POS to the host's ledger.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kCredit = "CRT 003-000=10,00 018-000=1 103-000=00001",
                  kDebit = "CRT 003-000=10,00 103-000=00000000001";

TEST(GenericSale, ChipCredit) {
  BadDays({.request = kCredit, .expected = R"(
        21 ...
        56 held 0299||1|4|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericSale, StripeDebit) {
  BadDays({.request = kDebit, .pinpad = "cartao tipo=00 ; senha digitos=4321", .expected = R"(
        21 ...
        32 held 0299||1000|<track 2>|<pin 4321>24||||ENTRYMD:1|NUMCRP:3848673093068564;||
        answer 00 APROVADA
        CNF
        confirm 32:1)"});
}
TEST(GenericSale, InstalmentsByTheShop) {
  BadDays(
      {.request = "CRT 003-000=10,00", .steps = "clica Crédito ; clica Parcelado Estab ; digita 3\r\r", .expected = R"(
        21 ...
        56 held 0299||1|4|<track 2>|1000|3|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
