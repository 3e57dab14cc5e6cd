/*
 * Runs card queries from the reading of the card to the end, with a scripted host, pinpad and
 * operator, and checks the messages sent, the fields left behind and the answer for the POS. Sale
 * starts a sale and sets the point from which Queries counts. Field changes and operator steps
 * come after it and before the query, which uses them up within that one call. Sale writes some
 * fields anew, so a value set before it may not last.
 */
#include "helpers/card_network/query_test.h"

namespace {

constexpr auto kNumber = "0000111122223337";

// The record has 55 characters: 029900001 and 46 zeros. Each part overwrites as many characters as
// it has, so {9, "1"} and {10, "3337"} fill positions 9 to 13 and the length stays, as long as the
// part ends within the 55.
std::string Service1(std::initializer_list<std::pair<std::size_t, std::string>> parts) {
  std::string record = "029900001" + std::string(46, '0');
  for (auto& [at, text] : parts) record.replace(at, text.size(), text);
  return "21 record 1 " + record + "\n";
}

// ---- what the host is asked

TEST_F(QueryTest, ACardFindsItsNetwork) {
  Sale();
  EXPECT_TRUE(Query());
  // The network 0299 comes from the reply: in the query below, its place at the front is still
  // empty. The amount 12,34 travels there as 1234.
  EXPECT_EQ(LeCampo(KALVOR_REDE_DESTINO) + network.rede, "02990299");
  EXPECT_EQ(LeCampo(KALVOR_TRANSACOES_HABILITADAS_CARTAO), std::string(22, '1'));
  ASSERT_EQ(Queries().size(), 1u);
  EXPECT_EQ(Queries()[0],
      "||0|0000111122223337=99122010000000000000||1234|CREDITO TESTE||00|0||APCHIP:0|||MAID:1|ENTRYMD:1|");
}
TEST_F(QueryTest, TheMessageTellsHowTheCardCame) {
  const std::pair<const char*, const char*> cases[] = {
      {"cartao tipo=00", "ENTRYMD:1"},
      {"cartao", "82023C009F3602000195050000008000"},  // what the chip has for the host
      {"pinpad semcontato=1 ; cartao tipo=50", "EMODE:7"},
  };
  for (auto [customer, part] : cases) {
    Sale(customer);
    EXPECT_TRUE(Query()) << customer;
    EXPECT_NE(Queries().back().find(part), std::string::npos) << customer << "\n" << Queries().back();
  }
}
TEST_F(QueryTest, ATypedCardIsAskedAboutWithItsDate) {
  IniFile("Cliente.ini").Set("Todos", "PermiteDigitarCartaoCredito", "1");
  Sale();
  // The first \r ends the number, the second the date. The date is asked for only after the first
  // reply, and the second query then carries 1232 between the number and the amount.
  op.Clicks("Digitado").Types(std::string(kNumber) + "\r1232\r");
  EXPECT_TRUE(Query());
  ASSERT_EQ(Queries().size(), 2u);
  EXPECT_EQ(Queries()[1], "||0|0000111122223337|1232|1234||||MAID:1|ENTRYMD:2|");

  host.Play("21 record 5 XVENC:1;");  // needs no date, so there is nothing new to ask
  Sale();
  op.Clicks("Digitado").Types(std::string(kNumber) + "\r");
  EXPECT_TRUE(Query());
  EXPECT_EQ(Queries().size(), 1u);
}

TEST_F(QueryTest, ARefusalGoesToThePos) {
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"21 refuse 51 CARTAO BLOQUEADO", "51", "CARTAO BLOQUEADO"},
      {"21 lost", "255", "Servico Indisponivel"},
  };
  for (auto [script, status, text] : cases) {
    host.Play(script);
    Sale();
    // A lost reply never comes, so the wait for it is cut to 1. The refusal keeps 20, so that a
    // slow reply is not taken for a lost one.
    WaitForReplies(std::string_view(script) == "21 lost" ? 1 : 20);
    EXPECT_FALSE(Query());
    KalvorGravaArquivo();
    auto answer = Take();
    EXPECT_EQ(LineOf(answer, "009-000"), status);
    EXPECT_EQ(LineOf(answer, "030-000"), text);
  }
  Sale("cartao st=8");
  op.Answers(Msg(1069), ui::mrYes);
  EXPECT_FALSE(Query());
  EXPECT_TRUE(Queries().empty());
}

TEST_F(QueryTest, WhatIsSoldOrCancelledStaysAsThePosHasIt) {
  // The host sends 99, 01012024 and 9999, and none of them may get through. The date stays empty
  // although the POS gave none: a gap is not filled by the host either.
  host.Play("21 field 1013 99\n21 field 1020 01012024\n21 field 1003 9999");
  Sale();
  Grava(DORSEL_NUM_DOCUMENTO, 7);
  EXPECT_TRUE(Query());
  EXPECT_EQ(LeCampo(DORSEL_NUM_DOCUMENTO) + ";" + LeCampo(DORSEL_DATA_TRANSACAO), "7;");
  EXPECT_EQ(CentavosDe(DORSEL_VALOR_TOTAL), 1234);
}

// ---- the products of the card

TEST_F(QueryTest, OneOfSeveralProductsIsChosen) {
  struct Case {
    const char *keys, *product;  // "": given up
    bool filter = false;
    const char *enabled = "", *second = "30";
  };
  // The first 2 lands on the first line and each further one goes a line down, so 222 takes 0003,
  // and 22 takes the second of the two credits that the filter leaves. Where a single product
  // remains, as in the last case, nothing is typed.
  const Case cases[] = {
      {"\r1", "", false, ""},                                         // nothing chosen yet
      {"222\r\r", "0003"}, {"228\r9", ""}, {"22\r\r", "0002", true},  // only credit is offered
      {"", "0003", false, "00000000001", "05"},                       // only debit is enabled
  };
  for (auto& c : cases) {
    host.Play("21 product 01 0001 CREDITO\n21 product " + std::string(c.second) +
              " 0002 CREDIARIO\n21 product 03 0003 DEBITO");
    Sale();
    Grava(DORSEL_TRANSACOES_HABILITADAS, c.enabled);
    op.Types(c.keys);
    // Comparing the pointers is enough, since c refers into the array and so only the first case
    // matches. Enter before a choice brings up box 939, and the operator then cancels.
    if (c.keys == cases[0].keys) op.Answers(Msg(939)).Clicks("Cancela");
    EXPECT_EQ(Query({.filtraProduto = c.filter}), *c.product != 0) << c.keys;
    EXPECT_EQ(LeCampo(KALVOR_PRODUTO_BIN), c.product);
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(801));
  }
}
TEST_F(QueryTest, ACardThatWillNotDoIsReadAgain) {
  struct Case {
    const char *flags, *box;
  };
  const Case cases[] = {
      {"@115=1", "Cartao Vencido"},
      {"@115=3", "Data Venc. Inválida"},
      {"@115=2", "Cartão inválido."},
      {"@116=1", "Cartao com chip. Insira o cartao"},
      {"@116=4", "Leitor Inativo. Passe o cartão."},
      {"@116=5", "Operação Não Permitida."},
      {"@116=6", "Modo inválido. Insira o cartão"},
  };
  for (auto& c : cases) {
    // 21:1 answers the first query alone and 21:2- those from the second on, so product 0002 shows
    // that the reply about the card read again is the one that counts.
    host.Play(std::string("21:1 product 01 0001 CREDITO ") + c.flags + "\n21:2- product 01 0002 CREDITO");
    Sale("cartao tipo=00 ; cartao tipo=00");
    op.Answers(FromUtf8(c.box));
    EXPECT_TRUE(Query()) << c.flags;
    EXPECT_EQ(Queries().size(), 2u) << c.flags;
    EXPECT_EQ(LeCampo(KALVOR_PRODUTO_BIN), "0002");
  }
}
// What the customer has tried before says nothing of the card that is asked about now.
TEST_F(QueryTest, AnotherCardIsAskedAboutAsTheFirst) {
  // The text is compared whole and not searched for a part, so that anything left over from the
  // first card fails the test, such as the ENTRYMD:1 of a stripe.
  const std::string kRefused = "21:1 product 01 0001 CREDITO @115=2",
                    kAsked =
                        "||0|0000111122223337=99122010000000000000||1234|CREDITO TESTE||03|0||APCHIP:0|||MAID:1|"
                        "DPCHIP:0703282023C009F3602000195050000008000;|";
  host.Play(kRefused);
  Sale("cartao tipo=00 ; cartao");
  op.Answers(FromUtf8("Cartão inválido."));
  EXPECT_TRUE(Query());
  EXPECT_EQ(Queries().back(), kAsked);

  // Three queries: the menu leads to the second, whose reply turns the card down, and the third is
  // about the card read again. The choice made for the first card must not go along.
  host.Play("21:1 record 5 MENU:1,Conta Corrente#2,Poupanca;\n21:2 product 01 0001 CREDITO @115=2");
  Sale("cartao ; cartao");
  op.Types("22\r\r").Answers(FromUtf8("Cartão inválido."));
  EXPECT_TRUE(Query());
  EXPECT_EQ(Queries().back(), kAsked);

  for (auto rede : {"", "0076"}) {
    host.Play(kRefused);
    Sale("cartao ; cartao");
    Grava(KALVOR_REDE_DESTINO, rede);
    op.Answers(FromUtf8("Cartão inválido."));
    EXPECT_TRUE(Accepted(FazConsultaBinsRedeDestino(true, nullptr)));
    ASSERT_EQ(Queries().size(), 2u);
    EXPECT_EQ(Queries()[1], Queries()[0]);
  }
}

// ---- what is asked besides the card

TEST_F(QueryTest, TheHostWantsToKnowMore) {
  struct Case {
    std::string script;
    const char* customer;
    std::function<void(ui::Operator&)> typed;
    std::pair<unsigned, const char*> field = {};
  };
  const auto kStripe = "cartao tipo=00", kChip = "cartao";
  const auto kDigits = Service1({{9, "1"}, {10, "3337"}}), kCode = Service1({{40, "1"}});
  // Last digits are compared with the 3337 of the record, and the chip card is not asked for them.
  // Of the security codes, 12 is too short and a lone 0 passes, but not with CSEG:2. Network 0006
  // refuses 123 when no record Q comes, and with the record here 12345 is cut to 1234. The expiry
  // is typed as month and year, so 1325 fails on month 13.
  const Case cases[] = {
      {kDigits, kStripe, [](auto& op) { op.Types("1111\r\r").Answers("inv").Types("3337\r\r"); }},
      {kDigits, kChip, [](auto&) {}},
      {kCode, kStripe, [](auto& op) { op.Types("12\r\r123\r\r"); }, {KALVOR_CODIGO_SEGURANCA, "CSEG:123"}},
      {kCode, kStripe, [](auto& op) { op.Types("0\r\r"); }, {KALVOR_CODIGO_SEGURANCA, "CSEG:0"}},
      {kCode + "21 record 5 CSEG:2;", kStripe, [](auto& op) { op.Types("0\r\r1234\r\r"); },
          {KALVOR_CODIGO_SEGURANCA, "CSEG:1234"}},
      {Service1({{0, "0006"}, {40, "1"}}) + "21 record Q 042513,5,5,0;514,3,4,1;", kStripe,
          [](auto& op) { op.Types("12\r\r12345\r\r"); }, {KALVOR_CODIGO_SEGURANCA, "CSEG:1234"}},
      {Service1({{0, "0006"}, {40, "1"}}), kStripe, [](auto& op) { op.Types("123\r\r1234\r\r"); },
          {KALVOR_CODIGO_SEGURANCA, "CSEG:1234"}},
      {"21 record 5 XVENC:0;", kStripe, [](auto& op) { op.Types("1325\r\r").Answers("Data").Types("1225\r\r"); },
          {KALVOR_DATA_VENCIMENTO_CARTAO, "1225"}},
      {"21 record 5 EMBDIG:4321;", kStripe, [](auto& op) { op.Types("4321\r\r"); }},
  };
  for (auto& c : cases) {
    host.Play(c.script);
    Sale(c.customer);
    c.typed(op);
    EXPECT_TRUE(Query()) << c.script;
    // A step left over means that a question was not asked. Checked here, the failure names its
    // script, which TearDown could not do.
    EXPECT_TRUE(op.Done()) << c.script;
    if (c.field.first) {
      EXPECT_EQ(LeCampo(c.field.first), c.field.second) << c.script;
    }
  }
}

TEST_F(QueryTest, TheAmountIsAskedWhenThePosHasNone) {
  Sale("cartao tipo=00", "");
  op.Types("0\r\r").Answers(Msg(790)).Types("1250\r\r");
  EXPECT_TRUE(Query());
  EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL), "1250");

  host.Play("21 product 15 0001 VALE");  // here the operator confirms it in any case
  Sale();
  // The screen is looked at while the question is open, for it is gone once Query returns. Typing
  // 5 does not replace the amount, which stays 1234.
  op.Does([] { EXPECT_NE(ui::Operator::Screen().find(Msg(1459)), std::string::npos); }).Types("5\r\r");
  EXPECT_TRUE(Query());
  EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL), "1234");
}
TEST_F(QueryTest, GivingUpTheQuestionsEndsTheSale) {
  host.Play("21 product 01 0001 CREDITO @105=1");
  Sale("cartao retira=3");
  op.Clicks("Retorna");
  EXPECT_FALSE(Query());
  EXPECT_EQ(RetornaMensagemTrivoDefault(), Msg(801));
  EXPECT_NE(Get("pinpad.log").find(Msg(944)), std::string::npos);
}

// ---- rules

TEST_F(QueryTest, ThePosDecidesButDoesNotChangeTheCard) {
  struct Case {
    const char *decision, *track, *text;
  };
  const Case cases[] = {{"1", "", ""}, {"0", "", "Finalizado pelo Operador"}, {"1", "4444", "Cartão Inválido"}};
  for (auto& c : cases) {
    Sale("cartao tipo=00", "003-000 = 12,34\n338-000 = 1\n339-000 = 5\n");
    std::string first;
    ui::Form clock;
    // Query does not return while it waits for the decision, so a timer plays the POS during that
    // wait. It polls until the first answer is there, and switches itself off before replying so
    // that the decision goes out once.
    ui::Timer pos(clock, 500, [&](ui::Timer& timer) {
      if ((first = Take()).empty()) return;
      timer.Enabled = false;
      // The track is changed behind the back of the waiting query. Even decision 1 must then end
      // in a refusal, because it was given for the card that was read.
      if (*c.track) Grava(KALVOR_CARTAO, c.track);
      Ask("CRT", std::string("340-000 = ") + c.decision + "\n");
    });
    pos.Enabled = true;
    EXPECT_EQ(Query(), !*c.text);
    EXPECT_EQ(LineOf(first, "009-000") + LineOf(first, "340-000"), "001");
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), *c.text ? FromUtf8(c.text) : Msg(801));
  }
}

TEST_F(QueryTest, SomeCustomersMustPayWithThePreferentialCard) {
  Put("AcoesFTC.ini", "[ACOES]\nFlagIdentificaCartao=1\n");
  GravaArqIniCodificado("ClienteFTC.ini", "ClienteFTC", "Documento", "12345678909");
  const std::pair<const char*, const char*> cases[] = {// the customer, and what the host is asked
      {"12345678909", ""}, {"98765432100", "asked"}};
  // There is no BinsFTC.ini yet, so no card counts as preferential. The customer named in
  // ClienteFTC.ini is refused with 2533 before the host is asked, while the other one is served as
  // usual.
  for (auto [customer, asked] : cases) {
    Sale();
    Grava(DORSEL_CUPOM_FISCAL, customer);
    EXPECT_EQ(Query(), *asked != 0);
    EXPECT_EQ(Queries().empty(), !*asked);
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(*asked ? 801 : 2533));
  }
  Put("BinsFTC.ini", "[000011]\nBin=Promocao\n");
  Sale();
  Grava(DORSEL_CUPOM_FISCAL, "12345678909");
  EXPECT_TRUE(Query());
  std::filesystem::remove(folder + "BinsFTC.ini");
  std::filesystem::create_directory(folder + "BinsFTC.ini");  // cannot be read: no reason to lose the sale
  EXPECT_TRUE(bCartaoEhPreferencial());
}

TEST_F(QueryTest, AMenuOfTheHostLeadsToASecondQuery) {
  // The menu belongs to the first reply alone; otherwise the second query would bring it up again.
  host.Play("21:1 record 5 MENU:1,Conta Corrente#2,Poupanca;");
  Sale();
  op.Types("22\r\r");
  EXPECT_TRUE(Query());
  ASSERT_EQ(Queries().size(), 2u);
  EXPECT_NE(Queries()[1].find("|MENU:2|"), std::string::npos);
}

TEST_F(QueryTest, TheChosenLineOfCreditGoesOn) {
  // Behind 019T00 stands the count, 02. A line is 4 characters of code, 16 of name, a block of 14,
  // a flag, then 003 and three characters of data. The 1 at index 11 of the first block makes that
  // line ask for the last digits. Its S keeps DORSEL_HABILITA_ALTERACAO_VALOR at 1, while the N of
  // the second line clears it.
  const std::string kLines =
      "21 record Q 019T0002"
      "0001LINHA AZUL      00000000000100S003A:1"
      "0002LINHA VERDE     00000000000000N003B:2";
  struct Case {
    std::string script;
    const char *keys, *data, *partial;
  };
  const Case cases[] = {
      {kLines, "22\r\r", "B:2", ""}, {kLines, "2\r\r3337\r\r", "A:1", "1"},  // this one asks for the last digits
      {kLines + "x", "", "", "1"},                                           // damaged
  };
  for (auto& c : cases) {
    // The flag at 9 stays 0 here, so the request for 3337 can come only from the chosen line.
    host.Play(c.script + "\n" + Service1({{10, "3337"}}));
    Sale();
    Grava(DORSEL_HABILITA_ALTERACAO_VALOR, "1");
    op.Types(c.keys);
    EXPECT_TRUE(Query()) << c.keys;
    EXPECT_EQ(LeCampo(KALVOR_SERVICO_5), c.data);
    EXPECT_EQ(LeCampo(DORSEL_HABILITA_ALTERACAO_VALOR), c.partial);
  }
}

TEST_F(QueryTest, WhatTheShopLearnsBesides) {
  // A prefix is looked for in the first seven characters, 0000111. There 011 is found at index 3
  // and passed over, while 0001 is found at index 1, which still counts because a track may begin
  // with a letter.
  Put("ClienteTrn.ini", "[IDENTCARTAO]\nBin01=011\nBin02=0001\n[Bin01]\n011=OUTRO\n[Bin02]\n0001=CARTAO DA CASA\n");
  host.Play("21 record w \\x010123456789");
  Sale();
  EXPECT_TRUE(Query());
  EXPECT_EQ(LeCampo(1246), "CARTAO DA CASA");  // the other one does not stand at the beginning
  EXPECT_EQ(LeCampo(KALVOR_MENU_OUTROS), "1");
  EXPECT_EQ(IniFile("Cliente.ini").Text("MENU_OUTROS", "TimeStamp"), "0123456789");
  // The same time stamp comes again and equals the one kept in Cliente.ini, so the field is not
  // raised to 1 a second time.
  Grava(KALVOR_MENU_OUTROS, "0");
  Sale();
  EXPECT_TRUE(Query());
  EXPECT_EQ(LeCampo(KALVOR_MENU_OUTROS), "0");
}

TEST_F(QueryTest, ThePinpadMayWantTheCardAgain) {
  // After 17 and 20 the same card comes back and the first reply still holds, so one query is
  // enough. After 18 the host is asked again even so.
  const std::pair<const char*, std::size_t> cases[] = {
      {"analise st=17", 1}, {"analise st=18", 2}, {"analise st=20", 1}};
  for (auto [analysis, queries] : cases) {
    Sale(std::string("cartao ; cartao ; ") + analysis);
    EXPECT_TRUE(Query()) << analysis;
    EXPECT_EQ(Queries().size(), queries) << analysis;
  }
  for (auto analysis : {"analise st=17", "analise st=20"}) {  // and gets another one
    Sale(std::string("cartao ; cartao t2=4444=9912 ; ") + analysis);
    EXPECT_TRUE(Query()) << analysis;
    ASSERT_EQ(Queries().size(), 2u) << analysis;
    EXPECT_NE(Queries()[1].find("|4444=9912|"), std::string::npos) << Queries()[1];
  }
  Sale("cartao ; analise st=19 erro=\"CARTAO BLOQUEADO\"");
  EXPECT_FALSE(Query());
  EXPECT_EQ(RetornaMensagemTrivoDefault(), "CARTAO BLOQUEADO");

  std::string always;
  for (int i = 0; i < 30; ++i) always += "analise st=20 ; ";
  Sale(always + "cartao");
  EXPECT_FALSE(Query());  // not for ever
}

TEST_F(QueryTest, TheCardsApplicationDecidesTheKindOfSale) {
  const std::pair<int, const char*> cases[] = {{1, "0"}, {2, "1"}, {3, ""}};
  for (auto [application, kind] : cases) {
    Sale("cartao app=" + std::to_string(application));
    // Sale has written 0, which is also what application 1 leads to. With 99 in its place, a field
    // that was set can be told from one left alone, as for application 3.
    Grava(KALVOR_TIPO_VENDA, "99");
    EXPECT_EQ(Query({.titulo = "PRE-AUTORIZACAO"}), *kind != 0);
    EXPECT_EQ(LeCampo(KALVOR_TIPO_VENDA), *kind ? kind : "99");
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(*kind ? 801 : 2255));
  }
}

TEST_F(QueryTest, ACancellationAsksNothingMore) {
  struct Case {
    std::string script;
    const char* keys;
  };
  // The flags at 9 and 40, which bring questions in a sale, are passed over, except for the code
  // of network 0006. In the last case there are two products, yet none has to be chosen.
  const Case cases[] = {
      {Service1({{9, "1"}, {40, "1"}}), ""},
      {Service1({{0, "0006"}, {40, "1"}}), "1234\r\r"},  // but for some networks
      {"21 network 0125\n21 product 01 0001 CREDITO @102=1111", ""},
      {"21 network 0125\n21 product 01 0001 CREDITO @102=1111\n21 product 01 0002 OUTRO @102=1111", ""},
  };
  for (auto& c : cases) {
    host.Play(c.script);
    Sale();
    Grava(KALVOR_FUNCAO, "4");
    op.Types(c.keys);
    EXPECT_TRUE(Query()) << c.script;
  }
}

TEST_F(QueryTest, ABankingCorrespondentKnowsItsNetworks) {
  const std::vector<RedeAceita> kNetworks = {{"0007", "00000007"}, {"299", "00000299"}};
  // The first reply names network 0299, the list gives its store, and the second query goes out
  // under 00000299. The 299 of the list matches 0299, so leading zeros do not count.
  Sale("[segundo] ; cartao");
  EXPECT_TRUE(Query({.filtraProduto = true, .redes = kNetworks}));
  EXPECT_EQ(Queries().size(), 2u);
  EXPECT_EQ(host.Received().back().header.store, "00000299");
  EXPECT_EQ(network.rede + network.estabelecimento, "029900000299");

  // A network that is not in the list causes no second query. The sale goes on without a store,
  // and the joined text is 0300 alone.
  host.Play("21 network 0300");
  Sale();
  EXPECT_TRUE(Query({.filtraProduto = true, .redes = kNetworks}));
  EXPECT_EQ(Queries().size(), 1u);
  EXPECT_EQ(network.rede + network.estabelecimento, "0300");

  host.Play("21:2 network 0300");  // another one under that code
  Sale();
  EXPECT_FALSE(Query({.filtraProduto = true, .redes = kNetworks}));
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), FromUtf8("Rede Inválida"));

  host.Play("");
  Sale();
  Grava({{KALVOR_DADO_DA_MENSAGEM, "CONTA"}, {KALVOR_PAGAMENTO_REDE, "1"}, {KALVOR_REDE_DESTINO, "0299"}});
  EXPECT_TRUE(Query({.redes = kNetworks}));
  EXPECT_EQ(Queries()[0], "0299||0|0000111122223337=99122010000000000000||CONTA|");
}

// ---- the network is known

TEST_F(QueryTest, AKnownNetworkIsAskedForItsRules) {
  Sale();
  Grava(KALVOR_REDE_DESTINO, "0076");
  EXPECT_TRUE(Accepted(FazConsultaBinsRedeDestino(true, nullptr)));
  EXPECT_EQ(
      Queries()[0], "0076||0|0000111122223337=99122010000000000000||1234|CREDITO TESTE||00|0||APCHIP:0||MAID:1|EMV:1|");
}
TEST_F(QueryTest, AFuelSaleIsAskedAboutTwice) {
  host.Play("21:1 record 5 FUELCTRL:1;\n" + Service1({{0, "0017"}, {40, "1"}}));
  Sale();
  Grava({{KALVOR_REDE_DESTINO, "0017"}, {KALVOR_CARTAO, kNumber}, {KALVOR_TIPO_CARTAO, "00"}});
  EXPECT_TRUE(Accepted(FazConsultaBinsRedeDestino(false, nullptr)));  // the questions come with the second one

  // No Sale comes between the calls, so both queries are counted. PRODC joins answers 1 and 4 of
  // each product: 7,5; for the first and 8,6; for the second.
  Grava({{KALVOR_QTD_PRODUTOS_PDV, "2"}, {KALVOR_RESPOSTA_PERGUNTA_1, "7,"}, {KALVOR_RESPOSTA_PERGUNTA_4, "5;"}});
  Grava(KALVOR_RESPOSTA_PERGUNTA_1, "8,", 1);
  Grava(KALVOR_RESPOSTA_PERGUNTA_4, "6;", 1);
  op.Types("123\r\r");
  EXPECT_TRUE(Accepted(FazConsultaBinsRedeDestino(false, nullptr)));
  ASSERT_EQ(Queries().size(), 2u);
  EXPECT_NE(Queries()[1].find("|PRODC:7,5;8,6;|"), std::string::npos) << Queries()[1];
  // The queries carry just the first 14 digits, 00001111222233, behind 02973. The whole number is
  // kept in KALVOR_DOCUMENTO_PORTADOR.
  for (auto& query : Queries()) EXPECT_NE(query.find("0297300001111222233||"), std::string::npos) << query;
  EXPECT_EQ(LeCampo(KALVOR_DOCUMENTO_PORTADOR), kNumber);
}

TEST_F(QueryTest, AFuelCardBringsItsProducts) {
  Sale();
  // Here answer 5 joins answer 1, which gives PRODX:7,9; and the kind of sale, 7, is the third
  // value of the message.
  Grava({{KALVOR_FUNCAO, "43"}, {DORSEL_VERSAO_PROTOCOLO, "3"}, {KALVOR_TIPO_VENDA, "7"},
      {KALVOR_QTD_PRODUTOS_PDV, "1"}, {KALVOR_RESPOSTA_PERGUNTA_1, "7,"}, {KALVOR_RESPOSTA_PERGUNTA_5, "9;"}});
  EXPECT_TRUE(Accepted(FazConsultaBinsRedeDestinoCombustivel(true, nullptr)));
  EXPECT_EQ(Queries()[0],
      "||7|0000111122223337=99122010000000000000||1234|CREDITO TESTE||00|0||APCHIP:0|PRODX:7,9;|MAID:1|VRS:301|");
}

}  // namespace
