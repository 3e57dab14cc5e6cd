#include "fakes/fakes.h"
#include "modules/generic/generico.h"

namespace generico {

struct RoadTest : fakes::FormTest {
  RoadTest() { Pede({}); }
  static void Pede(std::initializer_list<std::pair<unsigned, Valor>> campos) {
    world = {};
    PresetaRecusa();
    Grava({{KALVOR_FUNCAO, 3}, {KALVOR_TIPO_VENDA, 0}, {DORSEL_VALOR_TOTAL, 9000}});
    Grava(campos);
  }
  TGenericoMain modulo;
};

// The write-off, the enciphered prefixes, checks and questions, the fields, card, PIN and chip data; then the host
TEST_F(RoadTest, ASaleRunsInOrder) {
  IniFile("Cliente.ini").Set("CLIENTTRIVO", "VERSAO", "2.0");
  Pede({{KALVOR_REDE_DESTINO, "0207"}, {KALVOR_SERVICO_5, "PERG:01,Odometro,10101,1,7;"},
      {KALVOR_TIPO_OPERACAO_CARTAO, 22}});
  world.replies = {[] {},  // to the write-off
      [] {
        EXPECT_EQ(LeCampo(KALVOR_TIPO_OPERACAO_CARTAO), "1");
        Grava({{KALVOR_SERVICO_FINALIZA, "OBRIGADO"}, {KALVOR_QTD_SERVICO_A, 1}, {KALVOR_SERVICO_A_DADOS, "03"},
            {KALVOR_REGISTROS_Q, "0085000"}});
      }};
  op.Types("77\r\r");
  EXPECT_EQ(FrmVis_Crd_SJuros(nullptr), mrOk);
  std::erase_if(world.steps, [](auto& passo) { return passo.starts_with("MontaDadosPinpad"); });
  EXPECT_EQ(world.steps, (std::vector<std::string>{"host 240", "CriptografaDadosPrefixoBLCRP",
                             "VerificaProcessamentoCartao", "LerSenha", "VerificaObtemDadosCartao", "host 56",
                             "VerificaTrataTrnReferida", "TrataMensagensCartaoCHIP", "answer 0 APROVADA"}));
  EXPECT_EQ(world.shown, (std::vector<std::string>{Msg(1091), "OBRIGADO"}));
  EXPECT_NE(world.messages.at(1).find("PERG:01,77,10101;|"), std::string::npos);
  EXPECT_EQ(LeCampo(DORSEL_NUM_PARCELAS) + " " + LeCampo(DORSEL_VALOR_RECARGA), "03 5000");
}

TEST_F(RoadTest, WhateverFailsTheHostHoldsNothing) {
  const struct {
    const char *passo, *aprovado;
    bool enviada;
    int mensagem;  // 0: the card's own
  } cases[] = {
      {"LerSenha", "9000", false, 801}, {"TrataMensagensCartaoCHIP", "9000", true, 0}, {"", "5000", true, 1590}};
  for (auto& c : cases) {
    Pede({});
    world.results[c.passo] = 7;
    world.replies = {[&] { Grava(KALVOR_REGISTROS_Q, std::string("010") + c.aprovado); }};
    EXPECT_EQ(FrmVis_Crd_SJuros(nullptr), mrOk);
    EXPECT_EQ(world.Did("host 56"), c.enviada) << c.passo;
    EXPECT_EQ(world.Did("undo"), c.enviada) << c.passo;
    EXPECT_EQ(world.steps.back(), "answer 255 " + (c.mensagem ? Msg(c.mensagem) : "NEGADA PELO CARTAO"));
  }
}

TEST_F(RoadTest, WithoutItsEncipheredPrefixesTheCardIsNotCharged) {
  world.results["CriptografaDadosPrefixoBLCRP"] = 1;
  EXPECT_EQ(FrmVis_Crd_SJuros(nullptr), mrCancel);
  EXPECT_EQ(world.steps.back(), "answer 255 " + Msg(801));
}

TEST_F(RoadTest, AQueryTakesThePinAsASaleDoes) {
  Pede({{KALVOR_REDE_DESTINO, "0017"}, {KALVOR_SERVICO_5, "CRYPTOBIN:ABC"}, {KALVOR_CARTAO, "1234567890123456"},
      {KALVOR_TIPO_OPERACAO_CARTAO, 22}, {KALVOR_FUNCAO, 1}});
  op.Clicks("Retorna");
  FrmCons_Adesao(nullptr);
  EXPECT_NE(world.messages.at(0).find("|1|ABC12345678901234|"), std::string::npos) << world.messages[0];
}

TEST_F(RoadTest, OneNetworkWantsTheCardRewrittenForThePin) {
  Pede({{KALVOR_REDE_DESTINO, "0017"}, {KALVOR_SERVICO_5, "CRYPTOBIN:ABC"}, {KALVOR_CARTAO, "1234567890123456"}});
  world.results["VerificaObtemDadosCartao"] = 1;
  world.part = true;             // an answer would wipe the card
  for (int i = 0; i < 2; ++i) {  // a second try leaves it as it is
    FrmVis_Crd_SJuros(nullptr);
    EXPECT_EQ(LeCampo(KALVOR_CARTAO), "ABC12345678901234");
  }
}

TEST_F(RoadTest, ASpecialSaleTellsTheHostItsKind) {
  const struct {
    const char *funcao, *pedida, *servico4, *tipo;
  } cases[] = {{"3", "107", "107", "107"}, {"3", "107", "1;107", "107"}, {"3", "107", "1;58", ""}, {"3", "", "", ""},
      {"7", "107", "107", ""}};
  for (auto& c : cases) {
    Pede({{KALVOR_FUNCAO, c.funcao}, {DORSEL_TRATAMENTO_ESPECIAL, c.pedida}, {20004, c.servico4},
        {KALVOR_TIPO_TRANSACAO, "58"}});
    FrmVis_Crd_SJuros(nullptr);
    EXPECT_EQ(LeCampo(KALVOR_TIPO_TRANSACAO), c.tipo) << c.funcao << c.pedida;
  }
}

constexpr TDescritorTransacao TrnIniciaPagamento{240, CONSULTA, {"inicia"}};
struct TFrmComSmartNet : TFrmTrn_Mod {
  TFrmComSmartNet() { pDescritorTrn = TrnIniciaPagamento; }
  void Estrada() override { EstradaSmartNet(); }
};
TEST_F(RoadTest, ASmartNetCardIsAskedBetweenTwoMessages) {
  EXPECT_EQ(CriaExecutaForm<TFrmComSmartNet>(), mrOk);
  EXPECT_EQ(world.steps, (std::vector<std::string>{"host 240", "LerCartaoSmartNet", "host 240", "answer 0 APROVADA"}));
  Pede({});
  world.replies = {[] { PresetaRecusa("SEM SALDO"); }};
  CriaExecutaForm<TFrmComSmartNet>();
  EXPECT_EQ(world.steps, (std::vector<std::string>{"host 240", "answer 255 SEM SALDO"}));
  Pede({});
  world.results["LerCartaoSmartNet"] = -1;
  CriaExecutaForm<TFrmComSmartNet>();
  EXPECT_EQ(world.steps, (std::vector<std::string>{"host 240", "LerCartaoSmartNet", "answer 255 " + Msg(2071)}));
}

}  // namespace generico
