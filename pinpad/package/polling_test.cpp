#include "pinpad/package/polling.h"

#include "pinpad/package/package_test.h"

namespace pinpad {

class PollingTest : public PackageTest {
 protected:
  Outcome TakePin(int limit = kTimeout) {
    auto* h = state.hPinEmv;
    Opened(h);
    return pinpad::Run({.name = "Senha",
        .pinpad = h,
        .limit = limit,
        .start = [h] { return quelvo.PPIniciaObtemSenhaEx(h, "1000", "0000111122223337", ""); },
        .poll = [this, h] { return quelvo.PPObtemSenha(h, &block, &ksn, &text); },
        .text = [this] { texts += text.data; }});
  }
  PPBuffer<25> block;
  PPBuffer<20> ksn;
  PPBuffer<32> text;
  std::string texts;
};

TEST_F(PollingTest, GivesTheAnswerAndTheTextsOnTheWay) {
  Open("senha texto=\"DIGITE\" ; senha inicio=3 ; senha st=10");
  EXPECT_TRUE(TakePin().Done());
  EXPECT_EQ(texts, "DIGITE");
  EXPECT_EQ(block.size, 16);
  EXPECT_EQ(TakePin().status, kReadError);  // the start that failed was tried again
  EXPECT_EQ(PinpadAtWork(), nullptr);
}
TEST_F(PollingTest, StopsAtItsLimit) {
  // 34.56 s are 692 polls.
  for (auto [script, late] : {std::pair("senha espera=680", false), {"senha espera=sempre", true}}) {
    Open(script);
    EXPECT_EQ(TakePin().end, late ? Outcome::kStopped : Outcome::kAnswered) << script;
    EXPECT_EQ(Logged("interrompe"), late) << script;
    DestroiHandlePinpad();
  }
  // The operator let a question stand while the time ran out, but the PIN was there.
  Open("senha st=8 ; senha espera=0");
  op.Does([] { ui::Application.Sleep(kTimeout); }).Answers(Msg(1069), ui::mrNo);
  EXPECT_TRUE(TakePin().Done());
}
TEST_F(PollingTest, TablesAreLoadedAtMostTwice) {
  Open();
  Opened(state.hPinEmv);
  int starts = 0;
  auto fim = pinpad::Run({.name = "Cartao",
      .pinpad = state.hPinEmv,
      .start = [&] { return ++starts, int(kTables); },  // a pinpad that no load can please
      .poll = [] { return int(kError); }});
  EXPECT_EQ(starts, 3);
  EXPECT_EQ(fim.end, Outcome::kNotStarted);
  EXPECT_EQ(fim.status, kTablesNotLoaded);
}
TEST_F(PollingTest, AFailedStepLeavesThePinpadFree) {
  Open();
  auto broken = [](auto) -> int { throw std::runtime_error("broken"); };
  EXPECT_THROW(pinpad::Run({.name = "Cartao",
                   .pinpad = state.hPinEmv,
                   .start = [&] { return broken(0); },
                   .poll = [] { return int(kDone); }}),
      std::runtime_error);
  EXPECT_EQ(PinpadAtWork(), nullptr);
}

}  // namespace pinpad
