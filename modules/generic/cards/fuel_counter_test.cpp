// Fleet cards, and the products of their networks.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kSale =
                      "CRT 003-000=90,00 274-000=1 515-001=10 169-001=GASOLINA 534-001=15 130-001=90,00 223-000=45210 "
                      "228-000=ABC1234",
                  kCard = "21 record 5 FUELCTRL:1;PRODQ:2;PRODC:10,GASOLINA,15,9000;";
const std::string kLogIn = "ve Autorização ; digita ANA\r\r\r",
                  kEarlier = "CNC 003-000=90,00 012-000=77 022-000=14062024 274-000=1";

TEST(GenericFuel, Credit) {
  BadDays({.request = kSale + " 018-000=1", .host = kCard, .expected = R"(
        21 ||7|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|DPCHIP:07032<chip 0>;|
        21 0299||7|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|PRODC:10,GASOLINA,15,9000;|ENTRYMD:1|MAID:1|EMV:1|DPCHIP:07032<chip 0>;|
        56 held 0299||1|4|<track 2>|9000|1|||||<pin 1234>24||FUELCTRL:1;|PRODC:10,GASOLINA,15,9000;|KM:45210;||PLACA:ABC1234;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericFuel, ALowerAmountIsNotBookedAsTheWhole) {
  GoodDay({.request = kSale + " 018-000=3 017-000=1",
      .host = kCard + " ; 56 record Q 010000000006000",
      .steps = "nao Valor Menor",
      .expected = R"(
        21 ...
        21 ...
        56 held 0299||1|3|<track 2>|9000|3|||||<pin 1234>24||FUELCTRL:1;|PRODC:10,GASOLINA,15,9000;|KM:45210;||PLACA:ABC1234;|DPCHIP:07040<chip 1>;|
        undo 56:1 |||VLDISP:0
        answer FF Finalizado pelo Operador)"});
}
TEST(GenericFuel, TheHostMayAddSomethingToTheAmount) {
  for (std::string more : {" 01", "01"})
    GoodDay({.request = kSale + " 018-000=1",
        .host = kCard + " ; 56 record Q 010000000006000" + more,
        .steps = "sim Valor Menor: 60,00",
        .expected = "21 ...\n21 ...\n56 held ...\nanswer 00 APROVADA\n243-000 = 60,00\nCNF\nconfirm ..."});
}
TEST(GenericFuel, ALowerAmountIsSeenToWhenTheChipHasTheSaleSentAgain) {
  GoodDay({.request = kSale + " 018-000=1",
      .host = "21 record 5 DPCHIP:1;FUELCTRL:1;PRODQ:2;PRODC:10,GASOLINA,15,9000; ; 56:1 refuse 91 SEM RESPOSTA ; "
              "56:1 record V TM ; 56:2 record Q 010000000006000",
      .steps = "sim Valor Menor",
      .expected = R"(
        21 ...
        21 ...
        56 held ...
        56 held ...
        answer 00 APROVADA
        243-000 = 60,00
        CNF
        confirm 56:2 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericFuel, AHigherAmountThatTheCustomerRefusesIsUndoneBeforeTheAnswer) {
  GoodDay({.request = kSale + " 018-000=1",
      .host = kCard + " ; 56 record Q 010000000009500",
      .pinpad = "confirma tecla=13",
      .steps = "sim Operação Cancelada",
      .expected = R"(
        21 ...
        21 ...
        56 held 0299||1|4|<track 2>|9000|1|||||<pin 1234>24||FUELCTRL:1;|PRODC:10,GASOLINA,15,9000;|KM:45210;||PLACA:ABC1234;|DPCHIP:07040<chip 1>;|
        undo 56:1 |||VLDISP:0
        answer FF Finalizado pelo Operador)"});
}
TEST(GenericFuel, Debit) {
  BadDays(
      {.request = kSale, .host = "21 record 5 FUELCTRL:1;TCARTAO:6;PRODQ:2;PRODC:10,GASOLINA,15,9000;", .expected = R"(
        21 ...
        21 ...
        32 held 0299||9000|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:10,GASOLINA,15,9000;|KM:45210;||PLACA:ABC1234;||ENTRYMD:1|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericFuel, TheHostChoosesTheProductsFirst) {
  BadDays({.request = kSale + " 018-000=1",
      .host = "21 record 5 FUELCTRL:1;CONSPRO:1;PRODQ:2; ; 23 record 5 "
              "FUELCTRL:1;PRODQ:2;PRODX:id=10,dHost=GASOLINA,vt=9000;",
      .expected = R"(
        21 ...
        23 0299||||FUELCTRL:1;|CONSPRO:1;|PRODC:10,GASOLINA,15,9000;|
        56 held 0299||1|4|<track 2>|9000|1|||||<pin 1234>24||FUELCTRL:1;|PRODX:id=10,dHost=GASOLINA,vt=9000||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericFuel, OnlyTheApprovedProductsArePaid) {
  BadDays(
      {.request = "CRT 003-000=90,00 274-000=1 275-000=1 018-000=1 108-000=2 515-001=10 169-001=GASOLINA 534-001=15 "
                  "130-001=60,00 515-002=20 169-002=CAFE 534-002=1 130-002=30,00",
          .host = "21 record 5 FUELCTRL:1;CONSPRO:1;PRODQ:2; ; 23 record 5 "
                  "FUELCTRL:1;PRODQ:2;PRODX:id=10,dHost=GASOLINA,vt=6000;",
          .steps = "responde Valor Aprovado R$ 60,00",
          .expected = R"(
        21 ...
        23 0299||||FUELCTRL:1;|CONSPRO:1;|PRODC:10,GASOLINA,15,6000;20,CAFE,1,3000;|
        56 held 0299||1|4|<track 2>|6000|1|||||<pin 1234>24||FUELCTRL:1;|PRODX:id=10,dHost=GASOLINA,vt=6000||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        003-000 = 6000
        108-000 = 1
        515-001 = 10
        515-002 =
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
const std::string kPetrolAndCoffee =
                      " 003-000=90,00 274-000=1 515-001=10 169-001=GASOLINA 534-001=15 130-001=60,00 515-002=20 "
                      "169-002=CAFE 534-002=1 130-002=30,00",
                  kAllowsPetrol = "FUELCTRL:1;PRODX:id=10,dHost=GASOLINA,vt=6000;";

TEST(GenericFuel, NothingIsPaidThatTheHostOrTheOperatorLeavesOut) {
  const struct {
    std::string request, host, steps = "", query = "23 ...\n";
  } cases[] = {
      {"CRT 018-000=1" + kPetrolAndCoffee,
          "21 record 5 FUELCTRL:1;TCARTAO:7;CONSPRO:1;PRODQ:2; ; 23 record 5 " + kAllowsPetrol},
      {"CRT 018-000=1" + kPetrolAndCoffee,
          "21 record 5 FUELCTRL:1;TCARTAO:6;CONSPRO:1;PRODQ:2; ; 23 record 5 PRODQ:2;" + kAllowsPetrol},
      {"PRE" + kPetrolAndCoffee,
          "21 record 4 28 ; 21 record 5 FUELCTRL:1;TCARTAO:7;CONSPRO:1; ; 23 record 5 " + kAllowsPetrol},
      {"CRT 018-000=1" + kPetrolAndCoffee,
          "21 record 5 FUELCTRL:1;TCARTAO:7;PRODQ:1;PRODX:id=10,dHost=GASOLINA,vt=6000<#>id=20,dHost=CAFE,vt=3000;",
          "escolhe GASOLINA ; clica Confirma ; ", "21 ...\n"},
      {"CRT 003-000=90,00 018-000=1 515-001=10 169-001=GASOLINA 534-001=15",  // a POS that names no price
          "21 record 5 FUELCTRL:1;TCARTAO:7;CONSPRO:1;PRODQ:2; ; 23 record 5 " + kAllowsPetrol, "clica Crédito ; "},
  };
  for (auto& c : cases)
    GoodDay({.request = c.request,
        .host = c.host,
        .steps = c.steps + "responde diferente",
        .expected = "21 ...\n" + c.query + "answer FF Venda valor diferente nao permitida"});
}
TEST(GenericFuel, DebitPaysJustWhatTheHostAllows) {
  BadDays({.request = "CRT 275-000=1" + kPetrolAndCoffee,
      .host = "21 record 5 FUELCTRL:1;TCARTAO:6;CONSPRO:1;PRODQ:2; ; 23 record 5 PERG:0012,Odometro,10101,1,7;" +
              kAllowsPetrol,
      .steps = "responde Valor Aprovado R$ 60,00 ; ve Odometro ; digita 45210\r\r",
      .expected = R"(
        21 ...
        23 0299||||FUELCTRL:1;|CONSPRO:1;|PRODC:10,GASOLINA,15,6000;20,CAFE,1,3000;|
        32 held 0299||6000|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:10,GASOLINA,15,6000;|PERG:0012,45210,10101;|||||ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        003-000 = 6000
        108-000 = 1
        515-002 =
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericFuel, ADebitAsksNothingThatItsMessageCannotTell) {
  GoodDay({.request = "CRT" + kPetrolAndCoffee,
      .host = "21 record 5 FUELCTRL:1;TCARTAO:6;PRODQ:2;LPERG:0007,Bomba,0,1,2,N;"
              "PRODX:id=10,d=GASOLINA,vt=6000<#>id=20,d=CAFE,vt=3000;",
      .expected = R"(
        21 ...
        21 ...
        32 held 0299||9000|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:10,GASOLINA,15,6000;20,CAFE,1,3000;|||||ENTRYMD:1|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericFuel, TheAmountChangesJustByWhatTheHostHasChanged) {  // whether a price is that of a litre or of all
  // petrol and two coffees, with a discount
  const std::string kBasket =
      "003-000=275,00 534-001=45,123 130-001=5,999 515-002=20 169-002=CAFE 534-002=2 130-002=3,50";
  const struct {
    std::string request, products, paid;
  } cases[] = {
      {"003-000=122,98 534-001=20,5 130-001=5,999", "10,GASOLINA,,", "12298"},
      {"003-000=107,82 534-001=20 130-001=5,999", "10,GASOLINA,,", "10782"},  // a tenth less than that
      {"003-000=119,80 534-001=20 130-001=5,99", "10,GASOLINA,20,0595", "11900"},
      {"003-000=119,80 534-001=20 130-001=119,80", "10,GASOLINA,20,0595", "11900"},
      {"003-000=119,80 534-001=20 130-001=5,99", "10,GASOLINA,10,", "5990"},
      {"003-000=119,80 534-001=20 130-001=119,80", "10,GASOLINA,10,", "5990"},
      {kBasket, "10,GASOLINA,,;20,CAFE,,", "27500"},
      {kBasket, "10,GASOLINA,,", "26806"},  // without the coffee, and its share of the discount
  };
  for (auto& c : cases)
    GoodDay({.request = "CRT 018-000=1 274-000=1 275-000=1 515-001=10 169-001=GASOLINA " + c.request,
        .host = "21 record 5 FUELCTRL:1;PRODQ:3;PRODC:" + c.products + ";",
        .expected = "21 ...\n21 ...\n56 held 0299||1|4|<track 2>|" + c.paid +
                    "|...\nanswer 00 APROVADA\n003-000 = " + c.paid + "\nCNF\nconfirm ...",
        .then = [&](const Seen& seen) {  // what the customer reads
          EXPECT_NE(seen.pinpad.find("valor=" + c.paid), std::string::npos) << seen.pinpad;
        }});
}
TEST(GenericFuel, ARefusalNamesNoPriceThatThePosHasNotNamed) {  // or it would charge its own amount the second time
  GoodDay({.request = "CRT 003-000=90,00 018-000=1 515-001=10 169-001=GASOLINA 534-001=15",
      .host = "21 record 5 FUELCTRL:1;TCARTAO:7;CONSPRO:1;PRODQ:2; ; "
              "23 record 5 FUELCTRL:1;PRODX:id=10,dHost=GASOLINA,vt=6000;",
      .steps = "clica Crédito ; responde diferente",
      .expected = R"(
        21 ...
        23 ...
        answer FF Venda valor diferente nao permitida
        130-001 =
        515-001 = 10)"});
}
TEST(GenericFuel, NoProductIsAllowed) {
  GoodDay({.request = kSale + " 018-000=1",
      .host = "21 record 5 FUELCTRL:1;CONSPRO:1;PRODQ:2; ; 23 refuse 57",
      .steps = "responde Nenhum Produto",
      .expected = R"(
        21 ...
        23 0299||||FUELCTRL:1;|CONSPRO:1;|PRODC:10,GASOLINA,15,9000;|
        answer 57)"});
}
TEST(GenericFuel, PreAuthorisation) {
  BadDays({.request = "PRE" + kSale.substr(3),
      .host = "21 record 4 28 ; 21 record 5 FUELCTRL:1;TCARTAO:7;PRODQ:2;PRODX:id=10,dHost=GASOLINA,vt=9000;",
      .expected = R"(
        21 ...
        21 ...
        18 held 0299||0|<track 2>||9000||||FUELCTRL:1;|PRODX:id=10,dHost=GASOLINA,vt=9000||DPCHIP:07032<chip 0>;|
        answer 00 APROVADA
        CNF
        confirm 18:1)"});
}
TEST(GenericFuel, Cancellation) {
  BadDays({.request = kEarlier, .host = "21 record 5 FUELCTRL:1;", .steps = kLogIn, .expected = R"(
        21 |ADM:15062024;103000;;;;ANA;;;|7|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|DPCHIP:07032<chip 0>;|
        21 0299|ADM:15062024;103000;;;;ANA;;;|7|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|DPCHIP:07032<chip 0>;|
        54 held 0299|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1406||FUELCTRL:1;|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericFuel, CancellationOfADebit) {
  GoodDay({.request = kEarlier, .host = "21 record 5 FUELCTRL:1;TCARTAO:6;", .steps = kLogIn, .expected = R"(
        21 ...
        21 ...
        35 held 0299|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1406||FUELCTRL:1;|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 35:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericFuel, Balance) {
  GoodDay({.request = "ADM 274-000=1",
      .host = "21 record 4 5 ; 21 record 5 FUELCTRL:1;PERG:0012,Odometro,10101,1,7; ; 29 record I SALDO",
      .steps = "clica Outras ; ve Odometro ; digita 45210\r\r ; clica Imprime",
      .expected = R"(
        21 ||7|<track 2>|||CREDITO TESTE||03|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|DPCHIP:07032<chip 0>;|
        21 0299||7|<track 2>|||CREDITO TESTE||03|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|DPCHIP:07032<chip 0>;|
        29 0299||<track 2>|||FUELCTRL:1;|PERG:0012,45210,10101;|NUMCRP:3848673093068564;DPCHIP:07032<chip 0>;|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(GenericFuel, ProductList) {
  BadDays({.settings = "TrnCombustivel.ini [Frota] CodRede=18 ; ClienteTrn.ini [ListaProdutosCombustivel] Frota=1",
      .request = "S11 010-000=0018",
      .host =
          "23:1 record 5 CONT:1;PRODX:id=1,idhost=10,d=gasolina; ; 23:2 record 5 PRODX:id=2,idhost=11,dHost=etanol;",
      .expected = R"(
        23 0018||||FUELCTRL:1|
        23 0018||||FUELCTRL:1|CONT:1|
        answer 0 CONSULTA REALIZADA
        108-000 = 2
        515-002 = 11
        169-002 = ETANOL)",
      .held = 0});
}
// 20,00 litres, with the decimals that the POS has announced. The host of this shop counts quantities with three.
TEST(GenericFuel, ThePosCountsItsOwnDecimals) {
  const struct {
    std::string request, steps, queries;
  } roads[] = {{"CRT 274-000=1", "", "21 ...\n21 ...PRODC:10,GASOLINA,20000,11980;..."},
      {"CRT", "clica Crédito", "21 ..."}, {"GEN 106-000=0", "", "21 ..."}};
  const std::string replies[][3] = {{",;", "11980|...PRODC:10,GASOLINA,20000,11980", "20,00"},
      {"10000,5990;", "5990|...PRODC:10,GASOLINA,10000,5990", "10"}};
  for (auto& road : roads)
    for (auto& [allowed, sent, answered] : replies)
      GoodDay({.request = road.request + " 003-000=119,80 275-000=1 515-001=10 169-001=GASOLINA 130-001=119,80 "
                                         "223-000=45210 228-000=ABC1234 018-000=1 515-000=2 534-001=2000",
          .host = "21 record 5 FUELCTRL:1;TCARTAO:7;PRODQ:2;EXP_QTD:3;PRODC:10,GASOLINA," + allowed,
          .steps = road.steps,
          .expected = road.queries + "\n56 held 0299||1|4|<track 2>|" + sent +
                      ";|...\nanswer 00 APROVADA\n534-001 = " + answered + "\nCNF\nconfirm ..."});
}
