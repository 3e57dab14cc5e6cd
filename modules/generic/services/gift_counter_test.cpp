// Gift cards are consulted, paid and activated: all that were accepted, or none and nothing is charged.
#include "modules/generic/services/service_cases.h"

const std::string kTwoCards =
    " 541-001=6001 541-002=6002 366-001=11 366-002=12 367-001=789001 367-002=789002 130-001=10,00 130-002=25,00";
const std::string kBothAccepted =
    "247:1-2 field 1382 31 ; 247:1 record Q 008000000001000 ; 247:2 record Q 008000000002500 ; ";
const std::string kWithFees = kBothAccepted + "247:1 field 1403 300 ; 247:2 field 1403 200";
const std::string kConsultBoth = "sim mais cartões ; nao mais cartões ; ";

// A card whose consultation fails is not paid for: it is consulted again, or left out.
TEST(GenericGift, TwoCardsPaidByDebitCard) {
  BadDays({.request = "S31 106-000=1 018-000=3" + kTwoCards,
      .host = kWithFees + " ; 32 record I DEBITO ; 247:3 record I ATIVADOS",
      .steps = kConsultBoth + "clica Débito",
      .expected = R"(
        247 ||10|11|3|6001|1000|789001|0|
        247 ||10|12|3|6002|2500|789002|0|
        21 ||1|<track 2>||3500|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        32 held 0299||3500|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        247 held 0031||6||2|3|6001|1000|300||3|6002|2500|200|||NFPAG:2:3500|
        answer 00 APROVADA
        018-000 = 1
        029-001 = DEBITO
        029-002 = ATIVADOS
        130-001 = 1000
        130-002 = 2500
        198-000 = 3500
        365-002 = 31
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;
        confirm 247:3 |||DPCHIP:07040<chip 2>;)",
      .held = 2,
      .survives = {"247:1 ...", "247:2 ..."},
      .then = [](const Seen& seen) { EXPECT_NE(seen.pinpad.find("R$ 5,00"), std::string::npos); }});
}
TEST(GenericGift, TheCustomerRefusesTheFee) {
  GoodDay({.request = "S31 106-000=1" + kTwoCards,
      .host = kWithFees,
      .pinpad = "confirma st=8",
      .steps = kConsultBoth + "clica Débito ; sim Cancelada ; clica Retorna",
      .expected = R"(
        247 ||10|11|3|6001|1000|789001|0|
        247 ||10|12|3|6002|2500|789002|0|
        21 ...
        32 held 0299||3500|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        undo 32:1
        answer FF Finalizado pelo Operador)"});
}
TEST(GenericGift, NoMeansOfPaymentIsChosen) {
  GoodDay({.request = "S31 106-000=1" + kTwoCards,
      .host = kBothAccepted,
      .steps = kConsultBoth + "clica Encerra",
      .expected = R"(
        247 ||10|11|3|6001|1000|789001|0|
        247 ||10|12|3|6002|2500|789002|0|
        answer FF Finalizado pelo Operador
        243-000 =
        382-000 =)"});
}
TEST(GenericGift, ThePosHearsTheFeeOfTheCardThatPays) {
  GoodDay({.request = "S31 106-000=1" + kTwoCards,
      .host = kBothAccepted + "21 field 10148 101 ; 21 field 10120 1000",
      .steps = kConsultBoth + "clica Débito ; digita 200\r\r",
      .expected = R"(
        247 ||10|11|3|6001|1000|789001|0|
        247 ||10|12|3|6002|2500|789002|0|
        21 ...
        32 held 0299||3500|<track 2>|<pin 1234>24|200|...
        247 held ...
        answer 00 APROVADA
        256-000 = 200
        CNF
        confirm 32:1 ...
        confirm 247:3 ...)",
      .held = 2});
}
TEST(GenericGift, APartOfWhatTheCustomerHasPaidActivatesNothing) {
  GoodDay({.request = "S31 106-000=1" + kTwoCards,
      .host = kBothAccepted + "247:3 record Q 010000000000500",
      .steps = kConsultBoth + "clica Dinheiro",
      .expected = R"(
        247 ...
        247 ...
        247 held 0031||6||2|3|6001|1000|0||3|6002|2500|0|||NFPAG:0:3500|
        undo 247:3 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(GenericGift, ACardThatIsLeftOutIsNotToldAsActivated) {
  GoodDay({.request = "S31 106-000=1 003-000=35,00" + kTwoCards,
      .host = kBothAccepted,
      .steps = "nao mais cartões ; clica Dinheiro",
      .expected = R"(
        247 ||10|11|3|6001|1000|789001|0|
        247 held 0031||6||1|3|6001|1000|0|||NFPAG:0:1000|
        answer 00 APROVADA
        003-000 = 1000
        108-000 = 1
        130-001 = 1000
        130-002 =
        367-002 =
        541-001 = 6001
        541-002 =
        CNF
        confirm 247:2)"});
}
TEST(GenericGift, TheNextCardFollowsOneThatTheHostRefuses) {
  GoodDay({.request = "S31 106-000=1" + kTwoCards,
      .host = "247:1 refuse 14 CARTAO JA ATIVO ; 247:2 field 1382 31 ; 247:2 record Q 008000000002500",
      .steps = "responde CARTAO JA ATIVO ; sim mais cartões ; nao mais cartões ; clica Dinheiro",
      .expected = R"(
        247 ||10|11|3|6001|1000|789001|0|
        247 ||10|12|3|6002|2500|789002|0|
        247 held 0031||6||1|3|6002|2500|0|||NFPAG:0:2500|
        answer 00 APROVADA
        541-001 = 6002
        541-002 =
        CNF
        confirm 247:3)"});
}
TEST(GenericGift, TheNewActivationHasEveryCard) {
  GoodDay({.settings = "ClienteTrn.ini [Gift] NovaAtivacao=1",
      .request = "S31 106-000=1" + kTwoCards,
      .host = kBothAccepted,
      .steps = kConsultBoth + "clica Dinheiro",
      .expected = R"(
        247 ||11|11|3|6001|1000|789001|0|
        247 ||11|12|3|6002|2500|789002|0|
        247 held 0031||7||2|3|6001|11|789001|1000|0||3|6002|12|789002|2500|0|||NFPAG:0:3500|
        answer 00 APROVADA
        CNF
        confirm 247:3)"});
}
TEST(GenericGift, ACardIsReadByItsStripe) {
  GoodDay({.request = "S31 106-000=2 003-000=10,00",
      .host = kBothAccepted,
      .pinpad = kStripeCard,
      .steps = "clica Magnético ; nao mais cartões",
      .expected = R"(
        21 ||1|<track 2>||1000|CREDITO TESTE||00|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|
        247 0299||10||1|<track 2>|||1|
        247 held 0031||6||1|1|<track 2>|1000|0||||
        answer 00 APROVADA
        CNF
        confirm 247:2)"});
}
// A card is asked about without the amount, network and product of the one before, also the one that pays.
TEST(GenericGift, ACardThatIsReadTellsNothingOfTheSale) {
  GoodDay({.request = "S31 106-000=1",
      .host = kBothAccepted + "21:1-2 product 03 0007 PRESENTE",
      .pinpad = std::string(kStripeCard) + " ; " + kStripeCard + " t2=6001000000000002=9912 ; cartao",
      .steps = "clica Magnético ; sim mais cartões ; clica Magnético ; nao mais cartões ; clica Débito",
      .expected = R"(
        21 ||1|<track 2>|||CREDITO TESTE||00|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|
        247 0299||10||1|<track 2>|||1|
        21 ||1|<track 2>|||CREDITO TESTE||00|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|
        247 0299||10||1|<track 2>|||1|
        21 ||1|<track 2>||3500|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        32 held 0299||3500|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        247 held 0031||6||2|1|<track 2>|1000|0||1|<track 2>|2500|0|||NFPAG:2:3500|
        answer 00 APROVADA
        003-000 = 3500
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;
        confirm 247:3 |||DPCHIP:07040<chip 2>;)",
      .held = 2});
}
// The operator reads the first card once more in place of the second one: it must not be paid for twice.
TEST(GenericGift, ACardTwiceIsLeftOut) {
  GoodDay({.request = "S31 106-000=1 366-001=11 366-002=12 130-001=10,00 130-002=25,00",
      .host = kBothAccepted,
      .steps = "clica 4 - Código ; digita 6001000000001\r\r ; sim mais cartões ; clica 4 - Código ; "
               "digita 6001000000001\r\r ; responde já consultado ; nao mais cartões ; clica Débito",
      .expected = R"(
        247 ||10|11|5|6001000000001|1000||0|
        21 ...
        32 held 0299||1000|...
        247 held 0031||6||1|5|6001000000001|1000|0|||NFPAG:2:1000|
        answer 00 APROVADA
        198-000 = 1000
        CNF
        confirm ...
        confirm ...)",
      .held = 2});
}
TEST(GenericGift, NoTwelfthCardIsOffered) {
  std::string cards, steps, expected;
  for (int i = 1; i <= 12; ++i) cards += " 541-" + std::to_string(1000 + i).substr(1) + "=" + std::to_string(6000 + i);
  for (int i = 1; i <= 10; ++i) steps += "sim mais cartões ; ";
  for (int i = 1; i <= 11; ++i) expected += "247 ...\n";
  GoodDay({.request = "S31 106-000=1" + cards,
      .host = "247 field 1382 31 ; 247 record Q 008000000001000",
      .steps = steps + "clica Dinheiro",
      .expected = expected + R"(247 held ...
        answer 00 APROVADA
        108-000 = 11
        198-000 = 11000
        CNF
        confirm 247:12)"});
}
TEST(GenericGift, AValueThatIsGivenUpIsNoCard) {
  GoodDay({.request = "S31 106-000=2 375-001=1",
      .host = "247 field 1383 1000 ; 247 field 1384 5000",
      .steps = "clica 4 - Código ; digita 6001000000001\r\r ; responde Fornecedor Inválido ; digita 11\r\r ; ve Valor "
               "Mínimo ; clica Retorna ; nao mais cartões",
      .expected = R"(
        247 ||10|11|5|6001000000001|||1|
        answer FF Finalizado pelo Operador)"});
}
TEST(GenericGift, EverybodyHearsWhyTheOnlyCardIsRefused) {
  const std::string refused = "247 refuse 05 CARTAO JA ATIVO", read = "clica 4 - Código ; digita 6001000000001\r\r ; ";
  GoodDay({.settings = "ClienteTrn.ini [BOTOES_HABILITADOS] btTrnEspeciais=1 ; btAtivacaoGiftCard=1",
      .request = "ADM 543-000=4 366-001=11",
      .host = refused,
      .steps = "clica Outras ; clica Especiais ; " + read + "responde CARTAO JA ATIVO ; nao mais cartões",
      .expected = "247 ||10||5|6001000000001||||\nanswer 05 CARTAO JA ATIVO"});
  GoodDay({.request = "S31 106-000=2 541-001=6001 366-001=11",
      .host = refused,
      .steps = "responde CARTAO JA ATIVO ; nao mais cartões",
      .expected = "247 ||10|11|3|6001|||1|\nanswer 05 CARTAO JA ATIVO"});
}
TEST(GenericGift, OneSupplierAndASecondCardWithoutAValue) {
  GoodDay({.settings = "ClienteTrn.ini [BOTOES_HABILITADOS] btTrnEspeciais=1 ; btAtivacaoGiftCard=1",
      .request = "ADM 543-000=4 366-001=11",
      .host = "247:1 field 1382 31 ; 247:1 field 1383 1000 ; 247:1 field 1384 5000",
      .steps = "clica Outras ; clica Especiais ; clica 4 - Código ; digita 6001000000001\r\r ; digita 2000\r\r ; sim "
               "mais cartões ; "
               "clica 4 - Código ; digita 6001000000002\r\r ; responde não aceito ; nao mais cartões",
      .expected = R"(
        247 ||10||5|6001000000001||||
        247 ||10||5|6001000000002||||
        247 held 0031||6||1|5|6001000000001|2000|0|0|||
        answer 00 APROVADA
        CNF
        confirm 247:3)"});
}

// ---- CiaGroup

TEST(GenericCiaGroup, AVirtualCard) {
  BadDays({.request = "S38 106-000=1 003-000=50,00", .expected = R"(
        240 held 234||01|5000|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericCiaGroup, AVirtualCardOfASmallerValueIsNone) {
  GoodDay({.request = "S38 106-000=1 003-000=50,00", .host = "240 record Q 010000000003000", .expected = R"(
        240 held 234||01|5000|
        undo 240:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(GenericCiaGroup, GoodsAreReturned) {
  BadDays({.request = "S38 003-000=50,00",
      .host = "21 record 4 78 ; 21 record 5 GIFT:1",
      .pinpad = kStripeCard,
      .steps = "clica Devolução",
      .expected = R"(
        21 ...
        240 held 0299||03|1|<track 2>|5000|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericCiaGroup, ACardIsDisabled) {
  GoodDay({.request = "S38 106-000=4 003-000=1,00",
      .host = "21 record 4 79 ; 21 record 5 GIFT:1",
      .pinpad = kStripeCard,
      .expected = R"(
        21 ...
        240 held 0299||04|1|<track 2>|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericCiaGroup, ACancellation) {
  BadDays({.request = "S38 106-000=2" + kSaleOfYesterday,
      .host = "21 record 4 77 ; 21 record 5 GIFT:1",
      .pinpad = kStripeCard,
      .steps = "digita \r\r ; responde Original Inválida ; escolhe Compra Gift ; clica Confirma",
      .expected = R"(
        21 ...
        240 held 0299||02|1|<track 2>|1000|77|14062024|
        answer 00 APROVADA
        543-000 = 2
        CNF
        confirm 240:1)"});
}
TEST(GenericCiaGroup, WhatTheHostDoesNotAllow) {
  GoodDay({.request = "S38 106-000=3 003-000=1,00",
      .host = "21 record 4 77 ; 21 record 5 GIFT:1",
      .pinpad = kStripeCard,
      .expected = R"(
        21 ...
        answer FF Trn. Negada pelo Trivo)"});
}
