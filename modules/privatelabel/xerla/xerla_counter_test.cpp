#include "modules/privatelabel/template/counter_cases.h"

static Case Ours(Case c) { return Of("0902", c); }

TEST(Xerla, SaleWithAPrescription) {
  BadDays(Ours({.request = "CRT 003-000=12,50 018-000=1",
      .host = "21 record 5 RMED:1",
      .steps = R"(clica Crédito ; digita \r\r\r ; responde Cupom Fiscal inválido
        digita 4711\r\r ; responde deve ser selecionada ; digita 2\r\r\r)",
      .expected = R"(
        21 ...
        56 held 0902||1|4|<track 2>|1250|1|||0||||1|CFISCAL:4711|
        answer 00 APROVADA
        017-000 =
        210-000 = 5
        227-000 = 1
        CNF
        confirm 56:1)"}));
}
TEST(Xerla, ThePosHasItsOwnCodeForThePrescription) {
  GoodDay(Ours({.request = "CRT 003-000=12,50 017-000=1 018-000=2 227-000=1 550-000=9",
      .host = "21 record 5 RMED:1",
      .steps = "clica Crédito",
      .expected = R"(
        21 ...
        56 held 0902|ADM:15062024;103000;9;;;;;;|1|3|<track 2>|1250|2|||0|0|||0|CFISCAL:9|
        answer 00 APROVADA
        227-000 = 0
        CNF
        confirm 56:1)"}));
}
TEST(Xerla, DebitSendsWhatTheHostAsksOfTheVehicle) {
  const std::pair<const char*, const char*> cases[] = {
      {"FUELCTRL:1;KM:1;LITR:1;MATR:1;PLACA:1", "KM:500|LITR:1234567890123,4050|MATR:7|PLACA:ABC1234|"},
      {"FUELCTRL:1;PLACA:1", "|PLACA:ABC1234|"},
      {"KM:1;LITR:1;MATR:1;PLACA:1", "|"},
  };
  for (auto [asked, sent] : cases)
    GoodDay(
        Ours({.request = "CRT 003-000=12,50 223-000=500 224-000=40,50 225-000=1234567890123 226-000=7 228-000=ABC1234",
            .host = std::string("21 record 5 ") + asked,
            .steps = "clica Débito",
            .expected = std::string("21 ...\n32 held 0902||1250|<track 2>|<pin 1234>24||") + sent +
                        "\nanswer 00 APROVADA\nCNF\nconfirm 32:1"}));
}
TEST(Xerla, DebitCancellation) {
  BadDays(Ours({.request = kEarlierSale, .steps = kLogIn + "clica Débito", .expected = R"(
        21 ...
        35 held 0902|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>1406||
        answer 00 APROVADA
        210-000 = 5
        CNF
        confirm 35:1)"}));
}
