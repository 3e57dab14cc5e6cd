#include "fakes/fakes.h"
#include "modules/generic/generico.h"

namespace generico {

using HostServicesTest = fakes::FormTest;

TEST_F(HostServicesTest, TheQuestionsOfATransactionAreAskedWithThoseOfTheCard) {
  Grava(
      {{KALVOR_SERVICO_5, "TDEB:1;"}, {KALVOR_REGISTROS_Q, "031114PERG:01,Apolice,0,1,9<#>045LPERG:02,Data,0,1,8,N"}});
  VerificaSalvaPergQ031Servico5("114");
  EXPECT_EQ(VerificaServico5String("PERG:") + LeCampo(10399), "01,Apolice,0,1,91");
  VerificaSalvaPergQ031Servico5("045");
  EXPECT_EQ(VerificaServico5String("LPERG:") + LeCampo(10399), "02,Data,0,1,8,N");
  EXPECT_TRUE(VerificaServico5("TDEB:"));
}

}  // namespace generico
