#include "modules/pharmacy/hobra/hobra.h"

#include "fakes/fakes.h"

namespace hobra {

struct HobraTest : fakes::FormTest {
  static void Pede(int operacao, std::initializer_list<std::pair<unsigned, Valor>> campos = {}) {
    world = {};
    Grava(DORSEL_OPERACAO, operacao);
    Grava(campos);
  }
  THobraMain modulo;
};

TEST_F(HobraTest, WhoAnswersThePosClosesTheMenu) {
  Pede(1, {{DORSEL_TIPO_ENTRADA_PBM, 2}});
  world.results["LerCartao"] = -1;
  EXPECT_EQ(FrmHobraFidelize_Mnu(nullptr), mrOk);
  EXPECT_TRUE(world.Did("answer 255 Finalizado pelo Operador"));

  for (int operacao : {1, 3}) {
    Pede(operacao);
    op.Clicks("Retorna");
    EXPECT_EQ(FrmHobraFarmaseg_Mnu(nullptr), mrOk);
    EXPECT_TRUE(world.Did("answer 255 Finalizado pelo Operador"));
  }
}
TEST_F(HobraTest, ACancellationNeedsAnAdministrator) {
  for (auto* menu : {FrmHobraFidelize_Mnu, FrmHobraDrogaRaia_Mnu, FrmHobraFarmaseg_Mnu, FrmHobraGGS_Mnu}) {
    Pede(3);
    world.results["ValidarOperador"] = -1;
    if (menu != FrmHobraFidelize_Mnu) op.Does([] { Delay(50); }).Clicks("Encerra");
    menu(nullptr);
    EXPECT_TRUE(world.answered);
    EXPECT_TRUE(world.messages.empty());
  }
}
TEST_F(HobraTest, AWrongValueOfThePosLeavesOnlyTheWayBack) {
  const struct {
    Tela* menu;
    unsigned campo;
    const char* valor;
    int mensagem;
  } cases[] = {
      {FrmHobraGoldenFarma_Mnu, DORSEL_VALOR_TOTAL, "0", 790},
      {FrmHobraGGS_Mnu, DORSEL_DATA_TRANSACAO, "16062024", 787},
      {FrmHobraDrogaRaia_Mnu, DORSEL_DATA_TRANSACAO, "31022024", 787},
  };
  for (auto& [menu, campo, valor, mensagem] : cases) {
    Pede(
        3, {{DORSEL_VALOR_TOTAL, 100}, {DORSEL_NUM_DOCUMENTO, 7}, {DORSEL_DATA_TRANSACAO, "14062024"}, {campo, valor}});
    op.Answers(Msg(mensagem)).Clicks("Confirma").Answers(Msg(mensagem)).Clicks("Retorna").Clicks("Encerra");
    menu(nullptr);
    EXPECT_TRUE(world.messages.empty());
  }
}
TEST_F(HobraTest, ThePinIsAskedBeforeTheListButNotForASimpleCancellation) {
  Pede(2, {{DORSEL_COD_AUTORIZACAO_PBM, 77}, {DORSEL_QTD_PRODUTOS, 1}});
  world.results["LerSenha"] = -1;
  EXPECT_EQ(FrmHobraGGS_Mnu(nullptr), mrOk);
  EXPECT_TRUE(world.messages.empty());

  Pede(3, {{DORSEL_NUM_DOCUMENTO, 7}, {DORSEL_DATA_TRANSACAO, "14062024"}});
  FrmHobraGGS_Mnu(nullptr);
  EXPECT_EQ(world.messages.size(), 1u);
  EXPECT_FALSE(world.Did("LerSenha"));
}
TEST_F(HobraTest, ARefusalBringsNoMedicines) {
  Pede(1, {{DORSEL_COD_AUTORIZACAO_PBM, 77}});
  world.replies = {[] { Grava({{DORSEL_STATUS_TRANSACAO, "05"}, {KALVOR_SERVICO_5, "PRODX:Id=1,Q=2;"}}); }};
  FrmHobraFidelize_Mnu(nullptr);
  EXPECT_EQ(Resultado(), 5);
  EXPECT_EQ(LeCampo(DORSEL_PRODUTO_CODIGO), "");
}
TEST_F(HobraTest, DrogaRaiaWithoutMedicinesAndSecondGroupTellsOnlyTheCustomer) {
  Pede(1, {{DORSEL_DADOS_CLIENTE_PBM, "X"}});
  world.replies = {[] {
    auto cliente = "069ABC" + Padr("MARIA", 90) + "D000000000111000000000222";
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {KALVOR_REGISTROS_Q, cliente + "00000001G1H111I111000000000333"}});
  }};
  FrmHobraDrogaRaia_Mnu(nullptr);
  EXPECT_EQ(LeCampo(DORSEL_NOME_CLIENTE), "MARIA");
  for (unsigned campo :
      {DORSEL_SALDO, DORSEL_QTD_MEDICAMENTOS, DORSEL_REGISTRO_69_QTD_GRUPO_3, DORSEL_REGISTRO_69_VALOR_FINAL})
    EXPECT_EQ(LeCampo(campo), "") << campo;
}

}  // namespace hobra
