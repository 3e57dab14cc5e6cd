// The menus, the parameter load, and what the administrative menu does by itself.
#include "modules/banking/jasko/test_records.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

TEST(JaskoAdmin, TransferClosing) {
  BadDays({.settings = kBank + "FechamentoRepasse=1",
      .request = "ADM 003-000=90,00",  // nobody pays it
      .host = Reply("1/00", {H(5, {{21, "237"}}), H(42, {{26, "13"}})}) +
              Reply("1/82", {A({{5, Cents(150000)}, {17, "20240617"}, {25, "20240614"}})}),
      .steps = kToAdminMenu + "clica Repasse ; " + kSupervisor + "digita 0\r123456\r14062024\r\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 held 237|ADM:15062024;103000;;;;ANA;;;|1|82|237|0|123456|20240614|
        answer 00 APROVADA
        003-000 =
        250-000 = 000000150000
        251-000 = 17062024
        252-000 = 14062024
        CNF
        confirm 242:2)"});
}

const std::string kAccount = kToAdminMenu + "clica Cesta Serviços ; " + kSupervisor + "digita 23\r4\r456\r7\r\r ; ";
static std::string Basket(const std::string& network, const std::string& others = "MENU:1,BASICA#2,COMPLETA;") {
  return kKeys + Reply("1/00", {H(21, {{26, "2371"}})}) + Reply("5/00", {H(25, {{25, network}, {58, "001"}})}) +
         Reply("5/11", {"record 5 PRODX:IdHost=1,dHost=BASICA,;" + others});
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
TEST(JaskoAdmin, ABasketIsNotChangedWithoutAnother) {
  GoodDay({.settings = kBank + "AlteracaoCestaServicos=1",
      .request = "ADM",
      .host = Basket("237", ""),
      .steps = kAccount + "sim Cesta atual",
      .expected = "242 ...|1|00|\n242 ...|5|00|\n242 ...|5|11|...\nanswer FF Lista de produtos incorreta"});
}

// ---- which pinpad

const std::string kNewBasket = kAccount + "sim Cesta atual ; escolhe COMPLETA ; clica Confirma";
const std::string kUpToTheChange = "242 ...|1|00|\n242 ...|5|00|\n242 ...|5|11|...\n";

static auto ReadsTheCardOn(const std::string& port) {
  return [=](const Seen& seen) {
    auto opened = seen.pinpad.rfind("COM", seen.pinpad.find("cartao"));
    EXPECT_EQ(seen.pinpad.substr(opened, port.size()), port) << seen.pinpad;
  };
}
TEST(JaskoPinpad, TheOrdinaryOneMovesToTheBanksPortAndBack) {
  Case moved{.settings = kBank + "AlteracaoCestaServicos=1 ; Cliente.ini [CLIENTTRIVO] PortaPINCB=2",
      .request = "ADM",
      .host = Basket("237"),
      .steps = kNewBasket,
      .expected = kUpToTheChange + "242 held ...|5|21|...\nanswer 00 APROVADA\nCNF\nconfirm 242:4",
      .then = ReadsTheCardOn("COM2")};
  GoodDay(moved);
  GoodDay({.before = {moved},
      .request = "CRT 003-000=10,00 018-000=1 103-000=00001",
      .expected = "21 ...\n56 held ...\nanswer 00 APROVADA\nCNF\nconfirm 56:1 ...",
      .then = ReadsTheCardOn("COM1")});
  GoodDay({.settings = moved.settings,
      .request = "ADM",
      .host = moved.host,
      .pinpad = "pinpad porta=COM1",
      .steps = kNewBasket + " ; responde ",
      .expected = kUpToTheChange + "answer FF Operacao Cancelada"});
}
TEST(JaskoPinpad, TheSecondOneMayBeSimulated) {
  GoodDay({.settings = kBank + "AlteracaoCestaServicos=1 ; SimuladorPinpadCBBrandu=1",
      .request = "ADM",
      .host = Basket("805"),
      .pinpad = "cartao tipo=00",
      .steps = kNewBasket,
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 |ADM:15062024;103000;;;;ANA;;;|5|00|
        242 |ADM:15062024;103000;;;;ANA;;;|5|11|2|23700234000000000045607|F|
        242 held |ADM:15062024;103000;;;;ANA;;;|5|21|1|00000000000000000000000000000000000000000000000000000000000000000000000000000000|0000000000000000|F|MENU:2|NSPIN:0000000000000000|
        answer 00 APROVADA
        CNF
        confirm 242:4)"});
}
TEST(JaskoPinpad, TheHostMayWantToSeeTheCardFirst) {
  auto host = Reply("5/00", {H(25, {{25, "237"}, {55, "001001"}}), H(12, {{26, "299"}, {29, "00000777"}})});
  BadDays({.settings = kBank + "AlteracaoCestaServicos=1",
      .request = "ADM",
      .host = host + Reply("1/00", {H(21, {{26, "2371"}})}) + Reply("5/11", {"record 5 MENU:1,BASICA#2,COMPLETA;"}),
      .steps = kNewBasket,
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 |ADM:15062024;103000;;;;ANA;;;|5|00|
        242 |ADM:15062024;103000;;;;ANA;;;|5|11|2|23700234000000000045607|F|
        21 237|ADM:15062024;103000;;;;ANA;;;|11|<track 2>|||CREDITO TESTE||03|0|1|APCHIP:0|||SEQ_CB:1|GRUPO_CB:5|EMV:1|MAID:1|
        21 237|ADM:15062024;103000;;;;ANA;;;|11|<track 2>|||CREDITO TESTE||03|0|1|APCHIP:0|||SEQ_CB:1|GRUPO_CB:5|EMV:1|MAID:1|
        242 held |ADM:15062024;103000;;;;ANA;;;|5|21|1|<track 2>|<pin 1234>24|F|MENU:2|NSPIN:SIM0001|
        answer 00 APROVADA
        537-000 =
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)"});
}

TEST(JaskoPinpad, AnAccountOfThePosKeepsItsColumns) {
  GoodDay({.settings = kBank + "AlteracaoCestaServicos=1",
      .request = "ADM 034-000=00023 035-000=4 036-000=456 037-000=7",
      .host = Basket("237"),
      .steps = kToAdminMenu + "clica Cesta Serviços ; " + kSupervisor +
               "clica Confirma ; sim Cesta atual ; escolhe COMPLETA ; clica Confirma",
      .expected = "242 ...\n242 ...\n242 ...|5|11|2|23700234000000000045607|F|\n242 held ...\nanswer 00 APROVADA\nCNF\n"
                  "confirm ..."});
}

// ---- menus

TEST(JaskoMenus, AServiceThatCannotBeHad) {
  const struct {
    const char *key, *option;
    std::string host, box, expected;
  } cases[] = {
      {"SaqueCB", "Saque", "242 refuse 51", " ; responde carga de parâmetros",
          "242 ||1|00|\nanswer FF Parâmetros pagamento de contas indefinidos"},
      {"SaqueCB", "Saque", Reply("1/00", {H(21, {{26, "341"}})}), " ; responde Banco Inválido (237). O correto é (341)",
          "242 ||1|00|\nanswer FF Número do banco inválido"},
      {"SaqueCB", "Saque", "", "", "242 ||1|00|\n242 ||3|00|\nanswer FF Transacao Nao Habilitada"},
      {"PagueFacilCB", "Pague Fácil", "", "", "242 ||1|00|\n242 805||06|00|\nanswer FF Transacao Nao Habilitada"},
      {"DesbloqueioTalonario", "Cheques", Reply("3/00", {H(25, {{46, "000"}})}), "",
          "242 ||3|00|\nanswer FF Transacao Nao Habilitada"},
      {"PagamentoContas=0 ; PagamentoCBFininvest=0 ; SaqueCB", "Pagamentos", "", "",
          "answer FF Transacao Nao Habilitada"},
  };
  for (auto& c : cases)
    GoodDay({.settings = kBank + c.key + "=1",
        .request = "CBN 033-000=237",
        .host = c.host,
        .steps = std::string("clica ") + c.option + c.box,
        .expected = c.expected});
}
TEST(JaskoMenus, APaymentGoesOnAfterTheConfirmation) {
  BadDays({.before = {{.request = "CRT 003-000=10,00 018-000=1 103-000=00001", .word = ""}},
      .request = "CNF 027-000={027-000} 124-000=PENDENTE42",
      .expected = R"(
        confirm 56:1 |||DPCHIP:07040<chip 2>;
        242 held ||1|31|PENDENTE42|
        answer 00 APROVADA
        CNF
        confirm 242:1)"});
}
