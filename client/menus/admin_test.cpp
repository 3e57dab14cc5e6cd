// The administrative menu: what it offers, whom it asks, and how each option ends.
#include "client/menus/admin_menu.h"
#include "client/window_test.h"

using namespace client;

// What the replaced function below returns. It is static and outlives a test, so whoever changes
// it sets it back to 0.
static int reimpressao = 0;
// Stands in for the real function and leaves a step, so the tests can see in which order it was
// reached.
KalvorCode KalvorReGravaArquivo() {
  fakes::Step("last receipt");
  return KalvorCode(reimpressao);
}

struct AdministrativeMenu : WindowTest {
  std::string Administra(const Campos& campos = {}) { return Atende(kPedidoADM, campos, MostraMenuAdministrativo); }
  // Ninety flags, all allowed but the positions given. These count from 1: Sem({27}) clears
  // flags[26]. A position outside 1 to 90 would write beyond the string.
  static std::string Sem(std::initializer_list<int> posicoes) {
    std::string flags(90, '1');
    for (int i : posicoes) flags[std::size_t(i - 1)] = '0';
    return flags;
  }
};

TEST_F(AdministrativeMenu, ThePosSaysWhatIsOpen) {
  std::string opcoes;
  auto oferece = [&](const std::string& permitidas) {
    // The options are read while the menu is open; afterwards the operator closes it, so no step
    // is expected, only the answer 255.
    op.Does([&] { opcoes = Opcoes<TFrmAdm>(); }).Clicks("Encerra");
    EXPECT_EQ(Administra({{1103, permitidas}}), "");
    EXPECT_TRUE(world.Did("answer 255 Finalizado pelo Operador"));
    return opcoes;
  };
  EXPECT_EQ(oferece(""), "12345679");
  EXPECT_EQ(oferece(Sem({27, 28, 29, 30})), "1679");
  EXPECT_EQ(oferece(Sem({77, 78})), "123459");
  Configura("ClienteTrn.ini", "BOTOES_HABILITADOS", {{"btCartao", "0"}});
  EXPECT_EQ(oferece(""), "12345679") << "there are kinds of cards";
  // With btCartao already 0, no credit and no debit leave the cancellation menu nothing to offer,
  // and option 1 goes.
  configuracao.btCredito = configuracao.btDebito = false;
  EXPECT_EQ(oferece(""), "2345679");
}

TEST_F(AdministrativeMenu, EachOptionReachesItsModule) {
  // Only the section with reimpespecial=1 gets a line in the list; 0046 has none.
  Configura("Modulo.ini", "0045", {{"reimpespecial", "1"}, {"NomeRede", "Redes\\Loja"}});
  Configura("Modulo.ini", "0046", {{"NomeRede", "Outra"}});
  // A module call reads network/entry/parameter: "0125/6/9" is network 0125, entry 6
  // (kExecutaGenerico) and parameter 9. Entry 2 is kExecutaFuncaoADM.
  const struct {
    std::vector<const char*> cliques;
    const char* passos;
  } casos[] = {
      {{"Rede Adm"}, "0005/6/0"},
      {{"Cielo Outros"}, "0125/6/9"},
      {{"Outras", "Crédito"}, "FazConsultaBins; 0125/2/0"},
      {{"Cancelamento", "Crédito"}, "ValidarOperador; FazConsultaBins; 0125/2/1"},
      {{"Reimpress", "Confirma"}, "ValidarOperador; last receipt"},
  };
  for (auto& c : casos) {
    for (auto* clique : c.cliques) op.Clicks(FromUtf8(clique));
    EXPECT_EQ(Administra(), c.passos);
    EXPECT_TRUE(world.answered);
  }
  op.Clicks("Cancelamento").Clicks("Crédito"_w);
  EXPECT_EQ(Administra({{1011, "0005"}, {1290, "1"}}), "ValidarOperador; FazConsultaBins; 0125/2/1") << "no document";
  // The second line follows the last receipt, and its first four characters become the network of
  // the call.
  op.Clicks("Reimpress").Types("2").Sees("0045 - Loja").Clicks("Confirma");
  EXPECT_EQ(Administra(), "ValidarOperador; 0045/2/2");
  // Going back from the list shows the menu again, where Encerra ends the request without a
  // module.
  op.Clicks("Reimpress").Clicks("Retorna").Clicks("Encerra");
  EXPECT_EQ(Administra(), "ValidarOperador");

  reimpressao = -402;
  op.Clicks("Reimpress").Clicks("Confirma");
  Administra();
  EXPECT_TRUE(world.Did("answer 255 Não existe cupom para ser reimpresso."_w));
  reimpressao = 0;
}

TEST_F(AdministrativeMenu, WhoIsNotAuthorisedIsBackAtTheMenu) {
  // Each of the four options asks once and returns to the menu, hence four steps and no module.
  world.results["ValidarOperador"] = -1;
  for (auto* opcao : {"Configura", "Usu", "Reimpress", "Cancelamento"}) op.Clicks(opcao).Sees("ADMINISTRATIVAS");
  op.Clicks("Encerra");
  EXPECT_EQ(Administra(), "ValidarOperador; ValidarOperador; ValidarOperador; ValidarOperador");
}

TEST_F(AdministrativeMenu, ThePosMayGoStraightOn) {
  // No click on the menu's own options: field 1379 presses the card option, and the first click
  // already falls in the cancellation menu.
  op.Sees("Selecione a opção desejada"_w).Clicks("Crédito"_w);
  EXPECT_EQ(Administra({{1379, "1"}}), "FazConsultaBins; 0125/2/0");
  // With these positions barred only cancellation is left and the other functions are off, which
  // is what the second shortcut of Mostra needs. The operator is still asked.
  op.Sees("CANCELAMENTO").Clicks("Crédito"_w);
  EXPECT_EQ(
      Administra({{1378, "1"}, {1103, Sem({28, 29, 30, 77, 78, 79})}}), "ValidarOperador; FazConsultaBins; 0125/2/1");
}
