#include "tests/counter/counter.h"

using namespace counter;

namespace {

TEST(Lurvo, Consultation) {
  GoodDay({.request = "LURVO 106-000=1 107-000=AB12",
      .host = "240 record X 02         7891020001250000110000010000000900       R077892",
      .expected = R"(
        240 83||33|1|AB12|
        answer 00 CONSULTA REALIZADA
        108-000 = 2
        515-001 =          7891
        191-001 = 02
        129-001 = 0001250
        518-001 = 0001100
        130-001 = 0001000
        131-001 = 0000900
        132-001 =
        137-001 = 07
        515-002 = 7892)",
      .held = 0});
}

TEST(Lurvo, SaleOfThePosListConfirmsItselfThoughTheMenuWouldNotOfferIt) {
  BadDays({.request = "LURVO 106-000=2 202-000=101 107-000=AB12 550-000=88 108-000=3 515-001=11 191-001=2 515-002=22"
                      " 191-002=1",
      .host = "240 record X 0111           0100012500001100000100000009000000800",
      .expected = R"(
        240 held 83|ADM:15062024;103000;88;;;;;;|33|2|AB12|88|2|11|2|22|1|
        answer 00 APROVADA
        108-000 = 1
        191-001 = 01
        132-001 = 0000800
        191-002 =
        515-002 =
        CNF
        confirm 240:1)"});
}
TEST(Lurvo, AListThatIsGivenUpLeadsBackToTheMenu) {
  GoodDay({.request = "LURVO 107-000=AB12 550-000=88 108-000=1",
      .steps = "clica Venda de Medicamentos ; ve Lista de Medicamentos ; clica Retorna ; clica Encerra",
      .expected = "answer 255 Finalizado pelo Operador"});
}

TEST(Lurvo, PartialCancellation) {
  BadDays({.request = "LURVO 202-000=001 107-000=AB12 022-000=14062024 109-000=7 550-000=88 110-000=1 111-000=1"
                      " 515-001=11 191-001=2",
      .steps = "digita ANA\r\r\r",
      .expected = R"(
        240 held 83|ADM:15062024;103000;88;;;ANA;;;|33|3|AB12|14062024|7|88|1|1|11|2|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

TEST(Lurvo, WhatCameBackLastTimeDoesNotCount) {  // a POS may send the lines of that answer along
  GoodDay({.request = "LURVO 106-000=3 107-000=AB12 022-000=14062024 109-000=7 550-000=88 110-000=1 111-000=2"
                      " 515-001=11 191-001=2 134-001=1 515-002=22 191-002=1",
      .expected = R"(
        240 held 83|ADM:15062024;103000;88;;;;;;|33|3|AB12|14062024|7|88|1|2|11|2|22|1|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

TEST(Lurvo, ACardSaleIsTurnedAway) {
  GoodDay({.request = "CRT 003-000=10,00 103-000=00001",
      .host = "21 network 0083",
      .steps = "responde Não há tratamento",
      .expected = "21 ...\nanswer FF Finalizado pelo Operador"});
}

TEST(Lurvo, AMedicineWithoutItsQuantityIsNotSold) {  // the sister networks have it in 534-001
  GoodDay({.request = "LURVO 106-000=2 107-000=AB12 550-000=88 108-000=1 515-001=7891 534-001=2",
      .expected = "answer FF Lista de produtos incorreta"});
}

}  // namespace
