#include "pinpad/package/sale_test.h"

namespace pinpad {

using EmvStepsTest = SaleTest;

TEST_F(EmvStepsTest, TheFirstStepHasALimit) {
  Open("cartao ; chip1 espera=sempre ; chip1 st=15 ; chip1 inicio=15 ; chip1");
  LeCartao();
  int seconds = 0;
  ui::Timer second(tela, 1000, [&] { ++seconds; });
  second.Enabled = true;
  EXPECT_EQ(ProcessaDadosEmv(lbMensagem), 8);
  EXPECT_GE(seconds, 77);
  EXPECT_LE(seconds, 78);
  ExpectRefused(8);
  EXPECT_EQ(ProcessaDadosEmv(lbMensagem), 0);  // a communication that was lost is opened again
  EXPECT_TRUE(state.JaColetouSenha);
}

// The card approves the total, the cash with it, and learns what its network wants to know.
TEST_F(EmvStepsTest, WhatTheCardIsTold) {
  Open();
  LeCartao();
  Grava({{KALVOR_VALOR_SAQUE, "50,00"}, {KALVOR_TAXA_SERVICO, "100"}, {KALVOR_CODIGO_PROCESSAMENTO, "028"}});
  Grava({{20033, "R21028SAQUE"}, {20143, "0001"}});
  EXPECT_EQ(ProcessaDadosEmv(lbMensagem), 0);
  EXPECT_TRUE(Logged("valor=6100 troco=5000 cartao=16 servico=10")) << File("pinpad.log");
  Grava({{KALVOR_REDE_DESTINO, "0125"}, {KALVOR_EXIGE_SENHA, "1"}});
  EXPECT_EQ(ProcessaDadosEmv(lbMensagem), 0);
  EXPECT_TRUE(Logged("valor=6100 troco=5000 cartao=16 itens=31")) << File("pinpad.log");
}

TEST_F(EmvStepsTest, ChipDataForTheHost) {
  EXPECT_EQ(ObtemDadosEmvEx(), 0);  // a sale without a pinpad goes on
  Open("cartao ; cartao tipo=00");
  LeCartao();
  EXPECT_EQ(ObtemDadosEmvEx(), 0);
  EXPECT_TRUE(LeCampo(KALVOR_DADOS_EMV).starts_with("DPCHIP:07"));
  std::string registros;
  EXPECT_EQ(ObtemDadosVisa(0, "", registros), 0);
  EXPECT_NE(registros.find(std::string("\0"
                                       "055:",
                5)),
      std::string::npos);
  LeCartao();
  EXPECT_EQ(ObtemDadosEmvEx(), 0);
  EXPECT_EQ(LeCampo(KALVOR_DADOS_EMV), "");
}

TEST_F(EmvStepsTest, TheLastWordForANetworkWithRecordsOfItsOwn) {
  Open("chip2 ; chip2 ; cartao");
  LeCartao();
  EXPECT_EQ(FinalizaProcessoVisa(lbMensagem), -1);  // the host sent no record for the card
  EXPECT_EQ(lbMensagem.Caption, Msg(1060));
  LeCartao();
  Grava({{20033, "R1100"}, {20143, "0001"}});
  EXPECT_EQ(FinalizaProcessoVisa(lbMensagem), 0);
  Grava(20033, "R1105");
  EXPECT_EQ(FinalizaProcessoVisa(lbMensagem), 14);
  Grava(KALVOR_PROCESSA_CARTAO, "0");
  EXPECT_EQ(FinalizaProcessoVisa(lbMensagem), 0);
}

TEST_F(EmvStepsTest, SmallServices) {
  int tipo = 0;
  std::string capacidades;
  EXPECT_EQ(ObtemAplicacaoSelecionadaPinpad(tipo), 18);  // an older library lacks this
  EXPECT_NE(outside.audit.find("Função PPObtemTipoAplicacaoSelecionadaPinpad Nula"_w), std::string::npos);
  EXPECT_EQ(GravaDadosTrocaDeParametrosPinpad("069F3303E060C8"), -1);
  Open("cartao app=2");
  LeCartao();
  EXPECT_EQ(ObtemAplicacaoSelecionadaPinpad(tipo), 0);
  EXPECT_EQ(tipo, 2);
  EXPECT_EQ(ObtemParamTerminalCapabilities(capacidades), 0);
  EXPECT_EQ(capacidades, "E0F0C8");
  EXPECT_EQ(GravaDadosTrocaDeParametrosPinpad("069F3303E060C8"), 0);
  EXPECT_EQ(GravaCamposLibEmv("DADOS"), 0);
}

}  // namespace pinpad
