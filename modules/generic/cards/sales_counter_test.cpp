// Card sales, from the request of the POS to the host's ledger.
#include "tests/counter/counter.h"

using namespace counter;

// The first two leave the operator no choice.
const std::string kCredit = "CRT 003-000=10,00 018-000=1 103-000=00001",
                  kDebit = "CRT 003-000=10,00 103-000=00000000001", kAnyCard = "CRT 003-000=10,00";

// ---- the roads, with their bad days

TEST(GenericSale, ChipCredit) {
  BadDays({.request = kCredit, .expected = R"(
        21 ||0|<track 2>||1000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        56 held 0299||1|4|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericSale, ACardThatIsLeftBehindPaysForNobodyElse) {
  GoodDay({.before = {{.request = kCredit, .pinpad = "cartao t2=0000777766665555=9912 retira=3 ; retirada st=8"}},
      .request = kCredit,
      .expected = R"(
        21 ...
        56 held 0299||1|4|<track 2>|1000|...
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) {
        for (auto& body : seen.bodies) EXPECT_EQ(body.find("0000777766665555"), body.npos);
        EXPECT_NE(seen.pinpad.find("o cliente retira o cartao"), seen.pinpad.npos) << seen.pinpad;
      }});
}
TEST(GenericSale, StripeCredit) {
  BadDays({.request = kCredit, .pinpad = "cartao tipo=00", .expected = R"(
        21 ||0|<track 2>||1000|CREDITO TESTE||00|0|1|APCHIP:0|||MAID:1|ENTRYMD:1|
        56 held 0299||1|4|<track 2>|1000|1|||0|||||||NUMCRP:3848673093068564;||||
        answer 00 APROVADA
        CNF
        confirm 56:1)"});
}
TEST(GenericSale, TypedCredit) {
  BadDays({.settings = "[TODOS] PermiteDigitarCartaoCredito=1",
      .request = kCredit,
      .steps = "clica Digitado ; digita 4000000000000002\r1230\r",
      .expected = R"(
        21 ||0|4000000000000002|0625|1000|1|||MAID:1|ENTRYMD:2|
        21 ||0|4000000000000002|1230|1000|1|||MAID:1|ENTRYMD:2|
        56 held 0299||2|4|4000000000000002|1000|1||1230|0|||||||NUMCRP:7848562971845239;||||
        answer 00 APROVADA
        CNF
        confirm 56:1)",
      .secrets = {"4000000000000002"}});
}
// Once the POS knows the card it grants a discount. What it writes then is read as its first amount is.
TEST(GenericSale, ThePosDecidesOnTheAmount) {
  BadDays({.request = kCredit + " 338-000=1", .decisions = "340-000=1 003-000=9,5 256-000=5,00", .expected = R"(
        21 ...
        intermediate answer 00
        POS 340-000=1 003-000=9,5 256-000=5,00
        56 held 0299||1|4|<track 2>|950|...
        answer 00 APROVADA
        003-000 = 950
        256-000 =
        340-000 =
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
  for (std::string unclear : {"9.500", "0", "-9,50"})
    GoodDay({.request = kCredit + " 338-000=1", .decisions = "340-000=1 003-000=" + unclear, .expected = R"(
        21 ...
        intermediate answer 00
        POS 340-000=1 003-000=)" + unclear + R"(
        answer FF Valor de transação inválido)"});
}
TEST(GenericSale, ADownPaymentWithOneDecimal) {
  GoodDay({.request = "CRT 003-000=10.5 018-000=3 017-000=2 103-000=00001 020-001=2,5", .expected = R"(
        21 ...
        56 held 0299||1|17|<track 2>|1050|3|||0|250|...
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericSale, AServiceFeeIsPaidOnTop) {
  Case sale{.request = "CRT 003-000=90,00 018-000=1",
      .host = "21 field 10148 11111111111 ; 21 field 10120 1000",
      .steps = "clica Crédito ; digita 500\r\r",
      .expected = R"(
        21 ...
        56 held 0299||1|4|<track 2>|9000|1|500|...
        answer 00 APROVADA
        003-000 = 9000
        256-000 = 500
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"};
  BadDays(sale);
  auto host = std::exchange(sale.host, sale.host + " ; 56 record Q 010000000009500");  // the host counts both
  GoodDay(sale);

  sale.request += " 244-000=1";
  sale.host = host + " ; 56 record Q 010000000009300";  // a part of both
  sale.steps += " ; sim 93,00";
  sale.expected = R"(
        21 ...
        56 held ...
        answer 00 APROVADA
        243-000 = 93,00
        256-000 =
        CNF
        confirm 56:1 ...)";
  GoodDay(sale);
}
TEST(GenericSale, OfAGeneralRequestTakesTheAmountOfThePos) {
  GoodDay({.request = "GEN 106-000=0 003-000=10,00 018-000=1 103-000=00001", .expected = R"(
        21 ...
        56 held 0299||1|4|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        003-000 = 1000
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericSale, OfASpecialNetworkReadsACard) {
  GoodDay({.settings = "TrnCredito.ini [Loja] UtilizaLibEmv=0 ; ClienteTrn.ini [RedesEspeciais] Loja=1",
      .request = kCredit,
      .steps = "clica Loja",
      .expected = R"(
        21 ||0|<track 2>||1000|...
        56 held 0299||1|4|<track 2>|1000|1|...
        answer 00 APROVADA
        CNF
        confirm 56:1 ...)"});
}
TEST(GenericSale, InstalmentsByTheShop) {
  // The later day is one for a pre-dated debit, which this is not.
  const std::string request = kAnyCard + " 019-001=20072024";
  BadDays({.request = request, .steps = "clica Crédito ; clica Parcelado Estab ; digita 3\r\r", .expected = R"(
        21 ...
        56 held 0299||1|4|<track 2>|1000|3|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-001 =
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericSale, ADownPaymentForACardThatFailedIsAskedAgain) {
  GoodDay({.settings = "[FUNCOES_OPCIONAIS] CorvelInstalado=SIM",
      .request = "CRT 003-000=10,00 017-000=0 018-000=3 103-000=00001",
      .host = "21 field 10160 1 ; 21:1 product 01 0007 CREDITO @0=00012",
      .pinpad = "chip1 st=9 ; chip1",
      .steps = "digita 500\r\r ; digita \r\r",
      .expected = R"(
        21 ||0|<track 2>||1000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        21 ||0|<track 2>||1000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        56 held 0299||1|4|<track 2>|1000|3|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        020-001 =
        210-000 =
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericSale, ChipDebit) {
  BadDays({.request = kAnyCard, .steps = "clica Débito ; clica À Vista", .expected = R"(
        21 ...
        32 held 0299||1000|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericSale, StripeDebit) {
  BadDays({.request = kDebit, .pinpad = "cartao tipo=00 ; senha digitos=4321", .expected = R"(
        21 ...
        32 held 0299||1000|<track 2>|<pin 4321>24||||ENTRYMD:1|NUMCRP:3848673093068564;||
        answer 00 APROVADA
        CNF
        confirm 32:1)"});
}
TEST(GenericSale, DebitWithCash) {
  BadDays({.request = kDebit,
      .host = "21 field 10126 2",
      .steps = "digita 2000\r\r",
      .expected = R"(
        21 ...
        32 held 0299||1000|<track 2>|<pin 1234>24|||T:2000|ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("valor=3000 troco=2000"), std::string::npos) << seen.pinpad;
      }});
}
TEST(GenericSale, OnlyCashThatWasChargedIsHandedOut) {
  const std::string kAsked = " 280-000=50,00", kMayTake = "21 field 10126 2",
                    kOnCredit = "56 held 0299||1|4|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:...";
  auto charged = [](const std::string& cash) {
    return "32 held 0299||1000|<track 2>|<pin 1234>24|||" + cash + "|ENTRYMD:1|...";
  };
  const struct {
    std::string request, host, steps, message, cash;
  } cases[] = {{kCredit + kAsked, "", "", kOnCredit, ""}, {kDebit + kAsked, "", "", charged(""), ""},
      {kDebit + kAsked, kMayTake, "digita 2000\r\r", charged("T:2000"), " 20,00"},
      {kDebit + kAsked, kMayTake, "digita 5000\r\r", charged("T:5000"), " 50,00"},
      {kDebit + kAsked, kMayTake, "digita \r\r", charged(""), ""},
      {kDebit, kMayTake, "digita 2000\r\r", charged("T:2000"), " 20,00"}};
  for (auto& c : cases)
    GoodDay({.request = c.request,
        .host = c.host,
        .steps = c.steps,
        .expected = "21 ...\n" + c.message + "\nanswer 00 APROVADA\n280-000 =" + c.cash + "\nCNF\nconfirm " +
                    c.message.substr(0, 2) + ":1 ..."});
}
TEST(GenericSale, LessThanWasAsked) {
  BadDays({.request = kDebit + " 275-000=1", .host = "32 record Q 010000000000600", .steps = "sim 6,00", .expected = R"(
        21 ...
        32 held 0299||1000|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        243-000 = 6,00
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericSale, AnApprovalOfZerosNamesNoOtherAmount) {
  for (std::string takesAPart : {"", " 244-000=1"})
    for (std::string zeros :
        {"record Q 010000000000000", "record Q 01000000000000001", "record Q 008000000000000", "field 1243 0"})
      GoodDay({.request = kCredit + takesAPart,
          .host = "56 " + zeros,
          .expected = "21 ...\n56 held ...\nanswer 00 APROVADA\n243-000 =\nCNF\nconfirm ..."});
}
TEST(GenericSale, APartThatThePosCannotTakeIsUndoneWithItsReason) {
  const std::string undone = "21 ...\n56 held ...\nundo 56:1 |||VLDISP:0\n",
                    refused = "answer FF Terminal não trata valor parcial aprovado";
  Case part{.request = kCredit, .host = "56 record Q 010000000000600", .expected = undone + refused, .held = 0};
  GoodDay(part);
  for (std::string takesAPart : {"", " 244-000=1"})  // nobody knows what would be paid
    GoodDay(
        {.request = kCredit + takesAPart, .host = "56 record Q 01000000ABC", .expected = undone + refused, .held = 0});
  part.pinpad = "chip2 st=7";  // the card refuses too, and would pass the host's "APROVADA" on
  part.expected = undone + "56 advice ...\n" + refused;
  GoodDay(part);
}
TEST(GenericSale, TheDaysStatisticsComeFirst) {
  BadDays({.settings = "[EstatisticaPinpad] Realiza=Sim",
      .request = kCredit,
      .expected = R"(
        21 ||0|<track 2>||1000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        240 0299||39||SIMULADO...
        56 held 0299||1|4|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)",
      .survives = {"240:1 refused", "240:1 lost"},
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.File("Cliente.ini").find("Ultima=15062024"), std::string::npos);
      }});
}

// ---- cards

TEST(GenericSale, EveryKindOfCard) {
  const Case cases[] = {
      {.request = kCredit, .pinpad = "chip1 senha=0", .expected = R"(
        21 ...
        56 held 0299||1|4|<track 2>|1000|1|||0|||||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"},
      {.request = kCredit, .host = "0 record R 05TABELA", .pinpad = "pinpad redes=0299", .expected = R"(
        1 MAID:1|
        0 +<01><01>|<01>|<0A>|MAID:1|
        0 +<01><02>|<01>|<0A>|MAID:1|
        0 +<01><03>|<01>|<0A>|MAID:1|
        21 ...
        56 held 0299||1|4|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"},
      {.request = kCredit, .pinpad = "pinpad semcontato=1 ; cartao tipo=50", .expected = R"(
        1 CTLS:1|
        21 ...
        56 held 0299||1|4|<track 2>|1000|1|||0|||||||NUMCRP:3848673093068564;||||
        answer 00 APROVADA
        CNF
        confirm 56:1)"},
      {.request = kCredit, .pinpad = "pinpad semcontato=1 ; cartao tipo=06 ; chip1 senha=0", .expected = R"(
        1 CTLS:1|
        21 ...
        56 held 0299||1|4|<track 2>|1000|1|||0|||||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"},
  };
  for (auto& c : cases) GoodDay(c);
}

// ---- ways to pay. The card is a stripe card, and the host lists its operations in service 4

TEST(GenericSale, EveryWayToFinanceACredit) {
  const struct {
    const char *request, *operations, *steps, *message;
  } cases[] = {
      {"017-000=0 018-000=3", "", "", "4|<track 2>|1000|3"},
      {"017-000=1 018-000=4", "", "", "3|<track 2>|1000|4"},
      {"017-000=2 018-000=4", "", "", "17|<track 2>|1000|4"},
      {"", "", "clica À Vista", "4|<track 2>|1000|1"},
      {"", "1", "clica C/ Juros", "3|<track 2>|1000|1"},
      {"", "12", "clica Resgate de Pontos", "11|<track 2>|1000|1"},
      {"", "", "clica Parcelado Adm ; digita 5\r\r", "3|<track 2>|1000|5"},
      {"018-000=3", "31", "clica 6 - Parcelado", "|<track 2>|1000|3"},
      {"018-000=3", "54", "clica Parcelado Estab ; clica Sem Entrada", "54|<track 2>|1000|3"},
      {"018-000=3", "55", "clica Parcelado Adm ; clica Sem Entrada", "55|<track 2>|1000|3"},
  };
  for (auto& [request, operations, steps, message] : cases)
    GoodDay({.request = kAnyCard + " 103-000=00001111 " + request,
        .host = std::string("21 record 4 ") + operations,
        .pinpad = "cartao tipo=00",
        .steps = steps,
        .expected = std::string("21 ...\n56 held 0299||1|") + message +
                    "|||0|||||||NUMCRP:3848673093068564;||||\nanswer 00 APROVADA\nCNF\nconfirm 56:1"});
}
TEST(GenericSale, FinancedByTheShopOrABank) {
  GoodDay({.request = kAnyCard + " 018-000=3",
      .host = "21 record 4 82",
      .steps = "clica Crédito ; clica Crediário / CDC ; clica Encerra",
      .expected = R"(
        21 ...
        56 held 0299||1|17|<track 2>|1000|3|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.request = kAnyCard + " 018-000=3",
      .host = "21 record 4 37",
      .steps = "clica Crédito ; clica Crediário / CDC ; digita 5\r2\r1250\r\r",
      .expected = R"(
        21 ...
        56 held 0299||1|37|<track 2>|1000|3|||0||<pin 1234>24|||CPLANO:00005|||NUMCRP:3848673093068564;||||TPCDC:2|VLRADD:01=1250|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericSale, ABookletIsPaidByDebit) {
  GoodDay(
      {.request = kAnyCard, .host = "21 record 4 97", .steps = "clica Débito ; clica Pagamento Carnê", .expected = R"(
        21 ...
        32 held 0299||1000|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;|TRN:58||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}

TEST(GenericSale, ASpecialCodeOfThePosReachesTheHost) {
  GoodDay({.request = kCredit + " 344-000=107", .host = "21 record 4 107", .expected = R"(
        21 ...
        56 held 0299||1|4|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;|||TRN:107||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        381-000 = 1
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}

// ---- whoever says no, the POS is told so in his words, and the next customer pays

TEST(GenericSale, Refusals) {
  constexpr auto kCancels = "sim Operação Cancelada ?", kGivenUp = "21 ...\nanswer FF Finalizado pelo Operador";
  const Case cases[] = {
      {.request = kAnyCard, .steps = "clica Encerra", .expected = "answer 255 Finalizado pelo Operador"},
      {.request = kAnyCard,
          .steps = "clica Crédito ; clica Parcelado Estab ; clica Retorna ; clica Encerra",
          .expected = kGivenUp},
      {.request = kCredit,
          .pinpad = "cartao st=8",
          .steps = kCancels,
          .expected = "answer FF Finalizado pelo Operador"},
      {.request = kDebit, .pinpad = "cartao tipo=00 ; senha st=8", .steps = kCancels, .expected = kGivenUp},
      {.request = kCredit, .pinpad = "chip1 st=7", .expected = "21 ...\nanswer FF Transacao Nao   Autoriz. Cartao."},
      {.request = kCredit, .pinpad = "chip2 st=7", .expected = R"(
        21 ...
        56 held ...
        undo 56:1 |||DPCHIP:07040<chip 2>;
        56 advice 0299||1|4|<track 2>|1000|...
        answer FF Transacao Nao Autorizada pelo Cartao.)"},
      {.request = kCredit, .host = "21 refuse 14 CARTAO INVALIDO", .expected = "21 ...\nanswer 14 CARTAO INVALIDO"},
      {.request = kCredit,
          .host = "56 refuse 51 SALDO INSUFICIENTE",
          .expected = "21 ...\n56 held ...\nanswer 51 SALDO INSUFICIENTE"},
      {.request = kCredit,  // what is left on the card is no part that was approved
          .host = "56 refuse 51 SALDO INSUFICIENTE ; 56 record Q 010000000000600",
          .expected = "21 ...\n56 held ...\nanswer 51 SALDO INSUFICIENTE"},
      {.request = kCredit,
          .host = "56 half",
          .expected = "21 ...\n56 held ...\nundo unanswered 56:1\nanswer 255 Servico Indisponivel"},
  };
  for (auto& refused : cases)
    GoodDay({.before = {refused},
        .request = kCredit,
        .expected = "21 ...\n56 held ...\nanswer 00 APROVADA\nCNF\nconfirm 56:1 ..."});
}

TEST(GenericSale, AnUndoThatIsLostGoesOutBeforeTheNextSale) {
  const Case cases[] = {
      {.request = kCredit, .host = "131 lost", .pinpad = "chip2 st=7"},
      {.request = kCredit, .host = "56 close ; 2 lost"},
  };
  for (auto& refused : cases)
    GoodDay({.settings = "Kalvor.ini [Host] TempoInterno=2",
        .before = {refused},
        .request = kCredit,
        .expected = "21 ...\nundo ...56:1...\n56 held ...\nanswer 00 APROVADA\nCNF\nconfirm 56:1 ..."});
}
TEST(GenericSale, WaitsForTheWordOfThePos) {
  GoodDay({.before = {{.request = kDebit, .pinpad = "cartao tipo=00", .word = ""}, {.request = "ATV"}},
      .request = "NCN 027-000={027-000}",
      .expected = "undo 32:1"});
}
TEST(GenericSale, TheHostHasNoPlaceForTheAccountOfThePos) {
  GoodDay({.request = kDebit + " 193-000=10", .pinpad = "cartao tipo=00", .expected = R"(
        21 ...
        32 held 0299||1000|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||
        answer 00 APROVADA
        CNF
        confirm 32:1)"});
}
TEST(GenericSale, TheOperatorChoosesTheAccount) {
  GoodDay({.request = kDebit,
      .host = "21 record 5 TDEB:11",
      .pinpad = "cartao tipo=00",
      .steps = "escolhe 10 - ; clica Confirma",
      .expected = R"(
        21 ...
        32 held 0299||1000|<track 2>|<pin 1234>24||||ENTRYMD:1|TDEB:10|NUMCRP:3848673093068564;||
        answer 00 APROVADA
        CNF
        confirm 32:1)"});
}
