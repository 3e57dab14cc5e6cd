// Modules as the program has them: loaded for a call, unloaded, and exchanged on the disk in between.
#include <dlfcn.h>

#include <filesystem>

#include "common/module.h"
#include "fakes/fakes.h"

namespace {

namespace fs = std::filesystem;

struct LoadingTest : fakes::FormTest {
  LoadingTest() {
    fs::create_directories(folder + "/Modulos");
    Install(PROBE);
    IniFile("Modulo.ini").Set("Sonda", "Modulo", ".\\MODULOS\\sonda.bpl");
  }
  void Install(const char* file) {
    fs::copy_file(file, folder + "/Modulos/Sonda.bpl", fs::copy_options::overwrite_existing);
  }
  // What the answer says after the call of an entry
  static std::string Call(int routine, int parameter = 0, ui::Label* label = nullptr) {
    EXPECT_TRUE(CarregaModulos("sonda", routine, parameter, label)) << routine;
    EXPECT_EQ(dlopen(FindFile("Modulos/Sonda.bpl").c_str(), RTLD_NOW | RTLD_NOLOAD), nullptr) << "it stays in memory";
    return LeCampo(DORSEL_MENSAGEM_OPERADOR);
  }
};

TEST_F(LoadingTest, NothingOfAModuleSurvivesItsUnloading) {
  for (auto* version : {"1.0.0.0", "2.0.0.0"}) {
    EXPECT_EQ(Call(1), "chamada 1");
    EXPECT_EQ(Call(1), "chamada 1");
    op.Sees("Sonda " + std::string(version)).Types("ana\r").Clicks("Confirma");
    EXPECT_EQ(Call(6), "ana");
    EXPECT_EQ(ui::Operator::Screen(), "no form is shown\n");
    Install(PROBE_UPDATED);
  }
}

TEST_F(LoadingTest, WhatAModuleThrowsEndsInTheErrorLog) {
  op.Types("\r1").Sees("falha na tela").Types("2");
  Call(6);
  Grava(DORSEL_STATUS_TRANSACAO, "00");  // of the query before: a module that broke has sold nothing
  EXPECT_FALSE(CarregaModulos("Sonda", 2, 0));
  EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO) + LeCampo(DORSEL_MENSAGEM_OPERADOR), "FFFinalizado pelo Operador");
  EXPECT_TRUE(Errors().ends_with("sonda::Falha | falha na entrada\r\n"));
  EXPECT_EQ(Call(1), "chamada 1");
}

TEST_F(LoadingTest, TheEndOfATestPassesThroughAModule) {
  op.Clicks("Ausente");
  EXPECT_THROW(Call(6), ui::ScriptError);
  EXPECT_EQ(ui::Operator::Screen(), "no form is shown\n");
}

TEST_F(LoadingTest, AModuleThatCallsItselfKeepsItsVariables) { EXPECT_EQ(Call(5, 3), "123"); }

TEST_F(LoadingTest, ANetworkFindsItsModule) {
  struct {
    const char *network, *section, *key, *value;
    bool found;
  } const cases[] = {
      {"0045", "45", "Modulo", "Modulos\\Sonda.bpl", true},
      {"45", "0045", "Modulo", "MODULOS/sonda.bpl", true},
      {"SONDA", "SONDA", "Outra", "", true},
      {"0046", "45", "Modulo", "Modulos\\Sonda.bpl", false},  // the generic module, which is not there
      {"45", "45", "Modulo", "Modulos\\Ausente.bpl", false},
      {"45", "45", "TrataSomenteOperacaoEspecial", "1", false},
      {"", "", "", "", false},
      {" ", "", "", "", false},
  };
  ui::Form form;
  ui::Label label(form);
  for (auto& c : cases) {
    IniFile("Modulo.ini").Set(c.section, c.key, c.value);
    label.Caption.clear();
    EXPECT_EQ(CarregaModulos(c.network, 9, 0, &label), c.found) << c.network;
    EXPECT_EQ(label.Caption, c.found ? "Sonda 1.0.0.0" : "") << c.network;
    IniFile("Modulo.ini").EraseSection("45");
    IniFile("Modulo.ini").EraseSection("0045");
  }
  for (int routine : {-1, 0, 3, 12}) EXPECT_FALSE(CarregaModulos("Sonda", routine, 0)) << routine;
}

TEST_F(LoadingTest, TheModulesOfTheProgramServeARequest) {
  IniFile("Modulo.ini").Set("0001", "Modulo", MODULES "Generico.bpl");
  IniFile("Modulo.ini").Set("0002", "Modulo", MODULES "Abrel.bpl");
  Grava(DORSEL_OPERACAO, 99);
  EXPECT_TRUE(CarregaModulos("0001", 6, 17));
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(855));
  EXPECT_FALSE(CarregaModulos("0001", 8, 0)) << "it has no such entry";

  world = {};
  world.replies = {[] { Grava(KALVOR_REGISTROS_SERVICO, "P0010001Bilhete unico comum      0"); }};
  op.Sees("Saldo").Types("1");
  EXPECT_TRUE(CarregaModulos("0002", 6, 0));
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Formata(Msg(1230), {"rechargeRPC.dll"})) << "this shop has no reader";
}

}  // namespace
