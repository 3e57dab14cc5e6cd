// Grid cards, read through the real libraries from a serial pinpad that a script plays.
#include "pinpad/helpers/serial/pinpad_test.h"
#include "pinpad/package/sale_test.h"

using namespace scripted;
using Talk = scripted::Script;

namespace pinpad {

class GridCardTest : public SaleTest {
 protected:
  GridCardTest() {
    for (auto file : {"/Wendo.so", "/Zorvic.so"})
      std::filesystem::create_symlink(std::string(PROGRAM_FOLDER) + file, folder + file);
    Put("Cliente.ini", std::string("[CLIENTTRIVO]\nPortaPIN=") + serial.Port() + "\n");
  }
  std::string Read(const Talk& talk) {  // the number, or result and answer
    serial.Plays(talk);
    Grava({{KALVOR_CARTAO, ""}, {DORSEL_STATUS_TRANSACAO, "00"}});
    int result = LerCartaoWendo("GRADE");
    EXPECT_EQ(serial.Rest(), "");
    EXPECT_TRUE(serial.IsFree());
    EXPECT_EQ(outside.audit.find("0123456789AB"), std::string::npos);
    return result == 0 ? LeCampo(KALVOR_CARTAO)
                       : Formata("%d %s %s%s", {result, LeCampo(DORSEL_STATUS_TRANSACAO),
                                                   LeCampo(DORSEL_MENSAGEM_OPERADOR), LeCampo(KALVOR_CARTAO)});
  }

  Talk Begins(const std::string& unasked = "") {
    return maker->Opens() + Saying(maker->Shows("    INSIRA O    ", "     CARTAO"), unasked);
  }
  Talk Polled(bool card) { return maker->LooksForKey(false) + maker->Holds(card); }
  Talk Finds(const char* kind) {
    auto atr = X("3B 65 00 00 80") + X(kind) + X("4142");
    return Begins(maker->Reports(true)) + Polled(true) + maker->Shows("   PROCESSANDO") + maker->Powers(atr, true) +
           maker->Powers(atr, false);
  }
  Talk Card(const char* apdu, const std::string& response) { return maker->Passes(X(apdu), X(response)); }
  Talk Record(const char* response) {
    return Card("C0A40000024114", "6110") + Card("C0A40000021400", "9000") + Card("C0B2010410", response);
  }
  Talk Finishes() { return maker->PowersOff() + Saying(maker->Shows(""), maker->Reports(false)); }
  Talk Closes() { return maker->Shows("") + maker->Closes(); }
  Talk Ends() { return maker->Holds(false) + Closes(); }

  SerialPinpad serial;
  const Dialect* maker = &verifone;
};

struct GridCardOfEachMaker : GridCardTest, testing::WithParamInterface<int> {
  GridCardOfEachMaker() { maker = kDialects[GetParam()]; }
};
INSTANTIATE_TEST_SUITE_P(, GridCardOfEachMaker, testing::Range(0, 4));

TEST_P(GridCardOfEachMaker, BothKindsAreRead) {
  EXPECT_EQ(Read(Finds("6101") + Card("C0A40000020002", "9000") + Card("C0B0000006", "0123456789AB 9000") +
                 Record("10203040 5060 9000") + Finishes() + Ends()),
      "0123456789AB000010203040");
  EXPECT_EQ(
      Read(Finds("9D08") + Card("F0CA000008", "0123456789ABCDEF 6283") + Record("1020 9000") + Finishes() + Ends()),
      "0123456789ABCDEF1020");
}
TEST_P(GridCardOfEachMaker, TheCustomerCancels) {
  EXPECT_EQ(Read(Begins(maker->Cancels()) + maker->LooksForKey(true) + Ends()), "13 FF " + Msg(801));
}

TEST_F(GridCardTest, CardsThatAreNotRead) {
  auto failed = " FF " + Msg(1872);
  EXPECT_EQ(Read(Finds("6102") + Ends()), "62" + failed);
  EXPECT_EQ(Read(Finds("9D08") + Card("F0CA000008", "6C00") + Finishes() + Ends()), "68" + failed);
  EXPECT_EQ(
      Read(Finds("9D08") + Card("F0CA000008", std::string(400, '7') + "9000") + Record("9000") + Finishes() + Ends()),
      "31" + failed);
}
TEST_F(GridCardTest, TheOperatorCancels) {
  After(15, Cancel);
  op.Answers(Msg(1069), ui::mrYes);
  EXPECT_EQ(Read(Begins() + Polled(false) + Polled(false) + Polled(false) + maker->Shows("") + Closes()),
      "13 FF " + Msg(801));
}
TEST_F(GridCardTest, ASilentPinpad) {
  serial.FallsSilent();
  EXPECT_EQ(Read(Begins() + Polled(false)), "31 FF " + Msg(1872));  // in the middle
  EXPECT_EQ(Read({}), "18 FF " + Msg(1872));
}
TEST_F(GridCardTest, WithoutItsLibrary) {
  std::filesystem::remove(folder + "/Wendo.so");
  op.Answers("Wendo.dll");
  EXPECT_EQ(Read({}), "-1 FF " + Formata(Msg(1861), {"Wendo.dll"}));
}

}  // namespace pinpad
