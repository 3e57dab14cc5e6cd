// What a pharmacy network answers, turned into fields for the POS: the medicines of "PRODX:", and records of fixed
// columns. Item i goes into occurrence i. A record may be cut short or promise more than it holds.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "common/zarod.h"

namespace farmacia {

enum Regra : char {
  kAparada,      // without its blanks; a blank one is not written
  kSempre,       // without its blanks, also when nothing is left
  kComBrancos,   // as it stands; a blank one is not written
  kComoEstiver,  // as it stands, also when it is blank or beyond the end
};

using Dados = std::vector<std::pair<unsigned, std::string>>;  // the fields that a reply fills, with their values

// ---- the list

// The list of a reply, in place of the request's, which would come back to the POS as sold; an empty one calls it off.
// Of the request stays only what it said of the same medicine in the same place and the reply leaves open, and nothing
// where the reply is `completa`. Its amount, which is that of the whole, goes unless all of it is approved: KeepFields
// saves one that the host has approved. `numero`: as the reply says it. GravaItens and GravaDadosServico5 come here by
// themselves. A reply without any list must not: it approves the whole.
void GravaLista(const std::vector<Dados>& medicamentos, int numero, bool completa = false);
// What the request said of the medicine in this place, as far as it holds for the one that the reply names there.
// Alone: all of it, for a list in which the medicine is approved as it was asked.
Dados DoPedido(unsigned ocorrencia, const Dados& autorizado = {});
bool MesmoCodigo(const std::string& pedido, const std::string& autorizado);  // zeros in front do not count
// Of the medicines in these places. Of one without it the host would sell no piece, or one.
bool TemQuantidades(unsigned campo, unsigned medicamentos);

// ---- fixed columns

struct ColunaRegistro {
  std::size_t tamanho;
  unsigned campo = 0;  // 0: passed over
  Regra regra = kAparada;
  const char* senao = "";  // written in place of an empty text; with no length, a constant
};
using Colunas = std::span<const ColunaRegistro>;

// Reads from left to right. A column ends at a zero byte.
//   Leitor registro{ServicoQ("024")};
//   registro.GravaItens(kConvenio, registro.Quantidade(2, DORSEL_QTD_REGISTROS));
class Leitor {
 public:
  explicit Leitor(std::string dados) : dados_(std::move(dados)) {}

  std::string Le(std::size_t tamanho);                                // as it stands; "" beyond the end
  std::string Espia(std::size_t adiante, std::size_t tamanho) const;  // the same further on, without moving
  bool Cabe(Colunas) const;                                           // all of them are there
  // 0 when it is no number. One above 0 goes into the field with its leading zeros.
  int Quantidade(std::size_t tamanho, unsigned campo = 0);

  Dados Le(Colunas);
  void Grava(Colunas, unsigned ocorrencia = 0);
  void Pula(Colunas);
  enum Cortado { kFicaDeFora, kValeOQueVeio };  // an item in which the record ends
  // Gives how many there were. With a column for their code they are medicines.
  int GravaItens(Colunas, int quantos, Cortado = kFicaDeFora);

 private:
  std::string dados_;
  std::size_t posicao_ = 0;
};

std::string RegistroServicoX(unsigned numero = 0);  // of the reply, from its first byte on, zero bytes included
// What stands behind the sub-code in the last such record of service Q; one in the record store goes first.
std::string UltimoServicoQ(const std::string& codigo);
std::string ServicoA(std::size_t tamanho = std::string::npos);  // as it stands; "" when the reply has none

// ---- "PRODX:Id=789,Q=2,VL=1250;Id=790,Q=1;"

struct ItemMedicamento {
  const char* tag;
  unsigned campo;
  Regra regra = kAparada;
};
inline constexpr ItemMedicamento kMedicamento[] = {{"Id=", DORSEL_PRODUTO_CODIGO},
    {"VL=", DORSEL_PRODUTO_PRECO_LIQUIDO}, {"VT=", DORSEL_PRODUTO_VALOR_UNITARIO}, {"VR=", DORSEL_VALOR_PAGO},
    {"Q=", DORSEL_PRODUTO_QTD}, {"DS=", DORSEL_PRODUTO_VALOR_ABATIDO}, {"ST=", DORSEL_MEDICAMENTO_DADOS},
    {"VD=", DORSEL_PRODUTO_VALOR_SUBSIDIADO}};
inline constexpr ItemMedicamento kNomeDoMedicamento[] = {
    {"D=", DORSEL_PRODUTO_NOME}};  // not every network passes it on

using Medicamentos = std::vector<std::string>;
Medicamentos TrataServico5();  // of the last reply; none when one of them has no code
bool ListaIncorreta();         // so it is: nobody knows then what was approved
void GravaMedicamentos(const Medicamentos&, std::span<const ItemMedicamento>, unsigned primeiraOcorrencia = 0);
// When there are any: their number, and kMedicamento of each.
void GravaDadosServico5(const Medicamentos&, unsigned campoNumero = DORSEL_QTD_PRODUTOS);

}  // namespace farmacia
