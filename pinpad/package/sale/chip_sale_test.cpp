// Whole chip sales over the real link, with a POS and a host on the other sides: what the host holds in the end is what
// the POS was told.
#include "common/zarod.h"
#include "hostlink/message_kinds.h"
#include "hostlink/test_host/shop.h"
#include "pinpad/package/pinpad.h"

using hostlink::Shop;

class ChipSale : public Shop {
 protected:
  ChipSale() {
    for (auto file : {"Quelvo.so", "Pernavo.so", "Mensagens.tsv"})
      std::filesystem::create_symlink(std::string(PROGRAM_FOLDER) + "/" + file, folder + file);
    Put("script", "chip2 st=7 erro=\"NEGADA PELO CARTAO\"");
    setenv("PERNAVO_SCRIPT", (folder + "script").c_str(), 1);
    setenv("PERNAVO_LOG", (folder + "pinpad.log").c_str(), 1);
  }
  ~ChipSale() override { DestroiHandlePinpad(); }
  void SetUp() override {
    Shop::SetUp();
    ASSERT_EQ(MsgPadrao(), 0);
  }

  // One request of the POS, as the client and the forms of all modules carry it out; the answer
  std::string Sell() {
    static constexpr TDescritorTransacao kConsulta{21, CONSULTA, {"0299", DORSEL_VALOR_TOTAL, KALVOR_TIPO_VENDA}},
        kVenda{56, MERCADORIA, {"0299", DORSEL_VALOR_TOTAL, KALVOR_DADOS_EMV, KALVOR_BLOCO_SENHA}};
    ui::Form tela;
    ui::Label lbMensagem{tela};
    auto advice = [&](bool bTrnAdvice) {
      if (bTrnAdvice) Grava(KALVOR_ADVICE_OFFLINE, "1");
      AutorizaTransacao(kVenda, &lbMensagem);
      Limpa({KALVOR_ADVICE_OFFLINE});
    };
    Ask("CRT", "003-000 = 12,34\n");
    EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
    Grava({{KALVOR_FUNCAO, "3"}, {KALVOR_TIPO_VENDA, "1"}});
    EXPECT_EQ(LerCartao("DEBITO", false), 0);
    EXPECT_EQ(AutorizaTransacao(kConsulta), 0);
    EXPECT_EQ(AnalisaDadosCartao(), 0);
    EXPECT_TRUE(VerificaProcessamentoCartao(lbMensagem, advice));
    EXPECT_EQ(LerSenha("DEBITO"), 0);
    EXPECT_TRUE(VerificaObtemDadosCartao(lbMensagem));
    EXPECT_EQ(AutorizaTransacao(kVenda, &lbMensagem), 0);
    TrataMensagensCartaoCHIP(0, lbMensagem, advice);
    KalvorGravaArquivo();
    FinalizaComunicacaoPinpad();
    return Take();
  }
  std::string Status() { return Take("Resp/Dorsel.STS"); }
  ui::Operator op{ui::Operator::kReal};
};

// The card refuses what the host has approved: the customer is not charged, and the shop keeps its goods.
TEST_F(ChipSale, RefusedByTheCard) {
  auto answer = Sell();
  EXPECT_EQ(LineOf(answer, "009-000"), "FF") << answer;
  EXPECT_EQ(LineOf(answer, "030-000"), Msg(1063));
  EXPECT_EQ(LineOf(answer, "027-000"), "");
  EXPECT_TRUE(host.Ledger().ends_with(";undone\n")) << host.Ledger();

  answer = Sell();  // another card agrees
  EXPECT_EQ(LineOf(answer, "009-000"), "00") << answer;
  Ask("CNF", "027-000 = " + LineOf(answer, "027-000") + "\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 5);
  KalvorEnviarFinalizacao(1);
  EXPECT_TRUE(host.Ledger().ends_with(";confirmed\n")) << host.Ledger();
}
TEST_F(ChipSale, RefusedByTheCardWhileTheHostIsSilent) {
  host.Play("131 lost");
  EXPECT_EQ(LineOf(Sell(), "009-000"), "FF");
  EXPECT_TRUE(host.Ledger().ends_with(";open\n")) << host.Ledger();
  host.Play("");
  Sell();  // nothing new is sold before the host has heard of it
  EXPECT_NE(host.Ledger().find(";undone\n000002"), std::string::npos) << host.Ledger();
}
TEST_F(ChipSale, ThePosHasATelephoneTyped) {
  Ask("DPP", "565-008 = 2=11.222.333/0001-81\n565-009 = 011111" + PreencherBrancosDireita("TELEFONE", 32) +
                 "TELEFONE:       |11XXXXXXXXXXX\n");
  ASSERT_GE(KalvorLeArquivo(nullptr), 0);
  EXPECT_EQ(ObtemDadosPinpadDireto("DADOS"), 0);
  KalvorGravaArquivo();
  auto answer = Take();
  EXPECT_EQ(LineOf(answer, "009-000"), "00") << answer;
  EXPECT_NE(answer.find(" = 011112345678901\n"), std::string::npos) << answer;
}
