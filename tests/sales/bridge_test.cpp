// The whole program with its pinpad on another machine.
#include "pinpad/helpers/bridge/bridge_test.h"

#include "tests/sales/till.h"

using sarvel::TestBridge;

struct Bridged : Till {
  Bridged() {
    Set("Cliente.ini", "SARVEL",
        {{"PonteEnderecoIPPinpad", "127.0.0.1"}, {"PonteEnderecoPortaPinpad", std::to_string(port)}});
  }
  void ExpectSale() {
    // The log keeps earlier openings too, so the search starts where this sale does.
    auto before = bridge->Heard().size();
    auto answer = Sell();
    ASSERT_EQ(Outcome(answer), "00 APROVADA");
    EXPECT_TRUE(Say("CNF", answer));
    EXPECT_NE(bridge->Heard().find("connect;650 001;", before), std::string::npos);
    EXPECT_TRUE(Waits([&] { return bridge->Heard().ends_with("651;"); })) << bridge->Heard();
  }
  std::optional<TestBridge> bridge{std::in_place};
  // Declared after bridge, from which it is read. It outlives bridge.reset(), so emplace(port)
  // comes back where the settings point.
  const int port = bridge->Port();

  void ExpectEnd() {  // of a program with an operator: he has taken every step
    Ask("FIM");
    EXPECT_EQ(End(), 0);
  }
};

TEST_F(Bridged, ASaleOpensAndClosesThePort) {
  StartAndOpen();
  ASSERT_TRUE(Waits([&] { return bridge->Heard() == "connect;650 001;651;"; })) << bridge->Heard();
  ExpectSale();
  EXPECT_TRUE(Waits([&] { return host.Ledger().ends_with(";confirmed\n"); }));
}
TEST_F(Bridged, ABridgeThatRefusesAtTheStart) {
  bridge->Next(TestBridge::Answer("5"));
  StartAndOpen("responde PinPad não encontrado para inicialização.");
  ExpectEnd();
}
TEST_F(Bridged, ABridgeThatIsAwayCostsOneSale) {
  StartAndOpen("responde Erro\nresponde Erro");
  ASSERT_TRUE(Waits([&] { return bridge->Heard().ends_with("651;"); }));
  for (int i = 0; i < 2; ++i) bridge->Next(TestBridge::Answer("0").substr(0, 4), true);  // in the middle of an answer
  EXPECT_NE(LineOf(Sell(), "009-000"), "00");
  bridge.reset();
  EXPECT_NE(LineOf(Sell(), "009-000"), "00");
  bridge.emplace(port);
  ExpectSale();
  ExpectEnd();
}
