#include "pinpad/package/package_test.h"

namespace pinpad {

using EntryMenuTest = PackageTest;

TEST_F(EntryMenuTest, WhoDecidesHowTheCardComesIn) {
  struct Case {
    bool pinpad, menu;
    const char *mayType, *onlyTyped, *barCode;
    bool asks;
    Entrada entry;
  };
  const Case cases[] = {
      {true, true, "1", "", "0", true, kPinpad},
      {true, true, "0", "", "0", false, kPinpadSemMenu},
      {true, false, "1", "", "0", false, kPinpadSemMenu},
      {true, true, "1", "1", "1", false, kDigitada},
      {false, true, "1", "", "0", false, kDigitada},
      {false, true, "1", "", "1", true, kCodigoDeBarras},
      {false, true, "0", "", "1", false, kDesistiu},
      {true, false, "1", "1", "0", false, kDesistiu},
  };
  Grava(KALVOR_TIPO_VENDA, "0");
  for (auto& c : cases) {
    Put("ClienteTrn.ini", std::string("[CodigoBarrasComoCartaoDigitado]\nTrnCredito=") + c.barCode + "\n");
    Grava({{KALVOR_PERMITE_DIGITAR, c.mayType}, {KALVOR_SO_CARTAO_DIGITADO, c.onlyTyped}});
    if (c.asks) op.Types(std::to_string(c.entry));
    if (c.entry == kDesistiu) op.Answers(Msg(c.pinpad ? 943 : 1860));
    EXPECT_EQ(VerificaModoEntradaCartao("CARTAO", c.pinpad, c.menu), c.entry) << &c - cases;
    EXPECT_TRUE(op.Done()) << &c - cases;
  }
}
TEST_F(EntryMenuTest, OffersWhatTheSaleAllows) {
  constexpr auto kPayPass = "[ModoEntradaPayPass]\nTrnCreditoPayPass=1\n",
                 kFuel = "[CodigoBarrasComoCartaoDigitado]\nTrnCombustivel=1\nCodigoRede=17\n";
  struct Case {
    const char *settings, *sale, *function, *gift;
    char key;
    Entrada entry;  // kDesistiu: the option cannot be pressed
    unsigned field;
    const char* value;
  };
  const Case cases[] = {
      {kPayPass, "0", "3", "", '4', kPinpad, KALVOR_MODO_ENTRADA_CARTAO, "07"},
      {kPayPass, "0", "7", "", '4', kDesistiu, KALVOR_MODO_ENTRADA_CARTAO, ""},
      {kFuel, "7", "3", "", '1', kDesistiu, KALVOR_REDE_DESTINO, ""},
      {kFuel, "7", "3", "", '3', kCodigoDeBarras, KALVOR_REDE_DESTINO, "17"},
      {kFuel, "20", "3", "", '3', kDesistiu, KALVOR_REDE_DESTINO, ""},
      {"", "20", "3", "1", '2', kDesistiu, 10344, ""},
      {"", "20", "3", "1", '5', kDigitada, 10344, "1"},
      {"", "20", "3", "", '5', kDesistiu, 10344, ""},
  };
  for (auto& c : cases) {
    Put("ClienteTrn.ini", c.settings);
    Grava(
        {{KALVOR_TIPO_VENDA, c.sale}, {KALVOR_FUNCAO, c.function}, {DORSEL_TIPO_OPERACAO_GIFT, c.gift}, {c.field, ""}});
    op.Types(std::string(1, c.key) + (c.entry == kDesistiu ? "9" : ""));
    EXPECT_EQ(EscolheEntrada("CARTAO", true), c.entry) << &c - cases;
    EXPECT_EQ(LeCampo(c.field), c.value) << &c - cases;
  }
}

}  // namespace pinpad
