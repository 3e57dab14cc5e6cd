#include "hostlink/cards.h"

#include <fcntl.h>
#include <unistd.h>

#include <thread>

#include "hostlink/fields.h"
#include "hostlink/test_host/shop.h"
#include "platform/base/test_cipher.h"

using namespace hostlink;

using CardsTest = Shop;

TEST_F(CardsTest, ThePrefixComesFromWhereTheCardWasRead) {
  const struct {
    const char *track, *card, *typed, *kind, *prefix;
  } cases[] = {
      {"5081234567890123=2912", "4111", "6062", "1", "508123"},
      {"CMT:5081234567890123", "", "", "1", "508123"},
      {"", "4111222233334444", "6062", "2", "411122"},
      {"", "4111222233334444", "6062820000000000", "1", "606282"},
      {"", "4", "", "2", "old"},
      {"", "12", "", "2", "12"},
  };
  for (auto& c : cases) {
    fields.Write(KALVOR_TRILHA_2, 0, c.track);
    fields.Write(KALVOR_CARTAO, 0, c.card);
    fields.Write(KALVOR_CARTAO_DIGITADO, 0, c.typed);
    fields.Write(KALVOR_TIPO_OPERACAO_CARTAO, 0, c.kind);
    fields.Write(DORSEL_BIN, 0, "old");
    KalvorVerificaGravaBinCartao();
    EXPECT_EQ(fields.Text(DORSEL_BIN), c.prefix) << c.track << '/' << c.card;
  }
}

TEST_F(CardsTest, ASoldPinOpensForItsSaleOnly) {
  ASSERT_EQ(KalvorGeraWorkingKeyPinJogos(), 0);
  auto key = fields.Text(KALVOR_CHAVE_TRABALHO_PIN);
  HostRules host;
  auto reply = host.Answer({{Kind::Hold, 241, 1, "", ""}, "106" + std::string(1, '\0') + "WKCRIP:" + key + '\0'},
      Script("241 record Q {PIN 0012345678}").Next(241));
  auto pin = reply.body.substr(reply.body.find("Q\x20") + 3, 32);

  EXPECT_EQ(KalvorTrataPinCriptografado(10, pin.c_str()), 0);
  EXPECT_EQ(fields.Text(KALVOR_PIN_DO_CUPOM), "0012345678");
  for (auto wrong : {pin.substr(1), pin.substr(2), "X" + pin.substr(1), std::string(), std::string(144, '0')})
    EXPECT_EQ(KalvorTrataPinCriptografado(10, wrong.c_str()), -1) << wrong;
  EXPECT_EQ(KalvorTrataPinCriptografado(17, pin.c_str()), -1);

  fields.Clear(KALVOR_PIN_DO_CUPOM);
  ASSERT_EQ(KalvorGeraWorkingKeyPinJogos(), 0);
  EXPECT_EQ(KalvorTrataPinCriptografado(10, pin.c_str()), -1);
  fields.Clear(KALVOR_CHAVE_TRABALHO_PIN);
  EXPECT_EQ(KalvorTrataPinCriptografado(10, pin.c_str()), -1);
  EXPECT_EQ(fields.Text(KALVOR_PIN_DO_CUPOM), "");
}

TEST_F(CardsTest, ACaptureOpensForItsProviderOnly) {
  char identity[21], info[4], key[33], clear[13];
  std::uint16_t identitySize = sizeof identity, infoSize = sizeof info, keySize = sizeof key;
  auto begin = [&](const char* cnpj) {
    return KalvorQZSegurancaCapturaDadosPinpadObtemChave(
        cnpj, "access", identity, &identitySize, info, &infoSize, key, &keySize);
  };
  EXPECT_EQ(begin(""), -1);
  ASSERT_EQ(begin("11222333000181"), 0);
  auto typed = test_cipher::CifraSenha("0012", identity, std::string(info) + key);
  auto open = [&](const char* cnpj, const char* access, const std::string& capture) {
    std::uint16_t size = sizeof clear;
    return KalvorQZSegurancaCapturaDadosPinpadObtemDadoAberto(
        cnpj, access, identity, key, capture.c_str(), clear, &size);
  };
  EXPECT_EQ(open("11222333000181", "access", typed), 0);
  EXPECT_STREQ(clear, "0012");
  EXPECT_EQ(open("11222333000182", "access", typed), -2);
  EXPECT_EQ(open("11222333000181", "other", typed), -2);
  EXPECT_EQ(open("11222333000181", nullptr, typed), -2);
  EXPECT_EQ(open("11222333000181", "access", "0000000000000000"), -3);
  EXPECT_EQ(open("11222333000181", "access", ""), -3);
}

TEST_F(CardsTest, ReadsABarCode) {
  char code[20];
  std::uint16_t size = sizeof code;
  EXPECT_EQ(KalvorLeCodBarras(code, &size, "1"), -1) << "the reader's library is missing";

  UseFolder(PROGRAM_FOLDER);
  EXPECT_EQ(KalvorLeCodBarras(code, &size, "/dev/null"), 0);
  int reader = posix_openpt(O_RDWR | O_NOCTTY);
  ASSERT_TRUE(reader >= 0 && grantpt(reader) == 0 && unlockpt(reader) == 0);
  std::string port = ptsname(reader);
  std::thread scanner([reader] {
    for (std::string_view part : {"\n78912", "34567895\r\n"}) {
      std::this_thread::sleep_for(std::chrono::milliseconds(150));
      EXPECT_EQ(write(reader, part.data(), part.size()), ssize_t(part.size()));
    }
  });
  size = sizeof code;
  EXPECT_EQ(KalvorLeCodBarras(code, &size, port.c_str()), 13);
  scanner.join();
  EXPECT_STREQ(code, "7891234567895");
  close(reader);
}
