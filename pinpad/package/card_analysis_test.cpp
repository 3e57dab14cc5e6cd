#include "pinpad/package/sale_test.h"
#include "platform/base/test_cipher.h"

namespace pinpad {

using CardAnalysisTest = SaleTest;

TEST_F(CardAnalysisTest, WhatThePinpadMakesOfACard) {
  struct Case {
    const char *script, *texto;
    int resultado;
    const char *processaChip, *status, *mensagem;
  };
  const Case cases[] = {
      {"st=0", "", 0, "0", "00", ""}, {"st=4", "", 0, "1", "00", ""},
      {"st=3 texto=\"PASSE DE NOVO\"", "PASSE DE NOVO", 3, "0", "00", ""},
      {"st=5 texto=\"PASSE DE NOVO\"", "PASSE DE NOVO", 3, "0", "00", ""}, {"st=17", "", 17, "0", "00", ""},
      {"st=18", "", 18, "0", "00", ""}, {"st=20", "", 20, "0", "00", ""},
      {"st=19 texto=\"CARTAO NAO ACEITO\"", "", 19, "0", "255", "CARTAO NAO ACEITO"},
      {"st=12", "", 12, "0", "255", "Erro Pinpad"},  // Olvar would go on with the sale
  };
  std::string script;
  for (auto& c : cases) script += std::string("analise ") + c.script + " ; ";
  Open(script + "cartao");
  LeCartao();
  for (auto& c : cases) {
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, ""}, {KALVOR_CARTAO_LIDO, "0"}});
    Grava(20027, "30RISCO");
    Grava(20137, "1");
    if (*c.texto) op.Answers(c.texto);
    EXPECT_EQ(AnalisaDadosCartao(), c.resultado) << c.script;
    EXPECT_EQ(LeCampo(KALVOR_PROCESSA_CARTAO), c.processaChip) << c.script;
    EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO), c.status) << c.script;
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), c.mensagem) << c.script;
    EXPECT_EQ(LeCampo(20027), c.resultado == 17 ? "30RISCO" : "") << c.script;
    EXPECT_EQ(LeCampo(KALVOR_CARTAO_LIDO) == "1", std::string(c.script).starts_with("st=5")) << c.script;
    EXPECT_EQ(state.MsgOperador, c.texto);  // the next read shows it again
  }
}
TEST_F(CardAnalysisTest, AskedAgainItStillHasTheKeys) {
  Open("analise st=1 ; analise st=2 texto=\"TIRE E PONHA O CARTAO DEVAGAR NO LEITOR\" ; analise ; senha digitos=4321");
  LeCartao();
  Servicos({{KALVOR_SERVICO_3, kServico3}});
  op.Answers("DEVAGAR NO LEITOR - Retire o Cartao");
  EXPECT_EQ(AnalisaDadosCartao(), 0);
  EXPECT_TRUE(Logged("ARTAO DEVAGAR NO\""));  // cut between words
  EXPECT_EQ(LerSenha("CREDITO"), 0);
  EXPECT_EQ(test_cipher::AbreSenha(LeCampo(KALVOR_BLOCO_SENHA), kNumero, kServico3), "4321");
}
TEST_F(CardAnalysisTest, ATypedCardHasNoChip) {
  GravaCartaoDigitado();
  EXPECT_EQ(AnalisaDadosCartao(), 0);  // also without a pinpad
  Open("analise st=4");                // whose reader may hold another card
  EXPECT_EQ(AnalisaDadosCartao(), 0);
  EXPECT_EQ(LeCampo(KALVOR_PROCESSA_CARTAO), "0");

  Grava(KALVOR_TIPO_OPERACAO_CARTAO, "1");
  DestroiHandlePinpad();
  EXPECT_EQ(AnalisaDadosCartao(), -1);
  EXPECT_EQ(Resultado(), 255);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(1900));
}
TEST_F(CardAnalysisTest, APinpadThatNeverDecidesIsLeft) {
  std::string undecided;
  for (int i = 0; i < 1000; ++i) undecided += "analise st=1 ; ";
  Open(undecided + "cartao");
  LeCartao();
  ExpectRefused(AnalisaDadosCartao());
}

}  // namespace pinpad
