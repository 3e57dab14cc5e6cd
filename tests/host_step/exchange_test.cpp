// The host step against a host at the other end of a line, in real time.
#include "common/zarod.h"
#include "hostlink/test_host/shop.h"

namespace {

// Sends sales through AutorizaTransacao to a scripted test host and checks both ends: the messages
// the host received and the fields left for the POS. Each test starts from a request already read
// in SetUp, and Play tells the host how to treat a message code, such as 56, the sale's.
constexpr TDescritorTransacao kVenda{56, MERCADORIA, {KALVOR_REDE_DESTINO, {DORSEL_VALOR_TOTAL, 4}}};

struct TFrmEspera : ui::Form {
  ui::Label lbMensagem{*this};
  std::vector<std::string> seen;
  // Notes the caption every 20 ms, which works only if messages are still handled during the wait.
  // Declared last, as its action uses the two members above.
  ui::Timer tmRelogio{*this, 20, [this] { seen.push_back(lbMensagem.Caption); }};
};

struct Exchange : hostlink::Shop {
  void SetUp() override {
    Shop::SetUp();
    Ask("CRT", "003-000 = 12,34\n");
    ASSERT_EQ(KalvorLeArquivo(nullptr), 3);
    Grava(KALVOR_REDE_DESTINO, "0299");
    // Taken last, so Codes() skips whatever the host received before the test itself began.
    before = host.Received().size();
  }
  std::vector<int> Codes() const {  // of the messages since the request
    std::vector<int> codes;
    for (auto& message : host.Received()) codes.push_back(message.header.code);
    codes.erase(codes.begin(), codes.begin() + long(before));
    return codes;
  }
  std::size_t before = 0;
};

TEST_F(Exchange, ASaleGoesThereAndItsAnswerComesBackWhileTheScreenLives) {
  host.Play("56 late 1");
  auto form = ui::CreateForm<TFrmEspera>();
  form->tmRelogio.Enabled = true;
  EXPECT_EQ(AutorizaTransacao(kVenda, &form->lbMensagem), 0);

  // Entry 1 is the second field in kVenda, the total: 12,34 travels as "1234".
  EXPECT_EQ(hostlink::ValuesOf(host.Received().back().body)[1], "1234");
  EXPECT_EQ(NumeroDe(DORSEL_NUM_DOCUMENTO), 1);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), LeCampo(KALVOR_SERVICO_D));
  EXPECT_NE(LeCampo(KALVOR_SERVICO_D), "");
  EXPECT_GE(form->seen.size(), 2u);
  EXPECT_TRUE(form->seen.back().starts_with(Msg(43) + " ")) << form->seen.back();

  KalvorGravaArquivo();
  EXPECT_EQ(LineOf(Take(), "009-000"), "00");
}

TEST_F(Exchange, WhatFailsIsARefusalForThePos) {
  const std::pair<const char*, const char*> cases[] = {
      {"56 refuse 51 SALDO INSUFICIENTE", "51 SALDO INSUFICIENTE"},
      {"56 lost", "255 Servico Indisponivel"},
      {"56 garbage", "255 Servico Indisponivel"},
  };
  for (auto [script, answer] : cases) {
    host.Play(script);
    // A lost answer never comes, so the limit is short there.
    WaitForReplies(std::string_view(script) == "56 lost" ? 1 : 20);
    // Starts from an approval, so the check passes only if the refusal overwrites both fields.
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, "CARTAO OK"}});
    EXPECT_NE(AutorizaTransacao(kVenda), 0);
    EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO) + " " + RetornaMensagemTrivoDefault(), answer) << script;
  }
}

TEST_F(Exchange, ADueOpeningGoesFirst) {
  IniFile("Cliente.ini").Set("TODOS", "DeveRealizarAberTerm", "1");
  EXPECT_EQ(AutorizaTransacao(kVenda), 0);
  EXPECT_EQ(Codes(), (std::vector<int>{1, 56}));

  IniFile("Cliente.ini").Set("TODOS", "DeveRealizarAberTerm", "1");
  host.Play("1 refuse 77 TERMINAL BLOQUEADO");
  EXPECT_NE(AutorizaTransacao(kVenda), 0);
  // The second opening is refused and no second 56 follows: the sale was not sent.
  EXPECT_EQ(Codes(), (std::vector<int>{1, 56, 1}));
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), "TERMINAL BLOQUEADO");
}

}  // namespace
