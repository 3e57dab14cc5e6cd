#include "client/splash.h"

#include <filesystem>

#include "fakes/fakes.h"
#include "platform/focus/moltra.h"

static std::string onScreen;  // when the POS got its keyboard back
void Reativa_Janela(std::uint32_t) { onScreen = ui::Operator::Screen(); }

struct Splash : fakes::FormTest {
  ~Splash() override { ui::Application.Terminated = false; }
  client::TFrmSplash splash;
};

TEST_F(Splash, TheIconBesideTheClockTellsTheVersionAndEndsTheProgram) {
  op.Answers("Cliente Trivo\n\n         Versão  0.0.0.0"_w);
  splash.icone.Menu[0].second();
  std::filesystem::create_directory(folder + "/Resp");
  IniFile("Cliente.ini").Set("CLIENTTRIVO", "grava", "Resp");
  splash.icone.Menu[1].second();
  EXPECT_TRUE(std::filesystem::exists(folder + "/Resp/Dorsel.fim"));
  EXPECT_TRUE(ui::Application.Terminated);
}
TEST_F(Splash, TheProgramEndsWithoutAFolderForItsMark) {
  client::FinalizaClienteTrivo();
  EXPECT_TRUE(ui::Application.Terminated);
  EXPECT_NE(Errors(), "");
}

// Before that it would take it away again, and leave it to nobody as it goes.
TEST_F(Splash, ThePosHasItsKeyboardBackOnceTheWindowIsThere) {
  op.Does([&] { splash.Close(); });
  splash.ShowModal();
  EXPECT_NE(onScreen.find("Client Trivo"), std::string::npos);
}
