// What only a caller of the library sees. Whole reads are tried in pinpad/package/grid_card_test.cpp.
#include "pinpad/helpers/grid_card/grid_card.h"

#include "pinpad/helpers/serial/pinpad_test.h"

using namespace scripted;

TEST(Wendo, AnAbortedReadTouchesNoPinpadUntilTheRemovalBegins) {
  SerialPinpad pinpad;
  auto& maker = verifone;
  char number[141];
  EXPECT_EQ(PP_CloseGrid(""), 15);
  pinpad.Plays(maker.Opens() + maker.LooksForKey(true));
  ASSERT_EQ(PP_OpenGrid(pinpad.Port()), 0);
  EXPECT_EQ(PP_OpenGrid(pinpad.Port()), 14);
  EXPECT_EQ(PP_GetCardGrid(number), 13);
  EXPECT_EQ(PP_GetCardGrid(number), 10);
  EXPECT_EQ(PP_RemoveCardGrid(), 10);

  auto remove = maker.Holds(true) + maker.Shows("     REMOVA", "    O CARTAO");
  pinpad.Plays(
      remove + maker.Holds(true) + maker.Shows("OBRIGADO", "") + remove + maker.Holds(false) + maker.Shows("FIM", ""));
  EXPECT_EQ(PP_StartRemoveCardGrid("OBRIGADO"), 0);
  pinpad::Deadline threePauses(1500);
  for (int result : {1, 1, 1, 0}) EXPECT_EQ(PP_RemoveCardGrid(), result);
  EXPECT_TRUE(threePauses.Passed());
  EXPECT_EQ(PP_CloseGrid("FIM"), 0);
  EXPECT_TRUE(pinpad.IsFree());
}
