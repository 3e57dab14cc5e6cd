// Every kind of card, from the request of the POS to its word, with nobody at the keyboard.
#include "tests/sales/till.h"

// Sells with one simulated card after another in a single run of the client, and checks what
// reached the host. Each round rewrites pinpad.txt, sells, compares the host's message with the
// case and confirms, since the fixture's teardown holds the ledger against what the POS has said.
struct Cards : Till {};

TEST_F(Cards, AreSold) {
  constexpr auto kInstalments = "003-000 = 10,00\n017-000 = 0\n018-000 = 3\n103-000 = 00001\n";
  const struct {
    const char *card, *pinpad, *request, *parts;
    bool pin;  // goes to the host
  } cases[] = {
      {"stripe", "cartao tipo=00", kCredit, "1", false},
      {"chip, PIN on line", "cartao", kCredit, "1", true},
      {"chip, PIN off line", "cartao\nchip1 senha=0", kCredit, "1", false},
      {"chip, tables out of date", "pinpad redes=0299\ncartao", kCredit, "1", true},
      {"contactless, as a stripe", "pinpad semcontato=1\ncartao tipo=50", kCredit, "1", false},
      {"contactless chip", "pinpad semcontato=1\ncartao tipo=06\nchip1 senha=0", kCredit, "1", false},
      {"instalments", "cartao", kInstalments, "3", true},
  };
  host.Play("0 record R 05TABELA");
  StartAndOpen();
  for (auto& c : cases) {
    SCOPED_TRACE(c.card);
    Put("pinpad.txt", c.pinpad);
    auto answer = Sell(c.request);
    EXPECT_EQ(Outcome(answer), "00 APROVADA");
    EXPECT_EQ(LineOf(answer, "029-003"), "DOC " + LineOf(answer, "012-000"));
    auto sale = LastSale();
    // The amount travels in cents, so 10,00 with 018-000 = 3 must read "1000 in 3".
    EXPECT_EQ(sale.at(5) + " in " + sale.at(6), "1000 in " + std::string(c.parts));
    // Checked both ways: a PIN settled off line must leave this place empty.
    EXPECT_EQ(sale.at(11) != "", c.pin);
    EXPECT_TRUE(Say("CNF", answer));
  }
}
TEST_F(Cards, AreDebited) {
  StartAndOpen();
  for (auto* pinpad : {"cartao tipo=00\nsenha digitos=4321", "cartao"}) {
    Put("pinpad.txt", pinpad);
    auto answer = Sell(kDebit);
    EXPECT_EQ(Outcome(answer), "00 APROVADA");
    EXPECT_EQ(LastSale().at(2), "1000");
    // Debit sends a PIN even for the stripe, which on credit sends none.
    EXPECT_NE(LastSale().at(4), "");
    EXPECT_TRUE(Say("CNF", answer));
  }
}
