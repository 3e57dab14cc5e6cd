// What the generic module does without a card.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kLogIn = "ve Autorização ; digita ANA\r\r\r ; ";

TEST(GenericFunction, AnEarlierReceipt) {
  BadDays({.settings = "Modulo.ini [0189] reimpespecial=1 ; NomeRede=Loja",
      .request = "ADM 012-000=77 022-000=14062024",
      .host = "246:1 record 5 FLUXOPERG:0007,Matricula,0,1,8,N;",
      .steps = "clica Reimpressão ; " + kLogIn +
               "escolhe Loja ; clica Confirma ; ve NSU ; digita \r\r ; ve Matricula ; digita 4711\r\r",
      .expected = R"(
        246 189|ADM:15062024;103000;;;;ANA;;;|3|70|77|0614||
        246 189|ADM:15062024;103000;;;;ANA;;;|3|71|LPERG:0007,4711;|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(GenericFunction, TestOfThePinpad) {
  BadDays({.request = "S55 106-000=39",
      .steps = "clica Teste ; " + kLogIn + "digita 18\r\r",
      .expected = R"(
        240 0018|ADM:15062024;103000;;;;ANA;;;|38||SIM0001||||||
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(GenericFunction, StatisticsOfThePinpad) {
  GoodDay({.request = "S55 106-000=39",
      .steps = "clica Estatística ; " + kLogIn + "digita 18\r\r",
      .expected = R"(
        240 0018|ADM:15062024;103000;;;;ANA;;;|39||SIMULADO            SIM0001             SIMULADO            1.00                1.081.00            Trivo               Client Trivo        Automacao Comercial PDV                 000000000000000000000000000000||||||
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(GenericFunction, FlashSale) {
  GoodDay({.request = "S18 106-000=0 003-000=21,50 190-000=2 297-001=1,50 297-002=20,00",
      .expected = R"(
        85 ||0|2150|2|150|2000|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
