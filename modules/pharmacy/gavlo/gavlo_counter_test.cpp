#include "tests/counter/counter.h"

using namespace counter;

namespace {

const std::string kTable = "240:1 record X 03001FARMA SUL           020SAUDE NORTE         3\n";
const std::string kKept =
    "Cliente.ini [CARGAGAVLO] DataHoraUltimaVerificacao=15062024080000 ; Quantidade=02 ; "
    "CodigoOperadora0=001 ; NomeOperadora0=FARMA SUL ; CodigoOperadora1=020 ; NomeOperadora1=NORTE";
const std::string kCard = "60357400123456";
const std::string kProduct = "7891000000001u002000125000011000000900005000A";
const std::string kRecovery = "GAVLO 106-000=1 122-000=20 107-000=4711";
const std::string kRecovered = "240 ||41|2|020|\n240 ||41|3|020|3|4711|0|||\n";

std::string Products(int number) {
  std::string lines = " 108-000=" + std::to_string(number);
  for (int i = 1; i <= number; ++i) lines += " 515-" + std::to_string(1000 + i).substr(1) + "=" + std::to_string(i);
  return lines;
}

// ---- recovery of a pre-sale

TEST(Gavlo, RecoveryInPagesWithTheOperatorsScreen) {
  BadDays({.settings = kKept,
      .request = kRecovery + " 003-000=1,00",
      .host = "240:1 record X 03N0305MATRICULA           A0002SETOR               F0001TITULAR             N0308LOTE\n"
              "240:2 record X 101" +
              kProduct +
              "\n240:2 record N 77777788\n"
              "240:2 record A 000123456789          000000002500000000000300\n240:3 record X 0017892         P001",
      .steps = "digita \r\r\r\r ; responde MATRICULA-> Digite ; digita 12\r\r\r\r ; responde Tamanho Mínimo ;"
               " digita x3\rÁB\rx\r\r",
      .expected = R"(
        240 ||41|2|020|
        240 ||41|3|020|3|4711|0|0312302AB||
        240 ||41|3|020|3|4711|1|0312302AB|UNSU:777777|
        answer 00 CONSULTA REALIZADA
        106-000 = 1
        123-000 = NORTE
        537-000 = 00000123
        170-001 = 123
        170-002 = AB
        204-000 = N0308LOTE
        012-000 = 123456789
        003-000 = 000000002500
        597-000 = 000000000300
        108-000 = 2
        515-001 = 7891000000001
        172-001 = U
        191-001 = 002
        131-001 = 0001250
        132-001 = 0001100
        130-001 = 0000900
        167-001 = 00500
        168-001 = 0A
        172-002 = P)",
      .held = 0,
      .survives = {"240:1 refused", "240:1 lost"}});  // the recovery goes on without the screen
}
TEST(Gavlo, ARecoveryEndsWhenTheHostHasNothingNew) {
  auto again = kRecovered + "240 ||41|3|020|3|4711|1||UNSU:7|\nanswer 00 CONSULTA REALIZADA\n108-000 = ";
  auto first = "240:2 record X 101" + kProduct + "\n240 record N 7\n";
  GoodDay({.settings = kKept,
      .request = kRecovery,
      .host = first + "240:3- record X 100",
      .expected = again + "1",
      .held = 0});
  GoodDay({.settings = kKept,
      .request = kRecovery,
      .host = first + "240:3- record X 101" + kProduct,
      .expected = again + "2",
      .held = 0});
}
TEST(Gavlo, TheResultOfARecoveryDecides) {
  const std::pair<std::string, const char*> cases[] = {{"26", "Venda sem existência de pré-autorização."},
      {"31", "Cartão não requer Produtos."}, {"45", "Transacao Nao Autorizada pelo Cartao."}};
  for (auto& [result, text] : cases)
    GoodDay({.settings = kKept,
        .request = kRecovery,
        .host = "240:2 without D\n240:2 result " + result,
        .expected = kRecovered + "answer " + result + " " + text});
  GoodDay({.settings = kKept,
      .request = kRecovery,
      .host = "240:2 refuse 22 DADOS DO PORTADOR\n240:2 record X CONFIRA O DOCUMENTO" + std::string(61, ' ') +
              "02A0010APELIDO             N0204ANO",
      .steps = "ve CONFIRA O DOCUMENTO ; digita \r1980\r\r",
      .expected = kRecovered + "answer 22 DADOS DO PORTADOR\n106-000 = 1\n170-002 = 1980"});
}

// ---- sales

TEST(Gavlo, ThirtyProductsGoInThreePages) {
  auto page = [](int from, int to, const std::string& more, const std::string& key) {
    auto body = "240 held ||41|5|001|2|" + kCard + "|" + more + "|03ABC|" + std::to_string(to - from + 1) + "|";
    for (int i = from; i <= to; ++i) body += i == 1 ? "1|U|2|1234|999|000|050|Aas|" : std::to_string(i) + "||||||||";
    return body + key + "|\n";
  };
  BadDays({.request = "GAVLO 106-000=5 122-000=001 170-001=ABC 559-000=" + kCard + Products(30) +
                      " 172-001=u 191-001=2 131-001=1234 132-001=999 130-001=0 167-001=50 169-001=Aas",
      .host = kTable + "240:3 record N 111111\n240:4 record N 222222\n240:3-5 record X 001" + kProduct,
      .expected = "240 ||41|1|\n240 ||41|7|001|2|" + kCard + "|0||\n" + page(1, 12, "1", "") +
                  page(13, 24, "1", "UNSU:111111") + page(25, 30, "0", "UNSU:222222") + R"(
        answer 00 APROVADA
        106-000 = 5
        108-000 = 3
        515-003 = 7891000000001
        515-004 =
        CNF
        confirm 240:3
        confirm 240:4
        confirm 240:5)",
      .held = 3,
      .secrets = {kCard}});
}
TEST(Gavlo, AListIsSoldWholeOrNotAtAll) {
  std::string request = "GAVLO 106-000=5 122-000=001 107-000=4711", pages, confirmations;
  for (int i = 1; i <= 8; ++i) pages += "240 held ...\n", confirmations += "\nconfirm 240:" + std::to_string(i);
  GoodDay({.settings = kKept,
      .request = request + Products(96),
      .expected = pages + "answer 00 APROVADA\nCNF" + confirmations,
      .held = 8});
  GoodDay({.settings = kKept,
      .request = request + Products(97),
      .steps = "responde entre 1 e 96",
      .expected = "answer FF A Quantidade de Produtos deve estar entre 1 e 96. Quantidade Inválida."});
  GoodDay({.settings = kKept,
      .request = request + Products(2) + " 515-004=4",
      .expected = "answer 255 Código do Produto inválido"});
}
TEST(Gavlo, ProductsThatAreAllRefusedAreNotToldAsSold) {
  GoodDay({.settings = kKept + " ; ClienteTrn.ini [Gavlo] TrataIdAdministradora=1",
      .request = "GAVLO 003-000=3,00 106-000=5 122-000=001 107-000=4711 170-001=ABC 167-001=50" + Products(2),
      .host = "240 record X 000",
      .expected = R"(
        240 held ||41|8|001|3|4711|0|03ABC|2|1||||||050||2|||||||||
        answer 00 APROVADA
        003-000 =
        106-000 = 5
        108-000 = 0
        167-001 =
        170-001 = ABC
        515-001 =
        CNF
        confirm 240:1)"});
}
TEST(Gavlo, ASaleThatIsAuthorisedAsAskedKeepsItsAmount) {
  GoodDay({.settings = kKept,
      .request = "GAVLO 003-000=22,00 106-000=5 122-000=001 107-000=4711 108-000=1 515-001=7891000000001 191-001=2"
                 " 169-001=AAS",
      .host = "240 record X 001" + kProduct,
      .expected = "240 held ...\nanswer 00 APROVADA\n003-000 = 22,00\n169-001 =\nCNF\nconfirm 240:1"});
}
TEST(Gavlo, APageWithoutProductsIsAuthorisedWhole) {
  GoodDay({.settings = kKept,
      .request = "GAVLO 106-000=5 122-000=001 107-000=4711 170-001=ABC" + Products(14) + " 191-013=2 191-014=3",
      .host = "240:1 record X 101" + kProduct,
      .expected = R"(
        240 held ...
        240 held ...
        answer 00 APROVADA
        108-000 = 3
        170-001 = ABC
        191-001 = 002
        191-002 = 2
        191-003 = 3
        191-013 =
        515-001 = 7891000000001
        515-002 = 13
        515-003 = 14
        515-004 =
        CNF
        confirm 240:1
        confirm 240:2)",
      .held = 2});
}
TEST(Gavlo, TypedSaleFromTheMenuWithTheAdministrator) {
  BadDays({.settings = "ClienteTrn.ini [Gavlo] TrataIdAdministradora=1",
      .request = "GAVLO",
      .host = kTable + "240:3 record X 002" + kProduct + "112223330001817892",
      .pinpad = "cartao tipo=00",
      .steps = "clica Venda do Produto ; escolhe SAUDE NORTE ; clica Confirma ; clica Cartão Magnético ;"
               " digita 7891\r\r2\r100\r90\r\r ; sim novo produto ; digita 7892\r2\r1\r1000\r\r\r ;"
               " responde Forneça o valor ; digita 900\r\r ; nao novo produto",
      .expected = R"(
        240 ||41|1|
        240 ||41|7|020|1|<track 2>|0||
        240 held ||41|8|020|1|<track 2>|0||2|7891|U|2|100|090|0|||7892|P|1|1000|900|0||||
        answer 00 APROVADA
        106-000 = 8
        439-001 = 11222333000181
        515-002 = 7892
        CNF
        confirm 240:3)",
      .spared = {"box:1 ..."}});  // "no" to a further product sells the first alone
}
TEST(Gavlo, ATypedProductHasNoDiscountOfThePos) {
  GoodDay({.settings = kKept,
      .request = "GAVLO 106-000=5 122-000=001 107-000=4711 170-001=ABC 515-001=1 167-001=50 169-001=AAS",
      .steps = "digita 7891\r\r2\r100\r90\r\r ; nao novo produto",
      .expected = R"(
        240 held ||41|5|001|3|4711|0|03ABC|1|7891|U|2|100|090|0||||
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(Gavlo, SalesThatAreRefused) {
  GoodDay({.settings = kKept,
      .request = "GAVLO 106-000=5 122-000=001 559-000=" + kCard,
      .host = "240 result 05\n240 without D",
      .expected = "240 ||41|7|001|2|" + kCard + "|0||\nanswer 05 Transação Não Aceita"});
  GoodDay({.settings = kKept,
      .request = "GAVLO 106-000=5 122-000=001 107-000=4711 131-001=CARO" + Products(1),
      .expected = "answer 255 Valor de transação inválido"});
  GoodDay({.settings = kKept,
      .request = "GAVLO 106-000=5 122-000=777 107-000=4711" + Products(1),
      .steps = "clica Confirma ; responde Operadora Inválida ; clica Retorna",
      .expected = "answer FF Finalizado pelo Operador"});
}

TEST(Gavlo, ACardNumberOfThePosCanBeCorrected) {
  GoodDay({.settings = kKept,
      .request = "GAVLO 106-000=5 122-000=001 559-000=6035740012345" + Products(1),
      .steps = "responde Cartão inválido ; digita " + kCard + "\r\r",
      .expected = "240 ||41|7|001|2|" + kCard + "|0||\n240 held ||41|5|001|2|" + kCard +
                  "|0||1|1|||||||||\nanswer 00 APROVADA\nCNF\nconfirm 240:2",
      .secrets = {kCard}});
}

// ---- query, cancellation, table

TEST(Gavlo, QueryOfOneProductWithoutAPinpad) {
  GoodDay({.settings = kKept + " ; [CLIENTTRIVO] TipoPIN=nenhum",
      .request = "GAVLO 106-000=4 122-000=001 107-000=4711 108-000=5 515-001=7891 172-001=p 191-001=2,00 131-001=1250"
                 " 132-001=1100 170-001=ABC 170-002=12345",
      .host = "240 refuse 05 SEM DESCONTO\n240 record X 001" + kProduct,
      .steps = "digita 6035740012345\r\r ; responde Cartão inválido ; digita " + kCard +
               "\r\r ; ve Parcial ; clica Confirma",
      .expected = "240 ||41|4|001|2|" + kCard + R"(|0|03ABC0512345|1|7891|P|2|1250|1100|0||||
        answer 05 SEM DESCONTO
        108-000 = 1
        168-001 = 0A)"});
}
TEST(Gavlo, Cancellation) {
  BadDays({.request = "GAVLO 106-000=6 122-000=001 550-000=88 559-000=" + kCard,
      .host = kTable,
      .steps = "clica Cartão Digitado ; digita 123\r14062024\r\r",
      .expected = R"(
        240 |ADM:15062024;103000;88;;;;;;|41|1|
        240 held |ADM:15062024;103000;88;;;;;;|41|6|001|2|60357400123456|123|14062024|88|
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
TEST(Gavlo, TheTableIsLoadedOnceADay) {
  GoodDay({.before = {{.settings = kKept + " ; DataHoraUltimaVerificacao=14062024235959",
               .request = "GAVLO 106-000=2",
               .host = kTable,
               .expected = "240 ||41|1|\nanswer FF Tipo de venda não definido"}},
      .request = "GAVLO 106-000=5",
      .steps = "escolhe 020 - SAUDE NORTE ; clica Retorna",
      .expected = "answer FF Finalizado pelo Operador"});
  GoodDay({.request = "GAVLO 106-000=5",
      .host = "240 close",
      .expected = "240 ||41|1|\nanswer 131 Servico indisponível.\n106-000 = 5"});
}
TEST(Gavlo, ARecoveredPreSaleIsSoldThoughAnOptionalAnswerWasLeftBlank) {
  Case recovery{.settings = kKept,
      .request = "GAVLO 106-000=1 122-000=20 107-000=4711",
      .host =
          "240:1 record X 03N0305MATRICULA           A0002SETOR               A0002LOTE                \n"
          "240:2 record X 001" +
          kProduct,
      .steps = "digita 123\r\rAB\r\r",
      .expected = R"(
        240 ||41|2|020|
        240 ||41|3|020|3|4711|0|0312302AB||
        answer 00 CONSULTA REALIZADA
        170-001 = 123
        170-002 =
        170-003 = AB)",
      .held = 0};
  GoodDay({.before = {recovery},  // the POS sends back what it was told
      .request = "GAVLO 106-000=5 122-000={122-000} 107-000={107-000} 108-000={108-000} 515-001={515-001}"
                 " 191-001={191-001} 170-001={170-001} 170-003={170-003}",
      .expected = R"(
        240 held ||41|5|020|3|4711|0|0312302AB|1|7891000000001||002|||||||
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

}  // namespace
