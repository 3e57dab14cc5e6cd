#include "modules/rambel/rambel.h"

#include "fakes/fakes.h"

namespace rambel {

struct RambelTest : fakes::FormTest {
  RambelTest() { PresetaRecusa(); }
  static void Liga(const char* chave) { IniFile("ClienteTrn.ini").Set("BOTOES_HABILITADOS", chave, "1"); }
};

TEST_F(RambelTest, TheFirstEightAreOffered) {
  for (auto& botao : Botoes) Liga(botao.chave);
  op.Sees("&8 - Venda Milhagem Varko").Clicks("&9 - Encerra");
  ExecutaFuncaoADM(0);
  EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 " + Msg(801)});
}
TEST_F(RambelTest, TheCatalogueOfTopUpsDecidesAndASingleButtonPressesItself) {
  Liga("btVendaPinJogos");
  Liga("btRecargaOutrosProdutos");
  ExecutaFuncaoADM(0);
  EXPECT_EQ(world.moduleParameter, 22);
  Grava(KALVOR_DADOS_RECARGA, "1");
  ExecutaFuncaoADM(0);
  EXPECT_EQ(world.moduleParameter, 32);
  EXPECT_EQ(LeCampo(KALVOR_REDE_DESTINO), "9997");
}
TEST_F(RambelTest, EachEntryHasItsTable) {
  Liga("btSGF");
  Liga("btCancelamentoAtivacaoGiftCard");
  Liga("btHabilitaRetornoFastPin");
  ExecutaVenda(0);
  EXPECT_EQ(world.moduleParameter, 42);
  ExecutaFuncaoADM(1);
  EXPECT_EQ(world.moduleParameter, 39);
  ExecutaFuncaoADM(0);
  EXPECT_EQ(LeCampo(DORSEL_TIPO_CONSULTA), "16");
}
TEST_F(RambelTest, WithoutAButtonThePosIsRefused) {
  for (int parametro : {0, 2}) {
    world = {};
    ExecutaFuncaoADM(parametro);
    EXPECT_EQ(world.steps, std::vector<std::string>{"answer 255 Transacao Nao Habilitada"});
  }
  world = {};
  ExecutaGenerico(0);
  EXPECT_TRUE(world.Did("answer 255 ATENÇÃO: Não há tratamento para essa solicitação."_w));
}
TEST_F(RambelTest, WithoutItsCardAButtonCallsNoModule) {
  Liga("btStarFiche");
  for (auto passo : {"LerCartao", "FazConsultaBinsRedeDestino without a card"}) {
    world = {};
    world.otherModule = [] { ADD_FAILURE(); };
    world.results[passo] = 1;
    ExecutaVenda(0);
    EXPECT_TRUE(world.answered);
  }
}

}  // namespace rambel
