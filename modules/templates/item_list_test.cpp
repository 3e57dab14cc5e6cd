#include "modules/templates/item_list.h"

#include "fakes/fakes.h"

namespace modelo {
namespace {

constexpr unsigned kCodigo = DORSEL_PRODUTO_CODIGO, kNome = DORSEL_PRODUTO_NOME, kQtde = DORSEL_PRODUTO_QTD,
                   kPreco = DORSEL_PRODUTO_VALOR, kItens = DORSEL_QTD_PRODUTOS;
constexpr ColunaLista kCodigoEQuantidade[] = {
    {.campo = kCodigo, .rotulo = 641, .dica = 131, .maximo = 13, .vazio = 1147},
    {.campo = kQtde, .doPos = DORSEL_PRODUTO_QTD_APROVADA, .rotulo = 617, .dica = 1299, .regra = {AcimaDeZero, 852}},
};

struct Lista : TFrmCapturaLista {
  explicit Lista(std::span<const ColunaLista> colunas = kCodigoEQuantidade) : TFrmCapturaLista(1045, colunas, kItens) {}
  using TFrmCapturaLista::BotoesSimples, TFrmCapturaLista::digitaQuantidade, TFrmCapturaLista::listaDoPos,
      TFrmCapturaLista::maximo, TFrmCapturaLista::minimo, TFrmCapturaLista::campoSeparador;
  using TFrmCapturaLista::kAlteravel, TFrmCapturaLista::kConfirmaSozinha;
};

struct ItemListTest : fakes::FormTest {
  TModulo modulo{"Teste.bpl", "Teste - v"};

  static void Pos(unsigned campo, std::initializer_list<const char*> valores) {
    for (unsigned i = 0; auto* valor : valores) Grava(campo, valor, i++);
  }
  static std::string Campo(unsigned campo) {  // its first four occurrences
    return LeCampo(campo) + "|" + LeCampo(campo, 1) + "|" + LeCampo(campo, 2) + "|" + LeCampo(campo, 3);
  }
};

TEST_F(ItemListTest, AnItemCorrectedOnTheWayIsNotCountedTwice) {
  Grava(kItens, "03");
  op.Types("\r\r\r").Answers(Msg(1147)).Types("11\r0\r\r").Answers(Msg(852)).Types("1\r\r");
  op.Clicks("Altera").Types("2\r\r").Answers(Msg(819)).Types("1\r\r").Sees("Altera  (disabled)").Types("10\r\r\r");
  op.Types("22\r").Clicks("Altera").Clicks("&2 - Retorna").Types("\r2\r\r");  // what was begun is still there
  op.Sees("Confirma  (disabled)").Types("33\r3\r\r\r");
  EXPECT_EQ(Lista().ShowModal(), mrOk);
  EXPECT_EQ(Campo(kCodigo), "10|22|33|");
  EXPECT_EQ(Campo(kQtde), "1|2|3|");
  EXPECT_EQ(LeCampo(kItens), "03");
}

TEST_F(ItemListTest, EachKindOfColumnWritesWhatWasTyped) {
  static constexpr OpcaoLista kSimNao[] = {{"0", 1963}, {"1", 1962}};
  struct Case {
    ColunaLista coluna;
    const char *teclas, *gravado;
    const char* recusadas = nullptr;  // typed first
  };
  auto Com = [](auto muda) {
    ColunaLista coluna{.campo = kNome, .rotulo = "Campo:", .dica = "Digite"};
    return muda(coluna), coluna;
  };
  const Case cases[] = {
      {Com([](auto& c) { c.tipo = kMaiuscula, c.teclas = nullptr; }), "a-z 0,5mg/ml", "A-Z 0,5MG/ML"},
      {Com([](auto&) {}), "", ""},
      {Com([](auto& c) {
         c.tipo = kValor, c.zeros = 7, c.regra = {AcimaDeZero, 790};
       }),
          "1234", "0001234", "0"},
      {Com([](auto& c) { c.tipo = kValor, c.vazio = 790; }), "0", "000", ""},
      {Com([](auto& c) { c.tipo = kValor; }), "0", ""},
      {Com([](auto& c) { c.tipo = kValor, c.casas = 3; }), "5", "0005"},
      {Com([](auto& c) {
         c.tipo = kData, c.regra = {DataAteHoje, 790};
       }),
          "15062024", "15062024", "16062024"},
      {Com([](auto& c) {
         c.tipo = kData, c.regra = {DataDesdeHoje, 790};
       }),
          "16062024", "16062024", "14062024"},
      {Com([](auto& c) { c.tipo = kOpcao, c.opcoes = kSimNao; }), "", "0"},
      {Com([](auto& c) { c.tipo = kOpcao, c.opcoes = kSimNao, c.escolhida = -1, c.vazio = 790; }), "22", "1", ""},
  };
  for (auto& [coluna, teclas, gravado, recusadas] : cases) {
    world = {};
    Grava(kItens, 1);
    if (recusadas) op.Types(recusadas).Clicks("Inclui").Answers(Msg(790));
    op.Types(teclas).Clicks("Inclui").Clicks("Altera").Types("1\r\r").Clicks("Inclui").Clicks("Confirma");
    EXPECT_EQ(Lista({&coluna, 1}).ShowModal(), mrOk);
    EXPECT_EQ(LeCampo(kNome), gravado) << teclas;
  }
}

TEST_F(ItemListTest, AListOfThePosHasItsOwnLengthAndLeavesNoOldRows) {
  constexpr ColunaLista kColunas[] = {{.campo = kPreco, .rotulo = 546, .dica = 26, .tipo = kValor},
      {.campo = kCodigo, .rotulo = 641, .dica = 131, .chave = true}, kCodigoEQuantidade[1]};
  Grava(kItens, 3);
  Pos(kCodigo, {"11", "22", " ", "44"});
  Pos(kPreco, {"", "0001250", "7"});
  Pos(DORSEL_PRODUTO_QTD_APROVADA, {"5"});
  Pos(kQtde, {"9", "6", "9"});  // counts where the other field has nothing
  op.Sees("12,50").Sees("Inclui  (disabled)").Sees("Altera  (disabled)").Types("\r");
  EXPECT_EQ(Lista(kColunas).ShowModal(), mrOk);
  EXPECT_EQ(Campo(kCodigo), "11|22||");
  EXPECT_EQ(Campo(kPreco), "|1250||");
  EXPECT_EQ(Campo(kQtde), "5|6||");
  EXPECT_EQ(LeCampo(kItens), "2");
}
TEST_F(ItemListTest, OnlyAListOfThePosConfirmsItself) {
  for (bool doPos : {false, true}) {
    if (doPos) Grava(kCodigo, "11");
    Lista lista;
    lista.listaDoPos = Lista::kConfirmaSozinha;
    if (!doPos) op.Does([] { Delay(100); }).Clicks("Cancela");
    EXPECT_EQ(lista.ShowModal(), doPos ? mrOk : mrCancel);
  }
}
TEST_F(ItemListTest, ARowOfThePosIsAlteredWithItsCheckDigitApart) {
  constexpr ColunaLista kConta[] = {{.campo = DORSEL_CHEQUE_CONTA, .rotulo = "Conta:", .dica = "Conta"},
      {.campo = 0, .rotulo = "Digito:", .dica = "Digito", .maximo = 1, .tipo = kDigito}};
  Pos(DORSEL_CHEQUE_CONTA, {"1234", "5678", "9999"});
  Lista lista(kConta);
  lista.listaDoPos = Lista::kAlteravel;
  lista.maximo = 2;
  op.Answers("apenas os 2 primeiros").Sees("5678").Clicks("Altera").Types("2\r\r").Types("\r0\r\r\r");
  EXPECT_EQ(lista.ShowModal(), mrOk);
  EXPECT_EQ(Campo(DORSEL_CHEQUE_CONTA), "1234|5670||");
}

TEST_F(ItemListTest, ATypedCountHasLimitsAndCanBeLowered) {
  Lista lista;
  lista.digitaQuantidade = true;
  lista.maximo = 3;
  lista.campoSeparador = KALVOR_DADOS_CAPTURADOS;
  auto limites = Formata(Msg(1312), {1, 3});
  op.Sees("Confirma  (disabled)").Types("\r").Answers(limites).Types("4\r").Answers(limites).Types("\r");
  op.Types("11\r1\r\r22\r2\r\r33\r3\r\r");
  op.Does([&] { lista.edQtdeProdutos.SetFocus(); }).Types("1\r");
  op.Does([&] { lista.edQtdeProdutos.SetFocus(); }).Types("2\r").Sees("Confirma  (disabled)").Types("44\r4\r\r\r");
  EXPECT_EQ(lista.ShowModal(), mrOk);
  EXPECT_EQ(Campo(kCodigo), "11|44||");
  EXPECT_EQ(Campo(KALVOR_DADOS_CAPTURADOS), ";|||");
  EXPECT_EQ(LeCampo(kItens), "2");
}
TEST_F(ItemListTest, ACountOfNoneMayBeAllowed) {
  Lista lista;
  lista.digitaQuantidade = true;
  lista.minimo = 0;
  op.Types("\r\r");
  EXPECT_EQ(lista.ShowModal(), mrOk);
  EXPECT_EQ(LeCampo(kItens), "0");
}

TEST_F(ItemListTest, TheSimpleButtonsAlterOnlyAFullList) {
  Grava(kItens, 2);
  Lista lista;
  lista.BotoesSimples();
  op.Types("11\r1\r\r").Sees("Altera  (disabled)").Types("22\r2\r\r").Types("3").Types("\r\r").Clicks("Cancela");
  EXPECT_EQ(lista.ShowModal(), mrCancel);
  EXPECT_EQ(LeCampo(kCodigo), "");
}

}  // namespace
}  // namespace modelo
