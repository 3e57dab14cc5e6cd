#include "hostlink/test_host/host_rules.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using namespace hostlink;
using namespace std::string_literals;

static Message Sale(std::uint32_t number, Kind kind = Kind::Hold) {
  return {{kind, 56, number, "00000123", "QZ000001"}, std::string("0299\0"
                                                                  "1000\0",
                                                          10)};
}
static Message Word(std::uint16_t code, std::uint32_t number) {
  char digits[9];
  std::snprintf(digits, sizeof digits, "%08X", number);
  return {{Kind::Complete, code, 99, "00000123", "QZ000001"}, std::string(digits, 9)};
}

TEST(HostRules, DecidesATransactionOnce) {
  HostRules host;
  auto approval = host.Answer(Sale(1));
  EXPECT_EQ(approval.header.kind, Kind::Held);
  EXPECT_EQ(approval.header.result, "00");
  EXPECT_NE(approval.body.find("000001"), approval.body.npos);
  EXPECT_EQ(host.Answer(Sale(1)).body, approval.body) << "the same number books once";
  host.Answer(Sale(2));
  host.Answer(Sale(3, Kind::Advice));
  EXPECT_EQ(host.ledger.Text(), "000001;56;1;open\n000002;56;2;open\n") << "an advice books nothing";

  const struct {
    std::uint16_t code;
    std::uint32_t number;
    const char* result;
  } words[] = {
      {130, 1, "00"}, {130, 1, "00"}, {131, 1, "25"},  // confirmed, and stays so
      {2, 2, "00"}, {131, 2, "00"}, {130, 2, "25"},    // undone, and stays so
      {130, 7, "25"},                                  // nothing to confirm
      {131, 8, "00"},                                  // the sale may still be on its way
  };
  for (auto& word : words)
    EXPECT_EQ(host.Answer(Word(word.code, word.number)).header.result, word.result) << word.code << ' ' << word.number;
  EXPECT_EQ(host.Answer(Sale(8)).header.kind, Kind::Settled) << "a sale that comes after its undo";
  EXPECT_EQ(host.Answer({{Kind::Complete, 131, 9, "", ""}, "xyz"}).header.result, "30");
  EXPECT_EQ(host.ledger.Text(), "000001;56;1;confirmed\n000002;56;2;undone\n000000;0;8;undone\n");
}

TEST(HostRules, ServesCardsByTheirNetwork) {
  HostRules host;
  auto query = [&](const std::string& network, const std::string& saleKind, const char* script = "") {
    return host.Answer({{Kind::Complete, 21, 1, "", ""}, network + "\0\0"s + saleKind + '\0'}, Script(script).Next(21))
        .body;
  };
  auto holds = [](const std::string& body, char type, const std::string& data) {
    return body.find(type + Bytes(data.size(), 2) + data) != body.npos;
  };
  auto plain = query("", "0");
  EXPECT_TRUE(holds(plain, '1',
      "0299"
      "00001"
      "0"
      "0000" +
          std::string(41, '0')));
  EXPECT_TRUE(holds(plain, '=', Bytes(10112, 2) + "0299"));
  EXPECT_TRUE(holds(plain, '=', Bytes(10148, 2) + std::string(22, '0')));
  EXPECT_TRUE(holds(query("0017", "1"), '=', Bytes(10148, 2) + "1" + std::string(21, '0'))) << "a debit card has a PIN";
  EXPECT_TRUE(holds(query("0017", "1"), '=', Bytes(10112, 2) + "0017"));
  EXPECT_TRUE(holds(query("0017", "1", "21 network 0006"), '=', Bytes(10112, 2) + "0006"));

  EXPECT_TRUE(holds(query("0125", "0"), 'W', "00000\x01\0"s + ProductOfCard("01", "0001", "CREDITO")));
  auto two = query("0299", "0", "21 product 01 0001 CREDITO\n21 product 05 0002 PRE @115=1");
  EXPECT_NE(two.find("00000\x02\0"s), two.npos);
  auto second = two.substr(two.find("00000\x02\0"s) + 7 + kProductSize);
  EXPECT_EQ(second.substr(5, 9), "050002PRE");
  EXPECT_EQ(second[115], '1');

  Message sale{{Kind::Hold, 240, 5, "", ""}, "0125\0"s};
  EXPECT_TRUE(holds(host.Answer(sale).body, '*', "R1100")) << "or the chip's second step fails";
}

TEST(HostRules, RemembersItsLedger) {
  auto file = testing::TempDir() + "ledger-" + std::to_string(getpid());
  {
    HostRules host(file);
    host.Answer(Sale(1));
    host.Answer(Sale(2));
    host.Answer(Word(131, 2));
    host.Answer(Word(131, 3));
  }
  HostRules host(file);
  EXPECT_EQ(host.Answer(Word(130, 1)).header.result, "00");
  EXPECT_EQ(host.Answer(Word(130, 2)).header.result, "25");
  EXPECT_EQ(host.Answer(Sale(3)).header.kind, Kind::Settled);
  EXPECT_NE(host.Answer(Sale(4)).body.find("000003"), std::string::npos) << "document numbers go on";
  std::ifstream in(file);
  EXPECT_EQ(std::string(std::istreambuf_iterator<char>(in), {}), host.ledger.Text());
  std::ofstream(file) << "000001;56;1;lost\n";
  EXPECT_THROW(HostRules{file}, std::runtime_error);
  std::filesystem::remove(file);
}

TEST(Script, ChangesTheAnswersItNames) {
  Script script(R"(
# the first sale fails
56:1 refuse 51 SALDO INSUFICIENTE # says the issuer
56:2-3 late 0.5
56:3- record I Ol\xE1\n
21 field 10148 1
21 without 10126
*  timeout 60
)");
  HostRules host;
  auto first = host.Answer(Sale(1), script.Next(56));
  EXPECT_EQ(first.header.result, "51");
  EXPECT_EQ(first.header.kind, Kind::Settled);
  EXPECT_EQ(first.header.timeOut, 60);
  EXPECT_EQ(first.body, std::string("D\x12\0SALDO INSUFICIENTEV\x02\0"
                                    "51",
                            26));
  EXPECT_EQ(host.ledger.Text(), "");

  EXPECT_EQ(script.Next(56).late, 0.5);
  auto third = script.Next(56);
  EXPECT_EQ(third.late, 0.5);
  auto body = host.Answer(Sale(3), third).body;
  EXPECT_NE(body.find(std::string("I\x04\0Ol\xE1\n", 7)), body.npos);
  EXPECT_EQ(body.find("COMPROVANTE"), body.npos) << "the script's receipt takes the place of the friendly one";
  EXPECT_EQ(script.Next(56).late, 0);

  body = host.Answer({{Kind::Complete, 21, 5, "", ""}, ""}, script.Next(21)).body;
  EXPECT_NE(body.find(std::string("=\x03\0", 3) + Bytes(10148, 2) + "1"), body.npos);
  EXPECT_EQ(body.find(Bytes(10126, 2)), body.npos);

  for (auto wrong : {"56", "56 explode", "x silent", "56:a silent", "56 refuse", "56 late soon", "56 raw 123",
           "21 product 01 0001 CREDITO @140=1", "56 record I \\xZZ"})
    EXPECT_THROW(Script{wrong}, std::runtime_error) << wrong;
}

TEST(Script, ChoosesAMessageByItsValues) {
  Script script("240/43 refuse 25\n242/15|3:2 refuse 26\n*/0125/TRN\\x3A6 refuse 27\n240:5 refuse 28");
  struct {
    unsigned code;
    std::string body, refusal;
  } messages[] = {
      {240, "0125|43|", "25"}, {240, "43|", "25"}, {240, "0125|143|430|", ""},  // only whole values
      {241, "0125|43|", ""}, {242, "3|15|", ""}, {242, "15|3|", ""}, {242, "15|0|3|", ""},
      {242, "0805|15|3|", "26"},  // the second of its kind
      {240, "TRN:6|", ""}, {56, "0125|1000|TRN:6|", "27"},
      {240, "0125|", "28"},  // a line without a value counts them all
  };
  for (auto& [code, body, refusal] : messages) {
    auto sent = body;
    std::ranges::replace(sent, '|', '\0');
    EXPECT_EQ(script.Next(code, sent).refuse.value_or(""), refusal) << code << ' ' << body;
  }
}
