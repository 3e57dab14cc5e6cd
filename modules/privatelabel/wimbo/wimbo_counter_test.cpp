#include "modules/privatelabel/template/counter_cases.h"

const std::string kAll = "21 network 0153 ; 21 record 2 1111111 ; ";
const std::string kPhone = "TRN 003-000=12,50 542-000=0153 538-000=11 539-000=987654321";

TEST(Wimbo, PurchaseThroughBothMenus) {
  BadDays({.request = "TRN 003-000=12,50 020-001=5,00 542-000=0153 538-000=SP",
      .host = kAll + "240 record Q 011123456",
      .steps = R"(digita 1\r9876543\r\r ; responde DDD inválido ; digita 11\r\r\r ; responde Celular inválido
        digita 987654321\r\r ; clica 1 - Compra ; clica com Juros
        digita 1\r\r ; responde Nr. Parc. Invalido ; digita 3\r\r)",
      .expected = R"(
        21 153||0|011987654321||1250|||||1|||MAID:1|
        240 held 0153||01|11987654321|1250|3|3|
        answer 00 APROVADA
        012-000 = 123456
        020-001 =
        CNF
        confirm 240:1)",
      .survives = {"21:1 refused"}});  // the flags decide, and this host sends them with its refusal too
}
TEST(Wimbo, PurchaseAtOnceByItsButton) {
  GoodDay({.settings = "ClienteTrn.ini [BOTOES_HABILITADOS] btTrnEspeciais=1 ; btWimbo=1",
      .request = "CRT 003-000=12,50 018-000=1 538-000=11 539-000=23456789",
      .host = kAll,
      .steps = "clica Especiais",
      .expected = R"(
        21 153||0|001123456789||1250|||||1|||MAID:1|
        240 held 0153||01|1123456789|1250|01||
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(Wimbo, TheOperationOfTheLastAnswerIsNoRequestForIt) {
  GoodDay({.request = kPhone + " 106-000=01",
      .host = kAll,
      .steps = "clica 1 - Compra ; clica Vista",
      .expected = "21 ...\n240 held 0153||01|11987654321|1250|01||\nanswer 00 APROVADA\n106-000 = 01\nCNF\nconfirm 240:1"});
}
TEST(Wimbo, CancellationDropsADateThatDoesNotExist) {
  GoodDay({.request = kPhone + " 012-000=77 022-000=31022024",
      .host = kAll,
      .steps = "clica Cancelamento da Compra ; " + kLogIn + R"(digita 14062024\r\r)",
      .expected = R"(
        21 ...
        240 held 0153|ADM:15062024;103000;;;;ANA;;;|02|11987654321|1250|77|1406|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(Wimbo, ARefusalClosesTheMenu) {
  const std::string off = "Transacao Nao Habilitada.", givenUp = "Finalizado pelo Operador";
  const struct {
    std::string request, host, steps, answer;
  } cases[] = {
      {" 018-000=1", "21 record 2 0111111", "clica 1 - Compra ; responde Nao Habilitada", off},
      {"", "21 record 2 0111111", "clica 1 - Compra ; clica À Vista ; responde Nao Habilitada", off},
      {" 017-000=4", "21 record 2 1011111", "clica 1 - Compra ; responde nao habilitada 7", givenUp},
      {"", "21 record 2 11111", "clica Cancelamento da Compra ; responde Nao Habilitada", off},
      {" 018-000=1", "21 refuse 05 NEGADA", "clica 1 - Compra ; responde Nao Habilitada", off},
      {"", "", "responde Nao Habilitada", givenUp},
  };
  for (auto& c : cases) GoodDay(Refused({.request = kPhone + c.request, .host = c.host, .steps = c.steps}, c.answer));
}
