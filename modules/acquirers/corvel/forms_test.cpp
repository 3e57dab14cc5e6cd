// What single forms check, and what they leave in the fields.
#include "fakes/fakes.h"
#include "modules/acquirers/corvel/cancellation.h"

namespace corvel {

// Runs single forms against a scripted operator and checks the fields or the message that they
// leave. Each test queues its keys, expected texts and answers in op before it calls the form, so
// the script must follow the form's order exactly. The fixture gives every test a total of 130,00.
class CorvelForms : public fakes::FormTest {
 protected:
  CorvelForms() {
    IniFile ini("Cliente.ini");
    ini.Set("DadosPinpad", "UltimaBaixaTecnica", "15062024080000");
    Grava(DORSEL_VALOR_TOTAL, 13000);
  }
  // Each call builds a whole new product, so flags of an earlier call do not add up. The 20
  // characters put in at 117 keep the record's length.
  void Allow(std::initializer_list<ProdutoCartao::Byte> bytes) {
    std::string record(ProdutoCartao::kTamanho, '0');
    record.replace(117, 20, "12121200010000300030");
    for (auto byte : bytes) record[byte] = '1';
    modulo.Produto = ProdutoCartao(record);
  }
  TCorvelMain modulo;
};

TEST_F(CorvelForms, AProductThatTheTableLacksHasNoRulesOfTheCardBefore) {
  Allow({ProdutoCartao::kExigeSenha});
  Grava(KALVOR_PRODUTO_BIN, "0007");
  modulo.ProcuraMontaListaProdutoSelecionado();
  EXPECT_FALSE(modulo.Produto.Tem(ProdutoCartao::kExigeSenha));
}

TEST_F(CorvelForms, ALaterFirstInstalmentHasNoDownPayment) {
  Allow({ProdutoCartao::kEntrada, ProdutoCartao::kDataPrimeiraParcela});
  Grava(DORSEL_VALOR_ENTRADA_ADM, "10,00");
  // 14/06 is refused as past; 16/06 is accepted and withdraws the 10,00 shown at first.
  op.Sees("10,00").Types("3\r14062024\r\r").Answers("Data inválida"_w).Types("16062024\r\r");
  EXPECT_EQ(FrmCpr_ParAdm(nullptr), mrOk);
  EXPECT_TRUE(world.messages.back().ends_with("|015:3|016:20240616|")) << world.messages.back();
}

TEST_F(CorvelForms, ItemsAreCheckedPageByPage) {
  modulo.ServicoE = {{"a", 4, 4, true, 2, "Fone"}, {"b", 11, 11, false, 3, "CPF"}, {"c", 0, 9, false, 4, "Valor"},
      {"d", 6, 8, false, 5, "Data"}, {"e", 2, 9, false, 6, "Nome"}, {"f", 0, 9, false, 7, "Nota"}};
  op.Types("1234\r1235\r").Answers("Informação Inválida"_w).Types("1234\r").Sees("Digite Novamente Fone");
  op.Types("1234\r52998224726\r0\r1506202\rj!\r\r").Answers("CPF Invalido");
  op.Types("52998224725\r\r\r\r\r").Sees("Digite Valor").Types("150\r\r\r\r").Answers("Data inválida"_w);
  op.Types("150624\r\r\r").Answers("Informação Inválida"_w).Types("jo\r\r");
  op.Sees("Nota:").Types("x;y!\r\r");
  EXPECT_TRUE(CapturaInfoAdc());
  // The number of items comes first, then each key with its value and a ";". The ";" typed in the
  // note is dropped, as it would end the item early.
  EXPECT_EQ(LeCampo(KALVOR_DADOS_ADICIONAIS), "6;a1234;b52998224725;c150;d150624;eJO;fXY!;");
}

TEST_F(CorvelForms, GoodsCanBeCorrectedAndLeftOut) {
  modulo.ServicoL = {{"chave", "0001", "KG", "ARROZ", false, false, true, true}};
  op.Types("2\r250\r0\r").Sees("Imposto").Types("\b\b\b\b500\r");
  // The correction to 3,00 is kept, but the 999 abandoned with Escape is not.
  op.Types("2").Sees("2,50").Types("\r300\r\r").Types("2\r999\x1B\r\r");
  EXPECT_TRUE(CapturaProdLoj());
  EXPECT_EQ(LeCampo(KALVOR_PRODUTOS), "1;chave00000000000000000000000300000500");

  // Choosing nothing must also clear the goods of the first run.
  op.Types("\r\r");
  EXPECT_TRUE(CapturaProdLoj());
  EXPECT_EQ(LeCampo(KALVOR_PRODUTOS), "");
}

TEST_F(CorvelForms, TheCardDataOfACancellationAreThoseOfItsProduct) {
  // Only the second entry matches the card's product, so the script types a security code and
  // nothing for the first entry.
  modulo.ServicoC1 = {{.embosso = true, .codigo = "0001"}, {.codigoSeguranca = true, .codigo = "0002"}};
  Grava({{KALVOR_PRODUTO_BIN, "0002"}, {KALVOR_SERVICO_1, "0125000010" + std::string(45, '0')}});
  op.Types("1\r\r");
  EXPECT_TRUE(VerificaCapturaCSEG_EMBOSSO());
  EXPECT_EQ(LeCampo(KALVOR_CODIGO_SEGURANCA), "1");
}

}  // namespace corvel
