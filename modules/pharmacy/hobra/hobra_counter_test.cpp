#include "tests/counter/counter.h"

using namespace counter;

namespace {

std::string Only(const std::string& network) {
  std::string settings = "ClienteTrn.ini [RedesEspeciaisPBM] ";
  for (std::string key : {"Fidelize", "DrogaRaia", "GoldenFarma", "Farmaseg", "GlobalGestaoSaude"})
    settings += key + (key == network ? "=1\n" : "=0\n");
  return settings;
}
const std::string kFidelize = Only("Fidelize"), kDrogaRaia = Only("DrogaRaia"), kGoldenFarma = Only("GoldenFarma"),
                  kFarmaseg = Only("Farmaseg"), kGlobal = Only("GlobalGestaoSaude");
const std::string kLogin = "digita ANA\r\r\r ; ";

// ---- Fidelize

TEST(Fidelize, QueryByCode) {
  BadDays({.settings = kFidelize,
      .request = "TRN 542-000=163 563-000=92 106-000=1",
      .host = R"(240 record A \x200042\x20
        240 record 5 PRODX:Id=7891,D=DIPIRONA,VL=900,VT=1250,VR=800,Q=2,DS=28,ST=1,VD=100;Q=1,Id=7892;)",
      .steps = "digita 2\r0\r\r ; responde Código de Autorização Inválido ; digita 77\r\r",
      .expected = R"(
        240 163|||1|3||77|
        answer 00 CONSULTA REALIZADA
        100-000 = 3
        107-000 = 0042
        108-000 = 2
        127-001 = 1250
        133-001 = 100
        139-001 = 900
        167-001 = 28
        168-001 = 1
        169-001 =
        173-001 = 800
        515-001 = 7891
        515-002 = 7892
        534-001 = 2
        534-002 = 1)",
      .held = 0});
}
TEST(Fidelize, SaleByCardOfThreeWithTheFirstCorrectedOnTheWay) {
  BadDays({.settings = kFidelize,
      .request = "MOD 106-000=2 100-000=1",
      .pinpad = "cartao tipo=00",
      .steps = "digita 23\r\r ; responde entre 1 e 22 ; digita 3\r\r ; clica Magnético/CHIP ; digita "
               "11\r1250\r900\r100\r2\r\r ;"
               " clica Altera ; digita 1\r\r10\r\r\r\r\r\r ; digita "
               "22\r500\r400\r50\r1\r\r33\r999999\r600\r70\r1000\r\r ; clica Confirma",
      .expected = R"(
        240 held 163|||2|1|<track 2>||3|10|2|0001250|0000900|0000100|22|1|0000500|0000400|0000050|33|1000|0999999|0000600|0000070|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(Fidelize, SaleOfThePosList) {
  BadDays({.settings = kFidelize,
      .request = "MOD 003-000=13,00 106-000=2 107-000=77 300-000=2 515-001=11 191-001=2 127-001=1250 139-001=900"
                 " 133-001=100 515-002=22 534-002=1 127-002=12345678 139-002=400",
      .host = "240 record 5 PRODX:Id=11,Q=1,VL=850;Id=22,Q=1;",
      .steps = "ve 12,50 ; clica Confirma",
      .expected = R"(
        240 held 163|||2|3||77|2|11|2|0001250|0000900|0000100|22|1|12345678|0000400|0000000|
        answer 00 APROVADA
        003-000 =
        108-000 = 2
        139-001 = 850
        191-001 =
        534-001 = 1
        CNF
        confirm 240:1)"});
}
const std::string kTwoMedicines =
    "MOD 106-000=2 107-000=77 300-000=2 515-001=11 191-001=2 127-001=1250 139-001=900 133-001=100"
    " 515-002=22 191-002=1 127-002=500 139-002=400 133-002=50";
TEST(Fidelize, APartThatIsAuthorisedIsNotToldAsTheWhole) {
  GoodDay({.settings = kFidelize,
      .request = kTwoMedicines,
      .host = "240 record 5 PRODX:Id=22,Q=1;",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 163|||2|3||77|2|11|2|0001250|0000900|0000100|22|1|0000500|0000400|0000050|
        answer 00 APROVADA
        108-000 = 1
        139-001 =
        191-001 =
        515-001 = 22
        515-002 =
        534-001 = 1
        534-002 =
        CNF
        confirm 240:1)"});
}
TEST(Fidelize, AMedicineWithoutACodeIsNotTheFirstOfTheRequest) {
  GoodDay({.settings = kFidelize,
      .request = kTwoMedicines,
      .host = "240 record 5 PRODX:Q=1;",
      .steps = "clica Confirma",
      .expected = "240 held ...\nundo 240:1\nanswer FF Lista de produtos incorreta"});
}
TEST(Fidelize, TotalCancellationIgnoresALeftNumber) {
  GoodDay({.settings = kFidelize,
      .request = "MOD 106-000=3 107-000=77 100-000=3 110-000=0 111-000=2 022-000=31022024",
      .pinpad = "cartao tipo=00",
      .steps =
          kLogin + "digita 16062024\r4711\r\r ; responde Data inválida ; digita 14062024\r\r\r ; clica Magnético/CHIP",
      .expected = R"(
        240 held 163|ADM:15062024;103000;;;;ANA;;;||3|1|<track 2>|4711|14062024|0||
        answer 00 APROVADA
        100-000 = 1
        CNF
        confirm 240:1)"});
}
TEST(Fidelize, PartialCancellation) {
  BadDays({.settings = kFidelize,
      .request = "MOD 106-000=3 012-000=4711 022-000=14062024",
      .pinpad = "cartao tipo=00",
      .steps = kLogin + "digita \r\r ; responde Escopo ; digita 22\r2\r\r ; clica Magnético/CHIP ; digita "
                        "11\r2\r\r22\r1\r\r ; clica Confirma",
      .expected = R"(
        240 held 163|ADM:15062024;103000;;;;ANA;;;||3|1|<track 2>|4711|14062024|1|2|11|2|22|1|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

// ---- Droga Raia

const std::string kCustomer = " 281-000=12345678901234567890123 107-000=77";
const std::string kImages = " 435-001=DEDOUM11 435-002=DEDODOIS 435-003=DEDOTRES 435-004=DEDOQUAT";

TEST(DrogaRaia, Query) {
  BadDays({.settings = kDrogaRaia,
      .request = "MOD 106-000=1 107-000=0 486-000=MARIA",
      .host = "240 record Q 069ABCMARIA DA SILVA                          "
              "555                                               D00000000011100000000022202"
              "7891000000001002000125000011000001000000090000008000000700"
              "7892         1  0000510       0000530000054000005500000560"
              "002E1F111E2F222001G1H111I111000000000333",
      .expected = R"(
        240 held 39||39|1||PBMDCLI:MARIA|
        answer 00 APROVADA
        107-000 =
        127-001 = 0001100
        127-002 =
        129-001 = 0001250
        129-002 = 0000510
        138-001 = 0000800
        138-002 = 0000550
        139-001 = 0000900
        139-002 = 0000540
        140-001 = 0000700
        140-002 = 0000560
        241-000 = 000000000222
        281-000 = 555
        300-000 = 02
        487-000 = 000000000111
        489-000 = 002
        490-001 = E1
        490-002 = E2
        491-001 = F111
        491-002 = F222
        492-000 = 001
        493-001 = G1
        494-001 = H111
        495-001 = I111
        496-000 = 000000000333
        515-001 = 7891000000001
        515-002 = 7892
        518-001 = 0001000
        518-002 = 0000530
        534-001 = 002
        534-002 = 1
        556-000 = D
        557-000 = B
        561-000 = C
        574-000 = A
        581-000 = MARIA DA SILVA
        CNF
        confirm 240:1)"});
}
TEST(DrogaRaia, SaleOfThePosListNeedsNoOperator) {
  BadDays({.settings = kDrogaRaia,
      .request = "MOD 106-000=2 310-000=321 300-000=2 515-001=11 534-001=2 518-001=900 484-001=0 167-001=350"
                 " 515-002=22 534-002=1 518-002=400 484-002=150 167-002=100" +
                 kCustomer + kImages,
      .host = "240 record A 0043 ; 240 record 5 PRODX:Id=11,Q=2;Id=22,Q=1;",
      .expected = R"(
        240 held 39||39|2|12345678901234567890123|77|2|11|2|900|22|1|400|000|350|COO:321|IMG:DEDOUM11|
        answer 00 APROVADA
        107-000 = 0043
        108-000 = 2
        435-001 =
        CNF
        confirm 240:1)",
      .secrets = {"DEDOUM11"}});
}
TEST(DrogaRaia, TypedSale) {
  BadDays({.settings = kDrogaRaia,
      .request = "MOD 106-000=2 300-000=0" + kCustomer + kImages,
      .steps = "digita \r\r ; responde COO ; digita 321\r\r ; responde quantidade máxima ; digita 1\r\r ;"
               " digita 11\r1234\r0\r\r2\r\r ; responde Valor inválido ; digita 100\r\r\r\r",
      .expected = R"(
        240 held 39||39|2|12345678901234567890123|77|1|11|2|1234|000|100|COO:321|IMG:DEDOUM11|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(DrogaRaia, Cancellation) {
  BadDays({.settings = kDrogaRaia,
      .request = "MOD 106-000=3",
      .steps = kLogin + "digita 14062024\r4711\r\r",
      .expected = R"(
        240 held 39|ADM:15062024;103000;;;;ANA;;;|39|3|4711|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(DrogaRaia, Enrolment) {
  Case enrolment{.settings = kDrogaRaia,
      .request = "MOD 106-000=4" + kCustomer + kImages,
      .expected = R"(
        240 held 39||39|4|12345678901234567890123|77|1|DEDOUM11|
        240 held 39||39|4|12345678901234567890123|77|2|DEDODOIS|
        240 held 39||39|4|12345678901234567890123|77|3|DEDOTRES|
        240 held 39||39|4|12345678901234567890123|77|4|DEDOQUAT|
        answer 00 APROVADA
        CNF
        confirm 240:1
        confirm 240:2
        confirm 240:3
        confirm 240:4)",
      .held = 4,
      .secrets = {"DEDOUM11", "DEDODOIS", "DEDOTRES", "DEDOQUAT"}};
  BadDays(enrolment);
  enrolment.host = "240:2 refuse 25 IMAGEM RUIM";
  enrolment.expected = R"(
        240 held 39||39|4|12345678901234567890123|77|1|DEDOUM11|
        240 held 39||39|4|12345678901234567890123|77|2|DEDODOIS|
        undo 240:1
        answer 25 IMAGEM RUIM)";
  GoodDay(enrolment);
}

// ---- Golden Farma

TEST(GoldenFarma, QueryWithItemsOfBothSizes) {
  BadDays({.settings = kGoldenFarma,
      .request = "MOD 003-000=25,00 106-000=1",
      .host = "240 record Q 06107S0000008803"
              "7891000000001CM11 CX 0000300002    "
              "015000000012500000000900SP14062024EAN1000000077711222333000144VTPRECEITA1ITM30062024900001"
              "00002FORMULA" +
              std::string(193, ' ') +
              "0000000456"
              "7892         CO00UN  00001000010010    00000005000000000400RJ13062024EAN2000000088855666777000188 "
              "TQRECEITA2ITN01072024800003"
              "00004"
              "7893",
      .steps = "digita \r\r ; responde Código de autorização inválido ; digita 88\r\r",
      .expected = R"(
        240 held 205||1|88|
        answer 00 APROVADA
        003-000 =
        107-000 = 00000088
        108-000 = 03
        127-001 = 0000001250
        127-002 = 0000000500
        135-001 = 00003
        135-002 = 00001
        138-001 = 0000000777
        138-002 = 0000000888
        139-001 = 0000000900
        139-002 = 0000000400
        140-001 = 0000000456
        167-001 = 0000
        167-002 = 0010
        168-001 = 1
        168-002 = 0
        170-001 = FORMULA
        170-002 =
        172-001 = TP
        172-002 = TQ
        173-001 = V
        173-002 =
        174-000 = S
        191-001 = 00002
        191-002 = 00001
        203-001 = 1
        203-002 = 0
        211-001 = 0150
        211-002 = 0000
        215-001 = 14062024
        215-002 = 13062024
        216-001 = RECEITA1
        216-002 = RECEITA2
        232-001 = 30062024
        232-002 = 01072024
        235-001 = CM
        235-002 = CO
        237-001 = 00002
        237-002 = 00004
        298-001 = 07
        301-001 = 00001
        301-002 = 00003
        318-001 = 9
        318-002 = 8
        324-001 = SP
        324-002 = RJ
        336-001 = ITM
        336-002 = ITN
        366-001 = 11222333000144
        366-002 = 55666777000188
        367-001 = EAN1
        367-002 = EAN2
        515-001 = 7891000000001
        515-002 = 7892
        515-003 =
        CNF
        confirm 240:1)"});
}
TEST(GoldenFarma, TypedPurchase) {
  BadDays({.settings = kGoldenFarma,
      .request = "MOD 106-000=2 003-000=29,00",
      .steps = "digita 88\r2\r\r ; digita 11\r22\r2\r1250\r2500\r2\r\r ;"
               " digita 22\r\r22\r400\r400\r1\r\r ; responde Produto Fracionado Inválido ; digita 2\r\r\r\r\r\r ; "
               "clica Confirma",
      .expected = R"(
        240 held 205||2|2900|0|88|2|11|1|0|2|1250|2500|22|0|1|1|400|400|
        answer 00 APROVADA
        017-000 = 4
        CNF
        confirm 240:1)"});
}
TEST(GoldenFarma, PurchaseOfThePosList) {
  GoodDay({.settings = kGoldenFarma,
      .request = "MOD 106-000=2 003-000=25,00 107-000=88 108-000=1 515-001=11 168-001=0 203-001=1 135-001=2,00 "
                 "127-001=1250 139-001=2500",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 205||2|2500|0|88|1|11|0|1|2|1250|2500|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GoldenFarma, Cancellation) {
  BadDays({.settings = kGoldenFarma,
      .request = "MOD 106-000=3",
      .steps = "digita 2900\r4711\r14062024\r\r",
      .expected = R"(
        240 held 205||3|2900|4711|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:1)",
      .spared = {"240:1 part declined"}});  // a cancellation names the part that was sold
}

// ---- Farmaseg

const std::string kRecord066 =
    "240 record Q 0660020001RECEITA     02"
    "78910000000010200012500001100000100000009000000800X070000600"
    "7892         1 0000510       000053000005400000550X  0000560";

TEST(Farmaseg, Query) {
  BadDays({.settings = kFarmaseg,
      .request = "MOD 106-000=1 107-000=77 515-001=1 515-002=2 515-003=3",
      .host = kRecord066 + " ; 240 record A 0044",
      .expected = R"(
        240 268||10|1|3|77|
        answer 00 CONSULTA REALIZADA
        107-000 = 0044
        108-000 = 02
        127-001 = 0000600
        127-002 = 0000560
        129-001 = 0001250
        129-002 = 0000510
        137-001 = 07
        138-001 = 0000800
        138-002 = 0000550
        139-001 = 0000900
        139-002 = 0000540
        140-001 = 0001000
        140-002 = 0000530
        174-000 = RECEITA
        515-001 = 7891000000001
        515-002 = 7892
        515-003 =
        518-001 = 0001100
        518-002 =
        534-001 = 02
        534-002 = 1
        563-000 = 10
        566-000 = 002
        574-000 = 0001)",
      .held = 0});
}
TEST(Farmaseg, Sale) {
  BadDays({.settings = kFarmaseg,
      .request = "MOD 106-000=2 107-000=77 574-000=1 111-000=5 515-001=11 534-001=2,00 515-002=22 534-002=1",
      .host = "240 record Q 0660030000            02",
      .steps = "digita 2900\r\r\r ; responde Tipo de Desconto Inválido ; escolhe Não desconto em folha ; clica "
               "Confirma ; ve Tela Complementar ; clica Confirma",
      .expected = R"(
        240 held 268||10|2|77|2900||0001|2|11|2|22|1|
        answer 00 APROVADA
        108-000 = 02
        111-000 =
        515-001 =
        563-000 = 10
        566-000 = 003
        574-000 = 0000
        CNF
        confirm 240:1)"});
}
TEST(Farmaseg, PartialCancellationTellsEachReturnedQuantity) {
  BadDays({.settings = kFarmaseg,
      .request = "MOD 106-000=3 110-000=1 111-000=2 109-000=0",
      .steps = kLogin + "digita 14062024\r123456789012\r\r55\r\r ; responde Número do PDV inválido ; digita 3\r\r\r ;"
                        " digita 11\r5\r\r22\r7\r\r ; clica Confirma",
      .expected = R"(
        240 held 268|ADM:15062024;103000;;;;ANA;;;|10|3|123456789012|14062024|3|55|1|2|11|5|22|7|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(Farmaseg, TotalCancellation) {
  GoodDay({.settings = kFarmaseg,
      .request = "MOD 106-000=3 107-000=77 110-000=0 111-000=2 012-000=4711 022-000=14062024 109-000=3 550-000=55",
      .steps = kLogin,
      .expected = R"(
        240 held 268|ADM:15062024;103000;55;;;ANA;;;|10|3|4711|14062024|3|55|0||
        answer 00 APROVADA
        100-000 =
        111-000 =
        CNF
        confirm 240:1)"});
}

// ---- Global Gestão Saúde

TEST(GlobalGestaoSaude, Query) {
  BadDays({.settings = kGlobal,
      .request = "MOD 106-000=1",
      .host = "240 record Q 072003"
              "7891000000001  SKIP10000002000125000011000000900000080001"
              "7892           SKIP200000010000500       0000400000030002"
              "7893           SKIP3",
      .steps = "digita 77\r\r",
      .expected = R"(
        240 272||000|1|77|
        answer 00 CONSULTA REALIZADA
        107-000 = 77
        137-001 = 01
        137-002 = 02
        138-001 = 0000800
        138-002 = 0000300
        139-001 = 0000900
        139-002 = 0000400
        140-001 = 0001100
        140-002 =
        300-000 = 3
        515-003 =
        518-001 = 0001250
        518-002 = 0000500
        534-001 = 0000002
        534-002 = 0000001)",
      .held = 0,
      .then = [](const Seen& seen) { EXPECT_NE(seen.answer.find("515-001 = 7891000000001  \n"), std::string::npos); }});
}
TEST(GlobalGestaoSaude, TypedSale) {
  BadDays({.settings = kGlobal,
      .request = "MOD 106-000=2 107-000=77",
      .steps = "digita 0\r\r ; responde Quantidade de Produtos Inválida ; digita 2\r\r ; digita "
               "11\r2\r0\r\r22\r1\r400\r\r ; clica Confirma",
      .expected = R"(
        240 held 272||000|2|77|2|11|2||22|1|400|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GlobalGestaoSaude, SaleOfThePosList) {
  GoodDay({.settings = kGlobal,
      .request = "MOD 106-000=2 107-000=77 108-000=9 515-001=11 534-001=2 518-001=1250 515-002=22 534-002=1",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 272||000|2|77|2|11|2|1250|22|1||
        answer 00 APROVADA
        108-000 =
        515-001 =
        CNF
        confirm 240:1)"});
}
TEST(GlobalGestaoSaude, Cancellation) {
  GoodDay(
      {.settings = kGlobal, .request = "MOD 106-000=3 012-000=4711 022-000=14062024", .steps = kLogin, .expected = R"(
        240 held 272|ADM:15062024;103000;;;;ANA;;;|000|3|4711|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

// ---- all of them

TEST(Hobra, APartOfTheAmountIsNone) {
  const std::pair<std::string, std::string> sales[] = {
      {kGoldenFarma, "107-000=88 108-000=1 515-001=11 168-001=0 203-001=1 135-001=2 127-001=1250 139-001=2500"},
      {kFarmaseg, "107-000=77 574-000=1 515-001=11 534-001=2"}};
  for (auto& [settings, lines] : sales)
    GoodDay({.settings = settings,
        .request = "MOD 106-000=2 003-000=25,00 " + lines,
        .host = "240 record Q 010000000001000",
        .steps = settings == kFarmaseg ? "escolhe Não desconto ; clica Confirma ; clica Confirma" : "clica Confirma",
        .expected = "240 held ...\nundo 240:1 |||VLDISP:0\nanswer FF Terminal não trata valor parcial aprovado"});
}
TEST(Hobra, AQueryThatNamesNoMedicineLeavesThoseOfTheRequestOut) {
  const struct {
    std::string settings, request, record, expected;
  } queries[] = {
      {kGlobal, "107-000=77", "072000", "240 272||000|1|77|\nanswer 00 CONSULTA REALIZADA"},
      {kGoldenFarma, "107-000=88 135-001=7", "06107S0000008800", "240 held 205||1|88|\nanswer 00 APROVADA"},
      {kDrogaRaia, "486-000=MARIA", "069ABC" + std::string(90, 'M') + "D00000000011100000000022200000000",
          "240 held 39||39|1||PBMDCLI:MARIA|\nanswer 00 APROVADA"},
  };
  for (auto& q : queries) {
    bool held = q.expected.find("held") != std::string::npos;
    GoodDay({.settings = q.settings,
        .request = "MOD 106-000=1 515-001=11 534-001=5 " + q.request,
        .host = "240 record Q " + q.record,
        .expected = q.expected + "\n135-001 =\n515-001 =\n534-001 =" + (held ? "\nCNF\nconfirm 240:1" : ""),
        .held = held});
  }
}
TEST(Hobra, AnOperationThatIsGivenUpLeavesNothingForTheNext) {
  BadDays({.settings = kGoldenFarma + "Fidelize=1",
      .request = "MOD",
      .steps = "clica Golden Farma ; clica Compra ; digita 2900\r88\r2\r\r ; clica Cancela ; clica Cancelamento ; "
               "digita 100\r4711\r14062024\r\r",
      .expected = R"(
        240 held 205||3|100|4711|14062024|
        answer 00 APROVADA
        107-000 =
        108-000 =
        CNF
        confirm 240:1)",
      .spared = {"240:1 part declined"}});  // a cancellation names the part that was sold
}

TEST(Hobra, WhatThePosLeavesOutIsRefusedBeforeTheHost) {
  const std::string kWrongList = "Lista de produtos incorreta",
                    kWrongImages = "Dados imagem da biometria enviados incorretamente.";
  const std::string kFarmasegSale = "2 574-000=0 107-000=77";
  const struct {
    std::string settings, request, text, audit = {};
  } cases[] = {
      {kFidelize, "2 107-000=77 300-000=2 515-001=1 515-002=2 515-003=3", kWrongList},
      {kFidelize, "2 107-000=77 300-000=2 515-001=1 191-001=1 515-002=2", kWrongList},
      {kDrogaRaia, "1", "Dados do Cliente inválidos"},
      {kDrogaRaia, "2" + kCustomer, kWrongImages},
      {kDrogaRaia, "4 435-001=A 435-002=B 435-003=C" + kCustomer, kWrongImages},
      {kDrogaRaia, "2 281-000=000 107-000=77" + kImages, "Código do Cliente inválido"},
      {kDrogaRaia, "4 281-000=5 107-000=7A" + kImages, "Código de Autorização Inválido"},
      {kDrogaRaia, "2 310-000=1 300-000=2 515-001=1" + kCustomer + kImages, kWrongList},
      {kGoldenFarma, "2 003-000=1,00 107-000=8 108-000=1 515-001=1 515-002=2", kWrongList},
      {kGoldenFarma, "2 003-000=1,00 107-000=8 108-000=1 515-001=1 135-001=2,50", kWrongList},
      {kFarmaseg, "2", "Tipo de Autorizacao não foi enviada no Dorsel.", " = 0"},
      {kFarmaseg, "2 574-000=2", "Tipo da autorizacao inválido", " > 0001"},
      {kFarmaseg, "2 574-000=1 107-000=0", "Codigo de Autorizacao não foi enviado no Dorsel.", "do cliente e"},
      {kFarmaseg, kFarmasegSale + " 515-001=1A 534-001=1", kWrongList, "515-XXX e 534-XXX"},
      {kFarmaseg, kFarmasegSale + " 515-001=1", "Dados dos medicamentos não foram enviados no Dorsel.", "- Dados dos"},
      {kFarmaseg, kFarmasegSale + " 515-001=1 515-002=2 534-001=1", kWrongList, "QtdeMedicamentos <> QtdeItens"},
      {kGlobal, "2 534-001=1", kWrongList},
  };
  for (auto& c : cases)
    GoodDay({.settings = c.settings,
        .request = "MOD 106-000=" + c.request,
        .steps = "responde " + c.text,
        .expected = "answer FF " + c.text,
        .then = [&](const Seen& seen) { EXPECT_NE(seen.audit.find(c.audit), std::string::npos) << c.audit; }});
  GoodDay({.settings = kGoldenFarma,
      .request = "MOD 106-000=2 003-000=1,00 107-000=8 108-000=1 515-001=1 515-003=3",
      .expected = "answer 255 Código do Produto inválido"});
}
TEST(Hobra, AFunctionThatIsSwitchedOff) {
  const std::pair<std::string, std::string> cases[] = {{Only("none"), "MOD"}, {kFidelize, "MOD 106-000=3 202-000=110"},
      {kDrogaRaia, "MOD 106-000=4 202-000=1111110"}, {kFarmaseg, "MOD 202-000=000"}};
  for (auto& [settings, request] : cases)
    GoodDay({.settings = settings, .request = request, .expected = "answer FF Transacao Nao Habilitada."});
}

}  // namespace
