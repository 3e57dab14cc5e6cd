#include "pinpad/package/outside_readers.h"

#include "pinpad/package/package_test.h"

namespace pinpad {

using OutsideReadersTest = PackageTest;

TEST_F(OutsideReadersTest, ReadsAGridCard) {
  int resultado = -1;
  PPBuffer<140> dados;
  auto le = [&] { Cartao().Executa("GRADE", "", [&] { resultado = WendoObtemTrilha(Cartao(), dados); }); };
  op.Answers("Wendo.dll");
  le();
  EXPECT_EQ(resultado, -1);

  std::filesystem::create_symlink(GRID_READER, folder + "/Wendo.so");
  const std::pair<const char *, int> cases[] = {{"1", 0}, {"14", 0}, {"30", 0}, {"62", 62}, {"0", 13}};
  for (auto [porta, esperado] : cases) {
    Put("Cliente.ini", std::string("[CLIENTTRIVO]\nPortaPIN=") + porta + "\n");
    dados.size = 0;
    if (esperado == 13) {  // nobody brings a card
      After(200, Cancel);
      op.Answers(Msg(1069), ui::mrYes);
    }
    le();
    EXPECT_EQ(resultado, esperado) << porta;
    EXPECT_EQ(Text(dados), esperado == 0 ? "0123456789AB000000112233" : "") << porta;
  }
}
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
  };
  for (auto &c : cases) {
    Put("Cliente.ini", std::string("[CLIENTTRIVO]\nPortaPINSmartNet=") + c.porta + "\n");
    Grava({{KALVOR_SERVICO_Q031, c.comando}, {KALVOR_DADOS_CHIP_INDICADOR, "-"}, {KALVOR_PERGUNTAS, ""}});
    int resultado = -99;
    Cartao().Executa("SMARTNET", "", [&] { resultado = SmartNetObtemBuffer(Cartao()); });
    EXPECT_EQ(resultado, c.resultado) << c.comando;
    EXPECT_EQ(LeCampo(KALVOR_DADOS_CHIP_INDICADOR), c.aceita) << c.comando;
    EXPECT_EQ(LeCampo(KALVOR_PERGUNTAS), c.resposta) << c.comando;
  }
}

}  // namespace pinpad
