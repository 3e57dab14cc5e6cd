#include "hostlink/definitions.h"

#include <gtest/gtest.h>

#include <fstream>
#include <regex>

#include "hostlink/built_in_keys.h"
#include "hostlink/fields.h"

using namespace hostlink;

TEST(Definitions, KnowTheFieldsThatTheProgramNamesAndNoOthers) {
  std::ifstream header(SOURCE_FOLDER "/hostlink/fields.h");
  std::regex entry(R"(^\s*(KALVOR_)?(\w+)(?: \[\[.*\]\])? = (\d+),(.*))");
  std::smatch found;
  std::size_t count = 0;
  for (std::string line; std::getline(header, line);) {
    if (!std::regex_match(line, found, entry)) continue;
    auto* field = FindField(unsigned(std::stoul(found[3])));
    ASSERT_TRUE(field) << line;
    bool second = found[4].str().find("second name of") != std::string::npos;
    EXPECT_TRUE(second || field->name == found[2]) << line;
    count += !second;
  }
  EXPECT_EQ(count, Fields()->fields.size()) << "a field without a name";
}

TEST(Definitions, EveryLineOfThePosLeadsToItsFieldAndBack) {
  ASSERT_TRUE(PosLines());
  unsigned occurrence = 0;
  for (auto& [line, id] : PosLines()->fieldOfLine) {
    bool list = line.ends_with("XXX");
    auto name = list ? line.substr(0, 4) + "012" : line;
    EXPECT_TRUE(FindField(id)) << line;
    EXPECT_EQ(FieldOfLine(name, occurrence), id) << line;
    EXPECT_EQ(occurrence, list ? 11u : 0u) << line;
    EXPECT_EQ(LineOfField(id, occurrence), name);
  }
  struct {
    const char* line;
    unsigned id, occurrence;
  } cases[] = {
      {"515-000", 1347, 0},
      {"515-001", 1125, 0},
      {"518-003", 1126, 2},
      {"518-1024", 1126, 1023},
      {"010-000", 1011, 0},
      {"010-004", 1288, 0},
      {"518-000", 0, 0},
      {"518-XX", 0, 0},
      {"518-", 0, 0},
      {"", 0, 0},
      {"003-001", 0, 0},
      {"518--01", 0, 0},
  };
  for (auto& c : cases) {
    EXPECT_EQ(FieldOfLine(c.line, occurrence), c.id) << c.line;
    EXPECT_TRUE(c.id == 0 || occurrence == c.occurrence) << c.line;
  }
  EXPECT_EQ(LineOfField(10104, 0), "");
  EXPECT_EQ(LineOfField(1003, 1), "");
}

TEST(Definitions, NoSecretGoesBackToThePos) {
  for (unsigned id : {DORSEL_CARTAO_TERCEIRO, KALVOR_RESPOSTA_PERGUNTA_2, KALVOR_CARTOES_CONSULTADOS})
    EXPECT_TRUE(FindField(id)->secret) << id << " holds card numbers";
  for (auto& [id, line] : PosLines()->lineOfField)
    EXPECT_TRUE(!FindField(id)->secret || PosLines()->requestOnly.contains(id)) << line;
}

TEST(Definitions, GiveCommandsAndServices) {
  EXPECT_EQ(FunctionCode("CRT"), 3);
  EXPECT_EQ(FunctionCode("S17"), 117);
  EXPECT_EQ(FunctionCode("KAMO"), 0);
  EXPECT_EQ(FunctionCode("XYZ"), std::nullopt);
  EXPECT_EQ(FieldOfService('I'), 20018u);
  EXPECT_EQ(FieldOfService('D'), 20013u);
  EXPECT_EQ(FieldOfService('d'), 20038u);
  EXPECT_EQ(FieldOfService('?'), 0u);
  EXPECT_TRUE(AlwaysJournalled(32));
  EXPECT_FALSE(AlwaysJournalled(33));
}

TEST(Definitions, ATableWithAMistakeIsRefusedAsAWhole) {
  for (auto text :
      {"[Campos]\n99=A", "[Campos]\n65535=A", "[Campos]\n100=A\n100=B", "[Campos]\n100=A\n101=A", "[Campos]\n100=A;X",
          "[Campos]\n100", "[Campos]\n1x=A", "[Outra]\n100=A", "[Campos]\n100=A\n[Servicos]\nI=101"})
    EXPECT_THROW(FieldTable{text}, std::runtime_error) << text;
  for (auto text : {"[CamposArquivoPdv]\n003-000=1003\n004-000=1003", "[CamposArquivoPdv]\n003-000=1003\n003-000=1004",
           "[TipoArquivoPdv]\nCRT=x"})
    EXPECT_THROW(PosTable{text}, std::runtime_error) << text;
}

TEST(Definitions, KeysStandInNoFileOfTheProgram) {
  std::ifstream library(PROGRAM_FOLDER "/Kalvor.so", std::ios::binary);
  std::string content(std::istreambuf_iterator<char>(library), {});
  ASSERT_GT(content.size(), 10000u);
  for (Key key : {Key(kHostKey), Key(kFileKey), Key(kPinKey), Key(kDefinitionsKey)})
    EXPECT_EQ(content.find(std::string(key.begin(), key.end())), content.npos);
  for (auto digits : {KALVOR_KEY_FILES, KALVOR_KEY_PIN, KALVOR_KEY_DEFINITIONS})
    EXPECT_EQ(content.find(digits), content.npos);
}
