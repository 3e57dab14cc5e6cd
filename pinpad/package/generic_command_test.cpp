#include "pinpad/package/sale_test.h"

namespace pinpad {

using GenericCommandTest = SaleTest;

TEST_F(GenericCommandTest, TheKeysThatThePinpadHolds) {
  struct Case {
    const char *chaves, *texto;
    int modo3;
  };
  for (auto& c : {Case{"9:9", "No DUKPT", 0}, Case{"3:1", ";7E570000000000000000", 1},
           Case{"2:1,3:1", "7E570000000000000000;7E570000000000000000", 1}}) {
    Open(std::string("pinpad chaves=") + c.chaves);
    MontaBufferDadosDUKPTBaixaTecnica();
    EXPECT_EQ(LeCampo(KALVOR_DADOS_DUKPT, 2), c.texto);
    EXPECT_EQ(VerificaSeTemChaveDUKPTPinpad(3, 1), c.modo3) << c.chaves;
    DestroiHandlePinpad();
  }
  EXPECT_EQ(VerificaSeTemChaveDUKPTPinpad(3, 1), 0);
}
TEST_F(GenericCommandTest, KeysAreInjected) {
  Open("pinpad injecao=1 estrito=1 ; comando ; comando dados=001 ; comando st=6");
  EXPECT_EQ(NecessariaInjecaoChavesDUKPTPinpad(), 1);
  EXPECT_EQ(RealizaInjecaoChavesPinpad(), -1);
  EXPECT_FALSE(Logged("comando")) << "the pinpad got keys that the host never sent";
  Grava({{KALVOR_REGISTROS_Q, "04002XXX" + std::string(64, 'A')}, {KALVOR_QTD_SERVICO_Q, "1"}});
  for (int expected : {0, -1, -1}) EXPECT_EQ(RealizaInjecaoChavesPinpad(), expected);
}
TEST_F(GenericCommandTest, PassesAnswersOn) {
  std::string dados = "como antes";
  EXPECT_EQ(ObtemDadosPinpadInjecaoChaves("0000020", dados), -1);
  Open("comando st=6 ; comando dados=BLOCO");
  EXPECT_EQ(ObtemDadosPinpadInjecaoChaves("0000020", dados), -1);
  EXPECT_EQ(dados, "como antes");
  EXPECT_EQ(ObtemDadosPinpadInjecaoChaves("0000020", dados), 0);
  EXPECT_EQ(dados, "BLOCO");
  EXPECT_EQ(ObtemDadosPinpadAutoCapturaEstendidaTagDF70("02DF70", dados), 0);
  EXPECT_EQ(dados.substr(0, 7), "022DF70");
}
TEST_F(GenericCommandTest, SalesThatThePinpadKeeps) {
  Open(
      "comando dados=0019000ABC ; comando dados=0009000 ; comando dados=0016A83 ; comando dados=00190 ; "
      "comando dados=0019000");
  std::string registro = "como antes";
  EXPECT_EQ(LeTransacaoOffLine(1, registro), 0);
  EXPECT_EQ(registro, "50001ABC");
  for (int i = 0; i < 3; ++i) EXPECT_EQ(LeTransacaoOffLine(123, registro), -1);
  EXPECT_EQ(registro, "50001ABC");
  EXPECT_EQ(ApagaTransacaoOffline(1), 0);

  static std::string comando;
  auto anota = [](PPHandle*, int, const char* dados) { return comando = dados, int(kError); };
  quelvo.PPIniciaComandoGenerico = SharedLibrary::Symbol{reinterpret_cast<void*>(+anota)};
  const std::pair<int, const char*> leituras[] = {{1, "ROT01"}, {123, "ROT123"}},
                                    apagadas[] = {{0, "EOT0000"}, {0x1012A, "EOT012A"}};
  for (auto [indice, texto] : leituras) {
    LeTransacaoOffLine(indice, registro);
    EXPECT_EQ(comando, texto);
  }
  for (auto [contador, texto] : apagadas) {
    ApagaTransacaoOffline(contador);
    EXPECT_EQ(comando, texto);
  }
}

}  // namespace pinpad
