// The medicines of a sale or of a partial cancellation. Each list writes the fields that its message repeats.
#include "common/decimals.h"
#include "modules/pharmacy/hobra/hobra.h"

namespace hobra {

std::string Pecas(std::string quantidade) {
  quantidade = SemCasas(Trim(quantidade));
  return Positivo(quantidade) ? quantidade : "";
}
constexpr ColunaLista EmPecas(ColunaLista coluna) {
  coluna.ajusta = Pecas;
  return coluna;
}

// ---- Fidelize

constexpr ColunaLista Preco(unsigned campo, int rotulo, int dica) {
  return ColunaPreco(campo, rotulo, dica, 100, 8, 7);
}
constexpr ColunaLista kFidelize[] = {ColunaCodigo(641, 641, 120), Preco(DORSEL_PRODUTO_VALOR_UNITARIO, 634, 134),
    Preco(DORSEL_PRODUTO_PRECO_LIQUIDO, 635, 136), Preco(DORSEL_PRODUTO_VALOR_SUBSIDIADO, 1689, 1690),
    {.campo = DORSEL_PRODUTO_QTD,
        .doPos = DORSEL_PRODUTO_QTD_APROVADA,
        .rotulo = 617,
        .dica = 1299,
        .largura = 40,
        .maximo = 4,
        .regra = {AcimaDeZero, 852},
        .ajusta = Pecas}};
struct TFrmCapturaListaMedicamentos_Mod : TFrmCapturaLista {
  TFrmCapturaListaMedicamentos_Mod() : TFrmCapturaLista(1045, kFidelize, DORSEL_QTD_MEDICAMENTOS) {}
};
bool FrmCapturaListaMedicamentos_Mod() { return Confirmada<TFrmCapturaListaMedicamentos_Mod>(); }

// ---- Droga Raia

constexpr ColunaLista PodeSerZero(unsigned campo, int rotulo, int dica) {
  return {.campo = campo, .rotulo = rotulo, .dica = dica, .largura = 100, .maximo = 7, .tipo = kValor, .vazio = 1309};
}
constexpr ColunaLista kDrogaRaia[] = {ColunaCodigo(641, 641, 120), PodeSerZero(DORSEL_PRODUTO_PRECO, 635, 136),
    PodeSerZero(DORSEL_PRODUTO_VALOR_DEBITO, 2516, 2517), PodeSerZero(DORSEL_PRODUTO_VALOR_ABATIDO, 755, 137),
    EmPecas(ColunaQtde(DORSEL_PRODUTO_QTD, 40))};
struct TFrmCapturaListaMedicamentosOutros_Mod : TFrmCapturaLista {
  TFrmCapturaListaMedicamentosOutros_Mod() : TFrmCapturaLista(1045, kDrogaRaia, DORSEL_QTD_MEDICAMENTOS) {
    listaDoPos = kConfirmaSozinha;
    btRetorna.Caption = Msg(554);
  }
};
bool FrmCapturaListaMedicamentosOutros_Mod() { return Confirmada<TFrmCapturaListaMedicamentosOutros_Mod>(); }

// ---- Golden Farma

constexpr OpcaoLista kNaoSim[] = {{"0", 1963}, {"1", 1962}};
constexpr ColunaLista SimOuNao(unsigned campo, int rotulo, int dica, int cabecalho, int vazio) {
  return {.campo = campo,
      .rotulo = rotulo,
      .dica = dica,
      .cabecalho = cabecalho,
      .largura = 80,
      .tipo = kOpcao,
      .vazio = vazio,
      .opcoes = kNaoSim,
      .escolhida = -1};
}
constexpr ColunaLista Importe(unsigned campo, int rotulo, int dica, int cabecalho) {
  return {.campo = campo,
      .rotulo = rotulo,
      .dica = dica,
      .cabecalho = cabecalho,
      .largura = 100,
      .maximo = 8,
      .tipo = kValor,
      .vazio = 26,
      .regra = {AcimaDeZero, 790}};
}
constexpr ColunaLista kGoldenFarma[] = {ColunaCodigo(632, 1337, 100),
    SimOuNao(DORSEL_MEDICAMENTO_DADOS, 2399, 2405, 2401, 2403),
    SimOuNao(DORSEL_PRODUTO_MANIPULADO, 2400, 2406, 2402, 2404),
    Importe(DORSEL_PRODUTO_VALOR_UNITARIO, 1281, 134, 1487), Importe(DORSEL_PRODUTO_PRECO_LIQUIDO, 705, 136, 1488),
    {.campo = DORSEL_PRODUTO_QTD_RECEITA,
        .rotulo = 617,
        .dica = 1299,
        .cabecalho = 1338,
        .largura = 80,
        .maximo = 4,
        .regra = {AcimaDeZero, 852},
        .ajusta = Pecas}};
struct TFrmCapturaListaMedicamentosGoldenFarma_Mod : TFrmCapturaLista {
  TFrmCapturaListaMedicamentosGoldenFarma_Mod() : TFrmCapturaLista(1045, kGoldenFarma, DORSEL_QTD_PRODUTOS) {}
};
bool FrmCapturaListaMedicamentosGoldenFarma_Mod() { return Confirmada<TFrmCapturaListaMedicamentosGoldenFarma_Mod>(); }

// ---- code and quantity: returned medicines, Farmaseg, Global Gestão Saúde

constexpr ColunaLista Quantidade(unsigned campo) { return EmPecas(ColunaQuantidade(campo)); }
constexpr ColunaLista kEstornados[] = {ColunaCodigo(632, 641, 150), Quantidade(DORSEL_PRODUTO_QTD_APROVADA)};
constexpr ColunaLista kFarmaseg[] = {ColunaCodigo(632, 641, 150), Quantidade(DORSEL_PRODUTO_QTD)};
constexpr ColunaLista kGlobalGS[] = {ColunaCodigo(632, 641, 150), Quantidade(DORSEL_PRODUTO_QTD),
    {.campo = DORSEL_PRODUTO_PRECO,
        .rotulo = 1281,
        .dica = 1297,
        .cabecalho = 1487,
        .largura = 150,
        .maximo = 8,
        .tipo = kValor}};

struct TFrmListaCurta : TFrmCapturaLista {
  TFrmListaCurta(std::span<const ColunaLista> colunas, unsigned quantidade)
      : TFrmCapturaLista(1045, colunas, quantidade) {
    sgListaProduto.Columns[0].Width = 50;
  }
};
struct TFrmCapturaProdEstornado_Mod : TFrmListaCurta {
  TFrmCapturaProdEstornado_Mod() : TFrmListaCurta(kEstornados, DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO) {}
};
struct TFrmCapturaProdFarmaSeg_Mod : TFrmListaCurta {
  TFrmCapturaProdFarmaSeg_Mod() : TFrmListaCurta(kFarmaseg, DORSEL_QTD_PRODUTOS) {}
};
struct TFrmCapturaProdGlobalGS_Mod : TFrmListaCurta {
  TFrmCapturaProdGlobalGS_Mod() : TFrmListaCurta(kGlobalGS, DORSEL_QTD_PRODUTOS) { icone = bxWarning; }
};
bool FrmCapturaProdEstornado_Mod() { return Confirmada<TFrmCapturaProdEstornado_Mod>(); }
bool FrmCapturaProdFarmaSeg_Mod() { return Confirmada<TFrmCapturaProdFarmaSeg_Mod>(); }
bool FrmCapturaProdGlobalGS_Mod() { return Confirmada<TFrmCapturaProdGlobalGS_Mod>(); }

}  // namespace hobra
