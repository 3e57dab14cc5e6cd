// The programmes of CiaGroup, OGloba, FastPin and ePay.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kStripe = "cartao tipo=00", kSupervisor = "digita ANA\r\r\r ; ";

// ---- CiaGroup

const std::string kCiaGroup = "21 network 0234 ; 21 record 4 77;78 ; 21 record 5 GIFT:1";

TEST(CiaGroup, ReturnOfGoods) {
  BadDays({.request = "S49",
      .host = kCiaGroup,
      .pinpad = kStripe,
      .steps = R"(clica Devolução ; digita 1500\r\r)",
      .expected = R"(
        21 ...
        247 held 0234||24|1|<track 2>|1500||
        answer 00 APROVADA
        106-000 = 7
        CNF
        confirm 247:1)"});
}
TEST(CiaGroup, IssueCancellationAndWhatIsNotAllowed) {
  BadDays({.request = "S49 106-000=5", .host = "247 record Q 010000000005000", .expected = R"(
        247 held 234||22||
        answer 00 APROVADA
        106-000 = 5
        243-000 = 50,00
        CNF
        confirm 247:1)"});
  BadDays({.request = "S49 106-000=6 003-000=15,00 543-000=7",
      .host = kCiaGroup + " ; 247 record Q 010000000000600",  // the part that was sold
      .pinpad = kStripe,
      .steps = R"(digita 14062024\r77\r\r)",
      .expected = R"(
        21 ...
        247 held 0234||23|1|<track 2>|1500|77|14062024|
        answer 00 APROVADA
        106-000 = 6
        543-000 = 3
        CNF
        confirm 247:1)"});
  GoodDay({.request = "S49 106-000=8 003-000=1,00", .host = kCiaGroup, .pinpad = kStripe, .expected = R"(
        21 ...
        answer FF Trn. Negada pelo Trivo)"});
  GoodDay({.request = "S49 106-000=8",  // the card's query asks for no amount
      .host = "21 network 0234 ; 21 record 4 79 ; 21 record 5 GIFT:1",
      .pinpad = kStripe,
      .expected = R"(
        21 ...
        247 held 0234||25|1|<track 2>||
        answer 00 APROVADA
        003-000 =
        106-000 = 8
        CNF
        confirm 247:1)"});
}

// ---- OGloba

const std::string kOGloba = R"(
  TrnGift.ini [OGloba] CodRede=258 ; SubFuncao=50 ; FazOlvar=0
  ClienteTrn.ini [BOTOES_HABILITADOS] btGift=1 ; [RedesEspeciais] OGloba=1)";

TEST(OGloba, PurchaseByMobileCode) {
  BadDays({.settings = kOGloba,
      .request = "CRT 003-000=10,00",
      .steps =
          R"(clica Presente ; clica OGloba ; digita 123456789\r\r ; responde mobile inválido ; digita 1234509876\r\r)",
      .expected = R"(
        247 held 258||1|8|1234509876||1000||
        answer 00 APROVADA
        CNF
        confirm 247:1)",
      .secrets = {"1234509876"}});
}
TEST(OGloba, TheCustomerConfirmsTheTelephoneOfAVirtualCard) {
  BadDays({.settings = kOGloba,
      .request = "ADM 106-000=5",
      .pinpad = "confirma tecla=13",
      .steps =
          R"(clica Outras ; clica Presente ; clica OGloba ; digita 5000\r11\r99999999\r789000000001\r\r ; digita 11\r988887777\r\r\r)",
      .expected = R"(
        247 held 0258||30|789000000001|5000|11988887777|
        answer 00 APROVADA
        106-000 = 5
        CNF
        confirm 247:1)"});
}
TEST(OGloba, RechargeAndCancellations) {
  const std::string adm = "clica Outras ; clica Presente ; clica OGloba ; ",
                    cnc = kSupervisor + "clica Presente ; clica OGloba ; ";
  BadDays({.settings = kOGloba,
      .request = "ADM 003-000=10,00",
      .steps = adm + R"(clica Recarga ; digita 1234509876\r\r)",
      .expected = R"(
        247 held 258||3|8|1234509876||1000|||
        answer 00 APROVADA
        CNF
        confirm 247:1)"});
  BadDays({.settings = kOGloba,
      .request = "CNC 003-000=10,00",
      .steps = cnc + R"(clica Genérico ; digita 14062024\r77\r1234509876\r\r)",
      .expected = R"(
        247 held 258|ADM:15062024;103000;;;;ANA;;;|32|8|1234509876||1000|77|14062024||
        answer 00 APROVADA
        106-000 = 13
        CNF
        confirm 247:1)"});
  BadDays({.settings = kOGloba,
      .request = "CNC 003-000=10,00 106-000=14",
      .steps = cnc + R"(digita 14062024\r77\r6001\r\r)",
      .expected = R"(
        247 held 258|ADM:15062024;103000;;;;ANA;;;|32|2|6001||1000|77|14062024||
        answer 00 APROVADA
        106-000 = 14
        CNF
        confirm 247:1)"});
  GoodDay({.settings = kOGloba, .request = "ADM 106-000=13", .steps = adm, .expected = R"(
        answer FF Transação informada no PDV incoerente com a selecionada pelo Operador)"});
}

// ---- FastPin and ePay

static std::string Special(const std::string& button) {
  return "ClienteTrn.ini [BOTOES_HABILITADOS] btTrnEspeciais=1 ; " + button + "=1";
}
const std::string kSpecial = "clica Outras ; clica Especiais ; ";

TEST(FastPin, SaleAndReturn) {
  BadDays({.settings = Special("btHabilitaVendaFastPin"),
      .request = "ADM",
      .steps = kSpecial + R"(digita 2000\r789000000001\r\r)",
      .expected = R"(
        247 held 238||15|2000|789000000001|
        answer 00 APROVADA
        CNF
        confirm 247:1)"});
  BadDays({.settings = Special("btHabilitaRetornoFastPin"),
      .request = "ADM 003-000=20,00 367-001=789000000001",
      .host = "247 record Q 010000000001000",
      .steps = kSpecial + R"(digita 14062024\r77\r00000000000\r\r ; responde Cartão Inválido ; digita 60010000001\r\r)",
      .expected = R"(
        247 held 238||16|2|60010000001|2000|789000000001|77|14062024|
        answer 00 APROVADA
        CNF
        confirm 247:1)"});
}
TEST(FastPin, OneProductAtATime) {
  GoodDay({.settings = Special("btHabilitaVendaFastPin"),
      .request = "ADM 003-000=20,00 367-001=789000000001 367-002=789000000002",
      .steps = kSpecial,
      .expected = "answer FF Excede a quantidade de pagamentos"});
}

const std::string kPinSale = "GIFT 106-000=15 542-000=42 003-000=30,00 477-000=789000000001";
const std::string kReceipt = "247 record I SEU PIN: %PIN% ; ", kPin = "record Q 0730102P1008016{PIN 24681357}";

TEST(EPay, ThePinStandsInTheReceiptAlone) {
  BadDays({.request = kPinSale,
      .host = kReceipt + "247 " + kPin,
      .expected = R"(
        247 held 42||15|3000|789000000001|WKCRIP:<key>|
        answer 00 APROVADA
        106-000 = 15
        543-000 = 15
        029-001 = SEU PIN: 24681357
        CNF
        confirm 247:1)",
      .secrets = {"24681357"},
      .belongs = {"24681357 in answer"}});
}
TEST(EPay, ASaleWithoutItsPinIsUndone) {
  for (auto record : {"008", "07300", "0730102P1008016NO HEXADECIMAL!!", "0730102P1008016AB", "0730102P1", "0739999",
           "0730102P1008016{PIN         }"})
    GoodDay({.request = kPinSale, .host = kReceipt + "247 record Q " + record, .expected = R"(
        247 held 42||15|3000|789000000001|WKCRIP:<key>|
        undo 247:1
        answer FF Dados Inválidos)"});
}
TEST(EPay, EachCopyOfTheReceiptNeedsItsPins) {
  const std::string cut = " ; 247 field 10170 1 ; ";
  GoodDay({.request = kPinSale, .host = "247 record I VIA DA LOJA" + cut + kReceipt, .expected = R"(
        247 held 42||15|3000|789000000001|WKCRIP:<key>|
        undo 247:1
        answer FF Dados Inválidos)"});
  GoodDay({.request = kPinSale, .host = "247 record I SEM LUGAR ; 247 " + kPin, .expected = R"(
        247 held 42||15|3000|789000000001|WKCRIP:<key>|
        undo 247:1
        answer FF Dados Inválidos)"});
  GoodDay({.request = kPinSale,  // two are announced, but the one that came fills both copies
      .host = "247 record I LOJA %PIN%" + cut + kReceipt + "247 record Q 0730202P1008016{PIN 24681357}",
      .expected = R"(
        247 held 42||15|3000|789000000001|WKCRIP:<key>|
        answer 00 APROVADA
        029-001 = LOJA 24681357
        029-002 = SEU PIN: 24681357
        CNF
        confirm 247:1)"});
}

const std::string kByGroups = Special("btHabilitaEpayConsultaVendaProdutosPin"),
                  kGroups =
                      "247:1 record 5 PRODX:id=j1,d=Jogos<#>id=m1,d=Musica; ; "
                      "247:2 record 5 PRODX:d=Cem reais,id=p7;ECHO:e1 ; ",
                  kChooses = kSpecial + "escolhe MUSICA ; clica Confirma ; escolhe CEM REAIS ; clica Confirma";

TEST(EPay, ByProductGroups) {
  BadDays({.settings = kByGroups,
      .request = "ADM 003-000=30,00",
      .host = kGroups + kReceipt + "247:3 " + kPin,
      .steps = kChooses,
      .expected = R"(
        247 42||17|
        247 42||18|PRODX:M1|||||||||||||||||||
        247 held 42||15|3000||PRODX:P7|||||||||||||||||||ECHO:e1|WKCRIP:<key>|
        answer 00 APROVADA
        543-000 = 15
        029-001 = SEU PIN: 24681357
        CNF
        confirm 247:3)",
      .secrets = {"24681357"},
      .belongs = {"24681357 in answer"}});
}
TEST(EPay, APartOfThePriceIsNoSale) {  // and its PIN must not be in the refusal
  const std::string part = kReceipt + "247 record Q 010000000002000 ; ";
  GoodDay({.request = kPinSale,
      .host = part + "247 " + kPin,
      .expected = R"(
        247 held ...
        undo 247:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)",
      .secrets = {"24681357"},
      .belongs = {"24681357 in answer"}});  // on a day of trouble that loses the amount, the PIN is sold
  GoodDay({.settings = kByGroups,
      .request = "ADM 003-000=30,00",
      .host = kGroups + part + "247:3 " + kPin,
      .steps = kChooses + " ; responde Não foi possível",
      .expected = R"(
        247 ...
        247 ...
        247 held ...
        undo 247:3 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)",
      .secrets = {"24681357"},
      .belongs = {"24681357 in answer"}});
}
TEST(EPay, ThePriceOfAChosenProductMayBeTheHosts) {
  GoodDay({.settings = kByGroups,
      .request = "ADM",
      .host = kGroups + kReceipt + "247:3 record Q 010000000010000 ; 247:3 " + kPin,
      .steps = kChooses,
      .expected = R"(
        247 ...
        247 ...
        247 held 42||15|||PRODX:P7|||||||||||||||||||ECHO:e1|WKCRIP:<key>|
        answer 00 APROVADA
        243-000 = 100,00
        CNF
        confirm 247:3)"});
}
TEST(EPay, ListsThatAreMissingOrBroken) {
  GoodDay({.settings = kByGroups, .request = "ADM", .steps = kSpecial, .expected = R"(
        247 42||17|
        answer FF Não existem produtos)"});
  GoodDay({.settings = kByGroups,
      .request = "ADM",
      .host = "247 record 5 PRODX:id=1<#><#>id=2",
      .steps = kSpecial,
      .expected = R"(
        247 42||17|
        answer FF Lista de produtos incorreta)"});
  std::string many;
  for (int i = 0; i < 120; ++i) many += "id=" + std::string(30, '7') + ",d=" + std::to_string(i) + "<#>";
  GoodDay({.settings = kByGroups,
      .request = "ADM",
      .host = "247:1 record 5 PRODX:" + many,
      .steps = kSpecial + "escolhe 119 ; clica Confirma",
      .expected = R"(
        247 42||17|
        247 42||18|PRODX:77777777777777777777|
        answer FF Não existem produtos)"});
}
