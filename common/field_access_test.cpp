#include "fakes/fakes.h"

namespace {

using FieldAccess = fakes::FormTest;

std::string Answer() { return LeCampo(DORSEL_STATUS_TRANSACAO) + " " + LeCampo(DORSEL_MENSAGEM_OPERADOR); }

TEST_F(FieldAccess, ReadsListsOfUnequalLength) {
  Grava(DORSEL_PRODUTO_CODIGO, "7891", 1);
  EXPECT_EQ(LeCampo(DORSEL_PRODUTO_CODIGO) + LeCampo(DORSEL_PRODUTO_CODIGO, 1), "7891");
  EXPECT_EQ(LeCampo(DORSEL_PRODUTO_CODIGO, 2) + LeCampo(DORSEL_PRODUTO_CODIGO, 9) + LeCampo(1126, 1), "");
}
TEST_F(FieldAccess, TextsEndAtAZeroByteAndBytesDoNot) {
  const std::string bytes(
      "12\0\x04"
      "34",
      6);
  Grava(KALVOR_CARTAO, bytes);
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), "12");
  std::string value;
  EXPECT_EQ(KalvorLeCampoMaxLen(KALVOR_CARTAO, 0, value), 0);
  EXPECT_EQ(value, bytes);
  KalvorLeCampoMaxLen(KALVOR_CARTAO, 0, value, 4);
  EXPECT_EQ(value, bytes.substr(0, 4));
  EXPECT_LT(KalvorLeCampoMaxLen(KALVOR_CARTAO, 1, value), 0);
  EXPECT_EQ(value, "");
}
TEST_F(FieldAccess, ARefusedWriteNamesTheFieldAndNotTheValue) {
  for (unsigned id : {7u, 65535u, 65536u + KALVOR_CARTAO}) {
    try {
      Grava(id, "5412340000001234");
      ADD_FAILURE() << id;
    } catch (const std::range_error& e) {
      EXPECT_EQ(std::string(e.what()).find("5412"), std::string::npos);
      EXPECT_NE(std::string(e.what()).find("em GravaCampoString(" + std::to_string(id) + ", 0)"), std::string::npos);
    }
    EXPECT_THROW(LeCampo(id), std::range_error);
  }
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), "");
}

TEST_F(FieldAccess, OnlyZerosAreAnApproval) {
  const std::pair<const char*, int> cases[] = {
      {"00", 0}, {"0", 0}, {"FF", 255}, {"", 255}, {"05", 5}, {"-6", -6}, {"4294967296", 255}};
  for (auto [status, result] : cases) {
    Grava(DORSEL_STATUS_TRANSACAO, status);
    EXPECT_EQ(Resultado(), result) << status;
  }
}
TEST_F(FieldAccess, RefusalsForThePos) {
  const std::tuple<int, const char*, const char*> cases[] = {{255, "FF", "FF"}, {1, "01", "01"}, {0, "FF", "00"},
      {-3, "FF", "-3"}, {300, "2D", "2D"}, {511, "FF", "FF"}, {600, "FF", "FF"}};
  for (auto [code, status, statusEx] : cases) {
    EnviaArquivoErroPDV(code, "erro");
    EXPECT_EQ(Answer(), status + std::string(" erro")) << code;
    EnviaArquivoErroPDVEx(code, "erro");
    EXPECT_EQ(Answer(), statusEx + std::string(" erro")) << code;
  }
  EXPECT_TRUE(world.answered);
}
TEST_F(FieldAccess, TheHostsOwnTextComesFirst) {
  EXPECT_EQ(RetornaMensagemTrivoDefault("x"), "x");
  Grava({{DORSEL_MENSAGEM_OPERADOR, "preset"}, {KALVOR_SERVICO_D, "  "}});
  EXPECT_EQ(RetornaMensagemTrivoDefault("x"), "preset");
  Grava(KALVOR_SERVICO_RESPOSTA, "SALDO 10");
  EXPECT_EQ(RetornaMensagemTrivoDefault("x"), "SALDO 10");
}
TEST_F(FieldAccess, TheAdministrativeItem) {
  TrataCampoADM();
  EXPECT_EQ(LeCampo(KALVOR_HORA_ADM), "");
  Grava({{DORSEL_CUPOM_FISCAL, "4711"}, {DORSEL_OPERADOR, "7"}});
  TrataCampoADM();
  EXPECT_EQ(LeCampo(KALVOR_HORA_ADM), "ADM:15062024;000000;4711;;7;;;;");
  Grava({{DORSEL_DATA_CUPOM, "14/06/2024"}, {DORSEL_HORA_CUPOM, "23:59:01"}});
  TrataCampoADM();
  EXPECT_EQ(LeCampo(KALVOR_HORA_ADM), "ADM:14062024;235901;4711;;7;;;;");
  Grava(DORSEL_OPERADOR, "ANA;7");
  TrataCampoADM();
  EXPECT_EQ(LeCampo(KALVOR_HORA_ADM), "ADM:14062024;235901;4711;;ANA7;;;;");
}

// ---- exchanges in between

TEST_F(FieldAccess, KeptFieldsComeBackAsTheyWere) {
  Grava(DORSEL_DOCUMENTO, "a");
  Grava(DORSEL_DOCUMENTO, "c", 2);
  {
    KeepFields before{DORSEL_DOCUMENTO, DORSEL_DDD};
    for (unsigned i = 0; i < 5; ++i) Grava(DORSEL_DOCUMENTO, "x", i);
    Grava(DORSEL_DDD, "11");
  }
  std::string documents;
  for (unsigned i = 0; i < 5; ++i) documents += LeCampo(DORSEL_DOCUMENTO, i) + "|";
  EXPECT_EQ(documents + LeCampo(DORSEL_DDD), "a||c|||");
  {
    KeepFields before({DORSEL_DOCUMENTO, DORSEL_DDD}, KeepFields::kEmptied);
    Grava({{DORSEL_DOCUMENTO, "new"}, {DORSEL_DDD, "12"}});
  }
  EXPECT_EQ(LeCampo(DORSEL_DOCUMENTO) + LeCampo(DORSEL_DDD), "new12");
  {
    KeepFields before({DORSEL_DOCUMENTO, DORSEL_DDD}, KeepFields::kEmptied);
    Limpa({DORSEL_DOCUMENTO});
    Grava(DORSEL_DDD, "13");
  }
  EXPECT_EQ(LeCampo(DORSEL_DOCUMENTO) + LeCampo(DORSEL_DOCUMENTO, 2) + LeCampo(DORSEL_DDD), "newc13");
}

TEST_F(FieldAccess, AHelperExchangeLeavesARefusalBehind) {
  struct {
    HelperExchange::Kind kind;
    const char *before, *during, *after, *service;
  } const cases[] = {
      {HelperExchange::kAsked, "FF", "00", "FF Finalizado pelo Operador", "new"},
      {HelperExchange::kAsked, "FF", "05", "05 during", "new"},  // the operator reads why
      {HelperExchange::kSilent, "05", "00", "05 before", "old"},
      {HelperExchange::kSilent, "00", "05", "FF Finalizado pelo Operador", "old"},  // approved was an earlier query
  };
  for (auto& c : cases) {
    Grava({{DORSEL_STATUS_TRANSACAO, c.before}, {DORSEL_MENSAGEM_OPERADOR, "before"}, {KALVOR_SERVICO_5, "old"},
        {DORSEL_NUM_DOCUMENTO, "old"}});
    {
      HelperExchange exchange(c.kind);
      Grava({{DORSEL_STATUS_TRANSACAO, c.during}, {DORSEL_MENSAGEM_OPERADOR, "during"}, {KALVOR_SERVICO_5, "new"},
          {DORSEL_NUM_DOCUMENTO, "new"}});
    }
    EXPECT_EQ(Answer(), c.after);
    EXPECT_EQ(LeCampo(KALVOR_SERVICO_5), c.service) << c.after;
    EXPECT_EQ(LeCampo(DORSEL_NUM_DOCUMENTO), c.service) << c.after;
  }
}

}  // namespace
