#include "fakes/fakes.h"
#include "modules/generic/generico.h"

namespace generico {

using HostServicesTest = fakes::FormTest;

TEST_F(HostServicesTest, OnlyFilledColumnsOfASaleAreTaken) {
  constexpr std::pair<unsigned, const char*> kEsperado[] = {{DORSEL_NUM_PARCELAS, "03"},
      {DORSEL_VALOR_ENTRADA, "15000"}, {DORSEL_VALOR_JUROS, "9"}, {DORSEL_DATA_PREDATADO, "15072024"},
      {DORSEL_RECEITA_BRUTA, "1"}, {1295, ""}, {1292, ""}, {1293, ""}, {1294, "700"}};
  Grava({{DORSEL_VALOR_JUROS, 9},
      {KALVOR_SERVICO_A_DADOS, "0300000015000000001507202400000000001           000000000000700"}});
  TrataServicoA();
  EXPECT_EQ(LeCampo(DORSEL_NUM_PARCELAS), "");  // the reply had no such service
  Grava(KALVOR_SERVICO_A, 1);
  TrataServicoA();
  for (auto [campo, valor] : kEsperado) EXPECT_EQ(LeCampo(campo), valor) << campo;
}

TEST_F(HostServicesTest, TheQuestionsOfATransactionAreAskedWithThoseOfTheCard) {
  Grava(
      {{KALVOR_SERVICO_5, "TDEB:1;"}, {KALVOR_SERVICO_Q031, "031114PERG:01,Apolice,0,1,9<#>045LPERG:02,Data,0,1,8,N"}});
  VerificaSalvaPergQ031Servico5("114");
  EXPECT_EQ(VerificaServico5String("PERG:") + LeCampo(10399), "01,Apolice,0,1,91");
  VerificaSalvaPergQ031Servico5("045");
  EXPECT_EQ(VerificaServico5String("LPERG:") + LeCampo(10399), "02,Data,0,1,8,N");
  EXPECT_TRUE(VerificaServico5("TDEB:"));
}

}  // namespace generico
