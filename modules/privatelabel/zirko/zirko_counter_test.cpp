#include "modules/privatelabel/template/counter_cases.h"

static Case Ours(Case c) { return Of("0146", c); }

TEST(Zirko, CreditSaleChosenInTheMenu) {
  BadDays(Ours({.request = "CRT 003-000=12,50",
      .host = kWithPin,
      .steps = R"(clica Crédito ; clica Parcelado Adm ; digita 3\r\r)",
      .expected = R"(
        21 ...
        56 held 0146||1|3|<track 2>|1250|3|||0|0|<pin 1234>24|||
        answer 00 APROVADA
        017-000 = 1
        CNF
        confirm 56:1)"}));
}
TEST(Zirko, InstalmentsFeeAndDownPayment) {
  GoodDay(Ours({.request = "CRT 003-000=90,00 017-000=0",
      .host = "21 field 10148 001 ; 21 field 10120 1000 ; 21 field 10118 1 ; 21 field 10119 12 ; 21 field 10160 1 ; "
              "21 record 5 VLENT:1",
      .steps = R"(clica Crédito ; digita 901\r1\r1000\r\r ; responde Excede Taxa
        digita 900\r\r\r\r ; responde mín.:(2) Nº max.:(12)
        digita 13\r\r\r ; responde Excede Parcelas ; digita 12\r\r\r)",
      .expected = R"(
        21 ...
        56 held 0146||1|7|<track 2>|9000|12|900||0|1000||||
        answer 00 APROVADA
        CNF
        confirm 56:1)"}));
}
TEST(Zirko, ASingleOptionOpensOnceAndTheOperatorCanLeave) {
  GoodDay(Refused(Ours({.request = "CRT 003-000=12,50",
                      .host = "21 field 10126 0100",
                      .steps = "clica Crédito ; ve PELO ESTABELECIMENTO ; clica Retorna ; clica Encerra"}),
      "Finalizado pelo Operador"));
}
TEST(Zirko, DebitSale) {
  BadDays(
      Ours({.request = "CRT 003-000=12,50 018-000=3 020-001=5,00 549-000=12", .steps = "clica Débito", .expected = R"(
        21 ...
        32 held 0146||1250|<track 2>|<pin 1234>24||||
        answer 00 APROVADA
        018-000 = 1
        020-001 =
        549-000 =
        CNF
        confirm 32:1)"}));
}
TEST(Zirko, APartOfTheAmountIsNoSale) {
  GoodDay(Ours(
      {.request = "CRT 003-000=12,50", .host = "32 record Q 010000000000500", .steps = "clica Débito", .expected = R"(
        21 ...
        32 held 0146||1250|<track 2>|<pin 1234>24||||
        undo 32:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"}));
}
TEST(Zirko, CreditCancellation) {
  BadDays(Ours({.request = "CNC 003-000=10,00",
      .host = kWithPin,
      .steps = kLogIn + R"(clica Crédito ; digita 16062024\r\r\r ; responde Data inválida
        digita 15062024\r\r\r ; responde Documento inválido ; digita 77\r\r)",
      .expected = R"(
        21 ...
        54 held 0146|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>1506||
        answer 00 APROVADA
        CNF
        confirm 54:1)"}));
}
TEST(Zirko, DebitCancellationLeavesTheDateOfThePosToTheHost) {
  GoodDay(Ours(
      {.request = "CNC 003-000=10,00 012-000=77 022-000=31022024", .steps = kLogIn + "clica Débito", .expected = R"(
        21 ...
        35 held 0146|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>3102||
        answer 00 APROVADA
        CNF
        confirm 35:1)"}));
}
TEST(Zirko, Balance) {
  BadDays(Ours({.request = "ADM",
      .steps = "clica Outras ; clica Débito",
      .expected = R"(
        21 ...
        41 146||<track 2>|
        answer 00 CONSULTA REALIZADA
        029-001 = CONSULTA DE TESTE)",
      .held = 0}));
  GoodDay(Ours({.request = "ADM",
      .host = "29 refuse 05 BLOQUEADO",
      .steps = "clica Outras ; clica Crédito ; responde Erro na Consulta de Saldo",
      .expected = "21 ...\n29 146||<track 2>|\nanswer FF BLOQUEADO"}));
}
TEST(Zirko, WhatItDoesNotServe) {
  GoodDay({.request = "TRN 542-000=0146", .expected = "answer FF ATENÇÃO: Não há tratamento para essa solicitação."});
  GoodDay(Refused(Ours({.request = "CRT 003-000=1,00", .host = "21 field 10107 4", .steps = "clica Crédito"}),
      "Tipo de venda não definido"));
}
