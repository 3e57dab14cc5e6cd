// Deposits and withdrawals, and their cancellations.
#include "modules/banking/jasko/accounts/test_accounts.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

// ---- deposits

const std::string kDeposit = kBank + "DepositoCB=1 ; Deposito=1";
const std::string kFavoured = A({{5, "IDENTIFICACAO-000001"}, {25, "23700234000000000045607"}, {48, "MARIA DA SILVA"}});
const std::string kDepositHost =
    Accounts() + Reply("3/15", {kFavoured}) + Reply("3/32", {kFavoured, "record Q 015REPASSE"});
const std::string kDepositor = "escolhe Física ; digita \r" + kCpf + "\rjose\r2\r237\r" + kTypedAccount + "\r ; ";
const std::string kCmc7 = "237002340180000015700000045607";
const std::string kConfirmed = "ve MARIA DA SILVA ; ve 0000000000456 - 07 ; clica Confirma";

const Case kCashAndCheques{.settings = kDeposit,
    .request = "CBN 003-000=100,00",
    .host = kDepositHost,
    .steps = "clica Depósitos ; digita 6000\r2\r4000\r ; " + kDepositor + kConfirmed + " ; digita 2\r" + kCmc7 +
             "\r1500\r" + kCmc7 + "\r2500\r\r",
    .expected = R"(
        242 ||3|00|
        242 ||3|15|10000|01|23700234000000000045607|F|52998224725|JOSE|6000|4000|2|
        242 held ||3|30|10000|01|23700234000000000045607|F|52998224725|JOSE|IDENTIFICACAO-000001|6000|4000|2|0|237002340180000015700000045607|1500|0|237002340180000015700000045607|2500|||
        answer 00 APROVADA
        CNF
        confirm 242:3)"};
TEST(JaskoDeposit, CashAndTwoCheques) { BadDays(kCashAndCheques); }

TEST(JaskoDeposit, Cancellation) {
  BadDays({.settings = kDeposit,
      .before = {kCashAndCheques},
      .request = kCancellation + " 003-000=100,00",
      .host = Accounts(),
      .steps = kSupervisor + "clica Depósitos ; digita 77\r222\r26\r\r ; responde (máx.25) ; digita 2\r\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|3|00|
        242 held |ADM:15062024;103000;;;;ANA;;;|3|31|10000|03|2|77|
        answer 00 APROVADA
        CNF
        confirm 242:2)"});
}
TEST(JaskoDeposit, ChequesThatDoNotAddUpAndARefusalByItem) {
  const std::string firstLine = "18\r237\r23\r4\r456\r1\r15\r2\r";
  GoodDay({.settings = kDeposit,
      .request = "CBN 003-000=40,00",
      .host = kDepositHost + Reply("3/30", {"refuse 51 DEVOLVIDO", A({{5, "0902" + Cents(2500) + "03"}})}),
      .steps = "clica Depósitos ; digita \r2\r3000\r ; " + kDepositor +
               "responde está(ão) incorreto(s) ; digita \r\r\b\b\b\b4000 ; clica Confirma ; " + kConfirmed +
               " ; digita 22\r" + firstLine + "1000\r" + firstLine + "2500\r\r ; responde não conferem ; " +
               "digita 1500\r ; clica Confirma",
      .expected = R"(
        242 ||3|00|
        242 ||3|15|4000|01|23700234000000000045607|F|52998224725|JOSE||4000|2|
        242 held ||3|30|4000|01|23700234000000000045607|F|52998224725|JOSE|IDENTIFICACAO-000001||4000|2|1|01823700234000000045610000152|1500|1|01823700234000000045610000152|2500|||
        answer 51 DEVOLVIDO
        120-001 = 0
        120-002 = 0
        120-003 = 000000002500)"});
}
TEST(JaskoDeposit, ChequesOfAnEarlierTryAreNotSentWithCash) {
  GoodDay({.settings = kDeposit,
      .request = "CBN 003-000=10000,00 005-000=" + kCmc7,
      .host = kDepositHost,
      .steps = "clica Depósitos ; digita 900000\r1\r100000\r ; " + kDepositor + kConfirmed +
               " ; digita \r100000\r\r ; ve Proprietário ; clica Retorna ; digita 1000000\r0\r0 ; clica Confirma ; " +
               kConfirmed + " ; digita 2\r" + kCpf + "\r22\r\r",
      .expected = R"(
        242 ||3|00|
        242 ||3|15|1000000|01|23700234000000000045607|F|52998224725|JOSE|900000|100000|1|
        242 ||3|15|1000000|01|23700234000000000045607|F|52998224725|JOSE|1000000|000|0|
        242 held ||3|30|1000000|01|23700234000000000045607|F|52998224725|JOSE|IDENTIFICACAO-000001|1000000|000|0||||IDPROP:F52998224725|IDPORT:F52998224725|
        answer 00 APROVADA
        CNF
        confirm 242:4)"});
}
TEST(JaskoDeposit, NobodyIsFavoured) {
  for (std::string reply : {"without A", "record A 0000IDENTIFICACAO"})
    GoodDay({.settings = kDeposit,
        .request = "CBN 003-000=100,00",
        .host = Accounts() + Reply("3/15", {reply}),
        .steps = "clica Depósitos ; digita 10000\r\r\r ; " + kDepositor,
        .expected = "242 ||3|00|\n242 ||3|15|...\nanswer FF Sem dados do favorecido"});
}

const std::string kIdentified = kBank + "DepositoCB=1 ; DepositoIdentificado=1";
const std::string kToModality = "clica Depósitos ; digita 10000\r\r";
TEST(JaskoDeposit, IdentifiedByName) {
  auto to = [](const std::string& account, const std::string& sent) {
    auto favoured = A({{5, "IDENTIFICACAO-000001"}, {25, account}, {48, "MARIA DA SILVA"}});
    return Case{.settings = kIdentified,
        .request = "CBN 003-000=100,00",
        .host = Accounts() + Reply("3/32", {favoured, "record Q 015REPASSE"}),
        .steps = kToModality + "2\r2\r" + kCpf + "\rjose\r99\r\r1\r2\r\r ; ve MARIA DA SILVA ; clica Confirma",
        .expected = R"(
        242 ||1|00|
        242 ||3|00|
        242 ||3|32|1|JOSE|01|2370099 000000000000102|
        242 held ||3|33|10000|01|)" +
                    sent + R"(|F|52998224725|JOSE|IDENTIFICACAO-000001|10000||||||||
        answer 00 APROVADA
        251-000 = REPASSE
        CNF
        confirm 242:4)"};
  };
  BadDays(to("237  234          456 7", "23700234000000000045607"));
  GoodDay(to("2370099 000000000000102", "2370099 000000000000102"));  // a branch without a digit
}
TEST(JaskoDeposit, IdentifiedCashMustBeTheTotal) {
  for (std::string cash : {"10000", ""})
    GoodDay({.settings = kIdentified,
        .request = "CBN 003-000=1000,00",
        .host = kDepositHost,
        .steps = "clica Depósitos ; digita " + cash + "\r\r2\r2\r" + kCpf +
                 "\rjose\r99\r\r1\r2\r\r ; responde está(ão) incorreto(s) ; clica Retorna ; clica Encerra",
        .expected = kLoads + kGivenUp});
}
TEST(JaskoDeposit, IdentifiedByATypedCardWhenItWasNotTheCode) {
  GoodDay({.settings = kIdentified,
      .request = "CBN 003-000=10000,00",
      .host = kDepositHost,
      .steps = "clica Depósitos ; digita 1000000\r\r22\r222\r555\r" + kTypedAccount + "\r ; " + kConfirmed +
               " ; ve Proprietário ; clica Retorna ; escolhe Cartao Pagamento ; escolhe Digitado ; clica Confirma ; "
               "digita 444\r66\r7\r8\r\r ; clica Cancela",
      .expected = kLoads + "242 ||3|32|2|555|01|23700234000000000045607|\n242 ||3|32|3|2|444|66|7|8|\n" + kGivenUp});
}
TEST(JaskoDeposit, IdentifiedOtherwise) {
  const struct {
    std::string keys, query;
  } cases[] = {
      {"22\r222\r555\r" + kTypedAccount + "\r", "2|555|01|23700234000000000045607|"},
      {"222\r2\r\r", "3|1|<track 2>|||"},
      {"222\r22\r\r ; digita 555\r66\r7\r8\r\r", "3|2|555|66|7|8|"},
      {"2222\r\r ; clica Magn", "4|1|<track 2>||||"},
      {" ; clica Confirma ; responde Tipo de Pessoa ; digita 222\r237\r" + kTypedAccount +
              "\r ; responde Modalidade da conta inválida ; digita 2\r\r\r ; clica Confirma",
          "1||01|23700234000000000045607|"},
  };
  for (auto& c : cases)
    GoodDay({.settings = kIdentified,
        .request = "CBN 003-000=100,00",
        .host = kDepositHost + kKeysOfGroup3,
        .pinpad = "cartao tipo=00 ; " + kStripe,
        .steps = kToModality + c.keys + " ; " + kConfirmed,
        .expected = kLoads + "242 ||3|32|" + c.query +
                    "\n242 held ||3|33|10000|01|23700234000000000045607|N|||IDENTIFICACAO-000001|10000||||||||\n"
                    "answer 00 APROVADA\nCNF\nconfirm 242:4"});
}

// ---- withdrawals

const std::string kWithdrawal = kBank + "SaqueCB=1";

TEST(JaskoWithdrawal, CardAndPinOnTheSecondPinpad) {
  BadDays({.settings = kWithdrawal,
      .request = "CBN 003-000=50,00",
      .host = Accounts(),
      .pinpad = kStripe,
      .steps = "clica Saque ; clica Cartão Mag. ; sem 0000111122223337 ; digita 22\r12\r\r ; digita 987\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||3|00|
        242 held ||3|18|5000|<track 2>|<pin 4321>|02|NSPIN:SIM0001|CHKSUM:QZ|FABPIN:900|CSEG:987|
        answer 00 APROVADA
        CNF
        confirm 242:3)"});
}
TEST(JaskoWithdrawal, ByChip) {
  BadDays({.settings = kWithdrawal,
      .request = "CBN 003-000=50,00",
      .host = Accounts("237") + Reply("3/00", {H(25, {{25, "237"}, {37, "002"}, {55, "001"}})}),
      .steps = "clica Saque ; clica Cartão Mag. ; sem C. Seg ; digita 2\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||3|00|
        21 237||11|<track 2>||5000|CREDITO TESTE||03|0|1|APCHIP:0|||SEQ_CB:1|GRUPO_CB:3|EMV:1|MAID:1|
        242 held ||3|18|5000|<track 2>|<pin 1234>24|01|NSPIN:SIM0001|CHKSUM:24|FABPIN:900|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:3 |||DPCHIP:07040<chip 2>;)"});
}
TEST(JaskoWithdrawal, ByChipOnTheSecondPinpad) {
  BadDays({.settings = kWithdrawal,
      .request = "CBN 003-000=50,00",
      .host = Accounts() + Reply("1/00", {H(43, {{26, "v3.00.E88r25"}}), "record 5 DPCHIP:2;"}) +
              "21 network 0805 ; 21 record * R21000",
      .steps = "clica Saque ; clica Cartão Mag. ; digita 2\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||3|00|
        21 805||11|<track 2>||5000|CREDITO TESTE||03|0|1||||SEQ_CB:1|GRUPO_CB:3|EMV:1|MAID:1|
        242 held ||3|18|5000|<track 2>|<pin 1234>|01|NSPIN:SIM0001|CHKSUM:QZ|FABPIN:900|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:3 |||DPCHIP:07040<chip 2>;)",
      .survives = {"segundo chip1:1 refuses"}});  // this bank then decides by the PIN
}
TEST(JaskoWithdrawal, OtherWays) {
  const struct {
    std::string steps, message;
  } cases[] = {
      {"INSS ; digita 5000\r1\r\r", "16|5000|<track 2>|<pin 4321>||NSPIN:SIM0001|CHKSUM:QZ|CSEG:1|"},
      {"Cheque ; digita \r2\r" + kCmc7 + "\r\r ; responde Forneça o valor ; digita 5000 ; clica Confirma",
          "19|5000|0|" + kCmc7 + "|01|||"},
      {"Recibo ; digita 222\r23\r4\r0\r7\r5000\r88\r\r ; responde Número de Conta inválido ; digita 456 ; clica "
       "Confirma",
          "20|5000|88|03|23700234000000000045607|"},
  };
  for (auto& c : cases)
    GoodDay({.settings = kWithdrawal,
        .request = "CBN",
        .host = Accounts(),
        .pinpad = kStripe,
        .steps = "clica Saque ; clica " + c.steps,
        .expected = kLoads + "242 held ||3|" + c.message + "\nanswer 00 APROVADA\nCNF\nconfirm 242:3"});
}
TEST(JaskoWithdrawal, Cancellations) {
  const struct {
    std::string steps, network, message;
  } cases[] = {
      {"INSS ; digita 77\r\r", "", "17|5000|<track 2>|77|"},
      {"Cheque ; digita 2\r" + kCmc7 + "\r77\r\r", "", "21|5000|01|" + kCmc7 + "|77|"},
      {"Recibo ; digita 77\r\r\r ; responde Recibo Inválido ; digita 88\r\r", "", "21|5000|02|88|77|"},
      {"Mag. ; digita 77\r\r", "237", "21|5000|03||77|"},
  };
  for (auto& c : cases)
    GoodDay({.settings = kWithdrawal,
        .request = kCancellation + " 003-000=50,00",
        .host = Accounts("237"),
        .pinpad = "cartao tipo=00",
        .steps = kSupervisor + "clica Saque ; clica " + c.steps,
        .expected = "242 ...|1|00|\n242 ...|3|00|\n242 held " + c.network + "|ADM:15062024;103000;;;;ANA;;;|3|" +
                    c.message + "\nanswer 00 APROVADA\nCNF\nconfirm 242:3"});
}
