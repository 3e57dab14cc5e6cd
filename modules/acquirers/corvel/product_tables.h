// The tables that the host sends with a card: its products, what each wants typed, and what can be cancelled. The
// readers take a record without its letter, and of one that is cut short only what came whole.
#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <vector>

namespace corvel {

// The rules of a card's product. An empty one allows nothing.
class ProdutoCartao {
 public:
  enum Byte : std::size_t {
    kListaNegra = 93,
    kExigeSenha = 95,
    kTaxaServico = 97,
    kTaxaEmbarque = 100,
    kSaque = 101,
    kAVista = 106,
    kFinancAdm = 107,
    kFinancLoja = 108,
    kCrediario = 109,
    kPreDatado = 110,
    kDataPrimeiraParcela = 111,
    kGarantia = 112,
    kEntrada = 113,
    kValorPrimeiraParcela = 114,
    kParametroChip = 116,
    kAdvice = 137,  // the host wants to hear of what the chip declines
    kConexao = 138,
  };
  struct Limite {
    std::size_t inicio, digitos;
    int senao;  // when it is no number above 0
  };
  static constexpr Limite kPercentualTaxa{98, 2, 0}, kParcelasAdm{117, 2, 99}, kParcelasCrediario{119, 2, 99},
      kParcelasLoja{121, 2, 99}, kMenorParcela{123, 6, 0}, kDiasPreDatado{129, 4, 0}, kDiasPrimeiraParcela{133, 4, 0};
  static constexpr std::size_t kTamanho = 139;

  explicit ProdutoCartao(std::string registro = {});
  std::string tipo, codigo;

  int Tipo() const;  // a TipoProduto; 0 when it is no number
  int operator[](Limite) const;
  std::string Texto(Byte) const;  // one character, or none
  bool Tem(Byte b) const { return bytes_[b] == '1'; }
  void Desliga(Byte b) { bytes_[b] = '0'; }
  std::string Emissor() const;
  bool TemTaxas() const { return Tem(kTaxaServico) || Tem(kTaxaEmbarque); }
  bool SoCreditoAVista() const { return Tem(kAVista) && bytes_[kFinancAdm] == '0' && bytes_[kFinancLoja] == '0'; }
  bool SoDebitoAVista() const { return Tem(kAVista) && bytes_[kCrediario] == '0' && bytes_[kPreDatado] == '0'; }

 private:
  std::string bytes_;
};
enum TipoProduto {  // also of the options of the services menu, and of what is cancelled
  kCredito = 1,
  kDebito = 3,
  kSimulacao = 4,
  kPreAutorizacao = 5,
  kPagamentoConta = 15,
  kDebitoAVista = 18,
  kConsultaAVS = 24,
  kOutroCredito = 30,
  kAuto = 32,
  kSaldo = 33,
  kResgate = 60,
  kAtualizaChip = 100,
};
std::vector<ProdutoCartao> TrataServicoW(const std::string& registro);

// ---- what goes with the product at a position of that table. A count that is no number throws.

struct ProdutoEspecial {  // an item that the operator types
  std::string chave;      // goes in front of the answer
  std::size_t minimo, maximo;
  bool duasVezes;
  int tipo;
  std::string descricao;
};
std::vector<ProdutoEspecial> TrataServicoE(const std::string& registro, std::size_t posicao);

struct ProdutoLojista {  // of the shop's own goods
  std::string chave;     // goes in front of its values
  std::string codigo, unidade, descricao;
  bool quantidade, total, valorUnitario, imposto;  // which of them are wanted
};
std::vector<ProdutoLojista> TrataServicoL(const std::string& registro, std::size_t posicao);

// ---- the reply to the lookup of a sale

struct Cancelavel {
  bool valor = false, embosso = false, codigoSeguranca = false;  // must be typed
  std::string tipo = {}, codigo = {}, descricao = {};
};
std::vector<Cancelavel> TrataServicoC1(const std::string& registro);  // what follows the "C1"

}  // namespace corvel
