// Reads the catalogue out of the host's records. No count and no length is believed.
#include "modules/topup/ivro/ivro.h"

namespace ivro {
namespace {

class Leitor {  // after the first column that is missing or no number it reads nothing more
 public:
  explicit Leitor(std::string dados) : registro_{std::move(dados)} {}

  std::string Texto(std::size_t tamanho) {
    auto texto = Trecho(registro_.dados, registro_.posicao + 1, registro_.posicao + tamanho);
    registro_.posicao += tamanho;
    bom_ &= texto.size() == tamanho;
    return texto;
  }
  int Conta(std::size_t digitos) {
    auto numero = Numero(Texto(digitos), -1);
    bom_ &= numero >= 0;
    return bom_ ? int(numero) : 0;
  }
  std::string Nome() { return Texto(Conta(2)); }  // behind its length
  bool Continua() const { return bom_ && !registro_.Acabou(); }

  std::vector<Vendedor> Operadoras(std::size_t digitos) {
    std::vector<Vendedor> lidas;
    for (int n = Conta(digitos); n > 0 && bom_; --n) lidas.push_back({Texto(3), Texto(20)});
    return lidas;
  }
  Autorizadores ComVendedores(std::size_t digitos) {  // publishers by authoriser, or branches by concessionaire
    Autorizadores lidos;
    for (int n = Conta(digitos); n > 0 && Continua(); --n) {
      lidos.push_back({Texto(3), Nome(), {}});
      for (int k = Conta(digitos); k > 0 && bom_; --k) lidos.back().vendedores.push_back({Texto(11), Nome()});
    }
    return lidos;
  }
  template <class T>
  std::optional<T> SeInteiro(T lido) const {
    return bom_ ? std::optional(std::move(lido)) : std::nullopt;
  }

 private:
  Registro registro_;
  bool bom_ = true;
};

}  // namespace

std::optional<Autorizadores> OrganizaConcessionarias() {
  Leitor r(ProcuraServico(true, 0, 'C', ""));
  if (r.Conta(2) == 0) return {};
  Autorizadores lidos;
  while (r.Continua()) lidos.push_back({r.Texto(3), "", r.Operadoras(2)});
  return r.SeInteiro(lidos);
}
std::optional<std::vector<Vendedor>> OrganizaConcessionariasV5() {
  Leitor r(ServicoQ("017C"));
  return r.SeInteiro(r.Operadoras(3));
}
std::optional<Autorizadores> OrganizaAutorizadoresPublishers(const std::string& registro) {
  Leitor r(ServicoQ(registro));
  return r.SeInteiro(r.ComVendedores(2));
}
std::optional<std::vector<TipoConcessionaria>> OrganizaConcessionariasOutrosProdutos() {
  Leitor r(ServicoQ("017H"));
  std::vector<TipoConcessionaria> lidos;
  for (int n = r.Conta(2); n > 0 && r.Continua(); --n) lidos.push_back({"", r.Texto(2), r.Nome(), r.ComVendedores(3)});
  return r.SeInteiro(lidos);
}

}  // namespace ivro
