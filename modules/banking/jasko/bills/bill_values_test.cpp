#include "modules/banking/jasko/bills/bill_values.h"

#include "fakes/fakes.h"

namespace jasko {

struct TFrmValores : TFrmColetaCampo_Mod {
  ValoresDaConta valores{pnCaptura};
};
struct BillValuesTest : fakes::FormTest {
  std::string Confirmed() {
    EXPECT_EQ(form->ShowModal(), mrOk);
    auto d = valores.Documento();
    return Formata("%d = %d + %d - %d %s", {d.total, d.valor, d.acrescimos, d.desconto, d.vencimento});
  }
  TJaskoMain modulo;
  FormPtr<TFrmValores> form = CreateForm<TFrmValores>();
  ValoresDaConta& valores = form->valores;
};
constexpr auto kDiffer = "Os valores informados estão incorretos,\n\rinforme-os novamente"_w;

TEST_F(BillValuesTest, TypedTwice) {
  valores.edValor.Segue(kDuasVezes);
  valores.edVencimento.Segue(kDuasVezes);
  op.Types("100\r").Sees("Informe novamente o Valor").Types("101\r").Answers(kDiffer).Types("200\r200\r");
  op.Types("31022024\r\r").Answers(Msg(787)).Types("20062024\r\r").Sees("Informe novamente o Vencimento");
  op.Types("21062024\r\r").Answers("As datas informadas estão incorretas,\n\rinforme-as novamente"_w);
  op.Types("20062024\r\r20062024\r\r");
  EXPECT_EQ(Confirmed(), "200 = 200 + 0 - 0 20062024");
}
TEST_F(BillValuesTest, TheSecondTimeCannotBeSkipped) {
  valores.edValor.Segue(kMostrado, "500");
  valores.edAcrescimos.Segue(kDuasVezes);
  op.Types("30").Does([this] { form->btConfirma.Click(); }).Sees("Informe novamente os acr").Types("30\r\r");
  EXPECT_EQ(Confirmed(), "530 = 500 + 30 - 0 ");
}
TEST_F(BillValuesTest, TheDiscountAsAShare) {
  valores.edValor.Segue(kMostrado, "2005");
  valores.edDesconto.Segue(kAlteravel);
  op.Types("2006\r").Answers("O valor de Descontos excede o Valor Original,\ninforme novamente.");
  op.Types("\r100,01\r").Answers("A porcentagem de Descontos excede 100%,\ninforme novamente.").Types("10.0\r\r");
  EXPECT_EQ(Confirmed(), "1804 = 2005 + 0 - 201 ");
}
TEST_F(BillValuesTest, TheDiscountAsAnAmountIsNotRounded) {
  valores.edValor.Segue(kMostrado, "3000000");
  valores.edDesconto.Segue(kAlteravel);
  op.Types("1000000\r").Sees("33,33").Types("\r");
  EXPECT_EQ(Confirmed(), "2000000 = 3000000 + 0 - 1000000 ");
}

}  // namespace jasko
