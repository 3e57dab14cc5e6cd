// Fininvest's documents, in one form of payment and in several.
#include "modules/banking/jasko/test_records.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

const std::string kCmc7 = "341012345678901234567890123456";

// "1": several forms, "2": one. A bill can be paid on credit, an invoice cannot.
static std::string Host(const std::string& forms, const std::string& credit) {
  return Reply("2/00", {A({{8, forms}})}) + Reply("2/33", {A({{5, Cents(10000)}, {17, "20240620"}, {26, "02002"}})}) +
         Reply("2/32", {A({{5, Cents(10000)}, {17, Cents(1500)}, {29, "111" + credit}})});
}
const std::string kOwnModule = Reply("2/00", {H(13, {{23, "237"}, {26, "1"}})}) + "32 " + kCardSale + "\n";
const std::string kBillSteps = "clica Fininvest ; clica de Conta ; digita 0\r8267\r\r ; ve 15,00 ; clica Confirma ; ";
const std::string kInvoiceSteps =
    "clica Fininvest ; clica da Fatura ; digita 22\r4455\r\r ; digita \r20062024\r\r\r\r\r ; ";

TEST(JaskoFininvest, ABillInCash) {
  BadDays({.request = "CBN", .host = Host("2", "1"), .steps = kBillSteps + "clica Dinheiro", .expected = R"(
        242 ||2|00|
        242 ||2|33|0|8267|
        242 ||2|32|1|000000010000|10000|0|0|0|0|8267|20240620|
        242 held ||2|16|1|10000|10000|0|0|0|0|8267|20240620|
        answer 00 APROVADA
        003-000 = 10000
        120-001 = 0
        121-001 = Consulta pagamento OK
        173-001 = 10000
        CNF
        confirm 242:4)"});
}
TEST(JaskoFininvest, ThePosHearsThatOnlyOneIsPaid) {
  GoodDay({.request = "CBN 540-000=0 541-001=8267 541-002=999",
      .host = Host("2", "1"),
      .steps = "clica Fininvest ; clica de Conta ; clica Confirma ; ve 15,00 ; clica Confirma ; clica Dinheiro",
      .expected = R"(
        242 ||2|00|
        242 ||2|33|0|8267|
        242 ||2|32|1|000000010000|10000|0|0|0|0|8267|20240620|
        242 held ||2|16|1|10000|10000|0|0|0|0|8267|20240620|
        answer 00 APROVADA
        121-001 = Consulta pagamento OK
        121-002 = Excede a quantidade de pagamentos
        173-002 = 0
        CNF
        confirm 242:4)"});
}
TEST(JaskoFininvest, TheOtherSingleForms) {
  GoodDay({.request = "CBN",
      .host = Host("2", "1"),
      .steps = kBillSteps + "clica Cheque ; digita 2\r" + kCmc7 + "\r\r",
      .expected = R"(
        242 ||2|00|
        242 ||2|33|0|8267|
        242 ||2|32|1|000000010000|10000|0|0|0|0|8267|20240620|
        242 ||2|34|0|341012345678901234567890123456|SEQ_CB:1|
        242 held ||2|17||10000|10000|0|0|0|0|8267|20240620|0|341012345678901234567890123456|
        answer 00 APROVADA
        CNF
        confirm 242:5)"});
  GoodDay({.request = "CBN", .host = Host("2", "0"), .steps = kInvoiceSteps + "clica Débito", .expected = R"(
        242 ||2|00|
        242 ||2|32|1|0|0|0|0|2|1|4455|00000000|
        21 ||13|<track 2>||SEQ_CB:1|
        242 held ||2|18|1|10000|10000|0|0|2|1|4455|20240620|032|||10000|<track 2>|<pin 1234>24||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:3 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.request = "CBN", .host = Host("2", "1"), .steps = kBillSteps + "clica Crédito", .expected = R"(
        242 ||2|00|
        242 ||2|33|0|8267|
        242 ||2|32|1|000000010000|10000|0|0|0|0|8267|20240620|
        21 ||12|<track 2>||SEQ_CB:1|
        242 held ||2|19|1|10000|10000|0|0|0|0|8267|20240620|56|||1|4|<track 2>|10000|1|||||<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.request = "CBN",
      .host = Host("2", "0") + kOwnModule,
      .steps = kInvoiceSteps + "clica Débito",
      .expected = R"(
        242 ||2|00|
        242 ||2|32|1|0|0|0|0|2|1|4455|00000000|
        21 ||1|<track 2>||10000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        32 held 0299||10000|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        242 held ||2|28|1|10000|10000|0|0|2|1|4455|20240620|;;4:10000:299:000000042:0615:ESTABELECIMENTO:00000123;|||
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;
        confirm 242:3 |||DPCHIP:07040<chip 2>;)",
      .held = 2});
}

// Its amount is typed where the card is charged.
TEST(JaskoFininvest, AnInvoiceOfNothingCostsWhatTheCardPays) {
  GoodDay({.request = "CBN",
      .host = Host("2", "0") + kOwnModule,
      .steps = "clica Fininvest ; clica da Fatura ; digita 22\r4455\r\r ; digita \r20062024\r\r10000\r\r\r ; clica "
               "Débito ; digita 500\r\r",
      .expected = R"(
        242 ||2|00|
        242 ||2|32|1|0|0|0|0|2|1|4455|00000000|
        21 ...
        32 held 0299||500|...
        242 held ||2|28|1|500|10000|0|10000|2|1|4455|20240620|;;4:500:...|||
        answer 00 APROVADA
        003-000 = 500
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;
        confirm 242:3 |||DPCHIP:07040<chip 2>;)",
      .held = 2});
}

const std::string kPinAsked = "21 record 1 0299000010000010000000000000000000000000000000000000000\n";

TEST(JaskoFininvest, DebitChequeAndCashInOneMessage) {
  BadDays({.request = "CBN",
      .host = Host("1", "0") + kPinAsked,
      .steps = kInvoiceSteps +
               "clica Débito ; digita 10001\r\r ; responde Valor de transação inválido ; digita 5000\r\r ; " +
               "clica Cheque ; ve 50,00 ; digita 2000\r\r ; digita 2\r" + kCmc7 + "\r\r ; clica Dinheiro",
      .expected = R"(
        242 ||2|00|
        242 ||2|32|1|0|0|0|0|2|1|4455|00000000|
        21 ||13|<track 2>||SEQ_CB:1|
        242 ||2|34|0|341012345678901234567890123456|SEQ_CB:1|
        242 held ||2|20||10000|10000|0|0|2|1|4455|20240620|3|156|18|5000|032|||5000|<track 2>|<pin 1234>24||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;8|16|3000|41|17|2000|0|341012345678901234567890123456|
        answer 00 APROVADA
        003-000 = 10000
        CNF
        confirm 242:4 |||DPCHIP:07040<chip 2>;)"});
}
TEST(JaskoFininvest, ARefusedChequeIsReplacedAndOutlastsTheCard) {
  GoodDay({.request = "CBN",
      .host = Host("1", "0") + kPinAsked + Reply("2/34:1", {"refuse 51 SEM FUNDOS"}),
      .steps = kInvoiceSteps + "clica Cheque ; digita 7000\r\r ; digita 2\r" + std::string(30, '1') +
               "\r\r ; responde SEM FUNDOS ; " + "sem 1111 ; digita " + kCmc7 + "\r\r ; clica Débito ; clica Confirma",
      .expected = R"(
        242 ||2|00|
        242 ||2|32|1|0|0|0|0|2|1|4455|00000000|
        242 ||2|34|0|111111111111111111111111111111|SEQ_CB:1|
        242 ||2|34|0|341012345678901234567890123456|SEQ_CB:1|
        21 ||13|<track 2>||SEQ_CB:1|
        242 held ||2|20||10000|10000|0|0|2|1|4455|20240620|2|156|18|3000|032|||3000|<track 2>|<pin 1234>24||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;41|17|7000|0|341012345678901234567890123456|
        answer 00 APROVADA
        CNF
        confirm 242:5 |||DPCHIP:07040<chip 2>;)"});
}
TEST(JaskoFininvest, TheDebitPartInItsOwnModule) {
  BadDays({.request = "CBN",
      .host = Host("1", "0") + kOwnModule,
      .steps = kInvoiceSteps + "clica Débito ; digita 7000\r\r ; clica Dinheiro ; clica Confirma",
      .expected = R"(
        242 ||2|00|
        242 ||2|32|1|0|0|0|0|2|1|4455|00000000|
        21 ||1|<track 2>||7000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|
        32 held 0299||7000|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        242 held ||2|28|1|10000|10000|0|0|2|1|4455|20240620|1:3000;;4:7000:299:000000042:0615:ESTABELECIMENTO:00000123;|||
        answer 00 APROVADA
        003-000 = 10000
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;
        confirm 242:3 |||DPCHIP:07040<chip 2>;)",
      .held = 2});
}

TEST(JaskoFininvest, Refusals) {
  GoodDay({.request = "CBN",
      .host = Reply("2/32", {A({{5, "NAO HABILITADO"}})}),
      .steps = "clica Fininvest ; clica da Fatura ; digita 22\r4455\r\r ; responde não está habilitado",
      .expected = R"(
        242 ||2|00|
        242 ||2|32|1|0|0|0|0|2|1|4455|00000000|
        answer FF Pagamento Fininvest Nao Habilitado)"});
  GoodDay({.request = "CBN",
      .host = Host("2", "0"),
      .steps = kBillSteps + "responde Selecione a opção Pagamento de Fatura",
      .expected = R"(
        242 ||2|00|
        242 ||2|33|0|8267|
        242 ||2|32|1|000000010000|10000|0|0|0|0|8267|20240620|
        answer FF Transacao Nao Habilitada)"});
  GoodDay({.request = "CBN 540-000=0 541-001=111 541-002=222",
      .host = Reply("2/33", {"refuse 51 VENCIDO"}),
      .steps = "clica Fininvest ; clica de Conta ; clica Confirma ; responde VENCIDO ; clica Confirma ; responde "
               "VENCIDO ; clica Encerra",
      .expected = R"(
        242 ||2|00|
        242 ||2|33|0|111|
        242 ||2|33|0|222|
        answer FF Finalizado pelo Operador
        121-001 = VENCIDO
        121-002 = VENCIDO)"});
}
