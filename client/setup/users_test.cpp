// Who may use the protected functions: the form and its file.
#include <sys/stat.h>

#include <filesystem>
#include <fstream>

#include "client/setup/users_form.h"
#include "client/window_test.h"
#include "helpers/operators/operator_record.h"

using namespace client;

struct Users : WindowTest {
  std::string Arquivo() const { return folder + "/" + kArquivoOperadores; }
  std::string Conteudo() const {
    std::ifstream arquivo(Arquivo(), std::ios::binary);
    return {std::istreambuf_iterator<char>(arquivo), {}};
  }
  void Registra(std::initializer_list<RegistroOperador> operadores) {
    std::ofstream arquivo(Arquivo(), std::ios::binary);
    for (auto& o : operadores) arquivo.write(reinterpret_cast<const char*>(&o), sizeof o);
  }
  void TearDown() override {
    Application.Terminated = false;
    WindowTest::TearDown();
  }
};

TEST_F(Users, TheFirstOneIsAnAdministrator) {
  op.Types(" ANA \r1234\r\r\r").Answers("Operação realizada com sucesso."_w);
  CadastraPrimeiroOperador();
  EXPECT_FALSE(Application.Terminated);

  auto senha = std::string("1234");
  CodificaTrivoS(senha);
  senha = ConvBinarioZonado(senha);
  auto campo = [](std::string texto, std::size_t tamanho) { return texto.resize(tamanho), texto; };
  EXPECT_EQ(Conteudo(), campo("ANA", 13) + campo(senha, 17) + campo("3", 2) + campo("", 3));
  struct stat arquivo {};
  stat(Arquivo().c_str(), &arquivo);
  EXPECT_EQ(arquivo.st_mode & 0777, 0600u);
}

// Without an operator nobody could open the protected functions, and everybody would be locked out.
TEST_F(Users, NoOperatorNoProgram) {
  std::ofstream(Arquivo()) << "half a record";
  op.Does([] { EXPECT_EQ(ui::Operator::Screen().find("&Operador\n"), std::string::npos); }).Clicks("Retorna");
  CadastraPrimeiroOperador();
  EXPECT_TRUE(Application.Terminated);
}

TEST_F(Users, IncludesExcludesAndShows) {
  Registra({{"ANA", "1", '3'}, {"JOAO", "1", '1'}, {"JOSE", "1", '2'}});
  op.Clicks("Excluir").Types(" ").Answers("Não é possível excluir este usuário"_w);
  op.Clicks("Confirma").Answers(Msg(208), mrYes).Answers(Msg(209));
  op.Types("2 ").Clicks("Confirma").Answers(Msg(208), mrYes).Answers("Excluido(s) 1 Usuário(s) com sucesso."_w);
  op.Does([this] { EXPECT_EQ(Conteudo().substr(35, 35), std::string(35, '\0')); });

  op.Clicks("Incluir")
      .Types("\r\r\r\r")
      .Answers("Usuário inválido."_w)
      .Types("JOSE\r\r\r\r")
      .Answers("Senha inválida."_w);
  op.Types("1\r\r\r").Answers("Usuário já está cadastrado."_w).Types("jose\r99\r\t\t\r\r").Answers(Msg(206));
  op.Clicks("Visualizar")
      .Sees("ANA                 Administrador\njose                Administrador\nJOSE                Supervisor\n");
  op.Clicks("Retorna").Clicks("Encerra");
  MantemOperadores();
  EXPECT_EQ(Conteudo().size(), 105u) << "the free place was taken";
  EXPECT_TRUE(LeOperadores()[1].SenhaConfere("99"));
}

TEST_F(Users, AFileThatCannotBeWrittenIsNoSuccess) {
  std::filesystem::create_directory(Arquivo());
  op.Types("ANA\r1234\r\r\r").Answers("Erro na criação do Arquivo de Usuários."_w).Clicks("Retorna");
  CadastraPrimeiroOperador();
}
