#include "tests/counter/counter.h"

using namespace counter;

const std::string kDistributors = "240/91|00 record X G00021234505SUPER0007708GAS AZUL ; ",
                  kTables = kDistributors +
                            "240/91|05 record X G0502000001307BOTIJAO000000004500000000001000000000005000"
                            "000004508CILINDRO000000000000000000020000000000030000 ; ",
                  kVoucher = "240/91|10 record X G10123456789012   7654321 ; ";

TEST(Ulvan, SellsAVoucherWithinItsLimits) {
  BadDays({.settings = "Kalvor.ini [Cupom] Vias=2",
      .request = "ULVAN",
      .host = kTables + kVoucher + "240/91|10 record Q 010000000005000 ; 240/91|10 record Q 011000123456789",
      .steps = "clica Ultragaz ; clica 1 - Venda ; escolhe 00077 - GAS AZUL ; clica Confirma ; ve 0000013 - BOTIJAO ; "
               "digita \r5001\r\r ; responde entre R$ 10,00 e  R$ 50,00 ; digita 5000\r\r",
      .expected = R"(
        240 0137||91|00|
        240 0137||91|05|00077|
        240 held 0137||91|10|5000|00077|0000013|
        answer 00 APROVADA
        012-000 = 000123456789
        029-004 = SEM VALOR FISCAL
        029-005 =
        107-000 = 7654321
        108-000 = 2
        123-000 = GAS AZUL
        129-001 = 50,00
        130-001 = 45,00
        130-002 =
        131-002 = 200,00
        547-000 = 123456789012
        CNF
        confirm 240:3)",
      .survives = {"240:2 refused"}});  // the products count whatever result they come with
}
TEST(Ulvan, AnAmountOfThePosHasNoLimits) {
  GoodDay({.request = "ULVAN 003-000=1,00",
      .host = kTables + kVoucher + "240/91|10 record Q 012000123456789",
      .steps = "clica Fendra ; clica 1 - Venda ; clica Confirma ; escolhe CILINDRO ; clica Confirma",
      .expected = R"(
        240 0082||91|00|
        240 0082||91|05|12345|
        240 held 0082||91|10|100|12345|0000045|
        answer 00 APROVADA
        012-000 = 000001
        129-001 = 300,00
        130-001 =
        172-001 = CILINDRO
        CNF
        confirm 240:3)"});
}
TEST(Ulvan, AVoucherOfLessIsNone) {
  GoodDay({.request = "ULVAN 003-000=50,00",
      .host = kTables + kVoucher + "240/91|10 record Q 010000000001000",
      .steps = "clica Fendra ; clica 1 - Venda ; clica Confirma ; clica Confirma",
      .expected = R"(
        240 0082||91|00|
        240 0082||91|05|12345|
        240 held 0082||91|10|5000|12345|0000013|
        undo 240:3 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado
        547-000 =)"});
}
TEST(Ulvan, GivingUpAfterAQueryIsAFailure) {
  GoodDay({.request = "ULVAN",
      .host = kTables,
      .steps = "clica Fendra ; clica 1 - Venda ; clica Retorna ; ve Transação Ulvan ; clica Encerra",
      .expected = R"(
        240 0082||91|00|
        answer FF Finalizado pelo Operador)"});
  GoodDay({.request = "ULVAN",
      .host = kTables,
      .steps = "clica Fendra ; clica 1 - Venda ; clica Confirma ; ve BOTIJAO ; clica Retorna",
      .expected = R"(
        240 0082||91|00|
        240 0082||91|05|12345|
        answer FF Finalizado pelo Operador)"});
}
TEST(Ulvan, SellsNothingWithoutItsTables) {
  const std::string sale = "clica Fendra ; clica 1 - Venda ; ";
  GoodDay(
      {.request = "ULVAN", .host = "240 refuse 05 FORA DO AR", .steps = sale + "responde Cartão Fendra", .expected = R"(
        240 0082||91|00|
        answer FF FORA DO AR)"});
  GoodDay({.request = "ULVAN", .host = "240 record X G0000", .steps = sale, .expected = R"(
        240 0082||91|00|
        answer FF Erro na Consulta de Concessionárias)"});
  GoodDay({.request = "ULVAN", .host = kDistributors, .steps = sale + "clica Confirma", .expected = R"(
        240 0082||91|00|
        240 0082||91|05|12345|
        answer FF Sem Concessionárias)"});
}

const std::string kEarlier = "ULVAN 003-000=50,00 012-000=77 022-000=14062024 ";

TEST(Ulvan, CancelsAVoucherOnItsOwnNetwork) {
  BadDays({.request = kEarlier,
      .steps = "clica Ultragaz ; clica Cancelamento ; digita 123456789012\r\r\r ; responde Autorização Inválido ; "
               "digita 7654321\r\r",
      .expected = R"(
        240 held 0137||91|20|5000|123456789012|7654321|77|1406|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
  GoodDay({.request = kEarlier + "547-000=123 107-000=7654321",
      .steps = "clica Fendra ; clica Cancelamento",
      .expected = R"(
        240 held 0082||91|20|5000|123||77|1406|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(Ulvan, ValidatesACode) {
  BadDays({.request = kEarlier + "107-000=7654321",
      .steps = "clica Ultragaz ; clica Validação ; digita \r\r ; responde Vale inválido ; digita 123\r\r",
      .expected = R"(
        240 held 0137||91|22|123|7654321|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 240:1)"});
}
