// Queries, withdrawals and passwords.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kCredit = "clica Outras ; clica Crédito ; ", kDebit = "clica Outras ; clica Débito ; ";

TEST(GenericAdmin, InstalmentsOfACredit) {
  BadDays({.request = "ADM",
      .host = "21 record Q 031044CAPSENHA:1 ; 21 record 5 VLENT:1; ; 63 record I PLANO",
      .steps = kCredit + "clica Consulta Parcelas ; digita 9000\r3\r1000\r\r ; ve PLANO ; clica Imprime",
      .expected = R"(
        21 ...
        63 0299||1|9000|<track 2>|3||<pin 1234>24||1000||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(GenericAdmin, InstalmentsWithinASale) {
  GoodDay({.request = "CRT 003-000=90,00",
      .steps =
          "clica Crédito ; clica Consulta Parcelas ; digita 6\r\r ; ve Imprime ; clica Retorna ; clica 1 - À Vista",
      .expected = R"(
        21 ...
        63 0299||1|9000|<track 2>|6||||||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        21 ...
        56 held 0299||1|4|<track 2>|9000|1|||0||<pin 1234>24|||||NUMCRP:3848673093068564;||||DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        018-000 = 1
        CNF
        confirm 56:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericAdmin, BalanceOfADebitCard) {
  BadDays({.request = "ADM",
      .host = "21 record 4 4 ; 41 record I SALDO 12,34",
      .steps = kDebit + "clica Consulta Saldo ; ve SALDO 12,34 ; clica Imprime",
      .expected = R"(
        21 ...
        41 0299||<track 2>|<pin 1234>24||ENTRYMD:1|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(GenericAdmin, ThePosDecidesOnABalance) {  // and sends what the customer before has paid along
  GoodDay({.request = "ADM 338-000=1",
      .host = "21 record 4 4 ; 41 record I SALDO 12,34",
      .steps = kDebit + "clica Consulta Saldo ; ve SALDO 12,34 ; clica Imprime",
      .decisions = "340-000=1 243-000=60,00",
      .expected = R"(
        21 ...
        intermediate answer 00
        POS 340-000=1 243-000=60,00
        41 ...
        answer 00 CONSULTA REALIZADA
        243-000 =)",
      .held = 0});
}
TEST(GenericAdmin, BalanceOfACreditCard) {
  BadDays({.request = "ADM 003-000=50,00",
      .host = "21 record 4 5 ; 21 field 10148 1 ; 29 record I SALDO 12,34",
      .steps = kCredit + "clica Consulta Saldo ; ve SALDO 12,34 ; clica Imprime",
      .expected = R"(
        21 ...
        29 0299||<track 2>|<pin 1234>24|||ENTRYMD:1|NUMCRP:3848673093068564;DPCHIP:07032<chip 0>;|
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0});
}
TEST(GenericAdmin, ABalanceThatIsOnlyLookedAt) {
  GoodDay({.request = "ADM",
      .host = "21 record 4 5 ; 21 field 10148 1 ; 21 network 0132",
      .steps = kCredit + "clica Consulta Saldo ; ve Imprime ; clica Retorna",
      .expected = R"(
        21 ...
        29 0132||<track 2>||||ENTRYMD:1|NUMCRP:3848673093068564;DPCHIP:07032<chip 0>;|
        answer FF Finalizado pelo Operador)",
      .held = 0});
}
TEST(GenericAdmin, Statement) {
  GoodDay({.request = "ADM 003-000=50,00",
      .host = "21 record 4 26",
      .steps = kCredit + "clica Extrato",
      .expected = R"(
        21 ...
        96 0299||1|<track 2>||<pin 1234>24|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 CONSULTA REALIZADA
        003-000 =)",
      .held = 0});
}
TEST(GenericAdmin, Address) {
  BadDays({.request = "ADM 003-000=50,00 590-000=01310100",
      .host = "22 field 20203 CONFERE",
      .steps =
          kCredit + "clica Consulta AVS ; digita 12345678909\rRUA A\r10\r\r12\rB\rCENTRO\r\r ; responde Verificacao",
      .expected = R"(
        21 ...
        22 held 0299||<track 2>||01310100|RUA A|10|;12;B|12345678909|CENTRO||NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 22:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericAdmin, NewPassword) {
  BadDays({.request = "ADM 003-000=50,00",
      .host = "21 record 4 27",
      .pinpad = "cartao tipo=00 ; senha digitos=1111 ; senha digitos=2222 ; senha digitos=3333 ; senha digitos=4444 ; "
                "senha digitos=4444",
      .steps = kCredit + "clica Alteração da Senha ; clica 2 - Alteração ; sim Senha não confere",
      .expected = R"(
        21 ...
        109 held 0299||<track 2>|<pin 1111>24|<pin 4444>24|NUMCRP:3848673093068564;|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 109:1)",
      .then = [](const Seen& seen) {
        EXPECT_EQ(seen.pinpad.find("senha     inicia valor"), std::string::npos) << seen.pinpad;
      }});
}
TEST(GenericAdmin, PasswordsThatDiffer) {
  GoodDay({.request = "ADM",
      .host = "21 record 4 27",
      .pinpad = "cartao tipo=00 ; senha digitos=1111 ; senha digitos=2222",
      .steps = kCredit + "clica Alteração da Senha ; clica Cadastro ; nao Senha não confere",
      .expected = R"(
        21 ...
        answer FF Finalizado pelo Operador)"});
}
TEST(GenericAdmin, Unblocking) {
  BadDays({.request = "ADM 003-000=50,00",
      .host = "21 record 4 89 ; 21 record Q 031089LPERG:0007,Matricula,0,1,8,N",
      .steps = kCredit + "clica Desbloqueio ; ve Matricula ; digita 4711\r\r",
      .expected = R"(
        21 ...
        108 held 0299||<track 2>|ENTRYMD:1||LPERG:0007,4711;|
        answer 00 APROVADA
        003-000 =
        CNF
        confirm 108:1)"});
}
TEST(GenericAdmin, WithdrawalInInstalments) {
  BadDays({.request = "ADM",
      .host = "21 record Q 031033CAPSENHA:1 ; 21 network 0246 ; 21 record 4 32;33 ; 21 record 5 NPSAQ:0312;",
      .steps = kCredit + "clica Saque ; clica com Juros ; digita 5000\r2\r\r ; responde (3) ; digita 12\r\r",
      .expected = R"(
        21 ...
        73 held 0246||<track 2>|5000|<pin 1234>24|12||TCARTAO:7|CTRN:2|NPARC:12|ENTRYMD:1|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 73:1 |||DPCHIP:07040<chip 2>;)"});
}
TEST(GenericAdmin, WithdrawalFromADebitCard) {
  GoodDay({.request = "ADM 597-000=5,00",           // a down payment, which the customer must not be asked for on top
      .host = "21 record 4 34 ; 21 field 10148 0",  // a card that buys without a PIN
      .steps = kDebit + "clica Saque ; digita 5000\r\r",
      .expected = R"(
        21 ...
        73 held 0299||<track 2>|5000|<pin 1234>24|1||TCARTAO:6|CTRN:1|NPARC:1|ENTRYMD:1|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        597-000 =
        CNF
        confirm 73:1 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("chip1     inicia valor=5000 "), std::string::npos) << seen.pinpad;
      }});
}
TEST(GenericAdmin, AWithdrawalForWhichTheHostWantsNoPin) {
  GoodDay({.request = "ADM",
      .host = "21 record 4 32 ; 21 record Q 031032CAPSENHA:0",
      .pinpad = "cartao tipo=00",
      .steps = kCredit + "clica Saque ; digita 5000\r\r",
      .expected = R"(
        21 ...
        73 held 0299||<track 2>|5000||1||TCARTAO:7|CTRN:1|NPARC:1|ENTRYMD:1|NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 73:1)"});
}
TEST(GenericAdmin, WithdrawalByTransfer) {
  BadDays({.request = "ADM 018-000=4",
      .host = "21 record 4 50 ; 21 field 10148 0",
      .pinpad = "cartao tipo=00",
      .steps = kCredit + "clica Saque ; digita 5000\r\r",
      .expected = R"(
        21 ...
        77 held 0299||<track 2>|5000|<pin 1234>24|||NUMCRP:3848673093068564;|
        answer 00 APROVADA
        018-000 = 1
        CNF
        confirm 77:1)"});
}
