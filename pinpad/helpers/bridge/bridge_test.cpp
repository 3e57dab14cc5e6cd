#include "pinpad/helpers/bridge/bridge.h"

#include <gtest/gtest.h>

#include "pinpad/helpers/bridge/bridge_test.h"
#include "platform/base/text.h"

using namespace std::literals;

namespace sarvel {

static PP_DataCallback* data = nullptr;
static PP_ControlCallback* control = nullptr;

struct SarvelTest : testing::Test {
  SarvelTest() { EXPECT_EQ(Start(bridge->Address()), 1); }
  ~SarvelTest() override { control(kClose, nullptr); }

  static int Start(std::string address, const char* port = "001") {
    return IniciaSarvel([](auto* d, auto* c) { return data = d, control = c, 0; }, port, address.data());
  }
  int Receive(int code = kReceive2, short kind = 0) { return data(kind, code, nullptr, nullptr, nullptr, got.data()); }

  std::optional<TestBridge> bridge{std::in_place};
  std::vector<char> got = std::vector<char>(2049);
};

TEST(SarvelCodec, ScramblesAsTheBridgeDoes) {
  auto frame = Frame(
      "650\0"
      "001\0"sv);
  EXPECT_EQ(ToHex(frame), "0008E6FFED135997D42A");
  EXPECT_EQ(ToHex(Unscrambled(frame.From(2))), "3635300030303100");
}

TEST_F(SarvelTest, CarriesEachCallAndPrintsNoData) {
  testing::internal::CaptureStdout();
  EXPECT_EQ(control(kSend, "cedo"), kNotConnected);
  EXPECT_EQ(control(kClose, nullptr), kNotConnected);
  EXPECT_EQ(Receive(), kNotConnected);
  EXPECT_EQ(control(kOpen, "COM1"), 0);
  EXPECT_EQ(control(kSend, "CHAVE=1111"), 0);
  bridge->Next(TestBridge::Answer("65536"));
  EXPECT_EQ(control(kSend2, "B"), 65536);
  EXPECT_EQ(control(kControl, "never sent"), 0);
  EXPECT_EQ(control(kSend, std::string(2044, 'x').c_str()), kTooLong);
  EXPECT_EQ(control(kReceive, nullptr), kNotHandled);
  EXPECT_EQ(Receive(kReceive, 41), kNotHandled);
  bridge->Next(TestBridge::Answer("0", "0000111122223337=9912"));
  EXPECT_EQ(Receive(kReceive, 40), 0);
  EXPECT_STREQ(got.data(), "0000111122223337=9912");
  bridge->Next(TestBridge::Answer("7"));
  EXPECT_EQ(control(kClose, nullptr), 0);
  EXPECT_EQ(control(kControl, nullptr), kNotConnected);
  auto printed = testing::internal::GetCapturedStdout();

  EXPECT_EQ(bridge->Heard(), "connect;650 001;653 CHAVE=1111;753 B;652;654;651;");
  EXPECT_NE(
      printed.find(" ** Envia para 127.0.0.1 na porta " + std::to_string(bridge->Port()) + " -  21 \n"), printed.npos);
  EXPECT_EQ(printed.find("CHAVE"), printed.npos);
  EXPECT_EQ(printed.find("22223337"), printed.npos);
}

TEST_F(SarvelTest, TakesAnAddressWholeOrNotAtAll) {
  for (auto address : {"ponte-da-loja-12", "127.0.0.1:porta", "127.0.0.1:70000"})
    EXPECT_EQ(Start(address), 0) << address;
  EXPECT_EQ(Start("127.0.0.1", "123456789012"), 0);

  ASSERT_EQ(Start("localhost:" + std::to_string(bridge->Port())), 1);
  EXPECT_EQ(control(kOpen, nullptr), 0);
  ASSERT_EQ(Start("ponte-da-loja-1"), 1);
  testing::internal::CaptureStdout();
  EXPECT_EQ(control(kSend, "A"), kNotConnected) << "it still talks to the bridge before";
  EXPECT_EQ(testing::internal::GetCapturedStdout(), " ** Envia para ponte-da-loja-1 na porta 4098 -  1 \n");
}

TEST_F(SarvelTest, WrongAnswers) {
  auto good = TestBridge::Answer("0", "DADOS");
  const struct {
    const char* what;
    std::string bytes;
    bool hangsUp;
    int result;
  } cases[] = {
      {"the longest",
          std::string(Frame("\0"
                            "5\0"s +
                            std::string(2045, 'x'))),
          false, 5},
      {"too long", std::string(Frame(std::string(3000, 'x'))), false, kFailed},
      {"no number", TestBridge::Answer("ERRO"), false, kFailed},
      {"no result", std::string(Frame("")), false, 0},
      {"nothing", "", true, kFailed},
      {"half a length", good.substr(0, 1), true, kFailed},
      {"half a body", good.substr(0, 6), true, kFailed},
  };
  for (auto& c : cases) {
    ASSERT_EQ(control(kOpen, nullptr), 0) << c.what;
    bridge->Next(c.bytes, c.hangsUp);
    EXPECT_EQ(Receive(), c.result) << c.what;
    if (!c.hangsUp) bridge->Next(good);
    EXPECT_EQ(Receive(), c.hangsUp ? kNotConnected : 0) << "after " << c.what;
    EXPECT_STREQ(got.data(), c.hangsUp ? "" : "DADOS") << "after " << c.what;
  }
}

TEST_F(SarvelTest, GivesUpOnABridgeThatFallsSilent) {
  bridge->Next(TestBridge::Answer("0").substr(0, 4));
  pinpad::Deadline itsTime(30000);
  EXPECT_EQ(control(kOpen, nullptr), kTimeOut);
  EXPECT_TRUE(itsTime.Passed());
  EXPECT_EQ(control(kSend, "A"), kNotConnected);
  EXPECT_EQ(control(kOpen, nullptr), 0);
  EXPECT_EQ(bridge->Heard(), "connect;650 001;connect;650 001;");
}
TEST_F(SarvelTest, OutlivesABridgeThatGoesAway) {
  ASSERT_EQ(control(kOpen, nullptr), 0);
  int port = bridge->Port();
  bridge->Next(
      TestBridge::Answer("0") + TestBridge::Answer("0"));  // so that the send after the next meets a broken pipe
  ASSERT_EQ(control(kSend, "A"), 0);
  bridge.reset();
  control(kSend, "B");
  EXPECT_NE(control(kSend, "C"), 0);
  EXPECT_EQ(control(kOpen, nullptr), kFailed);
  bridge.emplace(port);
  EXPECT_EQ(control(kOpen, nullptr), 0);
}

}  // namespace sarvel
