// A sale with everything that a road can hold: the host's questions, chip, PIN, a referred card, another amount.
#include "fakes/fakes.h"
#include "modules/templates/templates.h"

namespace {
using namespace modelo;

constexpr TDescritorTransacao TrnVenda{
    56, MERCADORIA, {KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, {KALVOR_PERGUNTAS, JUNTO}}};

class TFrmVenda : public TFrmTrn_Mod<TFrmMod> {
 public:
  TFrmVenda() { pDescritorTrn = TrnVenda; }
  void FormShow() override {
    VerificaEnvioEstatisticaPinpad(*this, 207);
    TFrmTrn_Mod::FormShow();
  }
  bool GravaCamposKalvor() override {
    fakes::Step("fields");
    return TFrmTrn_Mod::GravaCamposKalvor();
  }

 protected:
  void Estrada() override {
    if (!ValidaCamposForm() || !VerificaTrataCamposPerguntas(*this) || !ProcessaCartao()) return;
    EnviaCartao();
    if (!VerificaReferida()) return;
    MostraServicoFinaliza(2398);
    FinalizaChip();
  }
};
class TFrmVenda_Mnu : public TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    opcoes = {{"Venda", CriaExecutaForm<TFrmVenda>}, {"Outra", CriaExecutaForm<TFrmVenda>}};
  }
};

class TFrmConsulta : public TFrmVenda {
  void Estrada() override { ConsultaComCartao(); }
};

struct RoadsTest : fakes::FormTest {
  RoadsTest() { Pedido(); }
  static void Pedido() {
    world = {};
    PresetaRecusa();
    Grava({{DORSEL_VALOR_TOTAL, 9000}, {KALVOR_TIPO_VENDA, 0}});
  }
  TModulo modulo{"Teste.bpl", "Teste - v"};
};

TEST_F(RoadsTest, TheStepsOfASaleHaveTheirOrder) {
  Grava(KALVOR_SERVICO_5, "PERG:01,Odometro,10101,1,7;");
  world.replies = {[] { Grava(KALVOR_SERVICO_FINALIZA, "SALDO 10,00"); }};
  op.Types("77\r\r");
  EXPECT_EQ(CriaExecutaForm<TFrmVenda>(), mrOk);
  EXPECT_EQ(world.steps,
      (std::vector<std::string>{"fields", "VerificaProcessamentoCartao", "LerSenha", "VerificaObtemDadosCartao",
          "host 56", "VerificaTrataTrnReferida", "TrataMensagensCartaoCHIP", "answer 0 APROVADA"}));
  EXPECT_EQ(world.shown, (std::vector<std::string>{Msg(1091), "SALDO 10,00"}));
  EXPECT_EQ(world.messages, std::vector<std::string>{"56:|9000|PERG:01,77,10101;|"});
}

TEST_F(RoadsTest, QuestionsGivenUpLeaveTheSaleToTheOperator) {
  Grava(KALVOR_SERVICO_5, "PERG:01,Odometro,10101,1,7;");
  op.Sees("Odometro").Clicks("Retorna").Sees("90,00").Clicks("Retorna");  // it doesn't confirm itself again
  EXPECT_EQ(CriaExecutaForm<TFrmVenda>(), mrCancel);
}

TEST_F(RoadsTest, AStepThatFailsEndsTheSaleWithOneAnswer) {
  const struct {
    const char* passo;
    bool enviada, desfeita;
  } cases[] = {{"VerificaProcessamentoCartao", false, false}, {"LerSenha", false, false},
      {"VerificaObtemDadosCartao", false, false}, {"VerificaTrataTrnReferida", true, false},
      {"TrataMensagensCartaoCHIP", true, true}};
  for (auto& c : cases) {
    Pedido();
    world.results[c.passo] = 9;
    EXPECT_EQ(CriaExecutaForm<TFrmVenda>(), mrOk) << c.passo;
    EXPECT_EQ(world.Did("host 56"), c.enviada) << c.passo;
    EXPECT_EQ(world.Did("undo"), c.desfeita) << c.passo;
    EXPECT_TRUE(world.steps.back().starts_with("answer 255 ")) << c.passo;
  }
}

TEST_F(RoadsTest, AnotherAmountNeedsTheOperatorsYes) {
  const struct {
    const char *aceita, *aprovado;
    int resposta;  // of the operator; 0: not asked
    const char* fim;
  } cases[] = {{"1", "000000009000", 0, "answer 0 APROVADA"}, {"1", "000000005000", mrYes, "answer 0 APROVADA"},
      {"1", "000000005000", mrNo, "answer 255 Finalizado pelo Operador"},
      {"0", "000000005000", 0, "answer 255 Terminal não trata valor parcial aprovado"_w}};
  for (auto& c : cases) {
    Pedido();
    Grava({{DORSEL_HABILITA_ALTERACAO_VALOR, c.aceita}, {KALVOR_FUNCAO, 3}});  // a sale
    world.replies = {[&] { Grava(KALVOR_REGISTROS_Q, std::string("010") + c.aprovado); }};
    if (c.resposta) op.Sees("Aceita 50,00 de 90,00?").Answers("50,00", c.resposta);
    CriaExecutaForm<TFrmVenda>();
    EXPECT_EQ(world.steps.back(), c.fim);
    EXPECT_EQ(world.Did("undo"), !std::string(c.fim).starts_with("answer 0"));
  }
}

TEST_F(RoadsTest, WhatARefusedCardHasLeftIsNoPart) {
  world.replies = {[] { Grava({{DORSEL_STATUS_TRANSACAO, "51"}, {KALVOR_REGISTROS_Q, "010000000005000"}}); }};
  CriaExecutaForm<TFrmVenda>();
  EXPECT_TRUE(world.steps.back().starts_with("answer 51 ")) << world.steps.back();
  EXPECT_FALSE(world.Did("undo"));
}
TEST_F(RoadsTest, APartThatIsUndoneTellsTheHostWhyAndNobodyThatItWasApproved) {
  world.replies = {[] {
    Grava({{KALVOR_REGISTROS_Q, "010000000005000"}, {KALVOR_SERVICO_D, "APROVADA"},
        {KALVOR_SERVICO_RESPOSTA, "APROVADA"}});
  }};
  CriaExecutaForm<TFrmVenda>();
  EXPECT_EQ(world.wordData, "VLDISP:0");
  EXPECT_EQ(RetornaMensagemTrivoDefault(), Msg(1590)) << "the text that the second chip step shows and passes on";
}

TEST_F(RoadsTest, AdditionalDataTakeTheModulesRoadWithoutAnAmount) {
  Limpa({DORSEL_VALOR_TOTAL});
  EXPECT_EQ(CriaExecutaForm<TFrmAdc_Mod<TFrmVenda>>(), mrOk);
  EXPECT_TRUE(world.Did("VerificaTrataTrnReferida"));
  EXPECT_TRUE(world.Did("answer 0 APROVADA"));
}

TEST_F(RoadsTest, AQueryAnswersThePosOnlyWhenItIsPrinted) {
  const struct {
    const char *codigo, *botao;  // of the host, of the operator; null: nothing is shown
    int funcao;
    const char* fim;
  } cases[] = {{"05", nullptr, 3, "answer 5 APROVADA"}, {"00", "Imprime", 3, "answer 0 APROVADA"},
      {"00", "Retorna", 3, "TrataMensagensCartaoCHIP"}, {"00", "Retorna", 1, "answer 255 Finalizado pelo Operador"}};
  for (auto& c : cases) {
    Pedido();
    Grava(KALVOR_FUNCAO, c.funcao);
    modulo.ImprimeCupom = true;
    world.replies = {[&] {
      Grava({{DORSEL_STATUS_TRANSACAO, c.codigo}, {KALVOR_SERVICO_D, "APROVADA"}, {KALVOR_QTD_SERVICO_I, 1}});
      Grava(KALVOR_CUPOM, "SALDO");
    }};
    if (c.botao) op.Sees("SALDO").Clicks(c.botao);
    EXPECT_EQ(CriaExecutaForm<TFrmConsulta>(), mrOk);
    EXPECT_EQ(world.steps.back(), c.fim);
  }
}

TEST_F(RoadsTest, AFailedCheckEndsASaleThatRunsAgain) {
  modulo.fechaCom10269 = true;
  Grava({{DORSEL_VALOR_TOTAL, "0"}, {KALVOR_CAPTURA_CARTAO, 1}});
  op.Answers(Msg(790));
  EXPECT_EQ(CriaExecutaForm<TFrmVenda>(), mrOk);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 Finalizado pelo Operador"});
}

TEST_F(RoadsTest, TheFirstScreenGivenUpAnswersThePos) {
  Limpa({DORSEL_VALOR_TOTAL});
  op.Types("1").Clicks("Retorna").Types("9");
  EXPECT_EQ(CriaExecutaForm<TFrmVenda_Mnu>(), mrCancel);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 Finalizado pelo Operador"});
}

TEST_F(RoadsTest, TheApprovalOfTheDaysStatisticsIsNotThatOfTheSale) {
  IniFile("Cliente.ini").Set("EstatisticaPinpad", "Realiza", "SIM");
  world.results["LerSenha"] = 9;
  for (int i = 0; i < 2; ++i) CriaExecutaForm<TFrmVenda>();
  EXPECT_EQ(world.messages.size(), 1u);
  EXPECT_EQ(world.steps.back(), "LerSenha");
  EXPECT_TRUE(world.Did("answer 255 Finalizado pelo Operador"));
}

}  // namespace
