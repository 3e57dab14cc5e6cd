#include "modules/templates/card_reading.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;
using Steps = std::vector<std::string>;

struct CardReadingTest : fakes::FormTest {
  Form tela;
  Label lbMensagem{tela};
};

TEST_F(CardReadingTest, TheCardIsReadOnce) {
  const std::pair<LeituraCartao, Steps> cases[] = {
      {{}, {"LerCartao"}},
      {{.consulta = kPrefixo, .titulo = "Troca"}, {"FazConsultaBins"}},
      {{.consulta = kSoPrefixo}, {"LerCartao", "FazSomenteTrnConsultaBins", "AnalisaDadosCartao"}},
      {{.consulta = kRedeDestino}, {"FazConsultaBinsRedeDestino"}},
      {{.consulta = kRedeDestino, .titulo = "Pontos"}, {"LerCartao", "FazConsultaBinsRedeDestino without a card"}},
      {{.consulta = kRedeDestino, .leCartao = false}, {"FazConsultaBinsRedeDestino without a card"}},
  };
  for (auto& [leitura, steps] : cases) {
    world = {};
    EXPECT_TRUE(LeCartaoDaRede(nullptr, leitura));
    EXPECT_EQ(world.steps, steps);
    EXPECT_NE(Resultado(), 0);
  }
}
TEST_F(CardReadingTest, ACardOfAnotherNetworkIsRefused) {
  for (auto consulta : {kPrefixo, kSoPrefixo}) {
    Grava(KALVOR_SERVICO_1, "01250");
    EXPECT_TRUE(LeCartaoDaRede(&lbMensagem, {.consulta = consulta, .rede = 125}));
    EXPECT_FALSE(LeCartaoDaRede(&lbMensagem, {.consulta = consulta, .rede = 21, .outraRede = "OUTRA"}));
    EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO) + LeCampo(DORSEL_MENSAGEM_OPERADOR), "FFOUTRA");
  }
  EXPECT_FALSE(world.answered);
}
TEST_F(CardReadingTest, ARefusedChipCardIsGivenBack) {
  world.results["FazConsultaBins"] = 1;
  Grava({{KALVOR_SERVICO_D, "BLOQUEADO"}, {KALVOR_TIPO_CARTAO, "03"}});
  EXPECT_FALSE(LeCartaoDaRede(&lbMensagem, {.consulta = kPrefixo, .retireCartao = "Retire"}));
  EXPECT_EQ(lbMensagem.Caption, "BLOQUEADO - Retire");
}
TEST_F(CardReadingTest, ACardThatNeverServesEndsTheReading) {
  world.results["AnalisaDadosCartao"] = 3;  // read it again
  EXPECT_FALSE(LeCartaoDaRede(&lbMensagem, {.consulta = kSoPrefixo}));
  EXPECT_EQ(std::ranges::count(world.steps, "LerCartao"), MAX_TENTATIVAS);
}

}  // namespace
