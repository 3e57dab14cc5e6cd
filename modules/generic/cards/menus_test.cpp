#include "fakes/fakes.h"
#include "modules/generic/generico.h"

namespace generico {

constexpr unsigned kServico4 = 20004;

struct MenusTest : fakes::FormTest {
  static void Pede(std::initializer_list<std::pair<unsigned, Valor>> campos) {
    world = {};
    PresetaRecusa();
    Grava({{KALVOR_FUNCAO, 3}, {KALVOR_TIPO_VENDA, 0}});
    Grava(campos);
  }
  std::string Oferece(Tela* menu) {  // "125": the options that can be chosen
    std::string opcoes;
    op.Does([&] {
        for (auto& linha : Separa(ui::Operator::Screen(), "\n"))
          if (Trecho(linha, 3, 3) == "&" && !linha.ends_with("(disabled)")) opcoes += linha[3];
      }).Clicks("&9");
    menu(nullptr);
    opcoes.pop_back();
    return opcoes;
  }
  TGenericoMain modulo;
};

TEST_F(MenusTest, CreditSalesAsCardRequestAndTerminalAllowThem) {
  const struct {
    const char *parcelas, *servico4, *tipoCartao, *opcoes;
  } cases[] = {
      {"", "1;31;12;82", "", "12345678"},
      {"", "37", "", "12348"},
      {"1", "1;31;12;82", "", "157"},
      {"3", "1;31;12;82", "", "23468"},
      {"", "1;31;12;82", "09", "123"},
  };
  for (auto& c : cases) {
    Pede({{DORSEL_NUM_PARCELAS, c.parcelas}, {kServico4, c.servico4}, {KALVOR_TIPO_CARTAO_CREDITO, c.tipoCartao}});
    EXPECT_EQ(Oferece(FrmCred_Mnu), c.opcoes);
  }
}

TEST_F(MenusTest, DebitSalesAsCardAndTerminalAllowThem) {
  Pede({{kServico4, "10;73;97"}});
  EXPECT_EQ(Oferece(FrmDeb_Mnu), "12345678");
  Pede({{kServico4, "97"}, {KALVOR_TRANSACOES_HABILITADAS_CARTAO, "1000000000000100000"}});
  EXPECT_EQ(Oferece(FrmDeb_Mnu), "138");
}

TEST_F(MenusTest, OtherMenusAsRequestAndHostAllowThem) {
  const struct {
    Tela* menu;
    std::initializer_list<std::pair<unsigned, Valor>> campos;
    const char* opcoes;
  } cases[] = {
      {FrmPreAut_Mnu, {}, "1234"},
      {FrmPreAut_Mnu, {{KALVOR_SERVICO_5, "CAPTPPRE:1"}}, "123478"},
      {FrmPreAut_Mnu, {{KALVOR_SERVICO_5, "CAPTPPRE:1"}, {DORSEL_NUM_PARCELAS, 4}, {DORSEL_TIPO_PARCELAMENTO, 0}},
          "48"},
      {FrmPreAut_Mnu,
          {{DORSEL_AJUSTE_PRE_AUTORIZACAO, 1}, {DORSEL_CONSULTA_PRE_AUTORIZACAO, 1}, {KALVOR_SERVICO_4, "91;92"}},
          "56"},
      {FrmCredAdm_Mnu, {{KALVOR_SERVICO_4, "5;26;27;50;89"}}, "1234567"},
      {FrmCredAdm_Mnu, {{KALVOR_SERVICO_4, "27"}, {DORSEL_IDENTIFICADO_POR_DOCUMENTO, 1}}, "12"},
      {FrmDebAdm_Mnu, {}, "13"},
      {FrmSaqueDebito_Mnu, {{KALVOR_SERVICO_4, "33;34;35"}}, "13"},
      {FrmSaqueCredito_Mnu, {{KALVOR_SERVICO_4, "32;33;35;50"}}, "124"},
      {FrmWayUp_Cred, {{KALVOR_SERVICO_4, "61;63"}, {DORSEL_NUM_PARCELAS, 1}}, "145"},
      {FrmWayUp_Adm, {{KALVOR_SERVICO_4, "5;32;109"}}, "134"},
      {FrmKredilig_Adm, {{KALVOR_SERVICO_4, "5;27;33;110;112"}}, "12356"},
      {FrmYomba_Cred, {{KALVOR_SERVICO_4, "2;21;3"}, {DORSEL_TRANSACOES_HABILITADAS_X, "1011"}}, "13"},
  };
  for (auto& c : cases) {
    Pede(c.campos);
    EXPECT_EQ(Oferece(c.menu), c.opcoes) << &c - cases;
  }
}

TEST_F(MenusTest, AnInvoiceIsFoundByCardOrBarCode) {
  Pede({});
  op.Types("2").Types("4711\r\r");
  EXPECT_TRUE(FrmMnuTipoCartaoBancred());
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), "4711");
  world.results["LerCartao"] = 8;
  op.Types("1");
  EXPECT_FALSE(FrmMnuTipoCartaoBancred());
}

TEST_F(MenusTest, WithoutAChoiceNobodyIsAsked) {
  Pede({{KALVOR_TRANSACOES_HABILITADAS_CARTAO, "0"}});
  EXPECT_EQ(FrmDeb_Mnu(nullptr), mrOk);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(993)});
  Pede({{KALVOR_TRANSACOES_HABILITADAS_CARTAO, "1"}, {DORSEL_VALOR_TOTAL, 500}});
  EXPECT_EQ(FrmDeb_Mnu(nullptr), mrOk);
  EXPECT_TRUE(world.Did("answer 0 APROVADA"));
}

TEST_F(MenusTest, WithADownPaymentOrWithout) {
  Pede({{kServico4, "54;55"}, {DORSEL_VALOR_TOTAL, 9000}, {DORSEL_NUM_PARCELAS, 3}});
  op.Types("2").Sees(Msg(2026)).Types("9").Types("3").Sees(Msg(2025)).Types("2");
  EXPECT_EQ(FrmCred_Mnu(nullptr), mrOk);
  EXPECT_EQ(LeCampo(KALVOR_TIPO_FINANCIAMENTO), "54");
}

TEST_F(MenusTest, AFinancedSaleIsNotSoldTwice) {
  Pede({{kServico4, "37;82"}, {DORSEL_VALOR_TOTAL, 9000}, {DORSEL_NUM_PARCELAS, 3}});
  op.Types("8").Types("1").Sees("&2 - CDC  (disabled)").Types("12").Types("9");
  EXPECT_EQ(FrmCred_Mnu(nullptr), mrOk);
  EXPECT_EQ(world.messages.size(), 1u);

  Pede({{kServico4, "37"}, {DORSEL_VALOR_TOTAL, 9000}, {DORSEL_NUM_PARCELAS, 3}, {DORSEL_CODIGO_PLANO, 1},
      {DORSEL_TIPO_CDC, 1}});
  op.Types("8").Types("\r\r");
  EXPECT_EQ(FrmCred_Mnu(nullptr), mrOk);
  EXPECT_TRUE(world.Did("answer 0 APROVADA"));
}

TEST_F(MenusTest, QuestionsGivenUpEndTheSale) {
  Pede({{KALVOR_SERVICO_5, "LPERG:0007,Matricula,0,1,8,N;"}, {DORSEL_VALOR_TOTAL, 9000}});
  op.Types("1").Sees("Matricula").Clicks("&9");
  EXPECT_EQ(FrmCred_Mnu(nullptr), mrCancel);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(801)});

  Pede({{KALVOR_REGISTROS_Q, "031042LPERG:0007,Matricula,0,1,8,N"}, {KALVOR_TIPO_VENDA, 1}});
  op.Types("4").Sees("Matricula").Clicks("&9");
  EXPECT_EQ(FrmDeb_Mnu(nullptr), mrOk);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(801)});
}

TEST_F(MenusTest, ABookletThatIsNotPaidLeavesNothingInTheNextSale) {
  Pede({{kServico4, "97"}, {KALVOR_TIPO_VENDA, 1}});
  op.Types("8").Clicks("&9").Types("1").Types("500\r\r");
  EXPECT_EQ(FrmDeb_Mnu(nullptr), mrOk);
  EXPECT_EQ(world.messages.at(0).find("TRN:"), std::string::npos);

  Pede({{kServico4, "97"}, {KALVOR_TIPO_VENDA, 1}, {DORSEL_VALOR_TOTAL, 500}});
  op.Types("8");
  EXPECT_EQ(FrmDeb_Mnu(nullptr), mrOk);
  EXPECT_NE(world.messages.at(0).find("|TRN:58|"), std::string::npos);
  EXPECT_EQ(LeCampo(DORSEL_TRATAMENTO_ESPECIAL_UTILIZADO), "1");
}

}  // namespace generico
