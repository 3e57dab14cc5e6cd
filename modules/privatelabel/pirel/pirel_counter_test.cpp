#include "modules/privatelabel/template/counter_cases.h"

static Case Ours(Case c) { return Of("0901", c); }

const std::string kProducts = "21 record 5 PRODF:1";

// The first prescription is given up with its sale, and must not come back.
TEST(Pirel, SaleWithATypedPrescription) {
  BadDays(Ours({.request = "CRT 003-000=20,00",
      .host = kProducts + ";CPRE:1",
      .steps = R"(clica Crédito ; clica Parcelado Adm ; digita 9\rrj\r1\rvelho\r1\r\r\r1\r100\r\r\r
        ve PELA ADMINISTRADORA ; clica Retorna ; clica À Vista ; sem VELHO
        digita 12345\rsp\r2\rxaro;pe\r789\r\r\r2\r1250\r\r ; digita sabao\r790\r2\r2\r1\r750\r\r\r ; digita AB12\r\r)",
      .expected = R"(
        21 ...
        56 held 0901||1|4|<track 2>|2000|1|||0||||CAUT:AB12|PRODF1:S;789;XAROPE;2;1250;M;12345;SP|PRODF2:N;790;SABAO;1;750;P|
        answer 00 APROVADA
        108-000 = 2
        169-002 = SABAO
        544-000 = 12345
        583-000 = SP
        CNF
        confirm 56:1)"}));
}
TEST(Pirel, OfTooManyProductsOfThePosTheFirstAreSent) {
  std::string request = "CRT 003-000=20,00 544-000=1 583-000=SP", items;
  for (int i = 1; i <= 25; ++i) {
    auto line = "-0" + std::to_string(100 + i).substr(1) + "=";
    request +=
        " 169" + line + "a;b 515" + line + "7 216" + line + "P 215" + line + "N 534" + line + "1 130" + line + "100";
    if (i <= 20) items += "PRODF" + std::to_string(i) + ":N;7;A B;1;100;P|";
  }
  GoodDay(Ours({.request = request,
      .host = kProducts,
      .steps = "clica Crédito ; clica À Vista ; responde mais de 20 produtos ; clica Confirma",
      .expected = "21 ...\n56 held 0901||1|4|<track 2>|2000|1|||0|||||" + items +
                  "\nanswer 00 APROVADA\n108-000 = 20\nCNF\nconfirm 56:1"}));
}
TEST(Pirel, NoProductsTheWholeFeeAndOneInstalment) {
  GoodDay(Ours({.request = "CRT 003-000=20,00 018-000=1",
      .host = kProducts + " ; 21 field 10118 1 ; 21 field 10148 001 ; 21 field 10120 1000",
      .steps = R"(clica Crédito ; clica Parcelado Estab ; digita \r\r0\r\r ; digita \r\r)",
      .expected = R"(
        21 ...
        56 held 0901||1|4|<track 2>|2000|1|200||0|0||||
        answer 00 APROVADA
        108-000 = 0
        CNF
        confirm 56:1)"}));
}
TEST(Pirel, ThePosHearsWhichInstalmentsWereSold) {
  GoodDay(Ours({.request = "CRT 003-000=20,00 017-000=0 018-000=3",
      .steps = "clica Crédito ; clica Parcelado Adm",
      .expected = R"(
        21 ...
        56 held 0901||1|3|<track 2>|2000|3|||0|0||||
        answer 00 APROVADA
        017-000 = 1
        CNF
        confirm 56:1)"}));
}
TEST(Pirel, TheOperatorMayChangeWhatIsCancelled) {
  BadDays(Ours({.request = "CNC 003-000=10,00 012-000=77 022-000=0503",
      .steps = kLogIn + R"(clica Crédito ; ve 05/03/2024 ; digita \rA8\r\r)",
      .expected = R"(
        21 ...
        54 held 0901|ADM:15062024;103000;;;;ANA;;;|<track 2>|1000|A8<04>0503||
        answer 00 APROVADA
        CNF
        confirm 54:1)"}));
}
TEST(Pirel, Refusals) {
  GoodDay(Refused(Ours({.request = "CRT 003-000=20,00 169-001=A 515-001=1 515-002=2 169-003=B 515-003=3",
                      .host = kProducts,
                      .steps = "clica Crédito ; clica À Vista"}),
      "Lista de produtos incorreta"));
  GoodDay(Refused(Ours({.request = "CRT 003-000=1,00", .host = "21 field 10126 000", .steps = "clica Crédito"}),
      "Transacao Nao Habilitada"));
  GoodDay(Refused(
      Ours({.request = "PRE 003-000=1,00", .steps = "responde Não há tratamento"}), "Finalizado pelo Operador"));
}
