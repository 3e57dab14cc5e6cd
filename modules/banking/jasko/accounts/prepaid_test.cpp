#include "modules/banking/jasko/accounts/prepaid.h"

#include "fakes/fakes.h"
#include "modules/banking/jasko/test_records.h"

namespace jasko {

struct PrepaidDisplayTest : fakes::FormTest {
  TJaskoMain modulo;
};

TEST_F(PrepaidDisplayTest, ShowsTheClosedLinesOfARecord) {
  Grava(KALVOR_REGISTROS_SERVICO, "MUM@DOIS@RESTO");
  op.Sees("UM \nDOIS ").Does([] { EXPECT_EQ(Operator::Screen().find("RESTO"), std::string::npos); }).Clicks("Continua");
  ImprimeConsultaCartaoPrePago("");
}
TEST_F(PrepaidDisplayTest, APlanHidesTheMiddleOfTheCard) {
  Grava({{KALVOR_TRILHA_2, "6000111122229999=2812"},
      {KALVOR_CUPOM_CONSULTA, jasko_test::Record("00000100000000000", {{48, "09030150000000345000"}})}});
  op.Sees("600011-******-9999")
      .Sees("12/28")
      .Sees("      03            0,02 %                 34,50 ")
      .Clicks("Continua");
  ImprimeConsultaCartaoPrePago("");
}

}  // namespace jasko
