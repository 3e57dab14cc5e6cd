#include "modules/templates/debit_forms.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

constexpr TDescritorTransacao TrnDebito{32, MERCADORIA, {KALVOR_VALOR_SAQUE, KALVOR_TIPO_GARANTIA}};
constexpr TDescritorTransacao TrnPreDatado{34, MERCADORIA, TrnDebito}, TrnParcelado{38, MERCADORIA, TrnDebito},
    TrnParcelaCDC{40, MERCADORIA, TrnDebito, {DORSEL_VALOR_ENTRADA_ADM, DORSEL_DATA_PREDATADO}};

struct TFrmDeb_Trn : TFrmTaxa_Trn<TFrmTrn_Mod<TFrmMod>> {
  ValorSaque edValorSaque{pnCaptura};
};

struct TFrmPrd_Deb : modelo::TFrmPrd_Deb<TFrmDeb_Trn, TrnPreDatado> {
  static inline InversaoRisco risco;
  void Estrada() override { VendaComInversaoRisco(risco); }
  int EnviaCartao() override {
    fakes::Step("the module's own step");
    return TFrmDeb_Trn::EnviaCartao();
  }
};

struct DebitTest : fakes::FormTest {
  DebitTest() { Grava({{DORSEL_VALOR_TOTAL, 10000}, {10121, "20240731"}, {10122, "20240731"}}); }
  static std::string Datas() {
    std::string datas;
    for (unsigned i = 0; !LeCampo(DORSEL_DATA_PREDATADO, i).empty(); ++i)
      datas += LeCampo(DORSEL_DATA_PREDATADO, i) + " " + LeCampo(DORSEL_VALOR_ENTRADA, i) + ";";
    return datas;
  }
  TModulo modulo{"Teste.bpl", "Teste - v"};
};

struct TFrmSaque_Deb : TFrmVis_Deb<TFrmDeb_Trn, TrnDebito> {
  static inline std::string paraOChip;
  bool VerificaCapturaSenha() override { return paraOChip = LeCampo(KALVOR_VALOR_SAQUE), true; }
};
TEST_F(DebitTest, CashIsANumberForThePinpadAndHasItsTagForTheHost) {
  Grava(KALVOR_TRANSACOES_HABILITADAS_CARTAO, "2");
  op.Types("1250\r\r");
  EXPECT_EQ(CriaExecutaForm<TFrmSaque_Deb>(), mrOk);
  EXPECT_EQ(TFrmSaque_Deb::paraOChip, "1250");
  op.Types("\r\r");
  EXPECT_EQ(CriaExecutaForm<TFrmSaque_Deb>(), mrOk);
  EXPECT_EQ(world.messages, (std::vector<std::string>{"32:T:1250||", "32:||"}));
}

TEST_F(DebitTest, APreDatedSaleStaysWithinTheHostsLimit) {
  Grava({{KALVOR_MODO_COLETA, "00001"}, {KALVOR_DATA_SUGERIDA_PREDATADO, "20240801"}, {DORSEL_NUM_PARCELAS, 3}});
  op.Sees("01/08/2024").Types("\r\r\r").Answers(Msg(323)).Types("31072024\r\r\r");
  EXPECT_EQ(CriaExecutaForm<TFrmPrd_Deb>(), mrOk);
  EXPECT_EQ(world.messages, std::vector<std::string>{"34:|G:1|"});
  EXPECT_EQ(LeCampo(DORSEL_DATA_PREDATADO), "31072024");
  EXPECT_EQ(LeCampo(DORSEL_NUM_PARCELAS), "1");
  EXPECT_TRUE(world.Did("the module's own step"));
}

TEST_F(DebitTest, TheRiskThatTheHostLeavesToTheShop) {
  const InversaoRisco forcada{.apos = kEnviaDeNovoComoVier,
      .quando = [] { return Resultado() == 48; },
      .antesDeEnviar = [] { Grava(KALVOR_TIPO_GARANTIA, "SC:1"); },
      .semSupervisor = 1394,
      .semGarantia = 1394};
  constexpr int kNada = 0, kSemSupervisor = -1;
  const struct {
    InversaoRisco risco;
    const char *primeira, *segunda;  // the host's results
    int resposta;                    // to the question
    std::string fim, ultima = "34:||";
  } cases[] = {
      {{}, "1", nullptr, mrYes, "answer 0 "},
      {{}, "1", nullptr, mrNo, "answer 255 " + Msg(801)},
      {{}, "1", nullptr, kSemSupervisor, "answer 255 " + Msg(993)},
      {{}, "48", nullptr, kNada, "answer 48 "},
      {{.apos = kEnviaDeNovo}, "1", "00", mrYes, "answer 0 "},
      {{.apos = kEnviaDeNovo}, "1", "01", mrYes, "answer 0 "},
      {{.apos = kEnviaDeNovo}, "1", "51", mrYes, "answer 51 "},
      {forcada, "1", nullptr, kNada, "answer 1 "},
      {forcada, "48", "01", mrYes, "answer 1 ", "34:|SC:1|"},
      {forcada, "48", nullptr, mrNo, "answer 255 " + Msg(1394)},
      {forcada, "48", nullptr, kSemSupervisor, "answer 255 " + Msg(1394)},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    world.steps = world.messages = {};
    world.answered = false;
    TFrmPrd_Deb::risco = c.risco;
    for (auto* codigo : {c.primeira, c.segunda})
      if (codigo)
        world.replies.push_back([=] { Grava({{DORSEL_STATUS_TRANSACAO, codigo}, {KALVOR_SERVICO_V, "sc"}}); });
    world.results["ValidarOperador"] = c.resposta == kSemSupervisor;
    op.Types("16062024\r\r");
    if (c.resposta != kNada) op.Answers(Msg(1121));
    if (c.resposta > 0) op.Answers(Msg(1122), c.resposta);
    EXPECT_EQ(CriaExecutaForm<TFrmPrd_Deb>(), mrOk);
    EXPECT_TRUE(world.steps.back().starts_with(c.fim)) << world.steps.back();
    EXPECT_EQ(world.Did("undo"), c.fim.starts_with("answer 255"));
    EXPECT_EQ(world.messages.size(), c.segunda ? 2u : 1u);
    EXPECT_EQ(world.messages.back(), c.ultima);
  }
}

TEST_F(DebitTest, TheShopsInstalmentsAreWorkedOutHere) {
  const struct {
    Tela* tela;
    const char *digitado, *datas;
  } cases[] = {
      {CriaExecutaForm<TFrmCEnt_ParLoja<TFrmDeb_Trn, TrnParcelado>>, "3\r15\r\r",
          "15062024 3334;30062024 3333;15072024 3333;"},
      {CriaExecutaForm<TFrmSEnt_ParLoja<TFrmDeb_Trn, TrnParcelado>>, "2\r15\r\r", "30062024 5000;15072024 5000;"},
      {CriaExecutaForm<TFrmSEnt_ParLoja<TFrmDeb_Trn, TrnParcelado>>, "2\r30\r1\r\r", "15072024 5000;15082024 5000;"},
  };
  for (auto& c : cases) {
    Limpa({DORSEL_NUM_PARCELAS});
    op.Types(c.digitado);
    EXPECT_EQ(c.tela(nullptr), mrOk);
    EXPECT_EQ(Datas(), c.datas);
  }
}
TEST_F(DebitTest, WithoutAnIntervalThereIsNoPlan) {
  op.Types("2\r\r\r").Answers(Msg(1119)).Clicks("Retorna");
  EXPECT_EQ((CriaExecutaForm<TFrmCEnt_ParLoja<TFrmDeb_Trn, TrnParcelado>>()), mrCancel);
}
TEST_F(DebitTest, AnIntervalThatTheHostHasLeftOutIsTypedEvenWhereNothingMayBeChanged) {
  Grava({{KALVOR_SERVICO_5, "PCNF:0"}, {DORSEL_NUM_PARCELAS, 2}});
  op.Answers(Msg(1119)).Types("15\r\r");
  EXPECT_EQ((CriaExecutaForm<TFrmCEnt_ParLoja<TFrmDeb_Trn, TrnParcelado>>()), mrOk);
  EXPECT_EQ(Datas(), "15062024 5000;30062024 5000;");
}
TEST_F(DebitTest, WhereBothAreAllowedTheOperatorIsAsked) {
  static std::string aberta;
  Tela* com = [](Form*) { return aberta = "com", int(mrOk); };
  Tela* sem = [](Form*) { return aberta = "sem", int(mrOk); };
  auto abre = [&](const char* cartao) {
    Grava(KALVOR_TRANSACOES_HABILITADAS_CARTAO, cartao);
    FrmDebParcelado(nullptr, com, sem);
    return aberta;
  };
  EXPECT_EQ(abre("00000000000010"), "com");
  EXPECT_EQ(abre("00000000000001"), "sem");
  op.Answers(Msg(9), mrYes).Answers(Msg(9), mrNo);
  EXPECT_EQ(abre("00000000000011"), "com");
  EXPECT_EQ(abre("00000000000011"), "sem");
  Grava(KALVOR_SERVICO_5, "XINTPARC:1;");
  EXPECT_EQ(abre("00000000000011"), "sem");
  EXPECT_EQ(abre("00000000000010"), "com");  // the only kind that the card has
}

TEST_F(DebitTest, ADownPaymentIsMadeTodayOrNotAtAll) {
  Grava({{DORSEL_VALOR_ENTRADA_ADM, 2000}, {DORSEL_VALOR_ENTRADA, 500}});
  op.Types("3\r").Sees("20,00").Types("16062024\r").Does([] {
    EXPECT_EQ(ui::Operator::Screen().find("20,00"), std::string::npos);
  });
  op.Types("\r");
  EXPECT_EQ((CriaExecutaForm<TFrmCpr_ParAdm<TFrmDeb_Trn, TrnParcelaCDC>>()), mrOk);
  EXPECT_EQ(LeCampo(DORSEL_VALOR_ENTRADA_ADM) + LeCampo(DORSEL_DATA_PREDATADO), "16062024");
  EXPECT_EQ(LeCampo(DORSEL_VALOR_ENTRADA), "");  // the message has no row for the other kind of down payment
}

}  // namespace
