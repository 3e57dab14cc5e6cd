/*
 * Runs the credit sale forms with a fake operator and reads the fields and the first message they
 * leave. Pede starts a case anew: it resets the world, stores a sale of 9000 and lays the case's
 * own fields over it. The fixture's constructor has done this once already, so a test with nothing
 * to add needs no call. Keys are queued before the form opens and must follow the order of its
 * fields, so a field that appears or vanishes shifts the keys behind it.
 */
#include "modules/generic/cards/credit_sale.h"

#include "fakes/fakes.h"

namespace generico {

constexpr unsigned kServico4 = 20004;

struct CreditSaleTest : fakes::FormTest {
  CreditSaleTest() { Pede({}); }
  static void Pede(std::initializer_list<std::pair<unsigned, Valor>> campos) {
    world = {};
    PresetaRecusa();
    Grava({{KALVOR_FUNCAO, 3}, {KALVOR_TIPO_VENDA, 0}, {DORSEL_VALOR_TOTAL, 9000}});
    Grava(campos);
  }
  static std::string Plano() {  // as the host is told: financing, kind and number of instalments
    return LeCampo(KALVOR_TIPO_FINANCIAMENTO) + " " + LeCampo(DORSEL_TIPO_PARCELAMENTO) + " " +
           LeCampo(DORSEL_NUM_PARCELAS);
  }
  TGenericoMain modulo;
};

// Each row runs twice, the second time with a customer known by his document. Financing then
// becomes 24 in some rows, as in "4 0 1" and "24 0 1", while kind and number of instalments stay.
// For entrada, an empty text means Enter on the open field, and nullptr means that the field is
// not shown and gets no key.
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
      Pede({{kServico4, c.servico4}, {KALVOR_PEDE_ENTRADA, 1}, {DORSEL_IDENTIFICADO_POR_DOCUMENTO, int(porDocumento)}});
      // The rows in instalments are sold in 3, so the last digit of the expected plan tells them
      // from sales at once. A row with another number would get no keys here.
      bool parcelado = std::string(c.plano).ends_with('3');
      if (parcelado) op.Types("3\r");
      if (parcelado && c.entrada) op.Types(std::string(c.entrada) + "\r");
      if (parcelado) op.Types("\r");
      EXPECT_EQ(c.tela(nullptr), mrOk);
      EXPECT_EQ(Plano(), porDocumento ? c.planoPorDocumento : c.plano);
    }
}

// Every item of the host's settings at once, and each item of the message in its place
TEST_F(CreditSaleTest, WhatTheHostAsksForGoesOutWithTheSale) {
  Pede({{KALVOR_SERVICO_5, "CPRE:1;CPLANO:1;RMED:1;CRM:1;DOC:1;DADOSADIC:1;DATAEMB:1;CICLOS:1;CMAT:1;TPAG:1;VLENT:1;"},
      {KALVOR_CARTAO, "4111"}, {KALVOR_TIPO_OPERACAO_CARTAO, "24"}, {kItemBUFL, "antiga"}});
  // The field for the CRM refuses semicolons, so "98;76" becomes 9876. XX has two letters but is
  // no state, hence the refusal 1563 and the SP typed after it. Other entries change on their way
  // out: plan 12 becomes 00012, product 7 becomes 0007 and the date 16062024 becomes 20240616.
  op.Types("123\r12\r2\r").Types("98;76\rXX\r1\r12345678909\rnota\r16062024\r2\r7\r3\r1000\r2\r\r");
  op.Answers(Msg(1563)).Types("SP").Clicks("Confirma");
  EXPECT_EQ(FrmCpr_AdmCrdPar(nullptr), mrOk);
  EXPECT_EQ(world.messages.at(0),
      "56:||2|3|4111|9000|3|||0||||CAUT:123|CPLANO:00012|RMED:1||DOC:12345678909||||DADOSADIC:nota||"
      "DATAEMB:20240616|CICLOS:2|CMAT:0007|TPAG:0|VLENT:1000|");
  // The prescriber is stored but absent from the message, because only the layout with products
  // has a row for him. The old BUFL item is gone, as the host did not ask for it.
  EXPECT_EQ(LeCampo(DORSEL_CRM) + LeCampo(DORSEL_UF) + LeCampo(kItemBUFL), "9876SP");
}

TEST_F(CreditSaleTest, WhatThePosSentIsNotAskedAgain) {
  // The third digit of CICLOS:0110 belongs to the administrator's sale, so the 4 sent by the POS
  // goes out.
  Pede({{KALVOR_SERVICO_5, "RMED:1;CRM:1;CICLOS:0110;TPAG:1;"}, {DORSEL_EXISTE_RECEITA, 1}, {DORSEL_CRM, 77},
      {DORSEL_FORMA_PAGAMENTO_FATURA, 1}, {DORSEL_CICLOS, 4}, {DORSEL_NUM_PARCELAS, 3}, {DORSEL_VALOR_ENTRADA, 500}});
  op.Sees("Crediário com Cheque"_w).Types("\r\r");  // the state of the prescriber alone is missing
  EXPECT_EQ(FrmCpr_AdmCrdPar(nullptr), mrOk);
  EXPECT_EQ(world.messages.at(0), "56:|||3||9000|3|||0|500||||RMED:1||||||CICLOS:4|TPAG:1|");
}

TEST_F(CreditSaleTest, APrescriptionWithProductsHasAMessageOfItsOwn) {
  // The semicolon is stored for the first product only, so it stands between the two groups and
  // not after the last.
  Pede({{KALVOR_SERVICO_5, "PROD:1;RMED:1;CRM:1;"}, {DORSEL_EXISTE_RECEITA, 1}, {DORSEL_CRM, 77}, {DORSEL_UF, "SP"},
      {KALVOR_DADOS_CAPTURADOS, ";"}});
  for (unsigned i = 0; i < 2; ++i) {
    Grava(DORSEL_PRODUTO_NOME, i ? "B" : "A", i);
    Grava(DORSEL_PRODUTO_CODIGO, i + 7, i);
    Grava(DORSEL_PRODUTO_QTD, 1, i);
    Grava(DORSEL_PRODUTO_VALOR, 500, i);
  }
  op.Clicks("Confirma");  // what the POS has sent of it
  EXPECT_EQ(FrmVis_Crd_SJuros(nullptr), mrOk);
  EXPECT_TRUE(world.messages.at(0).ends_with("|RMED:1CRM:77;SP||PROD:[A;7;1;500];[B;8;1;500]|"))
      << world.messages.at(0);
}

TEST_F(CreditSaleTest, ABankFinancesWithAPlanAndPerhapsAnInsurance) {
  // The form refuses one thing at a time: after 812 comes 2497 for the missing kind, then 2496 for
  // an insurance of 0. The field for the kind takes only 1 and 2, so "32" leaves 2.
  op.Types("\r3\r\r0\r").Clicks("Confirma").Answers(Msg(812)).Types("5\r").Clicks("Confirma").Answers(Msg(2497));
  op.Types("32\r").Clicks("Confirma").Answers(Msg(2496)).Types("1250\r\r");
  EXPECT_EQ(FrmCred_CrdCDC(nullptr), mrOk);
  EXPECT_EQ(Plano(), "37 2 3");
  EXPECT_TRUE(world.messages.at(0).ends_with("|TPCDC:2|VLRADD:01=1250|")) << world.messages.at(0);
}

}  // namespace generico
