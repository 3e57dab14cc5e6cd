// The prepaid card.
#include "modules/banking/jasko/accounts/test_accounts.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

const std::string kHolder = "record h 406000111122229999MARIA DA SILVA";
const std::string kPrepaid = kBank + "CartaoPrePago=1 ; IdentificacaoClienteCartao=1 ; IdentificacaoClienteCelular=1";
static std::string Host(const std::string& network = "805") {
  return kKeys + Reply("7/00", {H(41, {{23, network + "11111"}})}) + Reply("7/10", {kHolder}) +
         Reply("7/14", {kHolder, "record I TARIFA 1,00"}) + Reply("7/16", {kHolder});
}
const std::string kDisplayLeft = "FrmCnsCartaoPrePago_Impr:1 given up";  // its "9" is "Continua"
const std::string kToMenu = "clica Outras funções ; clica ";

TEST(JaskoPrepaid, WithdrawalByCard) {
  GoodDay({.settings = kPrepaid,
      .request = "CBN 003-000=50,00",
      .host = Host(),
      .pinpad = kStripe,
      .steps = kToMenu + "Saque ; clica Cartão",
      .expected = R"(
        242 ||1|00|
        242 ||7|00|
        242 held ||7|11|5000|1|<track 2>|<pin 4321>|NSPIN:SIM0001|
        answer 00 APROVADA
        CNF
        confirm 242:3)"});
}
TEST(JaskoPrepaid, WithdrawalByMobileNumber) {
  BadDays({.settings = kPrepaid,
      .request = "CBN",
      .host = Host(),
      .pinpad = "[segundo] ; senha digitos=4321 ; senha digitos=123456",
      .steps = kToMenu +
               "Saque ; digita 5000\r\r ; clica Celular ; digita 11\r1234567\r\r ; responde Celular inválido ; " +
               "digita 912345678\r\r ; sim MARIA DA SILVA",
      .expected = R"(
        242 ||1|00|
        242 ||7|00|
        242 ||7|10|01100912345678|
        242 held ||7|11|5000|2|<pin 123456>|<pin 4321>|
        answer 00 APROVADA
        538-000 = 011
        CNF
        confirm 242:4)",
      .secrets = {"6000111122229999"}});
}
TEST(JaskoPrepaid, Deposit) {
  BadDays({.settings = kPrepaid,
      .request = "CBN 003-000=50,00",
      .host = Host(),
      .steps = kToMenu + "Depósito ; clica Cartão ; digita 6000111122229\r\r ; responde Cartão inválido. ; " +
               "digita 6000111122229999\r\r ; digita " + kCpf + "\r\r ; sim MARIA ; ve TARIFA 1,00 ; clica Continua",
      .expected = R"(
        242 ||1|00|
        242 ||7|00|
        242 ||7|14|5000|1|6000111122229999|52998224725|
        242 held 805||7|15|5000|1|6000111122229999|52998224725|
        answer 00 APROVADA
        CNF
        confirm 242:4)",
      .survives = {kDisplayLeft},
      .secrets = {"6000111122229999"}});
}
TEST(JaskoPrepaid, Transfer) {
  BadDays({.settings = kPrepaid,
      .request = "CBN 003-000=50,00 597-000=140,00",
      .host = Host(),
      .pinpad = kStripe,
      .steps = kToMenu +
               "Transferência ; clica Cartão ; digita 6000111122229999\r\r ; digita 2\r987\r\r ; sim MARIA ; " +
               "clica Continua",
      .expected = R"(
        242 ||1|00|
        242 ||7|00|
        242 ||7|16|5000|1|6000111122229999|01|<track 2>|<pin 4321>|NSPIN:SIM0001|CSEG:987|
        242 held ||7|17|5000|1|6000111122229999|01|<track 2>|<pin 4321>|NSPIN:SIM0001|CSEG:987|
        answer 00 APROVADA
        CNF
        confirm 242:4)",
      .survives = {kDisplayLeft},
      .secrets = {"6000111122229999"},
      .then = [](const Seen& seen) { EXPECT_EQ(seen.pinpad.find("valor=19000"), std::string::npos) << seen.pinpad; }});
}
TEST(JaskoPrepaid, BalanceAfterAStatementThatWasGivenUp) {
  GoodDay({.settings = kPrepaid,
      .request = "CBN",
      .host = Host(),
      .pinpad = kStripe,
      .steps = kToMenu + "Extrato ; clica Retorna ; clica Saldo",
      .expected = R"(
        242 ||1|00|
        242 ||7|00|
        242 ||7|12|<track 2>|<pin 4321>|NSPIN:SIM0001|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(JaskoPrepaid, AStatementHasTheChipDataOfItsCard) {
  GoodDay({.settings = kPrepaid,
      .request = "CBN 283-000=01062024 284-000=14062024",
      .host = Host("237") + Reply("7/00", {H(25, {{55, "001"}})}),
      .steps = kToMenu + "Extrato",
      .expected = R"(
        242 ||1|00|
        242 ||7|00|
        21 237||11|<track 2>|||CREDITO TESTE||03|0|1|APCHIP:0|||SEQ_CB:1|GRUPO_CB:7|EMV:1|MAID:1|
        242 ||7|13|<track 2>|<pin 1234>24|20240601|20240614|NSPIN:SIM0001|DPCHIP:07040<chip 1>;|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(JaskoPrepaid, AChipCardGivesItsPin) {
  const std::pair<std::string, std::string> cases[] = {
      {"Saque ; clica Cartão",
          "242 held ||7|11|5000|1|<track 2>|<pin 1234>...\nanswer 00 APROVADA\nCNF\nconfirm 242:3 ..."},
      {"Saldo", "242 ||7|12|<track 2>|<pin 1234>24|NSPIN:SIM0001|DPCHIP:07040<chip 1>;|\nanswer 00 CONSULTA REALIZADA"},
  };
  for (auto& [steps, messages] : cases)
    GoodDay({.settings = kPrepaid,
        .request = "CBN 003-000=50,00",
        .host = Host("237") + Reply("7/00", {H(25, {{55, "001"}})}),
        .steps = kToMenu + steps,
        .expected = "242 ||1|00|\n242 ||7|00|\n21 ...\n" + messages,
        .held = steps == "Saldo" ? 0 : 1});
}
TEST(JaskoPrepaid, TransferByChip) {  // the customer reads nothing of a transfer that is not made
  Case transfer = {.settings = kPrepaid,
      .request = "CBN 003-000=50,00",
      .host = Host("237") + Reply("7/00", {H(25, {{55, "001"}})}),
      .steps = kToMenu +
               "Transferência ; clica Cartão ; digita 6000111122229999\r\r ; digita 2\r\r ; sim MARIA ; clica Continua",
      .expected = R"(
        242 ||1|00|
        242 ||7|00|
        21 ...
        242 ||7|16|5000|1|6000111122229999|01|<track 2>|<pin 1234>24|NSPIN:SIM0001|DPCHIP:07040<chip 1>;|
        242 held ||7|17|5000|1|6000111122229999|01|<track 2>|<pin 1234>24|NSPIN:SIM0001|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)",
      .survives = {kDisplayLeft},
      .secrets = {"6000111122229999"}};
  BadDays(transfer);
  transfer.host += Reply("7/17", {"refuse 51 NEGADA"});
  transfer.expected = "242 ...\n242 ...\n21 ...\n242 ...\n242 held ||7|17|...\nanswer 51 NEGADA";
  transfer.then = [](const Seen& seen) {
    EXPECT_EQ(seen.pinpad.find("Transacao Aceita"), std::string::npos) << seen.pinpad;
  };
  GoodDay(transfer);
}
