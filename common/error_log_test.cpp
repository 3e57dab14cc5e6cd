#include <filesystem>
#include <fstream>

#include "fakes/fakes.h"

namespace {

struct Recusa : std::runtime_error {
  using std::runtime_error::runtime_error;
};
struct TFrmSenha : ui::Form {
  ui::Label lbTitulo{*this, "SENHA"};
  ui::Panel pnCaptura{*this};
  ui::Label lbCartao{pnCaptura, "Cartao:"};
  ui::Edit edCartao{pnCaptura};
  ui::Button btConfirma{pnCaptura, "&1 - Confirma"};
};
struct ErrorLog : fakes::FormTest {
  void Put(const std::string& name, const std::string& text) { std::ofstream(folder + "/" + name) << text; }
};

TEST_F(ErrorLog, ShowsWhereAndWhatButNoCard) {
  auto form = ui::CreateForm<TFrmSenha>();
  form->edCartao.SetText("segredo");
  form->edCartao.SetFocus();
  CapturaErro(form.get(), Recusa("5412345678901234=2512\r\nx 1234567890"));
  auto entry = Errors();
  EXPECT_TRUE(entry.starts_with("15/06/2024 00:00:00 | ")) << entry;
  EXPECT_TRUE(entry.ends_with("Recusa | 541234******1234=2512  x 1234567890\r\n")) << entry;
  EXPECT_NE(entry.find(" | FrmSenha | Cartao: | "), std::string::npos) << entry;

  form->btConfirma.SetFocus();
  CapturaErro(form.get(), Recusa("x"));
  EXPECT_NE(Errors().find(" | &1 - Confirma | "), std::string::npos);
  EXPECT_FALSE(world.Did("picture"));

  IniFile("Cliente.ini").Set("TODOS", "CapturaTelaErro", "1");
  CapturaErro(nullptr, Recusa("x"));
  EXPECT_NE(Errors(), "");
  EXPECT_TRUE(world.Did("picture"));
}
TEST_F(ErrorLog, BeginsAgainWhenItIsFull) {
  std::filesystem::create_directory(folder + "/Erros");
  Put("Erros/Erros.log", std::string(1 << 20, 'x') + "\n");
  CapturaErro(nullptr, Recusa("novo"));
  EXPECT_LT(Errors().size(), 200u);
  EXPECT_GT(std::filesystem::file_size(folder + "/Erros/Erros.old"), 1u << 20);
}
TEST_F(ErrorLog, AnErrorThatCannotBeWrittenIsDropped) {
  Put("Erros", "a file where the folder should be");
  CapturaErro(nullptr, Recusa("x"));
  std::filesystem::remove(folder + "/Erros");
}

TEST_F(ErrorLog, TheTraceOfTheSettingsShowsNoSecrets) {
  Put("Cliente.ini", "[TODOS]\r\nPorta=4096\r\nSenhaAdm = abc \r\nchaveAcesso=\r\nCartao=5412345678901234\r\n");
  GravaArquivoIniTrace("cliente.INI");
  GravaArquivoIniTrace("Outro.ini");
  EXPECT_EQ(
      world.audit, (std::vector<std::string>{"Arquivo cliente.INI", "[TODOS]", "Porta=4096", "SenhaAdm =(3 caracteres)",
                       "chaveAcesso=(0 caracteres)", "Cartao=541234******1234", "Arquivo Outro.ini: nao existe"}));
}

}  // namespace
