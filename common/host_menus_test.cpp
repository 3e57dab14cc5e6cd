#include "fakes/fakes.h"

namespace {

std::string Opcao(const char* codigo, const char* tipo, const char* nome, const char* venda) {
  return codigo + (tipo + Padr(nome, 40)) + venda;
}
std::string Definicao(const char* marca) {  // its count says four
  return std::string(6, '0') + marca + '\x04' + '\0' + Opcao("0001", "05", "Pre Hotel", "0") +
         Opcao("0002", "AC", "Atualiza", "1") + Opcao("0003", "05", "Pre Locadora", "");
}

using OtherServices = fakes::FormTest;

TEST_F(OtherServices, OnlyOptionsThatCameWholeCount) {
  auto menu = Definicao("2024061501");
  const std::pair<std::size_t, std::size_t> cases[] = {
      {0, 0}, {17, 0}, {30, 0}, {menu.size() - 1, 2}, {menu.size(), 3}};
  for (auto [bytes, opcoes] : cases) {
    Grava(KALVOR_SERVICO_O, menu.substr(0, bytes));
    EXPECT_EQ(kMenuOutrosMarlo.Opcoes().size(), opcoes) << bytes;
  }
  auto segunda = kMenuOutrosMarlo.Opcoes().at(1);
  EXPECT_EQ(segunda.codigo + segunda.tipo + segunda.nome + segunda.tipoVenda, "0002ACAtualiza1");
  EXPECT_TRUE(kMenuOutrosCorvel.Opcoes().empty());
}

TEST_F(OtherServices, TheOperatorChoosesAmongThoseOfOneKind) {
  Grava({{KALVOR_DEFINICAO_MENU_OUTROS, Definicao("2024061501")}, {DORSEL_STATUS_TRANSACAO, "00"}});
  auto opcoes = kMenuOutrosCorvel.Opcoes();
  op.Types("22\r\r").Types("2\r\r");
  EXPECT_EQ(MontaSelecionaListaProdutos(5, opcoes), 2);
  EXPECT_EQ(MontaSelecionaListaProdutos(100, opcoes), 1);
  EXPECT_EQ(Resultado(), 0);
  op.Clicks("Retorna");
  for (int tipo : {5, 33}) {  // given up; there is none
    Grava(DORSEL_STATUS_TRANSACAO, "00");
    EXPECT_EQ(MontaSelecionaListaProdutos(tipo, opcoes), -1);
    EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO) + " " + LeCampo(DORSEL_MENSAGEM_OPERADOR), "FF " + Msg(801));
  }
}

TEST_F(OtherServices, TheQueryTellsWhetherTheMenuIsStillTheSame) {
  const struct {
    const char *resultado, *marca;  // of the reply; null: it has no definition
    const char *mudou, *guardada;
  } cases[] = {{"00", nullptr, "1", "0000000000"}, {"00", "2024061501", "1", "2024061501"},
      {"00", "2024061501", "0", "2024061501"}, {"05", "2024061502", "1", "2024061501"},
      {"00", nullptr, "0", "2024061501"}};
  Grava(KALVOR_SUBFUNCAO, "7");
  for (auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    world.replies = {[&] {
      Grava(DORSEL_STATUS_TRANSACAO, c.resultado);
      if (c.marca) Grava({{KALVOR_REGISTROS_SERVICO, "O" + Definicao(c.marca)}, {KALVOR_QTD_SERVICO_X, 1}});
    }};
    EXPECT_EQ(kMenuOutrosMarlo.Consulta(), c.resultado == std::string("00"));
    EXPECT_EQ(LeCampo(KALVOR_MENU_OUTROS), c.mudou);
    EXPECT_EQ(IniFile("Cliente.ini").Text("MENU_OUTROS", "TimeStampMarlo"), c.guardada);
    EXPECT_NE(Resultado(), 0) << "or a sale that is given up next would be approved";
  }
  EXPECT_EQ(world.messages.back(), "240:0005||49|||");
  EXPECT_EQ(LeCampo(KALVOR_SUBFUNCAO), "7");
  EXPECT_EQ(kMenuOutrosMarlo.Opcoes().size(), 3u);
}

}  // namespace
