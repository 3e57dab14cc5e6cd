#include "hostlink/field_store.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <cstring>
#include <fstream>

#include "hostlink/fields.h"
#include "hostlink/kalvor.h"

using namespace hostlink;

static int Write(unsigned id, unsigned occurrence, const std::string& value) {
  return KalvorGravaCampo(std::uint16_t(id), std::uint16_t(occurrence), value.data(), std::uint16_t(value.size()));
}
static int Read(unsigned id, unsigned occurrence, std::string& value, std::uint16_t capacity = 9000) {
  value.resize(capacity);
  int result = KalvorLeCampo(std::uint16_t(id), std::uint16_t(occurrence), value.data(), &capacity);
  value.resize(capacity);
  return result;
}

TEST(Fields, HoldListsOfBytes) {
  std::string value, binary("a\0b", 3);
  EXPECT_EQ(Write(1126, 3, binary), 0);
  for (unsigned gap : {0, 1, 2}) EXPECT_EQ(Read(1126, gap, value), -100);
  EXPECT_EQ(Read(1126, 3, value), 0);
  EXPECT_EQ(value, binary);
  EXPECT_EQ(Write(1126, 1, "x"), 0);
  EXPECT_EQ(Read(1126, 1, value), 2);
  EXPECT_EQ(Read(1126, 4, value), -100);
  EXPECT_EQ(Read(1126, 5, value), -102);
  EXPECT_EQ(Write(1126, 1023, "x"), 0);
  EXPECT_EQ(Write(1126, 1024, "x"), -102);
  EXPECT_EQ(KalvorLimpaCampo(1126), 0);
  EXPECT_EQ(Read(1126, 0, value), -100);

  EXPECT_EQ(Write(1003, 0, std::string(8193, 'x')), 0);
  EXPECT_EQ(Read(1003, 0, value), 0);
  EXPECT_EQ(value.size(), 8192u);
}

TEST(Fields, AnswerWhatCannotBeDone) {
  std::string value;
  std::uint16_t size = 4;
  char room[4] = "???";
  EXPECT_EQ(Write(99, 0, "x"), -101);
  EXPECT_EQ(Read(65534, 0, value), -101);
  EXPECT_EQ(KalvorLimpaCampo(99), -101);
  EXPECT_EQ(KalvorLimpaCampo(65535), -103);
  EXPECT_EQ(KalvorLimpaCampo(10205), -104);
  EXPECT_LT(KalvorGravaCampo(1003, 0, nullptr, 3), 0);
  EXPECT_LT(KalvorLeCampo(1003, 0, nullptr, &size), 0);
  EXPECT_LT(KalvorLeCampo(1003, 0, room, nullptr), 0);

  Write(1003, 0, "1234");
  EXPECT_EQ(KalvorLeCampo(1003, 0, room, &size), -105);
  EXPECT_EQ(size, 5);
  EXPECT_STREQ(room, "???");
  size = 0;
  EXPECT_EQ(KalvorLeCampo(1003, 0, room, &size), -105);
  EXPECT_EQ(Read(1003, 0, value, 5), 0);
  EXPECT_EQ(value, "1234");
}

TEST(Fields, ANewRequestBeginsWithWhatTheHostSentAtTheOpening) {
  fields.SetBase({{20027, {"12 base"}}, {20137, {"1"}}, {10331, {"signature"}}});
  struct {
    unsigned id;
    const char *afterReply, *afterRequest;
  } cases[] = {
      {1003, "old", ""},
      {10205, "old", "old"},
      {10289, "old", "old"},
      {20013, "", ""},
      {20024, "old", "old"},
      {20036, "old", ""},
      {20400, "", ""},
      {20027, "12 base", "12 base"},
      {10331, "old", "signature"},
  };
  for (auto& c : cases) fields.Write(c.id, 0, "old");
  fields.ClearReply();
  for (auto& c : cases) EXPECT_EQ(fields.Text(c.id), c.afterReply) << c.id;
  fields.NewRequest();
  for (auto& c : cases) EXPECT_EQ(fields.Text(c.id), c.afterRequest) << c.id;
  EXPECT_EQ(fields.Text(20137), "1");
}

// Searches the memory of this process. The text is never whole in it but for where it is looked for.
static int Copies(const std::string& mirrored) {
  int copies = 0;
  std::ifstream maps("/proc/self/maps");
  std::FILE* memory = std::fopen("/proc/self/mem", "rb");
  for (std::string line; std::getline(maps, line);) {
    unsigned long from = 0, to = 0;
    char mode[5] = "";
    if (std::sscanf(line.c_str(), "%lx-%lx %4s", &from, &to, mode) != 3 || std::strncmp(mode, "rw", 2) != 0) continue;
    std::string block(1 << 16, '\0');
    for (; from < to && to - from < (1ul << 24); from += block.size() - mirrored.size()) {
      if (std::fseek(memory, long(from), SEEK_SET) != 0) break;
      auto size = std::fread(block.data(), 1, std::min(block.size(), to - from), memory);
      if (size < mirrored.size()) break;
      for (auto at = block.find(mirrored.back()); at < size - mirrored.size(); at = block.find(mirrored.back(), at + 1))
        if (std::equal(mirrored.rbegin(), mirrored.rend(), block.begin() + long(at))) ++copies;
      std::memset(block.data(), 0, block.size());
    }
  }
  std::fclose(memory);
  return copies;
}

TEST(Fields, NoSecretStaysInMemory) {
  const std::string mirrored = "9876543210=?*";  // read backwards; short enough to stand in the string itself
  auto write = [&](unsigned occurrence, std::size_t length) {
    char card[14] = "x";  // a string that moves away clears its first character by itself
    std::copy(mirrored.rbegin(), mirrored.rend(), card + 1);
    KalvorGravaCampo(KALVOR_CARTAO, std::uint16_t(occurrence), card, std::uint16_t(length));
    explicit_bzero(card, sizeof card);
  };
  write(0, 14);
  EXPECT_GT(Copies(mirrored), 0);
  write(1, 14);  // the list grows and moves
  write(0, 3);
  fields.WipeSecrets();
  EXPECT_EQ(Copies(mirrored), 0);
  EXPECT_EQ(fields.Count(KALVOR_CARTAO), 0u);
}
