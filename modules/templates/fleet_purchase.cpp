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
      {DORSEL_PRODUTO_CODIGO, 820}, {DORSEL_PRODUTO_VALOR, 1392}, {DORSEL_PRODUTO_QTD, 1311}};
  for (auto [campo, mensagem] : kObrigatorios)
    if (Trim(LeCampo(campo)).empty()) return Nega(mensagem);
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

static TProduto ComoNaLista(TProduto p) {  // what the operator has chosen reaches the POS as it was shown
  if (auto n = Numero(p.codigo, -1); n >= 0) p.codigo = std::to_string(n);
  if (!p.quantidade.empty()) p.quantidade = PreencherZerosEsquerda(p.quantidade, 12);
  p.valor = Dollar(RemoveFormato(p.valor));
  return p;
}
static bool Mesmo(const TProduto& a, const TProduto& b) {
  return a.codigo == b.codigo || Numero(a.codigo, -1) == Numero(b.codigo, -2);
}
static bool SemValor(const std::string& numero) { return Numero(RemoveFormato(numero), 0) <= 0; }
static TProduto Completo(TProduto p, const TProduto& doPos) {
  if (p.nome.empty()) p.nome = doPos.nome;
  if (SemValor(p.quantidade)) p.quantidade = doPos.quantidade;
  if (SemValor(p.valor)) p.valor = doPos.valor;
  return p;
}

void CompraFrota::Vende(const std::vector<TProduto>& doHost, bool comoNaLista) {
  vendidos_.clear();
  auto restam = doPos_;  // the POS may list a product twice
  Limpa({DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_VALOR});
  for (unsigned i = 0; auto p : doHost) {
    TProduto pedido;
    if (auto q = std::ranges::find_if(restam, [&](auto& r) { return Mesmo(p, r); }); q != restam.end()) {
      pedido = *q;
      restam.erase(q);
    }
    auto& vendido = vendidos_.emplace_back(Completo(p, pedido));
    for (auto numero : {&TProduto::quantidade, &TProduto::valor})  // the host may repeat them without their comma
      if (Numero(RemoveFormato(vendido.*numero), -1) == Numero(RemoveFormato(pedido.*numero), -2))
        vendido.*numero = pedido.*numero;
    if (comoNaLista)
      p = ComoNaLista(p);
    else {
      p.quantidade = ComCasas(p.quantidade, DORSEL_CASAS_QUANTIDADE);
      p.valor = preco_ == kDaUnidade ? ComCasas(p.valor, DORSEL_EXPOENTE_VALOR_UNITARIO) : RemoveFormato(p.valor);
    }
    p = Completo(p, pedido);
    Grava(DORSEL_PRODUTO_CODIGO, p.codigo, i);
    Grava(DORSEL_PRODUTO_NOME, p.nome, i);
    Grava(DORSEL_PRODUTO_QTD, p.quantidade, i);
    Grava(DORSEL_PRODUTO_VALOR, p.valor, i++);
  }
  Grava(DORSEL_QTD_PRODUTOS, doHost.size());
  bool outrosCodigos = restam.size() == doPos_.size();  // the host knows the POS's products by its own
  inteira_ = restam.empty() || (outrosCodigos && doHost.size() >= restam.size());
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
  bool escolhe = tabela.maximo > 0 && std::ssize(oferta) > tabela.maximo;
  if (escolhe) {
    auto linhas = EmColunas(oferta);
    auto cabecalho = linhas.front();
    linhas.erase(linhas.begin());
    std::vector<TProduto> escolhidos;
    for (auto i : FrmSelecProdutos(titulo, linhas, tabela.maximo, cabecalho)) escolhidos.push_back(oferta[i]);
    if (escolhidos.empty()) return false;
    oferta = escolhidos;
  }
  Vende(oferta, escolhe && preco_ == kDoItem);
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
  bool operator==(const Decimal&) const = default;
};
static Decimal Le(const std::string& texto, long long casas) {  // of digits alone
  auto virgula = texto.find_last_of(",.");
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
  auto soma = [&](const std::vector<TProduto>& produtos, auto daUnidade) {
    Soma s;
    for (auto& p : produtos) {
      bool unitario = daUnidade(p);
      auto casas = unitario || preco_ == kDaUnidade ? std::max(2LL, NumeroDe(DORSEL_EXPOENTE_VALOR_UNITARIO)) : 2;
      auto preco = Le(p.valor, casas);
      s.Junta(unitario ? Vezes(preco, Le(p.quantidade, NumeroDe(DORSEL_CASAS_QUANTIDADE))) : preco);
    }
    return s;
  };
  constexpr auto kTodos = [](auto&) { return true; };
  constexpr auto kNenhum = [](auto&) { return false; };
  // A POS may name the price of one unit. It does when that gives the amount of its request.
  bool porItem = soma(doPos_, kNenhum).Da(pedido), porUnidade = !porItem && soma(doPos_, kTodos).Da(pedido);
  auto noPos = [&](auto& p) {
    return std::ranges::any_of(doPos_, [&](auto& q) { return Mesmo(p, q) && Le(p.valor, 2) == Le(q.valor, 2); });
  };
  // A price that the host has changed is said in its own way.
  auto vendidos =
      soma(vendidos_, [&](auto& p) { return porUnidade && !totais_ && (preco_ == kDaUnidade || noPos(p)); });
  if (vendidos_.empty() || vendidos.Da(pedido)) return pedido;
  if (!totais_ && (inteira_ || (!porItem && !porUnidade)) && soma(vendidos_, kTodos).Da(pedido)) return pedido;
  if (!vendidos.completa) return inteira_ ? std::optional(pedido) : std::nullopt;

  // What doesn't add up in the request itself, as with a discount, is the POS's affair ...
  bool comoPedido = vendidos.valor == soma(doPos_, [&](auto&) { return porUnidade; }).valor;
  if (inteira_ && comoPedido && !PedidoDeFrota()) return pedido;
  // ... and prices of one unit that give no amount say nothing of it.
  bool semConta = preco_ == kDaUnidade && !porItem && !porUnidade;
  if (inteira_ && semConta && !(PedidoDeFrota() && TrataHabilitaAlteracaoCampoValor())) return pedido;
  return vendidos.valor;
}

bool CobraOutroValor(long long centavos, EditValor* edValor) {
  if (!TrataHabilitaAlteracaoCampoValor()) return false;
  if (edValor) TFrmMod::Preenche(*edValor, std::to_string(centavos));
  return Grava(DORSEL_VALOR_TOTAL, centavos);
}
bool CompraFrota::Cobra(EditValor* edValor) {
  auto valor = edValor ? Numero(edValor->Centavos(), 0) : CentavosDe(DORSEL_VALOR_TOTAL);
  if (valor != cobrado_) pedido_ = valor;
  auto custo = Custo(pedido_);
  if (custo != valor && (!custo || !CobraOutroValor(*custo, edValor))) return false;
  cobrado_ = *custo;
  auto paraOHost = vendidos_;
  for (auto& p : paraOHost) {
    CompletaCasas(p.quantidade, DORSEL_CASAS_QUANTIDADE);
    if (preco_ == kDaUnidade) CompletaCasas(p.valor, DORSEL_EXPOENTE_VALOR_UNITARIO);
  }
  GravaProdutosParaOHost(paraOHost);
  return true;
}

}  // namespace modelo
