// Pague Fácil from its first query to the answer.
#include "modules/banking/jasko/test_records.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

namespace {
const std::string kShop = kBank + "PagueFacilCB=1";

std::string Page(const std::string& query, const std::string& record) {
  return Reply("10/" + query, {"record * Q028" + record});
}
std::string Accounts(const std::string& network, const std::string& flags) {
  return Reply("06/00", {H(29, {{23, network}, {26, flags}})});
}
std::string Field(const std::string& label, const std::string& format) { return Record("01" + label, {{23, format}}); }

const std::string kToProducts =
    Page("1", "0100101007ENERGIA") + Page("2", "0100201SPSAO PAULO") + Page("3", "010030100031LUZ SA");
const std::string kToEntries = kToProducts + Page("4", "010040100004CONTA");
const std::string kTables =
    kToEntries +
    Page("5", Record("01005001CONTRATO", {{29, "02"}}) + Field("Numero:", "N0008") + Field("Sigla:", "A0105")) +
    Page("6", "01006" + Cents(1000) + Cents(5000) + Cents(150) + "02" + Cents(5001) + Cents(5000)) +
    Reply("10/6", {"without I"});

const std::string kFirst = "digita 2\r\r ; ";
const std::string kToEntry = "clica Pague Fácil ; " + kFirst + kFirst + kFirst + kFirst + kFirst;
const std::string kToMeans = kToEntry + "digita 123\rAb\rAb\r\r ; ";

const std::string kLoads = "242 ||1|00|\n242 805||06|00|\n";
const std::string kFourQueries = kLoads + R"(242 805||06|10|1|01|
        242 805||06|10|2|01|007|
        242 805||06|10|3|01|SP|01|
        242 805||06|10|4|01|00031|
)";
const std::string kQueries = kFourQueries + "242 805||06|10|5|01|00004|\n242 805||06|10|6|01|001|00000123Ab   |Ab   |";
}  // namespace

TEST(JaskoPagueFacil, InCash) {
  BadDays({.settings = kShop,
      .request = "CBN",
      .host = Accounts("805", "3") + kTables + Reply("10/6", {"record I JOAO DA SILVA"}),
      .steps = kToEntry +
               "digita 1x23\rA1b\rAB\r\r ; responde Redigitação do Conteúdo da Entrada Inválido ; digita Ab\r\r ; "
               "ve JOAO DA SILVA ; clica Confirma ; clica Dinheiro ; digita 2\r\r ; responde Valor de transação "
               "inválido ; digita 2\r\r",
      .expected = kQueries + R"(
        242 held 805||06|10|7|5000|150|
        answer 00 APROVADA
        003-000 = 5000
        CNF
        confirm 242:9)"});
}
TEST(JaskoPagueFacil, LimitsOfZeroAreNone) {
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host = Accounts("805", "3") + kToEntries +
              Page("5", Record("01005001CONTRATO", {{29, "01"}}) + Field("Numero:", "N0008")) +
              Page("6", "01006" + Cents(0) + Cents(0) + Cents(0) + "02" + Cents(0) + Cents(5000)) +
              Reply("10/6", {"without I"}),
      .steps = kToEntry + "digita 123\r\r ; clica Dinheiro ; escolhe 0,00 ; clica Confirma ; responde inválido ; "
                          "escolhe 50,00 ; clica Confirma",
      .expected = kQueries.substr(0, kQueries.find("00000123")) +
                  "00000123||\n242 held 805||06|10|7|5000|0|\nanswer 00 APROVADA\n003-000 = 5000\nCNF\nconfirm 242:9"});
}
TEST(JaskoPagueFacil, ByChip) {
  BadDays({.settings = kShop,
      .request = "CBN",
      .host = kKeys + Accounts("237", "22") + Reply("06/00", {H(25, {{55, "001"}})}) + kTables,
      .steps = kToMeans + "clica Débito ; digita 22\r22 ; ve Poupança ; clica Confirma",
      .expected = kQueries + R"(
        21 ...
        242 held ||6|10|8|5000|150|1|<track 2>|<pin 1234>|02|NSPIN:SIM0001|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:9 |||DPCHIP:07040<chip 2>;)",
      .secrets = {kKey},
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("chip1     inicia valor=5000 "), std::string::npos) << seen.pinpad;
      }});
}
TEST(JaskoPagueFacil, TheHostDoesNotTakeTheCardToday) {
  Case sale{.settings = kShop,
      .request = "CBN",
      .pinpad = "[segundo] ; cartao tipo=00 ; senha digitos=4321",
      .steps = kToMeans + "clica Débito ; digita 22\r2\r\r"};
  auto host = kKeys + Accounts("805", "2") + kTables;
  auto first = kQueries + "\n242 held 805||6|10|8|5000|150|1|<track 2>|<pin 4321>|01|NSPIN:SIM0001|";

  sale.host = host + Reply("10/8", {"refuse FA", "record N 00000004231122024"});
  sale.expected = first + R"(
        242 held 805||6|10|24|5000|150|1|<track 2>|<pin 4321>|01|NSPIN:SIM0001|UNSU:00000004231122024|
        answer 00 APROVADA
        CNF
        confirm 242:10)";
  GoodDay(sale);

  sale.host = host + Reply("06/00", {H(13, {{26, "1"}})}) + Reply("10/8", {"refuse 05 NEGADA"});
  sale.expected = first + "\nanswer 5 NEGADA";
  GoodDay(sale);
}
TEST(JaskoPagueFacil, FromAnAccount) {
  BadDays({.settings = kShop,
      .request = "CBN",
      .host = kKeys + Accounts("805", "1") + kTables,
      .pinpad = "[segundo] ; senha digitos=4321",
      .steps = kToMeans +
               "clica Débito ; digita 2\r1\r12\r\r345\r\r22\r\r ; responde Número de Digíto inválido ; digita 6\r\r\r",
      .expected = kQueries + R"(
        242 held 805||06|10|8|5000|150|2|0010012 000000000034506|<pin 4321>|01|NSPIN:SIM0001|
        answer 00 APROVADA
        CNF
        confirm 242:9)",
      .secrets = {kKey}});
}

TEST(JaskoPagueFacil, ACancellationOffersNothingThatIsNone) {  // the payments are left, and press themselves
  GoodDay({.settings = kShop + " ; DesbloqueioTalonario=1",
      .request = kCancellation,
      .steps = kSupervisor + "sem OPERAÇÕES BANCÁRIAS ; clica Encerra",
      .expected = "answer FF Finalizado pelo Operador"});
}

TEST(JaskoPagueFacil, AllPagesAreOffered) {
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host = Accounts("805", "1") + Page("1|01", "0110102" + Record("001AGUA", {{44, "002GAS"}})) +
              Page("1|02", "0220199003LUZ") + Reply("10/2", {"refuse 51"}) + Reply("10/2", {"without D"}),
      .steps = "clica Pague Fácil ; clica Confirma ; responde Selecione o segmento ; digita 2222 ; ve 003 - LUZ ; "
               "clica Confirma",
      .expected = kLoads + R"(242 805||06|10|1|01|
        242 805||06|10|1|02|
        242 805||06|10|2|01|003|
        answer FF Sem UF)"});
}
TEST(JaskoPagueFacil, PagesEndAt99) {
  auto expected = kLoads;
  for (int page = 101; page <= 199; ++page) expected += "242 805||06|10|1|" + std::to_string(page).substr(1) + "|\n";
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host = Accounts("805", "1") + Page("1", "0110101001AGUA"),
      .steps = "clica Pague Fácil ; clica Retorna ; clica Encerra",
      .expected = expected + "answer FF Finalizado pelo Operador"});
}
TEST(JaskoPagueFacil, QueriesThatLeadNowhere) {
  auto toProducts = "clica Pague Fácil ; " + kFirst + kFirst + kFirst;
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host = Accounts("805", "1") + kToProducts + Reply("10/4", {"refuse 51", "without D", "record M FORA@DO AR"}),
      .steps = toProducts + "responde FORA DO AR",
      .expected = kFourQueries + "answer FF FORA DO AR"});
  GoodDay({.settings = kShop,
      .request = "CBN",
      .host = Accounts("805", "1") + kToEntries + Page("5", "01005001CONTRATO"),
      .steps = toProducts + kFirst,
      .expected = kFourQueries + "242 805||06|10|5|01|00004|\nanswer FF Erro na Consulta de Entrada Sequência"});
}
