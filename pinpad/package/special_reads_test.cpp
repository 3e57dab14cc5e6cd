#include "pinpad/package/sale_test.h"

namespace pinpad {

using SpecialReadsTest = SaleTest;

TEST_F(SpecialReadsTest, TheSmartNetReader) {
  // Without its reader nothing was sold, though the reader's own answer is no error.
  Grava({{KALVOR_REGISTROS_Q, "0460000000002"}, {KALVOR_QTD_SERVICO_Q, "1"}, {DORSEL_STATUS_TRANSACAO, "00"}});
  Put("Cliente.ini", "[CLIENTTRIVO]\nPortaPINSmartNet=0\n");
  ExpectRefused(LerCartaoSmartNet("SMARTNET"));
  Put("Cliente.ini", "[CLIENTTRIVO]\nPortaPINSmartNet=1\n");
  EXPECT_EQ(LerCartaoSmartNet("SMARTNET"), 0);
}
TEST_F(SpecialReadsTest, TheDriversStripe) {
  struct Case {
    const char* evento;
    int resultado;
  };
  const std::string vazio(78, ' ');
  Open("evento t2=0000999988887777=9912 ; evento dados=013 ; evento dados=\"1" + vazio +
       "99CURTA\" ; evento dados=1 ; " + "evento st=6 ; evento espera=sempre");
  EXPECT_EQ(LerCartaoCIU(), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO_CIU), "0000999988887777=9912");
  EXPECT_EQ(LerCartaoCIU(), 8);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(801));
  EXPECT_EQ(LerCartaoCIU(), 0);  // a length beyond the end
  EXPECT_EQ(LeCampo(KALVOR_CARTAO_CIU), "CURTA");
  for (int resultado : {10, 6}) {
    EXPECT_EQ(LerCartaoCIU(), resultado);
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(1630));
  }
  After(2000, Cancel);
  op.Answers(Msg(1069), ui::mrYes);
  ExpectRefused(LerCartaoCIU());
}
TEST_F(SpecialReadsTest, TheCustomerIsAskedForACardAndNotToTakeOneOut) {
  for (auto script : {"pinpad", "pinpad esquecido=3"}) {
    Put("pinpad.log", "");
    Open(script);
    EXPECT_EQ(LerCartaoCIU(), 0);
    auto log = File("pinpad.log");
    log.resize(log.find("evento    inicia"));
    EXPECT_NE(log.substr(log.rfind("visor")).find(Msg(1898)), log.npos) << log;
    DestroiHandlePinpad();
  }
}

// ---- private chip cards

TEST_F(SpecialReadsTest, AChipGivesItsTwoValues) {
  const std::string valor2 = "0102030405060708090A0B0C0D0E0F10";
  Open("apdu dados=0045332ABCD ; apdu dados=0080123456789AB9000 ; apdu dados=0029000 ; apdu dados=018" + valor2 +
       "9000 ; apdu ; apdu ; apdu dados=01000001111222233339000 ; apdu dados=01011223344556677889000");
  EXPECT_EQ(LerCartaoQualidadeICI("CARTAO"), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO),
      "0123456789AB0000"
      "01020304");
  EXPECT_EQ(LeCampo(10348),
      "0000"
      "012345678900");
  EXPECT_EQ(LerCartaoConsignum("CARTAO"), 0);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO),
      "0000111122223333"
      "1122334455667788");
}
TEST_F(SpecialReadsTest, WhyAChipGivesNone) {
  struct Case {
    const char* script;
    int resultado, mensagem;
    const char* audit;
  };
  const Case cases[] = {
      {"evento dados=013", 8, 801, ""},
      {"evento dados=20", 43, 2189, "chip nao inserido"},
      {"evento dados=1", 16, 2190, "inesperado - 1 caracteres"},
      {"apdu st=6", 6, 2187, "Liga chip (Erro) 6"},
      {"apdu dados=0023B00", 62, 317, "ATR Desconhecido - 0023B00"},
      {"apdu dados=0045332ABCD ; apdu dados=010000011112222", 68, 2188, "Resposta invalida - 15 caracteres"},
      {"apdu dados=0045332ABCD ; apdu dados=0026A82", 68, 2188, "Esperado: 9000 - Recebido: 6A82"},
      {"apdu dados=0045332ABCD ; apdu dados=0029000", 16, 2190, "Numero chip nulo"},
  };
  for (auto& c : cases) {
    Open(std::string(c.script) + " ; apdu dados=0029000 ; apdu dados=003AA9000");
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {KALVOR_CARTAO, ""}});
    EXPECT_EQ(LerCartaoQualidadeICI("CARTAO"), c.resultado) << c.script;
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(c.mensagem)) << c.script;
    EXPECT_NE(outside.audit.find(c.audit), std::string::npos) << c.audit;
    EXPECT_EQ(LeCampo(KALVOR_CARTAO), "");
    ExpectRefused(c.resultado);
    DestroiHandlePinpad();
  }
  EXPECT_EQ(LerCartaoConsignum("CARTAO"), 999);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(1860));
}

}  // namespace pinpad
