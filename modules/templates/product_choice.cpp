#include "modules/templates/product_choice.h"

#include <algorithm>

namespace modelo {

constexpr long long kMaisCasas = 18;  // whatever host or POS say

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

// "12500" with three decimals is "12,5"; with up to two, or with a comma, it stays as it is
static std::string ComCasas(const std::string& numero, unsigned expoente) {
  auto casas = int(std::min(NumeroDe(expoente), kMaisCasas));
  if (casas <= 2 || !VerificaSeStringNumerica(numero)) return numero;
  auto texto = DollarCasasDec(numero, casas);
  texto.erase(texto.find_last_not_of('0') + 1);
  if (texto.ends_with(',')) texto.pop_back();
  return texto;
}

static TProduto ComoVeio(TProduto p) {
  p.quantidade = ComCasas(p.quantidade, DORSEL_QTD_INGRESSOS);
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
static TProduto Completo(TProduto p) {
  auto doPos = DoPos();
  auto pedido = std::ranges::find_if(
      doPos, [&](auto& q) { return q.codigo == p.codigo || Numero(q.codigo, -1) == Numero(p.codigo, -2); });
  auto antes = pedido == doPos.end() ? TProduto{} : *pedido;
  if (p.nome.empty()) p.nome = antes.nome;
  if (p.quantidade.empty()) p.quantidade = antes.quantidade;
  if (Numero(RemoveFormato(p.valor), 0) <= 0) p.valor = antes.valor;
  return p;
}
static void GravaProdutos(const std::vector<TProduto>& produtos, int maximo) {
  Limpa({DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_DESCONTO, DORSEL_PRODUTO_VALOR});
  for (unsigned i = 0; i < produtos.size(); ++i) {
    Grava(DORSEL_PRODUTO_CODIGO, produtos[i].codigo, i);
    Grava(DORSEL_PRODUTO_NOME, produtos[i].nome, i);
    Grava(DORSEL_PRODUTO_DESCONTO, produtos[i].quantidade, i);
    Grava(DORSEL_PRODUTO_VALOR, produtos[i].valor, i);
  }
  Grava({{DORSEL_QTD_MAX_PRODUTOS, maximo}, {DORSEL_QTD_PRODUTOS, produtos.size()}});
}

static bool HaEscolha(const TTabela_Produtos& tabela) {
  return tabela.maximo > 0 && int(tabela.produtos.size()) > tabela.maximo;
}
static std::vector<TProduto> Autorizados(const std::string& titulo, const TTabela_Produtos& tabela) {
  if (!HaEscolha(tabela)) return tabela.produtos;
  std::vector<std::string> linhas;
  std::ranges::transform(tabela.produtos, std::back_inserter(linhas), Linha);
  auto cabecalho = Msg(1337) + "      " + PreencherBrancosDireita(Msg(1336), 36) +
                   PreencherBrancosDireita(Msg(1338), 18) + Msg(1339);
  std::vector<TProduto> produtos;
  for (auto i : FrmSelecProdutos(titulo, linhas, tabela.maximo, cabecalho)) produtos.push_back(tabela.produtos[i]);
  return produtos;
}

bool FrmSel_Produtos(const std::string& titulo, const TTabela_Produtos& tabela) {
  auto produtos = Autorizados(titulo, tabela);
  if (produtos.empty() && HaEscolha(tabela)) return false;
  for (auto& p : produtos) p = Completo(HaEscolha(tabela) ? ComoNaLista(p) : ComoVeio(p));
  GravaProdutos(produtos, tabela.maximo);
  return true;
}

// ---- unit values with decimals of their own

static long long EmCentavos(const std::string& valor) {  // "5,991", or "5991" with three decimals, is 599
  auto virgula = valor.find(',');
  auto casas = virgula != std::string::npos ? std::ssize(Trim(valor.substr(virgula + 1)))
                                            : std::clamp(NumeroDe(DORSEL_EXPOENTE_VALOR_UNITARIO), 2LL, kMaisCasas);
  auto milesimos = PreencherZerosEsquerda(RemoveFormato(valor), int(casas)) + "000";
  milesimos.resize(milesimos.size() - std::size_t(casas));
  constexpr long long kAlemDeUmValor = 1'000'000'000'000'000;
  auto n = Numero(milesimos, 0);
  return n > 0 && n < kAlemDeUmValor ? (n + 5) / 10 : 0;
}

std::optional<long long> FrmSel_ProdutosComCasas(const std::string& titulo, const TTabela_Produtos& tabela) {
  auto produtos = Autorizados(titulo, tabela);
  if (produtos.empty() && HaEscolha(tabela)) return {};
  long long soma = 0;
  for (auto& p : produtos) {
    p.valor = RemoveFormato(p.valor);
    if (HaEscolha(tabela) && Numero(RemoveFormato(p.quantidade), 0) <= 0) p.quantidade.clear();
    p = Completo(p);
    soma += EmCentavos(p.valor);  // before a whole amount loses its zeros
    if (HaEscolha(tabela)) continue;
    p.quantidade = ComCasas(p.quantidade, DORSEL_QTD_INGRESSOS);
    p.valor = ComCasas(p.valor, DORSEL_EXPOENTE_VALOR_UNITARIO);
  }
  GravaProdutos(produtos, tabela.maximo);
  return soma;
}
long long SomaValoresUnitarios() {
  auto produtos = DoPos();
  long long soma = 0;
  for (long long i = 0; i < std::min<long long>(NumeroDe(DORSEL_QTD_PRODUTOS), std::ssize(produtos)); ++i)
    soma += EmCentavos(produtos[std::size_t(i)].valor);
  return soma;
}

}  // namespace modelo
