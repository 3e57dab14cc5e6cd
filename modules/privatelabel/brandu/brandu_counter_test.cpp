#include "modules/privatelabel/template/counter_cases.h"

static Case Ours(Case c) { return Of("0904", c); }

TEST(Brandu, SaleWithThePlanCode) {
  BadDays(Ours({.request = "CRT 003-000=12,50 018-000=1",
      .host = "21 record 5 CPLANO:1",
      .steps = R"(clica Crédito ; digita \r\r ; responde Código Plano inválido ; digita 12\r\r)",
      .expected = R"(
        21 ...
        56 held 0904||1|4|<track 2>|1250|1|||0|||||CPLANO:00012|
        answer 00 APROVADA
        549-000 = 12
        CNF
        confirm 56:1)"}));
}
TEST(Brandu, ThePlanCodeOfThePosGoesWholeAndOnlyWhenItIsWanted) {
  for (auto [host, plan] : {std::pair{"21 record 5 CPLANO:1", "12345678901234567890"}, {"", ""}}) {
    auto item = *plan ? std::string("CPLANO:") + plan : "", told = *plan ? std::string(" ") + plan : "";
    BadDays(Ours({.request = kEarlierSale + " 549-000=12345678901234567890",
        .host = host,
        .steps = kLogIn + "clica Crédito",
        .expected = std::string("21 ...\n54 held 0904|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>1406||") +
                    item + "|\nanswer 00 APROVADA\n549-000 =" + told + "\nCNF\nconfirm 54:1"}));
  }
}
TEST(Brandu, Refusals) {
  GoodDay(Refused(Ours({.request = "CRT 003-000=1,00", .steps = "clica Débito"}), "Tipo de venda não definido"));
  GoodDay(Refused(Ours({.request = "ADM", .steps = "clica Outras ; clica Crédito"}), "Operação Não Permitida."));
  GoodDay(Refused(Ours({.request = kEarlierSale, .host = "21 field 10126 111110", .steps = kLogIn + "clica Crédito"}),
      "Transacao Nao Habilitada."));
}
