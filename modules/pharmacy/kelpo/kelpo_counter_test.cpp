#include "tests/counter/counter.h"

using namespace counter;

namespace {

const std::string kOne =
    "Produto.ini [Vitaminas] habilitado=1 ; CodigoRede=92 ; Descricao=VITAMINAS ; [Velho] habilitado=2";
const std::string kLoading = kOne + " ; [Vitaminas] TrataCargadeParametros=1";
const std::string kPurchase =
    "KELPO 106-000=2 111-000=5 515-001=123 534-001=2 518-001=150 515-002=45 534-002=1 518-002=9";

TEST(Kelpo, TheParametersAreLoadedOnceADay) {
  Case first{.settings = kLoading + " ; Cliente.ini [DadosProduto] UltimaCargaParametro=14062024235959",
      .request = "KELPO",
      .host =
          "240/04 record Q 021H50112\n"
          "240/01 record Q 021H100300000123VITAMINA C                              00000045ZINCO\n"
          "240/01 record Q 021H50112",
      .steps = "responde CONSULTA REALIZADA ; ve VITAMINAS ; clica Consulta do Produto",
      .expected = R"(
        240 92||92|04|
        240 92||92|01|
        answer 00 CONSULTA REALIZADA
        106-000 = 01
        108-000 = 3
        111-000 = 12
        515-001 = 00000123
        169-001 = VITAMINA C
        515-002 = 00000045
        169-002 = ZINCO
        563-000 = 92)",
      .held = 0};
  BadDays(first);
  GoodDay({.before = {first},
      .request = "KELPO 106-000=3 003-000=3,09 022-000=14062024 012-000=4711 107-000=555",
      .expected = R"(
        240 held 92||92|03|555|4711|0614|309|
        answer 00 APROVADA
        CNF
        confirm 240:1)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.File("Cliente.ini").find("DataHoraUltimaCargaParametro=150620241030"), std::string::npos);
      }});
}

TEST(Kelpo, Purchase) {
  BadDays({.settings = kOne + " ; [Outro] habilitado=1",
      .request = kPurchase + " 108-000=2",
      .host = "240 record Q 016055551200000000030914062024101500\n240 record Q 011000000000001\n"
              "240 record Q 011000000004711\n240 record Q 02200000000",
      .steps = "sem Velho ; clica Vitaminas ; ve 3,00 ; clica Confirma",
      .expected = R"(
        240 held 92||92|02|2|00000123|02|300|00000045|01|009|
        answer 00 APROVADA
        107-000 = 55512
        003-000 = 3,09
        022-000 = 14062024
        023-000 = 101500
        012-000 = 000000004711
        025-000 = 00000000
        CNF
        confirm 240:1)"});
}
TEST(Kelpo, APriceThatThePosLeavesOutIsForTheHostToKnow) {
  GoodDay({.settings = kOne,
      .request = "KELPO 106-000=2 111-000=5 108-000=1 515-001=123 534-001=2,000",
      .host = "240 record Q 016055551200000000030014062024101500",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 92||92|02|1|00000123|02|000|
        answer 00 APROVADA
        003-000 = 3,00
        CNF
        confirm 240:1)"});
}
TEST(Kelpo, AnOrderWithoutAmountLeavesThatOfThePos) {
  GoodDay({.settings = kOne,
      .request = kPurchase + " 003-000=3,09 108-000=2",
      .host = "240 record Q 0160555512",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 92||92|02|2|00000123|02|300|00000045|01|009|
        answer 00 APROVADA
        003-000 = 3,09
        022-000 = 15062024
        023-000 = 103000
        107-000 = 55512
        CNF
        confirm 240:1)"});
  GoodDay({.settings = kOne,
      .request = kPurchase + " 003-000=3,09 108-000=2",
      .host = "240 record Q 0160555512000000000250",
      .steps = "clica Confirma",
      .expected = "240 held ...\nanswer 00 APROVADA\n003-000 = 2,50\n022-000 = 15062024\nCNF\nconfirm 240:1"});
  GoodDay({.settings = kOne,
      .request = kPurchase + " 003-000=3,09 108-000=2",
      .host = "240 record Q 016055551200000000000014062024000000",
      .steps = "clica Confirma",
      .expected = "240 held ...\nanswer 00 APROVADA\n003-000 = 3,09\n022-000 = 14062024\n023-000 = 000000\nCNF\n"
                  "confirm 240:1"});
}
TEST(Kelpo, APurchaseThatIsLeftAfterTheLoadIsNoSuccess) {
  GoodDay({.settings = kLoading,
      .request = kPurchase + " 108-000=2",
      .host = "240 record Q 021H500XX\n240 without D",
      .steps = "clica Retorna",
      .expected = "240 92||92|04|\nanswer FF Finalizado pelo Operador"});
}

TEST(Kelpo, TypedCancellation) {
  BadDays({.settings = kLoading,
      .request = "KELPO",
      .host = "240/04 record Q 021H50112",
      .steps = "responde CONSULTA REALIZADA ; clica Cancelamento ; digita 1050\r15062024\r4711\r\r\r ; "
               "responde Número do Pedido ; digita 555\r\r",
      .expected = R"(
        240 92||92|04|
        240 held 92||92|03|555|4711|0615|1050|
        answer 00 APROVADA
        106-000 = 03
        CNF
        confirm 240:2)",
      .spared = {"240:2 part declined"}});  // a cancellation names the part that was sold
}

TEST(Kelpo, Refusals) {
  for (std::string numbers : {"108-000=1 111-000=5", "108-000=3 111-000=5", "108-000=2 111-000=1"})
    GoodDay({.settings = kOne,
        .request = "KELPO 106-000=2 515-001=1 515-002=2 " + numbers,
        .steps = "responde entre 1 e 1",
        .expected = "answer FF Quantidade de Produto inválida"});
  for (std::string lines : {"534-001=2,500 518-001=150", "534-001=2 518-001=1x"})
    GoodDay({.settings = kOne,
        .request = "KELPO 106-000=2 111-000=5 108-000=1 515-001=123 " + lines,
        .expected = "answer FF Valor inválido"});
  for (std::string quantity : {"", " 534-001=0"})
    GoodDay({.settings = kOne,
        .request = "KELPO 106-000=2 111-000=5 108-000=1 515-001=123 518-001=150" + quantity,
        .expected = "answer FF Quantidade de Produto inválida"});
  GoodDay({.settings = kOne,
      .request = kPurchase + " 515-004=4 108-000=2",
      .expected = "answer 255 Código do Produto inválido"});
  GoodDay({.settings = kOne, .request = "KELPO 106-000=4", .expected = "answer FF Tipo de Transação Inválida"});
  GoodDay({.request = "KELPO 106-000=1", .expected = "answer FF Consulta de Produto Não Habilitada"});
  GoodDay({.settings = kOne,
      .request = "KELPO 106-000=3",
      .expected = "answer FF Transacao de Cancelamento Nao Habilitada."});
  GoodDay({.settings = kOne,
      .request = "KELPO 106-000=1",
      .host = "240 record Q 021H1000",
      .expected = "240 92||92|01|\nanswer FF Erro na Carga da Tabela de Produtos"});
  GoodDay({.settings = kOne,
      .request = "KELPO 106-000=1",
      .host = "240 close",
      .steps = "responde Erro na Carga",
      .expected = "240 92||92|01|\nanswer 131 Servico indisponível."});
}

}  // namespace
