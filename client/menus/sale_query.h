// From a button to the network of the card. Sales, cancellations and administrative functions have these steps in
// common, and each button takes them in an order of its own.
#pragma once

#include <string>
#include <vector>

#include "client/menus/special_menu.h"

namespace client {

inline constexpr auto kModuloGift = "9986";

std::string RedeDoPedido();  // the network that the POS named, if any
// Whether a network that is known is asked for its own rules also while the card is still to be read
bool ModuloCartaoTamMinInferior(bool senao = true);

class BuscaDeRede {
 public:
  explicit BuscaDeRede(std::string redeDoPedido = RedeDoPedido()) : rede(std::move(redeDoPedido)) {}
  std::string rede;  // known before the host is asked about the card; empty: the host finds it

  bool EscolheEspecial(TipoEspecial);  // false: given up, and the POS has its answer
  void UsaEspecial();                  // the network that was chosen, where that was one
  bool PedeDocumento();                // of the customer, where the POS wants it. False: given up
  bool Consulta(bool tamMinInferior);  // false: the fields hold the refusal

 private:
  int especial_ = kNenhumaEspecial;
  bool leCartao_ = true;
};

// The same with a notice on the screen. False: the fields hold the refusal.
bool ConsultaCartao(bool leCartao = true);
bool ConsultaCombustivel(int especial, bool venda);  // with the choice of ExecutaTrnEspeciais

}  // namespace client
