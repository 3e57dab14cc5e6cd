#include "modules/templates/product_pages.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

struct ProductPagesTest : fakes::FormTest {
  bool Carrega(const std::vector<std::string>& paginas, bool (ProdutosDoHost::*le)() = &ProdutosDoHost::LePRODX) {
    world = {};
    lista = {};
    for (auto& pagina : paginas) world.replies.push_back([pagina] { AdicionaPrefixoServico5(pagina); });
    auto form = CreateForm<TFrmMod>();
    form->pDescritorTrn = {23, CONSULTA, {{KALVOR_CONTINUA_TRN, "CONT:"}}};
    return lista.Carrega(*form, [&] { return (lista.*le)(); });
  }
  TModulo modulo{"Teste.bpl", "Teste - v"};
  ProdutosDoHost lista;
};

TEST_F(ProductPagesTest, PagesAddUp) {
  EXPECT_TRUE(Carrega({"PRODQ:3;CONT:7;PRODX:id=1,idhost=10,d=gasolina,T=2<#>id=2,dHost=etanol;", "PRODX:id=3;"}));
  EXPECT_EQ(world.messages, (std::vector<std::string>{"23:", "23:CONT:7|"}));
  lista.GravaPRODX(true);
  EXPECT_EQ(LeCampo(DORSEL_QTD_PRODUTOS) + LeCampo(DORSEL_QTD_MAX_PRODUTOS) + LeCampo(DORSEL_PRODUTO_CODIGO) +
                LeCampo(DORSEL_TIPO_CODIGO_PRODUTO) + LeCampo(DORSEL_PRODUTO_ID_PDV, 2),
      "331023");
  EXPECT_EQ(LeCampo(DORSEL_PRODUTO_NOME) + LeCampo(DORSEL_PRODUTO_NOME, 1), "GASOLINAETANOL");
}
TEST_F(ProductPagesTest, AHostThatNeverEndsIsLeft) {
  EXPECT_TRUE(Carrega(std::vector<std::string>(5, "CONT:1;PRODC:10,GAS,1,599;11,ETANOL;"), &ProdutosDoHost::LePRODC));
  EXPECT_EQ(world.messages.size(), 2u);
  EXPECT_EQ(lista.produtos.size(), 2u);

  std::vector<std::string> paginas;
  for (int i = 0; i < 600; ++i) paginas.push_back(Formata("CONT:1;PRODX:id=A%d<#>id=B%d;", {i, i}));
  EXPECT_TRUE(Carrega(paginas));
  EXPECT_EQ(lista.produtos.size(), ProdutosDoHost::kMaximo);
}
TEST_F(ProductPagesTest, HalfAListIsNoAnswer) {
  for (auto [pagina, mensagem] : {std::pair{"PRODX:;", 1586}, {"PRODX:id=2<#><#>id=3;", 1593}}) {
    EXPECT_FALSE(Carrega({"CONT:1;PRODX:id=1;", pagina}));
    EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO) + LeCampo(DORSEL_MENSAGEM_OPERADOR), "FF" + Msg(mensagem));
  }
}

}  // namespace
