#include "modules/templates/fleet_purchase.h"

#include <algorithm>

namespace modelo {

CompraFrota::CompraFrota(Preco preco) : preco_(preco), doPos_(ProdutosDoPos()), vendidos_(doPos_) {}

static bool PedidoDeFrota() { return NumeroDe(DORSEL_FUEL_CONTROL) == 1; }

bool CompraFrota::ConferePedido() {
  if (!PedidoDeFrota()) return true;
  if (Numero(VerificaServico5String("PRODQ:"), 0) == 0) {
    if (VerificaServico5("PRODC:") || VerificaServico5("PRODX:")) return true;
    Vende({});  // the host wants to hear of none
    return true;
  }
  constexpr std::pair<unsigned, int> kObrigatorios[] = {
      {DORSEL_PRODUTO_CODIGO, 820}, {DORSEL_PRODUTO_VALOR, 1392}, {DORSEL_PRODUTO_DESCONTO, 1311}};
  for (auto [campo, mensagem] : kObrigatorios) {
    if (!Trim(LeCampo(campo)).empty()) continue;
    NegaPedido(mensagem);
    return false;
  }
  return true;
}

// ---- which products

// "12500" with three decimals is "12,5"; with up to two, or with a comma, it stays as it is
constexpr long long kMaisCasas = 18;  // whatever host or POS say
static std::string ComCasas(const std::string& numero, unsigned expoente) {
  auto casas = int(std::min(NumeroDe(expoente), kMaisCasas));
  if (casas <= 2 || !VerificaSeStringNumerica(numero)) return numero;
  auto texto = DollarCasasDec(numero, casas);
  texto.erase(texto.find_last_not_of('0') + 1);
  if (texto.ends_with(',')) texto.pop_back();
  return texto;
}

TProduto CompraFrota::Completo(TProduto p) const {
  auto mesmo = [&](auto& q) { return q.codigo == p.codigo || Numero(q.codigo, -1) == Numero(p.codigo, -2); };
  auto pedido = std::ranges::find_if(doPos_, mesmo);
  auto antes = pedido == doPos_.end() ? TProduto{} : *pedido;
  if (p.nome.empty()) p.nome = antes.nome;
  if (Numero(RemoveFormato(p.quantidade), 0) <= 0) p.quantidade = antes.quantidade;
  if (Numero(RemoveFormato(p.valor), 0) <= 0) p.valor = antes.valor;
  return p;
}

void CompraFrota::Vende(const std::vector<TProduto>& doHost) {
  doHost_ = true;
  vendidos_.clear();
  Limpa({DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_DESCONTO, DORSEL_PRODUTO_VALOR});
  for (unsigned i = 0; auto p : doHost) {
    vendidos_.push_back(Completo(p));
    p.quantidade = ComCasas(p.quantidade, DORSEL_QTD_INGRESSOS);
    p.valor = preco_ == kDaUnidade ? ComCasas(p.valor, DORSEL_EXPOENTE_VALOR_UNITARIO) : RemoveFormato(p.valor);
    p = Completo(p);
    Grava(DORSEL_PRODUTO_CODIGO, p.codigo, i);
    Grava(DORSEL_PRODUTO_NOME, p.nome, i);
    Grava(DORSEL_PRODUTO_DESCONTO, p.quantidade, i);
    Grava(DORSEL_PRODUTO_VALOR, p.valor, i++);
  }
  Grava(DORSEL_QTD_PRODUTOS, doHost.size());
}

// Below a heading. The columns are as wide as what stands in them, so that the type can be large.
static std::vector<std::string> EmColunas(const std::vector<TProduto>& produtos) {
  std::vector<std::array<std::string, 4>> celulas{{Trim(Msg(1337)), Trim(Msg(1336)), Trim(Msg(1338)), Trim(Msg(1339))}};
  for (auto& p : produtos) {
    auto quantidade = p.quantidade.substr(std::min(p.quantidade.find_first_not_of('0'), p.quantidade.size()));
    if (quantidade.empty() || quantidade.starts_with(',')) quantidade = "0" + quantidade;
    celulas.push_back(
        {PreencherZerosEsquerda(p.codigo, 6), Trim(p.nome.substr(0, 30)), quantidade, Dollar(RemoveFormato(p.valor))});
  }
  std::vector<std::string> linhas(celulas.size());
  for (std::size_t coluna = 0; coluna < celulas[0].size(); ++coluna) {
    auto largura = int(std::ranges::max(celulas, {}, [&](auto& c) { return c[coluna].size(); })[coluna].size());
    for (std::size_t i = 0; i < linhas.size(); ++i) {
      auto& texto = celulas[i][coluna];
      linhas[i] += coluna < 2 ? PreencherBrancosDireita(texto, largura + 3) : JustificaDireita(texto, largura) + "   ";
    }
  }
  for (auto& linha : linhas) linha.resize(linha.size() - 3);
  return linhas;
}

bool CompraFrota::Escolhe(const std::string& titulo) {
  TTabela_Produtos tabela;
  VerificaServico5Produtos("PRODQ:", tabela);
  VerificaServico5Produtos("PRODC:", tabela);
  auto& oferta = tabela.produtos;
  if (oferta.empty()) return true;
  if (tabela.maximo > 0 && std::ssize(oferta) > tabela.maximo) {
    auto linhas = EmColunas(oferta);
    auto cabecalho = linhas.front();
    linhas.erase(linhas.begin());
    std::vector<TProduto> escolhidos;
    for (auto i : FrmSelecProdutos(titulo, linhas, tabela.maximo, cabecalho)) escolhidos.push_back(oferta[i]);
    if (escolhidos.empty()) return false;
    oferta = escolhidos;
  }
  Vende(oferta);
  return Grava(DORSEL_QTD_MAX_PRODUTOS, tabela.maximo);
}
bool CompraFrota::EscolheComPerguntas(const std::string& titulo, int modo) {
  if (!VerificaTrataCampoProdXSAV(titulo, modo)) return false;
  auto escolhidos = ProdutosRespondidos();
  totais_ = std::ranges::none_of(escolhidos, &std::string::empty, &TProduto::valor);
  if (!totais_)  // then they are as the POS says them, all in the same way
    for (auto& p : escolhidos) p.valor.clear();
  Vende(escolhidos);
  return true;
}

// ---- what they cost. Whole numbers only: a fraction may lose a cent

struct Decimal {  // "45,123" is {45123, 3}
  long long numero, casas;
};
static Decimal Le(const std::string& texto, long long casas) {  // of digits alone
  auto virgula = texto.find(',');
  if (virgula != texto.npos) casas = std::ssize(Trim(texto.substr(virgula + 1)));
  return {Numero(RemoveFormato(texto), 0), std::clamp(casas, 0LL, kMaisCasas)};
}
static Decimal Vezes(Decimal a, Decimal b) {
  long long produto;
  bool cabe = a.casas + b.casas <= kMaisCasas && !__builtin_mul_overflow(a.numero, b.numero, &produto);
  return cabe ? Decimal{produto, a.casas + b.casas} : Decimal{};
}
static long long Potencia(long long n) { return n <= 0 ? 1 : 10 * Potencia(n - 1); }

struct Soma {
  long long valor = 0, minimo = 0, maximo = 0;  // each price rounded, cut, and with its last cent whole
  bool completa = true;                         // every product has a price

  void Junta(Decimal d) {
    constexpr long long kAlemDeUmValor = 1'000'000'000'000'000;
    completa &= d.numero > 0 && d.numero < kAlemDeUmValor;
    if (!completa) return;
    auto inteiro = d.numero * Potencia(2 - d.casas), divisor = Potencia(d.casas - 2);
    valor += (inteiro + divisor / 2) / divisor;
    minimo += inteiro / divisor;
    maximo += (inteiro + divisor - 1) / divisor;
  }
  bool Da(long long pedido) const { return completa && minimo <= pedido && pedido <= maximo; }
};

std::optional<long long> CompraFrota::Custo(long long pedido) const {
  if (vendidos_.empty() || (!doHost_ && !PedidoDeFrota())) return pedido;
  auto casas = preco_ == kDaUnidade ? std::max(2LL, NumeroDe(DORSEL_EXPOENTE_VALOR_UNITARIO)) : 2;
  auto soma = [&](const std::vector<TProduto>& produtos, bool vezesQuantidade) {
    Soma s;
    for (auto& p : produtos) {
      auto preco = Le(p.valor, casas);
      s.Junta(vezesQuantidade ? Vezes(preco, Le(p.quantidade, NumeroDe(DORSEL_QTD_INGRESSOS))) : preco);
    }
    return s;
  };
  // A POS may name the price of one unit. It does when that gives the amount of its request.
  auto vendidos = soma(vendidos_, true), pedidos = soma(doPos_, true);
  if (!totais_ && vendidos.Da(pedido)) return pedido;
  bool porUnidade = !totais_ && pedidos.Da(pedido);
  if (!porUnidade) vendidos = soma(vendidos_, false), pedidos = soma(doPos_, false);

  bool inteira = vendidos_.size() >= doPos_.size();
  if (!vendidos.completa) return inteira ? std::optional(pedido) : std::nullopt;
  bool semConta = preco_ == kDaUnidade && !pedidos.Da(pedido);
  if (semConta && inteira && !(PedidoDeFrota() && TrataHabilitaAlteracaoCampoValor())) return pedido;
  return vendidos.valor;
}

bool CobraOutroValor(long long centavos, EditValor* edValor) {
  if (!TrataHabilitaAlteracaoCampoValor()) return false;
  if (edValor) TFrmMod::Preenche(*edValor, std::to_string(centavos));
  return Grava(DORSEL_VALOR_TOTAL, centavos);
}
bool CompraFrota::Cobra(EditValor* edValor) {
  auto pedido = edValor ? Numero(edValor->Centavos(), 0) : CentavosDe(DORSEL_VALOR_TOTAL);
  auto custo = Custo(pedido);
  if (custo != pedido && (!custo || !CobraOutroValor(*custo, edValor))) return false;
  GravaProdutosParaOHost(vendidos_);
  return true;
}

}  // namespace modelo
