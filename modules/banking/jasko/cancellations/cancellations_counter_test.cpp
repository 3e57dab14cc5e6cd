// Payments cancelled, and printed again.
#include "modules/banking/jasko/test_records.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

const std::string kOfBill = kCancellation + " 003-000=123,45 540-000=0 541-001=8267";
const std::string kAllowed = Reply("1/00", {H(5, {{1, "BANCO AZUL"}, {21, "237"}, {24, "111111"}}), A({{61, "11"}})});
const std::string kDayAndNumber = "digita 20062024\r77\r", kCardsReceipt = "42\r14062024\r";

TEST(JaskoCancellation, OfCash) {
  BadDays({.settings = kBillsOnly,
      .request = kCancellation,
      .host = kAllowed + Reply("1/48", {H(24, {{3, "01093"}})}),
      .steps = kSupervisor + "clica Dinheiro ; digita 12345\r1\r" + kTypedBill +
               "\r\r\r\r ; responde Data inválida ; " + kDayAndNumber + "\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 held |ADM:15062024;103000;;;;ANA;;;|1|48||12345||||1|34191101213456788005871234570001910000000012345|20240620|77|
        answer 00 APROVADA
        CNF
        confirm 242:2
        198 93||12345|1|34191101213456788005871234570001910000000012345|1506|)"});
}
TEST(JaskoCancellation, OfDebit) {
  BadDays({.settings = kBillsOnly,
      .request = kOfBill,
      .host = kAllowed,
      .steps = kSupervisor + "clica Débito ; " + kDayAndNumber +
               "42\r16062024\r\r ; responde Data inválida ; digita 14062024\r\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        21 |ADM:15062024;103000;;;;ANA;;;|1|<track 2>|||
        242 held |ADM:15062024;103000;;;;ANA;;;|1|50||12345||||0|8267|20240620|77|035|0299||<track 2>|12345|42<04>1406||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:2 |||DPCHIP:07040<chip 2>;)"});
}
TEST(JaskoCancellation, TheAmountIsTypedOnItsOwnScreen) {  // where it can be corrected, and not at the card's query
  GoodDay({.settings = kBillsOnly,
      .request = kCancellation + " 540-000=0 541-001=8267",
      .host = kAllowed,
      .steps = kSupervisor + "clica Débito ; digita 12346\b5\r" + std::string(kDayAndNumber).substr(7) + kCardsReceipt +
               "\r",
      .expected = R"(
        242 ...
        21 ...
        242 held |ADM:15062024;103000;;;;ANA;;;|1|50||12345||||0|8267|20240620|77|035|0299||<track 2>|12345|42<04>1406|...
        answer 00 APROVADA
        CNF
        confirm 242:2 ...)"});
}
TEST(JaskoCancellation, OneBillAtATime) {
  GoodDay({.settings = kBillsOnly,
      .request = kOfBill + " 541-002=8268",
      .host = kAllowed,
      .steps = kSupervisor + "clica Cheque ; " + kDayAndNumber + "\r",
      .expected = "242 ...\nanswer FF Excede a quantidade de pagamentos"});
}
TEST(JaskoCancellation, OfTheOtherForms) {
  GoodDay({.settings = kBillsOnly,
      .request = kOfBill,
      .host = kAllowed,
      .steps = kSupervisor + "clica Cheque ; " + kDayAndNumber + "\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 held |ADM:15062024;103000;;;;ANA;;;|1|49||12345||||0|8267|20240620|77|
        answer 00 APROVADA
        CNF
        confirm 242:2)"});
  GoodDay({.settings = kBillsOnly,
      .request = kOfBill + " 012-000=42 022-000=14062024",
      .host = kAllowed,
      .pinpad = "cartao tipo=00",
      .steps = kSupervisor + "clica 3 - Crédito ; " + kDayAndNumber + "\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        21 |ADM:15062024;103000;;;;ANA;;;|0|<track 2>|||
        242 held |ADM:15062024;103000;;;;ANA;;;|1|51||12345||||0|8267|20240620|77|054|0299||<track 2>|12345|42<04>1406||NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 242:2)"});
  GoodDay({.settings = kBillsOnly,
      .request = kOfBill,
      .host = kAllowed,
      .pinpad = "cartao tipo=00 ; senha digitos=4321",
      .steps = kSupervisor + "clica Déb BANCO AZUL ; " + kDayAndNumber + kCardsReceipt + "22\r\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        21 |ADM:15062024;103000;;;;ANA;;;|1|<track 2>|||
        242 held |ADM:15062024;103000;;;;ANA;;;|1|52||12345||||0|8267|20240620|77|1|<track 2>|<pin 4321>24|02|NSPIN:SIM0001|CHKSUM:24|NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 242:2)"});
  GoodDay({.settings = kBillsOnly,
      .request = kOfBill,
      .host = kAllowed + kKeys + Reply("1/00", {H(21, {{23, "805"}}), H(43, {{23, "805"}, {26, "v3.00.E88r25"}})}),
      .pinpad = "[segundo] ; cartao tipo=00 ; senha digitos=4321",
      .steps = kSupervisor + "clica Déb BANCO AZUL ; " + kDayAndNumber + kCardsReceipt + "22\r\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 held |ADM:15062024;103000;;;;ANA;;;|1|52||12345||||0|8267|20240620|77|1|<track 2>|<pin 4321>|02|NSPIN:SIM0001|CHKSUM:QZ|
        answer 00 APROVADA
        CNF
        confirm 242:2)"});
}
TEST(JaskoCancellation, ThroughRede) {
  const std::string toRede = kSupervisor + "clica Pagto. Rede ; ";
  GoodDay({.settings = kBank + "PagamentoCBRede=1",
      .request = kOfBill + " 362-000=250000",
      .steps = toRede + "clica Dinheiro ; digita 77\r14062024\r101500\r555\r\r",
      .expected = R"(
        242 held 005|ADM:15062024;103000;;;;ANA;;;|1|48|||||||||77|1406|HRORIG:101500|NSUSERV:555|
        answer 00 APROVADA
        CNF
        confirm 242:1)"});
  GoodDay({.settings = kBank + "PagamentoCBRede=1",
      .request = kOfBill + " 022-000=14062024 362-000=101500 503-000=555",
      .steps = toRede + "clica Débito ; digita 77\r\r",
      .expected = R"(
        21 005|ADM:15062024;103000;;;;ANA;;;|1|<track 2>|||
        242 held 005|ADM:15062024;103000;;;;ANA;;;|1|50||||||||||035|<track 2>|12345|77|1406||HRORIG:101500|NSUSERV:555|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:1 |||DPCHIP:07040<chip 2>;)"});
}

// ---- where the card's own module has charged it

static std::string Told(const std::string& group, const std::string& sales) {
  return Reply(group + "/36", {"record A 0000" + sales});
}
const std::string kBothPlaces = kSupervisor + "clica Débito ; " + kDayAndNumber + "\r";

TEST(JaskoCancellation, InBothPlaces) {
  BadDays({.settings = kBillsOnly,
      .request = kOfBill,
      .host = kAllowed + kOwnModules + Told("1", "3:1:5:1:0101:X:1;4:12345:299:000000042:1231:X:00000777;") +
              Reply("1/53", {"record I BANCO", "record D CANCELADO", H(24, {{3, "01093"}})}) +
              "35 record I CARTAO 1\n35 record I CARTAO 2\n35 field 10170 1",
      .steps = kBothPlaces,
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        21 |ADM:15062024;103000;;;;ANA;;;|1|<track 2>||12345|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        21 |ADM:15062024;103000;;;;ANA;;;|1|<track 2>||12345|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        242 |ADM:15062024;103000;;;;ANA;;;|1|36|77|||
        242 held |ADM:15062024;103000;;;;ANA;;;|1|53||12345||||0|8267|20240620|77|||
        35 held 0299|ADM:15062024;103000;;;;ANA;;;|<track 2>|12345|000000042<04>3112||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|SUPERVISOR:ANA|ENTRYMD:1|
        answer 00 CANCELADO
        012-000 = 000001
        029-001 = CARTAO 1
        029-002 = BANCO
        029-003 = CARTAO 2
        029-004 = BANCO
        CNF
        confirm 242:3 |||DPCHIP:07040<chip 2>;
        confirm 35:1 |||DPCHIP:07040<chip 2>;
        198 93||12345|0|8267|1506|)",
      .held = 2,
      .spared = {"242:3 approves a part", "242:3 part declined",  // a card pays a bill whole or not at all
          "35:1 approves a part", "35:1 part declined"}});
}
TEST(JaskoCancellation, NotWhenTheBankCancelsAPart) {
  GoodDay({.settings = kBillsOnly,
      .request = kOfBill,
      .host = kAllowed + kOwnModules + Told("1", "4:12345:299:000000042:1231:X:00000777;") +
              Reply("1/53", {"record Q 010" + Cents(5)}),
      .steps = kBothPlaces,
      .expected = "242 ...|1|00|\n21 ...\n21 ...\n242 ...|1|36|77|||\n242 held ...|1|53||12345|...\nundo 242:3 ...\n"
                  "answer FF Terminal não trata valor parcial aprovado\n243-000 ="});
}
TEST(JaskoCancellation, NotWhenTheCardGetsBackAPart) {
  GoodDay({.settings = kBillsOnly,
      .request = kOfBill,
      .host = kAllowed + kOwnModules + Told("1", "4:12345:299:000000042:1231:X:00000777;") + "35 field 1400 4000",
      .steps = kBothPlaces,
      .expected = "242 ...|1|00|\n21 ...\n21 ...\n242 ...|1|36|77|||\n242 held ...|1|53||12345|...\n35 held ...\n"
                  "undo 35:1\nundo 242:3\nanswer 255 Terminal não trata valor parcial aprovado"});
}
TEST(JaskoCancellation, NotWhenTheBankNamesAnotherSale) {
  const std::pair<const char*, const char*> cases[] = {{"", "Dados inválidos"},
      {"4:1:5:42:0614:X:00000777", "Rede Inválida"}, {"4:1:299:42:0614:X:00000123", "Empresa não confere"},
      {"3:1:299:42:0614:X:00000777", "Finalizado pelo Operador"}, {"4:1:299:42:9999:X:00000777", "Dados inválidos"}};
  for (auto [sales, refusal] : cases)
    GoodDay({.settings = kBillsOnly,
        .request = kOfBill,
        .host = kAllowed + kOwnModules + Told("1", sales),
        .steps = kBothPlaces,
        .expected = std::string("242 ...|1|00|\n21 ...\n21 ...\n242 ...|1|36|77|||\nanswer FF ") + refusal});
}

// ---- Fininvest

const std::string kFininvest = Reply("2/00", {H(5, {{24, "1111"}}), A({{8, "1"}})});
const std::string kToInvoice = kSupervisor + "clica Fininvest ; clica da Fatura ; ";
const std::string kContract = "digita 22\r4455\r20062024\r77\r", kOfInvoice = kCancellation + " 003-000=100,00";

TEST(JaskoCancellation, OfFininvestInOneForm) {
  BadDays({.settings = kBank,
      .request = kOfInvoice,
      .host = kFininvest,
      .steps = kToInvoice + "clica Dinheiro ; " + kContract + "\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|2|00|
        242 held |ADM:15062024;103000;;;;ANA;;;|2|48||10000||||2|1|4455|20240620|77|
        answer 00 APROVADA
        CNF
        confirm 242:2)"});
  GoodDay({.settings = kBank,
      .request = kOfInvoice,
      .host = kFininvest,
      .steps = kToInvoice + "clica Débito ; " + kContract + kCardsReceipt + "\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|2|00|
        21 |ADM:15062024;103000;;;;ANA;;;|1|<track 2>|||
        242 held |ADM:15062024;103000;;;;ANA;;;|2|50||10000||||2|1|4455|20240620|77|035|0299||<track 2>|10000|42<04>1406||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:2 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.settings = kBank,
      .request = kOfInvoice,
      .host = kFininvest + Reply("2/00", {H(13, {{26, "1"}})}) + Told("2", "1:3000;;4:7000:299:42:0614:X:00000123"),
      .steps = kToInvoice + "clica Débito ; " + kContract + "\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|2|00|
        21 |ADM:15062024;103000;;;;ANA;;;|1|<track 2>||10000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        242 |ADM:15062024;103000;;;;ANA;;;|2|36|77|||
        242 held |ADM:15062024;103000;;;;ANA;;;|2|53|1|10000||||2|1|4455|20240620|77|||
        35 held 0299|ADM:15062024;103000;;;;ANA;;;|<track 2>|7000|42<04>1406||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|SUPERVISOR:ANA|ENTRYMD:1|
        answer 00 APROVADA
        003-000 = 10000
        CNF
        confirm 242:3 |||DPCHIP:07040<chip 2>;
        confirm 35:1 |||DPCHIP:07040<chip 2>;)",
      .held = 2});
  GoodDay({.settings = kBank,  // the card would get back what was paid in cash, too
      .request = kOfInvoice,
      .host = kFininvest + Reply("2/00", {H(13, {{26, "1"}})}) + Told("2", "1:3000;;4::299:42:0614:X:00000123"),
      .steps = kToInvoice + "clica Débito ; " + kContract + "\r",
      .expected = "242 ...\n21 ...\n242 ...|2|36|77|||\nanswer FF Dados inválidos"});
  GoodDay({.settings = kBank,
      .request = kOfInvoice,
      .steps = kSupervisor + "clica Fininvest ; clica de Conta",
      .expected = R"(
        answer FF ATENÇÃO: Não há tratamento para essa solicitação.)"});
}
TEST(JaskoCancellation, OfFininvestInSeveralForms) {
  BadDays({.settings = kBank,
      .request = kCancellation,
      .host = kFininvest,
      .steps = kToInvoice +
               "clica Múltiplas ; digita 3000\r\r\r\r ; responde Somente o valor ; digita 2000\r5000\r\r ; " +
               kContract + kCardsReceipt + "\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|2|00|
        21 |ADM:15062024;103000;;;;ANA;;;|1|<track 2>|||
        242 held |ADM:15062024;103000;;;;ANA;;;|2|52||10000||||2|1|4455|20240620|77|3|8|48|3000|8|49|2000|147|50|5000|035|0299||<track 2>|5000|42<04>1406||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        003-000 = 10000
        CNF
        confirm 242:2 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) {  // the customer signs for what the card gets back
        EXPECT_EQ(seen.pinpad.find("valor=10000 "), std::string::npos) << seen.pinpad;
      }});
}

TEST(JaskoReprint, ByTheHostsNumber) {
  BadDays({.settings = kBank,
      .request = "ADM",
      .steps = kToAdminMenu + "clica Reimpressão ; " + kSupervisor +
               "digita 12345\r1\r8267\r\r\r ; responde Comprovante está inválido ; digita 77\r\r",
      .expected = R"(
        242 held |ADM:15062024;103000;;;;ANA;;;|1|65||12345|1|8267|77|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 242:1)"});
}
