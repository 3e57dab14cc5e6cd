// Credit sales with and without a prescription, fuel cards, debit sales, and queries inside a sale.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kFendra = "21 network 0082 ; ", kSale = "CRT 003-000=90,00", kCredit = "clica Crédito ; ",
                  kDebit = "clica Débito ; ", kAtOnce = kCredit + "clica À Vista ; ";

// ---- credit

TEST(FendraCredit, AtOnceWithASubsidy) {
  BadDays({.request = kSale,
      .host = kFendra + "21 record 5 MOT_NCONF:1;CPRE:1; ; 56 record Q 010000000001500",
      .steps = kAtOnce + "digita 12345\r\r ; sim Valor Subsídio: 15,00",
      .expected = R"(
        21 ...
        56 held 0082||1|4|<track 2>|9000|1|||0||<pin 1234>24||CAUT:12345|RMED:|CRM:;|PROD:[;;;]||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        243-000 = 000000001500
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraCredit, ASubsidyForTheWholeSaleIsNoPart) {
  GoodDay({.request = kSale,
      .host = kFendra + "21 record 5 MOT_NCONF:1; ; 56 record Q 010000000015000",
      .steps = kAtOnce,
      .expected = R"(
        21 ...
        56 held ...
        answer 00 APROVADA
        003-000 = 9000
        243-000 =
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraCredit, ASubsidyThatTheOperatorDeclines) {
  GoodDay({.request = kSale,
      .host = kFendra + "21 record 5 MOT_NCONF:1; ; 56 record Q 010000000001500",
      .steps = kAtOnce + "nao CONFIRMA PAGAMENTO PARCIAL",
      .expected = R"(
        21 ...
        56 held 0082||1|4|<track 2>|9000|1|||0||<pin 1234>24|||RMED:|CRM:;|PROD:[;;;]||DPCHIP:07040<chip 1>;|
        undo 56:1 |||MOT_NCONF:01
        answer FF Finalizado pelo Operador
        243-000 =)"});
}
TEST(FendraCredit, APartFromAHostWithoutSubsidiesIsNotTheWhole) {
  const std::string sent =
      "56 held 0082||1|4|<track 2>|9000|1|||0||<pin 1234>24|||RMED:|CRM:;|PROD:[;;;]||DPCHIP:07040<chip 1>;|\n";
  const struct {
    std::string host, expected;
  } cases[] = {
      {"56 record Q 010000000001500", sent + "undo 56:1 |||VLDISP:0"},
      // The issuer was away, the chip has agreed in its place, and the sale goes out again.
      {"21 record 5 DPCHIP:1; ; 56:1 refuse 91 SEM RESPOSTA ; 56:1 record V TM ; 56:2 record Q 010000000001500",
          sent + sent + "undo 56:2 |||VLDISP:0"},
  };
  for (auto& c : cases)
    GoodDay({.request = kSale,
        .host = kFendra + c.host,
        .steps = kAtOnce,
        .expected = "21 ...\n" + c.expected + "\nanswer FF Terminal não trata valor parcial aprovado"});
}
TEST(FendraCredit, ARefusalNamesTheProducts) {
  GoodDay({.request = kSale,
      .host = kFendra + "56 refuse 57 PRODUTO NEGADO ; 56 record Q 036A1; B2;C3,",
      .steps = kAtOnce,
      .expected = R"(
        21 ...
        56 held 0082||1|4|<track 2>|9000|1|||0||<pin 1234>24|||RMED:|CRM:;|PROD:[;;;]||DPCHIP:07040<chip 1>;|
        answer 57 PRODUTO NEGADO
        137-001 = A1
        137-002 = B2
        137-003 = C3)"});
}
TEST(FendraCredit, ASecondSendingThatIsApprovedNamesNoRefusedProducts) {  // the chip agrees between the two
  const std::string sent =
      "56 held 0082||1|4|<track 2>|9000|1|||0||<pin 1234>24|||RMED:|CRM:;|PROD:[;;;]||DPCHIP:07040<chip 1>;|\n";
  GoodDay({.request = kSale,
      .host = kFendra + "21 record 5 DPCHIP:1; ; 56:1 refuse 91 SEM RESPOSTA ; 56:1 record V TM ; 56:1 record Q 036A1",
      .steps = kAtOnce,
      .expected = "21 ...\n" + sent + sent + R"(
        answer 00 APROVADA
        137-001 =
        CNF
        confirm 56:2 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraCredit, InInstalmentsWithADownPaymentAndTheHostsQuestion) {
  GoodDay({.request = kSale + " 018-000=13",
      .host = kFendra + "21 field 10160 1 ; 21 field 10119 12 ; 21 record Q 031054LPERG:1116,Pedido,0,1,6,N",
      .steps = kCredit +
               "clica Parcelado Estab ; digita 77\r\r ; digita 1000\r\r ; responde Excede Parcelas ; digita 3\r\r\r",
      .expected = R"(
        21 ...
        56 held 0082||1|7|<track 2>|9000|3|||0|1000|<pin 1234>24|||RMED:|CRM:;|PROD:[;;;]|LPERG:1116,77;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}

// ---- medicines

const std::string kFixed = kFendra + "21 record 5 DT_RCT:1;COLETA_PBM:1;CRM:1;",
                  kAsked = kFendra +
                           "21 record 5 DT_RCT:1;CRM:1;PRODQ:2;LPERG:1026,EAN:,0,1,13,N#1025,Nome:,0,1,20,A#"
                           "1046,Prescrita:,0,1,2,N#1027,Comprada:,0,1,2,N#1028,Valor:,0,1,9,N2#4013,Receita:,0,1,1,S;",
                  kFlagged = kFendra + "21 record 5 RMED:1;CRM:1;PROD:1;",
                  kTwoTyped = "digita 05032024\r123\rsp\r2\r789\rsal\r3\r2\r1250\rs\r\r790\rmel\r1\r1\r300\rn\r\r\r",
                  kTwoSent = kSale +
                             " 215-001=0503 544-000=123 583-000=SP 174-000=1"
                             " 515-001=789 169-001=SAL 135-001=3,00 534-001=2,00 130-001=12,50 216-001=S"
                             " 515-002=790 169-002=MEL 135-002=1 534-002=1 130-002=3,00 216-002=N";

static std::string Sold(const std::string& prescription) {
  return "21 ...\n56 held 0082||1|4|<track 2>|9000|1|||0||<pin 1234>24|||" + prescription +
         "DPCHIP:07040<chip 1>;|\nanswer 00 APROVADA\nCNF\nconfirm 56:1 |||DPCHIP:07040<chip 2>;";
}
const std::string kNoPrescription = "RMED:|CRM:;|PROD:[;;;]||";

TEST(FendraMedicines, InTheFixedLayout) {
  auto sold = Sold("DT_RCT:050324|CRM:123;SP|COLETA_PBM:789;SAL;3;2;1250;S;790;MEL;1;1;300;N;||");
  BadDays({.request = kSale,
      .host = kFixed,
      .steps = kAtOnce + "sim Medicamento ; " + kTwoTyped,
      .expected = sold,
      .spared = {"box:1 given up", "box:1 left once"}});  // "Não" is a sale without medicines
  GoodDay({.request = kTwoSent, .host = kFixed, .steps = kAtOnce + "sim Medicamento ; digita \r", .expected = sold});
}
TEST(FendraMedicines, AsTheHostAsks) {
  auto sold = Sold(
      "DT_RCT:050324|CRM:123;SP|LPERG:1025,SAL#1026,789#1046,3#1027,2#1028,1250#4013,S;"
      "LPERG:1025,MEL#1026,790#1046,1#1027,1#1028,300#4013,N;|");
  GoodDay({.request = kSale, .host = kAsked, .steps = kAtOnce + kTwoTyped, .expected = sold});
  // It may want a price with three decimals. The POS has two, and hears the same again.
  GoodDay({.request = kSale + " 515-001=789 169-001=SAL 130-001=12,50",
      .host = kFendra + "21 record 5 DT_RCT:1;PRODQ:2;LPERG:1026,EAN:,0,1,13,N#1028,Valor:,0,1,9,N3;",
      .steps = kAtOnce + "ve 12,500 ; digita 05032024\r\r",
      .expected = R"(
        21 ...
        56 held 0082||1|4|<track 2>|9000|1|||0||<pin 1234>24|||DT_RCT:050324|CRM:;|LPERG:1025,SAL#1026,789#1028,12500#;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        130-001 = 1250
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
  GoodDay({.request = kTwoSent + " 515-003=791",
      .host = kAsked,
      .steps = kAtOnce + "responde apenas os 2 primeiros ; digita \r",
      .expected = sold});
}
TEST(FendraMedicines, WithTheFlagOfThePrescription) {
  auto sold = Sold("RMED:1|CRM:123;SP|PROD:[SAL;789;2;1250];[MEL;790;1;300]||");
  GoodDay({.request = kSale,
      .host = kFlagged,
      .steps = kAtOnce + "digita \r123\rsp\r2\rsal\r789\r2\r1250\r\rmel\r790\r1\r300\r\r\r",
      .expected = sold});
  GoodDay({.request = kTwoSent, .host = kFlagged, .steps = kAtOnce + "digita \r", .expected = sold});
}
TEST(FendraMedicines, NoneGoWithAPlainSaleAfterOneThatWasGivenUp) {
  GoodDay({.request = kSale,
      .host = kFixed,
      .steps = kCredit + "clica Parcelado Adm ; sim Medicamento ; " + kTwoTyped +
               " ; ve ADMINISTRADORA ; clica Retorna ; clica Parcelado Adm ; nao Medicamento ; digita 3\r\r",
      .expected = R"(
        21 ...
        56 held 0082||1|3|<track 2>|9000|3|||0|0|<pin 1234>24|||RMED:|CRM:;|PROD:[;;;]||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraMedicines, NoneOfThePosGoesWithASaleOfOtherGoods) {
  GoodDay({.request = kSale + " 515-001=789 169-001=SAL 534-001=2 130-001=12,50",
      .host = kFixed,
      .steps = kAtOnce + "nao Medicamento",
      .expected = Sold(kNoPrescription)});
}
TEST(FendraMedicines, ABrokenListOfQuestions) {
  GoodDay({.request = kSale,
      .host = kFendra + "21 record 5 DT_RCT:1;PRODQ:x;LPERG:#,,#1028,,0,z;",
      .steps = kAtOnce + "digita 16062024\r\r ; responde Data inválida ; digita 05032024\r\r",
      .expected = Sold("DT_RCT:050324|CRM:;|LPERG:;|")});
}

// ---- fuel cards

const std::string kMaybeFuel = kFendra + "21 record 5 FUELCTRL:2;RMED:1; ; ",
                  kFuel = kMaybeFuel + "240 record A 1007 ; 240 record 5 KM:1;LITR:1;";

TEST(FendraFuel, WithTheVehiclesDataAndQuestions) {
  BadDays({.request = kSale + " 223-000=45000 225-000=7890123456789 224-000=40,5",
      .host = kFuel + "PERG:0012,Hodometro,0,2,7;0013,Senha,1,4,6;",
      .pinpad = "cartao tipo=00",
      .steps = kCredit + "digita 4\r\r ; responde Hodometro incorreto ; digita 45210\r\r",
      .expected = R"(
        21 ...
        240 0082|||1|<track 2>|
        56 held 0082||1||<track 2>|9000|1||||||KM:45000|LITR:7890123456789,4050|PERG:0012,45210,0;PERG:0013,<pin 123456>,1;|
        answer 00 APROVADA
        CNF
        confirm 56:1)"});
}
TEST(FendraFuel, WithAnAnswerAsItWasTypedAndASubsidy) {
  GoodDay({.request = kSale,
      .host = kMaybeFuel +
              "240 record A 1007 ; 240 record 5 MOT_NCONF:1;PERG:0014,Placa:,0,8,8; ; 56 record Q 010000000001500",
      .pinpad = "cartao tipo=00",
      .steps = kCredit + "digita abc-1,234\r\r ; sim Valor Subsídio: 15,00",
      .expected = R"(
        21 ...
        240 0082|||1|<track 2>|
        56 held 0082||1||<track 2>|9000|1|||||||PERG:0014,abc-1234,0;|
        answer 00 APROVADA
        243-000 = 000000001500
        CNF
        confirm 56:1)"});
}
TEST(FendraFuel, WithoutTheOdometer) {
  GoodDay({.request = kSale + " 225-000=12 224-000=40,50", .host = kFuel, .steps = kCredit, .expected = R"(
        21 ...
        240 0082|||1|<track 2>|
        answer FF Campo Quilometragem do Carro deve ser informado)"});
}
TEST(FendraFuel, AnOrdinaryCardKeepsItsRulesAndIsNotPaidByTheQuery) {
  for (std::string reply : {"", "240 record 5 KM:0;"})
    GoodDay({.request = kSale,
        .host = kMaybeFuel + reply,
        .steps = kAtOnce + "ve RECEITA ; clica Cancela ; clica Encerra",
        .expected = R"(
        21 ...
        240 0082|||1|<track 2>|
        answer FF Finalizado pelo Operador)"});
}

// ---- debit

TEST(FendraDebit, AtOnceWithCash) {
  BadDays({.request = kSale + " 280-000=50,00",
      .host = kFendra + "21 field 10126 2111111111111111111111",
      .steps = kDebit + "clica À Vista ; digita 1000\r\r",
      .expected = R"(
        21 ...
        32 held 0082||9000|<track 2>|<pin 1234>24|||T:1000|
        answer 00 APROVADA
        280-000 = 10,00
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;)"});
}

const std::string kRisk = kFendra +
                          "21 field 10121 20240715 ; 21 field 10116 20240620 ; 21 field 10148 10001 ; 34 result 01 ; "
                          "34 record V sc0615103000",
                  kSupervisor = kDebit +
                                "clica Pré-Datado ; digita \r\r\r ; responde Inversão ; ve Autorização ; "
                                "digita ANA\r\r\r ; ";

TEST(FendraDebit, PreDatedAtTheShopsRisk) {
  BadDays({.request = kSale, .host = kRisk, .steps = kSupervisor + "sim ASSUME", .expected = R"(
        21 ...
        34 held 0082||9000|20240620|<track 2>|<pin 1234>24|0|||G:1|NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 0 APROVADA
        CNF
        confirm 34:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraDebit, ARiskThatIsDeclined) {
  GoodDay({.request = kSale, .host = kRisk, .steps = kSupervisor + "nao ASSUME", .expected = R"(
        21 ...
        34 held 0082||9000|20240620|<track 2>|<pin 1234>24|0|||G:1|NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        undo 34:1
        answer FF Finalizado pelo Operador)"});
}
TEST(FendraDebit, APreDatedSaleTellsItsSubsidyAndPaysNoCash) {
  GoodDay({.request = kSale + " 280-000=50,00",
      .host =
          kFendra +
          "21 field 10121 20240715 ; 21 field 10116 20240620 ; 21 record 5 MOT_NCONF:1; ; 34 record Q 010000000001500",
      .steps = kDebit + "clica Pré-Datado ; digita \r\r ; sim Valor Subsídio: 15,00",
      .expected = R"(
        21 ||1|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        34 held 0082||9000|20240620|<track 2>|<pin 1234>24|0||||NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        243-000 = 000000001500
        280-000 =
        CNF
        confirm 34:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraDebit, InInstalmentsFromToday) {
  GoodDay({.request = kSale + " 018-000=3",
      .host = kFendra + "21 field 10132 30",
      .steps = kDebit + "clica 3 - Parcelado ; sim Primeira Parcela ; digita \r1\r\r",
      .expected = R"(
        21 ...
        36 held 0082||9000|<track 2>|<pin 1234>24|2<04>30<04>3<04>1|NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-001 = 15062024
        019-003 = 15082024
        CNF
        confirm 36:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraDebit, TheHostHearsTheIntervalThatWasTyped) {
  GoodDay({.request = kSale + " 018-000=3",
      .host = kFendra + "21 field 10132 30",
      .steps = kDebit + "clica 3 - Parcelado ; nao Primeira Parcela ; digita \b\b15\r\r",
      .expected = R"(
        21 ...
        38 held 0082||9000|<track 2>|<pin 1234>24|2<04>15<04>3<04>0|NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-002 = 15072024
        CNF
        confirm 38:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraDebit, OnlyAnIntervalThatTheHostNamesIsLockedWhereNothingMayBeChanged) {
  const std::string typed = " ; responde Intervalo ; digita 15\r\r", fifteen = "2<04>15<04>2<04>0",
                    thirty = "2<04>30<04>2<04>1";
  const std::string cases[][3] = {
      {"", typed, fifteen}, {"21 field 10132 0", typed, fifteen}, {"21 field 10132 30", "", thirty}};
  for (auto& [host, steps, sent] : cases)
    GoodDay({.settings = "ClienteTrn.ini [Trivo] PermissaoAlteracaoDadosConfiguradosServidor=0",
        .request = kSale,
        .host = kFendra + host,
        .steps = kDebit + "clica 3 - Parcelado ; nao Primeira Parcela ; digita 2\r\r" + steps,
        .expected = "21 ...\n38 held 0082||9000|<track 2>|<pin 1234>24|" + sent +
                    "|...\nanswer 00 APROVADA\nCNF\nconfirm 38:1 |||DPCHIP:07040<chip 2>;"});
}

// ---- a query, and then the sale

const std::string kPlan = " field 20019 000000900000" + std::string(35, '0') + "02020150000000460000030275000000315000";

TEST(FendraQuery, OfCreditInstalments) {
  BadDays({.request = kSale,
      .host = kFendra + "63 without I ; 63" + kPlan,
      .steps = kCredit + "clica Consulta Parcelas ; digita 4\r\r ; ve 31,50 ; ve -3337 ; sem 2222 ; clica Retorna ; "
                         "clica À Vista",
      .expected = R"(
        21 ...
        63 0082||1|9000|<track 2>|4||<pin 1234>24||0||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        21 ...
        56 held 0082||1|4|<track 2>|9000|1|||0||<pin 1234>24|||RMED:|CRM:;|PROD:[;;;]||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(FendraQuery, OfDebitInstalments) {
  GoodDay({.request = kSale,
      .host = kFendra + "39 without I ; 39" + kPlan,
      .steps = kDebit + "clica Consulta CDC ; digita 4\r\r500\r\r ; ve 31,50 ; clica Retorna ; clica 3 - Parcelado ; "
                        "nao Primeira Parcela ; digita 2\r15\r\r",
      .expected = R"(
        21 ...
        39 0082||9000|<track 2>|<pin 1234>24||4|150624|||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        21 ...
        38 held 0082||9000|<track 2>|<pin 1234>24|2<04>15<04>2<04>0|NUMCRP:3848673093068564;ENTRYMD:1|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        019-001 = 30062024
        CNF
        confirm 38:1 |||DPCHIP:07040<chip 2>;)"});
}
