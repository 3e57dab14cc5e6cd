#include "tests/counter/counter.h"

using namespace counter;

namespace {

const std::string kSeller = " 222-000=ANA 360-000=SEGREDO77";
const std::string kPrescription =
    "NESKO 106-000=4 007-000=12345678909 583-000=SP 562-000=01062024 108-000=1 515-001=11"
    " 169-001=DIPIRONA 534-001=2 215-001=3 130-001=150" +
    kSeller;
const std::string kCnpj = " 114-000=11222333000181";

TEST(Nesko, TypedAuthorisation) {
  BadDays({.settings = "ClienteTrn.ini [FarmaciaPopular] CNPJConvenio=11222333000181",
      .request = "NESKO 577-000=1 107-000=1" + kSeller,
      .host = R"(240 record A \x20998877\x20
        240 record Q 004100000000042
        240 record * \x1B017891000000001000200012500001100000100000009000000800000070
        240 record * Z0278920000000020051005FALTA78930000000030052009CORT)",
      .steps = "clica Farmácia Popular ; digita 00000000000\r123\rsp\r16062024\r1\r\r ; responde documento inválido ;"
               " digita 12345678909\r\r\r\r\r\r ; responde Data inválida ; digita 01062024\r\r\r ;"
               " digita 11\rAas 1,5-g\r2\r3\r150\r\r ; clica Confirma",
      .expected = R"(
        240 held 148|||4|12345678909|123|SP|01062024|1|11|AAS 1,5-G|2|150|3|ESTACAO;11222333000181;12345678909;123;SP;01/06/2024|VRSQTD:1|USENVEN:ANA,SEGREDO77;|
        answer 00 APROVADA
        107-000 = 998877
        599-000 = 1
        182-000 = 00000000042
        108-000 = 1
        515-001 = 7891000000001
        534-001 = 0002
        129-001 = 0
        518-001 = 0001100
        130-001 = 0001000
        131-001 = 0000900
        132-001 = 0
        133-001 = 0
        300-000 = 2
        336-001 = 7892000000002
        137-001 = 0051
        238-001 = 005
        203-001 = FALTA
        203-002 = CORT
        CNF
        confirm 240:1)",
      .secrets = {"SEGREDO77"}});
}
TEST(Nesko, ALongTextOfTheStationIsCut) {
  std::string station = "ESTACAO;11222333000181;12345678909;1500;SP;01/06/2024";
  station.resize(1024, '*');
  GoodDay({.request = kPrescription + kCnpj + " 544-000=1500",
      .host = "240 refuse 05 NEGADA\n240 record Q 0042\n240 record A 998877",
      .steps = "ve 1,50 ; clica Confirma",
      .expected = "240 held 148|||4|12345678909|1500|SP|01062024|1|11|DIPIRONA|2|150|3|" + station +
                  "||USENVEN:ANA,SEGREDO77;|\nanswer 05 NEGADA\n599-000 = 2\n107-000 ="});
}
TEST(Nesko, APartThatIsAuthorisedIsNotToldAsTheWhole) {
  GoodDay({.request = kPrescription + kCnpj + " 544-000=123 515-002=22 169-002=AAS 534-002=1 215-002=1 130-002=50",
      .host = R"(240 record A 998877
        240 record * \x1B0178920000000020001
        240 record * \x1A00)",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 148|||4|12345678909|123|SP|01062024|2|11|DIPIRONA|2|150|3|22|AAS|1|050|1|ESTACAO;11222333000181;12345678909;123;SP;01/06/2024||USENVEN:ANA,SEGREDO77;|
        answer 00 APROVADA
        108-000 = 1
        169-001 =
        515-001 = 7892000000002
        515-002 =
        534-001 = 0001
        534-002 =
        CNF
        confirm 240:1)"});
}
TEST(Nesko, AMedicineThatIsRefusedIsToldWithItsReasonAlone) {
  GoodDay({.request = kPrescription + kCnpj + " 544-000=123",
      .host = R"(240 record * Z0178910000000010051005FALTA
        240 record * \x1B00)",
      .steps = "clica Confirma",
      .expected = R"(
        240 held 148|||4|12345678909|123|SP|01062024|1|11|DIPIRONA|2|150|3|ESTACAO;11222333000181;12345678909;123;SP;01/06/2024||USENVEN:ANA,SEGREDO77;|
        answer 00 APROVADA
        108-000 = 0
        203-001 = FALTA
        300-000 = 1
        336-001 = 7891000000001
        515-001 =
        534-001 =
        CNF
        confirm 240:1)"});
}
TEST(Nesko, WhatIsNotRefusedIsAuthorised) {
  GoodDay({.request = kPrescription + kCnpj + " 544-000=123 515-002=22 169-002=AAS 534-002=1 215-002=1 130-002=50",
      .host = "240 record * Z0100000000000110051005FALTA",
      .steps = "clica Confirma",
      .expected = R"(
        240 held ...
        answer 00 APROVADA
        108-000 = 1
        130-001 = 050
        169-001 = AAS
        203-001 = FALTA
        300-000 = 1
        336-001 = 0000000000011
        515-001 = 22
        515-002 =
        534-001 = 1
        534-002 =
        CNF
        confirm 240:1)"});
  BadDays({.request = "NESKO 106-000=3 107-000=998877 022-000=14/06/2024 550-000=88 110-000=1 111-000=2 515-001=11"
                      " 134-001=1 515-002=22 134-002=2" +
                      kSeller,
      .host = "240 record * [0100000000000220051005PRAZO",
      .steps = "digita ANA\r\r\r ; clica Confirma",
      .expected = R"(
        240 held ...
        answer 00 APROVADA
        111-000 = 1
        134-001 = 1
        515-001 = 11
        515-002 =
        CNF
        confirm 240:1)",
      .secrets = {"SEGREDO77"}});
}
TEST(Nesko, WhatIsAuthorisedNobodyKnowsWhereTheRefusedOneHasNoCode) {
  GoodDay({.request = kPrescription + kCnpj + " 544-000=123 515-002=22 169-002=AAS 534-002=1 215-002=1 130-002=50",
      .host = "240 record * Z0100000000000000051005FALTA",
      .steps = "clica Confirma",
      .expected = "240 held ...\nundo 240:1\nanswer FF Lista de produtos incorreta"});
  GoodDay({.request = "NESKO 106-000=3 107-000=998877 022-000=14/06/2024 550-000=88 110-000=1 111-000=2 515-001=11"
                      " 134-001=1 515-002=22 134-002=2" +
                      kSeller,
      .host = "240 record * [0100000000000000051005PRAZO",
      .steps = "digita ANA\r\r\r ; clica Confirma",
      .expected = "240 held ...\nundo 240:1\nanswer FF Lista de produtos incorreta",
      .secrets = {"SEGREDO77"}});
}
TEST(Nesko, AMedicineWithoutItsQuantityIsNotAuthorised) {
  GoodDay({.request = kPrescription + kCnpj + " 544-000=123 515-002=22 169-002=AAS 215-002=1 130-002=50",
      .steps = "clica Confirma",
      .expected = "answer FF Lista de produtos incorreta"});
}
TEST(Nesko, WithoutTheStationNothingIsSent) {
  GoodDay({.without = {"gbasmsb_library.so"},
      .request = kPrescription + kCnpj + " 544-000=123",
      .steps = "clica Confirma ; responde gbasmsb_library",
      .expected = "answer FF Parametro obrigatorio ausente",
      .secrets = {"SEGREDO77"}});
  GoodDay({.request = kPrescription + kCnpj + " 544-000=0",
      .steps = "clica Confirma",
      .expected = "answer FF Parametro obrigatorio ausente"});
  GoodDay({.request = kPrescription + " 544-000=123",
      .steps = "clica Confirma",
      .expected = "answer FF Número de documento inválido"});
}

TEST(Nesko, Consultation) {
  GoodDay({.request = "NESKO 106-000=1 107-000=998877",
      .host = R"(240 record * \x19027891000000001020001250000110000010000000900000080000007007892
        240 record * [00
        240 record * \x1A017893000000003011A)",
      .expected = R"(
        240 148|||1|998877||
        answer 00 CONSULTA REALIZADA
        108-000 = 2
        515-001 = 7891000000001
        534-001 = 02
        129-001 = 0
        518-001 = 0001100
        130-001 = 0001000
        131-001 = 0000900
        515-002 = 7892
        518-002 = 0
        111-000 =)",
      .held = 0});
}
TEST(Nesko, Sale) {
  BadDays({.request = "NESKO 106-000=2 107-000=998877 550-000=88",
      .host = "240 record Q 0040\n240 record * \\x19017891",
      .expected = R"(
        240 held 148|ADM:15062024;103000;88;;;;;;||2|998877|88|
        answer 00 APROVADA
        599-000 = 0
        515-001 =
        CNF
        confirm 240:1)"});
}

const std::string kReturn = "NESKO 106-000=3 107-000=998877 022-000=14/06/2024 550-000=88";

TEST(Nesko, PartialCancellation) {
  GoodDay({.request = kReturn + kSeller + " 577-000=1 110-000=1 111-000=1 515-001=11 134-001=0002 515-002=22 134-002=1",
      .host = R"(240 record * \x1C0278910000000010002OK78920000000020001NO)",
      .steps = "digita ANA\r\r\r ; clica Confirma",
      .expected = R"(
        240 held 148|ADM:15062024;103000;88;;;ANA;;;||3|998877|14/06/2024||88|1|2|11|0002|22|1|VRSQTD:1|USENVEN:ANA,SEGREDO77;|
        answer 00 APROVADA
        111-000 = 2
        515-002 = 7892000000002
        134-002 = 0001
        168-002 = NO
        CNF
        confirm 240:1)",
      .secrets = {"SEGREDO77"}});
}
TEST(Nesko, CancellationOfAWholeSaleAsksForTheSeller) {
  GoodDay({.request = kReturn + " 110-000=0 111-000=3",
      .host = R"(240 record * \x1A01789100000000102OK)",
      .steps = "digita ANA\r\r\r ; ve Senha ; digita \r\r",
      .expected = R"(
        240 held 148|ADM:15062024;103000;88;;;ANA;;;||3|998877|14/06/2024||88|0|||||USENVEN:ANA,;|
        answer 00 APROVADA
        111-000 = 1
        134-001 = 02
        168-001 = OK
        CNF
        confirm 240:1)"});
  GoodDay({.request = kReturn, .steps = "clica Retorna", .expected = "answer FF Finalizado pelo Operador"});
}

}  // namespace
