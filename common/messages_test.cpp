#include <filesystem>
#include <fstream>
#include <regex>

#include "fakes/fakes.h"

namespace fs = std::filesystem;

struct Messages : fakes::FormTest {
  ~Messages() override {
    UseFolder("");
    CarregaMsg();
  }
  void Put(const char* name, const std::string& text) { std::ofstream(folder + "/" + name) << text; }
};

TEST_F(Messages, AShopReplacesSingleTexts) {
  Put("IdiomaCliente.ini",
      "[Mensagem]\r\nmsg0043=Espere\\naqui\r\nMsg0195=\" Opera\xC3\xA7\xC3\xA3o \"\r\n"
      "Msg0196=Opera\xE7\xE3o\r\nMsg0071=Emitente\r\nMsg9999=x\r\n");
  CarregaMsg();
  EXPECT_EQ(Msg(43), "Espere\naqui");
  EXPECT_EQ(Msg(195), " Operação "_w);
  EXPECT_EQ(Msg(196), "Operação"_w);  // saved by an editor that knows no UTF-8
  EXPECT_EQ(Msg(71), "Emitente");
  EXPECT_EQ(Msg(801), "Finalizado pelo Operador");
  EXPECT_EQ(Msg(0) + Msg(-1) + Msg(2569) + Msg(9999), "");
}
TEST_F(Messages, ATableThatCannotBeReadIsNamed) {
  for (auto damaged : {"", "number\tname\ttext\r\n", "\x1F\x8B\x08"}) {
    Put("Mensagens.tsv", damaged);
    try {
      CarregaMsg();
      ADD_FAILURE() << damaged;
    } catch (const std::runtime_error& e) {
      EXPECT_STREQ(e.what(), "Mensagens.tsv");
    }
  }
  Put("Mensagens.tsv", "number\tname\ttext\r\n7\tAguarde\tC:\\\\Novo\\r\\n\r\n");
  Put("IdiomaCliente.ini", "[Mensagem]\r\nAGUARDE=\"a\\tb\"\r\n");
  CarregaMsg();
  EXPECT_EQ(Msg(7), "a\\tb");
  fs::remove(folder + "/IdiomaCliente.ini");
  CarregaMsg();
  EXPECT_EQ(Msg(7), "C:\\Novo\r\n");
}

TEST_F(Messages, TheTableIsComplete) {
  EXPECT_TRUE(Msg(195).ends_with(' '));

  const std::regex call(R"(\bMsg\((\d+)\))");
  for (std::string part : {"client", "common", "helpers", "modules", "pinpad"}) {
    if (!fs::exists(SOURCE_FOLDER "/" + part)) continue;
    for (auto& entry : fs::recursive_directory_iterator(SOURCE_FOLDER "/" + part)) {
      if (!entry.is_regular_file() || entry.path().string().ends_with("_test.cpp")) continue;
      std::ifstream file(entry.path());
      std::string source(std::istreambuf_iterator<char>(file), {});
      for (std::sregex_iterator found(source.begin(), source.end(), call), end; found != end; ++found) {
        int number = std::stoi((*found)[1]);
        EXPECT_NE(Msg(number), "") << entry.path() << " shows message " << number;
      }
    }
  }
}
