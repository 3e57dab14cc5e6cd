// A button of the menu reaches its module.
#include "tests/counter/counter.h"

using namespace counter;

const std::string kButtons = "ClienteTrn.ini [BOTOES_HABILITADOS] btTrnEspeciais=1 ; ",
                  kSpecial = "clica Outras ; clica 6 - ; ";

TEST(Rambel, InsuranceQuery) {
  BadDays({.settings = kButtons + "btHabilitaTricardAdesaoSeguro=1 ; btHabilitaProspeccaoPortador=1",
      .request = "ADM",
      .host = "21 network 0052 ; 21 field 10148 1 ; 103 record I ADESAO",
      .pinpad = "cartao tipo=00",
      .steps = kSpecial + "clica Adesão de Seguro ; ve ADESAO ; clica Imprime",
      .expected = R"(
        21 ...
        103 0052||1|<track 2>||<pin 1234>24|TCARTAO:7||
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(Rambel, InsuranceCancellation) {
  BadDays({.settings = kButtons + "btHabilitaTricardCancAdesaoSeguro=1",
      .request = "ADM 003-000=10,00 012-000=77 022-000=14062024",
      .host = "21 network 0052 ; 21 field 10148 1",
      .pinpad = "cartao tipo=00",
      .steps = kSpecial,
      .expected = R"(
        21 ...
        111 held 0052||<track 2>|77<04>1406|<pin 1234>24|TCARTAO:7|
        answer 00 APROVADA
        CNF
        confirm 111:1)"});
}
TEST(Rambel, Prospect) {
  GoodDay({.settings = kButtons + "btHabilitaProspeccaoPortador=1",
      .request = "ADM 007-000=12345678909 538-000=11 539-000=987654321",
      .steps = kSpecial + "ve Imprime ; clica Retorna",
      .expected = R"(
        240 277||30|31|5|12345678909|11987654321|
        answer FF Finalizado pelo Operador)",
      .held = 0});
}
TEST(Rambel, AModuleThatIsMissing) {
  GoodDay({.settings = kButtons + "btRecargaAbrel=1 ; Modulo.ini [0126] Modulo=Modulos/Falta.bpl",
      .request = "ADM",
      .steps = kSpecial,
      .expected = R"(
        answer 255 Falha ao tentar carregar módulo  0126)"});
}
// Behind the menu a sale begins again as without it.
const std::string kCompreMax = "ClienteTrn.ini [BOTOES_HABILITADOS] btTrnEspeciais=1 ; btCompreMax=1";

TEST(Rambel, ASaleWhoseChipFailedBeginsAgain) {
  GoodDay({.settings = kCompreMax,
      .request = "CRT 003-000=10,00 018-000=1",
      .host = "21 network 0195",
      .pinpad = "chip1 st=9 ; chip1",
      .steps = "clica Especiais",
      .expected = R"(
        21 ...
        21 ...
        56 held 0195||1|4|<track 2>|1000|...
        answer 00 APROVADA
        CNF
        confirm 56:1 ...)"});
}
TEST(Rambel, AQueryLeavesTheSaleAsItWas) {
  GoodDay({.settings = kCompreMax,
      .request = "CRT 003-000=90,00",
      .host = "21 network 0195",
      .steps =
          "clica Especiais ; clica Consulta Parcelas ; digita 6\r\r ; ve Imprime ; clica Retorna ; clica 1 - À Vista",
      .expected = R"(
        21 ...
        63 ...
        21 ...
        56 held 0195||1|4|<track 2>|9000|...
        answer 00 APROVADA
        CNF
        confirm 56:1 ...)"});
}
