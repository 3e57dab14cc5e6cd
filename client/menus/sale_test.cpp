// The sale window: what it offers, the way from each button to the network, and the module that gets the sale.
#include "client/menus/sale_window.h"
#include "client/window_test.h"

using namespace client;

static const std::string kSoCredito = "00001", kSoDebito = "00000000001";

static int leitor = 0;  // what the bar-code reader gives
KalvorCode KalvorLeCodBarras(char* codigo, std::uint16_t*, const char*) {
  std::string("7891234567895\n").copy(codigo, 15);
  return KalvorCode(leitor);
}

struct Sale : WindowTest {
  std::string Vende(Campos campos) {
    campos.insert(campos.begin(), {10205, "1"});  // there is a pinpad
    return Atende(kPedidoVenda, campos, MostraVenda);
  }
  std::string PreAutoriza(const Campos& campos) {
    return Atende(kPedidoPreAutoriza, campos, [] { PressionaVenda(kVendaCredito); });
  }
  static std::string Produtos(int quantos, std::initializer_list<std::array<std::string, 4>> produtos) {
    std::string bloco(16, '0');
    bloco += {char(quantos), '\0'};
    for (auto& [codigo, tipo, nome, venda] : produtos)
      bloco += codigo + tipo + PreencherBrancosDireita(nome, 40) + venda;
    return bloco;
  }
};

TEST_F(Sale, WhatLeavesNoChoicePressesItself) {
  EXPECT_EQ(Vende({{1103, kSoCredito}}), "FazConsultaBins; 0125/1/0");
  EXPECT_EQ(LeCampo(KALVOR_TIPO_VENDA), "0");
  EXPECT_EQ(Vende({{1103, kSoDebito}}), "FazConsultaBins; 0125/1/0");
  EXPECT_EQ(LeCampo(KALVOR_TIPO_VENDA), "1");
  EXPECT_EQ(Vende({{1274, "1"}}), "FazConsultaBinsRedeDestino; /1/0");
  EXPECT_EQ(LeCampo(KALVOR_TIPO_VENDA), "7");
}

TEST_F(Sale, OffersWhatPosShopAndPinpadAllow) {
  auto oferece = [&](const Campos& campos) {
    std::string opcoes;
    op.Does([&] { opcoes = Opcoes<TFrmMain>(); }).Clicks("Encerra");
    EXPECT_EQ(Vende(campos), "");
    EXPECT_TRUE(world.Did("answer 255 Finalizado pelo Operador"));
    return opcoes;
  };
  EXPECT_EQ(oferece({}), "129");
  EXPECT_EQ(oferece({{10205, "0"}}), "19") << "a debit card cannot be typed";
  EXPECT_EQ(oferece({{1103, "0000000100000"}}), "9");
  Configura("Cliente.ini", "Todos", {{"PermiteDebitoDigitado", "1"}, {"PermiteDigitarSomenteCartaoGift", "1"}});
  Configura(
      "ClienteTrn.ini", "BOTOES_HABILITADOS", {{"btPrivateLabel", "1"}, {"btGift", "1"}, {"btTrnEspeciais", "1"}});
  EXPECT_EQ(oferece({{10205, "0"}}), "123589");
  // The host allows the terminal neither credit (8) nor debit (16).
  EXPECT_EQ(oferece({{20122, "1"}, {10115, std::string(40, '0')}}), "3589");
}

TEST_F(Sale, TheNetworkMayBeKnown) {
  const struct {
    const char* what;
    Campos campos;
    const char *botao, *tamMin, *passos;
  } casos[] = {
      {"by the POS", {{1011, "42"}}, "Crédito", "1", "FazConsultaBinsRedeDestino; 42/1/0"},
      {"by the POS, and the card says which network it is", {{1011, "42"}}, "Crédito", "0",
          "FazConsultaBins; 0125/1/0"},
      {"a debit sale looks at the other field", {{1011, "42"}}, "Débito", "1", "FazConsultaBins; 0125/1/0"},
      {"a debit sale", {{1042, "42"}}, "Débito", "1", "FazConsultaBinsRedeDestino; 42/1/0"},
      {"private label", {{1011, "42"}}, "Private", "1", "FazConsultaBins; 0125/1/0"},
  };
  Configura("ClienteTrn.ini", "BOTOES_HABILITADOS", {{"btPrivateLabel", "1"}});
  for (auto& c : casos) {
    Configura("ClienteTrn.ini", "RedeEspecial", {{"ModuloCartaoTamMinInferior", c.tamMin}});
    op.Clicks(FromUtf8(c.botao));
    EXPECT_EQ(Vende(c.campos), c.passos) << c.what;
  }
}

// Without its check digits being right no document stands for a card. Whoever gives it up has the buttons again.
TEST_F(Sale, ACustomerMayPayByDocument) {
  std::string cartao;  // as the module gets it
  world.otherModule = [&] { cartao = LeCampo(KALVOR_CARTAO); };
  op.Clicks("Débito"_w).Types("12345678900\r\r").Sees("CPF").Clicks("Retorna");
  op.Clicks("Crédito"_w).Types("12345678909\r\r");
  EXPECT_EQ(Vende({{1042, "42"}, {1290, "1"}}), "FazConsultaBinsRedeDestino without a card; 42/1/0");
  EXPECT_EQ(cartao + ";" + LeCampo(KALVOR_TIPO_OPERACAO_CARTAO), "12345678909;2");

  op.Clicks("Confirma");
  EXPECT_EQ(Vende({{1011, "42"}, {1290, "1"}, {1007, "12345678909"}, {1103, kSoCredito}}),
      "FazConsultaBinsRedeDestino without a card; 42/1/0");
}

TEST_F(Sale, SpecialNetworks) {
  Configura("TrnCredito.ini", "Loja", {{"CodRede", "45"}});
  Configura("TrnDebito.ini", "Loja", {{"CodRede", "45"}});
  Configura("ClienteTrn.ini", "RedesEspeciais", {{"Loja", "1"}});
  op.Clicks("Crédito"_w).Clicks("Loja");
  EXPECT_EQ(Vende({{1011, "42"}}), "FazConsultaBinsRedeDestino without a card; 0045/1/0");
  op.Clicks("Débito"_w).Clicks("Loja");
  EXPECT_EQ(Vende({{1042, "42"}}), "FazConsultaBinsRedeDestino without a card; 0045/1/0");
  op.Clicks("Crédito"_w).Clicks("Usual");
  EXPECT_EQ(Vende({}), "FazConsultaBins; 0125/1/0");
  op.Clicks("Crédito"_w).Clicks("Encerra");
  EXPECT_EQ(Vende({}), "");
  EXPECT_TRUE(world.Did("answer 255 Finalizado pelo Operador"));
}

// The rule of a network whose customer gives his document up is none for the card that he takes instead.
TEST_F(Sale, ANetworkThatIsGivenUpLeavesNoRuleBehind) {
  Configura("TrnCredito.ini", "Digitada", {{"CodRede", "45"}, {"PermiteCartaoDigitado", "1"}});
  Configura("ClienteTrn.ini", "RedesEspeciais", {{"Digitada", "1"}});
  Configura("ClienteTrn.ini", "BOTOES_HABILITADOS", {{"btPrivateLabel", "1"}, {"btTrnEspeciais", "1"}});
  for (auto [botao, modulo] :
      {std::pair<std::string, std::string>{"Private", "FazConsultaBins; 0125/1/0"}, {"Especiais", "9996/1/0"}}) {
    std::string soDigitado = "?";
    world.otherModule = [&] { soDigitado = LeCampo(KALVOR_SO_CARTAO_DIGITADO); };
    op.Clicks("Crédito"_w).Clicks("Digitada").Does([] { EXPECT_EQ(LeCampo(KALVOR_SO_CARTAO_DIGITADO), "1"); });
    op.Sees("CPF").Clicks("Retorna").Clicks(botao);
    EXPECT_EQ(Vende({{1011, "42"}, {1290, "1"}}), "LerCartao CARTÃO DE CRÉDITO, digita; "_w + modulo);
    EXPECT_EQ(soDigitado, "") << botao;
  }
}

TEST_F(Sale, FuelCardsOfOneNetworkMayBeScanned) {
  Configura("TrnCombustivel.ini", "Posto", {{"CodRede", "17"}, {"PermiteCodigoBarras", "1"}});
  Configura("ClienteTrn.ini", "RedesEspeciais", {{"Posto", "1"}});
  const std::string consulta = "FazConsultaBinsRedeDestino without a card";

  std::string cartao;
  world.otherModule = [&] { cartao = LeCampo(KALVOR_CARTAO); };
  leitor = 13;
  op.Clicks("Posto");
  EXPECT_EQ(Vende({{1274, "1"}, {KALVOR_DOCUMENTO_PORTADOR, "7891234567895"}}), consulta + "; 0017/1/0");
  EXPECT_EQ(cartao, "7891234567895");

  // The host controls what is sold: it is asked again, with the products.
  op.Clicks("Posto");
  EXPECT_EQ(Vende({{1274, "1"}, {KALVOR_SERVICO_5, "FUELCTRL:1;"}}), consulta + "; " + consulta + "; 0017/1/0");

  for (int falha : {0, -1}) {  // its port does not open; its library is missing
    leitor = falha;
    op.Clicks("Posto");
    EXPECT_EQ(Vende({{1274, "1"}}), "") << falha;
    EXPECT_TRUE(world.Did("answer 255 Finalizado pelo Operador"));
  }
}

TEST_F(Sale, GiftCards) {
  Configura("ClienteTrn.ini", "BOTOES_HABILITADOS", {{"btGift", "1"}});
  op.Clicks("Presente");
  EXPECT_EQ(Vende({}), "FazConsultaBins; 9986/1/28");

  Configura("TrnGift.ini", "Loja", {{"CodRede", "43"}, {"FazOlvar", "0"}, {"SubFuncao", "31"}});
  Configura("ClienteTrn.ini", "RedesEspeciais", {{"Loja", "1"}});
  op.Clicks("Presente").Clicks("Loja");
  EXPECT_EQ(Vende({}), "9986/1/31");
}

TEST_F(Sale, ProductsOfTheHostHaveButtons) {
  Configura("ClienteTrn.ini", "BOTOES_HABILITADOS", {{"btMarloOutros", "1"}});
  CarregaConfiguracao();
  auto menu =
      Produtos(200, {{"0101", "01", "Saque", "1"}, {"0102", "01", "Recarga", "1"}, {"0103", "01", "Outro", "1"}});
  op.Sees("&6 - Saque").Clicks("&7 - Recarga");
  EXPECT_EQ(Vende({{KALVOR_SERVICO_O, menu}, {KALVOR_SERVICO_1, "0005"}}), "FazConsultaBins; 0125/1/0");
  EXPECT_EQ(LeCampo(KALVOR_PRODUTO_BIN), "0102");

  // The card could not be read: the same product is sold to the next one.
  op.Clicks("Recarga");
  world.otherModule = [vezes = 0]() mutable {
    if (vezes++ == 0) return void(Grava({{KALVOR_PRODUTO_BIN, "0999"}, {KALVOR_RESULTADO_MODULO, "1"}}));
    EXPECT_EQ(LeCampo(KALVOR_PRODUTO_BIN), "0102");
  };
  EXPECT_EQ(Vende({{KALVOR_SERVICO_O, menu}, {KALVOR_SERVICO_1, "0005"}}),
      "FazConsultaBins; 0125/1/0; FazConsultaBins; 0125/1/0");

  // A card that fails in the menu of special transactions is followed by a debit sale, not by that product.
  Configura("ClienteTrn.ini", "BOTOES_HABILITADOS", {{"btTrnEspeciais", "1"}});
  op.Clicks(Msg(1240));
  world.otherModule = [vezes = 0]() mutable {
    if (vezes++ == 0) Grava({{KALVOR_TIPO_VENDA, "1"}, {KALVOR_RESULTADO_MODULO, "1"}});
  };
  EXPECT_EQ(Vende({{KALVOR_SERVICO_O, menu}, {KALVOR_SERVICO_1, "0005"}}), "9996/1/0; FazConsultaBins; 0125/1/0");
  EXPECT_EQ(LeCampo(KALVOR_PRODUTO_BIN), "");

  world.otherModule = [] {};
  op.Clicks("Saque");
  EXPECT_EQ(Vende({{KALVOR_SERVICO_O, menu}, {KALVOR_SERVICO_1, "0125"}}), "FazConsultaBins");
  EXPECT_TRUE(world.Did("answer 255 Rede Inválida"_w));
}

TEST_F(Sale, PreAuthorisations) {
  const struct {
    const char *permitidas, *passos;
  } casos[] = {{"0010", "FazConsultaBins; 0125/4/0"}, {"0100", "FazConsultaBins; 0125/2/1"},
      {"0001", "FazConsultaBins; 0125/2/1"}, {"0000", "FazConsultaBins; 0125/0/0"}, {"1000", "FazConsultaBins"}};
  for (auto& c : casos) EXPECT_EQ(PreAutoriza({{1103, c.permitidas}}), c.passos) << c.permitidas;
  EXPECT_TRUE(world.Did("answer 255 Operação Não Permitida."_w)) << "the network has no product for it";

  std::array<std::string, 4> pre{"0201", "05", "PRE HOTEL", "0"}, outra{"0202", "05", "PRE LOCADORA", "6"},
      saque{"0101", "01", "SAQUE", "1"};
  EXPECT_EQ(PreAutoriza({{KALVOR_DEFINICAO_MENU_OUTROS, Produtos(2, {saque, pre})}}), "FazConsultaBins; 0125/4/0");
  EXPECT_EQ(LeCampo(KALVOR_PRODUTO_BIN), "0201");

  op.Types("22\r").Clicks("Confirma");
  EXPECT_EQ(PreAutoriza({{KALVOR_DEFINICAO_MENU_OUTROS, Produtos(3, {pre, saque, outra})}}),
      "FazConsultaBins; FazConsultaBins; 0125/4/0");
  EXPECT_EQ(LeCampo(KALVOR_PRODUTO_BIN) + ";" + LeCampo(KALVOR_TIPO_VENDA), "0202;6");
  op.Clicks("Retorna");
  EXPECT_EQ(PreAutoriza({{KALVOR_DEFINICAO_MENU_OUTROS, Produtos(2, {pre, outra})}}), "FazConsultaBins");
  EXPECT_TRUE(world.answered);
}

// The card could not be read: the sale begins again, and the POS gets one answer.
TEST_F(Sale, RunsAgainWhenTheModuleWantsThat) {
  int vezes = 0;
  world.otherModule = [&] {
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {KALVOR_RESULTADO_MODULO, ++vezes == 1 ? "1" : "0"}});
    if (vezes == 2) KalvorGravaArquivo();
  };
  EXPECT_EQ(Vende({{1103, kSoCredito}}), "FazConsultaBins; 0125/1/0; FazConsultaBins; 0125/1/0");
  EXPECT_EQ(std::ranges::count_if(world.steps, [](auto& s) { return s.starts_with("answer"); }), 1);
}

TEST_F(Sale, RunsAgainWithWhatThePosHasAskedFor) {
  std::vector<std::string> cobrado;
  world.otherModule = [&] {
    cobrado.push_back(LeCampo(DORSEL_VALOR_TOTAL) + ";" + LeCampo(DORSEL_VALOR_ENTRADA) + ";" +
                      LeCampo(KALVOR_VALOR_SAQUE) + ";" + LeCampo(DORSEL_DATA_PREDATADO) + ";" +
                      LeCampo(KALVOR_PRODUTO_BIN) + ";" + LeCampo(KALVOR_TIPO_TRANSACAO));
    Grava({{DORSEL_VALOR_TOTAL, 9000}, {DORSEL_VALOR_ENTRADA, 1000}, {KALVOR_VALOR_SAQUE, 2000},
        {DORSEL_DATA_PREDATADO, "15072024"}, {KALVOR_PRODUTO_BIN, "0007"}, {KALVOR_TIPO_TRANSACAO, "107"}});
    if (cobrado.size() == 1)
      Grava(KALVOR_RESULTADO_MODULO, "1");
    else
      KalvorGravaArquivo();
  };
  Vende({{1103, kSoCredito}, {DORSEL_VALOR_TOTAL, "90,00"}});
  EXPECT_EQ(cobrado, (std::vector<std::string>{"90,00;;;;;", "90,00;;;;;"}));
  EXPECT_EQ(LeCampo(DORSEL_VALOR_ENTRADA), "1000");  // the sale that was made
}

// Its host may count as the POS does.
TEST_F(Sale, TheNextCardFindsTheQuantitiesOfThePosAsTheyCame) {
  auto lista = [] { return LeCampo(DORSEL_PRODUTO_QTD) + ";" + LeCampo(DORSEL_CASAS_QUANTIDADE); };
  std::string noModulo;
  world.otherModule = [&] { noModulo = lista(); };
  Vende({{DORSEL_FUEL_CONTROL, "1"}, {KALVOR_SERVICO_5, "FUELCTRL:1;EXP_QTD:3"}, {DORSEL_CASAS_QUANTIDADE, 2},
      {DORSEL_PRODUTO_QTD, 2000}});
  EXPECT_EQ(noModulo + " " + lista(), "20,00;3 2000;2");
}

TEST_F(Sale, ACardThatTheHostRefusesIsNotSold) {
  world.results = {{"FazConsultaBins", -1}, {"FazConsultaBinsRedeDestino", -1}};
  EXPECT_EQ(Vende({{1103, kSoCredito}}), "FazConsultaBins");
  EXPECT_TRUE(world.answered);
  EXPECT_EQ(Vende({{1103, kSoCredito}, {1011, "42"}}), "FazConsultaBinsRedeDestino");
  EXPECT_TRUE(world.answered);
  EXPECT_NE(Resultado(), 0);
}
