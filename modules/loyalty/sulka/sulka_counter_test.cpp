#include "tests/counter/counter.h"

using namespace counter;

const std::string kSulka = "SULKA 550-000=12 551-000=15062024 580-000=7 ", kTarja = "cartao tipo=00",
                  kLogIn = "ve Autorização ; digita ANA\r\r\r ; ", kRede = "21 network 0112 ; 21 record 4 10;11; ; ",
                  kBalances = "record s 000000001250000000000300 ; ";

// ---- purchases

TEST(SulkaDebit, WithTheBonusCard) {
  BadDays({.request = "CRT 003-000=25,00 244-000=1 007-000=529.982.247-25",
      .host = kRede + "32 " + kBalances + "32 record A 03000000000000000000002500",
      .pinpad = kTarja,
      .steps = "clica Débito ; clica Cartão Bônus",
      .expected = R"(
        21 ...
        32 held 0112||2500|<track 2>|<pin 1234>24|||||CODCLIENTE:52998224725|VLDISP:1|TCARTAO:0|
        answer 00 APROVADA
        007-000 = 52998224725
        241-000 = 1250
        242-000 = 300
        243-000 = 2500
        CNF
        confirm 32:1)"});
}
TEST(SulkaDebit, OfAPartThatTheCardStillHolds) {
  GoodDay({.request = "CRT 003-000=25,00 244-000=1",
      .host = kRede + "32 record Q 010000000001000",
      .pinpad = kTarja,
      .steps = "clica Débito ; clica Cartão Bônus ; sim 10,00",
      .expected = R"(
        21 ...
        32 held 0112||2500|<track 2>|<pin 1234>24||||||VLDISP:1|TCARTAO:0|
        answer 00 APROVADA
        243-000 = 10,00
        CNF
        confirm 32:1)"});
}
TEST(SulkaDebit, ATypedCardNeedsASupervisor) {
  GoodDay({.settings = "Cliente.ini [TODOS] PermiteDebitoDigitado=1",
      .request = "CRT 003-000=25,00",
      .host = kRede,
      .steps = "clica Débito ; clica Digitado ; digita 4000000000000002\r1230\r ; clica Pré-Pago ; digita \r\r ; "
               "responde Supervisor inválido ; digita 123\r\r",
      .expected = R"(
        21 ...
        21 ...
        32 held 0112||2500|4000000000000002|<pin 1234>24||||SUPERVISOR:000123|||TCARTAO:1|
        answer 00 APROVADA
        186-000 =
        CNF
        confirm 32:1)"});
}
TEST(SulkaDebit, PaysNoCashThatAnotherNetworksCardWasToPay) {
  GoodDay({.request = "CRT 003-000=25,00 018-000=3 280-000=20,00",
      .host = "21:1 network 0005 ; 21:1 record 4 23 ; 21:2 network 0112 ; 21:2 record 4 10;11;",
      .pinpad = "cartao ; chip1 st=9 ; " + kTarja,
      .steps = "clica Débito ; clica Cartão Bônus",
      .expected = R"(
        21 ...
        21 ...
        32 held 0112||2500|<track 2>|<pin 1234>24|||||||TCARTAO:0|
        answer 00 APROVADA
        018-000 = 1
        280-000 =
        CNF
        confirm 32:1)"});
}
TEST(SulkaDebit, NeedsACardThatTheHostAllows) {
  GoodDay({.request = "CRT 003-000=25,00",
      .host = "21 network 0112",
      .pinpad = kTarja,
      .steps = "clica Débito",
      .expected = R"(
        21 ...
        answer FF Transacao Nao Habilitada.)"});
}
TEST(SulkaDebit, IsCancelled) {
  GoodDay({.request = "CNC 003-000=25,00 012-000=77 022-000=14062024",
      .host = kRede + "35 " + kBalances,
      .pinpad = kTarja,
      .steps = kLogIn + "clica Débito",
      .expected = R"(
        21 ...
        35 held 0112||<track 2>|2500|77<04>1406||
        answer 00 APROVADA
        241-000 = 1250
        CNF
        confirm 35:1)"});
}
TEST(SulkaDebit, TheBalance) {
  BadDays({.request = "ADM",
      .host = kRede + "41 " + kBalances,
      .pinpad = kTarja,
      .steps = "clica Outras ; clica Débito ; digita 1\r\r",
      .expected = R"(
        21 ...
        41 held 0112||<track 2>|
        answer 00 APROVADA
        003-000 =
        241-000 = 1250
        242-000 = 300
        CNF
        confirm 41:1)"});
}

// ---- parameters

TEST(SulkaParameters, GoToThePos) {
  BadDays({.request = kSulka + "003-000=50,00 106-000=0",
      .host = R"(240 record A 01000000001250000000000000000000000500CARTAO PRE-PAGO DA LOJA
        240 record A 020000000000700000000000
        240 record A 04000000000001
        240 record A 057 A123456789B)",
      .expected = R"(
        240 112|ADM:15062024;103000;12;;7;;;;|0|
        answer 00 CONSULTA REALIZADA
        003-000 =
        012-000 = 123456789
        107-000 = A123456789B7
        119-000 = 500
        185-000 =
        193-000 = 7
        552-000 = 1250
        553-000 = 01
        554-000 = 02
        560-000 = CARTAO PRE-PAGO DA LOJ
        576-000 = 0
        597-000 = 70)",
      .held = 0});
}
TEST(SulkaParameters, ThatAreRefusedCloseTheMenu) {
  GoodDay({.request = kSulka,
      .host = "240 refuse 05",
      .steps = "clica Consulta Parâmetros ; responde Não foi possível",
      .expected = R"(
        240 112|ADM:15062024;103000;12;;7;;;;|0|
        answer FF Erro na Consulta de Concessionárias)"});
}
TEST(Sulka, RefusesAnIncompleteOrUnknownRequest) {
  GoodDay({.request = "SULKA 550-000=12 580-000=7 106-000=0",
      .steps = "responde Data Fiscal",
      .expected = "answer FF Não foi informado no arquivo a Data Fiscal  Obrigatório"});
  for (auto* lines : {"106-000=3", "106-000=1 563-000=21"})
    GoodDay({.request = kSulka + lines, .expected = "answer FF Tipo de venda não definido"});
  GoodDay({.request = kSulka + "563-000=5",
      .steps = "clica 3 - Cartão Bônus",
      .expected = "answer FF Tipo de venda não definido"});
}

// ---- loads

const std::string kLoad = kSulka + "003-000=50,00 106-000=1 563-000=1 186-000=123";

TEST(SulkaLoad, OfThePrepaidCard) {
  BadDays({.request = kLoad + " 236-001=01 237-001=30,00 236-002=2 237-002=20,00 238-002=CHQ",
      .host = "240 " + kBalances + "240 record A 0300000000000000000000",
      .pinpad = kTarja,
      .steps = "clica Magnético",
      .expected = R"(
        240 held 112|ADM:15062024;103000;12;;7;;;;|1|01|1|<track 2>|5000|||||
        answer 00 APROVADA
        241-000 = 1250
        243-000 =
        555-000 = 03
        CNF
        confirm 240:1 |FPAG:1::3000:;2::2000:CHQ|||)"});
}
TEST(SulkaLoad, NeedsTheCodeOfEachPayment) {
  GoodDay({.request = kLoad + " 236-001=01 237-001=30,00 237-002=20,00",
      .expected = "answer FF Forma de Pagamento inválido"});
}
TEST(SulkaLoad, OfTheBonusCardWithItsTotals) {
  BadDays({.request = kSulka + "003-000=5,00",
      .steps = "clica 3 - Cartão Bônus ; clica 1 - Carga ; digita \r9000\r123\r\r ; responde Forneça o valor ; digita "
               "8000\r\r\r\r ; clica Digitado ; digita 4000000000000002\r1230\r",
      .expected = R"(
        240 held 112|ADM:15062024;103000;12;;7;;;;|2|01|2|4000000000000002|500|8000|9000||SUPERVISOR:000123|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(SulkaLoad, ThatTheChipRefusesIsUndone) {
  GoodDay({.request = kLoad,
      .host = "240 field 10172 1",
      .pinpad = "chip2 st=7",
      .steps = "clica Magnético",
      .expected = R"(
        240 held 112|ADM:15062024;103000;12;;7;;;;|1|01|1|<track 2>|5000|||||
        undo 240:1 |||DPCHIP:07040<chip 2>;
        answer FF Transacao Nao Autorizada pelo Cartao.)"});
}

TEST(SulkaLoad, OfAPartIsNone) {
  GoodDay({.request = kLoad + " 236-001=01 237-001=50,00",
      .host = "240 record Q 010000000001000",
      .pinpad = kTarja,
      .steps = "clica Magnético",
      .expected = R"(
        240 held 112|ADM:15062024;103000;12;;7;;;;|1|01|1|<track 2>|5000|||||
        undo 240:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}

const std::string kRisk = "240:1 result 01 ; 240:1 record V sc ; ",
                  kSupervisor = "clica Magnético ; responde Inversão de Risco ; " + kLogIn;

TEST(SulkaLoad, AtTheShopsRisk) {
  BadDays({.request = kLoad,
      .host = kRisk,
      .pinpad = kTarja,
      .steps = kSupervisor + "sim ASSUME GARANTIA",
      .expected = R"(
        240 held 112|ADM:15062024;103000;12;;7;;;;|1|01|1|<track 2>|5000|||||
        undo 240:1
        240 held 112|ADM:15062024;103000;12;;7;ANA;;;|1|01|1|<track 2>|5000|||SC:1||
        answer 0 APROVADA
        CNF
        confirm 240:2)",
      .survives = {"240:1 refused"}});  // the script still adds its "SC" to that refusal
}
TEST(SulkaLoad, TheSecondReplyCounts) {
  GoodDay({.request = kLoad,
      .host = kRisk + "240:2 refuse 51 NEGADA",
      .pinpad = kTarja,
      .steps = kSupervisor + "sim ASSUME GARANTIA",
      .expected = R"(
        240 held 112|ADM:15062024;103000;12;;7;;;;|1|01|1|<track 2>|5000|||||
        undo 240:1
        240 held 112|ADM:15062024;103000;12;;7;ANA;;;|1|01|1|<track 2>|5000|||SC:1||
        answer 51 NEGADA)"});
}
TEST(SulkaLoad, WhoseRiskNobodyTakesIsUndone) {
  for (auto steps : {kSupervisor + "nao ASSUME GARANTIA",
           std::string("clica Magnético ; responde Inversão ; ve Autorização ; clica 9")})
    GoodDay({.request = kLoad, .host = kRisk, .pinpad = kTarja, .steps = steps, .expected = R"(
        240 held 112|ADM:15062024;103000;12;;7;;;;|1|01|1|<track 2>|5000|||||
        undo 240:1
        answer FF Finalizado pelo Operador)"});
}
TEST(SulkaLoad, IsCancelledFromTheMenuByASupervisor) {
  const std::string earlier = kSulka + "003-000=50,00 012-000=77 022-000=14062024 106-000=1";
  const struct {
    std::string lines, steps, who;
  } cases[] = {{" 563-000=11", "", ""}, {"", "clica Cancelamento ; " + kLogIn, "ANA"}};
  for (auto& [lines, steps, who] : cases)
    GoodDay({.request = earlier + lines, .pinpad = kTarja, .steps = steps + "clica Magnético", .expected = R"(
        240 held 112|ADM:15062024;103000;12;;7;)" + who + R"(;;;|1|11|1|<track 2>|5000|77|1406|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(SulkaLoad, OfABonusThatTheShopGrants) {
  BadDays({.request = kSulka + "003-000=5,00 106-000=2 563-000=21",
      .pinpad = kTarja,
      .steps = "digita 123\r\r ; clica Magnético",
      .expected = R"(
        240 held 112|ADM:15062024;103000;12;;7;;;;|2|21|1|<track 2>|500||
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
