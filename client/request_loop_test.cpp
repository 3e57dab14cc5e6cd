// Requests that go wrong on their way: each is answered once, and the next one is taken.
#include "client/request_loop.h"

#include "client/requests.h"
#include "client/terminal.h"
#include "fakes/fakes.h"
#include "pinpad/package/pinpad.h"

using namespace client;

static std::deque<int> pedidos;  // function codes that the POS sends, one after the other
static std::function<void()> aoFechar, aoConfirmar;
static int naLeitora;  // how often the pinpad is asked until the customer has taken his card

KalvorCode KalvorLeArquivo(const char*) {
  if (pedidos.empty()) return -1;
  int codigo = pedidos.front();
  pedidos.pop_front();
  fakes::Step("request " + std::to_string(codigo));
  world.answered = codigo == 5;  // a confirmation has no answer
  return KalvorCode(codigo);
}
KalvorCode KalvorIniciaTransacao() { return 0; }
KalvorCode KalvorEnviarFinalizacao(KalvorCode) {
  if (aoConfirmar) aoConfirmar();
  return 0;
}
int FinalizaComunicacaoPinpad() {
  if (aoFechar) aoFechar();
  return naLeitora > 0 && --naLeitora > 0;
}

struct RequestLoop : fakes::FormTest {
  RequestLoop() {
    pedidos.clear();
    aoFechar = aoConfirmar = nullptr;
    naLeitora = 0;
    LiberaRequisicao();
    ArmaLaco();
  }
  void Atende(std::deque<int> codigos) {
    pedidos = std::move(codigos);
    for (int i = 0; i < 100 && !pedidos.empty(); ++i) Application.Sleep(100);
    Application.Sleep(1000);
  }
};

TEST_F(RequestLoop, AModuleAlwaysLeavesAnAnswer) {
  constexpr int kInformacao = 12;
  const struct {
    const char* what;
    std::function<void()> module;
    const char* answer;
  } cases[] = {
      {"it said nothing", [] {}, "answer 255 Finalizado pelo Operador"},
      {"it was approved and did not say so", [] { Grava(DORSEL_STATUS_TRANSACAO, "00"); },
          "answer 255 Finalizado pelo Operador"},
      {"it refused and did not say so", [] { ::PresetaRecusa("SEM SALDO"); }, "answer 255 SEM SALDO"},
      {"it wants a sale again where there was none",
          [] {
            Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, "ERRO DE LEITURA"},
                {KALVOR_TIPO_VENDA, "0"}, {KALVOR_RESULTADO_MODULO, "1"}});
          },
          "answer 255 ERRO DE LEITURA"},
      {"it is missing", nullptr, "answer 255 Falha ao tentar carregar módulo  0034"},
  };
  for (auto& c : cases) {
    world.steps.clear();
    world.otherModule = c.module;
    Atende({kInformacao, kInformacao});
    std::vector<std::string> once{"request 12", "module 0034 routine 5", FromUtf8(c.answer)};
    auto twice = once;
    twice.insert(twice.end(), once.begin(), once.end());
    EXPECT_EQ(world.steps, twice) << c.what;
  }
}

TEST_F(RequestLoop, TheWordOfThePosIsTakenWhileACardIsStillIn) {
  int emVez = -1;
  aoConfirmar = [&] { emVez = naLeitora; };
  naLeitora = 20;
  Atende({5});
  EXPECT_GT(emVez, 0) << "the sale is open at the host for as long as its customer dawdles";
  Application.Sleep(20 * 300);
  EXPECT_EQ(naLeitora, 0);
}

TEST_F(RequestLoop, TheNextRequestFindsThePortOfThePinpadFree) {
  constexpr int kConfirma = 5, kInformacao = 12;
  int closed = 0, atConfirmation = 0, atRequest = 0;
  aoConfirmar = [&] { atConfirmation = closed; };
  world.otherModule = [&] { atRequest = closed; };
  aoFechar = [&] { ++closed; };
  naLeitora = 20;
  Atende({kConfirma, kInformacao});
  EXPECT_EQ(atConfirmation, 1);
  EXPECT_EQ(atRequest, 3) << "another library may read this one's card, on the same port";
}

// Closing the pinpad may wait for a message, and meanwhile the next request may lie there.
TEST_F(RequestLoop, NothingIsTakenWhileATickWaits) {
  bool fechando = false;
  world.otherModule = [&] { EXPECT_FALSE(fechando); };
  aoFechar = [&] {
    fechando = true;
    Application.Sleep(3000);
    fechando = false;
  };
  Atende({12, 12});
  EXPECT_EQ(std::ranges::count(world.steps, "request 12"), 2);
}

TEST_F(RequestLoop, AnErrorEndsOneRequestOnly) {
  aoConfirmar = [] { throw std::runtime_error("broken"); };
  world.otherModule = [] {};
  Atende({5, 12});
  EXPECT_NE(Errors().find("broken"), std::string::npos);
  EXPECT_TRUE(world.Did("request 12"));
}

// It is told once for as long as it stays, and nobody has to read that before the next request is served.
TEST_F(RequestLoop, ARequestThatCannotBeRead) {
  auto shows = [](const char* text) { return Operator::Screen().find(text) != std::string::npos; };
  Form background;
  pedidos.assign(10, -2);
  op.Does([] { Application.Sleep(1000); }).Answers("-2 - Erro no arquivo");
  op.Does([&] {
    Application.Sleep(1000);
    EXPECT_FALSE(shows("Erro")) << "read, and told again";
    Atende({-3, -1});
    EXPECT_TRUE(shows("-3 - Erro no arquivo"));
    world.otherModule = [&] { EXPECT_FALSE(shows("Erro")); };
    Atende({12});
    EXPECT_TRUE(world.Did("request 12"));
    background.Close();
  });
  background.ShowModal();
}

// The module opens it then, for a command of the shop's own. A till that nobody attends would show that text for ever.
TEST_F(RequestLoop, TheNoticeThatTheHostIsSilentGoesWithTheFirstRequestThatReachesIt) {
  auto shows = [] { return Operator::Screen().find("se comunicou com o Trivo") != std::string::npos; };
  Form background;
  IniFile("Modulo.ini").Set("NESKO", "CodigoRede", "9987");
  world.results["start"] = -5;
  world.otherModule = [] { AutorizaTransacao({56, MERCADORIA, {DORSEL_VALOR_TOTAL}}), KalvorGravaArquivo(); };
  op.Does([&] {
    EXPECT_TRUE(InicializaComunicacaoHost(1, false));
    EXPECT_TRUE(shows());
    Grava(DORSEL_COMANDO, "NESKO");
    Atende({kPedidoModulo});
    EXPECT_TRUE(world.Did("host 56"));
    EXPECT_FALSE(shows());
    background.Close();
  });
  background.ShowModal();
}
