#include "modules/templates/document_edit.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

constexpr TDescritorTransacao TrnCancelamento{
    54, CANCELAMENTO, {DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO, {DORSEL_CPF_CNPJ, "DOC:"}}};

struct TFrmCrd_Cnc : TFrmCncDocumento_Trn<TFrmTrn_Mod<TFrmMod>> {
  TFrmCrd_Cnc() { pDescritorTrn = TrnCancelamento; }
};

struct DocumentTest : fakes::FormTest {
  DocumentTest() { Grava(DORSEL_VALOR_TOTAL, 1250); }
  TModulo modulo{"Teste.bpl", "Teste - v"};
};

TEST_F(DocumentTest, ACancellationFindsTheSale) {
  op.Types("16062024\r0\r\r").Answers(Msg(787)).Types("15062024\r\r\r").Answers(Msg(846)).Types("77\r\r");
  EXPECT_EQ(CriaExecutaForm<TFrmCrd_Cnc>(), mrOk);
  EXPECT_EQ(world.messages, std::vector<std::string>{"54:77|15062024|"});
  EXPECT_FALSE(world.Did("LerSenha"));
}
TEST_F(DocumentTest, TheKindOfCustomerDecidesAboutTheDocument) {
  const struct {
    const char *pessoa, *doPos, *digitado, *enviado;
  } cases[] = {
      {"J", "", "11222333000181\r\r", "11222333000181"},  // the kind is fixed
      {"F", "", "12345678909\r\r", "12345678909"},
      {"", "11222333000181", "\r\r", "11222333000181"},
      {"", "", "1\r12345678909\r\r", "12345678909"},
  };
  for (auto& c : cases) {
    world.messages.clear();
    Grava({{DORSEL_TIPO_PESSOA, c.pessoa}, {DORSEL_CPF_CNPJ, c.doPos}, {KALVOR_SERVICO_5, "DOC:1;"},
        {DORSEL_NUM_DOCUMENTO, 77}, {DORSEL_DATA_TRANSACAO, "15062024"}, {DORSEL_IDENTIFICADO_POR_DOCUMENTO, 1}});
    op.Types(c.digitado);
    EXPECT_EQ(CriaExecutaForm<TFrmCrd_Cnc>(), mrOk);
    EXPECT_EQ(world.messages, std::vector<std::string>{std::string("54:77|15062024|DOC:") + c.enviado + "|"});
    EXPECT_TRUE(world.Did("LerSenha"));
  }
}

}  // namespace
