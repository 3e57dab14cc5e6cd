#include "fakes/fakes.h"
#include "hostlink/message_kinds.h"

namespace {

constexpr TDescritorTransacao kSale{56, MERCADORIA, {DORSEL_VALOR_TOTAL}};
using Steps = std::vector<std::string>;

struct TFrmEspera : ui::Form {
  ui::Label lbMensagem{*this};
  std::vector<std::string> seen;  // on the label, whenever the timer could run
  ui::Timer tmRelogio{*this, 20, [this] { seen.push_back(lbMensagem.Caption); }};
};
struct HostStep : fakes::FormTest {
  HostStep() {
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, "CARTAO OK"}, {KALVOR_SERVICO_D, "CARTAO OK"}});
    pinpadHooks.AtualizaServicoR01_12 = [] { return fakes::Step("tables to the pinpad"); };
    RunPendingChecks(nullptr);  // of another test
    world.steps.clear();
  }
  ~HostStep() override { pinpadHooks = {}; }
  static void Due(const std::string& key) { IniFile("Cliente.ini").Set("TODOS", "DeveRealizarAberTerm" + key, "1"); }
  static std::string Answer() { return LeCampo(DORSEL_STATUS_TRANSACAO) + " " + LeCampo(DORSEL_MENSAGEM_OPERADOR); }
};

TEST_F(HostStep, TheScreenLivesWhileTheHostThinks) {
  auto form = ui::CreateForm<TFrmEspera>();
  form->tmRelogio.Enabled = true;
  Grava(KALVOR_TEMPO_RESTANTE, 44);
  world.polls.assign(10, -1);
  EXPECT_EQ(AutorizaTransacao(kSale, &form->lbMensagem), 0);
  EXPECT_EQ(Answer(), "00 APROVADA");
  EXPECT_GE(form->seen.size(), 4u);
  EXPECT_EQ(form->seen.back(), Msg(43) + " 44");
  EXPECT_FALSE(world.answered);  // that is the caller's
}
TEST_F(HostStep, AnExchangeOnceBegunIsWaitedForEvenAtTheEndOfTheProgram) {
  ui::Application.Terminated = true;
  world.polls.assign(3, -1);
  EXPECT_EQ(AutorizaTransacao(kSale), 0);
  ui::Application.Terminated = false;
  EXPECT_TRUE(world.polls.empty());
}

TEST_F(HostStep, AFailureNeverReadsAsTheApprovalBeforeIt) {
  const std::pair<int, int> cases[] = {{-200, 0}, {-101, 0}, {0, -300}, {0, -302}};  // of sending, of waiting
  for (auto [sent, waited] : cases) {
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, " "}});
    world.results["host 56"] = sent;
    world.polls = {waited};
    EXPECT_NE(AutorizaTransacao(kSale), 0) << sent << " " << waited;
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(801));
    EXPECT_EQ(LeCampo(KALVOR_SERVICO_D), "");
  }
}
TEST_F(HostStep, ACallInTheMiddleOfAnotherIsRefused) {
  auto form = ui::CreateForm<TFrmEspera>();
  int inner = 0;
  form->tmRelogio.OnTimer = [&] {
    form->tmRelogio.Enabled = false;
    inner = AutorizaTransacao(kSale);
  };
  form->tmRelogio.Enabled = true;
  world.polls.assign(10, -1);
  EXPECT_EQ(AutorizaTransacao(kSale), 0);
  EXPECT_EQ(inner, 255);
  EXPECT_EQ(world.steps, Steps{"host 56"});
  EXPECT_EQ(AutorizaTransacao(kSale), 0);
}

// ---- terminal opening

TEST_F(HostStep, ADueOpeningComesFirstAndItsChecksWhenTheSaleIsOver) {
  Due("");
  Grava({{KALVOR_REDE_DESTINO, "0125"}, {KALVOR_SUBFUNCAO, "7"}});
  AutorizaTransacao(kSale);
  EXPECT_EQ(world.steps, (Steps{"opening", "tables to the pinpad", "host 56"}));
  EXPECT_EQ(LeCampo(KALVOR_REDE_DESTINO), "0125");

  world.otherModule = [] { Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {KALVOR_REDE_DESTINO, "x"}, {10158, "x"}}); };
  PresetaRecusa("NEGADA");
  for (int i = 0; i < 2; ++i) RunPendingChecks(nullptr);
  AutorizaTransacao(kSale);
  EXPECT_EQ(world.steps, (Steps{"opening", "tables to the pinpad", "host 56", "module 0005 routine 8",
                             "module 0125 routine 9", "module 0125 routine 7", "host 56"}));
  EXPECT_EQ(LeCampo(KALVOR_REDE_DESTINO) + LeCampo(KALVOR_SUBFUNCAO), "01257");
}
TEST_F(HostStep, AnOpeningThatFailsSendsNoSale) {
  struct {
    const char *key, *step;
    int result;
  } const cases[] = {{"", "opening", -402}, {"PrefMAID", "PrefixosAbertura[0]=MAID:1", -200}};
  for (auto& c : cases) {
    Due(c.key);
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, "CARTAO OK"}, {KALVOR_SERVICO_D, "CARTAO OK"}});
    world.steps.clear();
    world.results = {{c.step, c.result}};
    EXPECT_EQ(AutorizaTransacao(kSale), 255);
    EXPECT_EQ(Answer(), "FF " + Msg(801));
    EXPECT_EQ(RetornaMensagemTrivoDefault(), Msg(801));
    EXPECT_EQ(world.steps, Steps{c.step});
    EXPECT_TRUE(IniFile("Cliente.ini").Flag("TODOS", std::string("DeveRealizarAberTerm") + c.key)) << "it stays due";
    IniFile("Cliente.ini").EraseSection("TODOS");
  }
}
TEST_F(HostStep, OpeningsWithPrefixes) {
  const std::pair<std::vector<const char*>, const char*> cases[] = {
      {{"PrefMAID"}, "PrefixosAbertura[0]=MAID:1"},
      {{"PrefCTLS"}, "PrefixosAbertura[0]=CTLS:1"},
      {{"PrefCTLS", "PrefMAID"}, "PrefixosAbertura[0]=MAID:1<#>PrefixosAbertura[1]=CTLS:1"},
  };
  for (auto& [keys, items] : cases) {
    for (auto key : keys) Due(key);
    world.steps.clear();
    AutorizaTransacao(kSale);
    EXPECT_EQ(world.steps, (Steps{items, "opening", "tables to the pinpad", "host 56"}));
    EXPECT_TRUE(IniFile("Cliente.ini").Keys("TODOS").empty());
  }
}

TEST_F(HostStep, TheChecksOfAnAcquirerThatIsNotInstalledAreLeftOut) {
  IniFile("Cliente.ini").Set("FUNCOES_OPCIONAIS", "CorvelInstalado", "nao");
  TestaCorvel(nullptr);
  EXPECT_TRUE(world.steps.empty());
}

// ---- the POS decides in the middle of a transaction

TEST_F(HostStep, OnlyThePosItselfLetsASaleGoOn) {
  struct {
    const char *asked, *decision;  // nullptr: it says nothing about it
    bool goesOn;
  } const cases[] = {{"1", "1", true}, {"1", "0", false}, {"1", nullptr, false}};
  for (auto& c : cases) {
    world = {};
    Grava(DORSEL_DEVOLVE_RESPOSTA_PARCIAL, c.asked);
    world.requests = {[&] {
      if (c.decision) Grava(DORSEL_CONTINUA_TRANSACAO, c.decision);
    }};
    EXPECT_EQ(VerificaDevolveDorselEsperaRespostaPDV(nullptr, DORSEL_DEVOLVE_RESPOSTA_PARCIAL), c.goesOn);
    EXPECT_EQ(world.steps, Steps{"part of an answer 0 "});
    EXPECT_EQ(Answer(), "FF " + Msg(801));
  }
}
TEST_F(HostStep, APosThatIsGoneIsNotWaitedForForEver) {
  EXPECT_TRUE(VerificaDevolveDorselEsperaRespostaPDV(nullptr, DORSEL_DEVOLVE_RESPOSTA_PARCIAL));
  EXPECT_EQ(Answer(), "00 CARTAO OK");  // nothing was asked, nothing has changed
  auto form = ui::CreateForm<TFrmEspera>();
  form->tmRelogio.Interval = 1000;
  form->tmRelogio.Enabled = true;
  Grava(DORSEL_DEVOLVE_RESPOSTA_PARCIAL, "1");
  for (auto [limit, seconds] : {std::pair("0", 600u), std::pair("30", 30u)}) {
    Grava(DORSEL_TEMPO_DECISAO_PDV, limit);
    form->seen.clear();
    EXPECT_FALSE(VerificaDevolveDorselEsperaRespostaPDV(&form->lbMensagem, DORSEL_DEVOLVE_RESPOSTA_PARCIAL));
    EXPECT_NEAR(double(form->seen.size()), seconds, 1);
    EXPECT_EQ(Answer(), "FF " + Msg(801));
  }
}

}  // namespace
