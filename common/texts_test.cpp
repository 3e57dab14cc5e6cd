#include <gtest/gtest.h>

#include "common/zarod.h"

TEST(Texts, Amounts) {
  struct {
    const char *digits, *money, *threeDecimals, *whole;
  } cases[] = {
      {"", "0,00", "0,000", "0"},
      {"1", "0,01", "0,001", "1"},
      {"000000001250", "12,50", "1,250", "1250"},
      {"12,34", "12,34", "1,234", "1234"},
      {"12345678901234567890", "123456789012345678,90", "12345678901234567,890", "12345678901234567890"},
      {"12x4", "0,00", "0,000", "0"},
  };
  for (auto& [digits, money, threeDecimals, whole] : cases) {
    EXPECT_EQ(Dollar(digits), money);
    EXPECT_EQ(DollarCasasDec(digits, 3), threeDecimals);
    EXPECT_EQ(DollarCasasDec(digits, 0), whole);
  }
  EXPECT_EQ(EmReais(" "), "");
}

TEST(Texts, OnlyWholeNumbersAreNumbers) {
  const std::pair<const char*, long long> cases[] = {{"FF", -7}, {" 007 ", 7}, {"-12", -12}, {"+1", 1}, {"", -7},
      {"-", -7}, {"1.0", -7}, {"-999999999999999999", -999999999999999999}, {"1000000000000000000", -7}};
  for (auto& [text, number] : cases) EXPECT_EQ(Numero(text, -7), number) << text;
}

TEST(Texts, AccentsAreOneByteEach) { EXPECT_EQ(UpperCase("ação ÷ žÿ"_w), "AÇÃO ÷ ŽŸ"_w); }

TEST(Texts, AlignsWithoutCutting) {
  EXPECT_EQ(CentralizaMensagem("abc", 6), " abc  ");
  EXPECT_EQ(JustificaDireita("abc", 5), "  abc");
  for (auto align : {CentralizaMensagem, JustificaDireita, PreencherZerosEsquerda, PreencherBrancosDireita})
    for (int width : {2, 0, -1}) EXPECT_EQ(align("abc", width), "abc");
  EXPECT_EQ(Padr("abc", 2) + "|" + Padr("abc", 4) + "|" + Padr("abc", -1), "ab|abc |");
  EXPECT_EQ(RightString("abc", 2) + "|" + RightString("abc", 4) + "|" + RightString("abc", -1), "bc|abc|");
}

TEST(Texts, FindsAKeyOnlyWhereAPieceBegins) {
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"IdHost=7,dHost=GAS", "dHost=", "GAS"},
      {"IdHost=7,dHost=GAS", "idhost=", "7"},
      {"VD=50,D=AB", "D=", "AB"},
      {"VD=50,D=AB", "X=", ""},
      {"VD=50,D=AB", "", "VD=50"},
      {",D=AB", "", ""},
  };
  for (auto& [text, key, value] : cases) EXPECT_EQ(CopiaSubStringDelimitador(text, key, ","), value) << text << key;
  EXPECT_EQ(CopiaSubStringDelimitador("VD=50,D=AB", "D=", ",", true), "D=AB");
  EXPECT_EQ(CopiaSubStringDelimitador("D=AB", "D=", ""), "AB");
}

TEST(Texts, ReadsRecordsThatAreShorterThanTheyShouldBe) {
  Registro record{"12 GAS"};
  EXPECT_EQ(record(3), "12");
  EXPECT_EQ(record(10), "GAS");
  EXPECT_TRUE(record.Acabou());
  EXPECT_EQ(record(5), "");
  EXPECT_EQ(Trecho("abc", 2, 9), "bc");
  EXPECT_EQ(Trecho("abc", 4, 9) + Trecho("abc", 0, 1), "");
}

TEST(Texts, PutsValuesIntoMessages) {
  EXPECT_EQ(Formata("Campo %s incorreto (mín. %d dígito(s))."_w, {"Placa", 7}),
      "Campo Placa incorreto (mín. 7 dígito(s))."_w);
  EXPECT_EQ(Formata("100%% de %s e %s, 5%", {"%s"}), "100% de %s e , 5%");
}

TEST(Texts, HexadecimalThereAndBack) {
  const std::string bytes("\x00\x7F\xFF\x0A", 4);
  EXPECT_EQ(ConvBinarioZonado(bytes), "007FFF0A");
  EXPECT_EQ(ConvZonadoBinario("007fFF0A"), bytes);
  EXPECT_EQ(ConvZonadoBinario("x1F"), "\x01");
  EXPECT_EQ(ConvHexaBinarioStr("A1"), "10100001");
}
