// Queries, benefits, loans, cheque books, transfers, cards and new accounts.
#include "modules/banking/jasko/accounts/test_accounts.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

const std::string kChipCards = Reply("3/00", {H(25, {{25, "237"}, {46, "001"}, {55, "001"}})});

// ---- queries

const std::string kQueries = kBank + "ConsultaSaldoCB=1 ; ConsultaExtratoCB=1 ; ConsultaBeneficioINSS=1";

TEST(JaskoQueries, BalanceByAccount) {
  BadDays({.settings = kQueries,
      .request = "CBN 003-000=10,00",
      .host = Accounts(),
      .pinpad = kStripe,
      .steps = "clica Consultas ; clica Saldo ; clica Dados da Conta ; digita 2\r" + kTypedAccount + "\r",
      .expected = R"(
        242 ||1|00|
        242 ||3|00|
        242 held ||3|14|2|23700234000000000045607|<pin 4321>|01|NSPIN:SIM0001|CHKSUM:QZ|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 242:3)",
      .then = [](const Seen& seen) {
        EXPECT_EQ(seen.pinpad.find("senha     inicia valor"), std::string::npos) << seen.pinpad;
      }});
}
TEST(JaskoQueries, StatementByCard) {
  BadDays({.settings = kQueries,
      .request = "CBN",
      .host = Accounts() + kKeysOfGroup3,
      .pinpad = kStripe,
      .steps = "clica Consultas ; clica Extrato ; clica CHIP ; digita 22\r2\r\r\r\r ; responde Data da transação ; "
               "digita 16062024\r\r\r ; responde Data inválida ; digita 01062024\r\r\r",
      .expected = R"(
        242 ||3|00|
        242 held ||3|13|1|<track 2>|<pin 4321>|02|20240601||1|NSPIN:SIM0001|CHKSUM:QZ|
        answer 00 APROVADA
        CNF
        confirm 242:2)"});
}
TEST(JaskoQueries, Benefit) {
  const std::pair<std::string, std::string> cases[] = {
      {"NB ; digita 123\r\r\r ; responde Dígito do número ; digita X\r\r", "1|000000123X"},
      {"NIT ; digita 123\r\r", "2|00000000123"},
      {"CONTA ; digita " + kTypedAccount + "\r", "3|23700234000000000045607"},
  };
  for (auto& [steps, identity] : cases)
    GoodDay({.settings = kQueries,
        .request = "CBN",
        .host = Accounts(),
        .steps = "clica Consultas ; clica INSS ; clica " + steps,
        .expected = kLoads + "242 ||3|11|" + identity + "|\nanswer 00 CONSULTA REALIZADA",
        .held = 0});
}
TEST(JaskoQueries, RecordTwentyFiveHoldsOverTheOlderFlags) {
  const std::string flags = H(11, {{26, "01"}});
  GoodDay({.settings = kQueries,
      .request = "CBN",
      .host = Reply("3/00", {flags, H(25, {{28, "000"}})}),
      .steps = "clica Consultas ; clica Saldo",
      .expected = kLoads + "answer FF Transacao Nao Habilitada"});
  GoodDay({.settings = kQueries,
      .request = "CBN",
      .host = Reply("3/00", {flags}),
      .steps = "clica Consultas ; clica Saldo ; ve Agência ; clica Retorna ; clica Encerra",
      .expected = kLoads + kGivenUp});
}

// ---- benefits

const std::string kToOthers = "clica Outras funções ; ";

TEST(JaskoBenefit, ANewPinAtTheSecondTry) {
  BadDays({.settings = kBank + "RevalidacaoSenhaCartaoINSS=1",
      .request = "CBN",
      .host = Accounts() + kKeysOfGroup3,
      .pinpad = kStripe + " ; senha digitos=1111 ; senha digitos=5678 ; senha digitos=5678",
      .steps = kToOthers + "clica Confirma ; sim Senha não confere",
      .expected = R"(
        242 ||3|00|
        242 held ||3|60|1|<track 2>|<pin 5678>|NSPIN:SIM0001|
        answer 00 APROVADA
        CNF
        confirm 242:2)"});
}
static std::string Page(int n, const std::string& state) {
  auto turn = std::to_string(n);
  return Reply("3/24:" + turn, {Stored("0324" + state), "record I PAGINA " + turn, "record I FIM " + turn});
}
const std::string kMonths = Reply("3/23", {Stored("032309042024052024062")});
const std::string kToMonths = kToOthers + "digita " + kTypedAccount + kCpf + "\r\r ; ";
TEST(JaskoBenefit, AStatementOfThreePages) {
  BadDays({.settings = kBank + "DemonstrativoCreditoBeneficios=1",
      .request = "CBN",
      .host = Accounts() + kMonths + Page(1, "0001") + Page(2, "0011") + Page(3, "0020"),
      .pinpad = kStripe,
      .steps = kToMonths + "digita 222\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||3|00|
        242 ||3|23|23700234000000000045607|52998224725|
        242 ||3|24|000|052024|<track 2>|<pin 4321>|NSPIN:SIM0001|
        242 ||3|24|001|052024|<track 2>|<pin 4321>|NSPIN:SIM0001|
        242 ||3|24|002|052024|<track 2>|<pin 4321>|NSPIN:SIM0001|
        answer 00 CONSULTA REALIZADA
        029-001 = PAGINA 1
        029-002 = FIM 1
        029-003 = PAGINA 2
        029-004 = FIM 2
        029-005 = PAGINA 3
        029-006 = FIM 3)",
      .held = 0});
}

TEST(JaskoBenefit, AChipCardGivesItsPin) {
  GoodDay({.settings = kBank + "DemonstrativoCreditoBeneficios=1",
      .request = "CBN",
      .host = Accounts("237") + kChipCards + kMonths + Page(1, "0000"),
      .steps = kToMonths + "digita 222\r\r",
      .expected = kLoads + "242 ||3|23|...\n21 ...\n242 ||3|24|000|052024|<track 2>|<pin 1234>...\n"
                           "answer 00 CONSULTA REALIZADA",
      .held = 0});
}

// ---- loans

const std::string kAccountOfTheHost = "23700234000000000045607";
const std::string kCreditLines = Stored(
    "0312" + kAccountOfTheHost + "05" +
    Record("001CREDITO PESSOAL", {{44, Cents(500000) + Cents(100000) + "00024" + Cents(10000) + "0107202431072024"}}) +
    "002");
static std::string Simulation(const std::string& contract) { return Record("", {{56, contract}, {85, "01072025"}}); }
const std::string kSimulations =
    Stored(Record("0340" + kAccountOfTheHost + "001", {{71, "9" + Simulation("000000111") + Simulation("000000222")}}));
const Case kLoan{.settings = kBank + "EmprestimoCB=1",
    .request = "CBN 356-000=1",
    .host = Accounts() + Reply("3/12", {kCreditLines}) + Reply("3/40", {kSimulations}) +
            Reply("3/41", {"record Q 015REPASSE"}),
    .pinpad = kStripe + " ; senha digitos=4321"};
const std::string kToSimulation =
    "clica Empréstimo ; clica Magnético ; digita 2\r0\r\r ; ve CREDITO PESSOAL ; ve 1000,00 ; clica Continua ; ";
const std::string kToContract = kToSimulation + "digita \r100000\r31072024\r10\r5\r\r\r ; ";

TEST(JaskoLoan, ByCard) {
  auto loan = kLoan;
  loan.steps = kToContract + "digita 222\r\r";
  loan.expected = R"(
        242 ||1|00|
        242 ||3|00|
        242 ||3|12|1|<track 2>|<pin 4321>|01|NSPIN:SIM0001|CSEG:0|
        intermediate answer 00
        POS 340-000=1
        242 ||3|40|1|<track 2>|01|100000|001|20240731|10|5||CSEG:0|
        intermediate answer 00
        POS 340-000=1
        242 held ||3|41|1|<track 2>|<pin 4321>|01|100000|000000222|NSPIN:SIM0001|CSEG:0|
        answer 00 APROVADA
        251-000 = 015REPASSE
        CNF
        confirm 242:5)";
  BadDays(loan);
}
TEST(JaskoLoan, ByAccountAfterWhatTheLineForbids) {
  auto loan = kLoan;
  loan.steps = "clica Empréstimo ; clica Dados da Conta ; digita 2\r" + kTypedAccount +
               "\r ; clica Continua ; digita \r100001\r01082024\r11\r10\r0\r\r ; responde acima do limite ; "
               "digita 100000 ; clica Confirma ; responde Data inválida ; digita 01072024 ; clica Confirma ; "
               "responde mínimo (100,00) ; digita 10 ; clica Confirma ; responde Parcelas Inválido ; clica Confirma ; "
               "responde para 2ª simulação ; clica Confirma ; ve Contrato ; clica Confirma";
  loan.decisions = "340-000=1 ; 340-000=1 003-000=7,00";
  loan.expected = R"(
        242 ||1|00|
        242 ||3|00|
        242 ||3|12|2|23700234000000000045607|<pin 4321>|01|NSPIN:SIM0001|
        intermediate answer 00
        POS 340-000=1
        242 ||3|40|2|23700234000000000045607|01|100000|001|20240701|10|||
        intermediate answer 00
        POS 340-000=1 003-000=7,00
        242 held ||3|41|2|23700234000000000045607|<pin 4321>|01|100000|000000111|NSPIN:SIM0001|
        answer 00 APROVADA
        CNF
        confirm 242:5)";
  GoodDay(loan);
}
TEST(JaskoLoan, AChipCardGivesItsPin) {
  auto loan = kLoan;
  loan.request += " 003-000=1000,00";
  loan.host = Accounts("237") + kChipCards + Reply("3/12", {kCreditLines}) + Reply("3/40", {kSimulations});
  loan.pinpad = {};
  loan.steps =
      "clica Empréstimo ; clica Magnético ; digita 2\r\r ; clica Continua ; "
      "digita \r100000\r31072024\r10\r5\r\r\r ; digita 222\r\r";
  loan.expected = kLoads + R"(21 ...
        242 ||3|12|1|<track 2>|<pin 1234>...
        intermediate answer 00
        POS 340-000=1
        242 ||3|40|...
        intermediate answer 00
        POS 340-000=1
        242 held ||3|41|1|<track 2>|<pin 1234>...
        answer 00 APROVADA
        CNF
        confirm 242:5 |||DPCHIP:07040<chip 2>;)";
  GoodDay(loan);
}
TEST(JaskoLoan, NoneWithoutASimulation) {
  auto loan = kLoan;
  loan.host = Accounts() + Reply("3/12", {kCreditLines});
  loan.steps = kToContract;
  loan.expected = R"(
        242 ||1|00|
        242 ||3|00|
        242 ||3|12|1|<track 2>|<pin 4321>|01|NSPIN:SIM0001|CSEG:0|
        intermediate answer 00
        POS 340-000=1
        242 ||3|40|1|<track 2>|01|100000|001|20240731|10|5||CSEG:0|
        intermediate answer 00
        POS 340-000=1
        answer FF Finalizado pelo Operador)";
  GoodDay(loan);
}

// ---- cheque books

const Case kChequeBook{.settings = kBank + "DesbloqueioTalonario=1",
    .request = "CBN",
    .host = Accounts() + kKeysOfGroup3,
    .pinpad = kStripe,
    .steps = "clica Desbloqueio ; digita 237\r23\r456\r7\r\r"};

TEST(JaskoChequeBook, TheSecondRange) {
  auto unblocking = kChequeBook;
  unblocking.host += Reply("3/50", {Stored("0350090001010001200001210001400001")});
  unblocking.steps += " ; ve 000101  à  000120 ; digita 222\r\r";
  unblocking.expected = R"(
        242 ||3|00|
        242 held ||3|50|2|2370023 000000000045607|
        242 held ||3|51|1|<track 2>|<pin 4321>|000121|000140|
        answer 00 APROVADA
        CNF
        confirm 242:2
        confirm 242:3)";
  unblocking.held = 2;
  BadDays(unblocking);
}
TEST(JaskoChequeBook, AChipCardGivesItsPin) {
  auto unblocking = kChequeBook;
  unblocking.host = Accounts("237") + kChipCards + Reply("3/50", {Stored("035001000101000120")});
  unblocking.pinpad = {};
  unblocking.steps += " ; ve 000101 ; clica Confirma";
  unblocking.expected = R"(
        242 ||3|00|
        242 held ||3|50|...
        21 ...
        242 held ||3|51|1|<track 2>|<pin 1234>...
        answer 00 APROVADA
        CNF
        confirm 242:2 ...
        confirm 242:3 |||DPCHIP:07040<chip 2>;)";
  unblocking.held = 2;
  GoodDay(unblocking);
}
TEST(JaskoChequeBook, NothingIsBlocked) {
  auto unblocking = kChequeBook;
  unblocking.expected = R"(
        242 ||3|00|
        242 held ||3|50|2|2370023 000000000045607|
        undo 242:2
        answer FF Finalizado pelo Operador)";
  GoodDay(unblocking);
}

// ---- transfers

TEST(JaskoTransfer, UpToTheLimit) {
  BadDays({.settings = kBank + "TransferenciaEntreContas=1",
      .request = "CBN",
      .host = Accounts(),
      .pinpad = kStripe,
      .steps = kToOthers + "digita 2\r" + kTypedAccount + "22\r50001\r0\r\r ; responde deve ser R$ 500,00 ; " +
               "digita 50000\r\r\r ; ve Credito      : Conta Poupança ; clica Confirma",
      .expected = R"(
        242 ||1|00|
        242 ||3|00|
        242 held ||3|28|50000|<track 2>|<pin 4321>|01|23700234000000000045607|02|NSPIN:SIM0001|CHKSUM:QZ|CSEG:0|
        242 held ||3|29|50000|<track 2>|<pin 4321>|01|23700234000000000045607|02|NSPIN:SIM0001|CHKSUM:QZ|CSEG:0|
        answer 00 APROVADA
        CNF
        confirm 242:3
        confirm 242:4)",
      .held = 2});
}
TEST(JaskoTransfer, FromABenefitByChip) {  // the customer reads nothing of a transfer that the operator leaves
  BadDays({.settings = kBank + "TransferenciaEntreContas=1",
      .request = "CBN 003-000=10,00",
      .host = Accounts("237") + Reply("3/00", {H(25, {{25, "237"}, {55, "001"}})}),
      .steps = kToOthers + "digita 222\r" + kTypedAccount + "2\r\r ; clica Confirma",
      .expected = R"(
        242 ||1|00|
        242 ||3|00|
        21 237||11|<track 2>||1000|CREDITO TESTE||03|0|1|APCHIP:0|||SEQ_CB:1|GRUPO_CB:3|EMV:1|MAID:1|
        242 held ||3|28|1000|<track 2>|<pin 1234>24|03|23700234000000000045607|01|NSPIN:SIM0001|CHKSUM:24|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        242 held ||3|29|1000|<track 2>|<pin 1234>24|03|23700234000000000045607|01|NSPIN:SIM0001|CHKSUM:24|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:3 |||DPCHIP:07040<chip 2>;
        confirm 242:4 |||DPCHIP:07040<chip 2>;)",
      .held = 2});
}

// ---- another card

TEST(JaskoCardRequest, ABenefitHasOneKindOfCard) {
  const std::pair<std::string, std::string> cases[] = {
      {"2\r" + kTypedAccount + "2\r" + kCpf + "\r22\r2\r\r", "01|23700234000000000045607|F|" + kCpf + "|2|1"},
      {"222\r" + kTypedAccount + "22\r" + kCpf + "\r22\r\r ; responde CNPJ inválido ; digita 11222333000181\r\r\r",
          "03|23700234000000000045607|J|11222333000181||2"},
  };
  for (auto& [keys, request] : cases)
    GoodDay({.settings = kBank + "PedidoCartaoDebito=1",
        .request = "CBN",
        .host = Accounts(),
        .pinpad = kStripe,
        .steps = kToOthers + "digita " + keys,
        .expected = kLoads + "242 held ||3|61|" + request + "|<pin 4321>|\nanswer 00 APROVADA\nCNF\nconfirm 242:3"});
}

// ---- a new account

const Case kOpening{.settings = kBank + "AberturaConta=1",
    .request = "ADM",
    .host = Accounts() + Reply("5/00", {H(23, {{23, "805"}, {26, "005000"}}), H(25, {{61, "001"}})}) +
            Reply("5/10", {"record A " + Record("051001RUA DAS FLORES",
                                             {{47, "00000012"}, {105, "S.PAULO"}, {135, "SP01001000"}}),
                              "record A " + Record("05100231MARIA DA SILVA", {{41, "2"}})}) +
            Reply("5/11", {"record 5 MENU:1,BASICA#2,COMPLETA;"}),
    .steps = kToAdminMenu + "clica Abertura ; " + kSupervisor + "digita " + kTypedAccount +
             "\r ; digita 2\r22\r01001000\r" + kCpf + "\r01021980\r" + kCpf +
             "\r03041899\r\r ; responde documento inválido ; digita " + kOtherCpf +
             "\r\r\r ; responde Data inválida ; digita 03041985\r\r ; "};

TEST(JaskoOpening, TwoHolders) {
  auto opening = kOpening;
  opening.pinpad = "[segundo]";
  for (std::string pin : {"4321", "4321", "111111", "111111", "222222", "222222"})
    opening.pinpad += " ; senha digitos=" + pin;
  opening.steps +=
      "ve MARIA DA SILVA ; digita \r\r\rcentro\r\r\r\r\r ; responde Nome inválido ; digita jose\r\r ; "
      "escolhe COMPLETA ; clica Confirma";
  opening.expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 |ADM:15062024;103000;;;;ANA;;;|5|00|
        242 |ADM:15062024;103000;;;;ANA;;;|5|10|23700234000000000045607|F|02|01|2|1|52998224725|19800201|2|11144477735|19850403|01001000|
        242 |ADM:15062024;103000;;;;ANA;;;|5|11|1||F|
        242 held |ADM:15062024;103000;;;;ANA;;;|5|20|23700234000000000045607|F|02|01|<pin 4321>|2|1|52998224725|MARIA DA SILVA|<pin 111111>|19800201|2|11144477735|JOSE|<pin 222222>|19850403|RUA DAS FLORES|0000012||CENTRO|SPAULO|SP|01001000|MENU:2|
        answer 00 APROVADA
        CNF
        confirm 242:5)";
  BadDays(opening);

  auto line = opening.host.find("MARIA");  // the host knows both, and sends no blanks behind the last
  opening.host.insert(line + 33, "JOSE");
  opening.steps.erase(
      opening.steps.find("responde Nome inválido"), std::string("responde Nome inválido ; digita jose\r\r ; ").size());
  GoodDay(opening);
}
TEST(JaskoOpening, DifferentPinsSendNothing) {
  auto opening = kOpening;
  opening.pinpad = "[segundo] ; senha digitos=4321 ; senha digitos=1234";
  opening.steps += "nao Senha não confere";
  opening.expected = "242 ...|1|00|\n242 ...|5|00|\n" + kGivenUp;
  GoodDay(opening);
}
