#include <gtest/gtest.h>

#include "common/zarod.h"

using namespace std::chrono;

class Dates : public testing::Test {
 protected:
  Dates() {
    UseClock([] { return local_seconds(local_days(2026y / March / 15)) + 10h; });
  }
  ~Dates() override { UseClock(nullptr); }
};

TEST_F(Dates, OnlyDaysThatExist) {
  for (auto text : {"31/12/2024", "31122024", " 31122024 "}) EXPECT_EQ(ParseDate(text), 2024y / December / 31) << text;
  for (auto text : {"31/02/2024", "29022023", "", "3112202", "00000000", "3/1/122024", "3112202x", "01010000"})
    EXPECT_FALSE(ParseDate(text)) << text;
  EXPECT_EQ(DateText(2024y / March / 5), "05/03/2024");
}

TEST_F(Dates, LaterDays) {
  EXPECT_EQ(MaisDias(2024y / February / 28, 2), 2024y / March / 1);
  EXPECT_EQ(MaisDias(2024y / January / 1, -1), 2023y / December / 31);
  EXPECT_EQ(MaisMeses(2024y / January / 31, 1), 2024y / February / 29);
  EXPECT_EQ(MaisMeses(2024y / November / 30, 3), 2025y / February / 28);
  EXPECT_TRUE(DataAteHoje("15/03/2026"));
  EXPECT_FALSE(DataAteHoje("16/03/2026"));
}

TEST_F(Dates, OfAHostThatTellsNoYear) {
  static Date today;
  UseClock([] { return local_seconds(local_days(today)) + 10h; });
  const struct {
    Date today;
    const char *day, *date;
  } cases[] = {{2027y / January / 1, "3112", "31122026"}, {2026y / December / 31, "0101", "01012027"},
      {2026y / June / 15, "1606", "16062026"}, {2026y / June / 15, "1406", "14062026"},
      {2026y / June / 15, "", "2026"}};
  for (auto& c : cases) {
    today = c.today;
    EXPECT_EQ(DataComAno(c.day), c.date);
  }
}

TEST_F(Dates, OnTheScreen) {
  const std::pair<const char*, const char*> dates[] = {{"31122024", "31/12/2024"}, {"1503", "15/03/2026"},
      {"1603", "16/03/2025"}, {"2902", "29/02/2024"}, {"3002", ""}, {"15", ""}, {"abcd", ""}};
  for (auto& [field, text] : dates) EXPECT_EQ(DataNaTela(field), text) << field;
  const std::pair<const char*, const char*> times[] = {
      {"235959", "23:59:59"}, {"23:59:59", "23:59:59"}, {"240000", ""}, {"126000", ""}, {"1a0000", ""}, {"1200", ""}};
  for (auto& [field, text] : times) EXPECT_EQ(HoraNaTela(field), text) << field;
  EXPECT_EQ(ConverteData("20241231", 0, "/"), "31/12/2024");
  EXPECT_EQ(ConverteData("31/12/2024", 5, "-"), "31-12-2024");
  EXPECT_EQ(ConverteData("", 5, "/"), "00000000");
}
