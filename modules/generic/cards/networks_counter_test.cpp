// The screens of single card networks.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kLogIn = "ve Autorização ; digita ANA\r\r\r ; ",
                  kEarlier = " 003-000=10,00 012-000=77 022-000=14062024";

TEST(GenericNetwork, CreditForAProduct) {
  BadDays({.request = "CVCP 106-000=0 597-000=500",  // the host hears of no down payment
      .host = "21 record 4 25 ; 21 record * A00102123456705PLANO12\\0\\0\\0\\0\\004OURO",
      .steps = "digita \r\r ; responde Selecione o Produto ; escolhe OURO ; clica Confirma",
      .expected = R"(
        21 ...
        56 held ||1|23|<track 2>|||||0||<pin 1234>24|||PRODC:12,,1|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        597-000 =
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericNetwork, ItsCancellation) {
  GoodDay({.request = "CVCP 106-000=1" + kEarlier, .host = "21 record 4 25", .expected = R"(
        21 ...
        54 held 0299||<track 2>|1000|77<04>1406||TRN:7|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 54:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericNetwork, CreditWithAPrescription) {  // and without cash, which its message could not name
  GoodDay({.request = "CRT 003-000=10,00 018-000=1 103-000=00001 544-000=123 583-000=SP 169-001=DIPIRONA 515-001=789 "
                      "534-001=2 130-001=1000",
      .host = "21 record 5 RMED:1;CRM:1;PROD:1; ; 21 field 10126 2222222222",
      .steps = "ve DIPIRONA ; clica Confirma",
      .expected = R"(
        21 ...
        56 held 0299||1|4|<track 2>|1000|1|||0||<pin 1234>24|||RMED:1CRM:123;SP||PROD:[DIPIRONA;789;2;1000]|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericNetwork, APrescriptionIsAskedWhateverTheWayToPay) {
  GoodDay({.request = "CRT 003-000=10,00 169-001=DIPIRONA 515-001=789 534-001=2 130-001=1000",
      .host = "21 record 5 PROD:1; ; 21 record 4 12",
      .steps = "clica Crédito ; clica 7 - ; ve DIPIRONA ; clica Confirma",
      .expected = R"(
        21 ...
        56 held 0299||1|11|<track 2>|1000|1|...RMED:0|||PROD:[DIPIRONA;789;2;1000]|...
        answer 00 APROVADA
        CNF
        confirm 56:1 ...)"});
}
TEST(GenericNetwork, APrescriptionLeavesNoRoomForAPlanOrACode) {
  GoodDay({.request = "CRT 003-000=10,00 018-000=1 103-000=00001 169-001=DIPIRONA 515-001=789 534-001=2 130-001=1000 "
                      "548-000=2 549-000=12",
      .host = "21 record 5 PROD:1;CPLANO:1;CICLOS:1;CMAT:1;DATAEMB:1;",
      .steps = "ve DIPIRONA ; clica Confirma",
      .expected = R"(
        21 ...
        56 held 0299||1|4|<track 2>|1000|1|||0||<pin 1234>24|||RMED:0|||PROD:[DIPIRONA;789;2;1000]|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        548-000 =
        549-000 =
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericNetwork, SoftwayWithdrawal) {
  BadDays({.request = "S25 003-000=50,00 106-000=20",
      .pinpad = "cartao tipo=00",
      .steps = "digita 0\r7\r\r ; responde Parcelas ; digita 2\r\r\r ; clica Magnético",
      .expected = R"(
        240 held 29||3|20|1|<track 2>|5000||2|CPLANO:0007|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericNetwork, SoftwayCancellation) {
  BadDays({.request = "S25 106-000=40" + kEarlier,
      .host = "240 record Q 010000000000600",  // the part that was paid
      .pinpad = "cartao tipo=00",
      .steps = "clica Pagamento Softway ; " + kLogIn + "clica Magnético",
      .expected = R"(
        240 held 29|ADM:15062024;103000;;;;ANA;;;|3|40|1|3|<track 2>|1000|77|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericNetwork, SoftwayBalance) {
  BadDays({.request = "S25 003-000=50,00 106-000=0",
      .pinpad = "cartao tipo=00",
      .steps = "clica Consulta Saldo ; clica Magnético",
      .expected = R"(
        240 held 29||3|51|1|<track 2>|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 240:1)"});
}
TEST(GenericNetwork, OneBox) {
  BadDays({.request = "S53 106-000=41 458-000=FEIRA 459-000=20/06/2024 460-000=11.222.333/0001-81",
      .pinpad = "cartao tipo=00",
      .steps = "clica Magnético ; sem Nasc ; digita \r\r\r",
      .expected = R"(
        240 275||41|1|<track 2>||FEIRA|20062024|11222333000181|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(GenericNetwork, WayUpPoints) {
  BadDays({.request = "CRT 003-000=10,00",
      .host = "21 network 0277 ; 21 record 4 61 ; 21 record Q 031061LPERG:0007,Matricula,0,1,8,N",
      .steps = "clica Crédito ; clica Acúmulo ; ve Matricula ; digita 4711\r\r",
      .expected = R"(
        21 ...
        240 held 277||20|21|1|<track 2>|1000|<pin 1234>24||LPERG:0007,4711;|
        answer 00 APROVADA
        CNF
        confirm 240:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericNetwork, WayUpCancelsPoints) {
  GoodDay({.request = "CNC" + kEarlier,
      .host = "21 network 0277 ; 21 record 4 80",
      .steps = kLogIn + "clica Crédito ; clica Resgate",
      .expected = R"(
        21 ...
        240 held 0277|ADM:15062024;103000;;;;ANA;;;|20|24|1|<track 2>|1000|77<04>1406|
        answer 00 APROVADA
        CNF
        confirm 240:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericNetwork, WayUpWithdrawalQuery) {
  GoodDay({.request = "ADM 275-000=1",
      .host = "21 network 0277 ; 21 record 4 109 ; 240 record Q 010000000003000",  // less than was asked
      .steps = "clica Outras ; clica Crédito ; digita 5000\r3\r\r ; sim 30,00",
      .expected = R"(
        21 ...
        240 277||10|11|1|5000|<track 2>|3|
        answer 00 CONSULTA REALIZADA
        003-000 =
        243-000 = 30,00)",
      .held = 0});
}
TEST(GenericNetwork, WayUpProspect) {
  GoodDay({.request = "S58 106-000=1",
      .host = "240 record I APTO",
      .steps = "digita 12345678909\r11\r98765432\r\r ; responde Telefone inválido ; digita 987654321\r\r ; ve APTO ; "
               "clica Imprime",
      .expected = R"(
        240 277||30|31|5|12345678909|11987654321|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(GenericNetwork, KrediligQuery) {
  GoodDay({.request = "ADM",
      .host = "21 network 0280 ; 21 record 4 110;111",
      .steps = "clica Outras ; clica Crédito ; clica Parcelamento ; digita 5000\r3\r\r",
      .expected = R"(
        21 ...
        240 280||11|3|1|5000|<track 2>|3|
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0});
}
TEST(GenericNetwork, Yomba) {
  GoodDay({.request = "CRT 003-000=10,00",
      .host = "21 record 4 2;21",
      .steps = "clica Crédito ; clica Rotativo Normal",
      .expected = R"(
        21 ...
        56 held 0299||1|16|<track 2>|1000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericNetwork, CancellationProtocol) {
  BadDays({.request = "S55 013-000=123456 479-000=555" + kEarlier,
      .steps = "digita 1001\rAB12345\r1\r\r ; responde Valor do cancelamento inválido ; digita 1000\r\r\r\r ; responde "
               "terminal inválido ; digita ab123456\r\r\r",
      .expected = R"(
        240 181||43||555|AB123456|14062024|1000|1000|123456|77|1|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(GenericNetwork, CancellationProtocolOfAnAmountThatThePosLeavesAtZero) {
  GoodDay({.request = "S55 013-000=123456 479-000=555 400-000=0,00 480-000=AB123456 018-000=1" + kEarlier,
      .steps = "digita 1000\r\r",
      .expected = R"(
        240 181||43||555|AB123456|14062024|1000|1000|123456|77|1|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
// Both go out whatever came of reading the card: it is for the host to refuse them.
TEST(GenericNetwork, InsuranceQuery) {
  BadDays({.request = "S61 106-000=1",
      .host = "21 field 10148 1 ; 103 record I ADESAO",
      .pinpad = "cartao tipo=00",
      .steps = "clica Magnético ; ve ADESAO ; clica Imprime",
      .expected = R"(
        21 ||0|<track 2>|||CREDITO TESTE||00|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|
        103 0299||1|<track 2>||<pin 1234>24|TCARTAO:7||
        answer 00 CONSULTA REALIZADA)",
      .held = 0,
      .survives = {"21:1 ...", "cartao:1 cancelled"}});
}
TEST(GenericNetwork, InsuranceCancellation) {
  BadDays({.request = "S61 106-000=2" + kEarlier,
      .host = "21 field 10148 1",
      .pinpad = "cartao tipo=00",
      .steps = "clica Magnético",
      .expected = R"(
        21 ...
        111 held 0299||<track 2>|77<04>1406|<pin 1234>24|TCARTAO:7|
        answer 00 APROVADA
        CNF
        confirm 111:1)",
      .survives = {"21:1 ...", "cartao:1 ...", "FrmMagDig_Mnu:1 given up"}});
}

// ---- chip cards that only their issuer's commands read

const std::string kSecondChip = "apdu ; apdu dados=01000001111222233339000 ; apdu dados=01011223344556677889000";

TEST(GenericNetwork, SaleWithAPrivateChip) {
  BadDays({.request = "S43 003-000=25,00 106-000=1 018-000=1", .pinpad = kSecondChip, .expected = R"(
        21 0219||0|00001111222233331122334455667788||2500|||||1|||ENTRYMD:22|MAID:1|EMV:1|
        56 held 0219||1|4|00001111222233331122334455667788|2500|1|||0|||||||||||
        answer 00 APROVADA
        CNF
        confirm 56:1)"});
}
TEST(GenericNetwork, CancellationWithAPrivateChip) {
  GoodDay({.request = "S43 106-000=2" + kEarlier, .pinpad = kSecondChip, .steps = "clica Venda", .expected = R"(
        21 ...
        54 held 0219||00001111222233331122334455667788|1000|77<04>1406|||
        answer 00 APROVADA
        CNF
        confirm 54:1)"});
}
TEST(GenericNetwork, SaleWithThePrivateChipOfTheFirstKind) {
  GoodDay({.request = "S20 003-000=25,00 106-000=1 018-000=1",
      .host = "21 network 0221 ; 21 field 10148 1",
      .pinpad = "apdu dados=0045332ABCD ; apdu dados=0080123456789AB9000 ; apdu dados=0029000 ; "
                "apdu dados=0180102030405060708090A0B0C0D0E0F109000 ; apdu",
      .expected = R"(
        21 221||0|0123456789AB000001020304||2500|||||1|||ENTRYMD:22|MAID:1|EMV:1|
        56 held 0221||1|4|0123456789AB000001020304|2500|1|||0||<pin 1234>24|||||||||
        answer 00 APROVADA
        CNF
        confirm 56:1)"});
}

// ---- a gift card says which operations it has

TEST(GenericNetwork, AGiftOperationThatTheCardDoesNotHave) {
  for (auto [operation, allowed] : {std::pair{"2", "78;79"}, {"3", "77;79"}, {"4", "77;78"}})
    GoodDay({.request = std::string("S38 003-000=25,00 106-000=") + operation,
        .host = std::string("21 record 5 GIFT:1; ; 21 record 4 ") + allowed,
        .pinpad = "cartao tipo=00",
        .expected = "21 234||20|<track 2>|...\nanswer FF Trn. Negada pelo Trivo"});
}
