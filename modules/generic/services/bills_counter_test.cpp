// Bills are paid as "PagtoFat.ini" says for their network.
#include "modules/generic/services/service_cases.h"

const std::string kBills = "PagtoFat.ini [0299] Habilitado=1 ; NomeRede=Loja ; ";

TEST(GenericBill, PaidWithItsCard) {
  BadDays(
      {.settings = kBills + "NumeroViasCupom=1", .request = "S05 003-000=110,00", .pinpad = kStripeCard, .expected = R"(
        21 ...
        64 held 299||299|11000|1|<track 2>|NUMCRP:3848673093068564;||
        answer 00 APROVADA
        CNF
        confirm 64:1)"});
}
TEST(GenericBill, ANetworkThatIsNotReady) {
  for (auto key : {"Habilitado=2", "TipoTrn=65", "VerificaServico4=1"})
    GoodDay({.settings = kBills + key, .request = "S05 003-000=110,00", .pinpad = kStripeCard, .expected = R"(
        21 ...
        answer FF Pagamento de Fatura Não Habilitado)"});
}
TEST(GenericBill, TheHostAllowsOnlyThePayment) {
  GoodDay({.settings = kBills + "VerificaServico4=1",
      .request = "S01" + kSaleOfYesterday,
      .host = "21 record 4 45",
      .pinpad = kStripeCard,
      .expected = R"(
        21 ...
        answer FF Cancelamento Pagamento de Fatura Não Habilitado)"});
}
TEST(GenericBill, PaidByTheCustomersCheque) {
  GoodDay({.settings = kBills + "FormaPagtoDinChq=1 ; DadosAdcPagto2=1 ; DadosChequeCliente=1 ; EnviaDataVencto=1",
      .request = "S05 003-000=110,00",
      .pinpad = kStripeCard,
      .steps = "sem Banco ; digita 2\r001\r1234\r56789\r123456\r\r",
      .expected = R"(
        21 ...
        64 held 299||299|11000|1|<track 2>|2||001|1234|56789|123456|NUMCRP:3848673093068564;||
        answer 00 APROVADA
        CNF
        confirm 64:1)"});
}
TEST(GenericBill, PaidByChequeForAContract) {
  GoodDay({.settings = kBills + "FormaPagtoDinChq=1 ; FormaPagtoTEFCreDebOutros=1 ; DadosAdcPagto2=1",
      .request = "S05 003-000=110,00",
      .pinpad = kStripeCard,
      .steps = "digita 2\r12345\r237\r123456\r\r ; responde Cheque inválido ; digita 1234567\r\r",
      .expected = R"(
        21 ...
        64 held 299||299|11000|1|<track 2>|IPAG:01|12345|237|1234567|NUMCRP:3848673093068564;||
        answer 00 APROVADA
        CNF
        confirm 64:1)"});
}
TEST(GenericBill, WithItsDatesAndNumbers) {
  GoodDay({.settings = kBills + "DataPagamento=1 ; NumeroIdFatura=1 ; DadosAdcPagto=1 ; ColetaSenha=1",
      .request = "S05 003-000=110,00",
      .pinpad = kStripeCard,
      .steps = "digita 16062024\rAB12\r01052024\r3\r77\r\r ; responde Data inválida ; digita 15062024\r\r\r\r\r\r",
      .expected = R"(
        21 ...
        64 held 299||299|11000|1|<track 2>|2024050103000077|15062024|NUMCRP:3848673093068564;|ID_FAT:AB12||
        answer 00 APROVADA
        CNF
        confirm 64:1)"});
}
TEST(GenericBill, WhosePartsMustAddUp) {
  GoodDay({.settings = "PagtoFat.ini [0160] Habilitado=1 ; EnviaVlrDocumento=1 ; EnviaVlrAcrescimo=1 ; "
                       "EnviaVlrabatimento=1 ; EnviaDataVencFatura=1",
      .request = "S05 003-000=110,00 471-000=100,00 469-000=15,00 113-000=20062024",
      .host = "21 network 0160",
      .pinpad = kStripeCard,
      .steps = "digita 400\r\r ; responde não confere ; digita 500\r\r",
      .expected = R"(
        21 ...
        64 held 160||160|11000|1|<track 2>|||10000|1500|500|240620|
        answer 00 APROVADA
        CNF
        confirm 64:1)"});
}
TEST(GenericBill, WhosePartsCountOnlyWhereTheShopAsksForThem) {
  const struct {
    std::string asks, ofPos, steps, parts;
  } cases[] = {
      {"", "", "", "||"},
      {"EnviaVlrAcrescimo=1", "", "digita 1000\r\r", "|1000|"},
      {"EnviaVlrDocumento=1", "", "digita 10000\r\r ; responde não confere ; digita 11000\r\r", "11000||"},
      {"EnviaVlrDocumento=1", "471-000=100,00 469-000=10,00", "", "10000|1000|"},
  };
  for (auto& c : cases)
    GoodDay({.settings = "PagtoFat.ini [0160] Habilitado=1 ; " + c.asks,
        .request = "S05 003-000=110,00 " + c.ofPos,
        .host = "21 network 0160",
        .pinpad = kStripeCard,
        .steps = c.steps,
        .expected =
            "21 ...\n64 held 160||160|11000|1|<track 2>|||" + c.parts + "||\nanswer 00 APROVADA\nCNF\nconfirm 64:1"});
}
TEST(GenericBill, AsksForNoMoneyThatItsMessageCannotTell) {
  GoodDay({.settings = kBills + "NumeroParcelas=1 ; EnviaVlrDocumento=1 ; EnviaVlrAcrescimo=1 ; EnviaVlrabatimento=1",
      .request = "S05 003-000=110,00 018-000=3",
      .pinpad = kStripeCard,
      .expected = R"(
        21 ...
        64 held 299||299|11000|1|<track 2>|NUMCRP:3848673093068564;||
        answer 00 APROVADA
        018-000 = 1
        CNF
        confirm 64:1)"});
}
TEST(GenericBill, InInstalments) {
  GoodDay({.settings = kBills + "TipoTrn=240 ; NumeroParcelas=1",
      .request = "S05 003-000=110,00",
      .pinpad = kStripeCard,
      .steps = "digita 3\r\r\r",
      .expected = R"(
        21 ...
        240 held 299|||30|1|<track 2>|11000|||3|NUMCRP:3848673093068564;|
        answer 00 APROVADA
        018-000 = 3
        CNF
        confirm 240:1)"});
}
TEST(GenericBill, FoundByACPF) {
  BadDays({.settings = "ClienteTrn.ini [BOTOES_HABILITADOS] btHabilitaBotaoBremo=1 ; PagtoFat.ini [0168] Habilitado=1 "
                       "; TipoTrn=240 ; IndicadorTransacao=3",
      .request = "S05 003-000=110,00",
      .steps =
          "clica Bremo ; digita \r12345678900\r\r ; responde documento inválido ; digita 12345678909\r\r ; digita \r\r",
      .expected = R"(
        240 held 168||3|30|5|12345678909|11000|||||
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericBill, FoundByItsOwnNumber) {
  GoodDay(
      {.settings = kBills + "TipoEntradaNossoNumero=1 ; TrnCredito.ini [Loja] CodRede=299 ; ClienteTrn.ini "
                            "[RedesEspeciais] Loja=1 ; [BOTOES_HABILITADOS] btHabilitaBotaoTipoEntradaNossoNumero=1",
          .request = "S05 003-000=110,00",
          .steps = R"(clica Nosso ; clica Loja ; digita \r4711\r\r)",
          .expected = R"(
        64 held 299||299|11000|6|4711|||
        answer 00 APROVADA
        CNF
        confirm 64:1)"});
}
TEST(GenericBill, ItsCancellation) {
  BadDays({.settings = kBills + "EnviaCampoReservadoCanc=1 ; DadosAdcPagto2=1 ; FormatoDataCanc=3",
      .request = "S01" + kSaleOfYesterday,
      .pinpad = kStripeCard,
      .steps = "digita \r\r ; responde Contrato inválido ; digita 4711\r\r",
      .expected = R"(
        21 ...
        65 held 299||299||1000|1|<track 2>|4711|77<04>1406|NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 65:1)"});
}
TEST(GenericBill, ItsCancellationInTheOtherFamily) {
  GoodDay(
      {.settings = kBills + "TipoTrn=240", .request = "S01" + kSaleOfYesterday, .pinpad = kStripeCard, .expected = R"(
        21 ...
        240 held 299||3|40|1|3|<track 2>|1000|77|1406|NUMCRP:3848673093068564;|
        answer 00 APROVADA
        CNF
        confirm 240:1)"});
}
TEST(GenericBill, AQuery) {
  GoodDay({.request = "S23",
      .host = "76 record I EM ABERTO",
      .steps = "clica Barras ; digita 8264000\r\r ; ve EM ABERTO ; clica Imprime",
      .expected = R"(
        76 252|||4|8264000||
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
