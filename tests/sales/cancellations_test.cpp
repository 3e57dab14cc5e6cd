// The host pays a customer back only when the POS knows of it.
#include "tests/sales/till.h"

struct Cancellations : Till {
  bool Booked(const std::string& state) const {
    return Waits([&] { return host.Ledger().ends_with(";" + state + "\n"); });
  }
};

TEST_F(Cancellations, AreUndoneWhenTheProgramDiesBeforeItsAnswer) {
  Put("pinpad.txt", "chip2 espera=sempre");
  StartAndOpen("ve Autorização\ndigita ANA\\r\\r\\r\nclica Crédito\nclica Venda\n");
  Ask("CNC", "003-000 = 10,00\n012-000 = 77\n022-000 = 14062024\n");
  ASSERT_TRUE(Booked("open"));
  Kill();
  StartAndOpen();
  EXPECT_TRUE(Booked("undone"));
}
