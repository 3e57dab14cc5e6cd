#include "tests/counter/counter.h"

using namespace counter;

namespace {

TEST(Frino, Consultation) {
  GoodDay({.request = "FRINO 106-000=1",
      .host = "240 record X 0278910000000010200012500001100000100000009000000800R077892",
      .steps = "digita \r\r ; responde Código de Autorização Inválido ; digita AB12\r\r",
      .expected = R"(
        240 62||27|1|AB12|
        answer 00 CONSULTA REALIZADA
        108-000 = 2
        515-001 = 7891000000001
        534-001 = 02
        129-001 = 0001250
        130-001 = 0001100
        140-001 = 0001000
        139-001 = 0000900
        138-001 = 0000800
        137-001 = 07
        515-002 = 7892)",
      .held = 0});
}

TEST(Frino, TypedSaleThatIsApprovedWithoutRecords) {
  BadDays({.request = "FRINO 107-000=AB12 550-000=X 108-000=2",
      .steps = "clica Venda de Medicamentos ; digita 88\r\r11\r2\r\r22\r1\r\r ; clica Altera ; digita 3\r\r ;"
               " responde Número do Item ; digita 1\r\r\r3\r\r ; clica Confirma",
      .expected = R"(
        240 held 62|ADM:15062024;103000;X;;;;;;|27|2|AB12|88|2|11|3|22|1|
        answer 00 APROVADA
        108-000 = 2
        CNF
        confirm 240:1)"});
}
TEST(Frino, SaleOfThePosListNeedsNoKey) {
  GoodDay({.request = "FRINO 106-000=2 107-000=AB12 550-000=88 108-000=1 515-001=7891000000001 534-001=2,00 515-002=22"
                      " 534-002=1",
      .host = "240 record X 00\n240 record A 11222333000181",
      .expected = R"(
        240 held 62|ADM:15062024;103000;88;;;;;;|27|2|AB12|88|2|7891000000001|2|22|1|
        answer 00 APROVADA
        108-000 = 0
        515-001 =
        534-002 =
        114-000 = 11222333000181
        CNF
        confirm 240:1)"});
}
TEST(Frino, AMedicineWithoutACodeIsNotTheFirstOfTheRequest) {
  for (char open : {' ', '\0'})
    GoodDay({.request = "FRINO 106-000=2 107-000=AB12 550-000=88 108-000=2 515-001=11 534-001=2 515-002=22 534-002=1",
        .host = "240 record X 01" + std::string(13, open) + "01" + std::string(38, '0'),
        .expected = "240 held ...\nundo 240:1\nanswer FF Lista de produtos incorreta"});
}
TEST(Frino, APosListWithAGapIsNotSoldInPart) {
  GoodDay({.request = "FRINO 106-000=2 107-000=AB12 550-000=88 108-000=2 515-001=1 534-001=1 515-003=3 534-003=1",
      .expected = "answer 255 Código do Produto inválido"});
}

const std::string kReturn = "FRINO 106-000=3 107-000=AB12 022-000=14062024 109-000=7 550-000=88 110-000=1";

TEST(Frino, TenMedicinesAreReturned) {
  std::string list, sent;
  for (int i = 1; i <= 10; ++i) list += std::to_string(i) + "\r1\r\r", sent += std::to_string(i) + "|1|";
  BadDays({.request = kReturn,
      .steps = "digita 0\r\r ; responde Quantidade de Medicamento ; digita 10\r\r" + list + " ; clica Confirma",
      .expected = "240 held 62|ADM:15062024;103000;88;;;;;;|27|3|AB12|14062024|7|88|1|10|" + sent +
                  "\nanswer 00 APROVADA\nCNF\nconfirm 240:1"});
}
TEST(Frino, ALongCodeHasTheReturnedListTyped) {
  GoodDay({.request = kReturn + " 111-000=1 515-001=7891000000001 134-001=2",
      .steps = "sem 7891000000001 ; digita 11\r1\r\r ; clica Confirma",
      .expected = R"(
        240 held 62|ADM:15062024;103000;88;;;;;;|27|3|AB12|14062024|7|88|1|1|11|1|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

TEST(Frino, AFunctionThatIsSwitchedOff) {
  GoodDay({.request = "FRINO 106-000=2 202-000=101",
      .steps = "responde Farmácia não Habilitada",
      .expected = "answer FF Finalizado pelo Operador"});
}

}  // namespace
