#include "pinpad/package/polling.h"
#include "pinpad/package/sale_test.h"
#include "platform/base/test_cipher.h"

namespace pinpad {

using test_cipher::AbreSenha;
using ui::mrNo;
using ui::mrYes;

class PinTest : public SaleTest {
 protected:
  static std::string Typed(std::string_view cartao = kNumero, const char* chave = kServico3) {
    return AbreSenha(LeCampo(KALVOR_BLOCO_SENHA), cartao, chave);
  }
  // A stripe card, and the key that the host sent for its PIN
  void Read(const std::string& script) {
    Open("cartao tipo=00 ; " + script);
    LeCartao();
    Servicos({{KALVOR_SERVICO_3, kServico3}});
    ASSERT_EQ(AnalisaDadosCartao(), 0);
    Grava(DORSEL_STATUS_TRANSACAO, "00");
  }
  void ReadChip(const std::string& script) {  // and its first step has run
    Open("cartao ; " + script);
    LeCartao();
    Servicos({{KALVOR_SERVICO_1, "0299"}, {KALVOR_SERVICO_3, kServico3}});
    Grava({{20027, "020001"}, {20137, "1"}});
    ASSERT_EQ(AnalisaDadosCartao(), 0);
    ASSERT_TRUE(VerificaProcessamentoCartao(lbMensagem, {}));
  }
};

TEST_F(PinTest, OfAStripeCard) {
  Read("senha texto=\"DIGITE\" digitos=4321");
  After(120, [] { EXPECT_EQ(Cartao().lbMensagem.Caption, "DIGITE"); });
  EXPECT_EQ(LerSenha("CREDITO", "Senha do cliente"), 0);
  EXPECT_EQ(Typed(), "4321");
  EXPECT_EQ(LeCampo(KALVOR_BLOCO_SENHA).substr(16), "QZ");  // the end of the key record goes with it
}
TEST_F(PinTest, ADukptKeyHasASerialNumber) {
  Open("cartao tipo=00 ; senha digitos=4321");
  LeCartao();
  EXPECT_EQ(LerSenha("CREDITO"), 0);
  auto serie = LeCampo(KALVOR_KSN_SENHA);
  EXPECT_EQ(serie.size(), 20u);
  EXPECT_EQ(Typed(kNumero, serie.c_str()), "4321");
}
TEST_F(PinTest, WhetherOneIsWanted) {
  struct Case {
    const char *coleta, *processaChip;
    bool pinpad, asked;
  };
  const Case cases[] = {
      {"0", "0", true, false}, {"", "0", true, false}, {"1", "0", true, true}, {"2", "0", true, true},
      {"2", "0", false, false}, {"1", "1", true, false},  // the chip has checked it
  };
  Read("senha digitos=4321 ; senha digitos=4321");
  for (auto& c : cases) {
    Grava({{KALVOR_MODO_COLETA, c.coleta}, {KALVOR_PROCESSA_CARTAO, c.processaChip}, {KALVOR_BLOCO_SENHA, ""}});
    state.PinpadInstalado = c.pinpad;
    state.Passo = *c.processaChip == '1' ? PassoDoChip::kDecidiu : PassoDoChip::kNenhum;
    EXPECT_EQ(LerSenha("CREDITO"), 0) << c.coleta;
    EXPECT_EQ(Typed(), c.asked ? "4321" : "") << c.coleta << c.processaChip << c.pinpad;
  }
}
TEST_F(PinTest, WhateverTheCardsFlagsSay) {
  for (std::string chip : {"chip1 digitos=1111", "chip1 senha=0 ; senha digitos=1111"}) {  // or the chip has checked it
    ReadChip(chip + " ; senha digitos=2222");
    Grava(KALVOR_MODO_COLETA, "0");
    EXPECT_EQ(LerSenhaForcada("SAQUE"), 0);
    EXPECT_EQ(Typed(), "1111") << chip;
    EXPECT_EQ(LerSenhaForcada("SENHA NOVA", "", true), 0);
    EXPECT_EQ(Typed(), "2222") << chip;
    DestroiHandlePinpad();
  }
}
TEST_F(PinTest, TheCustomerMayHaveNone) {
  struct Case {
    int modo;
    bool sim;
  };
  Read("senha digitos=4321 ; senha digitos=4321 ; confirma ; confirma tecla=13");
  Grava(KALVOR_MODO_COLETA, "3");
  for (auto [modo, sim] : {Case{1, true}, Case{1, false}, Case{0, true}, Case{0, false}}) {
    Grava(KALVOR_BLOCO_SENHA, "");
    if (modo == 0) op.Answers("Tem senha?", sim ? mrYes : mrNo);
    EXPECT_EQ(LerSenha("CREDITO", "", "Tem senha?", modo), 0);
    EXPECT_EQ(Typed(), sim ? "4321" : "") << modo << sim;
  }
}
TEST_F(PinTest, OfATypedCard) {
  Open("senha digitos=9876");
  Servicos({{KALVOR_SERVICO_3, kServico3}});
  GravaCartaoDigitado();
  Grava(KALVOR_CARTAO, "");
  op.Answers("10104");
  ExpectRefused(LerSenha("CREDITO"));  // under no number any PIN would be wrong
  Grava(KALVOR_CARTAO, kNumero);
  ASSERT_EQ(AnalisaDadosCartao(), 0);
  EXPECT_EQ(LerSenha("CREDITO"), 0);
  EXPECT_EQ(Typed(), "9876");
}
TEST_F(PinTest, AStartThatFailsSendsTheSameNumberAgain) {
  Open("senha inicio=12 ; senha inicio=15 ; senha st=15 ; senha digitos=9876");
  Servicos({{KALVOR_SERVICO_3, kServico3}});
  GravaCartaoDigitado();
  Grava(KALVOR_CARTAO, kNumero);
  ASSERT_EQ(AnalisaDadosCartao(), 0);
  EXPECT_EQ(LerSenha("CREDITO"), 0);
  EXPECT_EQ(Typed(), "9876");
}

// ---- no PIN is no approval

TEST_F(PinTest, TheCustomerCancels) {
  Read("senha st=8 ; senha digitos=1234 ; senha st=8");
  op.Answers(Msg(1069), mrNo);
  EXPECT_EQ(LerSenha("CREDITO"), 0);
  EXPECT_EQ(Typed(), "1234");
  op.Answers(Msg(1069), mrYes);
  EXPECT_EQ(LerSenha("CREDITO"), 8);
  ExpectRefused(8);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(801));
}
TEST_F(PinTest, TheOperatorCancels) {
  Read("senha espera=sempre");
  After(2000, Cancel);
  op.Answers(Msg(1069), mrYes);
  EXPECT_EQ(LerSenha("CREDITO"), -1);
  ExpectRefused(-1);
  EXPECT_TRUE(Logged("Operacao"));
}
TEST_F(PinTest, NobodyTypes) {
  Read("senha espera=sempre");
  int seconds = 0;
  ui::Timer second(tela, 1000, [&] { ++seconds; });
  second.Enabled = true;
  EXPECT_EQ(LerSenha("CREDITO"), -1);
  ExpectRefused(-1);
  EXPECT_EQ(seconds, 34);
}
TEST_F(PinTest, ThePinpadFails) {
  Read("senha st=6 erro=\"SEM TECLADO\"");
  EXPECT_EQ(LerSenha("CREDITO"), 6);
  ExpectRefused(6);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), "SEM TECLADO");
}

TEST_F(PinTest, CancelledAfterAChipErrorOfTheRead) {
  Open("cartao st=9 erro=\"ERRO NO CHIP\" ; cartao tipo=00 ; senha st=8");
  LeCartao();
  op.Answers(Msg(1069), mrYes);
  ExpectRefused(LerSenha("CREDITO"));
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(801));
}

// ---- of another card, on another pinpad

TEST_F(PinTest, OfTheDriverOfAVehicle) {
  constexpr auto kMotorista = "0000999988887777";
  Read("senha digitos=2468 ; senha digitos=1357 ; campo digitos=9753");
  auto veiculo = LeCampo(KALVOR_CARTAO);
  Grava({{KALVOR_USA_LIB_EMV, "1"}, {KALVOR_SENHA_DO_MOTORISTA, "1"}, {KALVOR_CODIGO_MOTORISTA, "7"},
      {KALVOR_CARTAO_CIU, kMotorista}, {KALVOR_BLOCO_SENHA, "DO VEICULO"}});
  const std::pair<const char*, std::function<int()>> cases[] = {
      {"2468", [] { return LerSenha("FROTA"); }},
      {"1357", [] { return LerSenhaForcada("FROTA", "", true); }},
      {"9753", [] { return ObtemCampoPinpad("SENHA MOTORISTA:", "", "FROTA", 4, 8); }},
  };
  for (auto& [senha, pede] : cases) {
    EXPECT_EQ(pede(), 0) << senha;
    EXPECT_EQ(AbreSenha(LeCampo(KALVOR_BLOCO_SENHA_MOTORISTA), kMotorista, kServico3), senha);
    EXPECT_EQ(LeCampo(KALVOR_BLOCO_SENHA), "DO VEICULO") << senha;
    EXPECT_EQ(LeCampo(KALVOR_CARTAO) + LeCampo(KALVOR_TIPO_OPERACAO_CARTAO), veiculo + "1") << senha;
  }
}
TEST_F(PinTest, ACardTypedAfterAChipErrorHasNothingOfThatChip) {
  constexpr auto kDigitado = "0000999988887777";
  cardHooks.FazSomenteTrnConsultaBins = [](ui::Label*) {
    ObtemDadosEmvEx();
    EXPECT_EQ(LeCampo(KALVOR_DADOS_EMV), "") << "in the query";
    return true;
  };
  Servicos({{KALVOR_SERVICO_3, kServico3}});
  Grava(KALVOR_PERMITE_DIGITAR, "1");
  Open("cartao ; chip1 st=9 senha=1 digitos=1234 ; cartao st=9 ; cartao st=10 ; senha digitos=9876");
  LeCartao();
  ASSERT_EQ(AnalisaDadosCartao(), 0);
  ASSERT_EQ(ProcessaDadosEmv(lbMensagem), 9);

  op.Answers(Msg(303), mrNo).Clicks("Digitado").Types(std::string(kDigitado) + "\r1225\r");
  LeCartao();
  ASSERT_EQ(AnalisaDadosCartao(), 0);
  EXPECT_EQ(LerSenha("CREDITO"), 0);
  EXPECT_EQ(Typed(kDigitado, kServico3), "9876");
  ObtemDadosEmvEx();
  EXPECT_EQ(LeCampo(KALVOR_DADOS_EMV), "");
}
TEST_F(PinTest, OfACustomerWithoutACardAfterAChip) {  // his number stands where the card was
  ReadChip("chip1 digitos=1111 ; senha digitos=2222");
  ASSERT_EQ(LerSenha("CREDITO"), 0);
  Grava({{KALVOR_TIPO_OPERACAO_CARTAO, "2"}, {KALVOR_CARTAO, "0000555566667777"}});
  ASSERT_EQ(AnalisaDadosCartao(), 0);
  ASSERT_EQ(LerSenha("DOCUMENTO"), 0);
  EXPECT_EQ(Typed("0000555566667777"), "2222");
}
TEST_F(PinTest, OnTheSecondPinpad) {
  Script("pinpad estrito=1 ; [segundo] ; pinpad fabricante=Ingenico serie=77 ; cartao tipo=00 ; senha digitos=2468");
  ASSERT_EQ(MsgPadrao(), 0);
  ASSERT_EQ(AbrePinpadCB(), 0);
  ASSERT_EQ(LerCartaoCB("BANCO"), 0);
  Grava(DORSEL_STATUS_TRANSACAO, "00");
  EXPECT_EQ(LerSenhaCB("BANCO"), 0);
  EXPECT_EQ(Typed(kNumero, LeCampo(KALVOR_KSN_SENHA).c_str()), "2468");
  EXPECT_EQ(LeCampo(10244) + LeCampo(KALVOR_SERIE_PINPAD_SENHA), "02077");
  EXPECT_EQ(LeSegredo(KALVOR_CHECKSUM_CB), "");  // the host has sent no key
  Grava({{KALVOR_SERVICO_A_DADOS, "0125020001003006ABCDQZ"}, {KALVOR_QTD_SERVICO_A, "1"}});
  FormataDadosPinpadCB(true);
  EXPECT_EQ(LeSegredo(KALVOR_CHECKSUM_CB), "QZ");
  FechaPinpadCB();
  ExpectRefused(LerSenhaCB("BANCO"));
}

}  // namespace pinpad
