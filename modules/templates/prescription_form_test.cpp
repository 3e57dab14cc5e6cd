#include "modules/templates/prescription_form.h"

#include "fakes/fakes.h"
#include "modules/templates/item_list.h"

namespace modelo {
namespace {

struct PrescriptionTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};

  static std::string Campos(std::initializer_list<unsigned> campos, unsigned item = 0) {
    std::string texto;
    for (auto campo : campos) texto += LeCampo(campo, item) + "|";
    return texto;
  }
  static std::string Item(unsigned item) {
    return Campos({DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_QTD_RECEITA, DORSEL_PRODUTO_QTD,
                      DORSEL_PRODUTO_VALOR, DORSEL_RECEITA_DADOS, KALVOR_DADOS_CAPTURADOS},
        item);
  }
  static std::string Cabecalho() {
    return Campos({DORSEL_EXISTE_RECEITA, DORSEL_DATA_RECEITA, KALVOR_DATA_RECEITA, DORSEL_CRM, KALVOR_CRM_RECEITA,
        DORSEL_UF, DORSEL_QTD_PRODUTOS});
  }
  static void DoPos(unsigned itens) {
    for (unsigned i = 0; i < itens; ++i) {
      Grava(DORSEL_PRODUTO_CODIGO, i + 1, i);
      Grava(DORSEL_PRODUTO_NOME, "sal;fino", i);
      Grava(DORSEL_PRODUTO_VALOR, "1250", i);
    }
  }
};

TEST_F(PrescriptionTest, NoTypedSignSplitsTheHostsItems) {
  Grava(KALVOR_SERVICO_5, "RMED:1;CRM:1;PROD:1;");
  op.Types("12;3,4\rsp\r21\r").Answers(Msg(1522)).Types("2\r");
  op.Types("a-z; 0,5mg\r789\r2\r0\r\r").Answers(Msg(1309)).Types("1250\r\rsal\r790\r1\r300\r\r\r");
  EXPECT_EQ(FrmCapturaReceita_Mod(ExisteReceita::kDizOHost), 2);
  EXPECT_EQ(Cabecalho(), "1|||1234||SP||");
  EXPECT_EQ(Item(0), "789|A-Z 0,5MG||2|1250||;|");
  EXPECT_EQ(Item(1), "790|SAL||1|300|||");
}
TEST_F(PrescriptionTest, OfALongListFromThePosTwentyAreLeft) {
  Grava(KALVOR_SERVICO_5, "PROD:1;");
  DoPos(21);
  op.Answers(Msg(1520)).Types("\r");
  EXPECT_EQ(FrmCapturaReceita_Mod(ExisteReceita::kDizOHost), 20);
  EXPECT_EQ(Cabecalho(), "0|||||||");
  EXPECT_EQ(Item(19), "20|sal fino|||1250|||");
  EXPECT_EQ(Item(20), "|||||||");
}
TEST_F(PrescriptionTest, NoPrescriptionClosesTheRestAndSendsNoEmptyItem) {
  Grava({{KALVOR_SERVICO_5, "RMED:1;CRM:1;PROD:1;"}, {DORSEL_CRM, "77"}});
  op.Sees("Confirma  (disabled)").Types("\rrj\r3\rsal\r790\r1\r300\r\r");
  op.Types("\t\t\t\t\t\t\t2").Sees("Inclui  (disabled)").Types("\r\r");
  EXPECT_EQ(FrmCapturaReceita_Mod(ExisteReceita::kDizOBalcao), 1);
  EXPECT_EQ(Cabecalho(), "0|||77|77|RJ||");
}

TEST_F(PrescriptionTest, TheFixedFormChecksItsHeadBeforeAnItem) {
  Grava(KALVOR_SERVICO_5, "DT_RCT:1;CRM:1;");
  op.Types("16062024\r\rxx\r1\r").Answers(Msg(1307)).Types("123\r\r\r").Answers("Sigla do Estado");
  op.Types("sp\r31\r").Answers(Formata(Msg(1312), {1, 30})).Types("1\r789\r").Clicks("Inclui").Answers(Msg(787));
  op.Types("05032024\r").Clicks("Inclui").Answers(Msg(1309)).Types("12345\r").Clicks("Inclui").Answers(Msg(1521));
  op.Types("sal\r3\r0\r\rs\r\r").Answers("Quantidade Vendida").Types("2\r\r\r\r\r");
  EXPECT_EQ(FrmCapturaReceitaEstatica_Mod(), 1);
  EXPECT_EQ(Cabecalho(), "|050324|DT_RCT:050324|123|CRM:123|SP|1|");
  EXPECT_EQ(Item(0), "789|SAL|3|2|12345|S||");
}
TEST_F(PrescriptionTest, TheFixedFormMayGoWithoutMedicines) {
  Grava(DORSEL_DATA_RECEITA, "2012");
  op.Sees("20/12/2023").Clicks("Confirma");
  EXPECT_EQ(FrmCapturaReceitaEstatica_Mod(), 0);
  EXPECT_EQ(Cabecalho(), "|201223|DT_RCT:201223||CRM:||0|");
}
TEST_F(PrescriptionTest, GivingUpWritesNothing) {
  op.Types("05032024\r1\r789\rsal\r1\r1\r100\rn\r\r").Clicks("Cancela");
  EXPECT_EQ(FrmCapturaReceitaEstatica_Mod(), std::nullopt);
  EXPECT_EQ(Cabecalho() + Item(0), "||||||||||||||");
}

TEST_F(PrescriptionTest, TheHostChoosesTheEditsAndThePriceKeepsItsDecimals) {
  Grava(KALVOR_SERVICO_5,
      "PRODQ:2;LPERG:1028,Preco:,0,1,9,N3#7,Placa:,1,1,7,A#1026,EAN:,0,13,13,N#4013,Receita:,0,1,1,N#1025,Nome:,0,1,4,"
      "A;");
  op.Types("\r3\r")
      .Answers(Formata(Msg(1312), {1, 2}))
      .Types("1\r")
      .Sees("Informe EAN")
      .Clicks("Inclui")
      .Answers(Msg(26));
  op.Types("12345\r")
      .Sees("12,345")
      .Clicks("Inclui")
      .Answers(Msg(1147))
      .Types("7x8\rb#12 forte\r\r\r")
      .Sees("12,345")
      .Types("\r");
  EXPECT_EQ(FrmCapturaPerguntasReceita_Mod(), 1);
  EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTA_4), "12345");
  EXPECT_EQ(Item(0), "78|B12|||1234|||") << "the POS hears cents";
}
TEST_F(PrescriptionTest, AHostWithoutALimitGetsOnlyTheHead) {
  Grava(KALVOR_SERVICO_5, "CRM:1;LPERG:#,,#1028;");
  DoPos(1);
  op.Types("\r5\r\r\r").Answers(Msg(787)).Types("15062024\r\r\r\r").Answers("Sigla do Estado").Types("sp\r\r");
  EXPECT_EQ(FrmCapturaPerguntasReceita_Mod(), 0);
  EXPECT_EQ(Cabecalho(), "|150624|DT_RCT:150624|5|CRM:5|SP|0|");
}

}  // namespace
}  // namespace modelo
