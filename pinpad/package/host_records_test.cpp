#include "pinpad/package/host_records.h"

#include "pinpad/package/package_test.h"

namespace pinpad {

using HostRecordsTest = PackageTest;

TEST_F(HostRecordsTest, TheCardApprovesWhatTheHostCounts) {
  Grava({{DORSEL_VALOR_TOTAL, "10,00"}, {KALVOR_TAXA_SERVICO, "200"}, {KALVOR_TAXA_EMBARQUE, "30"},
      {DORSEL_VALOR_ENTRADA_ADM, "4"}, {KALVOR_VALOR_SAQUE, "5000"}});
  struct Case {
    const char *servico1, *q044;
    bool saque;
    const char* total;
  };
  const Case cases[] = {
      {"0125", "", false, "1234"},
      {"0125", "", true, "6234"},
      {"0006", "", false, "1004"},
      {"0006", "04401", false, "1034"},
      {"0202", "", false, "1234"},
      {"0202", "04410", false, "1204"},
  };
  for (auto& c : cases) {
    Grava({{KALVOR_SERVICO_1, c.servico1}, {KALVOR_REGISTROS_Q, c.q044}});
    EXPECT_EQ(SomaValores(c.saque), c.total) << c.servico1 << " " << c.q044;
  }
}
TEST_F(HostRecordsTest, FindsRecordsOfTheReply) {
  Grava(KALVOR_QTD_SERVICO_A, "0003");
  Grava(KALVOR_SERVICO_A_DADOS, "01" + std::string(200, 'x'), 0);  // too long to be one
  Grava(KALVOR_SERVICO_A_DADOS, "01SCHAVE=1", 1);
  Grava(KALVOR_SERVICO_A_DADOS, "02SEGUNDO", 2);
  EXPECT_EQ(ProcuraServicoA("01", 116), "ServicoA=01SCHAVE=1");
  EXPECT_EQ(ProcuraServicoA("02", 5), "02SEG");
  EXPECT_EQ(ProcuraServicoA("03", 116), "");
  Grava(KALVOR_SERVICO_A_DADOS, "012502DO BANCO", 0);
  EXPECT_EQ(ProcuraServicoA("01", 116), "ServicoA=01SCHAVE=1");
  EXPECT_EQ(ProcuraServicoA("02", 116), "012502DO BANCO");

  Grava(20006, "CHAVE6");
  EXPECT_EQ(ObtemServico6_Q023().servico6, "CHAVE6");
  Grava(KALVOR_REGISTROS_Q, "023CHAVE23");
  auto chave = ObtemServico6_Q023();
  EXPECT_EQ(chave.q023 + chave.servico6, "CHAVE23");

  const std::pair<const char*, ServicoW> cases[] = {{"0002", ServicoW::kSemValidade}, {"0001", ServicoW::kComValidade},
      {"0000", ServicoW::kAusente}, {"ABCD", ServicoW::kAusente}};
  Grava(KALVOR_REGISTROS_SERVICO, "W" + std::string(101, ' ') + "1", 0);
  Grava(KALVOR_REGISTROS_SERVICO, "W", 1);
  for (auto [quantos, resposta] : cases) {
    Grava(KALVOR_QTD_SERVICO_X, quantos);
    EXPECT_EQ(TestaServicoW(), resposta) << quantos;
  }
}

}  // namespace pinpad
