// Sales with credit, debit and fuel cards, and their cancellation.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kHost = "21 network 0021 ; ", kSale = "CRT 003-000=90,00", kDebit = "clica Débito ; ",
                  kLogIn = "ve Autorização ; digita ANA\r\r\r ; ";
const Case kCredit = {.request = kSale + " 018-000=1 103-000=00001", .host = kHost, .expected = R"(
        21 ...
        56 held 0021||1|4|<track 2>|9000|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"};

TEST(Vuldra, Credit) { BadDays(kCredit); }
TEST(Vuldra, TakesNoDownPaymentThatTheHostDoesNotHearOf) {
  GoodDay({.request = kCredit.request + " 597-000=20,00", .host = kHost, .expected = R"(
        21 ...
        56 held 0021||1|4|<track 2>|9000|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        597-000 =
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, CreditIsCancelled) {
  BadDays({.before = {kCredit},
      .request = "CNC 003-000=90,00 012-000={012-000} 022-000={022-000}",
      .host = kHost + "54 record Q 010000000001500",  // the part that was sold
      .steps = kLogIn + "clica Crédito",
      .expected = R"(
        21 ...
        54 held 0021|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|000001<04>1506||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"});
  for (const std::string balance : {"010000000100000", "01000000000150001"})  // and a longer record is none
    GoodDay({.before = {kCredit},
        .request = "CNC 003-000=90,00 012-000={012-000} 022-000={022-000}",
        .host = kHost + "54 record Q " + balance,
        .steps = kLogIn + "clica Crédito",
        .expected = "21 ...\n54 held ...\nanswer 00 APROVADA\n243-000 =\nCNF\nconfirm ..."});
}
TEST(Vuldra, TooManyInstalmentsOfThePosMayBeCorrected) {
  GoodDay({.request = kSale + " 018-000=12",
      .host = kHost + "21 field 10119 10 ; 21 field 10160 1",
      .steps = "clica Crédito ; clica Parcelado Adm ; digita 1000\r\r ; responde Excede Parcelas ; digita 10\r\r\r",
      .expected = R"(
        21 ...
        56 held 0021||1|6|<track 2>|9000|10|||0|1000|<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, WhatIsLeftOnTheCardIsOffered) {
  auto host = kHost + "56 record Q 010000000001500";
  GoodDay({.request = kCredit.request, .host = host, .steps = "sim 15,00", .expected = R"(
        21 ...
        56 held 0021||1|4|<track 2>|9000|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        243-000 = 15,00
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.request = kCredit.request, .host = host, .steps = "nao 15,00", .expected = R"(
        21 ...
        56 held 0021||1|4|<track 2>|9000|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        undo 56:1 |||VLDISP:0
        answer FF Finalizado pelo Operador)"});
  GoodDay({.request = kCredit.request, .host = kHost + "56 record Q 010000000015000", .expected = R"(
        21 ...
        56 held 0021||1|4|<track 2>|9000|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        243-000 =
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});  // that is enough
  for (const std::string longer : {"01000000000150001", "010SALDO DISPONIVEL 15,00"})
    GoodDay({.request = kCredit.request,
        .host = kHost + "56 record Q " + longer,  // is no offer
        .expected = "21 ...\n56 held ...\nanswer 00 APROVADA\n243-000 =\nCNF\nconfirm ..."});
  GoodDay({.request = kSale + " 018-000=3",  // nor is it compared with a down payment
      .host = kHost + "21 field 10160 1 ; 56 record Q 01000000000050001",
      .steps = R"(clica Crédito ; clica Parcelado Adm ; digita 1000\r\r)",
      .expected = "21 ...\n56 held ...\nanswer 00 APROVADA\n243-000 =\nCNF\nconfirm ..."});
  GoodDay({.request = kSale + " 018-000=3",  // nor do the instalments follow it
      .host = kHost + "21 field 10132 45 ; 38 record Q 01000000000150001",
      .steps = kDebit + "clica Parcelado ; nao Primeira Parcela ; digita \r\r",
      .expected = "21 ...\n38 held ...\nanswer 00 APROVADA\n020-001 = 3000\n243-000 =\nCNF\nconfirm ..."});
  GoodDay({.request = kCredit.request,
      .host = host + " ; 56 refuse 51 SALDO INSUFICIENTE",
      .expected = "21 ...\n56 held ...\nanswer 51 SALDO INSUFICIENTE"});
}
TEST(Vuldra, TheHolderIsIdentifiedAndTheSaleSentAgain) {
  GoodDay({.request = kCredit.request, .host = kHost + "56:1 refuse 77 ; 56:1 record 5 CNFP001:01;", .expected = R"(
        21 ...
        56 held 0021||1|4|<track 2>|9000|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        56 held 0021||1|4|<track 2>|9000|1|||0||<pin 1234>24|||1|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:2 |||DPCHIP:07040<chip 2>;)"});
}

TEST(Vuldra, Debit) {
  BadDays({.request = kSale, .host = kHost, .steps = kDebit + "clica À Vista", .expected = R"(
        21 ...
        32 held 0021||9000|<track 2>|<pin 1234>24||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, DebitInInstalments) {
  BadDays({.request = kSale + " 018-000=3",
      .host = kHost + "21 field 10132 45",
      .steps = kDebit + "clica Parcelado ; nao Primeira Parcela ; digita \r\r",
      .expected = R"(
        21 ...
        38 held 0021||9000|<track 2>|<pin 1234>24|2<04>45<04>3<04>0|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-001 = 30072024
        CNF
        confirm 38:1 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.request = kSale,  // the host proposes none, and the operator may not change what it does propose
      .host = kHost + "21 record 4 18 ; 21 field 10131 00 ; 21 record 5 PCNF:0;",
      .steps = kDebit + "clica 1 Minuto ; digita 4\r\r",
      .expected = R"(
        21 ...
        37 held 0021||9000|<track 2>|<pin 1234>24|4|TCARTAO:4|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 37:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, AfterTheShopHasTakenTheRiskTheSecondReplyCounts) {
  auto host = kHost + "21 field 10121 20240715 ; 34:1 result 01 ; 34:1 record V SC0615103000",
       steps = kDebit + "clica Pré-Datado ; digita 20062024\r\r ; responde Inversão ; " + kLogIn + "sim ASSUME";
  BadDays({.request = kSale,
      .host = host,
      .steps = steps,
      .expected = R"(
        21 ...
        34 held 0021||9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        undo 34:1
        34 held 0021|ADM:15062024;103000;;;;ANA;;;|9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 0 APROVADA
        CNF
        confirm 34:2 |||DPCHIP:07040<chip 2>;)",
      .survives = {"34:1 refused"}});  // that is the refusal whose risk the shop takes
  GoodDay({.request = kSale, .host = host + " ; 34:2 refuse 51 SEM SALDO", .steps = steps, .expected = R"(
        21 ...
        34 held 0021||9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        undo 34:1
        34 held 0021|ADM:15062024;103000;;;;ANA;;;|9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 51 SEM SALDO)"});
}
TEST(Vuldra, TheBalanceIsShownOnThePinpad) {
  GoodDay({.request = "ADM 003-000=77,00",
      .host = kHost + "21 record 4 4 ; 41 field 20203 SALDO DISPONIVEL      R$ 150,00",
      .steps = "clica Outras ; clica Débito ; responde Verificacao do Saldo",
      .expected = R"(
        21 ...
        41 0021||<track 2>|<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0,
      .then = [](const Seen& seen) { EXPECT_NE(seen.pinpad.find("150,00"), std::string::npos); }});
}

const std::string kFuel =
                      kSale + " 274-000=1 515-001=101 534-001=20 130-001=0599 223-000=45210 226-000=7 228-000=ABC1234",
                  kFuelCard = kHost + "21 record 5 TCARTAO:6;KM:1;PRODC:101,GASOLINA,20,1000;102,ETANOL,5,550;";

TEST(Vuldra, AFuelSaleCarriesAllItsProducts) {
  BadDays({.request = "CRT 003-000=17,50 274-000=1 275-000=1 515-001=101 534-001=20 130-001=0060 515-002=102 534-002=5 "
                      "130-002=0110 223-000=45210",
      .host = kFuelCard + "PRODQ:2;PERG:0012,Frota,0,1,7;",
      .steps = "ve Frota ; digita 33\r\r",
      .expected = R"(
        21 ||7|<track 2>||1750|CREDITO TESTE||03|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|DPCHIP:07032<chip 0>;|
        32 held 21||1550|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:101,GASOLINA,20,1000;102,ETANOL,5,550;|PERG:0012,33,0;|KM:45210;|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        003-000 = 1550
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, TheOperatorChoosesAmongTheFuels) {
  GoodDay({.request = kFuel, .host = kFuelCard + "PRODQ:1;", .steps = "digita 2\r ; clica Confirma", .expected = R"(
        21 ...
        32 held 21||9000|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:102,ETANOL,5,550;||KM:45210;|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.request = kFuel, .host = kFuelCard + "PRODQ:1;", .steps = "ve ETANOL ; clica Retorna", .expected = R"(
        21 ...
        answer FF Finalizado pelo Operador)"});
}
TEST(Vuldra, TheFuelsOfThePosGoWhereTheHostOffersNone) {
  GoodDay({.request = kFuel + " 515-002=102 534-002=5 130-002=0399",
      .host = kHost + "21 record 5 TCARTAO:6;",
      .expected = R"(
        21 ...
        32 held 21||9000|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:101,,20,0599;102,,5,0399;|||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}

TEST(Vuldra, AFuelHasFourItemsWhateverItsDecimals) {  // a comma would make more of them
  const std::pair<std::string, std::string> kPosAndHost[] = {{"534-001=45,123 130-001=5,99", "FUELCTRL:1;"},
      {"534-001=45123 130-001=599", "FUELCTRL:1;EXP_QTD:3;PRODC:101,,45123,599;PRODQ:1;"}};
  for (auto& [lines, host] : kPosAndHost)
    GoodDay({.request = kSale + " 274-000=1 515-001=101 " + lines,
        .host = kHost + "21 record 5 TCARTAO:6;" + host,
        .expected = R"(
        21 ...
        21 ...PRODC:101,,45123,599;...
        32 held 21||9000|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:101,,45123,599;|||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        534-001 = 45,123
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, TheHostCountsTheDecimalsOfAFuelAsThePosSaysThem) {  // a litre for 5,99 does not cost 0,599
  GoodDay({.request = kSale + " 274-000=1 513-000=3 515-001=101 534-001=15,1 130-001=5,99",
      .host = kHost + "21 record 5 TCARTAO:6;FUELCTRL:1;EXP_QTD:3;",
      .expected = R"(
        21 ...
        21 ...
        32 held 21||9000|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:101,,15100,5990;|||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        130-001 = 5,99
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, FortyFiveLitresAreNotSoldForThePriceOfOne) {
  GoodDay({.request = "CRT 003-000=269,55 274-000=1 275-000=1 515-001=101 534-001=45 130-001=599",
      .host = kHost + "21 record 5 TCARTAO:6;PRODC:101,GASOLINA,45,599;PRODQ:1;",
      .expected = R"(
        21 ...
        32 held 21||26955|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:101,GASOLINA,45,599;|||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, NorWhenItHasThousandths) {
  GoodDay({.request = "CRT 003-000=269,96 274-000=1 275-000=1 515-001=101 534-001=45 130-001=5,999",
      .host = kHost + "21 record 5 TCARTAO:6;PRODC:101,GASOLINA,,;PRODQ:1;",
      .expected = "21 ...\n32 held 21||26996|...\nanswer 00 APROVADA\n003-000 = 26996\nCNF\nconfirm ..."});
}
TEST(Vuldra, AFuelWithoutAValueIsNotGivenAway) {  // the others' sum must not replace the amount
  GoodDay({.request = kFuel + " 275-000=1 108-000=2 515-002=102 534-002=5",
      .host = kHost + "21 record 5 TCARTAO:6;",
      .expected = R"(
        21 ...
        32 held 21||9000|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:101,,20,0599;102,,5,;|||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}

TEST(Vuldra, AFuelSaleNeedsCodeValueAndQuantity) {
  const std::pair<std::string, std::string> kLacking[] = {{"", "Código do Produto inválido"},
      {" 515-001=101", "Valor do Produto Inválido"}, {" 515-001=101 130-001=0599", "Quantidade de Produto inválida"}};
  for (auto& [lines, refusal] : kLacking)
    GoodDay({.request = kSale + " 274-000=1 103-000=00001" + lines,
        .host = kFuelCard,
        .expected = "21 ...\nanswer FF " + refusal});
  GoodDay({.request = kSale + " 274-000=1 103-000=00001 515-001=101 130-001=0599 534-001=20 515-003=103",
      .expected = "answer 255 Código do Produto inválido"});  // the third line would be left out
}
TEST(Vuldra, TheCustomersAnswerIsNotTakenForThePin) {
  GoodDay({.request = kFuel, .host = kHost + "21 record 5 TCARTAO:6;PERG:0013,Motorista,1,1,7;", .expected = R"(
        21 ...
        32 held 21||9000|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:101,,20,0599;|PERG:0013,<pin 1234567>,1;||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, NoOtherCardTakesThePlaceOfTheOneThatPays) {  // the chip that pays stays in the pinpad
  GoodDay({.request = kCredit.request,
      .host = kHost + "21 record 5 PERG:0013,Motorista,2,1,37;",
      .pinpad = "cartao t2=4000000000000002=30122010000000000000 ; cartao t2=5111111111111118=30122010000000000000",
      .expected = R"(
        21 ...
        56 held 0021||1|4|<track 2>|9000|1|||0||<pin 1234>24|||NUMCRP:7848562971845239;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, AQuestionThatOnlyAnotherCardCouldAnswerStaysOpen) {
  GoodDay({.request = kFuel,
      .host = kHost + "21 record 5 TCARTAO:6;PERG:0012,Frota,0,1,7;PERG:0013,Motorista,2,1,37;",
      .steps = "ve Frota ; digita 33\r\r",
      .expected = R"(
        21 ...
        32 held 21||9000|<track 2>|<pin 1234>24||FUELCTRL:1;|PRODC:101,,20,0599;|PERG:0012,33,0;PERG:0013,,2;||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, AFuelSaleIsCancelled) {
  GoodDay({.request = "CNC 003-000=90,00 012-000=77 022-000=14062024 274-000=1",
      .host = kHost + "21 record 5 TCARTAO:6;",
      .steps = kLogIn,
      .expected = R"(
        21 ...
        35 held 0021|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1406||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 35:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Vuldra, TheDaysStatisticsLeaveTheSaleAsItIs) {
  GoodDay({.settings = "Cliente.ini [EstatisticaPinpad] Realiza=sim",
      .request = kCredit.request,
      .host = kHost,
      .expected = R"(
        21 ...
        240 0021||39||SIMULADO ...
        56 held 0021||1|4|<track 2>|9000|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.File("Cliente.ini").find("Ultima=15062024"), std::string::npos);
      }});
}

TEST(Vuldra, WhatItDoesNotServe) {
  GoodDay({.request = "PRE 003-000=90,00", .host = kHost, .expected = R"(
        21 ...
        answer FF ATENÇÃO: Não há tratamento para essa solicitação.)"});
  GoodDay({.request = kCredit.request, .host = kHost + "21 record 5 TCARTAO:7;", .expected = R"(
        21 ...
        answer FF Tipo de venda não definido)"});
  GoodDay({.request = "ADM", .host = kHost, .steps = "clica Outras ; clica Crédito", .expected = R"(
        21 ...
        answer FF Operação Não Permitida.)"});
  GoodDay({.request = "ADM", .host = kHost, .steps = "clica Outras ; clica Débito", .expected = R"(
        21 ...
        answer FF Finalizado pelo Operador)"});
}
