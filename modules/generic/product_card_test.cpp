#include "fakes/fakes.h"
#include "modules/generic/generico.h"

namespace generico {

constexpr TDescritorTransacao TrnVenda{56, MERCADORIA, {{DORSEL_VALOR_TOTAL, 4}, {KALVOR_PERGUNTAS, JUNTO}}};

struct TFrmProduto_Trn : TFrmTrn_Mod {  // a sale as the screens of such cards have it
  TFrmProduto_Trn() { pDescritorTrn = TrnVenda; }
  void Estrada() override {
    if (!VerificaCamposCapturadosPerguntasFuelCtrl(true) || !ProcessaCartao()) return;
    EnviaCartao();
    FinalizaChip();
  }
  void TrataServicoQ_010_ValorAprovado() override { TrataServicoQ_010_ValorAprovadoDiferente(); }
};

struct ProductCardTest : fakes::FormTest {
  static void Pede(std::initializer_list<std::pair<unsigned, Valor>> campos) {
    world = {};
    PresetaRecusa();
    Grava({{KALVOR_FUNCAO, 3}, {DORSEL_VALOR_TOTAL, 3000}, {KALVOR_TIPO_OPERACAO_CARTAO, 1}});
    Grava(campos);
  }
};

TEST_F(ProductCardTest, ProductsAndQuestionsComeBeforeTheCard) {
  const struct {
    const char *servico5, *produtos, *resposta;
  } cases[] = {
      {"PRODQ:3;PRODC:7,GASOLINA,1,2000;8,OLEO,1,1000", "2", "answer 0 APROVADA"},
      {"PRODQ:3", "", "answer 255 Não existem produtos"},
      {"CONSPRO:0;PRODQ:0;PRODC:7,GASOLINA,1,2000;PERG:01,Odometro,10101,0,7", "", "answer 0 APROVADA"},
      {"", "", "answer 0 APROVADA"},
  };
  for (auto& c : cases) {
    Pede({{KALVOR_SERVICO_5, c.servico5}});
    if (VerificaServico5("PERG:")) op.Types("77\r\r");
    TGenericoMain modulo;
    CriaExecutaForm<TFrmProduto_Trn>();
    EXPECT_EQ(LeCampo(DORSEL_QTD_PRODUTOS), c.produtos) << c.servico5;
    EXPECT_EQ(world.steps.back(), FromUtf8(c.resposta)) << c.servico5;
  }
}

TEST_F(ProductCardTest, AnotherAmountNeedsTheYesOfWhomItTouches) {
  const struct {
    const char* aprovado;
    int operador, cliente;  // what they say; 0 of the operator: he is not asked
    bool vendida;
  } cases[] = {{"3000", 0, 0, true}, {"2500", mrYes, 0, true}, {"2500", mrNo, 0, false}, {"3500", 0, 0, true},
      {"3500", mrYes, 9, false}};
  for (auto& c : cases) {
    Pede({});
    world.results["ObtemConfirmacao"] = c.cliente;
    world.replies = {[&] { Grava(KALVOR_REGISTROS_Q, std::string("010") + c.aprovado); }};
    TGenericoMain modulo;
    if (c.operador) op.Answers(c.cliente ? Msg(1069) : "25,00", c.operador);
    CriaExecutaForm<TFrmProduto_Trn>();
    EXPECT_EQ(world.Did("answer 0 APROVADA"), c.vendida) << c.aprovado;
    EXPECT_EQ(world.Did("undo"), !c.vendida) << c.aprovado;
    EXPECT_EQ(world.Did("ObtemConfirmacao"), std::string(c.aprovado) == "3500");
  }
}

}  // namespace generico
