/*
 * Drives the special menu with a scripted operator, networks written to ini files and a card
 * reader that only records its calls. The fixture sets up three credit networks, which the menu
 * numbers 2 to 4 after the usual option; tests for other kinds add their own. Checked are the
 * number returned, the fields left behind and the recorded readings.
 */
#include "client/menus/special_menu.h"

#include "client/requests.h"
#include "fakes/fakes.h"
#include "pinpad/package/pinpad.h"

using namespace client;

int LerCartao(const std::string& titulo, bool permiteDigitar) {
  return fakes::Step("LerCartao " + titulo + (permiteDigitar ? ", digita" : ""));
}

struct SpecialMenu : fakes::FormTest {
  SpecialMenu() {
    // Starts from a fresh request, so that no barcode permission is left from another test.
    requisicao = {.FuncaoAtual = kPedidoVenda};
    Rede("TrnCredito.ini", "Sem Codigo", {});
    Rede("TrnCredito.ini", "Loja", {{"CodRede", "17"}, {"PermiteCodigoBarras", "1"}});
    Rede("TrnCredito.ini", "Digitada", {{"CodRede", "45"}, {"PermiteCartaoDigitado", "1"}, {"UtilizaLibEmv", "1"}});
  }
  static void Rede(const char* arquivo, const std::string& secao,
      std::initializer_list<std::pair<const char*, const char*>> chaves, bool habilitada = true) {
    IniFile redes(arquivo);
    // Gives the section an entry even when chaves is empty, as for "Sem Codigo".
    redes.Set(secao, "Nome", secao);
    for (auto& [chave, valor] : chaves) redes.Set(secao, chave, valor);
    if (habilitada) IniFile("ClienteTrn.ini").Set("RedesEspeciais", secao, "1");
  }
};

TEST_F(SpecialMenu, TheChoiceIsWhatTheSaleGoesOnWith) {
  op.Sees("CARTÃO DE CRÉDITO"_w).Clicks("&1 - Crédito Usual"_w);
  EXPECT_EQ(ExecutaTrnEspeciais(kCredito), kOpcaoUsual);
  EXPECT_FALSE(requisicao.PermiteCodigoBarras);

  // Without CodRede the network's number is not above 0, so the code for a network without one
  // comes back.
  op.Clicks("&2 - Sem Codigo");
  EXPECT_EQ(ExecutaTrnEspeciais(kCredito), kEspecialSemRede);

  op.Clicks("&3 - Loja");
  EXPECT_EQ(ExecutaTrnEspeciais(kCredito), 17);
  EXPECT_TRUE(requisicao.PermiteCodigoBarras);
  // "Loja" allows neither typed nor magnetic cards, so the field is only cleared.
  EXPECT_EQ(LeCampo(KALVOR_SO_CARTAO_DIGITADO), "");

  op.Clicks("&4 - Digitada");
  EXPECT_EQ(ExecutaTrnEspeciais(kCredito), 45);
  // The one reading so far: the three choices before this needed no card.
  EXPECT_EQ(world.steps, (std::vector<std::string>{"LerCartao CARTÃO DE CRÉDITO, digita"_w}));
  EXPECT_EQ(LeCampo(KALVOR_SO_CARTAO_DIGITADO) + LeCampo(KALVOR_USA_LIB_EMV), "11");

  // The sale runs again: nobody is asked, and the card is read once more, by the chip software that reads it.
  Grava({{KALVOR_CAPTURA_CARTAO, "1"}, {KALVOR_USA_LIB_EMV, "0"}});
  // Option 4, kept from the click above, is taken again without a window.
  EXPECT_EQ(ExecutaTrnEspeciais(kCredito), 45);
  EXPECT_EQ(world.steps.size(), 2u);
  // The network asks for "1", but a repeated sale leaves the field as the pinpad was prepared.
  EXPECT_EQ(LeCampo(KALVOR_USA_LIB_EMV), "0");
}

TEST_F(SpecialMenu, WhoGivesUpHasAnsweredThePos) {
  op.Clicks("Encerra");
  EXPECT_EQ(ExecutaTrnEspeciais(kCredito), kEncerrada);
  EXPECT_TRUE(world.Did("answer 255 Finalizado pelo Operador"));

  world = {};
  // Any result but 0 makes the choice fail, and the form ends as if given up.
  world.results["LerCartao CARTÃO DE CRÉDITO, digita"_w] = -1;
  op.Clicks("&4 - Digitada");
  EXPECT_EQ(ExecutaTrnEspeciais(kCredito), kEncerrada);
  EXPECT_TRUE(world.answered);

  world.answered = false;  // nor can a sale that runs again read its card
  Grava({{KALVOR_CAPTURA_CARTAO, "1"}, {10328, "4"}});
  EXPECT_EQ(ExecutaTrnEspeciais(kCredito), kEncerrada);
  EXPECT_TRUE(world.answered);
}

TEST_F(SpecialMenu, OnlyWhereTheShopHasSome) {
  // Its section exists, but RedesEspeciais does not name it, so only the usual option is left and
  // no window opens.
  Rede("TrnDebito.ini", "Desligada", {{"CodRede", "5"}}, false);
  EXPECT_EQ(ExecutaTrnEspeciais(kDebito), kNenhumaEspecial);
  for (int i = 1; i <= 9; ++i) Rede("TrnCombustivel.ini", "Posto " + std::to_string(i), {{"CodRede", "17"}});
  // "Posto 1" is option 2, so "Posto 7" fills the eighth and last place. The screen is searched
  // before the click, while the menu is still open.
  op.Sees("&8 - Posto 7").Does([] { EXPECT_EQ(ui::Operator::Screen().find("Posto 8"), std::string::npos); });
  op.Clicks("&1 - Combustível Usual"_w);
  EXPECT_EQ(ExecutaTrnEspeciais(kCombustivel), kOpcaoUsual);
}

TEST_F(SpecialMenu, GiftNetworksSayWhetherTheQueryIsWanted) {
  // Has no FazOlvar key, which counts as wanted.
  Rede("TrnGift.ini", "Presente A", {{"CodRede", "42"}});
  Rede("TrnGift.ini", "Presente B", {{"CodRede", "43"}, {"FazOlvar", "0"}, {"SubFuncao", "31"}});
  EXPECT_TRUE(LeRedeGift(42).FazOlvar);
  auto b = LeRedeGift(43);
  EXPECT_EQ(
      std::to_string(b.FazOlvar) + ";" + std::to_string(b.SubFuncao) + ";" + LeCampo(KALVOR_REDE_DESTINO), "0;31;0043");
  // kOpcaoUsual is -2, so no section is searched and the defaults come back.
  EXPECT_TRUE(LeRedeGift(kOpcaoUsual).FazOlvar);
}
