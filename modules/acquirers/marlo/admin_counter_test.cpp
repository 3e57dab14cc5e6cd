// Cancellations, queries, the reprint, and the administration of the pinpad.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kRede = "21 network 0005 ; ", kLogIn = "ve Autorização ; digita ANA\r\r\r ; ",
                  kEarlier = "CNC 003-000=90,00 012-000=77 022-000=14062024",
                  kPrivateLabel = "ClienteTrn.ini [BOTOES_HABILITADOS] btPrivateLabel=1";

// ---- cancellations

TEST(MarloCancellation, OfACreditSale) {
  BadDays({.request = kEarlier,
      .host = kRede + "54 record Q 010000000001000",  // the part that was sold
      .steps = kLogIn + "clica Crédito ; clica Venda",
      .expected = R"(
        21 |ADM:15062024;103000;;;;ANA;;;|0|<track 2>||9000|CREDITO TESTE||03|0|1|APCHIP:0|||TRN:2|MAID:1|DPCHIP:07032<chip 0>;|
        54 held 0005|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1406||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(MarloCancellation, KnowsNoDownPaymentAndNoPart) {  // though the POS names them
  GoodDay({.request = kEarlier + " 597-000=20,00 400-000=40,00",
      .host = kRede,
      .steps = kLogIn + "clica Crédito ; clica Venda",
      .expected = R"(
        21 ...
        54 held ...
        answer 00 APROVADA
        400-000 =
        597-000 =
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) { EXPECT_NE(seen.pinpad.find("valor=9000"), std::string::npos) << seen.pinpad; }});
}
TEST(MarloCancellation, OfADebitSaleWithThePinThatTheHostWants) {
  GoodDay({.request = "CNC 003-000=90,00",
      .host = kRede + "21 record Q 031046MAPACAP:2<#>060MAPACAP:6",
      .pinpad = "cartao tipo=00",
      .steps = kLogIn + "clica Débito ; digita 16062024\r77\r\r ; responde Data inválida ; digita 14062024\r\r\r",
      .expected = R"(
        21 ...
        35 held 0005|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1406|SNH:<pin 1234>24||NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 35:1)"});
}
TEST(MarloCancellation, TakesThePinThatTheHostWants) {  // though a credit card sells without one
  const std::string date = "|ADM:15062024;103000;;;;ANA;;;|", crypt = "NUMCRP:3848673093068564;";
  const struct {
    std::string item, pinpad, steps, message;
  } cases[] = {
      {"046", "cartao tipo=00", "clica Venda",
          "54 held 0005" + date + "<track 2>|9000|77<04>1406|SNH:<pin 1234>24||" + crypt + "|"},
      {"046", "chip1 senha=0", "clica Venda",  // it has checked one, or wants none
          "54 held 0005" + date + "<track 2>|9000|77<04>1406|SNH:<pin 1234>24||" + crypt + "DPCHIP:07040<chip 1>;|"},
      {"047", "", "clica Digitado ; digita 4000000000000002\r1230\r ; clica Venda",
          "21 ...\n55 held 0005" + date +
              "4000000000000002|9000|77<04>1406|SNH:<pin 1234>24||NUMCRP:7848562971845239;|"},
      {"048", "cartao tipo=00", "clica 2 - Pré-autorização ; clica Confirma",
          "18 held 0005" + date + "2|<track 2>||9000|<pin 1234>24|14062024|123456|77||" + crypt + "|"},
  };
  for (auto& c : cases) {
    bool typed = c.item == "047", chip = c.pinpad.starts_with("chip");
    GoodDay({.settings = typed ? "[TODOS] PermiteDigitarCartaoCredito=1" : "",
        .request = kEarlier + " 013-000=123456",
        .host = kRede + "21 record Q 031" + c.item + "MAPACAP:4",
        .pinpad = c.pinpad,
        .steps = kLogIn + "clica Crédito ; " + c.steps,
        .expected = "21 ...\n" + c.message + "\nanswer 00 APROVADA\nCNF\nconfirm " +
                    c.message.substr(typed ? 7 : 0, 2) + ":1" + (chip ? " |||DPCHIP:07040<chip 2>;" : ""),
        .secrets = {"4000000000000002"}});
  }
}
TEST(MarloCancellation, OfAConfirmation) {
  GoodDay({.request = kEarlier,
      .host = kRede,
      .pinpad = "cartao tipo=00",
      .steps = kLogIn + "clica Crédito ; clica Confirmação de Pré ; clica Confirma ; responde Autorização Inválido ; "
                        "digita 123456 ; clica Confirma",
      .expected = R"(
        21 ...
        18 held 0005|ADM:15062024;103000;;;;ANA;;;|4|<track 2>||9000||14062024|123456|77||NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 18:1)"});
}
TEST(MarloCancellation, OfAPrivateLabelSale) {
  GoodDay({.settings = kPrivateLabel,
      .request = kEarlier + " 597-000=20,00",
      .host = kRede,
      .steps = kLogIn + "clica Private Label",
      .expected = R"(
        21 ...
        240 held 0005|ADM:15062024;103000;;;;ANA;;;|9|10|5|<track 2>|9000|1406|77|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        597-000 =
        CNF
        confirm 240:1 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) { EXPECT_NE(seen.pinpad.find("valor=9000"), std::string::npos) << seen.pinpad; }});
}
TEST(MarloCancellation, OfAFleetCardsSale) {
  BadDays({.request = kEarlier + " 274-000=1",
      .host = kRede + "21 record 5 FUELCTRL:1;TCARTAO:6;",
      .pinpad = "cartao tipo=00",
      .steps = kLogIn,
      .expected = R"(
        21 |ADM:15062024;103000;;;;ANA;;;|7|<track 2>||9000|CREDITO TESTE||00|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|
        21 0005|ADM:15062024;103000;;;;ANA;;;|7|<track 2>||9000|CREDITO TESTE||00|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|
        35 held 0005|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1406||NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 35:1)"});
}

// ---- other functions

TEST(MarloAdmin, AWithdrawalAlwaysTakesThePin) {
  GoodDay({.settings = kPrivateLabel,
      .request = "ADM",
      .host = kRede + "21 field 10148 0 ; 21 field 10119 12",
      .pinpad = "cartao tipo=00",
      .steps = "clica Outras ; clica Private Label ; clica 5 - Saque Parcelado ; digita 5000\r18\r\r ; "
               "responde Excede Parcelas ; digita 3\r\r",
      .expected = R"(
        21 ...
        240 held 0005||9|10|2|3|<track 2>|5000||||3||<pin 1234>24||NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(MarloAdmin, AQueryAnswersWhenItIsPrinted) {
  GoodDay({.settings = kPrivateLabel,
      .request = "ADM",
      .host = kRede,
      .pinpad = "cartao tipo=00",
      .steps = "clica Outras ; clica Private Label ; clica Consulta Saque Rotativo ; digita 5000\r\r ; clica Imprime",
      .expected = R"(
        21 ...
        240 held 0005||9|10|4|1|<track 2>|5000||||||<pin 1234>24||NUMCRP:3848673093068564;|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 240:1)"});
}
TEST(MarloAdmin, AnAddress) {
  BadDays({.settings = "[TODOS] PermiteDigitarCartaoCredito=1",
      .request = "ADM 590-000=01310100",
      .host = kRede,
      .steps = "clica Outras ; clica Crédito ; clica Digitado ; digita 4000000000000002\r1230\r ; " + kLogIn +
               "digita 12345678900\rRUA A\r10\r12\r\rB\rCENTRO\r\r ; "
               "responde documento inválido ; digita 12345678909 ; clica Confirma",
      .expected = R"(
        21 ||0|4000000000000002|0625||1|||MAID:1|ENTRYMD:2|
        21 ||0|4000000000000002|1230||1|||MAID:1|ENTRYMD:2|
        22 0005|ADM:15062024;103000;;;;ANA;;;|4000000000000002|1230|01310100|RUA A|10|12;;B|12345678909|CENTRO||NUMCRP:7848562971845239;|
        answer 00 CONSULTA REALIZADA)",
      .held = 0,
      .secrets = {"4000000000000002"}});
}
TEST(MarloAdmin, AnEarlierReceipt) {
  GoodDay({.settings = "Modulo.ini [0005] reimpespecial=1 ; NomeRede=Rede",
      .request = "ADM 022-000=3112",
      .steps = "clica Reimpressão ; " + kLogIn +
               "escolhe Rede ; clica Confirma ; ve NSU ; digita 12345\r\r ; "
               "responde re-impresso ; digita 123456\r\r ; responde Data inválida ; digita 14062024\r\r",
      .expected = R"(
        240 5|ADM:15062024;103000;;;;ANA;;;|26||123456|1406|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}

const std::string kList = "Modulo.ini [S11] CodigoRede=0005 ; Subfuncao=11";

TEST(MarloProducts, ComeInPages) {
  BadDays({.settings = kList,
      .request = "S11",
      .host = "23:1 record 5 CONT:3;PRODX:id=10,d=gasolina<#>id=11,d=etanol; ; 23:2 record 5 PRODX:id=12,d=diesel;",
      .expected = R"(
        23 0005||||FUELCTRL:1|
        23 0005||||FUELCTRL:1|CONT:3|
        answer 0 Consulta mercadorias do host OK
        108-000 = 3
        515-001 = 10
        169-003 = DIESEL)",
      .held = 0});
}
TEST(MarloProducts, EndWhenTheHostGoesOnForEver) {
  GoodDay({.settings = kList,
      .request = "S11",
      .host = "23 record 5 CONT:1;PRODX:id=10,d=gasolina;",
      .expected = R"(
        23 0005||||FUELCTRL:1|
        23 0005||||FUELCTRL:1|CONT:1|
        answer 0 Consulta mercadorias do host OK
        108-000 = 1)",
      .held = 0});
}

// ---- the pinpad

static std::string Option(const std::string& caption) { return "clica Rede ; clica " + caption + " ; " + kLogIn; }

TEST(MarloPinpad, ATest) {
  GoodDay({.request = "ADM",
      .steps = Option("Teste"),
      .expected = R"(
        240 5|ADM:15062024;103000;;;;ANA;;;|38||SIM0001||||||
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(MarloPinpad, AServiceOrder) {
  BadDays({.request = "ADM",
      .steps = Option("Baixa") + "digita 4711\r\r9\rEPS\r\r ; responde Técnico inválida ; digita T1 ; clica Confirma",
      .expected = R"(
        240 5|ADM:15062024;103000;;;;ANA;;;|40||SIM0001|4711|T1|1.081.00|9|EPS|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(MarloPinpad, TheDaysStatisticsApproveNoSale) {
  GoodDay({.settings = "Cliente.ini [EstatisticaPinpad] Realiza=sim",
      .request = "CRT 003-000=90,00",
      .host = kRede,
      .steps = "clica Crédito ; clica Parcelado Adm ; clica Retorna ; clica Encerra",
      .expected = R"(
        21 ...
        240 0005||39||SIMULADO            SIM0001             SIMULADO            1.00                1.081.00            Trivo               Client Trivo        Automacao Comercial PDV                 000000000100000000000000000000|DPCHIP:07032<chip 0>;SIMULADO;SIMULADO;1.00;1.081.00;108A01 00;|||||||
        answer FF Finalizado pelo Operador)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.File("Cliente.ini").find("Ultima=15062024"), std::string::npos);
      }});
}
TEST(MarloPinpad, AKeyOnDemand) {
  const std::string key = "240/51 record Q 04002064" + std::string(64, 'A'),
                    head = "240 0005|ADM:15062024;103000;;;;ANA;;;|",
                    block = head + "51|00|SIMULADOABCD04E|DPIN:SIM0001|\n";
  const struct {
    std::string host, expected;
  } cases[] = {
      {"240/50 record Q 03900005ABCD04E ; " + key, block + "answer 00 CONSULTA REALIZADA"},
      {"240/50 record Q 03900005ABCD04E", block + "answer FF Erro na Injecao de Chaves DUKPT"},
      {"240/50 record Q 03900005ABCD01E", "answer FF Pinpad ja possui Chaves DUKPT"},
      {"240/50 record Q 038", "answer FF Sem Dados para Injetar Chaves DUKPT"},
  };
  for (auto& c : cases)
    GoodDay({.request = "ADM",
        .host = c.host,
        .steps = Option("Injeção"),
        .expected = head + "50|\n" + c.expected,
        .held = 0});
}
TEST(MarloPinpad, ANewPinIsConfirmedAtOnce) {
  BadDays({.request = "ADM",
      .host = kRede + "21 without 3",  // no key of the host's: the pinpad takes its own, and tells their serial numbers
      .pinpad = "chip1 digitos=1111 ksn=K1 ; senha digitos=2222 ksn=K2 ; senha digitos=2222 ksn=K3",
      .steps = Option("Troca de Senha"),
      .expected = R"(
        21 |ADM:15062024;103000;;;;ANA;;;|0|<track 2>|||CREDITO TESTE||03|0|1|APCHIP:0|||TRN:68|MAID:1|DPCHIP:07032<chip 0>;|
        109 held 5|ADM:15062024;103000;;;;ANA;;;|<track 2>|<pin 1111>|<pin 2222>|<pin 2222>|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;KSNKC:4=K1,5=K2,6=K3||
        confirm 109:1 |||DPCHIP:07040<chip 2>;
        answer 0 APROVADA)",
      .confirmedAtOnce = 1});
}
TEST(MarloPinpad, ANewPinNeedsThePresentOneFromEveryChip) {
  GoodDay({.request = "ADM",
      .host = kRede + "21 without 3",
      .pinpad = "chip1 senha=0 ; senha digitos=1111 ksn=K1 ; senha digitos=2222 ksn=K2 ; senha digitos=2222 ksn=K3",
      .steps = Option("Troca de Senha"),
      .expected = R"(
        21 ...
        109 held 5|ADM:15062024;103000;;;;ANA;;;|<track 2>|<pin 1111>|<pin 2222>|<pin 2222>|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;KSNKC:4=K1,5=K2,6=K3||
        confirm 109:1 |||DPCHIP:07040<chip 2>;
        answer 0 APROVADA)",
      .confirmedAtOnce = 1});
}
TEST(MarloPinpad, NoNewPinForAnotherNetworksCard) {
  GoodDay({.request = "ADM", .steps = Option("Troca de Senha"), .expected = R"(
        21 ...
        answer 255 Rede Inválida)"});
}
TEST(MarloStart, FetchesTheMenuOfOtherServices) {
  GoodDay({.opening = "240/49 record O 0000002024061501",
      .expected = R"(
        1
        1 MAID:1|
        240 0005||49|||
        240 0005||49|||)",
      .held = 0,
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.File("Cliente.ini").find("TimeStampMarlo=2024061501"), std::string::npos);
      }});
}
