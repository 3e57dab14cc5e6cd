#include "hostlink/reply_fields.h"

#include <gtest/gtest.h>

#include "hostlink/fields.h"

using namespace hostlink;
using namespace std::string_literals;

static std::string Record(char type, std::string_view data) { return type + Bytes(data.size(), 2).append(data); }
static std::string Field(unsigned id, const std::string& value) { return Record('=', Bytes(id, 2) + value); }
static Message Reply(const std::string& result, const std::string& body) {
  Message reply;
  reply.header.result = result;
  reply.body = body;
  return reply;
}

TEST(ReplyFields, EachRecordGoesToItsField) {
  FieldStore fields;
  ASSERT_TRUE(ReadReply(
      Reply("00", Record('D', "APROVADA") + Record('I', "LINHA 1") + Record('I', "LINHA 2") + Record('W', "x\0y"s) +
                      Record('*', "R1100") + Record('*', "semletra") + Record('1', "0299") + Record('h', "a") +
                      Record('C', "0101") + Field(1013, "000042") + Field(10395, "PIN1") + Field(10395, "PIN2")),
      fields));
  EXPECT_EQ(fields.Text(1009), "00");
  EXPECT_EQ(fields.Text(1027), "APROVADA");
  EXPECT_EQ(fields.Text(20013), "APROVADA");
  EXPECT_EQ(fields.Text(20018, 1), "LINHA 2");
  EXPECT_EQ(fields.Text(20128), "2");
  EXPECT_EQ(fields.Value(20033, 0), "Wx\0y"s);
  EXPECT_EQ(fields.Text(20033, 1), "R1100");
  EXPECT_EQ(fields.Text(20033, 2), "semletra");
  EXPECT_EQ(fields.Text(20143), "3");
  EXPECT_EQ(fields.Text(20001), "0299");
  EXPECT_EQ(fields.Text(20310), "1");
  EXPECT_EQ(fields.Text(10115), "0101");
  EXPECT_EQ(fields.Text(20122), "1");
  EXPECT_EQ(fields.Text(1013), "000042");
  EXPECT_EQ(fields.Text(10395, 1), "PIN2");

  fields.ClearReply();
  ASSERT_TRUE(ReadReply(Reply("51", ""), fields));
  EXPECT_EQ(fields.Text(1009), "51");
  EXPECT_EQ(fields.Text(1027), "") << "no text of an earlier reply";
  EXPECT_EQ(fields.Count(20018) + fields.Count(20128), 0u);
}

TEST(ReplyFields, TheHostDoesNotDecideForTheProgram) {
  FieldStore fields;
  fields.Write(1024, 0, "kept");
  ASSERT_TRUE(ReadReply(Reply("FA", Field(1009, "00") + Field(1024, "x") + Field(10236, "0") + Field(10264, "1") +
                                        Field(10296, "x") + Field(60000, "x") + Record('=', "") + Record('=', "x")),
      fields));
  EXPECT_EQ(fields.Text(1009), "FA");
  EXPECT_EQ(fields.Text(1024), "kept");
  for (unsigned id : {10236u, 10264u, 10296u}) EXPECT_EQ(fields.Text(id), "") << id;
}

TEST(ReplyFields, OnlyWhatTheHostHoldsChangesWhatIsAskedFor) {
  FieldStore fields;
  fields.Write(DORSEL_VALOR_TOTAL, 0, "9000");
  auto reply = [&](Kind kind, const std::string& number) {
    constexpr unsigned kNamed[] = {DORSEL_VALOR_TOTAL, DORSEL_NUM_DOCUMENTO, DORSEL_NUM_PARCELAS, KALVOR_REDE_DESTINO};
    auto message = Reply("00", "");
    for (auto id : kNamed) message.body += Field(id, number);
    message.header.kind = kind;
    EXPECT_TRUE(ReadReply(message, fields));
    std::string values;
    for (auto id : kNamed) values += fields.Text(id) + " ";
    return values;
  };
  EXPECT_EQ(reply(Kind::Settled, "3"), "9000 3  3 ") << "nobody has asked for instalments";
  EXPECT_EQ(reply(Kind::Settled, "4"), "9000 4  4 ") << "the host corrects itself";
  fields.Write(DORSEL_NUM_DOCUMENTO, 0, "4");
  EXPECT_EQ(reply(Kind::Settled, "5"), "9000 4  5 ") << "now the operator has agreed to it";
  EXPECT_EQ(reply(Kind::Held, "6"), "6 6 6 6 ");
  EXPECT_EQ(reply(Kind::Settled, "7"), "6 6 6 7 ") << "the sale keeps its number";
}

TEST(ReplyFields, AnUnreadableReplyChangesNothing) {
  auto good = Record('D', "APROVADA");
  for (auto& body : {good + "I", good + "I\x01", good + "I\x02\0x"s, good + "I\xFF\xFFx"}) {
    FieldStore fields;
    fields.Write(1009, 0, "255");
    EXPECT_FALSE(ReadReply(Reply("00", body), fields));
    EXPECT_EQ(fields.Text(1009), "255");
    EXPECT_EQ(fields.Count(20013), 0u);
    EXPECT_FALSE(ReadOpening(Reply("00", body), fields));
  }
}

TEST(ReplyFields, WhatTheOpeningBringsOutlivesRequests) {
  FieldStore fields;
  fields.Write(1009, 0, "255");
  fields.Write(1027, 0, "Finalizado pelo Operador");
  ASSERT_TRUE(ReadOpening(Reply("00", Record('R', "12old") + Record('R', "30x") + Record('C', "01") +
                                          Record('D', "OK") + Field(10145, "1")),
      fields));
  EXPECT_EQ(fields.Text(1009) + fields.Text(1027), "255Finalizado pelo Operador");
  EXPECT_EQ(fields.Text(20013), "");

  fields.NewRequest();
  fields.ClearReply();
  ASSERT_TRUE(ReadReply(Reply("00", Record('R', "12new") + Record('R', "12more")), fields));
  EXPECT_EQ(fields.Text(20027, 0), "30x");
  EXPECT_EQ(fields.Text(20027, 1), "12new");
  EXPECT_EQ(fields.Text(20027, 2), "12more");
  EXPECT_EQ(fields.Text(20137), "3");
  EXPECT_EQ(fields.Text(10115), "01");
  EXPECT_EQ(fields.Text(10145), "1");

  EXPECT_FALSE(ReadOpening(Reply("99", Record('D', "TERMINAL BLOQUEADO") + Record('R', "12bad")), fields));
  EXPECT_EQ(fields.Text(1027), "TERMINAL BLOQUEADO");
  fields.NewRequest();
  EXPECT_EQ(fields.Text(20027, 0), "12old") << "the last good opening counts";
}
