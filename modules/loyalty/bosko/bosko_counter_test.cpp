#include "tests/counter/counter.h"

using namespace counter;

const std::string kBosko = "BOSKO 550-000=12 551-000=15062024 580-000=7 ", kTarja = "cartao tipo=00";

TEST(Bosko, PaysWithTheBonus) {
  BadDays({.request = kBosko + "003-000=25,00 106-000=10",
      .host = "240 record A 01000000001500",
      .pinpad = kTarja,
      .steps = "clica Magnético",
      .expected = R"(
        240 held 149|ADM:15062024;103000;12;;7;;;;||10|<track 2>|2500|
        answer 00 APROVADA
        199-000 = 01
        597-000 = 000000001500
        CNF
        confirm 240:1)"});
}
TEST(Bosko, TakesAPartForNoWholePayment) {
  GoodDay({.request = kBosko + "003-000=25,00 106-000=10",
      .host = "240 record Q 010000000001500",
      .pinpad = kTarja,
      .steps = "clica Magnético",
      .expected = R"(
        240 held 149|ADM:15062024;103000;12;;7;;;;||10|<track 2>|2500|
        undo 240:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(Bosko, SendsNothingWithoutACard) {
  GoodDay({.request = kBosko + "003-000=25,00 106-000=10",
      .steps = "clica 9",
      .expected = "answer FF Finalizado pelo Operador"});
}

const std::string kTwoItems = "240 record X 02 1DS  7PROMOCAO" + std::string(992, ' ') + "02XS012OUTRO";

TEST(Bosko, LooksACustomerUpByCard) {
  BadDays({.request = kBosko + "003-000=25,00",
      .host = kTwoItems,
      .pinpad = kTarja,
      .steps = "clica Consulta Cliente ; clica 1 - Cartão ; clica Magnético",
      .expected = R"(
        240 held 149|ADM:15062024;103000;12;;7;;;;||01|1|<track 2>|
        answer 00 APROVADA
        003-000 =
        189-001 = PROMOCAO
        189-002 =
        190-000 = 02
        235-001 = 01
        235-002 = 02
        236-001 = D
        236-002 = X
        237-001 = S
        237-002 =
        238-001 = 007
        238-002 = 012
        578-000 = 1
        CNF
        confirm 240:1)"});
}
TEST(Bosko, LooksACustomerUpByCpf) {
  BadDays({.request = kBosko + "106-000=1",
      .steps = "clica CPF ; digita 52998224700\r\r ; responde documento inválido ; digita 52998224725\r\r",
      .expected = R"(
        240 held 149|ADM:15062024;103000;12;;7;;;;||01|3|52998224725|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(Bosko, RefusesAnIncompleteOrUnknownRequest) {
  GoodDay({.request = "BOSKO 550-000=12 551-000=15062024",
      .steps = "responde Código do Operador",
      .expected = "answer FF Não foi informado no arquivo o Código do Operador  Obrigatório"});
  GoodDay({.request = kBosko + "106-000=2", .expected = "answer FF Tipo de venda não definido"});
}
