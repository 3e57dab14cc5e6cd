// The services of the host's menu, bills, and reprints.
#include "modules/acquirers/corvel/cases.h"

using namespace counter;

// kServices carries an amount, 100,00, which shows up as 10000 in the expected messages. kBills
// has none, because a bill brings its own inside its code.
const std::string kServices = "TRN 542-000=125 563-000=92 003-000=100,00", kBills = "TRN 542-000=125";
// The trailing separator lets a test append the steps of the screen that follows. Atualiza Chip
// appends nothing and ends there.
static std::string Option(const std::string& caption) {
  return "clica " + caption + " ; escolhe SERVICO ; clica Confirma ; ";
}

// No request is given: with the setting alone, the start must send these messages in this order,
// the 49 twice.
TEST(CorvelServices, AreFetchedAtTheStart) {
  GoodDay({.settings = "Cliente.ini [FUNCOES_OPCIONAIS] CorvelInstalado=SIM",
      .expected = R"(
        1
        1 MAID:1|
        240 0125||39||00|0:SIMULADO            SIMULADO            1.00                1.081.00            SIM0001             |3:                                 108A01 00|DUKPT:;7E570000000000000000|
        240 0125||49|||
        240 0125||49|||)",
      .held = 0});
}
// These are requests that work elsewhere in these tests. Without WithMenu they are refused, and no
// message to the host is expected before the answer.
TEST(CorvelServices, NeedTheHostsMenu) {
  for (auto& request : {kServices, kBills})
    GoodDay({.request = request, .expected = "answer FF Operação não permitida", .held = 0});
}
// This one is reached through ADM, so the amount does not come from the POS: the typed 8000 must
// arrive in message 42. The 0005 of the host's product line returns there as 001:0005.
TEST(CorvelServices, PreAuthorisation) {
  GoodDay(WithMenu({.request = "ADM",
      .host = kCielo + "21 product 05 0005 RESERVA",
      .steps = "clica Cielo Outros ; " + Option("Pré-autorização") + "digita 8000\r\r",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||8000|001:0005|007:<pin 1234>|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"}));
}
// The POS sent an amount, so it goes out in both messages, yet the answer must blank 003-000 so
// that the sale is not taken as paid. The balance itself is checked on the pinpad: 000000012345 in
// field 20201 is in cents and must read "Valor 123,45".
TEST(CorvelServices, Balance) {
  BadDays(WithMenu({.request = kServices,
      .host = kCielo + "21 product 33 0033 SALDO ; 240 record V V9 ; 240 field 20201 000000012345",
      .steps = Option("Consulta Saldo") + "responde Solicite Verificacao do Saldo",
      .expected = R"(
        21 ||1|<track 2>||10000|CREDITO TESTE||03|0|1|APCHIP:0|100:0033|||MAID:1|DPCHIP:07032<chip 0>;|
        240 held 0125||42|<track 2>||10000|001:0033|007:<pin 1234>|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)",
      .then = [](const Seen& seen) { EXPECT_TRUE(Has(seen.pinpad, "Valor 123,45")) << seen.pinpad; }}));
}
// The request leaves out 003-000 on purpose. That takes the menu through the branch that turns the
// amount question off, so the amount is empty in both the 21 and the 42, where the balance test
// has 10000.
TEST(CorvelServices, ChipUpdate) {
  GoodDay(WithMenu({.request = "TRN 542-000=125 563-000=92",
      .host = kCielo + "21 product AC 00AC CHIP",
      .steps = Option("Atualiza Chip"),
      .expected = R"(
        21 ||1|<track 2>|||CREDITO TESTE||03|0|1|APCHIP:0|100:00AC|||MAID:1|DPCHIP:07032<chip 0>;|
        240 held 0125||42|<track 2>|||001:00AC|007:<pin 1234>|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"}));
}
// With no kCielo line the host's card query names no product of this network. The refusal must
// come straight after the 21, before any 240 is sent.
TEST(CorvelServices, AreNotForACardOfAnotherNetwork) {
  GoodDay(WithMenu({.request = kServices,
      .steps = Option("Atualiza Chip"),
      .expected = R"(
        21 ...
        answer FF Cartão Inválido)",
      .held = 0}));
}
// No 21 is expected, as a redemption skips the card query. The first 240 fetches the gifts and the
// second redeems one: 004711 from the first reply returns as 046, and choosing BONE sends back
// id=2. The answer replaces the 103 the POS asked for with idHost 102 and blanks 515-002. Only the
// second 240 is held, hence confirm 240:2. The first piece of .host is an ordinary literal, so its
// backslash is doubled where the raw one has a single backslash; both give the same text.
TEST(CorvelServices, Redemption) {
  BadDays(WithMenu({.request = kServices + " 515-001=103 515-002=104",
      .host = "240/001\\x3A0060:1 record V 00" + std::string(75, '0') + R"(004711
        240/001\x3A0060:1 record 5 PRODX:id=1,idHost=101,dHost=CANECA<#>id=2,idHost=102,dHost=BONE;)",
      .steps = Option("Resgate Plataf. Promoc.") + "escolhe BONE ; clica Confirma",
      .expected = R"(
        240 0125||42|<track 2>|||001:0060|006:|002:4;06;1;0;0;000000|055:<chip 0>||
        240 held 0125||50|<track 2>|||001:0060|046:004711|PRODX:id=2,idHost=102,dHost=BONE;|006:|002:4;06;1;0;0;000000|055:<chip 0>||
        answer 00 APROVADA
        515-001 = 102
        169-001 = BONE
        515-002 =
        CNF
        confirm 240:2)"}));
}
// Street and CPF come from the POS and the rest is typed. The postcode 0131010 has seven digits
// and is refused; after 01310100 the values typed earlier, such as 12 and 4b (sent as 4B), must
// still be there. The confirmation stands before the answer and there is no CNF, which is what
// confirmedAtOnce goes with. The @ in the host's text becomes a space in the answer.
TEST(CorvelServices, AddressCheck) {
  BadDays(WithMenu({.settings = "Cliente.ini [TODOS] PermiteDigitarCartaoCredito=1",
      .request = kServices + " 007-000=52998224725 588-000=RUA",
      .host = kCielo + "21 product 24 0024 AVS ; 240 record M CEP CONFERE@CPF CONFERE",
      .steps = Option("Consulta AVS") + R"(
        digita 0000111122223337\r
        digita 12\r4b\r\r0131010\rcentro\r\r ; responde CEP inválido ; digita 01310100\r\r\r ; responde CPF CONFERE)",
      .expected = R"(
        21 ||0|0000111122223337|0625|10000|1|100:0024|||MAID:1|ENTRYMD:2|
        240 held 0125||42|||10000|001:0024|002:3;06;1;0;0;000000|023:RUA|024:12|025:01310100|026:52998224725|027:4B|028:|029:CENTRO|037:0000111122223337|
        confirm 240:1
        answer 0 APROVADA CEP CONFERE CPF CONFERE
        003-000 =)",
      .confirmedAtOnce = 1,
      .secrets = {"0000111122223337"}}));
}
// The two values typed, 500 and 3, become fields 013 and 015 beside the amount of 10000. The plan
// on the screen is cut out of field 20019: its last piece, 060249000000001850, must read as 06,
// 2,49% and 18,50. There is no CNF and no confirmation, and held is 0.
TEST(CorvelServices, SimulationAfterItsFees) {
  BadDays(WithMenu({.request = kServices,
      .host = kCielo + R"(21 product 04 0004 SIMULA @97=110 ; 240 without I ; 240 record * R1100
        240 record V 000615103000000000001LOJA 0000000001A00001)" +
              std::string(19, '0') + Wide("Visa Electron", 16) +
              R"(004711
        240 field 20019 0000000100000015000000000000015070000000000000002030199000000003500060249000000001850)",
      .steps = Option("Simulação Crediário") + R"(
        digita 500\r\r ; digita 3\r\r
        ve 000011-3337                      12/99 ; ve NSU=004711 ; ve 15/07/2024
        ve 06          2,49%             18,50 ; clica Imprime)",
      .expected = R"(
        21 ...
        240 0125||42|<track 2>||10000|001:0004|007:<pin 1234>|013:500|015:3|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0,
      .survives = {"chip2:1 ..."}}));  // nothing is charged, so the plan is shown whatever the card says
}
// Retorna must lead back to the menu, which seeing Consulta AVS proves, and not end the operation.
// It is the later Encerra that produces the answer, and no 240 has been sent by then.
TEST(CorvelServices, ASimulationThatIsGivenUpBeginsWithItsCardAgain) {
  GoodDay(WithMenu({.request = kServices,
      .host = kCielo + "21 product 04 0004 SIMULA @97=110",
      .steps = Option("Simulação Crediário") + "digita 500\r\r ; clica Retorna ; ve Consulta AVS ; clica Encerra",
      .expected = "21 ...\nanswer FF Finalizado pelo Operador"}));
}

// ---- bills

const std::string kDebitCard = kCielo + "21 product 03 0002 DEBITO ; ";

// The code holds its own amount: after 8264 come the eleven digits 00000012345, so the 47 asks
// about 12345. The host's record A answers 12500, and from there on the card query, the payment
// and 003-000 must use that. The 3 instalments of the POS come back as 1. The query is 240:1, so
// the payment that gets confirmed is 240:2.
TEST(CorvelBill, OfThePosIsPaidWithTheHostsAmount) {  // and at once, whatever instalments the POS has asked for
  BadDays(WithMenu({.request = kBills + " 018-000=3 541-001=82640000001234500481000000000000000000012345",
      .host = kDebitCard + "240/47 record A 0000000000012500",
      .expected = R"(
        240 0125||47|||12345|001:0015|021:82640000001234500481000000000000000000012345|042:1|
        21 ||1|<track 2>||12500|CREDITO TESTE||03|0|1|APCHIP:0|100:0015|||MAID:1|DPCHIP:07032<chip 0>;|
        240 held 0125||42|<track 2>||12500|001:0002|007:<pin 1234>|021:82640000001234500481000000000000000000012345|036:2|042:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        003-000 = 12500
        018-000 = 1
        CNF
        confirm 240:2 |||002:4;06;1;0;0;000000|055:<chip 2>|)"}));
}
// Two codes are refused before the host is asked about either of them.
TEST(CorvelBill, OneAtATime) {
  GoodDay(WithMenu({.request = kBills + " 541-001=82640000001234500481000000000000000000012345"
                                        " 541-002=82640000001234500481000000000000000000012346",
      .expected = "answer FF Excede a quantidade de pagamentos"}));
}
// The 1,00 of the POS gives way to the 12345 in the code. The second attempt is refused for its
// fourth digit, 5 instead of 4. The accepted line has 48 digits, four blocks of eleven each
// followed by a check digit: 82640000001 and 0, then 23450048100 and 0, and so on. It is sent as
// typed, with 042:0 where a code from the POS has 042:1.
TEST(CorvelBill, ThatIsTypedIsPaidWithItsOwn) {
  GoodDay(WithMenu({.request = kBills + " 003-000=1,00",
      .host = kDebitCard,
      .steps = R"(
        digita 826400000012345004810000000000000000000123450\r\r ; responde Código Inválido
        digita 82650000001234500481000000000000000000012345\r\r ; responde Código Inválido ; ve 8265000000123450
        digita 826400000010234500481000000000000000000000123450\r\r)",
      .expected = R"(
        240 0125||47|||12345|001:0015|021:826400000010234500481000000000000000000000123450|042:0|
        21 ...
        240 held 0125||42|<track 2>||12345|001:0002|007:<pin 1234>|021:826400000010234500481000000000000000000000123450|036:2|042:0|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        003-000 = 12345
        CNF
        confirm 240:2 |||002:4;06;1;0;0;000000|055:<chip 2>|)"}));
}
// Both strings are the same bill. The typed line adds a digit after every eleven: 85810000001 is
// followed by 3, 23450123202 by 5, 40630000000 by 0 and 00000005678 by 2.
TEST(CorvelBill, OfATaxHasCheckDigitsOfItsOwn) {
  const std::string read = "85810000001234501232024063000000000000005678",
                    line = "858100000013234501232025406300000000000000056782";
  const struct {
    std::string request, steps, document;
  } cases[] = {{" 541-001=" + read, "", read + "|042:1"}, {"", "digita " + line + "\r\r", line + "|042:0"}};
  // The same conversation is expected either way, with the amount 12345 read from both forms; the
  // document and its 042 flag are what differ.
  for (auto& [request, steps, document] : cases)
    GoodDay(WithMenu({.request = kBills + request,
        .host = kDebitCard,
        .steps = steps,
        .expected = "240 0125||47|||12345|001:0015|021:" + document + R"(|
        21 ...
        240 held ...
        answer 00 APROVADA
        CNF
        confirm 240:2 ...)"}));
}
// The host has already approved when the chip refuses with Z1, so the held payment has to be
// undone. The POS gets FF and no CNF takes place.
TEST(CorvelBill, ThatTheChipDeclinesIsUndone) {
  GoodDay(WithMenu({.request = kBills + " 541-001=82640000001234500481000000000000000000012345",
      .host = kDebitCard,
      .pinpad = "chip1 cod=Z1",
      .expected = R"(
        240 0125||47|||12345|001:0015|021:82640000001234500481000000000000000000012345|042:1|
        21 ...
        240 held 0125||42|<track 2>||12345|001:0002|007:<pin 1234>|021:82640000001234500481000000000000000000012345|036:2|042:1|006:Z1|002:4;06;1;0;0;000000|055:<chip 1>||
        undo 240:2
        answer FF Transacao Nao Autorizada pelo Cartao.)"}));
}
// The first chip start fails with 9 and the second works. The retry must not repeat the bill query
// or the payment: one 47 and one 42 are expected.
TEST(CorvelBill, IsConfirmedAgainAfterAChipThatDidNotStart) {
  GoodDay(WithMenu({.request = kBills + " 541-001=82640000001234500481000000000000000000012345",
      .host = kDebitCard,
      .pinpad = "cartao ; chip1 inicio=9 ; chip1",
      .steps = "clica Confirma",
      .expected = R"(
        240 0125||47|||12345|001:0015|021:82640000001234500481000000000000000000012345|042:1|
        21 ...
        240 held 0125||42|<track 2>||12345|001:0002|007:<pin 1234>|021:82640000001234500481000000000000000000012345|036:2|042:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:2 |||002:4;06;1;0;0;000000|055:<chip 2>|)"}));
}
// The host approves 5000 of the 12345. A bill cannot be paid in part, so the approval is undone,
// with VLDISP:0, and the POS is refused.
TEST(CorvelBill, OfWhichTheCardPaysAPartIsNotPaid) {
  GoodDay(WithMenu({.request = kBills + " 541-001=82640000001234500481000000000000000000012345",
      .host = kDebitCard + "240/42 record Q 010000000005000",
      .expected = R"(
        240 0125||47|||12345|001:0015|021:82640000001234500481000000000000000000012345|042:1|
        21 ...
        240 held 0125||42|<track 2>||12345|001:0002|007:<pin 1234>|021:82640000001234500481000000000000000000012345|036:2|042:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        undo 240:2 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"}));
}
TEST(CorvelBill, NeedsAnAmountAndTheRightKind) {
  // The eleven digits of the amount are zero, so the 47 goes out without one. The host gives none
  // either, and the bill is refused before a card is asked for.
  GoodDay(WithMenu({.request = kBills + " 541-001=82650000000000000481000000000000000000012345",
      .expected = R"(
        240 0125||47||||001:0015|021:82650000000000000481000000000000000000012345|042:1|
        answer FF Valor de transação inválido)",
      .held = 0}));
  // This code begins with 9 where the others begin with 8, and is refused without a message to the
  // host.
  GoodDay(WithMenu({.request = kBills + " 541-001=9" + std::string(43, '0'),
      .expected = R"(
        answer FF Operação não permitida)",
      .held = 0}));
}

// ---- reprints

TEST(CorvelReprint, OfTheLastTwoDays) {
  // The day is 15/06/2024. The 12th is refused and the 13th accepted, so the limit of two days
  // includes the second day back. Only the date is typed again: the 000077 and the 2 entered
  // before must survive the error. The date travels as day and month, 1306.
  BadDays({.settings = kShop + "Modulo.ini [0125] reimpespecial=1",
      .request = "ADM",
      .steps = "clica Reimpressão ; " + kLogIn + R"(
        escolhe 0125 ; clica Confirma
        digita 000077\r12062024\r2\r\r ; responde Data inválida ; digita 13062024\r\r\r)",
      .expected = R"(
        240 0125|ADM:15062024;103000;;;;ANA;;;|26||000077|1306|2|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
