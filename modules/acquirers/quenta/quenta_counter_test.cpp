#include "tests/counter/counter.h"

using namespace counter;

const std::string kHost = "21 network 0006 ; 21 field 10148 1 ; ", kSale = "CRT 003-000=12,50",
                  kAtOnce = kSale + " 018-000=1 103-000=00001", kLogIn = "ve Autorização ; digita ANA\r\r\r ; ",
                  kAddress = kHost + "21 record 5 AVS:1;DADOSAVS:10000100;",
                  kTheOneBefore = " 003-000=12,50 012-000={012-000} 022-000={022-000}";
const Case kCredit = {.request = kAtOnce, .host = kHost + "56 record A 12345678901234XX", .expected = R"(
        21 ...
        56 held 0006||1|4|<track 2>|1250|1|||0||<pin 1234>24|||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        107-000 = 12345678901234
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"};

TEST(Quenta, Credit) { BadDays(kCredit); }
TEST(Quenta, CreditIsCancelled) {
  BadDays({.before = {kCredit},
      .request = "CNC" + kTheOneBefore,
      .host = kHost,
      .steps = kLogIn + "clica Crédito ; clica Venda",
      .expected = R"(
        21 ...
        54 held 0006|ADM:15062024;103000;;;;ANA;;;|<track 2>|1250|000001<04>1506||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Quenta, APartOfTheAmountIsNoSale) {
  GoodDay({.request = kAtOnce, .host = kHost + "56 record Q 010000000000500", .expected = R"(
        21 ...
        56 held 0006||1|4|<track 2>|1250|1|||0||<pin 1234>24|||DPCHIP:07040<chip 1>;|
        undo 56:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(Quenta, TheLimitsOfTheAdministratorAreNotTheShops) {
  BadDays({.request = kSale,
      .host = kHost + "21 record 5 PARCADM:0312;",
      .steps = R"(
        clica Crédito ; clica Parcelado Adm ; digita 2\r\r ; responde (3) Nº max.:(12) ; clica Retorna
        clica Parcelado Estab ; digita 2\r\r)",
      .expected = R"(
        21 ...
        56 held 0006||1|4|<track 2>|1250|2|||0||<pin 1234>24|||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}

TEST(Quenta, ASaleWithAnAddressAsksThePinOnce) {
  BadDays({.request = kAtOnce + " 588-000=RUA",
      .host = kAddress,
      .pinpad = "cartao tipo=00 ; senha digitos=1111 ; senha digitos=2222",
      .steps = "ve CONJUGADA ; digita 01310100\r\r",
      .expected = R"(
        21 ...
        56 held 0006||1|4|<track 2>|1250|1|||0||<pin 1111>24|||AVS:01310100;RUA;;;;|
        answer 00 APROVADA
        588-000 = RUA
        CNF
        confirm 56:1)"});
}
TEST(Quenta, NoSaleWhereTheHostNamesNoItemOfTheAddress) {
  GoodDay({.request = kAtOnce, .host = kHost + "21 record 5 AVS:1;DADOSAVS:00000000;", .expected = R"(
        21 ...
        answer FF Finalizado pelo Operador)"});
}
TEST(Quenta, AnAddressIsCheckedAlone) {
  GoodDay({.request = "ADM 003-000=12,50 192-000=12",
      .host = kAddress,
      .steps = "clica Outras ; clica Crédito ; clica Consulta AVS ; digita RUA A, 1\r01310100\r\r",
      .expected = R"(
        21 ...
        22 0006||<track 2>||01310100|RUA A 1|12;;;||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0,
      .then = [](const Seen& seen) {
        EXPECT_EQ(seen.pinpad.find("chip1     inicia valor=1250"), std::string::npos) << seen.pinpad;
      }});
}
TEST(Quenta, AnAmountThatTheCustomerRefusesIsNotSent) {
  GoodDay({.settings = "ClienteTrn.ini [Quenta] ConfirmaValorPinpad=1",
      .request = kAtOnce,
      .host = kHost,
      .pinpad = "confirma st=8",
      .steps = "sim Cancelada",
      .expected = R"(
        21 ...
        answer FF Finalizado pelo Operador)",
      .then = [](const Seen& seen) { EXPECT_NE(seen.pinpad.find("R$12,50"), std::string::npos); }});
}

const Case kReserved = {.request = "PRE 003-000=12,50",
    .host = kAddress,
    .steps = "clica 1 - Pré-autorização ; digita AVENIDA BRIGADEIRO FARIA LIMA\r01310100\r\r",
    .expected = R"(
        21 ...
        18 held 0006||0|<track 2>||1250|<pin 1234>24|||AVS:01310100;AVENIDA BRIGADEIRO F;;;;|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"};

TEST(Quenta, AnAmountIsReserved) { BadDays(kReserved); }
TEST(Quenta, TheReservedAmountIsCaptured) {
  BadDays({.before = {kReserved},
      .request = "PRE" + kTheOneBefore + " 013-000={013-000} 362-000=143000",
      .host = kHost + "21 record Q 031029HRORIG:1",
      .steps = "clica Captura Parcelada Loja ; ve 14:30:00 ; digita \r3\r\r",
      .expected = R"(
        21 ...
        18 held 0006||3|<track 2>||1250|<pin 1234>24|15062024|A00001|000001||3|3||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;HRORIG:143000|TRN:9|
        answer 00 APROVADA
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Quenta, ACaptureNeedsDateCodeAndNumber) {
  GoodDay({.request = "PRE 003-000=12,50",
      .host = kHost,
      .steps = R"(
        clica Captura À Vista ; digita 16062024\r\r\r\r\r ; responde Excede Prazo
        digita 14062024\r\r\r\r\r ; responde autorização inválido
        digita A1\r\r\r\r ; responde Documento inválido
        digita N77\r\r\r)",
      .expected = R"(
        21 ...
        18 held 0006||3|<track 2>||1250|<pin 1234>24|14062024|A1|N77||1|1||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;TRN:9|
        answer 00 APROVADA
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Quenta, NothingIsReservedAnewToAddToAReservationOrToAskAboutIt) {
  for (std::string wish : {" 408-000=1", " 419-000=1"})
    GoodDay({.request = "PRE 003-000=12,50" + wish, .host = kHost, .expected = R"(
        21 ...
        answer FF Transacao Nao Habilitada.)"});
}
TEST(Quenta, TheCaptureIsCancelled) {
  GoodDay({.request = "CNC 003-000=12,50 012-000=77 022-000=1406",
      .host = kHost,
      .steps = kLogIn + "clica Crédito ; clica Confirmação de Pré ; digita \r\r",
      .expected = R"(
        21 ...
        18 held 0006|ADM:15062024;103000;;;;ANA;;;|4|<track 2>||1250||14062024||77||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 18:1 |||DPCHIP:07040<chip 2>;)"});
}

const std::string kPlan = kHost + "63 without I ; 63 record V 000615103000000000123LOJA 1         A12345" +
                          std::string(19, ' ') + "Consulta ; 63 field 20019 000000001250" + std::string(35, '0') +
                          "01030199000000000433";

TEST(Quenta, AfterAQueryTheSaleIsOfferedAgain) {
  GoodDay({.request = kSale,
      .host = kPlan,
      .steps = R"(clica Crédito ; clica Consulta Parcelas ; digita 3\r\r
        ve 03           1,99%               4,33 ; ve ****** ; clica Retorna ; clica À Vista)",
      .expected = R"(
        21 ...
        63 0006||1|1250|<track 2>|3||<pin 1234>24||||DPCHIP:07032<chip 0>;|
        21 ...
        56 held 0006||1|4|<track 2>|1250|1|||0||<pin 1234>24|||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(Quenta, AQueryThatIsPrintedIsTheAnswer) {
  GoodDay({.request = "ADM 003-000=12,50",
      .host = kHost,
      .steps = "clica Outras ; clica Crédito ; clica Consulta Parcelas ; digita 3\r\r ; clica Imprime",
      .expected = R"(
        21 ...
        63 0006||1|1250|<track 2>|3||<pin 1234>24||||DPCHIP:07032<chip 0>;|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(Quenta, AnEarlierReceipt) {
  BadDays({.settings =
               "Modulo.ini [0006] reimpespecial=1 ; NomeRede=Quenta ; ClienteTrn.ini [Quenta] ConfirmaValorPinpad=1",
      .request = "ADM",
      .steps = "clica Reimpressão ; " + kLogIn + "escolhe Quenta ; clica Confirma ; digita 123\r0503\r\r",
      .expected = R"(
        240 held 6|ADM:15062024;103000;;;;ANA;;;|26|4|123|0503|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(Quenta, TakesNoDebitCard) {
  GoodDay({.request = kSale, .host = kHost, .steps = "clica Débito", .expected = R"(
        21 ...
        answer FF Tipo de venda não definido)"});
}
