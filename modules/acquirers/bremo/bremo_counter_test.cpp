/*
 * Plays whole sales, cancellations and queries through the module, with a scripted host and
 * scripted keys and clicks. A case holds the POS's request, the host's replies and the operator's
 * steps; its expected text lists in order the messages that reached the host, the answer to the
 * POS and the confirmation or undo. A case may name another in before, whose answer then fills
 * places such as {012-000} in its own request. The steps run strictly in order, so they also pin
 * down which menus and questions appear.
 */
#include "tests/counter/counter.h"

using namespace counter;

// The host and step pieces end in " ; " so that more can be joined behind them. The record "22" in
// kPrepaid is what PrePagoHabilitado looks for; with kHost alone the prepaid options are not
// offered.
const std::string kHost = "21 network 0900 ; 21 without R ; ", kPrepaid = kHost + "21 record 4 22 ; ",
                  kSale = "CRT 003-000=90,00", kDebit = "clica Débito ; ",
                  kLogIn = "ve Autorização ; digita ANA\r\r\r ; ",
                  kOfTheOneBefore = "CNC 003-000=90,00 012-000={012-000} 022-000={022-000}";
// The two Q records check VerificaTrataServicoQ: 003 becomes 114-000 and 006 becomes 245-000. The
// first is sent with XX behind its fourteen digits, and the answer must lose them, because values
// are cut to 14 characters.
const Case kCredit = {.request = kSale + " 018-000=1 103-000=00001 549-000=12",
    .host = kHost + "56 record Q 00312345678901234XX ; 56 record Q 006ABC",
    .expected = R"(
        21 ...
        56 held 0900||1|4|<track 2>|9000|1|||0|||||
        answer 00 APROVADA
        114-000 = 12345678901234
        245-000 = ABC
        CNF
        confirm 56:1)"};

TEST(Bremo, Credit) { BadDays(kCredit); }
// The credit sale runs first, and its number 000001 and its date come back in message 54 as
// 000001<04>1506. The supervisor's login goes in the second field, which is empty in a plain sale.
TEST(Bremo, CreditIsCancelled) {
  BadDays({.before = {kCredit},
      .request = kOfTheOneBefore,
      .host = kHost,
      .steps = kLogIn + "clica Crédito",
      .expected = R"(
        21 ...
        54 held 0900|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|000001<04>1506||
        answer 00 APROVADA
        CNF
        confirm 54:1)"});
}
// The sale is sent with the full 9000; the host's Q record 010 then grants 5000, the operator
// agrees to 50,00, and the POS learns the smaller amount from 243-000.
TEST(Bremo, APartOfTheAmountThatThePosCanTake) {
  GoodDay({.request = kSale + " 018-000=1 103-000=00001 244-000=1",
      .host = kHost + "56 record Q 010000000005000",
      .steps = "sim 50,00",
      .expected = R"(
        21 ...
        56 held 0900||1|4|<track 2>|9000|1|||0|||||
        answer 00 APROVADA
        243-000 = 50,00
        CNF
        confirm 56:1)"});
}
// One instalment is refused and three are taken. The plan typed as 12 leaves as CPLANO:00012,
// filled up to five digits, and the authorization code as CAUT:A77.
TEST(Bremo, CreditWithAPlanAndACode) {
  BadDays({.request = kSale,
      .host = kHost + "21 record 5 CPLANO:1;CPRE:1;",
      .steps =
          "clica Crédito ; clica Parcelado Estab ; digita A77\r12\r1\r\r ; responde parcelas inválido ; digita 3\r\r",
      .expected = R"(
        21 ...
        56 held 0900||1|4|<track 2>|9000|3|||0||||CAUT:A77|CPLANO:00012|
        answer 00 APROVADA
        CNF
        confirm 56:1)"});
}

// The 1000 typed as cash travels apart from the sale's 9000, as T:1000, and returns to the POS as
// 280-000 = 10,00.
TEST(Bremo, APrepaidCardWithCash) {
  BadDays({.request = kSale,
      .host = kPrepaid + "21 field 10126 2111111111111111111111",
      .steps = kDebit + "clica Pré-Pago ; clica À Vista ; ve PRÉ-PAGO À VISTA ; digita 1000\r\r",
      .expected = R"(
        21 ...
        32 held 0900||9000|<track 2>|<pin 1234>24|||T:1000|TCARTAO:1|
        answer 00 APROVADA
        280-000 = 10,00
        CNF
        confirm 32:1)"});
}
// The operator enters the prepaid menu, leaves it and takes debit. The message must end without
// TCARTAO:1, which shows that the second choice overwrites the first. The 30 in the instalment
// field comes from the host's field 10132.
TEST(Bremo, DebitInInstalments) {
  GoodDay({.request = kSale + " 018-000=3",
      .host = kPrepaid + "21 field 10132 30",
      .steps = kDebit + "clica Pré-Pago ; clica Encerra ; clica de Débito ; clica Parcelado Estab ; digita \r\r\r",
      .expected = R"(
        21 ...
        36 held 0900||9000|<track 2>|<pin 1234>24|2<04>30<04>3<04>1||
        answer 00 APROVADA
        CNF
        confirm 36:1)"});
  // Six instalments and an entry of 1000 are typed; in the message the entry comes first, then the
  // 6, then the date 150624.
  BadDays(
      {.request = kSale, .host = kHost, .steps = kDebit + "clica Parcelado Adm ; digita 6\r\r1000\r\r", .expected = R"(
        21 ...
        40 held 0900||9000|<track 2>|<pin 1234>24|1000|6|150624|||
        answer 00 APROVADA
        CNF
        confirm 40:1)"});
}
// The first reply refuses with 01 but brings a V record. The operator chooses Inversão, logs in
// and assumes the risk, and the sale goes out once more, now with the login. The first message is
// undone, and only the second is confirmed.
TEST(Bremo, AfterTheShopHasTakenTheRiskTheSecondReplyCounts) {
  auto host = kHost + "21 field 10121 20240715 ; 34:1 result 01 ; 34:1 record V sc0615103000",
       steps = kDebit + "clica Pré-Datado ; digita 20062024\r\r ; responde Inversão ; " + kLogIn + "sim ASSUME";
  BadDays({.request = kSale,
      .host = host,
      .steps = steps,
      .expected = R"(
        21 ...
        34 held 0900||9000|20240620|<track 2>|<pin 1234>24|0||||
        undo 34:1
        34 held 0900|ADM:15062024;103000;;;;ANA;;;|9000|20240620|<track 2>|<pin 1234>24|0||||
        answer 00 APROVADA
        CNF
        confirm 34:2)",
      .survives = {"34:1 refused"}});  // that is the refusal whose risk the shop takes
  // Here the second reply refuses as well: both messages are undone, and the POS gets 01 without a
  // confirmation.
  GoodDay({.request = kSale, .host = host + " ; 34:2 result 01", .steps = steps, .expected = R"(
        21 ...
        34 held 0900||9000|20240620|<track 2>|<pin 1234>24|0||||
        undo 34:1
        34 held 0900|ADM:15062024;103000;;;;ANA;;;|9000|20240620|<track 2>|<pin 1234>24|0||||
        undo 34:2
        answer 01 APROVADA)"});
}

// A load of zero is refused on the screen, so the host sees only the 9000 typed after it.
const Case kLoad = {.request = "ADM",
    .host = kPrepaid,
    .steps = "clica Outras ; " + kDebit + "clica Carga ; digita 0\r\r ; responde inválido ; digita 9000\r\r",
    .expected = R"(
        21 ...
        240 held 0900||1|01|1|<track 2>|9000||<pin 1234>24||
        answer 00 APROVADA
        CNF
        confirm 240:1)"};

TEST(Bremo, APrepaidCardIsLoaded) { BadDays(kLoad); }
TEST(Bremo, TheLoadIsCancelled) {
  GoodDay({.before = {kLoad},
      .request = kOfTheOneBefore,
      .host = kPrepaid,
      .steps = kLogIn + kDebit + "clica Carga",
      .expected = R"(
        21 ...
        240 held 0900|ADM:15062024;103000;;;;ANA;;;|1|11|1|<track 2>|9000|000001<04>1506|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
// The test's day is 15 June 2024, so the 16th lies in the future and is refused. Document 77
// survives the correction and is not typed again.
TEST(Bremo, APrepaidSaleIsCancelledFromItsReceipt) {
  BadDays({.request = "CNC 003-000=90,00",
      .host = kPrepaid,
      .steps = kLogIn + kDebit +
               "clica Venda Pré-Pago ; digita 16062024\r77\r\r ; responde Data inválida ; digita 15062024\r\r\r",
      .expected = R"(
        21 ...
        35 held 0900|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1506||TCARTAO:1|
        answer 00 APROVADA
        CNF
        confirm 35:1)"});
}
// Messages 29 and 41 are mere queries, with nothing held and no confirmation. The prepaid balance
// uses 240 and is held and confirmed like a sale; the 50,00 of the request must not come back as
// if it had been charged.
TEST(Bremo, Balances) {
  GoodDay({.request = "ADM",
      .host = kHost,
      .steps = "clica Outras ; clica Crédito",
      .expected = R"(
        21 ...
        29 0900||<track 2>|||
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
  GoodDay({.request = "ADM",
      .host = kHost,
      .steps = "clica Outras ; clica Débito",
      .expected = R"(
        21 ...
        41 0900||<track 2>|<pin 1234>24||
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
  GoodDay({.request = "ADM 003-000=50,00",
      .host = kPrepaid,
      .steps = "clica Outras ; " + kDebit + "clica Saldo Pré-Pago",
      .expected = R"(
        21 ...
        240 held 0900||1|21|1|<track 2>||<pin 1234>24|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 240:1)"});
}

// Only the search by card begins with message 21; the other two keys go to the host at once.
TEST(Bremo, AnInvoiceIsFound) {
  auto request = "TRN 542-000=0900";
  GoodDay({.request = request,
      .host = kHost,
      .steps = "digita \r\r ; clica Magnético/CHIP",
      .expected = R"(
        21 ...
        76 0168|||1|<track 2>|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
  // The first CPF has wrong check digits and is refused on the screen; the second differs only in
  // its last digit and passes.
  GoodDay({.request = request,
      .steps = "digita 2\r12345678900\r\r ; responde documento inválido ; digita 12345678909\r\r",
      .expected = R"(
        76 0168|||5|12345678909|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
  // The 4711 of the POS already stands in the number's field, so the steps only choose the kind of
  // key.
  GoodDay({.request = request + std::string(" 549-000=4711"),
      .steps = "digita 22\r\r",
      .expected = R"(
        76 0168|||6|4711|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
  // Message 21 is refused, so no 76 follows. Going back from the form must leave the host's code
  // 14 and its text as the answer.
  GoodDay({.request = request,
      .host = "21 refuse 14 CARTAO DESCONHECIDO",
      .steps = "digita \r\r ; clica Magnético/CHIP ; ve CARTAO DESCONHECIDO ; clica Retorna",
      .expected = R"(
        21 ...
        answer 14 CARTAO DESCONHECIDO)"});
}
// The module answers a reservation with a message box only; no message but 21 reaches the host,
// and the POS gets FF.
TEST(Bremo, ReservesNothing) {
  GoodDay({.request = "PRE 003-000=90,00", .host = kHost, .steps = "responde Não há tratamento", .expected = R"(
        21 ...
        answer FF Finalizado pelo Operador)"});
}
