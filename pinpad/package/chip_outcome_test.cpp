#include "hostlink/message_kinds.h"
#include "pinpad/package/sale_test.h"
#include "platform/base/test_cipher.h"

namespace pinpad {

using Steps = std::vector<std::string>;

// A chip sale as the forms of all modules run it, from the card to the answer
class ChipSaleTest : public SaleTest {
 protected:
  static constexpr TDescritorTransacao kVenda{56, MERCADORIA, {DORSEL_VALOR_TOTAL, KALVOR_DADOS_EMV}};

  bool AntesDoHost() {
    Servicos({{KALVOR_SERVICO_1, "0299"}, {KALVOR_SERVICO_3, kServico3}, {20006, "60518273940617283940QZ"}});
    Grava({{20027, "020001"}, {20137, "1"}});
    return AnalisaDadosCartao() == 0 && VerificaProcessamentoCartao(lbMensagem, advice) && LerSenha("CREDITO") == 0 &&
           VerificaObtemDadosCartao(lbMensagem);
  }
  void Vende(int dpchip = 0, bool isr = false) {
    ASSERT_TRUE(AntesDoHost());
    AutorizaTransacao(kVenda, &lbMensagem);
    TrataMensagensCartaoCHIPEx(dpchip, lbMensagem, advice, isr);
    KalvorGravaArquivo();
  }
  TProcedureEnviaTrnAdviceOffLine advice = [this](bool bTrnAdvice) {
    if (bTrnAdvice) Grava(KALVOR_ADVICE_OFFLINE, "1");
    AutorizaTransacao(kVenda, &lbMensagem);
    Limpa({KALVOR_ADVICE_OFFLINE});
  };
};

TEST_F(ChipSaleTest, Approved) {
  Open("cartao ; chip1 texto=\"SENHA NO PINPAD\" digitos=1234");
  LeCartao();
  Vende();
  EXPECT_EQ(host.steps, (Steps{"message 56", "answer 00 APROVADA"}));
  EXPECT_EQ(LeCampo(DORSEL_FINALIZACAO), "01REFERENCIA");
  // The PIN that the chip step took, and nobody asked for another
  EXPECT_EQ(test_cipher::AbreSenha(LeCampo(KALVOR_BLOCO_SENHA), kNumero, kServico3), "1234");
  EXPECT_FALSE(Logged("senha")) << File("pinpad.log");
  EXPECT_TRUE(LeCampo(KALVOR_TRILHAS_CRIPTOGRAFADAS).starts_with("NUMCRP:"));
  EXPECT_TRUE(LeCampo(KALVOR_DADOS_EMV).starts_with("DPCHIP:07"));
  EXPECT_TRUE(LeCampo(KALVOR_DADOS_FINALIZACAO).starts_with("DPCHIP:07"));
  EXPECT_TRUE(Logged("o cliente retira o cartao"));
}
TEST_F(ChipSaleTest, ThePinMayStayOnTheCard) {
  Open("cartao ; chip1 texto=\"SENHA NO PINPAD\" senha=0");
  LeCartao();
  Vende();
  EXPECT_EQ(host.steps, (Steps{"message 56", "answer 00 APROVADA"}));
  EXPECT_EQ(LeCampo(KALVOR_BLOCO_SENHA), "");
}

// ---- the card has the last word

// The gravest that can happen: the host has approved, the card has not, and the shop would give the goods away.
TEST_F(ChipSaleTest, RefusedAfterTheHostsApproval) {
  struct Case {
    const char* chip2;
    int dpchip;
    bool isr, advised;
    int rede, mensagem;
  };
  const Case cases[] = {
      {"st=7", 0, false, true, 299, 1063},
      {"st=7", 1, false, true, 5, 1063},
      {"st=6", 0, false, false, 299, 1900},
      {"st=11", 1, false, false, 299, 1063},
      {"isr=0", 0, true, false, 299, 1063},
      {"isr=0", 1, true, true, 5, 2257},
      {"inicio=15", 0, false, false, 299, 1063},
  };
  std::string script;
  for (auto& c : cases) script += std::string("chip2 ") + c.chip2 + " ; ";
  Open(script + "cartao");
  for (auto& c : cases) {
    host.steps.clear();
    LeCartao();
    Grava(KALVOR_REDE_DESTINO, c.rede);
    Vende(c.dpchip, c.isr);  // the host answers "approved" to the advice too
    Steps expected{"message 56", "undo"};
    if (c.advised) expected.push_back("advice 56");
    expected.push_back((c.chip2 == std::string("st=6") ? "answer 255 " : "answer FF ") + Msg(c.mensagem));
    EXPECT_EQ(host.steps, expected) << c.chip2;
    EXPECT_EQ(LeCampo(DORSEL_FINALIZACAO), "") << c.chip2;
    EXPECT_EQ(RetornaMensagemTrivoDefault(), Msg(c.mensagem)) << c.chip2;
    EXPECT_EQ(lbMensagem.Caption, Msg(c.mensagem)) << c.chip2;
  }
}
TEST_F(ChipSaleTest, AnAdviceThatBreaksDoesNotBringTheApprovalBack) {
  Open("chip2 st=7");
  LeCartao();
  advice = [](bool) {
    Grava(DORSEL_STATUS_TRANSACAO, "00");
    throw std::runtime_error("broken");
  };
  Vende();
  EXPECT_EQ(host.steps, (Steps{"message 56", "undo", "answer FF " + Msg(801)}));
}
TEST_F(ChipSaleTest, RefusedByTheHost) {
  struct Case {
    const char* chip2;
    int rede;
    bool undone, advised;
  };
  const Case cases[] = {
      {"st=0", 299, false, false}, {"st=11", 299, false, false}, {"st=11", 5, true, false}, {"st=7", 299, true, true}};
  std::string script;
  for (auto& c : cases) script += std::string("chip2 ") + c.chip2 + " ; ";
  Open(script + "cartao");
  auto refuses = [] {
    Grava({{DORSEL_STATUS_TRANSACAO, "51"}, {KALVOR_SERVICO_V, "51"}, {DORSEL_FINALIZACAO, ""}});
    Grava({{KALVOR_SERVICO_D, "SEM SALDO"}, {DORSEL_MENSAGEM_OPERADOR, "SEM SALDO"}});
  };
  for (auto& c : cases) {
    host.steps.clear();
    host.replies = {refuses};
    LeCartao();
    Grava(KALVOR_REDE_DESTINO, c.rede);
    Vende();
    Steps expected{"message 56"};
    if (c.undone) expected.push_back("undo");
    if (c.advised) expected.push_back("advice 56");
    expected.push_back(c.advised ? "answer FF SEM SALDO" : "answer 51 SEM SALDO");
    EXPECT_EQ(host.steps, expected) << c.chip2 << c.rede;
  }
}
TEST_F(ChipSaleTest, TheChipDecidesForASilentHost) {
  Open();
  for (auto second : {"00", "05"}) {
    host.steps.clear();
    host.replies = {[] {
                      Grava({{DORSEL_STATUS_TRANSACAO, "FF"}, {KALVOR_SERVICO_V, "TM"}});
                    },
        [second] { Grava(DORSEL_STATUS_TRANSACAO, second); }};
    LeCartao();
    Vende(1);
    EXPECT_EQ(host.steps, (Steps{"message 56", "message 56", std::string("answer ") + second + " APROVADA"}));
    EXPECT_EQ(Logged("Nao Aceita"), second == std::string("05"));
  }
}

// ---- before the host

TEST_F(ChipSaleTest, RefusedBeforeTheHostIsAsked) {
  struct Case {
    const char *chip1, *servico5;
    Steps steps;
  };
  const Case cases[] = {
      {"st=7 erro=\"NEGADA\"", "", {"answer FF " + Msg(1163)}},
      {"st=7", "DPCHIP:1;", {"advice 56", "answer FF " + Msg(1163)}},  // whatever the host says to that
      {"inicio=6 erro=\"SEM RESPOSTA DO CHIP\"", "DPCHIP:1;", {"answer FF SEM RESPOSTA DO CHIP"}},
      {"inicio=7 erro=\"NEGADA\"", "", {"answer FF NEGADA"}}, {"st=8", "", {"answer FF " + Msg(1888)}},
      {"espera=sempre", "", {"answer FF " + Msg(1888)}}, {"st=9", "", {}},  // the client runs the sale again
  };
  std::string script;
  for (auto& c : cases) script += std::string("chip1 ") + c.chip1 + " ; ";
  Open(script + "cartao");
  for (auto& c : cases) {
    host.steps.clear();
    LeCartao();
    Servicos({{KALVOR_SERVICO_5, c.servico5}});
    Grava(DORSEL_STATUS_TRANSACAO, "00");
    EXPECT_FALSE(AntesDoHost()) << c.chip1;
    EXPECT_EQ(host.steps, c.steps) << c.chip1;
    EXPECT_NE(Resultado(), 0) << c.chip1;
    EXPECT_EQ(LeCampo(KALVOR_RESULTADO_MODULO) == "1", c.steps.empty()) << c.chip1;
  }
}
TEST_F(ChipSaleTest, TheBanksPinpadKeepsThePinOfARefusedCard) {
  Script("pinpad estrito=1 ; [segundo] ; cartao ; chip1 st=7 senha=1 digitos=2468");
  ASSERT_EQ(MsgPadrao(), 0);
  ASSERT_EQ(AbrePinpadCB(), 0);
  ASSERT_EQ(LerCartaoCB("BANCO"), 0);
  Grava({{10401, "1"}, {KALVOR_FUNCAO, "13"}, {KALVOR_REDE_DESTINO, "805"}, {10402, "v3.00.E88r25"}});
  Vende();
  EXPECT_EQ(test_cipher::AbreSenha(LeCampo(KALVOR_BLOCO_SENHA), kNumero, kServico3), "2468");
  EXPECT_EQ(host.steps, (Steps{"message 56", "answer 00 APROVADA"}));
}

// ---- the host asks for the cardholder

TEST_F(ChipSaleTest, ReferredToTheCardholder) {
  struct Case {
    const char* pergunta;
    int mensagem;
  };
  Open("pergunta resposta=1980 ; pergunta st=8 ; pergunta st=6");
  for (auto [pergunta, mensagem] : {Case{"answered", 0}, Case{"cancelled", 801}, Case{"failed", 1515}}) {
    host = {};
    Servicos({{KALVOR_SERVICO_5, ""}});
    LeCartao();
    ASSERT_TRUE(AntesDoHost());
    host.replies = {[] {
      Grava({{DORSEL_STATUS_TRANSACAO, "77"}, {KALVOR_SERVICO_V, "77"}});
      Servicos({{KALVOR_SERVICO_5, "CNFP001:ANO DE NASCIMENTO;"}});
    }};
    AutorizaTransacao(kVenda);
    if (mensagem == 801) op.Answers(Msg(1069), ui::mrYes);
    EXPECT_EQ(VerificaTrataTrnReferida(lbMensagem, kVenda), mensagem == 0) << pergunta;
    auto last = mensagem ? "answer FF " + Msg(mensagem) : "message 56";
    EXPECT_EQ(host.steps, (Steps{"message 56", last})) << pergunta;
  }
}

}  // namespace pinpad
