// What the FTC tables take from the host, and what a checkout takes from the POS.
#include "modules/generic/services/ftc.h"

#include "fakes/fakes.h"

namespace generico {

struct FTCTest : fakes::FormTest {
  static void Pede(const char* operacao, const Campos& campos = {}) {
    PresetaRecusa();
    Grava(DORSEL_OPERACAO, operacao);
    GravaCampos(campos);
    ExecutaGenerico(56);
  }
  static std::function<void()> Pagina(const std::string& registro, const std::string& itens) {
    return [=] { Grava({{DORSEL_STATUS_TRANSACAO, "0"}, {KALVOR_REGISTROS_Q, registro}, {KALVOR_SERVICO_5, itens}}); };
  }
  static std::string Produto(const char* chave, char operacao) { return PreencherBrancosDireita(chave, 21) + operacao; }
  static bool EmPromocao(const char* chave) { return PromocoesFTC().bProdutoEmPromocaoFTC(chave); }
  const std::string kFim = "CONT:0;LVRSTAB:00:7,01:12;";
};

TEST_F(FTCTest, WildcardsMatchWholeCodes) {
  for (auto curinga : {"1*9", "1**", "2?5", "3*"}) IniFile("ProdutosCurFTC.ini").Set(curinga, "Produto", "Promocao");
  const std::pair<const char*, bool> cases[] = {
      {"12349", true}, {"123", true}, {"12", false}, {"215", true}, {"2150", false}, {"216", false}, {"31", false}};
  for (auto [codigo, casa] : cases) EXPECT_EQ(EmPromocao(codigo), casa) << codigo;
}

TEST_F(FTCTest, ALoadThatCannotBeReadLeavesTheOldTablesAndTheirMark) {
  const std::pair<std::string, std::string> cases[] = {{"079211", kFim}, {"0791", kFim}, {"078002000011000", kFim},
      {"080002" + Produto("1456", 'I'), "TABELATOTAL:1;" + kFim}, {"080001" + Produto("1456", 'I'), kFim},
      {"079111", "CONT:0"}};
  IniFile(kProdutosFTC).Set("1789", "Produto", "Promocao");
  IniFile(kAcoesFTC).Set("FTC", "TabelasDesatualizadas", "1");
  for (auto& [registro, itens] : cases) {
    world = {};
    world.replies = {Pagina("080001" + Produto("1123", 'I'), "TABELATOTAL:1;CONT:1"), Pagina(registro, itens)};
    Pede("6");
    EXPECT_EQ(world.steps.back(), "answer 255 " + Msg(2537)) << registro;
    EXPECT_TRUE(EmPromocao("1789") && !EmPromocao("1123") && IniFile(kAcoesFTC).Flag("FTC", "TabelasDesatualizadas"))
        << registro;
  }
}

TEST_F(FTCTest, ChangesAreAppliedToTheProductsThatAreKept) {
  for (auto chave : {"1789", "1456"}) IniFile(kProdutosFTC).Set(chave, "Produto", "Promocao");
  world.replies = {Pagina("080002" + Produto("1456", 'e') + Produto("2123", 'I'), "TABELATOTAL:0;" + kFim)};
  Pede("6");
  EXPECT_TRUE(EmPromocao("1789") && !EmPromocao("1456") && EmPromocao("2123"));
  EXPECT_EQ(sObtemListaVersaoTabelasFTC(), "00:7,01:12;");
}

TEST_F(FTCTest, AWrongRequestSendsNothing) {
  auto produto = [](unsigned campo, const std::string& valor) {
    return Campos{
        {DORSEL_PRODUTO_CODIGO, "1"}, {DORSEL_PRODUTO_TIPO, "1"}, {DORSEL_PRODUTO_QTD_APROVADA, "1"}, {campo, valor}};
  };
  const struct {
    const char* operacao;
    Campos campos;
    int mensagem;
  } cases[] = {
      {"2", produto(DORSEL_PRODUTO_CODIGO, Replicate('1', 21)), 792},
      {"2", produto(DORSEL_PRODUTO_TIPO, "3"), 792},
      {"2", produto(DORSEL_PRODUTO_QTD_APROVADA, "1,5"), 792},
      {"2", produto(DORSEL_PRODUTO_PRECO, "R$5"), 792},
      {"2", produto(DORSEL_PRODUTO_CODIGO, "2"), 2525},
      {"3", {{DORSEL_NUM_DOCUMENTO, Replicate('1', 13)}}, 792},
      {"1", {{DORSEL_CPF_CNPJ, "1234567890"}}, 1932},
  };
  world.replies = {Pagina("079100", kFim)};
  Pede("6");
  op.Answers(Msg(803));
  for (auto& c : cases) {
    world = {};
    Pede(c.operacao, c.campos);
    EXPECT_EQ(world.steps, std::vector{"answer 255 " + Msg(c.mensagem)}) << c.campos.back().second;
  }
  for (auto& linha : world.audit) EXPECT_EQ(linha.find("1234567890"), linha.npos) << linha;
}

}  // namespace generico
