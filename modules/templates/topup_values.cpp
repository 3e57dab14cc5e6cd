#include "modules/templates/topup_values.h"

#include <algorithm>

#include "common/host_values.h"

namespace modelo {

// ---- the reply: groups of a letter and entries, entries of items, items of length, tag and value

namespace {
struct ItemDaResposta {
  char tag;
  std::string valor;
};
struct Coluna {
  char tag;
  std::string ValorRecarga::*campo;
  std::size_t tamanho;
};
constexpr Coluna kColunas[] = {{'v', &ValorRecarga::valor, 10}, {'i', &ValorRecarga::minimo, 10},
    {'a', &ValorRecarga::maximo, 10}, {'b', &ValorRecarga::bonus, 10}, {'c', &ValorRecarga::custo, 10},
    {'d', &ValorRecarga::validade, 3}, {'m', &ValorRecarga::mensagem, 100}, {'s', &ValorRecarga::bonusSms, 4},
    {'p', &ValorRecarga::bonusPontos, 10}, {'k', &ValorRecarga::chave, 10}, {'%', &ValorRecarga::porcentagem, 10},
    {'l', &ValorRecarga::validadeBonus, 3}, {'g', &ValorRecarga::categoria, 2}, {'t', &ValorRecarga::tipoBonus, 2}};
using Itens = std::vector<ItemDaResposta>;
}  // namespace

static std::size_t Conta(Registro& r, std::size_t digitos) { return std::size_t(std::max(Numero(r(digitos), 0), 0LL)); }

// Nothing when the record ends before them: half an amount would be another amount.
static std::optional<Itens> LeItens(Registro& r, std::size_t quantos) {
  Itens itens;
  while (quantos-- > 0) {
    auto tamanho = Conta(r, 3);
    auto item = Trecho(r.dados, r.posicao + 1, r.posicao + tamanho);
    r.posicao += tamanho;
    if (!item.empty()) itens.push_back({item[0], item.substr(1)});
  }
  return r.posicao <= r.dados.size() ? std::optional(itens) : std::nullopt;
}

static void Audita(const std::string& linha) { GravaAudit(0, "TrataRetornoConsultaValoresDadosPublisher - " + linha); }

static void AdicionaCategoria(TConsultaValores& consulta, const Itens& itens) {
  auto posicao = consulta.categorias.size();
  auto& categoria = consulta.categorias.emplace_back();
  for (auto& [tag, valor] : itens) {
    if (tag != 'n' && tag != 'x') continue;
    auto& texto = tag == 'n' ? categoria.codigo : categoria.descricao;
    texto = Trim(valor.substr(0, tag == 'n' ? 2 : 49));
    Audita(Formata("i, %s = %d, %s", {tag, posicao, texto}));
  }
}
static void VerificaAdicionaCategoriaPorValor(const std::string& codigo, std::vector<std::string>& emUso) {
  if (std::ranges::none_of(emUso, [&](auto& c) { return ComparaCodigosCategorias(c, codigo); }))
    emUso.push_back(codigo);
}
static void AdicionaValor(TConsultaValores& consulta, const Itens& itens, bool faixa) {
  ValorRecarga novo{faixa};
  for (auto& [tag, valor] : itens) {
    auto coluna = std::ranges::find(kColunas, tag, &Coluna::tag);
    if (coluna != std::end(kColunas)) novo.*coluna->campo = Trim(valor.substr(0, coluna->tamanho));
    if (tag == 'g') VerificaAdicionaCategoriaPorValor(novo.categoria, consulta.emUso);
  }
  (faixa ? consulta.faixas : consulta.fixos).push_back(novo);
}

static bool LeGrupo(TConsultaValores& consulta, Registro& r) {  // false: nothing can be read behind it
  auto letra = r(1);
  if (letra != "C" && letra != "V" && letra != "F" && letra != "G") return false;
  auto entradas = Conta(r, 2);
  if (letra == "C") Audita("Categorias"), Audita(Formata("QtCategorias = %d", {entradas}));
  while (entradas-- > 0) {
    auto itens = LeItens(r, letra == "G" ? 1 : Conta(r, 2));
    if (!itens) return false;
    if (letra == "C")
      AdicionaCategoria(consulta, *itens);
    else if (letra != "G")
      AdicionaValor(consulta, *itens, letra == "F");
    else if (!itens->empty() && itens->front().tag == 'm')
      consulta.mensagem = Trim(itens->front().valor.substr(0, 100));
  }
  return true;
}

bool TConsultaValores::TrataRetornoConsultaValoresDadosPublisher(const std::string& prefixo, bool comSubconta) {
  Registro r{ServicoQ(prefixo)};
  if (r.Acabou()) return false;
  *this = {};
  if (comSubconta) subconta = r.dados[r.posicao++];
  auto grupos = Conta(r, 2);  // 0: as many as there are
  for (std::size_t lidos = 0; (grupos == 0 || lidos < grupos) && LeGrupo(*this, r);) ++lidos;
  return true;
}

bool ComparaCodigosCategorias(const std::string& a, const std::string& b) { return Numero(a, 0) == Numero(b, 0); }

std::string TConsultaValores::ObtemDescricaoBonus(const std::string& tipoBonus) const {
  for (auto& [codigo, descricao] : categorias)
    if (ComparaCodigosCategorias(codigo, tipoBonus)) return descricao;
  return "";
}

// ---- what the operator reads

std::string ValorRecarga::BonusEmPorcentagem() const {
  return porcentagem.empty() ? "" : Formata("%s %% do Valor", {Dollar(porcentagem)});
}

std::vector<std::string> TConsultaValores::Detalhes(const ValorRecarga& v, const TextosValores& textos) const {
  std::vector<std::string> linhas;
  auto linha = [&](const std::string& rotulo, const std::string& dado, const std::string& unidade = {}) {
    if (!dado.empty()) linhas.push_back(Trim(rotulo + " " + dado + " " + unidade));
  };
  if (v.faixa) {
    linha(textos.minimo, Dollar(v.minimo));
    linha(textos.maximo, Dollar(v.maximo));
  } else {
    linha(textos.valor, EmReais(v.valor));
  }
  linha(textos.validade, v.validade, textos.dias);
  if (!v.faixa || !textos.resumidos) {
    auto tipo = textos.resumidos ? "" : ObtemDescricaoBonus(v.tipoBonus);
    auto bonus = v.bonus.empty() && !textos.resumidos ? v.BonusEmPorcentagem() : EmReais(v.bonus);
    linha(tipo.empty() ? textos.bonus : Formata(textos.bonusEm, {tipo}), bonus);
    linha(textos.validadeBonus, v.validadeBonus, textos.dias);
    if (!v.faixa) linha(textos.sms, v.bonusSms), linha(textos.pontos, v.bonusPontos);
    linha(textos.custo, EmReais(v.custo));
    linha("", v.mensagem);
  }
  linhas.insert(linhas.end(), {"", mensagem});
  for (auto& texto : linhas) texto = CentralizaMensagem(texto, 47);
  return linhas;
}

// ---- controls

ListaEscolha::ListaEscolha(Panel& painel, std::string rotulo, std::string pedido, int icone)
    : Rotulo(painel, std::move(rotulo)),
      ComboBox(painel, {}, pedido + " " + Msg(1075)),
      pedido(std::move(pedido)),
      icone(icone) {}

ListaCategorias::ListaCategorias(Panel& painel, TConsultaValores& consulta, std::string rotulo, std::string pedido)
    : ListaEscolha(painel, std::move(rotulo), std::move(pedido)), consulta_(consulta) {}
void ListaCategorias::Preenche() {
  Clear();
  for (auto& [codigo, descricao] : consulta_.categorias)
    for (int i = 0; i < std::ssize(consulta_.emUso); ++i)
      if (ComparaCodigosCategorias(codigo, consulta_.emUso[i])) Items.emplace_back(descricao, i);
}
bool ListaCategorias::Grava() {
  consulta_.selecionada = consulta_.emUso[Chosen()->Value];
  return true;
}

ListaValores::ListaValores(Panel& painel, const TConsultaValores& consulta, std::string rotulo, std::string pedido)
    : ListaEscolha(painel, std::move(rotulo), std::move(pedido), bxWarning), consulta_(consulta) {}
void ListaValores::Preenche() {
  Clear();
  int numero = 0;  // counts those too that the category leaves out
  for (auto* valores : {&consulta_.fixos, &consulta_.faixas})
    for (auto& v : *valores) {
      auto faixa = nomeFaixa.empty() ? Formata("de %s a %s", {Dollar(v.minimo), Dollar(v.maximo)}) : nomeFaixa;
      if (consulta_.selecionada.empty() || ComparaCodigosCategorias(v.categoria, consulta_.selecionada))
        Items.emplace_back("     " + (v.faixa ? faixa : Dollar(v.valor)), numero);
      ++numero;
    }
}
const ValorRecarga& ListaValores::Escolhido() const {
  auto numero = std::size_t(Items.at(ItemIndex).Value), fixos = consulta_.fixos.size();
  return numero < fixos ? consulta_.fixos[numero] : consulta_.faixas.at(numero - fixos);
}

LimitesValor::LimitesValor(Panel& painel, const std::string& minimo, const std::string& maximo)
    : lbTituloValorMinimo(painel, Msg(983)),
      lbValorMinimo(painel, 12),
      lbTituloValorMaximo(painel, Msg(984)),
      lbValorMaximo(painel, 12) {
  TFrmMod::Preenche(lbValorMinimo, Dollar(minimo));
  TFrmMod::Preenche(lbValorMaximo, Dollar(maximo));
}
ValorVariavel::ValorVariavel(Panel& painel, const std::string& minimo, const std::string& maximo)
    : LimitesValor(painel, minimo, maximo),
      Rotulo(painel, Msg(546)),
      EditValor(painel, 12, Msg(985)),
      minimo_(Numero(minimo, 0)),
      maximo_(Numero(maximo, 0)) {}
bool ValorVariavel::Valida(TFrmMod& form) {
  return DentroDosLimites(Numero(Centavos(), 0), minimo_, maximo_) || form.Recusa(foraDaFaixa, *this, icone);
}

}  // namespace modelo
