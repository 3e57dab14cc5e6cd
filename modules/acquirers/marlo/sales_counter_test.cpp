// Credit, debit, fleet and private-label sales, and pre-authorisations.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kRede = "21 network 0005 ; ", kSale = "CRT 003-000=90,00", kCreditSale = kSale + " 018-000=1",
                  kCredit = "clica Crédito ; ", kDebit = "clica Débito ; ";

// ---- credit

TEST(MarloCredit, AtOnce) {
  BadDays({.request = kCreditSale + " 357-000=VOUCHER1234567",
      .host = kRede + "21 record 5 CTAH:1;CPRE:1;",
      .steps = kCredit + "digita 12AB3456\r\r",
      .expected = R"(
        21 ...
        56 held 0005||1|4|<track 2>|9000|1|||0||<pin 1234>24||CAUT:123456|NUMCRP:3848673093068564;CTAH:VOUCHER1234||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(MarloCredit, InInstalmentsWithADownPayment) {
  GoodDay({.request = kSale + " 018-000=13",
      .host = kRede + "21 field 10160 1 ; 21 field 10119 12",
      .steps = kCredit + "clica Parcelado Adm ; digita \r1000\r\r ; responde Excede Parcelas ; digita 3\r\r\r",
      .expected = R"(
        21 ...
        56 held 0005||1|6|<track 2>|9000|3|||0|1000|<pin 1234>24|||NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(MarloCredit, ACardThatIsHeldNear) {
  GoodDay({.request = kCreditSale,
      .host = kRede,
      .pinpad = "pinpad semcontato=1 ; cartao tipo=50",
      .steps = kCredit,
      .expected = R"(
        21 ||0|<track 2>||9000|CREDITO TESTE||00|0|1|APCHIP:0|EMODE:7|MAID:1|CTLS:1|
        56 held 0005||1|4|<track 2>|9000|1|||0|||||NUMCRP:3848673093068564;EMODE:7|CTLS:1|
        answer 00 APROVADA
        CNF
        confirm 56:1)"});
}
TEST(MarloCredit, APartThatTheOperatorDeclines) {
  GoodDay({.request = kCreditSale,
      .host = kRede + "56 record Q 010000000001000",
      .steps = kCredit + "nao CONFIRMA PAGAMENTO PARCIAL R$10,00 ?",
      .expected = R"(
        21 ...
        56 held 0005||1|4|<track 2>|9000|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        undo 56:1 |||VLDISP:0
        answer FF Finalizado pelo Operador
        243-000 =)"});
}
TEST(MarloCredit, ACustomersTextWithARefusal) {
  GoodDay({.request = kCreditSale,
      .host = kRede + "56 refuse 51 NEGADA ; 56 record f LIGUE AO BANCO ; 56 record Q 010000000001000",
      .steps = kCredit + "responde Mensagem ao cliente",
      .expected = R"(
        21 ...
        56 held ...
        answer 51 NEGADA)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("LIGUE AO BANCO"), std::string::npos) << seen.pinpad;
      }});
}
TEST(MarloCredit, ABooklet) {
  BadDays({.request = kCreditSale + " 344-000=107",
      .host = kRede + "21 record 4 107 ; 21 record Q 031107DOCPAG:1",
      .steps = kCredit + "escolhe CPF ; digita \r12345678900\r\r ; responde CPF inválido ; digita 12345678909\r\r",
      .expected = R"(
        21 ...
        56 held 0005||1|4|<track 2>|9000|1|||0||<pin 1234>24|||TRN:107|DOCPAG:0240720297617|NUMCRP:3848673093068564;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        381-000 = 1
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)",
      .secrets = {"12345678909"}});
}
TEST(MarloCredit, ABookletIsNotPaidByTheNextCardOfAnotherNetwork) {
  GoodDay({.request = kCreditSale + " 344-000=107",
      .host = "21:1 network 0005 ; 21:1 record 4 107 ; 21:1 record Q 031107DOCPAG:1",
      .pinpad = "chip1 st=9 ; chip1",
      .steps = kCredit + "escolhe CPF ; digita \r12345678909\r\r",
      .expected = R"(
        21 ||0|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        21 ||0|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        56 held 0299||1|4|<track 2>|9000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        381-000 =
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)",
      .secrets = {"12345678909"}});
}

// ---- the pinpad's key

const std::string kKeyHost =
    kRede + "21 record 5 CTAH:1; ; 240/50 record Q 03900005ABCD04E ; 240/51 record Q 04002064" + std::string(64, 'A');

TEST(MarloKeys, ComeBeforeTheSaleWhichKeepsItsRules) {
  BadDays({.request = kCreditSale + " 357-000=77",
      .host = kKeyHost,
      .pinpad = "pinpad injecao=1",
      .steps = kCredit,
      .expected = R"(
        21 ...
        240 0005||50|
        240 0005||51|00|SIMULADOABCD04E|DPIN:SIM0001|
        56 held 0005||1|4|<track 2>|9000|1|||0||<pin 1234>24|||NUMCRP:3848673093068564;CTAH:77||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)",
      .survives = {"240:1 refused", "240:1 lost", "240:2 refused", "240:2 lost"},
      .then = [](const Seen& seen) { EXPECT_NE(seen.audit.find("DUKPT - bAtualizouChaves"), std::string::npos); }});
}
TEST(MarloKeys, AreNoApprovalOfASaleThatIsGivenUp) {
  GoodDay({.request = kSale,
      .host = kKeyHost,
      .pinpad = "pinpad injecao=1",
      .steps = kCredit + "ve Parcelado Adm ; clica Encerra",
      .expected = R"(
        21 ...
        240 0005||50|
        240 0005||51|00|SIMULADOABCD04E|DPIN:SIM0001|
        answer FF Finalizado pelo Operador)"});
}

// ---- debit

TEST(MarloDebit, WithCash) {
  BadDays({.request = kSale + " 280-000=50,00",
      .host = kRede + "21 record 4 23",
      .steps = kDebit,
      .expected = R"(
        21 ...
        32 held 0005||9000|<track 2>|<pin 1234>24|||T:5000|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        280-000 = 50,00
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) { EXPECT_NE(seen.pinpad.find("valor=14000"), std::string::npos) << seen.pinpad; }});
}
TEST(MarloDebit, CashOf0IsNone) {  // some POS send the line with every sale
  GoodDay({.request = kSale + " 280-000=0,00", .host = kRede, .steps = kDebit + "clica À Vista", .expected = R"(
        21 ...
        32 held 0005||9000|<track 2>|<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        280-000 =
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(MarloDebit, CashThatIsGivenUpStaysBehindAndAPartIsTaken) {
  GoodDay({.request = kSale + " 244-000=1",
      .host = kRede + "21 record 4 23 ; 32 record Q 010000000001000",
      .steps = kDebit + "clica Saque ; digita 5000 ; clica Retorna ; clica À Vista ; sim PARCIAL",
      .expected = R"(
        21 ...
        32 held 0005||9000|<track 2>|<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;VLDISP:1|
        answer 00 APROVADA
        243-000 = 10,00
        280-000 =
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(MarloDebit, TheEchoGoesBackOnce) {
  Case sale{.request = kSale, .host = kRede, .steps = kDebit + "clica À Vista"}, first = sale, second = sale;
  first.host += "32 record 5 ECHO:4711;";
  auto expected = [](const std::string& echo) {
    return "21 ...\n32 held 0005||9000|<track 2>|<pin 1234>24|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;" + echo +
           "\nanswer 00 APROVADA\nCNF\nconfirm 32:1 |||DPCHIP:07040<chip 2>;";
  };
  first.expected = expected("|");
  second.expected = expected("ECHO:4711|");
  sale.expected = expected("|");
  sale.before = {first, second};
  GoodDay(sale);
}

const std::string kRisk = kRede +
                          "21 field 10121 20240715 ; 21 record 5 DATAPRE:20062024; ; 34 result 01 ; "
                          "34 record V SC0615103000",
                  kSupervisor = kDebit +
                                "clica Pré-Datado ; digita \r\r ; responde Inversão ; ve Autorização ; "
                                "digita ANA\r\r\r ; ";

TEST(MarloDebit, PreDatedAtTheShopsRisk) {
  BadDays({.request = kSale, .host = kRisk, .steps = kSupervisor + "sim ASSUME", .expected = R"(
        21 ...
        34 held 0005||9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 0 APROVADA
        CNF
        confirm 34:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(MarloDebit, ARiskThatIsDeclined) {
  GoodDay({.request = kSale, .host = kRisk, .steps = kSupervisor + "nao ASSUME", .expected = R"(
        21 ...
        34 held 0005||9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        undo 34:1
        answer FF Finalizado pelo Operador)"});
}
TEST(MarloDebit, APartOfAPreDatedSale) {
  GoodDay({.request = kSale,
      .host = kRede + "21 field 10121 20240715 ; 21 record 5 DATAPRE:20062024; ; 34 record Q 010000000001000",
      .steps = kDebit + "clica Pré-Datado ; digita \r\r ; sim PARCIAL R$10,00",
      .expected = R"(
        21 ||1|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        34 held 0005||9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        243-000 = 10,00
        CNF
        confirm 34:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(MarloDebit, InInstalmentsByTheShop) {
  GoodDay({.request = kSale + " 018-000=3",
      .host = kRede + "21 field 10132 30",
      .steps = kDebit + "clica 4 - Parcelado ; nao Primeira Parcela ; digita \r1\r\r",
      .expected = R"(
        21 ...
        38 held 0005||9000|<track 2>|<pin 1234>24|2<04>30<04>3<04>1|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-001 = 15072024
        CNF
        confirm 38:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(MarloDebit, ParceleMais) {  // on the customer's day, whatever the POS has planned
  GoodDay({.request = kSale + " 018-000=3 549-000=12 019-001=20072024 020-001=10,00",
      .host = kRede + "21 record 4 24 ; 21 record 5 DIASPPARC:30,1000,120;",
      .steps = kDebit + "clica Parcele Mais ; clica Confirma ; responde Tipo de vencimento ; escolhe 120 dias ; "
                        "digita \r9000\r\r ; responde Valor da Parcela ; digita 3100\r\r",
      .expected = R"(
        21 ...
        38 held 0005||9000|<track 2>|<pin 1234>24|3<04>120<04>3<04>3100|CPLANO:12|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-001 =
        020-001 =
        CNF
        confirm 38:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(MarloDebit, ASimulationAndThenTheSale) {
  BadDays({.request = kSale,
      .host = kRede + "39 without I ; 39 field 20019 000000009000" + std::string(35, '0') +
              "02020150000000004600030275000000003150",
      .steps = kDebit + "clica Simulação CDC ; digita 4\r\r\r\r ; ve 000011-3337 ; ve 2,75% ; clica Retorna ; "
                        "clica 5 - CDC ; digita 2\r\r500\r\r",
      .expected = R"(
        21 ...
        39 0005||9000|<track 2>|<pin 1234>24||4|150624|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        21 ...
        40 held 0005||9000|<track 2>|<pin 1234>24|500|2|150624|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 40:1 |||DPCHIP:07040<chip 2>;)"});
}

const std::string kFuelSale = kSale + " 274-000=1 515-001=10 169-001=GASOLINA 534-001=15 130-001=90,00",
                  kFleet =
                      kRede +
                      "21 record 5 FUELCTRL:1;TCARTAO:6;PRODQ:2;PRODX:id=10,dHost=GASOLINA,vt=9000; ; 21 field 10148 1";

TEST(MarloDebit, APartOfAFleetSaleThatTheOperatorDeclines) {
  GoodDay({.request = kFuelSale,
      .host = kFleet + " ; 32 record Q 010000000001000",
      .pinpad = "cartao tipo=00",
      .steps = "nao PARCIAL R$10,00",
      .expected = R"(
        21 ||7|<track 2>||9000|CREDITO TESTE||00|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|
        21 0005||7|<track 2>||9000|CREDITO TESTE||00|0|1|APCHIP:0|PRODC:10,GASOLINA,15,9000;|ENTRYMD:1|MAID:1|EMV:1|
        32 held 0005||9000|<track 2>|<pin 1234>24|||FUELCTRL:1|NUMCRP:3848673093068564;PRODX:id=10,dHost=GASOLINA,vt=9000|
        undo 32:1 |||VLDISP:0
        answer FF Finalizado pelo Operador)"});
}
TEST(MarloDebit, AFleetCard) {
  BadDays({.request = kFuelSale, .host = kFleet, .pinpad = "cartao tipo=00", .expected = R"(
        21 ||7|<track 2>||9000|CREDITO TESTE||00|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|
        21 0005||7|<track 2>||9000|CREDITO TESTE||00|0|1|APCHIP:0|PRODC:10,GASOLINA,15,9000;|ENTRYMD:1|MAID:1|EMV:1|
        32 held 0005||9000|<track 2>|<pin 1234>24|||FUELCTRL:1|NUMCRP:3848673093068564;PRODX:id=10,dHost=GASOLINA,vt=9000|
        answer 00 APROVADA
        CNF
        confirm 32:1)"});
}

TEST(MarloDebit, AFleetCardPaysForTheGoodsThatTheHostAllows) {
  const std::string goods =
      " 274-000=1 108-000=2 515-001=10 169-001=GASOLINA 534-001=15 130-001=40,00 515-002=11 169-002=OLEO 534-002=1";
  const struct {
    std::string request, products, expected;
  } cases[] = {
      {kSale + " 275-000=1" + goods, "<#>id=11,dHost=OLEO,vt=5000",
          "32 held 0005||9000|..."},  // the POS knows no price
      {kSale + " 275-000=1" + goods + " 130-002=50,00", "", "32 held 0005||4000|..."},
      {kSale + goods + " 130-002=50,00", "", ""},
  };
  for (auto& c : cases)
    GoodDay({.request = c.request,
        .host = kRede + "21 record 5 FUELCTRL:1;TCARTAO:6;PRODQ:2;PRODX:id=10,dHost=GASOLINA,vt=4000" + c.products +
                "; ; 21 field 10148 1",
        .pinpad = "cartao tipo=00",
        .expected =
            "21 ...\n21 ...\n" + (c.expected.empty() ? "answer FF Terminal não trata valor parcial aprovado"
                                                     : c.expected + "\nanswer 00 APROVADA\nCNF\nconfirm 32:1")});
}

TEST(MarloDebit, AFleetCardPaysItsGoodsAndNotWhatIsBeyondThem) {
  const std::pair<std::string, std::string> cases[] = {
      {"003-000=100,00 275-000=1", "9000"}, {"003-000=100,00", ""}, {"003-000=85,00", "8500"}};  // the last: a discount
  for (auto& [amount, paid] : cases)
    GoodDay({.request = "CRT " + amount + kFuelSale.substr(kFuelSale.find(" 274-000")),
        .host = kFleet,
        .pinpad = "cartao tipo=00",
        .expected = "21 ...\n21 ...\n" +
                    (paid.empty() ? "answer FF Terminal não trata valor parcial aprovado"
                                  : "32 held 0005||" + paid + "|...\nanswer 00 APROVADA\n003-000 = " + paid +
                                        "\nCNF\nconfirm 32:1")});
}

// ---- private label

const std::string kPrivateLabel = "ClienteTrn.ini [BOTOES_HABILITADOS] btPrivateLabel=1";

TEST(MarloPrivateLabel, AQueryAndThenThePurchase) {
  BadDays({.settings = kPrivateLabel,
      .request = kSale + " 547-000=555",
      .host = kRede + "21:1 product 03 0007 LOJA",
      .steps = "clica Private Label ; clica Consulta Venda Parcelada ; digita 6\r\r\r ; responde Código do Plano ; "
               "digita 7\r\r ; ve Imprime ; clica Retorna ; clica 3 - Venda Parcelada ; digita 3\r8\r\r",
      .expected = R"(
        21 ||4|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        240 held 0005||9|10|3|3|<track 2>|9000||555||6|7|<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        undo 240:1
        21 ||4|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        240 held 0005||9|10|1|3|<track 2>|9000||555||3|8|<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 240:2 |||DPCHIP:07040<chip 2>;)",
      .spared = {"FrmImprime_Mod:1 left once"}});  // leaving it is the good day: a second try is a second query
}
TEST(MarloPrivateLabel, TakesNoDownPayment) {  // whatever the POS has asked for
  GoodDay({.settings = kPrivateLabel,
      .request = kSale + " 019-001=20072024 020-001=10,00 597-000=20,00",
      .host = kRede,
      .steps = "clica Private Label ; clica Rotativa à vista ; digita \r\r",
      .expected = R"(
        21 ...
        240 held 0005||9|10|1|1|<track 2>|9000||||||<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-001 =
        020-001 =
        597-000 =
        CNF
        confirm 240:1 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) { EXPECT_NE(seen.pinpad.find("valor=9000"), std::string::npos) << seen.pinpad; }});
}
TEST(MarloPrivateLabel, ADeferredQueryIsSettledWithItsPurchase) {
  GoodDay({.settings = kPrivateLabel,
      .request = kSale,
      .host = kRede,
      .steps = "clica Private Label ; clica Consulta Venda Pré ; digita \r6\r7\r2\r\r ; ve Imprime ; clica Retorna ; "
               "clica Rotativa Pré-datada ; digita \r1\r\r",
      .expected = R"(
        21 ...
        240 held 0005||9|10|3|4|<track 2>|9000|||2|6|7|<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        21 ...
        240 held 0005||9|10|1|2|<track 2>|9000|||1|||<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 240:1 |||DPCHIP:07040<chip 2>;
        confirm 240:2 |||DPCHIP:07040<chip 2>;)",
      .held = 2});
}
TEST(MarloPrivateLabel, ADeferredQueryIsUndoneWhenItsPurchaseIsRefused) {
  GoodDay({.settings = kPrivateLabel,
      .request = kSale,
      .host = kRede + "240:2 refuse 51 SEM LIMITE",
      .steps = "clica Private Label ; clica Consulta Venda Pré ; digita \r6\r7\r2\r\r ; ve Imprime ; clica Retorna ; "
               "clica Rotativa Pré-datada ; digita \r1\r\r",
      .expected = R"(
        21 ||4|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        240 held 0005||9|10|3|4|<track 2>|9000|||2|6|7|<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        21 ||4|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        240 held 0005||9|10|1|2|<track 2>|9000|||1|||<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        undo 240:1
        answer 51 SEM LIMITE)"});
}
TEST(MarloPrivateLabel, AnotherNetworksCardAfterAQuery) {
  GoodDay({.settings = kPrivateLabel,
      .request = kSale,
      .host = "21:1 network 0005",
      .steps = "clica Private Label ; clica Consulta Venda Pré ; digita \r6\r7\r2\r\r ; ve Imprime ; clica Retorna ; "
               "clica Rotativa à vista",
      .expected = R"(
        21 ...
        240 held 0005||9|10|3|4|<track 2>|9000|||2|6|7|<pin 1234>24||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        21 ...
        undo 240:1
        answer FF Rede Inválida)"});
}

// ---- pre-authorisations

TEST(MarloPreAuthorisation, TellsItsInstalmentsOnlyToAHostThatAsks) {
  struct {
    std::string asked, host, rows;
  } const cases[] = {{"4", "", ""}, {"1", " ; 21 record 5 CAPTPPRE:1;", "CTRN:1|NPARC:1|"}};
  for (const auto& [asked, host, rows] : cases)
    GoodDay({.request = "PRE 003-000=90,00 018-000=" + asked,
        .host = kRede + host,
        .steps = "clica Pré-autorização",
        .expected = "21 ...\n18 held 0005||0|<track 2>||9000|<pin 1234>24|||" + rows +
                    "NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|\nanswer 00 APROVADA\n018-000 = 1\nCNF\n"
                    "confirm 18:1 |||DPCHIP:07040<chip 2>;"});
}
TEST(MarloPreAuthorisation, InInstalments) {
  GoodDay({.request = "PRE 003-000=90,00 018-000=4",
      .host = kRede + "21 record 5 CAPTPPRE:1;",
      .steps = "clica Pré-Autorização Parc Loja",
      .expected = R"(
        21 ...
        18 held 0005||0|<track 2>||9000|<pin 1234>24|||CTRN:3|NPARC:4|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        018-000 = 4
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(MarloPreAuthorisation, ItsConfirmationHasNeitherChipNorPin) {
  GoodDay({.request = "PRE 003-000=90,00 012-000=77 022-000=16062024",
      .host = kRede,
      .steps = "clica Confirmação Parc. Loja ; digita 123456\r ; clica Confirma ; responde Data inválida ; "
               "digita 14062024 ; clica Confirma",
      .expected = R"(
        21 ...
        18 held 0005||3|<track 2>||9000||14062024|123456|77||3|1||NUMCRP:3848673093068564;DPCHIP:07032<chip 0>;|
        answer 00 APROVADA
        CNF
        confirm 18:1)"});
}
TEST(MarloPreAuthorisation, IsNotMadeAgainForAConfirmationByTheAdministrator) {  // which this network has not
  GoodDay(
      {.request = "PRE 003-000=90,00 012-000=77 022-000=14062024 018-000=3 017-000=1", .host = kRede, .expected = R"(
        21 ...
        answer FF Transacao Nao Habilitada)"});
}
TEST(MarloPreAuthorisation, IsNotMadeAgainToAddToOneOrToAskAboutIt) {  // which this network has not, either
  for (std::string wish : {" 408-000=1", " 419-000=1"})
    GoodDay({.request = "PRE 003-000=90,00 012-000=77 022-000=14062024" + wish, .host = kRede, .expected = R"(
        21 ...
        answer FF Transacao Nao Habilitada)"});
}
TEST(MarloPreAuthorisation, ItsConfirmationAtOnce) {
  BadDays({.request = "PRE 003-000=90,00 012-000=77 022-000=14062024 018-000=1",
      .host = kRede,
      .steps = "clica Confirmação À Vista ; digita 123456\r ; clica Confirma",
      .expected = R"(
        21 ...
        18 held 0005||3|<track 2>||9000||14062024|123456|77||1|1||NUMCRP:3848673093068564;DPCHIP:07032<chip 0>;|
        answer 00 APROVADA
        CNF
        confirm 18:1)"});
}
