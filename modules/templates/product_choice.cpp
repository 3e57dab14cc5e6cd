#include "modules/templates/product_choice.h"

#include <algorithm>

namespace modelo {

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
    auto valor = RemoveFormato(p.valor);
    Grava(DORSEL_PRODUTO_CODIGO, p.codigo, i);
    Grava(DORSEL_PRODUTO_NOME, p.nome.empty() ? antes.nome : p.nome, i);
    Grava(DORSEL_PRODUTO_DESCONTO, p.quantidade.empty() ? antes.quantidade : Quantidade(p.quantidade), i);
    Grava(DORSEL_PRODUTO_VALOR, Numero(valor, 0) > 0 ? valor : antes.valor, i);
  }
}

bool FrmSel_Produtos(const std::string& titulo, const TTabela_Produtos& tabela) {
  auto produtos = tabela.produtos;
  if (tabela.maximo > 0 && int(produtos.size()) > tabela.maximo) {
    std::vector<std::string> linhas;
    std::ranges::transform(produtos, std::back_inserter(linhas), Linha);
    auto cabecalho = Msg(1337) + "      " + PreencherBrancosDireita(Msg(1336), 36) +
                     PreencherBrancosDireita(Msg(1338), 18) + Msg(1339);
    produtos.clear();
    for (auto i : FrmSelecProdutos(titulo, linhas, tabela.maximo, cabecalho)) {
      produtos.push_back(tabela.produtos[i]);
      auto& codigo = produtos.back().codigo;
      if (auto n = Numero(codigo, -1); n >= 0) codigo = std::to_string(n);
    }
    if (produtos.empty()) return false;
  }
  GravaProdutos(produtos);
  return Grava({{DORSEL_QTD_MAX_PRODUTOS, tabela.maximo}, {DORSEL_QTD_PRODUTOS, produtos.size()}});
}

}  // namespace modelo
