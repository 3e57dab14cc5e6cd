// The rules of the beverage discounts, and the files that they rest on.
#include "fakes/fakes.h"
#include "modules/generic/services/beverage_tables.h"

namespace generico {

struct BeverageTest : fakes::FormTest {
  static void Cliente(const std::string& regra, const std::string& consumo = {}) {
    GravaArqIniCodificado(kProdutosAmbev, "789", kDadosProduto, regra);
    GravaArqIniCodificado(kClienteAmbev, "789", kDadosProduto, consumo);
  }
  static std::string Pede(int operacao, const Campos& campos) {  // the answer's code
    world = {};
    PresetaRecusa();
    GravaCampos({{DORSEL_OPERACAO, std::to_string(operacao)}, {DORSEL_NSU_CONSULTA, "555"},
        {DORSEL_PRODUTO_CODIGO, "789"}, {DORSEL_PRODUTO_QTD_APROVADA, "1"}});
    GravaCampos(campos);
    ExecutaGenerico(37);
    return LeCampo(DORSEL_STATUS_TRANSACAO);
  }
  static std::string DoCliente(const char* codigo, const char* chave = kDadosProduto) {
    return LeArqIniCodificado(kClienteAmbev, codigo, chave, "");
  }
  static std::function<void()> Pagina(const std::string& lista, const char* itens = "") {
    return [=] {
      Grava({{DORSEL_STATUS_TRANSACAO, "0"}, {KALVOR_REGISTROS_Q, "055" + lista}, {KALVOR_SERVICO_5, itens}});
    };
  }
};

TEST_F(BeverageTest, DiscountsAreGrantedAndTakenBack) {
  const struct {
    int operacao;
    const char *regra, *consumo, *quantidade, *preco;
    const char* esperado;  // code, units, value, percentage, kind, limit left, what is consumed afterwards
  } cases[] = {
      {5, "1:150:1:6:", "1:4", "5", "", "00|2|150||1||1:6"},
      {5, "1:150:1:6:", "1:6", "1", "", "-1||||||1:6"},
      {5, "2:1000:0:0:", "", "3", "5,00", "00|3||1000|2||0:3"},
      {5, "1:150:2:500:", "2:150", "5", "", "00|2|150||1||2:450"},
      {5, "1:150:2:500:", "2:600", "1", "", "-1||||||2:600"},
      {5, "2:1000:2:500:", "2:100", "3", "", "-2|||1000|2|400|2:100"},
      {5, "2:250:2:500:", "", "1", "5,00", "00|1||250|2||2:12,5"},
      {5, "1:150:9:6:", "", "1", "", "-1||||||"},
      {5, "1", "", "1", "", "-1||||||"},
      {5, "", "", "1", "", "-6||||||"},
      {5, "1:150:1:6:", "", "0", "", "-4||||||"},
      {7, "1:150:1:6:", "1:4", "5", "", "00|4|||||1:0"},
      {7, "1:150:2:500:", "2:300", "2", "", "00|2|||||2:0"},
      {7, "2:1000:2:500:", "2:150", "2", "5,00", "00|2|||||2:50"},
      {7, "1:150:1:6:", "", "1", "", "-1||||||"},
  };
  for (auto& c : cases) {
    Cliente(c.regra, c.consumo);
    auto visto = Pede(c.operacao, {{DORSEL_PRODUTO_QTD_APROVADA, c.quantidade}, {DORSEL_PRODUTO_PRECO, c.preco}});
    for (auto campo : {DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_VALOR_ABATIDO, DORSEL_PRODUTO_PERCENTUAL_ABATIDO,
             DORSEL_PRODUTO_PROMOCAO, DORSEL_PRODUTO_SALDO_LIMITE})
      visto += "|" + LeCampo(campo);
    EXPECT_EQ(visto + "|" + DoCliente("789"), c.esperado) << c.operacao << " " << c.regra << " " << c.consumo;
    EXPECT_TRUE(world.messages.empty());
  }
}

TEST_F(BeverageTest, OnlyPairsGetTheDiscount) {
  constexpr auto kSemPar = "EAN_Casado_Sem_Utilizar";
  Cliente("3:150:1:6:456");
  GravaArqIniCodificado(kProdutosAmbev, "456", kDadosProduto, "3:150:1:6:789");
  EXPECT_EQ(Pede(5, {{DORSEL_PRODUTO_CODIGO, "456"}}), "-1");
  EXPECT_EQ(Pede(5, {{DORSEL_PRODUTO_QTD_APROVADA, "4"}}), "00");
  EXPECT_EQ(LeCampo(DORSEL_PRODUTO_QTD), "1");
  EXPECT_EQ(DoCliente("789", kSemPar) + " " + DoCliente("456", kSemPar) + " " + DoCliente("456"), "3 0 1:1");
  EXPECT_EQ(Pede(7, {}), "00");
  EXPECT_EQ(DoCliente("789") + " " + DoCliente("456"), "1:0 1:0");
}

TEST_F(BeverageTest, AnIncompleteRequestSendsNothing) {
  const Campos concedido = {{DORSEL_PRODUTO_VALOR_ABATIDO, "150"}, {DORSEL_PRODUTO_QTD, "1"}};
  const struct {
    int operacao;
    Campos campos;
    const char* codigo;
    int mensagem;
  } cases[] = {
      {5, {{DORSEL_PRODUTO_CODIGO, ""}}, "-3", 2332},
      {5, {{DORSEL_NSU_CONSULTA, ""}}, "-5", 2209},
      {9, {{DORSEL_PRODUTO_CODIGO, "1"}}, "-6", 1919},
      {10, {}, "-9", 2416},
      {6, {}, "-7", 2207},
      {6, concedido, "FF", 2314},
      {6, {{DORSEL_PRODUTO_CODIGO, ""}}, "FF", 1311},
      {3, {}, "FF", 2207},
      {3, {{DORSEL_NSU_CONSULTA, ""}}, "FF", 2209},
  };
  Cliente("1:150:1:6:");
  for (auto& c : cases) {
    EXPECT_EQ(Pede(c.operacao, c.campos), c.codigo) << c.mensagem;
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(c.mensagem));
    EXPECT_TRUE(world.messages.empty()) << c.mensagem;
  }
  world = {};
  Grava(DORSEL_NSU_CONSULTA, "555");
  for (unsigned i = 0; i <= 200; ++i) {
    EXPECT_TRUE(ValidaDadosRegistraDescontoAmbev2ST());
    GravaCampos(concedido, i), Grava(DORSEL_PRODUTO_CODIGO, "789", i);
  }
  EXPECT_FALSE(ValidaDadosRegistraDescontoAmbev2ST());
  EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO), "-8");
}

TEST_F(BeverageTest, TheShopsSettingIsNoCustomerAndOutlastsOne) {
  IniFile(kClienteAmbev).Set(kOpcoesAmbev, "ConsultaOnLineHabilitada", "0");
  Cliente("5::::");
  EXPECT_EQ(Pede(5, {}), "-1");
  EsqueceClienteAmbev();
  EXPECT_EQ(Pede(5, {}), "FF");
  EXPECT_EQ(IniFile(kClienteAmbev).Text(kOpcoesAmbev, "ConsultaOnLineHabilitada"), "0");
}

TEST_F(BeverageTest, ALoadIsWholeOrLeavesTheOldTable) {
  TGenericoMain modulo;
  Cliente("1:150:1:6:");
  IniFile(kProdutosAmbev).Set(kOpcoesAmbev, "TabelasDesatualizadas", "1");
  IniFile(kProdutosAmbev).Set(kOpcoesAmbev, "CargaTabelasHabilitada", "0");
  auto primeira = Pagina("8,T,A:456:1:100:0:0:;A:1:1:100:0:0:;", "CONT:1");

  world.replies = {primeira, [] { PresetaRecusa("SEM LINHA"); }};
  ConsultaDescontoAmbev2(nullptr);
  EXPECT_EQ(world.steps.back(), "answer 255 SEM LINHA");
  EXPECT_EQ(DadosDoProduto("789") + DadosDoProduto("456"), "1:150:1:6:");
  EXPECT_TRUE(IniFile(kProdutosAmbev).Flag(kOpcoesAmbev, "TabelasDesatualizadas"));

  world = {};
  world.replies = {primeira, Pagina("8,T,R:1:;R:Ambev2:;A")};
  Grava(DORSEL_PRODUTO_CODIGO, "456");
  ConsultaDescontoAmbev2(nullptr);
  EXPECT_EQ(world.steps.back(), "answer 0 " + Msg(1716));
  EXPECT_EQ(DadosDoProduto("789") + DadosDoProduto("1") + DadosDoProduto("456"), "1:100:0:0:");
  EXPECT_EQ(IniFile(kProdutosAmbev).Keys(kOpcoesAmbev), std::vector<std::string>{"CargaTabelasHabilitada"});
}

}  // namespace generico
