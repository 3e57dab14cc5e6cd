// Sales on which the operator has a say.
#include "tests/sales/till.h"

struct Operated : Till {
  void ExpectEnd() {  // with every step taken
    Ask("FIM");
    EXPECT_EQ(End(), 0);
  }
};

TEST_F(Operated, TypesACard) {
  Set("Cliente.ini", "TODOS", {{"PermiteDigitarCartaoCredito", "1"}});
  StartAndOpen("clica Digitado\ndigita 4000000000000002\\r\ndigita 1230\\r");
  auto answer = Sell();
  EXPECT_EQ(Outcome(answer), "00 APROVADA");
  EXPECT_EQ(LastSale().at(4) + " until " + LastSale().at(8), "4000000000000002 until 1230");
  EXPECT_TRUE(Say("CNF", answer));
  ExpectEnd();
}
TEST_F(Operated, GivesUp) {
  StartAndOpen("clica Encerra\nclica Crédito\nclica Parcelado Estab\nclica Retorna\nclica Encerra");
  for (auto* status : {"255", "FF"})
    EXPECT_EQ(Outcome(Sell("003-000 = 10,00\n")), std::string(status) + " Finalizado pelo Operador");
  ExpectEnd();
}
TEST_F(Operated, CancelsASaleAndPrintsItsReceiptAgain) {
  StartAndOpen(
      "ve Autorização\ndigita ANA\\r\\r\\r\nclica Crédito\nclica Venda\n"
      "clica Reimpressão\nve Autorização\ndigita ANA\\r\\r\\r\nve Último Comprovante\ndigita \\r\\r");
  auto sold = Sell();
  EXPECT_TRUE(Say("CNF", sold));
  auto cancelled = Sell(
      "003-000 = 10,00\n012-000 = " + LineOf(sold, "012-000") + "\n022-000 = " + LineOf(sold, "022-000") + "\n", "CNC");
  EXPECT_EQ(Outcome(cancelled), "00 APROVADA");
  EXPECT_TRUE(Say("CNF", cancelled));
  auto again = Serve("ADM");
  EXPECT_EQ(Outcome(again), "0 REIMPRESSAO");
  EXPECT_EQ(LineOf(again, "029-003"), LineOf(cancelled, "029-003"));
  ExpectEnd();
}
