#include <gtest/gtest.h>

#include "common/zarod.h"

static void Checks(bool (*check)(const std::string&), const char* good, std::initializer_list<const char*> bad) {
  EXPECT_TRUE(check(good)) << good;
  for (auto text : bad) EXPECT_FALSE(check(text)) << text;
  EXPECT_FALSE(check(""));
}

TEST(CheckDigits, Documents) {
  Checks(VerificaCPF, "12345678909", {"12345678919", "12345678908", "1234567890x", "2345678909", "123.456.789-09"});
  Checks(VerificaCNPJ, "11222333000181", {"11222333000191", "11222333000182", "1122233300018x", "111222333000181"});
  EXPECT_TRUE(VerificaCNPJ("011222333000181"));
}

TEST(CheckDigits, Bills) {
  Checks(ValidaCodigoBarrasLidoTitulo, "34199100000000123451101234567880057123457000",
      {"34199100000000123451101234567880057123457001", "34198100000000123451101234567880057123457000",
          "3419910000000012345110123456788005712345700", "3419910000000012345110123456788005712345700x"});
  Checks(ValidaCodigoBarrasCompletoTitulo, "34191101213456788005871234570001910000000012345",
      {"34191101213456788005871234570001910000000012346", "3419110121345678800587123457000x910000000012345",
          "34191101213456788005871234570001"});
  Checks(ValidaCodigoBarrasCompletoConvenio, "826700000001100097450124345678901231456789012345",
      {"826700000001100097450124345678901231456789012355", "82670000000110009745012434567890123145678901234",
          "82670000000x100097450124345678901231456789012345"});
  Checks(ValidaCodigoBarrasCompletoConvenio, "858500000010234502701231456789012341567890123457",  // modulus 11
      {"858500000010234502701231456789012341567890123467"});
  Checks(ValidaCodigoBarrasCompletoConvenio, "85850000001234502701234567890123456789012345",  // as it is read
      {"85840000001234502701234567890123456789012345"});
}

TEST(CheckDigits, TypedBlocks) {
  auto block = [](const std::string& t) { return ValidaModulo10(t, int(t.size()), int(t.size())); };
  EXPECT_TRUE(block("3419110121"));
  EXPECT_FALSE(block("3419110122"));
  EXPECT_FALSE(block("341911012x"));
  EXPECT_FALSE(block(""));
  EXPECT_FALSE(ValidaModulo10("3419110121", 11, 4));
}

TEST(CheckDigits, StatesAndPassports) {
  for (auto state : {"", "SP", "ro", "FN"}) EXPECT_TRUE(VerificaEstado(state)) << state;
  for (auto state : {"PM", "S", "XX", "SPMG"}) EXPECT_FALSE(VerificaEstado(state)) << state;
  EXPECT_TRUE(ValidaNumeroPassaporte("AB123456", 2, 8));
  for (auto text : {"A1123456", "ABC23456", "AB12345", "ab123456", "AB1234567"})
    EXPECT_FALSE(ValidaNumeroPassaporte(text, 2, 8)) << text;
}
