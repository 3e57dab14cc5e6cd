#include "tests/counter/counter.h"

using namespace counter;

const std::string kCustomer = " 222-000=123 007-000=52998224725", kAsksAll = "240/21 record 5 TEL:1;LOCAL:1;",
                  kLogIn = "ve Autorização ; digita ANA\r\r\r ; ";

TEST(Tevri, RegistersAConsumer) {
  GoodDay({.request = "TEVRI 106-000=1 538-000=11 539-000=33334444" + kCustomer,
      .expected = R"(
        240 208||21|
        240 208||1|123|52998224725|00000000000|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
  GoodDay({.request = "ADM 106-000=1 010-000=208 543-000=1" + kCustomer,
      .host = kAsksAll,
      .steps = "digita 1\r3333444\r\r ; responde DDD inválido ; digita 11\r\r\r ; responde Telefone inválido ; digita "
               "33334444\r\r",
      .expected = R"(
        240 208||21|
        240 208||1|123|52998224725|11033334444|
        answer 00 CONSULTA REALIZADA
        543-000 = 1)",
      .held = 0});
}
TEST(Tevri, GivesPoints) {
  BadDays({.request = "TEVRI 003-000=80,00 018-000=3 539-000=(11)93333-4444" + kCustomer,
      .host = kAsksAll,
      .steps =
          "clica Acúmulo ; clica Confirma ; responde Local de Atendimento inválido ; escolhe Minzola ; clica Confirma",
      .expected = R"(
        240 208||21|
        240 held 208||2|123|52998224725|11933334444|8000|2|
        answer 00 APROVADA
        003-000 =
        018-000 = 3
        CNF
        confirm 240:2)"});
}
TEST(Tevri, TakesPointsBackWithSupervisorAndPassword) {
  const std::pair<std::string, std::string> ways[] = {{" 012-000=77", ""}, {"", "digita 77\r\r"}};  // sent, and typed
  for (auto& [number, steps] : ways)
    BadDays({.request = "TEVRI 003-000=80,00 106-000=3" + number + kCustomer,
        .steps = kLogIn + steps,
        .expected = R"(
        240 208||21|
        240 held 208|ADM:15062024;103000;;;;ANA;;;|3|123|52998224725|8000|77|<pin 1234>|
        answer 00 APROVADA
        CNF
        confirm 240:2)",
        .spared = {"240:2 part declined"}});  // a cancellation names the part that was sold
  GoodDay({.request = "TEVRI 106-000=3", .steps = "ve Autorização ; clica 9", .expected = R"(
        240 208||21|
        answer FF Finalizado pelo Operador)"});
}
TEST(Tevri, RedeemsItemsThatAreTyped) {
  BadDays({.request = "TEVRI 106-000=4" + kCustomer,
      .steps = "digita 0\r\r ; responde Quantidade de Item ; digita 2\r\r ; ve Tela Complementar ; digita 77\r1\r\r ; "
               "digita 78\r3\r\r ; clica Confirma",
      .expected = R"(
        240 208||21|
        240 held 208||4|123|52998224725|<pin 1234>|2|1|77|3|78|
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
TEST(Tevri, TheListOfThePosCountsAndNotItsNumber) {
  GoodDay(
      {.request = "TEVRI 003-000=80,00 106-000=4 108-000=1 515-001=77 534-001=1 515-002=78 534-002=3,00" + kCustomer,
          .expected = R"(
        240 208||21|
        240 held 208||4|123|52998224725|<pin 1234>|2|1|77|3|78|
        answer 00 APROVADA
        003-000 =
        108-000 = 2
        CNF
        confirm 240:2)",
          .then = [](const Seen& seen) {
            EXPECT_EQ(seen.pinpad.find("senha     inicia valor"), std::string::npos) << seen.pinpad;
          }});
}
TEST(Tevri, RefusesWhatItCannotDo) {
  GoodDay({.request = "TEVRI 106-000=4 108-000=2 515-001=77 534-001=1 515-003=78 534-003=3" + kCustomer,
      .expected = "answer 255 Código do Produto inválido"});
  GoodDay({.request = "TEVRI 106-000=4 108-000=2 515-001=77 534-001=1 515-002=78" + kCustomer, .expected = R"(
        240 208||21|
        answer FF Lista de produtos incorreta)"});
  GoodDay({.request = "TEVRI 106-000=4 202-000=1110", .steps = "responde Nao Habilitada", .expected = R"(
        240 208||21|
        answer FF Transacao Nao Habilitada.)"});
  GoodDay({.request = "TEVRI 106-000=5", .host = "240 result 01", .expected = R"(
        240 208||21|
        answer FF Tipo de venda não definido)"});
  GoodDay({.request = "TEVRI", .host = "240 refuse 05", .steps = "responde Não foi possível", .expected = R"(
        240 208||21|
        answer FF Erro na Consulta de Parâmetros.)"});
}
