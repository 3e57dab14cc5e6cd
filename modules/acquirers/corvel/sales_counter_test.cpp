// Sales: what the host hears, and what becomes of the money when card, host or customer say no.
#include "modules/acquirers/corvel/cases.h"

using namespace counter;

const std::string kCredit = "CRT 003-000=100,00 018-000=1 103-000=00001",
                  kDebit = "CRT 003-000=50,00 103-000=00000000001", kAnyDebit = "CRT 003-000=130,00";

// ---- credit

TEST(CorvelCredit, WithChip) {
  BadDays({.settings = kShop, .request = kCredit, .host = kCielo + "240 record Q 039000000000250", .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        345-000 = 2,50
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}
TEST(CorvelCredit, InInstalmentsWithFees) {
  BadDays({.settings = kShop,
      .request = "CRT 003-000=100,00 103-000=00001",
      .host = kCielo + "21 product 01 0001 CREDITO @97=1101 @123=002500 ; 240 record M OBRIGADO@VOLTE SEMPRE",
      .steps = R"(
        clica Financ. Adm. ; digita \r\r13\r\r ; responde Excede Parcelas ; clica Retorna
        clica Financ. Loja ; digita 150\r1001\r5\r\r ; responde EXCEDE TAXA DE SERVICO
        digita 1000\r\r\r ; responde Valor Mínimo da Parcela Inválido ; digita 4\r\r
        ve VOLTE SEMPRE ; ve APROVADA ; clica Retorna)",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|012:150|013:1000|014:2|015:4|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        018-000 = 4
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)",
      .survives = {"FrmRetorno_Opr:1 ..."}});
}
TEST(CorvelCredit, AMaximumOfZeroInstalmentsIsNone) {
  GoodDay({.settings = kShop,
      .request = "CRT 003-000=100,00 103-000=00001",
      .host = kCielo + "21 product 01 0001 CREDITO @121=00",
      .steps = R"(clica Financ. Loja ; digita 4\r\r)",
      .expected = "21 ...\n240 held ...|015:4|...\nanswer 00 APROVADA\nCNF\nconfirm ..."});
}
TEST(CorvelCredit, TakesAnyFeeWhereTheProductNamesNoShare) {  // of the amount
  GoodDay({.settings = kShop,
      .request = kCredit,
      .host = kCielo + "21 product 01 0001 CREDITO @97=100",
      .steps = R"(digita 1500\r\r)",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|013:1500|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}
TEST(CorvelCredit, TypedCard) {
  GoodDay({.settings = kShop + "[TODOS] PermiteDigitarCartaoCredito=1",
      .request = kCredit,
      .host = kCielo + "21 product 01 0001 CREDITO @95=1 @103=1",
      .steps = "clica Digitado ; digita 0000111122223337\r ; digita 987\r\r",
      .expected = R"(
        21 ||0|0000111122223337|0625|10000|1|||MAID:1|ENTRYMD:2|
        240 held 0125||42|||10000|001:0001|002:3;06;1;0;0;000000|004:987|007:<pin 1234>|014:0|015:1|037:0000111122223337|
        answer 00 APROVADA
        CNF
        confirm 240:1)",
      .secrets = {"0000111122223337"}});
}
TEST(CorvelCredit, IsAcceptedAlsoWhenTheReplyTellsTheBalance) {
  GoodDay({.settings = kShop,
      .request = kCredit,
      .host = kCielo + "240 record V V9 ; 240 field 20201 000000012345",
      .pinpad = kStripe,
      .steps = "responde Solicite Verificacao do Saldo",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|014:0|015:1|
        answer 00 APROVADA
        CNF
        confirm 240:1)",
      .then = [](const Seen& seen) { EXPECT_FALSE(Has(seen.pinpad, "Nao Aceita")) << seen.pinpad; }});
}
TEST(CorvelCredit, GivesNoCash) {
  GoodDay({.settings = kShop, .request = kCredit + " 280-000=10,00", .host = kCielo, .pinpad = kStripe, .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|014:0|015:1|
        answer 00 APROVADA
        280-000 =
        CNF
        confirm 240:1)"});
}
TEST(CorvelCredit, APartOfTheAmountIsNoSale) {  // unless the POS can take it
  auto host = kCielo + "240 record Q 010000000005000";
  GoodDay({.settings = kShop, .request = kCredit, .host = host, .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        undo 240:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
  GoodDay({.settings = kShop, .request = kCredit + " 244-000=1", .host = host, .steps = "sim 50,00", .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        243-000 = 50,00
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}
TEST(CorvelCredit, TakesNoDownPaymentAndNoLaterDay) {  // whatever the POS has asked for
  GoodDay({.settings = kShop,
      .request = kCredit + " 019-001=20072024 020-001=10,00 597-000=20,00",
      .host = kCielo,
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        019-001 =
        020-001 =
        597-000 =
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)",
      .then = [](const Seen& seen) { EXPECT_FALSE(Has(seen.pinpad, "12000")) << seen.pinpad; }});
}
TEST(CorvelCredit, InOnePaymentIsToldAsOne) {  // the card's product has no instalments
  GoodDay({.settings = kShop,
      .request = "CRT 003-000=100,00 018-000=3 103-000=00001",
      .host = kCielo + "21 product 01 0001 CREDITO @107=00",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        018-000 = 1
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}
TEST(CorvelCredit, NeedsACreditProduct) {
  GoodDay({.settings = kShop,
      .request = kCredit,
      .host = kCielo + "21 product 02 0001 OUTRO",
      .expected = R"(
        21 ...
        answer FF Finalizado pelo Operador)",
      .held = 0});
}
TEST(CorvelPreAuthorisation, ReservesTheAmount) {
  BadDays(WithMenu({.request = "PRE 003-000=80,00 103-000=1 018-000=4",
      .host = kCielo + "21 product 05 0005 RESERVA @100=1",
      .steps = "digita 150\r\r",
      .expected = R"(
        21 ||0|<track 2>||8000|CREDITO TESTE||03|0|1|APCHIP:0|100:0005|||MAID:1|DPCHIP:07032<chip 0>;|
        240 held 0125||42|<track 2>||8000|001:0005|007:<pin 1234>|012:150|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        018-000 = 1
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"}));
}
TEST(CorvelPreAuthorisation, TakesNoFeeWhereTheProductNamesNoShare) {
  GoodDay(WithMenu({.request = "PRE 003-000=80,00 103-000=1",
      .host = kCielo + "21 product 05 0005 RESERVA @97=100",
      .steps = R"(digita 1\r\r ; responde EXCEDE TAXA DE SERVICO ; digita \r\r)",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||8000|001:0005|007:<pin 1234>|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"}));
}
TEST(CorvelPreAuthorisation, ThatTheChipDeclinesIsNoAdviceAndIsUndone) {
  for (std::string kind : {"05", "01"})
    GoodDay(WithMenu({.request = "PRE 003-000=80,00 103-000=1",
        .host = kCielo + "21 product " + kind + " 0005 RESERVA",
        .pinpad = "chip1 cod=Z1",
        .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||8000|001:0005|007:<pin 1234>|006:Z1|002:4;06;1;0;0;000000|055:<chip 1>||
        undo 240:1
        answer FF Transacao Nao Autorizada pelo Cartao.)"}));
}
TEST(CorvelPreAuthorisation, IsNotMadeAgainToAddToOneOrToAskAboutIt) {  // which this network has not
  for (std::string wish : {" 408-000=1", " 419-000=1"})
    GoodDay(WithMenu({.request = "PRE 003-000=80,00 103-000=1" + wish,
        .host = kCielo + "21 product 05 0005 RESERVA",
        .expected = "21 ...\nanswer FF Operação não permitida"}));
}
TEST(CorvelPreAuthorisation, IsCapturedAsASale) {
  GoodDay({.settings = kShop, .request = "PRE 003-000=80,00 018-000=1 103-000=001", .host = kCielo, .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||8000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}

// ---- the card's word

TEST(CorvelChip, AnApprovalThatTheCardDoesNotTakeIsUndone) {
  for (auto [host, pinpad] : {std::pair("", "chip2 st=7"), {"240 without *", ""}, {"240 record * R1105", ""}})
    GoodDay({.settings = kShop, .request = kCredit, .host = kCielo + host, .pinpad = pinpad, .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        undo 240:1...
        answer FF Transacao Nao Autorizada pelo Cartao.)"});
}
TEST(CorvelChip, AnErrorHasTheCardReadAgain) {
  GoodDay({.settings = kShop, .request = kCredit, .host = kCielo, .pinpad = "chip1 st=9 ; chip1", .expected = R"(
        21 ||0|<track 2>||10000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        21 ||0|<track 2>||10000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}
TEST(CorvelChip, ADeclineIsOnlyToldToTheHost) {
  GoodDay({.settings = kShop, .request = kCredit, .host = kCielo, .pinpad = "chip1 cod=Z1", .expected = R"(
        21 ...
        240 advice 0125||46|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:Z1|002:4;06;1;0;0;000000|055:<chip 1>||
        answer FF Transacao Nao Autorizada pelo Cartao.)"});
  GoodDay({.settings = kShop, .request = kCredit, .host = kCielo, .pinpad = "chip1 st=7", .expected = R"(
        21 ...
        240 advice 0125||46|<track 2>||10000|001:0001|014:0|015:1|006:Z1|002:4;06;1;0;0;000000|055:<chip 1>||
        answer FF Transacao Nao   Autoriz. Cartao.)"});
  GoodDay({.settings = kShop,
      .request = kCredit,
      .host = kCielo + "21 product 01 0001 CREDITO @137=0",
      .pinpad = "chip1 cod=Z1",
      .expected = R"(
        21 ...
        answer FF Transacao Nao Autorizada pelo Cartao.)"});
}
TEST(CorvelChip, AnApprovalOffLineKeepsItsTrails) {
  GoodDay({.settings = kShop,
      .files = {{"Quelvo.20240614.dmp", "ontem"}, {"Quelvo.20240615.dmp", "hoje"}},
      .request = kCredit,
      .host = kCielo,
      .pinpad = "chip1 cod=Y1",
      .expected = R"(
        21 ...
        240 held 0125||44|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:Y1|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)",
      .then = [](const Seen& seen) {
        EXPECT_EQ(seen.File("Quelvo.20240614.offda"), "ontem");
        EXPECT_NE(seen.File("Quelvo.20240615.off"), "");
      }});
}
TEST(CorvelChip, ApprovesInThePlaceOfTheHost) {
  GoodDay({.settings = kShop,
      .request = kCredit,
      .host = kCielo + "240/42 refuse 91 EMISSOR FORA ; 240/42 record * R1100 ; 240/42 field 20035 ABC",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        240 held 0125||45|<track 2>||10000|001:0001|002:4;06;1;0;0;000000|007:<pin 1234>|014:0|015:1|099:ABC|006:Y3|002:4;06;1;0;0;000000|055:<chip 2>||
        answer 00 APROVADA
        CNF
        confirm 240:2 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}
TEST(CorvelChip, ASaleThatIsSentTwiceIsChargedOnce) {
  GoodDay({.settings = kShop,  // and told with what the second reply has approved
      .request = kCredit + " 244-000=1",
      .host = kCielo + "240:1 record Q 010000000005000",
      .pinpad = "chip1 cod=Y3",
      .steps = "sim 50,00",
      .expected = R"(
        21 ...
        240 held 0125||45|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:Y3|002:4;06;1;0;0;000000|055:<chip 1>||
        undo 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|
        240 held 0125||45|<track 2>||10000|001:0001|002:4;06;1;0;0;000000|007:<pin 1234>|014:0|015:1|006:Y3|002:4;06;1;0;0;000000|055:<chip 2>||
        answer 00 APROVADA
        243-000 =
        CNF
        confirm 240:2 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}

// ---- debit

TEST(CorvelDebit, WithStripeAndCash) {
  BadDays({.settings = kShop,
      .request = kDebit,
      .host = kCielo + "21 product 03 0002 BANCO @101=1 ; 21 field 10148 0",
      .pinpad = kStripe,
      .steps = "ve BANCO ; digita 1000\r\r",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||5000|001:0002|T:1000|
        answer 00 APROVADA
        280-000 = 10,00
        CNF
        confirm 240:1)",
      .spared = {"other card"},  // this host wants no PIN, and a chip asks for it all the same
      .then = [](const Seen& seen) { EXPECT_TRUE(Has(seen.pinpad, "Valor      60,00")) << seen.pinpad; }});
}
TEST(CorvelDebit, CashOf0IsNone) {
  GoodDay({.settings = kShop,
      .request = kDebit + " 280-000=0,00",
      .host = kCielo + "21 product 03 0002 BANCO @101=1 ; 21 field 10148 0",
      .pinpad = kStripe,
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||5000|001:0002|
        answer 00 APROVADA
        280-000 =
        CNF
        confirm 240:1)"});
}
TEST(CorvelDebit, CanBeGivenUpWhileItAsksForCash) {
  GoodDay({.settings = kShop,
      .request = kDebit,
      .host = kCielo + "21 product 03 0002 BANCO @101=1",
      .steps = "ve Saque ; clica Retorna ; clica Encerra",
      .expected = "21 ...\nanswer FF Finalizado pelo Operador"});
}
TEST(CorvelDebit, TheCashOfAChipGoesWithEachSending) {
  GoodDay({.settings = kShop,
      .request = kDebit + " 280-000=10,00",
      .host = kCielo + "21 product 03 0002 BANCO @101=1 ; 240/42 refuse 91 EMISSOR FORA ; 240/42 record * R1100",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||5000|001:0002|007:<pin 1234>|T:1000|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        240 held 0125||45|<track 2>||5000|001:0002|002:4;06;1;0;0;000000|007:<pin 1234>|T:1000|006:Y3|002:4;06;1;0;0;000000|055:<chip 2>||
        answer 00 APROVADA
        280-000 = 10,00
        CNF
        confirm 240:2 |||002:4;06;1;0;0;000000|055:<chip 2>|)",
      .then = [](const Seen& seen) { EXPECT_TRUE(Has(seen.pinpad, "6000")) << seen.pinpad; }});
}
TEST(CorvelDebit, CashThatWasTakenBackIsNotPaid) {
  GoodDay({.settings = kShop,
      .request = kDebit,
      .host = kCielo + "21 product 03 0002 BANCO @101=1",
      .pinpad = "chip1 inicio=9 ; chip1",
      .steps = "digita 1000\r\r ; digita \b\r\r",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||5000|001:0002|007:<pin 1234>|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        280-000 =
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}
TEST(CorvelDebit, OfTodayIsNotToldAsPreDated) {  // though the POS may have asked for it
  GoodDay({.settings = kShop,
      .request = kAnyDebit + " 019-001=20072024",
      .host = kCielo + "21 product 03 0002 DEBITO",
      .pinpad = kStripe,
      .steps = "clica Débito ; clica À Vista",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||13000|001:0002|007:<pin 1234>|
        answer 00 APROVADA
        019-001 =
        CNF
        confirm 240:1)"});
}
TEST(CorvelDebit, PreDated) {
  BadDays({.settings = kShop,
      .request = kAnyDebit,
      .host = kCielo + "21 product 03 0002 DEBITO @112=1",
      .pinpad = kStripe,
      .steps = R"(
        clica Débito ; clica Pré-Datado ; digita 16062024\r\r\r ; responde Data inválida
        digita 16072024\r\r\r ; responde Excede Prazo ; digita 15072024\r2\r\r)",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||13000|001:0002|007:<pin 1234>|019:20240715|018:2|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(CorvelDebit, InInstalmentsAfterTheFees) {
  BadDays({.settings = kShop,
      .request = kAnyDebit,
      .host = kCielo + "21 product 03 0002 DEBITO @100=1 @111=1011",
      .steps = R"(
        clica Débito ; digita 200\r\r ; clica Crediário ; digita 3\r1000\r\r4001\r\r
        responde Valor da Parcela Inválido ; digita 4000\r\r)",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||13000|001:0002|007:<pin 1234>|012:200|015:3|016:20240615|017:4000|020:1000|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)",
      .then = [](const Seen& seen) { EXPECT_TRUE(Has(seen.pinpad, "13200")) << seen.pinpad; }});
}
TEST(CorvelDebit, RunsAgainAfterASimulation) {
  GoodDay({.settings = kShop,
      .request = kAnyDebit,
      .host = kCielo + R"(21:1 product 04 0004 SIMULA @100=1 ; 21:2 product 03 0002 DEBITO @109=00
        240:1 record * R1100)",
      .steps = "clica Débito ; digita 200\r\r ; digita 3\r\r ; ve CONSULTA DE TESTE ; clica Retorna",
      .expected = R"(
        21 ...
        240 0125||42|<track 2>||13000|001:0004|007:<pin 1234>|012:200|015:3|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        21 ...
        240 held 0125||42|<track 2>||13000|001:0002|007:<pin 1234>|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        018-000 =
        CNF
        confirm 240:2 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}
TEST(CorvelDebit, OfTheAutoProductAsksTheHostAgain) {
  GoodDay({.settings = kShop,
      .request = kDebit + " 018-000=3 019-001=20072024",
      .host = kCielo + "21 product 32 0032 AUTO",
      .pinpad = "comando dados=010DF7002ABCD",
      .expected = R"(
        21 ||1|<track 2>||5000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        21 ||1|<track 2>||5000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|52:ABCD|DPCHIP:07032<chip 0>;|
        240 held 0125||42|<track 2>||5000|001:0032|007:<pin 1234>|052:ABCD|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        018-000 = 1
        019-001 =
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}

// ---- what the product wants typed

TEST(CorvelSale, WithItemsAndGoods) {
  auto item = [](const std::string& rules, const std::string& name) { return "0010203" + rules + Wide(name, 41); };
  auto goods = [](const std::string& code, const std::string& map) {
    return code + "KG  " + map + Wide("ARROZ", 40) + ".";
  };
  BadDays({.settings = kShop,
      .request = kCredit,
      .host = kCielo + R"(21 record * E\x01\x0003)" + item("040412", "Pedido") + item("060805", "Entrega") +
              item("050504", "Frete") + R"(.
        21 record * L\x01\x0001K999902)" +
              goods("0001", R"(\xF0)") + goods("0002", R"(\x80)"),
      .steps = R"(
        digita 1234\r1234\r200624\r12345\r\r
        escolhe 0001 ; digita \r3\r250\r1200\r\r ; escolhe 0002 ; digita \r7\r ; digita \r\r)",
      .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|040:3;001020321234;00102035200624;0010203412345;|041:2;K99990001ð00000300000007500000000250001200K99990002€00000700000000000000000000000000|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:1 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}

// ---- the write-off

TEST(CorvelWriteOff, GoesBeforeTheFirstSaleOfTheDay) {
  const Case first{.settings = "Cliente.ini [DadosPinpad] DataHoraUltimaVerificacao=ontem",
      .request = "CRT 003-000=100,00 017-000=1 103-000=00001",
      .host = kCielo,
      .steps = "digita 3\r\r",
      .expected = R"(
        21 ...
        240 0125||39||00|0:SIMULADO            SIMULADO            1.00                1.081.00            SIM0001             |3:                                 108A01 00|DUKPT:;7E570000000000000000|
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:1|015:3|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:2 |||002:4;06;1;0;0;000000|055:<chip 2>|)",
      .survives = {"240:1 ..."}};
  BadDays(first);
  GoodDay({.before = {first}, .request = kCredit, .host = kCielo, .expected = R"(
        21 ...
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:1 ...)"});
}
TEST(CorvelWriteOff, TellsOfANewPinpad) {
  GoodDay({.settings = kShop + "DataHoraUltimaVerificacao=99999999 ; DadosModuloSAM=00 ; NumeroSeriePinpad=SIM0001",
      .request = kCredit,
      .host = kCielo,
      .pinpad = "pinpad serie=NOVO",
      .expected = R"(
        21 ...
        240 0125||39||00|0:SIMULADO            SIMULADO            1.00                1.081.00            NOVO                |3:                                 108A01 00|DUKPT:;7E570000000000000000|
        240 held 0125||42|<track 2>||10000|001:0001|007:<pin 1234>|014:0|015:1|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        CNF
        confirm 240:2 |||002:4;06;1;0;0;000000|055:<chip 2>|)",
      .then = [](const Seen& seen) { EXPECT_TRUE(Has(seen.File("Cliente.ini"), "NumeroSeriePinpad=NOVO")); }});
}
