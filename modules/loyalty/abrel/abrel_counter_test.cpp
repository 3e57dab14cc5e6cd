#include "tests/counter/counter.h"

using namespace counter;

const std::string kProducts = "240/00 record P 0020001Bilhete unico comum      00002Estudante mensal         1 ; ",
                  kApproves = kProducts + "240/02 record B 1000\\0\\xFF ; ",
                  kReader = "TransportReader.ini [Reader] Version=0 ; ",
                  kTopUp = "clica Recarga ; escolhe Bilhete ; digita \r1000\r\r", kTable = "240 0126|||00|\n",
                  kSent = kTable + "240 held 0126||0001|02|123456789|1000|CARTAO|\n";

TEST(Abrel, TopsACardUp) {
  BadDays({.settings = kReader + "ClienteTrn.ini [Abrel] PortaLeitor=3 ; Cliente.ini [CLIENTTRIVO] Terminal=QZ000123",
      .request = "ABREL",
      .host = kApproves,
      .steps = "clica Recarga ; clica Confirma ; responde Produto Inválido ; escolhe Bilhete ; digita \r1000\r\r",
      .expected = R"(
        240 0126|||00|
        240 held 0126||0001|02|123456789|1000|CARTAO|
        answer 00 APROVADA
        243-000 = 10,00
        247-000 = 5,00
        248-000 = Bilhete unico comum
        249-000 = 22,34
        CNF
        confirm 240:2 |||BUFL:000)",
      .then = [](const Seen& seen) {
        EXPECT_EQ(seen.File("TransportReader.log"), "open 1;123;0;3:9600,8,0,0\nwrite 3130303000FF\nclose\n");
        EXPECT_NE(seen.pinpad.find("R$10,00"), std::string::npos) << seen.pinpad;
      }});
}
TEST(Abrel, AFixedValueIsNeitherSentNorConfirmedAndASimulatedReaderSaysSo) {
  GoodDay({.request = "ABREL 003-000=10,00",
      .host = kApproves + "240/02 result 00 ; 240/02 record Q 008000000004500",
      .pinpad = "confirma tecla=13",
      .steps = "clica Recarga ; escolhe Estudante ; sem Valor: ; clica Confirma ; responde Ambiente Simulado",
      .expected = R"(
        240 0126|||00|
        240 held 0126||0002|02|123456789||CARTAO|
        answer 00 APROVADA
        243-000 = 000000004500
        029-006 = ...A RECARGA NAO FOI EFETUADA...
        CNF
        confirm 240:2 |||BUFL:000)"});
}
TEST(Abrel, APriceThatNobodySaysIsNotZero) {
  GoodDay({.settings = kReader,
      .request = "ABREL",
      .host = kApproves,
      .steps = "clica Recarga ; escolhe Estudante ; clica Confirma",
      .expected = kTable + "240 held 0126||0002|02|123456789||CARTAO|\nanswer 00 APROVADA\n243-000 =\nCNF\n" +
                  "confirm 240:2 |||BUFL:000"});
}
TEST(Abrel, ATopUpThatDoesNotReachTheCardIsUndone) {
  GoodDay({.settings = kReader + "Write=7",
      .request = "ABREL",
      .host = kApproves,
      .steps = kTopUp,
      .expected = kSent + "undo 240:2 |||BUFL:007\nanswer FF Erro na Recarga do Cartão\n249-000 =\n243-000 ="});
  GoodDay({.settings = kReader,
      .request = "ABREL",
      .host = kProducts,
      .steps = kTopUp,
      .expected = kSent + "undo 240:2\nanswer FF Erro na Recarga do Cartão"});
}
TEST(Abrel, ATopUpOfLessDoesNotReachTheCard) {
  GoodDay({.settings = kReader,
      .request = "ABREL",
      .host = kApproves + "240/02 record Q 010000000000500",
      .steps = kTopUp,
      .expected = kSent + "undo 240:2 |||VLDISP:0\nanswer FF Terminal não trata valor parcial aprovado",
      .then = [](const Seen& seen) { EXPECT_EQ(seen.File("TransportReader.log").find("write"), std::string::npos); }});
}
TEST(Abrel, TheAmountOfThePosIsToppedUpOnlyIfTheCustomerAgrees) {
  const std::string steps = "clica Recarga ; escolhe Bilhete ; clica Confirma";
  GoodDay({.settings = kReader,
      .request = "ABREL 003-000=10,00",
      .host = kApproves,
      .steps = steps,
      .expected = kSent + "answer 00 APROVADA\n243-000 = 10,00\nCNF\nconfirm 240:2 |||BUFL:000"});
  GoodDay({.settings = kReader,
      .request = "ABREL 003-000=10,00",
      .host = kApproves,
      .pinpad = "confirma tecla=13",
      .steps = steps,
      .expected = kTable + "answer FF Finalizado pelo Operador",
      .then = [](const Seen& seen) {
        EXPECT_EQ(seen.File("TransportReader.log"), "open 1;1;0;1:9600,8,0,0\nclose\n");
      }});
}
TEST(Abrel, NothingIsSentWithoutACard) {
  const std::pair<std::string, std::string> cases[] = {
      {"Open=1", "Leitora nao instalada ou nao configurada"},
      {"Card=0", "Timeout de Leitura do Cartão Abrel"},
      {"Read=2", "Cartão inválido."},
  };
  for (auto& [script, text] : cases)
    GoodDay({.settings = kReader + script,
        .request = "ABREL",
        .host = kProducts,
        .steps = kTopUp,
        .expected = kTable + "answer FF " + text,
        .then = [](const Seen& seen) {
          EXPECT_EQ(seen.File("TransportReader.log"), "open 1;1;0;1:9600,8,0,0\nclose\n");
        }});
  GoodDay({.without = {"rechargeRPC.so"},
      .request = "ABREL",
      .host = kProducts,
      .steps = "clica Saldo",
      .expected = kTable + "answer FF Falha na carga da biblioteca rechargeRPC.dll"});
}
TEST(Abrel, ShowsTheBalances) {
  GoodDay({.request = "ABREL 003-000=10,00",
      .host = kProducts + "240 result 01",
      .steps = "clica Saldo ; ve R$12,34 ; ve Retire o Cartão ; clica Encerra",
      .expected = R"(
        240 0126|||00|
        answer 0 Consulta Saldo OK
        003-000 =
        247-000 = 5,00
        249-000 = 12,34)",
      .held = 0});
}
TEST(Abrel, HasNoMenuWithoutProducts) {
  GoodDay({.request = "ABREL", .host = "240 refuse 05 RECUSADA", .steps = "responde Tabela de Produtos", .expected = R"(
        240 0126|||00|
        answer FF RECUSADA)"});
  GoodDay({.request = "ABREL", .host = "240 result 00", .steps = "responde Tabela de Produtos", .expected = R"(
        240 0126|||00|
        answer FF Erro na Carga da Tabela de Produtos)"});
}
