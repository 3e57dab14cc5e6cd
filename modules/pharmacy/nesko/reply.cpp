// The host's records, turned into fields for the POS. The first byte of each is its type, as a binary number.
#include "modules/pharmacy/nesko/nesko.h"

namespace nesko {

void VerificaTrataServicoQ() {
  constexpr ColunaRegistro kCodigoResposta[] = {{1, DORSEL_DADOS_SERVICO_X}, {11, DORSEL_CODIGO_OCORRENCIA}};
  Leitor{ServicoQ("004")}.Grava(kCodigoResposta);
}

constexpr ColunaRegistro Preco(unsigned campo) { return {7, campo, kComoEstiver, "0"}; }
constexpr ColunaRegistro Zero(unsigned campo) { return {0, campo, kComoEstiver, "0"}; }

static void GravaDados(Leitor& registro, unsigned campoItens, Colunas item) {
  int itens = registro.GravaItens(item, registro.Quantidade(2), Leitor::kValeOQueVeio);
  if (itens > 0 || !LeCampo(campoItens).empty()) Grava(campoItens, itens);
}
static void GravaAutorizados(Leitor& registro, std::size_t digitos) {
  const ColunaRegistro item[] = {{13, DORSEL_PRODUTO_CODIGO, kComoEstiver},
      {digitos, DORSEL_PRODUTO_DESCONTO, kComoEstiver}, {7}, Zero(DORSEL_VALOR_LIMITE),
      Preco(DORSEL_PRODUTO_QUANTIDADE), Preco(DORSEL_PRODUTO_VALOR), Preco(DORSEL_PRODUTO_VALOR_TOTAL), {14},
      Zero(DORSEL_PRODUTO_VALOR_LIQUIDO), Zero(DORSEL_PRODUTO_VALOR_SUBSIDIADO)};
  GravaDados(registro, DORSEL_QTD_PRODUTOS, item);
}
static void GravaEstornados(Leitor& registro, std::size_t digitos) {
  const ColunaRegistro item[] = {{13, DORSEL_PRODUTO_CODIGO, kComoEstiver},
      {digitos, DORSEL_PRODUTO_QTD_PRESCRITA, kComoEstiver}, {2, DORSEL_MEDICAMENTO_DADOS, kComoEstiver}};
  GravaDados(registro, DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO, item);
}
static void GravaTextos(Leitor& registro) {  // each behind its length
  constexpr ColunaRegistro kItem[] = {{13, DORSEL_MEDICAMENTO_CODIGO_ITEM, kComoEstiver},
      {4, DORSEL_PRODUTO_DADOS_PBM, kComoEstiver}, {3, DORSEL_DADOS_FORMA_PAGAMENTO, kComoEstiver}};
  int itens = registro.Quantidade(2);
  Grava(DORSEL_QTD_MEDICAMENTOS, itens);
  for (int i = 0; i < itens; ++i) {
    auto tamanho = std::max(Numero(registro.Espia(17, 3), 0), 0LL);
    registro.Grava(kItem, i);
    Grava(DORSEL_PRODUTO_MANIPULADO, registro.Le(tamanho), i);
  }
}

void VerificaTrataServicoX() {
  std::vector<Leitor> textos;  // written last: a list takes the place of all that was said of its medicines
  for (unsigned i = 0; i < NumeroDe(KALVOR_SERVICO_X); ++i) {
    Leitor registro{RegistroServicoX(i)};
    int tipo = registro.Le(1)[0];
    if (tipo == 25 || tipo == 27) GravaAutorizados(registro, tipo == 25 ? 2 : 4);
    if (tipo == 26 || tipo == 28) GravaEstornados(registro, tipo == 26 ? 2 : 4);
    if (tipo != 90 && tipo != 91) continue;
    if (!Positivo(registro.Espia(0, 2))) break;  // none: this ends the records
    textos.push_back(registro);
  }
  for (auto& registro : textos) GravaTextos(registro);
}

}  // namespace nesko
