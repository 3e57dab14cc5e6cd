#include "modules/privatelabel/template/counter_cases.h"

static Case Ours(Case c) { return Of("0903", c); }

TEST(Yomba, CrediarioByCheques) {
  std::string dates;
  for (int i = 0; i < 24; ++i) dates += "1507" + std::to_string(2024 + i);
  BadDays(Ours({.request = "CRT 003-000=900,00",
      .host = "21 record 4 2;21;3 ; 21 record 5 CMAT:1;VLENT:1;TPAG:1 ; 56 record A MARIA" + std::string(35, ' ') +
              "000000001500000000003700CONTRATO 4711 24" + dates,
      .steps = R"(clica Crédito ; clica Crediário ; digita 7\r24\r12\r0\r\r\r ; responde Valor de transação inválido
        digita 90001\r\r\r ; responde Forma de Pagamento inválido ; digita 22\r\r ; responde Valor da Entrada
        digita 1500\r\r\r)",
      .expected = R"(
        21 ...
        56 held 0903||1|17|<track 2>|90000|24|||0|0||CMAT:0007|CPLANO:00012|TPAG:1|VLENT:1500|
        answer 00 APROVADA
        017-000 = 17
        019-001 = 15072024
        019-024 = 15072047
        020-001 = 000000001500
        020-002 = 000000003700
        038-000 = 24
        225-000 = 7
        565-000 = CONTRATO 4711
        576-000 = 15,00
        581-000 = MARIA
        CNF
        confirm 56:1)"}));
}
TEST(Yomba, AShortRecordGivesWhatItHolds) {
  GoodDay(Ours({.request = "CRT 003-000=90,00 017-000=17 018-000=3 549-000=12 576-000=15,00 578-000=1",
      .host = "56 record A MARIA" + std::string(73, ' ') + "0315072024",
      .steps = "clica Crédito",
      .expected = R"(
        21 ...
        56 held 0903||1|17|<track 2>|9000|3|||0|0|||CPLANO:00012|||
        answer 00 APROVADA
        019-001 = 15072024
        019-002 =
        038-000 = 3
        576-000 =
        CNF
        confirm 56:1)"}));
}
TEST(Yomba, RevolvingCredit) {
  for (std::string instalments : {"1", "4"})
    GoodDay(Ours({.request = "CRT 003-000=90,00 017-000=16 576-000=15,00 018-000=" + instalments,
        .steps = "clica Crédito",
        .expected = "21 ...\n56 held 0903||1|16|<track 2>|9000|" + instalments +
                    "|||0|0||||||\nanswer 00 APROVADA\n017-000 = 16\n576-000 =\nCNF\nconfirm 56:1"}));
}
TEST(Yomba, WhatThePosHasSwitchedOff) {
  const std::pair<std::string, std::string> cases[] = {{"CRT 003-000=1,00 018-000=1 104-000=0111", ""},
      {"CRT 003-000=1,00 104-000=0010", ""}, {kEarlierSale + " 104-000=1101", kLogIn}};
  for (auto [request, logIn] : cases)
    GoodDay(Refused(Ours({.request = request, .steps = logIn + "clica Crédito ; responde Nao Habilitada"}),
        "Transacao Nao Habilitada."));
}
