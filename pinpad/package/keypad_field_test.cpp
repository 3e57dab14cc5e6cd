#include "pinpad/package/sale_test.h"
#include "platform/base/test_cipher.h"

namespace pinpad {

using KeypadFieldTest = SaleTest;

TEST_F(KeypadFieldTest, ComesInClearOrUnderTheHostsKey) {
  Open("cartao tipo=00 ; campo digitos=11987654321 ; campo digitos=12 ; campo digitos=12");
  LeCartao();
  EXPECT_EQ(ObtemCampoPinpad("TELEFONE", "Digite o telefone", "RECARGA", 10, 11), 0);
  EXPECT_EQ(LeCampo(KALVOR_DIGITADO_NO_PINPAD), "11987654321");

  const std::string chave = "50A1B2C3D4E5F60718QZ";
  for (auto& registro : {"012" + chave, "012" + chave + "X"}) {  // only a short record ends in what the host needs
    Grava(KALVOR_REGISTROS_Q, registro);
    Grava(KALVOR_QTD_SERVICO_Q, "1");
    EXPECT_EQ(ObtemCampoPinpad("CODIGO", "Digite o codigo", "RECARGA", 2, 2), 0);
    auto bloco = LeCampo(KALVOR_DIGITADO_NO_PINPAD);
    EXPECT_EQ(test_cipher::AbreSenha(bloco, kNumero, registro.substr(3)), "0012");
    EXPECT_EQ(bloco.substr(16), registro.size() == 23 ? "QZ" : "");
  }
}
TEST_F(KeypadFieldTest, AnswersTheQuestionsOfTheCommonLibrary) {
  Open("campo st=8 ; campo digitos=123 ; campo espera=sempre");
  op.Answers(Msg(1069), ui::mrNo);
  EXPECT_EQ(pinpadHooks.ObtemCampoPinpad("CODIGO", "", "VENDA", 3, 3), 0);
  EXPECT_EQ(LeCampo(KALVOR_DIGITADO_NO_PINPAD), "123");
  EXPECT_EQ(ObtemCampoPinpad("CODIGO", "", "VENDA", 3, 3), -1);  // nobody types
  ExpectRefused(-1);
}

}  // namespace pinpad
