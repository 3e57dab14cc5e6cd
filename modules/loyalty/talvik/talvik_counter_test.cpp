#include "tests/counter/counter.h"

using namespace counter;

const std::string kRede = "21 network 0124 ; 21 field 10148 1 ; ", kTarja = "cartao tipo=00",
                  kLogIn = "ve Autorização ; digita ANA\r\r\r ; ", kOutras = "clica Outras ; clica Crédito ; ";

// ---- the sale

TEST(TalvikSale, InInstalmentsWithCyclesAndADownPayment) {
  BadDays({.request = "CRT 003-000=90,00",
      .host = kRede + "21 record 5 CICLOS:1; ; 21 field 10160 1 ; 21 field 10118 3 ; 21 field 10119 6",
      .pinpad = kTarja,
      .steps = "clica Crédito ; clica Parcelado Estab ; digita 2\r2\r1000\r\r ; responde Nº mín.:(3) ; digita 3\r\r\r",
      .expected = R"(
        21 ...
        56 held 0124||1|7|<track 2>|9000|3|||0|1000|<pin 1234>24|||||CICLOS:2|
        answer 00 APROVADA
        017-000 = 0
        018-000 = 3
        020-001 = 1000
        CNF
        confirm 56:1)"});
}
TEST(TalvikSale, TheRequestChoosesItsKind) {
  GoodDay({.request = "CRT 003-000=90,00 018-000=1 017-000=1 548-000=2",
      .host = kRede,
      .pinpad = kTarja,
      .steps = "clica Crédito",
      .expected = R"(
        21 ...
        56 held 0124||1|4|<track 2>|9000|1|||0||<pin 1234>24|||||
        answer 00 APROVADA
        017-000 = 0
        548-000 =
        CNF
        confirm 56:1)"});
  GoodDay({.request = "CRT 003-000=90,00 018-000=6 017-000=1",
      .host = kRede,
      .pinpad = kTarja,
      .steps = "clica Crédito",
      .expected = R"(
        21 ...
        56 held 0124||1|3|<track 2>|9000|6|||0||<pin 1234>24|||||
        answer 00 APROVADA
        CNF
        confirm 56:1)"});
}

const std::string kSale = "CRT 003-000=90,00 018-000=1", kDeclines = "56:1 result 48 ; 56:1 record V sc ; ",
                  kMayBeForced = kRede + kDeclines + "21 record 4 3;8; ; ",
                  kSupervisor = "clica Crédito ; responde Inversão de Risco ; " + kLogIn;

TEST(TalvikSale, APartOfTheAmountIsNone) {
  GoodDay({.request = kSale,
      .host = kRede + "56 record Q 010000000005000",
      .pinpad = kTarja,
      .steps = "clica Crédito",
      .expected = R"(
        21 ...
        56 held 0124||1|4|<track 2>|9000|1|||0||<pin 1234>24|||||
        undo 56:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(TalvikForcedSale, IsSentAgainOnTheSupervisorsWord) {
  BadDays({.request = kSale,
      .host = kMayBeForced,
      .pinpad = kTarja,
      .steps = kSupervisor + "sim ASSUME GARANTIA",
      .expected = R"(
        21 ...
        56 held 0124||1|4|<track 2>|9000|1|||0||<pin 1234>24|||||
        undo 56:1
        56 held 0124|ADM:15062024;103000;;;;ANA;;;|1|4|<track 2>|9000|1|||0||<pin 1234>24|||SC:1|SUPERVISOR:00000ANA|
        answer 00 APROVADA
        186-000 = 00000ANA
        CNF
        confirm 56:2)",
      .survives = {"56:1 refused"}});  // the script still adds its "SC" to that refusal
}
TEST(TalvikForcedSale, TheSecondReplyCounts) {
  GoodDay({.request = kSale,
      .host = kMayBeForced + "56:2 refuse 51 SEM LIMITE",
      .pinpad = kTarja,
      .steps = kSupervisor + "sim ASSUME GARANTIA",
      .expected = R"(
        21 ...
        56 held 0124||1|4|<track 2>|9000|1|||0||<pin 1234>24|||||
        undo 56:1
        56 held 0124|ADM:15062024;103000;;;;ANA;;;|1|4|<track 2>|9000|1|||0||<pin 1234>24|||SC:1|SUPERVISOR:00000ANA|
        answer 51 SEM LIMITE)"});
}
TEST(TalvikForcedSale, IsUndoneWithoutThatWord) {
  for (auto steps : {kSupervisor + "nao ASSUME GARANTIA",
           std::string("clica Crédito ; responde Inversão ; ve Autorização ; clica 9")})
    GoodDay({.request = kSale, .host = kMayBeForced, .pinpad = kTarja, .steps = steps, .expected = R"(
        21 ...
        56 held 0124||1|4|<track 2>|9000|1|||0||<pin 1234>24|||||
        undo 56:1
        answer FF Cancelado pelo Operador)"});
}
TEST(TalvikForcedSale, NeedsACardThatAllowsIt) {
  GoodDay({.request = kSale,
      .host = kRede + kDeclines + "56 record D NEGADA",
      .pinpad = kTarja,
      .steps = "clica Crédito",
      .expected = R"(
        21 ...
        56 held 0124||1|4|<track 2>|9000|1|||0||<pin 1234>24|||||
        undo 56:1
        answer 48 NEGADA)"});
}
TEST(TalvikSale, ThereIsNoDebit) {
  GoodDay(
      {.request = kSale, .host = kRede + "21 field 10107 1", .pinpad = kTarja, .steps = "clica Crédito", .expected = R"(
        21 ...
        answer FF Tipo de venda não definido)"});
}

// ---- payments and cancellations

TEST(TalvikPayment, OfAnInvoice) {
  BadDays({.request = "ADM",
      .host = kRede,
      .pinpad = kTarja,
      .steps = kOutras + "clica Pagamentos ; clica Fatura Cartão ; digita 5000\r00000000\r\r ; responde Fatura "
                         "inválido ; digita 77\r\r",
      .expected = R"(
        21 ...
        64 held 124|||5000|1|<track 2>|77|
        answer 00 APROVADA
        CNF
        confirm 64:1)"});
}
TEST(TalvikPayment, OfAnAgreementAndAWithdrawal) {
  GoodDay({.request = "ADM 114-000=123",
      .host = kRede,
      .pinpad = kTarja,
      .steps = kOutras + "clica Pagamentos ; clica Fatura Convênio ; digita 0\r\r",
      .expected = R"(
        21 ...
        64 held 124|||000|3|123|<track 2>|
        answer 00 APROVADA
        CNF
        confirm 64:1)"});
  BadDays({.request = "ADM",
      .host = "21 network 0124 ; 21 field 10148 0",  // a card that sells without a PIN
      .pinpad = kTarja,
      .steps = kOutras + "clica Saque ; digita 5000\r\r",
      .expected = R"(
        21 ...
        73 held 124||<track 2>|5000|<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 73:1)"});
}
TEST(TalvikCancellation, OfEachKind) {
  const std::pair<const char*, std::string> cases[] = {
      {"clica Venda", "54 held 0124|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1406||"},
      {"clica Fatura Cartão", "65 held 124|ADM:15062024;103000;;;;ANA;;;||9000|1|<track 2>|55|77|14062024|"},
      {"clica Fatura Convênio", "65 held 124|ADM:15062024;103000;;;;ANA;;;||9000|3|<track 2>|123|77|14062024|"},
      {"clica Saque", "74 held 124|ADM:15062024;103000;;;;ANA;;;||<track 2>|9000|77|14062024|"},
  };
  for (auto& [option, message] : cases)
    GoodDay({.request = "CNC 003-000=90,00 012-000=77 022-000=14/06/2024 565-000=55 114-000=123",
        .host = kRede + "54 record Q 010000000005000",  // the part that was sold
        .pinpad = kTarja,
        .steps = kLogIn + "clica Crédito ; " + option,
        .expected = "21 ...\n" + message + "\nanswer 00 APROVADA\nCNF\nconfirm " + message.substr(0, 2) + ":1"});
}
TEST(TalvikCancellation, WhatThePosGaveWronglyIsTyped) {
  BadDays({.request = "CNC 003-000=90,00 012-000=0 022-000=31022024",
      .host = kRede,
      .pinpad = kTarja,
      .steps = kLogIn +
               "clica Crédito ; clica Venda ; digita 16062024\r77\r\r ; responde Data inválida ; digita 14062024\r\r\r",
      .expected = R"(
        21 ...
        54 held 0124|ADM:15062024;103000;;;;ANA;;;|<track 2>|9000|77<04>1406||
        answer 00 APROVADA
        CNF
        confirm 54:1)"});
}

// ---- the services of the account

TEST(TalvikQuery, TheBalance) {
  BadDays({.request = "ADM 003-000=50,00",
      .host = kRede,
      .pinpad = kTarja,
      .steps = kOutras + "clica Consultas ; clica Consulta Saldo",
      .expected = R"(
        21 ...
        29 124||<track 2>|<pin 1234>24|
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0,
      .then = [](const Seen& seen) {
        EXPECT_EQ(seen.pinpad.find("senha     inicia valor"), std::string::npos) << seen.pinpad;
      }});
}
TEST(TalvikQuery, TheOthers) {
  struct {
    std::string steps, host, expected;
  } const cases[] = {
      {"clica Extrato ; ve COMPRA 10,00 ; sem SOBRA ; clica Retorna", "96 without I ; 96 record X COMPRA 10,00@SOBRA",
          "96 124||1|<track 2>||<pin 1234>24|\nanswer 00 CONSULTA REALIZADA\n106-000 ="},  // no menu would open with it
      {"clica Saldo Convênio ; digita 123\r\r", "", "96 124||2|<track 2>|123|\nanswer 00 CONSULTA REALIZADA"},
      {"clica para Liberação ; responde NA LOJA", "96 record M CARTAO@NA LOJA",
          "96 124||3|<track 2>|\nanswer 00  CARTAO NA LOJA"},
      {"clica Última Fatura ; ve CONSULTA DE TESTE ; clica Retorna", "96 record M FATURA",
          "96 124||4|<track 2>|\nanswer 00 CONSULTA REALIZADA"},
      {"clica Última Fatura ; ve 28/12/2023     10:15:30 ; ve 000011-3337 ; ve 1,99% ; clica Retorna",
          "96 record M FATURA ; 96 without I ; 96 record V 001228101530 ; 96 record J " + std::string(47, '0') +
              "01020199000000006200",
          "96 124||4|<track 2>|\nanswer 00 CONSULTA REALIZADA"},
      {"clica Extrato ; responde Erro na Consulta de Extrato", "96 refuse 05",
          "96 124||1|<track 2>||<pin 1234>24|\nanswer FF Erro na Consulta de Extrato"},
  };
  for (auto& c : cases)
    GoodDay({.request = "ADM",
        .host = kRede + c.host,
        .pinpad = kTarja,
        .steps = kOutras + "clica Consultas ; " + c.steps,
        .expected = "21 ...\n" + c.expected,
        .held = 0});
}
TEST(TalvikCard, IsReleased) {
  GoodDay({.request = "ADM",
      .host = kRede,
      .pinpad = kTarja,
      .steps = kOutras + "clica Liberação do Cartão",
      .expected = R"(
        21 ...
        108 124||<track 2>|<pin 1234>24|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}

const std::string kMistyped = kTarja + " ; senha digitos=4321 ; campo digitos=86427531 ; campo digitos=86427599";

TEST(TalvikCard, GetsANewPasswordThatStaysInNoFile) {
  BadDays({.request = "ADM",
      .host = kRede,
      .pinpad = kMistyped + " ; campo digitos=97531864 ; campo digitos=97531864",
      .steps = kOutras + "clica Alteração da Senha ; sim Senha não confere",
      .expected = R"(
        21 ...
        109 124||<track 2>|<pin 4321>24|<pin 97531864>|
        answer 00 CONSULTA REALIZADA)",
      .held = 0,
      .secrets = {"86427531", "86427599", "97531864"}});
}
TEST(TalvikCard, NeedsThePresentPasswordForANewOne) {  // also a card that sells without one
  for (std::string card : {"cartao", "cartao tipo=00"})
    GoodDay({.request = "ADM 003-000=50,00",
        .host = "21 network 0124 ; 21 field 10148 0",
        .pinpad = card + " ; campo digitos=97531864 ; campo digitos=97531864",
        .steps = kOutras + "clica Alteração da Senha",
        .expected = R"(
        21 ...
        109 124||<track 2>|<pin 1234>24|<pin 97531864>|
        answer 00 CONSULTA REALIZADA
        003-000 =)",
        .held = 0,
        .secrets = {"97531864"},
        .then = [](const Seen& seen) {
          EXPECT_EQ(seen.pinpad.find("senha     inicia valor"), std::string::npos) << seen.pinpad;
        }});
}
TEST(TalvikCard, KeepsItsPasswordWhenTheNewOneIsNotRepeated) {
  GoodDay({.request = "ADM",
      .host = kRede,
      .pinpad = kMistyped,
      .steps = kOutras + "clica Alteração da Senha ; nao Senha não confere ; responde Erro na Alteracao de Senha",
      .expected = R"(
        21 ...
        answer FF Finalizado pelo Operador)"});
}

// ---- points

TEST(TalvikPoints, AreEarnedByCpf) {
  BadDays({.request = "TLV 003-000=10,00 018-000=3 106-000=1 391-001=01 392-001=10,00 393-001=2 394-001=3 391-002=02",
      .host = "240 record X 10 PONTOS@",
      .steps = "escolhe Cartao Fidelidade ; clica Confirma ; clica CPF ; digita 00000000000\r\r ; responde documento "
               "inválido ; "
               "digita 52998224725\r\r ; ve COMPROVANTE ; clica Retorna",
      .expected = R"(
        240 held 124||0|01|5|52998224725|1000|NFPAG:01:valor:1000:2-14:3;02:valor::-14:;|
        answer 00 APROVADA
        003-000 =
        018-000 = 3
        395-000 = 2
        563-000 = 0
        CNF
        confirm 240:1)",
      .survives = {"FrmImprime_Mod:1 given up"}});
}
TEST(TalvikPoints, AreTakenBackByBarCode) {
  BadDays({.request = "TLV 003-000=10,00 106-000=2 395-000=2 012-000=77 022-000=14062024",
      .steps = kLogIn + "clica Código de Barras ; digita 7890001\r\r",
      .expected = R"(
        240 held 124|ADM:15062024;103000;;;;ANA;;;|0|02|3|7890001|1000|77|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(TalvikPoints, TheirBalanceNeedsTheCard) {
  BadDays({.request = "TLV 003-000=10,00 395-000=2",
      .pinpad = kTarja,
      .steps = "clica Consulta Saldo ; clica Magnético",
      .expected = R"(
        240 held 124||0|03|1|<track 2>|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 240:1)"});
}

const std::string kRedeems = "TRN 003-000=10,00 542-000=124 563-000=92 541-001=A 541-002=B",
                  kShown = "240 record X RESGATE@";

TEST(TalvikPoints, ARedemptionThatCannotBePrintedStands) {
  GoodDay({.request = kRedeems + " 106-000=4",
      .host = kShown,
      .pinpad = kTarja,
      .steps = "clica Magnético ; ve Número de Pontos ; digita \r\r ; responde Pontos inválido ; digita 500\r\r ; ve "
               "COMPROVANTE ; clica Retorna",
      .expected = R"(
        240 held 124||0|04|1|<track 2>|1000|500|PRODX:codbar=A<#>codbar=B;|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(TalvikPoints, ARedemptionWhoseReceiptIsNotWantedIsUndone) {
  GoodDay({.request = kRedeems + " 353-000=500",
      .host = kShown,
      .pinpad = kTarja,
      .steps = "clica Resgate ; clica Magnético ; ve COMPROVANTE ; clica Retorna",
      .expected = R"(
        240 held 124||0|04|1|<track 2>|1000|500|PRODX:codbar=A<#>codbar=B;|
        undo 240:1
        answer FF Finalizado pelo Operador)"});
}
TEST(TalvikPoints, AListWithAGapIsRefused) {
  GoodDay({.request = "TLV 003-000=10,00 106-000=1 395-000=1 391-001=01 391-003=02",
      .expected = "answer 255 Código do Produto inválido"});
  GoodDay({.request = kRedeems + " 541-004=D 106-000=4 353-000=500",
      .pinpad = kTarja,
      .steps = "clica Magnético",
      .expected = "answer FF Código do Produto inválido"});
}
TEST(TalvikPoints, NothingIsSentWithoutAnOperationOrItsOperator) {
  GoodDay({.request = "TLV 106-000=5", .expected = "answer FF Tipo de operação não definido"});
  GoodDay({.request = "TLV",
      .steps = "clica Cancelamento ; ve Autorização ; clica 9",
      .expected = "answer FF Finalizado pelo Operador"});
}
