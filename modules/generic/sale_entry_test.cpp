#include <stdexcept>

#include "fakes/fakes.h"
#include "modules/generic/generico.h"

namespace generico {

struct SaleEntryTest : fakes::FormTest {
  using Campos = std::vector<std::pair<unsigned, Valor>>;

  static void Pede(const Campos& campos) {
    world = {};
    PresetaRecusa();
    for (auto& [id, valor] : campos) Grava(id, valor);
  }
  static std::string Tela() {  // the first that opened, or that would have: "FrmDeb_Mnu"
    for (auto& linha : world.audit) {
      if (linha.starts_with("Criou: ")) return linha.substr(7);
      if (linha.starts_with("Tela ausente: ")) return Separa(Separa(linha, "::")[1], "(")[0];
    }
    return "";
  }
};

constexpr unsigned kTipo = KALVOR_TIPO_VENDA, kParcelas = DORSEL_NUM_PARCELAS, kForma = DORSEL_TIPO_PARCELAMENTO,
                   kServico4 = 20004;

TEST_F(SaleEntryTest, TheRequestChoosesTheScreen) {
  const struct {
    Campos campos;
    const char* tela;
    int mensagem = 801;  // of the answer: the operator leaves a screen at once
  } cases[] = {
      // credit at once
      {{{kTipo, 0}, {kParcelas, 1}}, "FrmVis_Crd_SJuros"},
      {{{kTipo, 4}, {kParcelas, 0}, {kForma, 7}}, "FrmVis_Crd_SJuros"},
      {{{kTipo, 0}, {kParcelas, 1}, {KALVOR_REDE_DESTINO, "0093"}}, "FrmVis_Crd"},
      {{{kTipo, 0}, {kParcelas, 1}, {kForma, 1}, {kServico4, "1"}}, "FrmVis_Crd_CJuros"},
      {{{kTipo, 0}, {kParcelas, 1}, {kForma, 1}, {kServico4, "12"}}, "", 993},
      {{{kTipo, 0}, {kParcelas, 1}, {kForma, 11}, {kServico4, "12"}}, "FrmVisResgatePontos_Crd"},
      {{{kTipo, 0}, {kParcelas, 1}, {kForma, 11}, {kServico4, "12"}, {KALVOR_SERVICO_5, "TCARTAO:9"}}, "", 993},
      // credit in instalments
      {{{kTipo, 0}, {kParcelas, 3}, {kForma, 0}}, "FrmEst_CrdPar"},
      {{{kTipo, 0}, {kParcelas, 3}, {kForma, 1}}, "FrmCpr_AdmCrdPar"},
      {{{kTipo, 0}, {kForma, 2}}, "FrmCred_CrdCrediario"},
      {{{kTipo, 0}, {kForma, 16}}, "FrmEst_CrdPar"},
      {{{kTipo, 0}, {kForma, 17}, {DORSEL_TRANSACOES_HABILITADAS_X, "0001"}}, "FrmCpr_AdmCrdPar"},
      {{{kTipo, 0}, {KALVOR_REDE_DESTINO, "0277"}, {kServico4, "2"}}, "FrmWayUp_Cred"},
      {{{kTipo, 0}, {kServico4, "21;3"}}, "FrmYomba_Cred"},
      {{{kTipo, 0}}, "FrmCred_Mnu"},
      // with a prescription, and of a product
      {{{kTipo, 0}, {kParcelas, 1}, {KALVOR_SERVICO_5, "PROD:1"}}, "FrmCapturaReceita_Mod"},
      {{{kTipo, 0}, {kServico4, "25"}, {DORSEL_COMANDO, "CVCP"}}, "", 1239},
      // debit and fuel
      {{{kTipo, 1}}, "FrmDeb_Mnu"},
      {{{kTipo, 0}, {KALVOR_SERVICO_5, "FUELCTRL:1;TCARTAO:6"}, {DORSEL_TRANSACOES_HABILITADAS, "0"}},
          "FrmDebFuelCtrl_Mnu", 993},
      {{{kTipo, 6}, {kParcelas, 1}}, "FrmVisFuelCtrl_Deb"},
      {{{kTipo, 7}, {kParcelas, 1}}, "FrmVisFuelCtrl_Crd"},
      {{{kTipo, 7}, {kForma, 0}}, "FrmParcFuelCtrl_CrdEst"},
      {{{kTipo, 7}, {kForma, 1}}, "FrmParcFuelCtrl_CrdAdm"},
      {{{kTipo, 7}}, "FrmCredFuelCtrl_Mnu"},
      // none
      {{}, "", 327},
      {{{kTipo, 2}}, "", 327},
      {{{kTipo, 8}}, "", 327},
      {{{kTipo, "-1"}}, "", 327},
  };
  for (auto& c : cases) {
    Pede(c.campos);
    if (c.mensagem == 801) op.Clicks("&9");
    ExecutaVenda(0);
    std::string pedido;
    for (auto& [id, valor] : c.campos) pedido += std::to_string(id) + "=" + valor.texto + " ";
    EXPECT_EQ(Tela(), c.tela) << pedido;
    EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(c.mensagem)}) << pedido;
  }
}

TEST_F(SaleEntryTest, APharmacyCardThatIsNotAllowedKeepsTheTextOfTheAnswer) {
  Pede({{kTipo, 0}, {kForma, 17}, {DORSEL_TRANSACOES_HABILITADAS_X, "1110"}});
  op.Answers(Msg(992));
  ExecutaVenda(0);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(801)});
}

TEST_F(SaleEntryTest, WithoutAKindThatIsANumberTheCallFails) {
  Pede({{kTipo, "x"}});
  EXPECT_THROW(ExecutaVenda(0), std::invalid_argument);
}

TEST_F(SaleEntryTest, AFuelSaleNeedsTheProductsOfThePos) {
  Campos campos{{kTipo, 7}, {DORSEL_FUEL_CONTROL, 1}, {KALVOR_SERVICO_5, "FUELCTRL:1;PRODQ:1;EXP_QTD:3"}};
  const std::pair<unsigned, int> obrigatorios[] = {
      {DORSEL_PRODUTO_CODIGO, 820}, {DORSEL_PRODUTO_VALOR, 1392}, {DORSEL_PRODUTO_QTD, 1311}};
  for (auto [campo, mensagem] : obrigatorios) {
    Pede(campos);
    ExecutaVenda(0);
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(mensagem));
    campos.push_back({campo, 1});
  }
  EXPECT_EQ(LeCampo(KALVOR_QTD_ESPERADA) + LeCampo(DORSEL_CASAS_QUANTIDADE), "13");
}

TEST_F(SaleEntryTest, TheProductsOfACardAreAskedFirst) {
  Pede({{kTipo, 7}, {KALVOR_SERVICO_5, "PRODX:id=7,dHost=GASOLINA<#>id=8,dHost=ETANOL"}});
  op.Sees("ETANOL").Clicks("&9");
  ExecutaVenda(0);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(801)});
}

TEST_F(SaleEntryTest, ACustomersDocumentGetsTheFirstDigitsOfHisCard) {
  Campos campos{{kTipo, 1}, {KALVOR_SERVICO_5, "CRYPTOBIN:999999;BIN:12345678"}, {KALVOR_CARTAO, "11111111111"},
      {DORSEL_IDENTIFICADO_POR_DOCUMENTO, 1}, {DORSEL_REDE_DESTINO, "0174"}};
  for (auto* cartao : {"12345611111111111", "11111111111"}) {
    Pede(campos);
    world.part = true;  // an answer would wipe the card
    op.Clicks("&9");
    ExecutaVenda(0);
    EXPECT_EQ(LeCampo(KALVOR_CARTAO), cartao);
    campos.back().second = "0175";
  }
}

TEST_F(SaleEntryTest, APreAuthorisationOfProductsComparesTheirValue) {
  Campos campos{{kTipo, 7}, {kServico4, "28"}, {DORSEL_PRODUTO_CODIGO, 7}, {DORSEL_PRODUTO_VALOR, 3000},
      {DORSEL_VALOR_TOTAL, 3000}, {KALVOR_SERVICO_5, "FUELCTRL:1;PRODX:id=7,dHost=GASOLINA,vt=2500"}};
  Pede(campos);
  op.Answers(Msg(2065));
  ExecutaPreAutorizacao(0);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(2065)});

  campos.push_back({DORSEL_ACEITA_PARTE_DO_VALOR, 1});
  Pede(campos);
  op.Answers("Valor Aprovado R$ 25,00.");
  ExecutaPreAutorizacao(0);
  EXPECT_EQ(Tela(), "FrmPreFuelCtrl_Pre");
  EXPECT_NE(world.messages.at(0).find("|2500|"), std::string::npos) << "no more than that is reserved";

  Pede({{kTipo, 0}});
  op.Clicks("&9");
  ExecutaPreAutorizacao(0);
  EXPECT_EQ(Tela(), "FrmPreAut_Mnu");
  Pede({{KALVOR_SERVICO_5, "FUELCTRL:1"}});
  ExecutaPreAutorizacao(0);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(993)});
  Pede({});
  ExecutaConsultaCheque(0);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(130)});
}

TEST_F(SaleEntryTest, AdministrationKnowsTheCardToo) {
  constexpr int kSeguro = 60;
  const struct {
    int codigo;
    Campos campos;
    const char* tela;
    int mensagem = 993;
  } cases[] = {
      {kFuncaoCancela, {{kTipo, 0}}, "FrmCncCred_Mnu", 801},
      {kFuncaoCancela, {{kTipo, 4}}, "FrmCncCred_Mnu", 801},
      {kFuncaoCancela, {{kTipo, 1}, {kServico4, "96"}}, "FrmCncDeb_Mnu", 801},
      {kFuncaoCancela, {{kTipo, 1}, {DORSEL_TRANSACOES_HABILITADAS, "1111111111111"}}, ""},
      {kFuncaoCancela, {{kTipo, 0}, {KALVOR_REDE_DESTINO, "0277"}, {kServico4, "62"}}, "FrmWayUp_Canc", 801},
      {kFuncaoCancela, {{kTipo, 0}, {kServico4, "25"}, {DORSEL_COMANDO, "CVCP"}}, "FrmCancVenda_CreditoProduto", 801},
      {kFuncaoCancela, {{kTipo, 6}}, "FrmDebFuelCtrl_Cnc", 801},
      {kFuncaoCancela, {{kTipo, 2}}, "", 327},
      {0, {{kTipo, 0}}, "FrmCredAdm_Mnu", 801},
      {0, {{kTipo, 0}, {KALVOR_SERVICO_5, "TCARTAO:9"}}, ""},
      {0, {{kTipo, 0}, {KALVOR_REDE_DESTINO, "0280"}}, "FrmKredilig_Adm"},
      {0, {{kTipo, 7}}, ""},
      {kFuncaoCancela, {{kTipo, 0}, {KALVOR_SERVICO_5, "FUELCTRL:1;TCARTAO:7"}}, "FrmCrdFuelCtrl_Cnc", 801},
      {kFuncaoReimprime, {{kTipo, 0}}, "FrmReimpressao_Trn", 801},
      {kSeguro, {}, "FrmCancAdesao", 801},
  };
  for (auto& c : cases) {
    Pede(c.campos);
    if (c.mensagem == 801) op.Clicks("&9");
    ExecutaFuncaoADM(c.codigo);
    EXPECT_EQ(Tela(), c.tela) << &c - cases;
    EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(c.mensagem)}) << c.tela;
  }
}

}  // namespace generico
