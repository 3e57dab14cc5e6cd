#include "tests/counter/counter.h"

using namespace counter;

const std::string kHost = "21 network 0905 ; 21 without R ; ", kSale = "CRT 003-000=90,00",
                  kLogIn = "ve Autorização ; digita ANA\r\r\r ; ", kDebit = "clica Débito ; ";
static std::string Brand(char brand) { return kHost + "21 record 1 09050000" + brand + std::string(46, '0') + " ; "; }

const Case kCredit = {
    .request = kSale + " 018-000=1", .host = kHost, .steps = "clica Crédito ; clica Venda", .expected = R"(
        21 ...
        56 held 0905||1|4|<track 2>|9000|1|||0|||||
        answer 00 APROVADA
        CNF
        confirm 56:1)"};

TEST(Dorvin, Credit) { BadDays(kCredit); }
TEST(Dorvin, AMaximumOfZeroInstalmentsIsNone) {
  for (std::string instalments : {"1", "3"})
    GoodDay({.request = kSale + " 018-000=" + instalments,
        .host = kHost + "21 field 10119 00",
        .steps = kCredit.steps,
        .expected = "21 ...\n56 held 0905||1|4|<track 2>|9000|" + instalments +
                    "|...\nanswer 00 APROVADA\n018-000 = " + instalments + "\nCNF\nconfirm 56:1"});
}
TEST(Dorvin, CreditIsCancelled) {
  BadDays({.before = {kCredit},
      .request = "CNC 003-000=90,00 012-000={012-000}",
      .host = kHost,
      .steps = kLogIn + "clica Crédito ; digita \r16062024\r\r ; responde ERRO: Data inválida ; digita 15062024\r\r",
      .expected = R"(
        21 ...
        54 held 0905||<track 2>|9000|000001<04>1506||
        answer 00 APROVADA
        CNF
        confirm 54:1)"});
}
TEST(Dorvin, APartOfTheAmountIsNoSale) {
  GoodDay({.request = kCredit.request,
      .host = kHost + "56 record Q 010000000005000",
      .steps = kCredit.steps,
      .expected = R"(
        21 ...
        56 held 0905||1|4|<track 2>|9000|1|||0|||||
        undo 56:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(Dorvin, ADayThatDoesNotExistIsNotTakenForToday) {
  GoodDay({.request = "CNC 003-000=90,00 012-000=77 022-000=31022024",
      .host = kHost,
      .steps = kLogIn + "clica Crédito ; digita \r\r\r ; responde ERRO: Data inválida ; digita 14062024\r\r",
      .expected = R"(
        21 ...
        54 held 0905||<track 2>|9000|77<04>1406||
        answer 00 APROVADA
        CNF
        confirm 54:1)"});
}
TEST(Dorvin, TheDayOfThePosIsCancelled) {
  GoodDay({.request = "CNC 003-000=90,00 012-000=77 022-000=14062024",
      .host = kHost,
      .steps = kLogIn + "clica Crédito ; digita \r\r\r",
      .expected = R"(
        21 ...
        54 held 0905||<track 2>|9000|77<04>1406||
        answer 00 APROVADA
        CNF
        confirm 54:1)"});
}
TEST(Dorvin, FewerInstalmentsThanThePosAskedForAreNotSoldUnseen) {
  GoodDay({.request = kSale + " 018-000=3",
      .host = kHost + "21 field 10126 1000000000000000000000",
      .steps = "clica Crédito ; ve Parcelas ; clica Retorna ; clica Encerra",
      .expected = R"(
        21 ...
        answer FF Cancelada pelo operador)"});
}
TEST(Dorvin, ThePlanOfThePosIsSold) {
  auto request = kSale + " 017-000=1 018-000=3 019-001=20062024";  // but not its later day, which is for a debit
  GoodDay({.request = request, .host = kHost, .steps = "clica Crédito ; clica Venda", .expected = R"(
        21 ...
        56 held 0905||1|3|<track 2>|9000|3|||0|||||
        answer 00 APROVADA
        017-000 = 1
        019-001 =
        CNF
        confirm 56:1)"});
  GoodDay({.request = request,  // the card has only the shop's: the operator sees it
      .host = kHost + "21 field 10126 1100000000000000000000",
      .steps = "clica Crédito ; ve Tipo de Parcelamento ; clica Confirma",
      .expected = R"(
        21 ...
        56 held 0905||1|4|<track 2>|9000|3|||0|||||
        answer 00 APROVADA
        017-000 = 0
        CNF
        confirm 56:1)"});
}
TEST(Dorvin, TheOperatorChoosesWhoFinances) {
  GoodDay({.request = kSale,
      .host = kHost + "21 field 10119 12 ; 21 field 10148 001 ; 21 field 10120 1000 ; 21 record 5 CPRE:1;",
      .steps = R"(clica Crédito ; clica Venda ; digita 901\r13\r1\r12345\r\r ; responde Excede taxa
        digita 900\r\r\r\r\r ; responde Excede parcela ; digita 12\r1\r\r\r)",
      .expected = R"(
        21 ...
        56 held 0905||1|3|<track 2>|9000|12|900||0||||CAUT:12345|
        answer 00 APROVADA
        CNF
        confirm 56:1)"});
}
TEST(Dorvin, ACountOfOneDoesNotFixTheShopsPlan) {
  GoodDay({.request = kSale,
      .host = kHost + "21 field 10126 1010000000000000000000",
      .steps = "clica Crédito ; digita 12\r\r",
      .expected = R"(
        21 ...
        56 held 0905||1|3|<track 2>|9000|12|||0|||||
        answer 00 APROVADA
        CNF
        confirm 56:1)"});
}

TEST(Dorvin, TheCardIsChargedAtOnceWhereInstalmentsBeginAtTwo) {
  GoodDay({.request = kSale,
      .host = kHost + "21 field 10118 2 ; 21 field 10119 12",
      .steps = "clica Crédito ; clica Venda ; digita \r\r",
      .expected = kCredit.expected});
}

TEST(Dorvin, AnAgreementCardNeedsNoKey) {
  BadDays({.request = kSale, .host = Brand('1'), .steps = "clica Débito", .expected = R"(
        21 ...
        32 held 0905||9000|<track 2>|<pin 1234>24||||
        answer 00 APROVADA
        CNF
        confirm 32:1)"});
}
TEST(Dorvin, ARefusedPinSendsNothing) {
  GoodDay({.request = kSale,
      .host = Brand('1'),
      .pinpad = "senha st=8",
      .steps = "clica Débito ; sim Cancelada",
      .expected = R"(
        21 ...
        answer 255 Cancelada pelo operador)"});
}
TEST(Dorvin, PreDated) {
  GoodDay({.request = kSale,
      .host = Brand('0') + "21 field 10121 20240715",
      .steps = kDebit + "clica Pré-Datado ; digita 15062024\r\r ; responde Data Inválida ; digita 16072024\r\r ; "
                        "responde Excede prazo ; digita 20062024\r\r",
      .expected = R"(
        21 ...
        34 held 0905||9000|20240620|<track 2>|<pin 1234>24|0||||
        answer 00 APROVADA
        CNF
        confirm 34:1)"});
}
TEST(Dorvin, InstalmentsByTheShop) {
  auto host = Brand('0') + "21 field 10118 3 ; 21 field 10119 12 ; 21 field 10132 20";
  GoodDay({.request = kSale, .host = host, .steps = kDebit + "clica Lojista ; digita \r\r\r", .expected = R"(
        21 ...
        36 held 0905||9000|<track 2>|<pin 1234>24|2<04>20<04>3<04>0|
        answer 00 APROVADA
        CNF
        confirm 36:1)"});
  GoodDay({.request = kSale, .host = host, .steps = kDebit + "clica Lojista ; digita 4\r2\r\r", .expected = R"(
        21 ...
        38 held 0905||9000|<track 2>|<pin 1234>24|2<04>20<04>4<04>0|
        answer 00 APROVADA
        019-001 = 05072024
        CNF
        confirm 38:1)"});
}
TEST(Dorvin, InstalmentsAreAMonthApartWhereTheHostDoesNotSay) {
  for (std::string interval : {"", "21 field 10132 00"})
    GoodDay({.request = kSale,
        .host = Brand('0') + "21 field 10118 3 ; 21 field 10119 12 ; " + interval,
        .steps = kDebit + "clica Lojista ; digita 3\r2\r\r",
        .expected =
            "21 ...\n38 held ...\nanswer 00 APROVADA\n019-001 = 15072024\n019-002 = 14082024\nCNF\nconfirm 38:1"});
}
TEST(Dorvin, AQueryLeavesTheSaleAsItWasAsked) {
  GoodDay({.request = kSale,
      .host = Brand('0') + "21 record 5 NCDC:6;",
      .steps = kDebit + R"(clica Consulta CDC ; digita 4\r\r\r ; ve CONSULTA DE TESTE ; clica Retorna
        clica Parcelada CDC ; digita 7\r\r\r ; responde Excede parcela ; digita 6\r\r\r)",
      .expected = R"(
        21 ...
        39 0905||9000|<track 2>|<pin 1234>24||4|150624|||
        40 held 0905||9000|<track 2>|<pin 1234>24||6|150624|||
        answer 00 APROVADA
        CNF
        confirm 40:1)"});
}
TEST(Dorvin, TakesNoDownPaymentWithADebit) {  // whatever the POS has asked for
  GoodDay({.request = kSale + " 020-001=10,00 597-000=20,00",
      .host = Brand('0'),
      .steps = kDebit + "clica Parcelada CDC ; digita 6\r\r\r",
      .expected = R"(
        21 ...
        40 held 0905||9000|<track 2>|<pin 1234>24||6|150624|||
        answer 00 APROVADA
        020-001 =
        597-000 =
        CNF
        confirm 40:1)",
      .then = [](const Seen& seen) { EXPECT_EQ(seen.pinpad.find("11000"), std::string::npos) << seen.pinpad; }});
}
TEST(Dorvin, AQueryOfItsOwnAnswersWhenItIsPrinted) {
  auto steps = std::string("clica Outras ; clica Crédito ; digita \r\r ; ve CONSULTA DE TESTE ; ve opção desejada. ; ");
  GoodDay({.request = "ADM 003-000=90,00",
      .host = kHost,
      .steps = steps + "clica Imprime",
      .expected = R"(
        21 ...
        63 0905||1|9000|<track 2>|2|||||
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0});
  GoodDay({.request = "ADM 003-000=90,00", .host = kHost, .steps = steps + "clica Retorna", .expected = R"(
        21 ...
        63 0905||1|9000|<track 2>|2|||||
        answer FF Cancelada pelo operador)"});
}
TEST(Dorvin, WhatItDoesNotServe) {
  GoodDay({.request = kSale, .host = Brand('2'), .steps = "clica Débito", .expected = R"(
        21 ...
        answer FF Não há tratamento para Bandeira = 2 em ExecutaVenda.)"});
  GoodDay({.request = kSale,
      .host = Brand('0') + "21 field 10126 " + std::string(22, '0'),
      .steps = "clica Débito",
      .expected = R"(
        21 ...
        answer FF Transacao Nao Habilitada)"});
  GoodDay({.request = "PRE 003-000=90,00", .host = kHost, .expected = R"(
        21 ...
        answer FF Não há tratamento para essa solicitação (ExecutaPreAutorizacao))"});
}

// ---- cheques

const std::string kButton = "ClienteTrn.ini [BOTOES_HABILITADOS] btChequeGarantia=1",
                  kGuarantee = "clica Outras ; clica Garantia ; ";

TEST(Dorvin, AChequeIsGuaranteed) {
  BadDays({.settings = kButton,
      .request = "ADM 003-000=90,00",
      .host = kHost + "21 field 10148 1 ; 112 field 20020 NADA CONSTA ; 112 field 20130 1",
      .steps = kGuarantee + R"(digita \r12345678900\r1\r23\r456\r\r\r ; responde documento inválido
        digita 12345678909\r\r\r\r\r\r ; responde Cheque inválido ; digita 789\r\r ; ve CONSULTA CHEQUES ; clica Imprime)",
      .expected = R"(
        21 ||5|000000000000000000||9000|||||1||||MAID:1|
        112 held 0905||1|2|9000|2|12345678909|1|15062024|9000|2|<04>1<04>23<04>456<04>789|<pin 1234>24|
        answer 00 APROVADA
        031-000 = NADA CONSTA
        CNF
        confirm 112:1)"});
}
const std::string kPosCheque =
    "ADM 003-000=90,00 005-000=DIG:237123456780012345678901234567 007-000=11222333000181 008-000=20062024";
TEST(Dorvin, AGuaranteeNeedsAnAmount) {  // and names the network that no card has named
  GoodDay({.settings = "Modulo.ini [9999] Modulo=Modulos/Dorvin.bpl",
      .request = "CHQ 005-000=237123456780012345678901234567 007-000=11.222.333/0001-81 008-000=20062024",
      .steps = "clica Confirma ; responde Valor de transação ; digita 9000 ; clica Confirma ; clica Imprime",
      .expected = R"(
        112 held 0905||1|2|9000|1|11222333000181|1|20062024|9000|0|237123456780012345678901234567||
        answer 00 APROVADA
        003-000 = 9000
        CNF
        confirm 112:1)"});
}
TEST(Dorvin, AGuaranteeOfAPartIsNone) {
  GoodDay({.settings = kButton,
      .request = kPosCheque,
      .host = kHost + "112 record Q 010000000005000 ; 112 field 20020 GARANTIDO ; 112 field 20130 1",
      .steps = kGuarantee + "clica Confirma",
      .expected = R"(
        21 ...
        112 held ...
        undo 112:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado
        031-000 =)"});
}
TEST(Dorvin, AGuaranteeThatIsNotPrintedIsUndone) {
  GoodDay({.settings = kButton,
      .request = kPosCheque,
      .host = kHost,
      .steps = kGuarantee + "clica Confirma ; ve CONSULTA CHEQUES ; clica Retorna",
      .expected = R"(
        21 ...
        112 held 0905||1|2|9000|1|11222333000181|1|20062024|9000|1|237123456780012345678901234567||
        undo 112:1
        answer FF Cancelada pelo operador)"});
}
TEST(Dorvin, AGuaranteeIsCancelled) {
  GoodDay({.settings = kButton,
      .request = "CNC 003-000=90,00 012-000=77 033-000=1 034-000=23 036-000=456 038-000=789",
      .host = kHost,
      .steps = kLogIn + "clica Garantia ; ve CANCELAMENTO CHEQUE ; clica Confirma",
      .expected = R"(
        21 ...
        112 held 0905||0|7|2|<04>1<04>23<04>456<04>789|77|15062024|
        answer 00 APROVADA
        CNF
        confirm 112:1)"});
  GoodDay({.settings = kButton,
      .request = "CNC 003-000=90,00 005-000=237123456780012345678901234567 022-000=31022024",
      .host = kHost,
      .steps = kLogIn + "clica Garantia ; clica Confirma ; responde ERRO: Data inválida ; digita 20062024\r\r\r",
      .expected = R"(
        21 ...
        112 held 0905||0|7|0|237123456780012345678901234567||20062024|
        answer 00 APROVADA
        CNF
        confirm 112:1)"});
}
