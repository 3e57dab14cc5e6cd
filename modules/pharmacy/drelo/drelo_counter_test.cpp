#include "tests/counter/counter.h"

using namespace counter;

namespace {

std::string Mode(int mode) { return "ClienteTrn.ini [DRELO] HabilitaSeBalcaoSemTrivo=" + std::to_string(mode); }
const std::string kTable = "240:1 record Q 0240212    BANCO DO SUL                  OURO                345678USINA\n";
const std::string kProducts =
    " record 5 PRODX:Id=7891,D=DIPIRONA,VL=900,VT=1250,VR=800,Q=2,DS=28,ST=1,VD=100;Id=7892;\n";
const std::string kLoad = "240 185|||5|\n", kCpf = " 540-000=2 007-000=12345678909", kLogin = "digita ANA\r\r\r ; ";

TEST(Drelo, ConsultationInEachMode) {
  GoodDay({.request = "DRELO 106-000=1 107-000=4711",
      .host = kTable + "240:1 result 01\n240:2" + kProducts,
      .expected = kLoad + R"(
        240 185|||1|4711|3|
        answer 00 CONSULTA REALIZADA
        190-000 = 02
        301-001 = 12
        302-001 = BANCO DO SUL
        303-001 = OURO
        302-002 = USINA
        108-000 = 2
        169-001 = DIPIRONA
        139-001 = 900
        515-002 = 7892)",
      .held = 0});
  GoodDay({.settings = Mode(1),
      .request = "DRELO 106-000=1 107-000=4711",
      .host = kTable,
      .steps = "digita \r\r\r ; responde convênio inválido ; digita 2\r\r\r ; responde Tipo de Entrada ;"
               " digita 2\r6035740012345\r\r",
      .expected = kLoad + R"(
        240 185|||1|4711|1|6035740012345|12||
        answer 00 CONSULTA REALIZADA
        540-000 = 1
        302-001 = BANCO DO SUL)",
      .held = 0,
      .secrets = {"6035740012345"}});
  GoodDay({.settings = Mode(2),
      .request = "DRELO 106-000=1",
      .steps = "responde Farmácia não Habilitada",
      .expected = kLoad + "answer FF Finalizado pelo Operador"});
}

TEST(Drelo, Sale) {
  BadDays({.request = "DRELO 107-000=4711",
      .host = kTable + "240:2 record A 000000000042\n240:2" + kProducts,
      .steps = "clica Venda de Medicamentos ; escolhe USINA ; clica Confirma",
      .expected = kLoad + R"(
        240 held 185|||2|4711|3||345678|
        answer 00 APROVADA
        012-000 = 000000000042
        515-001 = 7891
        CNF
        confirm 240:2)"});
}
TEST(Drelo, TheSaleKeepsTheAgreementOfTheHolder) {
  BadDays({.settings = Mode(2),
      .request = "DRELO 106-000=2 107-000=4711" + kCpf,
      .host = kTable,
      .steps = "escolhe USINA ; clica Confirma",
      .expected = kLoad + R"(
        240 held 185|||2|4711|2|12345678909|345678|
        answer 00 APROVADA
        190-000 = 1
        CNF
        confirm 240:2)"});
}

TEST(Drelo, EffectuationAfterTheEligibility) {
  BadDays({.settings = Mode(2),
      .request = "DRELO 106-000=4" + kCpf,
      .host =
          kTable + "240:2 record A 4711\n240:2 record 5 CRM:1;TEL:1;TELD:1;CHQ4:1;\n" +
          "240:2 record Q 025TITULAR             MARIA DA SILVA                          "
          "USINA DO NORTE                          0012345010112310201    JOAO                                    02\n"
          "240:3" +
          kProducts,
      .steps =
          "digita 2\r\r ; digita 2\r123\rxx\r55X\r11\r3333444\r12\r\r ; responde Sigla do Estado ;"
          " digita sp\r\r\r\r\r\r ; responde Telefone ; digita 933334444\r\r\r ; responde entre 1 e 11 ; digita 1\r\r ;"
          " digita 7891\r42\rAAS 1,5-G\r1234\r900\r1000\r\r ; clica Confirma",
      .expected = kLoad + R"(
        240 185|||6|12|2|12345678909|
        240 held 185|||4|12|2||1|0000000007891|0000000042|AAS 1,5-G|1000|0001234|0000900|4711|2|SP||TELD:11|TEL:933334444|CHQ4:55X|CRM:123|
        answer 00 APROVADA
        106-000 = 4
        303-001 = TITULAR
        581-000 = MARIA DA SILVA
        254-000 = USINA DO NORTE
        241-000 = 0012345
        283-000 = 0101
        284-000 = 1231
        128-000 = 02
        515-001 = 7891
        216-001 = 42
        515-002 =
        108-000 =
        CNF
        confirm 240:3)"});
}
TEST(Drelo, AnEffectuationFromTheMenuIsNotAnsweredAsAnEligibility) {
  GoodDay({.settings = Mode(2),
      .request =
          "DRELO 107-000=4711 300-000=1 515-001=11 216-001=41 169-001=A 140-001=1234 138-001=900 191-001=2" + kCpf,
      .host = kTable,
      .steps = "clica 2 - Efetivação ; digita 2\r\r ; clica Confirma",
      .expected = kLoad + R"(
        240 185|||6|12|2|12345678909|
        240 held 185|||4|12|2||1|0000000000011|0000000041|A|0002|0001234|0000900|4711|9|||||||
        answer 00 APROVADA
        106-000 = 4
        CNF
        confirm 240:3)"});
}
TEST(Drelo, EffectuationOfThePosListForADependant) {
  GoodDay({.settings = Mode(1),
      .request =
          "DRELO 106-000=4 107-000=4711 538-000=11 128-000=2 298-001=1 299-001=JOAO 298-002=2 299-002=RITA 300-000=1"
          " 515-001=11 216-001=41 169-001=A 140-001=1234 138-001=900 191-001=2 515-002=22 216-002=42 191-002=1" +
          kCpf,
      .host = kTable + "240:2 record 5 PRODX:Id=22,Q=1;",
      .steps = "digita 2\r\r ; escolhe RITA ; clica Confirma ; ve 12,34 ; clica Confirma",
      .expected = kLoad + R"(
        240 held 185|||4|12|2|12345678909|2|0000000000011|0000000041|A|0002|0001234|0000900|0000000000022|0000000042||0001|||4711|9||2|||||
        answer 00 APROVADA
        299-001 = RITA
        300-000 = 1
        216-001 = 42
        216-002 =
        515-001 = 22
        515-002 =
        CNF
        confirm 240:2)"});
}

TEST(Drelo, CancelsTheSaleWhoseNumberIsTyped) {
  BadDays({.request = "DRELO 106-000=3 003-000=12,50 540-000=3",
      .steps = kLogin + "digita 14062024\r42\r\r",
      .expected = kLoad + R"(
        240 held 185|ADM:15062024;103000;;;;ANA;;;||3|3||1250|42|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:2)",
      .spared = {"240:2 part declined"}});  // a cancellation names the part that was sold
}
TEST(Drelo, CancellationOfASale) {
  GoodDay({.request = "DRELO 106-000=3 003-000=12,50 022-000=20240614 012-000=42 540-000=3",
      .host = "240:2 record A 43",
      .steps = kLogin,
      .expected = kLoad + R"(
        240 held 185|ADM:15062024;103000;;;;ANA;;;||3|3||1250|42|14062024|
        answer 00 APROVADA
        012-000 = 43
        CNF
        confirm 240:2)"});
}
static std::string SeventeenComeBack(const std::string& ofTheLast = "2") {  // a message takes sixteen
  std::string request = "DRELO 106-000=7 107-000=4711 111-000=17" + kCpf;
  for (int i = 1001; i <= 1017; ++i) {
    auto n = std::to_string(i).substr(1);
    request += " 515-" + n + "=" + n + " 191-" + n + "=" + (i < 1017 ? "2" : ofTheLast);
  }
  return request;
}
TEST(Drelo, SeventeenMedicinesComeBackInTwoMessages) {
  std::string sixteen, returned;
  for (int i = 1001; i <= 1016; ++i) {
    auto n = std::to_string(i).substr(1);
    sixteen += "0000000000" + n + "|0002|", returned += "Id=" + n + ",Q=2;";
  }
  std::string head = "240 held 185|ADM:15062024;103000;;;;ANA;;;||7|12|2|12345678909|4711|";
  BadDays({.request = SeventeenComeBack(),
      .host = kTable + "240:2 record 5 PRODX:" + returned + "\n240:3 record 5 PRODX:Id=017,Q=1;Id=018;",
      .steps = kLogin + "digita 2\r\r ; clica Confirma",
      .expected = kLoad + head + "16|" + sixteen + "\n" + head + R"(1|0000000000017|0002|
        answer 00 APROVADA
        515-001 = 001
        515-017 = 017
        191-017 = 1
        515-018 =
        CNF
        confirm 240:2
        confirm 240:3)",
      .held = 2});
}
TEST(Drelo, WhatTheHostNamesOfSeventeenHasNoGaps) {
  GoodDay({.request = SeventeenComeBack(),
      .host = kTable + "240:2 record 5 PRODX:Id=001,Q=2;\n240:3 record 5 PRODX:Id=017,Q=1;",
      .steps = kLogin + "digita 2\r\r ; clica Confirma",
      .expected = kLoad + R"(240 held ...
        240 held ...
        answer 00 APROVADA
        515-001 = 001
        515-002 = 017
        191-002 = 1
        515-017 =
        CNF
        confirm 240:2
        confirm 240:3)",
      .held = 2});
}

TEST(Drelo, WhatComesBackNobodyKnowsWhereAMedicineHasNoCode) {
  GoodDay({.request = "DRELO 106-000=7 107-000=4711 111-000=2 515-001=11 191-001=2 515-002=22 191-002=1" + kCpf,
      .host = kTable + "240:2 record 5 PRODX:Q=1;",
      .steps = kLogin + "digita 2\r\r ; clica Confirma",
      .expected = kLoad + "240 held ...\nundo 240:2\nanswer FF Lista de produtos incorreta"});
}
TEST(Drelo, ASecondMessageThatCannotBeSentUndoesTheFirst) {
  GoodDay({.request = SeventeenComeBack("12345"),
      .host = kTable,
      .steps = kLogin + "digita 2\r\r ; clica Confirma",
      .expected = kLoad + "240 held ...\nundo 240:2\nanswer 255 Dado longo demais",
      .held = 0});
}

TEST(Drelo, WithoutAgreementsNothingFollowsTheTable) {
  GoodDay({.request = "DRELO 106-000=2 107-000=4711", .expected = kLoad + "answer FF Erro sem Tabela de Convênios"});
  GoodDay({.settings = Mode(1),
      .request = "DRELO 106-000=3 003-000=12,50 022-000=14062024 012-000=42" + kCpf,
      .expected = kLoad + "answer FF Erro sem Tabela de Convênios"});
  GoodDay({.request = "DRELO 106-000=2",
      .host = "240 refuse 05 FORA DO AR",
      .steps = "responde Tabela de Convênios",
      .expected = kLoad + "answer FF FORA DO AR"});
}
TEST(Drelo, AHolderWhoIsRefusedLeavesTheMenuForAnotherOperation) {
  GoodDay({.settings = Mode(2),
      .request = "DRELO 107-000=4711" + kCpf,
      .host = kTable + "240:2 refuse 05 INELEGIVEL",
      .steps = "clica 2 - Efetivação ; digita 22\r\r ; clica Venda de Medicamentos ; digita 2\r\r",
      .expected = kLoad + R"(
        240 185|||6|345678|2|12345678909|
        240 held 185|||2|4711|2|12345678909|12|
        answer 00 APROVADA
        CNF
        confirm 240:3)"});
}

// The host has ten columns for the POS's own code, which the POS alone reads.
TEST(Drelo, ALongCodeOfThePosIsNoReasonToRefuse) {
  GoodDay({.request = "DRELO 106-000=4 107-000=4711 300-000=1 515-001=11 216-001=0078912345678 169-001=A 191-001=2",
      .host = kTable + "240:2 record 5 PRODX:Id=11,Q=2;",
      .steps = "clica Confirma",
      .expected = kLoad + R"(
        240 held 185|||4||3||1|0000000000011|7891234567|A|0002|||4711|9|||||||
        answer 00 APROVADA
        216-001 = 0078912345678
        CNF
        confirm 240:2)"});
}

const std::string kOneMedicine =
    "DRELO 106-000=4 107-000=4711 300-000=1 515-001=11 216-001=41 169-001=A 140-001=12,34 138-001=9,00";
TEST(Drelo, TwelvePiecesAreTwelveWhateverTheirDecimals) {
  GoodDay(
      {.request = kOneMedicine + " 191-001=12,00", .host = kTable, .steps = "clica Confirma", .expected = kLoad + R"(
        240 held 185|||4||3||1|0000000000011|0000000041|A|0012|0001234|0000900|4711|9|||||||
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
TEST(Drelo, AMedicineWithoutItsQuantityIsNotSold) {  // the consultation names it in 534-001, a sale wants it in 191-001
  GoodDay({.request = kOneMedicine + " 534-001=2",
      .host = kTable,
      .expected = kLoad + "answer FF Lista de produtos incorreta"});
  GoodDay({.request = "DRELO 106-000=7 107-000=4711 111-000=1 515-001=11 534-001=2" + kCpf,
      .host = kTable,
      .steps = kLogin + "digita 2\r\r",
      .expected = kLoad + "answer FF Lista de produtos incorreta"});
}

}  // namespace
