// Gift cards are consulted, paid and activated: all of them, or none and nothing is charged.
#include "tests/counter/counter.h"

using namespace counter;

// Three products of the POS, whose cards belong to networks 246, 233 and 246 again
const std::string kThreeCards = R"(
  247:1 field 1382 246 ; 247:1 record Q 008000000002500
  247:2 field 1382 233 ; 247:2 record Q 008000000001000 ; 247:2 field 1403 50
  247:3 field 1382 246 ; 247:3 record Q 008000000000500
)";
const std::string kPaidThree =
    "GIFT 106-000=1 409-000=1 541-001=6001 541-002=6002 541-003=6003 367-001=7890000000011 367-002=7890000000022 "
    "367-003=7890000000033 366-001=11 366-002=0 366-003=33";
const std::string kPayByDebit = "responde Confirme o Valor da Taxa ; clica Débito";
const std::string kOneCard = "GIFT 106-000=2 541-001=6001 366-001=11";
const std::string kWorth25 = "247:1 field 1382 233 ; 247:1 record Q 008000000002500";
const std::string kNew = "ClienteTrn.ini [Gift] NovaAtivacao=1 ; ";
const std::string kByMenu =
    "ClienteTrn.ini [BOTOES_HABILITADOS] btTrnEspeciais=1 ; btAtivacaoGiftCard=1 ; btCancelamentoAtivacaoGiftCard=1";

// A card whose consultation is refused is left out, and is not paid for.
TEST(GiftActivation, ThreeCardsOfTwoNetworksPaidByDebitCard) {
  BadDays({.settings = kNew,
      .request = kPaidThree,
      .host = kThreeCards + R"(
        32 record I DEBITO LOJA ; 32 record I DEBITO CLIENTE ; 32 field 10170 1
        247:4 record I ZEV LOJA ; 247:4 record I ZEV CLIENTE ; 247:4 field 10170 1
        247:4 record V 000615103000000000777               AUT246                   IDENTIFICACAO24612345646
        247:5 record I OUTRA REDE ; 247:5 record A 000615103001000000888                                        IDENTIFICACAO23365432133)",
      .steps = kPayByDebit,
      .expected = R"(
        247 ||11|11|3|6001||7890000000011|1|
        247 ||11|0|3|6002||7890000000022|1|
        247 ||11|33|3|6003||7890000000033|1|
        21 ||1|<track 2>||4050|CREDITO TESTE||03|0|1|APCHIP:0|||MAID:1|DPCHIP:07032<chip 0>;|
        32 held 0299||4050|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        247 held 0246||7||2|3|6001|11|7890000000011|2500|0|1||3|6003|33|7890000000033|500|0|1||NFPAG:2:4050|
        247 held 0233||7||1|3|6002||7890000000022|1050|50|1||NFPAG:2:4050|
        answer 00 APROVADA
        108-000 = 3
        127-001 = 2500
        127-002 = 500
        127-003 = 1050
        331-001 = 000000777
        331-002 = 000000888
        366-001 = 11
        366-002 = 33
        367-001 = 7890000000011
        367-002 = 7890000000033
        367-003 = 7890000000022
        375-001 = 1
        375-002 = 1
        375-003 = 1
        385-001 = 123456
        385-002 = 654321
        386-001 = AUT246
        387-001 = IDENTIFICACAO246
        387-002 = IDENTIFICACAO233
        388-001 = 46
        388-002 = 33
        391-001 = 103000
        391-002 = 103001
        392-001 = 1506103000
        392-002 = 1506103001
        393-001 = 15062024
        393-002 = 15062024
        406-001 = 246
        406-002 = 246
        406-003 = 233
        407-001 = 0
        407-002 = 0
        407-003 = 50
        029-001 = DEBITO LOJA
        029-002 = ZEV LOJA
        029-003 = OUTRA REDE
        029-004 = ZEV CLIENTE
        029-005 = DEBITO CLIENTE
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;
        confirm 247:4 |||DPCHIP:07040<chip 2>;
        confirm 247:5 |||DPCHIP:07040<chip 2>;)",
      .held = 3,
      .survives = {"247:1 refused", "247:3 refused"}});
}
TEST(GiftActivation, TheSecondNetworkRefuses) {
  GoodDay({.request = kPaidThree, .host = kThreeCards + "247:5 refuse 05 NEGADA", .steps = kPayByDebit, .expected = R"(
        247 ||10|11|3|6001||7890000000011|1|
        247 ||10|0|3|6002||7890000000022|1|
        247 ||10|33|3|6003||7890000000033|1|
        21 ...
        32 held 0299||4050|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        247 held 0246||6||2|3|6001|2500|0|1|3|6003|500|0|1||NFPAG:2:4050|
        247 held 0233||6||1|3|6002|1050|50|1||NFPAG:2:4050|
        undo 32:1
        undo 247:4
        answer 05 NEGADA
        012-000 =
        406-001 =)"});
}
TEST(GiftActivation, ACardApprovedForLessPaysNothing) {
  GoodDay({.request = kPaidThree + " 244-000=1",
      .host = kThreeCards + "32 record Q 010000000000600",
      .steps = kPayByDebit + " ; responde Falha na realização do TEF",
      .expected = R"(
        247 ||10|11|3|6001||7890000000011|1|
        247 ||10|0|3|6002||7890000000022|1|
        247 ||10|33|3|6003||7890000000033|1|
        21 ...
        32 held 0299||4050|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        undo 32:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(GiftActivation, PaidWithACardOfThisVeryModule) {
  GoodDay({.request = "GIFT 106-000=1 541-001=6001 366-001=11",
      .host = kWorth25 + " ; 21 network 9986 ; 21 field 10148 0",
      .pinpad = "cartao tipo=00",
      .steps = "nao mais cartões ; clica Débito",
      .expected = R"(
        247 ||10|11|3|6001|||1|
        21 ...
        32 held 9986||2500|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;|
        247 held 0233||6||1|3|6001|2500|0|1||NFPAG:2:2500|
        answer 00 APROVADA
        108-000 = 1
        CNF
        confirm 32:1
        confirm 247:2)",
      .held = 2});
}
TEST(GiftActivation, ACardThatWasReadIsNotTheOneThatPays) {
  const std::string gift = "cartao tipo=00 t2=6001000000000001=9912 ; ";
  GoodDay({.request = "GIFT 106-000=1 366-001=11",
      .host = kWorth25,
      .pinpad = gift + gift + "cartao",
      .steps = "clica Magnético ; sim mais cartões ; clica Magnético ; responde já consultado ; clica Encerra ; "
               "nao mais cartões ; clica Débito",
      .expected = R"(
        247 ||10|11|1|<track 2>|||1|
        21 ...
        32 held 0299||2500|<track 2>|<pin 1234>24||||ENTRYMD:1|NUMCRP:3848673093068564;||DPCHIP:07040<chip 1>;|
        247 held 0233||6||1|1|<track 2>|2500|0|1||NFPAG:2:2500|
        answer 00 APROVADA
        CNF
        confirm 32:1 |||DPCHIP:07040<chip 2>;
        confirm 247:2 |||DPCHIP:07040<chip 2>;)",
      .held = 2,
      .then = [](const Seen& seen) {
        std::string withGiftCard;
        for (auto& body : seen.bodies) withGiftCard += body.find("6001000000000001=") != body.npos ? 'x' : '-';
        EXPECT_EQ(withGiftCard, "x--x");
      }});
}
TEST(GiftActivation, ACardTwiceIsLeftOut) {
  GoodDay({.settings = "ClienteTrn.ini [Gift] ColetaFormaEntradaDigitado=1",
      .request = "GIFT 106-000=1 541-001=60010000001 541-002=60010000001 366-001=11 366-003=12",
      .host = "247 field 1382 233 ; 247 record Q 008000000002500",
      .steps = R"(sim mais cartões ; responde já consultado ; sim mais cartões
        clica Barras Lido ; digita 60010000001\r\r ; responde já consultado ; clica Retorna
        clica Cartão Digitado ; digita 6001000000\r\r ; responde Cartão Inválido ; digita 60010000001\r\r ; responde já consultado
        digita 60010000002\r\r ; nao mais cartões ; clica Dinheiro)",
      .expected = R"(
        247 ||10|11|3|60010000001|||1|
        247 ||10|12|2|60010000002|||1|
        247 held 0233||6||2|3|60010000001|2500|0|1|2|60010000002|2500|0|1||NFPAG:0:5000|
        answer 00 APROVADA
        108-000 = 2
        CNF
        confirm 247:3)"});
}
TEST(GiftActivation, ARefusedCardIsLeftOut) {
  GoodDay({.request = "GIFT 106-000=2 409-000=1 541-001=6001 541-002=6002 367-001=1 367-002=2 366-001=11 366-002=12 "
                      "375-002=1 127-002=2500",
      .host = "247:1 refuse 05 CARTAO BLOQUEADO ; 247:2 record Q 029131:233 ; 247:3 record Q 043DOC77;X",
      .steps = "responde CARTAO BLOQUEADO",
      .expected = R"(
        247 ||10|11|3|6001||1|1|
        247 ||10|12|3|6002|2500|2|0|
        247 held 0233||6||1|3|6002|2500|0|0|||
        answer 00 APROVADA
        108-000 = 1
        127-001 = 2500
        367-001 = 2
        367-002 =
        541-001 = DOC77
        541-002 =
        CNF
        confirm 247:3)"});
}

TEST(GiftActivation, ThePosHearsTheValueOfTheCardsAndNotItsOwnAmount) {
  GoodDay({.request = kOneCard + " 003-000=99,00", .host = kWorth25, .steps = "nao mais cartões", .expected = R"(
        247 ||10|11|3|6001|||1|
        247 held 0233||6||1|3|6001|2500|0|1|||
        answer 00 APROVADA
        003-000 = 2500
        CNF
        confirm 247:2)"});
}
TEST(GiftActivation, TheNetworkOfAnEarlierCardIsNotThisOnes) {  // a POS may send its last answer along
  GoodDay({.request = kOneCard + " 382-000=0246 403-001=5,00",
      .host = kWorth25,
      .steps = "nao mais cartões",
      .expected = R"(
        247 ||10|11|3|6001|||1|
        247 held 0233||6||1|3|6001|2500|0|1|||
        answer 00 APROVADA
        CNF
        confirm 247:2)"});
}
TEST(GiftActivation, AListOfThePosWithAGapActivatesNothing) {
  GoodDay({.request = "GIFT 106-000=2 409-000=1 541-001=6001 541-002=6002 367-001=1 367-003=2",
      .expected = "answer FF Lista de produtos incorreta"});
}
TEST(GiftActivation, AfterAnAcceptedConsultationGivingUpIsARefusal) {
  const struct {
    const char *host, *pinpad, *steps;
  } cases[] = {
      {"247 record Q 0082500 ; 247 field 1198 2500 ; 247 field 1403 500", "confirma tecla=13",
          "responde Confirme o Valor da Taxa ; sim Operação Cancelada"},
      {"247 record Q 057F000000001000000000005000", "", "ve 50,00 ; clica Retorna"},
      {"247 record Q 057V990000000010000000", "", "ve 10,00 ; clica Retorna"},  // fewer values than it says
      {"247 record Q 057V", "", "responde não aceito"},                         // and no value at all
  };
  for (auto& c : cases)
    GoodDay({.request = kOneCard + " 243-000=5,00",  // that was the last customer's card
        .host = c.host,
        .pinpad = c.pinpad,
        .steps = c.steps,
        .expected = R"(
        247 ||10|11|3|6001|||1|
        answer FF Finalizado pelo Operador
        198-000 =
        243-000 =
        382-000 =
        403-000 =)"});
}

TEST(GiftActivation, EverybodyHearsWhyTheOnlyCardIsRefused) {
  const std::string refused = "247 refuse 05 CARTAO JA ATIVO";
  GoodDay({.settings = kByMenu,
      .request = "ADM",
      .host = refused,
      .pinpad = "cartao tipo=00",
      .steps = R"(clica Outras ; clica Especiais ; clica com Pagamento ; clica Magnético ; digita 7890000000011\r\r
        responde CARTAO JA ATIVO)",
      .expected = "247 ||10||1|<track 2>||7890000000011|0|\nanswer 05 CARTAO JA ATIVO"});
  GoodDay({.request = kOneCard,
      .host = refused,
      .steps = "responde CARTAO JA ATIVO ; nao mais cartões",
      .expected = "247 ||10|11|3|6001|||1|\nanswer 05 CARTAO JA ATIVO"});
}

TEST(GiftActivation, OneSupplierWithAValueOfTheOperator) {
  BadDays({.settings = kByMenu,
      .request = "ADM",
      .host = "247:1 field 1382 233 ; 247:1 record Q 057F000000001000000000005000 ; 247:1 field 1403 500",
      .pinpad = "cartao tipo=00",
      .steps = R"(clica Outras ; clica Especiais ; clica com Pagamento ; clica Magnético ; digita 7890000000011\r\r
        digita 999\r\r ; responde 10,00 e  R$ 50,00 ; digita 2000\r\r ; responde Confirme o Valor da Taxa ; clica Dinheiro)",
      .expected = R"(
        247 ||10||1|<track 2>||7890000000011|0|
        247 held 0233||6||1|1|<track 2>|2500|500|0||NFPAG:0:2500|
        answer 00 APROVADA
        108-000 = 1
        CNF
        confirm 247:2)",
      .then = [](const Seen& seen) { EXPECT_NE(seen.pinpad.find("R$ 5,00"), std::string::npos) << seen.pinpad; }});
}
TEST(GiftActivation, ByUnitCodeAtAFixedValue) {
  GoodDay({.settings = kNew + "ColetaFormaEntradaEAN13CodUnitario=1",
      .request = "GIFT 106-000=2",
      .host = "247:1 field 1382 233 ; 247:1 record Q 057V02000000001000000000005000",
      .steps =
          R"(clica Código Unitário ; digita 789000000001\r1234567\r\r ; responde Código Unitário inválido ; digita 12345678\r\r
        digita \r\r ; escolhe 50,00 ; clica Confirma ; nao mais cartões)",
      .expected = R"(
        247 ||11||5|12345678||789000000001|1|
        247 held 0233||7||1|5|12345678||789000000001|5000|0|1|||
        answer 00 APROVADA
        108-000 = 1
        CNF
        confirm 247:2)"});
}
TEST(GiftActivation, AFixedValueOfZeroIsNotOffered) {
  GoodDay({.settings = kNew + "ColetaFormaEntradaEAN13CodUnitario=1",
      .request = "GIFT 106-000=2",
      .host = "247:1 field 1382 233 ; 247:1 record Q 057V02000000000000000000005000",
      .steps = R"(clica Código Unitário ; digita 789000000001\r12345678\r\r
        digita \r\r ; sem  0,00 ; ve 50,00 ; clica Confirma ; nao mais cartões)",
      .expected = "247 ...\n247 held 0233||7||1|5|12345678||789000000001|5000|0|1|||\nanswer 00 APROVADA\nCNF\n"
                  "confirm 247:2"});
}
TEST(GiftActivation, AValueOfZeroIsAskedFor) {
  GoodDay({.request = kOneCard,
      .host = "247:1 field 1382 233 ; 247:1 field 1383 1000 ; 247:1 field 1384 5000 ; 247:1 record Q 008000000000000",
      .steps = R"(digita 2000\r\r ; nao mais cartões)",
      .expected = "247 ...\n247 held 0233||6||1|3|6001|2000|0|1|||\nanswer 00 APROVADA\nCNF\nconfirm 247:2"});
}
TEST(GiftActivation, TheSecondCardHasAValueOfItsOwn) {
  GoodDay({.settings = kNew + "ColetaFormaEntradaEAN13CodUnitario=1",
      .request = "GIFT 106-000=2 366-001=11 366-002=12 375-001=1 375-002=1 127-001=25,00 127-002=50,00",
      .host = "247 field 1382 233",
      .steps = R"(clica Código Unitário ; digita 789000000001\r12345678\r\r ; sim mais cartões
        clica Código Unitário ; digita 789000000002\r22345678\r\r ; nao mais cartões)",
      .expected = R"(
        247 ||11|11|5|12345678|2500|789000000001|0|
        247 ||11|12|5|22345678|5000|789000000002|0|
        247 held 0233||7||2|5|12345678|11|789000000001|2500|0|0||5|22345678|12|789000000002|5000|0|0|||
        answer 00 APROVADA
        CNF
        confirm 247:3)"});
  GoodDay({.settings = kNew + "ColetaFormaEntradaEAN13CodUnitario=1",  // and one more than the POS has listed
      .request = "GIFT 106-000=2 366-001=11 366-002=12 375-001=1 375-002=1 127-001=25,00 127-002=50,00",
      .host = "247 field 1382 233 ; 247:3 record Q 008000000003000",
      .steps = R"(clica Código Unitário ; digita 789000000001\r12345678\r\r ; sim mais cartões
        clica Código Unitário ; digita 789000000002\r22345678\r\r ; sim mais cartões
        clica Código Unitário ; digita 789000000003\r32345678\r\r ; digita 13\r\r ; nao mais cartões)",
      .expected = R"(
        247 ||11|11|5|12345678|2500|789000000001|0|
        247 ||11|12|5|22345678|5000|789000000002|0|
        247 ||11|13|5|32345678||789000000003|1|
        247 held ...|32345678|13|789000000003|3000|0|1|||
        answer 00 APROVADA
        CNF
        confirm 247:4)"});
  GoodDay({.settings = kNew + "ColetaFormaEntradaEAN13CodUnitario=1",  // of one supplier, and again one more
      .request = "GIFT 106-000=2 366-001=11 375-001=1 127-001=25,00 127-002=50,00",
      .host = "247 field 1382 233 ; 247:3 record Q 008000000003000",
      .steps = R"(clica Código Unitário ; digita 789000000001\r12345678\r\r ; sim mais cartões
        clica Código Unitário ; digita 789000000002\r22345678\r\r ; sim mais cartões
        clica Código Unitário ; digita 789000000003\r32345678\r\r ; nao mais cartões)",
      .expected = R"(
        247 ||11|11|5|12345678|2500|789000000001|0|
        247 ||11|11|5|22345678|5000|789000000002|0|
        247 ||11|11|5|32345678||789000000003|0|
        247 held ...
        answer 00 APROVADA
        CNF
        confirm 247:4)"});
  GoodDay({.request = "GIFT 106-000=2 541-001=6001 366-001=11 541-002=6002 366-002=11",
      .host = "247:1-2 record Q 029131:246 ; 247:1 field 1198 3000 ; 247:2 record Q 008000000005000",
      .steps = "sim mais cartões ; nao mais cartões ; clica Dinheiro",
      .expected = R"(
        247 ...
        247 ...
        247 held 0246||6||2|3|6001|3000|0|1|3|6002|5000|0|1||NFPAG:0:8000|
        answer 00 APROVADA
        CNF
        confirm 247:3)"});
}
// The next card may be another one of that product, or the next product's.
TEST(GiftActivation, ByUnitCodeARefusedCardLeavesTheOthersOnlyWhatThePosSaysOfAll) {
  const std::string once = "366-001=11 375-001=1 127-001=25,00", each = "366-001=11 366-002=11 375-001=1 375-002=1 ";
  for (auto& [lines, value] : {std::pair(once, std::string("2500")), {each + "127-001=25,00 127-002=25,00", "2500"},
           {once + " 127-002=50,00", ""}, {each + "127-001=25,00 127-002=50,00", ""}})
    for (const std::string refused : {"clica Código Unitário ; digita 789000000001\\r12345678\\r\\r",
             "clica Barras Lido ; digita 60010000001\\r\\r"})
      GoodDay({.settings = kNew + "ColetaFormaEntradaEAN13CodUnitario=1",
          .request = "GIFT 106-000=2 " + lines,
          .host = "247 field 1382 233 ; 247:1 refuse 05 JA ATIVO" +
                  std::string(value.empty() ? " ; 247:2-3 record Q 008000000003000" : ""),
          .steps = refused + R"( ; responde JA ATIVO ; sim mais cartões
            clica Código Unitário ; digita 789000000001\r22345678\r\r ; sim mais cartões
            clica Código Unitário ; digita 789000000002\r32345678\r\r ; nao mais cartões)",
          .expected = "247 ...\n247 ||11|11|5|22345678|" + value + "|789000000001|0|\n247 ||11|11|5|32345678|" + value +
                      "|789000000002|0|\n247 held ...\nanswer 00 APROVADA\nCNF\nconfirm 247:4"});
  // And where the host names no value, nothing is activated. That of one product is not that of all.
  for (auto& [network, line] : {std::pair("233", ""), {"246", ""}, {"246", " 198-000=25,00"}})
    GoodDay({.settings = kNew + "ColetaFormaEntradaEAN13CodUnitario=1",
        .request = "GIFT 106-000=1 " + once + " 127-002=50,00" + line,
        .host = std::string("247:1 refuse 05 JA ATIVO ; 247:2 record Q 029131:") + network,
        .steps = R"(clica Código Unitário ; digita 789000000001\r12345678\r\r ; responde JA ATIVO ; sim mais cartões
          clica Código Unitário ; digita 789000000002\r22345678\r\r ; responde não aceito)",
        .expected = "247 ...\n247 ||11|11|5|22345678||789000000002|0|\nanswer FF Finalizado pelo Operador"});
}
// The POS has listed one card, which is refused. What it says of all together is not the value of another.
TEST(GiftActivation, InPlaceOfARefusedCardAnotherNeedsAValueOfItsHost) {
  for (const std::string network : {"233", "246"})
    for (const std::string total : {"", " 198-000=75,00"})
      GoodDay({.request = "GIFT 106-000=2 366-001=11 375-001=1 127-001=25,00" + total,
          .host = "247:1 refuse 05 JA ATIVO ; 247:2 record Q 029131:" + network,
          .steps = R"(clica Barras Lido ; digita 60010000001\r\r ; responde JA ATIVO ; sim mais cartões
            clica Barras Lido ; digita 60010000002\r\r ; digita 11\r\r ; responde não aceito)",
          .expected = "247 ||10|11|3|60010000001|2500||0|\n247 ||10|11|3|60010000002|||1|\n"
                      "answer FF Finalizado pelo Operador"});
}
// The POS sends back the list of the last customer, who has bought one card. This one buys two.
TEST(GiftActivation, ZevsCardBesideTheListNeedsNone) {
  GoodDay({.request = "GIFT 106-000=2 198-000=30,00 366-001=11 375-001=1 127-001=30,00",
      .host = "247 record Q 029131:246",
      .steps = R"(clica Barras Lido ; digita 60010000001\r\r ; sim mais cartões
        clica Barras Lido ; digita 60010000002\r\r ; digita 11\r\r ; nao mais cartões ; clica Dinheiro)",
      .expected = "247 ...\n247 ...\n247 held ...|60010000001|3000|0|0|3|60010000002|3000|0|1||NFPAG:0:6000|\n"
                  "answer 00 APROVADA\nCNF\nconfirm 247:3"});
}
// The POS names what both cards cost together. What each is worth says the host, or else the operator.
TEST(GiftActivation, ZevsCardsAreNotEachWorthTheTotal) {
  const std::string zev = "247:1-2 record Q 029131:246 ; ", listed = " 375-001=1 375-002=1 127-001=30,00 127-002=50,00";
  const struct {
    std::string lines, host, steps;
  } cases[] = {
      {"", zev + "247:1 field 1198 3000 ; 247:2 field 1198 5000", "sim mais cartões ; nao mais cartões"},
      {listed, zev,
          R"(ve 600100*0001 ; escolhe 30,00 ; clica Confirma ; sim mais cartões
            ve 600100*0002 ; escolhe 50,00 ; clica Confirma ; nao mais cartões)"},
  };
  for (auto& c : cases)
    GoodDay({.request =
                 "GIFT 106-000=2 198-000=8000 541-001=60010000001 541-002=60010000002 366-001=11 366-002=11" + c.lines,
        .host = c.host,
        .steps = c.steps + " ; clica Dinheiro",
        .expected = R"(
          247 ...
          247 ...
          247 held 0246||6||2|3|60010000001|3000|...|3|60010000002|5000|...|NFPAG:0:8000|
          answer 00 APROVADA
          198-000 = 8000
          CNF
          confirm 247:3)"});
}
// The POS keeps one table of lines, and sends back what the host has said of the last customer's card.
TEST(GiftActivation, ZevsNextCardHasAValueOfItsOwn) {
  const Case first{.request = kOneCard,
      .host = "247:1 record Q 029131:246 ; 247:1 field 1198 3000",
      .steps = "nao mais cartões ; clica Dinheiro",
      .expected = "247 ...\n247 held ...\nanswer 00 APROVADA\n198-000 = 3000\nCNF\nconfirm 247:2"};
  GoodDay({.before = {first},
      .request = kOneCard + " 198-000={198-000}",
      .host = "247:1 record Q 029131:246 ; 247:1 field 1198 5000",
      .steps = "nao mais cartões ; clica Dinheiro",
      .expected = "247 ...\n247 held 0246||6||1|3|6001|5000|...\nanswer 00 APROVADA\n198-000 = 5000\nCNF\n"
                  "confirm 247:2"});
}
// The POS sends the list of its last answer along and names today's value besides, or the other way round. Enter alone
// takes neither.
TEST(GiftActivation, WhatZevsCardIsWorthSaysTheOperatorWhereThePosSaysTwoValues) {
  const std::string zev = "247 record Q 029131:246", pays = "nao mais cartões ; clica Dinheiro";
  const Case first{.request = kOneCard + " 198-000=30,00",
      .host = zev,
      .steps = pays,
      .expected = "247 ...\n247 held ...|3000|...\nanswer 00 APROVADA\nCNF\nconfirm 247:2"};
  for (const std::string now :
      {" 375-001={375-001} 127-001={127-001} 198-000=50,00", " 375-001=1 127-001=50,00 198-000={198-000}"})
    GoodDay({.before = {first},
        .request = kOneCard + now,
        .host = zev,
        .steps = "clica Confirma ; responde Valor de transação ; escolhe 50,00 ; clica Confirma ; " + pays,
        .expected = "247 ...\n247 held 0246||6||1|3|6001|5000|...\nanswer 00 APROVADA\nCNF\nconfirm 247:2"});
}
// The POS has listed one card, and says the same value of all.
TEST(GiftActivation, InPlaceOfARefusedCardZevsNextOneIsWorthWhatThePosSaysOfBoth) {
  GoodDay({.request = "GIFT 106-000=2 366-001=11 375-001=1 127-001=25,00 198-000=2500",
      .host = "247:1 refuse 05 JA ATIVO ; 247:2 record Q 029131:246",
      .steps = R"(clica Barras Lido ; digita 60010000001\r\r ; responde JA ATIVO ; sim mais cartões
        clica Barras Lido ; digita 60010000002\r\r ; digita 11\r\r ; nao mais cartões ; clica Dinheiro)",
      .expected = "247 ...\n247 ...\n247 held ...|60010000002|2500|...\nanswer 00 APROVADA\nCNF\nconfirm 247:3"});
}
// It names there what each card is worth, where the host leaves that open. A total in its place would grow each time.
TEST(GiftActivation, ThePosGetsBackWhatItSaysOfEachOfZevsCards) {
  const std::string two = "GIFT 106-000=2 541-001=6001 541-002=6002 366-001=11 366-002=11 198-000=";
  const Case first{.request = two + "30,00",
      .host = "247:1-2 record Q 029131:246",
      .steps = "sim mais cartões ; nao mais cartões ; clica Dinheiro",
      .expected =
          "247 ...\n247 ...\n247 held ...|3|6001|3000|...|3|6002|3000|...|NFPAG:0:6000|\nanswer 00 APROVADA\n"
          "198-000 = 30,00\nCNF\nconfirm 247:3"};
  auto next = first;
  next.before = {first};
  next.request = two + "{198-000}";
  GoodDay(next);
}
TEST(GiftActivation, ZevIsToldTheMeansWhicheverCardsComeWithIts) {
  const std::string zev = "1382 246", other = "1382 233", worth = " record Q 008000000002500 ; ";
  for (auto& [first, second] : {std::pair(zev, other), {other, zev}})
    GoodDay({.request = "GIFT 106-000=2 409-000=1 541-001=6001 541-002=6002 367-001=1 367-002=2 366-001=11 366-002=12",
        .host = "247:1 field " + first + " ; 247:1" + worth + "247:2 field " + second + " ; 247:2" + worth,
        .steps = "clica Ticket Papel",
        .expected = "247 ...\n247 ...\n247 held ...|NFPAG:11:5000|\n247 held ...|NFPAG:11:5000|\nanswer 00 APROVADA\n"
                    "CNF\nconfirm 247:3\nconfirm 247:4",
        .held = 2});
}
TEST(GiftActivation, ZevIsToldTheMeans) {
  const std::string zev = "247:1 record Q 029131: 246 ;";
  GoodDay({.request = kOneCard + " 198-000=30,00",
      .host = zev,
      .steps = "nao mais cartões ; clica Ticket Papel",
      .expected = R"(
        247 ||10|11|3|6001|||1|
        247 held 0246||6||1|3|6001|3000|0|1||NFPAG:11:3000|
        answer 00 APROVADA
        108-000 = 1
        CNF
        confirm 247:2)"});
  GoodDay({.request = kOneCard + " 578-000=4", .host = zev, .steps = "nao mais cartões", .expected = R"(
        247 ||10|11|3|6001|||1|
        answer FF Forma de Pagamento inválido)"});
}
TEST(GiftActivation, ZevsCardIsNotActivatedWithNothingWhereItsValueIsZero) {
  const std::string worth30 = " 375-001=1 127-001=30,00", zev = "247:1 record Q 029131:246 ; ";
  for (auto& [request, host] : {std::pair(worth30 + " 198-000=0,00", zev), {worth30, zev + "247:1 field 1198 0"},
           {std::string(), zev + "247:1 field 1198 0 ; 247:1 record Q 008000000003000"}})
    GoodDay({.request = kOneCard + request,
        .host = host,
        .steps = "nao mais cartões ; clica Dinheiro",
        .expected =
            "247 ...\n247 held 0246||6||1|3|6001|3000|...|NFPAG:0:3000|\nanswer 00 APROVADA\nCNF\nconfirm 247:2"});
}
// The host names the network of each card. With one of another network beside ZEV's the customer pays here.
TEST(GiftActivation, ZevAndAnotherNetwork) {
  const std::string both =
      "GIFT 106-000=1 198-000=30,00 541-001=6001 366-001=11 541-002=6002 366-002=12 018-000=3 020-001=5,00";
  GoodDay({.request = both,
      .host = "247:1 record Q 029131:233 ; 247:1 record Q 008000000002500 ; 247:2 record Q 029131:246",
      .steps = "sim mais cartões ; nao mais cartões ; clica Débito",
      .expected = R"(
        247 ||10|11|3|6001|||1|
        247 ||10|12|3|6002|||1|
        21 ...
        32 held 0299||5500|...
        247 held 0233||6||1|3|6001|2500|0|1||NFPAG:2:5500|
        247 held 0246||6||1|3|6002|3000|0|1||NFPAG:2:5500|
        answer 00 APROVADA
        018-000 = 1
        020-001 =
        CNF
        confirm 32:1...
        confirm 247:3...
        confirm 247:4...)",
      .held = 3});
  GoodDay({.request = both,
      .host = "247:1 record Q 029131:246 ; 247:2 field 1382 233 ; 247:2 record Q 008000000002500 ; "
              "247:2 field 1403 500",
      .steps = "sim mais cartões ; responde Confirme o Valor da Taxa ; nao mais cartões ; clica Dinheiro",
      .expected = R"(
        247 ||10|11|3|6001|||1|
        247 ||10|12|3|6002|||1|
        247 held 0246||6||1|3|6001|3000|0|1||NFPAG:0:6000|
        247 held 0233||6||1|3|6002|3000|500|1||NFPAG:0:6000|
        answer 00 APROVADA
        CNF
        confirm 247:3
        confirm 247:4)",
      .held = 2});
}
TEST(GiftActivation, Cancellation) {
  BadDays({.settings = kByMenu,
      .request = "CNC 003-000=25,00",
      .steps = R"(digita ANA\r\r\r ; clica Especiais ; clica Barras Digitado ; digita 6001\r\r
        digita 15062024\r0238000000001\r\r ; digita 7890000000011\r\r)",
      .expected = R"(
        247 held 0238|ADM:15062024;103000;;;;ANA;;;|14|4|6001||2500|0238000000001|15062024|PRODGIFT:7890000000011|
        answer 00 APROVADA
        367-001 = 7890000000011
        CNF
        confirm 247:1)"});
}
TEST(GiftActivation, TheCancelledCardIsThatOfTheOperator) {  // a POS may send its last answer along, with its products
  GoodDay({.settings = kByMenu,
      .request = "CNC 003-000=25,00 367-001=7890000000033 367-002=7890000000022",
      .steps = R"(digita ANA\r\r\r ; clica Especiais ; clica Barras Digitado ; digita 6001\r\r
        digita 15062024\r0246000000001\r\r)",
      .expected = R"(
        247 held 0246|ADM:15062024;103000;;;;ANA;;;|14|4|6001||2500|0246000000001|15062024|
        answer 00 APROVADA
        367-001 =
        367-002 =
        CNF
        confirm 247:1)"});
}
