// The FTC programme: its tables, the checkout, the customer's points.
#include "modules/generic/services/service_cases.h"

static std::string Product(std::string key, char operation = 'I') {
  key.resize(21, ' ');
  return key + operation;
}
const std::string kTables =
    "240/31:1 record Q 079111Cartao da loja? ; 240/31:1 record Q 078001000011 ; 240/31:1 record Q 080001" +
    Product("1789") + " ; 240/31:1 record 5 TABELATOTAL:1;CONT:2 ; 240/31:2 record Q 080001" + Product("15*", 'i') +
    " ; 240/31:2 record 5 TABELATOTAL:1;CONT:0;LVRSTAB:00:00000007,01:00000012;";
const Case kLoaded{.request = "S56 106-000=6",
    .host = kTables,
    .expected = R"(
        240 0284||31|03|LVRSTAB:00:00000000,01:00000000;|CONT:0|
        240 0284||31|03|LVRSTAB:00:00000000,01:00000000;|CONT:2|
        answer 0 CONSULTA REALIZADA)",
    .held = 0};

const std::string kBasket =
    "S56 106-000=2 003-000=30,00 550-000=4711 515-001=1 172-001=1 191-001=1 515-002=789 172-002=1 191-002=2 "
    "518-002=5,00 515-003=5123 172-003=1 191-003=1";
const std::string kPoints =
    "240/10 record Q 0751500 ; 240/10 record Q 07612345 ; 240/10 record Q 077AUT77 ; 240/10 record Q 011555 ; ";
const std::string kMayRedeem = kPoints + "240/10 record 5 NOMEPORTADOR:MARIA;RESGATE:1 ; ";
const std::string kPinKey = "240/02|20 record 3 50739152846093715824QZ";

TEST(GenericFTC, TheTablesAreLoaded) { BadDays(kLoaded); }
TEST(GenericFTC, TheyAreCurrent) {
  GoodDay({.before = {kLoaded},
      .request = "S56 106-000=6",
      .expected = R"(
        answer 0 Não Necessita Carga. Tabelas OK.)",
      .held = 0});
}

TEST(GenericFTC, ACheckout) {
  BadDays({.before = {kLoaded},
      .request = kBasket + " 018-000=3",  // in which another request pays it
      .host = "240/11 record Q 08100100002178900000000000000000"
              "0000000002000000000450S ; 240/11 record Q 075120 ; 240/11 record 5 RESGATE:1",
      .steps = "digita 12345678909\r2\r\r ; responde preferencial invalido ; ve Cartao da loja? ; digita 1\r\r",
      .expected = R"(
        240 held 0284|ADM:15062024;103000;4711;;;;;;|01|11|3000|5|2|12345678909||1|002|00002|1|789|0000000002|500|00003|1|5123|0000000001||LVRSTAB:00:00000007,01:00000012;|
        answer 00 APROVADA
        003-000 =
        018-000 = 3
        318-001 = 00002
        515-002 =
        518-001 = 000000000450
        427-001 = S
        353-000 = 120
        498-000 = 1
        CNF
        confirm 240:1)",
      .then = [](const Seen& seen) {
        EXPECT_EQ(seen.File("ClienteFTC.ini").find("Documento=\r"), std::string::npos);
      }});
}
TEST(GenericFTC, ACheckoutWithoutDiscountsGivesNoProductsBack) {
  GoodDay({.before = {kLoaded}, .request = kBasket + " 395-000=0", .steps = "digita \r\r", .expected = R"(
        240 held 0284|ADM:15062024;103000;4711;;;;;;|01|11|3000|||||0|002|00002|1|789|0000000002|500|00003|1|5123|0000000001||LVRSTAB:00:00000007,01:00000012;|
        answer 00 APROVADA
        515-001 =
        CNF
        confirm 240:1)"});
}
TEST(GenericFTC, AHostThatNeverLikesTheTables) {
  GoodDay({.before = {kLoaded},
      .request = kBasket + " 395-000=0 007-000=" + kValidCPF,
      .host = kTables + " ; 240/11 refuse PB",
      .expected = R"(
        240 held 0284|ADM:15062024;103000;4711;;;;;;|01|11|3000|5|2|12345678909||0|002|00002|1|789|0000000002|500|00003|1|5123|0000000001||LVRSTAB:00:00000007,01:00000012;|
        240 0284|ADM:15062024;103000;4711;;;;;;|31|02|LVRSTAB:00:00000007,01:00000012;|CONT:0|
        240 0284|ADM:15062024;103000;4711;;;;;;|31|02|LVRSTAB:00:00000007,01:00000012;|CONT:2|
        240 held 0284|ADM:15062024;103000;4711;;;;;;|01|11|3000|5|2|12345678909||0|002|00002|1|789|0000000002|500|00003|1|5123|0000000001||LVRSTAB:00:00000007,01:00000012;|
        answer FF Não foi possível Atualizar Tabela Produtos)"});
}
TEST(GenericFTC, ACheckoutIsCancelled) {
  BadDays({.request = "S56 106-000=5" + kSaleOfYesterday, .expected = R"(
        240 held 0284||01|14|77|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

TEST(GenericFTC, TheCustomersPoints) {
  GoodDay({.before = {kLoaded},
      .request = "S56 106-000=1 007-000=11222333000181",
      .host = kMayRedeem,
      .expected = R"(
        240 0284||01|10||7|2|11222333000181|LVRSTAB:00:00000007,01:00000012;|
        answer 00 CONSULTA REALIZADA
        012-000 = 555
        581-000 = MARIA
        353-000 = 1500
        119-000 = 12345
        348-000 = AUT77
        498-000 = 1)",
      .held = 0});
}
TEST(GenericFTC, AnOperatorWhoLeavesAfterALoad) {
  GoodDay({.request = "S56 106-000=1", .host = kTables, .steps = "ve CPF/CNPJ ; clica Retorna", .expected = R"(
        240 0284||31|02|LVRSTAB:00:00000000,01:00000000;|CONT:0|
        240 0284||31|02|LVRSTAB:00:00000000,01:00000000;|CONT:2|
        answer FF Finalizado pelo Operador)"});
}
TEST(GenericFTC, ARedemption) {
  BadDays({.before = {kLoaded},
      .request = "S56 106-000=3",
      .host = kMayRedeem + kPinKey,
      .steps =
          "digita 12345678909\r\r ; ve 1.500 ; ve 123,45 ; digita 12346\r\r ; responde superior ; digita 12345\r\r",
      .expected = R"(
        240 0284||01|10||5|2|12345678909|LVRSTAB:00:00000007,01:00000012;|
        240 0284||02|20|
        240 held 0284||01|12|12345|5|2|12345678909|<pin 1234>24|555|
        answer 00 APROVADA
        CNF
        confirm 240:3)"});
}
TEST(GenericFTC, ARedemptionThatThePOSHasPrepared) {
  GoodDay({.before = {kLoaded},
      .request = "S56 106-000=3 012-000=555 003-000=10,00 119-000=1000 007-000=" + kValidCPF,
      .host = kPinKey,
      .expected = R"(
        240 0284||02|20|
        240 held 0284||01|12|1000|5|2|12345678909|<pin 1234>24|555|
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
TEST(GenericFTC, APartOfARedemptionIsNone) {
  GoodDay({.before = {kLoaded},
      .request = "S56 106-000=3 012-000=555 003-000=10,00 119-000=1000 007-000=" + kValidCPF,
      .host = kPinKey + " ; 240/12 record Q 010000000000600",
      .expected = R"(
        240 0284||02|20|
        240 held 0284||01|12|1000|5|2|12345678909|<pin 1234>24|555|
        undo 240:2 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}
TEST(GenericFTC, ARedemptionThatIsNotAllowed) {
  GoodDay({.before = {kLoaded}, .request = "S56 106-000=3 007-000=" + kValidCPF, .host = kPoints, .expected = R"(
        240 0284||01|10||5|2|12345678909|LVRSTAB:00:00000007,01:00000012;|
        answer FF Resgate de Pontos não permitido
        353-000 = 1500
        498-000 = 0)"});
}
TEST(GenericFTC, ARedemptionIsCancelled) {
  BadDays({.request = "S56 106-000=4 007-000=" + kValidCPF + kSaleOfYesterday, .host = kPinKey, .expected = R"(
        240 0284||02|20|
        240 held 0284||01|13|5|2|12345678909|1000|77|14062024|<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
