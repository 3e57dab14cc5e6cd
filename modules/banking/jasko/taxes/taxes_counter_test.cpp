// Tax slips: their three means of payment, their checks, and their cancellation.
#include "modules/banking/jasko/test_records.h"
#include "tests/counter/counter.h"

using namespace counter;
using namespace jasko_test;

namespace {
std::string Only(const std::string& tax) {  // the menus press themselves up to the means
  return kBillsOnly + "PagamentoContas=0 ; PagamentoDiversosCB=1 ; Pagamento" + tax + "=1";
}
const std::string kCpf = "52998224725", kCnpj = "11222333000181";
const std::string kDarf = "CBN 003-000=150,00 596-000=4,00 006-000=F 007-000=" + kCpf +
                          " 549-000=0190 182-000=77 562-000=31052024 113-000=28062024 243-000=140,00 119-000=6,00";
const std::string kGps =
    "CBN 003-000=150,00 596-000=4,00 556-000=1007 568-000=012024 258-000=12345678901 597-000=140,00 239-000=6,00";
const std::string kDebit = kKeys + Reply("4/00", {H(28, {{3, "AZUL"}, {31, "1"}})});
const std::string kChip = kDebit + Reply("4/00", {H(25, {{55, "001"}})});
}  // namespace

TEST(JaskoTaxes, DarfOfThePosInCash) {
  BadDays({.settings = Only("DARFPreto"), .request = kDarf, .steps = "clica Dinheiro", .expected = R"(
        242 ||1|00|
        242 ||4|00|
        242 held ||4|20|1|20240531|F|52998224725|0190|77|20240628|14000|600|400|15000|||
        answer 00 APROVADA
        003-000 = 15000
        243-000 =
        CNF
        confirm 242:3)"});
}
TEST(JaskoTaxes, TheAdministrativeMenuTakesThePrincipalOfThePos) {
  GoodDay({.settings = Only("DARFPreto"),
      .request = "ADM" + kDarf.substr(3),
      .steps = kToAdminMenu + "clica Operações Bancárias ; clica Dinheiro",
      .expected = R"(
        242 ||1|00|
        242 ||4|00|
        242 held ||4|20|1|20240531|F|52998224725|0190|77|20240628|14000|600|400|15000|||
        answer 00 APROVADA
        003-000 = 15000
        243-000 =
        CNF
        confirm 242:3)"});
}
TEST(JaskoTaxes, TypedDarfIsCheckedInOrder) {
  GoodDay({.settings = Only("DARFPreto"),
      .request = "CBN",
      .steps =
          "clica Dinheiro ; clica Confirma ; responde Forneça o valor da transação ; digita 0 ; clica Confirma ; "
          "responde Valor de transação inválido ; digita 15000 ; clica Confirma ; responde Data inválida ; "
          "digita 31022024 ; clica Confirma ; responde Data inválida ; digita 31052024 ; clica Confirma ; "
          "responde Tipo de Pessoa Inválido ; digita 2\r00000000000 ; clica Confirma ; responde Documento Inválido ; "
          "escolhe Jurídica ; escolhe Física ; digita \r52998224726 ; clica Confirma ; responde Número de CPF inválido "
          "; "
          "escolhe Jurídica ; digita \r11222333000182 ; clica Confirma ; responde Número de CNPJ inválido ; "
          "digita " +
          kCnpj +
          " ; clica Confirma ; responde Código da Receita inválido ; digita 0190 ; clica Confirma ; "
          "responde Forneça o valor da transação ; digita 14000 ; clica Confirma ; responde Data inválida ; "
          "digita 28062024 ; clica Confirma",
      .expected = R"(
        242 ||1|00|
        242 ||4|00|
        242 held ||4|20|1|20240531|J|11222333000181|0190||20240628|14000|||15000|||
        answer 00 APROVADA
        CNF
        confirm 242:3)"});
}
TEST(JaskoTaxes, TypedGpsIsCheckedInOrder) {
  BadDays({.settings = Only("GPS"),
      .request = "CBN 003-000=150,00 597-000=0",
      .steps =
          "clica Dinheiro ; clica Confirma ; responde Código do Pagamento inválido ; digita 1007\r132024 ; "
          "clica Confirma ; responde Data inválida ; digita 012024 ; clica Confirma ; responde Número Identificador ; "
          "digita 123 ; clica Confirma ; responde Valor de transação inválido ; digita 15000 ; clica Confirma ; "
          "responde Valor de transação inválido ; digita 0\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||4|00|
        242 held ||4|28|1|1007|012024|123|15000|000||15000|||
        answer 00 APROVADA
        CNF
        confirm 242:3)"});
}
TEST(JaskoTaxes, MuchCashNeedsItsOwner) {
  auto limit = Reply("4/00", {H(26, {{74, Cents(15000)}})});
  GoodDay({.settings = Only("GPS"),
      .request = kGps,
      .host = limit,
      .steps = "clica Dinheiro ; digita 2\r" + kCpf + "\r22\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||4|00|
        242 held ||4|28|1|1007|012024|12345678901|14000|600|400|15000|IDPROP:F52998224725|IDPORT:F52998224725|
        answer 00 APROVADA
        CNF
        confirm 242:3)"});
  GoodDay({.settings = Only("GPS"),
      .request = kGps,
      .host = limit,
      .steps = "clica Dinheiro ; clica Retorna",
      .expected = R"(
        242 ||1|00|
        242 ||4|00|
        answer FF Operacao Cancelada)"});
}
TEST(JaskoTaxes, DarfSimplesByCheque) {
  BadDays({.settings = Only("DARFSimples"),
      .request = "CBN 003-000=150,00 006-000=F 007-000=" + kCpf,
      .host = Reply("4/25", {A({{5, "20240617"}})}),
      .steps = "clica Cheque ; ve Jurídica ; digita \r6106\r1200000\r31052024\r\r15000\r\r\r ; "
               "responde Forneça o valor da transação ; digita 125 ; ve 1,25 ; clica Confirma ; "
               "digita 2\r341012345678901234567890123456\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||4|00|
        242 held ||4|25|1|20240531|F|52998224725|6106|1200000|125|15000|||15000|0|341012345678901234567890123456|
        answer 00 APROVADA
        251-000 = 20240617
        CNF
        confirm 242:3)"});
}
TEST(JaskoTaxes, DarfSimplesOfThePosHasItsPercentage) {  // 5,40 %, and not 0,54
  GoodDay({.settings = Only("DARFSimples"),
      .request = "CBN 003-000=150,00 596-000=4,00 007-000=" + kCnpj +
                 " 549-000=6106 562-000=31052024 185-000=12000,00 194-000=5,4 243-000=140,00 119-000=6,00",
      .steps = "clica Dinheiro",
      .expected = R"(
        242 ||1|00|
        242 ||4|00|
        242 held ||4|24|1|20240531|J|11222333000181|6106|1200000|540|14000|600|400|15000|||
        answer 00 APROVADA
        CNF
        confirm 242:3)"});
}
TEST(JaskoTaxes, GpsOfThePosByCheque) {  // whose own screen sends the slip
  GoodDay({.settings = Only("GPS"),
      .request = kGps,
      .steps = "clica Cheque ; digita 2\r341012345678901234567890123456\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||4|00|
        242 held ||4|29|1|1007|012024|12345678901|14000|600|400|15000|0|341012345678901234567890123456|
        answer 00 APROVADA
        CNF
        confirm 242:3)"});
}
TEST(JaskoTaxes, GpsByChipAsksForTheTotal) {
  BadDays({.settings = Only("GPS"),
      .request = kGps,
      .host = kChip,
      .steps = "clica Débito AZUL ; digita 987\r\r\r ; responde Tipo de Conta Inválida ; digita 22\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||4|00|
        21 ...
        242 held 0299||4|30|1|1007|012024|12345678901|14000|600|400|15000|1|<track 2>|<pin 1234>24|02|NSPIN:SIM0001|CHKSUM:24|CSEG:987|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:3 |||DPCHIP:07040<chip 2>;)",
      .secrets = {kKey},
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("chip1     inicia valor=15000"), std::string::npos) << seen.pinpad;
        EXPECT_EQ(seen.pinpad.find("29000"), std::string::npos) << seen.pinpad;
      }});
}
TEST(JaskoTaxes, DarfOnTheSecondPinpad) {
  BadDays({.settings = Only("DARFPreto"),
      .request = kDarf,
      .host = kDebit + Reply("1/00", {H(28, {{23, "805"}})}),
      .pinpad = "[segundo] ; cartao tipo=00 ; senha digitos=4321",
      .steps = "clica Débito ; digita 2\r\r\r",
      .expected = R"(
        242 ||1|00|
        242 ||4|00|
        242 held ||4|22|1|20240531|F|52998224725|0190|77|20240628|14000|600|400|15000|1|<track 2>|<pin 4321>|01|NSPIN:SIM0001|CHKSUM:QZ|
        answer 00 APROVADA
        CNF
        confirm 242:3)",
      .secrets = {kKey}});
}

// ---- cancellations

TEST(JaskoTaxes, CancellationOfCash) {
  BadDays({.settings = Only("DARFPreto"),
      .request = kCancellation + " 003-000=150,00 006-000=F 007-000=" + kCpf,
      .host = Reply("4/48", {A({{5, "20240617"}})}),
      .steps = kSupervisor +
               "clica Dinheiro ; ve Darf Preto - Cancelamento de Pagamento com DARF Preto ; clica Confirma ; "
               "responde O N° do Comprovante está inválido ; digita 77\r\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 |ADM:15062024;103000;;;;ANA;;;|4|00|
        242 held |ADM:15062024;103000;;;;ANA;;;|4|48||15000|52998224725|77|
        answer 00 APROVADA
        251-000 =
        CNF
        confirm 242:3)"});
}
TEST(JaskoTaxes, CancellationOfAGpsCheque) {
  BadDays({.settings = Only("GPS"),
      .request = kCancellation,
      .steps = kSupervisor +
               "clica Cheque ; sem CPF ; digita 15000\r77\r\r\r ; responde Número Identificador ; digita 123\r\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 |ADM:15062024;103000;;;;ANA;;;|4|00|
        242 held |ADM:15062024;103000;;;;ANA;;;|4|49||15000|123|77|
        answer 00 APROVADA
        CNF
        confirm 242:3)"});
}
TEST(JaskoTaxes, CancellationOfADebit) {
  BadDays({.settings = Only("DARFSimples"),
      .request = kCancellation + " 003-000=150,00",
      .host = kDebit,
      .pinpad = "cartao tipo=00 ; senha digitos=4321",
      .steps = kSupervisor + "clica Débito ; ve Darf Simples - ; digita 77\r\r" + kCnpj + "\r2\r\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 |ADM:15062024;103000;;;;ANA;;;|4|00|
        242 held |ADM:15062024;103000;;;;ANA;;;|4|50||15000|11222333000181|77|1|<track 2>|<pin 4321>24|01|NSPIN:SIM0001|CHKSUM:24|
        answer 00 APROVADA
        CNF
        confirm 242:3)",
      .secrets = {kKey}});
}
TEST(JaskoTaxes, CancellationOfAGpsByChipAsksForTheTotal) {
  GoodDay({.settings = Only("GPS"),
      .request = kCancellation + " 258-000=123 597-000=140,00",
      .host = kChip,
      .steps = kSupervisor + "clica Débito ; digita 15000\r77\r2\r\r",
      .expected = R"(
        242 |ADM:15062024;103000;;;;ANA;;;|1|00|
        242 |ADM:15062024;103000;;;;ANA;;;|4|00|
        21 ...
        242 held 0299|ADM:15062024;103000;;;;ANA;;;|4|50||15000|123|77|1|<track 2>|<pin 1234>24|01|NSPIN:SIM0001|CHKSUM:24|NUMCRP:3848673093068564;DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        CNF
        confirm 242:3 |||DPCHIP:07040<chip 2>;)",
      .secrets = {kKey},
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("chip1     inicia valor=15000 "), std::string::npos) << seen.pinpad;
      }});
}
