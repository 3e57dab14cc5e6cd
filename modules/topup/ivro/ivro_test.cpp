/*
 * Checks the catalogue, the values and the cache in small steps. A case queues the host's replies
 * in world and the operator's moves in op, runs a request or opens one screen, and then reads the
 * answer from the fields. Replies are used in the order in which they were queued, so one query
 * more or less shifts those behind it. The cache cases clear world between calls, while
 * Recargas.ini carries over.
 */
#include "modules/topup/ivro/ivro.h"

#include "fakes/fakes.h"

namespace ivro {
namespace {

struct IvroTest : fakes::FormTest {
  // The reply is played later, hence the captures by value. It first empties both kinds of record,
  // or those of an earlier reply would pass for its own.
  static void Responde(unsigned campo, const std::string& registro) {
    world.replies.push_back([=] {
      Limpa({KALVOR_REGISTROS_Q, KALVOR_REGISTROS_SERVICO});
      Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {campo, registro}});
    });
  }
  static void Q(const std::string& registro) { Responde(KALVOR_REGISTROS_Q, registro); }
  static void Recusa(const std::string& texto = {}) {
    world.replies.push_back([=] { Grava({{DORSEL_STATUS_TRANSACAO, "91"}, {KALVOR_SERVICO_D, texto}}); });
  }
  static std::string Resposta() { return LeCampo(DORSEL_STATUS_TRANSACAO) + " " + LeCampo(DORSEL_MENSAGEM_OPERADOR); }
  // The name is filled up to 20 characters; without that the record would count as cut.
  static std::string Operadora(const std::string& nome) { return "001" + Padr(nome, 20); }
};

// ---- online

TEST_F(IvroTest, ACatalogueThatIsMissingCutOrEmptyIsRefused) {
  struct {
    int operacao;
    std::string registro;
    int mensagem;
  } const cases[] = {{0, "", 976}, {0, "C00", 976}, {0, "C0106202" + Operadora("ALFA"), 976}, {0, "C01062xx", 976},
      {0, "C01", 991}, {22, "", 1694}, {22, "Q017J0110604AUTO010000000001109JOGOS", 1694}, {22, "Q017J00", 1695},
      {27, "Q017J0110604AUTO00", 1694}, {32, "", 958}};
  // A reply that is absent or cut differs from one that is whole but lists nobody: C0106202
  // announces two carriers and holds one, giving 976, while C01 gives 991.
  for (auto& [operacao, registro, mensagem] : cases) {
    world = {};
    Responde(KALVOR_REGISTROS_SERVICO, registro);
    ExecutaGenerico(operacao);
    EXPECT_EQ(Resposta(), "FF " + Msg(mensagem)) << registro;
    EXPECT_TRUE(world.answered);
  }
}
TEST_F(IvroTest, ARefusedCatalogueTellsTheHostsTextOrItsOwn) {
  // A text of blanks counts as none, so the module's own message 1945 is told.
  for (auto [texto, resposta] : {std::pair<std::string, std::string>{"FORA DO AR", "FORA DO AR"}, {"  ", Msg(1945)}}) {
    world = {};
    Recusa(texto);
    op.Answers(Msg(1950));
    ExecutaGenerico(27);
    EXPECT_EQ(Resposta(), "FF " + resposta);
  }
}

struct IvroValuesTest : IvroTest {
  void Consulta() {
    Grava({{DORSEL_DDD, "11"}, {DORSEL_TELEFONE, "98765432"}});
    Responde(KALVOR_REGISTROS_SERVICO, "C0106201" + Operadora("ALFA"));
    op.Types("2\r\r").Types("\r");
  }
  // The zeros stand where the lowest and highest amount would be, so no range is offered either.
  const std::string kSemFaixa = "X0" + std::string(24, '0');
};
TEST_F(IvroValuesTest, ValuesThatAreCutOrNoneAreRefused) {
  // The first three are absent or cut and give 989; the last is complete, with a count of 00, and
  // gives 993.
  const std::pair<std::string, int> cases[] = {
      {"", 989}, {kSemFaixa + "010000000010", 989}, {kSemFaixa + "01000000001000S00", 989}, {kSemFaixa + "00", 993}};
  for (auto& [registro, mensagem] : cases) {
    world = {};
    Consulta();
    Responde(KALVOR_REGISTROS_SERVICO, registro);
    ExecutaGenerico(0);
    EXPECT_EQ(Resposta(), "FF " + Msg(mensagem)) << registro;
  }
}
// Only the carriers have a reply queued, so the consultation of values brings no record. The
// operator can do nothing but go back.
TEST_F(IvroValuesTest, AnApprovalWithoutValuesIsNoSale) {
  IniFile(kIni).Set(kSecao, "ConsultaValores", "1");
  Consulta();
  op.Clicks("Retorna").Clicks("Retorna");
  ExecutaGenerico(0);
  EXPECT_EQ(Resposta(), "FF " + Msg(801));
}
// The percentage is left over from another choice. The check runs as one of the operator's moves,
// because it has to read the screen while it is open.
TEST_F(IvroValuesTest, TheBonusOfAnEarlierChoiceIsNotPromised) {
  TIvroMain modulo;
  modulo.fluxo = &kPinJogos;
  modulo.escolhido.sPorcentagemBonusRecarga = "10,00 % do Valor";
  modulo.ConsultaValor.fixos = {{.valor = "2500"}};
  op.Types("2\r\r").Sees("25,00").Does([] { EXPECT_EQ(Operator::Screen().find("% do Valor"), std::string::npos); });
  op.Clicks("Retorna");
  EXPECT_EQ(FrmSelVal_Cap(nullptr), mrOk);
}

// ---- the cache

struct IvroCacheTest : IvroTest {
  // One call with this signature, up to the list of carriers. Gives the messages.
  std::string Chama(const std::string& assinatura, const std::string& operadora) {
    // The signature must be there before the request starts: TIvroMain decides on the cache once,
    // when it is constructed.
    Grava(KALVOR_DADOS_RECARGA, assinatura);
    op.Types("2").Sees(operadora).Clicks("Retorna");
    ExecutaGenerico(0);
    std::string mensagens;
    for (auto& mensagem : world.messages) mensagens += mensagem + " ";
    world = {};
    return mensagens;
  }
  void Operadoras(const std::string& nome) { Q("017C001" + Operadora(nome)); }
};
TEST_F(IvroCacheTest, OnlyWhatChangedIsAsked) {
  // The replies serve 101 and 121 of 061 and then 101 of 062. The refusal in the middle must not
  // keep 062 from being asked.
  Operadoras("ALFA"), Recusa(), Operadoras("BETA");
  EXPECT_EQ(Chama("GERAL001:061:PROPRIA1:F1-1,F1-2,F1-4;062:PROPRIA1:F1-1;", "ALFA"),
      "241:061||101| 241:061||121| 241:062||101| ");
  EXPECT_EQ(IniFile("Recargas.ini").Text("062", "Nome_Conc_F1-1_1"), "BETA");
  EXPECT_EQ(Chama("GERAL001X:061:PROPRIA2:F1-1;", "ALFA"), "");  // eight characters count
  // The general part has changed, but both carriers keep PROPRIA1, so neither is asked again.
  EXPECT_EQ(Chama("GERAL002:062:PROPRIA1:F1-1;061:PROPRIA1:F1-1;", "BETA"), "");
  Operadoras("GAMA");
  EXPECT_EQ(Chama("GERAL003:062:PROPRIA2:F1-1;061:PROPRIA1:F1-1;", "GAMA"), "241:062||101| ");
}
// A refused reply and one cut short, with two carriers announced and one sent, both leave ALFA in
// place. The new signature is not taken as done either, so the same query goes out each time until
// BETA arrives; the fourth call then asks nothing.
TEST_F(IvroCacheTest, AFailedRefreshKeepsTheCatalogueAndIsTriedAgain) {
  const std::string nova = "GERAL002:061:PROPRIA2:F1-1;", pergunta = "241:061||101| ";
  Operadoras("ALFA");
  Chama("GERAL001:061:PROPRIA1:F1-1;", "ALFA");
  Recusa();
  EXPECT_EQ(Chama(nova, "ALFA"), pergunta);
  Q("017C002" + Operadora("CORTADA"));
  EXPECT_EQ(Chama(nova, "ALFA"), pergunta);
  Operadoras("BETA");
  EXPECT_EQ(Chama(nova, "BETA"), pergunta);
  EXPECT_EQ(Chama(nova, "BETA"), "");
}
TEST_F(IvroCacheTest, WithNobodyForTheFlowTheSignatureIsAskedAgain) {
  // GERAL001 names no carrier, so the signature itself is asked first, and the one in the reply
  // leads to the query for 061.
  Responde(KALVOR_DADOS_RECARGA, "GERAL002:061:PROPRIA1:F1-1;"), Operadoras("ALFA");
  EXPECT_EQ(Chama("GERAL001", "ALFA"), "253:9999||1| 241:061||101| ");

  // The cache holds a phone carrier but nobody for this flow. The signature is asked once more
  // before the request is refused.
  Grava(KALVOR_DADOS_RECARGA, "GERAL002:061:PROPRIA1:F1-1;");
  ExecutaGenerico(32);
  EXPECT_EQ(world.messages, std::vector<std::string>{"253:9999||1|"});
  EXPECT_EQ(Resposta(), "FF " + Msg(991));
}

}  // namespace
}  // namespace ivro
