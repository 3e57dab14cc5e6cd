#include "modules/templates/typed_grid.h"

#include "fakes/fakes.h"
#include "modules/templates/confirm.h"

namespace modelo {
namespace {

struct TFrmGrade : TFrmColetaCampo_Mod<TFrmMod> {
  GradeDigitada grade{pnCaptura, {{"Cheque", 64, "000000"}, kColunaValor}, 2};
  bool ValidaCamposForm() override { return grade.VerificaLinhas() && grade.VerificaSoma(grade.Soma(), "25,50", 2); }
};
struct TypedGridTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", ""};
  FormPtr<TFrmGrade> form = CreateForm<TFrmGrade>();
};

TEST_F(TypedGridTest, ARefusalLeavesTheCursorOnTheCellToTypeAgain) {
  form->grade.recusaValorZero = true;
  op.Types("\r\r").Answers("Cheque 1 não foi preenchida."_w).Types("7\r\r").Answers("corretamente");
  op.Types("8\r0\r").Answers("cheque 1 informado").Types("10.,00\r9\r1500\r\r").Answers(Msg(1182));
  op.Types("1050\r").Clicks("Confirma");
  EXPECT_EQ(form->ShowModal(), mrOk);
  EXPECT_EQ(form->grade.Text(), "N.|Cheque|Valor|\n1|8|10,50|\n2|9|15,00|\n");
}
TEST_F(TypedGridTest, ALockedCellStaysAndAProposalIsTypedOver) {
  form->grade.Trava(1, 1, "41");
  form->grade.aoFimDaLinha = [&](int linha) { return form->grade.Cell(1, linha + 1) = "42", true; };
  op.Types("5\b\r1000\r").Sees("42").Types("77\r1550\r\r");
  EXPECT_EQ(form->ShowModal(), mrOk);
  EXPECT_EQ(form->grade.Valor(1, 1) + " " + form->grade.Valor(1, 2), "41 77");
}

}  // namespace
}  // namespace modelo
