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
  Grava(campoItens, registro.GravaItens(item, registro.Quantidade(2), Leitor::kValeOQueVeio));
}
static void GravaAutorizados(Leitor& registro, std::size_t digitos) {
  const ColunaRegistro item[] = {{13, DORSEL_PRODUTO_CODIGO, kComoEstiver}, {digitos, DORSEL_PRODUTO_QTD, kComoEstiver},
      {7}, Zero(DORSEL_VALOR_LIMITE), Preco(DORSEL_PRODUTO_PRECO), Preco(DORSEL_PRODUTO_VALOR),
      Preco(DORSEL_PRODUTO_VALOR_TOTAL), {14}, Zero(DORSEL_PRODUTO_VALOR_LIQUIDO),
      Zero(DORSEL_PRODUTO_VALOR_SUBSIDIADO)};
  GravaDados(registro, DORSEL_QTD_PRODUTOS, item);
}
static void GravaEstornados(Leitor& registro, std::size_t digitos) {
  const ColunaRegistro item[] = {{13, DORSEL_PRODUTO_CODIGO, kComoEstiver},
      {digitos, DORSEL_PRODUTO_QTD_PRESCRITA, kComoEstiver}, {2, DORSEL_MEDICAMENTO_DADOS, kComoEstiver}};
  GravaDados(registro, DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO, item);
}

using Recusados = std::vector<Dados>;  // code and reason of each medicine that the programme refuses
static Recusados LeRecusados(Leitor& registro) {
  constexpr ColunaRegistro kItem[] = {{13, DORSEL_MEDICAMENTO_CODIGO_ITEM, kComoEstiver},
      {4, DORSEL_PRODUTO_DADOS_PBM, kComoEstiver}, {3, DORSEL_DADOS_FORMA_PAGAMENTO, kComoEstiver}};
  Recusados recusados(registro.Quantidade(2));
  for (auto& recusado : recusados) {
    auto tamanho = std::max(Numero(registro.Espia(17, 3), 0), 0LL);
    recusado = registro.Le(kItem);
    recusado.emplace_back(DORSEL_PRODUTO_MANIPULADO, registro.Le(tamanho));
  }
  return recusados;
}
static bool FoiPedido(const Dados& recusado) {
  int pedidos = ItensNoCampo(DORSEL_PRODUTO_CODIGO), i = 0;
  while (i < pedidos && !MesmoCodigo(LeCampo(DORSEL_PRODUTO_CODIGO, i), recusado.front().second)) ++i;
  return i < pedidos || pedidos == 0;
}
// A reply that lists no medicine approves those that it doesn't refuse.
static void RetiraDoPedido(const Recusados& recusados) {
  std::vector<Dados> aprovados;
  int pedidos = ItensNoCampo(DORSEL_PRODUTO_CODIGO);
  for (int i = 0; i < pedidos; ++i) {
    auto ehEste = [&](auto& recusado) {
      return MesmoCodigo(LeCampo(DORSEL_PRODUTO_CODIGO, i), recusado.front().second);
    };
    if (std::ranges::none_of(recusados, ehEste)) aprovados.push_back(DoPedido(i));
  }
  if (std::ssize(aprovados) < pedidos) GravaLista(aprovados, int(aprovados.size()));
}

void VerificaTrataServicoX(TFrmMod& form) {
  bool comLista = false, comMedicamentos = false;
  Recusados recusados;
  for (unsigned i = 0; i < NumeroDe(KALVOR_QTD_SERVICO_X); ++i) {
    Leitor registro{RegistroServicoX(i)};
    int tipo = registro.Le(1)[0];
    bool vazio = !Positivo(registro.Espia(0, 2));
    if (tipo == 90 || tipo == 91) {
      if (vazio) break;  // this ends the records
      for (auto& recusado : LeRecusados(registro)) recusados.push_back(recusado);
    }
    if (tipo < 25 || tipo > 28) continue;
    comLista = true;
    if (vazio) continue;
    comMedicamentos = true;
    tipo % 2 ? GravaAutorizados(registro, tipo == 25 ? 2 : 4) : GravaEstornados(registro, tipo == 26 ? 2 : 4);
  }
  if (comLista && !comMedicamentos) GravaLista({}, 0);
  if (!comLista && Resultado() == 0 && !std::ranges::all_of(recusados, FoiPedido))
    return form.DesfazValorParcial(1593, "");  // nobody knows which one is refused
  if (!comLista) RetiraDoPedido(recusados);
  if (!recusados.empty()) Grava(DORSEL_QTD_MEDICAMENTOS, recusados.size());
  for (unsigned i = 0; i < recusados.size(); ++i)  // last: a list takes the place of all that was said of its medicines
    for (auto& [campo, valor] : recusados[i]) Grava(campo, valor, i);
}

}  // namespace nesko
