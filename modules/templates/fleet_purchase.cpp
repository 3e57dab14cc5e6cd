#include "modules/templates/fleet_purchase.h"

#include <algorithm>

#include "common/decimals.h"
#include "common/host_values.h"

namespace modelo {

static std::vector<TProduto> Pedidos() {
  if (VerificaServico5("FUELCTRL:", '1')) TrataCasasDoHost();
  return ProdutosDoPos();
}
CompraFrota::CompraFrota(Preco preco) : preco_(preco), doPos_(Pedidos()) {
  for (auto& p : doPos_) vendidos_.push_back({p, p});
}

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
  return a.codigo == b.codigo || MesmoNumero(a.codigo, b.codigo);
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
    auto& vendido = vendidos_.emplace_back(Completo(p, pedido), pedido).produto;
    for (auto numero : {&TProduto::quantidade, &TProduto::valor})  // the host may repeat them without their comma
      if (MesmoNumero(RemoveFormato(vendido.*numero), RemoveFormato(pedido.*numero))) vendido.*numero = pedido.*numero;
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
  totais_ = std::ranges::none_of(escolhidos, SemValor, &TProduto::valor);
  if (!totais_)  // then they are as the POS says them, all in the same way
    for (auto& p : escolhidos) p.valor.clear();
  Vende(escolhidos);
  return true;
}

// ---- what they cost, in whole cents. 0: nobody knows

static long long Quantos(const TProduto& p) { return Quantidade(p.quantidade).Millionths(); }
static long long Custa(const TProduto& p, CompraFrota::Preco noPos, bool daUnidade) {
  auto valor = daUnidade || noPos == CompraFrota::kDaUnidade ? PrecoDaUnidade(p.valor) : Decimal(p.valor, 2);
  bool uma = !daUnidade || SemValor(p.quantidade);  // a coffee often has no quantity
  return Share(valor.Millionths(), uma ? 1'000'000 : Quantos(p), 10'000'000'000);
}
static long long Soma(const std::vector<TProduto>& produtos, CompraFrota::Preco noPos, bool daUnidade) {
  long long soma = 0;
  for (auto& p : produtos) {
    auto preco = Custa(p, noPos, daUnidade);
    if (preco == 0) return 0;
    soma += preco;
  }
  return soma;
}

// Without a comma "5999" may be 5,999 a litre, and "1500" a litre and a half.
static bool SoSeLeDeUmModo(const TProduto& p) {
  return !VerificaSeStringNumerica(Trim(p.valor)) &&
         (!VerificaSeStringNumerica(Trim(p.quantidade)) || Trim(p.quantidade).size() < 3);
}

// The amount that the POS has asked for is right. Of it each product costs its share, and a change that the host has
// made changes that. So no price is taken for that of a litre, or of all, unless the amount says so.
std::optional<long long> CompraFrota::Custo(long long pedido, std::vector<TProduto>& linhas) const {
  if (vendidos_.empty()) return pedido;
  auto lista = Soma(doPos_, preco_, false), porUnidade = Soma(doPos_, preco_, true);
  // Where the prices can only be those of all that is bought, an amount above them is not for these goods alone.
  bool deTudo = lista + std::ssize(doPos_) < pedido && 2 * lista >= pedido && porUnidade >= 2 * pedido &&
                std::ranges::all_of(doPos_, SoSeLeDeUmModo);
  if (deTudo && PedidoDeFrota() && (preco_ == kDoItem || TrataHabilitaAlteracaoCampoValor())) pedido = lista;
  bool daUnidade = std::abs(porUnidade - pedido) < std::abs(lista - pedido);
  if (daUnidade) lista = porUnidade;
  if (std::abs(lista - pedido) > pedido / 100 + 1) lista = 0;  // it doesn't explain the amount

  long long custo = 0;
  bool menos = !inteira_, outroPreco = false, conhecido = true;
  for (std::size_t i = 0; i < vendidos_.size(); ++i) {
    auto& [p, pedida] = vendidos_[i];
    auto valor = Share(pedido, Custa(pedida, preco_, daUnidade), lista);
    auto vendida = Quantos(p), inteira = Quantos(pedida);
    bool parte = vendida > 0 && vendida < inteira;
    if (parte) valor = vendida < inteira / 10 ? 0 : Share(valor, vendida, inteira);  // it may have lost its comma
    menos |= parte;
    if (auto item = Custa(p, preco_, false); item != Custa(pedida, preco_, false)) {
      outroPreco = true;
      auto perto = [=](long long novo) { return 2 * novo < 3 * valor && 2 * valor < 3 * novo; };
      auto unidades = Custa(p, preco_, true);
      bool doItem = totais_ || perto(item), dasUnidades = !totais_ && perto(unidades) && unidades != item;
      valor = doItem == dasUnidades ? 0 : doItem ? item : unidades;
    } else if (parte && !daUnidade && valor > 0) {
      linhas[i].valor = std::to_string(valor);
    }
    conhecido &= valor > 0;
    custo += valor;
  }
  if (!menos && !outroPreco) return pedido;  // what doesn't add up there, as with a discount, is the POS's affair
  if (!conhecido) return menos ? std::nullopt : std::optional(pedido);
  return std::abs(custo - pedido) <= 1 ? pedido : custo;
}

bool CobraOutroValor(long long centavos, EditValor* edValor) {
  if (!TrataHabilitaAlteracaoCampoValor()) return false;
  if (edValor) TFrmMod::Preenche(*edValor, std::to_string(centavos));
  return Grava(DORSEL_VALOR_TOTAL, centavos);
}
bool CompraFrota::Cobra(EditValor* edValor) {
  auto valor = edValor ? Numero(edValor->Centavos(), 0) : CentavosDe(DORSEL_VALOR_TOTAL);
  if (valor != cobrado_) pedido_ = valor;
  std::vector<TProduto> linhas;
  for (auto& vendido : vendidos_) linhas.push_back(vendido.produto);
  auto custo = Custo(pedido_, linhas);
  if (custo != valor && (!custo || !CobraOutroValor(*custo, edValor))) return false;
  cobrado_ = *custo;
  for (unsigned i = 0; auto& p : linhas) {
    if (p.valor != vendidos_[i].produto.valor) Grava(DORSEL_PRODUTO_VALOR, p.valor, i);
    p.quantidade = Quantidade(p.quantidade).Digits();
    if (preco_ == kDaUnidade) p.valor = PrecoDaUnidade(p.valor).Digits();
    ++i;
  }
  GravaProdutosParaOHost(linhas);
  return true;
}

}  // namespace modelo
