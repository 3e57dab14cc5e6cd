// Cancellations, withdrawals, balances, "Troco Surpresa" and money transfers.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kFendra = "21 network 0082 ; 21 record 4 4;5;14;15;17 ; ",
                  kLogIn = "ve Autorização ; digita ANA\r\r\r ; ",
                  kEarlier = "CNC 003-000=90,00 012-000=77 022-000=14062024", kStripe = "cartao tipo=00";

// ---- cancellations

TEST(FendraCancellation, OfACreditSale) {
  BadDays({.request = kEarlier,
      .host = kFendra,
      .steps = kLogIn + "clica Crédito ; ve Saque ; clica 1 - Crédito ; digita \r\r\r",
      .expected = R"(
        21 ...
        54 held 0082|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1406||NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraCancellation, OfADebitSale) {
  BadDays({.request = "CNC 003-000=90,00",
      .host = kFendra,
      .pinpad = kStripe,
      .steps = kLogIn + "clica Débito ; digita 16062024\r77\r\r ; responde Data inválida ; digita 14062024\r\r\r",
      .expected = R"(
        21 ...
        35 held 0082|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1406||NUMCRP:3848673093068564;|SUPERVISOR:ANA|ENTRYMD:1|
        answer 00 APROVADA
        CNF
        confirm 35:1)"});
}
TEST(FendraCancellation, OfAWithdrawal) {
  BadDays({.request = kEarlier,
      .host = kFendra,
      .pinpad = kStripe,
      .steps = kLogIn + "clica Crédito ; clica Saque ; digita \r\r\r",
      .expected = R"(
        21 ...
        74 held 0082|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77|NUMCRP:3848673093068564;14062024|ENTRYMD:1||
        answer 00 APROVADA
        CNF
        confirm 74:1)"});
}

// ---- other functions of a card

const std::string kCreditMenu = "clica Outras ; clica Crédito ; ";

TEST(FendraWithdrawal, AtOnceWithoutAPin) {  // whatever terms the POS has for a sale
  GoodDay({.request = "ADM 019-001=20062024 020-001=10,00",
      .host = kFendra,
      .pinpad = kStripe,
      .steps = kCreditMenu + "clica Saque ; clica Saque à vista ; digita 5000\r\r",
      .expected = R"(
        21 ...
        73 held 0082||<track 2>|5000||1|ENTRYMD:1|
        answer 00 APROVADA
        019-001 =
        020-001 =
        CNF
        confirm 73:1)"});
}
TEST(FendraWithdrawal, InInstalmentsWithThePinThatTheHostWants) {
  GoodDay({.request = "ADM",
      .host = kFendra + "21 field 10148 0 ; 21 record 5 SENHASAQ:1;NPSAQ:0112;",
      .pinpad = kStripe,
      .steps = kCreditMenu + "clica Saque ; clica Saque Parcelado ; digita 5000\r\r ; responde mín.:(2) Nº max.:(12) ; "
                             "digita 13\r\r ; responde Excede Parcelas ; digita 3\r\r",
      .expected = R"(
        21 ...
        73 held 0082||<track 2>|5000|<pin 1234>24|3|ENTRYMD:1|
        answer 00 APROVADA
        CNF
        confirm 73:1)"});
}
TEST(FendraWithdrawal, AMaximumOfZeroInstalmentsIsNone) {
  GoodDay({.request = "ADM",
      .host = kFendra + "21 field 10148 0 ; 21 record 5 NPSAQ:0100;",
      .pinpad = kStripe,
      .steps = kCreditMenu + "clica Saque ; clica Saque Parcelado ; digita 5000\r3\r\r",
      .expected = "21 ...\n73 held 0082||<track 2>|5000||3|ENTRYMD:1|\nanswer 00 APROVADA\nCNF\nconfirm 73:1"});
}
TEST(FendraWithdrawal, TheHostGetsThePinThatTheChipHasChecked) {
  BadDays({.request = "ADM",
      .host = kFendra + "21 record 5 SENHASAQ:1;",
      .pinpad = "chip1 senha=0",
      .steps = kCreditMenu + "clica Saque ; clica Saque à vista ; digita 5000\r\r",
      .expected = R"(
        21 ...
        73 held 0082||<track 2>|5000|<pin 1234>24|1|ENTRYMD:1|
        answer 00 APROVADA
        CNF
        confirm 73:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraBalance, OfACreditCardAnswersWhenItIsPrinted) {
  BadDays({.request = "ADM 003-000=50,00",
      .host = kFendra + "29 record I SALDO 100,00",
      .steps = kCreditMenu + "clica Consulta Saldo ; ve SALDO 100,00 ; clica Imprime",
      .expected = R"(
        21 ...
        29 0082||<track 2>|<pin 1234>24||ENTRYMD:1|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0});
}
TEST(FendraBalance, OfADebitCardThatIsOnlyLookedAt) {
  GoodDay({.request = "ADM",
      .host = kFendra + "41 record I SALDO 100,00",
      .steps = "clica Outras ; clica Débito ; clica Consulta Saldo ; ve SALDO 100,00 ; clica Retorna",
      .expected = R"(
        21 ...
        41 0082||<track 2>|<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer FF Finalizado pelo Operador)"});
}

// ---- without a card

TEST(FendraChange, GoesToTheNetwork) {
  BadDays({.request = "TRN 003-000=0,35 542-000=82", .expected = R"(
        240 held 0082||90|01|035|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

const std::string kDeposit = "S36 003-000=100,00 106-000=1", kFee = "240/93|01 record Q 056250";

TEST(FendraTransfer, ADepositWithItsFee) {
  BadDays({.request = "S36 003-000=100,00 007-000=12345678909",
      .host = kFee,
      .steps = "clica Depósito ; ve Imprime ; clica Retorna ; digita 12345678900\r\r ; responde Documento Inválido ; "
               "digita ab123456\r\r",
      .expected = R"(
        240 0082||93|01|10000|||12345678909|
        240 held 0082||93|02|10000|||12345678909|AB123456|250|
        answer 00 APROVADA
        003-000 = 10000
        256-000 = 250
        399-000 = AB123456
        CNF
        confirm 240:2)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("Confirma Tarifa? R$2,50"), std::string::npos) << seen.pinpad;
      }});
}
TEST(FendraTransfer, AFeeThatTheCustomerRefuses) {
  GoodDay({.request = kDeposit + " 007-000=12345678909", .host = kFee, .pinpad = "confirma tecla=13", .expected = R"(
        240 0082||93|01|10000|||12345678909|
        answer FF Finalizado pelo Operador)"});
}
TEST(FendraTransfer, ADepositThatIsGivenUp) {
  GoodDay({.request = kDeposit + " 007-000=12345678909",
      .host = kFee,
      .steps =
          "ve Imprime ; clica Retorna ; ve Destinatário ; clica Retorna ; ve Valor Total: R$102,50 ; clica Retorna",
      .expected = R"(
        240 0082||93|01|10000|||12345678909|
        answer FF Finalizado pelo Operador)"});
}
TEST(FendraTransfer, ASecondTryHasItsOwnSenderAndFee) {
  for (std::string fee : {"", "400"})
    GoodDay({.request = kDeposit,
        .host = "240:1 record Q 056250 ; 240:2 record Q 056" + fee,
        .steps = "digita 12345678909\r\r ; ve Imprime ; clica Retorna ; ve Destinatário ; clica Retorna ; "
                 "digita ab123456\r\r ; ve Imprime ; clica Retorna ; digita 52998224725\r\r",
        .expected = R"(
          240 0082||93|01|10000|||12345678909|
          240 0082||93|01|10000|||AB123456|
          240 held 0082||93|02|10000|||AB123456|52998224725|)" +
                    fee + R"(|
          answer 00 APROVADA
          007-000 =
          398-000 = AB123456
          CNF
          confirm 240:3)"});
}
TEST(FendraTransfer, AWithdrawal) {
  const std::pair<std::string, std::string> kOfThePos[] = {
      {"399-000=ab123456", "AB123456"}, {"007-000=123.456.789-09", "12345678909"}};
  for (auto& [line, document] : kOfThePos)
    BadDays({.request = "S36 003-000=100,00 106-000=2 " + line,
        .steps = "digita \r\r ; responde Voucher inválido ; digita v4711\r\r",
        .expected = "240 held 0082||93|03|10000|||V4711|" + document + "|\nanswer 00 APROVADA\nCNF\nconfirm 240:1"});
}
TEST(FendraTransfer, AnEarlierReceipt) {
  GoodDay({.request = "S36 106-000=3 022-000=1406",
      .steps = "digita 12345678909\r12345\r\r ; responde re-impresso ; digita 000000\r\r ; "
               "responde Número do Documento inválido ; digita 000077\r\r",
      .expected = R"(
        240 0082||93|04|12345678909|000077|1406|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
