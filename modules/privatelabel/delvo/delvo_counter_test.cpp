#include "modules/privatelabel/template/counter_cases.h"

const std::string kOperation = "TRN 003-000=12,50 542-000=0140 563-000=92 106-000=";

TEST(Delvo, Purchase) {
  BadDays({.request = kOperation + "1 018-000=3 597-000=5,00",
      .host = "240 record A 4711",
      .steps = R"(digita 11\r2345678\r31\r\r ; responde Celular inválido ; digita 23456789\r\r\r)",
      .expected = R"(
        21 0140||1|001123456789||1250|||||1|||MAID:1|
        240 held 0140||1|1|1123456789|1250|<pin 1234>24|
        answer 00 APROVADA
        012-000 = 4711
        018-000 = 1
        597-000 =
        CNF
        confirm 240:1)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("**-********"), std::string::npos);  // its log hides digits
      }});
}
TEST(Delvo, CancellationOfATelephoneThatTheCustomerCorrects) {
  BadDays({.request = kOperation + "2 012-000=77 022-000=14062024",
      .pinpad = "confirma st=8",
      .steps = R"(digita 11\r23456780\r\r ; sem 23456780 ; digita 11\r23456789\r\r)",
      .expected = "240 held 0140||2|1123456789|1250|77|1406|\nanswer 00 APROVADA\nCNF\nconfirm 240:1"});
}
TEST(Delvo, AnAreaCodeWithItsZeroIsNoPartOfTheTelephone) {
  GoodDay({.request = kOperation + "2 012-000=77 022-000=14062024 538-000=011 539-000=23456789",
      .expected = "240 held 0140||2|1123456789|1250|77|1406|\nanswer 00 APROVADA\nCNF\nconfirm 240:1"});
}
TEST(Delvo, Refusals) {
  GoodDay({.request = kOperation + "1 538-000=11 539-000=23456789 234-000=3",
      .steps = "responde Benefício Inválido ; clica Retorna",
      .expected = "answer 255 Finalizado pelo Operador"});
  GoodDay({.request = kOperation + "3", .expected = "answer FF Tipo de Transação Inválida"});
}
