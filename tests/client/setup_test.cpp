// A shop from its first start to its first receipt, set up and served by people at the program's windows.
#include "tests/client/probe_checkout.h"

struct Setup : client::ProbeCheckout {};

TEST_F(Setup, ANewShopBeginsToSell) {
  std::filesystem::remove(folder + "Operador.cfg");
  Set("Cliente.ini", "CLIENTTRIVO", {{"TipoPIN", ""}, {"Terminal", "QZ"}});
  Set("Pinpad.ini", "Pinpad", {{"Nome", "Pinpad"}});
  Module("0299", "Vende.bpl");
  StartAndOpen(
      "digita ANA\\r1234\\r\\r\\r\n"
      "responde Operação realizada com sucesso.\n"
      "ve CONFIGURAÇÃO\n"
      "clica Confirma\n"  // without a terminal
      "digita 000001\n"
      "clica Confirma\n"
      "responde Escolha um modelo de PinPad.\n"
      "digita 2\n"
      "clica Confirma\n"
      // a sale
      "clica Crédito\n"
      "clica Magnético\n"
      // its receipt once more
      "clica Reimpress\n"
      "digita ANA\\r1234\\r\\r\n"
      "clica Confirma\n"
      // another operator
      "clica Usu\n"
      "digita ANA\\r1234\\r\\r\n"
      "clica Incluir\n"
      "digita RUI\\r77\\r\\r\\r\n"
      "responde Operação realizada com sucesso.\n"
      "clica Encerra\n"
      // who may cancel nothing
      "ve Autorização\n"
      "digita RUI\\r77\\r\\r\n"
      "responde Operador não Autorizado\n"
      "clica Retorna\n");
  EXPECT_EQ(IniFile("Cliente.ini").Text("CLIENTTRIVO", "Terminal"), "QZ000001");
  auto venda = Serve("CRT", "003-000 = 10,00\n");
  EXPECT_EQ(LineOf(venda, "009-000"), "00") << venda;
  auto reimpressao = Serve("ADM");
  EXPECT_EQ(Outcome(reimpressao), "0 REIMPRESSAO");
  EXPECT_EQ(LineOf(reimpressao, "029-001"), LineOf(venda, "029-001"));
  EXPECT_EQ(Outcome(Serve("ADM")), "255 Finalizado pelo Operador");
  EXPECT_EQ(Get("Operador.cfg").size(), 70u);
  EXPECT_EQ(Outcome(Serve("CNC")), "255 Finalizado pelo Operador");
  Ask("FIM");
  EXPECT_EQ(End(), 0) << "every step was taken";
}

TEST_F(Setup, WhoGivesUpLeavesNothingBehind) {
  std::filesystem::remove(folder + "Operador.cfg");
  Start("ve CADASTRO\nclica Retorna");
  EXPECT_EQ(End(), 0);
  EXPECT_FALSE(Exists("Operador.cfg"));

  std::filesystem::remove(folder + "Cliente.ini");
  Put("Operador.cfg", "ANA" + std::string(27, '\0') + "3" + std::string(4, '\0'));
  Start("ve CONFIGURAÇÃO\nclica Retorna", "Segundo");
  EXPECT_EQ(End(), 0);
  EXPECT_EQ(Get("Cliente.ini"), "[CLIENTTRIVO]\r\nVERSAO=1.0.0.0\r\n");
}

TEST_F(Setup, OperatorsThatCannotBeReadDoNotStopTheSales) {
  std::filesystem::remove(folder + "Operador.cfg");
  std::filesystem::create_directory(folder + "Operador.cfg");  // unreadable for every account
  StartAndOpen();
  EXPECT_EQ(LineOf(Serve("INF"), "009-000"), "00");
  EXPECT_NE(Get("Erros/Erros.log").find("Operador.cfg"), std::string::npos);
}
