#include "pinpad/package/package_test.h"

namespace pinpad {

using ui::mrNo;
using ui::mrYes;

constexpr auto kTrilha1 = "B0000111122223337^CLIENTE TESTE^9912", kTrilha2 = "0000111122223337=99122010000000000000",
               kNumero = "0000111122223337";

class CardReadTest : public PackageTest {
 protected:
  CardReadTest() {
    Grava({{KALVOR_TIPO_VENDA, "0"}, {KALVOR_FUNCAO, "3"}, {DORSEL_VALOR_TOTAL, "10,00"}});
    Grava(KALVOR_PERMITE_DIGITAR, "1");
    // An approval that somebody else left behind: no read that fails may let it stand.
    Grava(DORSEL_STATUS_TRANSACAO, "00");
    cardHooks.FazSomenteTrnConsultaBins = [this](ui::Label*) { return ++queries, accepted; };
  }
  void TearDown() override {
    PackageTest::TearDown();
    EXPECT_EQ(outside.audit.find("1111"), std::string::npos) << "a card number is in the audit";
    EXPECT_FALSE(Logged(kNumero));
  }
  void ExpectRefused(int result) {
    EXPECT_NE(result, 0);
    EXPECT_NE(Resultado(), 0);
  }
  int queries = 0;
  bool accepted = true;
};

// ---- on the pinpad

TEST_F(CardReadTest, ReadsAStripe) {
  Open("cartao tipo=00 t1=\"" + std::string(kTrilha1) + "\"");
  const auto doCartao = {KALVOR_TRILHAS_CRIPTOGRAFADAS, KALVOR_DADOS_EMV, KALVOR_BLOCO_SENHA, KALVOR_KSN_SENHA,
      KALVOR_IDENTIFICACAO_POSITIVA, KALVOR_DADOS_CHIP_CODIGO};
  for (auto id : doCartao) Grava(id, "de outro cartao");
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), std::string(kTrilha2) + '\x04' + kTrilha1);
  EXPECT_EQ(LeCampo(KALVOR_TRILHA_2), kTrilha2);
  EXPECT_EQ(LeCampo(KALVOR_TRILHA_1), kTrilha1);
  EXPECT_EQ(LeCampo(KALVOR_TIPO_OPERACAO_CARTAO), "1");
  EXPECT_EQ(LeCampo(KALVOR_TIPO_CARTAO), "00");
  for (auto id : doCartao) EXPECT_EQ(LeCampo(id), "") << id;
}
TEST_F(CardReadTest, ReadsAChip) {
  Open();
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), kTrilha2);
  EXPECT_EQ(LeCampo(KALVOR_TIPO_CARTAO), "03");
  EXPECT_EQ(LeCampo(KALVOR_DADOS_CHIP_APLICACAO), "CREDITO TESTE");
}
TEST_F(CardReadTest, ReadsACardWithoutContact) {
  Open("pinpad semcontato=1 ; cartao st=21 erro=\"INSIRA O CARTAO\" ; cartao tipo=50");
  After(60, [] { EXPECT_EQ(Cartao().lbMensagem2.Caption, Msg(2167)); });
  op.Answers("INSIRA O CARTAO");
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  EXPECT_EQ(LeCampo(KALVOR_MODO_ENTRADA_CARTAO), "50");
  EXPECT_EQ(LeCampo(KALVOR_TIPO_CARTAO), "00");
  EXPECT_EQ(LeCampo(10342), "1");
}
TEST_F(CardReadTest, ThePinpadMayWantTheCardOnceMore) {
  Open();
  for (auto otherSoftware : {"1", "0"}) {
    Grava(KALVOR_CARTAO_LIDO, "2");
    EXPECT_EQ(LerCartao("CREDITO"), 0);  // nobody is asked again how it comes in
    EXPECT_EQ(LeCampo(KALVOR_USA_LIB_EMV), otherSoftware);
  }
}
TEST_F(CardReadTest, TheCustomersCancelKeyAsksTheOperator) {
  Open("cartao st=8 ; cartao tipo=00 ; cartao st=8");
  op.Answers(Msg(1069), mrNo);
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  op.Answers(Msg(1069), mrYes);
  ExpectRefused(LerCartao("CREDITO", false));
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), "");
}
TEST_F(CardReadTest, TheOperatorCancels) {
  Open("cartao espera=sempre");
  After(500, Cancel);
  After(900, Cancel);
  op.Answers(Msg(1069), mrNo).Answers(Msg(1069), mrYes);
  Limpa({DORSEL_STATUS_TRANSACAO});
  EXPECT_EQ(LerCartao("CREDITO", false), -1);
  EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO) + LeCampo(DORSEL_MENSAGEM_OPERADOR), "FF" + Msg(801));
  EXPECT_TRUE(Logged("Operacao"));
  EXPECT_TRUE(Logged("interrompe"));
}
TEST_F(CardReadTest, TheOperatorCancelsBeforeTheReadBegins) {
  Open();
  After(1, Cancel);
  op.Does([] { ui::Application.Sleep(500); }).Answers(Msg(1069), mrYes);
  EXPECT_EQ(LerCartao("CREDITO", false), -1);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), "");
  EXPECT_NE(Resultado(), 0);
}
TEST_F(CardReadTest, ACardThatSomebodyHasForgottenComesOutFirst) {
  Open("pinpad esquecido=30 ; cartao espera=30");
  After(500, [] {
    EXPECT_EQ(Cartao().lbMensagem2.Caption, Msg(1865));
    Cancel();
  });
  op.Answers(Msg(1069), mrYes);
  EXPECT_EQ(LerCartao("CREDITO", false), -1);  // the operator has a queue
  EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO) + LeCampo(KALVOR_CARTAO), "FF");
  After(2500, [] { EXPECT_EQ(Cartao().lbMensagem2.Caption, Msg(307)); });
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), kTrilha2);
}
TEST_F(CardReadTest, TheOperatorEndsAReadThatFailsAtOnceAgainAndAgain) {
  std::string script = "pinpad";
  for (int i = 0; i < 20; ++i) script += " ; cartao inicio=9";
  Open(script);  // then a good card
  After(200, [] {
    ASSERT_TRUE(Cartao().btCancelar.CanFocus());
    Cancel();
  });
  op.Answers(Msg(1069), mrYes);
  EXPECT_EQ(LerCartao("CREDITO", false), -1);
  EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO) + LeCampo(KALVOR_CARTAO), "FF");
}
TEST_F(CardReadTest, OpensAClosedCommunicationAgain) {
  Open("cartao inicio=15 ; cartao st=15 ; cartao tipo=00 ; cartao st=15 ; abre ; abre ; abre ; abre ; abre st=6");
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  op.Answers(Formata(Msg(302), {15}));
  ExpectRefused(LerCartao("CREDITO", false));
}
TEST_F(CardReadTest, WithoutAPinpadOrItsLibrary) {
  Script("pinpad porta=COM9");
  op.Answers(Msg(192));
  EXPECT_EQ(MsgPadrao(), -1);
  Grava(KALVOR_PERMITE_DIGITAR, "0");
  op.Answers(Msg(1860));
  ExpectRefused(LerCartao("CREDITO"));
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(1860));

  DestroiHandlePinpad();
  std::filesystem::remove(folder + "/Quelvo.so");
  ExpectRefused(LerCartao("CREDITO"));
  EXPECT_EQ(state.Status, kSemBiblioteca);
  EXPECT_NE(outside.audit.find("Saiu LoadPinDll - hPinDll 0 - Retorno Nao OK"), std::string::npos);
}
TEST_F(CardReadTest, NothingElseTouchesThePinpadInTheMeantime) {
  Open("cartao espera=20 tipo=00");
  After(300, [] {
    EXPECT_EQ(FinalizaComunicacaoPinpad(), -1);
    EXPECT_EQ(LerCartao("OUTRA"), -1);
    DestroiHandlePinpad();
  });
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), kTrilha2);
}

// ---- typed

TEST_F(CardReadTest, ReadsATypedCard) {
  Open("cartao tipo=50 cod=123");
  ASSERT_EQ(LerCartao("CREDITO", false), 0);  // of another card
  op.Clicks("Digitado").Types("0000111122\r").Answers(Msg(317)).Types("0000-1111-2222-3337\r").Sees("000011**********");
  op.Types("1325\r").Answers(Msg(324)).Types("1225\r");
  EXPECT_EQ(LerCartao("CREDITO"), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), kNumero);
  EXPECT_EQ(LeCampo(KALVOR_DATA_VENCIMENTO_CARTAO), "1225");
  EXPECT_EQ(LeCampo(KALVOR_TIPO_OPERACAO_CARTAO), "2");
  EXPECT_EQ(LeCampo(KALVOR_TIPO_CARTAO), "99");
  for (auto id : {KALVOR_DADOS_CHIP_APLICACAO, KALVOR_DADOS_CHIP_CODIGO, KALVOR_MODO_ENTRADA_CARTAO})
    EXPECT_EQ(LeCampo(id), "") << id;
  EXPECT_EQ(queries, 1);
}
TEST_F(CardReadTest, WhatTheHostSaysOfATypedCard) {
  struct Case {
    const char *servico5, *box, *validade;
    bool accepted;
  };
  const Case cases[] = {
      {"XVENC:1;", "", "", true}, {"PDIG:0;", "Digitacao Nao Permitida", "0532", false},
      {"", "", "0532", false},  // refused by the query itself
  };
  for (auto& c : cases) {
    Grava(KALVOR_SERVICO_5, c.servico5);
    Grava(KALVOR_QTD_SERVICO_5, "1");
    Grava(DORSEL_STATUS_TRANSACAO, "00");
    accepted = *c.servico5;
    op.Types(std::string(kNumero) + "\r");
    if (*c.box) op.Answers(c.box);
    int result = LerCartao("CREDITO");
    EXPECT_EQ(result == 0, c.accepted) << c.servico5;
    EXPECT_EQ(Resultado() == 0, c.accepted) << c.servico5;
    EXPECT_EQ(LeCampo(KALVOR_DATA_VENCIMENTO_CARTAO), c.validade) << c.servico5;
  }
}
TEST_F(CardReadTest, TypingIsGivenUp) {
  state.MsgOperador = "CARTAO VENCIDO";  // of this customer's last read
  op.Sees("CARTAO VENCIDO").Types("0000").Clicks("Cancelar");
  EXPECT_EQ(LerCartao("CREDITO"), -1);
  EXPECT_EQ(state.MsgOperador, "") << "the next customer would see it";
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(801));
  ExpectRefused(-1);
}
TEST_F(CardReadTest, ACardWithoutGoodChipAndStripeIsTyped) {
  const auto errors = "cartao st=9 erro=\"ERRO NO CHIP\" ; cartao st=10 erro=\"ERRO DE LEITURA\"";
  Open(errors);
  op.Answers(Msg(303), mrNo).Clicks("Digitado").Types(std::string(kNumero) + "\r1225\r");
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  EXPECT_EQ(LeCampo(KALVOR_INDICADOR_FALLBACK), "1");
  EXPECT_EQ(LeCampo(KALVOR_TIPO_OPERACAO_CARTAO), "2");

  DestroiHandlePinpad();
  Open(errors);
  Grava(KALVOR_TIPO_VENDA, "1");  // a debit card is not
  op.Answers(Msg(303), mrNo);
  ExpectRefused(LerCartao("DEBITO", false));
  EXPECT_EQ(LeCampo(KALVOR_INDICADOR_FALLBACK), "0");
}
TEST_F(CardReadTest, ACancelledDebitCardIsTypedWithASupervisor) {
  Put("Cliente.ini", "[TODOS]\nPermiteDebitoDigitadoCancelandoMagnetico=1\n");
  bool supervisor = false;
  cardHooks.ValidaSupervisor = [&] { return supervisor; };
  Open("cartao st=8 ; cartao st=8");
  op.Answers(Msg(1069), mrYes).Answers(Msg(1886), mrYes);
  ExpectRefused(LerCartao("DEBITO", false));
  supervisor = true;
  op.Answers(Msg(1069), mrYes).Answers(Msg(1886), mrYes).Types(std::string(kNumero) + "\r1225\r");
  EXPECT_EQ(LerCartao("DEBITO", false), 0);
}
TEST_F(CardReadTest, TheSameTypedCardOnlyNeedsItsDateAgain) {
  op.Types(std::string(kNumero) + "\r1225\r");
  EXPECT_EQ(LerCartao("CREDITO"), 0);
  Grava(20006, "chave");
  Grava(KALVOR_CARTAO_LIDO, "1");
  op.Sees("000011**********").Types("0132\r");
  EXPECT_EQ(LerCartao("CREDITO"), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO) + LeCampo(KALVOR_DATA_VENCIMENTO_CARTAO), std::string(kNumero) + "0132");
  EXPECT_EQ(LeCampo(20006), "chave");
}
TEST_F(CardReadTest, ABarCodeStandsForTheCard) {
  Put("ClienteTrn.ini", "[CodigoBarrasComoCartaoDigitado]\nTrnCombustivel=1\nCodigoRede=17\n");
  Grava(KALVOR_TIPO_VENDA, "7");
  bool byNetwork = false;
  cardHooks.FazSomenteTrnConsultaBinsRedeDestino = [&](ui::Label*) { return byNetwork = true; };
  op.Types("3").Sees(Msg(1868)).Types("ab-1234567\r").Answers(Msg(1892)).Types("ab-123456789\r1225\r");
  EXPECT_EQ(LerCartao("COMBUSTIVEL"), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), "AB123456789");
  EXPECT_TRUE(byNetwork);
}
TEST_F(CardReadTest, HowLongATypedNumberMayBe) {
  struct Case {
    int maximum;
    const char *network, *number;
    bool accepted;
  };
  const Case cases[] = {
      {0, "", "00001111222", true}, {0, "", "0000111", false},
      {0, "17", "0000111", true},  // of a network with short numbers
      {0, "17", "00001", false}, {30, "", "000011112222333344445555", true},
      {0, "", "0000111122223333444", true},  // the longer ones were for that read alone
  };
  Put("ClienteTrn.ini", "[RedeEspecial]\nModuloCartaoTamMinInferior=1\n");
  for (auto& c : cases) {
    Grava(DORSEL_REDE_DESTINO, c.network);
    op.Types(std::string(c.number) + "\r");
    if (c.accepted)
      op.Types("1225\r");
    else
      op.Answers(Msg(317)).Clicks("Cancelar");
    int result = c.maximum ? LerCartaoTamMax("CARTAO", c.maximum) : LerCartao("CARTAO");
    EXPECT_EQ(result == 0, c.accepted) << c.number;
    EXPECT_EQ(LeCampo(KALVOR_CARTAO), c.accepted ? c.number : "");
  }
}

// ---- from the POS

TEST_F(CardReadTest, RefusesTheCardOfThePos) {
  Open();
  Grava(DORSEL_CARTAO_PDV, "cifrado");
  ExpectRefused(LerCartao("CREDITO"));
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), "O cartão enviado pelo PDV não pode ser lido"_w);
}
TEST_F(CardReadTest, AnotherShopOpensItsTerminalFirst) {
  Open();
  Grava(DORSEL_CODIGO_EMPRESA, "00000002");
  outside.opensTerminal = false;
  ExpectRefused(LerCartao("CREDITO", false));
  outside.opensTerminal = true;
  EXPECT_EQ(LerCartao("CREDITO", false), 0);  // tries again: the first shop's tables would be wrong for this card
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  EXPECT_EQ(outside.openings, 2);
  EXPECT_NE(outside.audit.find("De : 00000001 Para : 00000002"), std::string::npos);

  Limpa({DORSEL_CODIGO_EMPRESA, 10343});
  outside.opensTerminal = false;
  ExpectRefused(LerCartao("CREDITO", false));
  outside.opensTerminal = true;
  EXPECT_EQ(LerCartao("CREDITO", false), 0);  // on the way back as well
  EXPECT_EQ(outside.openings, 4);
  EXPECT_EQ(IniFile("Cliente.ini").Text("CLIENTTRIVO", "EmpresaForcadaPDV"), "");
}

// ---- others

TEST_F(CardReadTest, ReadsOnTheSecondPinpadAlone) {
  Script("pinpad estrito=1 ; [segundo] ; cartao tipo=00 t2=0000999988887777=9912");
  ASSERT_EQ(AbrePinpadCB(), 0);
  EXPECT_FALSE(state.PinpadInstalado);
  EXPECT_EQ(LerCartaoCB("BANCO"), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), "0000999988887777=9912");
  FormataDadosPinpadCB(true);
  EXPECT_EQ(LeCampo(KALVOR_SERIE_PINPAD_SENHA) + LeCampo(10244), "SIM0001900");
  FechaPinpadCB();
  EXPECT_EQ(state.hPinCB, nullptr);
}
TEST_F(CardReadTest, ChecksACardOfTheShopsProgramme) {
  Open("cartao t2=0000111122223336=9912 tipo=00 ; cartao t2=0000111122223337=9912 tipo=00 ; cartao tipo=00");
  EXPECT_EQ(LerCartaoProprietario("Gusdrel.dll", "CLIENTE"), 2);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(1870));
  EXPECT_EQ(LerCartaoProprietario("Gusdrel.dll", "CLIENTE"), 0);
  EXPECT_EQ(Resultado(), 0);
  EXPECT_EQ(LeCampo(1219), kNumero);
  op.Answers("Outra.dll");
  ExpectRefused(LerCartaoProprietario("Outra.dll", "CLIENTE"));
}
TEST_F(CardReadTest, HalfALibraryAcceptsNoCard) {
  Open("cartao tipo=00");
  ExpectRefused(LerCartaoProprietario(HALF_GUSDREL, "CLIENTE"));
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(1875));
  EXPECT_EQ(LeCampo(DORSEL_RESULTADO_CARTAO_PROPRIETARIO), "");
}

}  // namespace pinpad
