// Modules as the program has them: loaded for a call, unloaded, and exchanged on the disk in between.
#include <dlfcn.h>
#include <unistd.h>

#include <filesystem>
#include <stdexcept>

#include "common/module.h"
#include "fakes/fakes.h"

namespace {

struct LoadingTest : fakes::FormTest {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("modules" + std::to_string(getpid()));
  LoadingTest() {
    std::filesystem::create_directories(folder / "Modulos");
    Install(PROBE);
    UseFolder(folder.string() + "/");
  }
  ~LoadingTest() override { std::filesystem::remove_all(folder); }

  void Install(const char* file) {
    auto place = folder / "Modulos/Sonda.bpl";
    std::filesystem::copy_file(file, place, std::filesystem::copy_options::overwrite_existing);
  }
  // Loads the module, runs the entry, unloads it: what the answer says then.
  static std::string Call(const std::string& file, const char* entry, int parameter = 0) {
    {
      SharedLibrary module(file);
      void (*run)(int) = module.Entry(entry);
      if (!run) return "no entry: " + module.error;
      run(parameter);
    }
    EXPECT_EQ(dlopen(FindFile(file).c_str(), RTLD_NOW | RTLD_NOLOAD), nullptr) << file << " stays in memory";
    return LeCampo(DORSEL_MENSAGEM_OPERADOR);
  }
};

TEST_F(LoadingTest, NothingOfAModuleSurvivesItsUnloading) {
  for (auto* version : {"1.0.0.0", "2.0.0.0"}) {
    EXPECT_EQ(Call("Modulos\\Sonda.bpl", "ExecutaVenda"), "chamada 1");
    EXPECT_EQ(Call("Modulos\\Sonda.bpl", "ExecutaVenda"), "chamada 1");
    op.Sees("Sonda " + std::string(version)).Types("ana\r").Clicks("Confirma");
    EXPECT_EQ(Call("Modulos\\Sonda.bpl", "ExecutaGenerico"), "ana");
    EXPECT_EQ(ui::Operator::Screen(), "no form is shown\n");
    Install(PROBE_UPDATED);
  }
}

TEST_F(LoadingTest, WhatAModuleThrowsReachesItsFormAndTheProgram) {
  op.Types("\r1").Sees("falha na tela").Types("2");
  Call("Modulos/Sonda.bpl", "ExecutaGenerico");

  SharedLibrary module("Modulos/Sonda.bpl");
  void (*run)(int) = module.Entry("ExecutaFuncaoADM");
  std::string text;
  try {
    run(0);
  } catch (const std::runtime_error& e) {  // its own class is behind it
    text = e.what();
  }
  EXPECT_EQ(text, "falha na entrada");
}

TEST_F(LoadingTest, TheEndOfATestPassesThroughAModule) {
  op.Clicks("Ausente");
  EXPECT_THROW(Call("Modulos/Sonda.bpl", "ExecutaGenerico"), ui::ScriptError);
  EXPECT_EQ(ui::Operator::Screen(), "no form is shown\n");
}

TEST_F(LoadingTest, TheModulesOfTheProgramServeARequest) {
  UseFolder(MODULES "../");
  Grava(DORSEL_OPERACAO, 99);
  EXPECT_EQ(Call("Modulos/Generico.bpl", "ExecutaGenerico", 17), Msg(855));

  world = {};
  world.replies = {[] { Grava(KALVOR_REGISTROS_SERVICO, "P0010001Bilhete unico comum      0"); }};
  op.Sees("Saldo").Types("2");
  EXPECT_EQ(Call("Modulos/Abrel.bpl", "ExecutaGenerico"), Msg(993));
}

}  // namespace
