#include "modules/pharmacy/template/pharmacy_records.h"

#include <algorithm>

namespace farmacia {

static void GravaPelaRegra(
    unsigned campo, unsigned ocorrencia, std::string valor, Regra regra, const char* senao = "") {
  if (regra == kAparada || regra == kSempre) valor = Trim(valor);
  if (valor.empty()) valor = senao;
  if (regra == kSempre || regra == kComoEstiver || !Trim(valor).empty()) Grava(campo, valor, ocorrencia);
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
  for (auto& [tamanho, campo, regra, senao] : colunas) {
    auto valor = Le(tamanho);
    if (campo) GravaPelaRegra(campo, ocorrencia, valor, regra, senao);
  }
}
void Leitor::Pula(Colunas colunas) { posicao_ += Tamanho(colunas); }
int Leitor::GravaItens(Colunas colunas, int quantos, Cortado cortado) {
  int item = 0;
  for (; item < quantos && (cortado == kValeOQueVeio ? posicao_ < dados_.size() : Cabe(colunas)); ++item)
    Grava(colunas, item);
  return item;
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
    for (auto& [tag, campo, regra] : itens)
      GravaPelaRegra(campo, ocorrencia, CopiaSubStringDelimitador(medicamento, tag, ","), regra);
    ++ocorrencia;
  }
}
void GravaDadosServico5(const Medicamentos& medicamentos) {
  if (!medicamentos.empty()) Grava(DORSEL_QTD_PRODUTOS, medicamentos.size());
  GravaMedicamentos(medicamentos, kMedicamento);
}

}  // namespace farmacia
