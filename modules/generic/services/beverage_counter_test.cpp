// The beverage programmes: the table is loaded, the customer consulted, the discounts registered.
#include "modules/generic/services/service_cases.h"

const std::string kCustomer = "S37 106-000=4 007-000=" + kValidCPF,
                  kGranted = " 043-000=555 515-001=789 167-001=1,50 534-001=2,00";
const std::string kTableInTwoPages =
    "240/16:1 record Q 055000000000007,T,A:789:1:150:1:6:; ; 240/16:1 record 5 CONT:1 ; 240/16:2 record Q "
    "055000000000007,T,A:456:5::::; ; ";
const std::string kConsumed = "240/17 record 5 NSUTRIVO:555 ; 240/17 record Q 059000000000007,789:1:4;";
const Case kOpened{.request = kCustomer,
    .host = kTableInTwoPages + kConsumed,
    .expected = R"(
        240 245||16|||
        240 245||16|||CONT:1|
        240 245||17|12345678909|VRSTAB:000000000007|
        answer 00 CONSULTA REALIZADA
        043-000 = 555)",
    .held = 0};

TEST(GenericBeverage, TheFirstProgrammesList) {
  GoodDay({.request = "S37 106-000=1",
      .host = "240:1 record Q 054ABC123,10:Cerveja A;20:Cerveja B ; 240:1 record 5 CONT:1 ; 240:2 record Q "
              "054,30:Cerveja C",
      .expected = R"(
        240 227||0|||
        240 227||0|||CONT:1|
        answer 0 CONSULTA REALIZADA
        108-000 = 3
        515-002 = 20
        167-002 = Cerveja B
        167-003 = Cerveja C)",
      .held = 0,
      .then = [](const Seen& seen) { EXPECT_NE(seen.File("Cliente.ini").find("Hash=ABC123"), std::string::npos); }});
}
TEST(GenericBeverage, ItsCustomer) {
  GoodDay({.request = "S37 106-000=2",
      .host = "240 record 5 NSUTRIVO:555",
      .steps = "digita 12345678909\r\r",
      .expected = R"(
        240 227||1|12345678909|VRSTAB:00000000000000000000000000000000|
        answer 00 CONSULTA REALIZADA
        043-000 = 555)",
      .held = 0});
}
TEST(GenericBeverage, ItsDiscounts) {
  GoodDay({.request = "S37 106-000=3" + kGranted,
      .expected = R"(
        240 227||2|555|789:150:2;|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}

TEST(GenericBeverage, TheTableIsLoadedBeforeTheFirstCustomer) {
  BadDays({.request = "S37 106-000=4",
      .host = kOpened.host,
      .steps = "digita 12345678909\r\r",
      .expected = kOpened.expected,
      .held = 0});
}
TEST(GenericBeverage, WhatIsLeftOfTheLimit) {
  GoodDay({.before = {kOpened},
      .request = "S37 106-000=5 043-000=555 515-001=789 191-001=5",
      .expected = R"(
        answer 00 Transacao OK
        534-001 = 2
        167-001 = 150
        427-001 = 1)",
      .held = 0});
}
TEST(GenericBeverage, ARuleThatOnlyTheHostKnows) {
  GoodDay({.before = {kOpened},
      .request = "S37 106-000=5 043-000=555 515-001=456 191-001=3,00 518-001=5,00",
      .host = "240/19 record Q 055,,C:456:2:1000:0:0:;",
      .expected = R"(
        240 245||19|555|456|3|5,00|
        answer 00 Transacao OK
        534-001 = 3
        426-001 = 1000
        427-001 = 2)",
      .held = 0});
}
TEST(GenericBeverage, ABasketWithoutPricesIsOnlyConsulted) {
  GoodDay({.before = {kOpened},
      .request = "S37 106-000=9 043-000=555 515-001=789 191-001=3",
      .host = "240/21 record Q 055,,L:789:1:150:1:2;",
      .expected = R"(
        240 245||21|555|789::3;|
        answer 00 CONSULTA REALIZADA
        427-001 = 1
        167-001 = 150)",
      .held = 0});
}
TEST(GenericBeverage, ABasketIsConsultedAndRegistered) {
  GoodDay({.before = {kOpened},
      .request = "S37 106-000=10 003-000=16,00 043-000=555 515-001=1 191-001=1 518-001=100 515-002=789 191-002=3,00 "
                 "518-002=5,00",
      .host = "240/20 record Q 055,,L:789:2:123:10:20;",
      .expected = R"(
        240 held 245||20|555|789:5,00:3;|
        answer 00 APROVADA
        003-000 =
        515-001 = 789
        427-001 = 2
        426-001 = 123
        167-001 = 0
        425-001 = 10
        422-001 = 20
        CNF
        confirm 240:1)"});
}
TEST(GenericBeverage, ADiscountStandsBesideItsProduct) {
  const struct {
    std::string first, second, list, told;  // codes of the POS; the host's list; the discounts
  } cases[] = {
      {"789", "789", "L:456:1:99:1:2;L:789:1:150:1:2;L:789:1:50:1:2;", "167-001 = 150\n167-002 = 50"},
      {"789", "456", "L::1:150:1:2;", "167-001 = 150\n167-002 ="},
      {"456", "0789", "L:789:1:150:1:2;", "167-001 =\n167-002 = 150"},  // one number, with more zeros in front
      {"0789", "789", "L:789:1:150:1:2;L:0789:1:50:1:2;", "167-001 = 50\n167-002 = 150"},
      {"A1", "789", "L:B1:1:99:1:2;L:789:1:150:1:2;", "167-001 =\n167-002 = 150"},
  };
  for (auto& c : cases)
    GoodDay({.settings = "ProdutosAmbev.ini [Ambev2] CargaTabelasHabilitada=0",  // the host knows all products
        .request = "S37 106-000=9 043-000=555 191-001=3 191-002=1 515-001=" + c.first + " 515-002=" + c.second,
        .host = "240/21 record Q 055,," + c.list,
        .expected = "240 245||21|555|" + c.first + "::3;" + c.second + "::1;|\nanswer 00 CONSULTA REALIZADA\n" + c.told,
        .held = 0});
}
TEST(GenericBeverage, TheDiscountsOfASaleEndItsCustomer) {
  BadDays({.before = {kOpened},
      .request = "S37 106-000=6 003-000=16,00 420-000=9" + kGranted,
      .expected = R"(
        240 held 245||18|555|789:150:2;|9|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 240:1)",
      .then = [](const Seen& seen) { EXPECT_EQ(seen.File("AmbevSecaoCorrente.ini"), ""); }});
}
TEST(GenericBeverage, AnOldTableIsLoadedAgain) {
  GoodDay({.request = kCustomer,
      .host = "240/16 record Q 055000000000007,T,A:789:1:150:1:6:; ; 240/17:1 refuse 05 TABELA ; 240/17:1 record V "
              "PB0615103000 ; 240/17:2 record 5 NSUTRIVO:555",
      .expected = R"(
        240 245||16|||
        240 245||17|12345678909|VRSTAB:000000000007|
        240 245||16|||
        240 245||17|12345678909|VRSTAB:000000000007|
        answer 00 CONSULTA REALIZADA
        043-000 = 555)",
      .held = 0});
}
TEST(GenericBeverage, ACheckOfTheTableLeavesTheCustomerAtTheTill) {
  const Case check{.request = "S37 106-000=8 515-001=789", .expected = "240 ...\nanswer 00 Transacao OK", .held = 0};
  GoodDay({.before = {kOpened, check},
      .request = "S37 106-000=5 043-000=555 515-001=789 191-001=5",
      .expected = "answer 00 Transacao OK\n534-001 = 2",
      .held = 0});
}
TEST(GenericBeverage, APercentageIsTakenBackWithoutItsPrice) {
  const std::string item = " 043-000=555 515-001=456 191-001=3";
  const Case granted{.request = "S37 106-000=5 518-001=5,00" + item,
      .host = "240/19 record Q 055,,C:456:2:1000:2:150:;",
      .expected = "240 ...\nanswer 00 Transacao OK\n534-001 = 3",
      .held = 0};
  GoodDay({.before = {kOpened, granted},
      .request = "S37 106-000=7" + item,
      .expected = "answer 00 Transacao OK\n534-001 = 3",
      .held = 0});
}
TEST(GenericBeverage, AHostThatNeverLikesTheTable) {
  GoodDay({.request = kCustomer,
      .host = "240/16 record Q 055000000000007,T,A:789:1:150:1:6:; ; 240/17 refuse PB",
      .expected = R"(
        240 245||16|||
        240 245||17|12345678909|VRSTAB:000000000007|
        240 245||16|||
        240 245||17|12345678909|VRSTAB:000000000007|
        answer FF Não foi possível Atualizar Tabela Produtos)"});
}
