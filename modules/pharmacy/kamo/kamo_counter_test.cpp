#include "tests/counter/counter.h"

using namespace counter;

namespace {

// Two medicines each; the second is cut short.
const std::string kItems57 =
    "240 record X 027891000000001020001250000110000010000000900000080000007007892         1 00005\n";
const std::string kItems67 =
    "240 record X 02789100000000102000125000011000001000000090000008000000700006000005078920\n";
const std::string kKey = "240/4 record 3 50739152846093715824QZ\n";

TEST(Kamo, Consultation) {
  BadDays({.request = "KAMO 003-000=25,00 106-000=1 371-000=1",
      .host = kItems57 + "240 record Q 001ABCDOPERADORA",
      .steps = "digita \r\r ; responde Forneça o código ; digita 0\r\r ; responde Inválido ; digita 45A67\r\r",
      .expected = R"(
        240 25||35|1|4567|
        answer 00 CONSULTA REALIZADA
        003-000 =
        108-000 = 2
        515-001 = 7891000000001
        534-001 = 02
        129-001 = 0001250
        518-001 = 0001100
        130-001 = 0001000
        131-001 = 0000900
        132-001 = 0000800
        133-001 = 0000700
        515-002 = 7892
        129-002 = 00005
        518-002 =
        122-000 =
        371-000 =)",
      .held = 0});
}
TEST(Kamo, ConsultationInTheLaterVersions) {
  GoodDay({.request = "KAMO 106-000=1 107-000=4567 577-000=1",
      .host = kItems67 + "240 record Q 001ABCD77                            OPERADORA SUL                           "
                         "11222333000181COMPLEM1\n240 record Q 002OUTRO\n240 record 5 SNH:1;ECHO:123456",
      .expected = R"(
        240 25||35|1|4567|VRS:003||
        answer 00 CONSULTA REALIZADA
        108-000 = 2
        515-001 = 7891000000001
        534-001 = 02
        129-001 = 0001250
        130-001 = 0001100
        518-001 = 0001000
        127-001 = 0000900
        133-001 = 0000800
        131-001 = 0000700
        211-001 = 00600
        212-001 = 00050
        132-001 =
        515-002 = 78920
        112-000 = ABCD
        122-000 = 77
        123-000 = OPERADORA SUL
        114-000 = 11222333000181
        136-000 = COMPLEM1
        371-000 =)",
      .held = 0});
  GoodDay({.request = "KAMO 106-000=1 107-000=4567 577-000=2",
      .host = "240 record 5 SNH:1;ECHO:123456",
      .expected = R"(
        240 25||35|1|4567|VRS:004||
        answer 00 CONSULTA REALIZADA
        108-000 =
        371-000 = 1
        701-043 = 123456)",
      .held = 0});
}

TEST(Kamo, SaleWithPrices) {
  BadDays({.request = "KAMO 107-000=4567",
      .host = kItems57 + "240 record A 11222333000181COMPLEM1",
      .steps = "clica Venda de Medicamentos ; digita 88\r2\r\r11\r\r\r\r ; responde Valor inválido ; digita 1234\r\r ;"
               " responde Quantidade de Medicamento ; digita 2\r\r\r22\r1\r50\r\r ; ve 12,34 ; clica Confirma",
      .expected = R"(
        240 held 25||35|2|4567|88|2|11|2|1234|22|1|050|
        answer 00 APROVADA
        108-000 = 2
        114-000 = 11222333000181
        136-000 = COMPLEM1
        515-001 = 7891000000001
        CNF
        confirm 240:1)"});
}
TEST(Kamo, TheListOfThePosGoesOutWhole) {
  GoodDay({.request = "KAMO 106-000=2 577-000=1 107-000=4567 550-000=88 108-000=1 515-001=11 534-001=2 127-001=900"
                      " 515-002=22 534-002=1",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 25|ADM:15062024;103000;88;;;;;;|35|2|4567|88|2|11|2|22|1|VRS:003||
        answer 00 APROVADA
        127-001 =
        CNF
        confirm 240:1)"});
}
TEST(Kamo, APartThatIsAuthorisedIsNotToldAsTheWhole) {
  GoodDay({.request = "KAMO 106-000=2 107-000=4567 550-000=88 108-000=2 515-001=11 534-001=2 127-001=900 515-002=22"
                      " 534-002=1 127-002=400",
      .host = "240 record X 0122           01",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 25|ADM:15062024;103000;88;;;;;;|35|2|4567|88|2|11|2|900|22|1|400|
        answer 00 APROVADA
        108-000 = 1
        127-001 =
        515-001 = 22
        515-002 =
        534-001 = 01
        534-002 =
        CNF
        confirm 240:1)"});
}

TEST(Kamo, ASaleThatIsAuthorisedAsAskedKeepsItsAmount) {
  GoodDay({.request = "KAMO 003-000=18,00 106-000=2 107-000=4567 550-000=88 108-000=1 515-001=11 534-001=2 127-001=900",
      .host = "240 record X 01000000000001102",
      .steps = "clica Confirma",
      .expected = "240 held ...\nanswer 00 APROVADA\n003-000 = 18,00\n108-000 = 1\nCNF\nconfirm 240:1"});
}
TEST(Kamo, MedicinesThatAreAllRefusedAreNotToldAsSold) {
  GoodDay({.request = "KAMO 106-000=2 107-000=4567 550-000=88 108-000=1 515-001=11 534-001=2 127-001=900",
      .host = "240 record X 00",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 25|ADM:15062024;103000;88;;;;;;|35|2|4567|88|1|11|2|900|
        answer 00 APROVADA
        108-000 = 0
        127-001 =
        515-001 =
        534-001 =
        CNF
        confirm 240:1)"});
}
TEST(Kamo, ANetPriceOfTheRequestIsToldOfNoOtherMedicine) {
  GoodDay({.request = "KAMO 106-000=2 107-000=4567 550-000=88 108-000=3 515-001=11 534-001=2 127-001=900 515-002=22"
                      " 534-002=1 127-002=400 515-003=33 534-003=1 127-003=300",
      .host = "240 record X 03" + ("22           01" + std::string(42, ' ')) + "11           02" +
              std::string(42, ' ') + "33           01",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 25|ADM:15062024;103000;88;;;;;;|35|2|4567|88|3|11|2|900|22|1|400|33|1|300|
        answer 00 APROVADA
        127-001 =
        127-002 =
        127-003 = 300
        515-001 = 22
        515-002 = 11
        534-001 = 01
        534-002 = 02
        CNF
        confirm 240:1)"});
}

const std::string kSale = "KAMO 106-000=2 577-000=2 107-000=4567 108-000=1 515-001=11 534-001=2";

TEST(Kamo, QueryPinAndSaleFollowEachOther) {
  BadDays({.request = kSale + " 371-000=1 701-043=123456",
      .host = kKey,
      .steps = "digita 88\r\r ; clica Confirma",
      .expected = R"(
        240 25||35|4|4567|ECHO:123456|VRS:004||
        240 held 25||35|2|4567|88|1|11|2|SNH:<pin 1234>24|VRS:004||
        answer 00 APROVADA
        CNF
        confirm 240:2)",
      .then = [](const Seen& seen) { EXPECT_NE(seen.audit.find("Obteve Dados Criptografado."), std::string::npos); }});
}
TEST(Kamo, WhatThePosSaysOfThePinDecides) {
  for (auto* pin : {"", " 371-000=1", " 371-000=S 701-043=123456"})
    GoodDay({.request = kSale + pin,
        .steps = "responde Venda com Senha",
        .expected = "answer FF Erro na obtenção dos dados na Venda com Senha"});
  GoodDay({.request = kSale + " 550-000=88 371-000=0", .steps = "clica Confirma", .expected = R"(
        240 held 25|ADM:15062024;103000;88;;;;;;|35|2|4567|88|1|11|2|VRS:004||
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
  GoodDay({.request = kSale + " 371-000=1 701-043=123456",
      .host = kKey,
      .pinpad = "senha st=8",
      .steps = "digita 88\r\r ; sim Cancelada",
      .expected = R"(
        240 25||35|4|4567|ECHO:123456|VRS:004||
        answer FF Erro ao tentar ler a senha do cartão)"});
}

TEST(Kamo, CancellationOfAWholeSale) {
  GoodDay({.request = "KAMO 106-000=3 577-000=1 107-000=4567 022-000=14/06/2024 109-000=7 550-000=88 110-000=0"
                      " 111-000=2",
      .expected = R"(
        240 held 25|ADM:15062024;103000;88;;;;;;|35|3|4567|14062024|7|88|0||
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(Kamo, PartialCancellationFromTheMenu) {
  BadDays({.request = "KAMO 577-000=1 107-000=4567 110-000=5",
      .steps = "clica Cancelamento ; digita ANA\r\r\r ; digita 31022024\r7\r88\r\r\r ; responde Data inválida ;"
               " digita 14062024\r\r\r\r\r ; responde Escopo ; digita 1\r2\r\r11\r2\r\r22\r1\r\r ; clica Confirma",
      .expected = R"(
        240 held 25|ADM:15062024;103000;;;;ANA;;;|35|3|4567|14062024|7|88|1|2|11|2|22|1|VRS:003||
        answer 00 APROVADA
        108-000 = 2
        CNF
        confirm 240:1)"});
}

TEST(Kamo, RequestsThatSendNothing) {
  std::string hundred = "KAMO 106-000=2 107-000=4567 550-000=88 108-000=1";
  for (int i = 1001; i <= 1100; ++i) hundred += " 515-" + std::to_string(i).substr(1) + "=11";
  GoodDay({.request = hundred,
      .steps = "responde entre 1 e 99",
      .expected = "answer FF A Quantidade de Produtos deve estar entre 1 e 99. Quantidade Inválida."});
  GoodDay({.request = "KAMO 106-000=5", .expected = "answer FF Tipo de venda não definido"});
  GoodDay({.request = "KAMO 103-000=000", .expected = "answer FF Transacao Nao Habilitada."});
  GoodDay({.request = "KAMO",
      .steps = "clica Consulta ; clica Retorna",  // which closes the menu too
      .expected = "answer 255 Finalizado pelo Operador"});
  GoodDay({.request = "CRT 003-000=10,00 103-000=00001",
      .host = "21 network 0025",
      .expected = "21 ...\nanswer FF ATENÇÃO: Não há tratamento para essa solicitação."});
}

}  // namespace
