// A customer comes back for his money: the host is told which sale is meant, and pays only when the POS knows of it.
#include "tests/counter/counter.h"

using namespace counter;

// The scripts end in a separator so that a test can append its own steps. In the host's message
// the request of kEarlierSale shows as 1000 and 77<04>1406: the amount in cents, then the number,
// then day and month without the year.
const std::string kLogIn = "ve Autorização ; digita ANA\r\r\r ; ", kOfCredit = kLogIn + "clica Crédito ; ",
                  kOfDebit = kLogIn + "clica Débito ; ", kEarlierSale = "CNC 003-000=10,00 012-000=77 022-000=14062024";

// Runs a sale first and then cancels it. The two fields in braces reach the host as 000001 and
// 1506, which are the number and day of that sale and not the 77 and 1406 of kEarlierSale. The
// case is a constant because the reprint test runs it again as its own history, so a change here
// also changes what that test prints.
const Case kOfTheSaleBefore = {.before = {{.request = "CRT 003-000=10,00 018-000=1 103-000=00001"}},
    .request = "CNC 003-000=10,00 012-000={012-000} 022-000={022-000}",
    .host = "54 record Q 010000000000600",  // the part that was sold
    .steps = kOfCredit + "clica Venda",
    // Without the supervisor: a POS that sends its last answer along would name her with the next sale
    .expected = R"(
        21 ...
        54 held 0299|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|000001<04>1506||NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        595-000 =
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"};

TEST(GenericCancellation, OfASaleThatThePosNames) { BadDays(kOfTheSaleBefore); }
// The replies to 21 and 240 carry fields 1013 and 1020 with a number and date of their own. Were
// one of them to overwrite what the POS named, the 54 would say 800<04>1306 or 900<04>1506 instead
// of 77<04>1406.
TEST(GenericCancellation, OtherRepliesHaveNumbersOfTheirOwn) {
  GoodDay({.settings = "[EstatisticaPinpad] Realiza=Sim",
      .request = kEarlierSale,
      .host = "21 field 1013 800 ; 21 field 1020 13062024 ; 240 field 1013 900 ; 240 field 1020 15062024",
      .steps = kOfCredit + "clica Venda",
      .expected = R"(
        21 ...
        240 ...
        54 held 0299|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>1406||NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"});
}
// The sale took number 000001 and its cancellation 000002, so DOC 000002 shows that the
// cancellation is printed and not the sale.
TEST(GenericCancellation, IsPrintedAgain) {
  GoodDay({.before = {kOfTheSaleBefore},
      .request = "ADM",
      .steps = "clica Reimpressão ; " + kLogIn + "ve Último Comprovante ; digita \r\r",
      .expected = "answer 0 REIMPRESSAO\n029-003 = DOC 000002",
      .held = 0});
}
// The request names no sale, so amount, date and number are typed. 31022024 is refused because
// February has no such day, while 29022024 passes because 2024 is a leap year. Only the date is
// typed again: the 77 entered before the refusal must survive it. The amount goes back in 003-000
// because the POS never sent one.
TEST(GenericCancellation, OfADebitIsTypedFromTheReceipt) {
  BadDays({.request = "CNC",
      .steps = kOfDebit + R"(
        digita 2550\r\r
        digita 31022024\r77\r\r
        responde Data inválida
        digita 29022024\r\r\r)",
      .expected = R"(
        21 ...
        35 held 0299|ADM:15062024;103000;;;;ANA;;;|<track 2>|2550|77<04>2902||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|SUPERVISOR:ANA|ENTRYMD:1|
        answer 00 APROVADA
        003-000 = 2550
        CNF
        confirm 35:1 |||DPCHIP:07040<chip 2>;)"});
}
// With 296-000=1 in the request the steps stop at the menu, and the 10,00 of the POS must still go
// out as 1000.
TEST(GenericCancellation, TheAmountOfThePosHoldsWhereNobodyIsAsked) {
  GoodDay({.request = kEarlierSale + " 296-000=1", .steps = kOfCredit + "clica Venda", .expected = R"(
        21 ...
        54 held 0299|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>1406||NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"});
}
// Message 18 takes the whole date, 14062024, where 54 has only day and month. The request lacks
// the code A00077, so it is typed. The 2 before the track tells this kind from the confirmation of
// a pre-authorisation, which sends 4.
TEST(GenericCancellation, OfAPreAuthorisation) {
  BadDays({.request = kEarlierSale, .steps = kOfCredit + "clica Pré-autorização ; digita A00077\r\r\r", .expected = R"(
        21 ...
        18 held 0299|ADM:15062024;103000;;;;ANA;;;|2|<track 2>||1000||14062024|A00077|77||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
}
// The host's reply to 21 changes the network, so 0043 stands where the other cases have 0299.
TEST(GenericCancellation, OfAWithdrawal) {
  BadDays({.request = kEarlierSale,
      .host = "21 network 0043 ; 21 record 4 17",
      .steps = kOfCredit + "clica Saque",
      .expected = R"(
        21 ...
        74 held 0043|ADM:15062024;103000;;;;ANA;;;||<track 2>|1000|77|14062024|NUMCRP:3848673093068564;ENTRYMD:1||DPCHIP:07040<chip 1>;TCARTAO:7|
        answer 00 APROVADA
        CNF
        confirm 74:1 |||DPCHIP:07040<chip 2>;)"});
}
// Opening the withdrawal and going back must leave nothing of it behind: the 54 has neither
// ENTRYMD:1 nor TCARTAO:7. The network 0043 stays, since it came from the host and not from the
// menu. Date and number are typed because the request has only the amount.
TEST(GenericCancellation, OfASaleIsNoWithdrawalThatWasGivenUp) {
  GoodDay({.request = "CNC 003-000=10,00",
      .host = "21 network 0043 ; 21 record 4 17",
      .steps = kOfCredit + "clica Saque ; clica Retorna ; clica Venda ; digita 14062024\r77\r\r",
      .expected = R"(
        21 ...
        54 held 0043|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>1406||NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"});
}
// A typed card goes out as 55 instead of 54, and without chip data both in the message and in the
// confirmation.
TEST(GenericCancellation, OfTheOtherKinds) {
  GoodDay({.settings = "[TODOS] PermiteDigitarCartaoCredito=1",
      .request = kEarlierSale,
      .steps = kOfCredit + "clica Digitado ; digita 4000000000000002\r1230\r ; clica Venda",
      .expected = R"(
        21 ...
        21 ...
        55 held 0299|ADM:15062024;103000;;;;ANA;;;|4000000000000002|1000|77<04>1406||NUMCRP:7848562971845239;|
        answer 00 APROVADA
        CNF
        confirm 55:1)",
      .secrets = {"4000000000000002"}});
  // Here the POS sends the code in 013-000, so the operator only confirms it with Enter.
  GoodDay({.request = kEarlierSale + " 013-000=A00077",
      .steps = kOfCredit + "clica Confirmação de Pré ; digita \r\r",
      .expected = R"(
        21 ...
        18 held 0299|ADM:15062024;103000;;;;ANA;;;|4|<track 2>||1000||14062024|A00077|77||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
  // The debit withdrawal uses the same message 74 as the credit one, but carries a PIN. This card
  // brings no chip data, so the confirmation ends after 74:1.
  GoodDay({.request = kEarlierSale,
      .host = "21 record 4 96",
      .pinpad = "cartao tipo=00",
      .steps = kOfDebit + "clica Saque",
      .expected = R"(
        21 ...
        74 held 0299|ADM:15062024;103000;;;;ANA;;;||<track 2>|1000|77|14062024|NUMCRP:3848673093068564;ENTRYMD:1|<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 74:1)"});
}
// The host may have cancelled the sale although no answer came, so the undo is expected before the
// POS hears of the failure. No CNF follows, as nothing was approved.
TEST(GenericCancellation, IsUndoneWhenTheHostStaysSilent) {
  GoodDay({.settings = "Kalvor.ini [Host] TempoResposta=2",
      .request = kEarlierSale,
      .host = "54 silent",
      .steps = kOfCredit + "clica Venda",
      .expected = R"(
        21 ...
        54 held 0299|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|77<04>1406||NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        undo unanswered 54:1
        answer 255 Servico Indisponivel)"});
}
