// A bill paid otherwise than in cash.
#include "modules/banking/jasko/test_records.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

const std::string kOne = "CBN 540-000=0 541-001=8267";
const std::string kAccepted = "clica Confirma ; ve Consulta Pagamento ; clica Confirma ; ";
const std::string kAnyForm = Bill(1, 12345, "1111");
const std::string kConsulted = R"(
        242 ||1|00|
        242 ||1|33|0|8267|
        242 ||1|32|1|12345|12345|0|0|0|8267|20240620|)";
const std::string kCmc7 = "341012345678901234567890123456";

// ---- cheques

TEST(JaskoMeans, ChequeByItsCmc7) {
  BadDays({.settings = kBillsOnly,
      .request = kOne,
      .host = kAnyForm,
      .steps = kAccepted + "clica Cheque ; digita 2\r" + kCmc7.substr(1) + "\r\r ; responde CMC7 inválido ; digita " +
               kCmc7 + "\r\r",
      .expected = kConsulted + R"(
        242 ||1|34|0|341012345678901234567890123456|SEQ_CB:1|
        242 held ||1|17|1|12345|12345|0|0|0|8267|20240620|0|341012345678901234567890123456|
        answer 00 APROVADA
        112-000 = 2
        CNF
        confirm 242:5)"});
}
TEST(JaskoMeans, ChequeInTheWaysThatTheHostAllows) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne + " 005-000=" + kCmc7,
      .host = kAnyForm + Reply("1/00", {H(6, {{26, "011"}})}),
      .steps = kAccepted + "clica Cheque",
      .expected = kConsulted + R"(
        242 ||1|34|2|341012345678901234567890123456|SEQ_CB:1|
        242 held ||1|17|1|12345|12345|0|0|0|8267|20240620|2|341012345678901234567890123456|
        answer 00 APROVADA
        CNF
        confirm 242:5)"});
  GoodDay({.settings = kBillsOnly,
      .request = kOne + " 005-000=" + kCmc7,
      .host = kAnyForm + Reply("1/00", {H(6, {{26, "010"}})}),
      .steps = kAccepted + "clica Cheque ; digita 2\r\r1\r23\r4\r56789\r0\r123\r9\r\r",
      .expected = kConsulted + R"(
        242 ||1|34|1|00000100234000005678900001239|SEQ_CB:1|
        242 held ||1|17|1|12345|12345|0|0|0|8267|20240620|1|00000100234000005678900001239|
        answer 00 APROVADA
        CNF
        confirm 242:5)"});
}

// ---- cards that the bank's host takes

TEST(JaskoMeans, Debit) {
  BadDays({.settings = kBillsOnly,
      .request = kOne,
      .host = kAnyForm,
      .steps = kAccepted + "clica Débito",
      .expected = kConsulted + R"(
        21 ||11|<track 2>||SEQ_CB:1|
        242 held ||1|18|1|12345|12345|0|0|0|8267|20240620|032|||12345|<track 2>|<pin 1234>24||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;VLRADD:|
        answer 00 APROVADA
        112-000 = 1
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) { EXPECT_NE(seen.pinpad.find("R$ 123,45"), std::string::npos) << seen.pinpad; }});
}
TEST(JaskoMeans, TheCardPaysTheBillAtOnceAndNoMore) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne + " 018-000=3 597-000=140,00",
      .host = kAnyForm,
      .steps = kAccepted + "clica Débito",
      .expected = kConsulted + R"(
        21 ...
        242 held ...
        answer 00 APROVADA
        018-000 = 1
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("chip1     inicia valor=12345 "), std::string::npos) << seen.pinpad;
      }});
}
TEST(JaskoMeans, DebitOnAnotherDay) {
  BadDays({.settings = kBillsOnly,
      .request = kOne,
      .host = kAnyForm + "21 field 10148 1\n" + Reply("1/18", {"refuse FA", "record N 00000004231122024"}),
      .pinpad = "cartao tipo=00 ; senha digitos=4321",
      .steps = kAccepted + "clica Débito",
      .expected = kConsulted + R"(
        21 ||11|<track 2>||SEQ_CB:1|
        242 held ||1|18|1|12345|12345|0|0|0|8267|20240620|032|0299||12345|<track 2>|<pin 4321>24||||NUMCRP:3848673093068564;VLRADD:|
        242 held 0299||1|24|1|12345|12345|0|0|0|8267|20240620|032|0299||12345|<track 2>|<pin 4321>24||||UNSU:00000004231122024|NUMCRP:3848673093068564;VLRADD:|
        answer 00 APROVADA
        CNF
        confirm 242:5)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("Data: **/**/****"), std::string::npos) << seen.pinpad;
      }});
}
TEST(JaskoMeans, Credit) {
  BadDays({.settings = kBillsOnly,
      .request = kOne + " 020-001=50,00",
      .host = kAnyForm,
      .steps = kAccepted + "clica Crédito",
      .expected = kConsulted + R"(
        21 ||10|<track 2>||SEQ_CB:1|
        242 held ||1|19|1|12345|12345|0|0|0|8267|20240620|056|||1|4|<track 2>|12345|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        018-000 = 1
        112-000 = 4
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)"});
}
TEST(JaskoMeans, ACardThatHasOnlyAPartPaysNoBill) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne + " 244-000=1",  // which is meant for sales
      .host = kAnyForm + Reply("1/18", {"record Q 010" + Cents(6000)}),
      .steps = kAccepted + "clica Débito",
      .expected = kConsulted + R"(
        21 ...
        242 held ||1|18|...
        undo 242:4 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(JaskoMeans, TheHostWantsTheHolderIdentified) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne,
      .host = kAnyForm + Reply("1/19:1", {"refuse 77", "record 5 CNFP001:01;"}),
      .pinpad = "cartao tipo=00",
      .steps = kAccepted + "clica Crédito",
      .expected = kConsulted + R"(
        21 ||10|<track 2>||SEQ_CB:1|
        242 held ||1|19|1|12345|12345|0|0|0|8267|20240620|056|0299||1|4|<track 2>|12345|1|||0|||||NUMCRP:3848673093068564;|
        242 held ||1|19|1|12345|12345|0|0|0|8267|20240620|056|0299||1|4|<track 2>|12345|1|||0|||||1|NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 242:5)"});
}
TEST(JaskoMeans, OnceItsHolderIsIdentifiedABillIsStillPaidWhole) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne,
      .host = kAnyForm + Reply("1/19:1", {"refuse 77", "record 5 CNFP001:01;"}) +
              Reply("1/19:2", {"record Q 010" + Cents(5)}),
      .pinpad = "cartao tipo=00",
      .steps = kAccepted + "clica Crédito",
      .expected = kConsulted + R"(
        21 ...
        242 held ||1|19|...
        242 held ||1|19|...
        undo 242:5 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(JaskoMeans, RedeHearsTheFurtherAmountsOfAnEarlierBill) {
  const struct {
    std::string refusal, steps, paid;
  } cases[] = {
      {"", "", "2|500|500|0|0|0|8267||500|500|0|0|0|999||||VLRADD:648=20;2047=30|"},
      {Reply("1/32:1", {"refuse 51 NEGADA"}), "responde NEGADA ; ", "1|500|500|0|0|0|999||||"},  // it is not paid
  };
  for (auto& c : cases)
    GoodDay({.settings = kBank + "PagamentoCBRede=1",
        .request = kOne + " 541-002=999",
        .host = Reply("1/33", {A({{5, Cents(500)}, {26, "20002"}, {38, "05"}})}) +
                Reply("1/33:1", {"record Q 082" + Cents(30) + Cents(20)}) +
                Reply("1/32", {A({{5, Cents(500)}, {17, "1000"}})}) + c.refusal,
        .steps = "clica Pagto. Rede ; " + kAccepted + c.steps + kAccepted + "digita \r\r",
        .expected = "242 ...\n242 ...\n242 ...\n242 ...\n242 held 005||1|16|" + c.paid +
                    "\nanswer 00 APROVADA\nCNF\nconfirm 242:5"});
}
TEST(JaskoMeans, RedeByCardPaysEveryBill) {
  auto host = Reply("1/33", {A({{5, Cents(500)}, {26, "2"}, {38, "05"}})}) +
              Reply("1/32", {A({{5, Cents(500)}, {17, "0011"}})});
  GoodDay({.settings = kBank + "PagamentoCBRede=1",
      .request = kOne + " 541-002=999",
      .host = host,
      .steps = "clica Pagto. Rede ; " + kAccepted + kAccepted + "clica Débito",
      .expected = R"(
        242 005||1|33|0|8267|
        242 005||1|32|1|500|500|0|0|0|8267||
        242 005||1|33|0|999|
        242 005||1|32|2|500|500|0|0|0|999||
        21 005||11|<track 2>||SEQ_CB:1|
        242 held 005||1|18|2|500|500|0|0|0|8267||500|500|0|0|0|999||032|1000|<track 2>|<pin 1234>24||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:5 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.settings = kBank + "PagamentoCBRede=1",
      .request = kOne,
      .host = host + Reply("1/33", {"record Q 082" + Cents(30) + Cents(0)}),
      .steps = "clica Pagto. Rede ; " + kAccepted + "clica Crédito",
      .expected = R"(
        242 005||1|33|0|8267|
        242 005||1|32|1|500|500|0|0|0|8267||
        21 005||10|<track 2>||SEQ_CB:1|
        242 held 005||1|19|1|500|500|0|0|0|8267||056|1|4|<track 2>|500|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;VLRADD:648=0;2047=30|
        answer 00 APROVADA
        CNF
        confirm 242:3 |||DPCHIP:07040<chip 2>;)"});
}

// ---- cards that their own module charges

const std::string kTwoCopies =
    "32 record I CARTAO 1\n32 record I CARTAO 2\n32 field 10170 1\n" + Reply("1/28", {"record I BANCO"});

TEST(JaskoMeans, DebitInItsOwnModule) {
  BadDays({.settings = kBillsOnly,
      .request = kOne,
      .host = kOwnModules + kKeys + kAnyForm + "32 " + kCardSale + "\n" + kTwoCopies,
      .steps = kAccepted + "clica Débito",
      .expected = kConsulted + R"(
        21 ||1|<track 2>||12345|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        21 ||1|<track 2>||12345|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        32 held 0299||12345|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        242 held ||1|28|1|12345|12345|0|0|0|8267|20240620|4:12345:299:000000042:0615:ESTABELECIMENTO:00000777;|||
        answer 00 APROVADA
        003-000 = 12345
        029-001 = BANCO
        029-002 = CARTAO 1
        029-003 = BANCO
        029-004 = CARTAO 2
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;
        confirm 242:4 |||DPCHIP:07040<chip 2>;)",
      .held = 2,
      .secrets = {kKey}});
}
TEST(JaskoMeans, CreditInItsOwnModule) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne + " 576-000=50,00",  // no down payment is told to the card's network
      .host =
          kOwnModules + kAnyForm + "56 " + kCardSale + "\n" + Reply("1/00", {H(18, {{3, "REDES"}, {26, "02005299"}})}),
      .steps = kAccepted + "clica Crédito",
      .expected = kConsulted + R"(
        21 ||0|<track 2>||12345|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        21 ||0|<track 2>||12345|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        56 held 0299||1|4|<track 2>|12345|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        242 held ||1|28|1|12345|12345|0|0|0|8267|20240620|3:12345:299:000000042:0615:ESTABELECIMENTO:00000777;|||
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;
        confirm 242:4 |||DPCHIP:07040<chip 2>;)",
      .held = 2});
}
TEST(JaskoMeans, TheBankKnowsACardSaleWhoseRecordIsShort) {  // or it could never be cancelled
  GoodDay({.settings = kBillsOnly,
      .request = kOne,
      .host = kOwnModules + kAnyForm,
      .steps = kAccepted + "clica Débito",
      .expected = kConsulted + R"(
        21 ...
        21 ...
        32 held ...
        242 held ||1|28|1|12345|12345|0|0|0|8267|20240620|4:12345:299:000001:0615::00000777;|||
        answer 00 APROVADA
        CNF
        confirm ...
        confirm ...)",
      .held = 2});
}
TEST(JaskoMeans, ANetworkThatTheBankDoesNotTake) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne,
      .host = kOwnModules + kAnyForm + Reply("1/00", {H(18, {{3, "REDES"}, {26, "01005299"}})}),
      .steps = kAccepted + "clica Crédito",
      .expected = kConsulted + R"(
        21 ||0|<track 2>||12345|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        21 ||0|<track 2>||12345|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        answer FF Rede não permitida)"});
}
// Its amount is typed with the card's query. The bank hears what the card has paid, and nobody is asked again.
TEST(JaskoMeans, ABillOfNothingCostsWhatTheCardHasPaid) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne,
      .host = kOwnModules + Reply("1/33", {A({{5, Cents(500)}, {26, "2"}})}) +
              Reply("1/32", {A({{5, Cents(0)}, {17, "1111"}})}),
      .steps = kAccepted + "clica Confirma ; nao novo valor ; clica Débito ; digita 500\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||1|33|0|8267|
        242 ||1|32|1|500|500|0|0|0|8267||
        21 ||1|<track 2>||0|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        21 ||1|<track 2>||0|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        32 held 0299||500|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        242 held ||1|28|1|500|500|0|0|0|8267||4:500:299:000001:0615::00000777;|||
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;
        confirm 242:4 |||DPCHIP:07040<chip 2>;)",
      .held = 2});
}

// ---- the bank's own card

static std::string OfBank(const std::string& network, const std::string& version = "v3.00.E88r24") {
  return kKeys + kAnyForm +
         Reply("1/00", {H(5, {{1, "BANCO AZUL"}, {21, network}, {28, "11"}}), H(21, {{23, network}}),
                           H(35, {{26, "003"}}), H(43, {{23, network}, {26, version}})});
}
TEST(JaskoMeans, AccountCardOnTheSecondPinpad) {
  BadDays({.settings = kBillsOnly,
      .request = kOne,
      .host = OfBank("805"),
      .pinpad = "[segundo] ; cartao tipo=00 ; senha digitos=4321",
      .steps = kAccepted +
               "clica Déb BANCO AZUL ; clica Confirma ; responde Tipo de Conta Inválida ; escolhe Poupança ; "
               "digita \r12\r\r987\r\r",
      .expected = kConsulted + R"(
        242 held ||1|20|1|12345|12345|0|0|0|8267|20240620|1|<track 2>|<pin 4321>|02|NSPIN:SIM0001|CHKSUM:QZ|CSEG:987|
        answer 00 APROVADA
        CNF
        confirm 242:4)",
      .secrets = {kKey},
      .then = [](const Seen& seen) { EXPECT_GT(seen.audit.rfind("FechaPinpadCB"), seen.audit.rfind("LerSenhaCB")); }});
}
TEST(JaskoMeans, AccountChipOnTheSecondPinpad) {
  BadDays({.settings = kBillsOnly,
      .request = kOne,
      .host = OfBank("805", "v3.00.E88r25") + Reply("1/00", {"record 5 DPCHIP:2;"}) +
              "21 network 0805 ; 21 record * R21000",
      .steps = kAccepted + "clica Déb BANCO AZUL ; escolhe Corrente ; digita \r0\r\r",
      .expected = kConsulted + R"(
        21 805||11|<track 2>||12345|CREDITO TESTE||03|0|1||||SEQ_CB:1|GRUPO_CB:1|EMV:1|MAID:1|
        242 held ||1|20|1|12345|12345|0|0|0|8267|20240620|1|<track 2>|<pin 1234>|01|NSPIN:SIM0001|CHKSUM:QZ|CSEG:0|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)",
      .survives = {"segundo chip1:1 refuses"}});  // this bank then decides by the PIN
}
TEST(JaskoMeans, AnotherCardHasItsChipDataWhereTheBankHasAPinpad) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne,
      .host = OfBank("805"),
      .pinpad = "[segundo] ; cartao tipo=00",
      .steps = kAccepted + "clica Déb BANCO AZUL ; clica Retorna ; clica 4 - Débito",
      .expected = kConsulted + R"(
        21 ||11|<track 2>||SEQ_CB:1|
        242 held ||1|18|1|12345|12345|0|0|0|8267|20240620|032|||12345|<track 2>|<pin 1234>24||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;VLRADD:|
        answer 00 APROVADA
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)"});
}
TEST(JaskoMeans, AccountCardOfAnotherBank) {
  BadDays({.settings = kBillsOnly,
      .request = kOne,
      .host = OfBank("237"),
      .steps = kAccepted + "clica Créd BANCO AZUL ; escolhe Corrente ; clica Confirma",
      .expected = kConsulted + R"(
        21 ||10|<track 2>||SEQ_CB:1|
        242 held ||1|20|1|12345|12345|0|0|0|8267|20240620|2|<track 2>|<pin 1234>24|01|NSPIN:SIM0001|CHKSUM:24|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)"});
}
TEST(JaskoMeans, CreditOnTheAccountStaysInTheOrdinaryPinpad) {  // which has read the card
  GoodDay({.settings = kBillsOnly,
      .request = kOne,
      .host = OfBank("805"),
      .pinpad = "[segundo]",
      .steps = kAccepted + "clica Créd BANCO AZUL ; escolhe Corrente ; digita \r987\r\r",
      .expected = kConsulted + R"(
        21 ||10|<track 2>||SEQ_CB:1|
        242 held ||1|20|1|12345|12345|0|0|0|8267|20240620|2|<track 2>|<pin 1234>24|01|NSPIN:SIM0001|CHKSUM:24|CSEG:987|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)"});
}
// One message charges the card and pays the bills, so one undo takes back both.
TEST(JaskoMeans, TheBanksCardIsNotChargedForAnUnpaidBill) {
  const std::pair<const char*, const char*> kCards[] = {
      {"1/20", "Créd BANCO AZUL ; escolhe Corrente ; clica Confirma"}, {"1/18", "4 - Débito"}, {"1/19", "3 - Crédito"}};
  for (auto [message, steps] : kCards)
    GoodDay({.settings = kBillsOnly,
        .request = kOne + " 541-002=999",
        .host = OfBank("237") + Reply("1/00", {A({{6, "05"}})}) + Bill(2, 1000, "1111") +
                Reply(message, {"record d " + Record("0102", {{53, Cents(1000)}, {65, "CEDENTE BLOQUEADO"}})}),
        .steps = kAccepted + kAccepted + "clica " + steps,
        .expected = R"(
        242 ...
        242 ...
        242 ...
        242 ...
        242 ...
        21 ...
        242 held ...
        undo 242:6
        answer FF CEDENTE BLOQUEADO
        120-001 = 12345
        120-002 = 000000001000
        173-001 = 0
        173-002 = 0)"});
}
TEST(JaskoMeans, NothingIsTakenForTheOnlyBillThatTheBankLeavesUnpaid) {
  const std::string kRefused = "\nanswer FF CEDENTE BLOQUEADO\n120-001 = 000000012345\n173-001 = 0";
  const std::array<std::string, 3> kMeans[] = {
      {"1/16", "clica Dinheiro ; clica Confirma", "\n242 held ||1|16|...\nundo 242:4"},
      {"1/17", "clica Cheque ; digita 2\r" + kCmc7 + "\r\r", "\n242 ||1|34|...\n242 held ||1|17|...\nundo 242:5"}};
  for (auto& [message, steps, undone] : kMeans)
    GoodDay({.settings = kBillsOnly,
        .request = kOne,
        .host =
            kAnyForm + Reply(message, {"record d " + Record("0101", {{53, Cents(12345)}, {65, "CEDENTE BLOQUEADO"}})}),
        .steps = kAccepted + steps,
        .expected = kConsulted + undone + kRefused});
}
TEST(JaskoMeans, AChequeIsWrittenForAllBills) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne + " 541-002=999",
      .host = kAnyForm + Bill(2, 500, "1111") + Reply("1/00", {A({{6, "05"}})}) +
              Reply("1/17", {"record d " + Record("0102", {{53, Cents(500)}, {65, "CEDENTE BLOQUEADO"}})}),
      .steps = kAccepted + kAccepted + "clica Cheque ; digita 2\r" + kCmc7 + "\r\r",
      .expected = kConsulted + R"(
        242 ||1|33|0|999|
        242 ||1|32|2|500|500|0|0|0|999|20240620|
        242 ||1|34|...
        242 held ||1|17|2|12345|...
        undo 242:7
        answer FF CEDENTE BLOQUEADO
        173-001 = 0
        173-002 = 0)"});
}
TEST(JaskoMeans, ATypedCreditCardIsAskedAboutWithItsOwnDate) {
  BadDays({.settings = "Cliente.ini [TODOS] PermiteDigitarCartaoCredito=1 ; " + kBillsOnly,
      .request = "CBN 540-000=0 541-001=8267",
      .host = kOwnModules + Bill(1, 12345, "1111") + "56 " + kCardSale,
      .steps = "clica Confirma ; clica Confirma ; clica Crédito ; clica Digitado ; digita 5001000000000001\r ; "
               "digita 1226\r",
      .expected = R"(
        242 ...
        242 ...
        242 ...
        21 ||0|5001000000000001|1226|...
        21 ||0|5001000000000001|1226|...
        56 held ...
        242 held ||1|28|...
        answer 00 APROVADA
        CNF
        confirm ...
        confirm ...)",
      .held = 2,
      .secrets = {"5001000000000001"}});
}
TEST(JaskoMeans, ARefusedCardGetsNoPin) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne,
      .host = OfBank("805"),
      .pinpad = "[segundo] ; cartao tipo=00 ; analise st=7",
      .steps = kAccepted + "clica Déb BANCO AZUL",
      .expected = kConsulted + R"(
        answer FF Operacao Cancelada)"});
}
TEST(JaskoMeans, Withdrawal) {
  BadDays({.settings = kBillsOnly + "SaqueCB=1",
      .request = kOne,
      .host = kOwnModules + kAnyForm + kKeys + Reply("1/00", {H(21, {{26, "399"}})}) +
              Reply("3/00", {A({{5, "02001"}, {10, "1003020739152846093715835QZ"}})}) +  // its own, which holds
              Reply("3/22", {H(1, {{5, "0615"}, {27, "000042"}})}),
      .pinpad = "cartao tipo=00 ; senha digitos=4321",
      .steps = "clica Pagamentos ; " + kAccepted + "clica Saque ; escolhe Corrente ; digita \r987\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||3|00|
        242 ||1|33|0|8267|
        242 ||1|32|1|12345|12345|0|0|0|8267|20240620|
        242 held ||3|22|12345|<track 2>|<pin 4321>35|01|NSPIN:SIM0001|CHKSUM:35|FABPIN:900|CSEG:987|
        242 held ||1|28|1|12345|12345|0|0|0|8267|20240620|6:000042:0615:00000123;|
        answer 00 APROVADA
        CNF
        confirm 242:5
        confirm 242:6)",
      .held = 2,
      .secrets = {kKey}});
}
TEST(JaskoMeans, NothingIsTakenElsewhereForAnUnpaidBill) {
  Case byCard{.settings = kBillsOnly + "SaqueCB=1",
      .request = kOne,
      .host = kOwnModules + kAnyForm + "32 " + kCardSale + "\n" + Reply("1/00", {H(21, {{26, "399"}})}) +
              Reply("3/22", {H(1, {{5, "0615"}, {27, "000042"}})}) +
              Reply("1/28", {"record d " + Record("0101", {{53, Cents(12345)}, {65, "CEDENTE BLOQUEADO"}})}),
      .steps = "clica Pagamentos ; " + kAccepted + "clica 4 - Débito",
      .expected =
          "242 ||1|00|\n242 ||3|00|\n242 ...\n242 ...\n21 ...\n21 ...\n32 held ...\n242 held ||1|28|...\n"
          "undo ...\nundo ...\nanswer 255 CEDENTE BLOQUEADO\n120-001 = 000000012345\n173-001 = 0"};
  GoodDay(byCard);
  auto ofTwo = byCard;  // none is paid
  ofTwo.request += " 541-002=999";
  ofTwo.host += Reply("1/00", {A({{6, "05"}})}) + Bill(2, 1000, "1111");
  ofTwo.steps = "clica Pagamentos ; " + kAccepted + kAccepted + "clica 4 - Débito";
  ofTwo.expected =
      "242 ||1|00|\n242 ||3|00|\n242 ...\n242 ...\n242 ...\n242 ...\n21 ...\n21 ...\n32 held ...\n242 held "
      "||1|28|2|...\n"
      "undo ...\nundo ...\nanswer 255 CEDENTE BLOQUEADO\n120-002 = 1000\n121-001 = CEDENTE BLOQUEADO\n173-001 = 0\n"
      "173-002 = 0";
  GoodDay(ofTwo);
  auto byWithdrawal = byCard;
  byWithdrawal.pinpad = "cartao tipo=00 ; senha digitos=4321";
  byWithdrawal.steps = "clica Pagamentos ; " + kAccepted + "clica Saque ; escolhe Corrente ; digita \r987\r\r";
  byWithdrawal.expected =
      "242 ||1|00|\n242 ||3|00|\n242 ...\n242 ...\n242 held ||3|22|...\n242 held ||1|28|...\n"
      "undo 242:5\nundo 242:6\nanswer FF CEDENTE BLOQUEADO";
  GoodDay(byWithdrawal);
}
