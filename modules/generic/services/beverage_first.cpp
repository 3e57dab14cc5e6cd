// The first beverage programme: the POS keeps the products, and the client only the hash of their list.
#include <algorithm>

#include "modules/generic/services/beverage_tables.h"

namespace generico {

constexpr auto kRede = "227";
constexpr auto kDescricaoDoProduto = DORSEL_PRODUTO_VALOR_ABATIDO;

struct TFrmObtemListaProdutoAmbevST : TFrmObtemListaProdutoF0 {
  std::string hash;

  TFrmObtemListaProdutoAmbevST()
      : TFrmObtemListaProdutoF0({{KALVOR_REDE_DESTINO, kRede}, {KALVOR_INDICADOR_TRANSACAO, "0"},
            {KALVOR_SUBFUNCAO, ""}, {KALVOR_VERSAO_VALORES_RECARGA, ""}}) {}

  bool LePagina() override {  // "ABC123,10:Cerveja A;20:Cerveja B"
    auto pagina = ServicoQ("054");
    auto virgula = std::min(pagina.find(','), pagina.size());
    if (virgula > 0) hash = pagina.substr(0, virgula);
    for (auto& item : Separa(Trecho(pagina, virgula + 2, pagina.size()), ";")) {
      if (item.empty()) break;
      auto fim = std::min(item.find(':'), item.size());
      ProdutoDoHost produto{.codigo = item.substr(0, fim), .descricao = Trecho(item, fim + 2, item.size())};
      if (std::ranges::count(lista.produtos, produto) == 0) lista.produtos.push_back(produto);
    }
    return true;
  }
  void Trata_Lista_Produtos() override {
    if (Resultado() != 0 || (hash.empty() && lista.produtos.empty())) return;
    if (!hash.empty()) IniFile("Cliente.ini").Set("AmbevST", "Hash", hash);
    for (unsigned i = 0; auto& p : lista.produtos)
      GravaCampos({{DORSEL_PRODUTO_CODIGO, p.codigo}, {kDescricaoDoProduto, p.descricao}}, i++);
    Grava(DORSEL_QTD_PRODUTOS, lista.produtos.size());
  }
};
int FrmObtemListaProdutoAmbevST(Form* chamador) { return CriaExecutaForm<TFrmObtemListaProdutoAmbevST>(chamador); }

struct TFrmCons_CPF : TFrmServico_Cons {
  TFrmCons_CPF()
      : TFrmServico_Cons(TrnConsultaCPF, 2203, 2204, 0,
            {{KALVOR_REDE_DESTINO, kRede}, {KALVOR_SUBFUNCAO, "1"},
                {KALVOR_FORNECEDORES, IniFile("Cliente.ini").Text("AmbevST", "Hash", Replicate('0', 32))}}) {}
  void VerificaTrataRespostaConsulta() override { GravaNsuDaConsulta(); }
};
int FrmCons_CPF(Form*) { return CreateForm<TFrmCons_CPF>()->Responde(); }

}  // namespace generico
