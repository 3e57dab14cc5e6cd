#include "modules/privatelabel/template/counter_cases.h"

static Case Ours(Case c) { return Of("0045", c); }

const std::string kButtons = "ClienteTrn.ini [BOTOES_HABILITADOS] ";

TEST(Varko, Instalments) {
  BadDays(Ours({.request = "CRT 003-000=12,50 017-000=0 018-000=05", .steps = "clica Crédito", .expected = R"(
        21 ...
        56 held 0045||1|4|<track 2>|1250|5|||0|0||||
        answer 00 APROVADA
        018-000 = 5
        CNF
        confirm 56:1)"}));
}
TEST(Varko, Miles) {
  GoodDay({.request = "TRN 003-000=12,50 542-000=0045",
      .steps = R"(digita 0\r123456789012\r\r ; responde Voucher inválido
        digita 7\r\r\r ; responde Produto inválido ; digita 1234567890123\r\r)",
      .expected = "240 held 45||90|01|1250|7|1234567890123|\nanswer 00 APROVADA\nCNF\nconfirm 240:1"});
  GoodDay({.settings = kButtons + "btTrnEspeciais=1 ; btCancVendaMilhagemVarko=1",
      .request = "ADM 003-000=12,50 106-000=2",
      .steps = "clica Outras ; clica Especiais ; " + kLogIn +
               R"(digita 14062024\r000\r\r ; responde Documento inválido ; digita 77\r\r)",
      .expected = R"(
        240 held 45|ADM:15062024;103000;;;;ANA;;;|90|02|1250|77|14062024|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(Varko, Invoice) {
  BadDays(Ours({.settings = kButtons + "btPagtoVarko=1",
      .request = "ADM",
      .host = kWithPin,
      .steps =
          R"(clica Outras ; clica Pagamentos ; digita 0\r\r ; responde Valor de transação inválido ; digita 15000\r\r)",
      .expected = "21 ...\n64 held 45||45|15000|1|<track 2>||||\nanswer 00 APROVADA\nCNF\nconfirm 64:1"}));
  BadDays(Ours({.settings = kButtons + "btPagtoVarko=1",
      .request = kEarlierSale,
      .steps = kLogIn + "clica Pagamentos",
      .expected = R"(
        21 ...
        65 held 45|ADM:15062024;103000;;;;ANA;;;|45|1000|1|<track 2>|77|1406|
        answer 00 APROVADA
        CNF
        confirm 65:1)"}));
}
TEST(Varko, ABalanceWithResultOneIsGood) {
  GoodDay(Ours({.request = "ADM",
      .host = "29 result 01",
      .steps = "clica Outras ; clica Crédito",
      .expected = "21 ...\n29 45||<track 2>|\nanswer 00 CONSULTA REALIZADA",
      .held = 0}));
}
