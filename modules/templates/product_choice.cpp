#include "modules/templates/product_choice.h"

#include <algorithm>

namespace modelo {

static TProduto ComoNaLista(TProduto p) {  // what the operator has chosen reaches the POS as it was shown
  if (auto n = Numero(p.codigo, -1); n >= 0) p.codigo = std::to_string(n);
  if (!p.quantidade.empty()) p.quantidade = PreencherZerosEsquerda(p.quantidade, 12);
  p.valor = Dollar(RemoveFormato(p.valor));
  return p;
}
static std::string Linha(const TProduto& p) {
  constexpr auto espaco = "      ";
  return PreencherZerosEsquerda(p.codigo, 6) + espaco + PreencherBrancosDireita(p.nome.substr(0, 30), 30) + espaco +
         PreencherZerosEsquerda(p.quantidade, 12) + espaco + JustificaDireita(Dollar(RemoveFormato(p.valor)), 12);
}

// "12500" with three decimals is "12,5"; with up to two it stays as it is
static std::string Quantidade(const std::string& quantidade) {
  auto casas = int(NumeroDe(DORSEL_QTD_INGRESSOS));
  if (casas <= 2 || quantidade.empty()) return quantidade;
  auto texto = DollarCasasDec(quantidade, casas);
  texto.erase(texto.find_last_not_of('0') + 1);
  if (texto.ends_with(',')) texto.pop_back();
  return texto;
}

static TProduto ComoVeio(TProduto p) {
  p.quantidade = Quantidade(p.quantidade);
  p.valor = RemoveFormato(p.valor);
  return p;
}

static std::vector<TProduto> DoPos() {
  std::vector<TProduto> produtos;
  for (unsigned i = 0; !LeCampo(DORSEL_PRODUTO_CODIGO, i).empty(); ++i)
    produtos.push_back({Trim(LeCampo(DORSEL_PRODUTO_CODIGO, i)), LeCampo(DORSEL_PRODUTO_NOME, i),
        LeCampo(DORSEL_PRODUTO_DESCONTO, i), LeCampo(DORSEL_PRODUTO_VALOR, i)});
  return produtos;
}
static void GravaProdutos(const std::vector<TProduto>& produtos) {
  auto doPos = DoPos();
  Limpa({DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_DESCONTO, DORSEL_PRODUTO_VALOR});
  for (unsigned i = 0; i < produtos.size(); ++i) {
    auto& p = produtos[i];
    auto pedido = std::ranges::find_if(
        doPos, [&](auto& q) { return q.codigo == p.codigo || Numero(q.codigo, -1) == Numero(p.codigo, -2); });
    auto antes = pedido == doPos.end() ? TProduto{} : *pedido;
    Grava(DORSEL_PRODUTO_CODIGO, p.codigo, i);
    Grava(DORSEL_PRODUTO_NOME, p.nome.empty() ? antes.nome : p.nome, i);
    Grava(DORSEL_PRODUTO_DESCONTO, p.quantidade.empty() ? antes.quantidade : p.quantidade, i);
    Grava(DORSEL_PRODUTO_VALOR, Numero(RemoveFormato(p.valor), 0) > 0 ? p.valor : antes.valor, i);
  }
}

bool FrmSel_Produtos(const std::string& titulo, const TTabela_Produtos& tabela) {
  std::vector<TProduto> produtos;
  if (tabela.maximo > 0 && int(tabela.produtos.size()) > tabela.maximo) {
    std::vector<std::string> linhas;
    std::ranges::transform(tabela.produtos, std::back_inserter(linhas), Linha);
    auto cabecalho = Msg(1337) + "      " + PreencherBrancosDireita(Msg(1336), 36) +
                     PreencherBrancosDireita(Msg(1338), 18) + Msg(1339);
    for (auto i : FrmSelecProdutos(titulo, linhas, tabela.maximo, cabecalho))
      produtos.push_back(ComoNaLista(tabela.produtos[i]));
    if (produtos.empty()) return false;
  } else {
    std::ranges::transform(tabela.produtos, std::back_inserter(produtos), ComoVeio);
  }
  GravaProdutos(produtos);
  return Grava({{DORSEL_QTD_MAX_PRODUTOS, tabela.maximo}, {DORSEL_QTD_PRODUTOS, produtos.size()}});
}

}  // namespace modelo
