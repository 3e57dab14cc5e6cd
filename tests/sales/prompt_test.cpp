// The POS with which a person tries the program, and what he types at it.
#include <cstdlib>

#include "tests/sales/till.h"

// Feeds typed lines to the POS program while the client runs, and looks for the expected phrases
// in what it prints. These sales do not pass through Sell, so each test notes document 000001 as
// confirmed itself; without that the comparison with the ledger at teardown would fail.
struct Prompt : Till {};

TEST_F(Prompt, ComesBackWhateverIsTyped) {
  host.Play("56:1 refuse 51 SALDO INSUFICIENTE");
  StartAndOpen();
  std::string sale = "crt 25,50 017-000=0 018-000=1 103-000=00001\n";
  Put("typed", "9\nATV\nNCN 027-000=0021B814AF433CCE85\n" + sale + sale);
  ASSERT_EQ(std::system(("cd " + folder + " && timeout 300 '" POS "' . <typed >shown").c_str()), 0) << Get("shown");
  books.Note("000001", Books::kConfirmed);

  // Inserting at 4 before 2 keeps both offsets right: 14062024, 1406/2024, 14/06/2024.
  auto shown = Get("shown"), date = LineOf(shown, "022-000").insert(4, "/").insert(2, "/");
  for (auto& line :
      std::vector<std::string>{"9 is no command", "ATV taken", "NCN not taken", "CRT refused: SALDO INSUFICIENTE",
          "| 00000123 QZ000001 " + date, "CRT approved, amount 25,50, date " + date + ", document 000001"})
    EXPECT_NE(shown.find(line), shown.npos) << line << " is not in\n" << shown;
}

TEST_F(Prompt, DecidesInTheMiddleOfASale) {
  StartAndOpen();
  // Both lines make up one sale: the second carries only 340-000.
  Put("typed", "crt 25,50 017-000=0 018-000=1 103-000=00001 338-000=1\ncrt 340-000=1\n");
  ASSERT_EQ(std::system(("cd " + folder + " && timeout 300 '" POS "' . <typed >shown").c_str()), 0) << Get("shown");
  books.Note("000001", Books::kConfirmed);
  auto shown = Get("shown");
  for (auto line : {"340-000 = 1", "document 000001"}) EXPECT_NE(shown.find(line), shown.npos) << line << "\n" << shown;
}
