// The host's records, turned into fields for the POS.
#include "modules/pharmacy/gavlo/gavlo.h"

namespace gavlo {

constexpr std::size_t kEmbalagem = 13, kItem = 45, kAdministradora = 14;  // where it stands; two lengths
constexpr ColunaRegistro kProduto[] = {{13, DORSEL_PRODUTO_CODIGO, kComBrancos}, {1, DORSEL_PRODUTO_TIPO, kComBrancos},
    {3, DORSEL_PRODUTO_QTD_APROVADA, kComBrancos}, {7, DORSEL_PRODUTO_VALOR_TOTAL, kComBrancos},
    {7, DORSEL_PRODUTO_VALOR_LIQUIDO, kComBrancos}, {7, DORSEL_PRODUTO_VALOR, kComBrancos},
    {5, DORSEL_PRODUTO_VALOR_ABATIDO, kComBrancos}, {2, DORSEL_MEDICAMENTO_DADOS, kComBrancos},
    {kAdministradora, DORSEL_PRODUTO_ADMINISTRADORA, kComBrancos}};

std::string Colecao_Produto::LePagina(int primeiro, int pedidos) {
  auto registro = RegistroServicoX();
  veio_ |= !registro.empty();
  for (int i = 0; registro.empty() && i < pedidos; ++i) produtos_.push_back(DoPedido(primeiro + i));
  Leitor ServicoX_PRO{registro};
  ServicoX_PRO.Le(1);
  auto indicador = ServicoX_PRO.Le(1);
  int antes = Produtos();
  for (int faltam = ServicoX_PRO.Quantidade(2); faltam > 0; --faltam) {
    auto produto = ServicoX_PRO.Le(kItem + (comAdministradora_ ? kAdministradora : 0));
    if (produto.size() > kEmbalagem) produto.replace(kEmbalagem, 1, UpperCase(produto.substr(kEmbalagem, 1)));
    if (!produto.empty()) produtos_.push_back(Leitor{produto}.Le(kProduto));
  }
  return Produtos() > antes ? indicador : "0";
}
void Colecao_Produto::GravaListaProdutoColecao_Dorsel() const {
  if (!veio_) return;
  KeepFields respostas({DORSEL_PRODUTO_DADOS_OPERADORA});  // to the operator's screen: they are no column here
  GravaLista(produtos_, Produtos(), true);
  Grava(DORSEL_QTD_PRODUTOS, Produtos());
}

std::string ChaveDeContinuacao() { return "UNSU:" + LeCampo(KALVOR_SERVICO_N).substr(0, 6); }

void TrataServicoA() {
  auto registro = ServicoA();
  auto grava = [&](unsigned campo, std::size_t de, std::size_t ate) {
    if (auto valor = Trecho(registro, de, ate); !Trim(valor).empty()) Grava(campo, valor);
  };
  grava(DORSEL_NUM_DOCUMENTO, 4, 12);
  if (Trim(LeCampo(DORSEL_COD_AUTORIZACAO_PBM)).empty()) grava(DORSEL_COD_AUTORIZACAO_PBM, 1, 12);
  if (Gavlo().comValor) grava(DORSEL_VALOR_TOTAL, 23, 34);
  grava(DORSEL_VALOR_ENTRADA_ADM, 35, 46);
}

}  // namespace gavlo
