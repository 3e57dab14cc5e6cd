// Whoever says no, and however the host's word is lost: the POS is told so, and nobody is charged.
#include "tests/sales/till.h"

struct Refusals : Till {
  Refusals() { Set("Kalvor.ini", "Host", {{"TempoResposta", "1"}, {"TempoInterno", "1"}}); }

  struct Case {
    const char *pinpad, *host, *outcome;
    const char* request = kCredit;
  };
  void Expect(const std::string& operatorDoes, std::initializer_list<Case> cases) {
    StartAndOpen(operatorDoes);
    for (auto& c : cases) {
      SCOPED_TRACE(std::string(c.pinpad) + ", " + c.host);
      Put("pinpad.txt", c.pinpad);
      host.Play(c.host);
      auto answer = Sell(c.request);
      ASSERT_NE(answer, "");
      EXPECT_EQ(Outcome(answer), c.outcome);
      EXPECT_EQ(LineOf(answer, "027-000"), "");
    }
    host.Play("");
    EXPECT_EQ(Outcome(Sell()), "00 APROVADA");  // the next customer pays
  }
};

TEST_F(Refusals, ByTheCustomerAndHisCard) {
  Expect("sim Operação Cancelada ?\nsim Operação Cancelada ?",
      {
          {"cartao st=8", "", "FF Finalizado pelo Operador"},
          {"cartao tipo=00\nsenha st=8", "", "FF Finalizado pelo Operador", kDebit},
          {"chip1 st=7", "", "FF Transacao Nao   Autoriz. Cartao."},
          {"chip2 st=7", "", "FF Transacao Nao Autorizada pelo Cartao."},          // the host has approved it already
          {"chip2 st=7", "131 lost", "FF Transacao Nao Autorizada pelo Cartao."},  // and does not hear of the undo
      });
}
TEST_F(Refusals, ByTheHost) {
  Expect("", {
                 {"", "21 refuse 14 CARTAO INVALIDO", "14 CARTAO INVALIDO"},
                 {"", "56 refuse 51 SALDO INSUFICIENTE", "51 SALDO INSUFICIENTE"},
                 {"", "56 lost", "255 Servico Indisponivel"},
                 {"", "56 slow 2", "255 Servico Indisponivel"},  // the host books it when the POS has been told already
                 {"", "56 silent", "255 Servico Indisponivel"},
                 {"", "56 half", "255 Servico Indisponivel"},
                 {"", "56 silent\n2 lost", "255 Servico Indisponivel"},
             });
}
