// The products that a network accepts, fetched page by page for the POS. The message has a row {KALVOR_CONTINUA_TRN,
// "CONT:"}.
//
//   ProdutosDoHost lista;
//   lista.Carrega(*this, [&] { return lista.LePRODX(); });
//   lista.GravaPRODX(false);
//   Encerra();
#pragma once

#include <functional>

#include "modules/templates/module_form.h"

namespace modelo {

struct ProdutoDoHost {
  std::string id = {}, codigo = {}, descricao = {}, nome = {}, tipo = {}, quantidade = {}, valor = {};
  bool operator==(const ProdutoDoHost&) const = default;
};

class ProdutosDoHost {
 public:
  static constexpr std::size_t kMaximo = 1024;
  std::vector<ProdutoDoHost> produtos;
  std::string maximo;  // "PRODQ:": how many of them a sale may have

  // Sends the form's message for each page. True: the list is whole and the fields hold an approval; otherwise they
  // hold the refusal. A page that adds nothing to `produtos` is the last, whatever the host says.
  bool Carrega(TFrmMod&, const std::function<bool()>& lePagina, const std::function<void()>& aposPagina = {});

  // The products of the reply. False: the fields hold the refusal.
  bool LePRODX();  // "PRODX:id=10,idhost=7,d=GASOLINA,dHost=GAS,T=1<#>id=11,...;"
  bool LePRODC();  // "PRODC:10,GASOLINA,1,599;11,...;"

  // Into the POS's lists. Without a code of the host's own, the id is the code.
  void GravaPRODX(bool codigoDoHost) const;
  void GravaPRODC() const;

 private:
  void Junta(const std::vector<ProdutoDoHost>& pagina);
};

}  // namespace modelo
