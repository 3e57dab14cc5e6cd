#include "modules/privatelabel/template/counter_cases.h"

static Case Ours(Case c) { return Of("0173", c); }

TEST(Cavra, ABalanceInsideASaleIsNotItsAnswer) {
  BadDays(Ours({.request = "CRT 003-000=12,50",
      .host = kWithPin,
      .pinpad = kStripe + " ; " + kStripe,
      .steps = "clica Crédito ; clica Consulta Saldo ; ve CONSULTA DE TESTE ; clica Retorna ; clica À Vista",
      .expected = R"(
        21 ...
        29 173||<track 2>|<pin 1234>24||
        21 ...
        56 held 173||1|4|<track 2>|1250|1|||0||<pin 1234>24|||
        answer 00 APROVADA
        CNF
        confirm 56:1)"}));
}
TEST(Cavra, InstalmentsLeaveOnlyTheBalanceAndAreRefused) {
  GoodDay(Ours({.request = "CRT 003-000=12,50 018-000=3",
      .steps = "clica Crédito ; clica Retorna",
      .expected = "21 ...\n29 173||<track 2>|||\nanswer FF Finalizado pelo Operador\n029-001 ="}));
}
TEST(Cavra, BalanceOnItsOwn) {
  GoodDay(Ours({.request = "ADM 003-000=12,50",
      .steps = "clica Outras ; clica Crédito",
      .expected = "21 ...\n29 173||<track 2>|||\nanswer 00 CONSULTA REALIZADA\n003-000 =\n029-001 = CONSULTA DE TESTE",
      .held = 0}));
}
TEST(Cavra, Cancellation) {
  BadDays(Ours({.request = kEarlierSale, .steps = kLogIn + "clica Crédito", .expected = R"(
        21 ...
        54 held 173|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>1406||
        answer 00 APROVADA
        CNF
        confirm 54:1)"}));
}
