#include "modules/acquirers/corvel/product_tables.h"

#include <algorithm>
#include <stdexcept>

#include "common/host_values.h"
#include "common/zarod.h"

namespace corvel {

constexpr std::size_t kMaximoProdutos = 20, kMaximoItens = 128;

static std::string AteOZero(const std::string& bytes) { return Trim(bytes.substr(0, bytes.find('\0'))); }

namespace {
class Leitor {  // of a record with binary parts, whose blanks count
 public:
  explicit Leitor(const std::string& dados) : resto_(dados) {}
  std::string Bytes(std::size_t quantos) {
    std::string bytes(resto_.substr(0, quantos));
    resto_.remove_prefix(bytes.size());
    return bytes;
  }
  std::size_t Binario(std::size_t maximo) {  // two bytes, the lower one first
    auto bytes = Bytes(2);
    if (bytes.size() < 2) return 0;
    return std::min<std::size_t>(maximo, std::uint8_t(bytes[0]) + 256U * std::uint8_t(bytes[1]));
  }
  std::size_t Decimal() {
    auto digitos = Bytes(2);
    if (digitos.size() < 2) return 0;
    auto numero = Numero(digitos, -1);
    return numero >= 0 ? std::size_t(numero) : throw std::runtime_error("a count of a product table is no number");
  }
  std::vector<std::string> Entradas(std::size_t quantas, std::size_t tamanho) {
    std::vector<std::string> entradas;
    while (entradas.size() < quantas)
      if (auto entrada = Bytes(tamanho); entrada.size() == tamanho)
        entradas.push_back(entrada);
      else
        break;
    return entradas;
  }

 private:
  std::string_view resto_;
};
}  // namespace

// ---- products

ProdutoCartao::ProdutoCartao(std::string registro) : bytes_(std::move(registro)) {
  bytes_.resize(kTamanho);
  tipo = AteOZero(bytes_.substr(5, 2));
  codigo = AteOZero(bytes_.substr(7, 4));
}
int ProdutoCartao::Tipo() const { return int(Numero(tipo, 0)); }
int ProdutoCartao::operator[](Limite l) const {
  return int(Dito(bytes_.substr(l.inicio, l.digitos)).value_or(l.senao));
}
std::string ProdutoCartao::Texto(Byte b) const { return std::string(bytes_[b] != '\0', bytes_[b]); }
std::string ProdutoCartao::Emissor() const { return AteOZero(bytes_.substr(51, 40)); }

std::vector<ProdutoCartao> TrataServicoW(const std::string& registro) {
  Leitor leitor(registro);
  leitor.Bytes(5);
  auto entradas = leitor.Entradas(leitor.Binario(kMaximoProdutos), ProdutoCartao::kTamanho);
  return std::vector<ProdutoCartao>(entradas.begin(), entradas.end());
}

// ---- what goes with each

std::vector<ProdutoEspecial> TrataServicoE(const std::string& registro, std::size_t posicao) {
  constexpr int kTextoLivre = 6;
  Leitor leitor(registro);
  if (posicao >= leitor.Binario(kMaximoItens)) return {};
  std::vector<std::string> entradas;
  for (std::size_t i = 0; i <= posicao; ++i) {
    auto quantas = leitor.Decimal();
    if (quantas == 0) leitor.Bytes(1);
    entradas = leitor.Entradas(quantas, 54);
  }
  std::vector<ProdutoEspecial> itens;
  for (auto& e : entradas) {
    auto tamanho = [&](std::size_t inicio) { return std::size_t(std::max(0LL, Numero(e.substr(inicio, 2), 0))); };
    ProdutoEspecial item{e.substr(0, 7) + e[12], tamanho(7), tamanho(9), e[11] == '1',
        int(Numero(e.substr(12, 1), kTextoLivre)), AteOZero(e.substr(13))};
    if (!item.descricao.empty()) itens.push_back(item);
  }
  return itens;
}

std::vector<ProdutoLojista> TrataServicoL(const std::string& registro, std::size_t posicao) {
  Leitor leitor(registro);
  if (posicao >= leitor.Binario(kMaximoItens)) return {};
  std::string lista;
  std::vector<std::string> entradas;
  for (std::size_t i = 0; i <= posicao; ++i) {
    bool temProdutos = leitor.Bytes(2) == "01";
    lista = leitor.Bytes(temProdutos ? 5 : 1);
    entradas = leitor.Entradas(temProdutos ? leitor.Decimal() : 0, 50);
  }
  std::vector<ProdutoLojista> produtos;
  for (auto& e : entradas) {
    auto pede = [&](int bit) { return (e[8] & bit) != 0; };
    produtos.push_back({lista + e.substr(0, 4) + e[8], AteOZero(e.substr(0, 4)), AteOZero(e.substr(4, 4)),
        AteOZero(e.substr(9)), pede(0x80), pede(0x40), pede(0x20), pede(0x10)});
  }
  return produtos;
}

// ---- cancellations

std::vector<Cancelavel> TrataServicoC1(const std::string& registro) {
  Leitor leitor(registro);
  std::vector<Cancelavel> lista;
  for (auto& e : leitor.Entradas(leitor.Binario(kMaximoProdutos), 49))
    lista.push_back(
        {e[0] == '1', e[1] == '1', e[2] == '1', e.substr(3, 2), AteOZero(e.substr(5, 4)), AteOZero(e.substr(9))});
  return lista;
}

}  // namespace corvel
