#include "pinpad/package/string_library.h"

#include <gtest/gtest.h>

#include "platform/base/latin.h"

using namespace funcoes_string;

TEST(StringLibrary, TextsBecomeWhatTheTableSays) {
  std::string lista = "CEP=01000;Cidade=Santos;UF=SP", resto = lista, busca = "  rua das Flores, 12";
  auto cidade = StrStripParseVar(resto, "cidade=", ";");
  const std::pair<std::string, std::string> cases[] = {
      {URLEncode("a b&c"), "a+b%26c"},
      {URLDecode("a+b%26c"), "a b&c"},
      {StrToRTF("{\xE7}"), "\\{\\'e7\\}"},
      {HexaToString("414"), "A"},
      {HexaToString("4G"), "@ERRO@"},
      {ColorToStr(0x00BBCCDD), "DDCCBB00"},
      {cidade + "/" + resto, "Santos/CEP=01000;UF=SP"},
      {StrParseVarI(lista, "cidade=", ";"), ""},
      {StrEntreChar("a(b)c", '(', ')'), "b"},
      {StrEntreChar("a)b(c", '(', ')'), ""},
      {StrStuff("abc", 3, 2, "x"), "abc"},
      {StrReplace("aaa", "a", "aa"), "aaaaaa"},
      {StrZero(12345, 3), "345"},
      {StrAlinha(" 12345 ", 3), "345"},
      {ExtractQuotedString("'it''s' so", '\''), "it's"},
      {MM("JOAO DA SILVA E SOUZA III"), "Joao da Silva e Souza III"},
      {Sobrenome("ANA LIMA NETO"), "LIMA"},
      {RuaStringDeBusca(busca), "%rua%das%Flores%12%"},
      {SexoPeloNome("Luca Prado") + SexoPeloNome("maria") + SexoPeloNome("Isabel") + SexoPeloNome("Paulo"), "MFFM"},
      {DoubleToStr(-1234567.891, 2, ','), "-1.234.567,89"},
      {DoubleToStr(0.5, -1, '.'), "0.50"},
      {StrTempo(3725), "1:02:05"},
      {IntToRoman(1994), "MCMXCIV"},
  };
  for (auto& [got, wanted] : cases) EXPECT_EQ(got, wanted);
}
TEST(StringLibrary, TextsAreReadAsNumbers) {
  const std::pair<double, double> cases[] = {
      {CRC32("123456789"), 0xCBF43926},
      {CRC32(""), 0},
      {StrToColor("DDCCBB"), 0x00BBCCDD},
      {PosBMApartir(2, 9, "ab", "ab ab"), 4},
      {PosBMApartir(1, 2, "ab", "xxxxab"), 0},
      {double(StrReplicate("ab", 200).size()), 248},
      {StrToDouble("1.234,56"), 1234.56},
      {StrToDouble("1,234.56"), 1234.56},
      {StrToDouble("1.234.567"), 0},
      {TempoStr("1:02:05"), 3725},
      {TempoStr("45"), 45},
      {RomanToInt("mcmxciv"), 1994},
      {RomanToInt("12"), 0},
  };
  for (auto& [got, wanted] : cases) EXPECT_EQ(got, wanted);
}
TEST(StringLibrary, AnAddressFallsIntoItsParts) {
  const std::pair<const char*, const char*> cases[] = {
      {"https://loja.example:8080/a/b", "https|||loja.example|8080|/a/b"},
      {"ftp://ana:segredo@host/x", "ftp|ana|segredo|host||/x"},
      {"mailto:ana@loja.example", "mailto|ana||loja.example||"},
      {"/caminho", "http|||||/caminho"},
      {"", "|||||"},
  };
  for (auto [url, partes] : cases) {
    std::string p[6];
    ParseURL(url, p[0], p[1], p[2], p[3], p[4], p[5]);
    EXPECT_EQ(p[0] + "|" + p[1] + "|" + p[2] + "|" + p[3] + "|" + p[4] + "|" + p[5], partes) << url;
  }
}
TEST(StringLibrary, DatesAppearWhereTheTextNamesThem) {
  using namespace std::chrono;
  auto segunda = local_days{year{2024} / 3 / 4} + 9h;  // a Monday
  const std::pair<const char*, const char*> cases[] = {
      {"<dd/>/<mm/>/<yyyy/> <hh/>h", "04/03/2024 09h"},
      {"<Ddddd/>", "Segunda-feira"},
      {"<DDDD.3/>", "TERÇA"},
      {"<dd+9/> <dd-4/>", "13 29"},
      {"<dd+10/> <b/>", "<dd+10/> <b/>"},
  };
  for (auto [texto, esperado] : cases) EXPECT_EQ(ToUtf8(StrSubstituiData(texto, segunda)), esperado);
}
