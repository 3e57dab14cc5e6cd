#include "modules/templates/pinpad_reports.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

struct PinpadReportsTest : fakes::FormTest {
  static std::string Ini(const char* chave) { return IniFile("Cliente.ini").Text("EstatisticaPinpad", chave); }
  TModulo modulo{"Teste.bpl", "Teste - v"};
  FormPtr<TFrmMod> form = CreateForm<TFrmMod>();
};

TEST_F(PinpadReportsTest, TheDaysStatisticsLeaveNoTraceInTheSale) {
  IniFile("Cliente.ini").Set("EstatisticaPinpad", "Realiza", "sim");
  Grava({{KALVOR_SERVICO_5, "DPCHIP:1;PROD:1;"}, {KALVOR_SUBFUNCAO, "7"},
      {KALVOR_DADOS_EMV, std::string("CHIP\0LISTA\0", 11)}});
  PresetaRecusa();
  for (int vez = 0; vez < 2; ++vez) VerificaEnvioEstatisticaPinpad(*form, 207);
  EXPECT_EQ(world.messages, std::vector<std::string>{"240:||39||PINPAD 1|CHIPPINPAD 1;;;;PINPAD 207;|LISTA||||||"});
  EXPECT_TRUE(world.Did("ReiniciaDadosEstatistica"));
  EXPECT_EQ(Ini("Ultima"), "15062024");
  EXPECT_TRUE(VerificaServico5("PROD:", '1'));
  EXPECT_EQ(LeCampo(KALVOR_SUBFUNCAO), "7");
  EXPECT_EQ(Resultado(), 255);
}
TEST_F(PinpadReportsTest, OnlyTheHostsWordSwitchesTheStatisticsOff) {
  const struct {
    const char* codigo;  // null: it does not answer
    const char* realiza;
  } cases[] = {{nullptr, "SIM"}, {"05", "SIM"}, {"FF", "Nao"}};
  for (auto& c : cases) {
    IniFile("Cliente.ini").Set("EstatisticaPinpad", "Realiza", "SIM");
    if (c.codigo)
      world.replies = {[&] { Grava(DORSEL_STATUS_TRANSACAO, c.codigo); }};
    else
      world.polls = {-302};
    VerificaEnvioEstatisticaPinpad(*form, 1);
    EXPECT_TRUE(world.messages.back().starts_with("240:||39||PINPAD 1||"));
    EXPECT_EQ(Ini("Realiza"), c.realiza);
    EXPECT_EQ(Ini("Ultima"), "");
  }
}
TEST_F(PinpadReportsTest, AFaultOfThePinpadSendsNothing) {
  IniFile("Cliente.ini").Set("EstatisticaPinpad", "Realiza", "SIM");
  world.results["MontaDadosPinpad 207"] = -1;
  VerificaEnvioEstatisticaPinpad(*form, 207);
  EXPECT_TRUE(world.messages.empty());
}

TEST_F(PinpadReportsTest, TheWriteOffIsSentOncePerPinpadAndVersion) {
  auto envia = [this](const char* rede) {
    Grava(KALVOR_REDE_DESTINO, rede);
    VerificaMontaDadosRealizaBaixaTecnica(*form);
    return world.messages.size();
  };
  IniFile("Cliente.ini").Set("CLIENTTRIVO", "VERSAO", "1.0");
  world.results["MontaDadosPinpad 1000"] = -1;
  EXPECT_EQ(envia("0208"), 0u);
  EXPECT_EQ(envia("0207"), 1u);
  EXPECT_EQ(world.messages[0], "240:0207||39||" + std::string(40, ' ') + "|PINPAD 207" + std::string(30, ' ') + "|");
  EXPECT_EQ(envia("0207"), 1u);
  IniFile("Cliente.ini").Set("CLIENTTRIVO", "VERSAO", "1.1");
  EXPECT_EQ(envia("0207"), 2u);
}

class TFrmEstatistica : public TFrmAdmPin_Mod {
  bool GravaCamposKalvor() override { return TFrmAdmPin_Mod::GravaCamposKalvor() && GravaCamposPinpadEstatistica(5); }
};
TEST_F(PinpadReportsTest, AnAdministratorSendsTheStatisticsOfANetwork) {
  op.Types("\r\r").Answers(Msg(1447)).Types("17\r\r");
  EXPECT_EQ(CriaExecutaForm<TFrmEstatistica>(), mrOk);
  EXPECT_TRUE(world.messages[0].starts_with("240:0017||39|"));
  EXPECT_EQ(Ini("Ultima"), "15062024");
  EXPECT_TRUE(world.Did("answer 0 APROVADA"));
}

}  // namespace
