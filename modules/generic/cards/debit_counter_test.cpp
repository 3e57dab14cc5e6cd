// Debit sales that are paid later, or with a prepaid card.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kSale = "CRT 003-000=90,00", kDebit = "clica Débito ; ",
                  kSupervisor = "ve Autorização ; digita ANA\r\r\r";
const std::string kTerm = "21 field 10121 20240715", kRisk = kTerm + " ; 34 result 01 ; 34 record V SC0615103000";

TEST(GenericDebit, PreDated) {
  BadDays({.request = kSale + " 019-001=16062024 019-002=17062024",  // of a plan: here the operator names the only day
      .host = kTerm + " ; 21 field 10148 10001",
      .steps = kDebit + "clica Pré-Datado ; digita 31022024\r\r\r ; responde Data inválida ; digita 20062024\r2\r\r",
      .expected = R"(
        21 ...
        34 held 0299||9000|20240620|<track 2>|<pin 1234>24|0|||G:2|NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-001 = 20062024
        019-002 =
        CNF
        confirm 34:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericDebit, PreDatedPaysOutNoCash) {  // its message could not tell the host of any
  GoodDay({.request = kSale + " 280-000=50,00",
      .host = kTerm + " ; 21 field 10126 2222222222222222222",
      .steps = kDebit + "clica Pré-Datado ; digita 20062024\r\r",
      .expected = R"(
        21 ||1|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        34 held 0299||9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        280-000 =
        CNF
        confirm 34:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericDebit, APartOfAPreDatedSaleIsNoSale) {
  GoodDay({.request = kSale,
      .host = kTerm + " ; 34 record Q 010000000001000",
      .steps = kDebit + "clica Pré-Datado ; digita 20062024\r\r",
      .expected = R"(
        21 ||1|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        34 held 0299||9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        undo 34:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(GenericDebit, TheShopTakesTheRisk) {
  BadDays({.request = kSale,
      .host = kRisk,
      .steps = kDebit + "clica Pré-Datado ; digita 20062024\r\r ; responde Inversão ; " + kSupervisor + " ; sim ASSUME",
      .expected = R"(
        21 ...
        34 held 0299||9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 0 APROVADA
        003-000 = 9000
        CNF
        confirm 34:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericDebit, TheShopDoesNot) {
  GoodDay({.request = kSale,
      .host = kRisk,
      .steps = kDebit + "clica Pré-Datado ; digita 20062024\r\r ; responde Inversão ; " + kSupervisor + " ; nao ASSUME",
      .expected = R"(
        21 ...
        34 held 0299||9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        undo 34:1
        answer FF Finalizado pelo Operador)"});
}
TEST(GenericDebit, ByTheShopWithAFirstPayment) {
  BadDays({.request = kSale + " 018-000=3",
      .host = "21 field 10132 30",
      .steps = kDebit + "clica Parcelado ; sim Primeira Parcela ; digita \r1\r\r",
      .expected = R"(
        21 ...
        36 held 0299||9000|<track 2>|<pin 1234>24|2<04>30<04>3<04>1|NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-001 = 15062024
        019-002 = 15072024
        020-003 = 3000
        CNF
        confirm 36:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericDebit, APartHasInstalmentsOfItsOwn) {
  GoodDay({.request = kSale + " 244-000=1 018-000=3",
      .host = "21 field 10132 30 ; 36 record Q 010000000006001",
      .steps = kDebit + "clica Parcelado ; sim Primeira Parcela ; digita \r1\r\r ; sim 60,01",
      .expected = R"(
        21 ...
        36 held 0299||9000|...
        answer 00 APROVADA
        019-001 = 15062024
        019-003 = 15082024
        020-001 = 2001
        020-003 = 2000
        243-000 = 60,01
        CNF
        confirm 36:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericDebit, ADownPaymentAboveThePartIsNoPlan) {
  GoodDay({.request = kSale + " 244-000=1",
      .host = "40 record Q 010000000006000",
      .steps = kDebit + "clica 4 - CDC ; digita 3\r\r7000\r\r",
      .expected = R"(
        21 ...
        40 held 0299||9000|<track 2>|<pin 1234>24|7000|3|...
        undo 40:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(GenericDebit, ByTheShopAllOnOneDay) {
  // No fee is asked for, whatever the terminal allows: this message could not tell the host of any.
  for (std::string taxa : {"", " ; 21 field 10148 101 ; 21 field 10120 1000"})
    GoodDay({.request = kSale + " 018-000=3",
        .host = "21 record 5 XINTPARC:1;" + taxa,
        .steps = kDebit + "clica Parcelado",
        .expected = R"(
        21 ...
        38 held 0299||9000|<track 2>|<pin 1234>24|2<04><04>3<04>0|NUMCRP:3848673093068564;ENTRYMD:1||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 38:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericDebit, ByTheAdministrator) {
  BadDays({.request = kSale,
      .host = "21 record 5 NCDC:6;",
      .steps = kDebit + "clica 4 - CDC ; digita 7\r\r9001\r\r ; responde Excede Parcelas ; digita 6\r\r\r\r ; " +
               "responde Valor da Entrada ; digita 1000\r\r",
      .expected = R"(
        21 ...
        40 held 0299||9000|<track 2>|<pin 1234>24|1000|6|150624|||NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 40:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericDebit, ADownPaymentOfThePosAboveTheSaleIsTypedAnew) {
  GoodDay({.request = kSale + " 597-000=90,01",
      .steps = kDebit + "clica 4 - CDC ; digita 7\r\r\r ; responde Valor da Entrada ; digita 1000\r\r",
      .expected = "21 ...\n40 held ...|1000|7|150624|...\nanswer 00 APROVADA\nCNF\nconfirm ..."});
}
TEST(GenericDebit, AMaximumOfZeroInstalmentsIsNone) {
  GoodDay({.request = kSale,
      .host = "21 record 5 NCDC:00;",
      .steps = kDebit + "clica 4 - CDC ; digita 7\r\r1000\r\r",
      .expected = "21 ...\n40 held ...|1000|7|150624|...\nanswer 00 APROVADA\nCNF\nconfirm ..."});
}
TEST(GenericDebit, TheQuestionsOfAnOptionThatIsGivenUpAreNotSent) {
  GoodDay({.request = kSale,
      .host = "21 record Q 031042PERG:0012,Odometro,10101,1,7;",
      .steps = kDebit + "clica 4 - CDC ; ve CDC ; clica Retorna ; clica À Vista",
      .expected = R"(
        21 ...
        32 held 0299||9000|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericDebit, AQueryLeavesTheSaleAsItWasAsked) {
  GoodDay({.request = kSale,
      .steps =
          kDebit +
          "clica Consulta CDC ; digita 4\r\r500\r\r ; ve Imprime ; clica Retorna ; clica 4 - CDC ; digita 2\r\r\r\r",
      .expected = R"(
        21 ...
        39 0299||9000|<track 2>|<pin 1234>24||4|150624|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        21 ...
        40 held 0299||9000|<track 2>|<pin 1234>24||2|150624|||NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        018-000 = 2
        CNF
        confirm 40:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericDebit, AGiftCard) {
  BadDays({.request = kSale,
      .host = "21 record 4 11",
      .pinpad = "cartao tipo=00",
      .steps = kDebit + "clica Presente",
      .expected = R"(
        21 ...
        32 held 0299||9000|<track 2>|<pin 1234>24|||TCARTAO:1|ENTRYMD:1|
        answer 00 APROVADA
        CNF
        confirm 32:1)"});
}
TEST(GenericDebit, ThePriceOfAUnitIsAnsweredInCents) {
  for (std::string price : {"518-001=5,999", "518-001=5999 513-000=3"})
    GoodDay({.request = "CRT 003-000=90,00 515-001=789 534-001=15,00 " + price,
        .host = "21 record 4 22;83 ; 21 record 5 "
                "PRODQ:2;LPERG:1116,Codigo,3,1,13,N#1027,Qtde,3,1,3,N#1028,Valor,3,1,6,N;",
        .pinpad = "cartao tipo=00",
        .steps = kDebit + "clica Pré-Pago ; escolhe Virtual ; clica Confirma",
        .expected = "21 ...\n32 held ...LPERG:1116,789#1027,15#1028,599||\nanswer 00 APROVADA\nCNF\nconfirm 32:1"});
}
TEST(GenericDebit, APrepaidCardWithProducts) {
  BadDays({.request = kSale + " 515-001=781 534-001=2 518-001=1500 515-002=790 534-002=1 518-002=6000",
      .host = "21 record 4 22;83 ; 21 record 5 "
              "DOC:1;PRODQ:2;LPERG:1116,Codigo,3,1,13,N#1027,Qtde,3,1,3,N#1028,Valor,0,1,6,N;",
      .pinpad = "cartao tipo=00",
      .steps = kDebit + "clica Pré-Pago ; digita 12345678909\r ; escolhe Virtual ; clica Confirma ; ve Valor ; digita "
                        "1500\r\r ; ve Valor ; digita 6000\r\r",
      .expected = R"(
        21 ...
        32 held 0299||9000|<track 2>|<pin 1234>24|||DOC:12345678909|TCARTAO:1|ENTRYMD:1||LPERG:1116,781#1027,2#1028,1500;LPERG:1116,790#1027,1#1028,6000||
        answer 00 APROVADA
        CNF
        confirm 32:1)"});
}
