#include "hostlink/messages.h"

#include "hostlink/field_store.h"
#include "hostlink/link.h"
#include "hostlink/test_host/shop.h"

using namespace hostlink;
using namespace std::string_literals;

struct MessagesTest : Shop {
  void SetUp() override {
    Shop::SetUp();
    Ask("CRT", "003-000 = 1000\n");
    ASSERT_EQ(KalvorLeArquivo(nullptr), 3);
    Set(1009, "00");  // of the card query before the sale
  }
  std::vector<Message> Sent(unsigned code) const {
    std::vector<Message> messages;
    for (auto& m : host.Received())
      if (m.header.code == code) messages.push_back(m);
    return messages;
  }
};

// Whatever becomes of the line, the host ends up holding nothing and the operator reads why.
TEST_F(MessagesTest, ALostReplyIsUndone) {
  const std::pair<const char*, int> cases[] = {
      {"silent", -302},
      {"lost", -302},
      {"close", -300},
      {"half", -300},
      {"garbage", -300},
      {"number", -300},
      {"endless", -300},
      {"record D x", 0},
  };
  int sales = 0;
  for (auto [fault, result] : cases) {
    host.Play("56 "s + fault);
    WaitForReplies(result == -302 ? 1 : 20);
    EXPECT_EQ(KalvorEnviarMensagem(&kSale), result) << fault;
    if (result == 0) break;
    EXPECT_EQ(Field(1009), "255") << fault;
    EXPECT_EQ(Field(1027), "Servico Indisponivel") << fault;
    ++sales;
    auto ledger = host.Ledger();
    EXPECT_EQ(std::count(ledger.begin(), ledger.end(), '\n'), sales) << fault;
    EXPECT_EQ(ledger.find("open"), ledger.npos) << fault;
  }
  EXPECT_EQ(Field(1027), "x") << "and selling goes on";
}

TEST_F(MessagesTest, AQueryLeavesNothingToUndo) {
  host.Play("21 cut");
  EXPECT_EQ(KalvorEnviarMensagem(&kQuery), -300);
  EXPECT_EQ(Field(1009), "255");
  EXPECT_EQ(host.Ledger(), "");
}

TEST_F(MessagesTest, AnOpeningLeavesTheSaleAsItIs) {
  Set(1009, "FF");
  Set(1027, "Finalizado pelo Operador");
  EXPECT_GE(KalvorPingTrivo(), 0);
  EXPECT_EQ(Field(1009) + Field(1027), "FFFinalizado pelo Operador");
  for (auto [script, text] : {std::pair{"1 refuse 99 TERMINAL BLOQUEADO", "TERMINAL BLOQUEADO"},
           {"1 refuse 99\n1 without D", "Servico Indisponivel"}, {"1 close", "Servico Indisponivel"}}) {
    host.Play(script);
    EXPECT_EQ(KalvorForcaAberturaTerminal(), -402);
    EXPECT_EQ(Field(1009) + Field(1027), "FF"s + text);
  }
}

TEST_F(MessagesTest, OneExchangeAtATime) {
  host.Play("56 late 1");
  ASSERT_EQ(KalvorEnviarMensagemEx(&kSale), 0);
  EXPECT_EQ(Field(1009), "255") << "no success before the host has said so";
  EXPECT_EQ(Field(1012), "56");
  EXPECT_EQ(KalvorAguardarMensagemEx(), -1);
  EXPECT_GT(fields.Number(10266), 0u) << "seconds left";
  EXPECT_EQ(KalvorEnviarMensagemEx(&kQuery), -106);
  Put("Req/Dorsel.001", "000-000 = CNC\n001-000 = 2\n999-999 = 0\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), -1) << "a request waits as long";
  int result;
  while ((result = KalvorEnviarMensagemEx(nullptr)) == -1) Wait();
  EXPECT_EQ(result, 0);
  EXPECT_EQ(Field(1009), "00");
  EXPECT_EQ(KalvorAguardarMensagemEx(), -300) << "nothing is under way";
}

TEST_F(MessagesTest, WhatCannotBeSentIsNotSent) {
  Set(1125, std::string(8192, 'x'));
  const std::pair<TDescritorTransacao, int> cases[] = {
      {{56, MERCADORIA, {60000u}}, -101},
      {{56, MERCADORIA, {1125, 1125}}, -200},
  };
  for (auto& [message, result] : cases) {
    Set(1009, "00");
    EXPECT_EQ(KalvorEnviarMensagemEx(&message), result);
    EXPECT_EQ(Field(1009), "255");
  }
  EXPECT_TRUE(Sent(56).empty());
}

TEST_F(MessagesTest, TheHostLearnsWhatIsAtStake) {
  const struct {
    std::uint16_t code;
    Negocio flag;
    const char *advice, *store;
    Kind kind;
    const char* sentStore;
  } cases[] = {
      {56, MERCADORIA, "", "", Kind::Hold, "00000123"},
      {29, INFORMACAO, "", "00009999", Kind::Complete, "00009999"},
      {29, SEM_VALOR, "", "123", Kind::Hold, "00000123"},
      {32, CONSULTA, "", "", Kind::Hold, "00000123"},  // moves money whatever its sender says
      {56, MERCADORIA, "1", "", Kind::Advice, "00000123"},
      {29, INFORMACAO, "0", "", Kind::Hold, "00000123"},
  };
  std::uint32_t last = 0;
  for (auto& c : cases) {
    Set(10264, c.advice);
    Set(1037, c.store);
    TDescritorTransacao message{c.code, c.flag, {1003}};
    ASSERT_EQ(KalvorEnviarMensagem(&message), 0);
    auto sent = host.Received().back();
    if (sent.header.code != c.code) sent = Sent(c.code).back();
    EXPECT_EQ(sent.header.kind, c.kind) << c.code;
    EXPECT_EQ(sent.header.store, c.sentStore) << c.code;
    EXPECT_EQ(sent.header.terminal, "QZ000001");
    EXPECT_EQ(sent.body, "1000\0VRSCLI:M1.0.0.0\0"s);
    EXPECT_GT(sent.header.number, last);
    last = sent.header.number;
  }
}
