// What is done with a gift card, and the sales with other cards of a network that this module serves.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kShop = "ClienteTrn.ini [BOTOES_HABILITADOS] btGift=1 ; ", kNew = kShop + "[Gift] NovaAtivacao=1";
const std::string kStripe = "cartao tipo=00", kOurs = "21 network 9986 ; ";
const std::string kSupervisor = "digita ANA\r\r\r ; ";
static std::string Allows(const std::string& operations, const std::string& items = "") {
  return kOurs + "21 record 4 " + operations + " ; 21 record 5 GIFT:1;" + items + " ; ";
}

// ---- gift cards

TEST(GiftCard, Purchase) {
  BadDays({.settings = kShop,
      .request = "CRT 003-000=10,00 244-000=1",
      .host = Allows("64", "PINCODE:1;CAPSENHA:1") + "21 record Q 031064SUPERVISOR:1",
      .pinpad = kStripe,
      .steps =
          "clica Presente ; " + kSupervisor + R"(digita 123\r\r ; responde Pin Code inválido ; digita 87654321\r\r)",
      .expected = R"(
        21 ||20|<track 2>||1000|CREDITO TESTE||00|0|1|APCHIP:0|||CODMENU:5-3339|MAID:1|ENTRYMD:1|
        247 held 9986|ADM:15062024;103000;;;;ANA;;;|1|1|<track 2>||1000|<pin 1234>24|87654321||VLDISP:1|
        answer 00 APROVADA
        CNF
        confirm 247:1)",
      .secrets = {"87654321"}});
}
TEST(GiftCard, APurchaseThatTheHostDoesNotAllow) {
  GoodDay({.settings = kShop,
      .request = "CRT 003-000=10,00",
      .host = Allows("66"),
      .pinpad = kStripe,
      .steps = "clica Presente",
      .expected = R"(
        21 ...
        answer FF Transacao Nao Habilitada.)"});
}
TEST(GiftCard, APurchaseHasNoTermsThatItsMessageCannotTell) {  // though the POS asked for them before it knew the card
  GoodDay({.settings = kShop,
      .request = "CRT 003-000=10,00 018-000=3 019-001=15072024 020-001=5,00 597-000=5,00",
      .host = Allows("64"),
      .pinpad = kStripe,
      .steps = "clica Presente",
      .expected = R"(
        21 ...
        247 held ...
        answer 00 APROVADA
        018-000 = 1
        019-001 =
        020-001 =
        597-000 =
        CNF
        confirm 247:1)"});
}
TEST(GiftCard, ABalanceThatPaysAPart) {
  GoodDay({.settings = kShop,
      .request = "CRT 003-000=10,00 275-000=1",
      .host = Allows("64") + "247 record Q 010000000000600 ; 247 record Q 008000000009900",
      .pinpad = kStripe,
      .steps = "clica Presente ; sim 6,00",
      .expected = R"(
        21 ...
        247 held 9986||1|1|<track 2>||1000||||VLDISP:1|
        answer 00 APROVADA
        243-000 = 6,00
        CNF
        confirm 247:1)"});
}
TEST(GiftCard, RechargeAtZev) {
  BadDays({.settings = kNew,
      .request = "ADM 106-000=10",
      .host = Allows("66;68") + "21 network 0246 ; 21 record Q 031066PRODGIFT:1",
      .pinpad = kStripe,
      .steps =
          R"(clica Outras ; clica Presente ; clica Cheque ; digita 5000\r78900000001\r\r ; responde EAN inválido ; digita 789000000001\r\r)",
      .expected = R"(
        21 ||20|<track 2>|||CREDITO TESTE||00|0|1|APCHIP:0|||CODMENU:6-3339|MAID:1|ENTRYMD:1|
        247 held 0246||3|1|<track 2>||5000||PRODGIFT:789000000001|NFPAG:1:5000|
        answer 00 APROVADA
        CNF
        confirm 247:1)"});
}
TEST(GiftCard, ARechargeHasNothingToDoWithTheProductsOfAnActivation) {  // which the POS may still have in its lines
  GoodDay({.settings = kNew,
      .request = "ADM 106-000=10 003-000=50,00 367-001=789000000001 367-002=789000000002",
      .host = Allows("66;68"),
      .pinpad = kStripe,
      .steps = "clica Outras ; clica Presente",
      .expected = R"(
        21 ...
        247 held 9986||3|1|<track 2>||5000|||
        answer 00 APROVADA
        367-002 =
        CNF
        confirm 247:1)"});
}
TEST(GiftCard, BalanceWithdrawalAndReturn) {
  auto host = Allows("68;71;83");
  GoodDay({.settings = kNew,
      .request = "ADM 106-000=11 003-000=5,00",
      .host = host + "247 record Q 010000000005000",
      .pinpad = kStripe,
      .steps = "clica Outras ; clica Presente ; " + kSupervisor,
      .expected = R"(
        21 ...
        247 9986|ADM:15062024;103000;;;;ANA;;;|5|1|<track 2>|||
        answer 00 CONSULTA REALIZADA
        003-000 =
        243-000 = 50,00)",
      .held = 0});
  GoodDay({.settings = kNew,
      .request = "ADM 106-000=12 003-000=5,00",
      .host = host,
      .pinpad = kStripe,
      .steps = "clica Outras ; clica Presente",
      .expected = R"(
        21 ...
        247 held 9986||12|1|<track 2>||500|<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 247:1)"});
  GoodDay({.settings = kNew,
      .request = "ADM 106-000=12 003-000=5,00",
      .host = host + "21 record Q 031071CAPSENHA:0",  // the host's own rule for withdrawals
      .pinpad = kStripe,
      .steps = "clica Outras ; clica Presente",
      .expected = R"(
        21 ...
        247 held 9986||12|1|<track 2>||500||
        answer 00 APROVADA
        CNF
        confirm 247:1)"});
  GoodDay({.settings = kNew,
      .request = "ADM 106-000=7 003-000=5,00",
      .host = host,
      .pinpad = kStripe,
      .steps = "clica Outras ; clica Presente",
      .expected = R"(
        21 ...
        247 held 9986||31|1|<track 2>|500||
        answer 00 APROVADA
        CNF
        confirm 247:1)"});
}
TEST(GiftCard, Cancellations) {
  auto cancellation = [](const char* operation, const char* expected) {
    return Case{.settings = kNew,
        .request = std::string("CNC 003-000=10,00 106-000=") + operation,
        .host = Allows("65;67;72;85", "CAPSENHA:1"),
        .pinpad = kStripe,
        .steps = kSupervisor + R"(clica Presente ; digita 14062024\r77\r\r)",
        .expected = expected};
  };
  BadDays(cancellation("19", R"(
        21 ...
        247 held 9986|ADM:15062024;103000;;;;ANA;;;|2|1|<track 2>||1000|77|14062024|SNH:<pin 1234>24||
        answer 00 APROVADA
        CNF
        confirm 247:1)"));
  BadDays(cancellation("20", R"(
        21 ...
        247 held 9986|ADM:15062024;103000;;;;ANA;;;|4|1|<track 2>||1000|77|14062024|SNH:<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 247:1)"));
  BadDays(cancellation("21", R"(
        21 ...
        247 held 9986|ADM:15062024;103000;;;;ANA;;;|13|1|<track 2>||1000|77|14062024|<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 247:1)"));
  BadDays(cancellation("18", R"(
        21 ...
        247 held 9986|ADM:15062024;103000;;;;ANA;;;|33|1|<track 2>||1000|77|14062024|SNH:<pin 1234>24||
        answer 00 APROVADA
        CNF
        confirm 247:1)"));
}
TEST(GiftCard, PreAuthorisation) {
  const std::string open = "clica Outras ; clica Presente ; ";
  BadDays({.settings = kShop,
      .request = "ADM",
      .host = Allows("74;75;76"),
      .pinpad = kStripe,
      .steps = open + R"(clica Pré-autorização ; digita 8000\r ; escolhe Virtual ; clica Confirma)",
      .expected = R"(
        21 ...
        247 held 9986||20|1|<track 2>||8000|<pin 1234>24|||
        answer 00 APROVADA
        571-000 = 1
        CNF
        confirm 247:1)"});
  GoodDay({.settings = kShop,
      .request = "ADM 003-000=80,00",
      .host = Allows("74") + "21 field 10148 0",  // the customer's PIN is wanted all the same
      .steps = open,
      .expected = R"(
        21 ...
        247 held 9986||20|1|<track 2>||8000|<pin 1234>24|||DPCHIP:07032<chip 0>;|
        answer 00 APROVADA
        CNF
        confirm 247:1)"});
  GoodDay({.settings = kShop,
      .request = "ADM 003-000=80,00",
      .host = Allows("74") + "247 record Q 010000000005000",
      .pinpad = kStripe,
      .steps = open,
      .expected = R"(
        21 ...
        247 held 9986||20|1|<track 2>||8000|<pin 1234>24|||
        undo 247:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
  BadDays({.settings = kShop,
      .request = "ADM 018-000=3 019-001=15072024 020-001=5,00",
      .host = Allows("76") + "21 field 10148 0",
      .pinpad = kStripe,
      .steps = open + R"(digita 14062024\rA1\r77\r ; clica Confirma)",
      .expected = R"(
        21 ...
        247 held 9986||21|1|<track 2>|||<pin 1234>24|||14062024|A1|77|
        answer 00 APROVADA
        018-000 = 1
        019-001 =
        020-001 =
        CNF
        confirm 247:1)"});
  GoodDay({.settings = kShop,
      .request = "ADM 003-000=80,00",
      .host = Allows("76") + "247 record Q 010000000005000",
      .pinpad = kStripe,
      .steps = open + R"(digita 14062024\rA1\r77\r ; clica Confirma)",
      .expected = R"(
        21 ...
        247 held 9986||21|1|<track 2>||8000|<pin 1234>24|||14062024|A1|77|
        undo 247:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
  GoodDay({.settings = kShop,
      .request = "ADM",
      .host = Allows("76"),
      .pinpad = kStripe,
      .steps = open + R"(digita 16062024\r ; clica Confirma ; responde Excede Prazo)",
      .expected = R"(
        21 ...
        answer FF Dado inválido)"});
}

// ---- credit and debit

TEST(GiftSale, Credit) {
  BadDays({.request = "CRT 003-000=10,00 018-000=1 103-000=00001", .host = kOurs, .expected = R"(
        21 ...
        56 held 9986||1|4|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GiftSale, ASpecialCodeOfThePosReachesTheHost) {
  GoodDay({.request = "CRT 003-000=10,00 018-000=1 103-000=00001 344-000=107",
      .host = kOurs + "21 record 4 107",
      .expected = R"(
        21 ...
        56 held 9986||1|4|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||TRN:107|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        381-000 = 1
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GiftSale, InstalmentsWithoutDownPayment) {
  GoodDay({.request = "CRT 003-000=90,00",
      .host = kOurs + "21 record 4 55 ; 21 record 5 CPLANO:1;DADOSADIC:1",
      .steps =
          R"(clica Crédito ; clica Parcelado Adm ; clica Sem Entrada ; digita 12\rPEDIDO 7\r1\r\r ; responde mín.:(2) ; digita 3\r\r)",
      .expected = R"(
        21 ...
        56 held 9986||1|55|<track 2>|9000|3|||0||<pin 1234>24|||CPLANO:00012|||NUMCRP:3848673093068564;||||DADOSADIC:PEDIDO 7|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        404-000 = 1
        405-000 = PEDIDO 7
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GiftSale, TheHostsQuestionsGoWithTheSale) {
  GoodDay({.request = "CRT 003-000=10,00 018-000=1 103-000=00001",
      .host = kOurs + "21 record 5 PERG:0012,Odometro,10101,3,7",
      .steps = R"(digita 45\r\r ; responde Odometro ; digita 45210\r\r)",
      .expected = R"(
        21 ...
        56 held 9986||1|4|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;|PERG:0012,45210,10101;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GiftSale, InstalmentQuery) {
  BadDays({.request = "CRT 003-000=90,00",
      .host = kOurs,
      .steps = R"(clica Crédito ; clica Consulta Parcelas ; digita 3\r\r ; clica Retorna ; clica 1 - )",
      .expected = R"(
        21 ...
        63 9986||1|9000|<track 2>|3||<pin 1234>24||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        21 ...
        56 held 9986||1|4|<track 2>|9000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GiftSale, Debit) {
  BadDays({.request = "CRT 003-000=10,00 103-000=00000000001",
      .host = kOurs + "21 record 5 TDEB:11",
      .steps = "escolhe Conta Corrente ; clica Confirma",
      .expected = R"(
        21 ...
        32 held 9986||1000|<track 2>|<pin 1234>24||||ENTRYMD:1|TDEB:10|NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        193-000 = 10
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.request = "CRT 003-000=90,00",
      .host = kOurs + "21 field 10132 30 ; 21 field 10118 1",
      .steps = R"(clica Débito ; clica Parcelado ; nao Primeira Parcela ; digita 1\r ; clica Confirma)",
      .expected = R"(
        21 ...
        38 held 9986||9000|<track 2>|<pin 1234>24|2<04>30<04>1<04>1|NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-001 = 15072024
        020-001 = 9000
        CNF
        confirm 38:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GiftSale, PreDatedAtTheShopsRisk) {
  BadDays({.request = "CRT 003-000=10,00",
      .host = kOurs + "34 result 01 ; 34 record V SC",
      .steps = R"(clica Débito ; clica Pré-Datado ; digita 16062024\r\r ; responde Inversão de Risco ; )" +
               kSupervisor + "sim ASSUME GARANTIA",
      .expected = R"(
        21 ...
        34 held 9986||1000|20240616|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 0 APROVADA
        019-001 = 16062024
        CNF
        confirm 34:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GiftSale, ATypedPrepaidCardNeedsASupervisor) {
  BadDays({.settings = "Cliente.ini [TODOS] PermiteDebitoDigitado=1",
      .request = "CRT 003-000=10,00",
      .host = kOurs + "21 record 4 11",
      .steps = R"(clica Débito ; clica Digitado ; digita 6001000000000001\r0625\r ; clica Presente ; )" + kSupervisor,
      .expected = R"(
        21 ...
        21 ...
        32 held 9986|ADM:15062024;103000;;;;ANA;;;|1000|6001000000000001|<pin 1234>24|||TCARTAO:1|ENTRYMD:2|SUPERVISOR:00000000000000000ANA|
        answer 00 APROVADA
        CNF
        confirm 32:1)",
      .secrets = {"6001000000000001"}});
}
TEST(GiftSale, Cancellations) {
  const std::string finds = R"(digita 14062024\r77\r\r)";
  BadDays(
      {.request = "CNC 003-000=10,00", .host = kOurs, .steps = kSupervisor + "clica Crédito ; " + finds, .expected = R"(
        21 ...
        54 held 9986|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>1406||NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.request = "CNC 003-000=10,00",
      .host = kOurs + "21 record 4 22",
      .pinpad = kStripe,
      .steps = kSupervisor + "clica Débito ; " + finds,
      .expected = R"(
        21 ...
        35 held 9986|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>1406||NUMCRP:3848673093068564;|TCARTAO:1|ENTRYMD:1|SNH:<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 35:1)"});
}
TEST(GiftSale, AnybodyCouldCancelWithTheCustomersDocumentAlone) {
  BadDays({.request = "CNC 003-000=10,00 542-000=9986 290-000=1 007-000=12345678909 006-000=F",
      .host = kOurs + "21 field 10148 0 ; 21 record 4 22 ; 21 record 5 BIN:600100",
      .steps = kSupervisor + R"(clica Débito ; clica Confirma ; digita 14062024\r77\r\r)",
      .expected = R"(
        21 ...
        35 held 9986|ADM:15062024;103000;;;;ANA;;;|60010012345678909||||1000|77<04>1406|||SUPERVISOR:ANA|TCARTAO:1|ENTRYMD:2|CPF:12345678909|SNH:<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 35:1)"});
}
TEST(GiftSale, Reprint) {
  BadDays({.settings = "Modulo.ini [9986] reimpespecial=1",
      .request = "ADM 003-000=10,00",
      .steps =
          "clica Reimpressão ; " + kSupervisor +
          R"(escolhe 9986 ; clica Confirma ; digita 12345\r14062024\r\r ; responde documento ; digita 123456\r\r\r)",
      .expected = R"(
        240 |ADM:15062024;103000;;;;ANA;;;|26||123456|1406|
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0});
}
