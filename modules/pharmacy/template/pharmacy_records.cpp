#include "modules/pharmacy/template/pharmacy_records.h"

#include <algorithm>

#include "common/host_values.h"

namespace farmacia {

// Adds the column to `dados`, unless its rule leaves it out.
static void PelaRegra(Dados& dados, unsigned campo, std::string valor, Regra regra, const char* senao = "") {
  if (regra == kAparada || regra == kSempre) valor = Trim(valor);
  if (valor.empty()) valor = senao;
  if (regra == kSempre || regra == kComoEstiver || !Trim(valor).empty()) dados.emplace_back(campo, valor);
}
static void GravaDados(const Dados& dados, unsigned ocorrencia) {
  for (auto& [campo, valor] : dados) Grava(campo, valor, ocorrencia);
}

// ---- the list

// All that a POS may say of each medicine, or have from an earlier answer. The quantities stand first: each network has
// its own column for them.
constexpr unsigned kDoPedido[] = {DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_QTD_APROVADA, DORSEL_PRODUTO_QTD_RECEITA,
    DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_TIPO, DORSEL_PRODUTO_QTD_PRESCRITA, DORSEL_PRODUTO_PRECO,
    DORSEL_PRODUTO_VALOR_UNITARIO, DORSEL_VALOR_LIMITE, DORSEL_PRODUTO_VALOR, DORSEL_PRODUTO_VALOR_TOTAL,
    DORSEL_PRODUTO_VALOR_LIQUIDO, DORSEL_PRODUTO_VALOR_SUBSIDIADO, DORSEL_PRODUTO_VALOR_REPASSE,
    DORSEL_PRODUTO_VALOR_DEBITO, DORSEL_PRODUTO_PRECO_LIQUIDO, DORSEL_PRODUTO_PRECO_FABRICA,
    DORSEL_PRODUTO_VALOR_ABATIDO, DORSEL_PRODUTO_DADOS_PBM, DORSEL_PRODUTO_DADOS_OPERADORA,
    DORSEL_PRODUTO_TIPO_CONSELHO, DORSEL_PRODUTO_INDICADOR_REFERENCIA, DORSEL_PRODUTO_MANIPULADO,
    DORSEL_MEDICAMENTO_DADOS, DORSEL_RECEITA_DADOS, DORSEL_PRODUTO_PERCENTUAL_REPOSICAO,
    DORSEL_PRODUTO_COMISSAO_REPOSICAO, DORSEL_DATA_RECEITA, DORSEL_VALOR_PAGO};
constexpr auto kQuantidades = std::span(kDoPedido).first<3>();

bool MesmoCodigo(const std::string& pedido, const std::string& autorizado) {
  return Trim(pedido) == Trim(autorizado) || MesmoNumero(pedido, autorizado);
}
bool TemQuantidades(unsigned campo, unsigned medicamentos) {
  unsigned i = 0;
  while (i < medicamentos && Dito(RemoveFormato(LeCampo(campo, i)))) ++i;
  return i == medicamentos;
}
Dados DoPedido(unsigned ocorrencia, const Dados& autorizado) {
  bool comQuantidade = false;
  for (auto& [campo, valor] : autorizado) {
    comQuantidade |= std::ranges::count(kQuantidades, campo) > 0;
    if (campo == DORSEL_PRODUTO_CODIGO && !MesmoCodigo(LeCampo(campo, ocorrencia), valor)) return {};
  }
  Dados dados;
  for (unsigned campo : std::span(kDoPedido).subspan(comQuantidade ? kQuantidades.size() : 0))
    PelaRegra(dados, campo, LeCampo(campo, ocorrencia), kComBrancos);
  return dados;
}

static long long Quantidade(const Dados& medicamento, long long senao) {
  for (auto& [campo, valor] : medicamento)
    if (std::ranges::count(kQuantidades, campo) > 0) return Numero(valor, 0);
  return senao;
}
static long long Digitos(const std::string& valor) { return Numero(RemoveFormato(valor), 0); }
static bool AprovaTudo(const std::vector<Dados>& medicamentos) {
  for (unsigned i = 0; !Trim(LeCampo(DORSEL_PRODUTO_CODIGO, i)).empty(); ++i) {
    if (i >= medicamentos.size() || DoPedido(i, medicamentos[i]).empty()) return false;
    auto pedida = Quantidade(DoPedido(i), 0);
    if (Quantidade(medicamentos[i], pedida) != pedida) return false;
    for (auto& [campo, valor] : medicamentos[i]) {  // another price, or fewer pieces that come back
      auto anterior = IsAmount(campo) || campo == DORSEL_PRODUTO_QTD_PRESCRITA ? Digitos(LeCampo(campo, i)) : 0;
      if (anterior != 0 && Digitos(valor) != anterior) return false;
    }
  }
  return true;
}

void GravaLista(const std::vector<Dados>& medicamentos, int numero, bool completa) {
  if (!AprovaTudo(medicamentos)) Limpa({DORSEL_VALOR_TOTAL});
  std::vector<Dados> pedidos(medicamentos.size());
  for (unsigned i = 0; i < pedidos.size() && !completa; ++i) pedidos[i] = DoPedido(i, medicamentos[i]);
  for (unsigned campo : kDoPedido) Limpa({campo});
  for (unsigned campo : {DORSEL_QTD_PRODUTOS, DORSEL_QTD_MEDICAMENTOS, DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO})
    if (!LeCampo(campo).empty() && NumeroDe(campo) != numero) Grava(campo, numero);
  for (unsigned i = 0; i < medicamentos.size(); ++i) GravaDados(pedidos[i], i), GravaDados(medicamentos[i], i);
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

Dados Leitor::Le(Colunas colunas) {
  Dados dados;
  for (auto& [tamanho, campo, regra, senao] : colunas) {
    auto valor = Le(tamanho);
    if (campo) PelaRegra(dados, campo, valor, regra, senao);
  }
  return dados;
}
void Leitor::Grava(Colunas colunas, unsigned ocorrencia) { GravaDados(Le(colunas), ocorrencia); }
void Leitor::Pula(Colunas colunas) { posicao_ += Tamanho(colunas); }
int Leitor::GravaItens(Colunas colunas, int quantos, Cortado cortado) {
  std::vector<Dados> itens;
  while (std::ssize(itens) < quantos && (cortado == kValeOQueVeio ? posicao_ < dados_.size() : Cabe(colunas)))
    itens.push_back(Le(colunas));
  bool medicamentos = std::ranges::count(colunas, unsigned{DORSEL_PRODUTO_CODIGO}, &ColunaRegistro::campo) > 0;
  if (medicamentos && !dados_.empty()) GravaLista(itens, quantos);
  if (!medicamentos)
    for (unsigned i = 0; i < itens.size(); ++i) GravaDados(itens[i], i);
  return int(itens.size());
}

std::string RegistroServicoX(unsigned numero) {
  std::string registro;
  KalvorLeCampoMaxLen(KALVOR_REGISTROS_SERVICO, numero, registro);
  return registro;
}
std::string UltimoServicoQ(const std::string& codigo) {
  auto registro = ProcuraServico(true, KALVOR_REGISTROS_Q, 'Q', codigo);
  for (auto i = NumeroDe(KALVOR_QTD_SERVICO_Q); i > 0 && !registro.starts_with(codigo); --i)
    registro = LeCampo(KALVOR_REGISTROS_Q, unsigned(i - 1));
  return registro.starts_with(codigo) ? registro.substr(codigo.size()) : "";
}
std::string ServicoA(std::size_t tamanho) {
  return NumeroDe(KALVOR_QTD_SERVICO_A) > 0 ? LeCampo(KALVOR_SERVICO_A_DADOS).substr(0, tamanho) : "";
}

// ---- "PRODX:"

static bool TemCodigo(const std::string& medicamento) {
  return !Trim(CopiaSubStringDelimitador(medicamento, kMedicamento[0].tag, ",")).empty();
}
Medicamentos TrataServico5() {
  auto medicamentos = Separa(VerificaServico5String("PRODX:"), ";");
  return std::ranges::all_of(medicamentos, TemCodigo) ? medicamentos : Medicamentos{};
}
bool ListaIncorreta() { return VerificaServico5("PRODX:") && TrataServico5().empty(); }
static Dados DadosDe(const std::string& medicamento, std::span<const ItemMedicamento> itens) {
  Dados dados;
  for (auto& [tag, campo, regra] : itens)
    PelaRegra(dados, campo, CopiaSubStringDelimitador(medicamento, tag, ","), regra);
  return dados;
}
void GravaMedicamentos(const Medicamentos& medicamentos, std::span<const ItemMedicamento> itens, unsigned ocorrencia) {
  for (auto& medicamento : medicamentos) GravaDados(DadosDe(medicamento, itens), ocorrencia++);
}
void GravaDadosServico5(const Medicamentos& medicamentos, unsigned campoNumero) {
  if (medicamentos.empty()) return;
  std::vector<Dados> lista;
  for (auto& medicamento : medicamentos) lista.push_back(DadosDe(medicamento, kMedicamento));
  GravaLista(lista, int(lista.size()));
  Grava(campoNumero, lista.size());
}

}  // namespace farmacia
