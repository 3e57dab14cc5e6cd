#include "fakes/fakes.h"

namespace {

using EnabledTransactions = fakes::FormTest;

TEST_F(EnabledTransactions, PositionsOfTheFlagStrings) {
  EXPECT_TRUE(TransacoesHabilitadasDorsel(1) && TransacoesHabilitadasDorsel(90)) << "without flags all is on";
  EXPECT_FALSE(TransacoesHabilitadas(23, 1)) << "the terminal knows 22 kinds";
  EXPECT_FALSE(ColetaHabilitada(1) || CompreSaqueHabilitado(1));
  Grava(DORSEL_TRANSACOES_HABILITADAS, "102");
  const std::pair<int, bool> cases[] = {{0, true}, {1, true}, {2, false}, {3, true}, {4, false}};
  for (auto [position, on] : cases) EXPECT_EQ(TransacoesHabilitadasDorsel(position), on) << position;
  Grava(KALVOR_TRANSACOES_HABILITADAS_CARTAO, "02");
  EXPECT_TRUE(TransacoesHabilitadas(2, 1) && CompreSaqueHabilitado(2));
  EXPECT_FALSE(TransacoesHabilitadas(1, 1) || TransacoesHabilitadas(2, 2));

  EXPECT_TRUE(TrataServicoC_TransacoesHabilitadasTerminal(8)) << "without service C";
  Grava({{20122, 1}, {10115, "00000001"}});
  EXPECT_TRUE(TrataServicoC_TransacoesHabilitadasTerminal(8));
  EXPECT_FALSE(TrataServicoC_TransacoesHabilitadasTerminal(9));
}

TEST_F(EnabledTransactions, WhatKindOfCard) {
  struct {
    const char* type;
    bool chip, processed, contact, emv;
  } const cases[] = {
      {"", false, false, false, false},  // none was read
      {"00", false, false, false, false},
      {"99", false, false, false, false},
      {"01", true, true, true, false},
      {"03", true, true, true, true},
      {"05", true, false, false, false},
      {"06", true, true, false, true},
  };
  for (auto& c : cases) {
    Grava(KALVOR_TIPO_CARTAO, c.type);
    EXPECT_EQ(VerificaSeCartaoLidoCHIP(), c.chip) << c.type;
    EXPECT_EQ(CartaoProcessaChip(), c.processed) << c.type;
    EXPECT_EQ(EhCartaoChipComContato(), c.contact) << c.type;
    EXPECT_EQ(EhCartaoEMV(), c.emv) << c.type;
  }
  for (auto* track : {"5123456789012346=29121010000",
           "5123456789012346\x04"
           "B5123456789012346^NOME",
           "5123456789012346"}) {
    Grava(KALVOR_CARTAO, track);
    EXPECT_EQ(NumeroCartao(), "5123456789012346");
  }
}

TEST_F(EnabledTransactions, ThePinByTheRulesOfTheHost) {
  Grava(KALVOR_MODO_COLETA, "301");
  EXPECT_TRUE(bVerificaTrnEspecificaCapturaSenhaDiferenteDefault("64"));
  EXPECT_EQ(LeCampo(KALVOR_MODO_COLETA), "301") << "no rule, so nothing is recorded";

  Grava({{KALVOR_SERVICO_5, "XSENHA:1;CAPSENHA:1"}, {KALVOR_REGISTROS_Q, "031064CAPSENHA:1<#>066CAPSENHA:0"}});
  EXPECT_TRUE(bVerificaTrnEspecificaCapturaSenhaDiferenteDefault("64"));
  EXPECT_EQ(LeCampo(KALVOR_MODO_COLETA), "3010000000000000000000") << "how the PIN is asked stays";
  EXPECT_FALSE(bVerificaTrnEspecificaCapturaSenhaDiferenteDefault("65"));
  EXPECT_EQ(LeCampo(KALVOR_MODO_COLETA), "0010000000000000000000");
  EXPECT_TRUE(bVerificaTrnEspecificaCapturaSenhaDiferenteDefault("064"));
  EXPECT_EQ(LeCampo(KALVOR_MODO_COLETA), "1010000000000000000000");
  EXPECT_FALSE(bVerificaTrnEspecificaCapturaSenhaDiferenteDefault("066"));
  Grava(KALVOR_SERVICO_5, "XSENHA:0;CAPSENHA:1");
  EXPECT_TRUE(bVerificaTrnEspecificaCapturaSenhaDiferenteDefault("65"));
}

TEST_F(EnabledTransactions, TheHostsWordOnChangesComesBeforeTheShops) {
  EXPECT_TRUE(PermiteAlterarDados());
  IniFile("ClienteTrn.ini").Set("Trivo", "PermissaoAlteracaoDadosConfiguradosServidor", "0");
  EXPECT_FALSE(PermiteAlterarDados());
  Grava(KALVOR_SERVICO_5, "PCNF:1");
  EXPECT_TRUE(PermiteAlterarDados());
}

TEST_F(EnabledTransactions, KeysAreInjectedThreeTimesADayInVain) {
  enum { kAllowed = 1, kInjected, kInVain };
  for (int i = 0; i < 3; ++i) {
    EXPECT_TRUE(VerificaIniInjecaoChaves(kAllowed)) << i;
    VerificaIniInjecaoChaves(kInVain);
  }
  EXPECT_FALSE(VerificaIniInjecaoChaves(kAllowed));
  UseClock([] { return std::chrono::local_seconds(std::chrono::local_days{std::chrono::year{2024} / 6 / 16}); });
  EXPECT_TRUE(VerificaIniInjecaoChaves(kAllowed));
  VerificaIniInjecaoChaves(kInVain);
  EXPECT_EQ(IniFile("Cliente.ini").Text("InjecaoChaves", "NumeroTentativasSemSucesso"), "1");
  VerificaIniInjecaoChaves(kInjected);
  EXPECT_TRUE(IniFile("Cliente.ini").Keys("InjecaoChaves").empty());
}

}  // namespace
