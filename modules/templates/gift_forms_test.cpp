#include "modules/templates/gift_forms.h"

#include "fakes/fakes.h"
#include "modules/templates/payment_menu.h"

namespace {
using namespace modelo;

struct GiftFormsTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};
};

TEST_F(GiftFormsTest, OnlyFilledColumnsOfASaleAreTaken) {
  constexpr std::pair<unsigned, const char*> kEsperado[] = {{DORSEL_NUM_PARCELAS, "03"},
      {DORSEL_VALOR_ENTRADA, "15000"}, {DORSEL_VALOR_JUROS, "9"}, {DORSEL_DATA_PREDATADO, "15072024"},
      {DORSEL_RECEITA_BRUTA, "1"}, {DORSEL_DADOS_VENDA_4, ""}, {DORSEL_DADOS_VENDA_1, ""}, {DORSEL_DADOS_VENDA_2, ""},
      {DORSEL_DADOS_VENDA_3, "700"}};
  Grava({{DORSEL_VALOR_JUROS, 9},
      {KALVOR_SERVICO_A_DADOS, "0300000015000000001507202400000000001           000000000000700"}});
  TrataServicoA();
  EXPECT_EQ(LeCampo(DORSEL_NUM_PARCELAS), "");  // the reply had no such service
  Grava(KALVOR_QTD_SERVICO_A, 1);
  TrataServicoA();
  for (auto [campo, valor] : kEsperado) EXPECT_EQ(LeCampo(campo), valor) << campo;
}

TEST_F(GiftFormsTest, ASupervisorIsAskedOnlyForTheOperationThatTheHostNames) {
  Grava(KALVOR_REGISTROS_Q, "031066PRODGIFT:1<#>064SUPERVISOR:1");
  world.results["ValidarOperador"] = -1;
  EXPECT_TRUE(bCapturaSupervisorGift(66));
  EXPECT_FALSE(bCapturaSupervisorGift(64));
}

TEST_F(GiftFormsTest, ARefusedFeeAnswersNobody) {
  auto form = CreateForm<TFrmMod>();
  world.results["ObtemConfirmacao"] = 9;
  op.Answers(Msg(1069), mrNo).Answers(Msg(1069), mrYes);
  EXPECT_FALSE(ConfirmaTaxaDeAtivacao(*form, 2262, 500));
  EXPECT_FALSE(world.answered);
}

TEST_F(GiftFormsTest, OnlyCashOrAnApprovedCardPays) {
  PagamentoTEF pagamento;
  Grava(KALVOR_REDE_DESTINO, "246");
  op.Types("2").Types("9");
  EXPECT_EQ(FrmMnu_For(pagamento, 4050), Pagamento::kDesistiu);
  op.Types("3");
  EXPECT_EQ(FrmMnu_For(pagamento, 4050), Pagamento::kFalhou);  // there is no such module

  world.otherModule = [] {
    EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL) + " " + LeCampo(KALVOR_REDE_DESTINO), "4050 0125");
    Grava(DORSEL_STATUS_TRANSACAO, "00");
  };
  op.Types("3");
  EXPECT_EQ(FrmMnu_For(pagamento, 4050), Pagamento::kPago);
  EXPECT_EQ(ItemFormaPagamento("4050") + " " + LeCampo(KALVOR_REDE_DESTINO), "NFPAG:2:4050 246");
  EXPECT_NE(Resultado(), 0) << "nothing is sold yet";
  op.Types("1");
  EXPECT_EQ(FrmMnu_For(pagamento, 4050), Pagamento::kPago);
  EXPECT_EQ(ItemFormaPagamento("4050"), "NFPAG:0:4050");
  EXPECT_FALSE(world.answered);
}

}  // namespace
