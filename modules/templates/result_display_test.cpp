#include "modules/templates/result_display.h"

#include "fakes/fakes.h"
#include "modules/templates/module_form.h"

namespace {
using namespace modelo;

struct ResultDisplayTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};
};

TEST_F(ResultDisplayTest, TheFirstSourceWithDataIsShown) {
  const auto mostra = [this](const char* texto) {
    op.Sees(texto).Clicks("Retorna");
    EXPECT_FALSE(FrmImprime_Mod("CONSULTA"));
  };
  mostra("tiquete");
  Grava(KALVOR_SERVICO_D, "SALDO NO SERVICO D");
  mostra("SALDO NO SERVICO D");
  Grava({{KALVOR_QTD_SERVICO_M, 1}, {KALVOR_SERVICO_RESPOSTA, "LINHA 1@LINHA 2"}});
  mostra("LINHA 2");
  Grava(KALVOR_CUPOM_CONSULTA, "000012345600");
  mostra("1234,56");
  Grava(KALVOR_REGISTROS_SERVICO, "X12345@ABC");
  mostra("12345");
  Grava({{KALVOR_QTD_SERVICO_I, 1}, {KALVOR_CUPOM, "LINHA DO CUPOM"}});
  mostra("LINHA DO CUPOM");
  modulo.ImprimeCupom = true;
  op.Clicks("Imprime");
  EXPECT_TRUE(FrmImprime_Mod("CONSULTA"));
}

TEST_F(ResultDisplayTest, APlanOfInstalmentsIsLaidOutAsAReceipt) {
  std::string v = "000614101530000000123LOJA 0000000001AUT123";
  v.resize(61, ' ');
  Grava({{KALVOR_SERVICO_V, v + "Bandeira"}, {KALVOR_TRILHA_2, "1234567890123456=2512"}});
  std::string plano = "00000123450000150";
  plano.resize(29, ' ');
  plano += "0107";
  plano.resize(47, ' ');
  Grava(KALVOR_CUPOM_CONSULTA, plano + "02" + "029900000000620000" + "035000000000420000");
  op.Sees("BANDEIRA")
      .Sees("123456-******-3456")
      .Sees("12/25")
      .Sees("14/06/2024 10:15:30")
      .Sees("TAC:             1,50");
  op.Sees("EM:       01/07/2024").Sees("02        0,99 %         62,00").Sees("03        0,50 %         42,00");
  op.Clicks("Retorna");
  FrmImprime_Mod("PARCELAS");
}

TEST_F(ResultDisplayTest, ANetworkHasItsOwnLayoutAndSaysWhatCanBePrinted) {
  const Exibicao propria{.layout =
                             [](const PlanoParcelas& p) {
                               return std::vector{p.cartao + " " + p.nsuDaRede + " " + Dollar(p.linhas.at(0).valor)};
                             },
      .imprimePlano = true,
      .registroImprimivel = '0',
      .textoDoHost = false};
  auto mostra = [&](const std::string& texto, bool imprimivel) {
    modulo.ImprimeCupom = true;
    op.Sees(texto).Types(imprimivel ? "1" : "19");
    EXPECT_EQ(FrmImprime_Mod("CONSULTA", propria), imprimivel) << texto;
  };
  Grava({{KALVOR_SERVICO_D, "APROVADA"}, {KALVOR_CARTAO, "1234567890123456"}});
  mostra(Msg(226), false);
  Grava(KALVOR_SERVICO_V, std::string(77, '0') + "654321");
  Grava(KALVOR_CUPOM_CONSULTA, std::string(47, '0') + "01" + "020199000000006200");
  mostra("123456******3456 654321 62,00", true);
  Grava(KALVOR_REGISTROS_SERVICO, "1UMA LINHA@");
  mostra("UMA LINHA", false);
  Grava(KALVOR_REGISTROS_SERVICO, "0OUTRA LINHA@");
  mostra("OUTRA LINHA", true);
}

TEST_F(ResultDisplayTest, ACardIsNeverShownWhole) {
  EXPECT_EQ(CartaoNaTela("1234567890123456"), "123456******3456");
  EXPECT_EQ(CartaoNaTela("12345678901", "-"), "123456-*-8901");
  EXPECT_EQ(CartaoNaTela("1234567890"), "**********");
}

}  // namespace
