#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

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
  for (auto damaged : {"", "number\tname\ttext\r\n", "\x1F\x8B\x08", "7\t\tAguarde\r\n8\t\tForne"}) {
    Put("Mensagens.tsv", damaged);
    try {
      CarregaMsg();
      ADD_FAILURE() << damaged;
    } catch (const std::runtime_error& e) {
      EXPECT_TRUE(std::string(e.what()).starts_with("Mensagens.tsv falta")) << e.what();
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
TEST_F(Messages, ATableWithoutTheEndOfItsLastLineIsWhole) {  // some editors save it like that
  std::ifstream table(SOURCE_FOLDER "/config/Mensagens.tsv");
  std::string text(std::istreambuf_iterator<char>(table), {});
  Put("Mensagens.tsv", text.substr(0, text.size() - 1));
  CarregaMsg();
  EXPECT_EQ(Msg(801), "Finalizado pelo Operador");
}

// ---- every text that the program names is in the table

struct Call {  // or a declaration, whose arguments are its parameters. They end at the first further bracket
  std::string file, name;
  std::vector<std::string> arguments;
};
static void FindCalls(const fs::path& file, std::vector<Call>& calls) {
  std::ifstream in(file);
  std::string source(std::istreambuf_iterator<char>(in), {});
  for (auto open = source.find('('); open != source.npos; open = source.find('(', open + 1)) {
    auto name = open;
    while (name > 0 && (std::isalnum(static_cast<unsigned char>(source[name - 1])) || source[name - 1] == '_')) --name;
    if (name == open) continue;
    calls.push_back({file, source.substr(name, open - name), {}});
    std::istringstream rest(source.substr(open + 1, source.find_first_of("(){};", open + 1) - open - 1));
    for (std::string argument; std::getline(rest, argument, ',');) calls.back().arguments.push_back(argument);
  }
}

TEST_F(Messages, TheTableIsComplete) {
  EXPECT_TRUE(Msg(195).ends_with(' '));

  std::vector<Call> calls;
  for (std::string part : {"client", "common", "helpers", "modules", "pinpad"})
    for (auto& entry : fs::recursive_directory_iterator(SOURCE_FOLDER "/" + part))
      if (auto file = entry.path();
          (file.extension() == ".cpp" || file.extension() == ".h") && !file.string().ends_with("_test.cpp"))
        FindCalls(file, calls);

  // A function that takes the number of a text calls that parameter by one of these names.
  const std::regex parameter(
      R"(\s*int (mensagem|titulo|aguarde|falha|rotulo|dica|aviso|pedido|vazio|zero|recusa|erro|cabecalho|texto)\b.*)");
  std::set<std::pair<std::string, std::size_t>> takesText = {{"Msg", 0}};  // function and place
  for (auto& call : calls)
    for (std::size_t i = 0; i < call.arguments.size(); ++i)
      if (std::regex_match(call.arguments[i], parameter)) takesText.emplace(call.name, i);

  const std::regex number(R"((^|[?:])\s*(\d{2,})\s*(?=$|:))");  // alone or in a choice; one digit is a length
  for (auto& call : calls)
    for (std::size_t i = 0; i < call.arguments.size(); ++i) {
      if (!takesText.contains({call.name, i})) continue;
      for (std::sregex_iterator found(call.arguments[i].begin(), call.arguments[i].end(), number), end; found != end;
           ++found)
        EXPECT_NE(Msg(std::stoi((*found)[2])), "") << call.file << ": " << call.name << " names " << (*found)[2];
    }
}
