#include "modules/templates/topup_values.h"

#include "fakes/fakes.h"

namespace modelo {
namespace {

std::string Itens(std::initializer_list<std::string> itens) {
  std::string texto;
  for (auto& item : itens) texto += PreencherZerosEsquerda(std::to_string(item.size()), 3) + item;
  return texto;
}
std::string Entrada(std::initializer_list<std::string> itens) {
  return PreencherZerosEsquerda(std::to_string(itens.size()), 2) + Itens(itens);
}
const std::string kCategorias =
    "C03" + Entrada({"n01", "xVOZ"}) + Entrada({"n02", "xDADOS"}) + Entrada({"n03", "xMINUTOS"});
const std::string kFixos = "V03" + Entrada({"v1000", "g01", "?x"}) +
                           Entrada({"v2000", "g02", "d30", "%1000", "t03", "l7", "s50", "p9", "c150", "mSO HOJE"}) +
                           Entrada({"v3000", "g1"});
const std::string kFaixas = "F01" + Entrada({"i500", "a9000", "g02", "d60", "b100", "s50", "kCHAVE-LONGA-DEMAIS"});
const std::string kGrupos = kCategorias + kFixos + kFaixas + "G02" + Itens({"mPRIMEIRA", "mBOAS COMPRAS"});

struct TopUpValuesTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", ""};
  TConsultaValores consulta;
  bool Le(const std::string& dados) {
    Grava(KALVOR_REGISTROS_Q, "017D" + dados);
    return consulta.TrataRetornoConsultaValoresDadosPublisher("017D");
  }
  std::string Detalhes(const ValorRecarga& valor, const TextosValores& textos = {}) {
    std::string texto;
    for (auto& linha : consulta.Detalhes(valor, textos)) texto += Trim(linha) + "|";
    return texto;
  }
};

TEST_F(TopUpValuesTest, ReadsAsManyGroupsAsItCan) {
  const std::tuple<std::string, std::size_t, std::size_t> cases[] = {{"04" + kGrupos, 3, 1}, {"00" + kGrupos, 3, 1},
      {"09" + kGrupos, 3, 1}, {"02" + kGrupos, 3, 0}, {"03" + kFixos + "X00" + kFaixas, 3, 0}, {"01V99", 0, 0}};
  for (auto& [dados, fixos, faixas] : cases) {
    ASSERT_TRUE(Le(dados));
    EXPECT_EQ(std::pair(consulta.fixos.size(), consulta.faixas.size()), std::pair(fixos, faixas)) << dados;
  }
  EXPECT_FALSE(consulta.TrataRetornoConsultaValoresDadosPublisher("017R"));
}
TEST_F(TopUpValuesTest, ARecordThatIsCutOffersNoHalfAmount) {
  for (std::size_t tamanho = 0; tamanho < kFixos.size(); ++tamanho) {
    Le("01" + kFixos.substr(0, tamanho));
    EXPECT_LT(consulta.fixos.size(), 3u);
    for (auto& v : consulta.fixos) EXPECT_TRUE(v.valor.ends_with("000") && !v.categoria.empty()) << tamanho;
  }
}
TEST_F(TopUpValuesTest, TellsWhatAValueGives) {
  Le("04" + kGrupos);
  EXPECT_EQ(Detalhes(consulta.fixos[1]),
      "Valor da recarga : 20,00|Validade da Recarga: 30 dias|Bônus em MINUTOS : 10,00 % do Valor|Validade do Bônus: 7 "
      "dias|Bônus em SMS : 50|Bônus em pontos : 9|Custo da recarga : 1,50|SO HOJE||BOAS COMPRAS|"_w);
  const std::string limites = "Valor Mínimo: 5,00|Valor Máximo: 90,00|Validade da Recarga: 60 dias|"_w;
  EXPECT_EQ(Detalhes(consulta.faixas[0]), limites + "Bonus: 1,00||BOAS COMPRAS|");
  EXPECT_EQ(Detalhes(consulta.faixas[0], {.resumidos = true}), limites + "|BOAS COMPRAS|");
}
TEST_F(TopUpValuesTest, ACategoryLeavesEachEntryItsOwnValue) {
  Le("04" + kGrupos);
  auto form = CreateForm<TFrmMod>();
  ListaCategorias categorias(form->pnCorpo, consulta);
  categorias.Preenche();
  ASSERT_EQ(categorias.Items.size(), 2u);  // "1" is "01", and the third has no value
  categorias.ItemIndex = 1;
  categorias.Grava();

  ListaValores valores(form->pnCorpo, consulta);
  valores.Preenche();
  ASSERT_EQ(valores.Items.size(), 2u);
  valores.ItemIndex = 0;
  EXPECT_EQ(valores.Escolhido().valor, "2000");
  valores.ItemIndex = 1;
  EXPECT_EQ(valores.Text(), "     de 5,00 a 90,00");
  EXPECT_EQ(valores.Escolhido().chave, "CHAVE-LONG");
}

struct TFrmFaixa : TFrmColetaCampo_Mod<TFrmMod> {
  ValorVariavel edValor{pnCaptura, "500", "9000"};
};
TEST_F(TopUpValuesTest, ATypedAmountMayTouchItsLimits) {
  for (auto [fora, limite] : {std::pair<std::string, std::string>{"499", "500"}, {"9001", "9000"}}) {
    op.Types(fora + "\r\r").Answers(Msg(790)).Types(limite + "\r\r");
    EXPECT_EQ(CriaExecutaForm<TFrmFaixa>(), mrOk);
    EXPECT_EQ(LeCampo(DORSEL_VALOR_TOTAL), limite);
  }
}

}  // namespace
}  // namespace modelo
