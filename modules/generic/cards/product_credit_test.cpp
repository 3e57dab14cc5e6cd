#include "fakes/fakes.h"
#include "modules/generic/generico.h"

namespace generico {

using ProductCreditTest = fakes::FormTest;

TEST_F(ProductCreditTest, ARecordThatPromisesMoreThanItHolds) {
  TGenericoMain modulo;
  for (auto registro : {"A00199123456799PLANO", "A001021234567-1", "A001021234567"}) {
    world = {};
    Grava({{KALVOR_QTD_SERVICO_X, 5}, {KALVOR_REGISTROS_SERVICO, registro}});
    op.Types("2222\r\r");  // there is one product only
    FrmVenda_CreditoProduto(nullptr);
    EXPECT_NE(world.messages.at(0).find("|PRODC:1234567,,1|"), std::string::npos) << registro;
  }
}

}  // namespace generico
