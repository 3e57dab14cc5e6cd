/*
 * Opens the cancellation menus directly, with fakes for operator and host, and compares the first
 * message sent. Cancela stores a default earlier sale, lays the fields of the case over it, types
 * the keys and returns that message. Each case therefore lists only what differs from the default.
 */
#include "fakes/fakes.h"
#include "modules/generic/generico.h"

namespace generico {

struct CancellationsTest : fakes::FormTest {
  // The message by which an earlier transaction is cancelled, as the menu's option sends it
  std::string Cancela(Tela* menu, const char* teclas, std::initializer_list<std::pair<unsigned, Valor>> campos) {
    // Without the reset messages[0] would still be the message of the first case.
    world = {};
    Grava({{DORSEL_VALOR_TOTAL, 500}, {DORSEL_DATA_TRANSACAO, "14062024"}, {DORSEL_NUM_DOCUMENTO, 77},
        {KALVOR_CARTAO, "4000000000000002"}, {KALVOR_TIPO_OPERACAO_CARTAO, 2}});
    // Comes after the defaults so that a case can replace them, as when operation type 22 takes
    // the place of 2 and turns message 55 into 54.
    Grava(campos);
    op.Types(teclas);
    EXPECT_EQ(menu(nullptr), mrOk);
    EXPECT_TRUE(world.Did("answer 0 APROVADA"));
    return world.messages.empty() ? "" : world.messages[0];
  }
  TGenericoMain modulo;
};
constexpr unsigned kServico4 = 20004;

// The literals are split after \4 because an octal escape takes up to three digits: in one piece,
// "\41406" would be read as \414 followed by 06.
TEST_F(CancellationsTest, OfEachTransactionHaveTheirOwnMessage) {
  const struct {
    Tela* menu;
    const char* teclas;
    std::initializer_list<std::pair<unsigned, Valor>> campos;
    const char* mensagem;
  } cases[] = {
      {FrmCncCred_Mnu, "1", {},
          "55:||4000000000000002|500|77\4"
          "1406|||"},
      {FrmCncCred_Mnu, "1", {{KALVOR_TIPO_OPERACAO_CARTAO, 22}},
          "54:||4000000000000002|500|77\4"
          "1406|||"},
      {FrmCncCred_Mnu, "2", {{DORSEL_COD_AUTORIZACAO, "123456"}}, "18:||2|4000000000000002||500||14062024|123456|77||"},
      {FrmCncCred_Mnu, "3", {{DORSEL_COD_AUTORIZACAO, "123456"}}, "18:||4|4000000000000002||500||14062024|123456|77||"},
      {FrmCncCred_Mnu, "4", {{kServico4, "17"}, {KALVOR_REDE_DESTINO, "0043"}},
          "74:0043|||4000000000000002|500|77|14062024|ENTRYMD:2||TCARTAO:7|"},
      {FrmCncDeb_Mnu, "", {{KALVOR_SUPERVISOR, "ANA"}},
          "35:||4000000000000002|500|77\4"
          "1406|||SUPERVISOR:ANA|ENTRYMD:2|"},
      {FrmCncDeb_Mnu, "", {{KALVOR_SUPERVISOR, "ANA"}, {kServico4, "22"}, {KALVOR_TIPO_OPERACAO_CARTAO, 1}},
          "35:||4000000000000002|500|77\4"
          "1406|||TCARTAO:1|ENTRYMD:1|"},
  };
  for (auto& c : cases) EXPECT_EQ(Cancela(c.menu, c.teclas, c.campos), c.mensagem);
}

TEST_F(CancellationsTest, ACustomerKnownByHisCPFHasTheDigitsOfTheHost) {
  auto mensagem = Cancela(FrmCncDeb_Mnu, "",
      {{DORSEL_IDENTIFICADO_POR_DOCUMENTO, 1}, {KALVOR_CARTAO, "12345678909"}, {KALVOR_SERVICO_5, "BIN:603811"}});
  // The host's BIN 603811 is put before the CPF. With the 5 characters of "35:||", the 17 digits
  // and the closing bar this makes 23.
  EXPECT_EQ(mensagem.substr(0, 23), "35:||60381112345678909|");
  EXPECT_TRUE(world.Did("LerSenha"));
}

}  // namespace generico
