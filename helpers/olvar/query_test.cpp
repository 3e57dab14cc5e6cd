/*
 * Sends card queries to a scripted host and checks the messages, the product chosen, the second
 * reading of a card that will not do, and the questions about last digits, security code and
 * expiry. Sale begins each case and sets the point from which Queries counts. The operator's steps
 * are queued after it and before the query, because the query uses them up before it returns.
 */
#include "helpers/olvar/query_test.h"

namespace {

constexpr auto kNumber = "0000111122223337";

std::string Service1(std::initializer_list<std::pair<std::size_t, std::string>> parts) {
  std::string record = "029900001" + std::string(46, '0');
  // replace keeps the 55 characters only while a part ends within them; a longer one would make
  // the record grow.
  for (auto& [at, text] : parts) record.replace(at, text.size(), text);
  return "21 record 1 " + record + "\n";
}

// ---- what the host is asked

TEST_F(QueryTest, ACardFindsItsNetwork) {
  Sale();
  EXPECT_TRUE(Query());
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
    // Each customer gets a sale of his own, so back() cannot be a query of the customer before.
    Sale(customer);
    EXPECT_TRUE(Query()) << customer;
    EXPECT_NE(Queries().back().find(part), std::string::npos) << customer << "\n" << Queries().back();
  }
}
TEST_F(QueryTest, ATypedCardIsAskedAboutWithItsDate) {
  IniFile("Cliente.ini").Set("Todos", "PermiteDigitarCartaoCredito", "1");
  Sale();
  op.Clicks("Digitado").Types(std::string(kNumber) + "\r1232\r");
  EXPECT_TRUE(Query());
  ASSERT_EQ(Queries().size(), 2u);
  EXPECT_EQ(Queries()[1], "||0|0000111122223337|1232|1234||||MAID:1|ENTRYMD:2|");

  // With XVENC:1 no date is typed after the number, and without a date to add, the first query
  // remains the only one.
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
    EXPECT_FALSE(Query());
    // The refusal is in the fields so far. It has to be written out before Take can read it the
    // way the POS does.
    KalvorGravaArquivo();
    auto answer = Take();
    EXPECT_EQ(LineOf(answer, "009-000"), status);
    EXPECT_EQ(LineOf(answer, "030-000"), text);
  }
  // Status 8 comes from the pinpad and not from the host: the operator says yes to the box, and
  // the sale ends before any query is sent.
  Sale("cartao st=8");
  op.Answers(Msg(1069), ui::mrYes);
  EXPECT_FALSE(Query());
  EXPECT_TRUE(Queries().empty());
}

// ---- the products of the card

TEST_F(QueryTest, OneOfSeveralProductsIsChosen) {
  struct Case {
    const char *keys, *product;  // "": given up
    bool filter = false;
    const char *enabled = "", *second = "30";
  };
  // `enabled` is what the POS allows. Its 00000000001 leaves 0003 as the single product, which is
  // taken without a key, whereas an empty value limits nothing, and 222 has three lines to go
  // through.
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
    // The first case alone meets the box, as the pointers are equal only there. The box must be
    // answered before Cancela can be clicked.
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
    host.Play(std::string("21:1 product 01 0001 CREDITO ") + c.flags + "\n21:2- product 01 0002 CREDITO");
    // The customer holds out a card twice because the first reply turns it down. The box tells the
    // operator why, and its text depends on the flag.
    Sale("cartao tipo=00 ; cartao tipo=00");
    op.Answers(FromUtf8(c.box));
    EXPECT_TRUE(Query()) << c.flags;
    EXPECT_EQ(Queries().size(), 2u) << c.flags;
    EXPECT_EQ(LeCampo(KALVOR_PRODUTO_BIN), "0002");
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
  // Digits 1111 do not match the 3337 of the record and are asked for again. EMBDIG:4321 brings
  // digits of its own, which need not be those of the card. With CSEG:2 the lone 0 that passes
  // elsewhere is refused, and the code must follow.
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
    // The steps are checked after each case, so that one left over is not used up by the next
    // case.
    EXPECT_TRUE(op.Done()) << c.script;
    // A case without a field has 0 here, and what counts is that the query succeeds and the steps
    // are used up.
    if (c.field.first) {
      EXPECT_EQ(LeCampo(c.field.first), c.field.second) << c.script;
    }
  }
}

}  // namespace
