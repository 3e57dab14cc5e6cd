#include "pinpad/package/outside_readers.h"

#include "pinpad/package/package_test.h"

namespace pinpad {

using OutsideReadersTest = PackageTest;

TEST_F(OutsideReadersTest, SellsWithTheSmartNetReader) {
  struct Case {
    const char *porta, *comando;
    int resultado;
    const char *aceita, *resposta;
  };
  const Case cases[] = {
      {"1", "", -1, "-", ""}, {"0", "0460000000001", 0, "", ""},  // no reader
      {"1", "0460000000002", 0, "0", "0000000002VENDA"}, {"1", "0460000000003RECUSA", 5, "1", ""},
      {"1", "0460000000004CAI", 0, "0", "0000000004VENDA"},  // its answer was lost, and found again
      {"1", "0460000000005NADA", 0, "1", ""},                // its last sale is that of another customer
  };
  for (auto &c : cases) {
    Put("Cliente.ini", std::string("[CLIENTTRIVO]\nPortaPINSmartNet=") + c.porta + "\n");
    Grava({{KALVOR_REGISTROS_Q, c.comando}, {KALVOR_DADOS_CHIP_INDICADOR, "-"}, {KALVOR_PERGUNTAS, ""}});
    int resultado = -99;
    Cartao().Executa("SMARTNET", "", [&] { resultado = SmartNetObtemBuffer(Cartao()); });
    EXPECT_EQ(resultado, c.resultado) << c.comando;
    EXPECT_EQ(LeCampo(KALVOR_DADOS_CHIP_INDICADOR), c.aceita) << c.comando;
    EXPECT_EQ(LeCampo(KALVOR_PERGUNTAS), c.resposta) << c.comando;
  }
  EXPECT_NE(outside.audit.find("NIDs conferem - Sucesso na transacao"), std::string::npos);
  EXPECT_NE(outside.audit.find("Saiu de SmartNetObtemBuffer - iRtn = 5, iRtnFin = 0"), std::string::npos);
}

}  // namespace pinpad
