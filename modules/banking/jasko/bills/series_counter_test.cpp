// Bills one after another, paid in cash.
#include "modules/banking/jasko/test_records.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

static std::string UpTo(const std::string& bills) { return Reply("1/00", {A({{6, bills}})}); }
const std::string kOne = "CBN 540-000=0 541-001=" + kBill, kTwo = kOne + " 541-002=8267";
const std::string kAccepts = "ve Consulta Código ; clica Confirma ; ve Consulta Pagamento ; clica Confirma ; ";
const std::string kCash = "ve Pagamento em Dinheiro ; digita \r\r";

TEST(JaskoBills, TwoOfThePosInCash) {
  BadDays({.settings = kBillsOnly,
      .request = kTwo,
      .host = UpTo("05") + kKeys + Bill(1, 12345, "1111") + Bill(2, 1000, "1000"),
      .steps = kAccepts + "ve 123,45 ; " + kAccepts +
               "digita 5000\r ; responde excede ; digita 20000\r ; ve 66,55 ; digita \r",
      .expected = R"(
        242 ||1|00|
        242 ||1|33|0|34199100000000123451101234567880057123457000|
        242 ||1|32|1|12345|12345|0|0|0|34199100000000123451101234567880057123457000|20240620|
        242 ||1|33|0|8267|
        242 ||1|32|2|1000|1000|0|0|0|8267|20240620|
        242 held ||1|16|2|12345|12345|0|0|0|34199100000000123451101234567880057123457000|20240620|1000|1000|0|0|0|8267|20240620|||VLRADD:|
        answer 00 APROVADA
        003-000 = 13345
        112-000 = 3
        120-001 = 0
        120-002 = 0
        121-001 = Consulta pagamento OK
        121-002 = Consulta pagamento OK
        173-001 = 12345
        173-002 = 1000
        250-000 = 6655
        CNF
        confirm 242:6)",
      .secrets = {kKey}});
}
TEST(JaskoBills, TypedAndRead) {
  BadDays({.settings = kBillsOnly,
      .request = "CBN",
      .host = UpTo("05") + Bill(1, 12345, "1000") + Bill(2, 1000, "1000"),
      .steps = "digita 1\r" + kTypedBill + "\r\r ; clica Confirma ; sim outro documento ; digita 0\r8267\r\r ; " +
               "clica Confirma ; nao outro documento ; " + kCash,
      .expected = R"(
        242 ||1|00|
        242 ||1|33|1|34191101213456788005871234570001910000000012345|
        242 ||1|32|1|12345|12345|0|0|1|34191101213456788005871234570001910000000012345|20240620|
        242 ||1|33|0|8267|
        242 ||1|32|2|1000|1000|0|0|0|8267|20240620|
        242 held ||1|16|2|12345|12345|0|0|1|34191101213456788005871234570001910000000012345|20240620|1000|1000|0|0|0|8267|20240620|||VLRADD:|
        answer 00 APROVADA
        120-001 = 0
        120-002 = 0
        121-001 = Consulta pagamento OK
        121-002 = Consulta pagamento OK
        173-001 = 12345
        173-002 = 1000
        540-000 = 0
        541-001 = 34191101213456788005871234570001910000000012345
        541-002 = 8267
        CNF
        confirm 242:6)",
      .survives = {"242:3 refused", "242:5 refused"}});  // the other bill is paid
}
TEST(JaskoBills, GivenUpWhileTheLineStandsInItsBlocks) {
  for (auto& typed : {kTypedBill, std::string("826700000001100097450124345678901231456789012345")})
    GoodDay({.settings = kBillsOnly,
        .request = "CBN",
        .steps = "digita 1\r" + typed + " ; clica Retorna ; clica Encerra",
        .expected = "242 ||1|00|\nanswer FF Finalizado pelo Operador"});
}
TEST(JaskoBills, EachHasItsResult) {
  GoodDay({.settings = kBillsOnly,
      .request = "CBN 540-000=0 541-001=111 541-002=222 541-003=222 541-004=333 541-005=444 541-006=555",
      .host = UpTo("02") + Reply("1/33:1", {"refuse 51 VENCIDO"}) +
              Reply("1/33:2-", {A({{5, Cents(500)}, {26, "2"}})}) +
              Reply("1/32:1", {A({{5, Cents(500)}, {17, "1000"}})}) +
              Reply("1/32:2", {A({{5, Cents(500)}, {17, "0100"}})}) +
              Reply("1/32:3", {A({{5, Cents(500)}, {17, "1000"}})}) +
              Reply("1/16", {"record d " + Record("0102", {{53, Cents(500)}, {65, "CEDENTE BLOQUEADO"}}),
                                "record d 0103", "record d 01XX"}),
      .steps = "clica Confirma ; responde VENCIDO ; " + kAccepts + "clica Confirma ; responde Repetido ; " + kAccepts +
               "responde Não existe formas ; " + kAccepts + kCash,
      .expected = R"(
        242 ||1|00|
        242 ||1|33|0|111|
        242 ||1|33|0|222|
        242 ||1|32|1|500|500|0|0|0|222||
        242 ||1|33|0|222|
        242 ||1|33|0|333|
        242 ||1|32|2|500|500|0|0|0|333||
        242 ||1|33|0|444|
        242 ||1|32|2|500|500|0|0|0|444||
        242 held ||1|16|2|500|500|0|0|0|222||500|500|0|0|0|444||||VLRADD:|
        answer 00 APROVADA
        003-000 = 500
        250-000 = 500
        120-001 = 000000000000
        120-002 = 0
        120-003 = 000000000000
        120-004 = 500
        120-005 = 000000000500
        120-006 = 000000000000
        121-001 = VENCIDO
        121-002 = Consulta pagamento OK
        121-003 = Codigo de Barras Repetido
        121-004 = Não existe formas de pagamento em zarod
        121-005 = CEDENTE BLOQUEADO
        121-006 = Excede a quantidade de pagamentos
        173-001 = 0
        173-002 = 500
        173-003 = 0
        173-004 = 0
        173-005 = 0
        173-006 = 0
        CNF
        confirm 242:10)"});
}
TEST(JaskoBills, TheOneBehindABlankLineIsPaidToo) {
  GoodDay({.settings = kBillsOnly,
      .request = "CBN 540-000=0 541-002=111 541-004=333 541-006=555",
      .host = UpTo("02") + Bill(1, 500, "1000") + Bill(2, 700, "1000"),
      .steps = kAccepts + kAccepts + kCash,
      .expected = R"(
        242 ||1|00|
        242 ||1|33|0|111|
        242 ||1|32|1|500|500|0|0|0|111|20240620|
        242 ||1|33|0|333|
        242 ||1|32|2|700|700|0|0|0|333|20240620|
        242 held ||1|16|2|500|500|0|0|0|111|20240620|700|700|0|0|0|333|20240620|||VLRADD:|
        answer 00 APROVADA
        173-002 = 500
        173-004 = 700
        121-006 = Excede a quantidade de pagamentos
        CNF
        confirm 242:6)"});
}
TEST(JaskoBills, TheLastOfAFullListIsNoSurplus) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne,
      .host = UpTo("01") + Bill(1, 500, "1000"),
      .steps = kAccepts + kCash,
      .expected = R"(
        242 ||1|00|
        242 ||1|33|0|34199100000000123451101234567880057123457000|
        242 ||1|32|1|500|500|0|0|0|34199100000000123451101234567880057123457000|20240620|
        242 held ||1|16|1|500|500|0|0|0|34199100000000123451101234567880057123457000|20240620|||VLRADD:|
        answer 00 APROVADA
        121-001 = Consulta pagamento OK
        CNF
        confirm 242:4)",
      .then = [](const Seen& seen) { EXPECT_EQ(seen.Line("121-002"), ""); }});
}
TEST(JaskoBills, AsManyAsTheHostAllowsWhereAWithdrawalCanPay) {  // whose load brings keys in that record's place
  GoodDay({.settings = kBillsOnly,
      .request = kTwo + " 541-003=777",
      .host = UpTo("02") + kOwnModules + Reply("1/00", {H(21, {{26, "399"}})}) +
              Reply("3/00", {A({{5, "02001"}, {10, "1003020" + kKey}})}) + Bill(1, 500, "1000") + Bill(2, 700, "1000"),
      .steps = kAccepts + kAccepts + kCash,
      .expected = "242 ||1|00|\n242 ||3|00|\n242 ...\n242 ...\n242 ...\n242 ...\n242 held ||1|16|2|500|...\n"
                  "answer 00 APROVADA\n121-003 = Excede a quantidade de pagamentos\nCNF\nconfirm 242:7"});
}
TEST(JaskoBills, OneThatWasLeftIsNotPaidInPlaceOfTheNext) {
  GoodDay({.settings = kBillsOnly,
      .request = "CBN",
      .host = UpTo("05") + Reply("1/33", {A({{5, Cents(500)}, {26, "2"}})}) +
              Reply("1/32", {A({{5, Cents(500)}, {17, "1000"}})}),
      .steps = "digita 0\r111\r\r ; ve Consulta Pagamento ; clica Retorna ; digita \r222\r\r ; ve Consulta Pagamento ; "
               "clica Confirma ; "
               "sim outro documento ; digita \r333\r\r ; ve Consulta Pagamento ; clica Retorna ; ve Consulta Código ; "
               "clica Retorna ; nao outro documento ; " +
               kCash,
      .expected = R"(
        242 ||1|00|
        242 ||1|33|0|111|
        242 ||1|33|0|222|
        242 ||1|32|1|500|500|0|0|0|222||
        242 ||1|33|0|333|
        242 held ||1|16|1|500|500|0|0|0|222||||VLRADD:|
        answer 00 APROVADA
        541-001 = 222
        CNF
        confirm 242:6)",
      .then = [](const Seen& seen) { EXPECT_EQ(seen.Line("541-002"), ""); }});
}
TEST(JaskoBills, TheHostNamesAnotherTotal) {
  auto pays = [](const std::string& settings, const std::string& steps, const std::string& values) {
    const std::string bill = kBill + "|20240620|";
    return Case{.settings = kBillsOnly + settings,
        .request = kOne,
        .host = UpTo("01") + Reply("1/33", {A({{5, Cents(10000)}, {17, "20240620"}, {26, "10113"}})}) +
                Reply("1/32", {A({{5, Cents(10300)}, {17, "1000"}})}),
        .steps = "clica Confirma ; digita \r250\r\r10\r\r\r ; " + steps + kCash,
        .expected = "242 ||1|00|\n242 ||1|33|0|" + kBill + "|\n242 ||1|32|1|9250|10000|250|1000|0|" + bill +
                    "\n242 held ||1|16|1|" + values + bill + "||VLRADD:|\nanswer 00 APROVADA\nCNF\nconfirm 242:4"};
  };
  BadDays(pays("", "ve 103,00 ; clica Confirma ; nao novo valor ; ", "10300|10000|0|0|0|"));
  GoodDay(pays("", "ve 103,00 ; clica Confirma ; sim novo valor ; digita 9900\r\r ; ", "9900|10000|0|0|0|"));
  GoodDay(pays("[CONFIGURACOES] CapturaValorTotalJasko=Nao", "", "9250|10000|250|1000|0|"));
}
TEST(JaskoBills, WithoutATotalOfTheHostItIsPaidAsAsked) {
  GoodDay({.settings = kBillsOnly,
      .request = kOne,
      .host = UpTo("01") + Reply("1/33", {A({{5, Cents(1000)}, {17, "20240620"}, {26, "20002"}})}) +
              Reply("1/32", {A({{17, "1000"}})}),
      .steps = kAccepts + kCash,
      .expected = "242 ...\n242 ...\n242 ...\n242 held ||1|16|1|1000|1000|0|0|0|" + kBill +
                  "|20240620|||VLRADD:|\nanswer 00 APROVADA\n003-000 = 1000\nCNF\nconfirm 242:4"});
}
TEST(JaskoBills, TheCentralBankWantsToKnowWho) {
  BadDays({.settings = kBillsOnly,
      .request = kOne,
      .host = Reply("1/00", {H(26, {{74, Cents(12345)}})}) + Bill(1, 12345, "1000"),
      .steps = kAccepts + kCash +
               " ; escolhe Jurídica ; digita \r11222333000181\r12345678900\r\r ; responde CPF inválido ; "
               "digita 12345678909\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||1|33|0|34199100000000123451101234567880057123457000|
        242 ||1|32|1|12345|12345|0|0|0|34199100000000123451101234567880057123457000|20240620|
        242 held ||1|16|1|12345|12345|0|0|0|34199100000000123451101234567880057123457000|20240620|IDPROP:J11222333000181|IDPORT:F12345678909|VLRADD:|
        answer 00 APROVADA
        CNF
        confirm 242:4)"});
}
TEST(JaskoBills, TheLimitIsRestoredAfterTheConfirmation) {
  const Case paid{.settings = kBillsOnly,
      .request = kOne + " 541-002=8267 541-003=999",
      .host = UpTo("05") + Reply("1/33:1", {"refuse 51 VENCIDO"}) +
              Reply("1/33:2-", {A({{5, Cents(500)}, {26, "2"}})}) +
              Reply("1/32", {A({{5, Cents(500)}, {17, "1000"}})}) +
              Reply("1/16", {H(24, {{3, "01093"}}), H(24, {{3, "02093"}}), H(24, {{3, "77093"}})}) + "197:1 refuse 51",
      .steps = "clica Confirma ; responde VENCIDO ; " + kAccepts + kAccepts + kCash,
      .expected = R"(
        242 ||1|00|
        242 ||1|33|0|34199100000000123451101234567880057123457000|
        242 ||1|33|0|8267|
        242 ||1|32|1|500|500|0|0|0|8267||
        242 ||1|33|0|999|
        242 ||1|32|2|500|500|0|0|0|999||
        242 held ||1|16|2|500|500|0|0|0|8267||500|500|0|0|0|999||||VLRADD:|
        answer 00 APROVADA
        CNF
        confirm 242:7
        197 93||500|0|8267|
        197 93||500|0|999|)",
      .then = [](const Seen& seen) { EXPECT_EQ(seen.File("RestabeleceLimite.ini"), ""); }};
  GoodDay(paid);

  auto undone = paid;
  undone.word = "NCN", undone.expected = "", undone.then = {};
  GoodDay({.before = {undone}, .request = kOne, .host = Bill(1, 700, "1000"), .steps = kAccepts + kCash, .expected = R"(
        242 ||1|00|
        242 ||1|33|0|34199100000000123451101234567880057123457000|
        242 ||1|32|1|700|700|0|0|0|34199100000000123451101234567880057123457000|20240620|
        242 held ||1|16|1|700|700|0|0|0|34199100000000123451101234567880057123457000|20240620|||VLRADD:|
        answer 00 APROVADA
        CNF
        confirm 242:4)"});
}
TEST(JaskoBills, EachLimitWaitsForTheWordOnItsPayment) {  // whatever comes before that
  auto paid = [](const std::string& lines) {
    return Case{.settings = kBillsOnly,
        .request = "CBN 540-000=0 " + lines,
        .host = Bill(1, 12345, "1000") + Reply("1/16", {H(24, {{3, "01093"}})}),
        .steps = kAccepts + kCash,
        .word = ""};
  };
  const Case reprint{.request = "ADM 556-000={027-000}",
      .steps = kToAdminMenu + "clica Reimpressão ; " + kSupervisor + "digita 12345\r1\r8267\r77\r\r"};
  GoodDay({.before = {paid("541-001=8267"), reprint, paid("541-001=999 556-000={556-000}")},
      .request = "CNFID 027-000={556-000}; {027-000}",
      .expected = "confirm ...\nconfirm ...\n197 93||12345|0|8267|\n197 93||12345|0|999|"});
  GoodDay({.files = {{"RestabeleceLimite.ini", "[RESTABELECELIMITE]\nQuantidade=1\nSubfuncao=1\n[0001]\nValor=5\n"}},
      .before = {{.request = "CRT 003-000=10,00 018-000=1 103-000=00001", .word = ""}},
      .request = "CNFID 027-000={027-000}; ;",  // the file is that of a payment which came to nothing
      .expected = "confirm ..."});
}
TEST(JaskoBills, ThroughRede) {
  GoodDay({.settings = kBank + "PagamentoCBRede=1",
      .request = kOne,
      .host = Reply("1/33", {A({{5, Cents(10000)}, {17, "20240620"}, {26, "20222"}, {38, "01"}}),
                                "record Q 082" + Cents(30) + Cents(20) + Cents(500) + Cents(100) + Cents(10400)}) +
              Reply("1/32", {A({{5, Cents(10400)}, {17, "1000"}})}),
      .steps = "clica Pagto. Rede ; " + kAccepts + kCash,
      .expected = R"(
        242 005||1|33|0|34199100000000123451101234567880057123457000|
        242 005||1|32|1|10400|10000|500|100|0|34199100000000123451101234567880057123457000|20240620|
        242 held 005||1|16|1|10400|10000|500|100|0|34199100000000123451101234567880057123457000|20240620|||VLRADD:648=20;2047=30|
        answer 00 APROVADA
        CNF
        confirm 242:3)"});
}

TEST(JaskoBills, TheHostHearsWhatIsTypedForAnOpenTotal) {  // which is that of one bill
  const std::string bill =
      "clica Confirma ; ve Consulta Pagamento ; clica Confirma ; clica Confirma ; nao novo valor ; ";
  GoodDay({.settings = kBillsOnly,
      .request = kOne + " 541-002=999",
      .host = UpTo("05") + Reply("1/33", {A({{5, Cents(12345)}, {17, "20240620"}, {26, "20002"}})}) +
              Reply("1/32", {A({{5, Cents(0)}, {17, "1111"}, {61, "11"}})}),
      .steps = bill + bill + "responde não será considerado ; clica Dinheiro ; digita 5000\r\r\r",
      .expected = R"(
        242 ...
        242 ...
        242 ...
        242 ...
        242 ...
        242 held ||1|16|1|5000|12345|0|0|0|...
        answer 00 APROVADA
        003-000 = 5000
        121-002 = Pagamento em conjunto não permitido
        173-001 = 5000
        173-002 = 0
        CNF
        confirm 242:6)"});
}

struct Priced {
  long long value, total;  // as the host names them
};
static Case InCash(const std::vector<Priced>& bills, const std::string& steps, const std::string& paid) {
  Case c{
      .settings = kBillsOnly, .request = "CBN 540-000=0 541-001=111 541-002=222", .host = UpTo("05"), .steps = steps};
  for (std::size_t i = 0; i < bills.size(); ++i) {
    auto turn = ":" + std::to_string(i + 1);
    c.host += Reply("1/33" + turn, {A({{5, Cents(bills[i].value)}, {26, "20010"}})}) +  // a discount may be typed
              Reply("1/32" + turn, {A({{5, Cents(bills[i].total)}, {17, "1000"}})});
  }
  c.expected = "242 ...\n242 ...\n242 ...\n242 ...\n242 ...\n242 held ||1|16|" + paid + "\nCNF\nconfirm 242:6";
  return c;
}
static std::string Discount(const std::string& keys) {
  return "clica Confirma ; ve Consulta Pagamento ; digita " + keys + "\r ; ";
}
const std::string kNone = Discount("0\r\r"), kWhole = Discount("500\r"), kApart = "responde em conjunto ; ";

TEST(JaskoBills, OneWithAnOpenTotalIsPaidAlone) {  // or the bank would hear 0 for it
  const std::string open = kNone + "clica Confirma ; nao novo valor ; ";
  BadDays(InCash({{12345, 0}, {1000, 1000}}, open + kNone + kApart + "ve Pagamento em Dinheiro ; digita 5000\r\r\r",
      "1|5000|12345|0|0|0|111||||VLRADD:|\nanswer 00 APROVADA\n003-000 = 5000\n173-001 = 5000\n173-002 = 0"));
  BadDays(InCash({{1000, 1000}, {12345, 0}}, kNone + open + kApart + kCash,
      "1|1000|1000|0|0|0|111||||VLRADD:|\nanswer 00 APROVADA\n003-000 = 1000\n173-001 = 1000\n173-002 = 0"));
}
TEST(JaskoBills, OneThatADiscountBringsToNothingIsPaidBesideAnother) {
  const std::string approved = "||||VLRADD:|\nanswer 00 APROVADA\n003-000 = 1000";
  GoodDay(
      InCash({{500, 0}, {1000, 1000}}, kWhole + kNone + kCash, "2|0|500|0|500|0|111||1000|1000|0|0|0|222" + approved));
  GoodDay(
      InCash({{1000, 1000}, {500, 0}}, kNone + kWhole + kCash, "2|1000|1000|0|0|0|111||0|500|0|500|0|222" + approved));
  GoodDay(InCash({{500, 0}, {500, 0}}, kWhole + kWhole + kApart + "ve Pagamento em Dinheiro ; digita 5000\r\r\r",
      "1|...\nanswer 00 APROVADA\n173-002 = 0"));  // an amount would be typed for both
}

// Records that end too early, run on, or count more than they have
TEST(JaskoBills, DamagedRecordsGiveOneAnswer) {
  std::vector<std::string> load = {"record h 1", "record h XX", "record h 13", "record h 16",
      "record h 18" + std::string(3000, '9'), "record A 0", "field 20310 99999", "field 20120 99999"};
  load.insert(load.end(), 40, H(12, {{26, "299"}}));
  GoodDay({.settings = kBillsOnly,
      .request = kOne + std::string(300, '7'),
      .host = Reply("1/00", load) + Reply("1/33", {"record A 00001"}) +
              Reply("1/32", {"record A 0000" + std::string(5000, '1')}) +
              Reply("1/16", {"record d 01", "record h 24", "record d 0101" + std::string(4000, '9')}),
      .steps =
          "clica Confirma ; clica Confirma ; responde Valor de transação inválido ; digita 500\r\r ; clica Confirma ; "
          "sim novo valor ; digita 500\r\r ; clica Dinheiro ; " +
          kCash,
      .expected = R"(
        242 ||1|00|
        242 ||1|33|0|3419...777|
        242 ||1|32|1|500|500|0|0|0|3419...777||
        242 held ||1|16|1|500|500|0|0|0|3419...777||||VLRADD:|
        undo 242:4
        answer FF 999...
        173-001 = 0)"});
}
