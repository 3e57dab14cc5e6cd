// Sales on which the operator has a say.
#include "tests/sales/till.h"

// Scripts the operator's steps for a typed card and for giving up, and checks what the POS is
// told.
struct Operated : Till {};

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
  // With only the amount requested, the menus appear: the first Encerra ends one sale, the other
  // four steps the next.
  StartAndOpen("clica Encerra\nclica Crédito\nclica Parcelado Estab\nclica Retorna\nclica Encerra");
  for (auto* status : {"255", "FF"})
    EXPECT_EQ(Outcome(Sell("003-000 = 10,00\n")), std::string(status) + " Finalizado pelo Operador");
  ExpectEnd();
}
