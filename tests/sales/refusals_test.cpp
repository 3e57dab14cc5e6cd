// The host books a sale when the POS has been told already that it failed: nobody is charged.
#include "tests/sales/till.h"

struct Refusals : Till {};

TEST_F(Refusals, HoldWhenTheSaleReachesTheHostLate) {
  Set("Kalvor.ini", "Host", {{"TempoResposta", "1"}, {"TempoInterno", "1"}});
  StartAndOpen();
  for (auto* script : {"56 lost", "56 slow 2", "56 silent"}) {
    host.Play(script);
    auto answer = Sell();
    EXPECT_EQ(Outcome(answer), "255 Servico Indisponivel") << script;
    EXPECT_EQ(LineOf(answer, "027-000"), "");
  }
  host.Play("");
  EXPECT_EQ(Outcome(Sell()), "00 APROVADA");  // the next customer pays
}
