#include "tests/counter/counter.h"

using namespace counter;

namespace {

const std::string kCard = "6035740012345", kTyped = "2\r" + kCard + "\r\r";
const std::string kHead = "01       777SP1000000002500000000001500000000001000";
const std::string kMedicine =
    "010620240000000000123RJ017891000000001COMPRIMIDO     S000013000000125000001000OK0003000201N";
const std::string kQ033 =
    "240 record Q 033" + kHead + "RETORNO00611222333000181COMPLEM102" + kMedicine + "00500" + "02062024\n";
const std::string kLines = R"(
        575-000 = 01
        544-000 =        777
        583-000 = SP
        566-000 = 1
        198-000 = 000000002500
        185-000 = 000000001500
        552-000 = 000000001000
        108-000 = 02
        215-001 = 01062024
        235-001 = 0
        170-001 = 000000000123
        169-001 = RJ
        216-001 = 01
        515-001 = 7891000000001
        172-001 = COMPRIMIDO
        211-001 = S
        129-001 = 00001300
        130-001 = 00001250
        127-001 = 00001000
        168-001 = OK
        134-001 = 0003
        534-001 = 0002
        236-001 = 01
        237-001 = N
        215-002 = 02062024)";

TEST(Hervo, ConsultationWithATypedCard) {
  GoodDay({.request = "HERVO 106-000=1 107-000=4711",
      .host = kQ033,
      .steps = "digita 2\r1234567890\r\r ; responde Cartão inválido ; digita " + kCard + "\r\r",
      .expected = "240 184||184|01|2|" + kCard + "|4711|VRS:3|\nanswer 00 CONSULTA REALIZADA" + kLines + R"(
        167-001 = 00500
        245-000 = RETORNO006
        114-000 = 11222333000181
        136-000 = COMPLEM1)",
      .held = 0,
      .secrets = {kCard}});
}
TEST(Hervo, ConsultationAnsweredInTheFirstVersion) {
  GoodDay({.request = "HERVO 106-000=1 107-000=4711",
      .host = "240 field 1077 1\n240 record * " + kHead + "02" + kMedicine + "02062024",
      .steps = "digita " + kTyped,
      .expected = "240 184||184|01|2|" + kCard + "|4711|VRS:3|\nanswer 00 CONSULTA REALIZADA" + kLines,
      .held = 0});
}
TEST(Hervo, Eligibility) {
  GoodDay({.request = "HERVO 104-000=00010",
      .host = "240 record Q 02910300MARIA DA SILVA      PLANO OURO",
      .pinpad = "cartao tipo=00",
      .steps = "digita \r\r",
      .expected = R"(
        240 184||184|04|1|<track 2>|
        answer 00 CONSULTA REALIZADA
        188-001 = MARIA DA SILVA
        188-002 = PLANO OURO
        107-000 =)",
      .held = 0});
}

TEST(Hervo, PreAuthorisation) {
  BadDays({.request = "HERVO 106-000=5 107-000=1",
      .host = kQ033 + "240 record Q 02910300000004711RESTO",
      .pinpad = "cartao tipo=00",
      .steps = "digita 0\r\r\r\r ; responde entre 1 e 10 ; digita 11\r\r\r\r ; responde máxima de produtos é 10 ;"
               " digita 1\r\r\r\r ; responde Tipo de venda ; digita 2\r\r\r ;"
               " digita 01062024\r0\r123\rsp\r7891\r2\r1234\r1000\r3\r2\r1\r\r ; clica Confirma",
      .expected = R"(
        240 held 184||184|05|1|<track 2>|            0000000000000000000000000000000000000            01010620240000000000123SP02000000000789100001234000010000003000201|VRS:2|
        answer 00 APROVADA
        107-000 = 000004711
        515-001 = 7891000000001
        CNF
        confirm 240:1)"});
}

std::string Medicines(int number) {
  std::string lines;
  for (int i = 1; i <= number; ++i)
    for (std::string line : {"215-N=01062024", "235-N=1", "170-N=123", "216-N=04", "515-N=7891", "130-N=1250",
             "127-N=00001000", "134-N=3", "534-N=2", "236-N=2"})
      lines += " " + line.replace(4, 1, std::to_string(1000 + i).substr(1));
  return lines;
}
TEST(Hervo, ThePosGetsOnlyWhatIsPreAuthorisedOfItsList) {  // and sends that list with the sale
  std::string sent = "0106202410000000001230004000000000789100001250000010000003000202";
  GoodDay({.request = "HERVO 106-000=5 566-000=1 108-000=2" + Medicines(2),
      .host = "240 record Q 033" + kHead + "RETORNO00611222333000181COMPLEM101" + kMedicine + "00500",
      .steps = "digita " + kTyped + " ; clica Confirma",
      .expected = "240 held 184||184|05|2|" + kCard + "|            1" + std::string(36, '0') + "            02" +
                  sent + sent + R"(|VRS:2|
        answer 00 APROVADA
        108-000 = 01
        515-001 = 7891000000001
        515-002 =
        534-002 =
        CNF
        confirm 240:1)"});
}

TEST(Hervo, HowManyAreSoldMayBeOpenBeforeTheSale) {
  auto medicine = Medicines(1), sold = std::string(" 534-001=2");
  medicine.erase(medicine.find(sold), sold.size());
  GoodDay({.request = "HERVO 106-000=5 566-000=1 108-000=1" + medicine,
      .steps = "digita " + kTyped + " ; clica Confirma",
      .expected = "240 held ...0003000002|VRS:2|\nanswer 00 APROVADA\nCNF\nconfirm ..."});
}
TEST(Hervo, NobodyKnowsWhatIsPreAuthorisedWhereAMedicineHasNoCode) {
  GoodDay({.request = "HERVO 106-000=5 566-000=1 108-000=1" + Medicines(1),
      .host = "240 record 5 PRODX:Q=1;",
      .steps = "digita " + kTyped + " ; clica Confirma",
      .expected = "240 held ...\nundo 240:1\nanswer FF Lista de produtos incorreta"});
}

const std::string kSale = "HERVO 106-000=2 003-000=25,00 107-000=4711 198-000=2500 566-000=1 185-000=1500 552-000=1000";

TEST(Hervo, SaleOfThePosList) {
  std::string sent = "0106202410000000001230004000000000789100001250000010000003000202";
  BadDays({.request = kSale + " 108-000=3" + Medicines(2),
      .steps = "digita 0\rxx\r" + kTyped +
               " ; responde Número do CRF ; digita 777\r\r\r\r\r ; responde Sigla do Estado ;"
               " digita sp\r\r\r\r ; clica Confirma",
      .expected = "240 held 184||184|02|2|" + kCard + "|4711|2500|0000000777SP100000000250000000000150000000000000002" +
                  sent + sent + "|VRS:3|\nanswer 00 APROVADA\nCNF\nconfirm 240:1",
      .secrets = {kCard}});
}

TEST(Hervo, AProductWithoutPrescriptionKeepsItsColumns) {
  GoodDay({.request = kSale + " 544-000=777 583-000=SP 108-000=2 515-001=7891 130-001=1250 127-001=1000 134-001=3"
                              " 534-001=2 236-001=2 515-002=7892 130-002=000001250 127-002=1000 134-002=1 534-002=1",
      .steps = "digita " + kTyped + " ; clica Confirma",
      .expected = "240 held 184||184|02|2|" + kCard +
                  "|4711|2500|0000000777SP100000000250000000000150000000000000002"
                  "         00000000000000  0000000007891000012500000100000030002"
                  "02"
                  "         00000000000000  000000000789200001250000010000001000100|VRS:3|\n"
                  "answer 00 APROVADA\nCNF\nconfirm 240:1"});
}
TEST(Hervo, TwelvePiecesAreTwelveWithDecimalsToo) {
  GoodDay({.request = kSale + " 544-000=777 583-000=SP 108-000=1 515-001=7891 130-001=1250 127-001=1000 134-001=12,00"
                              " 534-001=12,000 236-001=2",
      .steps = "digita " + kTyped + " ; clica Confirma",
      .expected = "240 held ...0012001202|...\nanswer 00 APROVADA\nCNF\nconfirm 240:1"});
}
TEST(Hervo, NoNumberPushesTheAmountsBehindIt) {
  auto medicine = Medicines(1);
  medicine.replace(medicine.find("170-001=123"), 11, "170-001=1234567890123");
  GoodDay({.request = kSale + " 544-000=CRF-SP12345 583-000=SP 108-000=1" + medicine,
      .steps = "digita " + kTyped + " ; responde Número do CRF ; digita 777\r\r\r\r\r ; clica Confirma",
      .expected = "answer 255 Dado longo demais 170-001"});
}
TEST(Hervo, APartOfTheAmountIsNone) {
  GoodDay({.request = kSale + " 544-000=777 583-000=SP 108-000=1" + Medicines(1),
      .host = "240 record Q 010000000001000",
      .steps = "digita " + kTyped + " ; clica Confirma",
      .expected = "240 held ...\nundo 240:1 |||VLDISP:0\nanswer FF Terminal não trata valor parcial aprovado"});
}
TEST(Hervo, ASaleInCashHasNoPartByCard) {
  GoodDay({.request = "HERVO 106-000=2 003-000=25,00 107-000=4711 198-000=2500 544-000=777 583-000=SP 108-000=1" +
                      Medicines(1),
      .steps = "digita 2\r1000\r ; escolhe Vista ; clica Confirma ; responde Forneça o valor ; digita 2500\r" + kTyped +
               " ; clica Confirma",
      .expected = "240 held 184||184|02|2|" + kCard +
                  "|4711|2500|0000000777SP100000000250000000000250000000000000001"
                  "0106202410000000001230004000000000789100001250000010000003000202|VRS:3|\n"
                  "answer 00 APROVADA\n552-000 = 000000000000\nCNF\nconfirm 240:1"});
}

TEST(Hervo, Cancellation) {
  BadDays({.request = "HERVO 106-000=3 003-000=25,00 022-000=14062024 012-000=000123",
      .steps = "digita ANA\r\r\r ; digita " + kTyped,
      .expected = "240 held 184|ADM:15062024;103000;;;;ANA;;;|184|03|14062024|000123|" + kCard +
                  "|2500|\nanswer 00 APROVADA\nCNF\nconfirm 240:1"});
}

TEST(Hervo, RequestsThatSendNothing) {
  GoodDay({.request = kSale + " 544-000=777 583-000=SP 108-000=1" + Medicines(11),
      .steps = "digita \r\r ; responde entre 1 e 10",
      .expected = "answer FF A Quantidade de Produtos deve estar entre 1 e 10. Quantidade Inválida."});
  GoodDay({.request = "HERVO 106-000=3 104-000=11011",
      .steps = "responde Farmácia não Habilitada",
      .expected = "answer FF Finalizado pelo Operador"});
}
TEST(Hervo, ThePosMaySendBackTheWholeListThatWasPreAuthorised) {  // a letter in 237-001 too
  GoodDay({.request = kSale + " 544-000=777 583-000=SP 108-000=1 237-001=N" + Medicines(1),
      .steps = "digita " + kTyped + " ; clica Confirma",
      .expected = "240 held 184||184|02|2|" + kCard +
                  "|4711|2500|0000000777SP100000000250000000000150000000000000001"
                  "0106202410000000001230004000000000789100001250000010000003000202|VRS:3|\n"
                  "answer 00 APROVADA\nCNF\nconfirm 240:1"});
}

}  // namespace
