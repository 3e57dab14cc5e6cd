#include "modules/templates/product_pages.h"

#include <algorithm>

namespace modelo {

bool ProdutosDoHost::Carrega(
    TFrmMod& form, const std::function<bool()>& lePagina, const std::function<void()>& aposPagina) {
  for (bool continua = true; continua;) {
    auto antes = produtos.size();
    if (form.VerificaAutorizaTransacao() != 0) return false;
    if (auto quantos = VerificaServico5String("PRODQ:"); !quantos.empty()) maximo = quantos.substr(0, 2);
    Grava(KALVOR_CONTINUA_TRN, VerificaServico5String("CONT:"));
    if (!lePagina()) return false;

    continua = NumeroDe(KALVOR_CONTINUA_TRN) > 0 && produtos.size() > antes && produtos.size() < kMaximo;
    auto texto = LeCampo(DORSEL_MENSAGEM_OPERADOR);
    if (continua)
      PresetaRecusa();  // half a list is no answer
    else
      Grava({{DORSEL_STATUS_TRANSACAO, "0"},
          {DORSEL_MENSAGEM_OPERADOR, texto.empty() || texto == Msg(801) ? Msg(1647) : texto}});
    if (aposPagina) aposPagina();
  }
  return Resultado() == 0;
}

void ProdutosDoHost::Junta(const std::vector<ProdutoDoHost>& pagina) {
  if (std::ranges::all_of(pagina, [this](auto& p) { return std::ranges::count(produtos, p) > 0; })) return;
  produtos.insert(produtos.end(), pagina.begin(), pagina.end());
  if (produtos.size() > kMaximo) produtos.resize(kMaximo);
}

// ---- the two forms of a page

bool ProdutosDoHost::LePRODX() {
  auto texto = UpperCase(VerificaServico5String("PRODX:"));
  if (texto.empty()) return PresetaRecusa(1586);
  if (texto.ends_with(';')) texto.pop_back();
  std::vector<ProdutoDoHost> pagina;
  for (auto& registro : Separa(texto, "<#>")) {
    if (registro.empty()) return PresetaRecusa(1593);
    auto item = [&](const char* chave, std::size_t n) {
      return CopiaSubStringDelimitador(registro, chave, ",").substr(0, n);
    };
    pagina.push_back({item("ID=", 20), item("IDHOST=", 20), item("D=", 50), item("DHOST=", 50), item("T=", 17)});
  }
  Junta(pagina);
  return !produtos.empty() || PresetaRecusa(1586);
}

bool ProdutosDoHost::LePRODC() {
  constexpr std::string_view tag = "PRODC:";
  std::vector<ProdutoDoHost> pagina;
  for (unsigned i = 0, n = unsigned(NumeroDe(KALVOR_QTD_SERVICO_5)); i < n; ++i) {
    auto registro = LeCampo(KALVOR_SERVICO_5, i);
    auto inicio = registro.find(tag);
    if (inicio == std::string::npos) continue;
    for (auto& produto : Separa(registro.substr(inicio + tag.size()), ";")) {
      auto item = Separa(produto, ",");
      item.resize(4);
      if (Numero(item[0], 0) == 0) break;
      pagina.push_back({.codigo = item[0].substr(0, 20),
          .nome = item[1].substr(0, 50),
          .quantidade = item[2].substr(0, 12),
          .valor = item[3].substr(0, 16)});
    }
  }
  Junta(pagina);
  return true;
}

// ---- for the POS

static void GravaLinha(unsigned i, std::initializer_list<std::pair<unsigned, std::string>> colunas) {
  for (auto& [campo, valor] : colunas)
    if (!Trim(valor).empty()) Grava(campo, valor, i);
}
void ProdutosDoHost::GravaPRODX(bool codigoDoHost) const {
  if (produtos.empty()) return;
  Grava({{DORSEL_QTD_PRODUTOS, produtos.size()}, {DORSEL_QTD_MAX_PRODUTOS, maximo}});
  for (unsigned i = 0; auto& p : produtos) {
    auto& descricao = Trim(p.descricao).empty() ? p.nome : p.descricao;
    if (codigoDoHost)
      GravaLinha(i++, {{DORSEL_PRODUTO_ID_PDV, p.id}, {DORSEL_PRODUTO_CODIGO, p.codigo},
                          {DORSEL_PRODUTO_NOME, descricao}, {DORSEL_TIPO_CODIGO_PRODUTO, p.tipo}});
    else
      GravaLinha(i++, {{DORSEL_PRODUTO_CODIGO, Trim(p.id)}, {DORSEL_PRODUTO_NOME, Trim(p.descricao)}});
  }
}
void ProdutosDoHost::GravaPRODC() const {
  if (produtos.empty()) return;
  Grava(DORSEL_QTD_PRODUTOS, produtos.size());
  for (unsigned i = 0; auto& p : produtos)
    GravaLinha(i++, {{DORSEL_PRODUTO_CODIGO, p.codigo}, {DORSEL_PRODUTO_VALOR, p.valor},
                        {DORSEL_PRODUTO_QTD, p.quantidade}, {DORSEL_PRODUTO_NOME, p.nome}});
}

}  // namespace modelo
