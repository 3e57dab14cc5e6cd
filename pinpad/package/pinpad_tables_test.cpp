#include "pinpad/package/pinpad_tables.h"

#include "pinpad/package/polling.h"
#include "pinpad/package/sale_test.h"

namespace pinpad {

class PinpadTablesTest : public SaleTest {
 protected:
  // The host's answers, in order: 'r' brings records, 'n' has none, 'x' refuses, '-' stays silent, '5' with a new
  // version
  void Answers(const std::string& kinds) {
    host = {};
    for (char kind : kinds)
      host.replies.push_back([this, kind] {
        asked.push_back(
            ConvBinarioZonado(LeSegredo(KALVOR_REDE_DESTINO) + LeSegredo(10256) + LeSegredo(10173) + LeSegredo(10257)));
        Grava({{20033, kind == 'r' ? "R05REGISTROS" : ""}, {20143, "0001"}, {KALVOR_SERVICO_1, "da carga"}});
        if (kind != 'r' && kind != 'n') Grava(DORSEL_STATUS_TRANSACAO, kind == 'x' ? "05" : "255");
      });
  }
  std::vector<std::string> asked;  // network, kind, first record and how many, as hexadecimal digits
};

TEST_F(PinpadTablesTest, EachNetworkGivesItsRecordsOfEachKind) {
  Put("Cliente.ini", "[CargaTabelaPinpad]\nRegistrosPorTransacao=25\n");
  Open("pinpad redes=0005,0125 ; tabela mais=10 ; tabela");
  Grava({{KALVOR_SERVICO_1, "do cartao"}, {KALVOR_REDE_DESTINO, "0299"}});
  Grava(KALVOR_CARTAO_LIDO, "0");
  Answers("rrnrrrr");
  EXPECT_EQ(LerCartao("CREDITO", false), 0);
  EXPECT_EQ(asked, (std::vector<std::string>{"050001010A", "0500010B0A", "7D0001010A", "050002010A", "7D0002010A",
                       "050003010A", "7D0003010A"}));
  EXPECT_TRUE(Logged("termina a carga"));
  // The sale goes on with what the host said of its card, and with no approval.
  EXPECT_EQ(LeCampo(KALVOR_SERVICO_1) + LeCampo(KALVOR_REDE_DESTINO), "do cartao0299");
  EXPECT_NE(Resultado(), 0);
}
TEST_F(PinpadTablesTest, HalfALoadIsNone) {
  struct Case {
    const char *answers, *pinpad;
    std::size_t messages;
  };
  const Case cases[] = {
      {"-", "", 1}, {"rx", "tabela mais=10", 2}, {"rn", "tabela mais=10", 2}, {"r-", "tabela mais=10", 2},
      {"r", "tabela st=6", 1}, {"rrr", "tabela mais=200 ; tabela mais=200", 2},  // the index has one byte
  };
  for (auto& c : cases) {
    DestroiHandlePinpad();
    Open("pinpad redes=0005 ; " + std::string(*c.pinpad ? c.pinpad : "tabela"));
    Answers(c.answers);
    Opened(state.hPinEmv);
    EXPECT_EQ(AtualizaTabelaEmv(state.hPinEmv), -1) << c.answers;
    EXPECT_EQ(host.steps.size(), c.messages) << c.answers;
    EXPECT_FALSE(Logged("termina a carga")) << c.answers;
    std::filesystem::remove(folder + "/pinpad.log");
  }
  Answers("-");
  ExpectRefused(LerCartao("CREDITO", false));
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), "Erro na atualização de tabelas"_w);
}

}  // namespace pinpad
