// On which pinpad the bank's customer types the PIN, and for whom it is enciphered.
#include "modules/banking/jasko/accounts/test_accounts.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

const std::string kCardQuery = Reply("3/00", {H(25, {{25, "237"}, {28, "003003001014"}, {46, "001"}, {55, "001"}})});

// A pinpad that was told no key uses one of its own, and says its number. The host cannot open such a PIN.
static void IsForTheHost(const Seen& seen) { EXPECT_EQ(seen.pinpad.find("ksn="), std::string::npos) << seen.pinpad; }

TEST(JaskoPin, OfATypedAccount) {
  BadDays({.settings = kBank + "ConsultaSaldoCB=1",
      .request = "CBN",
      .host = Accounts("237"),
      .pinpad = "senha digitos=4321",
      .steps = "clica Consultas ; clica Dados da Conta ; digita 2\r" + kTypedAccount + "\r",
      .expected = kLoads + R"(
        242 held ||3|14|2|23700234000000000045607|<pin 4321>24|01|NSPIN:SIM0001|CHKSUM:24|
        answer 00 APROVADA
        CNF
        confirm 242:3)",
      .secrets = {kKey},
      .then = IsForTheHost});
}
TEST(JaskoPin, WhereTheFirstLoadHasAKeyForTracksOnly) {
  GoodDay({.settings = kBank + "ConsultaSaldoCB=1",
      .request = "CBN",
      .host = Reply("1/00", {H(16, {{28, "1003020" + kKey}}), H(21, {{26, "2371"}})}) + kKeysOfGroup3 +
              Reply("3/00", {H(7, {{23, "237"}, {26, "11"}}), H(25, {{25, "237"}, {28, "001"}})}),
      .pinpad = "senha digitos=4321",
      .steps = "clica Consultas ; digita 2\r" + kTypedAccount + "\r",
      .expected = kLoads + "242 held ||3|14|2|23700234000000000045607|<pin 4321>24|01|NSPIN:SIM0001|CHKSUM:24|\n"
                           "answer 00 APROVADA\nCNF\nconfirm 242:3",
      .then = IsForTheHost});
}
TEST(JaskoPin, OfAStatementWhereTheBankOffersNothingElse) {
  GoodDay({.settings = kBank + "ConsultaExtratoCB=1",
      .request = "CBN",
      .host = kKeysOfGroup3 + Reply("3/00", {H(19, {{23, "237"}, {26, "11"}}), H(31, {{26, "002"}}),
                                                H(25, {{25, "237"}, {31, "002"}})}),
      .pinpad = "cartao tipo=00 ; senha digitos=4321",
      .steps = "clica Consultas ; digita 2\r2\r\r",
      .expected =
          "242 ||3|00|\n242 held ||3|13|1|<track 2>|<pin 4321>24|01|...\nanswer 00 APROVADA\nCNF\nconfirm 242:2"});
}
TEST(JaskoPin, OfAnAccountsCardWhoseQueryBringsNoKey) {
  GoodDay({.settings = kBillsOnly,
      .request = "CBN 540-000=0 541-001=8267",
      .host = kKeys + Bill(1, 12345, "1111") +
              Reply("1/00", {H(5, {{1, "BANCO AZUL"}, {21, "237"}, {28, "11"}}), H(35, {{26, "001"}})}) +
              "21 without 3",
      .pinpad = "cartao tipo=00 ; senha digitos=4321",
      .steps = "clica Confirma ; clica Confirma ; clica Créd BANCO AZUL",
      .expected =
          "242 ...\n242 ...\n242 ...\n21 ...\n242 held ...|<pin 4321>24|...\nanswer 00 APROVADA\nCNF\nconfirm ...",
      .then = IsForTheHost});
}
TEST(JaskoPin, AfterAQuery) {  // whose reply has replaced the keys
  GoodDay({.settings = kBank + "DesbloqueioTalonario=1",
      .request = "CBN",
      .host = Accounts("237") + kKeysOfGroup3 + Reply("3/50", {Stored("035001000101000120")}),
      .pinpad = "cartao tipo=00 ; senha digitos=4321",
      .steps = "clica Desbloqueio ; digita 237\r23\r456\r7\r\r ; ve 000101 ; clica Confirma",
      .expected = R"(
        242 ||3|00|
        242 held ||3|50|...
        242 held ||3|51|1|<track 2>|<pin 4321>24|...
        answer 00 APROVADA
        CNF
        confirm 242:2
        confirm 242:3)",
      .held = 2,
      .secrets = {kKey},
      .then = IsForTheHost});
}
TEST(JaskoPin, WhateverTheCardsQuerySays) {  // it wants none for the card of an account
  GoodDay({.settings = kBank + "SaqueCB=1",
      .request = "CBN 003-000=50,00",
      .host = Accounts("237") + kCardQuery,
      .pinpad = "cartao tipo=00 ; senha digitos=4321",
      .steps = "clica Saque ; clica Cartão Mag. ; digita 2\r987\r\r",
      .expected = kLoads + R"(
        21 ...
        242 held ||3|18|5000|<track 2>|<pin 4321>24|01|NSPIN:SIM0001|CHKSUM:24|FABPIN:900|CSEG:987|NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 242:3)"});
}
TEST(JaskoPin, ABenefitCardWithAChipGetsANewOne) {
  GoodDay({.settings = kBank + "RevalidacaoSenhaCartaoINSS=1",
      .request = "CBN",
      .host = Accounts("237") + kKeysOfGroup3 + kCardQuery,
      .pinpad = "senha digitos=5678 ; senha digitos=5678",
      .steps = "clica Outras funções ; clica Confirma",
      .expected = R"(
        242 ||3|00|
        21 ...
        242 held ||3|60|1|<track 2>|<pin 5678>24|NSPIN:SIM0001|
        answer 00 APROVADA
        CNF
        confirm 242:2)",
      .then = IsForTheHost});
}
// The bank has a port of its own for the shop's pinpad. Moving the pinpad closes it, and the card in it is forgotten.
TEST(JaskoPin, TheCardStaysInOnePinpad) {
  const Case bill{.settings = kBillsOnly,
      .request = "CBN 540-000=0 541-001=8267",
      .host = kKeys + Bill(1, 12345, "1111") +
              Reply("1/00", {H(5, {{1, "BANCO AZUL"}, {21, "237"}, {28, "11"}}), H(35, {{26, "001"}})}),
      .expected = "242 ...\n242 ...\n242 ...\n"};
  const Case withdrawal{.settings = kBank + "SaqueCB=1",
      .request = "CBN 003-000=50,00",
      .host = Accounts("237") + kCardQuery,
      .expected = kLoads};
  const std::pair<Case, std::string> cases[] = {{withdrawal, "clica Saque ; clica Mag. ; digita 2\r\r"},
      {bill, "clica Confirma ; clica Confirma ; clica Créd BANCO AZUL"},
      {bill, "clica Confirma ; clica Confirma ; clica Déb BANCO AZUL"}};
  for (auto [sale, steps] : cases) {
    sale.settings = "Cliente.ini [CLIENTTRIVO] PortaPINCB=2 ; " + sale.settings;
    sale.steps = steps;
    sale.expected += "21 ...\n242 held ...|<pin 1234>24|...\nanswer 00 APROVADA\nCNF\nconfirm ...";
    sale.then = [](const Seen& seen) {
      auto first = seen.pinpad.find("chip1"), second = seen.pinpad.find("chip2");
      EXPECT_EQ(seen.pinpad.substr(first, second - first).find("fecha"), std::string::npos) << seen.pinpad;
      EXPECT_EQ(seen.pinpad.substr(seen.pinpad.rfind("COM", first), 4), "COM2") << seen.pinpad;
    };
    GoodDay(sale);
  }
}
