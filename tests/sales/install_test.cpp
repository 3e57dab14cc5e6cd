// What "cmake --install" gives a shop: a folder that sells without the build, and in which nothing of the tests lies.
#include <cstdlib>
#include <set>

#include "tests/sales/till.h"

struct Installed : Till {
  // The lines that a command prints
  std::set<std::string> Lines(const std::string& command) {
    EXPECT_EQ(std::system(("cd " + folder + " && (" + command + ") >~lines").c_str()), 0) << command;
    std::istringstream text(Take("~lines"));
    std::set<std::string> lines;
    for (std::string line; std::getline(text, line);) lines.insert(line);
    return lines;
  }
};

TEST_F(Installed, SellsWithAPinpadAndNothingElse) {
  Lines("find . -type l -delete -o -name '*.ini' -delete");  // what leads to the build, and the tests' own settings
  Put("PRODUTO.INI", "[Da Loja]\n");
  Lines("'" CMAKE "' --install '" BUILD_FOLDER "' --strip --prefix " + folder);

  EXPECT_EQ(Get("PRODUTO.INI") + Get("Produto.ini"), "[Da Loja]\n") << "a shop's settings outlast an update";
  EXPECT_EQ(Lines("grep -rlF '" BUILD_FOLDER "' . || true"), std::set<std::string>()) << "they lead to the build";
  auto named = Lines(R"(sed -n 's/^Modulo=Modulos.\([^\r]*\).*/\1/p' Modulo.ini; echo Generico.bpl)");
  EXPECT_EQ(Lines("ls Modulos"), named) << "the modules that the settings name, and no other";
  EXPECT_FALSE(Exists("Pernavo.so"));

  Set("Cliente.ini", "CLIENTTRIVO", {{"Empresa", "00000123"}, {"Terminal", "QZ000001"}, {"End_TCP", "127.0.0.1"}});
  std::filesystem::copy(PROGRAM_FOLDER "/Pernavo.so", folder);
  Set("Kalvor.ini", "Host", {{"Porta", std::to_string(host.Port())}});
  Run(folder + "ClientTrivo");
  ASSERT_TRUE(Waits([&] { return !host.Received().empty(); }));
  auto answer = Sell();
  EXPECT_EQ(Outcome(answer), "00 APROVADA");
  EXPECT_TRUE(Say("CNF", answer));
}
