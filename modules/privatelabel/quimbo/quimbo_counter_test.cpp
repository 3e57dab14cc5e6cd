#include "modules/privatelabel/template/counter_cases.h"

static Case Ours(Case c) { return Of("0115", c); }

const std::string kPayments = "ClienteTrn.ini [BOTOES_HABILITADOS] btPagtoQuimbo=1";
const std::string kToInvoice = "clica Outras ; clica Pagamentos ; ";
const std::string kBankBill = "34191101213456788005871234570001910000000012345";
const std::string kPlans = "63 record * X030000000042000000000126000000199" + std::string(31, '0') +
                           "060000000022000000000132000000250" + std::string(31, '0') + "0123456789";

TEST(Quimbo, SaleWithAllThatTheHostCanAsk) {
  BadDays(Ours({.request = "CRT 003-000=120,00",
      .host = kWithPin + "21 field 10160 1 ; 21 record 5 DTEMCART:1;CICLOS:0100;CPRE:1;PCAPPL:1",
      .steps =
          R"(clica Crédito ; clica Parcelado Estab ; digita 7\r\r132019\r3\r1000\r\r ; responde Autorização Inválido
        digita 123456\r\r\r\r\r ; responde Data inválida ; digita 052019\r\r\r\r)",
      .expected = R"(
        21 ...
        56 held 0115||1|7|<track 2>|12000|3||||1000|<pin 1234>24||DTEMCART:052019|CICLOS:07|CAUT:123456|
        answer 00 APROVADA
        017-000 = 7
        208-000 = 052019
        548-000 = 07
        564-000 = 123456
        CNF
        confirm 56:1)"}));
}
TEST(Quimbo, ATerminalWithoutInstalmentsSellsAtOnce) {
  GoodDay(Ours({.request = "CRT 003-000=12,50 017-000=1 018-000=5",
      .host = "21 field 10126 100",
      .steps = "clica Crédito",
      .expected = R"(
        21 ...
        56 held 0115||1|4|<track 2>|1250|1||||||||||
        answer 00 APROVADA
        017-000 = 0
        018-000 = 1
        CNF
        confirm 56:1)"}));
}
TEST(Quimbo, ThePosHearsOnlyOfCyclesThatTheHostGrants) {
  const std::pair<const char*, const char*> cases[] = {{"", ""}, {"21 record 5 CICLOS:1000", R"( ; digita \r\r)"}};
  for (auto [host, steps] : cases)
    GoodDay(Ours({.request = "CRT 003-000=12,50 018-000=1 548-000=05",
        .host = host,
        .steps = std::string("clica Crédito") + steps,
        .expected = R"(
        21 ...
        56 held 0115||1|4|<track 2>|1250|1||||||||||
        answer 00 APROVADA
        548-000 =
        CNF
        confirm 56:1)"}));
}
TEST(Quimbo, Refusals) {
  const std::pair<std::string, std::string> captures[] = {
      {"018-000=1", "à vista"}, {"017-000=0", "sem juros Lojista"}, {"017-000=1", "com juros Adm."}};
  for (auto [plan, text] : captures)
    GoodDay(
        Refused(Ours({.request = "CRT 003-000=1,00 " + plan, .host = "21 record 5 CPRE:1", .steps = "clica Crédito"}),
            "Transacao Nao Habilitada Captura Pré-Aut. " + text));
  GoodDay(Refused(Ours({.request = "CRT 003-000=1,00", .steps = "clica Débito"}), "Tipo de venda não definido"));
  GoodDay(Refused(Ours({.request = "ADM", .steps = "clica Outras ; clica Crédito"}), "Transacao Nao Habilitada."));
}
TEST(Quimbo, AQueryAboutInstalmentsIsFollowedByTheSale) {
  BadDays(Ours({.request = "CRT 003-000=120,00",
      .host = kPlans,
      .pinpad = kStripe + " ; " + kStripe,
      .steps =
          R"(clica Crédito ; clica Consulta Parcelas ; digita 3\r\r ; ve Valor de cada Parcela: 42,00 ; clica Confirma
        clica À Vista)",
      .expected = R"(
        21 ...
        63 0115||1|12000|<track 2>|3||||0||
        21 ...
        56 held 0115||1|4|<track 2>|12000|1||||||||||
        answer 00 APROVADA
        135-001 =
        CNF
        confirm 56:1)"}));
}

TEST(Quimbo, ACardThatAllowsNothingButTheQueryCanBeGivenUp) {
  BadDays(Ours({.request = "CRT 003-000=1,00 018-000=11",
      .host = "21 record 5 CPRE:1 ; " + kPlans,
      .steps = "clica Crédito ; ve Valor de cada Parcela: 42,00 ; digita \\x1b ; clica Encerra",
      .expected = "21 ...\n63 0115||1|100|<track 2>|11||||0||\nanswer FF Finalizado pelo Operador"}));
}

TEST(Quimbo, WithdrawalInInstalments) {
  BadDays(Ours({.request = "ADM",
      .host = "21 record 4 14;15;16 ; 21 record 5 SENHASAQ:1;NPSAQ:0312;CICLOS:0001",
      .steps = R"(clica Outras ; clica Crédito ; clica Saque Parcelado ; digita 5000\r9\r2\r\r
        responde mín.:(3) Nº max.:(12) ; digita 12\r\r)",
      .expected = R"(
        21 ...
        73 held 0115||<track 2>|5000|<pin 1234>24|12|||CICLOS:09|
        answer 00 APROVADA
        CNF
        confirm 73:1)"}));
}
TEST(Quimbo, AWithdrawalHasItsOwnRuleForThePin) {
  GoodDay(Ours({.request = "ADM 003-000=50,00",
      .host = kWithPin + "21 record 4 14",
      .steps = "clica Outras ; clica Crédito",
      .expected = "21 ...\n73 held 0115||<track 2>|5000||1||||\nanswer 00 APROVADA\nCNF\nconfirm 73:1"}));
}
TEST(Quimbo, ThePlansOfAWithdrawalGoToThePos) {
  GoodDay(Ours({.request = "ADM 003-000=120,00 018-000=3",
      .host = "21 record 4 16 ; " + kPlans,
      .steps = "clica Outras ; clica Crédito ; ve Taxa de Juros: 2,50 ; clica Confirma",
      .expected = R"(
        21 ...
        63 0115||1|12000|<track 2>|3||||0|TRN:6|
        answer 00 CONSULTA REALIZADA
        003-000 =
        120-001 = 000000004200
        127-002 = 000000013200
        135-002 = 06
        135-003 =
        211-001 = 0000199)",
      .held = 0}));
}

TEST(Quimbo, InvoiceByATypedLine) {
  BadDays({.settings = kPayments,
      .request = "ADM 003-000=123,45",
      .steps = kToInvoice + R"(digita 3\r3419110122 ; responde primeiro bloco ; digita )" + kBankBill + R"(\r\r)",
      .expected = "64 held 0115||115|12345|4|" + kBankBill + "|\nanswer 00 APROVADA\nCNF\nconfirm 64:1"});
}
TEST(Quimbo, InvoiceByTheBarCodeOfThePos) {
  GoodDay({.settings = kPayments,
      .request = "ADM 003-000=123,45 540-000=20 541-001=4711",
      .steps = kToInvoice + R"(responde Entrada Inválido ; digita 2\r\r)",
      .expected = "64 held 0115||115|12345|3|4711|\nanswer 00 APROVADA\nCNF\nconfirm 64:1"});
}
TEST(Quimbo, InvoiceByCard) {
  BadDays({.settings = kPayments,
      .request = "ADM 003-000=123,45",
      .pinpad = kStripe,
      .steps = kToInvoice + R"(digita 1\r\r ; clica Magnético)",
      .expected = "64 held 0115||115|12345|1|<track 2>|\nanswer 00 APROVADA\nCNF\nconfirm 64:1"});
}
TEST(Quimbo, WithoutACardOnlyAnInvoiceIsCancelled) {
  BadDays({.settings = kPayments,
      .request = kEarlierSale,
      .steps = kLogIn + R"(clica Pagamentos ; digita 2\r)" + kBankBill + R"(\r\r)",
      .expected = "65 held 0115|ADM:15062024;103000;;;;ANA;;;|115|1000|2|" + kBankBill +
                  "|77|14062024|\nanswer 00 APROVADA\nCNF\nconfirm 65:1"});
}
TEST(Quimbo, CancellationsKeepTheCardOverAnOptionThatIsGivenUp) {
  const std::string cases[][4] = {{"clica Retorna", "Venda", "54", "77<04>1406||"},
      {"clica Retorna", "Saque", "74", "77|14062024|"},
      {R"(digita 1\r\r ; clica Encerra)", "Venda", "54", "77<04>1406||"}};
  for (auto& [givenUp, option, code, end] : cases)
    GoodDay(Ours({.request = kEarlierSale,
        .host = kWithPin + "21 record 4 17",
        .steps = kLogIn + "clica Crédito ; clica Fatura ; " + givenUp + " ; clica " + option,
        .expected = "21 ...\n" + code + " held 0115|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|" + end +
                    "\nanswer 00 APROVADA\nCNF\nconfirm " + code + ":1"}));
}
