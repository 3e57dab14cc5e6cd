#include "modules/banking/jasko/account_forms.h"

#include "fakes/fakes.h"
#include "modules/banking/jasko/test_records.h"

namespace jasko {

struct TFrmConta : TFrmTrnDadosCta_Grp3 {
  TFrmConta() {
    Define("CONTA", kConsulta + Linhas({Dado(0), Dado(1)}), "14");
    cbTipoConta.Oferece(RegistroFixo{jasko_test::Record("", {{26, "01001"}})});
  }
};
struct AccountFormsTest : fakes::FormTest {
  AccountFormsTest() { modulo.GrupoPagto = kGrupoContaCorrente; }
  TJaskoMain modulo;
};

TEST_F(AccountFormsTest, ATypedAccount) {
  op.Types("\r1\r23\r0\r7\r\r").Answers("Tipo de Conta Inválida"_w).Types("22\r\r\r\r\r\r");
  op.Answers("Número de Conta inválido"_w).Types("456\r\r\r");
  EXPECT_EQ(CriaExecutaForm<TFrmConta>(), mrOk);
  EXPECT_EQ(world.messages, std::vector<std::string>{"242:||3|14|05|0010023 000000000045607|"});
}
TEST_F(AccountFormsTest, TheCustomerAgreesToAPrepaidWithdrawalOnly) {
  const struct {
    int operacao, resposta;
    const char* resultado;
  } cases[] = {{14, 9, "0"}, {10, 0, "0"}, {10, 9, "255"}};
  for (auto& c : cases) {
    world = {};
    world.results["ObtemConfirmacao"] = c.resposta;
    Grava({{KALVOR_TIPO_CARGA, c.operacao}, {DORSEL_VALOR_TOTAL, "0,00"}});
    op.Types("5000\r\r");
    EXPECT_EQ(FrmColetaValor(), mrOk);
    EXPECT_EQ(LeCampo(KALVOR_DADOS_CAPTURADOS), c.resultado);
    EXPECT_EQ(world.answered, c.resultado != std::string("0"));
  }
}
TEST_F(AccountFormsTest, APinWithoutACardIsEncipheredWithTheAccount) {
  GravaDadosColetaSenha("237", "12", "0000456", "78");
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), "0237001200004567");
  GravaDadosColetaSenha("00237", "00012", "0000456", "78");  // as the POS may write them
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), "0237001200004567");
  GravaDadosColetaSenha("0", "1234", "123456789", "X");
  EXPECT_EQ(LeCampo(KALVOR_CARTAO), "0000123412345670");
}

}  // namespace jasko
