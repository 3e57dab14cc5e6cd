/*
 * Plays whole top-up requests against a scripted host and operator, and compares the messages and
 * the answer that come out. The expected exchange is in order: the queries, the held sale, the
 * payment, the answer, CNF and the confirmations, or else an undo and a refusal. The shared
 * strings are openings that cases extend with what differs, so a change in one of them moves every
 * case built on it. A number such as 241:3 counts the messages of the request, and one more query
 * before the sale shifts it.
 */
#include "tests/counter/counter.h"

using namespace counter;

namespace {

// An empty part counts as found in any text, since find gives 0 for it.
bool Has(const std::string& text, const std::string& part) { return text.find(part) != text.npos; }

// ---- phones, online

const std::string kPhone = "TRN 542-000=9997", kKnownPhone = kPhone + " 538-000=11 539-000=98765432";
// Three authorisers with two carriers, none and one; the values 10,00 and 20,00 with their bonus, or 5,00 to 90,00
const std::string kCarriers =
    R"(241/17 record * C0306102001ALFA                002BETA                0630006201003GAMA               \x20
    )";
// The character behind the X sets the sub-account: with '2' the operator is asked for one of two
// digits, with '0' for none.
std::string Values(char subAccount = '0') {
  return kCarriers + "241/18 record * X" + subAccount +
         "00000000050000000000900002000000001000000000002000S000000000100000000000300\n";
}
// Booked on 14/06 at 09:15:30 as 000777001, with the identification REC0000000000042, the reference 424242, network 62
const std::string kServiceA =
    "record A " + std::string(85, '0') + "000614091530000777001" + std::string(40, '0') + "REC000000000004242424262\n";
// No phone is typed here, so the request must bring it. Continua on the summary makes the sale, so
// after kToTheMenu the host already holds a top-up that has to be confirmed or undone.
const std::string kTenReais = "escolhe GAMA ; digita \r\r ; digita \r ; escolhe 10,00 ; digita \r\r ; ",
                  kToTheMenu = kTenReais + "clica Continua ; ", kCash = "clica Dinheiro ; clica Continua";
// The two queries are messages 1 and 2 and the sale is the third, hence the 241:3 in the
// confirmations and undos below. Amounts go out in cents: 1000 is 10,00.
const std::string kQueries = "241 ||17|\n241 062||18|003|11|SUBCONTA_205:1|\n",
                  kSale = kQueries + "241 held 062||03|003||1198765432|1000||||\n";

// The phone is typed twice and both entries must agree. The host books with the month first, 0614
// and 091530, while the POS reads the day first: 1406091530 in 015-000 and 14062024 in 022-000.
// What the pinpad showed must have the digits of phone and amount masked.
TEST(IvroPhone, TypedAndPaidInCash) {
  BadDays({.request = kPhone + " 018-000=3",
      .host = Values() + "241/03 " + kServiceA,
      .steps = "escolhe GAMA ; digita \r\r ; digita 11\r98765432\r98765432\r\r ; escolhe 10,00 ; digita \r\r ;"
               " ve (11)9876-5432 ; ve Valor: 10,00   Bonus: 1,00 ; clica Continua ; clica Dinheiro ;"
               " ve receber o dinheiro ; clica Continua",
      .expected = kSale + R"(
        answer 00 APROVADA
        003-000 = 1000
        010-000 = 62
        011-000 = 241
        012-000 = 000777001
        015-000 = 1406091530
        018-000 = 1
        022-000 = 14062024
        023-000 = 091530
        112-000 = 3
        510-000 = REC0000000000042
        CNF
        confirm 241:3 |FPAG:00:1000;||)",
      .then = [](const Seen& seen) { EXPECT_TRUE(Has(seen.pinpad, "**-******** R$**,**")) << seen.pinpad; }});
}
// The host approves 500 of the 1000 asked. The customer would pay for more than was sold, so the
// top-up is undone before any means is offered.
TEST(IvroPhone, APartOfTheAmountIsNoTopUp) {
  GoodDay({.request = kKnownPhone + " 244-000=1",
      .host = Values() + "241/03 record Q 010000000000500",
      .steps = kTenReais + "clica Continua",
      .expected = kSale + "undo 241:3 |||VLDISP:0\nanswer FF Terminal não trata valor parcial aprovado"});
}
// This reply has the V record in place of the A record, and the POS still gets the same number,
// time and identification of the top-up.
TEST(IvroPhone, ServiceHNamesTheTopUp) {
  const std::string h =
      "000614091530000777001123456789012345AUT123" + std::string(19, ' ') + "REC0000000000042424242620";
  GoodDay({.request = kKnownPhone,
      .host = Values() + "241/03 record V " + h,
      .steps = kToTheMenu + kCash,
      .expected = kSale + R"(
        answer 00 APROVADA
        010-000 = 62
        012-000 = 000777001
        023-000 = 091530
        510-000 = REC0000000000042
        CNF
        confirm 241:3 |FPAG:00:1000;||)"});
}
// Two transactions are held at once, and both are confirmed with the same text only after the CNF
// of the POS. The number in 012-000 stays that of the top-up, while the card's network goes to
// 332-000 and 388-001. On the receipts the two copies of the top-up stand between the customer's
// and the shop's copy of the card.
TEST(IvroPhone, PaidByDebitCard) {
  BadDays({.request = kKnownPhone,
      .host = Values() + "241/03 " + kServiceA + R"(241/03 record D RECARGA FEITA
        241/03 record I RECARGA CLIENTE ; 241/03 record I RECARGA LOJA ; 241/03 field 10170 1
        241/03 field 1003 9999 ; 21 field 1003 9999
        32 record I CARTAO CLIENTE ; 32 record I CARTAO LOJA ; 32 field 10170 1)",
      .steps = kToTheMenu + "clica Débito ; clica Confirma",
      .expected = kSale + R"(
        21 ...
        32 held 0299||1000|<track 2>|...
        answer 00 RECARGA FEITA
        010-000 = 62
        011-000 = 241
        012-000 = 000777001
        013-000 = A00001
        022-000 = 14062024
        029-001 = CARTAO CLIENTE
        029-002 = RECARGA CLIENTE
        029-003 = RECARGA LOJA
        029-004 = CARTAO LOJA
        112-000 = 1
        331-001 = 000002
        332-000 = 0299
        388-001 = 0299
        CNF
        confirm 241:3 |FPAG:02:1000:;||DPCHIP:07040<chip 2>;
        confirm 32:1 |FPAG:02:1000:;||DPCHIP:07040<chip 2>;)",
      .held = 2});
}
// An amount of zeros in the card's reply is no partial approval: both transactions are confirmed.
// With 500 of 1000 in the same record, as in ACardThatPaysAPartPaysNothing, both are undone.
TEST(IvroPhone, ACardThatNamesZerosHasPaidTheTopUp) {
  GoodDay({.request = kKnownPhone,
      .host = Values() + "32 record Q 008000000000000",
      .steps = kToTheMenu + "clica Débito ; clica Confirma",
      .expected =
          kSale + "21 ...\n32 held ...\nanswer 00 APROVADA\n243-000 =\nCNF\nconfirm 241:3 ...\nconfirm 32:1 ...",
      .held = 2});
}
// For a phone neither a PIN in the reply nor an empty one stops the sale. For a game the same lack
// undoes it, as ThatCannotBeReadIsNotPaidFor shows.
TEST(IvroPhone, IsToppedUpWithoutAPinOnTheReceipt) {
  for (std::string record : {"017G000800886427531", "017G0000000"})  // the second has room for one, and none
    GoodDay({.request = kKnownPhone,
        .host = Values() + "241/03 record Q " + record,
        .steps = kToTheMenu + kCash,
        .expected = kSale + "answer 00 APROVADA\nCNF\nconfirm 241:3 |FPAG:00:1000;||"});
}
// Each entry is tried on both sides of its rule. The range ends at 90,00, so 9001 is refused and
// 9000 taken; the sub-account needs two digits, so 4 is refused and 45 follows the phone in the
// sale. The two settings make the screens ask for 7 and sp, which the sale carries as 7 and SP.
// The POS asks for the cheque as 2, and the host is told 01.
TEST(IvroPhone, ARangeASubAccountAndAHostWithoutText) {
  BadDays({.settings = "ConcIvro.ini [Celular_Operador] 062=1 ; ConcIvro.ini [Celular_UF] 062=1",
      .request = kKnownPhone + " 112-000=2",
      .host = Values('2') + "241/03 without D",
      .steps = "escolhe GAMA ; digita \r\r ; digita \r\r\r ; responde Matricula ; digita 7\rs\r\r ; responde Sigla ;"
               " digita sp\r\r ; escolhe Valor Variável ; digita \r\r ; digita 9001\r\r ; responde Valor de transação ;"
               " digita 9000\r\r ; ve Subconta (2 ; digita 4\r\r ; responde Subconta inválida ; digita 45\r\r ;"
               " ve Subconta: 45 ; clica Continua ; ve receber o cheque ; clica Continua",
      .expected = kQueries + R"(241 held 062||03|003||1198765432<04>45|9000||7|SP|
        answer 00
        112-000 = 2
        CNF
        confirm 241:3 |FPAG:01:9000;||)"});
}
// With this setting the phone is typed before the values are asked, as message 102 carries it
// where 18 does not. The three entries try a number that is one digit short, two numbers that
// differ in their last digit, and two that agree. With the pinpad confirmation switched off, no
// amount may have appeared there.
TEST(IvroPhone, TheValuesConsultationHasBothTypingsOnOneScreen) {
  GoodDay({.settings = "ClienteTrn.ini [RecargaCelular] ConsultaValores=1 ; ConfirmaNumeroCelularValorPinpad=0",
      .request = kPhone,
      .host = kCarriers + "241/102 record Q 017R101V0103005v1500003d30004b200",
      .steps = "escolhe GAMA ; digita \r\r ; digita 119876543\r1198765432\r ; responde Celular inválido ;"
               " digita 987654331198765432\r ; responde não conferem ; digita \r987654321198765432\r ;"
               " escolhe 15,00 ; ve Validade : 30 dias ; ve Bonus da recarga : 2,00 ; digita \r\r ; digita 7\r\r ;"
               " clica Continua ; " +
               kCash,
      .expected = R"(
        241 ||17|
        241 062||102|003|11|98765432|
        241 held 062||03|003||1198765432<04>7|1500||||
        answer 00 APROVADA
        CNF
        confirm 241:3 |FPAG:00:1500;||)",
      .then = [](const Seen& seen) { EXPECT_FALSE(Has(seen.pinpad, "R$")) << seen.pinpad; }});
}
// Nine digits pass only if the values reply says VRSTRVN:205. Without it the request ends after
// the queries, and nothing has been sold.
TEST(IvroPhone, NineDigitsNeedTheMixedInterface) {
  const std::string request = kPhone + " 538-000=11 539-000=987654321";
  GoodDay({.request = request,
      .host = Values(),
      .steps = "escolhe GAMA ; digita \r\r ; digita \r ; responde não permite 9 ; clica Retorna ; clica Retorna",
      .expected = kQueries + "answer FF Operadora não permite 9 dígitos"});
  // The field repeats the area code and has a hyphen, yet the sale carries 11 and 987654321 apart.
  // The mixed interface also changes the message, from 03 to 111.
  GoodDay({.request = kPhone + " 538-000=11 539-000=1198765-4321",
      .host = Values() + "241/18 record 5 VRSTRVN:205;",
      .steps = kTenReais + "ve (11)98765-4321 ; clica Continua ; " + kCash,
      .expected = kQueries + R"(241 held 062||111|003|1000|TELD:11|TELNF:987654321||UPSELL:0|
        answer 00 APROVADA
        CNF
        confirm 241:3 |FPAG:00:1000;||)"});
}
// The first offer is declined and the second taken. The top-up of 10,00 is undone before that of
// 20,00 is sold, so the two are never held together, and the new sale names the old one by its
// reference 424242. Nothing of the first booking may reach the POS: 510-000 is empty and 012-000
// has a new number. The summary drops the old bonus of 1,00 as well.
TEST(IvroPhone, AnAcceptedUpSellUndoesTheFirstTopUp) {
  BadDays({.settings = "ClienteTrn.ini [RecargaCelular] UpsellHabilitado=1",
      .request = kKnownPhone,
      .host = Values() + "241/18 record 5 VRSTRVN:205;\n241/111:1 " + kServiceA +
              R"(241/111:1 record Q 017S03001X022U000000001500LEVE 15\000U000000002000LEVE 20)",
      .steps = kToTheMenu + "nao LEVE 15 ; sim LEVE 20 ; ve Valor: 20,00   Bonus: 0,00 ; " + kCash,
      .expected = kQueries + R"(241 held 062||111|003|1000|TELD:11|TELNF:98765432||UPSELL:1|
        undo 241:3 |||CONFUPSELL:1|
        241 held 062||111|003|2000|TELD:11|TELNF:98765432||UPSELL:1|NSUTRANT:424242|
        answer 00 APROVADA
        003-000 = 2000
        012-000 = 000002
        510-000 =
        CNF
        confirm 241:4 |FPAG:00:2000;||)"});
}
// The pinpad gives the phone, but the operator still sees it on a screen and can leave from there.
// The values have not been asked by then, so there is nothing to undo.
TEST(IvroPhone, CapturedOnThePinpadIsNoSaleYet) {
  const std::string capture = kPhone + " 287-000=2 285-000=CHAVE-DE-ACESSO 322-000=1";
  GoodDay({.request = capture + " 565-008=2=11.222.333/0001-81",
      .host = Values(),
      .pinpad = "campo digitos=1198765432",
      .steps = "escolhe GAMA ; digita \r\r ; ve 98765432 ; clica Retorna ; clica Retorna",
      .expected = "241 ||17|\nanswer FF Finalizado pelo Operador"});
  // Without field 565-008 and without digits from the pinpad, the request ends as soon as the
  // carrier is chosen.
  GoodDay({.request = capture,
      .host = Values(),
      .steps = "escolhe GAMA ; digita \r\r",
      .expected = "241 ||17|\nanswer FF Dados Inválidos"});
}

// ---- the means of payment

TEST(IvroPayment, WithoutAMeansNothingIsSold) {
  // Each request insists on one means that is not enabled, by a setting or by the host's flags.
  // This has to show before the sale: only the queries go out, although the operator presses
  // Continua.
  const std::pair<std::string, std::string> cases[] = {{" 112-000=4", ""},  // credit needs its setting
      {" 112-000=3", "241/18 record h 1411111111111111111111111110111111"},
      {" 112-000=1", "241/18 record h 1411111111111111111111111111111110"}};
  for (auto& [means, flags] : cases)
    GoodDay({.request = kKnownPhone + means,
        .host = Values() + flags,
        .steps = kToTheMenu,
        .expected = kQueries + "answer FF Transacao Nao Habilitada."});
}
// The top-up was booked with all its numbers before the card was refused. They must be emptied
// again, or the POS would get a refusal together with the number of a top-up that was undone.
TEST(IvroPayment, ARefusalNamesNoTopUp) {
  GoodDay({.request = kKnownPhone + " 112-000=1",
      .host = Values() + "241/03 " + kServiceA + "32 refuse 51 SEM SALDO",
      .steps = kToTheMenu + "clica Confirma",
      .expected = kSale + "21 ...\n32 ...\nundo 241:3\nanswer 51 SEM SALDO\n012-000 =\n022-000 =\n510-000 ="});
}
// The network of the card leads to a module file that does not exist. No card sale has been sent
// at that point, so the top-up is the only thing to undo.
TEST(IvroPayment, ACardWithoutItsModuleUndoesTheTopUp) {
  GoodDay({.settings = "Modulo.ini [0777] Modulo=Modulos/Ausente.bpl",
      .request = kKnownPhone + " 112-000=1",
      .host = Values() + "21 network 0777",
      .steps = kToTheMenu + "clica Confirma",
      .expected = kSale + "21 ...\nundo 241:3\nanswer 255 Falha ao tentar carregar módulo  0777"});
}
// The card's 500 of 1000 is undone first and the top-up after it, the reverse of the order in
// which they were made.
TEST(IvroPayment, ACardThatPaysAPartPaysNothing) {  // though the operator agrees: the host has sold the whole top-up
  GoodDay({.request = kKnownPhone + " 112-000=1",
      .host = Values() + "21 network 0005 ; 32 record Q 010000000000500",
      .steps = kToTheMenu + "clica Confirma ; sim PARCIAL R$5,00",
      .expected = kSale + R"(
        21 ...
        32 held 0005||1000|<track 2>|...
        undo 32:1
        undo 241:3
        answer FF Terminal não trata valor parcial aprovado)"});
}
// The POS allows debit, 02, and no payment, 98. Once a card is charged the answer must name the
// amount and the means, and the host hears 02 with 1000, not 98. The list in 351-000 also turns
// FPAG into NFPAG.
TEST(IvroPayment, AChargedCardIsNeverToldAsNoPayment) {
  GoodDay({.request = kKnownPhone + " 351-000=02;98",
      .host = Values(),
      .steps = kToTheMenu + "clica Débito ; clica Confirma",
      .expected = kSale + R"(
        21 ...
        32 held 0299||1000|<track 2>|...
        answer 00 APROVADA
        003-000 = 1000
        112-000 = 1
        CNF
        confirm 241:3 |NFPAG:02:1000:;||DPCHIP:07040<chip 2>;
        confirm 32:1 |NFPAG:02:1000:;||DPCHIP:07040<chip 2>;)",
      .held = 2});
}
// The first request leaves its top-up at the payment menu, which undoes it on the way out. The
// second must start with nothing pending: its exchange has no undo.
TEST(IvroPayment, TheNextTopUpUndoesNothingOfOneThatWasLeft) {
  const Case left{.request = kKnownPhone,
      .host = Values(),
      .steps = kToTheMenu + "clica Retorna",
      .expected = kSale + "undo 241:3\nanswer FF Finalizado pelo Operador"};
  // Only 98 is allowed, so even after the click on Dinheiro the POS gets neither amount nor means,
  // and the host hears 98 without an amount.
  GoodDay({.before = {left},
      .request = kKnownPhone + " 351-000=98",
      .host = Values(),
      .steps = kToTheMenu + kCash,
      .expected = kSale + "answer 00 APROVADA\n003-000 =\n112-000 =\nCNF\nconfirm 241:3 |NFPAG:98;||"});
}

// ---- PINs

const std::string kPublishers = R"(241/201 record Q 017J0110604AUTO020000000001105JOGOS0000000001204XPTO
    241/151 record Q 017A0110704AUTO010000000001204XPTO
    241/202 record Q 017U02V0101005v2500F0102005i1000005a5000
    241/152 record Q 017F02V0101005v2500F0102005i1000005a5000
    241:3 record I SEU PIN: %PIN%
    )";
// These steps end with the sale made and not yet paid, as kToTheMenu does for phones.
const std::string kGamePin = "escolhe XPTO ; digita \r\r ; escolhe 25,00 ; digita \r\r ; clica Continua ; ";
// The codes 202 and 210 are those of kPinJogos in ivro.h. The publisher goes out as 11 digits,
// 00000000012, in both the query and the sale.
const std::string kGameSale =
    "241 106||201|\n241 106||202|106|00000000012|\n241 held 106||210|106|00000000012|2500|WKCRIP:...|\n";

// The host sends the PIN in its reply and the receipt has a place for it. It is listed as a secret
// that belongs in the answer: it shows in 029-001 and in no other expected line.
TEST(IvroPin, ForAGameStandsInTheReceiptAlone) {
  BadDays({.request = "S22",
      .host = kPublishers + "241/210 record Q 017P1008016{PIN 86427531}",
      .steps = kGamePin + kCash,
      .expected = kGameSale + R"(
        answer 00 APROVADA
        029-001 = SEU PIN: 86427531
        CNF
        confirm 241:3 |FPAG:00:2500;||)",
      .secrets = {"86427531"},
      .belongs = {"86427531 in answer"}});
}
// Two card messages, 21 and 56, pass between the sale of the PIN and the answer, each with its own
// reply. The PIN must survive them and still stand in the receipt, between the two copies of the
// card's. Credit is offered only by way of the setting; the POS numbers it 4 and the host 03.
TEST(IvroPin, OutlastsACreditSale) {
  GoodDay({.settings = "ClienteTrn.ini [RecargaCelular] PagamentoTEFCredito=1",
      .request = "S22",
      .host = kPublishers + "241:3 record Q 017G000800886427531 ; 56 record I CARTAO",
      .steps = kGamePin + "clica Crédito ; clica Confirma",
      .expected = kGameSale + R"(
        21 ...
        56 held 0299||1|4|<track 2>|2500|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        018-000 =
        029-001 = CARTAO
        029-002 = SEU PIN: 86427531
        029-003 = CARTAO
        112-000 = 4
        CNF
        confirm 241:3 |FPAG:03:2500:;||DPCHIP:07040<chip 2>;
        confirm 56:1 |FPAG:03:2500:;||DPCHIP:07040<chip 2>;)",
      .held = 2,
      .secrets = {"86427531"},
      .belongs = {"86427531 in answer"}});
}
// The same steps as for a game, with the codes 151, 152 and 160 and a range in place of a fixed
// value. The typed 1234 is 12,34, within 10,00 to 50,00, and goes out unchanged as cents.
TEST(IvroPin, ForATopUpWithATypedAmount) {
  BadDays({.request = "S27",
      .host = kPublishers + "241:3 record Q 017I1008016{PIN 86427531}",
      .steps = "escolhe XPTO ; digita \r\r ; escolhe de 10,00 a 50,00 ; digita \r\r ; digita 1234\r\r ;"
               " clica Continua ; " +
               kCash,
      .expected = R"(
        241 106||151|
        241 106||152|107|00000000012|
        241 held 106||160|107|00000000012|1234|WKCRIP:...|
        answer 00 APROVADA
        029-001 = SEU PIN: 86427531
        CNF
        confirm 241:3 |FPAG:00:1234;||)"});
}
// The customer would pay for a PIN that nobody can use, so the top-up is undone before the payment
// menu.
TEST(IvroPin, ThatCannotBeReadIsNotPaidFor) {
  // In turn: characters that are not hexadecimal, a PIN shorter than its announced length, a
  // length of zero, nothing but blanks, and a reply without a PIN record.
  for (std::string record :
      {"017P1008016NO-HEX-DIGITS-16", "017P00080088642", "017P0008000", "017P0004004   \\x20", "099"})
    GoodDay({.request = "S22",
        .host = kPublishers + "241:3 record Q " + record,
        .steps = kGamePin,
        .expected = kGameSale + "undo 241:3\nanswer FF Pin Code inválido"});
}
// A PIN that can be read is not enough: it reaches the customer on the receipt alone, so it must
// be found there before payment is asked.
TEST(IvroPin, ThatTheReceiptDoesNotShowIsNotPaidFor) {
  // The receipt line is cut off so that each case can bring its own. It has to stay the last one
  // in kPublishers, because everything behind it goes too.
  auto publishers = kPublishers.substr(0, kPublishers.find("241:3"));
  for (std::string receipt : {"241:3 without I", "241:3 record I SEU PIN:"})
    GoodDay({.request = "S22",
        .host = publishers + "241/210 record Q 017P1008016{PIN 86427531}\n" + receipt,
        .steps = kGamePin,
        .expected = kGameSale + "undo 241:3\nanswer FF Pin Code inválido"});
  GoodDay({.request = "S22",  // nor one of blanks, which stand in any receipt
      .host = publishers + "241:3 record Q 017P0004004   \\x20 ; 241:3 record I SEU PIN:",
      .steps = kGamePin,
      .expected = kGameSale + "undo 241:3\nanswer FF Pin Code inválido"});
  // The receipt groups the digits as 8642-7531 and the record has 86427531. They count as the same
  // PIN, and the receipt goes out as the host wrote it.
  GoodDay({.request = "S22",  // the host has put it there
      .host = publishers + "241:3 record Q 017P000800886427531 ; 241:3 record I SEU PIN: 8642-7531",
      .steps = kGamePin + kCash,
      .expected = kGameSale + "answer 00 APROVADA\n029-001 = SEU PIN: 8642-7531\nCNF\nconfirm 241:3 |FPAG:00:2500;||"});
}

// ---- from the cache

const std::string kSigned = "1 field 10331 GERAL001:062:PROPRIA1:F1-1,F1-3;";
// One reply for each of the two catalogue queries that the signature calls for: 101 brings the
// carrier, 51 the other products.
const std::string kCatalogue = R"(241/101 record Q 017C001003GAMA               \x20
    241/51 record Q 017H010702TV00144403SAT0010000000000906CENTRO
    )";
// The categories VOZ and DADOS; 10,00 of the first with a bonus, 20,00 of the second
const std::string kCategories =
    "record Q 017D02C0202003n01004xVOZ02003n02006xDADOS"
    "V0204005v1000003g01004b300003kK103005v2000003g02003kK2\n";

TEST(IvroCache, APhoneFromTheCache) {
  // This request is refused, but by then its two queries have filled the cache for the next one.
  const Case first{.request = "S22", .host = kCatalogue, .expected = "241 062||101|\n241 062||51|\nanswer FF ..."};
  // Neither 101 nor 51 is asked again, so the sale is message 2. The value is chosen by way of its
  // category, and its key K2 goes with the sale. The phone loses its hyphen on the way, from
  // 9876-5432 to 98765432.
  BadDays({.opening = kSigned,
      .before = {first},
      .request = kPhone + " 538-000=11 539-000=9876-5432 351-000=0002",
      .host = "241/103 " + kCategories,
      .steps = "escolhe GAMA ; digita \r\r ; digita \r ; escolhe DADOS ; digita \r\r ; escolhe 20,00 ; digita \r\r ;"
               " clica Continua ; " +
               kCash,
      .expected = R"(
        241 062||103|003|TELD:11|FLUXO_VALORES_205:1|
        241 held 062||111|003|2000|TELD:11|TELNF:98765432|CHVAL:K2|FLUXO_VALORES_205:1||UPSELL:0|
        answer 00 APROVADA
        CNF
        confirm 241:2 |NFPAG:00:2000;||)"});
}
// With a signature the means must come from the POS in 351-000. The request lacks the field, so it
// ends before the sale, whereas the online cases sell without it.
TEST(IvroCache, WithoutThePosMeansNothingIsSold) {
  GoodDay({.opening = kSigned,
      .request = kKnownPhone,
      .host = kCatalogue + "241/103 " + kCategories,
      .steps = "escolhe GAMA ; digita \r\r ; digita \r ; escolhe DADOS ; digita \r\r ; escolhe 20,00 ; digita \r\r ;"
               " clica Continua",
      .expected = "241 062||101|\n241 062||51|\n241 062||103|...\nanswer FF Transacao Nao Habilitada."});
}
// Three queries come first, so the sale is message 4 and its replacement message 5. The second
// sale has no CHVAL:K1 and its summary no bonus, since both belonged to the 10,00 that was given
// up. Cash is the only means allowed, and its screen opens without a menu.
TEST(IvroCache, AnotherProductWithAnUpSell) {
  GoodDay({.opening = kSigned,
      .request = "S32 351-000=00",
      .host = kCatalogue + "241/53 " + kCategories + "241/61:1 " + kServiceA +
              "241/61:1 record Q 017S01022U000000001500LEVE 15",
      .steps = "escolhe TV ; digita \r\r ; escolhe CENTRO ; digita \r\r ; escolhe VOZ ; digita \r\r ; escolhe 10,00 ;"
               " digita \r\r ; ve Bonus: 3,00 ; clica Continua ; sim LEVE 15 ; ve TV - Dinheiro ; sem Bonus ; clica "
               "Continua",
      .expected = R"(
        241 062||101|
        241 062||51|
        241 062||53|07|444|00000000009|FLUXO_VALORES_205:1|
        241 held 062||61|07|444|00000000009|1000|WKCRIP:...|CHVAL:K1|FLUXO_VALORES_205:1||SAQUEIVRO:1|
        undo 241:4 |||CONFUPSELL:1|
        241 held 062||61|07|444|00000000009|1500|WKCRIP:...|FLUXO_VALORES_205:1||SAQUEIVRO:1|
        answer 00 APROVADA
        CNF
        confirm 241:5 |NFPAG:00:1500;||)"});
}

}  // namespace
