#include "fakes/fakes.h"
#include "modules/generic/generico.h"

namespace generico {

struct DebitSaleTest : fakes::FormTest {
  static void Pede(std::initializer_list<std::pair<unsigned, Valor>> campos) {
    world = {};
    Grava({{KALVOR_TIPO_VENDA, 1}, {DORSEL_VALOR_TOTAL, 500}});
    Grava(campos);
  }
  TGenericoMain modulo;
};

TEST_F(DebitSaleTest, ADebitCardMayHaveTwoAccounts) {
  const struct {
    const char *contas, *teclas, *conta;
  } cases[] = {{"11", "2\r\r", "10"}, {"11", "\r\r", "01"}, {"1", "", "01"}, {"10", "", "10"}, {"5", "", ""}};
  for (auto& c : cases) {
    Pede({{KALVOR_SERVICO_5, std::string("TDEB:") + c.contas}});
    op.Types(c.teclas);
    EXPECT_EQ(FrmVis_Deb(nullptr), mrOk);
    EXPECT_EQ(LeCampo(DORSEL_TIPO_CONTA), c.conta) << c.contas;
  }
}
TEST_F(DebitSaleTest, FuelIsSoldWithItsQuantity) {
  Pede({{KALVOR_SERVICO_5, "LITR:1;KM:1"}, {DORSEL_CODIGO_PRODUTO, 7}, {DORSEL_LITROS, "10,500"}, {DORSEL_KM, 45210},
      {DORSEL_PLACA, "ABC"}});
  EXPECT_EQ(FrmVis_Deb(nullptr), mrOk);
  EXPECT_EQ(world.messages.at(0), "32:||500|||||||KM:45210|LITR:7,10500|");
}

}  // namespace generico
