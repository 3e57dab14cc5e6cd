// Vouchers, tickets, the products of the change, freight letters and SmartNet cards.
#include "modules/generic/services/service_cases.h"

// ---- vouchers and tickets

static std::string Supplier(const std::string& code, std::string name, const std::string& options) {
  name.resize(32, ' ');
  return code + name + options;
}
const std::string kVoucherSuppliers =
    "240:1 record Q 021H200000000003" + Supplier("0011", "LIVROS", "N1N") + Supplier("0012", "CINEMA", "S1N") + " ; ";
const std::string kTicketSupplier = "240:1 record Q 021H210000000001" + Supplier("0021", "CINEMA", "1NN") + " ; ";
const std::string kTickets = "240:1 record 5 PRODX:id=1,d=SHOW; ; 240:2 record 5 PRODX:id=7,d=PISTA,vu=1000;VRSTAB:42;";

TEST(GenericVoucher, IsSoldAtTheHostsPrice) {
  BadDays({.request = "S26 106-000=1 003-000=9,00 346-000=1",
      .host = kVoucherSuppliers + "240:2 record 5 PRODX:id=7,d=VALE,vt=2500;",
      .steps = "escolhe CINEMA ; clica Confirma ; digita 7890000000011\r\r",
      .expected = R"(
        240 0135||92|00|VRS:1|
        240 0135||92|01|0012|7890000000011|
        240 held 0135||92|02|0012|PRODX:id=7,d=VALE,vt=2500;|ICLIENT:0|||VLRT:2500|
        answer 00 APROVADA
        003-000 = 2500
        CNF
        confirm 240:3)",
      .spared = {"240:... contradicts"}});  // the sale refers to the number that the last query has told
}
TEST(GenericVoucher, RefersToItsOwnQuery) {  // a POS may send its last answer along
  GoodDay({.request = "S26 106-000=1 003-000=9,00 346-000=1 012-000=77",
      .host =
          kVoucherSuppliers + "240:1 field 1013 554 ; 240:2 field 1013 555 ; 240:2 record 5 PRODX:id=7,d=VALE,vt=2500;",
      .steps = "escolhe CINEMA ; clica Confirma ; digita 7890000000011\r\r",
      .expected = R"(
        240 ...
        240 ...
        240 held 0135||92|02|0012|PRODX:id=7,d=VALE,vt=2500;|ICLIENT:0|||UNSU:555|VLRT:2500|
        answer 00 APROVADA
        CNF
        confirm 240:3)"});
}
TEST(GenericVoucher, IsPricedByTheUnit) {
  GoodDay({.request = "S26 106-000=1 003-000=9,00",
      .host = kVoucherSuppliers + "240:2 record 5 PRODX:id=7,d=VALE,vu=2500;",
      .steps = "escolhe LIVROS ; clica Confirma",
      .expected = R"(
        240 ...
        240 ...
        240 held 0135||92|02|0011|PRODX:id=7,d=VALE,vu=2500;|||VLRT:2500|
        answer 00 APROVADA
        003-000 = 2500
        CNF
        confirm 240:3)"});
}
TEST(GenericVoucher, ATicketForTwoSectorsCostsBoth) {
  GoodDay({.request = "S26 106-000=3",
      .host = kTicketSupplier + "240:1 record 5 PRODX:id=1,d=SHOW; ; 240:2 record 5 "
                                "PRODQ:2;PRODX:id=7,d=PISTA,vu=1000<#>id=8,d=VIP,vu=5000;",
      .steps = "escolhe CINEMA ; clica Confirma ; digita \r1\r\r\r",
      .expected = R"(
        240 ...
        240 ...
        240 held 0135||93|02|0021|PRODX:id=7,d=PISTA,vu=1000<#>id=8,d=VIP,vu=5000;|||IMPBAR:2|VLRT:6000|INGQTD:1|...
        answer 00 APROVADA
        003-000 = 6000
        CNF
        confirm 240:3)"});
}
// Two suppliers have the same name, and the first list says it is longer than it is.
TEST(GenericVoucher, ThreeTicketsOutOfBothLists) {
  GoodDay({.request = "S26 106-000=4",
      .host = kVoucherSuppliers + kTicketSupplier + kTickets,
      .steps = "digita 222\r\r ; ve Pré-Impresso ; digita \r\r\r\r ; responde Quantidade ; digita 3\r\r ; ve 30,00 ; "
               "clica Confirma",
      .expected = R"(
        240 0135||94|00|VRS:1|
        240 0135||93|01|0021||PRODX:id=1,d=SHOW||
        240 held 0135||93|02|0021|PRODX:id=7,d=PISTA,vu=1000;|VRSTAB:42||IMPBAR:2|VLRT:3000|INGQTD:3|INGVLR:1000|
        answer 00 APROVADA
        003-000 = 3000
        243-000 =
        CNF
        confirm 240:3)"});
}
TEST(GenericVoucher, APrePrintedTicket) {
  GoodDay({.settings = "ClienteTrn.ini [CONFIGURACOES] ColetaEmiteCodigoBarrasSAV=2",
      .request = "S26 106-000=3",
      .host = kTicketSupplier + kTickets,
      .steps = "escolhe CINEMA ; clica Confirma ; digita \r2\r123\r\r",
      .expected = R"(
        240 0135||93|00|VRS:1|
        240 0135||93|01|0021||PRODX:id=1,d=SHOW||
        240 held 0135||93|02|0021|PRODX:id=7,d=PISTA,vu=1000;|VRSTAB:42||IMPBAR:2|VLRT:1000|INGQTD:1|INGVLR:1000|INGCBAR:2123|
        answer 00 APROVADA
        CNF
        confirm 240:3)"});
}
TEST(GenericVoucher, AShortListOfSuppliers) {
  GoodDay({.request = "S26 106-000=1", .host = "240 record Q 021H2000000000020011LIV", .expected = R"(
        240 0135||92|00|VRS:1|
        answer FF Sem Fornecedores)"});
}
TEST(GenericVoucher, ItsCancellation) {
  BadDays({.request = "S26 106-000=2" + kSaleOfYesterday, .expected = R"(
        240 held 0135||92|03|77|1406|1000|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}

// ---- the change

TEST(GenericChange, BuysAShareInADraw) {
  BadDays({.request = "S24 106-000=4 003-000=0,75",
      .steps = "digita \r12345678900\r1\r1234567\r\r ; responde documento inválido ; digita 12345678909\r\r\r\r ; "
               "responde DDD inválido ; "
               "digita 11\r\r\r ; responde Telefone inválido ; digita 33334444\r\r",
      .expected = R"(
        240 held 107||90|04|075|12345678909|11|33334444|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericChange, BuysNothingForNothing) {
  GoodDay({.request = "S24 106-000=4",
      .steps =
          "digita 0\r\r12345678909\r11\r987654321\r\r ; responde Valor de transação inválido ; digita 75\r\r\r\r\r\r",
      .expected = R"(
        240 held 107||90|04|075|12345678909|11|87654321|
        answer 00 APROVADA
        539-000 = 987654321
        CNF
        confirm 240:1)"});
}
TEST(GenericChange, ItsCancellationWithADocumentOfTheWrongKind) {
  BadDays({.request = "S24 106-000=0 100-000=1 007-000=11222333000181" + kSaleOfYesterday,
      .steps = "clica Cancelamento ; " + kSupervisorLogsIn + "digita 12345678909\r\r",
      .expected = R"(
        240 held 107|ADM:15062024;103000;;;;ANA;;;|90|05|1000|12345678909|14062024|77|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericChange, IsGivenAway) {
  BadDays({.request = "S35 003-000=0,75",
      .host = "240:1 record 5 VRSTAB:1234567890;LPERG:0007,Produto,0,1,2,N;",
      .steps = "ve Produto ; digita 3\r\r",
      .expected = R"(
        240 267||1|075|
        240 held 267||2|LPERG:0007,3;|VRSTAB:123456789|VLRT:075|
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
TEST(GenericChange, ThereIsNone) {
  GoodDay({.request = "S35", .expected = R"(
        answer FF Valor inválido)"});
}

// ---- freight

TEST(GenericFreight, IsSettledWithAChipCard) {
  BadDays({.request = "S33 106-000=1 003-000=900,00 376-000=123456 597-000=5,00",
      .steps = "digita 0\r\r ; responde chegada inválida ; digita 2750\r\r",
      .expected = R"(
        21 ...
        240 held 0054||20|90000|<track 2>|<pin 1234>24|123456|2750|DPCHIP:07040<chip 1>;|
        answer 00 APROVADA
        597-000 =
        CNF
        confirm 240:1 |||DPCHIP:07040<chip 2>;)",
      .then = [](const Seen& seen) {
        EXPECT_NE(seen.pinpad.find("chip1     inicia valor=90000 "), std::string::npos);
      }});
}
TEST(GenericFreight, APartOfItSettlesNothing) {
  GoodDay({.request = "S33 106-000=1 003-000=900,00 376-000=123456 377-000=2750",
      .host = "240 record Q 010000000050000",
      .expected = R"(
        21 ...
        240 held 0054||20|90000|<track 2>|<pin 1234>24|123456|2750|DPCHIP:07040<chip 1>;|
        undo 240:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"});
}

// ---- SmartNet

const std::string kSmartNetCommand = "240/10 record Q 0460000000001 ; 240/20 record Q 0460000000002 ; ";

TEST(GenericSmartNet, ItsProducts) {
  GoodDay({.request = "S30 106-000=1",
      .host = "240 record 5 PRODX:id=1,idhost=7,d=ARROZ,T=B;",
      .expected = R"(
        240 154||101|00|200|
        answer 0 CONSULTA REALIZADA
        108-000 = 1
        515-001 = 7)",
      .held = 0});
}
TEST(GenericSmartNet, ASale) {
  BadDays({.request = "S30 106-000=2 003-000=12,00 515-001=7 319-001=B 515-002=8 319-002=V",
      .host = kSmartNetCommand + "240:1 record 5 PRODQ:2",
      .expected = R"(
        240 154||101|01|200|
        240 154||101|10|200|1200|1|PRODX:T=B,idHost=7<#>T=V,idHost=8<#>;|
        240 held 154||101|11|200|0|0000000001VENDA|
        answer 00 APROVADA
        CNF
        confirm 240:3)"});
}
TEST(GenericSmartNet, TheReaderHasNotSoldTheOneProductThatIsAllowed) {
  for (std::string how : {"RECUSA", "NADA"})
    GoodDay({.request = "S30 106-000=2 003-000=12,00 515-001=7 319-001=B",
        .host = "240/10 record Q 0460000000001" + how,
        .expected = R"(
        240 154||101|01|200|
        240 154||101|10|200|1200|1|PRODX:T=B,idHost=7<#>;|
        answer FF Erro na leitora SmartNet)"});
}
TEST(GenericSmartNet, ItsCancellation) {
  BadDays({.request = "S30 106-000=3" + kSaleOfYesterday, .host = kSmartNetCommand, .expected = R"(
        240 154||101|20|200|1000|77|14062024|
        240 held 154||101|21|200|0|0000000002VENDA|
        answer 00 APROVADA
        CNF
        confirm 240:2)"});
}
