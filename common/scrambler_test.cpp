#include "fakes/fakes.h"

using Scrambler = fakes::FormTest;

TEST_F(Scrambler, OlderFilesStayReadable) {
  for (auto [text, scrambled] : {std::pair("1234", "2BA628A7"), std::pair("ADMIN", "3BA40CA801")}) {
    std::string value = text;
    CodificaTrivoS(value);
    EXPECT_EQ(ConvBinarioZonado(value), scrambled);
    DecodificaTrivoS(value);
    EXPECT_EQ(value, text);
  }
  std::string all, value;
  for (int i = 0; i < 256; ++i) all += char(i);
  CodificaTrivoS(value = all);
  DecodificaTrivoS(value);
  EXPECT_EQ(value, all);
}

TEST_F(Scrambler, SettingsThatAreNotScrambledGiveTheDefault) {
  GravaArqIniCodificado("A.ini", "S", "senha", "1234");
  GravaArqIniCodificado("A.ini", "S", "vazia", "");
  IniFile("A.ini").Set("S", "clara", "12345678x");
  IniFile("A.ini").Set("S", "impar", "2BA62");
  EXPECT_EQ(IniFile("A.ini").Text("S", "senha"), "2BA628A7");
  const std::pair<const char*, const char*> cases[] = {
      {"senha", "1234"}, {"vazia", ""}, {"clara", "senao"}, {"impar", "senao"}, {"ausente", "senao"}};
  for (auto [key, value] : cases) EXPECT_EQ(LeArqIniCodificado("A.ini", "S", key, "senao"), value) << key;
}

TEST_F(Scrambler, ATableIsSavedOnce) {
  IniFile table("A.ini"), nowhere("ausente/A.ini");
  for (auto* key : {"1", "2"}) GravaArqIniCodificado(table, "S", key, std::string("produto ") + key);
  EXPECT_EQ(FindFile("A.ini"), "");
  table.Save();
  EXPECT_EQ(LeArqIniCodificado("A.ini", "S", "2", ""), "produto 2");
  GravaArqIniCodificado(nowhere, "S", "1", "produto");
  EXPECT_THROW(nowhere.Save(), std::system_error);
}
