// Bills of the acquirer's bank.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kButton = "ClienteTrn.ini [BOTOES_HABILITADOS] btPagtoVuldra=1", kBill = "S10 003-000=123,45",
                  kPay = "clica Pagto Vuldra ; ",
                  kTyped =
                      "digita 1\r341911012134567880058712345700019"
                      "10000000012345\r30062024\r\r ; ",
                  kKnown = kBill + " 540-000=0 541-001=34199100000000123451101234567880057123457000 113-000=30062024";

TEST(VuldraBill, ByCard) {
  BadDays({.settings = "Cliente.ini [PagamentoVuldra] UNSU=000000007",
      .request = kBill + " 018-000=3",  // for goods
      .host = "21 network 0021 ; 240 record N 000123456XY",
      .steps = kPay + kTyped + "clica Cartão Vuldra",
      .expected = R"(
        21 ||1|<track 2>||12345|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        240 held 0021||28|10|12345|2|34191101213456788005871234570001910000000012345|30062024|076|1|<track 2>|<pin 1234>24|||UNSU:000000007|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        018-000 = 1
        CNF
        confirm 240:1 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) { EXPECT_NE(seen.File("Cliente.ini").find("UNSU=000123456"), std::string::npos); }});
}
TEST(VuldraBill, MoreThanItsAmountIsLeftOnTheCard) {
  GoodDay({.request = kKnown + " 112-000=1",
      .host = "21 network 0021 ; 240 record Q 010000000100000",
      .steps = kPay,
      .expected = "21 ...\n240 held ...\nanswer 00 APROVADA\n243-000 =\nCNF\nconfirm ..."});
}
TEST(VuldraBill, ByCheque) {
  GoodDay({.request = kBill,
      .steps = kPay + kTyped + "clica Cheque ; digita " + std::string(29, '7') +
               "\r\r ; responde CMC7 inválido ; digita " + std::string(30, '7') + "\r\r",
      .expected = R"(
        240 held 0021||28|10|12345|2|34191101213456788005871234570001910000000012345|30062024|076|2|||1|777777777777777777777777777777|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(VuldraBill, InCash) {  // a cheque of the POS has no part in it
  BadDays(
      {.request = kBill + " 005-000=" + std::string(30, '7'), .steps = kPay + kTyped + "clica Dinheiro", .expected = R"(
        240 held 0021||28|10|12345|2|34191101213456788005871234570001910000000012345|30062024|076|3|||||
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(VuldraBill, TheOneTypedLastIsPaid) {
  GoodDay({.request = "S10",
      .steps = kPay + "digita 12345\r ; " + kTyped + R"(ve FORMAS DE PAGAMENTO ; clica Encerra
        digita 1000\r1\r826700000001100097450124345678901231456789012345\r01072024\r\r
        clica Dinheiro)",
      .expected = R"(
        240 held 0021||28|10|1000|2|826700000001100097450124345678901231456789012345|01072024|076|3|||||
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(VuldraBill, TheDueDateOfThePosGoesAsItCame) {
  GoodDay(
      {.request = kBill + " 540-000=0 541-001=82670000000100097450123456789012345678901234 113-000=00000000 112-000=3",
          .steps = "clica Pagto Vuldra",
          .expected = R"(
        240 held 0021||28|10|12345|1|82670000000100097450123456789012345678901234|00000000|076|3|||||
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(VuldraBill, WrongDigitsAndDatesAreRefused) {
  GoodDay({.request = kBill,
      .steps = kPay + R"(
        digita 1\r3419110122 ; responde primeiro bloco
        digita 341911012134567880058712345700018 ; digita 10000000012345\r ; responde digitado incorretamente
        clica Retorna ; clica Pagto Vuldra
        digita 0\r123\r31022024\r\r ; responde Data inválida
        clica Retorna ; clica Encerra)",
      .expected = R"(
        answer 255 Finalizado pelo Operador)"});
}
TEST(VuldraBill, ACardOfAnotherNetworkPaysNothing) {
  GoodDay({.request = kKnown + " 112-000=1", .host = "21 network 0005", .steps = kPay + "clica Encerra", .expected = R"(
        21 ...
        answer FF Cartão inválido.)"});
}
TEST(VuldraBill, OneAtATime) {
  GoodDay({.request = kKnown + " 541-002=82670000000100097450123456789012345678901234",
      .steps = kPay,
      .expected = "answer FF Excede a quantidade de pagamentos"});
}
TEST(VuldraBill, TheDaysStatisticsNameTheNetwork) {
  GoodDay({.settings = "Cliente.ini [EstatisticaPinpad] Realiza=sim",
      .request = kKnown + " 112-000=3",
      .steps = "clica Pagto Vuldra",
      .expected = R"(
        240 0021||39||SIMULADO ...
        240 held ...
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
TEST(VuldraBill, OfThePosCanBeGivenUp) {
  GoodDay({.request = kKnown,
      .steps = kPay + "ve FORMAS DE PAGAMENTO ; clica Encerra ; clica Retorna ; clica Encerra",
      .expected = R"(
        answer 255 Finalizado pelo Operador)"});
}
TEST(VuldraBill, IsCancelled) {
  BadDays({.settings = kButton,
      .request = "CNC 003-000=123,45 012-000=77 022-000=14062024",
      .host = "21 network 0021",
      .steps = "ve Autorização ; digita ANA\r\r\r ; clica Pagamentos ; ve Forma de Pagamento ; digita 1\r\r",
      .expected = R"(
        21 |ADM:15062024;103000;;;;ANA;;;|1|<track 2>||12345|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        240 held 0021|ADM:15062024;103000;;;;ANA;;;|28|20|1|<track 2>|12345|77|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(VuldraBill, OnlyTheClosingNamesTheLastNumber) {
  auto last = "Cliente.ini [PagamentoVuldra] UNSU=000000007";
  GoodDay({.settings = last,
      .request = kBill,
      .steps = "clica Abertura",
      .expected = R"(
        240 0021||28|01|
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0});
  GoodDay({.settings = last,
      .request = "S10",
      .steps = "clica Fechamento",
      .expected = R"(
        240 0021||28|02|UNSU:000000007|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
