// A top-up from the provider to the answer.
#include "modules/banking/jasko/test_records.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

namespace {
const std::string kShop =
    kBillsOnly + "PagamentoContas=0 ; RecargaCelularBrandu=1 ; RecargaCelularCorbanQZ=1 ; RecargaCelularGXS=1";
const std::string kPhone = "digita 11\r987654321\r987654321\r\r ; ", kBranch = "digita 2\r01310100\r\r ; ";

std::string Says(const std::string& which, const std::string& record) {
  return "241/" + which + " record * " + record + "\n";
}
std::string Means(const std::string& flags) {
  return "241/31 " + H(14, {{26, flags}}) + "\n241/31 " + H(15, {{26, "11"}}) + "\n";
}
std::string Item(const std::string& text) { return std::to_string(1000 + text.size()).substr(1) + text; }

const std::string kBrandu =
    Says("805/30", Record("A00100042CENTRO", {{60, "SP"}})) +
    Says("805/31", "A" + Cents(1000) + Cents(5000) + Cents(150) + "02" + Cents(1000) + Cents(2000));
const std::string kBranches = Record("B01LITORAL", {{24, "01500007"}});
const std::string kBonus = std::string(128, '.') + "01" + Cents(3000) + Cents(500);
const std::string kGxs = Says("811/30", kBranches) + Says("811/31", "C" + kBonus + "." + Cents(0) + Cents(0));
const std::string kPublisher =
    Says("810/30", kBranches) + "241/810/30 record 5 VRSREC:2;\n" +
    Says("810/31", "Q017D03C02" + ("02" + Item("n01") + Item("xVOZ")) + ("02" + Item("n02") + Item("xDADOS")) + "V03" +
                       ("04" + Item("v1000") + Item("c150") + Item("kA1") + Item("g01")) +
                       ("03" + Item("v1500") + Item("kB1") + Item("g02")) + ("02" + Item("v2000") + Item("g01")) +
                       "F01" + ("05" + Item("i1000") + Item("a9000") + Item("c200") + Item("kF1") + Item("g02")));
}  // namespace

TEST(JaskoTopUp, InCash) {
  BadDays({.settings = kShop,
      .request = "CBN",
      .host = kBrandu + Means("1110") + "241/805/1000 record A " +
              Record("000615103000000000004711", {{40, "RECARGA 00000000 123"}, {66, "805"}}),
      .steps = "clica Brandu ; digita 11\r987654321\r987654322\r ; responde não conferem ; digita "
               "987654321\r987654321\r\r ; "
               "clica Confirma ; responde Selecione a Filial ; digita 2 ; ve SP ; clica Confirma ; digita 2\r\r ; "
               "ve Valor Total: 11,50 ; clica Cheque ; responde Nao Habilitada ; clica Dinheiro ; ve (11)987654321 ; "
               "clica Confirma",
      .expected = R"(
        242 ||1|00|
        241 805||30|0011|0987654321|
        241 805||31|0011|0987654321|00042||
        241 held 805||11|00110987654321|00042|1000|000000000150||||
        answer 00 APROVADA
        003-000 = 1000
        010-000 = 805
        011-000 = 241
        012-000 = 000000004711
        015-000 = 1506103000
        022-000 = 15062024
        510-000 = RECARGA 00000000 123
        CNF
        confirm 241:3)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("Confirma Tarifa? R$1,50"), std::string::npos) << seen.pinpad;
      }});
}
TEST(JaskoTopUp, ARangeOfACategoryByChip) {
  BadDays({.settings = kShop,
      .request = "CBN",
      .host = kKeys + Reply("1/00", {H(25, {{55, "001"}})}) + kPublisher + Means("0010"),
      .steps =
          "clica Corban ; " + kPhone +
          "digita 2\r0131\r ; clica Confirma ; responde CEP inválido ; digita 01310100\r\r ; "
          "escolhe DADOS ; clica Confirma ; escolhe de 10,00 a 90,00 ; ve Custo da recarga : 2,00 ; clica Confirma ; "
          "digita 9001\r\r ; responde Valor de transação inválido ; digita 9000\r\r ; ve Valor Total: 92,00 ; digita "
          "22\r\r",
      .expected = R"(
        242 ||1|00|
        241 810||30|0011|0987654321|
        241 810||31|0011|0987654321|00007|015|VRSREC:2|
        21 ...
        241 held 810||10|00110987654321|00007|9000|200|02|<track 2>|<pin 1234>24|NSPIN:SIM0001|CHKSUM:24|||CHVAL:F1|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 241:3 |||DPCHIP:07040<chip 2>;)",
      .secrets = {kKey}});
}

// The customer says no to 10,00 with its tariff and its key.
const std::string kFirstChoice =
    "clica Corban ; " + kPhone + kBranch + "escolhe VOZ ; clica Confirma ; digita 2\r\r ; ";

TEST(JaskoTopUp, AnotherValueForgetsTheFirst) {  // and a tariff of the POS, which nobody has told the customer
  GoodDay({.settings = kShop,
      .request = "CBN 256-000=5,00",
      .host = kPublisher + Means("1000"),
      .pinpad = "confirma tecla=13",
      .steps = kFirstChoice + "escolhe 20,00 ; clica Confirma ; sem Tarifa ; clica Confirma",
      .expected = R"(
        242 ||1|00|
        241 810||30|0011|0987654321|
        241 810||31|0011|0987654321|00007|015|VRSREC:2|
        241 held 810||11|00110987654321|00007|2000||01310100|||
        answer 00 APROVADA
        CNF
        confirm 241:3)"});
}
TEST(JaskoTopUp, ADayOfTheLastYear) {  // the host tells no year
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host = kPublisher + Means("1000") + "241/810/2000 record A " +
              Record("001231235958000000004711", {{40, "RECARGA 00000000 123"}, {66, "810"}}),
      .pinpad = "confirma tecla=13",
      .steps = kFirstChoice + "escolhe 20,00 ; clica Confirma ; clica Confirma",
      .expected = R"(
        242 ||1|00|
        241 810||30|0011|0987654321|
        241 810||31|0011|0987654321|00007|015|VRSREC:2|
        241 held 810||11|00110987654321|00007|2000||01310100|||
        answer 00 APROVADA
        022-000 = 31122023
        CNF
        confirm 241:3)"});
}
TEST(JaskoTopUp, AnotherProviderForgetsTheFirst) {
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host = kPublisher + kGxs + Means("1000"),
      .pinpad = "confirma tecla=13",
      .steps = kFirstChoice +
               "clica Retorna ; clica Retorna ; clica Retorna ; sem LITORAL ; clica Retorna ; clica GXS ; " + kPhone +
               kBranch +
               "digita 2 ; ve 5,00 ; clica Confirma ; ve Bonus da recarga : 5,00 ; sem Tarifa ; clica Confirma",
      .expected = R"(
        242 ||1|00|
        241 810||30|0011|0987654321|
        241 810||31|0011|0987654321|00007|015|VRSREC:2|
        241 811||30|0011|0987654321|
        241 811||31|0011|0987654321|00007|015|
        241 held 811||11|00110987654321|00007|3000||01310100|||
        answer 00 APROVADA
        CNF
        confirm 241:5)"});
}
TEST(JaskoTopUp, AnotherBranchHasItsOwnMeans) {
  auto branches = Record("B02LITORAL", {{24, "01500007"}, {32, "SERRA"}, {52, "01500008"}});
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host = kGxs + Says("811/30", branches) + "241/811/31:1 " + H(14, {{26, "1000"}}),
      .steps = "clica GXS ; " + kPhone + kBranch + "clica Retorna ; escolhe SERRA ; clica Confirma ; digita 2 ; " +
               "clica Confirma",
      .expected = R"(
        242 ||1|00|
        241 811||30|0011|0987654321|
        241 811||31|0011|0987654321|00007|015|
        241 811||31|0011|0987654321|00008|015|
        answer FF Transacao Nao Habilitada)"});
}
TEST(JaskoTopUp, ThePinHasTheKeyThatCameWithTheBranch) {
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host = kBrandu + Means("0010") + "241/31 " + H(17, {{28, "1003020" + kKey}}),
      .pinpad = "cartao tipo=00 ; senha digitos=4321",
      .steps = "clica Brandu ; " + kPhone + "digita 2 ; clica Confirma ; digita 2\r\r ; digita 2\r123\r\r",
      .expected = "242 ...\n241 ...\n241 ...\n241 held 805||10|...|<track 2>|<pin 4321>24|...\n"
                  "answer 00 APROVADA\nCNF\nconfirm 241:3",
      .then = [](const Seen& seen) { EXPECT_EQ(seen.pinpad.find("ksn="), std::string::npos) << seen.pinpad; }});
}
TEST(JaskoTopUp, AnotherAreaCodeIsAnotherNumber) {
  GoodDay({.settings = kShop,
      .request = "CBN",
      .steps =
          "clica Brandu ; digita 11\r987654321\r987654321\r\t\t\b\b21\r\r ; sem Filial ; clica Retorna ; clica Encerra",
      .expected = "242 ||1|00|\nanswer FF Finalizado pelo Operador"});
}
TEST(JaskoTopUp, AValueOfZeroIsNotSold) {
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host = Says("805/30", Record("A00100042CENTRO", {{60, "SP"}})) +
              Says("805/31", "A" + Cents(0) + Cents(0) + Cents(0) + "02" + Cents(0) + Cents(2000)) + Means("1110"),
      .steps =
          "clica Brandu ; " + kPhone +
          "digita 2 ; clica Confirma ; escolhe 0,00 ; clica Confirma ; "
          "responde Valor de transação inválido ; escolhe 20,00 ; clica Confirma ; clica Dinheiro ; clica Confirma",
      .expected = "242 ...\n241 ...\n241 ...\n241 held 805||11|00110987654321|00042|2000|...\nanswer 00 APROVADA\n"
                  "003-000 = 2000\nCNF\nconfirm 241:3"});
}
TEST(JaskoTopUp, NothingToSell) {
  GoodDay({.settings = kShop, .request = "CBN", .steps = "clica GXS ; " + kPhone, .expected = R"(
        242 ||1|00|
        241 811||30|0011|0987654321|
        answer FF Filiais para Recarga de Pré-Pago indefinidas)"});
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host =
          Says("30", "B99" + kBranches.substr(3) + "SERRA") + Says("31", "C" + kBonus.substr(0, 140)),  // both are cut
      .steps = "clica GXS ; " + kPhone + "digita 22\r01310100\r\r",
      .expected = R"(
        242 ||1|00|
        241 811||30|0011|0987654321|
        241 811||31|0011|0987654321|00007|015|
        answer FF Valores de Recarga para a Filial selecionada indefinidos)"});
}
