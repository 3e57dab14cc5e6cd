// Prepaid cards, points, and the loyalty programmes of "TrnFidelidade.ini", ZEV and Dotz.
#include "modules/generic/services/service_cases.h"

// An operation with a stripe card, which the host allows by a code of service 4
struct Operation {
  std::string request, permission, steps, message;
  void IsApproved(const std::string& host, const std::string& settings = "") const {
    SCOPED_TRACE(message);
    GoodDay({.settings = settings,
        .request = request,
        .host = host + permission,
        .pinpad = kStripeCard,
        .steps = steps,
        .expected = "21 ...\n" + message + "\nanswer 00 APROVADA\nCNF\nconfirm " + message.substr(0, 3) + ":1"});
  }
};

// What the points are for. Another request pays it: no amount comes back as paid, and its instalments stay.
const std::string kPurchase = " 003-000=50,00 018-000=3";

// ---- prepaid cards

const std::string kWithFee = "ClienteTrn.ini [CARTAOPREPAGO] HabilitaCargaPrePagoTaxa=1";
const std::string kTwoProducts = "S17 106-000=2 515-001=111 534-001=5 518-001=1 515-002=222 534-002=0 518-002=3";

TEST(GenericPrepaid, ALoad) {
  BadDays({.request = "S17 106-000=1 003-000=50,00", .pinpad = kStripeCard, .expected = R"(
        21 ||1|<track 2>||5000|CREDITO TESTE||00|0|1|APCHIP:0|TRN:64||ENTRYMD:1|MAID:1|EMV:1|
        240 held 0299||1|01|1|<track 2>|5000||<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericPrepaid, ALoadWithAFee) {
  BadDays({.settings = kWithFee,
      .request = "S17 106-000=0 003-000=50,00",
      .pinpad = kStripeCard,
      .steps = "clica Carga ; clica Magnético ; digita 500\r\r",
      .expected = R"(
        240 held 193||1|01|1|<track 2>|5000||VLRADD:500|
        answer 00 APROVADA
        256-000 = 500
        596-000 = 500
        CNF
        confirm 240:1)"});
}
TEST(GenericPrepaid, APartOfALoadIsNoLoad) {  // the customer pays for the whole
  GoodDay({.request = "S17 106-000=1 003-000=50,00",
      .host = "240 record Q 010000000003000",
      .pinpad = kStripeCard,
      .expected = R"(
        21 ...
        240 held 0299||1|01|1|<track 2>|5000||<pin 1234>24|
        undo 240:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(GenericPrepaid, ItsCancellationGoesToTheSameNetwork) {
  GoodDay({.settings = kWithFee,
      .request = "S17 106-000=11" + kSaleOfYesterday,
      .pinpad = kStripeCard,
      .steps = kSupervisorLogsIn,
      .expected = R"(
        21 ...
        240 held 193|ADM:15062024;103000;;;;ANA;;;|1|11|1|<track 2>|1000|77<04>14062024|NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericPrepaid, TheLoadOfACreditCardIsCancelled) {
  GoodDay({.request = "CNC" + kSaleOfYesterday,
      .pinpad = kStripeCard,
      .steps = kSupervisorLogsIn + "clica Crédito ; clica 5 - ",
      .expected = R"(
        21 ...
        247 held 0299|ADM:15062024;103000;;;;ANA;;;|42|1|<track 2>||1000|77|14062024||
        answer 00 APROVADA
        CNF
        confirm 247:1)"});
}
TEST(GenericPrepaid, EachOperationOfTheCard) {
  const Operation operations[] = {
      {"S17 106-000=0", "56", "clica Saldo", "240 held 0299||1|21|1|<track 2>||<pin 1234>24|"},
      {kTwoProducts, "61 ; 21 record 5 PRODQ:2;LPERG:1116,Cod,3,1,9,N#2001,Qtd,3,1,9,N#2002,Vlr,3,1,9,N;", "",
          "240 held 0299||1|02|1|<track 2>|LPERG:1116,111#2001,5#2002,1;LPERG:1116,222#2001,0#2002,3||"},
      {"S17 106-000=3", "63", "digita 300\r\r", "240 held 0299||1|03|1|<track 2>|300|<pin 1234>24|"},
      {"S17 106-000=12" + kSaleOfYesterday, "62", "digita 0\r\r ; responde Pontos inválido ; digita 300\r\r",
          "240 held 0299||1|12|1|<track 2>|300|77|1406|"},
      {"S17 106-000=12 012-000=77 022-000=14062024", "62", "digita 300\r\r",
          "240 held 0299||1|12|1|<track 2>|300|77|1406|"}};
  for (auto& o : operations) o.IsApproved("21 record 4 ");
}
TEST(GenericPrepaid, PointsForProducts) {
  GoodDay({.request = kTwoProducts + kPurchase,
      .host = "21 record 4 61 ; 21 field 1243 700 ; "  // the card's balance
              "21 record 5 PRODQ:2;LPERG:1116,Cod,3,1,9,N#2001,Qtd,3,1,9,N;",
      .pinpad = kStripeCard,
      .expected = R"(
        21 ...
        240 held 0299||1|02|1|<track 2>|LPERG:1116,111#2001,5;LPERG:1116,222#2001,0;|
        answer 00 APROVADA
        018-000 = 3
        243-000 =
        CNF
        confirm 240:1)"});
}
TEST(GenericPrepaid, TheHostRefusesTheCard) {
  const std::pair<std::string, std::string> kLoadAndMenu[] = {
      {"S17 106-000=1 003-000=50,00", ""}, {"S17 106-000=0", "clica Resgate"}};
  for (auto& [request, steps] : kLoadAndMenu)
    GoodDay({.request = request,
        .host = "21 refuse 14 CARTAO BLOQUEADO",
        .pinpad = kStripeCard,
        .steps = steps,
        .expected = "21 ...\nanswer 14 CARTAO BLOQUEADO"});
}
TEST(GenericPrepaid, AQuestionAboutAProductIsGivenUp) {
  GoodDay({.request = kTwoProducts,
      .host = "21 record 4 61 ; 21 record 5 PRODQ:2;LPERG:1116,Cod,3,1,9,N#2001,Lote,0,1,9,N;",
      .pinpad = kStripeCard,
      .steps = "ve Lote ; digita 7\r\r ; ve Lote ; clica Retorna",
      .expected = R"(
        21 ...
        answer FF Finalizado pelo Operador)"});
}

// ---- points for an amount

TEST(GenericPoints, AreAccumulated) {
  BadDays({.request = "S19 106-000=1" + kPurchase, .pinpad = kStripeCard, .steps = "clica Magnético", .expected = R"(
        240 held 118||3|01|1|<track 2>|5000||
        answer 00 APROVADA
        003-000 =
        018-000 = 3
        CNF
        confirm 240:1)"});
}
TEST(GenericPoints, TheirCancellation) {
  BadDays({.request = "S19 106-000=0" + kSaleOfYesterday,
      .pinpad = kStripeCard,
      .steps = "clica Cancelamento ; " + kSupervisorLogsIn + "clica Magnético",
      .expected = R"(
        240 held 118|ADM:15062024;103000;;;;ANA;;;|3|11|1|<track 2>|1000|77<04>1406|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

TEST(GenericPoints, NothingEarnsNone) {
  GoodDay({.request = "S19 106-000=1",
      .pinpad = kStripeCard,
      .steps = "digita 0\r\r ; responde Valor de transação inválido ; digita 100\r\r ; clica Magnético",
      .expected = "240 held 118||3|01|1|<track 2>|100||\nanswer 00 APROVADA\nCNF\nconfirm 240:1"});
}

// ---- loyalty networks

const std::string kClub =
    "TrnFidelidade.ini [0250] habilitado=1 ; NomeRede=Clube ; [0251] habilitado=2 ; NomeRede=Outra";
const std::string kCarto = "TrnFidelidade.ini [0276] habilitado=1 ; NomeRede=Carto";

TEST(GenericLoyalty, PointsForACustomerWithACPF) {
  BadDays({.settings = kClub,
      .request = "S46" + kPurchase,
      .host = "21 network 0250 ; 21 record 4 61 ; 21 record 5 BIN:60381",
      .steps = "clica Insere Pontos ; escolhe C.P.F ; digita \r12345678909\r\r",
      .expected = R"(
        21 0250||0|12345678909||5000|||||1||TRN:61||ENTRYMD:5|MAID:1|EMV:1|
        240 held 0250||1|21|5|6038112345678909|5000|<pin 1234>24|CPF:12345678909|
        answer 00 APROVADA
        003-000 =
        018-000 = 3
        CNF
        confirm 240:1)"});
}
TEST(GenericLoyalty, TheHostsRefusalReachesThePOS) {
  GoodDay({.settings = kClub,
      .request = "S46 290-000=5 359-000=123.456.789-09",
      .host = "21 network 0250 ; 21 record 4 81 ; 240 refuse 14 CLIENTE BLOQUEADO",
      .steps = "clica Consulta de Pontos",
      .expected = R"(
        21 ...
        240 0250||1|20|5|12345678909|<pin 1234>24|CPF:12345678909|
        answer 14 CLIENTE BLOQUEADO)"});
}
TEST(GenericLoyalty, ANewCustomer) {
  BadDays({.settings = kClub + " ; ClienteTrn.ini [BOTOES_HABILITADOS] btHabilitaCadastroClientesFidelidade=1",
      .request = "S46",
      .host = "240:1 record 5 LPERG:0007,Telefone,0,1,11,N;",
      .steps = "clica Cadastro ; ve Telefone ; digita 1133334444\r\r",
      .expected = R"(
        240 0250||1|10|
        240 held 0250||1|11|LPERG:0007,1133334444;|
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
TEST(GenericLoyalty, EachOperationOfTheCard) {
  const std::string amount = "S46 003-000=50,00", admin = "|ADM:15062024;103000;;;;ANA;;;||";
  auto cancels = [](const std::string& what) {
    return "clica Cancelamento ; clica Cancelamento " + what + " ; " + kSupervisorLogsIn;
  };
  const Operation operations[] = {
      {"S46", "63", "clica Resgate ; digita 300\r\r", "240 held 0276|||22|1|<track 2>|300|<pin 1234>24|"},
      {amount, "100", "clica Recarga", "247 held 0276||3|1|<track 2>||5000|<pin 1234>24|"},
      {amount, "102", "clica Devolução", "240 held 0276|||31|1|<track 2>|5000|<pin 1234>24|"},
      {"S46 353-000=300" + kSaleOfYesterday, "80", cancels("Resgate"),
          "240 held 0276" + admin + "24|1|<track 2>|300|77<04>1406|"},
      {"S46" + kSaleOfYesterday, "1", cancels("da Carga"), "240 held 0276" + admin + "4|1|<track 2>|1000|77<04>1406|"},
      {"S46" + kSaleOfYesterday, "62", cancels("Acúmulo"), "240 held 0276" + admin + "23|1|<track 2>|1000|77<04>1406|"},
      {"S46" + kSaleOfYesterday, "103", cancels("Devolução"),
          "240 held 0276" + admin + "33|1|<track 2>|1000|77<04>1406|"}};
  for (auto& o : operations) o.IsApproved("21 network 0276 ; 21 record 4 ", kCarto);
}
TEST(GenericLoyalty, ARechargeTakesOnePin) {
  GoodDay({.settings = kCarto,
      .request = "S46 003-000=50,00",
      .host = "21 network 0276 ; 21 record 4 100 ; 21 field 10148 1",
      .pinpad = "cartao tipo=00 ; senha digitos=1111 ; senha digitos=2222",
      .steps = "clica Recarga",
      .expected = R"(
        21 ...
        247 held 0276||3|1|<track 2>||5000|<pin 1111>24|
        answer 00 APROVADA
        CNF
        confirm 247:1)"});
}
TEST(GenericLoyalty, AnOperationThatTheCardLacks) {
  GoodDay({.settings = kCarto,
      .request = "S46 003-000=50,00",
      .host = "21 network 0276",
      .pinpad = kStripeCard,
      .steps = "clica Acúmulo ; responde Nao Habilitada",
      .expected = R"(
        21 ...
        answer FF Transacao Nao Habilitada.)"});
}
TEST(GenericLoyalty, NoNetworkIsOn) {
  GoodDay({.settings = "TrnFidelidade.ini [0251] habilitado=2",
      .request = "S46",
      .steps = "responde não habilitada",
      .expected = R"(
        answer FF Transação Cartão Fidelidade ou Pré-Pago não habilitada.)"});
}

// ---- ZEV

TEST(GenericZEV, AStatement) {
  BadDays({.request = "S44 106-000=1",
      .host = "21 record 4 75 ; 240 record I EXTRATO",
      .pinpad = kStripeCard,
      .steps = "clica Contracheque ; ve EXTRATO ; clica Imprime",
      .expected = R"(
        21 0246||1|<track 2>|||CREDITO TESTE||00|0|1|APCHIP:0|||MAID:1|ENTRYMD:1|
        240 0246||1|2|1|<track 2>|<pin 1234>24||
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(GenericZEV, PointsForAnOrder) {
  BadDays({.request = "S44 106-000=2",
      .host = "21 record 4 63",
      .pinpad = kStripeCard,
      .steps = "digita 4711\r\r",
      .expected = R"(
        21 ...
        240 held 0246||2|0|1|<track 2>|4711|<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericZEV, TheirCancellation) {
  GoodDay({.request = "S44 106-000=2 563-000=1" + kSaleOfYesterday,
      .host = "21 record 4 63;80",
      .pinpad = kStripeCard,
      .steps = kSupervisorLogsIn,
      .expected = R"(
        21 ...
        240 held 0246|ADM:15062024;103000;;;;ANA;;;|2|1|1|<track 2>|77|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericZEV, AService) {
  BadDays({.request = "S44 106-000=3 003-000=15,00",
      .host = "240:1 record 5 PRODX:id=7,d=SEGURO;",
      .steps = "clica Eletrônico",
      .expected = R"(
        240 0246||3|0||
        240 held 0246||3|1|PRODX:id=7,d=SEGURO|NFPAG:10:1500|
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
TEST(GenericZEV, NoServiceForNothing) {
  GoodDay({.request = "S44 106-000=3",
      .host = "240:1 record 5 PRODX:id=7,d=SEGURO;",
      .steps = "clica Eletrônico ; digita 0\r\r ; responde Valor de transação inválido ; digita 100\r\r",
      .expected = "240 ...\n240 held ...|NFPAG:10:100|\nanswer 00 APROVADA\nCNF\nconfirm 240:2"});
}
TEST(GenericZEV, AMeansOfPaymentThatItLacks) {
  GoodDay({.request = "S44 106-000=3 578-000=5", .expected = R"(
        answer FF Forma de Pagamento inválido)"});
}
TEST(GenericZEV, AServiceIsCancelledAsAWhole) {  // no amount is asked
  BadDays({.request = "S44 106-000=4 012-000=77 022-000=14062024", .steps = kSupervisorLogsIn, .expected = R"(
        240 held 0246|ADM:15062024;103000;;;;ANA;;;|3|2|77|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

// ---- Dotz

const std::string kDotzByCPF = " 290-000=5 359-000=" + kValidCPF,
                  kDotzHost = "21 network 0224 ; 21 record 5 BIN:60381;";

TEST(GenericDotz, PointsAreAccumulated) {
  BadDays({.request = "S34 106-000=1" + kPurchase,
      .host = kDotzHost,
      .steps = "escolhe C.P.F ; digita \r12345678900\r\r ; responde documento inválido ; digita 12345678909\r\r ; "
               "digita 7\r2\r\r",
      .expected = R"(
        21 224||1|12345678909||5000|||||1||TRN:61||ENTRYMD:5|MAID:1|EMV:1|
        240 held 0224||1|5|6038112345678909|7|2|5000|CPF:12345678909|
        answer 00 APROVADA
        003-000 =
        018-000 = 3
        CNF
        confirm 240:1)"});
}
TEST(GenericDotz, TheAttendantsCardIsNotTheCustomers) {
  GoodDay({.request = "S34 106-000=4 100-000=1" + kDotzByCPF, .host = kDotzHost, .pinpad = kStripeCard, .expected = R"(
        21 ...
        240 held 0224||4|5|6038112345678909|<pin 1234>24|CPF:12345678909|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericDotz, AStatement) {
  GoodDay({.request = "S34 106-000=5" + kDotzByCPF, .host = kDotzHost, .expected = R"(
        21 ...
        240 held 0224||5|5|6038112345678909|<pin 1234>24|CPF:12345678909|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericDotz, PointsAreRedeemed) {
  GoodDay({.request = "S34 106-000=2 290-000=1",
      .host = kDotzHost + "LPERG:0007,Premio,0,1,4,N;",
      .pinpad = kStripeCard,
      .steps = "ve Premio ; digita 12\r\r",
      .expected = R"(
        21 ...
        240 held 0224||2|1|<track 2>||LPERG:0007,12;|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericDotz, ProductsAreRedeemed) {
  BadDays({.request = "S34 106-000=0 515-001=789 534-001=2" + kDotzByCPF,
      .host = kDotzHost,
      .steps = "clica Resgate de Produtos",
      .expected = R"(
        21 224||1|12345678909|||||||1||TRN:73||ENTRYMD:5|PROD:;789;2;;|MAID:1|EMV:1|
        240 held 0224||9|5|6038112345678909|<pin 1234>24|CPF:12345678909||
        answer 00 APROVADA
        CNF
        confirm 240:1)",
      .then = [](const Seen& seen) { EXPECT_NE(seen.bodies[0].find("PROD:;789;2;;"), std::string::npos); }});
}
TEST(GenericDotz, ACancellation) {
  GoodDay({.request = "S34 106-000=8" + kDotzByCPF + kSaleOfYesterday,
      .host = kDotzHost,
      .steps = kSupervisorLogsIn,
      .expected = R"(
        21 224|ADM:15062024;103000;;;;ANA;;;|1|12345678909||1000|||||1|||ENTRYMD:5|MAID:1|EMV:1|
        240 held 0224|ADM:15062024;103000;;;;ANA;;;|8|5|6038112345678909|77|1406|CPF:12345678909|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
