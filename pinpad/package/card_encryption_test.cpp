#include "pinpad/package/sale_test.h"
#include "platform/base/test_cipher.h"

namespace pinpad {

constexpr auto kServico6 = "60518273940617283940QZ", kQ023 = "70QZ";

class CardEncryptionTest : public SaleTest {
 protected:
  static std::string Opened(const std::string& cifrado, const std::string& chave) {
    return test_cipher::CifraDigitos(cifrado, "", chave, true);
  }
  static std::string Numero(const std::string& texto, const std::string& chave = kServico6) {
    return Opened(CopiaSubStringDelimitador(texto, "NUMCRP:", ";"), chave);
  }
};

TEST_F(CardEncryptionTest, TheCardOfTheSale) {
  EXPECT_EQ(CriptografaTrilhasEx(), 0);  // a sale without a pinpad goes on
  Open("cartao tipo=00");
  LeCartao();
  Grava(KALVOR_TRILHAS_CRIPTOGRAFADAS, "como antes");
  EXPECT_EQ(CriptografaTrilhasEx(), -1);  // the host sent no key
  EXPECT_EQ(LeCampo(KALVOR_TRILHAS_CRIPTOGRAFADAS), "como antes");

  Servicos({{20006, kServico6}});
  EXPECT_EQ(CriptografaTrilhasEx(), 0);
  EXPECT_EQ(Numero(LeCampo(KALVOR_TRILHAS_CRIPTOGRAFADAS)), kNumero);

  Grava(KALVOR_REGISTROS_Q, std::string("023") + kQ023);  // the newer kind of key goes first
  Grava(KALVOR_QTD_SERVICO_Q, "1");
  Grava(KALVOR_TRILHA_2, "CMT:0000999988887777=9912");
  std::string dados;
  EXPECT_EQ(CriptografaTrilhas(dados), 0);
  EXPECT_EQ(Numero(dados, kQ023), "0000999988887777");

  GravaCartaoDigitado();
  Grava(KALVOR_CARTAO, "");
  EXPECT_EQ(CriptografaTrilhasEx(), 6);
  EXPECT_EQ(LeCampo(KALVOR_TRILHAS_CRIPTOGRAFADAS), "");
}
TEST_F(CardEncryptionTest, TheDocumentOfABooklet) {
  Open();
  Servicos({{20006, kServico6}});
  for (std::string documento : {"123", "12345678"}) {
    Grava(10397, documento);
    EXPECT_EQ(CriptografaTrilhaPagamentoCarne(), 0);
    EXPECT_EQ(Opened(LeCampo(10398), kServico6), documento);
  }
}
TEST_F(CardEncryptionTest, TheCardsThatTheHostNames) {
  struct Case {
    std::string lista;
    bool aceita;
    std::vector<std::string> numeros;
  };
  const Case cases[] = {
      {"", true, {}},
      {"BLCRP:0000111122223333,0000111122224444;", true, {"0000111122223333", "0000111122224444"}},
      {"BLCRP:0000111122223333,000011112222444;", false, {}},
  };
  Open();
  for (auto& c : cases) {
    Servicos({{20006, kServico6}, {KALVOR_SERVICO_5, c.lista.c_str()}});
    Grava(KALVOR_BLCRP, "de antes");
    EXPECT_EQ(CriptografaDadosPrefixoBLCRP(), c.aceita) << c.lista;
    auto cifrados = Separa(CopiaSubStringDelimitador(LeCampo(KALVOR_BLCRP), "BLCRP:", ";"), ",");
    for (auto& cifrado : cifrados) cifrado = Opened(cifrado, kServico6);
    EXPECT_EQ(cifrados, c.numeros) << c.lista;
  }
}

}  // namespace pinpad
