#include "pinpad/package/sale_test.h"

namespace pinpad {

class DirectCaptureTest : public SaleTest {
 protected:
  DirectCaptureTest() { Grava(DORSEL_PROVEDOR_CAPTURA_PINPAD, "2=11.222.333/0001-81;LOJA"); }
  static std::string Item(const std::string& tamanhos, const std::string& pergunta, const std::string& resto) {
    return tamanhos + PreencherBrancosDireita(pergunta, 32) + resto;
  }
  int Captura(const std::string& pedido) {
    Grava({{DORSEL_FORMATO_CAPTURA_PINPAD, pedido}, {DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, ""}});
    return ObtemDadosPinpadDireto("DADOS");
  }
};
const std::string kTelefone = "TELEFONE        ", kNumeroDoCliente = "NUMERO:         ";

TEST_F(DirectCaptureTest, ThePosGetsWhatTheCustomerConfirms) {
  Open("campo digitos=11912345678 ; campo digitos=11987654321 ; confirma tecla=13 ; campo digitos=123");
  Grava({{KALVOR_CARTAO, "outro"}, {KALVOR_PARAMETROS_SENHA, "outros"}});
  Grava({{KALVOR_REGISTROS_Q, std::string("012") + kServico3}, {KALVOR_QTD_SERVICO_Q, "1"}});  // of an earlier query
  EXPECT_EQ(Captura("02" + Item("1011", "DIGITE O TELEFONE", kTelefone + "|(XX)XXXXX-XXXX  ") +
                    Item("0303", "DIGITE O RAMAL", "[RAMAL]|03XXX")),
      0);
  EXPECT_EQ(LeCampo(DORSEL_DADOS_CAPTURA_PINPAD),
      "02"
      "1111987654321"
      "03123");
  EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO) + LeCampo(DORSEL_MENSAGEM_OPERADOR), "00" + Msg(2541));
  // The sale that follows finds its own card and asks its own PIN.
  EXPECT_EQ(LeCampo(KALVOR_CARTAO) + LeCampo(KALVOR_PARAMETROS_SENHA), "outrooutros");
  EXPECT_EQ(outside.audit.find("119876"), std::string::npos);
}

TEST_F(DirectCaptureTest, NumbersArriveAsTheyWereTyped) {
  struct Case {
    const char *tamanhos, *script, *digitos;
    int outros = 0;  // numbers that the customer refuses before his own
  };
  const Case cases[] = {
      {"1616", "campo digitos=000011112222 ; campo digitos=3333", "0000111122223333"},
      {"1114", "campo digitos=12345678909", "12345678909"},                         // a person's document ...
      {"1114", "campo digitos=112223330001 ; campo digitos=81", "11222333000181"},  // ... or a company's
      {"1114", "campo digitos=112223330001 ; campo digitos=00", "11222333000100", 2},
      {"0416", "campo digitos=12345678", "12345678"},
      {"0416", "campo digitos=123456789012 ; campo digitos=3456", "1234567890123456"},
      // The pinpad makes four digits of fewer.
      {"0416", "campo digitos=123456789012 ; campo digitos=0", "123456789012"},  // only Enter
      {"0416", "campo digitos=123456789012 ; campo digitos=7", "1234567890127"},
      {"0416", "campo digitos=123456789012 ; campo digitos=070", "123456789012070", 1},
      {"0416", "campo digitos=123456789012 ; campo digitos=0000", "1234567890120000", 4},
      {"0010", "campo digitos=012", "012", 1},
  };
  for (auto& c : cases) {
    std::string script = "pinpad estrito=1 ; " + std::string(c.script);
    for (int i = 0; i < c.outros; ++i) script += " ; confirma tecla=13";
    Open(script + " ; confirma");
    EXPECT_EQ(Captura("01" + Item(c.tamanhos, "DIGITE O NUMERO", kNumeroDoCliente)), 0) << c.script;
    EXPECT_EQ(LeCampo(DORSEL_DADOS_CAPTURA_PINPAD).substr(4), c.digitos);
    DestroiHandlePinpad();
  }
}
TEST_F(DirectCaptureTest, ANumberThatTheDisplayCannotShowIsRefused) {
  Open("campo digitos=12");
  EXPECT_EQ(Captura("01" + Item("0010", "DIGITE O NUMERO", kNumeroDoCliente + "|02XX")), -1);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(2539));
}

TEST_F(DirectCaptureTest, WhatIsRefused) {
  struct Case {
    std::string provedor, pedido;
    int mensagem;
  };
  const std::string bom = "2=11222333000181", item = Item("0410", "TELEFONE", kTelefone);
  const Case cases[] = {
      {"", "01" + item, 2538},
      {"11222333000181", "01" + item, 792},
      {"3=11222333000181", "01" + item, 792},
      {"2=11222333000182", "01" + item, 2538},
      {bom, "", 792},
      {bom, "00" + item, 792},
      {bom, "XX" + item, 792},
      {bom, "02" + item, 792},  // one is missing
      {bom, "01" + Item("2525", "TELEFONE", kTelefone), 792},
      {bom, "01" + Item("1005", "TELEFONE", kTelefone), 792},
      {bom, "01" + Item("0410", "digite a s3nha", kTelefone), 801},
      {bom, "01" + Item("0410", "TELEFONE", "[Sua Senha]     "), 801},
      {bom, "01" + Item("0410", "TELEFONE", "[TELEFONE       "), 801},
  };
  Open("pinpad estrito=1");
  for (auto& c : cases) {
    Grava(DORSEL_PROVEDOR_CAPTURA_PINPAD, c.provedor);
    EXPECT_EQ(Captura(c.pedido), -1) << c.provedor << c.pedido;
    EXPECT_NE(Resultado(), 0);
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(c.mensagem)) << c.provedor << c.pedido;
  }
  EXPECT_FALSE(Logged("campo"));
}
TEST_F(DirectCaptureTest, GivenUp) {
  Open("campo espera=sempre ; campo st=8 ; campo st=6 ; campo ; confirma st=6 ; confirma espera=sempre");
  const std::string pedido = "01" + Item("0410", "TELEFONE", kTelefone);
  op.Answers(Msg(1069), ui::mrYes);
  for (int mensagem : {801, 1901, 2539, 1933}) {
    EXPECT_EQ(Captura(pedido), -1);
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Msg(mensagem));
  }
  After(2000, Cancel);  // while the customer should confirm
  op.Answers(Msg(1069), ui::mrYes);
  EXPECT_EQ(Captura(pedido), -1);
  EXPECT_NE(Resultado(), 0);
}

}  // namespace pinpad
