#include "modules/acquirers/corvel/product_tables.h"

#include <gtest/gtest.h>

namespace corvel {
using namespace std::string_literals;

static std::string Wide(std::string text, std::size_t width) { return text.resize(width, ' '), text; }

const auto kItem = "0010203041113" + Wide("CPF", 41), kNameless = Wide("0010203000006", 54);
const auto kGoods = "0001KG  \xA0" + Wide("ARROZ", 41);

TEST(CorvelTables, AListBelongsToTheProductAtItsPosition) {
  auto e = "\3\0"s + "00-" + "01" + kNameless + "02" + kNameless + kItem;
  EXPECT_TRUE(TrataServicoE(e, 0).empty());
  EXPECT_TRUE(TrataServicoE(e, 3).empty());
  auto items = TrataServicoE(e, 2);
  ASSERT_EQ(items.size(), 1U);
  EXPECT_EQ(std::tuple(items[0].chave, items[0].minimo, items[0].maximo, items[0].duasVezes, items[0].tipo),
      std::tuple("00102033", 4U, 11U, true, 3));

  auto l = "\2\0"s + "02-" + "01K999901" + kGoods;
  EXPECT_TRUE(TrataServicoL(l, 0).empty());
  auto goods = TrataServicoL(l, 1);
  ASSERT_EQ(goods.size(), 1U);
  EXPECT_EQ(goods[0].chave, "K99990001\xA0");
  EXPECT_TRUE(goods[0].quantidade && !goods[0].total && goods[0].valorUnitario && !goods[0].imposto);

  EXPECT_THROW(TrataServicoE("\1\0xx"s + kItem, 0), std::runtime_error);
}

TEST(CorvelTables, ARecordThatPromisesTooMuchGivesWhatCameWhole) {
  auto cutEverywhere = [](const std::string& head, const std::string& entry, auto read) {
    auto record = head + entry + entry;
    for (std::size_t size = 0; size <= record.size(); ++size)
      EXPECT_EQ(read(record.substr(0, size)).size(), size < head.size() ? 0 : (size - head.size()) / entry.size())
          << size;
  };
  cutEverywhere("00000\xFF\xFF", std::string(139, '1'), TrataServicoW);
  cutEverywhere("\xFF\xFF", std::string(49, '1'), TrataServicoC1);
  cutEverywhere("\xFF\xFF"s + "99", kItem, [](auto record) { return TrataServicoE(record, 0); });
  cutEverywhere("\xFF\xFF"s + "01K999999", kGoods, [](auto record) { return TrataServicoL(record, 0); });
}

}  // namespace corvel
