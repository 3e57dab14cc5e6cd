// The menus, the parameter load, and what the administrative menu does by itself.
#include "modules/banking/jasko/test_records.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

TEST(JaskoAdmin, TransferClosing) {
  BadDays({.settings = kBank + "FechamentoRepasse=1",
      .request = "ADM",
      .host = Reply("1/00", {H(5, {{21, "237"}}), H(42, {{26, "13"}})}) +
              Reply("1/82", {A({{5, Cents(150000)}, {17, "20240617"}, {25, "20240614"}})}),
      .steps = kToAdminMenu + "clica Repasse ; " + kSupervisor + "digita 0\r123456\r14062024\r\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 held 237|ADM:15062024;103000;;;;ANA;;;|1|82|237|0|123456|20240614|
        answer 00 APROVADA
        250-000 = 000000150000
        251-000 = 17062024
        252-000 = 14062024
        CNF
        confirm 242:2)"});
}

const std::string kAccount = kToAdminMenu + "clica Cesta Serviços ; " + kSupervisor + "digita 23\r4\r456\r7\r\r ; ";
static std::string Basket(const std::string& network) {
  return kKeys + Reply("1/00", {H(21, {{26, "2371"}})}) + Reply("5/00", {H(25, {{25, network}, {58, "001"}})}) +
         Reply("5/11", {"record 5 PRODX:IdHost=1,dHost=BASICA,;MENU:1,BASICA#2,COMPLETA;"});
}
TEST(JaskoAdmin, BasketChangeOnTheSecondPinpad) {
  BadDays({.settings = kBank + "AlteracaoCestaServicos=1",
      .request = "ADM",
      .host = Basket("805"),
      .pinpad = "[segundo] ; cartao tipo=00 ; senha digitos=4321",
      .steps = kAccount + "ve BASICA ; sim Cesta atual ; escolhe COMPLETA ; clica Confirma",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 |ADM:15062024;103000;;;;ANA;;;|5|00|
        242 |ADM:15062024;103000;;;;ANA;;;|5|11|2|23700234000000000045607|F|
        242 held |ADM:15062024;103000;;;;ANA;;;|5|21|1|<track 2>|<pin 4321>|F|MENU:2|NSPIN:SIM0001|
        answer 00 APROVADA
        CNF
        confirm 242:4)"});
}
TEST(JaskoAdmin, BasketChangeByChip) {
  BadDays({.settings = kBank + "AlteracaoCestaServicos=1",
      .request = "ADM",
      .host = Basket("237"),
      .steps = kAccount + "sim Cesta atual ; escolhe COMPLETA ; clica Confirma",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 |ADM:15062024;103000;;;;ANA;;;|5|00|
        242 |ADM:15062024;103000;;;;ANA;;;|5|11|2|23700234000000000045607|F|
        242 held |ADM:15062024;103000;;;;ANA;;;|5|21|1|<track 2>|<pin 1234>24|F|MENU:2|NSPIN:SIM0001|
        answer 00 APROVADA
        CNF
        confirm 242:4)"});
}
