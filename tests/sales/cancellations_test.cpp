// A customer comes back for his money: the host is told which sale is meant, and pays only when the POS knows of it.
#include "tests/sales/till.h"

struct Cancellations : Till {
  // The operator's steps up to the form, and the lines by which a POS fills it for him
  static inline const std::string kLogIn = "ve Autorização\ndigita ANA\\r\\r\\r\n",
                                  kOfCredit = kLogIn + "clica Crédito\nclica Venda\n";
  static constexpr auto kEarlierSale = "003-000 = 10,00\n012-000 = 77\n022-000 = 14062024\n";

  std::string Meant() const {  // "cents document ddmm"
    auto values = LastSale();
    std::ranges::replace(values.at(4), '\4', ' ');
    return values.at(3) + " " + values.at(4);
  }
  bool Booked(const std::string& state) const {
    return Waits([&] { return host.Ledger().ends_with(";" + state + "\n"); });
  }
};

TEST_F(Cancellations, OfASaleThatThePosNamesArePrintedAgain) {
  StartAndOpen(kOfCredit + "clica Reimpressão\n" + kLogIn + "ve Último Comprovante\ndigita \\r\\r");
  auto sold = Sell();
  EXPECT_TRUE(Say("CNF", sold));
  auto document = LineOf(sold, "012-000"), date = LineOf(sold, "022-000");
  auto cancelled = Sell("003-000 = 10,00\n012-000 = " + document + "\n022-000 = " + date + "\n", "CNC");
  EXPECT_EQ(Outcome(cancelled), "00 APROVADA");
  EXPECT_EQ(Meant(), "1000 " + document + " " + date.substr(0, 4));
  EXPECT_TRUE(Say("CNF", cancelled));
  auto again = Serve("ADM");
  EXPECT_EQ(Outcome(again), "0 REIMPRESSAO");
  EXPECT_EQ(LineOf(again, "029-003"), LineOf(cancelled, "029-003"));
  ExpectEnd();
}

TEST_F(Cancellations, AreTypedFromTheReceipt) {
  StartAndOpen(kLogIn +
               "clica Débito\nve Valor\ndigita 2550\\r\\r\n"
               "ve CANCELAMENTO DE CARTÃO DE DÉBITO\ndigita 31022024\\r77\\r\\r\nresponde Data inválida\n"
               "digita 29022024\\r\\r\\r");
  auto cancelled = Sell("", "CNC");
  EXPECT_EQ(Outcome(cancelled), "00 APROVADA");
  EXPECT_EQ(LineOf(cancelled, "003-000"), "2550");
  EXPECT_EQ(Meant(), "2550 77 2902");
  EXPECT_TRUE(Say("CNF", cancelled));
  ExpectEnd();
}

TEST_F(Cancellations, AreUndoneWhenTheirReplyIsLost) {
  Set("Kalvor.ini", "Host", {{"TempoResposta", "1"}});
  host.Play("54 silent");
  StartAndOpen(kOfCredit);
  EXPECT_EQ(Outcome(Sell(kEarlierSale, "CNC")), "255 Servico Indisponivel");
  EXPECT_EQ(Meant(), "1000 77 1406");
  EXPECT_TRUE(Booked("undone"));
  ExpectEnd();
}

TEST_F(Cancellations, AreUndoneWhenTheProgramDiesBeforeItsAnswer) {
  Put("pinpad.txt", "chip2 espera=sempre");
  StartAndOpen(kOfCredit);
  Ask("CNC", kEarlierSale);
  ASSERT_TRUE(Booked("open"));
  Kill();
  StartAndOpen();
  EXPECT_TRUE(Booked("undone"));
}
