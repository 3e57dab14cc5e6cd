#include "fakes/fakes.h"

namespace {

using ReplyServices = fakes::FormTest;

void Reply(unsigned field, const std::vector<std::string>& records) {
  Limpa({field});
  for (unsigned i = 0; i < records.size(); ++i) Grava(field, records[i], i);
}

TEST_F(ReplyServices, ATagCountsOnlyWhereAnItemBegins) {
  Reply(KALVOR_SERVICO_5, {"CRYPTOBIN:ABC;PRODX:Id=1,Q=2;Id=3,Q=1;DPCHIP:1;",
                              "LPERG:0007,KM:,0,1,8,N#12,Placa,0,7,7,AN;BIN:12", "TDEB:1;sobra;XVENC:;TDEB:23"});
  const std::pair<const char*, const char*> cases[] = {
      {"BIN:", "12"},                   // not that of "CRYPTOBIN:"
      {"PERG:", ""},                    // not that of "LPERG:"
      {"KM:", ""},                      // the text of a question
      {"PRODX:", "Id=1,Q=2;Id=3,Q=1"},  // a list with the sign that ends other items
      {"TDEB:", "23"},                  // the last one holds
      {"XVENC:", ""},
  };
  for (auto [tag, value] : cases) EXPECT_EQ(VerificaServico5String(tag), value) << tag;
  EXPECT_EQ(VerificaServico5String("DPCHIP:", true), "DPCHIP:1");
  EXPECT_TRUE(
      VerificaServico5("TDEB:", '2') && VerificaServico5("TDEB:") && VerificaServico5MultiFlag("TDEB:", '3', 2));
  EXPECT_FALSE(
      VerificaServico5("TDEB:", '1') || VerificaServico5("XVENC:") || VerificaServico5MultiFlag("TDEB:", '3', 3));
}
TEST_F(ReplyServices, AnEmptyProductIsSeenByTheCaller) {
  Reply(KALVOR_SERVICO_5, {"PRODX:Id=1;;Id=2;AID:1"});
  EXPECT_EQ(VerificaServico5String("PRODX:"), "Id=1;;Id=2");
  Reply(KALVOR_SERVICO_5, {"PRODX:;"});
  EXPECT_EQ(VerificaServico5String("PRODX:"), "");
}
TEST_F(ReplyServices, ItemsComeAndGo) {
  Reply(KALVOR_SERVICO_5, {"CNFP001:7", "BIN:12;CNFP001:8;PRODX:a=1;b=2;AID:1;"});
  RemovePrefixoServico5("CNFP001:");
  AdicionaPrefixoServico5("PERG:0012,Odometro,0,1,7");
  EXPECT_EQ(VerificaServico5String("CNFP001:"), "");
  EXPECT_EQ(
      VerificaServico5String("BIN:") + VerificaServico5String("PRODX:") + VerificaServico5String("AID:"), "12a=1;b=21");
  EXPECT_EQ(VerificaServico5String("PERG:"), "0012,Odometro,0,1,7");
  EXPECT_EQ(LeCampo(KALVOR_QTD_SERVICO_5), "3");
}

TEST_F(ReplyServices, RecordsAreFoundInTheirFieldAndInTheStore) {
  Reply(KALVOR_REGISTROS_Q, {"008000000000100", "010000000012500", "010000000000001"});
  Reply(KALVOR_REGISTROS_SERVICO, {"Q039150", "R10A", "Q039200"});
  Grava(KALVOR_QTD_SERVICO_X, 5);  // more than are there
  EXPECT_EQ(ServicoQ("010"), "000000012500");
  EXPECT_EQ(ServicoQ("039"), "200") << "a record that a module has added counts";
  EXPECT_EQ(ServicoQ("042"), "");
  EXPECT_EQ(ProcuraServico(false, KALVOR_REGISTROS_Q, 'Q', "039"), "");
  EXPECT_EQ(ProcuraServicoEx(KALVOR_REGISTROS_Q, 'Q', "008", 5), "00800");
  int quantos = 0;
  EXPECT_EQ(ProcuraServicos(KALVOR_REGISTROS_Q, 'Q', "039", quantos, "<#>"), "039150<#>039200");
  EXPECT_EQ(quantos, 2);

  EXPECT_TRUE(ProcuraRemoveServico(KALVOR_REGISTROS_Q, 'Q', "008"));
  EXPECT_FALSE(ProcuraRemoveServico(KALVOR_REGISTROS_Q, 'Q', "008"));
  EXPECT_EQ(ServicoQ("010"), "000000012500") << "an emptied record hides those behind it";
}
TEST_F(ReplyServices, RulesOfATransactionCode) {
  Reply(
      KALVOR_REGISTROS_Q, {"023chave", "031003CPLANO:1<#>046MAPACAP:4<#>032LPERG:0007,Matricula,0,1,8,N#12,KM,0,1,6,N",
                              "031066SUPERVISOR:-1"});
  EXPECT_EQ(CapturaRetornoQ031("3", "CPLANO:"), "CPLANO:1");
  EXPECT_EQ(CapturaRetornoQ031("32", "LPERG:"), "LPERG:0007,Matricula,0,1,8,N#12,KM,0,1,6,N");
  EXPECT_EQ(CapturaRetornoQ031("032", "PERG:"), "");
  EXPECT_EQ(CapturaRetornoQ031("066", "SUPERVISOR:"), "");
  EXPECT_EQ(CapturaRetornoQ031Ex("046", "MAPACAP:") + CapturaRetornoQ031Ex("045", "MAPACAP:"), "4-1");
  EXPECT_EQ(VerificaRetornaServicoQ031("046MAPACAP:"), "MAPACAP:4");
  for (auto& line : world.audit) EXPECT_EQ(line.find("Matricula"), std::string::npos) << "a record may hold card data";
}

TEST_F(ReplyServices, OtherServices) {
  Grava({{20004, "01;29;045"}, {KALVOR_SERVICO_1, "012500123"}});
  EXPECT_TRUE(VerificaServico4("1") && VerificaServico4("45"));
  EXPECT_FALSE(VerificaServico4("9") || VerificaServico4("") || VerificaServico4("x"));
  TrataServico1BandeiraCartao();
  EXPECT_EQ(LeCampo(DORSEL_BANDEIRA), "00123");

  Reply(KALVOR_SERVICO_RESPOSTA, {"CARTAO@BLOQUEADO", "LIGUE"});
  EXPECT_EQ(TrataServicoM("Confirma ?", 100), "CARTAO\r\nBLOQUEADO\r\nLIGUE\r\nConfirma ?");
  EXPECT_EQ(TrataServicoM("", 6), "CARTAO");
}
TEST_F(ReplyServices, AFuelCardIsAKindOfSale) {
  Reply(KALVOR_SERVICO_5, {"TCARTAO:9"});
  Grava(KALVOR_TIPO_VENDA, "0");
  TrataServico5TipoVenda();
  EXPECT_EQ(LeCampo(KALVOR_TIPO_VENDA), "0") << "a private-label card is no kind of sale";
  Reply(KALVOR_SERVICO_5, {"TCARTAO:71"});
  TrataServico5TipoVenda();
  EXPECT_EQ(LeCampo(KALVOR_TIPO_VENDA), "7");
}

}  // namespace
