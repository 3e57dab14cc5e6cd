#include "fakes/fakes.h"
#include "modules/generic/generico.h"
#include "modules/generic/special_networks.h"

namespace generico {

struct CardCaptureTest : fakes::FormTest {
  CardCaptureTest() {
    IniFile credito("TrnCredito.ini"), cliente("ClienteTrn.ini"), faturas("PagtoFat.ini");
    constexpr std::pair<const char*, const char*> kRedes[] = {
        {"Loja A", "18"}, {"Loja B", "0019"}, {"Sem codigo", ""}, {"Desligada", "20"}};
    for (auto [nome, codigo] : kRedes) {
      credito.Set(nome, "CodRede", codigo);
      cliente.Set("RedesEspeciais", nome, std::string(nome) == "Desligada" ? "0" : "1");
      auto secao = PreencherZerosEsquerda(codigo, 4);
      faturas.Set(secao, "Habilitado", "1");
      faturas.Set(secao, "TipoEntradaCPF", "1");
    }
    credito.Set("Loja A", "PermiteCartaoDigitado", "1");
    PresetaRecusa();
  }
  TGenericoMain modulo;
  ui::Form tela;
  Label lbMensagem{tela};
};

TEST_F(CardCaptureTest, AChosenNetworkReadsItsCard) {
  op.Sees("3 - Loja B").Types("2");
  EXPECT_EQ(VerificaRedeEspecial(Especial::credito), 18);
  EXPECT_EQ(LeCampo(KALVOR_SO_CARTAO_DIGITADO), "1");
  op.Types("1").Types("9");
  EXPECT_EQ(VerificaRedeEspecial(Especial::credito), kOpcaoUsual);
  EXPECT_FALSE(world.answered);
  EXPECT_EQ(VerificaRedeEspecial(Especial::credito), kEncerrada);
  EXPECT_TRUE(world.Did("answer 255 " + Msg(801)));
  EXPECT_EQ(VerificaRedeEspecial(Especial::debito), kNenhumaEspecial);

  world = {};
  PresetaRecusa();
  world.results["LerCartao"] = 8;
  op.Types("3");
  EXPECT_EQ(VerificaRedeEspecial(Especial::credito), kEncerrada);
  EXPECT_TRUE(world.answered);
}

TEST_F(CardCaptureTest, ABillIsPaidToTheNetworkThatWasChosen) {
  op.Types("2");
  EXPECT_TRUE(CapturaOutrosPagamentoFatura(lbMensagem, true));
  EXPECT_EQ(LeCampo(KALVOR_REDE_DESTINO), "0018");
  EXPECT_FALSE(world.Did("LerCartao"));
  EXPECT_TRUE(CapturaOutrosPagamentoFatura(lbMensagem, false));  // none of them takes the bill's own number

  op.Types("3");
  EXPECT_TRUE(CapturaCartaoPagamentoFatura(lbMensagem));
  EXPECT_TRUE(world.Did("FazConsultaBinsRedeDestino without a card"));
  EXPECT_EQ(LeCampo(KALVOR_REDE_DESTINO) + LeCampo(KALVOR_REDE_DA_CONSULTA), "0019Emv:");
}

TEST_F(CardCaptureTest, TheCardKnowsItsNetworkBest) {
  Grava({{DORSEL_CODIGO_REDE, "45"}, {KALVOR_SERVICO_1, "0077VISA"}});
  op.Types("1");
  EXPECT_TRUE(CapturaCartaoPagamentoFatura(lbMensagem));
  EXPECT_EQ(LeCampo(KALVOR_REDE_DESTINO) + LeCampo(KALVOR_REDE_DA_CONSULTA), "007745");
  world.results["FazConsultaBins"] = 1;
  op.Types("1");
  EXPECT_FALSE(CapturaCartaoPagamentoFatura(lbMensagem));
  EXPECT_TRUE(world.answered);
}

TEST_F(CardCaptureTest, APrepaidCardThatIsNotReadEndsTheRequest) {
  EXPECT_TRUE(CapturaCartaoPrePago(lbMensagem));
  world.results["LerCartao"] = 8;
  EXPECT_FALSE(CapturaCartaoPrePago(lbMensagem));
  EXPECT_TRUE(world.Did("answer 255 " + Msg(801)));
}

// ---- what is allowed

TEST_F(CardCaptureTest, BillsArePaidWhereTheShopAndTheCardAllowIt) {
  Grava({{KALVOR_REDE_DESTINO, "0018"}, {20004, "30"}});
  EXPECT_TRUE(VerificaPagamentoHabilitado());
  EXPECT_TRUE(VerificaPagamentoHabilitadoServico4(5));
  IniFile("PagtoFat.ini").Set("0018", "VerificaServico4", "1");
  EXPECT_FALSE(VerificaPagamentoHabilitadoServico4(5));
  EXPECT_TRUE(VerificaPagamentoHabilitadoServico4(1));
  Grava(KALVOR_REDE_DESTINO, "0099");
  EXPECT_FALSE(VerificaPagamentoHabilitado());
}

TEST_F(CardCaptureTest, PointsNeedTheProductOfThePos) {
  EXPECT_TRUE(VerificaDadosEnviadosPelaAutomacaoCamposObrigatorios(1));
  Grava(DORSEL_PRODUTO_CODIGO, 7);
  op.Answers(Msg(1311));
  EXPECT_FALSE(VerificaDadosEnviadosPelaAutomacaoCamposObrigatorios(224));
  EXPECT_TRUE(world.Did("answer 255 " + Msg(1311)));
}

}  // namespace generico
