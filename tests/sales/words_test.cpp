// What a POS says, forgets, repeats and takes back, and what the host holds then.
#include "tests/process/http_pos.h"
#include "tests/sales/till.h"

struct Words : Till {};

TEST_F(Words, AreKept) {
  StartAndOpen();
  auto confirmed = Sell();
  EXPECT_TRUE(Say("CNF", confirmed));
  EXPECT_TRUE(Say("CNF", confirmed));
  EXPECT_FALSE(Say("NCN", confirmed, 1));

  auto undone = Sell();
  EXPECT_TRUE(Say("NCN", undone));
  EXPECT_TRUE(Say("NCN", undone));
  EXPECT_FALSE(Say("CNF", undone, 1));

  auto late = Sell();
  Sell();  // of this one it never says a word
  EXPECT_TRUE(Say("CNF", late));

  Ask("CRT", kCredit);
  EXPECT_TRUE(Waits([&] { return Exists("Resp/Dorsel.001"); }));  // the POS has lost its patience, and asks again
  EXPECT_TRUE(Say("CNF", Sell()));
}

// The client dies when it has answered, and the POS goes on talking.
TEST_F(Words, OutliveTheProgram) {
  StartAndOpen();
  auto first = Sell(), second = Sell();
  Kill();
  StartAndOpen();
  EXPECT_TRUE(Say("CNF", first));
  EXPECT_TRUE(Say("NCN", second));
}

TEST_F(Words, GoByHttp) {
  client::HttpPos pos;
  Set("Cliente.ini", "WebServer", {{"Porta", std::to_string(pos.port)}});
  StartAndOpen();
  EXPECT_TRUE(Waits([&] { return pos.IsThere(); }));
  for (auto [word, kept] : {std::pair("CNF", Books::kConfirmed), std::pair("NCN", Books::kUndone)}) {
    auto page = pos.Fetch("000-000=CRT&001-000=7&003-000=10,00&017-000=0&018-000=1&103-000=00001&999-999=0");
    EXPECT_EQ(pos.Value(page, "009-000"), "00") << page;
    auto said =
        pos.Fetch("000-000=" + std::string(word) + "&001-000=8&027-000=" + pos.Value(page, "027-000") + "&999-999=0");
    EXPECT_EQ(pos.Value(said, "000-000"), word);
    books.Note(pos.Value(page, "012-000"), kept);
  }
}
