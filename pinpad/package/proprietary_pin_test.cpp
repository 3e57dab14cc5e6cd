#include "pinpad/package/sale_test.h"
#include "platform/base/test_cipher.h"

namespace pinpad {

using ProprietaryPinTest = SaleTest;

// As the POS scrambles it: 4 bytes, the card number, 1 byte, the key, 13 bytes
static std::string DoPos(const std::string& cartao, const std::string& chave) {
  auto texto = ConvZonadoBinario("00000000" + cartao + "00" + chave + std::string(26, '0'));
  std::uint8_t elo = 0;
  for (char& c : texto) {
    auto cifrado = std::uint8_t((std::uint8_t(c) ^ 0xA6) + 0x17 + (elo ^ 0x3D));
    c = char(cifrado);
    elo = std::uint8_t(cifrado + 0x5B);
  }
  return ConvBinarioZonado(texto);
}

TEST_F(ProprietaryPinTest, ThePinOfACardThatThePosHolds) {
  constexpr auto kCartao = "00001111222233", kChave = "A1B2C3D4E5F607";
  Open("senha digitos=2468 ; senha st=8 ; senha bloco=\"\"");
  Grava(DORSEL_CHAVE_CAPTURA_PINPAD, DoPos(kCartao, kChave) + "MAIS QUE ISSO NAO CONTA");
  EXPECT_EQ(LerSenhaProprietaria("SENHA"), 0);
  EXPECT_EQ(test_cipher::AbreSenha(LeCampo(1286), kCartao, "50" + std::string(kChave) + "QZ"), "2468");
  EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO) + LeCampo(DORSEL_MENSAGEM_OPERADOR), "00" + Msg(1894));

  op.Answers(Msg(1069), ui::mrYes);
  ExpectRefused(LerSenhaProprietaria("SENHA"));
  Grava(DORSEL_STATUS_TRANSACAO, "00");
  Grava(DORSEL_CHAVE_CAPTURA_PINPAD, std::string(39, '0'));
  EXPECT_EQ(LerSenhaProprietaria("SENHA"), -1);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(1893));
  ExpectRefused(-1);
}
TEST_F(ProprietaryPinTest, ACodeOfTwoDigits) {
  Open("campo digitos=37 ; campo digitos=37 ; campo bloco=123");
  for (std::string chave : {"739152846093715824EB", "50A1B2C3D4E5F60718QZ"}) {
    EXPECT_EQ(LerCodigo2DigitosPinpadCriptografado(), 0);
    auto aberto = test_cipher::CifraDigitos(std::string(12, '0') + LeCampo(1286), "8107942635581730", chave, true);
    EXPECT_EQ(aberto.substr(14), "37");
    Put("ClienteTrn.ini", "[Pinpad]\nChaveCodigo=50A1B2C3D4E5F60718QZ\n");
  }
  Grava(DORSEL_STATUS_TRANSACAO, "00");
  EXPECT_EQ(LerCodigo2DigitosPinpadCriptografado(), -2);
  ExpectRefused(-2);
}

}  // namespace pinpad
