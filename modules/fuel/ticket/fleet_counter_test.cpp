#include "platform/base/base.h"
#include "tests/counter/counter.h"

using namespace counter;
using std::string;

namespace {

// Credit line 1 with goods control, three goods at most, a tank of 50 for goods 101, 10 km per litre, odometer at
// 45210, plate ABC1234, fleet 123456, a typed driver. Of two objects with one tag the first counts.
string Card(const string& inFront = "") {
  return "cartao emv=" + inFront +
         "DF7D0101DF6003123456DF67020003DF66015EDF700106DF7303045210DF6C030201FCDF6902000ADF6A0700003280000000"
         "5F2007414243313233349F36020005";
}
const string kAsksNothing = "DF66020000", kNoGoodsControl = "DF6C030201F0", kTwoOffLine = "DF67021003DF6F0102";
const string kRecords = " ; comando dados=01490009F36020003 ; comando dados=01490009F36020004",
             kErased = " ; comando dados=0019000";

string Line(const string& code, const string& name) { return code + name + string(38 - name.size(), '.'); }
const string kPetrol = "id=1,idhost=101,dhost=GASOLINA,t=1,r=2,vu=5990,q=2000,nseq=0",
             kTwoPetrols = kPetrol + "<#>id=1,idhost=102,dhost=aditivada,r=3,vu=5990,q=2000,nseq=0";
string Host(const string& products = kPetrol, const string& lines = "01" + Line("0001", "FROTA")) {
  return "21 network 0041 ; 21 record Q 019T00" + lines + " ; 21 record 5 EU:3;EXP_QTD:2;" +
         (products.empty() ? "" : "PRODX:" + products + ";");
}

const string kKnown = "Cliente.ini [Accor] UltimaSolicitacao=15062024060000";
const string kSale = "CMB 106-000=2 003-000=119,80 317-001=1 518-001=5990 534-001=2000 337-001=COMUM";
const string kAtThePump = "digita 12345\rABC1234\r45300\r\r";

// A day on which the station's data are known already
Case Later(Case c) {
  c.settings = kKnown;
  if (c.request.empty()) c.request = kSale;
  if (c.host.empty()) c.host = Host();
  if (c.pinpad.empty()) c.pinpad = Card();
  return c;
}

auto PinpadWasTold(const std::vector<string>& inThisOrder) {
  return [=](const Seen& seen) {
    for (std::size_t at = 0; auto& text : inThisOrder)
      ASSERT_NE(at = seen.pinpad.find(text, at), string::npos) << text << " in " << seen.pinpad;
  };
}

// ---- the sale

TEST(TicketFleet, Sale) {
  BadDays(Later(
      {.pinpad = Card("DF66025C40") + " ; campo digitos=9753 ; chip1 digitos=1234", .steps = kAtThePump, .expected = R"(
        21 ||7|<track 2>||11980|CREDITO TESTE||03|0|1|APCHIP:0|PRODX:nseq=0,id=1,vu=5990,q=2000,d=COMUM|MAID:1|DPCHIP:07140<chip 0>;|
        32 held 0041||11980|<track 2>|<pin 1234>24||KM:45300,|RAMO:2|CIU:1234569000000012345=00000000000012345,<pin 9753>;|MATR:12345|LINHA_CREDITO:0001|PRODX:IdHost=101,q=2000,vt=11980,vu=5990,d=COMUM|<#>|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"}));
}
TEST(TicketFleet, TheChipGetsWhatWasCaptured) {
  GoodDay(Later({.steps = "digita \r\r\r\r ; responde motorista inválido ; digita 123,'45\rXYZ1A34\r45500\r\r ; "
                          "responde Placa inválida ; digita XYZ1234\r\r\r ; responde Quilometragem inválida ; "
                          "digita 45500\r\r ; responde Quilometragem inválida ; sim hodômetro. Continua",
      .expected = R"(
        21 ...
        32 held 0041||11980|<track 2>|<pin 1234>24||KM:45500,|RAMO:2|CIU:1234569000000012345=00000000000012345,;|MATR:12345|LINHA_CREDITO:0001|PRODX:IdHost=101,q=2000,vt=11980,vu=5990,d=COMUM|<#>|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)",
      .then = PinpadWasTold({"1001=DF7B03000101DF7C0400002000DF720102DF79060000000123459F1C08515A303030303031DF7A0101"
                             "DF68050000045500DFDA0130;"})}));
}
TEST(TicketFleet, BothMetersAndQuestionsOfTheCard) {
  auto question = [](const char* head, string label) { return head + ToHex(label.append(16 - label.size(), ' ')); };
  auto questions = "DF7761015F" + question("074614", "SENHA, FROTA") + question("080160", "TANQUE CHEIO") +
                   question("098840", "VALIDADE") + question("0A0620", "ROTA") + question("0B0300", "BOMBA");
  GoodDay(Later({.pinpad = Card("DF6601EADF700146DF73020100" + questions),
      .steps =
          "digita 7\rABC1234\r45300\r120\r123\rXS\r31022024\ra1\r\r\r ; responde mín. 4 ; digita 1234\r\r\r\r\r\r ; "
          "responde Data inválida ; digita 30062024\r\r\r\r",
      .expected = R"(
        21 ...
        32 held 0041||11980|<track 2>|<pin 1234>24||KM:,45300|HR:120,|RAMO:2|CIU:1234569000000000007=00000000000000007,;|MATR:7|LINHA_CREDITO:0001|PRODX:IdHost=101,q=2000,vt=11980,vu=5990,d=COMUM|<#>|DADOS_LIVRES:7,1234;8,S;9,30062024;10,A1;11,;|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)",
      .then = PinpadWasTold({"DF68050000000120DF71050000045300"})}));
}
TEST(TicketFleet, FixedDriver) {
  GoodDay(Later({.pinpad = Card("DF66020020DF5E020077"), .expected = R"(
        21 ...
        32 held 0041||11980|<track 2>|<pin 1234>24||RAMO:2|CIU:1234569000000000077=00000000000000077,;|MATR:0077|LINHA_CREDITO:0001|PRODX:IdHost=101,q=2000,vt=11980,vu=5990,d=COMUM|<#>|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"}));
}
TEST(TicketFleet, VehicleCodeAndNoProducts) {
  GoodDay(Later({.request = "CMB 106-000=2",
      .host = Host(""),
      .pinpad = Card("DF670160" + kNoGoodsControl),
      .steps = "digita 5000\r\r ; digita \r\r ; responde veículo inválido ; digita 42\r\r",
      .expected = R"(
        21 ||7|<track 2>||5000|CREDITO TESTE||03|0|1|APCHIP:0||MAID:1|DPCHIP:07150<chip 0>;|
        32 held 0041||5000|<track 2>|<pin 1234>24||VEICULO:42|LINHA_CREDITO:0001||EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"}));
}
TEST(TicketFleet, TheOdometerIsExpectedWhereTheGoodsAreNotControlled) {  // or no reading but the last would fit
  GoodDay(Later({.pinpad = Card(kNoGoodsControl),
      .steps = kAtThePump,
      .expected = "21 ...\n32 held ...\nanswer 00 APROVADA\nCNF\nconfirm ..."}));
}
TEST(TicketFleet, ADiscountOfTheShopIsItsOwnAffair) {
  GoodDay(Later({.request = "CMB 106-000=2 003-000=110,00 317-001=1 518-001=5990 534-001=2000 337-001=COMUM",
      .pinpad = Card(kAsksNothing + kNoGoodsControl),
      .expected = "21 ...\n32 held 0041||11000|...\nanswer 00 APROVADA\nCNF\nconfirm ..."}));
}
TEST(TicketFleet, DriversCard) {
  GoodDay(Later({.pinpad = Card("DF660103") + " ; evento t2=9999990001=99120000000000555" +
                           " ; evento t2=1234560001=24060000000000777 ; campo digitos=9753",
      .steps = "responde Consolidador inválido",
      .expected = R"(
        21 ...
        32 held 0041||11980|<track 2>|<pin 1234>24||RAMO:2|CIU:1234560001=24060000000000777,<pin 9753>;|MATR:000000000777|LINHA_CREDITO:0001|PRODX:IdHost=101,q=2000,vt=11980,vu=5990,d=COMUM|<#>|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"}));
}
TEST(TicketFleet, LineAndProductAreChosen) {
  GoodDay(Later({.host = Host(kTwoPetrols, "02" + Line("0001", "FROTA") + Line("0007", "DIRETORIA")),
      .pinpad = Card(kAsksNothing + "DF6C050201FC07FC" + "DF6A07000032C0000000"),
      .steps = "clica Confirma ; responde Linha Crédito inválida ; escolhe 0007 - DIRETORIA ; clica Confirma ; "
               "ve COMUM ; clica Confirma ; responde Produto Inválido ; escolhe ADITIVADA ; clica Confirma",
      .expected = R"(
        21 ...
        32 held 0041||11980|<track 2>|<pin 1234>24||RAMO:3|LINHA_CREDITO:0007|PRODX:IdHost=102,q=2000,vt=11980,vu=5990,d=COMUM|<#>|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"}));
}
TEST(TicketFleet, ALineWithRulesOfItsOwnIsChosenOnce) {
  auto line = [](const string& code, string name) { return code + name.append(30 - name.size(), ' ') + "S004X:1;"; };
  GoodDay(Later({.host = Host(kPetrol, "02" + line("0001", "FROTA") + line("0007", "DIRETORIA")),
      .pinpad = Card(kAsksNothing + "DF6C050201FC07FC"),
      .steps = "escolhe 0007 - DIRETORIA ; clica Confirma",
      .expected = R"(
        21 ...
        32 held 0041||11980|<track 2>|<pin 1234>24||RAMO:2|LINHA_CREDITO:0007|PRODX:IdHost=101,q=2000,vt=11980,vu=5990,d=COMUM|<#>|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"}));
}
// The host leaves the first product out. The second costs a cent less in floating point, the third has no price, and
// the fourth has the id of the third.
TEST(TicketFleet, TheHostsProductsReplaceThoseOfThePos) {
  GoodDay(Later({.request =
                     "CMB 106-000=2 003-000=90,00 274-000=1 275-000=1 317-001=1 337-001=BALA 317-002=2 337-002=COMUM "
                     "317-003=3 337-003=OLEO 130-003=30,00 317-004=3 337-004=OLEO2 130-004=70,00",
      .host =
          Host("id=2,idhost=101,vu=4350,q=100,nseq=1<#>ID=3,IDHOST=201,q=300,nseq=2<#>id=3,idhost=201,q=700,nseq=3"),
      .pinpad = Card(kAsksNothing + kNoGoodsControl),
      .expected = R"(
        21 ||7|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|PRODX:nseq=0,id=1,vt=000,q=,d=BALA<#>nseq=1,id=2,vt=000,q=,d=COMUM<#>nseq=2,id=3,vt=3000000,q=,d=OLEO<#>nseq=3,id=3,vt=7000000,q=,d=OLEO2|MAID:1|DPCHIP:07152<chip 0>;|
        32 held 0041||10435|<track 2>|<pin 1234>24||LINHA_CREDITO:0001|PRODX:IdHost=101,q=100,vt=435,vu=4350,d=COMUM|<#>IdHost=201,q=300,vt=3000,vu=10000,d=OLEO|<#>IdHost=201,q=700,vt=7000,vu=10000,d=OLEO2|<#>|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        003-000 = 10435
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"}));
}
TEST(TicketFleet, ACommaIsWorthWhatItSays) {
  for (string litres : {"20,5", "20,500", "2050"})
    GoodDay(Later({.request = "CMB 106-000=2 003-000=122,80 317-001=1 518-001=5,99 337-001=COMUM 534-001=" + litres,
        .host = Host("id=1,idhost=101,vu=5990,q=2050"),
        .pinpad = Card(kAsksNothing),
        .expected =
            "21 ...vu=5990,q=2050,...\n32 held 0041||12280|...q=2050,...\nanswer 00 APROVADA\nCNF\nconfirm ..."}));
}
TEST(TicketFleet, ANumberOfTheReplyStaysAsTheHostHasWrittenIt) {
  GoodDay(Later({.request = "CMB 106-000=2 003-000=119,80 317-001=1 518-001=000005990 534-001=000002000",
      .pinpad = Card(kAsksNothing),
      .expected = "21 ...vu=000005990,q=000002000,...\n32 held 0041||11980|...q=2000,vt=11980,vu=5990,...\n"
                  "answer 00 APROVADA\n518-001 = 5990\n534-001 = 2000\nCNF\nconfirm ..."}));
}
TEST(TicketFleet, WhatTheReplyLeavesOpenIsPaidAsItWasAsked) {
  const string petrol = "id=1,idhost=101", oil = " 317-002=2 534-002=200 337-002=LUBRAX", both = kPetrol + "<#>nseq=1,";
  const struct {
    string request, reply, paid;
  } cases[] = {
      {"003-000=119,80", petrol, "11980"},
      {"003-000=139,80" + oil + " 518-002=10000", both + "id=2,idhost=201", "13980"},
      {"003-000=139,80" + oil + " 130-002=20,00", both + "idhost=201,q=200", "13980"},
      {"003-000=139,80" + oil, both + "id=2,idhost=201,q=200", "13980"},  // a price that nobody names
  };
  for (auto& c : cases)
    GoodDay(Later({.request = "CMB 106-000=2 274-000=1 275-000=1 317-001=1 518-001=5990 534-001=2000 " + c.request,
        .host = Host(c.reply),
        .pinpad = Card(kAsksNothing + kNoGoodsControl),
        .expected = "21 ...\n32 held 0041||" + c.paid + "|...\nanswer 00 APROVADA\n003-000 = " + c.paid +
                    "\n534-001 = 2000\n317-002 =" + (c.request.find(oil) == string::npos ? "" : " 2") +
                    "\nCNF\nconfirm ..."}));
}
TEST(TicketFleet, Discounts) {
  GoodDay(Later({.request = kSale + " 130-001=119,80 577-000=3 513-000=3 515-000=2",
      .host = Host() + " ; 32 record Q 039000000000150 ; 32 record 5 PRODX:idhost=9<#>idhost=101,tipodesc=0,va=150;",
      .pinpad = Card(kAsksNothing),
      .expected = R"(
        21 ||7|<track 2>||11980|CREDITO TESTE||03|0|1|APCHIP:0|PRODX:nseq=0,id=1,vu=5990,vt=11980,q=2000,d=COMUM|MAID:1|VRS:301|DPCHIP:07140<chip 0>;|
        32 held 0041||11980|<track 2>|<pin 1234>24||RAMO:2|LINHA_CREDITO:0001|PRODX:IdHost=101,q=2000,vt=11980,vu=5990,d=COMUM|<#>|EU:3|EXP_QTD:2|VRS:301|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        345-000 = 1,50
        427-001 = 1
        167-001 = 11830
        472-001 = 150
        426-001 = 0
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"}));
}
TEST(TicketFleet, ALowerAmountIsRefused) {
  GoodDay(Later({.request = kSale + " 275-000=1",
      .host = Host() + " ; 32 record Q 010000000006000",
      .steps = kAtThePump + " ; nao 60,00",
      .expected = R"(
        21 ...
        32 held 0041||11980|<track 2>|<pin 1234>24||KM:45300,|RAMO:2|CIU:1234569000000012345=00000000000012345,;|MATR:12345|LINHA_CREDITO:0001|PRODX:IdHost=101,q=2000,vt=11980,vu=5990,d=COMUM|<#>|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        undo 32:1 |||VLDISP:0
        answer FF Finalizado pelo Operador)"}));
}
TEST(TicketFleet, HasNoTermsThatItsMessageCannotTell) {  // though the POS asked for them before it knew the card
  GoodDay(Later({.request = kSale + " 018-000=3 597-000=5,00",
      .pinpad = Card(kAsksNothing),
      .expected = R"(
        21 ...
        32 held ...
        answer 00 APROVADA
        018-000 = 1
        597-000 =
        CNF
        confirm ...)",
      .then = PinpadWasTold({"chip1     inicia valor=11980 "})}));
}
// The issuer could not be reached, the chip agrees, and the sale is sent again.
TEST(TicketFleet, ALowerAmountOfTheSecondTryIsRefusedToo) {
  GoodDay(Later({.host = Host() + "DPCHIP:1; ; 32:1 refuse TM ; 32:2 record Q 010000000006000",
      .pinpad = Card(kAsksNothing),
      .expected = R"(
        21 ...
        32 ...
        32 held ...
        undo 32:2 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"}));
}

TEST(TicketFleet, RefusalsSendNoSale) {
  struct Refusal {
    string text;
    Case day;
    bool afterTheQuery = true;
  };
  string eight = "CMB 106-000=2 003-000=8,00";
  for (char i = '1'; i <= '8'; ++i) eight += string(" 317-00") + i + "=1";
  const string kWrongPlate = "ABC1235\r\r\r ; responde Placa inválida";
  const Refusal refusals[] = {
      {"Excedeu tanque", {.request = "CMB 106-000=2 003-000=359,40 317-001=1 518-001=5990 534-001=6000"}},
      {"Excedeu tanque", {.host = Host("id=1,idhost=102,vu=5990,q=2000")}},  // a fuel that the vehicle does not take
      {"Excedeu tanque", {.host = Host(kTwoPetrols), .steps = "escolhe ADITIVADA ; clica Confirma"}},
      {"Excedeu 1% sobre...", {.request = "CMB 106-000=2 003-000=130,00 317-001=1 518-001=5990 534-001=2000"}},
      {"Placa inválida",
          {.steps = "digita 7\r" + kWrongPlate + " ; digita " + kWrongPlate + " ; digita " + kWrongPlate}},
      {"Tabela Desatualizada...", {.host = Host("id=1,idhost=101,vu=5899,q=2000")}},
      {"Terminal não trata valor parcial aprovado",
          {.request = "CMB 106-000=2 003-000=100,00 274-000=1 317-001=1", .pinpad = Card(kNoGoodsControl)}},
      {"Terminal não trata valor parcial aprovado",  // the host knows no oil, and the card must not pay for it
          {.request = "CMB 106-000=2 003-000=120,80 317-001=1 518-001=5990 534-001=2000 337-001=COMUM 317-002=2 "
                      "518-002=1000 534-002=100 337-002=LUBRAX",
              .pinpad = Card(kAsksNothing)}},
      {"Terminal não trata valor parcial aprovado",  // half of the litres
          {.host = Host("id=1,idhost=101,vu=5990,q=1000"), .pinpad = Card(kAsksNothing)}},
      {"CIU Vencido", {.pinpad = Card("DF660101") + " ; evento t2=1234560001=24050000000000777"}},
      {"Não existem produtos", {.host = Host("")}},
      {"Lista de produtos incorreta", {.host = Host("id=1,idhost=101,nseq=2000000000")}},
      {"Lista de produtos incorreta", {.host = Host("id=1,idhost=101,nseq=-1")}},
      {"Lista de produtos incorreta", {.host = Host(kPetrol + "<#>id=1,nseq=x")}},
      {"Sem linha de crédito", {.host = "21 network 0041"}},
      {"Sem linha de crédito compatível...", {.host = Host(kPetrol, "02" + Line("0001", "A") + Line("0002", "B"))}},
      {"Sem linha de crédito compatível...", {.pinpad = Card("DF6C030001FC")}},
      {"Sem linha de crédito compatível...", {.pinpad = Card().substr(0, 80)}},
      {"Aplicação no CHIP inválida", {.pinpad = Card("DF7D0100")}},
      {"Problemas na leitura...", {.pinpad = Card(kAsksNothing + kTwoOffLine) + " ; comando dados=0006A83"}},
      {"Não existem produtos", {.request = "CMB 106-000=2 003-000=8,00"}, false},
      {"Foram informados mais de 7...", {.request = eight}, false},
      {"Campo obrigatorio ausente",
          {.request = kSale + " 577-000=3 513-000=3",
              .then = [](auto& seen) { EXPECT_NE(seen.audit.find("Campo 515-000 ausente"), string::npos); }},
          false},
      {"Falha na carga da biblioteca Tarmel.dll", {.without = {"Tarmel.so"}}, false},
      {"Transacao Nao Habilitada.", {.request = kSale + " 104-000=101"}, false},
      {"Transacao Nao Habilitada.", {.request = "CMB 104-000=000"}, false},
      {"Tipo de venda não definido", {.request = "CMB 106-000=9"}, false},
      {"Não existem produtos", {.request = "CMB 106-000=4"}, false},
      {"Não existem produtos", {.request = "CMB 106-000=5"}, false},
  };
  for (auto [text, day, afterTheQuery] : refusals) {
    SCOPED_TRACE(text);
    day.expected = (afterTheQuery ? "21 ...\nanswer FF " : "answer FF ") + text;
    GoodDay(Later(day));
  }
  GoodDay(Later({.request = kSale + " 317-003=3", .expected = "answer 255 Código do Produto inválido"}));
}

// ---- records that the card holds from off-line sales

TEST(TicketFleet, OffLineRecordsGoFirst) {
  BadDays(Later({.pinpad = Card(kAsksNothing + kTwoOffLine) + kRecords + kErased + kErased,
      .expected = R"(
        21 ...
        240 0041||100|10||<track 2>||DPCHIP:500149F36020003|
        240 0041||100|10||<track 2>||DPCHIP:500149F36020004|
        32 held 0041||11980|<track 2>|<pin 1234>24||RAMO:2|LINHA_CREDITO:0001|PRODX:IdHost=101,q=2000,vt=11980,vu=5990,d=COMUM|<#>|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)",
      .then = PinpadWasTold({"ROT01", "ROT02", "EOT0003", "EOT0004"})}));
}
TEST(TicketFleet, ARecordDoesNotOutliveItsRequest) {  // its field is the one in which another network keeps its echo
  auto otherNetwork = [](const string& reply, const string& echo) {
    return Case{.request = "CRT 003-000=90,00",
        .host = "21 network 0005" + reply,
        .steps = "clica Débito ; clica À Vista",
        .expected = "21 ...\n32 held 0005|...<chip 1>;" + echo + "|\nanswer 00 APROVADA\nCNF\nconfirm ..."};
  };
  auto day = otherNetwork("", "ECHO:4711");
  day.before = {otherNetwork(" ; 32 record 5 ECHO:4711;", ""),
      Later({.pinpad = Card(kAsksNothing + kTwoOffLine) + kRecords + kErased + kErased,
          .expected = "21 ...\n240 ...\n240 ...\n32 held ...\nanswer 00 APROVADA\nCNF\nconfirm ..."})};
  GoodDay(day);
}
TEST(TicketFleet, ARefusedRecordKeepsItsText) {
  GoodDay(Later({.host = Host() + " ; 240:2 refuse 57 REGISTRO RUIM",
      .pinpad = Card(kAsksNothing + kTwoOffLine) + kRecords + kErased,
      .expected = R"(
        21 ...
        240 0041||100|10||<track 2>||DPCHIP:500149F36020003|
        240 0041||100|10||<track 2>||DPCHIP:500149F36020004|
        answer 57 REGISTRO RUIM)"}));
}
TEST(TicketFleet, AnApprovedRecordIsNoApprovedSale) {
  GoodDay(Later({.pinpad = Card(kAsksNothing + kTwoOffLine) + kRecords + " ; comando dados=0006A83", .expected = R"(
        21 ...
        240 0041||100|10||<track 2>||DPCHIP:500149F36020003|
        answer FF Problemas ao apagar transação off-line do cartão)"}));
}

// ---- the other operations with a card

TEST(TicketFleet, Cancellation) {  // the first of its day: neither that reply nor the records' may replace its number
  BadDays({.request = "CMB 106-000=6 003-000=119,80 012-000=77 022-000=14062024",
      .host = Host("") + " ; 35 record Q 010000000006000",  // the part that was sold
      .pinpad = Card(kTwoOffLine) + kRecords + kErased + kErased,
      .expected = R"(
        240 41||100|31|
        21 ...
        240 0041||100|10||<track 2>||DPCHIP:500149F36020003|
        240 0041||100|10||<track 2>||DPCHIP:500149F36020004|
        35 held 0041||<track 2>|11980|77<04>1406||DPCHIP:07148<chip 0>;|
        answer 00 APROVADA
        CNF
        confirm 35:1)",
      .spared = {"other card"}});  // a stripe keeps no records to be sent first
}
TEST(TicketFleet, Balance) {
  BadDays(Later(
      {.request = "CMB 106-000=3 003-000=1,00", .host = Host("") + " ; 240 field 20201 000000123400", .expected = R"(
        21 ||7|<track 2>|||CREDITO TESTE||03|0|1|APCHIP:0||MAID:1|DPCHIP:07130<chip 0>;|
        240 held 0041||100|00|<track 2>||LINHA_CREDITO:0001|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        241-000 = 1234,00
        CNF
        confirm 240:1 |||DPCHIP:07040<chip 2>;)"}));
}
TEST(TicketFleet, ABalanceAsksTheDriverForNoAmount) {  // whatever the POS has asked for
  GoodDay(Later({.request = "CMB 106-000=3 597-000=5,00",
      .host = Host(""),
      .expected = "21 ...\n240 held ...\nanswer 00 APROVADA\n597-000 =\nCNF\nconfirm ...",
      .then = [](const Seen& seen) {
        EXPECT_EQ(seen.pinpad.find("inicia valor=500 "), string::npos) << seen.pinpad;
      }}));
}
TEST(TicketFleet, Update) {
  GoodDay(Later({.request = "CMB 106-000=7", .host = "21 network 0041", .expected = R"(
        21 ||7|<track 2>|||CREDITO TESTE||03|0|1|APCHIP:0||TRN:10|MAID:1|DPCHIP:07130<chip 0>;|
        240 held 0041||100|01|<track 2>||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 240:1 |||DPCHIP:07040<chip 2>;)"}));
}
TEST(TicketFleet, TheMenuOpensItsOperations) {
  BadDays(Later({.request = "CMB 317-001=1 518-001=5990 534-001=2000",
      .pinpad = Card(kAsksNothing) + " ; " + Card(kAsksNothing),
      .steps = "clica Cancelamento ; clica Retorna ; clica Venda ; digita 11980\r\r",
      .expected = R"(
        21 ...
        32 held 0041||11980|<track 2>|<pin 1234>24||RAMO:2|LINHA_CREDITO:0001|PRODX:IdHost=101,q=2000,vt=11980,vu=5990,<#>|EU:3|EXP_QTD:2|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"}));
}

// ---- the station

TEST(TicketStation, ItsDataHeadTheReceiptForASaleByHand) {
  GoodDay({.request = "CMB 106-000=8",
      .host = "240 record Q 0291110:POSTO SOL;1150:RUA A, 1;1151:RIO;",
      .expected = R"(
        240 41||100|31|
        answer 0 Transacao OK
        029-002 = POSTO SOL
        029-003 = RUA A, 1
        029-005 = ESTAB: 00000123 TERM: QZ000001
        029-025 = TICKET VIA CLIENTE
        029-028 = RIO
        029-049 =)",
      .held = 0,
      .then = [](const Seen&) {
        EXPECT_EQ(IniFile("Cliente.ini").Text("Accor", "UltimaSolicitacao"), "15062024103000");
      }});
}
TEST(TicketStation, TheDaysQueryApprovesNothing) {
  const string kLeaves = "clica Encerra", kQuery = "240 41||100|31|\nanswer ";
  const string kYesterday =
      "Cliente.ini [Accor] UltimaSolicitacao=14062024060000 ; NomeFantasiaEstabelecimento=A ; "
      "EnderecoEstabelecimento1=B ; EnderecoEstabelecimento2=C";
  GoodDay({.request = "CMB", .steps = kLeaves, .expected = kQuery + "FF Finalizado pelo Operador"});
  GoodDay({.request = "CMB", .host = "240 refuse 05", .expected = kQuery + "255 Finalizado pelo Operador"});
  GoodDay({.settings = kYesterday,
      .request = "CMB",
      .host = "240 refuse 05",
      .steps = kLeaves,
      .expected = kQuery + "255 Finalizado pelo Operador"});
}

// ---- lists of goods

const string kFirstPage =
    "240:1 record 5 CONT:2;PRODQ:5;PRODX:idhost=101,T=1,R=2,dHost=Gasolina<#>idhost=102,T=1,R=2,dHost=Etanol;";

TEST(TicketGoods, TheHostsCatalogue) {
  BadDays(Later({.request = "CMB 106-000=1",
      .host = kFirstPage + " ; 240:2 record 5 CONT:0;PRODX:idhost=201,T=3,R=4,dHost=Oleo;",
      .expected = R"(
        240 41||100|22|
        240 41||100|22|CONT:2|
        answer 0 Consulta mercadorias do host OK
        108-000 = 3
        128-000 = 5
        513-000 = 3
        515-003 = 201
        169-002 = Etanol
        319-003 = 3
        320-003 = 4)",
      .held = 0}));
}
TEST(TicketGoods, AListOfTheMenuIsNoSale) {
  GoodDay(Later({.request = "CMB 003-000=119,80",
      .host = "240 record 5 CONT:0;PRODX:idhost=201,T=3,R=4,dHost=Oleo;",
      .steps = "clica Produtos",
      .expected = R"(
        240 41||100|22|
        answer 0 Consulta mercadorias do host OK
        003-000 =
        108-000 = 1)",
      .held = 0}));
}
TEST(TicketGoods, HalfACatalogueIsNone) {
  const std::pair<string, string> ends[] = {{"PRODX:idhost=201,T=3,R=4,dHost=Oleo;", "Finalizado pelo Operador"},
      {"CONT:0;PRODX:idhost=201,T=3,dHost=Oleo;", "Lista de produtos incorreta"}, {"CONT:0;", "Não existem produtos"}};
  for (auto& [page, text] : ends)
    GoodDay(Later({.request = "CMB 106-000=1",
        .host = kFirstPage + " ; 240:2 record 5 " + page,
        .expected = "240 41||100|22|\n240 41||100|22|CONT:2|\nanswer FF " + text}));
}
TEST(TicketGoods, ACatalogueWithoutAnEnd) {
  string page = "240 record 5 CONT:1;PRODX:";
  for (int i = 0; i < 300; ++i) page += "idhost=1,T=1,R=1,dHost=A<#>";
  GoodDay(Later({.request = "CMB 106-000=1", .host = page, .expected = R"(
        240 41||100|22|
        240 41||100|22|CONT:1|
        240 41||100|22|CONT:1|
        240 41||100|22|CONT:1|
        answer FF Erro ao tentar gravar o campo na Kalvor)"}));
}
TEST(TicketGoods, ThoseOfThePos) {
  GoodDay(Later({.request = "CMB 106-000=5 317-001=1 317-002=2",
      .host = "240 record 5 EXP_QTD:3;PRODX:id=1,idhost=101,T=1,R=2<#>id=2,idhost=102,T=3,R=4;",
      .expected = R"(
        240 41||100|21|PRODX:id=1<#>id=2<#>|
        answer 00 Consulta mercadorias do PDV OK
        108-000 = 2
        513-000 = 0
        515-000 = 3
        317-002 = 2
        515-002 = 102)",
      .held = 0}));
}
TEST(TicketGoods, Registration) {
  BadDays(
      Later({.request = "CMB 106-000=4 322-000=7 513-000=3 317-001=1 515-001=101 518-001=5,990 337-001=COMUM 317-002=2 "
                        "515-002=102 518-002=3990 337-002=ETANOL 317-003=3",
          .expected = R"(
        240 41||100|20|0001|07|3|PRODX:id=1,idHost=101,vu=5990,d=COMUM|
        240 41||100|20|0002|07|3|PRODX:id=2,idHost=102,vu=3990,d=ETANOL|
        240 41||100|20|0000|07|3|PRODX:id=3,|
        answer 0 Cadastro de mercadorias OK)",
          .held = 0}));
  GoodDay(Later({.request = "CMB 106-000=4 317-001=1",
      .expected = R"(
        240 41||100|20||||PRODX:id=1,|
        answer 0 Cadastro de mercadorias OK)",
      .held = 0}));
}
// 20 litres at 5,99, which the host leaves as they are, but counts with other decimals.
TEST(TicketFleet, ThePosCountsItsOwnDecimals) {
  const struct {
    string ofPos, ofHost, sent, repeated;
  } cases[] = {{"513-000=2 518-001=599 515-000=2 534-001=2000", "3", "20000", "vu=599,q=2000"},
      {"513-000=4 518-001=59900 515-000=3 534-001=20000", "2", "2000", "vu=59900,q=20000"}};
  for (auto& c : cases)
    for (auto& repeated : {string(), "," + c.repeated})  // the card's query has told the host these
      GoodDay(Later({.request = "CMB 106-000=2 274-000=1 275-000=1 003-000=119,80 317-001=1 " + c.ofPos,
          .host = "21 network 0041 ; 21 record Q 019T0001" + Line("0001", "FROTA") +
                  " ; 21 record 5 EU:3;EXP_QTD:" + c.ofHost + ";PRODX:id=1,idhost=101" + repeated + ";",
          .pinpad = Card(kAsksNothing + kNoGoodsControl),
          .expected = "21 ...\n32 held 0041||11980|...q=" + c.sent + ",vt=11980,vu=5990,...|EXP_QTD:" + c.ofHost +
                      "|...\nanswer 00 APROVADA\n003-000 = 11980\n513-000 = 3\n515-000 = " + c.ofHost +
                      "\n534-001 = " + c.sent + "\nCNF\nconfirm ..."}));
}

}  // namespace
