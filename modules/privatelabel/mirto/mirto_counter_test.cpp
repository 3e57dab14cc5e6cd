#include "modules/privatelabel/template/counter_cases.h"

static Case Ours(Case c) { return Of("0034", c); }

const std::string kRequest = "INF 003-000=100,00 550-000=4711 ";
const std::string kCardWithPin = kWithPin + "21 record 1 0034000010000010 ; ";
const std::string kTyped = "6000111122223333", kByPos = "559-000=" + kTyped + " 102-000=1230 ";

TEST(Mirto, ASaleOfTheMenuIsAnsweredAfterItsDisplay) {
  BadDays(Ours({.request = kRequest + "018-000=3 019-001=15072024 020-001=5,00",
      .host = kCardWithPin + "240 record A 9000 ; 240 record X LINHA1@LINHA2",
      .steps = "clica Compra à Vista ; ve LINHA1 ; ve LINHA2 ; clica Retorna",
      .expected = R"(
        21 34|ADM:15062024;103000;4711;;;;;;|0|<track 2>||10000|CREDITO TESTE||00|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|
        240 held 0034|ADM:15062024;103000;4711;;;;;;|6|10|1|<track 2>|10000||4711|15062024|103000||<pin 1234>24|
        answer 00 APROVADA
        018-000 = 1
        019-001 =
        020-001 =
        552-000 = 9000
        CNF
        confirm 240:1)",
      .survives = {"FrmImprime_Mod:1 given up"}}));
}
TEST(Mirto, AnInvoiceIsPaidWholeOrNotAtAll) {  // unlike goods
  GoodDay(Ours({.request = kRequest + "106-000=20 244-000=1",
      .host = "240 record Q 010000000005000",
      .steps = "digita \r\r",
      .expected = R"(
        21 ...
        240 held 34|ADM:15062024;103000;4711;;;;;;|6|20|1|<track 2>|10000||4711|15062024|103000|||
        undo 240:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"}));
}
TEST(Mirto, WhatTheHostHoldsWithoutApprovingIsUndoneBeforeTheNextSale) {
  GoodDay(Ours({.request = kRequest,
      .host = "240:1 result 05 ; 240:1 record X LIGUE",
      .pinpad = kStripe + " ; " + kStripe,
      .steps = R"(clica Compra à Vista ; clica Retorna ; clica Pagamento da Compra ; digita \r\r)",
      .expected = R"(
        21 ...
        240 held 0034|ADM:15062024;103000;4711;;;;;;|6|10|1|<track 2>|10000||4711|15062024|103000|||
        undo 240:1
        21 ...
        240 held 0034|ADM:15062024;103000;4711;;;;;;|6|20|1|<track 2>|10000||4711|15062024|103000|||
        answer 00 APROVADA
        CNF
        confirm 240:2)"}));
}
TEST(Mirto, APartOfTheAmountIsNoSale) {  // whatever the host's text says
  GoodDay(Ours({.request = kRequest,
      .host = "240 record Q 010000000005000 ; 240 record X APROVADA",
      .steps = "clica Compra à Vista",
      .expected = R"(
        21 ...
        240 held 0034|ADM:15062024;103000;4711;;;;;;|6|10|1|<track 2>|10000||4711|15062024|103000|||
        undo 240:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)"}));
}
TEST(Mirto, InstalmentsWithTheCardOfThePos) {
  BadDays(Ours({.request = kRequest + kByPos + "106-000=11 018-000=3",
      .host = "21 record 5 DADOSADIC:1,TMAX=4",
      .steps = R"(digita 072024\rABCDE\r\r\r ; responde Data inválida
        digita 062024\r\r\r\r ; responde Plano inválido ; digita 12\r\r)",
      .expected = "21 ...\n240 held 34|ADM:15062024;103000;4711;;;;;;|6|11|2|" + kTyped +
                  R"(|10000|12|4711|15062024|103000|062024||DADOSADIC:ABCD|
        answer 00 APROVADA
        018-000 = 3
        404-000 = 1
        405-000 =
        CNF
        confirm 240:1)",
      .secrets = {kTyped}}));
}
TEST(Mirto, OnlyASaleAtAPinpadAsksThePin) {
  const std::string cases[][3] = {{"Cliente.ini [CLIENTTRIVO] TipoPIN=nenhum", "10", "052021"}, {"", "20", "0810"}};
  for (auto& [settings, code, issued] : cases)
    GoodDay(Ours({.settings = settings,
        .request = kRequest + kByPos + "022-000=" + issued + " 549-000=1 106-000=" + code,
        .host = kCardWithPin,
        .expected = "21 ...\n240 held 34|ADM:15062024;103000;4711;;;;;;|6|" + code + "|2|" + kTyped +
                    "|10000|1|4711|15062024|103000|" + issued + "||\nanswer 00 APROVADA\nCNF\nconfirm 240:1"}));
}

TEST(Mirto, ACardThatIsReadHasNoDateOfIssue) {
  GoodDay(Ours({.request = kRequest + "106-000=10 022-000=052021", .expected = R"(
        21 ...
        240 held 34|ADM:15062024;103000;4711;;;;;;|6|10|1|<track 2>|10000||4711|15062024|103000|||
        answer 00 APROVADA
        CNF
        confirm 240:1)"}));
}
TEST(Mirto, GuaranteeOfTypedCheques) {
  BadDays(Ours({.request = kRequest + "106-000=50 018-000=2 008-000=052021 022-000=052021",  // of a card that is read
      .steps = R"(digita 12345678909\r0\r\r ; responde (máx.12) ; digita 13\r\r ; responde mais de 12 ; digita \b\b2\r\r
        digita \r1\r123\r4567\r8\r900\r1\r5000\r14062024\r\r ; responde Data inválida ; digita 15072024\r\r
        digita 2\r9\r9\r9\r9\r9\r5000\r15082024\r\r
        clica Altera ; digita 2\r\r ; digita 237\r\r\r\r\r\r\r\r\r ; clica Confirma)",
      .expected = R"(
        21 ...
        240 held 34|ADM:15062024;103000;4711;;;;;;|6|50|1|<track 2>|10000|4711|15062024|103000|||001|12345678909|2|1    123       45678          9001           00000000500020240715|237  9         99             99             00000000500020240815|
        answer 00 APROVADA
        018-000 = 2
        229-002 = 237
        232-001 = 15072024
        233-001 = 45678
        CNF
        confirm 240:1)"}));
}
const std::string kPosCheque = kRequest + kByPos +
                               "106-000=50 022-000=052021 007-000=11222333000181 108-000=3 213-000=1503 023-000=091500 "
                               "229-001=1 230-001=123 233-001=45678 231-001=9001 173-001=10000 232-001=31122030";
TEST(Mirto, APartOfTheChequesIsNoGuarantee) {
  GoodDay(Ours({.request = kPosCheque,
      .host = "240 record Q 010000000005000",
      .steps = "clica Confirma",
      .expected = R"(
        21 ...
        240 held ...
        undo 240:1 |||VLDISP:0
        answer FF Terminal não trata valor parcial aprovado)",
      .secrets = {kTyped}}));
}
TEST(Mirto, TheChequesOfThePosAreCounted) {
  GoodDay(Ours({.request = kPosCheque,
      .steps = "ve 31/12/2030 ; clica Confirma",
      .expected = "21 ...\n240 held 34|ADM:15062024;103000;4711;;;;;;|6|50|2|" + kTyped +
                  "|10000|4711|15032024|091500|052021||001|11222333000181|1|"
                  "1    123       45678          9001           00000001000020301231|"
                  "\nanswer 00 APROVADA\n108-000 = 1\nCNF\nconfirm 240:1"}));
}

TEST(Mirto, Cancellations) {
  for (std::string code : {"30", "31", "32"})
    GoodDay(Ours({.request = kRequest + "106-000=" + code,
        .steps = kLogIn + R"(digita 31022025\r\r\r ; responde do Comprovante está inválido
          digita A\r\r ; responde Documento inválido ; digita 77\r\r ; responde Data inválida ; digita 01012025\r\r\r)",
        .expected = "21 ...\n240 held 34|ADM:15062024;103000;4711;;;ANA;;;|6|" + code +
                    "|1|<track 2>|10000|77|01012025|15062024|103000|\nanswer 00 APROVADA\nCNF\nconfirm 240:1"}));
}
TEST(Mirto, TheHoldersDataAnswerOnlyTheirOwnRequest) {
  const std::string host = "240 record X MARIA@RUA A", sent = "||6|40|1|<track 2>|100|1|15062024|103000||";
  const std::string asks = R"(digita 1\r\r250000\r\r ; responde Hora inválida ; digita 103000\r\r ; clica Retorna)";
  GoodDay(Ours({.request = "INF 003-000=1,00 106-000=40",
      .host = host,
      .steps = asks,
      .expected = "21 ...\n240 34" + sent + "\nanswer 00 CONSULTA REALIZADA\n003-000 =",
      .held = 0}));
  GoodDay(Ours({.request = "INF 003-000=1,00",
      .host = host,
      .steps = "clica Cadastrais ; " + asks + " ; clica Encerra",
      .expected = "21 ...\n240 0034" + sent + "\nanswer FF Finalizado pelo Operador"}));
}
TEST(Mirto, ClosingAsTheOnlyOption) {
  GoodDay({.request = "INF 104-000=00001 003-000=100,00",
      .expected = "240 34||6|90|\nanswer 00 CONSULTA REALIZADA\n003-000 =",
      .held = 0});
}
TEST(Mirto, Refusals) {
  GoodDay({.request = "INF 106-000=99",
      .steps = "responde não definido",
      .expected = "answer FF Tipo de venda não definido"});
  GoodDay({.request = "INF 106-000=90 104-000=111101111",
      .steps = "responde Nao Habilitada",
      .expected = "answer FF Transação Mirto Nao Habilitada."});
  GoodDay({.request = kRequest + "106-000=50 007-000=52998224725 108-000=2 229-001=1 229-003=1",
      .expected = "answer 255 Código do Produto inválido"});  // the host would be asked about the first cheque alone
  GoodDay(Refused(
      Ours({.request = kPosCheque + " 229-002=2 230-002=1 233-002=1 231-002=1"}), "Lista de produtos incorreta"));
  auto longAccount = kPosCheque;  // it would push the cheque's value
  longAccount.replace(longAccount.find("233-001=45678"), 13, "233-001=1234567890123456");
  GoodDay(Ours({.request = longAccount,
      .steps = "clica Confirma",
      .expected = "21 ...\nanswer FF Lista de produtos incorreta",
      .secrets = {kTyped}}));
  GoodDay({.request = "INF 104-000=0", .expected = "answer FF Transacao Nao Habilitada"});
  GoodDay(Refused(Of("0012", {.request = kRequest, .steps = "clica Compra à Vista"}), "Cartão Inválido"));
  GoodDay(Refused(Ours({.request = "CRT 003-000=1,00", .steps = "clica Crédito"}),
      "ATENÇÃO: Não há tratamento para essa solicitação."));
}
