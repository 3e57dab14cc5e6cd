// Requests that the operator's windows stand for, from the POS's side.
#include "tests/client/probe_checkout.h"

struct Windows : client::ProbeCheckout {
  Windows() { Set("Cliente.ini", "TODOS", {{"PermiteDigitarCartaoCredito", "0"}}); }
};
constexpr auto kAmount = "003-000 = 10,00\n";

TEST_F(Windows, AQueryFindsTheNetworkOfAForwardedRequest) {
  StartAndOpen();
  EXPECT_EQ(Outcome(Serve("GEN", std::string(kAmount) + "106-000 = 0\n")), "00 ExecutaVenda;0;0299;0;34;Generico.bpl");
  EXPECT_EQ(Outcome(Serve("GEN", kAmount)), "00 ExecutaFuncaoADM;0;0299;0;34;Generico.bpl");
  host.Play("21 refuse 14 CARTAO INVALIDO");
  EXPECT_EQ(Outcome(Serve("GEN", kAmount)), "14 CARTAO INVALIDO");
}

TEST_F(Windows, ASaleIsTheOperatorsChoice) {
  StartAndOpen("clica Encerra\nve OPÇÕES DE PAGAMENTO COM CARTÃO\nclica Crédito");
  EXPECT_EQ(Serve("CRT", kAmount),
      "000-000 = CRT\n001-000 = 1\n003-000 = 10,00\n009-000 = 255\n"
      "030-000 = Finalizado pelo Operador\n999-999 = 0\n");
  EXPECT_EQ(Outcome(Serve("CRT", kAmount)), "00 ExecutaVenda;0;0299;0;3;Generico.bpl");
}

TEST_F(Windows, TheEndOfTheProgramAnswersWhatIsOpen) {
  StartAndOpen("ve OPÇÕES DE PAGAMENTO COM CARTÃO\nfinaliza");
  EXPECT_EQ(Outcome(Serve("CRT", kAmount)), "255 Finalizado pelo Operador");
  EXPECT_EQ(End(), 0);
}

// The card could not be read: a sale begins again by itself, anything else ends.
TEST_F(Windows, OnlyASaleBeginsAgain) {
  Module("0299", "Repete.bpl");
  StartAndOpen("clica Crédito");
  EXPECT_EQ(Outcome(Serve("CRT", kAmount)), "00 ExecutaVenda;0;0299;0;3;Repete.bpl");
  EXPECT_EQ(Outcome(Serve("GEN", std::string(kAmount) + "106-000 = 2\n")), "255 ERRO DE LEITURA");
  EXPECT_EQ(Outcome(Serve("INF")).substr(0, 3), "00 ");
}
