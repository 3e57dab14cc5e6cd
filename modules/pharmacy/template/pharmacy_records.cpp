#include "modules/pharmacy/template/pharmacy_records.h"

#include <algorithm>

namespace farmacia {

static void GravaPelaRegra(
    unsigned campo, unsigned ocorrencia, std::string valor, Regra regra, const char* senao = "") {
  if (regra == kAparada || regra == kSempre) valor = Trim(valor);
  if (valor.empty()) valor = senao;
  if (regra == kSempre || regra == kComoEstiver || !Trim(valor).empty()) Grava(campo, valor, ocorrencia);
}

// ---- the request's medicines, whose places the reply's take

constexpr unsigned kDoPedido[] = {DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_DESCONTO, DORSEL_PRODUTO_QTD_APROVADA,
    DORSEL_PRODUTO_QTD_PRESCRITA, DORSEL_PRODUTO_QUANTIDADE, DORSEL_PRODUTO_VALOR, DORSEL_PRODUTO_VALOR_UNITARIO,
    DORSEL_PRODUTO_VALOR_DEBITO, DORSEL_PRODUTO_PRECO_LIQUIDO, DORSEL_PRODUTO_VALOR_SUBSIDIADO,
    DORSEL_PRODUTO_REFERENCIA, DORSEL_PRODUTO_DADOS_OPERADORA, DORSEL_PRODUTO_TIPO_CONSELHO,
    DORSEL_PRODUTO_INDICADOR_REFERENCIA, DORSEL_RECEITA_DADOS, DORSEL_CRM_MEDICO};

void TomaLugarDoPedido(std::size_t medicamentos) {
  if (medicamentos == 0 || Trim(LeCampo(DORSEL_PRODUTO_CODIGO, unsigned(medicamentos))).empty()) return;
  Limpa({DORSEL_PRODUTO_CODIGO});
  for (unsigned campo : kDoPedido) Limpa({campo});
}
// A reply in another order, or with another product, must not get the prices of the one that was asked in its place.
static void TomaLugarDeOutro(unsigned ocorrencia, const std::string& codigo) {
  auto pedido = Trim(LeCampo(DORSEL_PRODUTO_CODIGO, ocorrencia)), autorizado = Trim(codigo);
  if (pedido.empty() || autorizado.empty() || pedido == autorizado) return;
  if (Numero(pedido, -1) == Numero(autorizado, -2)) return;  // zeros in front do not count
  for (unsigned campo : kDoPedido)
    if (!LeCampo(campo, ocorrencia).empty()) Grava(campo, "", ocorrencia);
}

// ---- fixed columns

static std::size_t Tamanho(Colunas colunas) {
  std::size_t tamanho = 0;
  for (auto& coluna : colunas) tamanho += coluna.tamanho;
  return tamanho;
}

std::string Leitor::Espia(std::size_t adiante, std::size_t tamanho) const {
  auto coluna = Trecho(dados_, posicao_ + adiante + 1, posicao_ + adiante + tamanho);
  return coluna.substr(0, coluna.find('\0'));
}
std::string Leitor::Le(std::size_t tamanho) {
  auto coluna = Espia(0, tamanho);
  posicao_ += tamanho;
  return coluna;
}
bool Leitor::Cabe(Colunas colunas) const { return posicao_ + Tamanho(colunas) <= dados_.size(); }
int Leitor::Quantidade(std::size_t tamanho, unsigned campo) {
  auto texto = Trim(Le(tamanho));
  int quantidade = int(std::max(Numero(texto, 0), 0LL));
  if (campo && quantidade > 0) ::Grava(campo, texto);
  return quantidade;
}

void Leitor::Grava(Colunas colunas, unsigned ocorrencia) {
  for (std::size_t adiante = 0; auto& coluna : colunas) {
    if (coluna.campo == DORSEL_PRODUTO_CODIGO) TomaLugarDeOutro(ocorrencia, Espia(adiante, coluna.tamanho));
    adiante += coluna.tamanho;
  }
  for (auto& [tamanho, campo, regra, senao] : colunas) {
    auto valor = Le(tamanho);
    if (campo) GravaPelaRegra(campo, ocorrencia, valor, regra, senao);
  }
}
void Leitor::Pula(Colunas colunas) { posicao_ += Tamanho(colunas); }
int Leitor::GravaItens(Colunas colunas, int quantos, Cortado cortado) {
  auto tamanho = Tamanho(colunas), resto = dados_.size() - std::min(posicao_, dados_.size());
  int itens = std::min(quantos, int((cortado == kValeOQueVeio ? resto + tamanho - 1 : resto) / tamanho));
  if (std::ranges::count(colunas, unsigned{DORSEL_PRODUTO_CODIGO}, &ColunaRegistro::campo) > 0)
    TomaLugarDoPedido(itens);
  for (int i = 0; i < itens; ++i) Grava(colunas, i);
  return itens;
}

std::string RegistroServicoX(unsigned numero) {
  std::string registro;
  KalvorLeCampoMaxLen(KALVOR_REGISTROS_SERVICO, numero, registro);
  return registro;
}
std::string UltimoServicoQ(const std::string& codigo) {
  auto registro = ProcuraServico(true, KALVOR_SERVICO_Q031, 'Q', codigo);
  for (auto i = NumeroDe(KALVOR_SERVICO_Q); i > 0 && !registro.starts_with(codigo); --i)
    registro = LeCampo(KALVOR_SERVICO_Q031, unsigned(i - 1));
  return registro.starts_with(codigo) ? registro.substr(codigo.size()) : "";
}
std::string ServicoA(std::size_t tamanho) {
  return NumeroDe(KALVOR_SERVICO_A) > 0 ? LeCampo(KALVOR_SERVICO_A_DADOS).substr(0, tamanho) : "";
}

// ---- "PRODX:"

Medicamentos TrataServico5() {
  auto medicamentos = Separa(VerificaServico5String("PRODX:"), ";");
  return std::ranges::count(medicamentos, "") == 0 ? medicamentos : Medicamentos{};
}
void GravaMedicamentos(const Medicamentos& medicamentos, std::span<const ItemMedicamento> itens, unsigned ocorrencia) {
  for (auto& medicamento : medicamentos) {
    TomaLugarDeOutro(ocorrencia, CopiaSubStringDelimitador(medicamento, "Id=", ","));
    for (auto& [tag, campo, regra] : itens)
      GravaPelaRegra(campo, ocorrencia, CopiaSubStringDelimitador(medicamento, tag, ","), regra);
    ++ocorrencia;
  }
}
void GravaDadosServico5(const Medicamentos& medicamentos) {
  if (!medicamentos.empty()) Grava(DORSEL_QTD_PRODUTOS, medicamentos.size());
  TomaLugarDoPedido(medicamentos.size());
  GravaMedicamentos(medicamentos, kMedicamento);
}

}  // namespace farmacia
