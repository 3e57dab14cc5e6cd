// Cancellations: the lookup must never pass for one, and a lost one must be undone.
#include "modules/acquirers/corvel/cases.h"

using namespace counter;

const std::string kSale = "CNC 003-000=100,00 012-000=000077 022-000=14062024", kOfCredit = kLogIn + "clica Crédito ; ",
                  kOfDebit = kLogIn + "clica Débito ; ";

// Each entry: three flags, the kind, the product
static std::string Lookup(const std::vector<std::string>& entries) {
  auto script = kCielo + R"(240:1 record R 020001 ; 240:1 record * C1\x0)" + std::to_string(entries.size()) + R"(\0)";
  for (auto& entry : entries) script += entry + Wide("TIPO " + entry.substr(3, 2), 39) + ".";
  return script + " ; ";
}
const std::string kNotInTheLog = "240:1 refuse V8 NAO ENCONTRADA";

TEST(CorvelCancellation, OfAPartOfASaleInTheLog) {
  BadDays({.settings = kShop,
      .request = kSale,
      .host = Lookup({"100010001"}),
      .steps = kOfCredit + "digita 4000\r\r ; ve 000011-3337 ; ve 14/06/24 ; ve 40,00 ; sim Confirma Cancelamento ?",
      .expected = R"(
        21 ...
        240 0125|ADM:15062024;103000;;;;ANA;;;|43|<track 2>||10000|030:0|031:20240614|032:000077|033:10000|036:2|006:|002:4;06;1;0;0;000000|055:<chip 0>||
        240 held 0125|ADM:15062024;103000;;;;ANA;;;|43|<track 2>||10000|030:0|031:20240614|032:000077|033:4000|036:3|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        400-000 = 40,00
        CNF
        confirm 240:2 |||002:4;06;1;0;0;000000|055:<chip 2>|)"});
}
TEST(CorvelCancellation, OfAWholeSaleIsNotToldAsAPart) {  // whatever line the POS has sent
  GoodDay({.settings = kShop,
      .request = kSale + " 400-000=40,00",
      .host = Lookup({"000010001"}) + "240:2 record M GUARDE O RECIBO",
      .pinpad = kStripe,
      .steps = kOfCredit + "sim Confirma Cancelamento ? ; ve GUARDE O RECIBO ; clica Retorna",
      .expected = R"(
        21 ...
        240 ...
        240 held 0125|ADM:15062024;103000;;;;ANA;;;|43|<track 2>||10000|030:0|031:20240614|032:000077|033:10000|036:3|
        answer 00 APROVADA
        400-000 =
        CNF
        confirm 240:2)"});
}
TEST(CorvelCancellation, AChipThatHasNoPartInItIsTakenOutAtOnce) {  // not when the pinpad is closed
  GoodDay({.settings = kShop,
      .request = kSale,
      .host = Lookup({"000010001"}) + "240:2 record M GUARDE O RECIBO",
      .pinpad = "cartao retira=2 ; analise st=0 ; analise st=0 ; analise st=0",
      .steps = kOfCredit + "sim Confirma Cancelamento ? ; ve GUARDE O RECIBO ; clica Retorna",
      .expected = R"(
        21 ...
        240 ...
        240 held ...
        answer 00 APROVADA
        CNF
        confirm 240:2)",
      .then = [](const Seen& seen) {
        EXPECT_LT(seen.pinpad.find("retirada"), seen.pinpad.find("Obrigado.")) << seen.pinpad;
      }});
}
TEST(CorvelCancellation, OfADebitIsTypedFromTheReceipt) {
  BadDays({.settings = kShop,
      .request = "CNC",
      .host = Lookup({"111030002"}) + "240:1 record M VENDA DE 25,50",
      .pinpad = kStripe,
      .steps = kOfDebit + R"(
        digita 2550\r\r
        digita 16062024\r00077\r\r ; responde Data inválida ; ve 16/06/2024
        digita 14062024\r\r\r ; responde Número do Documento inválido ; digita 000077\r\r
        digita 1111\r12\r\r ; responde Cartão Inválido ; digita 0000\r\r\r ; digita 987\r\r
        sim VENDA DE 25,50)",
      .expected = R"(
        21 ...
        240 0125|ADM:15062024;103000;;;;ANA;;;|43|<track 2>||2550|030:1|031:20240614|032:000077|033:2550|036:2|
        240 held 0125|ADM:15062024;103000;;;;ANA;;;|43|<track 2>||2550|004:987|030:1|031:20240614|032:000077|033:2550|036:3|
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
TEST(CorvelCancellation, OfInstalmentsThatTheLogLacks) {
  BadDays({.settings = kShop,
      .request = kSale,
      .host = Lookup({"000030002", "100010001", "000040004"}) + kNotInTheLog,
      .steps = kOfCredit + R"(
        sim NAO ENCONTRADA. Continua?
        clica Confirma ; responde Selecione a Transação de Cancelamento
        escolhe TIPO 04 ; clica Confirma ; responde Operação não permitida ; escolhe TIPO 01 ; clica Confirma
        digita A00077\r6000\r\r ; clica Financ. Loja ; digita 1\r\r ; responde Nr. Parc. Invalido ; digita 3\r\r
        sim Confirma Cancelamento ?)",
      .expected = R"(
        21 ...
        240 0125|ADM:15062024;103000;;;;ANA;;;|43|<track 2>||10000|030:0|031:20240614|032:000077|033:10000|036:2|006:|002:4;06;1;0;0;000000|055:<chip 0>||
        240 held 0125|ADM:15062024;103000;;;;ANA;;;|43|<track 2>||10000|001:0001|014:2|015:3|030:0|031:20240614|032:000077|033:6000|035:A00077|036:4|006:00|002:4;06;1;0;0;000000|055:<chip 1>||
        answer 00 APROVADA
        400-000 = 60,00
        CNF
        confirm 240:2)",
      .spared = {"chip2:1 refuses"}});  // without the log the host's word is the last: the chip has no second step
}
TEST(CorvelCancellation, OfASaleAtOnceThatTheLogLacksHasNoInstalments) {  // whatever line the POS has sent
  GoodDay({.settings = kShop,
      .request = kSale + " 018-000=3",
      .host = Lookup({"000010001"}) + kNotInTheLog,
      .pinpad = kStripe,
      .steps = kOfCredit + "sim Continua? ; digita A00077\r\r ; clica À Vista ; sim Confirma Cancelamento ?",
      .expected = R"(
        21 ...
        240 ...
        240 held 0125|ADM:15062024;103000;;;;ANA;;;|43|<track 2>||10000|001:0001|014:0|030:0|031:20240614|032:000077|033:10000|035:A00077|036:4|
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
TEST(CorvelCancellation, OfOtherKindsThatTheLogLacks) {
  auto of = [](const std::string& kind, const std::string& steps, const std::string& items) {
    const std::string head = "0125|ADM:15062024;103000;;;;ANA;;;|43|<track 2>||10000|";
    GoodDay({.settings = kShop,
        .request = kSale,
        .host = Lookup({"000" + kind + "0009"}) + kNotInTheLog,
        .pinpad = kStripe,
        .steps = kOfDebit + "sim Continua? ; digita A00077\r\r ; " + steps + "sim Confirma Cancelamento ?",
        .expected = "21 ...\n240 " + head + "030:1|031:20240614|032:000077|033:10000|036:2|\n240 held " + head +
                    "001:0009|" + items + "\nanswer 00 APROVADA\nCNF\nconfirm 240:2"});
  };
  const std::string sale = "030:1|031:20240614|032:000077|033:10000|035:A00077|036:4|";
  for (auto kind : {"05", "15", "18"}) of(kind, "", sale);
  of("03", "clica Crediário ; digita 3\r\r\r ; ", "015:3|" + sale + "016:20240615|");
  of("03", "clica Pré-Datado ; digita 14062024\r\r ; responde Data inválida ; digita 15062024\r\r ; ",
      sale + "019:20240615|");
}
