/*
 * Checks the bytes that BuildBody makes of rows and stored fields: separators, columns, formats,
 * what is cut or refused, repeated groups and the trailer. Most tests fill the store and pass rows
 * to the fixture's Body, which builds a message and takes the trailer off again, so that the
 * expected strings show the rows alone. Each test gets a fresh fixture and so an empty store,
 * while the version in `settings` is global and set by the constructor.
 */
#include "hostlink/message_builder.h"

#include <gtest/gtest.h>

#include <chrono>

#include "hostlink/fields.h"
#include "hostlink/settings.h"
#include "platform/base/base.h"

using namespace hostlink;
using namespace std::string_literals;

class MessageBuilder : public testing::Test {
 protected:
  MessageBuilder() { settings.version = "1.0.0.0"; }
  // The body without its trailer
  std::string Body(std::initializer_list<TCampoDescritor> rows) {
    auto body = BuildBody({56, MERCADORIA, rows}, store);
    // Looks for the exact trailer, so Body works only while the store holds no module version;
    // with one, the trailer goes on with ";V" and is not found.
    auto end = body.rfind("VRSCLI:M1.0.0.0\0"s);
    EXPECT_NE(end, body.npos);
    return body.substr(0, end);
  }
  FieldStore store;
};

TEST_F(MessageBuilder, SendsFieldsAndTexts) {
  store.Write(1003, 0, "1000");
  store.Write(1029, 0, "000341");
  store.Write(1125, 1, "b\0c"s);
  // The escape \000 uses up its three octal digits, so the "1000" behind it stays text.
  EXPECT_EQ(BuildBody({56, MERCADORIA, {"0299", 1003}}, store), "0299\0001000\0VRSCLI:M1.0.0.0\0"s);
  // The column of a row includes its text: in the last case Tam(8) less the two characters of "V:"
  // leaves 6 for "1000", which gives "001000". Without a format a short value is filled up with
  // zero bytes and a long one is cut, and the separator follows outside the column.
  const struct {
    TCampoDescritor row;
    std::string sent;
  } cases[] = {
      {1003, "1000\0"s},
      {1007, "\0"s},  // an absent field is an empty one
      {{1125, Vez(1)}, "b\0c\0"s},
      {{1003, "VAL:", ';'}, "VAL:1000;"},
      {{1007, "CPF:"}, ""},  // nothing at all, separator included
      {"", "\0"s},
      {{"PROD:", JUNTO}, "PROD:\0"s},  // ends the body, so a zero byte parts it from the trailer
      {{1003, SE_HOUVER}, "1000\0"s},
      {{1007, SE_HOUVER}, ""},
      {{1003, Tam(2)}, "10\0"s},
      {{1003, Tam(6)}, "1000\0\0\0"s},
      {{1007, Tam(2)}, "\0\0\0"s},
      {{1003, Tam(6), 1}, "001000\0"s},
      {{1003, Tam(6), 2}, "1000  \0"s},
      {{1003, Tam(6), 3}, "  1000\0"s},
      {{1029, Tam(3), 1}, "341\0"s},  // the zeros in front go first
      {{1029, Tam(4), 1}, "0341\0"s},
      {{1029, Tam(3)}, "000\0"s},
      {{1003, "V:", Tam(8), 1}, "V:001000\0"s},
  };
  for (auto& c : cases) EXPECT_EQ(Body({c.row}), c.sent) << c.sent;
}

// Cut, a number is another one; and whatever is longer than its column would push those behind it.
TEST_F(MessageBuilder, RefusesANumberThatIsLongerThanItsColumn) {
  // Every column here is 4 wide. A telephone of digits alone keeps its end, with a letter in it
  // its beginning. The branch "0012-3" must lose its check digit before the zeros in front are
  // dropped, or "12-3" would be left, which fits and is wrong.
  const struct {
    std::string value;
    int format;
    std::string sent;  // empty: refused
    unsigned field = 1007;
  } cases[] = {
      {"12345", 1, ""},
      {"CRF-1", 1, ""},
      {"12345", 2, ""},
      {"12345", 3, ""},
      {"MARIA", 2, "MARI\0"s},
      {"\xC9\x43LIA", 2, "\xC9\x43LI\0"s},
      {"12345", 0, "1234\0"s},
      {"12345", 1, "1234\0"s, DORSEL_CUPOM_FISCAL},
      {"12345", 1, "2345\0"s, DORSEL_TELEFONE},
      {"1234-5", 1, "1234\0"s, DORSEL_AGENCIA},
      {"0012-3", 1, "0012\0"s, DORSEL_AGENCIA},
      {"123 r5", 1, "123 \0"s, DORSEL_TELEFONE},
  };
  for (auto& c : cases) {
    store.Write(std::uint16_t(c.field), 0, c.value);
    TCampoDescritor row{c.field, Tam(4)};
    row.format.number = std::uint16_t(c.format);
    if (c.sent.empty())
      EXPECT_THROW(Body({row}), DoesNotFit) << c.value;
    else
      EXPECT_EQ(Body({row}), c.sent);
  }
}

TEST_F(MessageBuilder, RewritesAmountsAndDates) {
  // The slashes go first, then the parts are picked by position: "25/12/2026" becomes "25122026"
  // and, year first, "2026", "12", "25". A value whose length does not suit its format passes
  // unchanged, as "1" does.
  const struct {
    std::string value;
    TFormato format;
    std::string sent;
  } cases[] = {
      {"1.234,56", 4, "123456"},
      {"12/05", 11, "1205"},
      {"25/12/2026", 5, "20261225"},
      {"251226", 5, "261225"},
      {"25122026", 7, "251226"},
      {"25122026", 8, "2512"},
      {"25/12", 9, "1225"},
      {"25122026", 9, "1225"},
      {"12/2026", 10, "202612"},
      {"25122026", 0, "25122026"},
      {"", 5, ""},
      {"1", 9, "1"},
  };
  for (auto& c : cases) {
    store.Write(1003, 0, c.value);
    TCampoDescritor row = 1003;
    row.format = c.format;
    EXPECT_EQ(Body({row}), c.sent + '\0') << c.value << " as " << c.format.number;
  }
}

// False where TFormato(format) is no constant expression, so a number that it rejects can be
// tested without breaking the build.
template <int format>
concept Compiles = requires {
  typename std::integral_constant<int, TFormato(format).number>;
};
static_assert(Compiles<0> && Compiles<11> && !Compiles<6> && !Compiles<';'> && !Compiles<255>);

TEST_F(MessageBuilder, RepeatsAGroup) {
  for (unsigned i = 0; i < 3; ++i) {
    store.Write(1125, i, "c" + std::to_string(i));
    store.Write(1126, i, "p" + std::to_string(i));
  }
  auto body = [&](Vez times) {
    // Tam(3) on the repeating row counts the rows of the group, here 1125, 1126 and "x"; "b"
    // stands behind it and is sent once.
    return Body({"a", {KALVOR_REPETIDOR, Tam(3), times}, {1125, ','}, {1126, ','}, {"x", ';'}, {"b", ';'}});
  };
  EXPECT_EQ(body(Vez(0)), "a\0c0,p0,x;b;"s);
  EXPECT_EQ(body(Vez(1)), "a\0c0,p0,x;b;"s);
  EXPECT_EQ(body(Vez(3)), "a\0c0,p0,x;c1,p1,x;c2,p2,x;b;"s);
  // NENHUMA leaves the group out altogether, while Vez(0) and Vez(1) both send it once.
  EXPECT_EQ(body(NENHUMA), "a\0b;"s);
  // The pass is added to the occurrence of the first row: 1 + 0 gives c1 and p1, 1 + 1 gives c2
  // and p2, though the row of 1126 says 0.
  EXPECT_EQ(Body({{KALVOR_REPETIDOR, Tam(2), Vez(2)}, {1125, Vez(1), ','}, {1126, ','}}), "c1,p1,c2,p2,")
      << "the first row of the group says where all of them begin";
  EXPECT_EQ(Body({{KALVOR_REPETIDOR, Tam(9), Vez(2)}, {1126, ','}}), "p0,p1,") << "a group that ends with the message";
}

TEST_F(MessageBuilder, AModulesTextStaysTheSameInEveryPass) {
  for (unsigned i = 0; i < 3; ++i) {
    store.Write(1125, i, "c" + std::to_string(i));
    store.Write(KALVOR_TEXTO_MODULO, i, "t" + std::to_string(i));
  }
  constexpr TCampoDescritor twice{KALVOR_REPETIDOR, Tam(2), Vez(2)}, text{KALVOR_TEXTO_MODULO, Vez(2), ','};
  EXPECT_EQ(Body({twice, {1125, ','}, text}), "c0,t2,c1,t2,");
  // The lead is the first row that is no module text, here 1125 with occurrence 0. Taken from the
  // text, the items would begin at c2.
  EXPECT_EQ(Body({twice, text, {1125, ','}}), "t2,c0,t2,c1,") << "nor does it say where the items begin";
}

TEST_F(MessageBuilder, RefusesWhatCannotBeSent) {
  EXPECT_THROW(Body({60000u}), std::out_of_range);
  store.Write(1003, 0, std::string(8192, 'x'));
  EXPECT_NO_THROW(Body({1003}));
  // The first row takes 8193 bytes with its separator and the second 301, which is more than the
  // 8447 that a body may have. The second value is cut without complaint, as it has no format, so
  // it is the total that throws.
  EXPECT_THROW(Body({1003, {1003, Tam(300)}}), std::length_error);
  store.Write(KALVOR_VERSAO_MODULO, 0, "2.1");
  EXPECT_EQ(Trailer(store), "VRSCLI:M1.0.0.0;V2.1\0"s);
}
