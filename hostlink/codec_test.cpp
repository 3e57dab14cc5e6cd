#include "hostlink/codec.h"

#include <gtest/gtest.h>
#include <zlib.h>

using namespace hostlink;

static const Key key = *KeyFromHex("0123456789ABCDEF");

static std::string Deflate(const std::string& text) {
  auto size = compressBound(text.size());
  std::string out(size, '\0');
  compress2(reinterpret_cast<Bytef*>(out.data()), &size, reinterpret_cast<const Bytef*>(text.data()), text.size(), 9);
  out.resize(size);
  return out;
}

// The frames of a sale and of its approval, as the host's side documents them
TEST(Codec, OpensTheDocumentedFrames) {
  auto request = *FromHex(
      "48003260266C2CF202E223CC07392B4E1AD60E7641B051656A81EE23DA7CDE88BD2416966076B1AF4F8D1806B2336E40"
      "C11B6EAAA8DED48D12F236CEF1F5E56025CBD881D78222F95223");
  std::string why;
  ASSERT_EQ(BlockSize(request), request.size() - 2);
  auto sale = UnpackFrame(key, request.substr(2), why);
  ASSERT_TRUE(sale) << why;
  EXPECT_EQ(sale->header.kind, Kind::Hold);
  EXPECT_EQ(sale->header.code, 56);
  EXPECT_EQ(sale->header.number, 0x65000001u);
  EXPECT_EQ(sale->header.store, "00000123");
  EXPECT_EQ(sale->header.terminal, "QZ000001");
  EXPECT_EQ(sale->header.result, "");
  EXPECT_EQ(sale->body, std::string("0299\0"
                                    "1000\0"
                                    "VRSCLI:M1.0.0.0\0",
                            26));

  auto reply = *FromHex(
      "50003260266C2CF202E268E1688ED2700AFC849BFCABA0B0BE50EFE8C65B4D90D7E001EEF63914E66034AECE71F43F95"
      "693759456CBE83397D37D6B30BD100AFE30909E2B3BD021F8CB0B372581CC6340F23");
  auto approval = UnpackFrame(key, reply.substr(2), why);
  ASSERT_TRUE(approval) << why;
  EXPECT_EQ(approval->header.kind, Kind::Held);
  EXPECT_EQ(approval->header.number, 0x65000001u);
  EXPECT_EQ(approval->header.result, "00");
  EXPECT_EQ(approval->body.substr(0, 11), std::string("D\x08\0APROVADA", 11));
}

TEST(Codec, WhatIsPackedComesOut) {
  Header header{Kind::Held, 130, 0xFFFFFFFE, "1234", "QZ0000012", "248", 300};
  std::string why, body("a\0b", 3);
  auto frame = PackFrame(key, header, body);
  ASSERT_EQ(BlockSize(frame), frame.size() - 2);
  auto message = UnpackFrame(key, frame.substr(2), why);
  ASSERT_TRUE(message) << why;
  EXPECT_EQ(message->header.store, "1234    ");
  EXPECT_EQ(message->header.terminal, "QZ000001");
  EXPECT_EQ(message->header.result, "248");
  EXPECT_EQ(message->header.timeOut, 300);
  EXPECT_EQ(message->body, body);
  EXPECT_NE(PackFrame(key, header, body), frame);  // the same sale looks different each time
  EXPECT_THROW(PackFrame(key, header, RandomBytes(8447)), std::length_error);
}

TEST(Codec, ADamagedBlockNeverOpens) {
  const std::string data = "0123456789";
  const auto block = Seal(key, data);
  EXPECT_EQ(Open(key, block), data);
  EXPECT_EQ(Open(key, Seal(key, "")), "");
  for (std::size_t bit = 0; bit < block.size() * 8; ++bit) {
    auto damaged = block;
    damaged[bit / 8] = char(damaged[bit / 8] ^ 1 << bit % 8);
    // A change of the first eight bytes spoils only the random ones and, by the chaining, what stands behind them
    EXPECT_FALSE(Open(key, damaged)) << "bit " << bit;
  }
  for (std::size_t size = 0; size < block.size(); ++size) EXPECT_FALSE(Open(key, block.substr(0, size))) << size;
  EXPECT_FALSE(Open(key, block + std::string(8, '\0')));
  EXPECT_FALSE(Open(*KeyFromHex("0123456789ABCD00"), block));
}

TEST(Codec, RefusesFramesThatSayTooMuch) {
  const std::pair<const char*, std::string> cases[] = {
      {"no frame has this length", ""},
      {"no frame has this length", std::string(16, 'x')},
      {"no frame has this length", std::string(29, 'x')},
      {"no frame has this length", std::string(8456, 'x')},
      {"no frame has this length", std::string(65536 + 24, 'x')},
      {"the block does not open", std::string(24, 'x')},
      {"the stream is damaged or does not end", Seal(key, "no stream at all")},
      {"the stream is damaged or does not end", Seal(key, Deflate(std::string(100, 'x')).substr(0, 11))},
      {"bytes behind the stream", Seal(key, Deflate(std::string(100, 'x')) + "x")},
      {"the header is cut off", Seal(key, Deflate(std::string(29, '\1')))},
      {"unknown version", Seal(key, Deflate(std::string(30, '\2')))},
      {"the stream inflates above 64 KiB", Seal(key, Deflate(std::string(8'000'000, '\0')))},
  };
  for (auto& [expected, block] : cases) {
    std::string why;
    EXPECT_FALSE(UnpackFrame(key, block, why));
    EXPECT_EQ(why, expected) << block.size();
  }
  for (int size : {0, 8, 25, 8449, 8456, 65528}) EXPECT_EQ(BlockSize(Bytes(unsigned(size), 2)), 0u) << size;
  EXPECT_EQ(BlockSize("x"), 0u);
}
