#include "common/decimals.h"
#include "common/reply_lists.h"
#include "fakes/fakes.h"

namespace {

struct ProductLists : fakes::FormTest {
  ProductLists() {
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, "APROVADA"}});  // of the consultation before
  }
  static std::string Refusal() { return LeCampo(DORSEL_STATUS_TRANSACAO) + " " + LeCampo(DORSEL_MENSAGEM_OPERADOR); }
};

TEST_F(ProductLists, ProductsOfTheFuelCard) {
  struct {
    const char* item;
    int count;
    const char* lastProduct;
  } const cases[] = {
      {"PRODQ:2;PRODC:101,GASOLINA,20,0599;102,ETANOL,5,0399;DPCHIP:1", 2, "ETANOL50399"},
      {"PRODC:101,GASOLINA;x,ETANOL;103,DIESEL", 1, "GASOLINA"},  // what is no product ends the list
      {"PRODC:101;;103", 1, ""},
      {"PRODQ:2", 0, ""},
  };
  for (auto [item, count, lastProduct] : cases) {
    Grava(KALVOR_SERVICO_5, item);
    TTabela_Produtos table;
    VerificaServico5Produtos("PRODQ:", table);
    VerificaServico5Produtos("PRODC:", table);
    EXPECT_EQ(table.quantidade, count) << item;
    EXPECT_EQ(table.maximo, std::string(item).starts_with("PRODQ:") ? 2 : 0) << item;
    auto last = table.produtos.empty() ? TProduto{} : table.produtos.back();
    EXPECT_EQ(last.nome + last.quantidade + last.valor, lastProduct) << item;
  }
}

// ---- menus

struct TFrmMenu : ui::Form {
  ui::ComboBox cbProduto{*this};
  ui::Button btConfirma{*this, "&1 - Confirma", [this] { ModalResult = cbProduto.Chosen()->Value; }};
  ui::Button btRetorna{*this, "&9 - Cancela", [this] { ModalResult = -1; }};
};

TEST_F(ProductLists, TheMenuOfTheHostOnTheCallersForm) {
  auto form = ui::CreateForm<TFrmMenu>();
  std::string operador, selecione, titulo;
  auto escolhe = [&] { return VerificaTrataPrefixoMenu(*form, form->cbProduto, operador, selecione, titulo); };
  Grava(KALVOR_PRODUTO_MENU, "MENU:1");
  EXPECT_TRUE(escolhe());
  EXPECT_EQ(LeCampo(KALVOR_PRODUTO_MENU), "") << "the query that offered it would be sent for ever";

  Grava(KALVOR_SERVICO_5, "MENU:1,Conta Corrente#5,Poupanca;");
  op.Types("22").Sees("Poupanca").Clicks("Confirma");
  EXPECT_TRUE(escolhe());
  EXPECT_EQ(LeCampo(KALVOR_PRODUTO_MENU), "MENU:5");
  EXPECT_EQ(selecione + titulo, "Selecione o Produto:Seleção de Produtos"_w);

  Grava(KALVOR_SERVICO_5, "MENU:1,Conta Corrente#2,Poupanca;");
  for (auto sai : {"Cancela", ""}) {
    Grava(DORSEL_STATUS_TRANSACAO, "00");
    *sai ? op.Clicks(sai) : op.Does([&] { form->Close(); });
    EXPECT_FALSE(escolhe()) << sai;
    EXPECT_EQ(Refusal() + LeCampo(KALVOR_PRODUTO_MENU), "FF Finalizado pelo Operador") << sai;
  }
}

TEST_F(ProductLists, AsManyAsMayBeTakenAreTaken) {
  Grava(KALVOR_SERVICO_5, "PRODQ:2;PRODX:id=7,idHost=101,dHost=GASOLINA,vu=599,vt=5990<#>ID=8,IDHOST=102,vt=10;");
  Grava(KALVOR_RESPOSTA_PERGUNTAS, "old", 2);
  EXPECT_TRUE(VerificaTrataCampoProdXSAV_Evento("INGRESSOS", 1));
  for (unsigned field : {10303u, 10324u}) {
    EXPECT_EQ(LeCampo(field), "id=7,idHost=101,dHost=GASOLINA,vu=599,vt=5990");
    EXPECT_EQ(LeCampo(field, 1), "<#>ID=8,IDHOST=102,vt=10");
    EXPECT_EQ(LeCampo(field, 2), "");
  }
  EXPECT_EQ(LeCampo(KALVOR_PRODX) + LeCampo(10325), "22");
  EXPECT_EQ(LeCampo(10322) + "/" + LeCampo(10330) + "/" + LeCampo(10339), "6000/609/1");

  Grava(KALVOR_SERVICO_5, "PRODX:id=9;VRSTAB:0004");  // the sector, after the event
  EXPECT_TRUE(VerificaTrataCampoProdXSAV("INGRESSOS", 1));
  EXPECT_EQ(LeCampo(10303) + LeCampo(10306) + LeCampo(10324, 1) + LeCampo(10325), "id=91<#>ID=8,IDHOST=102,vt=102");
  EXPECT_EQ(LeCampo(10322) + "/" + LeCampo(10330) + "/" + LeCampo(10339) + "/" + LeCampo(10323), "//2/0004");
}

TEST_F(ProductLists, TheOperatorChoosesAndAnswers) {
  Grava(KALVOR_SERVICO_5,
      "PRODQ:2;PRODX:id=1,dHost=CANECA<#>id=2,d=BONE<#>id=3;LPERG:1027,Quantidade,3,1,3,N#5,Cor,0,1,9,A");
  Grava({{DORSEL_PRODUTO_CODIGO, "3"}, {DORSEL_PRODUTO_QTD, "4"}});
  op.Sees("CANECA").Clicks("Confirma").Answers(Formata(Msg(1312), {1, 2}));
  op.Types("2 2 ").Clicks("Confirma");
  op.Sees("BONE").Sees("Quantidade").Types("2\r\r").Sees("Cor").Types("azul\r\r");
  op.Sees("Cor").Types("verde\r\r");  // how many of the third the POS has said
  EXPECT_TRUE(VerificaTrataCampoProdXSAV("RESGATE", 0));
  EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTAS), "id=2,d=BONE,Res[0]=2,Res[1]=azul<#>id=3,Res[0]=4,Res[1]=verde");
  EXPECT_EQ(CopiaSubStringDelimitador(LeCampo(KALVOR_RESPOSTA_PERGUNTAS), "Res[0]=", ","), "2");
  EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTAS, 1), "");
}

TEST_F(ProductLists, WithoutProductsTheSaleIsRefused) {
  struct {
    const char *item, *leaves, *text;
  } const cases[] = {
      {"PRODQ:1", "", "Não existem produtos"_w},
      {"PRODX:;", "", "Não existem produtos"_w},
      {"PRODX:id=1<#>nome=x", "", "Lista de produtos incorreta"},
      {"PRODX:id=1<#>id=2", "Retorna", "Finalizado pelo Operador"},
      {"PRODX:id=1;LPERG:5,Cor,0,1,9,A", "Retorna", "Finalizado pelo Operador"},
  };
  for (auto& c : cases) {
    Grava({{KALVOR_SERVICO_5, c.item}, {DORSEL_STATUS_TRANSACAO, "00"}, {KALVOR_PRODX, 3}});
    if (*c.leaves) op.Clicks(c.leaves);
    EXPECT_FALSE(VerificaTrataCampoProdXSAV("VOUCHER", 1)) << c.item;
    EXPECT_EQ(Refusal(), std::string("FF ") + c.text) << c.item;
    EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTAS) + LeCampo(KALVOR_PRODX), "") << c.item;
  }
}

// ---- fuel

TEST_F(ProductLists, ProductsOfThePosForTheSecondQuery) {
  Grava(KALVOR_SERVICO_5, "EXP_QTD:3");
  for (unsigned i : {0u, 2u})
    Grava(DORSEL_PRODUTO_CODIGO, 101 + i, i), Grava(DORSEL_PRODUTO_NOME, "OLEO 1,5L;", i),
        Grava(DORSEL_PRODUTO_QTD, "2,5", i), Grava(DORSEL_PRODUTO_VALOR, "10,00", i);
  VerificaMontaTrataListaProdutosCombustivel();
  std::string list;
  for (unsigned i = 0; i < 3; ++i)
    for (unsigned field = 10163; field <= 10166; ++field) list += LeCampo(field, i);
  EXPECT_EQ(list, "101,OLEO 15L,2500,1000;103,OLEO 15L,2500,1000;");
  EXPECT_EQ(LeCampo(KALVOR_QTD_PRODUTOS_PDV) + LeCampo(DORSEL_CASAS_QUANTIDADE), "23");
}
TEST_F(ProductLists, QuantitiesOfThePosKeepTheirDecimalsWhereTheHostCountsOthers) {
  const struct {
    std::string ofPos, ofHost, quantities, decimals;  // what the POS's list is then, and how it is read
  } cases[] = {
      {"2", "3", "20,00|0,50||1,5|7 l", "3"},
      {"3", "2", "2,000|0,050||1,5|7 l", "2"},
      {"2", "2", "2000|50||1,5|7 l", "2"},
      {"", "3", "2000|50||1,5|7 l", "3"},  // it counts as the host does
      {"0", "3", "2000|50||1,5|7 l", "3"},
      {"2", "", "2000|50||1,5|7 l", "2"},
      {"2", "x", "2000|50||1,5|7 l", "2"},
  };
  for (auto& c : cases) {
    Grava({{DORSEL_CASAS_QUANTIDADE, c.ofPos}, {KALVOR_SERVICO_5, "EXP_QTD:" + c.ofHost}});
    for (unsigned i = 0; auto& quantity : {"2000", "50", "", "1,5", "7 l"}) Grava(DORSEL_PRODUTO_QTD, quantity, i++);
    for (auto time : {"once", "twice"}) {  // as often as a step of the sale looks at the host's reply
      TrataCasasDoHost();
      EXPECT_EQ(Joined(Occurrences(DORSEL_PRODUTO_QTD), "|"), c.quantities) << c.ofPos << c.ofHost << time;
      EXPECT_EQ(LeCampo(DORSEL_CASAS_QUANTIDADE), c.decimals) << c.ofPos << c.ofHost << time;
    }
  }
}

}  // namespace
