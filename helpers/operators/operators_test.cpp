#include "helpers/operators/operators.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "helpers/operators/operator_record.h"
#include "pinpad/package/pinpad.h"

namespace {
using namespace ui;

class OperatorCheck : public testing::Test {
 protected:
  OperatorCheck() {
    char name[] = "/tmp/operators-XXXXXX";
    folder = mkdtemp(name);
    UseFolder(folder);
    for (unsigned id : {1051, 1079, 1080, 1095, 10139, 10171, 10249, 10270}) Limpa({id});
    Register({{"ANA", "a1", '3'}, {}, {"RUI", "r2", '1'}, {"EVA", "senha234", '2'}, {"EVA", "outra", '3'}});
  }
  ~OperatorCheck() override {
    UseFolder("");
    std::filesystem::remove_all(folder);
  }
  void TearDown() override { EXPECT_TRUE(op.Done()) << "steps of the operator are left"; }

  void Register(const std::vector<RegistroOperador>& records) {
    std::ofstream file(folder + "/" + kArquivoOperadores, std::ios::binary);
    for (auto& r : records) file.write(reinterpret_cast<const char*>(&r), sizeof r);
  }
  std::string folder;
  Operator op;
};

// Shops have such files, and other programs of theirs may read them.
TEST_F(OperatorCheck, TheFileKeepsItsForm) {
  std::ifstream file(folder + "/Operador.cfg", std::ios::binary);
  std::string bytes(70, 'x');
  file.read(bytes.data(), 70);
  std::string ana("ANA");
  ana.resize(13);
  ana += "1B97";  // "a1"
  ana.resize(30);
  ana += '3';
  ana.resize(70);
  EXPECT_EQ(ConvBinarioZonado(bytes), ConvBinarioZonado(ana));
}

TEST_F(OperatorCheck, LevelAndPasswordCount) {
  struct Case {
    const char *keys, *who;
    NivelOperador level;
    bool accepted;
  };
  const Case cases[] = {
      {"ANA\ra1\r\r", "of a higher level", kSupervisor, true},
      {" EVA \rsenha234\r\r", "with blanks around", kSupervisor, true},
      {"RUI\rr2\r\r", "of a lower level", kSupervisor, false},
      {"EVA\rsenha234\r\r", "of a lower level", kAdministrador, false},
      {"RUI\rr2\r\r", "of this level", kOperador, true},
      {"ANA\rA1\r\r", "wrong password", kOperador, false},
      {"ana\ra1\r\r", "another name", kOperador, false},
      {"EVA\routra\r\r", "only the first entry of a name counts", kOperador, false},
      {"\r\r\r", "a free entry is nobody", kOperador, false},
  };
  for (auto& c : cases) {
    Limpa({DORSEL_MATRICULA_CONFERENTE, KALVOR_SUPERVISOR, KALVOR_COD_AUTORIZACAO_VENDA, 10270});
    op.Types(c.keys);
    if (!c.accepted) op.Answers(Msg(816)).Clicks("Retorna");
    EXPECT_EQ(ValidarOperador(c.level), c.accepted) << c.keys << c.who;
    EXPECT_EQ(LeCampo(KALVOR_COD_AUTORIZACAO_VENDA).empty(), !c.accepted) << c.who;
    EXPECT_EQ(LeCampo(DORSEL_MATRICULA_CONFERENTE), LeCampo(KALVOR_COD_AUTORIZACAO_VENDA));
    EXPECT_EQ(LeCampo(KALVOR_SUPERVISOR).empty() && LeCampo(10270).empty(), !c.accepted) << c.who;
  }
}
TEST_F(OperatorCheck, AfterARefusalAnotherMayTry) {
  op.Types("RUI\rr2\r\r").Answers(Msg(816)).Types("ANA\ra1\r\r");
  EXPECT_TRUE(cardHooks.ValidaSupervisor());  // as the pinpad package asks before a debit card is typed
  EXPECT_EQ(LeCampo(KALVOR_SUPERVISOR) + LeCampo(10270), "ANAa1");
}
TEST_F(OperatorCheck, WithoutAFileNobodyPasses) {
  std::filesystem::remove(folder + "/Operador.cfg");
  op.Types("ANA\ra1\r\r").Answers(Msg(816)).Clicks("Retorna");
  EXPECT_FALSE(ValidarOperador(kOperador));
}

TEST_F(OperatorCheck, ModesAskForLessOrMore) {
  struct Case {
    int mode;
    const char *keys, *box;
  };
  const Case cases[] = {
      {1, "RUI\rx\r\r", ""},                     // in the file
      {1, "\r\r\r", "Operador não Autorizado"},  // a free entry is nobody
      {4, "X\r12345678\r\r", ""},                // only a whole password
      {4, "X\r1234567\r\r", "Senha inválida. Deve ter 8 caracteres."},
      {3, "1234567\r\r\r", "Usuário inválido. Deve ter 8 caracteres."},
      {9, "RUI\rr2\r\r", "Usuário inválido. Deve ter 8 caracteres."},
      {0, "X\rx\r\r", "Operador não Autorizado"},  // no such mode: nobody passes unchecked
      {12, "X\rx\r\r", "Operador não Autorizado"},
  };
  for (auto& c : cases) {
    Limpa({DORSEL_MATRICULA_CONFERENTE});
    op.Types(c.keys);
    if (*c.box) op.Answers(FromUtf8(c.box)).Clicks("Retorna");
    EXPECT_EQ(ValidarOperadorTipoTamUsuarioSenha(kSupervisor, 8, 8, c.mode), !*c.box) << c.mode << " " << c.keys;
  }
}

TEST_F(OperatorCheck, TheOperatorOfTheRequestOnlyTypesThePassword) {
  Grava({{KALVOR_HORA_ADM, "ADM:01012024;120000;;;ANA;;;"}, {DORSEL_MATRICULA_CONFERENTE, "ANA"}});
  op.Types("x\r\r").Answers(Msg(816)).Types("a1\r\r");
  EXPECT_TRUE(ValidarOperador(kAdministrador));
  EXPECT_EQ(LeCampo(KALVOR_HORA_ADM), "ADM:01012024;120000;;;ANA;;;");

  Limpa({KALVOR_HORA_ADM});
  op.Types("EVA\rsenha234\r\r");
  EXPECT_TRUE(ValidarOperador(kSupervisor));
  EXPECT_NE(LeCampo(KALVOR_HORA_ADM).find(";EVA;"), std::string::npos);
  op.Types("senha234\r\r");  // who was typed is there again, and makes room for another
  EXPECT_TRUE(ValidarOperador(kSupervisor));
  op.Types("\t\t\t\b\b\bANA\ra1\r\r");
  EXPECT_TRUE(ValidarOperador(kAdministrador));
  EXPECT_NE(LeCampo(KALVOR_HORA_ADM).find(";ANA;"), std::string::npos);
}

}  // namespace
