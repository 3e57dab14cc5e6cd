#include "modules/generic/credit_sale.h"

#include "fakes/fakes.h"

namespace generico {

constexpr unsigned kServico4 = 20004;

struct CreditSaleTest : fakes::FormTest {
  CreditSaleTest() { Pede({}); }
  static void Pede(std::initializer_list<std::pair<unsigned, Valor>> campos) {
    world = {};
    PresetaResposta();
    Grava({{KALVOR_FUNCAO, 3}, {KALVOR_TIPO_VENDA, 0}, {DORSEL_VALOR_TOTAL, 9000}});
    Grava(campos);
  }
  static std::string Plano() {  // as the host is told: financing, kind and number of instalments
    return LeCampo(KALVOR_TIPO_FINANCIAMENTO) + " " + LeCampo(DORSEL_TIPO_PARCELAMENTO) + " " +
           LeCampo(DORSEL_NUM_PARCELAS);
  }
  TGenericoMain modulo;
};

TEST_F(CreditSaleTest, TheHostIsToldHowTheSaleIsFinanced) {
  const struct {
    Tela* tela;
    const char *servico4, *entrada, *plano, *planoPorDocumento;
  } cases[] = {
      {FrmVis_Crd, "2", "", "16 16 1", "16 16 1"},
      {FrmVis_Crd, "", "", " 0 1", " 0 1"},
      {FrmVis_Crd_SJuros, "", "", "4 0 1", "24 0 1"},
      {FrmVis_Crd_CJuros, "1", "", "3 0 1", "24 0 1"},
      {FrmVisResgatePontos_Crd, "12", "", "11  1", "11  1"},
      {FrmEst_CrdPar, "", "", "4 0 3", "4 0 3"},
      {FrmEst_CrdPar, "", "1000", "7 0 3", "7 0 3"},
      {FrmEst_CrdPar, "21", nullptr, "16 16 3", "16 16 3"},
      {FrmEstSEnt_CrdPar, "54", "", "54 0 3", "54 0 3"},
      {FrmAdmEst_CrdPar, "31", "1000", " 0 3", "24 0 3"},
      {FrmCpr_AdmCrdPar, "", "", "3 1 3", "24 1 3"},
      {FrmCpr_AdmCrdPar, "", "1000", "6 1 3", "6 1 3"},
      {FrmCpr_AdmCrdPar, "3", "1000", "17 17 3", "17 17 3"},
      {FrmCprSEnt_AdmCrdPar, "55", "", "55 1 3", "24 1 3"},
      {FrmCred_CrdCrediario, "82", "", "17 2 3", "17 2 3"},
  };
  for (auto& c : cases)
    for (bool porDocumento : {false, true}) {
      Pede({{kServico4, c.servico4}, {KALVOR_VALOR_ENTRADA_MINIMO, 1}, {DORSEL_DOCUMENTO_CLIENTE, int(porDocumento)}});
      bool parcelado = std::string(c.plano).ends_with('3');
      if (parcelado) op.Types("3\r");
      if (parcelado && c.entrada) op.Types(std::string(c.entrada) + "\r");
      if (parcelado) op.Types("\r");
      EXPECT_EQ(c.tela(nullptr), mrOk);
      EXPECT_EQ(Plano(), porDocumento ? c.planoPorDocumento : c.plano);
    }
}

}  // namespace generico
