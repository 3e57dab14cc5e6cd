// The host's records, turned into fields for the POS.
#include "modules/pharmacy/hervo/hervo.h"

namespace hervo {

constexpr ColunaRegistro Dado(std::size_t tamanho, unsigned campo) { return {tamanho, campo, kComBrancos}; }
constexpr ColunaRegistro Item(std::size_t tamanho, unsigned campo) { return {tamanho, campo, kComoEstiver}; }

constexpr ColunaRegistro kReceita[] = {Dado(2, DORSEL_ESCOPO), Dado(10, DORSEL_CRM), Dado(2, DORSEL_UF),
    Dado(1, DORSEL_TIPO_VENDA_PBM), Dado(12, DORSEL_VALOR_TRANSACAO), Dado(12, DORSEL_RECEITA_BRUTA),
    Dado(12, DORSEL_VALOR_CARTAO)};
constexpr ColunaRegistro kConvenio[] = {
    Dado(10, DORSEL_RETORNO_Q006), Dado(14, DORSEL_NUM_CONVENIO), Dado(8, DORSEL_COMPLEMENTO_CONVENIO)};
constexpr ColunaRegistro kMedicamentoReceita[] = {Item(8, DORSEL_DATA_RECEITA), Item(1, DORSEL_PRODUTO_TIPO_CONSELHO),
    Item(12, DORSEL_PRODUTO_DADOS_OPERADORA), Item(2, DORSEL_PRODUTO_NOME), Item(2, DORSEL_RECEITA_DADOS),
    Item(13, DORSEL_PRODUTO_CODIGO), Item(15, DORSEL_PRODUTO_TIPO), Item(1, DORSEL_PRODUTO_PERCENTUAL_REPOSICAO),
    Item(8, DORSEL_VALOR_LIMITE), Item(8, DORSEL_PRODUTO_VALOR), Item(8, DORSEL_PRODUTO_VALOR_UNITARIO),
    Item(2, DORSEL_MEDICAMENTO_DADOS), Item(4, DORSEL_PRODUTO_QTD_PRESCRITA), Item(4, DORSEL_PRODUTO_QTD),
    Item(2, DORSEL_PRODUTO_INDICADOR_REFERENCIA), Item(1, DORSEL_VALOR_FORMA_PAGAMENTO),
    Item(5, DORSEL_PRODUTO_VALOR_ABATIDO)};  // the last is missing in the first version

void GravaServicoXConsulta() {
  Leitor registro{RegistroServicoX()};
  registro.Grava(kReceita);
  auto item = Colunas(kMedicamentoReceita).first(std::size(kMedicamentoReceita) - 1);
  registro.GravaItens(item, registro.Quantidade(2, DORSEL_QTD_PRODUTOS), Leitor::kValeOQueVeio);
}
void GravaServicoQ_033() {
  auto dados = ServicoQ("033");
  if (dados.empty()) return;
  Leitor registro{dados};
  Grava(DORSEL_TIPO_VENDA_PBM, registro.Espia(14, 1));  // also when it is blank
  registro.Grava(kReceita);
  registro.Grava(kConvenio);
  registro.GravaItens(kMedicamentoReceita, registro.Quantidade(2, DORSEL_QTD_PRODUTOS), Leitor::kValeOQueVeio);
}

// A sub-type of five characters stands before the data.
void GravaDadosLivres() {
  auto dados = ServicoQ("029");
  if (dados.empty()) return;
  Grava(DORSEL_RETORNO_CONSULTA, Trecho(dados, 6, 25), 0);
  Grava(DORSEL_RETORNO_CONSULTA, Trecho(dados, 26, 280), 1);
}
void GravaCodigoAutorizacao() {
  if (auto dados = ServicoQ("029"); dados.starts_with("1030")) Grava(DORSEL_COD_AUTORIZACAO_PBM, Trecho(dados, 6, 14));
}

}  // namespace hervo
