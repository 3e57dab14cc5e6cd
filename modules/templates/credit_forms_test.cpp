#include "modules/templates/credit_forms.h"

#include "fakes/fakes.h"
#include "modules/templates/document_edit.h"
#include "modules/templates/extra_data.h"

namespace {
using namespace modelo;

constexpr TDescritorTransacao TrnCompra{
    56, MERCADORIA, {KALVOR_TIPO_FINANCIAMENTO, DORSEL_TIPO_PARCELAMENTO, DORSEL_NUM_PARCELAS, DORSEL_VALOR_ENTRADA}};

struct TFrmCrd_Trn : TFrmTaxa_Trn<TFrmTrn_Mod<TFrmMod>> {
  TFrmCrd_Trn() { pDescritorTrn = TrnCompra; }
};
struct TFrmCompleto_Crd : TFrmCrd_Trn {
  CodPreAutorizacao edCodPreAutorizacao{pnCaptura};
  CodigoPlano edCodigoPlano{pnCaptura};
  ValorSaque edValorSaque{pnCaptura};
  Documento documento{pnCaptura};
  DadosAdicionais edDadosAdicionais{pnCaptura};
  DataEmbarque edDtEmbarque{pnCaptura};
  TFrmCompleto_Crd() { edValorSaque.Permite(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA); }
};

struct CreditTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};
};

TEST_F(CreditTest, TheHostIsToldTheKindOfSale) {
  const struct {
    Tela* tela;
    const char *minimo, *digitado, *mensagem;
  } cases[] = {
      {CriaExecutaForm<TFrmVis_Crd<TFrmCrd_Trn>>, "1", "", "56:4|0|1||"},
      {CriaExecutaForm<TFrmEst_CrdPar<TFrmCrd_Trn>>, "0", "3\r\r", "56:4|0|3|0|"},
      {CriaExecutaForm<TFrmEst_CrdPar<TFrmCrd_Trn>>, "1", "3\r1000\r\r", "56:7|0|3|1000|"},
      {CriaExecutaForm<TFrmCpr_AdmCrdPar<TFrmCrd_Trn>>, "1", "3\r\r\r", "56:3|1|3|0|"},
      {CriaExecutaForm<TFrmCpr_AdmCrdPar<TFrmCrd_Trn>>, "1", "3\r1000\r\r", "56:6|1|3|1000|"},
  };
  for (auto& c : cases) {
    world = {};
    Grava({{DORSEL_VALOR_TOTAL, 9000}, {KALVOR_PEDE_ENTRADA, c.minimo}});
    op.Types(c.digitado);
    EXPECT_EQ(c.tela(nullptr), mrOk);
    EXPECT_EQ(world.messages, std::vector<std::string>{c.mensagem});
  }
}
TEST_F(CreditTest, NobodyPaysMoreAtOnceThanTheSaleCosts) {
  Grava(KALVOR_PEDE_ENTRADA, "1");
  op.Types("9000\r3\r9500\r\r").Answers(Msg(800)).Types("9000\r\r");
  EXPECT_EQ((CriaExecutaForm<TFrmEst_CrdPar<TFrmCrd_Trn>>()), mrOk);
  EXPECT_EQ(world.messages, std::vector<std::string>{"56:7|0|3|9000|"});
}
TEST_F(CreditTest, ADownPaymentGoesWhereTheMessageHasARow) {
  Grava({{DORSEL_VALOR_TOTAL, 9000}, {KALVOR_SERVICO_5, "VLENT:1;"}});
  op.Types("3\r1000\r\r");
  EXPECT_EQ((CriaExecutaForm<TFrmEst_CrdPar<TFrmCrd_Trn>>()), mrOk);
  EXPECT_EQ(world.messages, std::vector<std::string>{"56:4|0|3|1000|"});
}
TEST_F(CreditTest, ANumberOfInstalmentsThatPosOrHostHaveFixedCannotBeChanged) {
  for (unsigned quem : {DORSEL_NUM_PARCELAS, KALVOR_PARAMETROS_PARCELAMENTO}) {
    world = {};
    Grava({{DORSEL_VALOR_TOTAL, 9000}, {quem, 15}, {KALVOR_NUM_MAX_PARCELAS, 12}});
    if (quem != DORSEL_NUM_PARCELAS) Grava(KALVOR_SERVICO_5, "PCNF:0;");
    op.Answers(Msg(320)).Sees("15  (disabled)").Types("2\r").Answers(Msg(320)).Types("9");
    EXPECT_EQ((CriaExecutaForm<TFrmEst_CrdPar<TFrmCrd_Trn>>()), mrCancel);
    EXPECT_TRUE(world.messages.empty());
  }
}
struct TFrmCorrigivel_Crd : TFrmCrd_Trn {
  TFrmCorrigivel_Crd() { edValor.reabre = true; }
};
TEST_F(CreditTest, ANetworkMayLetTheOperatorCorrectWhatThePosSent) {
  Grava(DORSEL_VALOR_TOTAL, "0");
  op.Answers(Msg(790)).Types("500\r\r");
  EXPECT_EQ(CriaExecutaForm<TFrmVis_Crd<TFrmCorrigivel_Crd>>(), mrOk);
  EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL), "500");
}

TEST_F(CreditTest, OnlyWhatIsAskedIsShownAndSent) {
  Grava({{DORSEL_VALOR_TOTAL, 9000}, {DORSEL_CODIGO_PLANO, 3}, {DORSEL_CPF_CNPJ, "x"}, {KALVOR_VALOR_SAQUE, "T:1"}});
  EXPECT_EQ(CriaExecutaForm<TFrmCompleto_Crd>(), mrOk);  // nothing to type
  for (auto campo : {DORSEL_CODIGO_PLANO, DORSEL_CPF_CNPJ, KALVOR_VALOR_SAQUE}) EXPECT_EQ(LeCampo(campo), "") << campo;

  world = {};
  Grava({{DORSEL_VALOR_TOTAL, 9000}, {KALVOR_TRANSACOES_HABILITADAS_CARTAO, "2"},
      {KALVOR_SERVICO_5, "CPRE:1;CPLANO:1;DOC:1;DADOSADIC:1,TMAX=3;DATAEMB:1;"}});
  op.Types("123\r\r\r1\r12345678900\rabcd\r16062024\r\r").Answers(Msg(812));
  op.Types("12\r1250\r").Clicks("Confirma").Answers(Msg(803)).Types("12345678909\r").Clicks("Confirma");
  EXPECT_EQ(CriaExecutaForm<TFrmCompleto_Crd>(), mrOk);
  EXPECT_EQ(LeCampo(KALVOR_COD_AUTORIZACAO), "CAUT:123");
  EXPECT_EQ(LeCampo(DORSEL_CODIGO_PLANO), "00012");
  EXPECT_EQ(LeCampo(KALVOR_VALOR_SAQUE), "1250");
  EXPECT_EQ(LeCampo(DORSEL_CPF_CNPJ), "12345678909");
  EXPECT_EQ(LeCampo(KALVOR_DADOS_ADICIONAIS), "abc");
  EXPECT_EQ(LeCampo(KALVOR_DATA_EMBARQUE), "16062024");
}
TEST_F(CreditTest, TheBoardingDateIsAskedWhenTheHostWantsIt) {
  Grava({{DORSEL_VALOR_TOTAL, 9000}, {DORSEL_DATA_EMBARQUE, "20122024"}});
  EXPECT_EQ(CriaExecutaForm<TFrmCompleto_Crd>(), mrOk);
  EXPECT_EQ(LeCampo(DORSEL_DATA_EMBARQUE), "");

  Grava({{KALVOR_SERVICO_5, "DATAEMB:1"}, {DORSEL_DATA_EMBARQUE, "20122024"}});
  op.Sees("20/12/2024").Types("14062024\r\r").Answers(Msg(787)).Types("15062024\r\r");  // today will do
  EXPECT_EQ(CriaExecutaForm<TFrmCompleto_Crd>(), mrOk);
  EXPECT_EQ(LeCampo(KALVOR_DATA_EMBARQUE), "15062024");
}
TEST_F(CreditTest, TheDocumentOfThePosIsCheckedAndSent) {
  Grava({{DORSEL_VALOR_TOTAL, 9000}, {KALVOR_SERVICO_5, "DOC:1;"}, {DORSEL_CPF_CNPJ, "11222333000181"}});
  op.Sees("11222333000181").Types("\r\r");
  EXPECT_EQ(CriaExecutaForm<TFrmCompleto_Crd>(), mrOk);
  EXPECT_EQ(LeCampo(DORSEL_CPF_CNPJ), "11222333000181");
}

TEST_F(CreditTest, AMenuOffersWhatTheRequestLeavesOpen) {
  const struct { const char *parcelas, *oferecidas; } cases[] = {{"", "1111"}, {"1", "1000"}, {"3", "0111"}};
  for (auto& c : cases) {
    Grava(DORSEL_NUM_PARCELAS, c.parcelas);
    std::string oferecidas;
    for (bool b : {CreditoHabilitado(Rota::vista), CreditoHabilitado(Rota::loja),
             CreditoHabilitado(Rota::administradora), ConsultaParcelasHabilitada()})
      oferecidas += b ? '1' : '0';
    EXPECT_EQ(oferecidas, c.oferecidas) << c.parcelas;
  }
}

}  // namespace
